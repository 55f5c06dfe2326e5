import { courseAPI } from '@/api/study'
import { showFault } from '@/commons/keeping/faults'
import { http, HttpFailure, isRefusal } from '@/commons/network/http'
import { fromPlatform } from '../existing'
import { type Listed, listOf, sameId } from '../records'
import type { Place, Stretch } from './keptStudy'
import { upToDate } from './ownProgress'
import type { SectionProgress } from './types'

type StudiedResource = Pick<Stretch, 'courseId' | 'resourceId'>

const isList = (answer: object): boolean =>
  Array.isArray(answer) ||
  'items' in answer ||
  Object.values(answer).every((value) => value instanceof Object)

/** What the back end has of the member's progress; nothing when it doesn't know. */
async function counted({
  courseId,
  resourceId,
}: StudiedResource): Promise<SectionProgress | undefined> {
  if (!resourceId) return undefined
  const form = { courseId, resourceIds: resourceId }
  try {
    const url = courseAPI().courseProgressUrl
    const answer = await http.ask<Listed<SectionProgress>>(url, form, { once: true })
    const known = listOf(fromPlatform(answer, isList))
    return known.find((one) => sameId(one.resourceId, resourceId))
  } catch (failure) {
    showFault(failure)
    // What is no longer to be read may still be counted.
    if (failure instanceof HttpFailure && !isRefusal(failure)) throw failure
    return undefined
  }
}

/** Where it has the member. */
export const countedPlace = async (section: StudiedResource): Promise<Place | undefined> =>
  (await counted(section))?.lessonLocation

/** So long, in ms, a member who could begin waits for it. */
const PATIENCE = 1500

/** Empty where the back end knows of no place. */
export interface ToldPlace {
  place: Place | undefined
}

/** Asks for it at once. Whoever can begin then waits for the answer: nothing where it doesn't come in time. */
export function askPlace(section: StudiedResource): () => Promise<ToldPlace | undefined> {
  const { courseId, resourceId } = section
  const answer = counted(section).then(
    (told) => ({ place: upToDate(courseId, resourceId, told)?.lessonLocation }),
    () => undefined,
  )
  return () => {
    const patience = new Promise<undefined>((resolve) => setTimeout(resolve, PATIENCE))
    return Promise.race([answer, patience])
  }
}
