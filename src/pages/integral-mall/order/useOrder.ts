import { computed } from 'vue'
import { toast } from '@/commons/screen/feedback'
import { firstMistake } from '@/components/form/firstMistake'
import { useSpending } from '@/components/points/useSpending'
import { texts } from '@/i18n'
import { isUnanswered } from '@/store/answered'
import type { HttpFailure } from '@/commons/network/http'
import type { MallOrderItem } from '@/store/profile/pointsActions'
import { type Id, listOf, sameId } from '@/store/records'
import { type OrderInfo, expressTypeOf } from '@/store/integralMall/state'
import type { CreatedOrder, OrderData } from '@/store/integralMall/order'
import type { GoodsDetail } from '@/store/integralMall/goods'
import { store } from '@/store/store'

/** The order in progress, and the one way in which it is placed. */
export function useOrder(goodsOf: () => GoodsDetail | undefined) {
  const mall = computed(() => store.state.integralMall)
  const orderInfo = computed(() => mall.value.orderInfo)
  const unitPrice = computed(() => Number(goodsOf()?.integral) || 0)
  const totalPrice = computed(() => unitPrice.value * orderInfo.value.goodsNum)
  /** Nothing while it isn't known: then the server decides. */
  const balance = computed(() => {
    const { integralInfo } = mall.value
    return integralInfo ? (integralInfo.integral ?? undefined) : undefined
  })
  const isShort = computed(() => balance.value !== undefined && balance.value < totalPrice.value)

  const change = (part: Partial<OrderInfo>) =>
    store.commit('SET_ORDER_INFO', { ...orderInfo.value, ...part })

  const station = computed(() =>
    mall.value.pickupStationList.find(
      ({ area, name }) =>
        area === orderInfo.value.selPickupArea && name === orderInfo.value.selPickupPoint,
    ),
  )

  function mistake(goods: GoodsDetail): string {
    const { goodsNum, distributionMode, selPickupArea, curSelAddress } = orderInfo.value
    const say = texts.integralMallStrings
    const isPickup = distributionMode === 'mode1'
    return firstMistake([
      [isPickup && !selPickupArea, say.orderPlaceholder1],
      [isPickup && !station.value, say.orderPlaceholder2],
      [!isPickup && !curSelAddress, say.orderAddressSel],
      [!(Number.isInteger(goodsNum) && goodsNum > 0), say.orderNumError],
      [goodsNum > Number(goods.inventory), say.goodsOverflow],
      [isShort.value, say.orderIntegralHint],
    ])
  }

  const { isSpending, spend } = useSpending()

  /** An order that the server may have taken unheard: what there was before it. */
  let doubt: Placed | undefined

  /**
   * Resolves with the order once the server has it, also when its answer got lost; with null where it wasn't
   * taken, and with nothing where there was nothing to send yet.
   */
  async function submit(goods: GoodsDetail): Promise<CreatedOrder | null | undefined> {
    if (isSpending.value) return undefined
    // Points may have come in since the screen opened.
    if (isShort.value) await store.dispatch('getIntegralInfo').catch(() => {})
    const wrong = mistake(goods)
    if (wrong) return void toast(wrong)

    const { goodsNum, goodsNotes, distributionMode, curSelAddress } = orderInfo.value
    const isPickup = distributionMode === 'mode1'
    const order: OrderData = {
      goodsId: goods.id,
      goodsCount: goodsNum,
      expressType: expressTypeOf[distributionMode],
      ...(isPickup ? { pickUpPoint: station.value?.id } : { addressId: curSelAddress?.id }),
      notes: goodsNotes,
    }
    let placed: Placed = { goodsId: goods.id, count: goodsNum, known: [] }
    let created: CreatedOrder | undefined
    const isDone = await spend({
      async price() {
        const lines = await latestLines()
        created = doubt && found(doubt, lines)
        placed = { ...placed, known: lines.map(({ id }) => id) }
        return totalPrice.value
      },
      async pay() {
        // The former attempt has arrived after all.
        if (created) return
        try {
          created = await store.dispatch('submitOrder', order)
        } catch (failure) {
          if (isUnanswered(failure as HttpFailure)) doubt = placed
          throw failure
        }
      },
      async isPaid() {
        created = found(placed, await latestLines())
        return Boolean(created)
      },
      otherwise: texts.integralMallStrings.submitOrderFailed,
    })
    return isDone && created ? created : null
  }

  return { mall, orderInfo, change, unitPrice, totalPrice, balance, isShort, isSpending, submit }
}

interface Placed {
  goodsId: Id
  count: number
  /** Ids of the order lines before it. */
  known: Id[]
}

const latestLines = async () =>
  listOf(await store.dispatch('loadOredrList', { page: 1, pageSize: 10 }))

function found({ goodsId, count, known }: Placed, lines: MallOrderItem[]) {
  const own = lines.find(
    ({ id, mallGoods, goodsCount }) =>
      !known.some((one) => sameId(one, id)) &&
      sameId(mallGoods?.id, goodsId) &&
      Number(goodsCount) === count,
  )
  return own && { ...own.mallOrder, orderItems: [{ itemIntegral: own.itemIntegral ?? 0 }] }
}
