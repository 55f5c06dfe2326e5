import { ref } from 'vue'
import { showFault } from '@/commons/keeping/faults'
import type { Verdict } from '@/commons/keeping/work'
import {
  HttpFailure,
  isOthersWord,
  isRefusal,
  isUnanswered,
  mayHaveArrived,
} from '@/commons/network/http'
import { isOffline as hasNoNetwork } from '@/commons/network/isOffline'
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
  /** Maybe somebody on the way keeps one of the texts back, and all that goes along with it. */
  isStopped?: boolean
}

/** In ms. */
const USUAL_LIMIT = 20_000
const MARGIN = 10_000
/** Whatever fails sooner, in ms, was broken off: nobody has waited in vain. */
const BROKEN_BY = 15_000

/** So many requests with a text get lost before the text is suspected; one that is broken off tells at once. */
const LOSSES = 3
/** So often does a text fail, and something else get through right after it, before it counts as kept back. */
const PROOFS = { refused: 2, lost: 4 }

/** Sends what waits of an attempt, and judges what became of it. */
export function createSending(work: Kept, backEnd: BackEnd, end: Ending) {
  const isOffline = ref(false)
  /** A turn among the tabs lasts as long as the request. */
  function limit(): number {
    const texts = unsentIn(work).map((id) => work.parts[id])
    return (backEnd.limit?.(texts.join('').length) ?? USUAL_LIMIT) + MARGIN
  }
  /** Why the latest request failed. */
  let failure: unknown
  /** How many of the latest requests with a text got lost. */
  let losses = 0
  const isText = (part: string) => Boolean(work.parts.about?.texts.includes(part))

  /** Firewalls keep back what looks like an attack: by a page of their own, or by breaking the line. */
  const isOnTheWay = async () =>
    isRefusal(failure)
      ? isOthersWord(failure)
      : failure instanceof HttpFailure && isUnanswered(failure) && !(await hasNoNetwork())

  async function post(due: Partial<Parts>, handIn?: HandInReason): Promise<Verdict> {
    const began = performance.now()
    const verdict = await submit(due, handIn)
    if (!Object.keys(due).some(isText)) return verdict
    const isHeld = verdict === 'unclear' && (await isOnTheWay())
    const isBroken =
      isHeld && (failure as HttpFailure).status === 0 && performance.now() - began < BROKEN_BY
    losses = isHeld ? losses + (isBroken ? LOSSES : 1) : 0
    return verdict
  }

  async function submit(due: Partial<Parts>, handIn?: HandInReason): Promise<Verdict> {
    failure = undefined
    // Offline nothing leaves: who hands in elsewhere then must not pass for this one.
    if (handIn && !(await hasNoNetwork())) await work.put('sent', true)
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
   * All that waits, but for a hand-in that was decided meanwhile: the server wasn't asked about it. What was refused
   * before holds up nothing new. `left`: what stays here.
   */
  async function send(handIn?: HandInReason, left: readonly string[] = []): Promise<Sent> {
    failure = undefined
    const { refused } = work
    const waiting = work.waiting.filter(
      (part) => !['active', 'check/saved', ...left].includes(part) && (handIn || part !== 'handIn'),
    )
    const unsent = unsentIn(work)
    const needed = waiting.filter((part) => part === 'begun' || unsent.includes(part))
    const old = needed.filter((part) => refused.includes(part))
    const isMixed = !handIn && old.length > 0 && old.length < needed.length
    const fresh = isMixed ? waiting.filter((part) => !old.includes(part)) : waiting
    const sendOnly = (only: string[]) => work.send((due) => post(due, handIn), limit(), only)
    // What only this device needs goes along with the rest.
    const verdict = handIn || needed.length ? await sendOnly(fresh) : 'nothing'
    const isStopped =
      needed.some(isText) && (verdict === 'refused' || losses >= LOSSES) && (await isOnTheWay())
    isOffline.value = verdict === 'unclear'
    const sent = { verdict, failure, isStopped }
    if (verdict === 'taken' && isMixed) await sendOnly(old)
    return sent
  }

  /** The platform itself has answered: after the end it may take nothing but the hand-in. */
  const isReached = async (verdict: Sent['verdict']) =>
    verdict === 'taken' || (verdict === 'refused' && !(await isOnTheWay()))

  /**
   * What was chosen, and then each text by itself. Resolves with the texts that somebody on the way keeps back, and
   * with nothing where nobody can say: then all else may get lost as well.
   */
  async function sendApart(): Promise<string[] | undefined> {
    const unsent = unsentIn(work)
    const chosen = unsent.filter((id) => !isText(id))
    const sendChosen = () => work.send((due) => post(due), limit(), chosen)
    if (chosen.length && !(await isReached(await sendChosen()))) return undefined
    const kept: string[] = []
    for (const id of unsent.filter(isText)) {
      const isKept = await isKeptBack(id)
      if (isKept === undefined) return undefined
      if (isKept) kept.push(id)
    }
    isOffline.value = false
    return kept
  }

  async function isKeptBack(id: string): Promise<boolean | undefined> {
    let proofs = 0
    let needed = PROOFS.refused
    while (proofs < needed) {
      const isLast = proofs === needed - 1
      const verdict = await work.send(
        async (due) => {
          const verdict = await post(due)
          // From now on nothing new waits for it.
          return verdict === 'unclear' && isLast && (await isOnTheWay()) ? 'refused' : verdict
        },
        limit(),
        [id],
      )
      if (verdict === 'nothing' || (await isReached(verdict))) return false
      if (verdict === 'busy' || !(await isOnTheWay())) return undefined
      if (!isRefusal(failure) && !work.refused.includes(id)) needed = PROOFS.lost
      if (!(await isReached(await post({ begun: true })))) return undefined
      proofs++
    }
    return true
  }

  return {
    /** Something waits because no answer came. */
    isOffline,
    send,
    sendApart,
    /** Sends something in any case, for the sake of the answer. */
    async ask(): Promise<Sent> {
      const sent = await send(undefined, work.refused)
      const isAnswered = sent.verdict !== 'nothing' && !sent.isStopped
      return isAnswered ? sent : { verdict: await post({ begun: true }), failure }
    },
  }
}
