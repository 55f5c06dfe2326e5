/**
 * Chinese words of the approval pages, which the English ones spread.
 */
export default {
  myApproval: {
    handle: '审批处理',
    content: '审批内容',
    submitter: '提交人',
    departments: '归属部门',
    submitTime: '提交时间',
    approvalType: { 1: '课程发布审批', 2: '培训发布审批' },
  },
}
