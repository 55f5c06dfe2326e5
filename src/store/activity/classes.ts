/*
 * Keeps two flags about the member's place in a class, each with its own mutation, and takes its
 * actions from `./classGates` through `lazily`.
 */
import { lazily } from '../lazily'
import { sets } from '../sets'

const state = {
  /** Of an enrolment by a scanned code: 3 is none. */
  auditStatus: 3,
  isCurrentTrainee: false,
}

const set = sets<typeof state>()

export const classes = {
  state,
  mutations: {
    SET_AUDIT_STATUS: set('auditStatus'),
    SET_IS_CURRENT_TRAINEE: set('isCurrentTrainee'),
  },
  actions: lazily(() => import('./classGates'), {
    class_student: 0,
    before_classes: 0,
    beforeTranResearch: 0,
    beforeTranResearchDetail: 0,
    beforeTranGoToSubAct: 0,
  }),
}
