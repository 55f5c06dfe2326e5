/*
 * Plays the opening of courses, their progress and the favourites through the real store against a
 * scripted back end. `answer` sets the replies by address and returns the list of what was asked;
 * router, toast and message box are mocks. One store serves all the tests, so it is reset before
 * each of them. Much of the work goes on after a dispatch has resolved, which is why many checks
 * wait for the state, and replies that are held back decide which of two answers comes first.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { messageBox, toast } from '@/commons/screen/feedback'
import { rootVm, setVm } from '@/commons/session/setVm'
import '@/start/routes'
import { allScreens } from '@/commons/links/allScreens'
import { answer, refused } from '../../../tests/backEnd'
import { store } from '../store'

await allScreens()

// Vitest lifts this above the imports, so the store's own modules get the mocks too. Whatever else
// the module exports stays real.
vi.mock('@/commons/screen/feedback', async (load) => ({
  ...(await load<object>()),
  messageBox: vi.fn(),
  toast: vi.fn(),
}))

const front = 'course-study/course-front'
const back = vi.fn()
const push = vi.fn<(to: { name: string; query: object }) => Promise<void>>()
const replace = vi.fn<(to: object) => Promise<void>>()
const currentRoute = { value: { path: '/home' } }
/**
 * A function, so that it reads the present state and not one that a reset has replaced.
 */
const state = () => store.state.study

/**
 * The section's id, 's-a1', differs from that of its resource, 'a1', so that mixing them up shows.
 */
const section = (id: string, own = {}) => ({
  id: `s-${id}`,
  resourceId: id,
  sectionType: 1,
  required: 1,
  ...own,
})
/**
 * Locks belong to chapters, so each section gets a chapter to itself: that way a lock can be read
 * for every single section.
 */
const course = (id: string, ...sections: object[]) => ({
  id,
  name: id,
  learnSequence: 1,
  courseChapters: sections.map((one, place) => ({
    id: `${id}-${place}`,
    learnSequence: 1,
    courseChapterSections: [one],
  })),
})
/**
 * '1!' is finish status 1 in a locked chapter; an empty text is a section without a status in an
 * open one.
 */
const statuses = () =>
  state().courseChapters.flatMap(({ lockIcon, courseChapterSections }) =>
    courseChapterSections.map(({ finishStatus }) => `${finishStatus ?? ''}${lockIcon ? '!' : ''}`),
  )

/** A reply that waits until it is let go. */
function held<T>(reply: T) {
  // The promise runs its function at once, so `letGo` already holds the real release when it is
  // returned. Every call of `reply` gives the same promise.
  let letGo = () => {}
  const waiting = new Promise<T>((resolve) => (letGo = () => resolve(reply)))
  return { letGo, reply: () => waiting }
}

const usual = {
  [`${front}/info/a`]: course('a', section('a1'), section('a2', { sectionType: 9 })),
  [`${front}/info/b`]: course('b', section('b1')),
  'course-study/course-info/ids': [],
  [`${front}/registerStudy`]: { currentResourceId: 'a1' },
  // Answers for just the resources asked about: 'a1,a2' gives two records. Status 1 in the first
  // chapter keeps the second one locked, while 2 opens it.
  [`${front}/course-section-progress`]: (_: object, { resourceIds = '' }) =>
    resourceIds.split(',').map((resourceId) => ({ resourceId, finishStatus: 1 })),
  'exam/exam/front/find-by-ids': [{ id: 'a2', examRegist: { topScore: 8500 } }],
}

// Tests change the path, the member and the store, so all three are set back here. Resetting the
// mocks also clears their counts of calls.
beforeEach(() => {
  vi.resetAllMocks()
  currentRoute.value = { path: '/home' }
  const options = { history: { state: { back: '/home' } } }
  setVm({ $store: store, $router: { push, replace, back, currentRoute, options } as never })
  rootVm.global = { currentUser: { id: 'ada' } }
  store.commit('REPLACE_STATE')
})
afterEach(() => void vi.unstubAllGlobals())

test('a course opens with its progress, order and exam results, and is registered', async () => {
  const asked = answer(usual)
  // Left over from elsewhere: it must give way to the resource that the registration names.
  store.commit('SET_CURRENT_RESOURCEID', 'of another course')
  await store.dispatch('validateCourseInfo', { courseId: 'a', isRequired: 1, entrance: 3 })
  expect(push).toHaveBeenCalledWith(expect.objectContaining({ name: 'course-detail-index' }))
  await vi.waitFor(() => expect(statuses()).toEqual(['1', '1!']))
  const [, last] = state().courseChapters
  // Exam results are read apart from the progress, so they may still be missing when the statuses
  // stand.
  await vi.waitFor(() =>
    expect(state().courseChapters[1]?.courseChapterSections[0]?.topScore).toBe(8500),
  )
  expect(last).toBeDefined()
  expect(state().course).toMatchObject({ entrance: 3, currentResourceId: 'a1' })
  // Checking the course and opening it must not register the member twice.
  expect(asked.filter((one) => one.includes('registerStudy'))).toHaveLength(1)
})

