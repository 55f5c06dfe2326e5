import { onBeforeUnmount } from 'vue'

const LONGEST_WAIT = 24 * 3_600_000
const RETRY = 5000
/** Not all members ask at the same moment. */
const SPREAD = 1500
const LONG_SPREAD = 60_000

/** Whoever waits on a screen for something to open, or to end, sees it: `ring` asks anew once that is due. */
export function useAlarm(ring: () => unknown) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const stop = () => clearTimeout(timer)
  onBeforeUnmount(stop)

  return {
    /** After a failure, when what the screen shows may be out of date. */
    again() {
      stop()
      timer = setTimeout(ring, RETRY * (1 + Math.random()))
    },
    /** Where the screen has seen by itself what is due, and asks only to be sure. */
    later() {
      stop()
      timer = setTimeout(ring, LONG_SPREAD * Math.random())
    },
    /** At the next of these times. `now` is the server's. */
    set(times: (number | null | undefined)[], now: number) {
      stop()
      const waits = times
        .map((time) => (time ?? 0) - now)
        .filter((wait) => wait > 0 && wait < LONGEST_WAIT)
      if (waits.length) timer = setTimeout(ring, Math.min(...waits) + 500 + Math.random() * SPREAD)
    },
  }
}
