import zh from './strings-zh'

/** Competitions speak Chinese in both languages. */
const en: typeof zh = zh

export default en