test('the order holds where one answer writes ids as numbers and the other as texts', async () => {
  const numbered = (id: number) => section('', { id, resourceId: id })
  answer({
    ...usual,
    [`${front}/info/a`]: course('a', numbered(7), numbered(8)),
    [`${front}/course-section-progress`]: [{ resourceId: '7', finishStatus: 2 }],
  })
  await store.dispatch('validateCourseInfo', { courseId: 'a' })
  // Record '7' has found section 7, and its status 2 opens the next chapter. Section 8 has no
  // record and so no status.
  await vi.waitFor(() => expect(statuses()).toEqual(['2', '']))
})

test('the order holds for codes that come as texts, and without what a course may lack', async () => {
  const codes = { sectionType: '1', required: '1' }
  const own = { learnSequence: '1', courseAttachments: null }
  const { courseChapters, ...rest } = course('a', section('a1', codes), section('a2', codes))
  const empty = { id: 'empty', learnSequence: null, courseChapterSections: null }
  // A chapter that is null and one whose sections are null: `statuses` would throw if either
  // reached the state as it is.
  const texts = { ...rest, ...own, courseChapters: [null, empty, ...courseChapters] }
  answer({ ...usual, [`${front}/info/a`]: texts })
  await store.dispatch('validateCourseInfo', { courseId: 'a' })
  await vi.waitFor(() => expect(statuses()).toEqual(['1', '1!']))
})

test('a course of which the back end knows nothing is gone', async () => {
  answer({ ...usual, [`${front}/info/a`]: null })
  await store.dispatch('validateCourseInfo', { courseId: 'a' })
  expect(push).not.toHaveBeenCalled()
  expect(toast).toHaveBeenCalledWith('内容已下架或不存在')
  // The same empty answer ends in two ways: the check before the screen shows a toast and
  // resolves, while opening the course rejects with a 404, though the back end sent none.
  const opened = store.dispatch('getCourseInfo', { courseId: 'a' })
  await expect(opened).rejects.toMatchObject({ status: 404 })
})

test.each([
  ['a number', 1],
  ['a text', '1'],
])('a course for desktops is refused, its mark being %s', async (_, publishClient) => {
  answer({ ...usual, 'course-study/course-info/ids': [{ publishClient }] })
  await store.dispatch('validateCourseInfo', { courseId: 'a' })
  expect(messageBox).toHaveBeenCalledTimes(1)
  expect(push).not.toHaveBeenCalled()
  // Opened by its address the screen is there already, and must not stay.
  await expect(store.dispatch('getCourseInfo', { courseId: 'a' })).resolves.toBeUndefined()
  // It resolves with nothing instead of rejecting, and leads back once.
  expect(back).toHaveBeenCalledTimes(1)
})

test('a URL course goes to its own page without the token, and by its address takes its place', async () => {
  const url = 'https://elsewhere.example/?t={token}'
  const page = { ...course('u', section('u1', { url })), source: 10 }
  answer({ ...usual, [`${front}/info/u`]: page })
  await store.dispatch('validateCourseInfo', { courseId: 'u' })
  const there = expect.objectContaining({
    name: 'CourseUrl',
    query: expect.objectContaining({ url }),
  })
  // The address still holds the literal '{token}': the token must not get into the query of a
  // route.
  expect(push).toHaveBeenCalledWith(there)
  expect(store.state.ask.loading).toBe(false)
  await store.dispatch('getCourseInfo', { courseId: 'u' })
  // Replaced, not pushed: going back would otherwise lead to the course's address, which sends the
  // member on again.
  expect(replace).toHaveBeenCalledWith(there)
})

