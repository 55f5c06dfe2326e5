import { type Ref, computed } from 'vue'
import { canBroadcast } from '@/commons/device/abilities'
import { store } from '@/store/store'
import { useAside } from '../status/useAside'

async function ask(): Promise<void> {
  const known = store.dispatch('isLecturerFn')
  // Most may create one without being a lecturer.
  await known.catch(() => {})
  await store.dispatch('getShowCreateGenseeRule', store.state.profile.isLecturer)
  await known
}

/**
 * Tells whether to offer the creation of a live session, and looks the right up where that is wanted. Undefined as
 * long as nobody knows.
 */
export function useLiveRight(isWanted = () => true): Readonly<Ref<boolean | undefined>> {
  const isAsked = computed(() => isWanted() && store.state.login.isLogin && canBroadcast())
  const { answer } = useAside(ask, { of: () => isAsked.value || undefined })
  return computed(() => {
    if (!isAsked.value) return undefined
    return store.state.sys.isShowCreateGensee || (answer.value === undefined ? undefined : false)
  })
}
