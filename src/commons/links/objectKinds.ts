import { toastFailure } from '../screen/feedback'
import { rootVm } from '../session/setVm'
import { signedInMember } from '../session/signedInMember'
import { segment } from '../addresses/addresses'
import { type Way, screenCanAskAgain } from './screenCanAskAgain'
import { throughSignIn } from './vouched'

interface Kind {
  /** Its screen, which also leads a visitor through the sign-in; the id takes the place of "*". */
  path: string
  /** Opens it for a member who may enter, and says why for one who may not. */
  enter?: (id: string, more?: object) => Promise<unknown>
}

/** What lists, links, tasks and searches lead to. */
const kinds = {
  course: {
    path: '/study/course/detail/*',
    enter: (id, more) => rootVm.$store.dispatch('validateCourseInfo', { courseId: id, ...more }),
  },
  subject: { path: '/study/subject/detail/*' },
  levelMap: { path: '/study/subject/game/*' },
  exam: {
    path: '/activity/basic/exam/*',
    enter: (id, more) => rootVm.$store.dispatch('before_exam', { id, ...more }),
  },
  questionnaire: {
    path: '/activity/research/*/0',
    enter: (id, more) =>
      rootVm.$store.dispatch('research_activity_access', { researchQuestionaryId: id, ...more }),
  },
  homework: {
    get path() {
      const member = encodeURIComponent(signedInMember()?.id ?? '')
      return `/workDetails/null/*?memberId=${member}`
    },
  },
  class: { path: '/classdetails/*' },
  live: {
    path: '/activity/gensee/*',
    enter: (id) => rootVm.$store.dispatch('goGenseeInspect', { id }),
  },
  // Only published items are led to.
  knowledge: { path: '/knowledge/detail/*?auditStatus=1' },
  question: { path: '/qDetails/*/1' },
  topic: { path: '/topicDetails/*' },
  expert: { path: '/expertDetails/*' },
  match: {
    path: '/match/detail/*',
    enter: (id) => rootVm.$store.dispatch('checkoutMatchPower', id),
  },
} satisfies Record<string, Kind>

export type ObjectKind = keyof typeof kinds

/** By the business types of links and tasks. Comments, shares and classes count in other ways. */
export const businessKinds: Partial<Record<number | string, ObjectKind>> = {
  1: 'course',
  2: 'subject',
  3: 'exam',
  4: 'questionnaire',
  5: 'class',
  6: 'live',
  7: 'exam',
}

const pathOf = (kind: ObjectKind, id: string) => kinds[kind].path.replace('*', () => segment(id))

async function openScreen(kind: ObjectKind, id: string): Promise<void> {
  await rootVm.$router.push(pathOf(kind, id))
}

/**
 * `more` goes along to the action that checks the entry. Where that answer got lost behind a link, it rejects:
 * whoever follows the link opens its address.
 */
export async function openObject(kind: ObjectKind, id: string, more?: object): Promise<void> {
  const { enter }: Kind = kinds[kind]
  if (!enter || !rootVm.$store.state.login.isLogin) return openScreen(kind, id)
  await enter(id, more).catch((failure: unknown) => {
    if (screenCanAskAgain(failure, Object(more) as Way)) throw failure
    // An entry tells what went wrong, unless its own code didn't arrive.
    return toastFailure(failure)
  })
}

/** The same for a link that names no address of the client. */
export async function openByLink(kind: ObjectKind, id: string, more?: object): Promise<void> {
  const way = { isByLink: true, ...more }
  await throughSignIn(pathOf(kind, id), () =>
    openObject(kind, id, way).catch((failure: unknown) => {
      if (!screenCanAskAgain(failure, way)) throw failure
      return openScreen(kind, id)
    }),
  )
}
