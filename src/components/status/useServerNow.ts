import { type ComputedRef, computed } from 'vue'
import { useNow } from '@/commons/screen/useNow'
import { store } from '@/store/store'
import { useAside } from './useAside'

/** The time second by second by the server's clock: a phone's own may be minutes off. Undefined until it is known. */
export function useServerNow(): ComputedRef<number | undefined> {
  const now = useNow()
  const { answer: ahead } = useAside(
    async () => (await store.dispatch('messageServiceTime')) - Date.now(),
  )
  return computed(() => (typeof ahead.value === 'number' ? now.value + ahead.value : undefined))
}

/** The same where nobody can wait for it: until it is known, the phone's own clock has to do. */
export function useTimeNow(): ComputedRef<number> {
  const now = useNow()
  const known = useServerNow()
  return computed(() => known.value ?? now.value)
}
