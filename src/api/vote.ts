import { settings } from '@/commons/session/settings'

const at = (path: string) => `${settings().global.urlRoot}exam/${path}`

/** Addresses of the votes of training classes. */
export const voteAPI = () => ({
  voteList: at('vote/front'),
  voteDel: at('vote/front/app'),
  statyVoteList: at('vote/front/vote-list'),
  createVote: at('vote/front/app'),
  updateVote: at('vote/front/app/'),
  summaryDetail: at('research-activity/front/summary-detail'),
  userRecord: at('vote/front/user-record'),
  answerQuestion: at('vote/front/paper'),
  submitVote: at('research-answer-record/front/vote/submit'),
  userRecordDetail: at('vote/front/user-record-detail'),
  endVote: at('vote/front/end-vote'),
})
