import type { Shown } from './attempt'
import type { Ending, Way } from './ending'
import type { BackEnd } from './examBackEnd'
import type { HandInReason, Kept } from './keptParts'
import { AFTER_REFUSAL, isTurnedAway, isWorthAsking, noteAnswer } from './patience'
import type { createSending } from './sending'

type Told = Awaited<ReturnType<BackEnd['times']>>

/** So long is a paper left to the device that has answered last, which may have been given more time. */
const ELSEWHERE = 1_800_000
/** So long, in ms, is a server asked for the end where it fails to say it: of a paper on the screen, or on none. */
const PATIENCE = { shown: 20_000, left: 600_000 }

interface Line extends Pick<ReturnType<typeof createSending>, 'ask'> {
  /** Between two requests. */
  breathe: () => Promise<void>
}

/** early: there is time left, as far as anybody can say. unsure: the server should say it, and fails to. */
export function createTimeLeft(
  work: Kept,
  backEnd: BackEnd,
  end: Ending,
  shown: Shown,
  { ask, breathe }: Line,
) {
  const { parts } = work

  /** A busy server may know of another end. One that never has the time to say so is done without. */
  async function askTimes(): Promise<Told> {
    try {
      return await end.listen('times', backEnd.times)
    } catch (failure) {
      if (!isTurnedAway(failure) || (await isWorthAsking(work, 'end', PATIENCE.left))) throw failure
      return { currentTime: end.now() }
    }
  }

  return async function timeLeft(
    reason: HandInReason | undefined,
    isOther: boolean,
    unread: unknown,
  ): Promise<{ left: 'over' | 'early' | 'unsure'; failure?: unknown }> {
    const known = parts.about!.endTime
    // An open line tells of another end by itself: what was asked since it opened holds.
    const openSince = reason && (await shown()?.lineOpenSince?.())
    const isKnown = (way: Way) => openSince !== undefined && end.wasAsked(way, openSince)
    const told: Told = isKnown('times') ? {} : await askTimes().finally(breathe)
    const { currentTime = end.now(), endTime } = told
    const isUp = (named?: number) => currentTime - end.endBy(named) > -1000
    // A paper that was left ends by the server's clock alone, and not while the learner goes on elsewhere.
    if (!reason && !endTime && (!told.currentTime || isOther)) {
      await end.wakeAt(Date.now() + (isOther ? ELSEWHERE : AFTER_REFUSAL))
      return { left: 'early' }
    }
    if (!isUp(endTime)) {
      await end.hear({ currentTime, endTime })
      await noteAnswer(work, 'end')
      return { left: 'early' }
    }
    if (unread) return { left: 'unsure', failure: unread }
    // Some servers tell of another end only where something is saved.
    const { verdict, failure } = isKnown('save') ? { verdict: 'taken' } : await ask()
    if (verdict === 'busy') return { left: 'unsure' }
    const isMoved = parts.about!.endTime !== known
    const unheard = told.failure ?? (verdict === 'unclear' ? failure : undefined)
    if (isMoved || !unheard) await noteAnswer(work, 'end')
    else if (isTurnedAway(unheard)) return { left: 'unsure', failure: unheard }
    else if (await isWorthAsking(work, 'end', PATIENCE[shown() ? 'shown' : 'left']))
      return { left: 'unsure', failure: unheard }
    return { left: isMoved && !isUp() ? 'early' : 'over' }
  }
}
