import { shallowRef } from 'vue'
import { toastLoadFailure } from '@/commons/screen/feedback'
import { newRows } from '@/store/records'
import { type Counting, usePages } from './usePages'

interface Options<T> extends Counting<T> {
  pageSize: number
  /** Told of a failure that the list can't show, because it has items. */
  failed?: (failure: unknown) => unknown
}

/** A list that comes page by page, as `ListScroll` and `StatusComponents` want it. */
export function usePagedList<T>({ failed = toastLoadFailure, ...counting }: Options<T>) {
  const items = shallowRef<T[]>([])
  const pages = usePages<T>({
    ...counting,
    rows: () => items.value,
    fill: (rows, isFirst) => (items.value = isFirst ? rows : [...items.value, ...rows]),
    failed: (failure) => items.value.length && failed(failure),
  })
  return {
    items,
    keyOf: counting.keyOf,
    ...pages,
    /** Takes away a row that the server has deleted, also where it has come anew since the member chose it. */
    remove(row: T): void {
      items.value = newRows([row], items.value, counting.keyOf)
      pages.removed()
    },
  }
}
