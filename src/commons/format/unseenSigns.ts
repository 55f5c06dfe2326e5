/**
 * Chinese keyboards of iPhones part the letters of a word by this sign until another one is chosen, and leave it there
 * when the member taps elsewhere instead. Nobody types it on purpose.
 */
const PARTING = /\u2006/g
/** Web pages and chats put these around names that are copied there. Within a longer text they may count. */
const UNSEEN = '\\u200B\\u200E\\u200F\\u202A-\\u202E\\u2060\\u2066-\\u2069\\uFEFF'
const ANYWHERE = new RegExp(`[${UNSEEN}]`, 'g')
const AT_ENDS = new RegExp(`^[\\s${UNSEEN}]+|[\\s${UNSEEN}]+$`, 'g')

export const partings = (text: string): number => text.match(PARTING)?.length ?? 0
export const withoutPartings = (text: string): string => text.replace(PARTING, '')

/** What is searched for, as the member sees it. */
export const seenSigns = (text: string): string => text.replace(ANYWHERE, '')

/** A name or a number that was copied elsewhere. */
export const trimmed = (text: string): string => text.replace(AT_ENDS, '')
