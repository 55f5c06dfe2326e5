import { onScopeDispose, watch } from 'vue'
import { pauseAfter } from '@/commons/keeping/pauses'
import { useInFront } from '@/components/view/useInFront'

const PAUSES = { first: 3000, longest: 60_000 }

/** Asks after growing pauses while the server `isAtIt`, as long as the member looks at the screen. */
export function useAskingAgain(isAtIt: () => boolean, ask: () => Promise<unknown>): void {
  const isInFront = useInFront()
  let timer: ReturnType<typeof setTimeout> | undefined
  let tries = 0

  function wait(): void {
    clearTimeout(timer)
    if (isAtIt() && isInFront.value) timer = setTimeout(askOnce, pauseAfter(tries++, PAUSES))
  }
  function askOnce(): void {
    if (document.hidden) return wait()
    void ask()
      .catch(() => {})
      .then(wait)
  }
  watch(
    [isAtIt, isInFront],
    () => {
      tries = 0
      wait()
    },
    { immediate: true },
  )
  onScopeDispose(() => clearTimeout(timer))
}
