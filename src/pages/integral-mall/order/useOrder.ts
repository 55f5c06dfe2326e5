import { computed, ref } from 'vue'
import { openWork } from '@/commons/keeping/work'
import { toast, toastFailure } from '@/commons/screen/feedback'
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
    ])
  }

  const { isSpending, spend } = useSpending()

  const isLooking = ref(false)

  /** Looks for an order of these goods whose answer never came, even if the app was closed since. */
  async function earlier(goodsId: Id, lines?: MallOrderItem[]): Promise<CreatedOrder | undefined> {
    const work = await openDoubt(goodsId)
    const { placed } = work.parts
    if (!placed) return undefined
    const created = found(placed, lines ?? (await latestLines()))
    if (created || Math.abs(Date.now() - placed.at) > DOUBT_LASTS) await work.forget()
    return created
  }

  /**
   * Resolves with the order once the server has it, also when its answer got lost; with null where it wasn't
   * taken, and with nothing where there was nothing to send yet.
   */
  async function submit(goods: GoodsDetail): Promise<CreatedOrder | null | undefined> {
    if (isSpending.value || isLooking.value) return undefined
    const wrong = mistake(goods)
    if (wrong) return void toast(wrong)
    isLooking.value = true
    const say = texts.integralMallStrings
    let known: Id[]
    try {
      const lines = await latestLines()
      const created = await earlier(goods.id, lines)
      if (created) return created
      known = lines.map(({ id }) => id)
      // Points may have come in since the screen opened.
      if (isShort.value) await store.dispatch('getIntegralInfo').catch(() => {})
    } catch (failure) {
      return void toastFailure(failure, say.submitOrderFailed)
    } finally {
      isLooking.value = false
    }
    if (isShort.value) return void toast(say.orderIntegralHint)

    const { goodsNum, goodsNotes, distributionMode, curSelAddress } = orderInfo.value
    const isPickup = distributionMode === 'mode1'
    const order: OrderData = {
      goodsId: goods.id,
      goodsCount: goodsNum,
      expressType: expressTypeOf[distributionMode],
      ...(isPickup ? { pickUpPoint: station.value?.id } : { addressId: curSelAddress?.id }),
      notes: goodsNotes,
    }
    const placed: Placed = { goodsId: goods.id, count: goodsNum, known, at: Date.now() }
    let created: CreatedOrder | undefined
    const isDone = await spend({
      price: () => totalPrice.value,
      async pay() {
        const work = await openDoubt(goods.id)
        const before = work.parts.placed
        await work.put('placed', placed)
        try {
          created = await store.dispatch('submitOrder', order)
        } catch (failure) {
          // A refusal says nothing about the order before it.
          if (!isUnanswered(failure as HttpFailure))
            await (before ? work.put('placed', before) : work.forget())
          throw failure
        }
      },
      async isPaid() {
        created = found(placed, await latestLines())
        return Boolean(created)
      },
      otherwise: say.submitOrderFailed,
    })
    if (!isDone || !created) return null
    await (await openDoubt(goods.id)).forget()
    return created
  }

  return {
    mall,
    orderInfo,
    change,
    unitPrice,
    totalPrice,
    balance,
    isShort,
    isSending: computed(() => isSpending.value || isLooking.value),
    earlier,
    submit,
  }
}

interface Placed {
  goodsId: Id
  count: number
  /** Ids of the order lines before it. */
  known: Id[]
  at: number
}

/** Whoever comes back later means another order. */
const DOUBT_LASTS = 24 * 3_600_000

const openDoubt = (goodsId: Id) => openWork<{ placed: Placed }>('mall order', goodsId)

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
