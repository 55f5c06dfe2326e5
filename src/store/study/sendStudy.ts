import { courseAPI } from '@/api/study'
import { isGapDay } from '@/commons/format/time'
import { failureOf, goOnWith } from '@/commons/keeping/faults'
import { isPageGone } from '@/commons/keeping/livePage'
import { sendKept } from '@/commons/keeping/outbox'
import { type Verdict, keptObjects } from '@/commons/keeping/work'
import {
  http,
  type HttpFailure,
  isFinal,
  isNotNow,
  isOthersWord,
  LateAnswer,
  mayHaveArrived,
} from '@/commons/network/http'
import { isOffline } from '@/commons/network/isOffline'
import { toast, toastFailure } from '@/commons/screen/feedback'
import { countedBehind, screenInFront } from '@/commons/screen/visits'
import { rootVm } from '@/commons/session/setVm'
import { signedInMember } from '@/commons/session/signedInMember'
import { loadTexts, texts } from '@/i18n'
import { OffCSDao } from '@/dao/study/course/OffCSDao'
import { newNumber } from '../newNumber'
import { type Id, sameId } from '../records'
import { adoptRecords } from './adoptRecords'
import { countedPlace } from './countedPlace'
import { type Place, type Stretch, isInTheWay, openStudy, startsOf } from './keptStudy'
import { sameCourse, sameSubject } from './opening'
import { noteProgress } from './ownProgress'
import type { CourseSection, SectionProgress, SubjectItem } from './types'

/** So long without growing, in ms, an open stretch has lost its page, whatever the browser can tell. */
export const ABANDONED = 60_000
/** A read and a post. */
const LIMIT = 90_000

/** So long, in ms, may the back end still be working on what it left unanswered. */
const STRAY_TIME = 15_000
const DAY = 86_400_000

/** `later`: it has surely not been counted. `putOff`: refused for now, without a word that would last. */
type Outcome = Verdict | 'later' | 'putOff'

/** Sends all study that waits on this device. Resolves with whether some of it still does. */
export async function sendStudy(): Promise<boolean> {
  if (!signedInMember()) return false
  await adoptRecords()
  const sections = await keptObjects('study', sendKept)
  const results = await Promise.all(sections.map(([id]) => sendSection(id!)))
  return results.includes(true)
}

const lines = new Map<string, Promise<boolean>>()

/** The same for one section: its stretches go one by one, in their order. */
export function sendSection(sectionId: Id): Promise<boolean> {
  const key = String(sectionId)
  const line = (lines.get(key) ?? Promise.resolve(false)).then(() => sendStretches(key))
  const settled = line.catch(goOnWith(true))
  lines.set(key, settled)
  return settled
}

async function sendStretches(sectionId: string): Promise<boolean> {
  const work = await openStudy(sectionId)
  await work.refresh()
  let isWaiting = false
  for (const start of startsOf(work)) {
    const stretch = work.parts[start]
    if (!stretch || stretch.isRefused) continue
    if (!stretch.isClosed && isRecent(stretch) && !(await isPageGone(stretch.page))) return true
    const outcome = isResting(stretch) ? 'putOff' : await deliver(sectionId, start)
    if (outcome === 'taken' || outcome === 'refused') continue
    isWaiting = true
    // While it isn't clear whether one has arrived, the others wait: they must count in their order.
    if (isInTheWay(work.parts[start])) return true
  }
  return isWaiting
}

