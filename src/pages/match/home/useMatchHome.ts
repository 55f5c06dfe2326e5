import { computed, ref } from 'vue'
import { usePages } from '@/components/list/usePages'
import type { Fields } from '@/commons/network/http'
import { toastFailure } from '@/commons/screen/feedback'
import { loadTexts, texts } from '@/i18n'
import { store } from '@/store/store'
import type { Page } from '@/store/records'

const PAGE_SIZE = 10

/** The three lists of the home. Their rows stand in the store, where the actions put them. */
export function useMatchHome() {
  const match = store.state.match
  const pagesOf = <T>(rows: () => T[], ask: (wanted: Fields) => Promise<Page<T>>) =>
    usePages<T>({
      pageSize: PAGE_SIZE,
      ask: async (wanted) => (await Promise.all([ask({ ...wanted }), loadTexts()]))[0],
      rows,
      fill() {},
      failed: (failure) =>
        toastFailure(failure, texts.componentsStrings.componentsStatusComponentsLoadError),
    })

  const lists = [
    pagesOf(
      () => match.matchIndexDatas1,
      (wanted) => store.dispatch('matchIndexGetAll', wanted),
    ),
    pagesOf(
      () => match.matchIndexDatas2,
      (wanted) => store.dispatch('matchIndexGetWorksAndEssence', { ...wanted, isRecommended: 1 }),
    ),
    pagesOf(
      () => match.matchIndexDatas3,
      (wanted) => store.dispatch('matchIndexGetWorksAndEssence', wanted),
    ),
  ] as const

  const active = ref(0)
  const list = computed(() => lists[active.value]!)
  const getBanners = () => void store.dispatch('matchIndexGetBanner').catch(() => {})

  function bindActive(index: number): void {
    active.value = index
    // Another tab's rows are as old as the last look at them.
    if (!list.value.isLoaded.value) void list.value.loadTop()
  }
  getBanners()
  bindActive(0)

  return {
    active,
    bindActive,
    status: computed(() => list.value.status.value),
    isLoading: computed(() => list.value.isLoading.value),
    isLast: computed(() => list.value.isLast.value),
    loadMore: () => list.value.loadMore(),
    loadTop: () => {
      getBanners()
      return list.value.loadTop()
    },
  }
}
