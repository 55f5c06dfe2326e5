import { rootVm } from '@/commons/session/setVm'

/** A forgotten UNMASK leaves the loader up for this long. */
const CLEARED_AFTER = 20_000

const state = { loading: false }
type State = typeof state

/** The app-wide loader: the part of the community's module that every screen needs. */
export const loader = {
  state,
  getters: { loading: (state: State): boolean => state.loading },
  mutations: {
    /** Raises the app-wide loader. A second MASK does not lengthen the first one's time. */
    MASK(state: State) {
      state.loading = true
      window.loadingTImeout ??= window.setTimeout(
        // Not on this `state`: a reset of the store replaces it.
        () => rootVm.$store.commit('UNMASK'),
        CLEARED_AFTER,
      )
    },
    UNMASK(state: State) {
      state.loading = false
      window.clearTimeout(window.loadingTImeout ?? undefined)
      window.loadingTImeout = null
    },
  },
}
