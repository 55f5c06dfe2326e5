import { rootVm } from '@/commons/session/setVm'
import { lazily } from '../lazily'

/** A forgotten UNMASK leaves the loader up for this long. */
const CLEARED_AFTER = 20_000

const state = { loading: false }
type State = typeof state

export const ask = {
  state,
  getters: { loading: (ask: State): boolean => ask.loading },
  mutations: {
    /** Raises the app-wide loader. A second MASK does not lengthen the first one's time. */
    MASK(ask: State) {
      ask.loading = true
      window.loadingTImeout ??= window.setTimeout(
        // Not on this `ask`: a reset of the store replaces it.
        () => rootVm.$store.commit('UNMASK'),
        CLEARED_AFTER,
      )
    },
    UNMASK(ask: State) {
      ask.loading = false
      window.clearTimeout(window.loadingTImeout ?? undefined)
      window.loadingTImeout = null
    },
  },
  actions: {
    ...lazily(() => import('./followActions'), {
      topicSquareAttention: 0,
      topicSquareCancelAttention: 0,
    }),
    ...lazily(() => import('./mentionActions'), { askMyList: 0, askMyListPage: 0 }),
  },
}
