import approval from '../approval/i18n/strings-zh'
import ask from '../ask/i18n/strings-zh'
import download from '../download/i18n/strings-zh'
import info from '../info/i18n/strings-zh'
import integralMall from '../integral-mall/i18n/strings-zh'
import jobs from '../jobs/i18n/strings-zh'
import lecturer from '../lecturer/i18n/strings-zh'
import main from '../main/i18n/strings-zh'
import match from '../match/i18n/strings-zh'
import records from '../records/i18n/strings-zh'
import setting from '../setting/i18n/strings-zh'
import subordinate from '../subordinate/i18n/strings-zh'
import tasks from '../tasks/i18n/strings-zh'
import train from '../train/i18n/strings-zh'
import vote from '../vote/i18n/strings-zh'
import unread from './unread-zh'

/** Each feature's texts stand in its own folder. */
export default {
  ...unread,
  ...approval,
  ...ask,
  ...download,
  ...info,
  ...integralMall,
  ...jobs,
  ...lecturer,
  ...main,
  ...match,
  ...records,
  ...setting,
  ...subordinate,
  ...tasks,
  ...train,
  ...vote,
  mySubject: { ...unread.mySubject, ...records.mySubject },
  myGensee: { ...unread.myGensee, ...records.myGensee },
  myExam: { ...unread.myExam, ...records.myExam },
  myResearch: { ...unread.myResearch, ...records.myResearch },
  myIntegralMallOrder: { ...unread.myIntegralMallOrder, ...integralMall.myIntegralMallOrder },
  mySubordinate: { ...unread.mySubordinate, ...subordinate.mySubordinate },
  myApproval: { ...unread.myApproval, ...approval.myApproval },
  myExpert: { ...unread.myExpert, ...ask.myExpert },
  myExpertTagsSearch: { ...unread.myExpertTagsSearch, ...ask.myExpertTagsSearch },
  center: { ...unread.center, ...info.center },
  setting: {
    ...unread.setting,
    ...setting.setting,
    toast: { ...unread.setting.toast, ...setting.setting.toast },
  },
  train: {
    ...unread.train,
    ...train.train,
    toast: { ...unread.train.toast, ...train.train.toast },
  },
  myLearnTime: { ...unread.myLearnTime, ...records.myLearnTime },
  changeEmail: { ...unread.changeEmail, ...info.changeEmail },
  phoneValidate: { ...unread.phoneValidate, ...info.phoneValidate },
  phoneInput: { ...unread.phoneInput, ...info.phoneInput },
  myAskBottom: { ...unread.myAskBottom, ...ask.myAskBottom },
  IntegralExchange: { ...unread.IntegralExchange, ...integralMall.IntegralExchange },
  myLecturer: { ...unread.myLecturer, ...lecturer.myLecturer },
}
