/** Texts of the platform's table that no screen reads. Whoever needs one takes it back to `strings`. */
export default {
  knowledgeCategory: '分类/序列',
  knowledgeSort: '排序:',
  knowledgeType: '类型:',
  knowledgeLoading: '加载中...',
  knowledgeFree: '免费',
  knowledgeMsg6: '请选择评分!',
}
