import { type Ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { onReturn } from '@/components/view/onReturn'
import { store } from '@/store/store'

/** What the frame asks for a member beside the home page, once that is there. */
export function useMemberNews(isQuiet: Readonly<Ref<boolean>>): void {
  const router = useRouter()
  const isMemberHome = () => store.state.login.isLogin && isQuiet.value

  async function countMessages() {
    if (!isMemberHome()) return
    try {
      const { count } = await store.dispatch('messageAllMessageNumber')
      store.commit('HOME_SET_RED_NUMBER', Number(count) || 0)
    } catch {
      // The last count stands.
    }
  }

  function listBusinessHomes() {
    // A business home asks for itself.
    if (!isMemberHome() || router.currentRoute.value.name === 'business-home') return
    store.dispatch('getHomebusinessApi', 1).catch(() => {})
  }

  watch(
    isMemberHome,
    () => {
      void countMessages()
      listBusinessHomes()
    },
    { immediate: true },
  )
  // Messages may have been read meanwhile.
  onReturn(countMessages)
}
