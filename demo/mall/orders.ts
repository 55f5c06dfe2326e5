/*
 * Runs an order from purchase to comment: it checks goods and points, takes payment and stock,
 * then moves the order through shipment, receipt and comment. Status only goes up, 0 to 1 to 2 to
 * 3, and each step refuses an order that isn't in the status before it. Members reach only their
 * own orders, while shipping is an open route that finds an order by id alone. Lists and details
 * show order lines rather than whole orders, so one order can fill several rows.
 */
import { balanceOf, changeBalance } from '../engagement'
import { holds } from '../english'
import {
  type MemberAsk,
  type Route,
  type State,
  Refusal,
  member,
  open,
  paged,
} from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { type Goods, stations } from './goods'

/**
 * goods points at the catalogue's own object, so a line shows its present name and picture. price
 * is a copy of the price at the time of purchase.
 */
interface Line {
  id: string
  goods: Goods
  count: number
  price: number
  comment?: string
}

export interface Order {
  id: string
  memberId: string
  code: string
  orderTime: number
  /** 0 to 3: awaits shipment, receipt, comment, nothing any more. */
  status: number
  expressType: 1 | 2
  recipient?: string
  recipientNumber?: string
  recipientAddress?: string
  postcode?: string
  pickUpPoint?: string
  expressCompany?: string
  trackingNo?: string
  notes: string
  lines: Line[]
}

const HOUR = 3_600_000

/** Two dozen old orders of the learner, the latest first. One has two lines, one goods that are gone. */
export const createOrders = (goods: Goods[]): Order[] =>
  Array.from({ length: 22 }, (_, place) => {
    // Needs the full catalogue of at least 25 goods. The second order has two lines; the fifth
    // holds goods[24], the one that is off the shelf.
    const wares = place === 1 ? [goods[0]!, goods[9]!] : [place === 4 ? goods[24]! : goods[place]!]
    // The first eight orders run through the four statuses twice; the rest are finished.
    const status = place < 8 ? place % 4 : 3
    // Every third order is picked up at a station. Only express orders past status 0 get a carrier
    // and tracking number: spreading false or 0 adds no fields. The order at place 1 has status 1
    // and gets SD77120001.
    const isExpress = place % 3 !== 2
    return {
      id: `order-${place + 1}`,
      memberId: 'member-1',
      code: `MALL2026${String(9042 - place * 37).padStart(8, '0')}`,
      orderTime: Date.now() - (place * 61 + 5) * HOUR,
      status,
      notes: place % 5 ? '' : '请放在前台，谢谢',
      ...(isExpress
        ? {
            expressType: 1 as const,
            recipient: '林晓',
            recipientNumber: '13826000137',
            recipientAddress: '上海市浦东新区世纪大道 88 号青澜大厦 12 层',
            postcode: '200120',
          }
        : { expressType: 2 as const, pickUpPoint: stations[0]!.name }),
      ...(isExpress &&
        status && { expressCompany: '顺达速运', trackingNo: `SD${77_120_000 + place}` }),
      lines: wares.map((one, at) => ({
        id: `line-${place + 1}-${at + 1}`,
        goods: one,
        count: place === 1 ? 2 : 1,
        price: one.integral,
      })),
    }
  })

const expressText = (type: number) => (type === 1 ? '快递' : '用户自提')

function shown({ memberId: _, lines: __, ...order }: Order, line: Line) {
  // Lines of one order can differ here. With status 2 and one of two lines commented, that line
  // gets 0 and the other 2. Status 1 gives 1 for every line.
  const open = order.status === 2 && !line.comment ? 2 : 0
  return {
    id: line.id,
    mallGoods: {
      id: line.goods.id,
      name: line.goods.name,
      mallImage: { path: line.goods.masterImgPath },
    },
    goodsIntegral: line.price,
    goodsCount: line.count,
    itemIntegral: line.price * line.count,
    sureflag: order.status === 1 ? 1 : open,
    mallOrder: { ...order, expressTypeText: expressText(order.expressType) },
  }
}

const ownOrders = ({ member: who, state }: MemberAsk) =>
  state.mall.orders.filter(({ memberId }) => memberId === who.id)

/** One row for each line, by the order's status and by a word of the goods' name. */
function myOrders(ask: MemberAsk) {
  // An empty status means no filter. The test is against the empty string because status 0 is a
  // real choice.
  const { status = '', name = '' } = ask.query
  const rows = ownOrders(ask)
    .filter((order) => status === '' || order.status === Number(status))
    .flatMap((order) => order.lines.map((line) => shown(order, line)))
  return paged(
    rows.filter(({ mallGoods }) => holds(mallGoods.name, name)),
    ask.query,
  )
}

function detail(ask: MemberAsk) {
  const { id } = required(ask.query, 'id')
  for (const order of ownOrders(ask)) {
    // The id asked for is that of a line, not of an order, matching the rows of the list.
    const line = order.lines.find((one) => one.id === id)
    if (line) return shown(order, line)
  }
  throw new Refusal(404, 'no such order', 404)
}

function ownOrder(ask: MemberAsk) {
  const { orderId } = required(ask.body, 'orderId')
  const order = ownOrders(ask).find(({ id }) => id === orderId)
  if (!order) throw new Refusal(404, 'no such order', 404)
  return order
}

