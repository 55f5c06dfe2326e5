import { reactive, watch } from 'vue'
import { usePagedList } from '@/components/list/usePagedList'
import { onReturn } from '@/components/view/onReturn'
import type { Discussed } from '@/components/comment/replyRoute'
import { pageOfRows } from '@/store/records'
import { store } from '@/store/store'

const PAGE_SIZE = 10

/** The comments on a competition or on an entry, which its screen keeps for itself. */
export function useDiscussion(discussed: () => Discussed | undefined) {
  const list = usePagedList({
    pageSize: PAGE_SIZE,
    async ask(wanted) {
      const { businessId, businessType, ext = 0 } = discussed()!
      const params = { businessId, businessType, ext, ...wanted }
      const page = await store.dispatch('getMatchCommonList', params)
      // A praise changes the comment itself.
      return pageOfRows(page, (comment) => reactive(comment))
    },
  })
  watch(
    () => discussed()?.businessId,
    (id) => id !== undefined && list.restart(),
    { immediate: true },
  )
  // What was written or deleted meanwhile.
  onReturn(() => discussed() && list.refresh())
  return list
}
