/*
 * Dispatches competition actions against a faked back end and checks both the store's lists and
 * what callers receive. Each test sets replies by path with answer, and may set others midway to
 * let later requests fail. Covered are the order of replies, failing pages, codes that arrive as
 * texts, and rows without a work.
 */
import '@/store/screenModules'
import { expect, test } from 'vitest'
import { answer, refused } from '../../../tests/backEnd'
import { store } from '../store'

const FRONT = 'microclass/competition/front'
const WORKS = 'microclass/works-front/front/find'
const names = (...all: string[]) => ({ items: all.map((name) => ({ id: name, name })) })
const match = () => store.state.match

test('a first page replaces its list, and what comes late for an older question is dropped', async () => {
  // Each request leaves its resolver here, so the test chooses the order of the replies: late[0]
  // belongs to page 2, late[1] to page 1.
  const late: ((reply: unknown) => void)[] = []
  answer({ [FRONT]: () => new Promise((resolve) => late.push(resolve)) })
  const older = store.dispatch('matchIndexGetAll', { page: 2 })
  // The code of the actions loads on dispatch, so the request goes out some time later. Without
  // this wait the two resolvers could not be told apart reliably.
  await expect.poll(() => late.length).toBe(1)
  // A page given as text counts as the first one too, since readList converts it before comparing.
  const newer = store.dispatch('matchIndexGetAll', { page: '1' })
  await expect.poll(() => late.length).toBe(2)
  late[1]!(names('a', 'b'))
  await newer
  late[0]!(refused(1))
  // Being outdated spares the store, not the caller, who still gets the rejection.
  await expect(older).rejects.toMatchObject({ status: 400 })
  expect(match().matchIndexDatas1.map(({ id }) => id)).toEqual(['a', 'b'])
})

test('a later page that fails takes nothing away, a first one empties its own list alone', async () => {
  const works = () => [match().matchIndexDatas2.length, match().matchIndexDatas3.length]
  answer({ [WORKS]: names('w') })
  await store.dispatch('matchIndexGetWorksAndEssence', { page: 1, isRecommended: 1 })
  await store.dispatch('matchIndexGetWorksAndEssence', { page: 1 })
  answer({ [WORKS]: refused(1) })
  await store.dispatch('matchIndexGetWorksAndEssence', { page: 3 }).catch(() => {})
  // Page 3 was refused, so both lists keep their single row.
  expect(works()).toEqual([1, 1])
  await store.dispatch('matchIndexGetWorksAndEssence', { page: 1 }).catch(() => {})
  expect(works()).toEqual([1, 0])
})

test('codes and counts that come as texts are numbers, at any depth: "0" is not set', async () => {
  const stage = { id: 1, name: '1', status: '2', isLast: '0' }
  answer({
    'microclass/competition/detail/7': { id: '7', isFinish: '0', competitionProcesses: [stage] },
    'microclass/works-front/7': { id: '7', praiseTotal: '12' },
    'system/comment/front': { items: [{ id: 1, praiseCount: '12' }] },
    'exam/research-record/front/research-detail': { dimensions: [{ questions: [{ type: '9' }] }] },
  })
  // Ids and names stay texts even where they look like numbers: the stage's name remains '1',
  // while its status '2' becomes 2.
  expect(await store.dispatch('getMatchDetail', { id: 7 })).toEqual({
    id: '7',
    isFinish: 0,
    competitionProcesses: [{ ...stage, status: 2, isLast: 0 }],
  })
  expect(await store.dispatch('worksDeatil', 7)).toMatchObject({ praiseTotal: 12 })
  const discussion = await store.dispatch('getMatchCommonList', { businessId: 7, page: 1 })
  expect(discussion.items).toMatchObject([{ praiseCount: 12 }])
  const sheet = await store.dispatch('scoreTableInfo', { researchId: 1 })
  expect(sheet.dimensions[0]!.questions[0]!.type).toBe(9)
})

test('a deleted work leaves the list of those to be judged, which goes on behind its page', async () => {
  const rows = [{ worksInfo: null }, { worksInfo: { id: 'w', name: 'w' } }]
  answer({ 'microclass/works-jury/my-review-works': { items: rows, recordCount: 9 } })
  const found = await store.dispatch('getJudgesList', { page: 1, pageSize: 2 })
  // One row is left, yet sent stays 2, the number of rows the server delivered for this page.
  expect(found).toEqual({ items: [rows[1]], recordCount: 9, sent: 2 })
})
