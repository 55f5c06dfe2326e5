import { ref } from 'vue'
import { showFault } from '@/commons/keeping/faults'
import type { Verdict } from '@/commons/keeping/work'
import { type HttpFailure, isRefusal, mayHaveArrived } from '@/commons/network/http'
import type { Ending } from './ending'
import type { BackEnd, Submission } from './examBackEnd'
import {
  type HandInReason,
  type Kept,
  type Parts,
  answersIn,
  isForced,
  unsentIn,
} from './keptParts'

interface Sent {
  /** busy: another tab is sending. */
  verdict: Verdict | 'busy' | 'nothing'
  failure?: unknown
}

/** In ms. */
const USUAL_LIMIT = 20_000
const MARGIN = 10_000

/** Sends what waits of an attempt, and judges what became of it. */
export function createSending(work: Kept, backEnd: BackEnd, end: Ending) {
  const isOffline = ref(false)
  /** A turn among the tabs lasts as long as the request. */
  const limit = () => (backEnd.limit?.() ?? USUAL_LIMIT) + MARGIN
  /** Why the latest request failed. */
  let failure: unknown

  async function post(due: Partial<Parts>, handIn?: HandInReason): Promise<Verdict> {
    failure = undefined
    // Offline nothing leaves: who hands in elsewhere then must not pass for this one.
    if (handIn && navigator.onLine) await work.put('sent', true)
    const answers = answersIn(work)
    const carried = Object.entries(answers).filter(([id]) => id in due)
    const { questions = [] } = work.parts.about ?? {}
    const answeredCount = questions.filter((ids) => ids.some((id) => answers[id])).length
    const isFirst = 'begun' in due
    const at = Math.round(end.now())
    try {
      const submission: Submission = {
        kind: handIn ? 'handIn' : isFirst ? 'first' : 'save',
        isForced: isForced(handIn),
        answers: Object.fromEntries(carried),
        answeredCount,
        noAnswerCount: questions.length - answeredCount,
        at,
      }
      const reply = await end.listen('save', () => backEnd.submit(submission))
      const { status, currentTime, endTime } = reply
      void work.put('check/saved', (submission.kind === 'first' ? 0 : at) + Math.random())
      if (status === 3 && currentTime && endTime) await end.hear({ currentTime, endTime })
      if (status === 1 || status === 3) return 'taken'
      // Without a word about it the paper may be handed in all the same.
      return handIn && status === undefined ? 'unclear' : 'refused'
    } catch (error) {
      failure = error
      showFault(failure)
      // Nobody is there to decide anew about a paper whose time is up: any trouble of the server may pass.
      const isTrouble = isForced(handIn) && mayHaveArrived(failure as HttpFailure)
      return isRefusal(failure) && !isTrouble ? 'refused' : 'unclear'
    }
  }

  /**
   * All that waits, but for a hand-in that was decided meanwhile: the server wasn't asked about it. Where
   * something was refused before, what is new may go through without it.
   */
  async function send(handIn?: HandInReason): Promise<Sent> {
    failure = undefined
    const { refused } = work
    const waiting = work.waiting.filter(
      (part) => !['active', 'check/saved'].includes(part) && (handIn || part !== 'handIn'),
    )
    const fresh = waiting.filter((part) => !refused.includes(part))
    const sendOnly = (only: string[]) => work.send((due) => post(due, handIn), limit(), only)
    // What only this device needs goes along with the rest.
    const isWorthIt = handIn || unsentIn(work).length > 0 || waiting.includes('begun')
    let verdict = isWorthIt ? await sendOnly(waiting) : 'nothing'
    const isMixed = refused.length > 0 && fresh.length > 0 && !handIn
    if (verdict === 'refused' && isMixed) verdict = await sendOnly(fresh)
    isOffline.value = verdict === 'unclear'
    return { verdict, failure }
  }

  return {
    /** Something waits because no answer came. */
    isOffline,
    send,
    /** Sends something in any case, for the sake of the answer. */
    async ask(): Promise<Sent> {
      const sent = await send()
      return sent.verdict === 'nothing' ? { verdict: await post({ begun: true }), failure } : sent
    },
  }
}
