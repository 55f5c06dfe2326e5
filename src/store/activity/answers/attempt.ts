import { readonly, ref } from 'vue'
import { HttpFailure, isMute, isNotNow, isRefusal, mayHaveArrived } from '@/commons/network/http'
import { showFault } from '@/commons/keeping/faults'
import { pauseAfter, turnsEndIn } from '@/commons/keeping/pauses'
import { type Verdict, type Work, openWork } from '@/commons/keeping/work'
import type { Id } from '../../records'
import { createEnding } from './ending'

/** The answers of one attempt by question, in the form in which they travel. */
export type Answers = Record<string, string>

export interface ServerTimes {
  currentTime: number
  endTime: number
}

export interface Submission {
  /** first: tells the server of an attempt that was never submitted. */
  kind: 'first' | 'save' | 'handIn'
  /** Nobody's own wish. */
  isForced: boolean
  answers: Answers
  answeredCount: number
  noAnswerCount: number
  at: number
}

/** What an attempt needs of the back end; tests bring one of their own. Each rejects when it isn't reached. */
export interface BackEnd {
  submit(submission: Submission): Promise<{ status?: number } & Partial<ServerTimes>>
  answers(): Promise<Answers>
  /** Begins no other attempt. handedIn: this one was. over: another one runs, or it was reset. */
  standing(): Promise<'open' | 'handedIn' | 'over'>
  /** As far as it names them. `failure`: it should have named the end, and failed. */
  times(): Promise<Partial<ServerTimes> & { failure?: unknown }>
}

export type HandInReason = 'learner' | 'time' | 'switches' | 'administrator'

/** What must be known of a paper to send its answers when it isn't open. */
export interface About {
  examId: Id
  name: string
  /** The last that the learner was told, by whomever. */
  endTime: number
  /** The first, where that is another one. */
  planned?: number
  /** By this device's clock: should nobody have handed in, it then asks whether the time is up. 0: never. */
  wakeAt: number
  /** By so much is the server's clock ahead of this device's. */
  ahead: number
  /** The ids that each question is answered under; a reading has several. */
  questions: string[][]
  /** Answers that are written: nobody but the learner can choose between two of them. */
  texts: string[]
  /** Answers that are the number of one option, and travel as such. */
  numbers?: string[]
  openedAt: number
}

/** Whether the end was put off, and what the server has. */
type Question = 'end' | 'answers'

interface Parts {
  about: About
  handIn: HandInReason
  /** The hand-in has left this device. */
  sent: boolean
  /** The learner has gone on elsewhere since. */
  elsewhere: boolean
  /** Since when the server refuses a hand-in that is nobody's own wish. */
  refusedSince: number
  /** What the server fails to say. */
  unsure: { [question in Question]?: { since: number; times: number } }
  /** The server was told that the attempt has begun. */
  begun: boolean
  /** It is over, and the learner knows. */
  closed: boolean
  /** Position of the question that is shown. Only this device knows it. */
  active: number
  /** Answers, and by "check/" and the id the questions to be looked at again. */
  [part: string]: unknown
}

/**
 * saved: the server has every answer. kept: some wait on this device for the next save. offline: they
 * wait for the network. full: the device can't keep them; they exist on the screen alone.
 */
export type Saving = 'saved' | 'kept' | 'offline' | 'full'

/** waiting: decided, and repeated until the server has it. over: handed in, by whomever. */
export type HandIn = 'open' | 'sending' | 'waiting' | 'over'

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
}

const OWN = new Set([
  'about',
  'handIn',
  'sent',
  'elsewhere',
  'refusedSince',
  'unsure',
  'begun',
  'closed',
  'active',
])
const CHECK = 'check/'
const isAnswer = (part: string) => !OWN.has(part) && !part.startsWith(CHECK)

const AFTER_REFUSAL = 300_000
const REFUSED_FOR = 86_400_000
/** So long, in ms, is a server asked again, and so often. `left`: about the end of a paper on no screen. */
const PATIENCE = { answers: 60_000, end: 20_000, left: 600_000 }
const TRIES = 3
/** Half as much again may come on top. */
const PAUSES = { longest: 20_000 }

