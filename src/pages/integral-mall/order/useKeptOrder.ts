import { type WatchOptions, computed, watch } from 'vue'
import { useKeptForm } from '@/components/form/useKeptForm'
import { createOrderInfo } from '@/store/integralMall/state'
import { store } from '@/store/store'

/**
 * Keeps on the phone what the store holds of an order: other screens choose its address there, and a session that
 * ends empties it. `isKnown` once all of it is there again.
 */
export function useKeptOrder(goodsId: string) {
  const info = () => store.state.integralMall.orderInfo
  const { form, status, change, isResumed, discard } = useKeptForm(
    'order',
    () => [goodsId],
    createOrderInfo(),
  )
  const options: WatchOptions = { deep: true, flush: 'sync' }
  const isSame = () => JSON.stringify(form) === JSON.stringify(info())

  // Chosen on the way here, it is newer than what was kept.
  Object.assign(form, info())
  watch(info, (now) => isSame() || Object.assign(form, now), options)
  watch(form, () => isSame() || store.commit('SET_ORDER_INFO', { ...form }), options)
  return {
    isKnown: computed(() => status.value === ''),
    isResumed,
    discard,
    /** It was placed, maybe behind another screen. */
    forget: () => change(createOrderInfo),
  }
}
