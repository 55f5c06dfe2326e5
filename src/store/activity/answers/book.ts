import { ref } from 'vue'
import { mirrorSoon } from '@/commons/storage/mirror'
import { rootVm } from '@/commons/session/setVm'
import { keep, kept } from '@/platform/storage'
import { type Id, sameId } from '../../records'

/*
 * The answers of one attempt at an exam, by question, in the form in which they travel.
 * Two texts in local storage hold them. What waits to be sent is written at every tap and so stays
 * small; what the server has is written with each submission. Every attempt has texts of its own, so
 * neither another exam nor another member on this phone can overwrite them.
 */

export type Answers = Record<string, string>

export interface Attempt {
  examId: Id
  recordId: Id
}

interface Owned {
  examId: string
  memberId: string
  /** Of the last writing. */
  at: number
}

/** What only this device knows. */
interface Waiting extends Owned {
  answers: Answers
  /** Questions that the learner wants to look at again. */
  checks: string[]
}

/** What the server has, as far as this device knows. */
interface Server extends Owned {
  /** The time that the last confirmed submission carried, on the server's clock. */
  savedAt: number
  /** The confirmed answer, then those of submissions whose reply never came. */
  answers: Record<string, string[]>
}

const WAITING = 'increment_answers.'
const SERVER = 'answer_records.'
const KEPT_FOR = 90 * 86_400_000

export type AnswerBook = ReturnType<typeof createBook>

const books = new Map<string, AnswerBook>()
let booksOf = ''

/** One book for each attempt: a submission of the screen just left may still be under way. */
export function openBook(attempt: Attempt): AnswerBook {
  if (booksOf !== memberId()) closeBooks()
  booksOf = memberId()
  const key = String(attempt.recordId)
  const book = books.get(key) ?? createBook(attempt)
  books.set(key, book)
  return book
}

/** Drops the copies in memory, never what is stored. */
export const closeBooks = (): void => books.clear()

