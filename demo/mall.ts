/*
 * Answers for the points mall: goods, categories, notices and pick-up stations, and joins in the
 * routes for orders, addresses and points. `createState` builds the data that the handlers find as
 * `state.mall`. Goods pass through `onShelf`, which hides what isn't for sale, and through `row`,
 * which cuts them down for lists. Reading a notice is the one thing in these handlers that changes
 * the state.
 */
import { holds } from './english'
import { type MemberAsk, type Route, Fault, Refusal, member, paged, without } from './kernel/kernel'
import { addressRoutes, createAddresses } from './mall/addresses'
import { type Goods, banners, categories, createGoods, createNotices, stations } from './mall/goods'
import { createOrders, orderRoutes } from './mall/orders'
import { pointsRoutes } from './mall/points'
import { createUnits } from './mall/units'

/** The points mall, addresses, orders, and the exchange of credits and class hours. */
export function createState() {
  // Kept in a variable because the orders are made from the same goods as the shelf shows. Below,
  // all notices but the first three count as read by member-1, so that member starts with three
  // unread at most.
  const goods = createGoods()
  return {
    goods,
    orders: createOrders(goods),
    addresses: createAddresses(),
    /** No number is given twice, whatever was deleted. */
    lastAddress: 2,
    notices: createNotices(),
    /** Member and notice. */
    readNotices: new Set(
      createNotices()
        .slice(3)
        .map(({ id }) => `member-1 ${id}`),
    ),
    units: createUnits(),
  }
}

/**
 * The form for lists: long texts, pictures and the inner flags are left out. `goodsDetail` sends
 * the first two.
 */
const row = (one: Goods) => without(one, 'description', 'images', 'isOnShelf', 'isRecommended')

const onShelf = ({ state }: MemberAsk) => state.mall.goods.filter(({ isOnShelf }) => isOnShelf)

/**
 * `size` limits the list; when missing, 0 or not a number it becomes 10.
 */
const sized = (list: Goods[], { query }: MemberAsk) =>
  list.slice(0, Number(query.size) || 10).map(row)

function goodsPage(ask: MemberAsk) {
  const { id = '', name = '', shelfTimeSort, integralStart, integralEnd } = ask.query
  // A client that puts an unset variable into the address sends the word "undefined". It is
  // reported as a fault, as it would otherwise just find nothing.
  if (Object.values(ask.query).includes('undefined')) throw new Fault('a query for "undefined"')
  // An empty or missing condition lets everything pass. Both limits are inclusive: 100 to 500
  // keeps goods at 100 and at 500, and without an upper limit `Infinity` stands in.
  const found = onShelf(ask).filter(
    (one) =>
      (!id || one.categoryId === id) &&
      holds(one.name, name) &&
      one.integral >= Number(integralStart || 0) &&
      one.integral <= Number(integralEnd || Infinity),
  )
  // The last of the list has come last.
  return paged((shelfTimeSort === '1' ? found : found.toReversed()).map(row), ask.query)
}

function goodsDetail({ state, params }: MemberAsk) {
  // Searches all goods and not just those on the shelf, so that an article taken off gets its own
  // refusal, 33023, and not the 404 of an unknown one.
  const found = state.mall.goods.find(({ id }) => id === params.id)
  if (!found) throw new Refusal(33013, 'no such goods', 404)
  if (!found.isOnShelf) throw new Refusal(33023, 'off the shelf')
  return without(found, 'isOnShelf', 'isRecommended')
}

function notices({ state, member: who }: MemberAsk) {
  return state.mall.notices.map(({ id, title, publishTime }) => {
    // Read marks are kept per member as `member-1` plus the notice id, so one member's reading
    // doesn't change another's list.
    const isRead = state.mall.readNotices.has(`${who.id} ${id}`)
    return { id, title, publishTime, isRead }
  })
}

function notice({ state, params, member: who }: MemberAsk) {
  const found = state.mall.notices.find(({ id }) => id === params.id)
  if (!found) throw new Refusal(404, 'no such notice', 404)
  // Opening a notice marks it as read, even though this is a GET; a second time changes nothing,
  // as the marks are a set.
  state.mall.readNotices.add(`${who.id} ${found.id}`)
  return found
}

const api = '/api/v1/exam/mall'

/**
 * In the aggregate list `size` holds for each category by itself, and a category without goods
 * stays in with an empty list. The short list of notices is the first five of the one that
 * `get-page` serves in pages.
 */
export const routes: Route[] = [
  member('GET', `${api}/banner`, ({ origin }) => banners(`${origin}/app/wechat/`)),
  member('GET', `${api}/goods-category`, () => categories),
  member('GET', `${api}/goods-front/recommend-list`, (ask) =>
    sized(
      onShelf(ask).filter(({ isRecommended }) => isRecommended),
      ask,
    ),
  ),
  member('GET', `${api}/goods-front/exchange-list`, (ask) =>
    sized(
      onShelf(ask).toSorted((a, b) => b.saleCount - a.saleCount),
      ask,
    ),
  ),
  member('GET', `${api}/goods-front/aggregate-list`, (ask) =>
    categories.map(({ id, categoryName }) => ({
      categoryName,
      mallGoods: sized(
        onShelf(ask).filter(({ categoryId }) => categoryId === id),
        ask,
      ),
    })),
  ),
  member('GET', `${api}/goods-front/page`, goodsPage),
  member('GET', `${api}/goods-front/:id`, goodsDetail),
  member('GET', `${api}/announcement`, (ask) => notices(ask).slice(0, 5)),
  member('GET', `${api}/announcement/get-page`, (ask) => paged(notices(ask), ask.query)),
  member('GET', `${api}/announcement/:id`, notice),
  member('GET', `${api}/pick-up-station/list`, () => stations),
  ...orderRoutes,
  ...addressRoutes,
  ...pointsRoutes,
]
