import { type CurrentUser, rootVm } from '@/commons/session/setVm'
import type { HomeState } from './home'
import type { QuickNavItem } from './types'

/** This client's number among those that home pages are made for. */
export const CLIENT = 2

/** So many modules fill a phone's screen; the home page draws them first. */
export const FIRST_SCREENFUL = 3

/** The signed-in member, as the home page knows them. */
export function memberOf({ homeUserFirstDatas }: HomeState): CurrentUser | undefined {
  return homeUserFirstDatas === 1 ? undefined : homeUserFirstDatas.currentUser
}

/** Tells whether a page is still the one begun last. A sign-in replaces the store's whole state. */
export function watched(assembly?: number): () => boolean {
  const begun = () => rootVm.$store.state.home.homeAssembly
  const watchedOne = assembly ?? begun()
  return () => begun() === watchedOne
}

/** The entries of a quick navigation. One without entries says "quick-nav" in place of its list. */
export function entriesOf(regionCode: string): QuickNavItem[] {
  try {
    const entries: unknown = JSON.parse(regionCode)
    return Array.isArray(entries) ? (entries as QuickNavItem[]) : []
  } catch {
    return []
  }
}
