import { ref } from 'vue'
import { usePagedList } from '@/components/list/usePagedList'
import { onVisit } from '@/components/view/onReturn'
import type { Wanted } from '@/components/list/usePages'
import type { ClassStudentRecord } from '@/store/profile/trainTypes'
import type { Page } from '@/store/records'

/** Trainees that can be looked for by name: `typed` stands in the field, `onSearch` asks for it. */
export function useNameList(
  ask: (wanted: Wanted & { fullName: string | undefined }) => Promise<Page<ClassStudentRecord>>,
) {
  const typed = ref('')
  const fullName = ref('')
  const list = usePagedList<ClassStudentRecord>({
    pageSize: 20,
    ask: (wanted) => ask({ ...wanted, fullName: fullName.value || undefined }),
  })
  void list.loadTop()
  onVisit((way) => void (way === 'anew' && leaveSearch()))

  function onSearch(name: string): void {
    if (!name && !fullName.value) return
    fullName.value = name
    list.restart()
  }
  /** Back to everybody. Returns whether there was anything in the field. */
  function leaveSearch(): boolean {
    const wasTyped = Boolean(typed.value)
    typed.value = ''
    if (fullName.value) onSearch('')
    return wasTyped
  }
  return { typed, fullName, list, onSearch, leaveSearch }
}
