/** Texts of the platform's table that no screen reads. Whoever needs one takes it back to `strings`. */
export default {
  outsideClass: '当前班级为外派培训班',
  beforeResearch: '您好，该问卷时间未到,请在{0}~{1}进行问卷，谢谢',
  jobTime: '作业时间',
  notfinish: '未完成',
  activityNoBegin: '活动尚未开始',
  classFull: '本培训班报名人数已满',

  classTodo: {
    currentActivity: '当前活动在',
    activityStart: '后开始，请稍后进入',
  },
  classAction: {
    signupGameOver: '当前培训班报名已结束!',
  },
  classDownload: {
    getFileFailed: '文件转换失败,请到pc查看',
  },
  classBook: {
    exit: '取消',
  },
  stateKey: {
    activityjobStatus: { 1: '未开始', 2: '未完成', 3: '已完成', 4: '已过期' } as Record<
      number,
      string
    >,
    activityExamStatus: { 1: '未开始', 2: '考试中', 3: '已过期' } as Record<number, string>,
    jobStatus: { 1: '审批中', 2: '被拒绝', 3: '未及格', 4: '已完成' } as Record<number, string>,
    actExamType: { 1: '综合考试', 2: '课堂考试' } as Record<number, string>,
  },
  common: {
    jobTime: '作业时间',
    researchTime: '调研时间',
    exit: '取消',
  },
  signup: {
    notPass: '未通过',
  },
}
