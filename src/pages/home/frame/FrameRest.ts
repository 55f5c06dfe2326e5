import { useAside } from '@/components/status/useAside'
import { HttpFailure } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { store } from '@/store/store'

/** What the frame asks for once the home page is there: nothing that the first screen waits for. Draws nothing. */
export default {
  setup() {
    const member = () => (store.state.login.isLogin ? store.state.login.authorization : undefined)

    async function countMessages() {
      const { count } = await store.dispatch('messageAllMessageNumber')
      store.commit('HOME_SET_RED_NUMBER', Number(count) || 0)
    }
    useAside(countMessages, { of: member, afterBack: true })

    async function listBusinessHomes() {
      // A business home asks for itself.
      if (rootVm.$router.currentRoute.value.name === 'business-home') return
      await store.dispatch('getHomebusinessApi', 1)
    }
    useAside(listBusinessHomes, { of: member })
    useAside(() => store.dispatch('loadLostParts'), {
      of: () => store.state.home.homeLostParts || undefined,
    })
    async function loadTabs() {
      await store.dispatch('loadFrame')
      // Another one under way may have overtaken this one, and fail.
      if (!store.state.home.homeHasNav) throw new HttpFailure(0)
    }
    useAside(loadTabs, { of: () => !store.state.home.homeHasNav || undefined })
    return () => null
  },
}
