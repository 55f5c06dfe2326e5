import { pauseAfter } from '@/commons/keeping/pauses'

const PAUSES = { first: 2000, longest: 60_000 }
/** Whoever has been back for so long begins with short pauses again. */
const STEADY = 30_000

/** Tries `again` after growing pauses, and not all viewers of a session at the same moment. */
export function useReturn(again: () => unknown) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let tries = 0
  let arrivedAt = Infinity

  const stop = () => clearTimeout(timer)
  function now(): void {
    stop()
    void again()
  }

  return {
    stop,
    now,
    soon(): void {
      stop()
      if (Date.now() - arrivedAt > STEADY) tries = 0
      arrivedAt = Infinity
      const pause = pauseAfter(tries++, PAUSES)
      timer = setTimeout(now, pause)
    },
    arrived(): void {
      stop()
      arrivedAt = Date.now()
    },
  }
}
