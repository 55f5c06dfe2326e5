import { ref } from 'vue'
import { pause, pauseAfter, turnsEndIn } from '@/commons/keeping/pauses'
import { openWork } from '@/commons/keeping/work'
import { HttpFailure } from '@/commons/network/http'
import type { Id } from '../../records'
import { type Outcome, createDelivery } from './delivery'
import { createEnding } from './ending'
import type { BackEnd } from './examBackEnd'
import {
  type About,
  type Answers,
  type HandInReason,
  type Kept,
  type Parts,
  answersIn,
  checkOf,
  takeHandInBack,
  unsentIn,
} from './keptParts'
import { isTurnedAway } from './patience'

/**
 * saved: the server has every answer. kept: some wait on this device for the next save. offline: they
 * wait for the network. full: the device can't keep them; they exist on the screen alone.
 */
export type Saving = 'saved' | 'kept' | 'offline' | 'full'

/** waiting: the network is missing or a try has failed, and others follow. over: handed in, by whomever. */
export type HandIn = 'open' | 'sending' | 'waiting' | 'over'

/** The paper while it is on the screen. */
export interface Screen {
  /** The question whose text is being written. */
  inUse(): string[]
  /** On the server's clock. */
  now(): number
  /** The end was moved, or the server has told its time. */
  onMoved(currentTime: number): void
  /** Answers came from another device. */
  onOther(): void
  onOutcome(outcome: Outcome): void
  /**
   * Since when the exam's line is open, on the clock that nobody sets. Asked each time whether it answers: then all
   * that the server has told by it is heard. Undefined: it doesn't, or there is none.
   */
  lineOpenSince?(): Promise<number | undefined>
}

/** Undefined while it is on none. */
export type Shown = () => Screen | undefined

/** Half as much again may come on top. In ms. */
const PAUSES = { longest: 40_000 }
/** A server may ask for a longer one, as a maintenance page does: the exam would be over by then. */
const LONGEST_NAMED = 60_000
/** What the learner does themselves waits no longer than this after the try before. */
const PROMPTED = 5000

export type Attempt = ReturnType<typeof createAttempt>

const attempts = new Map<Kept, Attempt>()

/** One for each attempt: the screen and the outbox share it. */
export async function openAttempt(
  recordId: Id,
  backEndOf: (about: () => About, recordId: Id) => BackEnd,
): Promise<Attempt> {
  const work = await openWork<Parts>('exam', recordId)
  const known = attempts.get(work)
  if (known) return known
  const attempt = createAttempt(
    work,
    backEndOf(() => work.parts.about!, recordId),
  )
  attempts.set(work, attempt)
  return attempt
}

