import { ref } from 'vue'
import { pause } from '@/commons/keeping/pauses'
import { showFault } from '@/commons/keeping/faults'
import { isFinal, isOthersWord } from '@/commons/network/http'
import { KNOWN } from '../../own/finished'
import type { Shown } from './attempt'
import type { Ending } from './ending'
import type { BackEnd } from './examBackEnd'
import { type HandInReason, type Kept, isForced, takeHandInBack, unsentIn } from './keptParts'
import { createComparison } from './otherDevices'
import { AFTER_REFUSAL, isTurnedAway } from './patience'
import { createSending } from './sending'
import { createTimeLeft } from './timeLeft'

/**
 * done: handed in. closed: the attempt ended without this device. refused: the server doesn't take the
 * hand-in. early: the time isn't up after all. elsewhere: the learner went on on another device.
 */
export type End = 'done' | 'closed' | 'refused' | 'early' | 'elsewhere'

export interface Outcome {
  end?: End
  reason?: HandInReason | undefined
  /** Answers that the server doesn't have, once the attempt is closed. */
  missing?: number
  /** Texts that somebody on the way keeps back, and the hand-in with them. */
  keptBack?: string[]
  /** Another attempt at the exam may run already. */
  isPassed?: boolean
  /** The server took answers, and none waits any more. */
  isSaved?: boolean
  /** Another try may bring it through, after so many milliseconds. */
  isWaiting?: boolean
  after?: number
  failure?: unknown
  /** In ms: how long the server has needed, with all the time for which it had too much to do. */
  taken?: number
}

const SECOND = 1000
const REFUSED_FOR = 86_400_000

