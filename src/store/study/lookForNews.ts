import { mayBeBehind } from '@/commons/network/copies'
import { lastChange } from '@/commons/screen/visits'
import { finishedAt, noteFinished } from '../finished'
import { lookLater } from '../lookLater'
import type { Id } from '../records'
import { isDone } from './learningOrder'

/** How far the member has come with something. */
export interface Standing {
  /** Of a section's resource, or of a course. */
  id: Id
  finishStatus?: number | undefined
  required?: number | undefined
}

/** Not begun, or under way. */
const isOpen = ({ finishStatus }: Standing) => !finishStatus || finishStatus === 1

const statusesOf = (standings: Standing[]) =>
  standings.map(({ finishStatus }) => finishStatus ?? 0).join()

/**
 * For progress that has been read anew: where it doesn't know yet of what the member has just finished, it is asked
 * for once more. `before` is what was known, where other changes of the member's concern it, too.
 */
export function lookForNews(
  about: string,
  now: Standing[],
  ask: () => unknown,
  before?: Standing[],
): void {
  const missing = now
    .filter(isOpen)
    .map(({ id }) => finishedAt(id))
    .find(mayBeBehind)
  const isSame = before && statusesOf(before) === statusesOf(now)
  lookLater(about, missing ?? (isSame ? lastChange() : undefined), ask)
}

/** A course or subject is finished with the last thing that it requires. */
export function noteWhole(id: Id | undefined, parts: Standing[]): void {
  const needed = parts.filter(({ required }) => required === 1)
  const isOver = (part: Standing) => isDone(part.finishStatus) || mayBeBehind(finishedAt(part.id))
  if (id && needed.length && needed.every(isOver)) noteFinished(id)
}
