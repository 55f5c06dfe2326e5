/*
 * Keeps one study bill and names the three requests around it. None of them commits, so the caller
 * has to store the reply through the mutation.
 */
import { lazily } from '../lazily'
import { sets } from '../sets'
import type { StudyBill } from './studyBillActions'

const state = { studyBillData: {} as StudyBill }
const set = sets<typeof state>()

/** A member's year of learning. */
export const studybill = {
  state,
  mutations: { SET_STUDY_bILL_DATA: set('studyBillData') },
  actions: lazily(() => import('./studyBillActions'), {
    getStudyBill: 0,
    getLogo: 0,
    getBillSkin: 0,
  }),
}
