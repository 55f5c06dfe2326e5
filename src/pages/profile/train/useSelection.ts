import { type Ref, computed, ref, shallowReactive } from 'vue'
import { useBackCloses } from '@/components/view/useBackCloses'
import type { Id } from '@/store/records'

interface Selection<T> {
  rows: Readonly<Ref<readonly T[]>>
  /** Rows that are ticked together; any other is ticked by hand. */
  isOffered?: (row: T) => boolean
  /** What a step back does before it ends the choice; false where there is nothing to do. */
  backFirst?: () => boolean
  /** Whether the rows are only those whom a search found. */
  isSearched?: () => boolean
}

/** Rows to tick one by one or all at once, while the list is being edited. */
export function useSelection<T extends { id: Id }>({
  rows,
  isOffered = () => true,
  backFirst = () => false,
  isSearched = () => false,
}: Selection<T>) {
  const isEditStatus = ref(false)
  /** As they were when they were ticked: a search may have taken them from the list since. */
  const chosen = shallowReactive(new Map<Id, T>())
  const checked = computed(() => [...chosen.values()])
  const offered = computed(() => rows.value.filter(isOffered))
  const isChosen = ({ id }: T) => chosen.has(id)
  const isAll = computed(() => rows.value.some(isChosen) && offered.value.every(isChosen))

  function keep(test: (row: T) => boolean): void {
    for (const row of checked.value) if (!test(row)) chosen.delete(row.id)
  }
  function toggleEdit(): void {
    isEditStatus.value = !isEditStatus.value
    chosen.clear()
  }
  function onChecked(row: T): void {
    if (!chosen.delete(row.id)) chosen.set(row.id, row)
  }
  /** Those whom a search found before stay as they are. */
  function onSelectAll(): void {
    if (!isAll.value) for (const row of offered.value) chosen.set(row.id, row)
    else if (isSearched()) for (const { id } of rows.value) chosen.delete(id)
    else chosen.clear()
  }
  const isChecked = (row: T) => (isEditStatus.value ? isChosen(row) : undefined)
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
