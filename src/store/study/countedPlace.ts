import { courseAPI } from '@/api/study'
import { showFault } from '@/commons/keeping/faults'
import { http, HttpFailure, isRefusal } from '@/commons/network/http'
import { type Listed, listOf, sameId } from '../records'
import type { Place, Stretch } from './keptStudy'
import { upToDate } from './ownProgress'
import type { SectionProgress } from './types'

type StudiedResource = Pick<Stretch, 'courseId' | 'resourceId'>

/** A gateway that wants a sign-in may answer with a good status, and a record or a text of its own. */
const isOthers = (known: unknown): boolean =>
  !Array.isArray(known) &&
  !('items' in Object(known)) &&
  Object.values(Object(known)).some((value) => !(value instanceof Object))

/** Where the back end has the member; nothing when it doesn't know. */
export async function countedPlace({
  courseId,
  resourceId,
}: StudiedResource): Promise<Place | undefined> {
  if (!resourceId) return undefined
  const form = { courseId, resourceIds: resourceId }
  try {
    const known = await http.ask<Listed<SectionProgress>>(courseAPI().courseProgressUrl, form)
    if (isOthers(known)) throw new HttpFailure(0)
    return listOf(known).find((one) => sameId(one.resourceId, resourceId))?.lessonLocation
  } catch (failure) {
    showFault(failure)
    // What is no longer to be read may still be counted.
    if (failure instanceof HttpFailure && !isRefusal(failure)) throw failure
    return undefined
  }
}

/** So long, in ms, a member who could begin waits for it. */
const PATIENCE = 1500

/** Empty where the back end knows of no place. */
export interface ToldPlace {
  place: Place | undefined
}

/** Asks for it at once. Whoever can begin then waits for the answer: nothing where it doesn't come in time. */
export function askPlace(section: StudiedResource): () => Promise<ToldPlace | undefined> {
  const answer = countedPlace(section).then(
    (place) => {
      const told = { lessonLocation: place }
      return { place: upToDate(section.courseId, section.resourceId, told).lessonLocation }
    },
    () => undefined,
  )
  return () => {
    const patience = new Promise<undefined>((resolve) => setTimeout(resolve, PATIENCE))
    return Promise.race([answer, patience])
  }
}
