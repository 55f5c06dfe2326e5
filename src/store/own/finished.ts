import type { Id } from '../records'
import { staying } from '../staying'

/** When the member has finished something here that may open what comes next, such as an exam. */
const times = new Map<string, number>()
export const noteFinished = (id: Id): void => void times.set(String(id), Date.now())

/** After so long, in ms, most servers know what was written, from wherever they answer. */
export const KNOWN = 4000

interface Standing {
  id: Id
  finishStatus?: number | undefined
}
const UNDER_WAY = 1

/** For progress that was just read: asks once more where it doesn't know yet of what was finished. */
export function askForFinished(progress: Standing[], ask: () => unknown): void {
  const open = progress.filter(({ finishStatus = 0 }) => finishStatus <= UNDER_WAY)
  const last = Math.max(...open.map(({ id }) => times.get(String(id)) ?? 0))
  const rest = last + KNOWN - Date.now()
  const isHere = staying()
  // The phone's clock may have been set back since.
  if (rest > 0 && rest <= KNOWN) setTimeout(() => isHere() && ask(), rest)
}
