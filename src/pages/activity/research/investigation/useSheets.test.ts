/*
 * Mounts useSheets in a minimal Vue app with a memory router, canned back-end answers and fake
 * timers, to check what a member sees when the server lags behind. One pair of cases delays or
 * withholds the member's record, the other test delays the answers just submitted. Each opens a
 * sheet without awaiting its load, then moves the clock until questions or a refusal turn up.
 */
import { createApp } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { messageBox } from '@/commons/screen/feedback'
import { setVm } from '@/commons/session/setVm'
import { loadTexts } from '@/i18n'
import type { ResearchMode } from '@/store/activity/researchTypes'
import '@/store/screenModules'
import { store } from '@/store/store'
import { answer } from '../../../../../tests/backEnd'
import { useSheets } from './useSheets'

// Answering 'closed' instead of 'confirm' keeps the refusal from going back a page.
vi.mock('@/commons/screen/feedback', async (load) => ({
  ...(await load<object>()),
  messageBox: vi.fn(async () => 'closed'),
}))

beforeEach(async () => {
  await loadTexts()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

const LATE = 3000
const question = { id: 1, type: 5, content: '' }

async function open(type: ResearchMode, id: string) {
  const routes = [{ path: '/', component: { render: () => null } }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/')
  setVm({ $store: store, $router: router })
  let paper!: ReturnType<typeof useSheets>
  const setup = () => ((paper = useSheets({ type, id, businessId: '0' })), () => null)
  createApp({ setup }).use(router).mount(document.createElement('div'))
  void paper.load()
  return () => paper.sheet.value?.chache
}

/**
 * The clock moves in steps of 100 ms, and the async variant lets pending promises settle between
 * them.
 */
async function until(isSo: () => unknown): Promise<void> {
  while (!isSo()) await vi.advanceTimersByTimeAsync(100)
}

test.each([
  ['late gets the questions', LATE, undefined],
  ['never there has no right to them', Infinity, '您没有该内容的权限'],
])('a member whose record is %s', async (_, late, refusal) => {
  const record = { id: 'r', researchQuestionaryId: 'q', researchQuestionary: { status: 3 } }
  // Before access is asked for, the difference is minus infinity, so no record is found in either
  // case.
  let begun = Infinity
  answer({
    'exam/research-record/get-by-research': () => (Date.now() - begun < late ? {} : record),
    'exam/research-activity/access': () => {
      // The earliest access counts, so asking again doesn't start the delay anew.
      begun = Math.min(begun, Date.now())
      return { id: 'r' }
    },
    'exam/research-record/front/research-detail': { name: 'q', questions: [question] },
  })
  const questions = await open('detail', 'q')
  const said = () => vi.mocked(messageBox).mock.calls[0]?.[0].message
  await until(() => questions()?.length || said())
  expect(said()).toBe(refusal)
})

test('what was just handed in shows its answers once the server knows them', async () => {
  const sent = Date.now()
  answer({
    'exam/research-answer-record/submit': { id: 'r' },
    'exam/research-record/front/detail': () => {
      const given = Date.now() - sent < LATE ? '' : '多一些练习'
      return { researchQuestionaryId: 'q', questions: [{ ...question, answer: given }] }
    },
  })
  const data = { researchId: 'q', businessId: '0' }
  await store.dispatch('submitDataResearchAction', { api: 'submit', data })
  const questions = await open('answer', 'r')
  await until(() => questions()?.length)
  // The first reading came with an empty answer; 5000 ms leads past LATE, so a repeated one can
  // bring the text.
  await vi.advanceTimersByTimeAsync(5000)
  // Loading again empties the sheets first, so the questions may be missing at this moment.
  await until(() => questions()?.length)
  expect(questions()![0]!.answer).toBe('多一些练习')
})
