import { ref } from 'vue'
import type { ClassStudentRecord } from '@/store/profile/trainTypes'
import { type Listed, listOf } from '@/store/records'
import { store } from '@/store/store'

interface Position {
  majoyPosition?: { name?: string; job?: { name?: string } | null } | null
}

/** The post of a trainee; nothing while it isn't known. */
export function usePosition(student: ClassStudentRecord | undefined) {
  const position = ref('')
  const memberId = student?.memberId ?? student?.member?.id
  if (memberId)
    store.dispatch('getPosition', { memberIds: memberId }).then(
      (reply) => {
        const own = listOf(reply as Listed<Position>)[0]?.majoyPosition
        position.value = own?.job?.name ?? own?.name ?? ''
      },
      () => {},
    )
  return position
}
