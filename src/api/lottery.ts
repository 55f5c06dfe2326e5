import { settings } from '@/commons/session/settings'

const { urlRoot } = settings().global

/** Addresses of the lottery. */
export default {
  info: `${urlRoot}microclass/front/lottery-activity/activity-info`,
  lottery: `${urlRoot}microclass/front/lottery-activity/lottery`,
  records: `${urlRoot}microclass/lottery-record/roll-records`,
  record: `${urlRoot}microclass/lottery-record/person-record`,
  lotteryDetail: `${urlRoot}microclass/lottery-record`,
  lotteryExchange: `${urlRoot}microclass/front/lottery-activity/exchange-student`,
  lotteryNotice: `${urlRoot}microclass/lottery-activity/open-details`,
}
