import { expect, test, vi } from 'vitest'
import './screenModules'
import { store } from './store'

const { dispatch } = store
const id = 5

test.each([
  ['a post', () => dispatch('getQuestionDetailsUrl', { id })],
  ['a post to change', () => dispatch('askMyQeustionDetail', id)],
  ['a discussion', () => dispatch('getReplyDatas', { id })],
  ['a topic', () => dispatch('getTopicSquareDetail', id)],
  ['an expert', () => dispatch('getExpertDetails', id)],
  ['a review', () => dispatch('getQuestionDetail', { id })],
  ['a class', () => dispatch('classDetailsInitAction', id)],
  ['a sign-in', () => dispatch('getSignState', { signDetailId: id })],
  ['a nomination', () => dispatch('getReportDetails', id)],
  ['an approval', () => dispatch('getApprovalDesc', id)],
  ['a vote to change', () => dispatch('getVoteDetail', id)],
  ["a vote's result", () => dispatch('getsummaryDetail', { voteId: id })],
  ['a job', () => dispatch('getJobDetail', id)],
  ['a live session', () => dispatch('getGenseeDetailDatas', { id })],
  ['a subordinate', () => dispatch('getSubordinateFigures', id)],
])('%s of which the back end knows nothing is gone', async (_, ask) => {
  vi.stubGlobal('fetch', async () => Response.json(null))
  await expect(ask()).rejects.toMatchObject({ status: 404 })
})
