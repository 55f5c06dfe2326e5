export default {
  dlAllPaused: '全部暂停下载',
  myJobs: { job: '本职岗位', jobProgress: '发展岗位' },
}
