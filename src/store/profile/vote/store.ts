import { lazily } from '../../lazily'

/** Votes of training classes, for those who publish them and those who answer. */
export const vote = {
  state: {},
  actions: lazily(() => import('./voteActions'), {
    getVoteList: 0,
    getStatyVoteList: 0,
    createVote: 0,
    getVoteDetail: 0,
    updateVote: 0,
    endVote: 0,
    deleteVotelist: 0,
    getsummaryDetail: 0,
    getUserRecord: 0,
    getUserRecordDetail: 0,
    getanswerQuestion: 0,
    postSubmitVote: 0,
  }),
}
