/** Texts of the platform's table that no screen reads. Whoever needs one takes it back to `strings`. */
export default {
  courseCategory: '课程目录',
  courseSort: '排序:',
  courseDescription: '暂无简介',
  cLoading: '加载中...',
  subjectSort: '排序:',
  subjectDescription: '暂无简介',
  subjectRankNull: '暂无人员上榜',
  reportPopup: {
    report: '举报',
    delete: '删除',
    cancel: '取消',
  },
}
