/** Emoji and rare characters, which the back end can't keep everywhere. */
export const withoutEmoji = (text: string): string => text.replace(/[\u{10000}-\u{10ffff}]/gu, '')
