export default {
  title: '排行榜',
  course: '课程',
  timeLengh: '时长',
  integral: '积分',
  hour: '课时',
  credit: '学分',
  points: '分',
  an: '门',
  rank: { val1: '您当前排名', val2: '名', val3: '您暂无排名' },
  time: { hour: '时', minutes: '分' },
}
