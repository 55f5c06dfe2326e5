import { courses } from './company/catalogue'
import { type MemberAsk, type Route, Refusal, member } from './kernel/kernel'
import { createMembers } from './company/members'
import { required } from './kernel/refusals'

/** Ratings, rewards and shares. */
export interface EngagementState {
  /** In tenths of a ten-point score, by member and object. */
  scores: Map<string, number>
  workScores: ({ memberId: string } & Record<string, string>)[]
  rewards: { memberId: string; businessId: string; integral: number }[]
  points: Map<string, number>
  shares: string[]
}

const REWARDED = 'question-1'
const POINTS_AT_FIRST = 60

export const createState = (): EngagementState => ({
  scores: new Map([[`member-1 ${courses[1]!.id}`, 90]]),
  workScores: [],
  rewards: createMembers()
    .slice(3, 23)
    .map(({ id }) => ({ memberId: id, businessId: REWARDED, integral: 5 })),
  points: new Map(),
  shares: [],
})

function score({ body, member: { id }, state }: MemberAsk) {
  const form = required(body, 'businessId', 'score', 'businessType')
  const tenths = Number(form.score)
  if (!(tenths > 0 && tenths <= 100)) throw new Refusal(90001, '评分不合法')
  state.engagement.scores.set(`${id} ${form.businessId}`, tenths)
  return {}
}

function scoreWork({ query, member: { id: memberId }, state }: MemberAsk) {
  const { workScores } = state.engagement
  const form = required(query, 'businessId', 'score')
  if (workScores.some((one) => one.memberId === memberId && one.businessId === form.businessId))
    throw new Refusal(80009, 'scored before')
  workScores.push({ ...query, memberId })
  return {}
}

const givers = ({ query, state }: MemberAsk) => {
  const { businessId } = required(query, 'businessId')
  return state.engagement.rewards
    .filter((reward) => reward.businessId === businessId)
    .map(({ memberId }) => {
      const { id, headPortraitPath } = state.account.members.find((one) => one.id === memberId)!
      return { id, headPortraitPath }
    })
}

function reward(ask: MemberAsk) {
  const {
    body,
    member: { id: memberId },
    state,
  } = ask
  const { rewards, points } = state.engagement
  const form = required(body, 'businessId', 'businessType', 'rewardMemberId', 'integral')
  const integral = Number(form.integral)
  const balance = balanceOf(ask)
  if (!(Number.isInteger(integral) && integral > 0)) throw new Refusal(13004)
  if (rewards.some((one) => one.memberId === memberId && one.businessId === form.businessId))
    throw new Refusal(13003)
  if (integral > balance) throw new Refusal(13005)
  points.set(memberId, balance - integral)
  rewards.unshift({ memberId, businessId: form.businessId, integral })
  return {}
}

export const balanceOf = ({ member, state }: MemberAsk): number =>
  state.engagement.points.get(member.id) ?? POINTS_AT_FIRST

const share = (id = '', { state }: MemberAsk) => void state.engagement.shares.push(id)

const api = '/api/v1'

export const routes: Route[] = [
  member('GET', `${api}/course-study/score/:id`, ({ params, member: { id }, state }) => ({
    score: state.engagement.scores.get(`${id} ${params.id}`) ?? null,
  })),
  member('POST', `${api}/course-study/course-front/score`, score),
  member('GET', `${api}/microclass/works/member-mark-score`, scoreWork),
  member('GET', `${api}/system/reward/front/business-reward-member-head`, givers),
  member('POST', `${api}/system/reward/front/insert`, reward),
  member('POST', `${api}/course-study/course-front/count-share`, (ask) =>
    share(required(ask.body, 'courseId').courseId, ask),
  ),
  member('PUT', `${api}/exam/research-activity/share/:id`, (ask) => share(ask.params.id, ask)),
]
