import { ref } from 'vue'

const DAY = 86_400_000
const HOUR = 3_600_000
const MINUTE = 60_000
/** A word to the learner when so much is left. */
const WARNINGS = [5 * MINUTE, MINUTE]

export type Clock = ReturnType<typeof startClock>

interface Listeners {
  onMinutesLeft: (minutes: number) => void
  onOver: () => void
  /** The device's clock was set anew, or the device slept without a word. */
  onJump?: () => void
  /** It had said that the time was up, and was wrong. */
  onTimeLeft?: () => void
}

/** A tick can be late, but not by so much. */
const JUMP = 2000

/** Counts down to the end of an exam on the server's clock. `endOf`: undefined once the attempt is over. */
export function startClock(
  currentTime: number,
  endOf: () => number | undefined,
  { onMinutesLeft, onOver, onJump, onTimeLeft }: Listeners,
) {
  const duration = ref<string | 0>(0)
  const readings = () => ({ date: Date.now(), run: performance.now() })
  let started = { server: currentTime, ...readings() }
  let end = 0
  let before = 0
  let isOver = false
  let seen = readings()
  let wasHidden = document.hidden
  const hide = () => (wasHidden = true)
  let timer: ReturnType<typeof setTimeout> | undefined

  /** The one stands still while the phone sleeps, the other follows when its clock is set back. */
  const now = () =>
    started.server + Math.max(Date.now() - started.date, performance.now() - started.run)

  /** Only a page in the background can sleep: before one's eyes time doesn't jump. */
  function ignoreJump(): void {
    const { date, run } = readings()
    const jump = date - seen.date - (run - seen.run)
    if (jump > JUMP && !wasHidden) {
      started.date += jump
      onJump?.()
    }
    seen = { date, run }
    wasHidden = document.hidden
  }

  function tick(): void {
    clearTimeout(timer)
    ignoreJump()
    end = endOf() ?? end
    const left = end - now()
    const isWarning = left > 0 && WARNINGS.some((warning) => before > warning && left <= warning)
    before = left
    duration.value = left > 0 ? durationText(left) : 0
    // To the next full second, or the ticks would drift and skip some.
    timer = setTimeout(tick, left > 0 ? (left % 1000) + 1 : 1000)
    const wasOver = isOver
    isOver = left <= 0
    if (isOver) return wasOver ? undefined : onOver()
    if (wasOver) onTimeLeft?.()
    if (isWarning) onMinutesLeft(Math.ceil(left / MINUTE))
  }

  document.addEventListener('visibilitychange', hide)
  document.addEventListener('pause', hide)
  tick()
  return {
    duration,
    now,
    /** The server has told its time anew, or the end was moved. */
    align(currentTime: number): void {
      started = { server: currentTime, ...readings() }
      tick()
    },
    stop(): void {
      clearTimeout(timer)
      document.removeEventListener('visibilitychange', hide)
      document.removeEventListener('pause', hide)
    },
  }
}

export function durationText(left: number): string {
  const parts = [(left % DAY) / HOUR, (left % HOUR) / MINUTE, (left % MINUTE) / 1000]
  if (left >= DAY) parts.unshift(left / DAY)
  return parts.map((part) => String(Math.floor(part)).padStart(2, '0')).join(' : ')
}
