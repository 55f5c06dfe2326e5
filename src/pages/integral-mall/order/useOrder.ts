/*
 * Works out what an order costs in points, checks it and places it. The order itself lives in the
 * store, so the figures follow every commit there. `submit` first looks for a mistake, then hands
 * `spend` a way to ask for the price anew and a way to pay. Paying goes through `sentOnce`, which
 * gets `findOrder` to look for the order among the latest lines of the member's list.
 */
import { computed } from 'vue'
import { rounded } from '@/commons/format/rounded'
import { SentLate } from '@/commons/network/http'
import { HeldBack, toast } from '@/commons/screen/feedback'
import { firstMistake } from '@/components/form/firstMistake'
import { stockOf } from '@/components/mall/stock'
import { useSpending } from '@/components/points/useSpending'
import { texts } from '@/i18n'
import { type Id, listOf, sameId } from '@/store/records'
import { type OrderInfo, expressTypeOf } from '@/store/integralMall/state'
import type { CreatedOrder, OrderData } from '@/store/integralMall/order'
import type { GoodsDetail } from '@/store/integralMall/goods'
import { arrivedUnheard, newIn, sentOnce } from '@/store/sentOnce'
import { store } from '@/store/store'

/**
 * The order in progress, and the one way in which it is placed. `sentLate`: the server took it, but the member had
 * signed out by then.
 */
export function useOrder(goodsOf: () => GoodsDetail | undefined, sentLate: () => unknown) {
  const mall = computed(() => store.state.integralMall)
  const orderInfo = computed(() => mall.value.orderInfo)
  // Goods that aren't there yet cost 0, so the total is 0 too and a balance of 0 or more isn't
  // short.
  const unitPrice = computed(() => goodsOf()?.integral || 0)
  const totalPrice = computed(() => rounded(unitPrice.value * orderInfo.value.goodsNum))
  /** Nothing while it isn't known: then the server decides. */
  const balance = computed(() => {
    const { integral } = mall.value.integralInfo || {}
    // Only null and undefined count as unknown; a balance of 0 is known, and short of any price
    // above it.
    return integral == null ? undefined : rounded(integral)
  })
  const isShort = computed(() => balance.value !== undefined && balance.value < totalPrice.value)

  // The commit gets the whole order, so fields that `part` leaves out keep their values.
  const change = (part: Partial<OrderInfo>) =>
    store.commit('SET_ORDER_INFO', { ...orderInfo.value, ...part })

  // Area and name must both fit. After a change of area the old name usually finds nothing, and
  // `mistake` asks for a point again.
  const station = computed(() =>
    mall.value.pickupStationList.find(
      ({ area, name }) =>
        area === orderInfo.value.selPickupArea && name === orderInfo.value.selPickupPoint,
    ),
  )

  // The number must be whole and above 0, so 0 and 1.5 are refused. Stock that isn't known counts
  // as endless: 3 pieces are too many for a stock of 2, but not for an unknown one.
  function mistake(goods: GoodsDetail): string {
    const { goodsNum, distributionMode, selPickupArea, curSelAddress } = orderInfo.value
    const say = texts.integralMallStrings
    const isPickup = distributionMode === 'mode1'
    return firstMistake([
      [isPickup && !selPickupArea, say.orderPlaceholder1],
      [isPickup && !station.value, say.orderPlaceholder2],
      [!isPickup && !curSelAddress, say.orderAddressSel],
      [!(Number.isInteger(goodsNum) && goodsNum > 0), say.orderNumError],
      [goodsNum > (stockOf(goods) ?? Infinity), say.goodsOverflow],
    ])
  }

  const { isSpending, spend } = useSpending()

  /** An order of these goods of which nobody has heard, even if the app was closed since. */
  const earlier = (goodsId: Id) => arrivedUnheard({ about: ['order', goodsId], find: findOrder })

  /**
   * Resolves with the order once the server has it, also when its answer got lost; with null where it wasn't
   * taken, and with nothing where there was nothing to send yet.
   */
  async function submit(goods: GoodsDetail): Promise<CreatedOrder | null | undefined> {
    // A second tap while the first is still being paid sends nothing.
    if (isSpending.value) return undefined
    const wrong = mistake(goods)
    if (wrong) return void toast(wrong)
    const say = texts.integralMallStrings
    // Read before anything is awaited, so price and order speak of the same number even if the
    // form changes meanwhile.
    const { goodsNum, goodsNotes, distributionMode, curSelAddress } = orderInfo.value
    const isPickup = distributionMode === 'mode1'
    const order: OrderData = {
      goodsId: goods.id,
      goodsCount: goodsNum,
      expressType: expressTypeOf[distributionMode],
      ...(isPickup ? { pickUpPoint: station.value?.id } : { addressId: curSelAddress?.id }),
      notes: goodsNotes,
    }
    let created: CreatedOrder | undefined
    const isDone = await spend({
      async price() {
        // Points may have come in, and the price may have changed, since the screen opened.
        const [now] = await Promise.all([
          store.dispatch('get_goods_detail', goods.id),
          store.dispatch('getIntegralInfo').catch(() => {}),
        ])
        const price = rounded((now.integral || 0) * goodsNum)
        // The balance is read after both requests, so points that have just come in count. If
        // asking for them failed, what the store holds decides. At 30 points each, 3 pieces cost
        // 90, and a balance of 80 ends here.
        if (balance.value !== undefined && balance.value < price)
          throw new HeldBack(say.orderIntegralHint)
        return price
      },
      shown: totalPrice.value,
      async pay() {
        created = await sentOnce({
          about: ['order', goods.id],
          content: order,
          before: orderLine.before,
          find: findOrder,
          async post(requestId) {
            const reply = await store.dispatch('submitOrder', { ...order, requestId })
            // A reply with neither code nor id doesn't count as an order.
            return reply.code || reply.id ? reply : undefined
          },
        }).catch((failure: unknown) => {
          // The caller hears of it first; the failure still goes on to `spend`.
          if (failure instanceof SentLate) sentLate()
          throw failure
        })
      },
      otherwise: say.submitOrderFailed,
    })
    // Done without an order at hand gives an empty object, because null is kept for what wasn't
    // taken.
    return isDone ? (created ?? {}) : null
  }

  return {
    mall,
    orderInfo,
    change,
    unitPrice,
    totalPrice,
    balance,
    isShort,
    isSending: isSpending,
    earlier,
    submit,
  }
}

/**
 * An order further down than the first ten lines isn't found.
 */
const latestLines = async () =>
  listOf(await store.dispatch('loadOredrList', { page: 1, pageSize: 10 }))

/**
 * Only goods and number are compared, not address or notes.
 */
const orderLine = newIn(
  latestLines,
  (one, { goodsId, goodsCount }: OrderData) =>
    sameId(one.mallGoods?.id, goodsId) && one.goodsCount === goodsCount,
)

async function findOrder(known: string[], order: OrderData): Promise<CreatedOrder | undefined> {
  const own = await orderLine.find(known, order)
  // Shaped like the server's reply, with one item that carries the points of the line, or 0
  // without any.
  return own && { ...own.mallOrder, orderItems: [{ itemIntegral: own.itemIntegral ?? 0 }] }
}
