import { texts } from '@/i18n'
import { instantOf } from './time'

const DAY = 86_400_000
const HOUR = 3_600_000
const MINUTE = 60_000

const pad = (value: number) => String(value).padStart(2, '0')

export type CountdownParts = [days: string, hours: string, minutes: string, seconds: string]
type OnCountdown = (...parts: CountdownParts) => void

/** A duration as a countdown text; the number 0 once it has run out. */
export function formatTime(ms: number, callback?: OnCountdown): string | 0 {
  if (!(ms >= 0)) return 0
  const parts: CountdownParts = [
    pad(Math.floor(ms / DAY)),
    pad(Math.floor((ms % DAY) / HOUR)),
    pad(Math.floor((ms % HOUR) / MINUTE)),
    pad(Math.floor((ms % MINUTE) / 1000)),
  ]
  callback?.(...parts)

  const [days, ...clock] = parts
  return (ms >= DAY ? days + texts.commonsStrings.day : '') + clock.join(':')
}

export const countDownNum = (end: number, callback?: OnCountdown): string | 0 =>
  formatTime(end - Date.now(), callback)

export const countDownDateTime = (end: string, callback?: OnCountdown): string | 0 =>
  countDownNum(instantOf(end) ?? Number.NaN, callback)

type Duration = number | string

/** Durations in seconds, added up: 1h30m. */
export function minuteTransformHour(...durations: Duration[]): string {
  const total = studyTime(durations)
  if (typeof total === 'string') return total
  return total.huge
    ? `${tenThousands(total.hours)}万时${total.minutes}m`
    : `${total.hours}h${total.minutes}m`
}

/** The same in the words of the language in force; without hours only the minutes. */
export function minuteTransformHourNotNumber(...durations: Duration[]): string {
  const total = studyTime(durations)
  if (typeof total === 'string') return total
  const { day, time } = texts.commonsStrings
  const rest = total.minutes + time.minutes
  if (total.huge && day === '天') return `${tenThousands(total.hours)}万时${rest}`
  return total.hours ? total.hours + time.hour + rest : rest
}

const tenThousands = (hours: number) => Math.trunc(hours / 100) / 100

/** Whole hours and minutes, or what is wrong with the first bad duration. */
function studyTime(
  durations: Duration[],
): { hours: number; minutes: number; huge: boolean } | string {
  let sum = 0
  let huge = false
  for (const duration of durations) {
    const spent = Number(duration)
    if (Number.isNaN(spent) || spent < 0) return texts.commonsStrings.ParameterError
    if (spent > Number.MAX_VALUE) return texts.commonsStrings.DigitalSpillover
    huge ||= spent >= 36_000_000
    // Each duration loses its begun minute before they are added.
    sum += Math.floor(spent / 60)
  }
  return { hours: Math.floor(sum / 60), minutes: sum % 60, huge }
}

export interface Elapsed {
  hour: number
  minute: number
  second: number
}

export const elapsedOf = (seconds: number): Elapsed => ({
  hour: Math.floor(seconds / 3600),
  minute: Math.floor(seconds / 60) % 60,
  second: seconds % 60,
})

let ticking: number | undefined

/** Counts elapsed time second by second. Only one ticker runs in the whole app: the latest. */
export function NSTimer(
  onTick: (text: string, elapsed: Elapsed) => void,
  { hour = 0, minute = 0, second = 0 }: Partial<Elapsed> = {},
) {
  let own: number | undefined
  let passed = hour * 3600 + minute * 60 + second

  const tick = () => {
    passed += 1
    const elapsed = elapsedOf(passed)
    const text = [elapsed.hour, elapsed.minute, elapsed.second].map(pad).join('<small>:</small>')
    onTick(text, elapsed)
  }
  const stop = () => window.clearInterval(own)

  window.clearInterval(ticking)
  return {
    start() {
      window.clearInterval(ticking)
      own = ticking = window.setInterval(tick, 1000)
    },
    stop,
    Reset: stop,
  }
}