async function deliver(sectionId: string, start: string): Promise<Outcome> {
  const work = await openStudy(sectionId)
  const userId = signedInMember()?.id
  const change = (news: Partial<Stretch>) => work.put(start, { ...work.parts[start]!, ...news })
  let outcome = 'later' as Outcome
  /** Unless the answer says that the section stands as it did. */
  let isNews = true

  async function attempt(stretch: Stretch): Promise<Outcome> {
    const { tries = 0, triedAt } = stretch
    // What can't even leave must not look like a lost answer.
    if (await isOffline()) return 'later'
    await rootVm.$store.dispatch('readyToPost')
    const isFresh = !tries && !stretch.isUnplaced && isRecent(stretch)
    const there = isFresh ? undefined : await countedPlace(stretch)
    const isThere = tries ? hasArrived(stretch, there) : false
    if (isThere) {
      showCounted(stretch.courseId, sectionId).catch(() => {})
      return 'taken'
    }
    if (isTooSoon(stretch)) return 'later'
    // What waited must not take the member back.
    const isBehind = Number(there ?? 0) > Number(stretch.lessonLocation)
    const lessonLocation = isBehind ? there! : stretch.lessonLocation
    const before = isThere === false ? undefined : stretch.isLate
    const isLate = before ?? hasWaited(stretch)
    // It counts for an organisation, which a session that has just begun may not know yet.
    if (isLate && !signedInMember()?.organization) await rootVm.$store.dispatch('getHomeFirst')
    const requestId = stretch.requestId ?? newNumber()
    const sent = { lessonLocation, from: there ?? stretch.from, isLate, requestId }
    await change({ ...sent, tries: tries + 1, triedAt: Date.now() })
    try {
      const known = knownStatus(sectionId)
      const counted = await post(sectionId, start, { ...stretch, ...sent })
      isNews = counted?.finishStatus === undefined || counted.finishStatus !== known
      noteProgress({ ...stretch, lessonLocation }, counted)
      return 'taken'
    } catch (error) {
      const failure = failureOf(error)
      const found = outcomeOf(failure, stretch)
      const now = Date.now()
      if (found === 'later') await change({ tries, triedAt })
      if (found === 'unclear') await change({ triedAt: now })
      if (found === 'putOff') {
        // A firewall may have kept back the reply alone: what was sent may have arrived.
        const known = isOthersWord(failure) ? {} : { tries }
        await change({ ...known, triedAt: now, refusedSince: stretch.refusedSince ?? now })
      }
      if (found === 'refused') {
        await change({ isRefused: true })
        void tellOfLoss(failure)
      }
      return found
    }
  }

  await work.send(
    async ({ [start]: stretch }) => {
      outcome = await attempt(stretch!).catch(goOnWith<Outcome>('later'))
      return outcome === 'later' || outcome === 'putOff' ? 'unclear' : outcome
    },
    LIMIT,
    [start],
  )
  if (outcome === 'taken') {
    const sent = work.parts[start]!
    await work.forget({ [start]: sent })
    if (isNews && sent.screen !== screenInFront()) tellFront()
    if (userId) keepReached(sectionId, userId, sent).catch((error) => console.warn('place:', error))
  }
  return outcome
}

let telling: ReturnType<typeof setTimeout> | undefined
/** What waited for a network counts within a moment: the screen asks once for all of it. */
function tellFront(): void {
  clearTimeout(telling)
  telling = setTimeout(() => countedBehind.value++, 200)
}

/** A downloaded section goes on there without a network, whichever device came so far. */
async function keepReached(id: string, userId: string, { lessonLocation }: Stretch): Promise<void> {
  const { rows } = await OffCSDao.selectAllOffcsInfo(userId)
  const known = rows.find((row) => sameId(row.id, id))
  if (!known || Number(known.lessonLocation) >= Number(lessonLocation)) return
  await OffCSDao.addStudyTime({ ...known, lessonLocation, studyTime: 0 }, known.userId)
}

const isRecent = ({ at }: Stretch) => Date.now() - at < ABANDONED

const hasWaited = (stretch: Stretch) =>
  stretch.studyTime > 0 && (!isRecent(stretch) || isGapDay(stretch.at, Date.now()))

/**
 * Of a recording the place will tell whether it was counted, but maybe not yet. Each further pause is four
 * times as long: a back end that doesn't know the number would count every try.
 */
function isTooSoon({ isRecording, tries = 0, triedAt = 0 }: Stretch): boolean {
  const further = tries - (isRecording ? 1 : 2)
  if (further < 0) return false
  return Math.abs(Date.now() - triedAt) < Math.min(STRAY_TIME * 4 ** further, DAY)
}

