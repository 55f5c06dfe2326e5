/*
 * Checks what the store's actions do about things that are gone. Reading one that the back end
 * answers with null must reject with status 404, and opening one must tell the member so. Toasts
 * and dialogs are replaced by mocks that collect their messages in `said`.
 */
import { expect, test, vi } from 'vitest'
import { HttpFailure } from '@/commons/network/http'
import { setVm } from '@/commons/session/setVm'
import { ifAny } from './existing'
import './screenModules'
import { store } from './store'

/**
 * Mock factories are moved above the other code of the module, so the list they write to has to be
 * hoisted with them.
 */
const said = vi.hoisted((): string[] => [])
vi.mock('vant/es/toast', () => ({
  showToast: ({ message }: { message: string }) => said.push(message),
}))
vi.mock('vant/es/dialog', () => ({
  async showDialog({ message, onClosed }: { message: string; onClosed(): void }) {
    said.push(message)
    // Nobody is there to close the dialog, so it counts as closed at once and code waiting for
    // that can go on.
    onClosed()
  },
}))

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
  [
    "a questionnaire's answers",
    () => dispatch('getResearchPaperAction', { type: 'answer', id, businessId: 0 }),
  ],
  ['a subordinate', () => dispatch('getSubordinateFigures', id)],
])('%s of which the back end knows nothing is gone', async (_, ask) => {
  vi.stubGlobal('fetch', async () => Response.json(null))
  await expect(ask()).rejects.toMatchObject({ status: 404 })
})

test.each([
  ['a live session', () => dispatch('goGenseeInspect', { id: '5' })],
  ['an exam', () => dispatch('before_exam', { id })],
  ['a knowledge item', () => dispatch('validateKnowledgeInfo', { knowledgeId: '5' })],
  ['a competition', () => dispatch('checkoutMatchPower', id)],
])('whoever opens %s that is gone reads so', async (_, open) => {
  setVm({ $store: store, $router: { currentRoute: { value: { path: '/' } } } as never })
  vi.stubGlobal('fetch', async () => Response.json(null))
  // Emptied in place, because the mocks hold on to this very array.
  said.length = 0
  // Whether the action rejects doesn't matter here, only what the member reads.
  await open().catch(() => {})
  // The message may come after the action has ended, hence the polling. Comparing the whole list
  // also shows that it is said just once.
  await expect.poll(() => said).toEqual(['内容已下架或不存在'])
})

test('a refusal says that there is none, a lost answer says nothing', async () => {
  // A refusal with status 400 becomes `undefined`; status 0 stands for a lost answer and must stay
  // a failure.
  const refused = Promise.reject(new HttpFailure(400, { errorCode: 33012 }))
  expect(await ifAny(refused)).toBeUndefined()
  await expect(ifAny(Promise.reject(new HttpFailure(0)))).rejects.toMatchObject({ status: 0 })
})
