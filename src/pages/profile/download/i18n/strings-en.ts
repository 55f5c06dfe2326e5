import type zh from './strings-zh'

const en: typeof zh = { dlAllPaused: 'Pause' }

export default en
