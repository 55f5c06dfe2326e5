/** Longest time without a sign of life, in ms, that surely was no sleep of the device. */
const AWAKE = 5000

/**
 * Real time that a medium played. Clocks run on while a device sleeps, and a hidden page hears of its
 * player but seldom: longer silences count as far as the medium has moved on, at half speed at least.
 */
export function playClock() {
  let counted = 0
  let last: number | undefined
  let place = 0

  function count(most = AWAKE): void {
    if (last === undefined) return
    const lapse = Math.min(performance.now() - last, most)
    counted += lapse
    last += lapse
  }

  return {
    start(): void {
      last ??= performance.now()
    },
    pause(): void {
      count()
      last = undefined
    },
    /** The medium tells where it is, in seconds. */
    moved(to: number): void {
      count(1000 + Math.abs(to - place) * 2000)
      if (last !== undefined) last = performance.now()
      place = to
    },
    hasSeconds(): boolean {
      count()
      return counted >= 1000
    },
    /** Whole seconds since the last call. */
    take(): number {
      count()
      const seconds = Math.floor(counted / 1000)
      counted -= seconds * 1000
      return seconds
    },
  }
}
