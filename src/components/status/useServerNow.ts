import { type ComputedRef, computed } from 'vue'
import { useNow } from '@/commons/screen/useNow'
import { store } from '@/store/store'
import { useAside } from './useAside'

/**
 * The time second by second by the server's clock: a phone's own may be minutes off. Until it is known, that one has
 * to do.
 */
export function useServerNow(): ComputedRef<number> {
  const now = useNow()
  const known = useSureServerNow()
  return computed(() => known.value ?? now.value)
}

/** The same for what can wait: undefined until it is known. */
export function useSureServerNow(): ComputedRef<number | undefined> {
  const now = useNow()
  const { answer: ahead } = useAside(
    async () => (await store.dispatch('messageServiceTime')) - Date.now(),
  )
  return computed(() => (typeof ahead.value === 'number' ? now.value + ahead.value : undefined))
}
