/*
 * Mounts useSectionStudy in small components against the real store, with a faked back end and a
 * disk held in memory, and checks what is posted, what stays on the device and under whose name.
 * Study goes in through `played`, `turned` or passing time; it comes out in `posts`, read by
 * `counted`, or in `disk.rows`, read by `keptBy`. Dispatching `uploadOfflineInfo` stands for the
 * later rounds that send what waited. `posts`, `place`, `run` and `open` are shared by the tests,
 * so beforeEach renews the first three and afterEach ends each component that is still open.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { createApp, defineComponent, h } from 'vue'
import { toast, toastFailure } from '@/commons/screen/feedback'
import { rootVm, setVm } from '@/commons/session/setVm'
import type { Row, Rows } from '@/commons/keeping/rows'
import { OffCSDao } from '@/dao/study/course/OffCSDao'
import { store } from '@/store/store'
import { answer, by, refused } from '../../../tests/backEnd'
import { strangers } from '../../../tests/gateways'
import { inRowsOf } from '../../../tests/disk'
import { type Sight, useSectionStudy } from './useSectionStudy'

/**
 * Vitest lifts the mocks above the imports, so what their factories use must be lifted with them;
 * a plain constant wouldn't exist yet.
 */
const disk = vi.hoisted(() => ({ rows: new Map() as Rows }))
vi.mock('@/commons/keeping/rows', () => ({ inRows: inRowsOf(disk.rows) }))
/** Another window begins to study. */
const windows = vi.hoisted(() => ({ tell: () => {} }))
// Keeps the callback of the document timed last, so that a test can call `windows.tell()` as if
// another window had begun. The function given back, which would tell other windows, does nothing.
vi.mock('../media/useOneWindow', () => ({
  useOneWindow(pause: () => void) {
    windows.tell = pause
    return () => {}
  },
}))
// Here nothing goes by itself.
vi.mock('@/commons/keeping/outbox', () => ({ sendKept: vi.fn() }))
// Only the two toasts are replaced, to be asked what they were told; the rest of the module stays
// real.
vi.mock('@/commons/screen/feedback', async (load) => ({
  ...(await load<object>()),
  toast: vi.fn(),
  toastFailure: vi.fn(),
}))

const front = 'course-study/course-front'
type Form = Record<string, string>
type Study = ReturnType<typeof useSectionStudy>

let posts: Form[]
/** Each test studies sections of its own. */
let run = 0
/**
 * Call it only after `run` has been raised for the test: section s1 in the third test is `s1-3`,
 * which neither rows nor late posts of the second can match.
 */
const own = (id: string) => `${id}-${run}`
/** Of the member, as the progress read tells it. */
let place = 0
/**
 * Drops the run from the id, so `s1-3` with 15 seconds reads `s1 15` in each test.
 */
const counted = () =>
  posts.map(({ sectionId, studyTime }) => `${sectionId!.split('-')[0]} ${studyTime}`)
/**
 * The same short form for what waits on the disk. The first part of a row's key is the member and
 * the third the section; rows without study time, such as downloads, are left out.
 */
const keptBy = (member: string) =>
  [...disk.rows].flatMap(([key, { mine }]: [string, Row]) => {
    const [owner, , section] = key.split('/')
    const { studyTime } = Object(mine) as { studyTime?: number }
    return owner === member && studyTime ? `${section!.split('-')[0]} ${studyTime}` : []
  })

