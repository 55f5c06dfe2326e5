import { onBeforeUnmount, watch } from 'vue'
import { useInFront } from './useInFront'

/** Keeps the phone lit in a browser, as `useAwake` does in the app. It may refuse. */
export function useLitPage(isNeeded: () => boolean): void {
  const isInFront = useInFront()
  const isWanted = () => isInFront.value && isNeeded()
  let light: Promise<WakeLockSentinel | undefined> | undefined
  function keepLit(isLit: boolean): void {
    void light?.then((held) => held?.release())
    light = isLit ? navigator.wakeLock?.request('screen').catch(() => undefined) : undefined
  }
  watch(isWanted, keepLit, { immediate: true, flush: 'sync' })

  /** WebKit only grants it right after a tap, and what is wanted may have come long after the one that opened it. */
  const askAgain = async () => (await light) ?? keepLit(isWanted())
  /** A page that was hidden has let go by itself. */
  const comeBack = () => document.hidden || keepLit(isWanted())
  document.addEventListener('click', askAgain)
  document.addEventListener('visibilitychange', comeBack)
  onBeforeUnmount(() => {
    document.removeEventListener('click', askAgain)
    document.removeEventListener('visibilitychange', comeBack)
    keepLit(false)
  })
}
