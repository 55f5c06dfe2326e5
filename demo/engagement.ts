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
  /** Every change of a balance, the latest first. */
  ledger: LedgerRow[]
  shares: string[]
}

export interface LedgerRow {
  id: string
  memberId: string
  ruleName: string
  /** Negative when spent. */
  score: number
  typeStr: string
  createTime: number
  /** What the member had afterwards. */
  balance: number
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
  ledger: [],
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
  const { rewards } = state.engagement
  const form = required(body, 'businessId', 'businessType', 'rewardMemberId', 'integral')
  const integral = Number(form.integral)
  if (!(Number.isInteger(integral) && integral > 0)) throw new Refusal(13004)
  if (rewards.some((one) => one.memberId === memberId && one.businessId === form.businessId))
    throw new Refusal(13003)
  changeBalance(ask, { score: -integral, ruleName: '打赏作者' }, new Refusal(13005))
  const author = state.account.members.find(({ id }) => id === form.rewardMemberId)
  if (author) changeBalance({ state, member: author }, { score: integral, ruleName: '获得打赏' })
  rewards.unshift({ memberId, businessId: form.businessId, integral })
  return {}
}

type Purse = Pick<MemberAsk, 'member' | 'state'>

export const balanceOf = ({ member, state }: Purse): number =>
  state.engagement.points.get(member.id) ?? POINTS_AT_FIRST

/** The one way in which points come and go. Nobody can spend more than they have. */
export function changeBalance(
  purse: Purse,
  { score, ruleName, typeStr = '' }: Pick<LedgerRow, 'score' | 'ruleName'> & { typeStr?: string },
  tooFew = new Refusal(40212, 'too few points'),
): void {
  const { points, ledger } = purse.state.engagement
  const balance = balanceOf(purse) + score
  if (balance < 0) throw tooFew
  const { id: memberId } = purse.member
  points.set(memberId, balance)
  const id = `ledger-${ledger.length + 1}`
  ledger.unshift({ id, memberId, ruleName, score, typeStr, createTime: Date.now(), balance })
}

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
