import zh from './strings-zh'

/** Competitions speak Chinese in both languages, but for the tabs of their home. */
const en: typeof zh = {
  ...zh,
  indexTabDatas: ['All matches', 'Recommended', 'Latest creation'],
}

export default en