function receive(ask: MemberAsk) {
  // Receipt is what opens an order's lines for comments, as complete accepts status 2 alone.
  const order = ownOrder(ask)
  if (order.status !== 1) throw new Refusal(90001, 'the order is not on its way')
  order.status = 2
  return {}
}

function complete(ask: MemberAsk) {
  const order = ownOrder(ask)
  const { id, content } = required(ask.body, 'id', 'content')
  const line = order.lines.find((one) => one.id === id)
  if (order.status !== 2 || !line || line.comment) throw new Refusal(90001, 'nothing to comment on')
  line.comment = content
  // The new comment is stored first, so the last open line closes the order. Until then an order
  // with several lines stays at status 2.
  if (order.lines.every(({ comment }) => comment)) order.status = 3
  return {}
}

/** Why an order can't be taken now, as the platform says it. */
function checked({ state, ...purse }: MemberAsk, goodsId: string, goodsCount: string) {
  // The order of the checks decides which code a member sees when several things are wrong.
  // validate-order runs the same checks and drops the result, so it refuses for the same reasons
  // as submit.
  const found = state.mall.goods.find(({ id }) => id === goodsId)
  const count = Number(goodsCount)
  if (!found) throw new Refusal(33013, 'no such goods')
  if (!found.isOnShelf) throw new Refusal(33023, 'off the shelf')
  // Text that isn't a number becomes NaN and stops here, as do 0, -1 and 1.5. The stock check
  // alone would let NaN through, since comparing with NaN is false.
  if (!(Number.isInteger(count) && count > 0)) throw new Refusal(33022, 'no whole number')
  if (found.inventory < count) throw new Refusal(33010, 'too few in stock')
  const price = found.integral * count
  if (balanceOf({ state, member: purse.member }) < price) throw new Refusal(33015, 'too few points')
  return { found, count, price }
}

function submit(ask: MemberAsk) {
  const { body, member: who, state, now } = ask
  const form = required(body, 'goodsId', 'goodsCount', 'expressType')
  const { found, count, price } = checked(ask, form.goodsId, form.goodsCount)
  // Resolved before any points or stock are taken, so a bad address or station leaves both
  // untouched.
  const to = delivery(ask)
  changeBalance(ask, { score: -price, ruleName: `兑换商品：${found.name}`, typeStr: '积分商城' })
  found.inventory -= count
  found.saleCount += 1
  // Numbers follow the length of the list, so ids stay unique only as long as orders aren't
  // removed. After the 22 seeded ones comes order-23 with code number 9042 + 23 = 9065, above all
  // the old ones.
  const number = state.mall.orders.length + 1
  const order: Order = {
    id: `order-${number}`,
    memberId: who.id,
    code: `MALL2026${String(9042 + number).padStart(8, '0')}`,
    orderTime: now,
    status: 0,
    notes: (body.notes ?? '').slice(0, 300),
    ...to,
    lines: [{ id: `line-${number}-1`, goods: found, count, price: found.integral }],
  }
  // Put in front because the list is kept newest first.
  state.mall.orders.unshift(order)
  const { memberId: _, lines: __, ...created } = order
  return { ...created, orderItems: [{ itemIntegral: price }] }
}

function delivery({ body, member: who, state }: MemberAsk) {
  if (body.expressType === '2') {
    const station = stations.find(({ id }) => id === body.pickUpPoint)
    if (!station) throw new Refusal(90001, 'no such pick-up point')
    return { expressType: 2 as const, pickUpPoint: station.name }
  }
  const address = state.mall.addresses.find(({ id }) => id === body.addressId)
  // An unknown id gives undefined here, so it is refused just like another member's address.
  if (address?.memberId !== who.id) throw new Refusal(21902, 'no address of this member')
  // The fields are copied, so editing or deleting the address later doesn't alter the order.
  const { recipient, recipientNumber, recipientAddress, postcode } = address
  return { expressType: 1 as const, recipient, recipientNumber, recipientAddress, postcode }
}

function ship(state: State, id: string, now: number) {
  const order = state.mall.orders.find((one) => one.id === id)
  // A missing order gives undefined, which isn't 0 either, so one test covers both cases.
  if (order?.status !== 0) throw new Refusal(404, 'no order to ship', 404)
  order.status = 1
  if (order.expressType === 1)
    Object.assign(order, { expressCompany: '顺达速运', trackingNo: `SD${now % 100_000_000}` })
  return order
}

const api = '/api/v1/exam/mall/order-front'

export const orderRoutes: Route[] = [
  member('GET', `${api}/my-order-list`, myOrders),
  member('GET', `${api}/order-detail`, detail),
  member('POST', `${api}/receipt`, receive),
  member('POST', `${api}/completeOrder`, complete),
  member('GET', `${api}/validate-order`, (ask) => {
    const { goodsId, goodsCount } = required(ask.query, 'goodsId', 'goodsCount')
    checked(ask, goodsId, goodsCount)
    return {}
  }),
  member('GET', `${api}/personal-integral`, (ask) => ({ integral: balanceOf(ask) })),
  member('POST', api, submit),
  open('POST', '/demo/orders/:id/ship', ({ state, params, now }) => ship(state, params.id!, now)),
]
