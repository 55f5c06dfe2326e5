import type zh from './strings-zh'

const en: typeof zh = {
  title: 'Rank',
  course: 'Course',
  timeLengh: 'Duration',
  integral: 'Integral',
  hour: 'Class hour',
  credit: 'Credit',
  points: 'Point',
  an: 'Courses',
  rank: { val1: 'Your current ranking', val2: 'Ranking', val3: 'You are not on the ranking' },
  time: { hour: ' Hours ', minutes: ' Mins ' },
}

export default en
