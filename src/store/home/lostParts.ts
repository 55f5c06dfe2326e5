import { isRefusal } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { watched } from './lists'
import type { HomeContext } from './types'

/** Parts of the page whose answers got lost, by how to ask for them again. */
let missing: (() => Promise<unknown>)[] = []

export function setLostParts({ commit }: HomeContext, parts: typeof missing): void {
  missing = parts
  commit('HOME_LOST_PARTS', missing.length)
}

/** Asks for a part of the page that the others don't wait for. */
export function askPart({ commit }: HomeContext, assembly: number, ask: () => Promise<unknown>) {
  const asked = ask()
  asked.catch((failure) => {
    if (isRefusal(failure) || !watched(assembly)()) return
    missing.push(ask)
    commit('HOME_LOST_PARTS', missing.length)
  })
  return asked
}

/** Brings what the page lacks. Rejects as long as some of it doesn't come. */
export async function loadLostParts({ commit }: HomeContext): Promise<void> {
  const wanted = missing
  const answers = await Promise.allSettled(wanted.map((ask) => ask()))
  // Another page has its own.
  if (missing !== wanted) return
  const still = answers.flatMap((answer, place) =>
    answer.status === 'rejected' && !isRefusal(answer.reason) ? { ...answer, place } : [],
  )
  missing = still.map(({ place }) => wanted[place]!)
  if (still.length < wanted.length) commit('HOME_ALL_FAILED', false)
  if (still[0]) throw still[0].reason
  commit('HOME_LOST_PARTS', 0)
}

/** Without a network a page from the last run is better than a picture that says so. */
export function loadFailed(
  { commit }: HomeContext,
  keepsPage = !navigator.onLine || !rootVm.isConnectNetwork,
): void {
  if (keepsPage && rootVm.$store.state.home.homeLoadEnd) return
  commit('HOME_LOAD_END', false)
  commit('HOME_LOAD_STATUE', 'loadError')
}
