import { BEHIND, noteBehind } from '@/commons/network/copies'
import { memberKnown } from '@/commons/session/memberKnown'
import { rootVm } from '@/commons/session/setVm'
import { keep, kept } from '@/platform/storage'
import { type Id, sameId } from '../records'
import type { Place } from './keptStudy'
import { isDone } from './learningOrder'
import type { SectionProgress } from './types'

/** What the back end has been told of a section, and has answered. */
interface Counted extends SectionProgress {
  courseId: Id
}
interface Noted extends Counted {
  by: Id | undefined
  at: number
  /** The places before: a copy may still tell one of them. */
  former: (Place | undefined)[]
}

const KEY = 'own-progress'
/** No answer comes later than this, in ms, after its question. */
const LATEST = 60_000

const memberId = () => rootVm.global.currentUser?.id
const isSame = (one: Counted, other: Counted) =>
  sameId(one.courseId, other.courseId) && sameId(one.resourceId, other.resourceId)

const noted = () =>
  (kept<Noted[]>(KEY) ?? []).filter(({ at }) => Math.abs(Date.now() - at) < LATEST)

const MOST_PLACES = 9
const isAt = (one?: Place | null, other?: Place | null) =>
  String(one || 0) === String(other || 0) || Number(one) === Number(other)

/** The next start knows of it, too. `from`: the place before. */
export function noteProgress(counted: Counted, from: Place): void {
  const known = noted()
  const before = known.find((one) => isSame(one, counted))
  const former = [from, before?.lessonLocation, ...(before?.former ?? [])].slice(0, MOST_PLACES)
  const news: Noted = { ...counted, by: memberId(), at: Date.now(), former }
  keep(KEY, JSON.stringify([...known.filter((one) => one !== before), news]))
}

type Known = Partial<SectionProgress>

/**
 * A copy of the database that answered at `asked` or later may not know yet what was counted last. Resolves with
 * what puts that right in the progress of each resource of a course or subject.
 */
export async function countedSince(courseId: Id, asked: number) {
  const recent = noted().filter((one) => sameId(one.courseId, courseId) && one.at > asked - BEHIND)
  // A link asks before its member is known.
  if (recent.length) await memberKnown()
  const own = recent.filter(({ by }) => sameId(by, memberId()))
  return <P extends Known | undefined>(id: Id, progress: P): P => {
    const counted = own.find(({ resourceId }) => sameId(resourceId, id))
    if (!counted) return progress
    const { finishStatus } = counted
    const told = progress?.lessonLocation
    // Any other place is news: the member has gone on elsewhere.
    const isNew = !isAt(told, 0) && !counted.former.some((place) => isAt(place, told))
    const lessonLocation = isNew ? told : (counted.lessonLocation ?? told)
    const isNews = finishStatus !== undefined && !isDone(progress?.finishStatus)
    if (isNews && isDone(finishStatus) && counted.at < asked) noteBehind()
    return { ...progress, lessonLocation, ...(isNews && { finishStatus }) } as P
  }
}
