import { at } from '../at'

/** Addresses of the study bill, built anew at each call. */
export const studyBillAPI = () => ({
  studyBill: at('report/bill/get'),
  billSkin: at('system/rule-config/key'),
  logo: at('system/rule-config/key'),
})
