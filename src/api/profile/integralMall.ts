import { at } from '../at'

/** Addresses of points and their exchange, built anew at each call. */
export const ownPointsAPI = () => ({
  integralGrade: at('system/integral'),
  ratingRule: at('system/integral/grade-list'),
  integralExchange: at('system/integral-exchange'),
  exchangeRule: at('system/integral-exchange-rule'),
  exchangeAvailable: at('system/integral-exchange/available'),
})