/** Answers posts by `reply`, which may be slow or a refusal. */
function backEnd(reply: (form: Form) => unknown = () => ({})) {
  // Calling it again within a test empties `posts` and puts `place` back to 0. So a later
  // expectation sees only what came after, and a test that needs a place sets it after this call.
  posts = []
  place = 0
  // The form is noted before the reply is made: a post that is refused, or never answered, counts
  // as sent too.
  const post = (_: Form, form: Form) => {
    posts.push(form)
    return reply(form)
  }
  answer({
    [`${front}/start-progress/${own('s1')}`]: { id: 'log' },
    [`${front}/start-progress/${own('s2')}`]: { id: 'log2' },
    [`${front}/video-progress`]: post,
    [`${front}/doc-progress`]: post,
    // Echoes the resource that was asked for, with the place of the moment, so a test can move the
    // member between two reads.
    [`${front}/course-section-progress`]: (_: Form, { resourceIds }: Form) => [
      { resourceId: resourceIds, finishStatus: 1, lessonLocation: String(place) },
    ],
    // The plus sign tells study that went in a batch from a post of its own: `s1 +15` against `s1
    // 15`. Entries come from JSON, so their numbers stay numbers, while the fields of single posts
    // are compared as strings.
    [`${front}/batch-study-progress`]: (_: Form, { data = '[]' }: Form) => {
      const entries = JSON.parse(data) as Form[]
      posts.push(...entries.map((one) => ({ ...one, studyTime: `+${one.studyTime}` })))
      return {}
    },
  })
}

const open: (() => void)[] = []
/**
 * The composable registers lifecycle hooks and needs a component around it. Mounting runs the
 * set-up at once, so `started` is filled before it is spread. A test may call `end` itself and
 * afterEach calls it again: `isOpen` lets only the first call unmount.
 */
function study(
  sectionType: number,
  id = 's1',
  sight: () => Sight = () => 'page',
): Study & { end: () => void } {
  let started!: Study
  const section = { courseId: 'c', id: own(id), resourceId: `r-${id}`, sectionType }
  const Host = defineComponent(() => {
    started = useSectionStudy(section, { sight })
    return () => h('i')
  })
  const app = createApp(Host)
  app.mount(document.createElement('div'))
  let isOpen = true
  const end = () => {
    if (isOpen) app.unmount()
    isOpen = false
  }
  open.push(end)
  return { ...started, end }
}
/**
 * `studyTime` is what was played since the last report, `currentTime` the place reached. As
 * `isPlaying` is true, a report adds time without closing the stretch.
 */
const played = (studyTime: number, currentTime: number) => ({
  src: '',
  duration: 60,
  isPlaying: true,
  studyTime,
  currentTime,
})

/**
 * Waits in real time for promises and rows to come to rest. It works while only `Date` is faked;
 * with all timers faked it would never resolve, so those tests advance the clock instead.
 */
const settled = () => new Promise((done) => setTimeout(done, 20))

const VIDEO = 6
const DOCUMENT = 1

function turn(visibilityState: DocumentVisibilityState) {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(visibilityState)
  document.dispatchEvent(new Event('visibilitychange'))
}

// Arriving late, this code would send the records of a later test.
beforeAll(async () => {
  setVm({ $store: store, $router: {} as never })
  await Promise.all([store.dispatch('readyToPost'), store.dispatch('uploadOfflineInfo')])
})
// The order matters: `run` goes up before `backEnd` builds its addresses from `own`, and the state
// is replaced before the login is set in it.
beforeEach(() => {
  run++
  localStorage.clear()
  disk.rows.clear()
  setVm({ $store: store, $router: {} as never })
  store.commit('REPLACE_STATE')
  store.state.login.isLogin = true
  rootVm.global = { currentUser: { id: 'ada', organization: { id: 'o' } } }
  backEnd()
})
// Real timers must be back before `settled`, which would hang on faked ones. Components end first,
// so that their last reports still happen within this test.
afterEach(async () => {
  for (const end of open.splice(0)) end()
  vi.useRealTimers()
  await settled()
  vi.unstubAllGlobals()
})

// The first post stays unanswered, so the reports at 30 and 45 gather behind it and leave as one
// post of 15 + 15 = 30 seconds, with the latest place, 45. Ending the component doesn't push it
// out earlier.
test('posts go one at a time, and together hold every second', async () => {
  const waiting: (() => void)[] = []
  backEnd(() => new Promise((resolve) => waiting.push(() => resolve({}))))
  const video = study(VIDEO)
  for (const at of [15, 30, 45]) video.played(played(15, at))
  await vi.waitFor(() => expect(counted()).toEqual(['s1 15']))
  video.end()
  await settled()
  expect(counted()).toEqual(['s1 15'])
  waiting.shift()!()
  await vi.waitFor(() => expect(counted()).toEqual(['s1 15', 's1 30']))
  expect(posts[1]).toMatchObject({ lessonLocation: '45', courseId: 'c' })
  waiting.shift()!()
  await vi.waitFor(() => expect(keptBy('ada')).toEqual([]))
})

