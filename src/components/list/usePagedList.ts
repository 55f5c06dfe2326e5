import { ref, shallowRef } from 'vue'
import { toastFailure } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import { latest } from '@/store/latest'
import { type Page, readPage } from '@/store/records'
import type { LoadStatus } from '@/commons/screen/loadStatus'

interface Options<T> {
  pageSize: number
  ask: (wanted: { page: number; pageSize: number }) => Promise<Page<T>>
  /** Told of a failure that the list can't show, because it has items. */
  failed?: (failure: unknown) => unknown
}

const sayFailure = (failure: unknown) =>
  toastFailure(failure, texts.componentsStrings.componentsStatusComponentsLoadError)

/** A list that comes page by page, as `ListScroll` and `StatusComponents` want it. */
export function usePagedList<T>({ pageSize, ask, failed = sayFailure }: Options<T>) {
  const items = shallowRef<T[]>([])
  const status = ref<LoadStatus>('loading')
  const isLoading = ref(false)
  const isLast = ref(false)
  let page = 1

  async function load(wanted: number): Promise<void> {
    const isWanted = latest(items)
    isLoading.value = true
    if (!items.value.length) status.value = 'loading'
    try {
      const asked = { page: wanted, pageSize }
      const { items: more, isLast: isEnd } = readPage(await ask(asked), asked)
      if (!isWanted()) return
      page = wanted
      isLast.value = isEnd
      status.value = 'notDatas'
      items.value = wanted === 1 ? more : [...items.value, ...more]
    } catch (failure) {
      if (!isWanted()) return
      status.value = 'loadError'
      if (items.value.length) failed(failure)
    } finally {
      if (isWanted()) isLoading.value = false
    }
  }

  return {
    items,
    status,
    isLoading,
    isLast,
    loadTop: () => load(1),
    loadMore: () => load(page + 1),
    /** For another question: nothing of the former answer stays. */
    restart(): void {
      items.value = []
      isLast.value = false
      void load(1)
    },
  }
}
