import { ref } from 'vue'
import { showFault } from '@/commons/keeping/faults'
import { HttpFailure, isFinal } from '@/commons/network/http'
import type { Shown } from './attempt'
import type { Ending } from './ending'
import type { BackEnd } from './examBackEnd'
import {
  type HandInReason,
  type Kept,
  answersIn,
  isForced,
  takeHandInBack,
  unsentIn,
} from './keptParts'
import { createComparison } from './otherDevices'
import { isWorthAsking, noteAnswer } from './patience'
import { createSending } from './sending'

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
  /** Another attempt at the exam may run already. */
  isPassed?: boolean
  /** The server took answers, and none waits any more. */
  isSaved?: boolean
  /** Another try may bring it through, after so many milliseconds. */
  isWaiting?: boolean
  after?: number
  failure?: unknown
}

const AFTER_REFUSAL = 300_000
const REFUSED_FOR = 86_400_000
/** So long, in ms, is a server asked for the end where it fails to say it: of a paper on the screen, or on none. */
const PATIENCE = { shown: 20_000, left: 600_000 }

/** Brings an attempt forward, one try at a time: looks how it stands, compares, sends and hands in. */
export function createDelivery(work: Kept, backEnd: BackEnd, end: Ending, shown: Shown) {
  const { parts } = work
  const { read, compare } = createComparison(work, backEnd, shown)
  const { isOffline, send, ask } = createSending(work, backEnd, end)
  const isOver = ref(false)

  async function exchange(): Promise<Outcome> {
    let reason = parts.handIn
    // Another tab may have heard of another end.
    if (!shown()) await work.refresh()
    // A screen that never sent it knows that the attempt runs.
    if (parts.sent || !shown()) {
      const standing = await backEnd.standing()
      if (standing !== 'open') return close(standing)
    }
    // At the start all learners of an exam would ask at once.
    const isBlank = !reason && !end.isLeft() && !Object.keys(answersIn(work)).length
    const isOther = !isBlank && (await compare())
    if (reason === 'learner' && parts['check/elsewhere']) return goOn('elsewhere', reason)
    if (reason === 'time' || (!reason && end.isLeft())) {
      const { left, failure } = await timeLeft(reason, isOther)
      if (left === 'early' && reason) return goOn('early', reason)
      if (left === 'unsure') return { isWaiting: true, failure }
      if (left === 'over' && !reason) {
        reason = 'time'
        await work.put('handIn', reason)
      }
    }
    const wasSent = parts.sent
    const isAnswered = unsentIn(work).length > 0
    const { verdict, failure } = await send(reason)
    if (verdict === 'taken' && reason) return done(reason)
    if (verdict === 'refused') {
      // Who refuses on the way may have seen only the answer: then this hand-in has ended the attempt.
      const isOthers = failure instanceof HttpFailure && failure.isOthers
      if (!wasSent && !isOthers) await work.forget({ sent: true })
      const standing = await backEnd.standing()
      if (standing !== 'open') return close(standing)
      if (!wasSent) await work.forget({ sent: true })
      if (!reason) return failure && !isFinal(failure) ? later(failure) : { failure }
      return isForced(reason) ? insist(reason, failure) : goOn('refused', reason, failure)
    }
    const isWaiting = verdict !== 'nothing' && (verdict !== 'taken' || unsentIn(work).length > 0)
    return { isWaiting, isSaved: verdict === 'taken' && isAnswered && !isWaiting, failure }
  }

  /** Refused in a way that may pass. */
  const later = (failure: unknown): Outcome => ({ isWaiting: true, after: AFTER_REFUSAL, failure })

  async function goOn(how: End, reason: HandInReason, failure?: unknown): Promise<Outcome> {
    await takeHandInBack(work)
    // The learner may never open the paper here again.
    const isWaiting = how === 'elsewhere' && unsentIn(work).length > 0
    return { end: how, reason, isWaiting, failure }
  }

  async function done(reason: HandInReason | undefined): Promise<Outcome> {
    isOver.value = true
    // Of two texts the server has the other one: this one stays here.
    const missing = Object.keys(work.rivals).filter((id) => parts[id]).length
    if (missing) await work.put('closed', true).then(() => takeHandInBack(work))
    else await work.forget()
    return { end: 'done', reason, missing }
  }

  /** It ended without a hand-in from here, or with one whose answer got lost. */
  async function close(standing: 'handedIn' | 'over'): Promise<Outcome> {
    const reason = parts.handIn
    if (standing === 'handedIn' && parts.sent) return done(reason)
    await takeHandInBack(work)
    if (unsentIn(work).length) {
      const { verdict, failure } = await send()
      if (verdict === 'unclear') return { isWaiting: true, failure }
    }
    const missing = unsentIn(work).filter((id) => parts[id]).length
    isOver.value = true
    await work.put('closed', true)
    return { end: 'closed', reason, missing, isPassed: standing === 'over' }
  }

  /** early: there is time left, as far as anybody can say. unsure: the server should say it, and fails to. */
  async function timeLeft(
    reason: HandInReason | undefined,
    isOther: boolean,
  ): Promise<{ left: 'over' | 'early' | 'unsure'; failure?: unknown }> {
    const told = await backEnd.times()
    const { currentTime = end.now(), endTime } = told
    const isUp = (named?: number) => currentTime - end.endBy(named) > -1000
    // A paper that was left ends by the server's clock alone, and not while the learner goes on elsewhere.
    if (!reason && !endTime && (!told.currentTime || isOther)) {
      await end.wakeAt(Date.now() + AFTER_REFUSAL)
      return { left: 'early' }
    }
    if (!isUp(endTime)) {
      await end.hear({ currentTime, endTime })
      await noteAnswer(work, 'end')
      return { left: 'early' }
    }
    // Some servers tell of another end only where something is saved.
    const known = parts.about!.endTime
    const { verdict, failure } = await ask()
    if (verdict === 'busy') return { left: 'unsure' }
    const isMoved = parts.about!.endTime !== known
    const unheard = told.failure ?? (verdict === 'unclear' ? failure : undefined)
    if (isMoved || !unheard) await noteAnswer(work, 'end')
    else if (await isWorthAsking(work, 'end', PATIENCE[shown() ? 'shown' : 'left']))
      return { left: 'unsure', failure: unheard }
    return { left: isMoved && !isUp() ? 'early' : 'over' }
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
    try {
      return await exchange()
    } catch (failure) {
      showFault(failure)
      isOffline.value = !isFinal(failure)
      const { handIn } = parts
      if (!isOffline.value && isForced(handIn)) return insist(handIn!, failure)
      return { isWaiting: isOffline.value, failure }
    }
  }

  return { deliverOnce, read, isOffline, isOver }
}
