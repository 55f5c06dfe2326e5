/*
 * Keeps one timer going: `wait` sets it, `askOnce` asks and comes back to `wait` once that request
 * has settled, and a change of either condition starts afresh.
 */
import { onScopeDispose, watch } from 'vue'
import { pauseAfter } from '@/commons/keeping/pauses'
import { useInFront } from '@/components/view/useInFront'

/** Asks after growing pauses while something `isPending`, as long as the member looks at the screen. */
export function useAskingAgain(
  isPending: () => boolean,
  ask: () => Promise<unknown>,
  { first = 3000, longest = 60_000 } = {},
): void {
  const isInFront = useInFront()
  let timer: ReturnType<typeof setTimeout> | undefined
  let tries = 0

  function wait(): void {
    clearTimeout(timer)
    if (isPending() && isInFront.value)
      timer = setTimeout(askOnce, pauseAfter(tries++, { first, longest }))
  }
  function askOnce(): void {
    if (document.hidden) return wait()
    // Without the catch, a failed request would skip `wait` and end the asking.
    void ask()
      .catch(() => {})
      .then(wait)
  }
  watch(
    [isPending, isInFront],
    () => {
      // The pauses begin again from `first`.
      tries = 0
      wait()
    },
    { immediate: true },
  )
  onScopeDispose(() => clearTimeout(timer))
}
