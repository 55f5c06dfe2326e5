/*
 * Puts the sign-in actions behind a dynamic import, so their module isn't part of the initial
 * load.
 */
import { lazily } from '../lazily'

export const sign = {
  actions: lazily(() => import('./signActions'), {
    qrSign: 0,
    qrReport: 0,
    getReportDetails: 0,
    getPersonPosition: 0,
    getOrganizationList: 0,
    getReportAddPerson: 0,
    putReportAddperson: 0,
    deletePersonDatas: 0,
  }),
}