/** Brings an attempt forward, one try at a time: looks how it stands, compares, sends and hands in. */
export function createDelivery(work: Kept, backEnd: BackEnd, end: Ending, shown: Shown) {
  const { parts } = work
  const { read, compare } = createComparison(work, backEnd, shown)
  const { isOffline, send, sendApart, ask } = createSending(work, backEnd, end)
  const isOver = ref(false)
  /** The server was too busy for the last hand-in: that one needn't be looked for. */
  let wasTurnedAway = false
  /** Since when the server has been too busy for every try. */
  let busySince: number | undefined
  /** What other devices have answered couldn't be read when it was last asked for. */
  let isUnread = false

  /** Some servers take only so many requests of one member in a second. */
  async function breathe(): Promise<void> {
    if (busySince !== undefined) await pause(SECOND)
  }
  const timeLeft = createTimeLeft(work, backEnd, end, shown, { ask, breathe })

  async function exchange(): Promise<Outcome> {
    let reason = parts.handIn
    // Another tab may have heard of another end.
    if (!shown()) await work.refresh()
    // A screen that never sent it knows that the attempt runs.
    if ((parts.sent && !wasTurnedAway) || !shown()) {
      const standing = await backEnd.standing()
      if (standing !== 'open') return close(standing)
    }
    const isLeft = !reason && end.isLeft()
    // What carries no answer replaces none.
    const isComparing = reason === 'learner' || isLeft || unsentIn(work).length > 0
    const { isOther, unread } = isComparing ? await look(isLeft) : { isOther: false }
    if (isComparing) await breathe()
    if (reason === 'learner' && parts['check/elsewhere']) return goOn('elsewhere', reason)
    if (reason === 'time' || isLeft) {
      const { left, failure } = await timeLeft(reason, isOther, unread)
      if (left === 'early' && reason) return goOn('early', reason)
      if (left === 'unsure') return { isWaiting: true, failure }
      if (left === 'over' && !reason) {
        reason = 'time'
        await work.put('handIn', reason)
      }
    }
    if (unread) throw unread
    return submit(reason)
  }

  /** `left`: texts that go no further than to somebody on the way. Nothing until that was looked at. */
  async function submit(reason: HandInReason | undefined, left?: string[]): Promise<Outcome> {
    const wasSent = parts.sent
    const isAnswered = unsentIn(work).length > 0
    const { verdict, failure, isStopped } = await send(reason, left)
    wasTurnedAway = isTurnedAway(failure)
    if (verdict === 'taken' && reason) return done(reason, left ?? [])
    const mayGoApart = isStopped && !left
    if (verdict === 'refused' || mayGoApart) {
      const isRefused = verdict === 'refused' && !wasSent
      // A firewall may have kept back the reply alone: then this hand-in has ended the attempt.
      if (isRefused && !isOthersWord(failure)) await work.forget({ sent: true })
      let standing = await backEnd.standing()
      // An earlier try may be why it is refused, of which a copy of the database doesn't know yet.
      if (standing === 'open' && wasSent && !isOthersWord(failure)) {
        await pause(KNOWN)
        standing = await backEnd.standing()
      }
      if (standing !== 'open') return close(standing)
      if (isRefused) await work.forget({ sent: true })
      const kept = mayGoApart ? await sendApart() : undefined
      if (kept) return goOnWithout(kept, reason, failure)
    }
    if (verdict === 'refused') {
      if (!reason) return failure && !isFinal(failure) ? later(failure) : { failure }
      return isForced(reason) ? insist(reason, failure) : goOn('refused', reason, failure)
    }
    const isWaiting = verdict !== 'nothing' && (verdict !== 'taken' || unsentIn(work).length > 0)
    return { isWaiting, isSaved: verdict === 'taken' && isAnswered && !isWaiting, failure }
  }

  /** All else has arrived. */
  async function goOnWithout(
    kept: string[],
    reason: HandInReason | undefined,
    failure: unknown,
  ): Promise<Outcome> {
    if (!reason) {
      const unsent = unsentIn(work)
      // What may have been overtaken goes again soon.
      if (unsent.length && unsent.every((id) => kept.includes(id))) return later(failure)
      return { isWaiting: unsent.length > 0, isSaved: !unsent.length }
    }
    // Whoever is there can word it differently.
    if (kept.length && !isForced(reason))
      return { ...(await goOn('refused', reason, failure)), keptBack: kept }
    // The answer to this hand-in may get lost.
    if (kept.length) await work.put('check/left', kept)
    return submit(reason, kept)
  }

  async function look(isLeft: boolean): Promise<{ isOther: boolean; unread?: unknown }> {
    try {
      const isOther = await compare()
      isUnread = false
      return { isOther }
    } catch (unread) {
      isUnread = true
      // Whether there is time left can be asked all the same: then the paper may be opened.
      if (!isLeft) throw unread
      return { isOther: false, unread }
    }
  }

  /** Refused in a way that may pass. */
  const later = (failure: unknown): Outcome => ({ isWaiting: true, after: AFTER_REFUSAL, failure })

  async function goOn(how: End, reason: HandInReason, failure?: unknown): Promise<Outcome> {
    await takeHandInBack(work)
    // The learner may never open the paper here again: then it ends by its time.
    const isWaiting = end.isLeft() || (how === 'elsewhere' && unsentIn(work).length > 0)
    return { end: how, reason, isWaiting, failure }
  }

  /** `left`: what the hand-in didn't carry. Nothing where no answer came to any. */
  async function done(reason: HandInReason | undefined, left?: string[]): Promise<Outcome> {
    isOver.value = true
    const unsent = unsentIn(work)
    const isLeft = (id: string) => parts['check/left']?.includes(id)
    // Of two texts the server has the other one: this one stays here.
    const lacking = new Set([...Object.keys(work.rivals), ...(left ?? unsent.filter(isLeft))])
    const missing = [...lacking].filter((id) => parts[id]).length
    // Somebody else may have ended it, while this hand-in was kept back for the sake of a text.
    const isUnsure = !left && unsent.some((id) => parts.about?.texts.includes(id) && parts[id])
    if (missing || isUnsure) await work.put('closed', true).then(() => takeHandInBack(work))
    else await work.forget()
    return { end: 'done', reason, missing }
  }

  /** It ended without a hand-in from here, or with one whose answer got lost. */
  async function close(standing: 'handedIn' | 'over'): Promise<Outcome> {
    const reason = parts.handIn
    if (standing === 'handedIn' && parts.sent) return done(reason)
    await takeHandInBack(work)
    if (unsentIn(work).length) {
      const { verdict, failure, isStopped } = await send()
      const isAnswered = isStopped ? await sendApart() : verdict !== 'unclear'
      if (!isAnswered) return { isWaiting: true, failure }
    }
    const missing = unsentIn(work).filter((id) => parts[id]).length
    isOver.value = true
    await work.put('closed', true)
    return { end: 'closed', reason, missing, isPassed: standing === 'over' }
  }

  /** What the learner hasn't decided can't be taken back by a refusal either: they hear of it once. */
  async function insist(reason: HandInReason, failure: unknown): Promise<Outcome> {
    const since = parts.refusedSince
    if (!since) await work.put('refusedSince', Date.now())
    else if (Date.now() - since > REFUSED_FOR) {
      await takeHandInBack(work)
      await end.wakeAt(0)
      return {}
    }
    const next = { reason, isWaiting: true, after: AFTER_REFUSAL }
    return since ? next : { ...next, end: 'refused', failure }
  }

  async function deliverOnce(): Promise<Outcome> {
    const began = busySince ?? performance.now()
    const outcome = await tryOnce()
    busySince = isTurnedAway(outcome.failure) ? began : undefined
    return { ...outcome, taken: performance.now() - began }
  }

  async function tryOnce(): Promise<Outcome> {
    try {
      return await exchange()
    } catch (failure) {
      showFault(failure)
      isOffline.value = !isFinal(failure)
      const { handIn } = parts
      if (isOffline.value || !handIn) return { isWaiting: isOffline.value, failure }
      if (isForced(handIn)) return insist(handIn, failure)
      // Who looks at the paper can hand it in again, unless the server may have it already.
      return shown() && !parts.sent
        ? goOn('refused', handIn, failure)
        : { isWaiting: true, failure }
    }
  }

  return {
    deliverOnce,
    read,
    isOffline,
    isOver,
    isUnread: () => isUnread,
    /** Whether the server may have the paper. */
    mayHaveArrived: () => Boolean(parts.sent) && !wasTurnedAway,
  }
}
