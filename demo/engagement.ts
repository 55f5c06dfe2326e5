/*
 * Keeps what members give to content and to each other: scores, points as a reward, and shares.
 * All of it lives in one `EngagementState`. Points move only through `changeBalance`, which sets
 * the balance and writes the ledger row together, so the two agree; `reward` calls it for the
 * giver and then for the author. The opening ledger is worked out backwards from the starting
 * balance, so that its rows add up to what `balanceOf` tells before anything has happened.
 */
import { courses } from './company/catalogue'
import { type MemberAsk, type Route, Refusal, member } from './kernel/kernel'
import { createMembers } from './company/members'
import { required } from './kernel/refusals'

/** Ratings, rewards and shares. */
export interface EngagementState {
  /** In tenths of a ten-point score, by member and object. */
  scores: Map<string, number>
  /**
   * The latest first. `reward` adds at most one for a member and an object.
   */
  rewards: { memberId: string; businessId: string; integral: number }[]
  /**
   * Holds only members whose points have changed since the start; for others `balanceOf` falls
   * back to the starting balance.
   */
  points: Map<string, number>
  /** Every change of a balance, the latest first. */
  ledger: LedgerRow[]
  /**
   * One id for each share, so sharing the same thing twice leaves it here twice.
   */
  shares: string[]
}

/**
 * One change of one member's points. The rows of all members stand in the same list, so a reader
 * has to pick by `memberId`.
 */
export interface LedgerRow {
  /**
   * Numbered from the oldest, so the newest row has the highest number.
   */
  id: string
  memberId: string
  ruleName: string
  /** Negative when spent. */
  score: number
  typeStr: string
  /**
   * In milliseconds since 1970.
   */
  createTime: number
  /** What the member had afterwards. */
  balance: number
}

const REWARDED = 'question-1'
/**
 * Used twice, and both uses must agree: `balanceOf` returns it for members without a record, and
 * the opening ledger ends at it.
 */
const POINTS_AT_FIRST = 60

const HOUR = 3_600_000

/** How the learner came to these points, the latest first; others got theirs in one. */
const EARNED: [ruleName: string, score: number, typeStr: string][] = [
  ['学完课程《数据安全从我做起》', 5, '课程学习'],
  ['兑换商品：便携购物袋', -5, '积分商城'],
  ['回答问题', 1, '社区'],
  ['签到', 0, ''],
  ['通过考试《信息安全知识考试》', 5, '在线考试'],
  ...Array.from({ length: 16 }, (): [string, number, string] => ['每日学习满 30 分钟', 2, '学习']),
  ['兑换商品：运动水壶', -11, '积分商城'],
  ['内容被设为精华', 8, '社区'],
  ['学完专题《新员工入职专题》', 10, '专题学习'],
  ['提交调研问卷', 1, '调研问卷'],
]

/**
 * Builds the rows from the latest to the oldest. The learner's ends at 60 points; the entries in
 * `EARNED` add up to 46, so a first row of 14 fills the rest. Each other member gets a single row
 * of 60.
 */
function openingLedger(): LedgerRow[] {
  const members = createMembers()
  const sum = EARNED.reduce((all, [, score]) => all + score, 0)
  // The first member of the list is the learner whose history `EARNED` tells.
  const [learner, ...others] = members.map(({ id }) => id)
  let balance = POINTS_AT_FIRST
  // Reads `balance` at the moment of the call, so the variable must hold the balance after the
  // entry when a row is made. The id stays empty until the number of rows is known.
  const row = (memberId: string, ruleName: string, score: number, typeStr: string, at: number) => ({
    memberId,
    ruleName,
    score,
    typeStr,
    balance,
    id: '',
    createTime: Date.now() - at * HOUR,
  })
  const rows = EARNED.map(([ruleName, score, typeStr], place) => {
    // Entries lie 23 hours apart, beginning 4 hours ago, so the last is 556 hours old and still
    // later than the first reward at 900.
    const one = row(learner!, ruleName, score, typeStr, place * 23 + 4)
    // Going back in time, so the score is taken off only after the row is made. The first row
    // shows 60 with a score of 5, the next 55 with -5, the third 60 again.
    balance -= score
    return one
  })
  // What the entries don't explain becomes the first reward. `balance` has come down to the same
  // amount by now, so this row's score and balance are equal.
  rows.push(row(learner!, '入职奖励', POINTS_AT_FIRST - sum, '', 900))
  // The walk has left the learner's earliest balance here; without this line the others' rows
  // would show 14 instead of 60.
  balance = POINTS_AT_FIRST
  rows.push(...others.map((id) => row(id, '入职奖励', POINTS_AT_FIRST, '', 901)))
  // The first row gets the highest number and the last gets 'ledger-1'. `changeBalance` goes on
  // with the length plus one, so its ids don't collide with these.
  return rows.map((one, place) => ({ ...one, id: `ledger-${rows.length - place}` }))
}

/**
 * Members are named by their ids, which must match those in the account state: `givers` looks each
 * of them up there. The score of 90 means 9.0 out of ten.
 */
export const createState = (): EngagementState => ({
  scores: new Map([[`member-1 ${courses[1]!.id}`, 90]]),
  rewards: [
    { memberId: 'member-4', businessId: 'question-2', integral: 20 },
    { memberId: 'member-12', businessId: 'question-6', integral: 5 },
    { memberId: 'member-1', businessId: 'article-6', integral: 10 },
    ...createMembers()
      .slice(3, 23)
      .map(({ id }) => ({ memberId: id, businessId: REWARDED, integral: 5 })),
  ],
  points: new Map(),
  ledger: openingLedger(),
  shares: [],
})

