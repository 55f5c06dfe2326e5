import { type Ref, computed, ref } from 'vue'
import { useBackCloses } from '@/components/view/useBackCloses'
import type { Id } from '@/store/records'

interface Selection<T> {
  rows: Readonly<Ref<readonly T[]>>
  /** Rows that are ticked together; any other is ticked by hand. */
  isOffered?: (row: T) => boolean
}

/** Rows to tick one by one or all at once, while the list is being edited. */
export function useSelection<T extends { id: Id }>({ rows, isOffered = () => true }: Selection<T>) {
  const isEditStatus = ref(false)
  const chosen = ref(new Set<Id>())
  const checked = computed(() => rows.value.filter(({ id }) => chosen.value.has(id)))
  const offered = computed(() => rows.value.filter(isOffered))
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
    chosen.value = new Set(isAll.value ? [] : offered.value.map(({ id }) => id))
  }
  const isChecked = ({ id }: T) => (isEditStatus.value ? chosen.value.has(id) : undefined)
  useBackCloses(() => isEditStatus.value, toggleEdit)
  return {
    isEditStatus,
    checked,
    isAll,
    toggleEdit,
    clear,
    keep,
    onChecked,
    onSelectAll,
    isChecked,
  }
}
