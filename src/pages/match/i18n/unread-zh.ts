/** Texts of the platform's table that no screen reads. Whoever needs one takes it back to `strings`. */
export default {
  detailResult: { 0: '参赛中', 1: '晋级', 2: '未晋级' },
  overTime: '评分时间已过',
  workScore: '作品评分',
  scoceSuccess: '评分成功',
  changeScoreSuccess: '修改评分成功',
  all: '全部',
}
