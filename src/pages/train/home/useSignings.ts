import { computed, watch } from 'vue'
import type { useAside } from '@/components/status/useAside'
import { useServerNow } from '@/components/status/useServerNow'
import { type Id, listOf } from '@/store/records'
import { store } from '@/store/store'
import type { ClassSign } from '@/store/train/types'

/** Not the whole class asks at the same moment, in ms. */
const SPREAD = 3000
/** So long after each change the server is asked: it may be late itself. */
const TRIES = [500, 10_000, 30_000]

type Part = <T>(ask: () => Promise<T>) => ReturnType<typeof useAside<T>>

/** The sign-in of a class that runs now, and the next one: they come and go before one's eyes. */
export function useSignings(classId: Id, part: Part) {
  const { dispatch } = store
  const { answer: signing, load: readRunning } = part<ClassSign | undefined>(
    async () => listOf(await dispatch('getProcessingSign', classId))[0],
  )
  const { answer: soonSign, load: readSoon } = part<ClassSign | undefined>(
    async () => listOf(await dispatch('getSoonSign', classId))[0],
  )

  const serverNow = useServerNow()
  const spread = Math.random() * SPREAD
  const due = computed(() => {
    const next = signing.value ? signing.value.endTime : soonSign.value?.startTime
    const late = serverNow.value - (next ?? Infinity) - spread
    return TRIES.filter((after) => late >= after).length
  })
  watch(due, (tries, before) => {
    if (tries > before) void Promise.all([readRunning(), readSoon()])
  })

  return { signing, soonSign, serverNow }
}
