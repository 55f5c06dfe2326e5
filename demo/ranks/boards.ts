/*
 * Ranks all members by one of five figures and tells a member their own place. Nothing is stored:
 * each request works the figure out anew for every account, drops those without any, and sorts. A
 * member's own place comes from the same full list, so the two can't disagree.
 */
import { balanceOf } from '../engagement'
import { type MemberAsk, type Route, member } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { unitsOf } from '../mall/units'
import { logsOf, studyTime } from '../records/learning'

type Figure = 'count' | 'studyTime' | 'totalScore' | 'courseHour' | 'studyScore'

/** The same figures as in the member's own records. */
const figures: Record<Figure, (ask: MemberAsk) => number> = {
  // Finished courses only: businessType is 0 for a course and 2 for a subject, and an unfinished
  // one has no finishTime.
  count: ({ state, member: { id } }) =>
    state.records.studies.filter(
      ({ memberId, businessType, finishTime }) => memberId === id && !businessType && finishTime,
    ).length,
  studyTime: (ask) => studyTime(logsOf(ask)),
  totalScore: balanceOf,
  courseHour: (ask) => unitsOf(ask)[1],
  studyScore: (ask) => unitsOf(ask)[0],
}

/**
 * The figures read the member from the ask, so each row gets a copy of it with that member put in.
 * Equal figures keep the order of the accounts.
 */
function board(ask: MemberAsk, figure: Figure) {
  required(ask.query, 'organizationId', 'type')
  return ask.state.account.members
    .map((who) => ({
      id: `${figure}-${who.id}`,
      memberId: who.id,
      memberName: who.fullName,
      avater: who.headPortraitPath,
      organizationOrgName: who.organization.name,
      organizationName: who.organization.name,
      companyName: who.companyOrganization.name,
      [figure]: figures[figure]({ ...ask, member: who }),
    }))
    .filter((one) => Number(one[figure]) > 0)
    .toSorted((a, b) => Number(b[figure]) - Number(a[figure]))
}

/** Nothing for a member without a place. */
function ownPlace(ask: MemberAsk, figure: Figure) {
  // Counted on the uncut board: index 11 gives rank 12, though the list shows ten by default.
  const place = board(ask, figure).findIndex(({ memberId }) => memberId === ask.member.id)
  return place < 0 ? undefined : { ...board(ask, figure)[place], rank: place + 1 }
}

const addresses: [Figure, board: string, own: string][] = [
  [
    'count',
    'course-study/course-total/course-finish-count',
    'course-study/course-total/finish-count-my',
  ],
  [
    'studyTime',
    'course-study/course-total/course-study-time',
    'course-study/course-total/study-time-my',
  ],
  [
    'totalScore',
    'system/integral-result/rank-integral-total',
    'system/integral-result/getIntegralRank',
  ],
  ['courseHour', 'system/course-hour/rank', 'system/course-hour/my-rank'],
  ['studyScore', 'system/credit/rank', 'system/credit/my-rank'],
]

/**
 * Two routes for each figure. A size that is missing, 0 or not a number means ten rows.
 */
export const boardRoutes: Route[] = addresses.flatMap(([figure, all, own]) => [
  member('GET', `/api/v1/${all}`, (ask) =>
    board(ask, figure).slice(0, Number(ask.query.size) || 10),
  ),
  member('GET', `/api/v1/${own}`, (ask) => ownPlace(ask, figure)),
])
