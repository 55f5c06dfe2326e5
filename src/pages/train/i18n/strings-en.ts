import type zh from './strings-zh'

const en: typeof zh = {
  classWeek: ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'],
}

export default en
