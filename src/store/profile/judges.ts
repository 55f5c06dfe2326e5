import { lazily } from '../lazily'

/** The member's own works and competitions, and what the member judges. */
export const judges = {
  state: {},
  actions: lazily(() => import('./judgeActions'), {
    getJudgesList: 0,
    getWorksList: 0,
    worksDeatil: 0,
    worksProgress: 0,
    relevantWork: 0,
    deleteWork: 0,
    matchList: 0,
    matchWorks: 0,
    worksZan: 0,
    scoreTableInfo: 0,
    editTableInfo: 0,
    scoreSubmit: 0,
    scoreEditSubmit: 0,
    submitFirst: 0,
  }),
}