/** What was refused for now leaves the back end alone for a while. */
const isResting = ({ refusedSince, triedAt = 0 }: Stretch) =>
  refusedSince !== undefined && Math.abs(Date.now() - triedAt) < ABANDONED

function outcomeOf(failure: HttpFailure, { refusedSince = Date.now() }: Stretch): Outcome {
  if (failure instanceof LateAnswer) return 'taken'
  if (failure.status === 401 || isNotNow(failure)) return 'later'
  // Behind any failure of the server the time may have been counted, or will be.
  if (mayHaveArrived(failure)) return 'unclear'
  return isFinal(failure) || Date.now() - refusedSince > DAY ? 'refused' : 'putOff'
}

/** Whoever isn't told goes on for hours that count for nothing: a code without a text is no reason to be silent. */
async function tellOfLoss(failure: HttpFailure): Promise<void> {
  await loadTexts().catch(() => {})
  const { uncounted } = texts.sharedStrings.study
  await (isFinal(failure) ? toastFailure(failure, uncounted, 4000) : toast(uncounted, 4000))
}

/**
 * A place that moved proves it. Nothing where nobody can tell: nothing has moved, or another device was there.
 * Then it goes once more, and its number keeps it from counting twice.
 */
function hasArrived(stretch: Stretch, there: Place | undefined): boolean | undefined {
  const { isRecording, lessonLocation, from } = stretch
  const hasMoved = Number(lessonLocation) !== Number(from)
  if (isRecording && hasMoved && there !== undefined) {
    if (Number(there) === Number(lessonLocation)) return true
    if (Number(there) === Number(from)) return false
  }
  return undefined
}

/** Of a section of the open course, or an item of the open subject. */
function knownStatus(sectionId: Id): number | undefined {
  const { courseChapters, subjectInfo } = rootVm.$store.state.study
  const known = [...courseChapters, ...(subjectInfo.subjectChapters ?? [])]
    .flatMap(
      (chapter): Partial<CourseSection & SubjectItem>[] => chapter.courseChapterSections ?? [],
    )
    .find(({ id }) => sameId(id, sectionId))
  return known?.finishStatus ?? known?.progress?.finishStatus
}

/** What was studied just now goes as it is; what waited, with the day on which it was studied. */
async function post(
  sectionId: string,
  start: string,
  stretch: Stretch,
): Promise<Partial<SectionProgress> | undefined> {
  const { $store } = rootVm
  const { courseId, logId, studyTime, lessonLocation, resourceTotalTime } = stretch
  if (!stretch.isLate) {
    const place = { lessonLocation, resourceTotalTime }
    const form = { courseId, sectionId, logId, studyTime, ...place, requestId: stretch.requestId }
    return $store.dispatch(stretch.isRecording ? 'commitVideoProgress' : 'commitDocProgress', form)
  }
  const entry = {
    courseId,
    sectionId,
    studyTime,
    resourcesTime: resourceTotalTime,
    lessonLocation,
    createTime: Number(start),
  }
  const organizationId = signedInMember()?.organization?.id
  const form = { data: JSON.stringify([entry]), organizationId }
  await http.post(courseAPI().offlineStudyTime, form, { timeout: 60_000 })
  // It may have completed the section.
  void showCounted(courseId, sectionId).catch(() => {})
  return undefined
}

/** Brings what the screens show of a section up to date. */
export async function showCounted(courseId: Id, sectionId: Id): Promise<void> {
  const { commit, dispatch, state } = rootVm.$store
  const { subjectInfo } = state.study
  commit('SET_LAST_COUNTED', { courseId })
  if (sameCourse(courseId)()) return dispatch('updateCourseProgress', true)
  if (sameSubject(courseId)())
    await dispatch('updateSubjectChapters', { subjectInfo, subjectId: courseId })
  await dispatch('countSubjectItem', { courseId, sectionId, counted: {} })
}
