/*
 * Runs the store's subject actions against a table of canned replies and checks what ends up in
 * the study state. A subject is registered, its chapters arrive in the background, and records
 * looked up by resource are merged into the items, so the assertions wait with `vi.waitFor`. Two
 * tests hold a chapter read back and release it by hand, to prove that a late reply changes
 * neither another subject nor progress counted meanwhile. The last one covers the endings without
 * chapters.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { messageBox } from '@/commons/screen/feedback'
import { rootVm, setVm } from '@/commons/session/setVm'
import { answer, refused } from '../../../tests/backEnd'
import { store } from '../store'

// The spread keeps the module's real exports, and `messageBox` written after it replaces just that
// one.
vi.mock('@/commons/screen/feedback', async (load) => ({
  ...(await load<object>()),
  messageBox: vi.fn(),
}))

const registration = 'course-study/course-front/register-pc'
const chapterRead = 'course-study/subject/chapter-progress'
const state = () => store.state.study
const items = () => state().subjectContentItems.flat()

const item = (id: string, sectionType: number, own = {}) => ({
  id,
  resourceId: `r-${id}`,
  sectionType,
  ...own,
})
const list = { regionModule: { code: 'list', display: 1, name: '排行' } }
/**
 * `display` is a string here, yet the first test expects the number 0. `regionsOf` and `infoOf`
 * hand it on untouched, so the conversion has to happen before them.
 */
const hidden = { regionModule: { code: 'discuss', display: '0' } }
const usual = {
  // Subject `a` gets a layout that can be read and the others broken JSON, which is how `b` comes
  // to have no `styleRank`.
  [registration]: (_: object, { courseId = '' }) => ({
    id: courseId,
    versionId: 'v',
    styles:
      courseId === 'a'
        ? JSON.stringify({ regions: [list, hidden, { regionModule: null }] })
        : '{broken',
  }),
  // Four entries, of which the null one is dropped, leave three items. They cover empty progress,
  // no progress and a status of 2.
  [chapterRead]: ({ courseId = '' }) => [
    {
      courseChapterSections: [
        null,
        item(`${courseId}-exam`, 9, { progress: {} }),
        item(`${courseId}-url`, 3),
        item(`${courseId}-course`, 10, { progress: { finishStatus: 2 } }),
      ],
    },
  ],
  'exam/exam/front/find-by-ids': ({ ids = '' }) =>
    ids.split(',').map((id) => ({ id, examRegist: { topScore: 0 } })),
  'course-study/course-info/front/find-by-ids': (_: object, { ids = '' }) =>
    ids.split(',').map((id) => ({ id, coverPath: 'cover' })),
}

beforeEach(() => {
  vi.resetAllMocks()
  setVm({ $store: store, $router: { currentRoute: { value: { path: '' } } } as never })
  rootVm.global = { currentUser: { id: 'ada' } }
  // The tests share one store; without this the empty `subjectInfo` expected in the last test
  // would hold the subject of the test before.
  store.commit('REPLACE_STATE')
})
afterEach(() => void vi.unstubAllGlobals())

test('items get what stands behind them, and keep it when a later look-up fails', async () => {
  answer(usual)
  await store.dispatch('registerSubject', { subjectId: 'a' })
  // Empty progress counts as 1, missing progress as 0, and a given 2 stays. The other fields come
  // from the look-ups: `coverPath` arrives as `coverId`.
  const expected = [
    { progress: { finishStatus: 1 }, topScore: 0, des: '' },
    { progress: { finishStatus: 0 } },
    { progress: { finishStatus: 2 }, coverId: 'cover', avgScore: 0 },
  ]
  await vi.waitFor(() => expect(items()).toMatchObject(expected))
  expect(state().subjectInfo).toMatchObject({
    chapterTotal: 3,
    styleRank: { code: 'list' },
    isShowDiscuss: 0,
  })

  // The exam and course look-ups have no answer any more, so `topScore` and `coverId` can only
  // survive from the items already in the state.
  answer({ [chapterRead]: usual[chapterRead] })
  const { subjectInfo } = state()
  await store.dispatch('updateSubjectChapters', { subjectInfo, subjectId: 'a' })
  await vi.waitFor(() => expect(items()).toMatchObject(expected))
})

test('nothing of one subject reaches the next, however late it comes', async () => {
  let arrive = () => {}
  const asked = answer({
    ...usual,
    [chapterRead]: (query: { courseId?: string }) =>
      new Promise((resolve) => (arrive = () => resolve(usual[chapterRead](query)))),
  })
  await store.dispatch('registerSubject', { subjectId: 'a' })
  // The two requests are the registration and the chapter read. Going on earlier could leave
  // `arrive` as the empty function, and nothing would be released later.
  await vi.waitFor(() => expect(asked).toHaveLength(2))
  answer(usual)
  await store.dispatch('registerSubject', { subjectId: 'b' })
  arrive()
  await vi.waitFor(() => expect(items()).toHaveLength(3))
  // Gives the released chapters of `a` time to do damage; `b` already has its three items, so the
  // wait above may end before they are handled.
  await new Promise((done) => setTimeout(done, 20))
  expect(items().map(({ id }) => id)).toEqual(['b-exam', 'b-url', 'b-course'])
  expect(state().subjectInfo).toMatchObject({ id: 'b' })
  expect(state().subjectInfo.styleRank).toBeUndefined()
})

test('an older read never undoes what a post has counted', async () => {
  let arrive = () => {}
  answer(usual)
  await store.dispatch('registerSubject', { subjectId: 'a' })
  await vi.waitFor(() => expect(items()).toHaveLength(3))
  answer({
    ...usual,
    'course-study/course-front/doc-progress': { resourceId: 'r-a-url', finishStatus: 2 },
    [chapterRead]: (query: { courseId?: string }) =>
      new Promise((resolve) => (arrive = () => resolve(usual[chapterRead](query)))),
  })
  const { subjectInfo } = state()
  // Not awaited, since the read has to be under way while the post is counted.
  const refreshed = store.dispatch('updateSubjectChapters', { subjectInfo, subjectId: 'a' })
  const study = { courseId: 'a', sectionId: 'a-url', studyTime: 10, lessonLocation: 1 }
  await store.dispatch('commitDocProgress', study)
  expect(items()[1]).toMatchObject({ progress: { finishStatus: 2 } })
  // The released reply has no progress for `a-url`, which alone would mean 0; the 2 from the post
  // has to win.
  arrive()
  await refreshed
  expect(items()[1]).toMatchObject({ progress: { finishStatus: 2 } })
})

test('a subject for desktops changes nothing; a missing one and failed chapters say so', async () => {
  answer({ ...usual, [registration]: { id: 'pc', publishClient: '1' } })
  await expect(store.dispatch('registerSubject', { subjectId: 'pc' })).resolves.toBe('failed')
  expect(messageBox).toHaveBeenCalledTimes(1)
  // The refusal comes before the first commit of subject info.
  expect(state().subjectInfo).toEqual({})

  const none = {}
  answer({ ...usual, [registration]: null })
  await store.dispatch('registerSubject', { subjectId: 'none', vm: none })
  await vi.waitFor(() => expect(none).toEqual({ statusLoad: 'notDatas', statusShow: true }))

  answer({ ...usual, [chapterRead]: refused(2, 500) })
  const vm = {}
  await store.dispatch('registerSubject', { subjectId: 'a', vm })
  await vi.waitFor(() => expect(vm).toEqual({ statusLoad: 'loadError', statusShow: true }))
})
