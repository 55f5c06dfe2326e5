/*
 * Sends the real store's questionnaire actions against canned replies and checks where the member
 * ends up: a route pushed or a message shown. `answer` lays down the back end's replies by
 * address, `push` and `back` stand in for the router, and the message box is confirmed by default.
 * The later tests call the asking actions directly, with empty rows and with replies slower than
 * the wait between tries. One store serves all tests, so state committed by one is still there for
 * the next.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { messageBox, toast } from '@/commons/screen/feedback'
import { setVm } from '@/commons/session/setVm'
import { answer } from '../../../tests/backEnd'
import { store } from '../store'
import type { ResearchEntryRequest } from './researchEntry'

vi.mock('@/commons/screen/feedback', async (load) => ({
  ...(await load<object>()),
  messageBox: vi.fn(),
  toast: vi.fn(),
}))

const push = vi.fn<(to: { params: Record<string, unknown> }) => Promise<void>>()
const back = vi.fn()
/**
 * One object for the whole file, which the router holds by reference: assigning `value` moves the
 * member, even in the middle of a request.
 */
const currentRoute = { value: { name: '', path: '' } }

beforeEach(() => {
  // The reset also drops the box's reply, so it is set again below; without a promise from
  // `messageBox`, `tell(...).then` would throw.
  vi.resetAllMocks()
  vi.mocked(messageBox).mockResolvedValue('confirm')
  currentRoute.value = { name: 'home-index', path: '/home' }
  const options = { history: { state: { back: '/' } } }
  setVm({ $store: store, $router: { push, back, currentRoute, options } as never })
})
// Also runs after a failed test, so that fake timers don't reach the next one.
afterEach(() => void vi.useRealTimers())

const ALONE = 'exam/research-record/get-by-research'
const BUSINESS = 'exam/research-record/research'
const ACCESS = 'exam/research-activity/access'
const QUESTIONS = 'exam/research-record/front/research-detail'
const LECTURERS = 'training/student/lecture-activity/find-lectures-by-activity-id'

/**
 * `status` belongs to the questionnaire, `own` to the member's record, where 1 means submitted.
 */
const alone = (status: number, own: number) => ({
  id: 'r',
  status: own,
  researchQuestionaryId: 'q',
  researchQuestionary: { status },
})
/**
 * Joins the params in the order in which the action wrote them: type, id and businessId give
 * "detail/q/0".
 */
const opened = () => push.mock.calls.map(([{ params }]) => Object.values(params).join('/'))
const said = () => vi.mocked(messageBox).mock.calls.map(([{ message }]) => message)

// Status 4 still shows their answers to those who submitted, status 5 refuses even them.
test.each([
  [1, 0, '该调研未发布，无法参与'],
  [2, 0, '该调研未开始，无法参与'],
  [3, 0, 'detail/q/0'],
  [3, 1, 'answer/r/0'],
  [4, 0, '该调研已结束，无法参与'],
  [4, 1, 'answer/r/0'],
  [5, 1, '该调研已撤销，无法参与'],
])('a questionnaire in status %i, the record in %i: %s', async (status, own, outcome) => {
  answer({ [ALONE]: alone(status, own) })
  await store.dispatch('before_research', { id: 'q' })
  // Both lists in one comparison: the expected outcome came once, and the other kind not at all.
  expect([...opened(), ...said()]).toEqual([outcome])
})

const closedClass = { id: 'q', businessId: 'c', status: 7 }
// `pushFrom` counts by its presence, so even an empty text skips the gates. Infinity is later than
// any clock and 1 long past; with type 1 the class status 7 is not looked at.
test.each<[what: string, request: ResearchEntryRequest, outcome: string]>([
  ['before its start', { ...closedClass, type: 1, start: Infinity }, '该调研未开始，无法参与'],
  ['of a closed class', closedClass, '该班级已结项，无法参与'],
  ['of a closed class, by a link', { ...closedClass, pushFrom: '' }, 'answer/r1/c'],
  ['of the kind that asks no class', { ...closedClass, type: 1, start: 1 }, 'answer/r1/c'],
])('a questionnaire %s', async (_, request, outcome) => {
  // With `batch` 1 the first record decides: r1 is submitted, so its answers open although r2 is
  // not.
  const records = [{ id: 'r1', status: 1 }, { id: 'r2' }]
  answer({
    [LECTURERS]: [{ id: 'l1' }, { id: 'l2' }],
    [BUSINESS]: { id: 'q', batch: 1, researchRecords: records },
  })
  await store.dispatch('before_research', request)
  expect([...opened(), ...said()]).toEqual([outcome])
})

test('nobody keeps the lecturers of another class', async () => {
  const lecturers = [{ id: 'l1' }, { id: 'l2' }]
  const asked = answer({ [LECTURERS]: lecturers, [BUSINESS]: { id: 'q', batch: 1 } })
  await store.dispatch('before_research', { id: 'q', businessId: 'c' })
  // The lecturers are asked for first, so the last request carries their ids, with the comma
  // encoded as %2C.
  expect(asked.at(-1)).toContain('businessIds=l1%2Cl2')
  answer({ [BUSINESS]: { id: 'q', batch: 1 } })
  await store.dispatch('before_research', { id: 'q', businessId: 'd' })
  expect(store.getters.gettersClassLectures).toEqual([])
})