test.each([
  ['a broken service', () => refused(2, 503)],
  ['an ended session', () => refused(1, 401)],
])('%s loses nothing: the time waits under its member', async (_, reply) => {
  rootVm.$router = { replace: vi.fn(), push: vi.fn() } as never
  backEnd(reply)
  study(VIDEO).played(played(15, 15))
  await vi.waitFor(() => expect(counted()).toEqual(['s1 15']))
  await settled()
  expect(keptBy('ada')).toEqual(['s1 15'])
})

/** The post is done or not, and its answer gets lost; `there` is what the progress read tells then. */
const unanswered = (there: number) => {
  backEnd(() => refused(2, 502))
  place = there
}

// The numbers are the place told afterwards, the posts after one round at once, and the posts
// after three more. The report was sent from place 15, so only a video found at 15 is known to be
// counted and stays at one post. At 0 or 30 it waits, then goes twice more; a document goes again
// in the very first round.
test.each([
  ['a video whose place moved has been counted', VIDEO, 15, 1, 1],
  ['a video whose place stands goes again, once the first can no longer arrive', VIDEO, 0, 1, 3],
  ['so does one that another device has moved on', VIDEO, 30, 1, 3],
  ['a document goes again until there is an answer', DOCUMENT, 3, 2, 4],
] as const)('after a lost answer %s', async (_, sectionType, there, atOnce, inTheEnd) => {
  vi.useFakeTimers({ toFake: ['Date'] })
  unanswered(there)
  // Nothing is in sight, so the document isn't timed here as well, and the 15 seconds of the
  // report are all there is.
  const section = study(sectionType, 's1', () => undefined)
  section.played(played(15, 15))
  await vi.waitFor(() => expect(counted()).toEqual(['s1 15']))
  await store.dispatch('uploadOfflineInfo')
  expect(posts).toHaveLength(atOnce)
  // The pauses grow.
  for (const pause of [15_000, 15_000, 45_000]) {
    vi.setSystemTime(Date.now() + pause)
    await store.dispatch('uploadOfflineInfo')
  }
  expect(posts).toHaveLength(inTheEnd)
  // By its number the back end counts it once, or by its beginning once it goes among what has waited.
  expect(posts[0]!.requestId).toBeTruthy()
  // Entries without a number are skipped; all that carry one must carry the same.
  expect(new Set(posts.flatMap(({ requestId }) => requestId ?? [])).size).toBe(1)
})

// Without a network both reports must wait. One comes two seconds before midnight and the other
// three seconds after, so they may not be joined into a single record of ten seconds. Months count
// from 0: 4 is May.
test('what is studied over midnight counts for its own day', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const line = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError()))
  const video = study(VIDEO)
  vi.setSystemTime(new Date(2026, 4, 1, 23, 59, 58))
  video.played(played(5, 5))
  vi.setSystemTime(new Date(2026, 4, 2, 0, 0, 3))
  video.played(played(5, 10))
  video.end()
  await settled()
  line.mockRestore()
  backEnd()
  vi.setSystemTime(new Date(2026, 4, 2, 8))
  await store.dispatch('uploadOfflineInfo')
  const days = posts.map(({ createTime }) => new Date(Number(createTime)).getDate())
  expect(days).toEqual([1, 2])
})

