import { BEHIND, mayBeBehind } from '@/commons/network/copies'
import { latest } from './latest'
import { staying } from './staying'

/**
 * For an answer that doesn't know what the member has just changed, at `changedAt`: a copy of the database that is
 * behind may have given it. Asks once more when that must know, if the member is still there. `about` names what is
 * asked for; whatever was to be asked for it before is void.
 */
export function lookLater(about: string, changedAt: number | undefined, ask: () => unknown): void {
  const isWanted = latest(`later: ${about}`)
  if (!changedAt || !mayBeBehind(changedAt)) return
  const isHere = staying()
  setTimeout(() => isWanted() && isHere() && ask(), changedAt + BEHIND - Date.now())
}
