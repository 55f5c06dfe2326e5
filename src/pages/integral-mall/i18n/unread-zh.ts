/** Texts of the platform's table that no screen reads. Whoever needs one takes it back to `strings`. */
export default {
  loading: '加载中',
  oderplace: '提货地点',
  orderSubTitle10: '积分',
  orderNumHint: '该商品库存不足，请查看其他商品',
  report: '举报',
  deleting: '删除',
  Prompt: '温馨提示',
  isdetele: '请确认是否删除',
}