// The second report never gets a post of its own, as the one before it waits. An hour later both
// go in a batch, still as two entries. Their places, 15 and 30, lie behind the 50 that the back
// end tells, so 50 is sent with both.
test('what waited goes with its day, and never takes the member back', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  backEnd(() => refused(2, 503))
  const video = study(VIDEO)
  video.played(played(15, 15))
  await vi.waitFor(() => expect(counted()).toEqual(['s1 15']))
  // Nobody sends the next one before it.
  video.played(played(15, 30))
  video.end()
  await settled()
  backEnd()
  place = 50
  vi.setSystemTime(Date.now() + 3_600_000)
  await store.dispatch('uploadOfflineInfo')
  expect(counted()).toEqual(['s1 +15', 's1 +15'])
  expect(posts).toMatchObject([{ lessonLocation: '50' }, { lessonLocation: '50' }])
  expect(keptBy('ada')).toEqual([])
})

// Unlike a broken service, this answer is final: the next round sends nothing more, and the
// following 16 seconds go out at once, alone.
test('a refusal is told and not tried again, and holds nothing up', async () => {
  backEnd(() => refused(40_901))
  const video = study(VIDEO)
  video.played(played(15, 15))
  // Its code may have no text.
  const uncounted = expect.stringContaining('未能计入')
  await vi.waitFor(() =>
    expect(toastFailure).toHaveBeenCalledWith(expect.anything(), uncounted, expect.anything()),
  )
  await store.dispatch('uploadOfflineInfo')
  expect(counted()).toEqual(['s1 15'])
  await settled()
  backEnd()
  video.played(played(16, 31))
  await vi.waitFor(() => expect(counted()).toEqual(['s1 16']))
})

/** With a good status, as access gateways answer programs whose sign-in has expired. */
const gatewayWords: [string, () => unknown][] = [
  ["a gateway's record", () => ({ result: 'fail', redirectUrl: 'http://10.0.0.1/login' })],
  ["a gateway's words", () => new Response('Access denied by policy')],
]

test.each<[string, () => unknown]>([
  ...gatewayWords,
  ['the back end that wants another try', () => refused(2)],
  ['the back end at too many requests', () => refused(900_008)],
  ...Object.entries(strangers).map(
    ([name, one]) => [name, () => by(one)] as [string, () => unknown],
  ),
])('study that meets %s goes again later, and counts once', async (_, reply) => {
  vi.useFakeTimers({ toFake: ['Date'] })
  backEnd(reply)
  const video = study(VIDEO)
  video.played(played(15, 15))
  await vi.waitFor(() => expect(counted()).toEqual(['s1 15']))
  await settled()
  expect(keptBy('ada')).toEqual(['s1 15'])
  // Taken before `backEnd` empties the list, to compare its number with that of the second try.
  const [first] = posts
  backEnd()
  vi.setSystemTime(Date.now() + 61_000)
  await store.dispatch('uploadOfflineInfo')
  expect(posts).toHaveLength(1)
  // By either of them the back end knows it again.
  expect(posts[0]!.requestId ?? posts[0]!.createTime).toBeTruthy()
  // A batch entry may have no number, and then this holds by itself; the line above has made sure
  // that it has its beginning instead.
  expect(posts[0]!.requestId ?? first!.requestId).toBe(first!.requestId)
  expect(keptBy('ada')).toEqual([])
})

// The strange answer meets the read of the place and the batch alike, so neither can be mistaken
// for success and let the row be deleted.
test.each(gatewayWords)('study that waited stays while %s answers everything', async (_, reply) => {
  const record = { id: own('s1'), courseId: 'c', resourceId: 'r-s1', createTime: 1_790_000_000_000 }
  await OffCSDao.addStudyTime({ ...record, studyTime: 30 }, 'ada')
  const names = ['course-section-progress', 'batch-study-progress']
  answer(Object.fromEntries(names.map((name) => [`${front}/${name}`, reply])))
  await store.dispatch('uploadOfflineInfo')
  expect(keptBy('ada')).toEqual(['s1 30'])
  backEnd()
  await store.dispatch('uploadOfflineInfo')
  expect(counted()).toEqual(['s1 +30'])
})

