import { at } from './at'

/** Addresses of the lottery. */
export default {
  info: at('microclass/front/lottery-activity/activity-info'),
  lottery: at('microclass/front/lottery-activity/lottery'),
  records: at('microclass/lottery-record/roll-records'),
  record: at('microclass/lottery-record/person-record'),
  lotteryDetail: at('microclass/lottery-record'),
  lotteryExchange: at('microclass/front/lottery-activity/exchange-student'),
  lotteryNotice: at('microclass/lottery-activity/open-details'),
}