function createBook({ examId, recordId }: Attempt) {
  const owner = { examId: String(examId), memberId: memberId(), at: 0 }
  let waiting = kept<Waiting>(WAITING + recordId) ?? { ...owner, answers: {}, checks: [] }
  const known = kept<Server>(SERVER + recordId)
  let server = known ?? { ...owner, savedAt: 0, answers: {} }
  /** What storage had no room for exists here alone. */
  const unkept = new Set<string>()
  const isWaiting = ref(Object.keys(waiting.answers).length > 0)
  let isKnown = known !== undefined
  let queue: Promise<unknown> = Promise.resolve()

  const write = (key: string, record: Owned) => {
    record.at = Date.now()
    const isKept = keep(key + recordId, JSON.stringify(record))
    if (isKept) unkept.delete(key)
    else unkept.add(key)
    mirrorSoon()
    return isKept
  }
  /** Before each change: the paper may be open in another tab, which writes there too. */
  const latest = <T extends Owned>(key: string, record: T): T =>
    unkept.has(key) ? record : (kept<T>(key + recordId) ?? record)
  const readBoth = () => {
    waiting = latest(WAITING, waiting)
    server = latest(SERVER, server)
  }
  const writeBoth = () => {
    isWaiting.value = Object.keys(waiting.answers).length > 0
    isKnown = true
    // In this order, or a kill between the two would lose confirmed answers.
    write(SERVER, server)
    write(WAITING, waiting)
  }

  return {
    /** This device has seen the attempt before. */
    isKnown: () => isKnown,
    isWaiting,
    /** Runs one task of the attempt after the other. */
    inTurn<T>(task: () => Promise<T>): Promise<T> {
      const turn = queue.then(task)
      queue = turn.catch(() => {})
      return turn
    },
    answer: (id: Id): string => waiting.answers[id] ?? server.answers[id]?.[0] ?? '',
    isChecked: (id: Id): boolean => waiting.checks.includes(String(id)),

    /** False when the device's storage is full. */
    give(id: Id, answer: string): boolean {
      waiting = latest(WAITING, waiting)
      waiting.answers[id] = answer
      isWaiting.value = true
      return write(WAITING, waiting)
    },

    check(id: Id, isChecked: boolean): boolean {
      waiting = latest(WAITING, waiting)
      waiting.checks = waiting.checks.filter((checked) => checked !== String(id))
      if (isChecked) waiting.checks.push(String(id))
      return write(WAITING, waiting)
    },

    /** What the next submission carries. The server may have it from now on, even without a reply. */
    send(): Answers {
      readBoth()
      const sent = { ...waiting.answers }
      for (const [id, answer] of Object.entries(sent)) {
        const known = (server.answers[id] ??= [''])
        if (!known.includes(answer)) known.push(answer)
      }
      write(SERVER, server)
      return sent
    },

    /** An answer that changed since it was sent goes on waiting. */
    confirm(sent: Answers, savedAt: number): void {
      readBoth()
      for (const [id, answer] of Object.entries(sent)) {
        server.answers[id] = [answer]
        if (waiting.answers[id] === answer) delete waiting.answers[id]
      }
      server.savedAt = Math.max(server.savedAt, savedAt)
      writeBoth()
    },

    /** Whether no other device has saved the attempt after this one. */
    isLatest(lastCacheTime: number): boolean {
      readBoth()
      return isKnown && server.savedAt >= lastCacheTime
    },

    /**
     * Takes over what the server has. Where that never came from here, another device was later and its
     * answer holds; everywhere else an answer that waits is the newer one. True if another was later.
     */
    learn(answers: Answers): boolean {
      readBoth()
      let isOther = false
      for (const id of new Set([...Object.keys(answers), ...Object.keys(server.answers)])) {
        const answer = answers[id] ?? ''
        const known = server.answers[id] ?? ['']
        if (known.includes(answer)) {
          server.answers[id] = [answer, ...known.filter((one) => one !== answer)]
          continue
        }
        isOther = true
        server.answers[id] = [answer]
        delete waiting.answers[id]
      }
      writeBoth()
      return isOther
    },

    forget(): void {
      books.delete(String(recordId))
      for (const key of [WAITING, SERVER]) localStorage.removeItem(key + recordId)
      mirrorSoon()
    },
  }
}

const isOwn = (examId: Id) => (owned: Owned) =>
  sameId(owned.examId, examId) && owned.memberId === memberId()

/** Before a new attempt: the member's earlier ones at this exam are over. */
export function forgetAnswers(examId: Id): void {
  removeWhere(isOwn(examId))
}

/** The attempt at this exam that the member was last seen to answer on this device. */
export function knownAttempt(examId: Id): Id | undefined {
  const isOwned = isOwn(examId)
  const found = storedKeys()
    .map((key) => ({ key, owned: kept<Owned>(key) }))
    .filter(({ owned }) => owned && isOwned(owned))
  found.sort((one, other) => other.owned!.at - one.owned!.at)
  return found[0] && recordOf(found[0].key)
}

/** Attempts that ended without this device. */
export function forgetOldAnswers(): void {
  removeWhere(({ at }) => at < Date.now() - KEPT_FOR)
}

const recordOf = (key: string) => key.slice(key.indexOf('.') + 1)

function storedKeys(): string[] {
  const keys = Array.from({ length: localStorage.length }, (_, place) => localStorage.key(place)!)
  return keys.filter((key) => key.startsWith(WAITING) || key.startsWith(SERVER))
}

function removeWhere(isOver: (owned: Owned) => boolean): void {
  for (const key of storedKeys()) {
    const owned = kept<Owned>(key)
    if (owned && !isOver(owned)) continue
    localStorage.removeItem(key)
    // A reset attempt may go on under its old id.
    books.delete(recordOf(key))
  }
  mirrorSoon()
}

const memberId = () => String(rootVm.global.currentUser?.id ?? '')
