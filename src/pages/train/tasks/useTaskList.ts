import { useRoute } from 'vue-router'
import { useAside } from '@/components/status/useAside'
import { onReturn } from '@/components/view/onReturn'
import { useDetails } from '@/components/list/useDetails'
import { usePagedList } from '@/components/list/usePagedList'
import { allPages } from '@/store/allPages'
import { type Id, type Listed, listOf, sameId } from '@/store/records'
import { useClass } from '../class/useClass'

type Wanted = { page: number; pageSize: number }

/** A list of the class that the route names, whole, and the class itself. */
export function useTaskList<T extends { id: Id }>(
  ask: (wanted: Wanted & { classId: string }) => Promise<Listed<T>>,
) {
  const classId = String(useRoute().params.id)
  const { data, load } = useClass(() => classId)
  // Whether it is closed decides what the rows open.
  useAside(load, { afterBack: true })
  const list = usePagedList<T>({
    pageSize: Infinity,
    // A section and an activity may share their id, and even what they open.
    ask: () => allPages((wanted) => ask({ classId, ...wanted }), { keyOf: JSON.stringify }),
  })
  void list.loadTop()
  onReturn(list.loadTop)
  return { classId, data, list }
}

/** What the objects of a list's rows say of themselves. */
export const useBriefs = <B extends { id: Id }>(
  rows: () => readonly { businessId: Id }[],
  read: (ids: string) => Promise<B[]>,
) =>
  useDetails(
    rows,
    ({ businessId }) => String(businessId ?? ''),
    async (ids) => {
      const briefs = listOf(await read(ids.map(encodeURIComponent).join()))
      return ids.map((id) => briefs.find((one) => sameId(one.id, id)))
    },
  )