export type Attempt = ReturnType<typeof createAttempt>

const attempts = new Map<Work<Parts>, Attempt>()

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

function createAttempt(work: Work<Parts>, backEnd: BackEnd) {
  const { parts } = work
  const isOffline = ref(false)
  const isSending = ref(false)
  const isOver = ref(false)
  let screen: Screen | undefined
  let delivery: Promise<Outcome> | undefined

  const failures = ref(0)
  /** The server asked for so long a pause, on the clock that nobody sets. */
  let quietUntil = 0
  /** Submissions that were answered. */
  let saves = 0

  const answers = (): Answers =>
    Object.fromEntries(
      Object.entries(parts).flatMap(([part, answer]) =>
        isAnswer(part) ? [[part, String(answer ?? '')]] : [],
      ),
    )
  const unsent = () => work.waiting.filter(isAnswer)
  /** On no screen here, and maybe over. */
  const isLeft = () => !screen && Boolean(parts.about?.wakeAt) && parts.about!.wakeAt <= Date.now()
  /** On the server's clock, as far as this device knows it. */
  const now = () => screen?.now() ?? Date.now() + (parts.about?.ahead ?? 0)
  const end = createEnding(work, now, (currentTime) => screen?.onMoved(currentTime))
  const isDue = () =>
    !parts.closed &&
    Boolean(parts.handIn || unsent().length || work.waiting.includes('begun') || isLeft())

  /** A list may be older than a save that was answered before it: it would bring back what was replaced. */
  async function listed(): Promise<Answers> {
    const before = saves
    const theirs = await backEnd.answers()
    return saves === before ? theirs : listed()
  }

  /** Takes over what other devices have saved; true if they have. */
  async function read(): Promise<boolean> {
    const theirs = await listed()
    const before = answers()
    const isBlank = !Object.keys(theirs).length && Object.keys(before).length > 0
    // Of an attempt that has ended it lists no answers, though it has them.
    if (isBlank && (await backEnd.standing()) !== 'open') return false
    // What the server lacks goes out again.
    const lacking = Object.fromEntries(Object.keys(before).map((id) => [id, null]))
    const changed = await work.learn({ ...lacking, ...theirs }, screen?.inUse())
    const { texts = [] } = parts.about ?? {}
    for (const id of changed) if (!texts.includes(id)) await work.choose(id, false)
    const isOther =
      changed.length > 0 ||
      Object.entries(theirs).some(([id, one]) => parts[id] === one && one !== (before[id] ?? ''))
    // A later look finds nothing new.
    if (isOther && parts.handIn === 'learner') await work.put('elsewhere', true)
    if (isOther) screen?.onOther()
    return isOther
  }

  /** A server that can't list its answers may take new ones all the same. */
  async function compare(): Promise<boolean> {
    try {
      const isOther = await read()
      await noteAnswer('answers')
      return isOther
    } catch (failure) {
      showFault(failure)
      if (!(failure instanceof HttpFailure)) return false
      if (isOutOfReach(failure)) throw failure
      // What is sent unseen may replace a newer answer.
      if (isMute(failure) && (await isWorthAsking('answers'))) throw failure
      return false
    }
  }

  /**
   * Whether a question that the server fails to answer is worth asking again. Since when it does stays with the
   * attempt: the app may only be opened briefly, time and again.
   */
  async function isWorthAsking(question: Question): Promise<boolean> {
    const { since, times } = parts.unsure?.[question] ?? { since: Date.now(), times: 0 }
    await work.put('unsure', { ...parts.unsure, [question]: { since, times: times + 1 } })
    const patience = PATIENCE[question === 'end' && !screen ? 'left' : question]
    // A phone's clock may have been put right meanwhile.
    return times < TRIES || Math.abs(Date.now() - since) < patience
  }

  async function noteAnswer(question: Question): Promise<void> {
    const { [question]: known, ...others } = parts.unsure ?? {}
    if (known) await work.put('unsure', others)
  }

  async function post(due: Partial<Parts>, handIn: HandInReason | undefined): Promise<Verdict> {
    const { about } = parts
    failed = undefined
    const isFirst = !handIn && 'begun' in due
    // Offline nothing leaves: who hands in elsewhere then must not pass for this one.
    if (handIn && navigator.onLine) await work.put('sent', true)
    const carried = Object.entries(answers()).filter(([id]) =>
      handIn ? !(id in work.rivals) : id in due,
    )
    const all = answers()
    const questions = about?.questions ?? []
    const answeredCount = questions.filter((ids) => ids.some((id) => all[id])).length
    try {
      const { status, currentTime, endTime } = await backEnd.submit({
        kind: handIn ? 'handIn' : isFirst ? 'first' : 'save',
        isForced: handIn !== undefined && handIn !== 'learner',
        answers: Object.fromEntries(carried),
        answeredCount,
        noAnswerCount: questions.length - answeredCount,
        at: now(),
      })
      saves += 1
      isOffline.value = false
      if (status === 3 && currentTime && endTime) await end.hear({ currentTime, endTime })
      if (status === 1 || status === 3) return 'taken'
      // Without a word about it the paper may be handed in all the same.
      return handIn && status === undefined ? 'unclear' : 'refused'
    } catch (failure) {
      failed = failure
      showFault(failure)
      // Nobody is there to decide anew about a paper whose time is up: any trouble of the server may pass.
      const goesOn = handIn !== undefined && handIn !== 'learner'
      const isTrouble = goesOn && mayHaveArrived(failure as HttpFailure)
      return isRefusal(failure) && !isTrouble ? 'refused' : 'unclear'
    }
  }
  let failed: unknown

  async function drop(): Promise<void> {
    const { handIn, refusedSince } = parts
    const state = { sent: true, elsewhere: true, refusedSince: refusedSince! }
    await work.forget({ handIn: handIn!, ...state })
  }

  /**
   * All that waits, but for a hand-in that was decided meanwhile: the server wasn't asked about it. Where
   * something was refused before, what is new may go through without it.
   */
  async function send(handIn?: HandInReason): Promise<Verdict | 'busy' | 'nothing'> {
    const { refused } = work
    const waiting = work.waiting.filter(
      (part) => part !== 'active' && (handIn || part !== 'handIn'),
    )
    // What only this device needs goes along with the rest.
    if (!handIn && !waiting.some((part) => isAnswer(part) || part === 'begun')) return 'nothing'
    const fresh = waiting.filter((part) => !refused.includes(part))
    const sendOnly = (only: string[]) => work.send((due) => post(due, handIn), undefined, only)
    const verdict = await sendOnly(waiting)
    const isMixed = refused.length > 0 && fresh.length > 0 && !handIn
    return verdict === 'refused' && isMixed ? sendOnly(fresh) : verdict
  }

  /** It ended without a hand-in from here, or with one whose answer got lost. */
  async function close(standing: 'handedIn' | 'over'): Promise<Outcome> {
    const reason = parts.handIn
    if (standing === 'handedIn' && parts.sent) return done(reason)
    await drop()
    if (unsent().length && (await send()) === 'unclear') return { isWaiting: true }
    const missing = unsent().filter((id) => parts[id]).length
    isOver.value = true
    await work.put('closed', true)
    return { end: 'closed', reason, missing, isPassed: standing === 'over' }
  }

  async function done(reason: HandInReason | undefined): Promise<Outcome> {
    isOver.value = true
    // Of two texts the server has the other one: this one stays here.
    const missing = Object.keys(work.rivals).filter((id) => parts[id]).length
    if (missing) await work.put('closed', true).then(drop)
    else await work.forget()
    return { end: 'done', reason, missing }
  }

  /** early: there is time left. unsure: the server should say it, and fails to. unknown: nobody can say it. */
  async function timeLeft(
    reason: HandInReason | undefined,
    isOther: boolean,
  ): Promise<{ left: 'over' | 'early' | 'unsure' | 'unknown'; failure?: unknown }> {
    const told = await backEnd.times()
    const { currentTime = now(), endTime } = told
    const isUp = (named?: number) => currentTime - end.endBy(named) > -1000
    // A paper that was left ends by the server's clock alone, and not while the learner goes on elsewhere.
    if (!reason && !endTime && (!told.currentTime || isOther)) return { left: 'unknown' }
    if (!isUp(endTime)) {
      await end.hear({ currentTime, endTime })
      await noteAnswer('end')
      return { left: 'early' }
    }
    // Some servers tell of another end only where something is saved.
    const known = parts.about!.endTime
    const sent = await send()
    if (sent === 'busy') return { left: 'unsure' }
    const verdict = sent === 'nothing' ? await post({ begun: true }, undefined) : sent
    const isMoved = parts.about!.endTime !== known
    const failure = told.failure ?? (verdict === 'unclear' ? failed : undefined)
    if (isMoved || !failure) await noteAnswer('end')
    else if (await isWorthAsking('end')) return { left: 'unsure', failure }
    return { left: isMoved && !isUp() ? 'early' : 'over' }
  }

  async function exchange(): Promise<Outcome> {
    let reason = parts.handIn
    // Another tab may have heard of another end.
    if (!screen) await work.refresh()
    // A screen that never sent it knows that the attempt runs.
    if (parts.sent || !screen) {
      const standing = await backEnd.standing()
      if (standing !== 'open') return close(standing)
    }
    // At the start all learners of an exam would ask at once.
    const isBlank = !reason && !isLeft() && !Object.keys(answers()).length
    const isOther = !isBlank && (await compare())
    if (reason === 'learner' && parts.elsewhere)
      return drop().then(() => ({ end: 'elsewhere', reason }))
    if (reason === 'time' || (!reason && isLeft())) {
      const { left, failure } = await timeLeft(reason, isOther)
      if (left === 'unknown') await end.wakeAt(Date.now() + AFTER_REFUSAL)
      if (left === 'early' && reason) return drop().then(() => ({ end: 'early', reason }))
      if (left === 'unsure') return { isWaiting: true, failure }
      if (left === 'over' && !reason) {
        reason = 'time'
        await work.put('handIn', reason)
      }
    }
    const wasSent = parts.sent
    const isAnswered = unsent().length > 0
    const verdict = await send(reason)
    isOffline.value = verdict === 'unclear'
    if (verdict === 'taken' && reason) return done(reason)
    if (verdict === 'refused') {
      if (!wasSent) await work.forget({ sent: true })
      const standing = await backEnd.standing()
      if (standing !== 'open') return close(standing)
      if (!reason) return { failure: failed }
      if (reason !== 'learner') return insist(reason)
      await drop()
      return { end: 'refused', reason, failure: failed }
    }
    const isWaiting = verdict !== 'nothing' && (verdict !== 'taken' || unsent().length > 0)
    return { isWaiting, isSaved: verdict === 'taken' && isAnswered && !isWaiting }
  }

  /** Nobody's own wish can't be taken back by a refusal either: the learner hears of it once. */
  async function insist(reason: HandInReason): Promise<Outcome> {
    const since = parts.refusedSince
    if (!since) await work.put('refusedSince', Date.now())
    else if (Date.now() - since > REFUSED_FOR) {
      await drop()
      await end.wakeAt(0)
      return {}
    }
    const next = { reason, isWaiting: true, after: AFTER_REFUSAL }
    return since ? next : { ...next, end: 'refused', failure: failed }
  }

  async function attemptOnce(): Promise<Outcome> {
    if (!isDue()) return {}
    const rest = quietUntil - performance.now()
    if (rest >= 1) return { isWaiting: true, after: rest }
    failed = undefined
    const outcome = await tried()
    failures.value = outcome.isWaiting ? failures.value + 1 : 0
    if (!outcome.isWaiting || outcome.after) return outcome
    const { retryAfter = 0 } = (outcome.failure ?? failed ?? {}) as Partial<HttpFailure>
    // What a killed page had begun holds it up no longer than it must.
    const after = Math.min(pauseAfter(failures.value - 1, PAUSES), turnsEndIn())
    if (!retryAfter) return { ...outcome, after }
    quietUntil = performance.now() + retryAfter * 1000 + after
    return { ...outcome, after: retryAfter * 1000 + after }
  }

  async function tried(): Promise<Outcome> {
    isSending.value = true
    try {
      return await exchange()
    } catch (failure) {
      failed = failure
      showFault(failure)
      isOffline.value = !isRefusal(failure)
      const { handIn } = parts
      if (!isOffline.value && handIn && handIn !== 'learner') return insist(handIn)
      return { isWaiting: isOffline.value, failure }
    } finally {
      isSending.value = false
    }
  }

  return {
    parts,
    answer: (id: Id): string => String(parts[id] ?? ''),
    isChecked: (id: Id): boolean => Boolean(parts[CHECK + id]),
    /** The attempt was opened on this device before. */
    isKnown: () => Object.keys(answers()).length > 0,
    isDue,
    read,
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
      if (!unsent().length) return 'saved'
      if (work.saving === 'full') return 'full'
      return isOffline.value ? 'offline' : 'kept'
    },
    get handInState(): HandIn {
      if (isOver.value || parts.closed) return 'over'
      if (!parts.handIn) return 'open'
      return isSending.value && !failures.value ? 'sending' : 'waiting'
    },
    /** Texts that were written here and elsewhere, with the other one. */
    get rivals(): Answers {
      const { texts = [] } = parts.about ?? {}
      const rivals = Object.entries(work.rivals as Answers)
      return Object.fromEntries(rivals.filter(([id]) => texts.includes(id)))
    },
    choose: (id: Id, isMine: boolean) => work.choose(String(id), isMine),
    isOver: readonly(isOver),

    /** `isNew`: the server was never told of this attempt. */
    async begin(about: About, isNew: boolean): Promise<void> {
      // An administrator has opened it again: what came too late then goes now.
      if (parts.closed) await work.forget({ closed: true })
      await work.put('about', end.opened(about))
      if (isNew) await work.put('begun', true)
    },
    extend: end.extend,
    /** Asks the server what time it is, and when the time is up. */
    readTimes: (): Promise<void> => backEnd.times().then(end.hear),
    /** False when the device can't keep it. */
    give: (id: Id, answer: string): Promise<boolean> => work.put(String(id), answer),
    check: (id: Id, isChecked: boolean): Promise<boolean> => work.put(CHECK + id, isChecked),
    turn: (active: number): Promise<boolean> => work.put('active', active),
    decide: (reason: HandInReason): Promise<boolean> => work.put('handIn', reason),

    /** Reads first, then sends what waits; whoever has the paper on the screen hears of it. */
    deliver(): Promise<Outcome> {
      delivery ??= attemptOnce().finally(() => (delivery = undefined))
      return delivery
    },
    /** Before the paper is asked for. Rejects when the back end can't say how the attempt stands. */
    async settle(): Promise<Outcome> {
      // That may be the hand-in.
      const running = await delivery
      if (running?.end) return running
      if (!parts.about) return {}
      quietUntil = 0
      await end.wakeAt(Date.now())
      const outcome = await this.deliver()
      // One that was under way already may not have asked.
      const latest = !outcome.end && isLeft() ? await this.deliver() : outcome
      if (!latest.end && isLeft() && !parts.handIn) throw latest.failure ?? new HttpFailure(0)
      return latest
    },
    /** The clock that said so was wrong. What may have arrived is the server's to decide. */
    async resume(): Promise<void> {
      if (parts.handIn === 'time' && !parts.sent && !isSending.value) await drop()
    },
    show(shown: Screen): () => void {
      screen = shown
      return () => {
        if (screen === shown) screen = undefined
      }
    },
    screen: () => screen,
    /** Another device goes on, or the server ended it: nothing can be changed here any more. */
    lock(): void {
      isOver.value = true
    },
    unlock(): void {
      isOver.value = false
    },
    forget: () => work.forget(),
  }
}

const isOutOfReach = (failure: HttpFailure): boolean =>
  isNotNow(failure) || [0, 401, 408].includes(failure.status)
