import { readonly, ref } from 'vue'
import { HttpFailure } from '@/commons/network/http'
import { type Verdict, type Work, openWork } from '@/commons/keeping/work'
import type { Id } from '../../records'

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
  times(endTime: number): Promise<ServerTimes>
}

export type HandInReason = 'learner' | 'time' | 'switches' | 'administrator'

/** What must be known of a paper to send its answers when it isn't open. */
export interface About {
  examId: Id
  name: string
  endTime: number
  /** The ids that each question is answered under; a reading has several. */
  questions: string[][]
  /** Answers that are written: nobody but the learner can choose between two of them. */
  texts: string[]
  openedAt: number
}

interface Parts {
  about: About
  handIn: HandInReason
  /** The hand-in has left this device. */
  sent: boolean
  /** The server was told that the attempt has begun. */
  begun: boolean
  /** It is over, and the learner knows. */
  closed: boolean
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
  /** Another try may bring it through. */
  isWaiting?: boolean
  failure?: unknown
}

/** The paper while it is on the screen. */
export interface Screen {
  /** The question whose text is being written. */
  inUse(): string[]
  /** On the server's clock. */
  now(): number
  /** An administrator moved the end. */
  onMoved(times: ServerTimes): void
  /** Answers came from another device. */
  onOther(): void
  onOutcome(outcome: Outcome): void
}

