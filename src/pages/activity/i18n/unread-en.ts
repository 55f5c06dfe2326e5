/*
 * English texts for activity lists, exams, live sessions, surveys and practice, grouped by area.
 * Some entries are lists, in which the position matters: `qindex` has 'A' at 0 and ends with 'D'
 * at 3, while `researchChineseNum` has '1' at 0 and '9' at 8, so an index beyond these gives
 * undefined.
 */
import type zh from './unread-zh'

/**
 * The type requires the keys of the Chinese texts, so a key is added or removed in both. Some
 * messages have the same wording under several numbers, as `msg22` and `msg31` or `msg21` and
 * `msg29`; a change to one doesn't reach the other. `msg32` and `msg33` quote the button "Resit",
 * whose label is `reExam` in the exam strings: if that is renamed, these have to follow.
 */
const en: typeof zh = {
  act: {
    resTabs: ['In progress', 'History'],
    nomore: 'The end',
    nodata: 'No content',
    stime: 'Start:',
    etime: 'End:',
    personName: ' person',
    activityTimeText: 'Date:',
    assessementText: 'Date:',
    submitTimeText: 'Expire date:',
    actErrorQRCode: 'QR code scan failed',
  },
  exam: {
    subject: { threeNopass: '您好，您未通过该考试，点击下方“重新考试”后将会立即重新考试' },
    qindex: ['A', 'B', 'C', 'D'],
    examLater: 'Later',
    reAnswer: 'Reference answer',
    sigNoAuth: 'Sorry, you have no permission to view the item.',
    examAnswerLimit: '答卷次数已超出限制最大次数',
    mark_removed: 'Sorry, this paper has been marked, please mark next one.',
    msg16: 'Your exam paper is in processing, you can view the paper later, please wait.',
    msg21: "The exam hasn't set any questions, please contact the administrator.",
    msg22:
      'Your enter application has been rejected, please do not re-apply. Contact administrator if you need any help.',
    msg24: '',
    msg25: '',
    msg26: 'You cannot enter the exam as it is over/reach the entering deadline.',
    msg28: 'The exam paper is being synchronized, please try again later.',
    msg29: "The exam hasn't set any questions, please contact the administrator.",
    msg30: 'Your enter application is approved, please take exam during the certain time.',
    msg31:
      'Your enter application has been rejected, please do not re-apply. Contact administrator if you need any help.',
    msg32: 'The exam has been reset, click "Resit" button below to take the exam.',
    msg33: 'The exam has been reset, click "Resit" button below to take the exam.',
  },
  sheet: {
    str4: 'Unscored',
  },
  gensee: {
    genseeBan: '您被禁言',
    genseeAllBan: '全员禁言，只有讲师可以发言',
    genseeIsLecturer: '暂不支持微信端开启直播',
    genseeTips: 'The live has been closed.',
    genseeComeSoon: '直播稍后继续',
    scoreSelect: 'Please rate',
    noSpeaker: 'No content',
    sendSucc: 'Sent successfully',
    mbConfirmCloseBtn: 'Close',
    createGenseeTipTitle: '温馨提示',
    createGenseeRequest: '直播创建中',
    createGenseeFailed: '直播创建失败',
    createGenseeSure: '确定',
  },
  res: {
    resTitle: 'Details',
    overall: 'Overall',
    partial: 'Partial',
    resCount: 'Result',
    idea: 'Proposal',
    preSubject: 'Previous',
    nextSubject: 'Next',
    paperContent:
      'Read the survey paper very carefully, and finish all the questions according to the truth.',
    researchChineseNum: ['1', '2', '3', '4', '5', '6', '7', '8', '9'],
  },
  examBasic: {
    examBtn: ['Confirm', 'Got it', 'Cancel'],
  },
  practice: {
    dashboardUnanswer: '未答',
  },
}

export default en
