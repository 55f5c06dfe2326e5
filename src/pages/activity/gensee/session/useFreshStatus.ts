import { onBeforeUnmount, ref } from 'vue'
import { countDownNum } from '@/commons/format/duration'
import { instantOf } from '@/commons/format/time'
import type { LiveSessionDetail } from '@/store/activity/genseeTypes'
import type { LiveSessionView } from './useLiveSession'

const startOf = ({ startTime }: LiveSessionDetail) => instantOf(startTime) ?? Number.NaN

/** A reminder makes sense: the session hasn't begun, and isn't one of the past. */
export const isAhead = (session: LiveSessionDetail): boolean =>
  session.status === 1 || (session.status === 4 && Date.now() < startOf(session))

/** Lecturers begin a little late, or early; and a phone's clock may be wrong. */
const OVERDUE = 5000
/** The longer it takes, the less often viewers ask. */
const PATIENT = 30_000
const WAITING = 60_000
const LIVE = 30_000
const RETURN = 3000
/** All viewers ask as a session begins. Whoever gave up and asked anew would stand at the queue's end again. */
const CROWDED = 60_000
/** A line that swallows a question looks like a busy server: then another one goes beside the first. */
const SILENT = 20_000

/**
 * Counts down to the start, and sees by itself that a session begins or ends. `isTold`: the room hears of
 * its end on a line of its own.
 */
export function useFreshStatus(session: LiveSessionView, isTold: () => boolean) {
  const subCountDown = ref('')
  let lastRead = Date.now()
  let open = 0
  /** Not all phones at the same moment. */
  const spread = Math.random() * 1500

  /** Since the start, in ms; negative before it. */
  const late = (gensee: LiveSessionDetail) => Date.now() - startOf(gensee) - spread

  function pause(): number {
    const { gensee } = session
    if (gensee?.status === 1) {
      const isDue = late(gensee) >= 0
      return spread + (isDue ? Math.min(OVERDUE + late(gensee) / 10, PATIENT) : WAITING)
    }
    // Lecturers also withdraw a session to change it.
    if (gensee && (gensee.status === 0 || isAhead(gensee))) return WAITING
    return gensee?.status === 2 && !isTold() ? LIVE : Infinity
  }

  const isTime = (ms: number) => Boolean(session.gensee) && Date.now() - lastRead >= ms

  async function read(): Promise<void> {
    const { gensee } = session
    const isStarting = gensee?.status === 1 && late(gensee) >= 0
    lastRead = Date.now()
    open++
    await session.read(isStarting ? CROWDED : undefined).catch(() => {})
    open--
    lastRead = Date.now()
  }

  function tick(): void {
    const { gensee } = session
    subCountDown.value = (gensee && countDownNum(startOf(gensee))) || ''
    if (!document.hidden && isTime(Math.max(pause(), open * SILENT))) void read()
  }

  tick()
  const timer = setInterval(tick, 1000)
  const onVisibility = () => {
    // What was asked before the phone slept may never be answered.
    if (!document.hidden && isTime(RETURN)) void read()
  }
  document.addEventListener('visibilitychange', onVisibility)
  onBeforeUnmount(() => {
    clearInterval(timer)
    document.removeEventListener('visibilitychange', onVisibility)
  })

  return subCountDown
}