// Only the form with 15 seconds is refused, so the 16 behind it show that the queue moves on. The
// rounds come 1, 25, 49 and 73 hours later, yet only two of them send the 15 again: after that it
// is given up, with one toast and not one for each round.
test('what is refused for now holds nothing up, and after a day the member learns that it is lost', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const filter = strangers["a company's filter"]!
  backEnd(({ studyTime }) => (studyTime === '15' ? by(filter) : {}))
  const video = study(VIDEO)
  video.played(played(15, 15))
  await vi.waitFor(() => expect(counted()).toEqual(['s1 15']))
  await settled()
  video.played(played(16, 31))
  await vi.waitFor(() => expect(counted()).toEqual(['s1 15', 's1 16']))
  expect(toast).not.toHaveBeenCalled()
  for (const hours of [1, 24, 24, 24]) {
    // Another device is there: no place tells what was counted.
    place += 1
    vi.setSystemTime(Date.now() + hours * 3_600_000)
    await store.dispatch('uploadOfflineInfo')
  }
  expect(counted()).toEqual(['s1 15', 's1 16', 's1 15', 's1 15'])
  await vi.waitFor(() => expect(toast).toHaveBeenCalledOnce())
})

test('a fault of our own is no refusal: the study stays, and the fault comes to light', async () => {
  const faults: (() => void)[] = []
  // The fault is thrown again in a microtask, where it would fail the whole run. Collected here,
  // it can be called and looked at.
  vi.spyOn(globalThis, 'queueMicrotask').mockImplementation((fault) => void faults.push(fault))
  // Must be in place before `study`, which takes `dispatch` from the store at set-up. Other
  // actions resolve to nothing meanwhile.
  const failing = vi.spyOn(store, 'dispatch').mockImplementation(async (...[action]: unknown[]) => {
    if (action === 'commitVideoProgress') throw new TypeError('nothing there')
  })
  study(VIDEO).played(played(15, 15))
  await vi.waitFor(() => expect(faults[0]).toThrow('nothing there'))
  await settled()
  failing.mockRestore()
  const later = Date.now() + 60_000
  vi.spyOn(Date, 'now').mockImplementation(() => later)
  await store.dispatch('uploadOfflineInfo')
  expect(counted()).toEqual(['s1 +15'])
})

// Two records of s1 with the same beginning add up, 30 + 45 = 75. The download of s2 has no study
// time: it isn't sent and stays in the list. Two rounds at once must still send each record only
// once.
test('records of earlier versions and downloads become part of it', async () => {
  const record = { id: own('s1'), courseId: 'c', resourceId: 'r-s1', createTime: 1_790_000_000_000 }
  await OffCSDao.addStudyTime({ ...record, studyTime: 30 }, 'ada')
  await OffCSDao.addStudyTime({ ...record, studyTime: 45 }, 'ada')
  await OffCSDao.insertOffcsInfo({ ...record, id: own('s2') }, 'ada')
  await OffCSDao.addStudyTime({ ...record, id: own('s3'), createTime: 0, studyTime: 5 }, 'ada')
  await Promise.all([store.dispatch('uploadOfflineInfo'), store.dispatch('uploadOfflineInfo')])
  expect(counted().toSorted()).toEqual(['s1 +75', 's3 +5'])
  // Unset stays unset.
  expect(posts.map(({ createTime }) => createTime).toSorted()).toEqual([0, record.createTime])
  expect((await OffCSDao.selectAllOffcsInfo('ada')).rows.map(({ id }) => id)).toEqual([own('s2')])
})

test.each<[string, () => unknown]>([
  ['with an empty record', () => null],
  [
    'as the session ends',
    () => {
      // A new token arrives while the post is under way. The good answer still belongs to that
      // post, whichever session is there when it comes.
      store.commit('USER_SIGNIN', { expire: 7, tokenType: 'Bearer', accessToken: 'next' })
      return {}
    },
  ],
])('what is answered %s was counted, and never goes again', async (_, reply) => {
  store.commit('USER_SIGNIN', { expire: 7, tokenType: 'Bearer', accessToken: 'first' })
  backEnd(reply)
  study(VIDEO).played(played(15, 15))
  await vi.waitFor(() => expect(counted()).toEqual(['s1 15']))
  await settled()
  expect(keptBy('ada')).toEqual([])
})