const OWN = new Set(['about', 'handIn', 'sent', 'begun', 'closed'])
const CHECK = 'check/'
const isAnswer = (part: string) => !OWN.has(part) && !part.startsWith(CHECK)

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

  const answers = (): Answers =>
    Object.fromEntries(
      Object.entries(parts).flatMap(([part, answer]) =>
        isAnswer(part) ? [[part, String(answer ?? '')]] : [],
      ),
    )
  const unsent = () => work.waiting.filter(isAnswer)
  const isDue = () =>
    !parts.closed && Boolean(parts.handIn || unsent().length || work.waiting.includes('begun'))

  /** Takes over what other devices have saved; true if they have. */
  async function read(): Promise<boolean> {
    const theirs = await backEnd.answers()
    const before = answers()
    const isBlank = !Object.keys(theirs).length && Object.keys(before).length > 0
    // Of an attempt that has ended it lists no answers, though it has them.
    if (isBlank && (await backEnd.standing()) !== 'open') return false
    // What the server lacks goes out again.
    const lacking = Object.fromEntries(Object.keys(before).map((id) => [id, null]))
    const changed = await work.learn({ ...lacking, ...theirs }, screen?.inUse())
    const { texts = [] } = parts.about ?? {}
    for (const id of changed) if (!texts.includes(id)) await work.settle(id, false)
    const isOther =
      changed.length > 0 ||
      Object.entries(theirs).some(([id, one]) => parts[id] === one && one !== (before[id] ?? ''))
    if (isOther) screen?.onOther()
    return isOther
  }

  async function post(due: Partial<Parts>): Promise<Verdict> {
    const { handIn, about } = parts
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
        at: screen?.now() ?? Date.now(),
      })
      isOffline.value = false
      if (status === 3 && currentTime && endTime) await move({ currentTime, endTime })
      return status === 1 || status === 3 ? 'taken' : 'refused'
    } catch (failure) {
      failed = failure
      return isRefusal(failure) ? 'refused' : 'unclear'
    }
  }
  let failed: unknown

  async function move(times: ServerTimes): Promise<void> {
    await work.put('about', { ...parts.about!, endTime: times.endTime })
    screen?.onMoved(times)
  }

  async function drop(): Promise<void> {
    await work.forget({ handIn: parts.handIn!, sent: true })
  }

  /** It ended without a hand-in from here, or with one whose answer got lost. */
  async function close(standing: 'handedIn' | 'over'): Promise<Outcome> {
    const reason = parts.handIn
    if (standing === 'handedIn' && parts.sent) return done(reason)
    await drop()
    if (unsent().length && (await work.send(post)) === 'unclear') return { isWaiting: true }
    const missing = unsent().filter((id) => parts[id]).length
    isOver.value = true
    await work.put('closed', true)
    return { end: 'closed', reason, missing, isPassed: standing === 'over' }
  }

  async function done(reason: HandInReason | undefined): Promise<Outcome> {
    isOver.value = true
    // Of two texts the server has the other one: this one stays here.
    if (Object.keys(work.rivals).length) await work.put('closed', true)
    else await work.forget()
    return { end: 'done', reason }
  }

  async function exchange(): Promise<Outcome> {
    const reason = parts.handIn
    // A screen that never sent it knows that the attempt runs.
    if (parts.sent || !screen) {
      const standing = await backEnd.standing()
      if (standing !== 'open') return close(standing)
    }
    const isOther = Object.keys(answers()).length > 0 && (await read())
    if (reason === 'learner' && isOther) return drop().then(() => ({ end: 'elsewhere', reason }))
    if (reason === 'time') {
      const times = await backEnd.times(parts.about!.endTime)
      if (times.endTime - times.currentTime >= 1000) {
        await drop()
        await move(times)
        return { end: 'early', reason }
      }
    }
    const wasSent = parts.sent
    const verdict = await work.send(post)
    if (verdict === 'taken' && reason) return done(reason)
    if (verdict === 'refused') {
      if (!wasSent) await work.forget({ sent: true })
      const standing = await backEnd.standing()
      if (standing !== 'open') return close(standing)
      if (!reason) return {}
      await drop()
      return { end: 'refused', reason, failure: failed }
    }
    const isWaiting = verdict !== 'nothing' && (verdict !== 'taken' || unsent().length > 0)
    isOffline.value = verdict === 'unclear'
    return { isWaiting, isSaved: verdict === 'taken' && !isWaiting }
  }

  async function attemptOnce(): Promise<Outcome> {
    if (!isDue()) return {}
    isSending.value = true
    try {
      return await exchange()
    } catch (failure) {
      isOffline.value = !isRefusal(failure)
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
    get saving(): Saving {
      if (!unsent().length) return 'saved'
      if (work.saving === 'full') return 'full'
      return isOffline.value ? 'offline' : 'kept'
    },
    get handInState(): HandIn {
      if (isOver.value || parts.closed) return 'over'
      if (!parts.handIn) return 'open'
      return isSending.value ? 'sending' : 'waiting'
    },
    /** Texts that were written here and elsewhere, with the other one. */
    get rivals(): Answers {
      const { texts = [] } = parts.about ?? {}
      const rivals = Object.entries(work.rivals as Answers)
      return Object.fromEntries(rivals.filter(([id]) => texts.includes(id)))
    },
    choose: (id: Id, isMine: boolean) => work.settle(String(id), isMine),
    isOver: readonly(isOver),

    /** `isNew`: the server was never told of this attempt. */
    async begin(about: About, isNew: boolean): Promise<void> {
      await work.put('about', about)
      if (isNew) await work.put('begun', true)
    },
    /** False when the device can't keep it. */
    give: (id: Id, answer: string): Promise<boolean> => work.put(String(id), answer),
    check: (id: Id, isChecked: boolean): Promise<boolean> => work.put(CHECK + id, isChecked),
    decide: (reason: HandInReason): Promise<boolean> => work.put('handIn', reason),

    /** Reads first, then sends what waits; whoever has the paper on the screen hears of it. */
    deliver(): Promise<Outcome> {
      delivery ??= attemptOnce().finally(() => (delivery = undefined))
      return delivery
    },
    /** Answers that the server may have, by question: the latest confirmed one, then those after it. */
    async recall(versions: [id: string, answers: string[]][]): Promise<void> {
      const most = Math.max(0, ...versions.map(([, answers]) => answers.length))
      for (let place = 0; place < most; place += 1) {
        const layer = versions.filter(([, answers]) => place < answers.length)
        if (!place) await work.learn(Object.fromEntries(layer.map(([id, [first]]) => [id, first])))
        else {
          await Promise.all(layer.map(([id, answers]) => work.put(id, answers[place])))
          await work.send(async () => 'unclear')
        }
      }
    },
    /** Before the paper is asked for. Rejects when the back end can't say how the attempt stands. */
    async settle(): Promise<Outcome> {
      if (parts.closed) return work.forget().then(() => ({}))
      const standing = await backEnd.standing()
      if (standing !== 'open') return close(standing)
      return parts.handIn ? this.deliver() : {}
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

/** An answer that says no. 401 only ends the session, and says nothing about the attempt. */
function isRefusal(failure: unknown): boolean {
  const status = failure instanceof HttpFailure ? failure.status : 0
  return status >= 400 && status < 500 && status !== 401
}
