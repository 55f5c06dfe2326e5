/*
 * Looks up the post of one trainee. The member id serves both as the argument of the request and
 * as the key the lookup hangs on, and the first record of the answer gives the text.
 */
import { computed } from 'vue'
import { useAside } from '@/components/status/useAside'
import type { ClassStudentRecord } from '@/store/profile/trainTypes'
import { type Listed, listOf } from '@/store/records'
import { store } from '@/store/store'

interface Position {
  majoyPosition?: { name?: string; job?: { name?: string } | null } | null
}

/** The post of a trainee; nothing while it isn't known. */
export function usePosition(student: () => ClassStudentRecord | undefined) {
  const memberId = () => student()?.memberId ?? student()?.member?.id
  const { answer } = useAside(
    () => store.dispatch('getPosition', { memberIds: memberId() }) as Promise<Listed<Position>>,
    { of: memberId },
  )
  return computed(() => {
    // The job's name goes before the position's own; with neither, or without a record, the text
    // is empty.
    const own = listOf(answer.value)[0]?.majoyPosition
    return own?.job?.name ?? own?.name ?? ''
  })
}
