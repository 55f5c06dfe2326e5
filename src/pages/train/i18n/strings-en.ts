/*
 * Gives the English class texts, held by `typeof zh` to the Chinese table's shape.
 */
import type zh from './strings-zh'

const en: typeof zh = {
  classWeek: ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'],
  stateKey: {
    activityStatus: { 1: 'Uncoming', 2: 'In process', 3: 'Over' },
    iscompulsory: ['选', '必'],
  },
}

export default en
