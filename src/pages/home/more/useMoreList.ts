import { computed, ref, watch } from 'vue'
import { toastFailure } from '@/commons/feedback'
import { store } from '@/store/store'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { texts } from '@/i18n'

const NEWS_PAGE = 20
/** These lists come by one request. */
const WHOLE = 100

const TYPES = [
  'layout',
  'rank-knowledge',
  'rank-topic',
  'rank-question',
  'new',
  'topic',
  'question',
]

/** The list of the module that the route names, and the ways to load it. */
export function useMoreList() {
  const { commit, dispatch } = store
  const home = computed(() => store.state.home)
  const route = useOwnRoute()
  const type = ref('')
  const id = ref('')
  const isLoading = ref(false)
  let page = 1
  let opening = 0

  const entries = computed(() => {
    const { homeLayoutDatas, homeMoreNewDatas, homeMoreHotDatas } = home.value
    if (type.value === 'layout') return homeLayoutDatas.moreDatas ?? []
    return type.value === 'new' ? homeMoreNewDatas : homeMoreHotDatas
  })
  const isReady = computed(
    () =>
      home.value.homeMoreLoadEnd &&
      (type.value !== 'layout' || home.value.moreLoadLayoutDatasEnding),
  )

  function rankRange(): number {
    const { homeSortDatas, homeKnowledgeTime, homeTopicTime, homeQuestionTime } = home.value
    const module = homeSortDatas.find((one) => one.id === id.value)
    if (module?.dataRange !== undefined) return module.dataRange
    if (type.value.includes('knowledge')) return homeKnowledgeTime
    return type.value.includes('topic') ? homeTopicTime : homeQuestionTime
  }

  /** Fetches a page. True: it was the last one. */
  async function fetchPage(wanted: number): Promise<boolean> {
    const moduleHomeConfigId = id.value
    if (type.value === 'new') {
      const asked = { moduleHomeConfigId, size: NEWS_PAGE, page: wanted }
      const reply = await dispatch('getNewMore', wanted === 1 ? { ...asked, type: 1 } : asked)
      const { items = [], recordCount = Infinity } = reply
      return items.length < NEWS_PAGE || wanted * NEWS_PAGE >= recordCount
    }
    if (type.value === 'layout') {
      const asked = { moduleHomeConfigId, clientType: 2, index: 'moreDatas' as const, size: WHOLE }
      await dispatch('getHomeLayoutDatas', asked)
    } else if (TYPES.includes(type.value)) {
      const asked = { regionCode: type.value, size: WHOLE, dataRange: rankRange() }
      await dispatch('getHomeRankMore', asked)
    }
    return true
  }

  async function load(wanted: number): Promise<void> {
    const own = ++opening
    isLoading.value = true
    try {
      const isLast = await fetchPage(wanted)
      if (own !== opening) return
      page = wanted
      commit('HOME_SET_MORE_LOAD_MORE_NOT', isLast)
      commit('HOME_SET_MORE_LOAD_END', true)
    } catch (failure) {
      if (own === opening && isReady.value) {
        void toastFailure(failure, texts.homeStrings.homeLoadError)
      }
    } finally {
      if (own === opening) isLoading.value = false
    }
  }

  function loadAgianFn(): void {
    commit('HOME_SET_MORE_LOAD_END', false)
    void load(1)
  }

  watch(
    route,
    ({ params }) => {
      const isSame = params.type === type.value && params.id === id.value
      if (isSame && isReady.value && entries.value.length) return
      type.value = String(params.type)
      id.value = String(params.id)
      loadAgianFn()
    },
    { immediate: true },
  )

  return {
    type,
    entries,
    isKnown: computed(() => TYPES.includes(type.value)),
    isReady,
    isLoading,
    loadAgianFn,
    loadTop: () => load(1),
    loadMore: () => load(page + 1),
  }
}
