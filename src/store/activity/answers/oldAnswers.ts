import { keep, kept } from '@/platform/storage'
import type { Id } from '../../records'
import type { Attempt } from './attempt'

/** Answers that the platform's earlier client hasn't sent, of all attempts on this device. */
type Delta = Record<string, { answer?: string; sid?: Id }>

const DELTA = 'increment_answers'

/** They never replace a newer one, and go once this client keeps them. */
export async function takeOldAnswers(attempt: Attempt, recordId: Id): Promise<void> {
  const delta = kept<Delta>(DELTA)
  if (!delta) return
  for (const [id, { answer, sid }] of Object.entries(delta)) {
    if (String(sid) !== String(recordId)) continue
    const mine = id in attempt.parts ? attempt.answer(id) : String(answer ?? '')
    if (await attempt.give(id, mine)) delete delta[id]
  }
  if (Object.keys(delta).length) keep(DELTA, JSON.stringify(delta))
  else localStorage.removeItem(DELTA)
}