test('late replies reach neither another course nor another member', async () => {
  const late = held([{ resourceId: 'a1', finishStatus: 2 }])
  const register = held({ currentResourceId: 'a1' })
  answer({
    ...usual,
    [`${front}/course-section-progress`]: late.reply,
    [`${front}/registerStudy`]: register.reply,
  })
  await store.dispatch('validateCourseInfo', { courseId: 'a' })
  await vi.waitFor(() => expect(state().courseInfo.id).toBe('a'))
  // New replies count for later questions only; what course A has asked still hangs on the held
  // ones.
  answer({ ...usual, [`${front}/registerStudy`]: { currentResourceId: 'b1' } })
  await store.dispatch('validateCourseInfo', { courseId: 'b' })
  await vi.waitFor(() => expect(statuses()).toEqual(['1']))
  late.letGo()
  register.letGo()
  // Nothing may happen here, so there is no change to wait for: the late replies get 20 ms to do
  // their harm.
  await new Promise((done) => setTimeout(done, 20))
  expect(statuses()).toEqual(['1'])
  expect(state().course.currentResourceId).toBe('b1')
})

// Both rows ask under 'Bearer__own' while no member is known. In the first the member turns up in
// that same session and the replies count; in the second the session has changed, and they are
// dropped.
test.each([
  ['counts once they are', 'Bearer__own', ['1', '1!'], 'a1'],
  ['does not reach the next session', 'Bearer__next', ['', ''], ''],
])('what a link asks before its member is known %s', async (_, session, shown, current) => {
  rootVm.global = {}
  store.commit('STORAGE_COOKIE', { authorization: 'Bearer__own' })
  const progress = held(['a1', 'a2'].map((resourceId) => ({ resourceId, finishStatus: 1 })))
  const register = held({ currentResourceId: 'a1' })
  answer({
    ...usual,
    [`${front}/course-section-progress`]: progress.reply,
    [`${front}/registerStudy`]: register.reply,
  })
  // Only `setTimeout` is faked, so that two seconds pass at once while everything else runs as
  // usual.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  try {
    void store.dispatch('getCourseInfo', { courseId: 'a' })
    // Longer than the registration is waited for.
    await vi.advanceTimersByTimeAsync(2000)
  } finally {
    // Must come before the pause below, which would never end on a faked clock.
    vi.useRealTimers()
  }
  rootVm.global = { currentUser: { id: 'ada' } }
  store.commit('STORAGE_COOKIE', { authorization: session })
  progress.letGo()
  register.letGo()
  await new Promise((done) => setTimeout(done, 20))
  expect(statuses()).toEqual(shown)
  expect(state().course.currentResourceId).toBe(current)
})

test('whoever has left the screen meanwhile is not taken to the course', async () => {
  const slow = held(course('a', section('a1')))
  const asked = answer({ ...usual, [`${front}/info/a`]: slow.reply })
  const opening = store.dispatch('validateCourseInfo', { courseId: 'a' })
  // The question has to be on its way before the path changes; otherwise the member would have
  // left before anything was asked.
  await vi.waitFor(() => expect(asked).not.toHaveLength(0))
  currentRoute.value = { path: '/profile' }
  slow.letGo()
  await opening
  expect(push).not.toHaveBeenCalled()
})

test('without exam service the order holds; without progress nothing is open until it comes', async () => {
  answer({ ...usual, 'exam/exam/front/find-by-ids': refused(2, 500) })
  await store.dispatch('getCourseInfo', { courseId: 'a' })
  await vi.waitFor(() => expect(statuses()).toEqual(['1', '1!']))

  const asked = answer({ ...usual, [`${front}/course-section-progress`]: refused(2, 500) })
  await store.dispatch('getCourseInfo', { courseId: 'a' })
  await vi.waitFor(() => expect(state().courseProgressLoad).toBe('failed'))
  // The registration goes out although the progress could not be read.
  expect(asked.some((one) => one.includes('registerStudy'))).toBe(true)
  answer(usual)
  // A failed read is not final: asking again brings the state to 'ready'.
  await store.dispatch('updateCourseProgress', true)
  expect(state().courseProgressLoad).toBe('ready')
})

test('what a screen knew of its course stands until it has been read again', async () => {
  answer(usual)
  await store.dispatch('getCourseInfo', { courseId: 'a' })
  const exam = () => state().courseChapters[1]?.courseChapterSections[0]
  await vi.waitFor(() => expect(exam()?.topScore).toBe(8500))
  // Taken before course B opens and puts its own chapters in their place.
  const { courseChapters, courseTopics, courseProgressLoad } = state()
  const known = { courseChapters, courseTopics, courseProgressLoad, currentResourceId: 'a1' }
  await store.dispatch('getCourseInfo', { courseId: 'b' })

  const news = held([{ resourceId: 'a1', finishStatus: 2 }])
  answer({ ...usual, [`${front}/course-section-progress`]: news.reply })
  await store.dispatch('getCourseInfo', { courseId: 'a', known })
  // The news is still held and the course's own answer has no statuses, so these can come only
  // from `known`.
  expect(statuses()).toEqual(['1', '1!'])
  expect(exam()?.topScore).toBe(8500)
  expect(state()).toMatchObject({
    courseProgressLoad: 'ready',
    course: { currentResourceId: 'a1' },
  })
  news.letGo()
  // The news tells of a1 alone: its 2 opens the second chapter, and a2 keeps the 1 it was known
  // with.
  await vi.waitFor(() => expect(statuses()).toEqual(['2', '1']))
})

