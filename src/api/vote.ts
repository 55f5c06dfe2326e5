/*
 * Gives the addresses of votes, all beneath `exam/`, including the research paths that hold a
 * vote's summary and answers.
 */
import { at } from './at'

/**
 * `vote('vote/front')` asks `at` for `exam/vote/front`, and only once `voteAPI` is called.
 */
const vote = (path: string) => at(`exam/${path}`)

/** Addresses of the votes of training classes. */
export const voteAPI = () => ({
  voteList: vote('vote/front'),
  voteDel: vote('vote/front/app'),
  statyVoteList: vote('vote/front/vote-list'),
  createVote: vote('vote/front/app'),
  updateVote: vote('vote/front/app/'),
  summaryDetail: vote('research-activity/front/summary-detail'),
  userRecord: vote('vote/front/user-record'),
  answerQuestion: vote('vote/front/paper'),
  submitVote: vote('research-answer-record/front/vote/submit'),
  userRecordDetail: vote('vote/front/user-record-detail'),
  endVote: vote('vote/front/end-vote'),
})
