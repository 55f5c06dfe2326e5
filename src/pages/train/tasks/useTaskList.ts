import { useRoute } from 'vue-router'
import { onReturn } from '@/components/view/onReturn'
import { usePagedList } from '@/components/list/usePagedList'
import { type Listed, listOf } from '@/store/records'
import { useClass } from '../class/useClass'

/** A list of the class that the route names, and the class itself. All of it comes in one answer. */
export function useTaskList<T>(ask: (classId: string) => Promise<Listed<T>>) {
  const classId = String(useRoute().params.id)
  const { data, load } = useClass(() => classId)
  const list = usePagedList<T>({
    pageSize: Infinity,
    // Whether the class is closed decides what its rows open.
    ask: async () => (await Promise.all([ask(classId), load()]))[0],
  })
  void list.loadTop()
  onReturn(list.loadTop)
  return { classId, data, list }
}

/** Adds to each row what its object's own record says; without an answer the rows stand alone. */
export async function joined<T extends { businessId: string | number }, B extends { id: unknown }>(
  rows: T[],
  read: (ids: string) => Promise<B[]>,
): Promise<(T & { brief?: B | undefined })[]> {
  const ids = [...new Set(rows.map(({ businessId }) => encodeURIComponent(businessId)))].join(',')
  const found = listOf(ids ? await read(ids).catch(() => []) : [])
  const briefs = new Map(found.map((one) => [String(one.id), one]))
  return rows.map((row) => ({ ...row, brief: briefs.get(String(row.businessId)) }))
}
