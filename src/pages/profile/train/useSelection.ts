import { type Ref, computed, ref } from 'vue'
import { useBackCloses } from '@/components/view/useBackCloses'
import type { Id } from '@/store/records'

interface Selection<T> {
  /** All that may be ticked. */
  rows: Readonly<Ref<readonly T[]>>
  /** Those in the list, where a search may have left some out. */
  listed?: Readonly<Ref<readonly T[]>>
  /** Rows that are ticked together; any other is ticked by hand. */
  isOffered?: (row: T) => boolean
  /** What a step back does before it ends the choice; false where there is nothing to do. */
  backFirst?: () => boolean
}

/** Rows to tick one by one or all at once, while the list is being edited. */
export function useSelection<T extends { id: Id }>({
  rows,
  listed = rows,
  isOffered = () => true,
  backFirst = () => false,
}: Selection<T>) {
  const isEditStatus = ref(false)
  const chosen = ref(new Set<Id>())
  const checked = computed(() => rows.value.filter(({ id }) => chosen.value.has(id)))
  const offered = computed(() => listed.value.filter(isOffered))
  const isAll = computed(() => offered.value.every(({ id }) => chosen.value.has(id)))

  const clear = () => chosen.value.clear()
  function keep(test: (row: T) => boolean): void {
    chosen.value = new Set(checked.value.filter(test).map(({ id }) => id))
  }
  function toggleEdit(): void {
    isEditStatus.value = !isEditStatus.value
    clear()
  }
  function onChecked({ id }: T): void {
    if (!chosen.value.delete(id)) chosen.value.add(id)
  }
  function onSelectAll(): void {
    if (isAll.value) clear()
    else for (const { id } of offered.value) chosen.value.add(id)
  }
  const isChecked = ({ id }: T) => (isEditStatus.value ? chosen.value.has(id) : undefined)
  useBackCloses(
    () => isEditStatus.value,
    () => backFirst() || toggleEdit(),
  )
  return {
    isEditStatus,
    checked,
    isAll,
    toggleEdit,
    keep,
    onChecked,
    onSelectAll,
    isChecked,
  }
}
