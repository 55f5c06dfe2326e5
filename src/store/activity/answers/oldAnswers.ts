import { kept } from '@/platform/storage'
import type { Id } from '../../records'
import type { Attempt } from './attempt'

/** Answers that the platform's earlier client hasn't sent, of all attempts on this device. */
type Delta = Record<string, { answer?: string; sid?: Id }>

const DELTA = 'increment_answers'

/** They never replace a newer one, and go once this client keeps them. */
export async function takeOldAnswers(attempt: Attempt, recordId: Id): Promise<void> {
  const delta = kept<Delta>(DELTA)
  if (!delta) return
  const own = Object.entries(delta).filter(([, { sid }]) => String(sid) === String(recordId))
  if (!own.length) return
  for (const [id, { answer }] of own)
    if (!(id in attempt.parts)) await attempt.give(id, String(answer ?? ''))
  localStorage.removeItem(DELTA)
}
