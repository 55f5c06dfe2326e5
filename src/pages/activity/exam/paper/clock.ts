import { ref } from 'vue'

const DAY = 86_400_000
const HOUR = 3_600_000
const MINUTE = 60_000
/** A word to the learner when so much is left. */
const WARNINGS = [5 * MINUTE, MINUTE]

export type Clock = ReturnType<typeof startClock>

export interface ServerTimes {
  currentTime: number
  endTime: number
}

/** Counts down to the end of an exam on the server's clock. */
export function startClock(
  times: ServerTimes,
  { onMinutesLeft, onOver }: { onMinutesLeft: (minutes: number) => void; onOver: () => void },
) {
  const duration = ref<string | 0>(0)
  const readings = () => ({ date: Date.now(), run: performance.now() })
  let started = { server: times.currentTime, ...readings() }
  let end = times.endTime
  let before = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  /** The one stands still while the phone sleeps, the other follows when its clock is set back. */
  const now = () =>
    started.server + Math.max(Date.now() - started.date, performance.now() - started.run)

  function tick(): void {
    clearTimeout(timer)
    const left = end - now()
    const isWarning = left > 0 && WARNINGS.some((warning) => before > warning && left <= warning)
    before = left
    duration.value = left > 0 ? durationText(left) : 0
    if (left <= 0) return onOver()
    // To the next full second, or the ticks would drift and skip some.
    timer = setTimeout(tick, (left % 1000) + 1)
    if (isWarning) onMinutesLeft(Math.ceil(left / MINUTE))
  }

  tick()
  return {
    duration,
    now,
    extend(minutes: number): void {
      end += minutes * MINUTE
      tick()
    },
    /** The server has told both times anew. */
    align({ currentTime, endTime }: ServerTimes): void {
      started = { server: currentTime, ...readings() }
      end = endTime
      tick()
    },
    stop: (): void => clearTimeout(timer),
  }
}

export function durationText(left: number): string {
  const parts = [(left % DAY) / HOUR, (left % HOUR) / MINUTE, (left % MINUTE) / 1000]
  if (left >= DAY) parts.unshift(left / DAY)
  return parts.map((part) => String(Math.floor(part)).padStart(2, '0')).join(' : ')
}
