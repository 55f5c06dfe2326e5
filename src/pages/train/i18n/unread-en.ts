import zh from './unread-zh'

const en: typeof zh = {
  outsideClass: zh.outsideClass,
  beforeResearch:
    "Hello, the survey paper hasn't started to fill yet, please fill it at {0} to {1}.",
  jobTime: 'Homework time',
  notfinish: 'Incompleted',
  activityNoBegin: zh.activityNoBegin,
  classFull: zh.classFull,
  classTodo: zh.classTodo,

  classAction: {
    signupGameOver: 'The registration date has expired.',
  },
  classDownload: {
    getFileFailed: 'translate file failed,please check this file on PC',
  },
  classBook: {
    exit: 'Cancel',
  },
  stateKey: {
    activityjobStatus: { 1: 'Uncoming', 2: 'Incompleted', 3: 'Completed', 4: 'Expired' },
    activityExamStatus: { 1: 'Uncoming', 2: 'On Exam', 3: 'Expired' },
    jobStatus: { 1: 'Pending', 2: 'Rejected', 3: 'Failed', 4: 'Completed' },
    actExamType: { 1: 'Exam', 2: 'Test' },
  },
  common: {
    jobTime: 'Homework time',
    researchTime: 'Survey time',
    exit: 'Cancel',
  },
  signup: {
    notPass: 'Rejected',
  },
}

export default en
