/*
 * Chinese texts of the ranking; their inferred type is what the English table must fit.
 */
import unread from './unread-zh'

export default {
  ...unread,
  course: '课程',
  timeLengh: '时长',
  integral: '积分',
  hour: '课时',
  credit: '学分',
  points: '分',
  an: '门',
  rank: {
    ...unread.rank,
    val3: '您暂无排名',
  },
  time: { hour: '时', minutes: '分' },
}
