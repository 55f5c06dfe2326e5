/** Texts of the platform's table that no screen reads. Whoever needs one takes it back to `strings`. */
export default {
  detailResult: { 0: '参赛中', 1: '晋级', 2: '未晋级' },
  overTime: '评分时间已过',
}
