import { onBeforeUnmount, ref, shallowRef } from 'vue'
import type { RouteLocationNormalizedLoaded } from 'vue-router'
import { useRouter } from 'vue-router'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { isRefusal } from '@/commons/network/http'
import { type EnteredLive, forgetGuest, guestOf } from '@/store/activity/gensee'
import { store } from '@/store/store'

/** Kind of a session that opens no room on phones. */
const ON_PCS = 1

/**
 * As whom one is in the session of a route. A screen that was opened by its address, by a reload or by
 * Back asks for its leave anew; visitors go through the session's share page.
 */
export function useEntry({ params, query }: RouteLocationNormalizedLoaded) {
  const id = String(params.id)
  const shareFrom = String(query.shareFrom ?? '')
  const router = useRouter()
  const entered = shallowRef<EnteredLive>()
  const statusLoad = ref<LoadStatus>('loadingDetail')
  const isOnPcs = ref(false)
  let isOver = false
  onBeforeUnmount(() => (isOver = true))

  function take(): boolean {
    const known = store.state.gensee.entered
    if (!isOver && known?.id === id && known.supplyType !== ON_PCS) entered.value = known
    return Boolean(entered.value)
  }

  async function enter(): Promise<void> {
    if (take()) return
    const mayBeGuest = !store.state.login.isLogin || shareFrom === 'outside'
    const spectatorUId = mayBeGuest ? guestOf(id) : undefined
    if (spectatorUId && (await enterAgain(spectatorUId))) return
    if (!store.state.login.isLogin) {
      const share = { name: 'activity-gensee-share', params: { id } }
      await router.replace({ ...share, query: { genseeflag: 1, ...(shareFrom && { shareFrom }) } })
      return
    }
    statusLoad.value = 'loadingDetail'
    try {
      await store.dispatch('goGenseeInspect', { id, shareFrom, isReplace: true })
      if (!take()) isOnPcs.value = true
    } catch (failure) {
      statusLoad.value = statusAfter(failure)
    }
  }

  /** False for a guest whom the session doesn't know any more: the key lets them in once more. */
  async function enterAgain(spectatorUId: string): Promise<boolean> {
    const guest = { id, spectatorUId, isLecturer: false, shareFrom, isReplace: true }
    try {
      await store.dispatch('goGenseeInspect', guest)
      return take()
    } catch (failure) {
      if (isRefusal(failure)) forgetGuest()
      else statusLoad.value = 'loadError'
      return !isRefusal(failure)
    }
  }
  void enter()

  return { entered, statusLoad, isOnPcs, enter }
}
