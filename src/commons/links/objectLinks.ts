import { type ObjectKind, openByLink } from './objectKinds'
import { rootVm } from '../session/setVm'
import { segment } from '../addresses/addresses'
import { screenCanAskAgain } from './screenCanAskAgain'
import { throughSignIn } from './vouched'

type Opener = () => Promise<unknown>

const to =
  (kind: ObjectKind) =>
  (id: string, more?: object): Opener =>
  () =>
    openByLink(kind, id, more)

const screen =
  (path: string): Opener =>
  () =>
    rootVm.$router.push(path)

const course = to('course')
const live = to('live')
const exam = to('exam')

const discussion = (id: string, kind: string) => screen(`/qDetails/${id}/${kind}`)

/** By the link types of universal links and share intents. */
const kinds = new Map<string, (id: string, kind: string) => Opener>([
  ['1', (id) => course(id)],
  ['2', (id) => to('subject')(id)],
  ['3', (id) => to('knowledge')(id)],
  ['4', (id) => live(id)],
  ['6', (id) => to('questionnaire')(id)],
  ['8', discussion],
  ['9', discussion],
  ['10', discussion],
  ['11', discussion],
])

/** Screens whose address may say more than the link does. */
const screens: Partial<Record<string, string>> = {
  '1': 'course-detail-index',
  '3': 'knowledge-detail-index',
  '8': 'qDetails',
  '9': 'qDetails',
  '10': 'qDetails',
  '11': 'qDetails',
}

/** Opened once more, it would stand in the history twice, and a recording would begin again. */
export function isObjectOpen(kind: string, id: string): boolean {
  const { name, params } = rootVm.$router.currentRoute.value
  return name !== undefined && name === screens[kind] && params.id === id
}

export function objectOfKind(kind: string, rawId: string): Opener | undefined {
  const id = segment(rawId)
  return id ? kinds.get(kind)?.(id, kind) : undefined
}

/** What follows the name of a screen in the route of a link. */
interface Place {
  ids: [string, ...string[]]
  query: string
  /** The course that the link stands in. */
  courseId: string
}
const last = ({ ids }: Place) => ids.at(-1)!

function questionnaireFor({ ids }: Place): Opener | undefined {
  const [id, businessId] = ids.slice(-2)
  if (!id || !businessId) return undefined
  const { $store } = rootVm
  const path = `/activity/research/${id}/${businessId}`
  const openScreen = screen(path)
  if (!$store.state.login.isLogin) return openScreen
  const request = { id, businessId, pushFrom: 'custom', isByLink: true }
  return () =>
    throughSignIn(path, () =>
      $store
        .dispatch('before_research', request)
        .catch((failure) => screenCanAskAgain(failure, request) && openScreen()),
    )
}

const SUBJECT = '/study/subject/detail/'

/** Screens of the desktop site and their counterparts here. The first that a route names counts. */
const desktopScreens: [name: string, open: (place: Place) => Opener | undefined][] = [
  ['/study/course/detail/', ({ ids }) => course(ids[0])],
  [SUBJECT, ({ ids, query }) => screen(`${SUBJECT}${ids[0]}${query}`)],
  ['/exam/exam-detail/', (place) => exam(last(place), { toBasic: true })],
  ['/study/task/', (place) => to('homework')(last(place))],
  [
    '/exam/research-activity/index/',
    (place) => screen(`/activity/research/${last(place)}/${place.courseId}`),
  ],
  ['/exam/research-activity/', questionnaireFor],
  ['/activity/gensee/detail/', (place) => live(last(place))],
  ['/exam/paper/', (place) => exam(last(place), { from: 'train' })],
]

/** The object that the route of a desktop link names. */
export function objectOfRoute(route: string, courseId: string): Opener | undefined {
  const mark = route.indexOf('?')
  const path = mark < 0 ? route : route.slice(0, mark)
  const query = route.slice(path.length)
  // With this mark the subject belongs to another system.
  const isForeign = route.includes('outTokenVal')
  const found = desktopScreens.find(
    ([name]) => path.includes(name) && !(isForeign && name === SUBJECT),
  )
  if (!found) return undefined
  const [name, open] = found
  const after = path.slice(path.indexOf(name) + name.length)
  const [first, ...more] = after.split('/').map(segment).filter(Boolean)
  if (!first) return undefined
  return open({ ids: [first, ...more], query, courseId: segment(courseId) || '0' })
}
