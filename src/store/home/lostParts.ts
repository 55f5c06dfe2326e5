import { pause } from '@/commons/keeping/pauses'
import { type HttpFailure, isLost, isRefusal } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { watched } from './lists'
import type { HomeContext } from './types'

export type Ask = () => Promise<unknown>

/** Parts of the page whose answers got lost, by how to ask for them again; another page has a set of its own. */
export const lost = { parts: new Set<Ask>() }

export function setLostParts({ commit }: HomeContext, parts: Ask[]): void {
  lost.parts = new Set(parts)
  commit('HOME_LOST_PARTS', parts.length)
}

function addLostPart({ commit }: HomeContext, ask: Ask): void {
  lost.parts.add(ask)
  commit('HOME_LOST_PARTS', lost.parts.size)
}

/** Asks for a part of the page that the others don't wait for. */
export function askPart(context: HomeContext, assembly: number, ask: Ask) {
  const asked = ask()
  asked.catch((failure) => {
    if (!isRefusal(failure) && watched(assembly)()) addLostPart(context, ask)
  })
  return asked
}

const hasPage = () => rootVm.$store.state.home.homeLoadEnd

/** In ms. */
const PATIENCE = 30_000

/** A busy server answers a little later: as long as there is no page to read, it is asked again. */
export async function untilServed<T>(isWanted: () => boolean, ask: () => Promise<T>): Promise<T> {
  const until = Date.now() + PATIENCE
  for (let tries = 1; ; tries++) {
    try {
      return await ask()
    } catch (error) {
      const failure = error as HttpFailure
      const wait = ((failure.retryAfter ?? tries) + Math.random()) * 1000
      const isBusy = failure.status && isLost(failure) && Date.now() + wait < until
      if (!isBusy || hasPage()) throw error
      await pause(wait)
      // Somebody else may be signed in by now.
      if (!isWanted()) throw error
    }
  }
}

/** A page from the last run is better than a picture that says so, at least without a network. Tells whether one stays. */
export function loadFailed({ commit }: HomeContext, keepsPage = false): boolean {
  const isOffline = !navigator.onLine || !rootVm.isConnectNetwork
  if ((keepsPage || isOffline) && hasPage()) return true
  commit('HOME_LOAD_END', false)
  commit('HOME_LOAD_STATUE', 'loadError')
  return false
}

/** Loads what the page is made of. What gets lost on the way takes no page away, and is asked for again. */
export async function loadPage(context: HomeContext, assembly: number, load: Ask): Promise<void> {
  const isCurrent = watched(assembly)
  const ask = async () => {
    try {
      await load()
    } catch (failure) {
      console.warn('home page:', (failure as Error).message)
      if (isCurrent()) loadFailed(context, isLost(failure as HttpFailure))
      throw failure
    }
  }
  await ask().catch(() => isCurrent() && hasPage() && addLostPart(context, ask))
}
