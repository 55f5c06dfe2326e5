/** Codes of file types. */
export const VIDEO = 0
export const AUDIO = 1
export const WORD = 2
export const PDF = 3
export const EXCEL = 4
export const PPT = 5
export const EPUB = 6
export const TXT = 7
export const H5 = 8
/** For filters: e-books, plain texts and archives. */
export const OTHER = 9
