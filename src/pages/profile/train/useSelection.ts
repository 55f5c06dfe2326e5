import { type Ref, computed, ref } from 'vue'
import type { Id } from '@/store/records'

/** Rows to tick one by one or all at once, while the list is being edited. */
export function useSelection<T extends { id: Id }>(rows: Readonly<Ref<readonly T[]>>) {
  const isEditStatus = ref(false)
  const chosen = ref(new Set<Id>())
  const checked = computed(() => rows.value.filter(({ id }) => chosen.value.has(id)))
  const isAll = computed(() => checked.value.length === rows.value.length)

  function toggleEdit(): void {
    isEditStatus.value = !isEditStatus.value
    chosen.value.clear()
  }
  function onChecked({ id }: T): void {
    if (!chosen.value.delete(id)) chosen.value.add(id)
  }
  function onSelectAll(): void {
    chosen.value = new Set(isAll.value ? [] : rows.value.map(({ id }) => id))
  }
  const isChecked = ({ id }: T) => (isEditStatus.value ? chosen.value.has(id) : undefined)
  return { isEditStatus, checked, isAll, toggleEdit, onChecked, onSelectAll, isChecked }
}
