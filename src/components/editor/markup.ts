/** Stored texts name an emoji as "&#xemoji5;", which HTML would read as a broken character. */
export const toEditor = (html: string): string => html.replace(/&(#xemoji\d+;)/g, '&amp;$1')

export const fromEditor = (html: string): string => html.replace(/&amp;(#xemoji\d+;)/g, '&$1')
