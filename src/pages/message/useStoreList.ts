import { ref } from 'vue'
import { toastFailure } from '@/commons/screen/feedback'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import { loadTexts, texts } from '@/i18n'
import { latest } from '@/store/latest'
import { type Page, readPage } from '@/store/records'

interface Options<T> {
  ask: (wanted: { page: number; pageSize: number }) => Promise<Page<T>>
  /** The rows that the store holds. */
  rows: () => T[]
  /** Hands rows to the store, in place of those it has or behind them. */
  fill: (init: boolean, rows: T[]) => void
  end: (isLast: boolean) => void
}

const PAGE = 10

/** Loads a list page by page whose rows are kept in the store. */
export function useStoreList<T>({ ask, rows, fill, end }: Options<T>) {
  const status = ref<LoadStatus>('loading')
  /** There has been an answer; the list may be empty. */
  const isLoaded = ref(false)
  const isLoading = ref(false)
  const own = {}

  async function load(init: boolean, page: number, pageSize: number): Promise<void> {
    const isWanted = latest(own)
    isLoading.value = true
    if (!isLoaded.value) status.value = 'loading'
    try {
      // Rows are written in words that may arrive after them.
      const [reply] = await Promise.all([ask({ page, pageSize }), loadTexts()])
      if (!isWanted()) return
      const { items, isLast } = readPage(reply, { page, pageSize })
      fill(init, items)
      end(isLast)
      status.value = 'notDatas'
      isLoaded.value = true
    } catch (failure) {
      if (!isWanted()) return
      status.value = 'loadError'
      if (isLoaded.value) await toastFailure(failure, texts.homeStrings.homeLoadError)
    } finally {
      if (isWanted()) isLoading.value = false
    }
  }

  const pagesShown = () => Math.ceil(rows().length / PAGE)

  return {
    status,
    isLoaded,
    isLoading,
    loadTop: () => load(true, 1, PAGE),
    loadMore: () => load(false, pagesShown() + 1, PAGE),
    /** Brings what is shown up to date, without taking the member from their place in it. */
    refresh: () => load(true, 1, Math.max(pagesShown(), 1) * PAGE),
  }
}