function createAttempt(work: Kept, backEnd: BackEnd) {
  const { parts } = work
  let screen: Screen | undefined
  const shown: Shown = () => screen
  const end = createEnding(work, shown)
  const delivery = createDelivery(work, backEnd, end, shown)
  const { isOffline, isOver } = delivery
  let running: Promise<Outcome> | undefined
  let isSending = false
  const failures = ref(0)
  /** The server was too busy, and is left alone until then. On the clock that nobody sets. */
  const quiet = { since: 0, until: 0 }
  const rest = () => quiet.until - performance.now()

  const isDue = () =>
    !parts.closed &&
    Boolean(parts.handIn || unsentIn(work).length || work.waiting.includes('begun') || end.isLeft())

  async function attemptOnce(isPrompted: boolean): Promise<Outcome> {
    if (!isDue()) return {}
    if (isPrompted) quiet.until = Math.min(quiet.until, quiet.since + PROMPTED)
    if (rest() >= 1) return { isWaiting: true, after: rest() }
    isSending = true
    const outcome = await delivery.deliverOnce().finally(() => (isSending = false))
    failures.value = outcome.isWaiting ? failures.value + 1 : 0
    if (!outcome.isWaiting || outcome.after) return outcome
    const pause = pauseAfter(failures.value - 1, PAUSES)
    // What a killed page had begun holds it up no longer than it must.
    if (!isTurnedAway(outcome.failure)) return { ...outcome, after: Math.min(pause, turnsEndIn()) }
    const named = Math.min((outcome.failure.retryAfter ?? 0) * 1000, LONGEST_NAMED)
    const after = Math.max(pause, pauseAfter(0, { first: named }))
    quiet.since = performance.now()
    quiet.until = quiet.since + after
    return { ...outcome, after }
  }

  return {
    parts,
    answer: (id: Id): string => String(parts[id] ?? ''),
    isChecked: (id: Id): boolean => Boolean(parts[checkOf(id)]),
    /** The attempt was opened on this device before. */
    isKnown: () => Object.keys(answersIn(work)).length > 0,
    isDue,
    read: delivery.read,
    /** As it was settled, what other devices have answered couldn't be read. */
    isUnread: delivery.isUnread,
    /** `time`: what came along with the last save that the server has taken, from whatever device. */
    hasSavedLast: (time?: number | null): boolean =>
      Math.floor(parts['check/saved'] ?? 0) === (time ?? 0),
    get isResting() {
      return rest() > 0
    },
    /** In ms; none once it is handed in. */
    get timeLeft() {
      return parts.about ? end.endBy() - end.now() : 0
    },
    get about() {
      return parts.about
    },
    /** Milliseconds until it is to be asked whether the time is up. */
    get wakesIn(): number | undefined {
      const { about, closed, handIn } = parts
      if (screen || closed || handIn || !about?.wakeAt) return undefined
      return Math.max(about.wakeAt - Date.now(), 0) || undefined
    },
    get saving(): Saving {
      if (!unsentIn(work).length) return 'saved'
      if (work.saving === 'full') return 'full'
      return isOffline.value ? 'offline' : 'kept'
    },
    get handInState(): HandIn {
      if (isOver.value || parts.closed) return 'over'
      if (!parts.handIn) return 'open'
      return failures.value || !navigator.onLine ? 'waiting' : 'sending'
    },
    /** Texts that were written here and elsewhere, with the other one. */
    get rivals(): Answers {
      const { texts = [] } = parts.about ?? {}
      const rivals = Object.entries(work.rivals as Answers)
      return Object.fromEntries(rivals.filter(([id]) => texts.includes(id)))
    },
    choose: (id: Id, isMine: boolean) => work.choose(String(id), isMine),

    /** `isNew`: the server was never told of this attempt. */
    async begin(about: About, isNew: boolean): Promise<void> {
      isOver.value = false
      // An administrator has opened it again: what came too late then goes now.
      if (parts.closed) await work.forget({ closed: true })
      await work.put('about', end.opened(about))
      if (isNew) await work.put('begun', true)
    },
    extend: end.extend,
    /** Asks the server what time it is, and when the time is up. */
    async readTimes(): Promise<void> {
      if (parts.about) await end.listen('times', backEnd.times).then(end.hear)
    },
    /** False when the device can't keep it. */
    give: (id: Id, answer: string): Promise<boolean> => work.put(String(id), answer),
    check: (id: Id, isChecked: boolean): Promise<boolean> => work.put(checkOf(id), isChecked),
    turn: (active: number): Promise<boolean> => work.put('active', active),
    decide(reason: HandInReason): Promise<boolean> {
      if (reason === 'learner') failures.value = 0
      return work.put('handIn', reason)
    },

    /**
     * Reads first, then sends what waits; whoever has the paper on the screen hears of it. `isPrompted`: as in `Sender`
     * of the outbox.
     */
    deliver(isPrompted = false): Promise<Outcome> {
      running ??= attemptOnce(isPrompted).finally(() => (running = undefined))
      return running
    },
    /** Before the paper is asked for. Rejects when the back end can't say how the attempt stands. */
    async settle(): Promise<Outcome> {
      // That may be the hand-in.
      const before = await running
      if (before?.end) return before
      if (!parts.about) return {}
      await end.wakeAt(Date.now())
      let latest = await this.deliver(true)
      // It only waited for its turn, or was under way already and may not have asked.
      if (!latest.end && !latest.failure && end.isLeft()) {
        if (rest() > 0) await pause(rest())
        latest = await this.deliver(true)
      }
      if (!latest.end && end.isLeft() && !parts.handIn) throw latest.failure ?? new HttpFailure(0)
      return latest
    },
    /** The clock that said so was wrong. What may have arrived is the server's to decide. */
    async resume(): Promise<void> {
      const isSure = !delivery.mayHaveArrived() && !isSending
      if (parts.handIn === 'time' && isSure) await takeHandInBack(work)
    },
    show(shown: Screen): () => void {
      screen = shown
      return () => {
        if (screen === shown) screen = undefined
      }
    },
    screen: shown,
    /** Another device goes on, or the server ended it: nothing can be changed here any more. */
    lock: () => void (isOver.value = true),
    forget: () => work.forget(),
  }
}