test('what a post has told stands against an older read, and keeps what it leaves out', async () => {
  answer(usual)
  await store.dispatch('getCourseInfo', { courseId: 'a' })
  await vi.waitFor(() => expect(statuses()).toEqual(['1', '1!']))
  const old = held([{ resourceId: 'a1', finishStatus: 1 }])
  const post = { courseId: 'a', sectionId: 's-a1', studyTime: 9, lessonLocation: 3 }
  answer({
    ...usual,
    [`${front}/course-section-progress`]: old.reply,
    [`${front}/doc-progress`]: { resourceId: 'a1', finishStatus: 2 },
  })
  // The read has to start before the post is answered. Its reply then counts as older, though it
  // arrives last, and its status 1 must not overwrite the 2.
  const read = store.dispatch('updateCourseProgress', true)
  await store.dispatch('commitDocProgress', post)
  old.letGo()
  await read
  expect(statuses()).toEqual(['2', '1'])
  answer({ ...usual, [`${front}/doc-progress`]: { resourceId: 'a1', lessonLocation: 4 } })
  // This answer has a place but no status: 4 replaces the old place, and the 2 from the post
  // before stays.
  await store.dispatch('commitDocProgress', post)
  expect(state().courseChapters[0]?.courseChapterSections[0]).toMatchObject({
    finishStatus: 2,
    lessonLocation: 4,
  })
})

test('a favourite: only the own, known one changes, once a tap', async () => {
  const slow = held({ id: 'c-a' })
  // Reads bring the `businessId` in the first argument. A request without one there adds the
  // favourite and gets 'c-b'.
  const asked = answer({
    'system/collect': ({ businessId }: { businessId?: string }) =>
      businessId === 'a' ? slow.reply() : businessId === 'b' ? {} : { id: 'c-b' },
    'system/collect/c-b': {},
  })
  const late = store.dispatch('getCollect', 'a')
  await store.dispatch('getCollect', 'b')
  slow.letGo()
  await late
  // The reply about 'a' comes after 'b' has become the current one, so it changes nothing.
  expect(state()).toMatchObject({ collectId: '', collectBusinessId: 'b' })
  // A tap on a heart that isn't known any more only finds out.
  await store.dispatch('cancelCollect', 'a')
  expect(state().collectId).toBe('c-a')
  await store.dispatch('getCollect', 'b')
  // Empties the very array that `answer` goes on filling, so that only the taps from here on are
  // counted.
  asked.length = 0
  const record = { businessId: 'b', businessType: 1 }
  await Promise.all([store.dispatch('collect', record), store.dispatch('collect', record)])
  await store.dispatch('cancelCollect', 'b')
  await store.dispatch('cancelCollect', 'b')
  // Two taps at once add it once. The first cancel deletes 'c-b'; the second finds nothing to
  // delete and sends nothing.
  expect(asked).toEqual(['system/collect', 'system/collect/c-b'])
})

test('a tap on a heart waits for what is being read about it, however often that is asked', async () => {
  // As browsers do with equal questions: one after the other.
  let line = Promise.resolve()
  // Every read joins the end of the line and takes 5 ms, so a second one is answered only after
  // the first.
  const inTurn = () => (line = line.then(() => new Promise((resolve) => setTimeout(resolve, 5))))
  let own = {}
  // A `businessId` in the second argument marks the request that adds. A read looks at `own` when
  // its turn comes, not when it was asked.
  const asked = answer({
    'system/collect': (_: object, { businessId }: { businessId?: string }) =>
      businessId ? (own = { id: 'c-d' }) : inTurn().then(() => own),
  })
  const read = store.dispatch('getCollect', 'd')
  const tap = store.dispatch('collect', { businessId: 'd', businessType: 1 })
  await read
  await Promise.all([tap, store.dispatch('getCollect', 'd')])
  // However the reads and the tap overlap, the favourite is added once, and the later read must
  // not take its id away.
  expect(asked.filter((one) => one === 'system/collect')).toHaveLength(1)
  expect(state().collectId).toBe('c-d')
})
