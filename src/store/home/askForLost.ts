import { HttpFailure, isRefusal } from '@/commons/network/http'
import { type Ask, lost } from './lostParts'
import type { HomeContext } from './types'

/** What is under way already: whoever asks for it once more waits for the same answer. */
const asking = new Map<Ask, Promise<unknown>>()

/** Brings what the page lacks. Rejects as long as some of it doesn't come. */
export async function loadLostParts({ commit }: HomeContext): Promise<void> {
  const { parts } = lost
  const { size } = parts
  let reason: unknown = new HttpFailure(0)
  const askAgain = async (ask: Ask) => {
    const answer = asking.get(ask) ?? ask()
    asking.set(ask, answer)
    try {
      await answer
      parts.delete(ask)
    } catch (failure) {
      if (isRefusal(failure)) parts.delete(ask)
      else reason = failure
    }
    asking.delete(ask)
  }
  await Promise.all([...parts].map(askAgain))
  // Another page has its own.
  if (lost.parts !== parts) return
  if (parts.size < size) commit('HOME_ALL_FAILED', false)
  // One of them may have brought others.
  if (parts.size) throw reason
  commit('HOME_LOST_PARTS', 0)
}
