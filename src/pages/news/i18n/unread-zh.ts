/** Texts of the platform's table that no screen reads. Whoever needs one takes it back to `strings`. */
export default {
  newNotSummary: '暂无摘要',
}
