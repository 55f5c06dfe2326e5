import { onActivated, ref, watch } from 'vue'
import { onOutdated } from '@/components/view/onReturn'
import { locale } from '@/i18n'
import { latest } from '@/store/latest'
import { sameId } from '@/store/records'
import { store } from '@/store/store'
import { onSessionChange } from '@/components/view/onSessionChange'

/** Loads the home page of whoever is here, and again when that has changed meanwhile. */
export function useHomeLoad() {
  const loading = ref(false)
  /** Whose page was loaded, and in which language. */
  let loadedFor: string | undefined
  const viewer = () => `${locale.value} ${store.state.login.authorization}`

  async function load(): Promise<void> {
    const isWanted = latest(loading)
    loading.value = true
    loadedFor = viewer()
    try {
      await store.dispatch('loadHome')
    } finally {
      if (isWanted()) loading.value = false
    }
  }

  // Null until the page's modules are known; late replies may lower it further.
  watch(
    () => store.state.home.homeAjaxCount,
    (count) => {
      if (count !== null && count <= 0) store.commit('HOME_LOAD_END', true)
    },
  )

  onSessionChange(load)

  onActivated(() => {
    const { home, sys } = store.state
    // A business home may have been opened before it was known whose page stands here.
    const isOther = !sameId(sys.organizationSelect?.id ?? '', home.homeSelectCompony)
    const isForOthers = loadedFor !== viewer()
    if (isOther) store.commit('HOME_EMPTY_ALL_DATAS')
    const isLoaded = home.homeLoadEnd || loading.value
    if (isOther || isForOthers || !isLoaded) void load()
  })

  onOutdated(async () => {
    const { home } = store.state
    if (loading.value || !home.homeLoadEnd) return
    await load()
    // Nobody has asked for it: what stood there is better than a picture that says so.
    if (home.homeStatusLoad === 'loadError') store.commit('HOME_LOAD_END', true)
  })

  return { loading, load }
}
