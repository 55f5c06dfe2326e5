import { type Work, keptObjects, openWork } from '@/commons/keeping/work'
import { type Id, sameId } from '../records'

/** Seconds of a recording, pages of a document. */
export type Place = number | string

/** A stretch of study of one section, as it stays on the device until the back end has counted it. */
export interface Stretch {
  courseId: Id
  resourceId: Id
  logId?: Id | undefined
  /** The back end counts it once by it. */
  requestId?: string | undefined
  /** A video or a sound file; anything else counts as a document. */
  isRecording: boolean
  /** Seconds. */
  studyTime: number
  lessonLocation: Place
  resourceTotalTime: number
  /** The place before, as far as it is known. */
  from: Place
  /** Nobody could tell the place before: the back end may have a further one. */
  isUnplaced?: boolean | undefined
  /** It grows no more. */
  isClosed?: boolean
  /** The mark of the page in which it grows. */
  page?: string | undefined
  /** Path of the screen on which it was studied. */
  screen?: string | undefined
  /** How often it was sent without a clear answer. */
  tries?: number
  /** When that was last, in ms. */
  triedAt?: number | undefined
  /** Whether it went with its day, among what had waited: in doubt it goes the same way again. */
  isLate?: boolean | undefined
  isRefused?: boolean
  /** Refused in a way that may pass, first at this time, in ms: it goes again for a day. */
  refusedSince?: number | undefined
  /** When it grew last, in ms. */
  at: number
}

/** By their beginnings, in ms. */
export type Stretches = Record<string, Stretch>

export const openStudy = (sectionId: Id): Promise<Work<Stretches>> => openWork('study', sectionId)

/** The study after it must wait for it. */
export const isInTheWay = (stretch?: Stretch): boolean =>
  stretch !== undefined && !stretch.isRefused && !stretch.refusedSince

/** In the order in which they were studied. */
export const startsOf = ({ parts }: Work<Stretches>): string[] =>
  Object.keys(parts).toSorted((one, other) => Number(one) - Number(other))

/** What the member studied last of a course, as long as that study waits on this device. */
export async function latestOf(courseId: Id): Promise<Id | undefined> {
  const sections = await keptObjects('study', () => {})
  const works = await Promise.all(sections.map(([id]) => openStudy(id!)))
  const [latest] = works
    .flatMap(({ parts }) => Object.values(parts))
    .filter((one) => one && !one.isRefused && sameId(one.courseId, courseId))
    .toSorted((one, other) => other!.at - one!.at)
  return latest?.resourceId
}

/** Where the member is in a section: `known` tells the place without what only this device knows. */
export async function placeIn(sectionId: Id, known?: Place): Promise<Place | undefined> {
  const work = await openStudy(sectionId)
  const latest = startsOf(work).at(-1)
  const stretch = latest === undefined ? undefined : work.parts[latest]
  if (!stretch || stretch.isRefused) return known
  const { isUnplaced, lessonLocation } = stretch
  // As it will be once it was sent.
  return isUnplaced && Number(known ?? 0) > Number(lessonLocation) ? known : lessonLocation
}
