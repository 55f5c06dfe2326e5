import { computed, ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { toastFailure } from '@/commons/feedback'
import type { LoadStatus } from '@/components/loadStatus'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { texts } from '@/i18n'
import type { HomeNewsItem } from '@/store/home/types'
import type { NewsCategory } from '@/store/news/actions'
import { store } from '@/store/store'

const PAGE = 20

/** The news of the organisation, or of the business home, that the route names. */
export function useNews(isBusiness: boolean) {
  const { currentRoute } = useRouter()
  const route = useOwnRoute()
  const categories = ref<NewsCategory[]>([])
  const active = ref(0)
  const loading = ref(false)
  const newsListMore = ref(false)
  const statusLoad = ref<LoadStatus>('loading')
  /** Other screens use the store's list too; back here, this one's is shown again. */
  let own: HomeNewsItem[] = []
  let owner = ''
  let page = 1
  let asked = 0

  function show(list: HomeNewsItem[]) {
    own = list
    // A reply may come after the member has gone on to other news.
    if (route.value === currentRoute.value) store.commit('SET_NEWS_LIST', list)
  }

  async function load(wanted: number): Promise<void> {
    const mine = ++asked
    loading.value = true
    if (!own.length) statusLoad.value = 'loading'
    try {
      const { items = [], recordCount = Infinity } = await store.dispatch('getNewsList', {
        bool: isBusiness || String(route.value.query.bool ?? ''),
        page: wanted,
        pageSize: PAGE,
        id: owner,
        activeId: categories.value[active.value - 1]?.id ?? '',
      })
      if (mine !== asked) return
      page = wanted
      newsListMore.value = items.length < PAGE || wanted * PAGE >= recordCount
      statusLoad.value = 'notDatas'
      show(wanted === 1 ? items : [...own, ...items])
    } catch (failure) {
      if (mine !== asked) return
      statusLoad.value = 'loadError'
      if (own.length)
        void toastFailure(failure, texts.componentsStrings.componentsStatusComponentsLoadError)
    } finally {
      if (mine === asked) loading.value = false
    }
  }

  function startOver() {
    own = []
    store.commit('CLE_SET_NEWS_LIST')
    void load(1)
  }

  function bindActive(index: number) {
    if (index === active.value) return
    active.value = index
    startOver()
  }

  watch(
    route,
    ({ params }) => {
      if (params.id === owner && own.length) return show(own)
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
    loadTop: () => load(1),
    loadMore: () => load(page + 1),
    loading,
    newsListMore,
    statusLoad,
  }
}
