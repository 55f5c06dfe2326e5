/*
 * Runs useScoreSheet inside a small mounted app against made-up answers of the back end. It checks
 * that kept marks find their options and criteria again after the sheet has changed, and that
 * answers kept in an older form are taken up without a false conflict. Sheets opened under the
 * same id share what was kept, which is why the tests use different ids.
 */
import { createApp } from 'vue'
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { openWork } from '@/commons/keeping/work'
import { setVm } from '@/commons/session/setVm'
import { loadTexts } from '@/i18n'
import '@/store/screenModules'
import { store } from '@/store/store'
import { answer } from '../../../../tests/backEnd'
import { type Given, useScoreSheet } from './useScoreSheet'

beforeAll(() => loadTexts())
// Takes back stubbed globals, so that none reaches the next test.
afterEach(() => void vi.unstubAllGlobals())

/**
 * The name of an option is its place as a string, and that is what an answer holds: '1' means the
 * second option.
 */
const options = (...values: string[]) => values.map((value, place) => ({ name: `${place}`, value }))
const GRADES = ['好', '一般', '差']

/** One choice, and a scale of criteria. `stored` is what was handed in. */
const sheetOf = (
  aims: string[],
  criteria: string[],
  stored?: { answer: string; rows: string[] },
) => ({
  dimensions: [
    {
      id: 1,
      questions: [
        { id: 1, type: 1, questionAttrs: options(...aims), answer: stored?.answer },
        {
          id: 2,
          type: 9,
          subs: criteria.map((content, place) => ({
            content,
            questionAttrs: options(...GRADES),
            choose: stored?.rows[place],
          })),
        },
      ],
    },
  ],
})

/**
 * Opens a sheet and waits until it is loaded. Both detail addresses give the same sheet, so it
 * doesn't matter which one is asked for a given status.
 */
async function open(id: string, sheet: object, status = 0) {
  answer({
    'exam/research-record/research': { researchRecord: { id: 'r', status } },
    'exam/research-record/front/research-detail': sheet,
    'exam/research-record/front/detail': sheet,
  })
  const routes = [{ path: '/', component: { render: () => null } }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  // The router needs a current route before the app is mounted.
  await router.push('/')
  setVm({ $store: store, $router: router })
  let jury!: ReturnType<typeof useScoreSheet>
  // setup runs the composable within a component and returns a function that renders nothing; jury
  // is set by the time mount returns.
  const app = createApp({ setup: () => ((jury = useScoreSheet(id, 'sheet')), () => null) })
  app.use(router).mount(document.createElement('div'))
  // Loading goes on after mounting, and there are no questions to read until the status is empty.
  await expect.poll(() => jury.statusLoad.value).toBe('')
  // Functions and not values, so that each call reads the state as it is then.
  const questions = () => jury.dimensions.value[0]!.questions
  const given = () => questions().map((one) => jury.givenTo(one))
  // The place is the index of the question, not its id. News is laid over what was given before,
  // so setting choose leaves the rows alone.
  const give = (place: number, news: Partial<Given>) =>
    jury.give(questions()[place]!, { ...given()[place]!, ...news })
  return { jury, given, give, close: () => app.unmount() }
}

test('marks stay with their criteria, whatever the organisers put before them', async () => {
  const first = await open('moved', sheetOf(['清楚', '笼统'], ['贴近业务', '完整']))
  // '1' is '笼统'; the rows say '差' for '贴近业务' and '好' for '完整'.
  first.give(0, { choose: '1' })
  first.give(1, { rows: ['2', '0'] })
  // The first app ends before the second opens, which then has to start from what was kept.
  first.close()
  const again = await open('moved', sheetOf(['出色', '清楚', '笼统'], ['准时', '贴近业务', '完整']))
  // With '出色' in front, '笼统' has moved from 1 to 2. The new criterion '准时' has no mark, and the
  // other two keep theirs one row further down.
  expect(again.given()).toMatchObject([{ choose: '2' }, { rows: ['', '2', '0'] }])
  again.close()
})

test('what an older version of the client has kept of a sheet that was handed in is no change elsewhere', async () => {
  const stored = { answer: '0', rows: ['1', '1'] }
  // Answers by the id of the question, with choose, value and rows in each; the scale has its
  // marks in rows.
  const older = (choose: string) => ({
    1: { choose, value: '', rows: [] },
    2: { choose: '', value: '', rows: ['1', '1'] },
  })
  const work = await openWork<{ answers: object }>('score-sheet', 'sheet', 'older')
  // First what the server was known to have, then the member's own change on top of it: '0' became
  // '1'.
  await work.learn({ answers: older('0') })
  await work.put('answers', older('1'))
  const { jury, given, close } = await open('older', sheetOf(['a', 'b'], ['c', 'd'], stored), 1)
  // The member's '1' wins over the stored '0'.
  expect(given()).toMatchObject([{ choose: '1' }, { rows: ['1', '1'] }])
  // The stored answers are those learned before, so nothing has changed elsewhere and there is no
  // other version to offer.
  expect(jury.theirs.value).toBeUndefined()
  close()
})
