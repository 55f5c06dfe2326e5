import { type Ref, computed, watch } from 'vue'
import { canBroadcast } from '@/commons/device/abilities'
import { store } from '@/store/store'

/** Tells whether the header offers to create a live session. The right is looked up with each visit. */
export function useLiveRight(routeName: () => string): Readonly<Ref<boolean>> {
  const isAsked = computed(
    () => routeName() === 'home-gensee' && store.state.login.isLogin && canBroadcast(),
  )

  async function ask() {
    await store.dispatch('isLecturerFn').catch(() => {})
    await store.dispatch('getShowCreateGenseeRule', store.state.profile.isLecturer)
  }
  watch(isAsked, (isNow) => isNow && void ask(), { immediate: true })

  return computed(() => isAsked.value && store.state.sys.isShowCreateGensee)
}
