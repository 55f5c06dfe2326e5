/*
 * Holds the English side of the texts kept apart in `unread-zh`, key for key. Where an entry
 * points to `zh`, as `classFull` does, English shows the Chinese text, and a change there shows up
 * here too. `classTodo` is taken over whole as the same object, so writing to it through one table
 * would alter the other.
 */
import zh from './unread-zh'

/**
 * The annotation makes the compiler refuse a key that is missing here or unknown to the Chinese
 * table, so both have to be changed together. It compares only types: the wording is free, and a
 * lost placeholder goes unnoticed. `beforeResearch` therefore needs its {0} and {1} kept by hand,
 * with the start of the time in the first and its end in the second.
 */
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
    errorCode: 'Error code',
    signupSuc: 'Signing up succeeded',
    signinSuc: 'Succeeded to signed-in ',
  },
  classDownload: {
    getFileFailed: 'translate file failed,please check this file on PC',
    quit: 'Cancel',
    loading: 'Loading…',
  },
  classBook: {
    exit: 'Cancel',
  },
  stateKey: {
    activityjobStatus: { 1: 'Uncoming', 2: 'Incompleted', 3: 'Completed', 4: 'Expired' },
    activityExamStatus: { 1: 'Uncoming', 2: 'On Exam', 3: 'Expired' },
    jobStatus: { 1: 'Pending', 2: 'Rejected', 3: 'Failed', 4: 'Completed' },
    actExamType: { 1: 'Exam', 2: 'Test' },
    activityType: { 1: 'Homework', 2: 'Homework' },
  },
  common: {
    jobTime: 'Homework time',
    researchTime: 'Survey time',
    exit: 'Cancel',
    noMore: 'The end',
    report: 'Report',
    confirm: 'Confirm',
  },
  signup: {
    notPass: 'Rejected',
    to: 'to',
    btnStatus: {
      askSignup: 'Under review',
    },
    msg: {
      signinSuc: 'Signed-in successfully',
      askExamine: zh.signup.msg.askExamine,
      errorCode: 'Error code：',
    },
  },
  report: 'Report',
  deleting: 'Delete',
  people: 'Person',
  join: 'Join in',
  to: 'To',
  finish: 'Completed',
  classPageTitles: {
    leave: zh.classPageTitles.leave,
    classDetails: 'Details',
    info: 'Information',
    signup: 'Sign in',
    signState: '',
  },
  classCalendar: {
    lecture: 'Lecturer',
    address: 'Address',
    noCourse: "There won't be any courses today, go and have a break.",
    msgs: {
      jobNotStart: 'It is not the time to hand in homework',
      jobFinished: 'Hand in homework time has expired.',
      evalutionNoStart: 'It is not the time to take the evaluation paper.',
      evalutionFinished: 'Time to take the evaluation paper has expired.',
      classNotStart: 'It is not the time to xxx',
    },
  },
  askLeave: {
    name: 'Name',
    signTime: 'Time',
    to: 'to',
    month: '',
    day: '',
  },
  classExam: {
    people: ' people',
    joined: 'took part',
    time: 'Exam time',
    to: 'to',
    totalScore: 'Total',
    result: 'Score',
  },
}

export default en
