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

/** Tells whether to offer the creation of a live session, and looks the right up where that is wanted. */
export function useLiveRight(isWanted = () => true): Readonly<Ref<boolean>> {
  const isAsked = computed(() => isWanted() && store.state.login.isLogin && canBroadcast())
  useAside(ask, { of: () => isAsked.value || undefined })
  return computed(() => isAsked.value && store.state.sys.isShowCreateGensee)
}
