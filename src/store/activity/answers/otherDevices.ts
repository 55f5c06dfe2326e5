import { showFault } from '@/commons/keeping/faults'
import { HttpFailure, isMute, isNotNow } from '@/commons/network/http'
import type { Shown } from './attempt'
import type { BackEnd } from './examBackEnd'
import { type Kept, answerIdsOf, answersIn } from './keptParts'
import { isWorthAsking, noteAnswer } from './patience'

/** So long, in ms, is a server asked for its answers where it fails to list them. */
const PATIENCE = 60_000

/** Compares an attempt with what other devices have saved of it. */
export function createComparison(work: Kept, backEnd: BackEnd, shown: Shown) {
  const { parts } = work

  /** Takes over what they have saved; true if they have. */
  async function read(): Promise<boolean> {
    // Handed in, and forgotten, perhaps while the list before was on its way.
    if (!parts.about) return false
    const saved = parts['check/saved']
    const ids = answerIdsOf(work)
    const listed = Object.entries(await backEnd.answers())
    const theirs = Object.fromEntries(listed.filter(([id]) => ids.has(id)))
    const before = answersIn(work)
    const isBlank =
      !Object.keys(theirs).length && Object.keys(before).some((id) => !work.waiting.includes(id))
    // Of an attempt that has ended it lists no answers, though it has them.
    if (isBlank && (await backEnd.standing()) !== 'open') return false
    // What the server lacks goes out again.
    const lacking = Object.fromEntries(Object.keys(before).map((id) => [id, null]))
    const news = { ...lacking, ...theirs }
    const changed = await work.learn(news, shown()?.inUse(), { 'check/saved': saved })
    // A list may be older than a save that was answered before it: it would bring back what was replaced.
    if (changed.includes('check/saved')) return read()
    const { texts = [] } = parts.about ?? {}
    for (const id of changed) if (!texts.includes(id)) await work.choose(id, false)
    const isOther =
      changed.length > 0 ||
      Object.entries(theirs).some(([id, one]) => parts[id] === one && one !== (before[id] ?? ''))
    // A later look finds nothing new.
    if (isOther && parts.handIn === 'learner') await work.put('check/elsewhere', true)
    if (isOther) shown()?.onOther()
    return isOther
  }

  /** A server that can't list its answers may take new ones all the same. */
  async function compare(): Promise<boolean> {
    try {
      const isOther = await read()
      await noteAnswer(work, 'answers')
      return isOther
    } catch (failure) {
      showFault(failure)
      if (!(failure instanceof HttpFailure)) return false
      if (isOutOfReach(failure)) throw failure
      // What is sent unseen may replace a newer answer.
      if (isMute(failure) && (await isWorthAsking(work, 'answers', PATIENCE))) throw failure
      return false
    }
  }

  return { read, compare }
}

const isOutOfReach = (failure: HttpFailure): boolean =>
  isNotNow(failure) || [0, 401, 408].includes(failure.status)
