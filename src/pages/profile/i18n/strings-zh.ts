export default {
  dlAllPaused: '全部暂停下载',
  repAuditcancel: '取消',
  setting: { submitBtn: '确定' },
  myJobs: { job: '本职岗位', jobProgress: '发展岗位' },
  myApproval: {
    handle: '审批处理',
    content: '审批内容',
    submitter: '提交人',
    departments: '归属部门',
    submitTime: '提交时间',
    approvalType: { 1: '课程发布审批', 2: '培训发布审批' },
  },
}
