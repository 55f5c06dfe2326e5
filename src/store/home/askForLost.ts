import { HttpFailure, isRefusal } from '@/commons/network/http'
import { type Ask, lost } from './lostParts'
import type { HomeContext } from './types'

/** What is under way already. */
const asking = new Set<Ask>()

/** Brings what the page lacks. Rejects as long as some of it doesn't come. */
export async function loadLostParts({ commit }: HomeContext): Promise<void> {
  const { parts } = lost
  const { size } = parts
  let reason: unknown = new HttpFailure(0)
  const askAgain = async (ask: Ask) => {
    asking.add(ask)
    try {
      await ask()
      parts.delete(ask)
    } catch (failure) {
      if (isRefusal(failure)) parts.delete(ask)
      else reason = failure
    }
    asking.delete(ask)
  }
  await Promise.all([...parts].filter((ask) => !asking.has(ask)).map(askAgain))
  // Another page has its own.
  if (lost.parts !== parts) return
  if (parts.size < size) commit('HOME_ALL_FAILED', false)
  // One of them may have brought others.
  if (parts.size) throw reason
  commit('HOME_LOST_PARTS', 0)
}