function score({ body, member: { id }, state }: MemberAsk) {
  const form = required(body, 'businessId', 'score', 'businessType')
  const tenths = Number(form.score)
  // Written as a negation so that NaN is refused too, since each comparison with it is false. 0 is
  // refused, 100 is allowed.
  if (!(tenths > 0 && tenths <= 100)) throw new Refusal(90001, '评分不合法')
  // The key is the member, a space and the object. Rating again replaces the earlier score, so
  // each member counts once in an average.
  state.engagement.scores.set(`${id} ${form.businessId}`, tenths)
  return {}
}

/** What nobody has rated before shows the ratings since. */
export function avgScoreOf(
  { state }: Pick<MemberAsk, 'state'>,
  { id, avgScore }: { id: string; avgScore: number },
): number {
  // The space before the id matters: without it, an id would also match any longer one that ends
  // in the same signs. A rating of another object becomes an empty list, which `flatMap` drops.
  const given = [...state.engagement.scores].flatMap(([key, tenths]) =>
    key.endsWith(` ${id}`) ? tenths : [],
  )
  // A score that the object brings along wins over the ratings given here; only at 0 are these
  // averaged, so 90 and 80 make 85. Dividing by at least 1 makes it 0 without ratings, where 0 / 0
  // would be NaN.
  return avgScore || given.reduce((sum, tenths) => sum + tenths, 0) / (given.length || 1)
}

/**
 * Lists who rewarded an object, the latest first, with just the id and portrait of each. An object
 * without rewards gives an empty list.
 */
const givers = ({ query, state }: MemberAsk) => {
  const { businessId } = required(query, 'businessId')
  return state.engagement.rewards
    .filter((reward) => reward.businessId === businessId)
    .map(({ memberId }) => {
      // Each `memberId` among the rewards has to belong to a known member, since taking fields
      // from undefined would throw.
      const { id, headPortraitPath } = state.account.members.find((one) => one.id === memberId)!
      return { id, headPortraitPath }
    })
}

/**
 * Checks everything before it changes anything. The giver is charged first, and since that step
 * throws when the points don't suffice, neither the author's balance nor the list of rewards is
 * touched in that case.
 */
function reward(ask: MemberAsk) {
  const {
    body,
    member: { id: memberId },
    state,
  } = ask
  const { rewards } = state.engagement
  const form = required(body, 'businessId', 'businessType', 'rewardMemberId', 'integral')
  const integral = Number(form.integral)
  // A negative amount would otherwise credit the giver and charge the author, as the sign is
  // turned below. NaN and fractions fail the integer test.
  if (!(Number.isInteger(integral) && integral > 0)) throw new Refusal(13004)
  // One reward for each member and object. Asked before the charge, so a second try costs nothing.
  if (rewards.some((one) => one.memberId === memberId && one.businessId === form.businessId))
    throw new Refusal(13003)
  changeBalance(ask, { score: -integral, ruleName: '打赏作者' }, new Refusal(13005))
  const author = state.account.members.find(({ id }) => id === form.rewardMemberId)
  // The author's purse is put together from the same state, because the member in the request is
  // the giver.
  if (author) changeBalance({ state, member: author }, { score: integral, ruleName: '获得打赏' })
  rewards.unshift({ memberId, businessId: form.businessId, integral })
  return {}
}

/**
 * All that is needed to read or change a balance, without a whole request. This lets `reward`
 * credit somebody other than the member who asks.
 */
export type Purse = Pick<MemberAsk, 'member' | 'state'>

/**
 * `??` and not `||`: someone who has spent everything has a balance of 0 and must not fall back to
 * the 60 of the start.
 */
export const balanceOf = ({ member, state }: Purse): number =>
  state.engagement.points.get(member.id) ?? POINTS_AT_FIRST

/** The one way in which points come and go. Nobody can spend more than they have. */
export function changeBalance(
  purse: Purse,
  { score, ruleName, typeStr = '' }: Pick<LedgerRow, 'score' | 'ruleName'> & { typeStr?: string },
  tooFew = new Refusal(40212, 'too few points'),
): void {
  const { points, ledger } = purse.state.engagement
  // The score carries its own sign, so spending is adding a negative one. With 60 points, -60
  // leaves 0 and passes, while -61 is refused.
  const balance = balanceOf(purse) + score
  // Thrown before the map or the ledger is written, so a refused change leaves no trace. The
  // caller can pass its own refusal, as `reward` does with 13005.
  if (balance < 0) throw tooFew
  const { id: memberId } = purse.member
  points.set(memberId, balance)
  const id = `ledger-${ledger.length + 1}`
  // Put in front to keep the latest first. The number in the id comes from the length of the list,
  // so rows must not be removed, or ids would repeat.
  ledger.unshift({ id, memberId, ruleName, score, typeStr, createTime: Date.now(), balance })
}

/**
 * Courses and research activities share one list. `void` drops the new length that `push` returns,
 * so the handler yields undefined.
 */
const share = (id = '', { state }: MemberAsk) => void state.engagement.shares.push(id)

const api = '/api/v1'

/**
 * The score route tells the member's own rating only, and null where they haven't rated, which
 * keeps that apart from a number.
 */
export const routes: Route[] = [
  member('GET', `${api}/course-study/score/:id`, ({ params, member: { id }, state }) => ({
    score: state.engagement.scores.get(`${id} ${params.id}`) ?? null,
  })),
  member('POST', `${api}/course-study/course-front/score`, score),
  member('GET', `${api}/system/reward/front/business-reward-member-head`, givers),
  member('POST', `${api}/system/reward/front/insert`, reward),
  member('POST', `${api}/course-study/course-front/count-share`, (ask) =>
    share(required(ask.body, 'courseId').courseId, ask),
  ),
  member('PUT', `${api}/exam/research-activity/share/:id`, (ask) => share(ask.params.id, ask)),
]