test('a link to the questions registers the access first, and only then is there no right', async () => {
  let isKnown = false
  answer({
    // No record until the access is registered: the first reading finds no id, the one after the
    // access finds the record.
    [ALONE]: () => (isKnown ? alone(3, 0) : {}),
    [ACCESS]: () => {
      isKnown = true
      return { id: 'r' }
    },
  })
  await store.dispatch('before_research', { id: 'q', businessId: 'undefined' })
  expect(opened()).toEqual(['detail/q/0'])

  answer({ [ALONE]: {}, [ACCESS]: {} })
  await store.dispatch('before_research', { id: 'q' })
  expect(said()).toEqual(['您没有该内容的权限'])
  expect(back, 'out of another task').not.toHaveBeenCalled()
  // Now the refusal comes up on the questionnaire's own screen, where confirming it leads back.
  currentRoute.value = { name: 'activity-research-main', path: '/activity/research/q/0' }
  await store.dispatch('before_research', { id: 'q' })
  await vi.waitFor(() => expect(back).toHaveBeenCalledOnce())
})

test('a late answer leads nobody away', async () => {
  answer({
    [ALONE]: () => {
      // The member moves on while the request is still running.
      currentRoute.value = { name: 'activity-exam', path: '/activity/exam/answer-paper/1' }
      return alone(3, 0)
    },
  })
  await store.dispatch('before_research', { id: 'q' })
  expect(opened()).toEqual([])
  expect(toast).not.toHaveBeenCalled()
})

test('a survey of a class shows its notice first', async () => {
  const survey = { id: 'r', status: 1, researchQuestionary: { questionaryDetail: '<b>须知</b>' } }
  answer({ 'train/questionnaire-survey/get-by-research': survey })
  // Leaves the preview flag set for "s", which the survey's entry has to clear; how this entry
  // itself ends doesn't matter.
  await store.dispatch('before_research', { id: 's', preview: true }).catch(() => {})
  push.mockClear()
  await store.dispatch('before_tranResearch', { id: 's', businessId: 'c' })
  expect(messageBox).toHaveBeenLastCalledWith(
    expect.objectContaining({ message: '<b>须知</b>', confirm: '查看详情' }),
  )
  // The action doesn't wait for the box, so the push may come after it has resolved.
  await vi.waitFor(() => expect(opened()).toEqual(['tranView/r/c']))
  expect(store.getters.gettersIsPreviewPage('s')).toBe(false)
})

test('empty rows keep nobody from a questionnaire', async () => {
  const row = { content: '', questionAttrs: [null, { name: 0 }] }
  const questions = [null, { id: 1, type: 9, content: '', subs: [null, row] }]
  answer({ [QUESTIONS]: { name: 'q', questions } })
  const asked = { type: 'detail', id: 'q', businessId: 0 } as const
  const paper = await store.dispatch('getResearchPaperAction', asked)
  expect(paper.questions).toMatchObject([{ id: 1, subs: [{ questionAttrs: [{ name: '0' }] }] }])
})

test.each([
  ['a questionnaire', () => store.dispatch('getResearchAction', 'q')],
  ["the member's record", () => store.dispatch('getResearchRecordAction', 'q')],
  [
    'the questions',
    () => store.dispatch('getResearchPaperAction', { type: 'detail', id: 'q', businessId: 0 }),
  ],
])('whoever tries again gets %s from a server that takes longer than they wait', async (_, ask) => {
  vi.useFakeTimers()
  let hasAccess = false
  answer({
    'exam/research-activity/front/simple-data/q': { id: 'q' },
    [ALONE]: () => (hasAccess ? alone(3, 0) : {}),
    [ACCESS]: () => ((hasAccess = true), { id: 'r' }),
    [QUESTIONS]: { name: 'q', questions: [] },
  })
  // Taken before the stub replaces it, or the slow fetch would call itself.
  const reply = fetch
  vi.stubGlobal('fetch', (address: string, request: RequestInit) => {
    const late = new Promise((resolve) => setTimeout(resolve, 22_000))
    const givenUp = new Promise((_, reject) => request.signal!.addEventListener('abort', reject))
    return Promise.race([late, givenUp]).then(() => reply(address, request))
  })
  const found: object[] = []
  // Five tries 21 s apart make 105 s. The record may take three requests in turn, 66 s at 22 s
  // each.
  for (let tries = 0; tries < 5; tries++) {
    void ask().then(
      (told) => found.push(told),
      () => {},
    )
    await vi.advanceTimersByTimeAsync(21_000)
  }
  expect(found).not.toEqual([])
})

test('what was asked before the access was taken says nothing of the right to it', async () => {
  vi.useFakeTimers()
  const delays = [22_000]
  let hasAccess = false
  answer({
    [ALONE]: () => {
      // Settled when the request arrives, not when its reply leaves: the first one still says {}
      // after 22 s.
      const told = hasAccess ? alone(3, 0) : {}
      return new Promise((resolve) => setTimeout(resolve, delays.shift() ?? 1500, told))
    },
    [ACCESS]: () => ((hasAccess = true), { id: 'r' }),
  })
  const ask = () => store.dispatch('getResearchRecordAction', 'q')
  void ask().catch(() => {})
  await vi.advanceTimersByTimeAsync(21_000)
  // Starts one second before that stale reply is due; the 5 s that follow leave room for a fresh
  // reading of 1.5 s.
  const again = ask()
  await vi.advanceTimersByTimeAsync(5000)
  expect(await again).toEqual(alone(3, 0))
})
