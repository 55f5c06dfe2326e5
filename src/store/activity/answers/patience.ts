import { HttpFailure, isNotNow } from '@/commons/network/http'
import type { Kept, Question } from './keptParts'

/** The server had too much to do: it hasn't looked at the request. */
export const isTurnedAway = (failure: unknown): failure is HttpFailure =>
  failure instanceof HttpFailure && isNotNow(failure)

const TRIES = 3

/** In ms, until the server may have thought better of it. */
export const AFTER_REFUSAL = 300_000

/**
 * Whether a question that the server fails to answer is worth asking again: so often, and for so many
 * milliseconds. Since when it does stays with the attempt: the app may only be opened briefly, time and again.
 */
export async function isWorthAsking(work: Kept, question: Question, patience: number) {
  const unsure = work.parts['check/unsure']
  const { since, times } = unsure?.[question] ?? { since: Date.now(), times: 0 }
  await work.put('check/unsure', { ...unsure, [question]: { since, times: times + 1 } })
  // A phone's clock may have been put right meanwhile.
  return times < TRIES || Math.abs(Date.now() - since) < patience
}

export async function noteAnswer(work: Kept, question: Question): Promise<void> {
  const { [question]: known, ...others } = work.parts['check/unsure'] ?? {}
  if (known) await work.put('check/unsure', others)
}
