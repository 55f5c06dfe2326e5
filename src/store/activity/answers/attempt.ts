import { computed, readonly, ref } from 'vue'
import { HttpFailure } from '@/commons/network/http'
import type { Id } from '../../records'
import { type Answers, type Attempt, openBook } from './book'

/** What an attempt needs of the back end; tests bring one of their own. */
export interface BackEnd {
  submit(submission: Submission): Promise<{ status?: number }>
  answers(): Promise<Answers>
  isHandedIn(): Promise<boolean>
}

export interface Submission {
  /** first: tells the server of an attempt that was never submitted. */
  kind: 'first' | 'save' | 'handIn'
  answers: Answers
  at: number
}

/**
 * saved: the server has every answer. kept: some wait on this device for the next save. offline: they
 * wait for the network. full: the device can't keep them; they exist on the screen alone.
 */
export type Saving = 'saved' | 'kept' | 'offline' | 'full'

/** waiting: decided, and repeated until the server has it. over: handed in, by whomever. */
export type HandIn = 'open' | 'sending' | 'waiting' | 'over'

type Outcome = 'taken' | 'refused' | 'unreachable'

/**
 * done: the server took it. closed: the attempt had ended without this hand-in. refused: it goes on.
 * early: the time isn't up after all. left: the screen was left before the server could be reached.
 */
export type HandInResult = 'done' | 'closed' | 'refused' | 'early' | 'left'

const RETRY_AFTER = 10_000

export type OpenAttempt = ReturnType<typeof openAttempt>

/** One attempt: keeps each answer at once, submits one thing at a time, and hands in once and last. */
export function openAttempt(
  attempt: Attempt,
  backEnd: BackEnd,
  { now = Date.now, onClosed = () => {} }: { now?: () => number; onClosed?: () => void } = {},
) {
  const book = openBook(attempt)
  const isOffline = ref(false)
  const isFull = ref(false)
  const handInState = ref<HandIn>('open')
  const isOpen = () => handInState.value === 'open'
  let hasLeft = false
  let failure: unknown
  let wake = () => {}

  async function submit(kind: Submission['kind']): Promise<Outcome> {
    const submission = { kind, answers: book.send(), at: now() }
    try {
      const { status } = await backEnd.submit(submission)
      isOffline.value = false
      if (status !== 1 && status !== 3) return 'refused'
      isFull.value = false
      book.confirm(submission.answers, kind === 'first' ? 0 : submission.at)
      return 'taken'
    } catch (error) {
      failure = error
      const status = error instanceof HttpFailure ? error.status : 0
      isOffline.value = status === 0 || status >= 500
      // 401: the session ended, which says nothing about the attempt.
      return isOffline.value || status === 401 ? 'unreachable' : 'refused'
    }
  }

  const wasHandedIn = () => backEnd.isHandedIn().catch(() => false)

  /** Sends what waits; true if the server took something. */
  async function save(kind: 'first' | 'save' = 'save'): Promise<boolean> {
    const isDue = () => isOpen() && (kind === 'first' || book.isWaiting.value)
    const outcome = await book.inTurn(async () => (isDue() ? submit(kind) : undefined))
    if (outcome === 'refused' && isOpen() && (await wasHandedIn()) && isOpen()) {
      handInState.value = 'over'
      onClosed()
    }
    return outcome === 'taken'
  }

  const pause = () =>
    new Promise<void>((resolve) => {
      const timer = setTimeout(resolve, RETRY_AFTER)
      wake = () => {
        clearTimeout(timer)
        resolve()
      }
    })

  function end(result: 'done' | 'closed'): HandInResult {
    handInState.value = 'over'
    if (result === 'done') book.forget()
    return result
  }

  /**
   * Repeats until the server has an answer. `isDue` is asked before each try. Undefined when a hand-in is
   * under way already: whoever comes first hands in.
   */
  async function handIn(isDue = async () => true): Promise<HandInResult | undefined> {
    if (!isOpen()) return undefined
    let isRepeated = false
    for (;;) {
      handInState.value = 'sending'
      // The reply to an earlier try may have got lost.
      if (isRepeated && (await wasHandedIn())) return end('done')
      if (!(await isDue())) {
        handInState.value = 'open'
        return 'early'
      }
      const outcome = await book.inTurn(() => submit('handIn'))
      if (outcome === 'taken') return end('done')
      if (hasLeft) return 'left'
      if (await wasHandedIn()) return end(outcome === 'refused' && !isRepeated ? 'closed' : 'done')
      if (outcome === 'refused') {
        handInState.value = 'open'
        return 'refused'
      }
      isRepeated = true
      handInState.value = 'waiting'
      await pause()
      if (hasLeft) return 'left'
    }
  }

  return {
    answer: book.answer,
    isChecked: book.isChecked,
    handInState: readonly(handInState),
    saving: computed<Saving>(() => {
      if (!book.isWaiting.value) return 'saved'
      if (isFull.value) return 'full'
      return isOffline.value ? 'offline' : 'kept'
    }),

    /**
     * Before the first answer is shown. True when another device was later; rejects when neither this
     * device nor the server can tell the answers.
     */
    async restore({ lastCacheTime, wasSaved }: { lastCacheTime: number; wasSaved: boolean }) {
      if (book.isLatest(lastCacheTime)) return false
      try {
        return book.learn(await backEnd.answers())
      } catch (failure) {
        if (wasSaved && !book.isKnown()) throw failure
        return false
      }
    },

    give(id: Id, answer: string): void {
      if (!isOpen()) return
      isFull.value = !book.give(id, answer)
      if (isFull.value) void save()
    },
    check(id: Id, isChecked: boolean): void {
      if (isOpen()) book.check(id, isChecked)
    },
    save,
    handIn,
    /** Why the last submission failed. */
    failure: () => failure,

    /** The network is back. */
    retry(): void {
      wake()
      if (isOffline.value) void save()
    },

    /** Another device goes on with this attempt: it gets what it can't know yet, and nothing else. */
    async handOver(): Promise<void> {
      handInState.value = 'over'
      hasLeft = true
      wake()
      await book.inTurn(async () => {
        if (!book.isWaiting.value) return
        try {
          book.learn(await backEnd.answers())
          if (book.isWaiting.value) await submit('save')
        } catch {
          // They stay here until the attempt is opened again.
        }
      })
    },

    /** It can't go on, though nobody handed it in; what waits stays on this device. */
    close(): void {
      handInState.value = 'over'
    },

    leave({ sends }: { sends: boolean }): void {
      if (sends) void save()
      hasLeft = true
      wake()
    },
  }
}