// The section was set up under ada, so its time is kept under her name although ben is the current
// user when the report comes. Nothing may be posted then, since it would go in his session.
test("the next member's session gets nothing of it", async () => {
  const video = study(VIDEO)
  await settled()
  rootVm.global = { currentUser: { id: 'ben' } }
  video.played(played(15, 15))
  await vi.waitFor(() => expect(keptBy('ada')).toEqual(['s1 15']))
  expect(posts).toEqual([])
  expect(keptBy('ben')).toEqual([])
})

// The post never gets an answer, so its 15 seconds stay on the disk too, and the 4 that follow
// stand in a row of their own.
test('a page that is hidden while a post runs keeps the rest on the device', async () => {
  backEnd(() => new Promise(() => {}))
  const video = study(VIDEO)
  video.played(played(15, 15))
  turn('hidden')
  video.played(played(4, 19))
  await vi.waitFor(() => expect(keptBy('ada')).toEqual(['s1 15', 's1 4']))
})

// Seen are 7 + 5 = 12 seconds; half an hour hidden and half an hour asleep must not show. The
// sleep is longer than the ten minutes of silence that the clock accepts, so it is dropped. The
// upper bound leaves some room for the moment of falling asleep.
test('a document counts while it can be seen; hidden or asleep it does not', async () => {
  vi.useFakeTimers()
  turn('visible')
  const reader = study(DOCUMENT)
  reader.turned(2, 5)
  await vi.advanceTimersByTimeAsync(7000)
  turn('hidden')
  await vi.advanceTimersByTimeAsync(1_800_000)
  turn('visible')
  await vi.advanceTimersByTimeAsync(5000)
  const now = performance.now()
  // The machine sleeps: no tick comes, but the time passes.
  vi.spyOn(performance, 'now').mockImplementation(() => now + 1_800_000)
  reader.end()
  await vi.advanceTimersByTimeAsync(10)
  const total = posts.reduce((sum, { studyTime }) => sum + Number(studyTime), 0)
  expect(total).toBeGreaterThanOrEqual(12)
  expect(total).toBeLessThanOrEqual(18)
  expect(posts.at(-1)).toMatchObject({ lessonLocation: '2' })
})

// A document out of sight is stopped as soon as it is set up, which reports zero seconds; that
// must not become a post either.
test.each([
  ['a micro class, which only its player times', 15, 'page'],
  ['a document that has not arrived', DOCUMENT, undefined],
] as const)('nothing is timed here of %s', async (_, sectionType, sight) => {
  vi.useFakeTimers()
  turn('visible')
  study(sectionType, 's1', () => sight)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(posts).toEqual([])
})

// No time passes before the first step, so the sum is that of the last ten seconds, or nothing. A
// window that is hidden when it is told ignores it. One hidden within a second of being told takes
// it back, as in the second row; in the last row two seconds have passed, so it stays stopped
// until a focus or a tap.
test.each<[string, ('visible' | 'hidden' | 'other' | 'later')[], number]>([
  ['comes back from another one', ['hidden', 'other', 'later', 'visible'], 10],
  ['was hidden late behind another one', ['other', 'hidden', 'later', 'visible'], 10],
  ['stands beside another one', ['other', 'later'], 0],
  ['still does once the screen is unlocked', ['other', 'later', 'hidden', 'visible'], 0],
])('a document in a window that %s is timed rightly', async (_, steps, seconds) => {
  vi.useFakeTimers()
  turn('visible')
  const reader = study(DOCUMENT)
  for (const step of steps) {
    if (step === 'other') windows.tell()
    else if (step === 'later') await vi.advanceTimersByTimeAsync(2000)
    else turn(step)
  }
  await vi.advanceTimersByTimeAsync(10_000)
  reader.end()
  await vi.advanceTimersByTimeAsync(10)
  expect(posts.reduce((sum, { studyTime }) => sum + Number(studyTime), 0)).toBe(seconds)
})
