/** Texts of the platform's table that no screen reads. Whoever needs one takes it back to `strings`. */
export default {
  title: '排行榜',
  rank: {
    val1: '您当前排名',
    val2: '名',
  },
}
