import { computed } from 'vue'
import { toast } from '@/commons/screen/feedback'
import { firstMistake } from '@/components/form/firstMistake'
import { useSpending } from '@/components/points/useSpending'
import { texts } from '@/i18n'
import { sameId } from '@/store/records'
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

  /** Resolves with the order once the server has it, also when its answer got lost. */
  async function submit(goods: GoodsDetail): Promise<CreatedOrder | undefined> {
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
    let known: unknown[] = []
    let created: CreatedOrder | undefined
    const isDone = await spend({
      async price() {
        known = (await latestLines()).map(({ id }) => id)
        return totalPrice.value
      },
      async pay() {
        created = await store.dispatch('submitOrder', order)
      },
      async isPaid() {
        const own = (await latestLines()).find(
          ({ id, mallGoods, goodsCount }) =>
            !known.includes(id) && sameId(mallGoods?.id, goods.id) && goodsCount === goodsNum,
        )
        if (own)
          created = { ...own.mallOrder, orderItems: [{ itemIntegral: own.itemIntegral ?? 0 }] }
        return Boolean(own)
      },
      otherwise: texts.integralMallStrings.submitOrderFailed,
    })
    return isDone ? created : undefined
  }

  return { mall, orderInfo, change, unitPrice, totalPrice, balance, isShort, isSpending, submit }
}

const latestLines = async () =>
  (await store.dispatch('loadOredrList', { page: 1, pageSize: 10 })).items ?? []
