import { segment } from './commonMethods'
import { rootVm } from './setVm'

type Opener = () => Promise<unknown>

/**
 * The way to an object: by the action that checks whether the member may enter. A visitor is sent to
 * its path instead, which leads through the sign-in and from there to the same action.
 */
const enter =
  (path: string, check?: Opener): Opener =>
  async () => {
    const { $router, $store } = rootVm
    await (check && $store.state.login.isLogin ? check() : $router.push(path))
  }

const course = (id: string) =>
  enter(`/study/course/detail/${id}`, () =>
    rootVm.$store.dispatch('validateCourseInfo', { courseId: id }),
  )

const subject = (id: string) => enter(`/study/subject/detail/${id}`)

const live = (id: string) =>
  enter(`/activity/gensee/${id}`, () => rootVm.$store.dispatch('goGenseeInspect', { id }))

const exam = (id: string, way: { toBasic: true } | { from: 'train' }) =>
  enter(`/activity/basic/exam/${id}`, () => rootVm.$store.dispatch('before_exam', { id, ...way }))

const questionnaire = (id: string) =>
  enter(`/activity/research/${id}/0`, () =>
    rootVm.$store.dispatch('research_activity_access', { researchQuestionaryId: id }),
  )

const discussion = (id: string, kind: string) => enter(`/qDetails/${id}/${kind}`)

/** By the link types of universal links and share intents. */
const kinds = new Map<string, (id: string, kind: string) => Opener>([
  ['1', course],
  ['2', subject],
  // Only published items have links.
  ['3', (id) => enter(`/knowledge/detail/${id}?auditStatus=1`)],
  ['4', live],
  ['6', questionnaire],
  ['8', discussion],
  ['9', discussion],
  ['10', discussion],
  ['11', discussion],
])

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

function homework(place: Place): Opener {
  const member = encodeURIComponent(rootVm.global.currentUser?.id ?? '')
  return enter(`/workDetails/null/${last(place)}?memberId=${member}`)
}

function questionnaireFor({ ids }: Place): Opener | undefined {
  const [id, businessId] = ids.slice(-2)
  if (!id || !businessId) return undefined
  return enter(`/activity/research/${id}/${businessId}`, () =>
    rootVm.$store.dispatch('before_research', { id, businessId, pushFrom: 'custom' }),
  )
}

const SUBJECT = '/study/subject/detail/'

/** Screens of the desktop site and their counterparts here. The first that a route names counts. */
const desktopScreens: [name: string, open: (place: Place) => Opener | undefined][] = [
  ['/study/course/detail/', ({ ids }) => course(ids[0])],
  [SUBJECT, ({ ids, query }) => enter(`${SUBJECT}${ids[0]}${query}`)],
  ['/exam/exam-detail/', (place) => exam(last(place), { toBasic: true })],
  ['/study/task/', homework],
  [
    '/exam/research-activity/index/',
    (place) => enter(`/activity/research/${last(place)}/${place.courseId}`),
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
