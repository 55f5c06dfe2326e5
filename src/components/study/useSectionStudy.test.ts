import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { createApp, defineComponent, h } from 'vue'
import { toastFailure } from '@/commons/screen/feedback'
import { rootVm, setVm } from '@/commons/session/setVm'
import { OffCSDao } from '@/dao/study/course/OffCSDao'
import { store } from '@/store/store'
import { answer, refused } from '../../../tests/backEnd'
import { type Sight, useSectionStudy } from './useSectionStudy'

vi.mock('@/commons/screen/feedback', async (load) => ({
  ...(await load<object>()),
  toastFailure: vi.fn(),
}))

const front = 'course-study/course-front'
type Form = Record<string, string>
type Study = ReturnType<typeof useSectionStudy>

let posts: Form[]
const counted = () => posts.map(({ sectionId, studyTime }) => `${sectionId} ${studyTime}`)
const keptBy = async (member: string) =>
  (await OffCSDao.selectAllOffcsInfo(member)).rows.map(({ id, studyTime }) => `${id} ${studyTime}`)

/** Answers posts by `reply`, which may be slow or a refusal. */
function backEnd(reply: (form: Form) => unknown = () => ({})) {
  posts = []
  const post = (_: Form, form: Form) => {
    posts.push(form)
    return reply(form)
  }
  answer({
    [`${front}/start-progress/s1`]: { id: 'log' },
    [`${front}/start-progress/s2`]: { id: 'log2' },
    [`${front}/video-progress`]: post,
    [`${front}/doc-progress`]: post,
    [`${front}/batch-study-progress`]: (_: Form, { data = '[]' }: Form) => {
      const entries = JSON.parse(data) as { sectionId: string; studyTime: number }[]
      posts.push(
        ...entries.map((one) => ({ sectionId: one.sectionId, studyTime: `+${one.studyTime}` })),
      )
      return {}
    },
  })
}

const open: (() => void)[] = []
function study(
  sectionType: number,
  id = 's1',
  sight: () => Sight = () => 'page',
): Study & { end: () => void } {
  let started!: Study
  const section = { courseId: 'c', id, resourceId: `r-${id}`, sectionType }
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
const played = (studyTime: number, currentTime: number) => ({
  src: '',
  duration: 60,
  isPlaying: true,
  studyTime,
  currentTime,
})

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
  await Promise.all([store.dispatch('readyToRecord'), store.dispatch('uploadOfflineInfo')])
})
beforeEach(() => {
  localStorage.clear()
  setVm({ $store: store, $router: {} as never })
  store.commit('REPLACE_STATE')
  store.state.login.isLogin = true
  rootVm.global = { currentUser: { id: 'ada', organization: { id: 'o' } } }
  backEnd()
})
afterEach(async () => {
  for (const end of open.splice(0)) end()
  vi.useRealTimers()
  await settled()
  vi.unstubAllGlobals()
})

test('posts go one at a time, and together hold every second', async () => {
  const waiting: (() => void)[] = []
  backEnd(() => new Promise((resolve) => waiting.push(() => resolve({}))))
  const video = study(VIDEO)
  for (const at of [15, 30, 45]) video.played(played(15, at))
  await vi.waitFor(() => expect(counted()).toEqual(['s1 15']))
  waiting.shift()!()
  await vi.waitFor(() => expect(counted()).toEqual(['s1 15', 's1 30']))
  expect(posts[1]).toMatchObject({ lessonLocation: '45', courseId: 'c' })
  waiting.shift()!()
  await settled()
})

test.each([
  ['a broken service', () => refused(2, 503)],
  ['an ended session', () => refused(1, 401)],
])('%s loses nothing: the time waits under its member', async (_, reply) => {
  rootVm.$router = { replace: vi.fn(), push: vi.fn() } as never
  backEnd(reply)
  study(VIDEO).played(played(15, 15))
  await vi.waitFor(async () => expect(await keptBy('ada')).toEqual(['s1 15']))
})

test('what waited is sent once the line is back, at the latest place', async () => {
  backEnd(() => refused(2, 503))
  const video = study(VIDEO)
  video.played(played(15, 15))
  await vi.waitFor(async () => expect(await keptBy('ada')).toEqual(['s1 15']))
  backEnd()
  video.played(played(10, 25))
  await vi.waitFor(() => expect(counted()).toEqual(['s1 10', 's1 +15']))
  await vi.waitFor(async () => expect(await keptBy('ada')).toEqual([]))
})

test('a refusal is told and not tried again', async () => {
  backEnd(() => refused(2))
  study(VIDEO).played(played(15, 15))
  await vi.waitFor(() => expect(toastFailure).toHaveBeenCalled())
  expect(counted()).toEqual(['s1 15'])
  expect(await keptBy('ada')).toEqual([])
})

test.each<[string, () => unknown]>([
  ['with an empty record', () => null],
  [
    'as the session ends',
    () => {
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
  expect(await keptBy('ada')).toEqual([])
})

test("the next member's session gets nothing of it", async () => {
  const video = study(VIDEO)
  rootVm.global = { currentUser: { id: 'ben' } }
  video.played(played(15, 15))
  await vi.waitFor(async () => expect(await keptBy('ada')).toEqual(['s1 15']))
  expect(posts).toEqual([])
  expect(await keptBy('ben')).toEqual([])
})

test('a page that is hidden while a post runs keeps the rest on the device', async () => {
  backEnd(() => new Promise(() => {}))
  const video = study(VIDEO)
  video.played(played(15, 15))
  turn('hidden')
  video.played(played(4, 19))
  await vi.waitFor(async () => expect(await keptBy('ada')).toEqual(['s1 4']))
})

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
