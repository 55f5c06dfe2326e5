import { messageApi } from '@/api/home'
import type { Time } from '@/commons/format/time'
import { showFault } from '@/commons/keeping/faults'
import { http, isRefusal } from '@/commons/network/http'
import { type Id, sameId } from '../../records'
import { serverTime } from '../../serverTime'
import {
  type SubmittedAnswers,
  checkOverExamTime,
  getAnswerRecord,
  getExamBasicAction,
  submit_answers,
} from '../examPaperActions'
import { upToDate } from '../ownExam'
import type { About, Answers } from './keptParts'
import { isTurnedAway } from './patience'

export interface ServerTimes {
  currentTime: number
  endTime: number
}

export interface Submission {
  /** first: tells the server of an attempt that was never submitted. */
  kind: 'first' | 'save' | 'handIn'
  /** Not decided by the learner. */
  isForced: boolean
  answers: Answers
  answeredCount: number
  noAnswerCount: number
  at: number
}

/** What an attempt needs of the back end; tests bring one of their own. Each rejects when it isn't reached. */
export interface BackEnd {
  /** How long the next request may last, in ms, where it carries so many letters. */
  limit?(letters: number): number
  submit(submission: Submission): Promise<{ status?: number } & Partial<ServerTimes>>
  answers(): Promise<Answers>
  /** Begins no other attempt. handedIn: this one was. over: another one runs, or it was reset. */
  standing(): Promise<'open' | 'handedIn' | 'over'>
  /** As far as it names them. `failure`: it should have named the end, and failed. A busy one is asked no more. */
  times(): Promise<Partial<ServerTimes> & { failure?: unknown }>
}

const OVER = 5

/** In ms. */
const LIMITS = { first: 20_000, longest: 60_000 }
/** So long before the end, in ms, there is time for another try. */
const LAST_TRY = 15_000
/** So long, in ms, a weak line may need for each letter of a long text. */
const LETTER = 15

/**
 * A server that lets all wait works on each request, whether somebody still waits for it or not: who gives up early
 * and asks again only lengthens the queue. The more a request took, the longer the next one may last. A line that has
 * died looks the same where nothing was answered: what it holds up must not miss the end.
 */
function createPatience(timeLeft: () => number) {
  let longest = LIMITS.first
  let isAnswered = true
  function limit(letters = 0): number {
    const left = timeLeft()
    const needed = Math.max(longest, Math.min(letters * LETTER, LIMITS.longest))
    if (isAnswered || left < 2 * LAST_TRY) return needed
    return Math.min(needed, Math.max(left - LAST_TRY, LIMITS.first))
  }
  return {
    limit,
    async wait<T>(ask: (limit: { timeout: number; once: true }) => Promise<T>): Promise<T> {
      const began = performance.now()
      try {
        const answer = await ask({ timeout: limit(), once: true })
        isAnswered = true
        return answer
      } catch (error) {
        isAnswered = false
        throw error
      } finally {
        const taken = performance.now() - began
        longest = Math.min(Math.max(2 * taken, LIMITS.first), LIMITS.longest)
      }
    },
  }
}

/** Nothing that a number can't hold exactly is made one: an empty answer stays a text. */
function written(answers: Answers, { numbers = [] }: About): SubmittedAnswers['answers'] {
  const isNumber = ([id, answer]: [string, string]) =>
    numbers.includes(id) && String(Number(answer)) === answer
  return Object.fromEntries(
    Object.entries(answers).map((one) => [one[0], isNumber(one) ? Number(one[1]) : one[1]]),
  )
}

/** The back end as one attempt at an exam sees it. */
export function examBackEnd(about: () => About, recordId: Id): BackEnd {
  const { limit, wait } = createPatience(() => {
    // It may be handed in, and forgotten, meanwhile.
    const { endTime = 0, ahead = 0 } = about() ?? {}
    return endTime - Date.now() - ahead
  })
  const record = (examId: Id) => wait((limit) => getExamBasicAction(undefined, examId, limit))
  return {
    limit,

    submit: ({ kind, isForced, answers, answeredCount, noAnswerCount, at }) =>
      wait(() =>
        submit_answers(
          undefined,
          {
            examId: about().examId,
            examRecordId: recordId,
            submitType: kind === 'handIn' ? 'Hand' : 'Auto',
            submitDetailType: kind !== 'handIn' || isForced ? 1 : undefined,
            lastCacheTime: kind === 'first' ? undefined : at,
            noAnswerCount,
            answeredCount,
            answers: written(answers, about()),
          },
          { timeout: limit(Object.values(answers).join('').length) },
        ),
      ),

    answers: () => wait((limit) => getAnswerRecord(undefined, about().examId, limit)),

    async standing() {
      // As for the time left.
      const { examId } = about()
      const { examRecord } = upToDate(examId, await record(examId))
      const { id, status, submitTime, isReset } = examRecord ?? {}
      // A record that names no attempt says nothing of this one.
      if ((id && !sameId(id, recordId)) || isReset === 1) return 'over'
      return submitTime || (status ?? 0) >= OVER ? 'handedIn' : 'open'
    },

    async times() {
      // As for the time left.
      const { examId } = about()
      let failure: unknown
      const told = await wait((limit) => checkOverExamTime(undefined, examId, limit)).catch(
        (error) => {
          showFault(error)
          if (isTurnedAway(error)) throw error
          if (!isRefusal(error)) failure = error
        },
      )
      if (told?.currentTime && told.endTime)
        return { currentTime: told.currentTime, endTime: told.endTime }
      const { examRecord } = await record(examId)
      const askTime = () =>
        http.get<Time>(messageApi().serviceTime, {}, { once: true }).catch(() => undefined)
      const currentTime = examRecord?.currentTime ?? serverTime(await askTime())
      return { failure, ...(currentTime && { currentTime }) }
    },
  }
}
