import { computed, ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { usePagedList } from '@/components/list/usePagedList'
import { useAside } from '@/components/status/useAside'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { texts } from '@/i18n'
import type { HomeNewsItem } from '@/store/home/types'
import { store } from '@/store/store'

/** The news of the organisation, or of the business home, that the route names. */
export function useNews(isBusiness: boolean) {
  const { currentRoute } = useRouter()
  const route = useOwnRoute()
  const { answer: categories } = useAside(() => store.dispatch('getNewsCategory'))
  const active = ref(0)
  let owner = ''
  const { items, status, isLoading, isLast, loadTop, loadMore, restart } =
    usePagedList<HomeNewsItem>({
      pageSize: 20,
      ask: (wanted) =>
        store.dispatch('getNewsList', {
          ...wanted,
          bool: isBusiness || String(route.value.query.bool ?? ''),
          id: owner,
          activeId: categories.value?.[active.value - 1]?.id ?? '',
        }),
    })

  /** Other screens use the store's list too; back here, this one's is shown again. */
  function show() {
    // A reply may come after the member has gone on to other news.
    if (route.value === currentRoute.value) store.commit('SET_NEWS_LIST', items.value)
  }
  watch(items, show, { flush: 'sync' })

  function startOver() {
    store.commit('CLE_SET_NEWS_LIST')
    restart()
  }

  function bindActive(index: number) {
    if (index === active.value) return
    active.value = index
    startOver()
  }

  watch(
    route,
    ({ params }) => {
      if (params.id === owner && items.value.length) return show()
      owner = String(params.id)
      startOver()
    },
    { immediate: true },
  )

  return {
    tabItem: computed(() =>
      categories.value?.length
        ? [texts.newsStrings.all, ...categories.value.map(({ name }) => name)]
        : [],
    ),
    active,
    bindActive,
    newsList: computed(() => store.state.news.newsList),
    loadTop,
    loadMore,
    loading: isLoading,
    newsListMore: isLast,
    statusLoad: status,
  }
}
