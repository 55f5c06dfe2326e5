/**
 * Keeps Chinese labels and messages in one nested table, whose inferred type is the pattern for
 * the English one in `unread-en`. `Labels` widens the tables keyed by a status or type number, so
 * they can be looked up with any number and the English side isn't tied to the exact keys. The
 * price is that an unknown number passes the compiler and yields undefined: `jobStatus` has 1 to
 * 4, and 5 finds nothing. Renaming or removing a key here breaks the English table until it
 * follows, and some English entries read their value straight from this one.
 */
type Labels = Record<number, string>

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
    start: '后开始',
  },
  classAction: {
    signupGameOver: '当前培训班报名已结束!',
    errorCode: '进入班级失败错误码',
    signupSuc: '报到成功',
    signinSuc: '签到成功',
  },
  classDownload: {
    getFileFailed: '文件转换失败,请到pc查看',
    quit: '取消',
    loading: '正在加载',
  },
  classBook: {
    exit: '取消',
  },
  stateKey: {
    activityjobStatus: { 1: '未开始', 2: '未完成', 3: '已完成', 4: '已过期' } as Labels,
    activityExamStatus: { 1: '未开始', 2: '考试中', 3: '已过期' } as Labels,
    jobStatus: { 1: '审批中', 2: '被拒绝', 3: '未及格', 4: '已完成' } as Labels,
    actExamType: { 1: '综合考试', 2: '课堂考试' } as Labels,
    activityType: { 1: '综合作业', 2: '课堂作业' } as Labels,
  },
  common: {
    jobTime: '作业时间',
    researchTime: '调研时间',
    exit: '取消',
    noMore: '没有更多了',
    report: '举报',
    confirm: '确定',
  },
  signup: {
    notPass: '未通过',
    to: '至',
    btnStatus: {
      askSignup: '报名审核中',
    },
    msg: {
      signinSuc: '签到成功',
      askExamine: '你的请假正在审核中…',
      errorCode: '请求失败错误码',
    },
  },
  report: '举报',
  deleting: '删除',
  people: '人',
  join: '参与',
  to: '至',
  finish: '已完成',
  classPageTitles: {
    leave: '请假',
    classDetails: '班级详情',
    info: '班级信息',
    signup: '班级报名',
    signState: '',
  },
  classCalendar: {
    lecture: '讲师',
    address: '地址',
    noCourse: '今天木有课，好好休息吧！',
    msgs: {
      jobNotStart: '作业提交时间尚未开始！',
      jobFinished: '作业提交时间已结束！',
      evalutionNoStart: '该评估尚未开始',
      evalutionFinished: '该评估已结束',
      classNotStart: '未到开班时间！',
    },
  },
  askLeave: {
    name: '签到名称',
    signTime: '签到时间',
    to: '至',
    month: '月',
    day: '日',
  },
  classExam: {
    people: '人',
    joined: '参加',
    time: '考试时间',
    to: '至',
    totalScore: '总分',
    result: '得分',
  },
}
