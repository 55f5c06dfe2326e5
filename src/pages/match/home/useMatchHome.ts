/*
 * Keeps three paged lists, of which active picks the one that the returned states and loading
 * methods speak for. The rows are read from store.state.match, and each list asks for more through
 * a dispatch. A tab loads when it is opened and not loaded yet, and a visit that comes anew goes
 * back to the first one.
 */
import { computed, ref } from 'vue'
import { usePages } from '@/components/list/usePages'
import { useAside } from '@/components/status/useAside'
import { onVisit } from '@/components/view/onReturn'
import type { Fields } from '@/commons/network/http'
import { loadTexts } from '@/i18n'
import { store } from '@/store/store'
import type { Page } from '@/store/records'

const PAGE_SIZE = 10

/** The three lists of the home. Their rows stand in the store, where the actions put them. */
export function useMatchHome() {
  const match = store.state.match
  const pagesOf = <T>(
    rows: () => T[],
    ask: (wanted: Fields) => Promise<Page<T>>,
    putBack: (rows: T[]) => void,
  ) =>
    usePages<T>({
      pageSize: PAGE_SIZE,
      async ask(wanted) {
        // Taken before the dispatch, because the store's rows may already be gone when it fails.
        const shown = rows()
        try {
          // Waiting for the texts too keeps a page from being handed over before they are there;
          // the [0] picks the page.
          return (await Promise.all([ask({ ...wanted }), loadTexts()]))[0]
        } catch (failure) {
          // The store gives up what it can't renew; whoever is reading keeps it.
          if (!rows().length) putBack(shown)
          throw failure
        }
      },
      rows,
      fill() {},
    })

  const lists = [
    pagesOf(
      () => match.matchIndexDatas1,
      (wanted) => store.dispatch('matchIndexGetAll', wanted),
      (rows) => store.commit('MATCH_SET_MATCH_INDEX_ALL', rows),
    ),
    pagesOf(
      () => match.matchIndexDatas2,
      (wanted) => store.dispatch('matchIndexGetWorksAndEssence', { ...wanted, isRecommended: 1 }),
      (rows) => store.commit('MATCH_SET_MATCH_INDEX_ESSENCE', rows),
    ),
    pagesOf(
      () => match.matchIndexDatas3,
      (wanted) => store.dispatch('matchIndexGetWorksAndEssence', wanted),
      (rows) => store.commit('MATCH_SET_MATCH_INDEX_WORKS', rows),
    ),
  ] as const

  const active = ref(0)
  const list = computed(() => lists[active.value]!)
  const { load: getBanners } = useAside(() => store.dispatch('matchIndexGetBanner'))

  function bindActive(index: number): void {
    // Has to come first: list is computed from it, and the next line must ask about the new tab.
    active.value = index
    // Another tab's rows are as old as the last look at them.
    if (!list.value.isLoaded.value) void list.value.loadTop()
  }
  bindActive(0)
  onVisit((way) => way === 'anew' && bindActive(0))

  return {
    active,
    bindActive,
    status: computed(() => list.value.status.value),
    isLoading: computed(() => list.value.isLoading.value),
    isLast: computed(() => list.value.isLast.value),
    // The list is looked up at the call, so after a change of tab the shown one grows.
    loadMore: () => list.value.loadMore(),
    loadTop: () => {
      // Not awaited, so the returned promise speaks for the list alone.
      void getBanners()
      return list.value.loadTop()
    },
  }
}
