/*
 * Runs a lottery paid for with points, from the draw to the delivery of the prize. A draw charges
 * the member, takes the next outcome from a fixed cycle and stores a record if it won something.
 * The member then exchanges that record: points are credited at once, while goods need an address
 * and wait for approval. The activities, the records and the counter behind the cycle live in one
 * state, and records are changed in place, so each list shows the new status straight away.
 */
import { product } from '../company/pictures'
import { changeBalance } from '../engagement'
import { type MemberAsk, type Route, Refusal, member, open, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'

interface Prize {
  id: string
  order: number
  name: string
  imgPath: string
  isPrize: 0 | 1
  /** 0: points; 1: goods. */
  prizeType: 0 | 1
  integral: number
}

const goods = (name: string, imgPath: string) => ({ name, imgPath, prizeType: 1 as const })
const points = (integral: number) => ({
  name: `${integral} 积分`,
  imgPath: product('card', 'amber'),
  prizeType: 0 as const,
  integral,
})
/**
 * Its isPrize of 0 replaces the default of 1 in the list below, which keeps it out of the stored
 * draws.
 */
const thanks = {
  name: '谢谢参与',
  imgPath: product('card', 'slate'),
  prizeType: 0 as const,
  isPrize: 0 as const,
}

/**
 * Ids follow the order here, and both FATE and the seeded draws rely on it: prize-3 is a
 * thank-you, prize-2 is 10 points and prize-4 a bottle. The defaults come before the spread, so
 * that a prize's own isPrize and integral win over them.
 */
const prizes: Prize[] = [
  goods('降噪耳机', product('headphones', 'violet')),
  points(10),
  thanks,
  goods('保温杯', product('bottle', 'blue')),
  points(5),
  goods('晴雨伞', product('umbrella', 'coral')),
  thanks,
  goods('蓝牙音箱', product('speaker', 'green')),
  points(20),
  goods('帆布包', product('bag', 'green')),
  thanks,
  goods('阅读灯', product('lamp', 'amber')),
].map((one, place) => ({
  id: `prize-${place + 1}`,
  order: place + 1,
  isPrize: 1,
  integral: 0,
  ...one,
}))

interface Activity {
  id: string
  name: string
  integral: number
  startTime: number
  endTime: number
  isRevoked?: boolean
}

/**
 * The status goes from 0, not exchanged, to 2, done. Goods stop at 1 in between, when the address
 * is known and approval is due. Contact details and the express number belong to goods only.
 */
export interface Draw {
  id: string
  memberId: string
  memberName: string
  lotteryPrizeName: string
  status: 0 | 1 | 2
  source: 0 | 1 | 2
  lotteryTime: number
  exchangeTime?: number
  prizeType: 0 | 1
  integral: number
  name?: string
  phone?: string
  address?: string
  expressNumber?: string
}

const HOUR = 3_600_000
const DAY = 24 * HOUR

/** A draw brings these in turn; nothing stands for one that names no prize. */
const FATE = ['prize-3', 'prize-2', 'prize-4', undefined]

/**
 * One activity for each case: running, starting in three days, ended two days ago, and revoked.
 */
export const createLottery = () => {
  const at = (id: string, start: number, end: number, more = {}): Activity => ({
    id,
    name: '年终幸运大抽奖',
    integral: 5,
    startTime: Date.now() + start * DAY,
    endTime: Date.now() + end * DAY,
    ...more,
  })
  return {
    activities: [
      at('lottery-1', -10, 20),
      at('lottery-2', 3, 20),
      at('lottery-3', -30, -2),
      at('lottery-4', -10, 20, { isRevoked: true }),
    ],
    drawn: 0,
    draws: Array.from({ length: 14 }, (_, place): Draw => {
      // Even places belong to the learner and go through the statuses; odd ones are colleagues'
      // and are done. Place 2 is the learner's: index 5 is the umbrella, and the status is 2, so
      // it has an address and an express number.
      const isOwn = place % 2 === 0
      const prize = prizes[[3, 1, 5, 8, 7, 4, 9][place % 7]!]!
      const status = isOwn ? ([1, 2, 0, 2][(place / 2) % 4] as Draw['status']) : 2
      return {
        id: `draw-${place + 1}`,
        memberId: isOwn ? 'member-1' : `member-${place + 4}`,
        memberName: isOwn ? '林晓' : ['孙婉清', '黄思远', '吴雨桐', 'Emma Clarke'][place % 4]!,
        lotteryPrizeName: prize.name,
        status,
        source: (place % 3) as Draw['source'],
        lotteryTime: Date.now() - (place * 31 + 20) * HOUR,
        ...(status === 2 && { exchangeTime: Date.now() - (place * 31 + 2) * HOUR }),
        prizeType: prize.prizeType,
        integral: prize.integral,
        ...(prize.prizeType === 1 &&
          status && {
            name: '林晓',
            phone: '13826000137',
            address: '上海市浦东新区世纪大道 88 号青澜大厦 12 层',
          }),
        ...(prize.prizeType === 1 && status === 2 && { expressNumber: `SD88${place}20417` }),
      }
    }),
  }
}

/**
 * Refuses an unknown id first, then a revoked activity, then a member who may not take part. The
 * dates are left to draw, so an activity that is over or still to come can be looked at.
 */
function activity({ state, member: who }: MemberAsk, id: string): Activity {
  const found = state.ranks.lottery.activities.find((one) => one.id === id)
  if (!found) throw new Refusal(86001, 'no such activity')
  if (found.isRevoked) throw new Refusal(86012, 'revoked')
  if (who.name === 'newcomer') throw new Refusal(86015, 'not for this member')
  return found
}

const shown = (one: Activity) => ({
  ...one,
  showType: 0,
  imgPath: '',
  prizeList: prizes.map(({ id, order, name, imgPath, isPrize }) => ({
    id,
    order,
    name,
    imgPath,
    isPrize,
  })),
})

function draw(ask: MemberAsk) {
  const { lottery } = ask.state.ranks
  const found = activity(ask, required(ask.query, 'id').id)
  if (ask.now < found.startTime || ask.now > found.endTime) throw new Refusal(86002, 'not now')
  // Stored draws of the last hour. The seeded ones start out at least 20 hours old and don't use
  // up the limit.
  const own = lottery.draws.filter(
    ({ memberId, lotteryTime }) => memberId === ask.member.id && ask.now - lotteryTime < HOUR,
  )
  if (own.length >= 20) throw new Refusal(86004, 'no draws left')
  // Charged before the counter moves and before anything is stored: if this throws, no turn is
  // used up and no record is left behind.
  changeBalance(
    ask,
    { score: -found.integral, ruleName: found.name, typeStr: '积分抽奖' },
    new Refusal(86005, 'too few points'),
  )
  // One counter for all members, so somebody else's draw moves the cycle on too. From a fresh
  // start the first draw gives thanks, the second 10 points, the third a bottle, the fourth
  // nothing, and the fifth thanks again.
  const fate = FATE[lottery.drawn++ % FATE.length]
  const prize = prizes.find(({ id }) => id === fate)
  // Newest first, like the seeds. With 14 of those, the first win becomes draw-15. Points that
  // were won are not credited here but in exchange.
  if (prize?.isPrize)
    lottery.draws.unshift({
      id: `draw-${lottery.draws.length + 1}`,
      memberId: ask.member.id,
      memberName: ask.member.fullName,
      lotteryPrizeName: prize.name,
      status: 0,
      source: 0,
      lotteryTime: ask.now,
      prizeType: prize.prizeType,
      integral: prize.integral,
    })
  return {
    isPrize: prize?.isPrize ?? 0,
    prizeType: prize?.prizeType ?? 0,
    lotteryPrizeId: prize?.id ?? '',
    lotteryPrizeName: prize?.name ?? '谢谢参与',
    integral: prize?.integral ?? 0,
  }
}

const record = ({ memberId, memberName, integral: _, ...one }: Draw) => ({
  ...one,
  member: { id: memberId, fullName: memberName },
})

/**
 * An unknown draw and somebody else's get the same 404, since a missing one has no memberId to
 * match.
 */
function own({ state, member: who, params }: MemberAsk): Draw {
  const found = state.ranks.lottery.draws.find(({ id }) => id === params.id)
  if (found?.memberId !== who.id) throw new Refusal(404, 'no draw of this member', 404)
  return found
}

/** Points are there at once; goods wait for an administrator. */
function exchange(ask: MemberAsk) {
  const found = own(ask)
  // Any status but 0 stops here, so points can't be credited twice.
  if (found.status) throw new Refusal(86007, 'exchanged before')
  if (found.prizeType === 0) {
    changeBalance(ask, {
      score: found.integral,
      ruleName: `抽奖奖励：${found.lotteryPrizeName}`,
      typeStr: '积分抽奖',
    })
    // Comes after the credit: if that throws, the draw stays open for another try.
    Object.assign(found, { status: 2, exchangeTime: ask.now })
    return {}
  }
  const { name, phone, address } = ask.body
  if (!name || !phone || !address) throw new Refusal(86006, 'where to?')
  Object.assign(found, { status: 1, name, phone, address })
  return {}
}

const api = '/api/v1/microclass'

/**
 * A newcomer asking for the current activity gets an empty answer instead of the refusal. In the
 * member's own records the status filter arrives as text, so "0" counts as given and lists the
 * draws not exchanged yet.
 */
export const lotteryRoutes: Route[] = [
  member('GET', `${api}/front/lottery-activity/activity-info`, (ask) =>
    ask.member.name === 'newcomer' ? undefined : shown(activity(ask, 'lottery-1')),
  ),
  member('GET', `${api}/front/lottery-activity/activity-info/:id`, (ask) =>
    shown(activity(ask, ask.params.id!)),
  ),
  member('GET', `${api}/front/lottery-activity/lottery`, draw),
  member('GET', `${api}/lottery-record/roll-records`, ({ state }) =>
    state.ranks.lottery.draws.slice(0, 12).map(record),
  ),
  member('GET', `${api}/lottery-record/person-record`, ({ state, member: who, query }) =>
    paged(
      state.ranks.lottery.draws
        .filter(({ memberId }) => memberId === who.id)
        .filter(({ status }) => !query.status || status === Number(query.status))
        .map(record),
      query,
    ),
  ),
  member('GET', `${api}/lottery-record/:id`, (ask) => record(own(ask))),
  member('PUT', `${api}/front/lottery-activity/exchange-student/:id`, exchange),
  member('GET', `${api}/lottery-activity/open-details/:id`, () => ({
    description:
      '<p><b>活动时间</b></p><p>以活动页面展示为准。</p><p><b>参与方式</b></p><p>每次抽奖消耗 5 积分，积分一经消耗不予退还。</p><p><b>奖品兑换</b></p><p>积分奖励即时到账；实物奖品由管理员审核后寄出，请填写准确的收货地址。</p><script>window.harmed = true</script>',
  })),
  open('POST', '/demo/draws/:id/approve', ({ state, params, now }) => {
    const found = state.ranks.lottery.draws.find(({ id }) => id === params.id)
    // Covers an unknown id as well as a draw that isn't waiting, including one approved before.
    if (found?.status !== 1) throw new Refusal(404, 'nothing to approve', 404)
    // The number is the clock's last eight digits without leading zeros: 1,800,000,012,345 gives
    // SD12345.
    Object.assign(found, { status: 2, exchangeTime: now, expressNumber: `SD${now % 100_000_000}` })
    return found
  }),
]
