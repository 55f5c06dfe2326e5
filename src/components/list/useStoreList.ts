import { type Ref, computed } from 'vue'
import { type Counting, usePages } from './usePages'
import { loadTexts } from '@/i18n'

interface Options<T> extends Counting<T> {
  /** A page of low rows must not fit on the screen: nothing would tell that more follow. */
  pageSize?: number
  /** The rows that the store holds. */
  rows: () => readonly T[]
  /** Hands the store all rows that it shall hold. */
  fill: (all: T[]) => void
  end: (isLast: boolean) => void
}

/** Loads a list page by page whose rows are kept in the store. */
export function useStoreList<T>({
  pageSize = 10,
  ask,
  countsByStart,
  keyOf,
  hasLeft,
  rows,
  fill,
  end,
}: Options<T>) {
  const pages = usePages<T>({
    pageSize,
    // Rows are written in words that may arrive after them.
    ask: async (...wanted) => (await Promise.all([ask(...wanted), loadTexts()]))[0],
    countsByStart,
    keyOf,
    hasLeft,
    rows,
    fill(more, isFirst) {
      fill(isFirst ? more : [...rows(), ...more])
      end(pages.isLast.value)
    },
  })
  const items = computed(rows) as unknown as Readonly<Ref<T[]>>
  return { items, ...pages }
}
