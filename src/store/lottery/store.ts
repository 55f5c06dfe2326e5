/*
 * Offers the lottery's actions to the store, loading their code on first dispatch; keeps no state.
 */
import { lazily } from '../lazily'

export const lottery = {
  state: {},
  actions: lazily(() => import('./actions'), {
    getLotteryInfo: 0,
    getLottery: 0,
    getRecords: 0,
    lotteryRecord: 0,
    lotteryDetail: 0,
    lotteryExchange: 0,
    lotteryNotice: 0,
  }),
}
