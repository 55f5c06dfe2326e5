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

/**
 * Counts down to the start, and sees by itself that a session begins or ends. `isTold`: the room hears of
 * its end on a line of its own.
 */
export function useFreshStatus(session: LiveSessionView, isTold: () => boolean) {
  const subCountDown = ref('')
  let lastRead = Date.now()
  /** Not all phones at the same moment. */
  const spread = Math.random() * 1500

  function pause(): number {
    const { gensee } = session
    if (gensee?.status === 1) {
      const late = Date.now() - startOf(gensee) - spread
      return spread + (late >= 0 ? Math.min(OVERDUE + late / 10, PATIENT) : WAITING)
    }
    return gensee?.status === 2 && !isTold() ? LIVE : Infinity
  }

  function readAfter(ms: number): void {
    if (!session.gensee || Date.now() - lastRead < ms) return
    lastRead = Date.now()
    session.read().catch(() => {})
  }

  function tick(): void {
    const { gensee } = session
    subCountDown.value = (gensee && countDownNum(startOf(gensee))) || ''
    if (!document.hidden) readAfter(pause())
  }

  tick()
  const timer = setInterval(tick, 1000)
  const onVisibility = () => {
    if (!document.hidden) readAfter(RETURN)
  }
  document.addEventListener('visibilitychange', onVisibility)
  onBeforeUnmount(() => {
    clearInterval(timer)
    document.removeEventListener('visibilitychange', onVisibility)
  })

  return subCountDown
}
