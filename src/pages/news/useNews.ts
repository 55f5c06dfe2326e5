import { computed, ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { usePagedList } from '@/components/list/usePagedList'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { texts } from '@/i18n'
import type { HomeNewsItem } from '@/store/home/types'
import type { NewsCategory } from '@/store/news/actions'
import { store } from '@/store/store'

/** The news of the organisation, or of the business home, that the route names. */
export function useNews(isBusiness: boolean) {
  const { currentRoute } = useRouter()
  const route = useOwnRoute()
  const categories = ref<NewsCategory[]>([])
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
          activeId: categories.value[active.value - 1]?.id ?? '',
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

  // Without its categories the list is still good to read.
  store.dispatch('getNewsCategory').then(
    (list) => (categories.value = list),
    () => {},
  )

  return {
    tabItem: computed(() =>
      categories.value.length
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
