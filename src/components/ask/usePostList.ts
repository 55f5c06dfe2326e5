import { onActivated, onBeforeUnmount, reactive, shallowRef } from 'vue'
import { type Row, keepList } from '@/store/ask/lists'
import type { AskListName } from '@/store/ask/state'
import { store } from '@/store/store'
import { afterWriting } from './afterWriting'
import { type Counting, usePages } from '../list/usePages'

interface Options<T> extends Counting<T> {
  /** Where the store has the list of whichever screen is in front. */
  name: AskListName
  pageSize?: number
}

/**
 * Posts or discussions that come by pages. Each screen has rows of its own, which follow what is done to
 * them anywhere, also while another screen is in front.
 */
export function usePostList<T extends Row>({ name, pageSize = 10, ...counting }: Options<T>) {
  const rows = reactive<T[]>([]) as T[]
  const pages = usePages<T>({
    ...counting,
    pageSize,
    // A post and a discussion may have the same id.
    keyOf: (row) =>
      'id' in row && row.id && `${'businessType' in row ? row.businessType : ''} ${row.id}`,
    rows: () => rows,
    fill: (more, isFirst) =>
      rows.splice(isFirst ? 0 : rows.length, isFirst ? rows.length : 0, ...more),
  })

  const end = keepList({
    rows: () => rows,
    remove(row) {
      rows.splice(rows.indexOf(row as T), 1)
      pages.removed()
    },
  })
  onBeforeUnmount(end)

  afterWriting(pages.refresh)

  const show = () => store.commit('SHOW_ASK_LIST', { name, rows })
  show()
  onActivated(show)

  return { items: shallowRef(rows), ...pages }
}
