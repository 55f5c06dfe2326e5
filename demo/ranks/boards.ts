import { type Member } from '../company/members'
import { balanceOf } from '../engagement'
import { type MemberAsk, type Route, member } from '../kernel/kernel'
import { required } from '../kernel/refusals'

type Figure = 'count' | 'studyTime' | 'totalScore' | 'courseHour' | 'studyScore'

/** So that members stand in another order on each board. */
const mixed = (who: Member, factor: number) => (Number(who.id.split('-')[1]) * factor) % 29

/** Where the learner stands, if at all; points come from the purses. */
const LEARNER: Record<Exclude<Figure, 'totalScore'>, number> = {
  count: 27.5,
  studyTime: 8.5,
  courseHour: 14.5,
  studyScore: 0,
}

function strength(who: Member, figure: Exclude<Figure, 'totalScore'>, range: number): number {
  if (who.id === 'member-1') return LEARNER[figure]
  const factor = { count: 7, studyTime: 11, courseHour: 5, studyScore: 13 }[figure]
  return mixed(who, factor + range * 4) + 1
}

function value(ask: MemberAsk, who: Member, figure: Figure): number {
  if (figure === 'totalScore') return balanceOf({ state: ask.state, member: who })
  const place = strength(who, figure, Number(ask.query.type) || 0)
  if (figure === 'studyTime') return place < 3 ? 59 + place : Math.round(place * 7_340)
  return figure === 'count' ? Math.ceil(place * 1.5) : Math.round(place * 4) / 2
}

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
      [figure]: value(ask, who, figure),
    }))
    .filter((one) => Number(one[figure]) > 0)
    .toSorted((a, b) => Number(b[figure]) - Number(a[figure]))
}

/** Nothing for a member without a place. */
function ownPlace(ask: MemberAsk, figure: Figure) {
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

export const boardRoutes: Route[] = addresses.flatMap(([figure, all, own]) => [
  member('GET', `/api/v1/${all}`, (ask) =>
    board(ask, figure).slice(0, Number(ask.query.size) || 10),
  ),
  member('GET', `/api/v1/${own}`, (ask) => ownPlace(ask, figure)),
])
