import { computed, ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { usePagedList } from '@/components/list/usePagedList'
import { useAside } from '@/components/status/useAside'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { texts } from '@/i18n'
import type { HomeContentItem, HomeNewsItem, HotItem } from '@/store/home/types'
import { type Page, sameId } from '@/store/records'
import { store } from '@/store/store'

type Entry = HomeContentItem | HomeNewsItem | HotItem

/** Lists that aren't of news come by one request. */
const WHOLE = 100

/** The types that the route may name, each with what its list is called. */
const titles = (): Partial<Record<string, string>> => {
  const { navigationItems, SKnowledge, STopic, SASK, SNew } = texts.homeStrings
  return {
    // Its group arrives later than the first texts.
    layout: navigationItems?.more,
    'rank-knowledge': SKnowledge,
    'rank-topic': SASK,
    'rank-question': SASK,
    new: SNew,
    topic: STopic,
    question: SASK,
  }
}

/** The list of the module that the route names, and the ways to load it. */
export function useMoreList() {
  const { commit, dispatch } = store
  const home = computed(() => store.state.home)
  const route = useOwnRoute()
  const type = ref('')
  const id = ref('')
  const isKnown = computed(() => type.value in titles())
  const { items, status, isLoaded, isLoading, isLast, restart, loadTop, loadMore } =
    usePagedList<Entry>({
      pageSize: 20,
      ask,
    })

  // Opened by its address, the list isn't the one that the last module named.
  if (!useRouter().options.history.state.back) commit('HOME_SET_MORE_TITLE', '')

  const module = computed(() => home.value.homeSortDatas.find((one) => sameId(one.id, id.value)))
  /** The module's name; a business home's modules leave theirs in the store. */
  const title = computed(
    () => module.value?.name || home.value.homeMoreTitleText || titles()[type.value],
  )

  function rankRange(): number {
    const { homeKnowledgeTime, homeTopicTime, homeQuestionTime } = home.value
    const { dataRange } = route.value.query
    if (dataRange) return Number(dataRange)
    if (module.value) return module.value.dataRange ?? 0
    if (type.value.includes('knowledge')) return homeKnowledgeTime
    return type.value.includes('topic') ? homeTopicTime : homeQuestionTime
  }

  async function ask({ page, pageSize }: { page: number; pageSize: number }): Promise<Page<Entry>> {
    const moduleHomeConfigId = id.value
    if (type.value === 'new') {
      const asked = { moduleHomeConfigId, size: pageSize, page }
      return dispatch('getNewMore', page === 1 ? { ...asked, type: 1 } : asked)
    }
    if (type.value === 'layout') {
      const asked = { moduleHomeConfigId, clientType: 2, index: 'moreDatas' as const, size: WHOLE }
      return { items: await dispatch('getHomeLayoutDatas', asked) }
    }
    if (!isKnown.value) return { items: [] }
    const asked = { regionCode: type.value, size: WHOLE, dataRange: rankRange() }
    return { items: await dispatch('getHomeRankMore', asked) }
  }

  // Contents show as soon as they come; their details may still be missing.
  useAside(
    async () => {
      await loadTop()
      if (!home.value.moreLoadLayoutDatasEnding) throw new Error('contents without details')
    },
    {
      of: () =>
        (type.value === 'layout' && !home.value.moreLoadLayoutDatasEnding && isLoaded.value) ||
        undefined,
    },
  )

  watch([isLoading, isLast], () => {
    commit('HOME_SET_MORE_LOAD_END', !isLoading.value && status.value === 'notDatas')
    commit('HOME_SET_MORE_LOAD_MORE_NOT', type.value !== 'new' || isLast.value)
  })

  watch(
    route,
    ({ params }) => {
      const isSame = params.type === type.value && params.id === id.value
      if (isSame && items.value.length) return
      type.value = String(params.type)
      id.value = String(params.id)
      restart()
    },
    { immediate: true },
  )

  return { type, title, isKnown, entries: items, status, isLoading, loadTop, loadMore }
}
