import type { Work } from '@/commons/keeping/work'
import type { Id } from '../../records'

/** The answers of one attempt by question, in the form in which they travel. */
export type Answers = Record<string, string>

export type HandInReason = 'learner' | 'time' | 'switches' | 'administrator'

/** Decided by the time, too many switches or an administrator, not by the learner. */
export const isForced = (reason?: HandInReason): boolean =>
  reason !== undefined && reason !== 'learner'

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

/** What a server may fail to say: whether the end was put off, and which answers it has. */
export type Question = 'end' | 'answers'

/** Older versions of the client send any other part as an answer, unless its name begins with `check/`. */
interface FirstNotes {
  about: About
  handIn: HandInReason
  /** The hand-in has left this device. */
  sent: boolean
  /** Since when the server refuses a hand-in that the learner hasn't decided. */
  refusedSince: number
  /** The server was told that the attempt has begun. */
  begun: boolean
  /** It is over, and the learner knows. */
  closed: boolean
  /** Position of the question that is shown. Only this device knows it. */
  active: number
}

interface Notes {
  /** The learner has gone on elsewhere since. */
  elsewhere: boolean
  /** Texts that a hand-in goes without, as somebody on the way keeps them back. */
  left: string[]
  /** What the server fails to say. */
  unsure: { [question in Question]?: { since: number; times: number } }
  /**
   * Another number since the server last answered a submission, from whatever tab. Its whole part is the time that went
   * along with that one.
   */
  saved: number
}

/** An earlier version, in another tab or put back into service, sends what it doesn't know, but for marks. */
type Marked<T> = { [Note in keyof T & string as `check/${Note}`]: T[Note] }

/** What this device keeps of an attempt. */
export interface Parts extends FirstNotes, Marked<Notes> {
  /** Answers, and by `checkOf` the questions to be looked at again. */
  [part: string]: unknown
}

export type Kept = Work<Parts>

export const checkOf = (id: Id): string => `check/${id}`

/** Whatever else is kept, by this version or a later one, is nothing to the server. */
export function answerIdsOf({ parts }: Kept): Set<string> {
  return new Set(parts.about?.questions.flat())
}

export function answersIn(work: Kept): Answers {
  const ids = [...answerIdsOf(work)].filter((id) => id in work.parts)
  return Object.fromEntries(ids.map((id) => [id, String(work.parts[id] ?? '')]))
}

export function unsentIn(work: Kept): string[] {
  const ids = answerIdsOf(work)
  return work.waiting.filter((part) => ids.has(part))
}

/** The attempt goes on. */
export function takeHandInBack(work: Kept): Promise<void> {
  const { handIn, refusedSince, 'check/left': left } = work.parts as Parts
  const notes = { 'check/elsewhere': true, 'check/left': left }
  return work.forget({ handIn, refusedSince, sent: true, ...notes })
}
