/** What others have asked the member to learn. */
export default {
  profileMyTaskTitle: '我的任务',
  profileTabs: ['全部', '未完成', '未开始', '已完成', '已过期'],
  myTaskBeginStudyTime: '起止时间',
  myTaskExamTime: '考试时间',
  myTaskActivityToTime: '调研时间',
  myTaskGenseeToTime: '开始时间',
}
