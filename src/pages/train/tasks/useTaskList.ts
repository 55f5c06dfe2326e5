import { computed, watch } from 'vue'
import { useRoute } from 'vue-router'
import { useAside } from '@/components/status/useAside'
import { onReturn } from '@/components/view/onReturn'
import { usePagedList } from '@/components/list/usePagedList'
import { type Id, type Listed, allPages, listOf } from '@/store/records'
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
    ask: () => allPages((wanted) => ask({ classId, ...wanted })),
  })
  void list.loadTop()
  onReturn(list.loadTop)
  return { classId, data, list }
}

/**
 * What the objects of a list's rows say of themselves. It comes after the rows: undefined is unknown, null is
 * none.
 */
export function useBriefs<B extends { id: Id }>(
  rows: () => readonly { businessId: Id }[],
  read: (ids: string) => Promise<B[]>,
) {
  const ids = computed(() =>
    [...new Set(rows().map(({ businessId }) => encodeURIComponent(businessId)))].join(','),
  )
  let asked = ''
  const { answer, load } = useAside(
    async () => {
      asked = ids.value
      return new Map(listOf(await read(asked)).map((one) => [String(one.id), one]))
    },
    { of: () => ids.value || undefined },
  )
  // The same rows, asked for anew.
  watch(rows, () => ids.value === asked && load())
  return ({ businessId }: { businessId: Id }): B | null | undefined =>
    answer.value === undefined ? undefined : (answer.value?.get(String(businessId)) ?? null)
}
