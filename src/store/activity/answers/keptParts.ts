import type { Work } from '@/commons/keeping/work'
import type { Id } from '../../records'

/** The answers of one attempt by question, in the form in which they travel. */
export type Answers = Record<string, string>

export type HandInReason = 'learner' | 'time' | 'switches' | 'administrator'

/** Nobody's own wish. */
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

/** What this device keeps of an attempt. */
export interface Parts {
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
  /** Another number since the server last answered a submission, from whatever tab. */
  saved: number
  /** It is over, and the learner knows. */
  closed: boolean
  /** Position of the question that is shown. Only this device knows it. */
  active: number
  /** Answers, and by `checkOf` the questions to be looked at again. */
  [part: string]: unknown
}

export type Kept = Work<Parts>

const OWN = new Set([
  'about',
  'handIn',
  'sent',
  'elsewhere',
  'refusedSince',
  'unsure',
  'begun',
  'saved',
  'closed',
  'active',
])
const CHECK = 'check/'
export const checkOf = (id: Id): string => CHECK + id
export const isAnswer = (part: string): boolean => !OWN.has(part) && !part.startsWith(CHECK)

export const answersIn = ({ parts }: Kept): Answers =>
  Object.fromEntries(
    Object.entries(parts).flatMap(([part, answer]) =>
      isAnswer(part) ? [[part, String(answer ?? '')]] : [],
    ),
  )

export const unsentIn = ({ waiting }: Kept): string[] => waiting.filter(isAnswer)

/** The attempt goes on. */
export function takeHandInBack(work: Kept): Promise<void> {
  const { handIn, refusedSince } = work.parts as Parts
  return work.forget({ handIn, refusedSince, sent: true, elsewhere: true })
}
