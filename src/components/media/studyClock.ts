/** In sight, a page is given the word every second: a longer silence, in ms, was sleep or a standstill. */
const AWAKE = 6000

/**
 * Real time that a member spent on something. Clocks run on while a device sleeps, so only the time between
 * two signs of life counts. A hidden page has few of them: `unseen` is the longest silence, in ms, that is
 * believed there. What a medium has moved on meanwhile counts in any case, at half speed at least.
 */
export function studyClock({ unseen = AWAKE } = {}) {
  let counted = 0
  let taken = 0
  let last: number | undefined
  /** Where the medium was when it last said so. */
  let place: number | undefined
  /** At some time since the last sign of life. */
  let wasHidden = false

  const isHidden = () => document.visibilityState === 'hidden'

  function count(most = wasHidden ? unseen : AWAKE): void {
    if (last === undefined) return
    const now = performance.now()
    const lapse = Math.min(now - last, most)
    counted += lapse
    // What a hidden medium did in the rest of the silence, it tells with its next place.
    const isOpen = wasHidden && place !== undefined
    last = isOpen ? last + lapse : now
    wasHidden = isOpen || isHidden()
  }

  return {
    start(): void {
      last ??= performance.now()
      wasHidden ||= isHidden()
    },
    pause(): void {
      count()
      last = undefined
    },
    /** A medium tells where it is, in seconds. */
    moved(to: number): void {
      const most = 1000 + Math.abs(to - (place ?? 0)) * 2000
      // A page that stood still in sight finds its medium at the end, and nobody has seen it.
      count(wasHidden ? most : Math.min(most, AWAKE))
      if (last !== undefined) last = performance.now()
      wasHidden = isHidden()
      place = to
    },
    /** All of it, in ms. */
    elapsed(): number {
      count()
      return counted
    },
    hasSeconds(): boolean {
      count()
      return counted - taken >= 1000
    },
    /** Whole seconds since the last call, to the nearest: who has heard a minute to its end has studied one. */
    take(): number {
      count()
      const seconds = Math.max(Math.round((counted - taken) / 1000), 0)
      taken += seconds * 1000
      return seconds
    },
    reset(to = 0): void {
      counted = taken = to
      if (last !== undefined) last = performance.now()
    },
  }
}
