import { toastFailure } from '@/commons/screen/feedback'
import { type Wanted, usePages } from '@/components/list/usePages'
import { loadTexts, texts } from '@/i18n'
import type { Listed } from '@/store/records'

interface Options<T> {
  ask: (wanted: Wanted) => Promise<Listed<T>>
  /** The rows that the store holds. */
  rows: () => readonly T[]
  /** Hands rows to the store, in place of those it has or behind them. */
  fill: (init: boolean, rows: T[]) => void
  end: (isLast: boolean) => void
}

/** Loads a list page by page whose rows are kept in the store. */
export function useStoreList<T>({ ask, rows, fill, end }: Options<T>) {
  const pages = usePages<T>({
    pageSize: 10,
    // Rows are written in words that may arrive after them.
    ask: async (wanted) => (await Promise.all([ask(wanted), loadTexts()]))[0],
    rows,
    fill(more, isFirst) {
      fill(isFirst, more)
      end(pages.isLast.value)
    },
    failed: (failure) => toastFailure(failure, texts.homeStrings.homeLoadError),
  })
  return pages
}
