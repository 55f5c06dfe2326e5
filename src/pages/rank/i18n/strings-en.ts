/*
 * English texts of the ranking, held to the keys of the Chinese table. `rank` spreads
 * `unread.rank` again because its own object replaces the one spread before.
 */
import unread from './unread-en'
import type zh from './strings-zh'

const en: typeof zh = {
  ...unread,
  course: 'Course',
  timeLengh: 'Duration',
  integral: 'Integral',
  hour: 'Class hour',
  credit: 'Credit',
  points: 'Point',
  an: 'Courses',
  rank: {
    ...unread.rank,
    val3: 'You are not on the ranking',
  },
  time: { hour: ' Hours ', minutes: ' Mins ' },
}

export default en
