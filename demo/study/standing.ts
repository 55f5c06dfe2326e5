import type { WebSocket } from 'ws'
import { isRunning } from '../exam/attempts'
import { type MemberAsk, Fault } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { createHistory } from '../records/history'
import { favourites } from './collects'
import { type Chapter, type Section, courses } from './courses'
import { passedLevels } from './levelMap'
import { logStudy, settle } from './settle'
import { subjects } from './subjects'

/** What a member has done with one resource of a course. */
export interface Standing {
  /** 0: not begun. 1: learning. 2: completed. */
  finishStatus: number
  /** Seconds of a recording, pages of a document. */
  lessonLocation: string
  /** Seconds that were counted. */
  studyTime: number
  /** When its study first began, and what had been counted by then. */
  begunAt: number
  before: number
  touchedAt: number
}

/** Study of one course section that a phone recorded without a network. */
interface OfflineStudy {
  courseId: string
  sectionId: string
  studyTime: number
  resourcesTime: number
  lessonLocation: string
  createTime: number
}

/** A favourite. */
interface Collect {
  id: string
  memberId: string
  businessId: string
  businessType: string
  collectName?: string
  createTime?: number
}

export interface StudyState {
  offline: (OfflineStudy & { memberId: string })[]
  /** By "member course resource". */
  standings: Map<string, Standing>
  /** The states of courses that a member has begun, by "member course". */
  courseStatuses: Map<string, number>
  /** The course that each member only looks at. */
  previews: Map<string, string>
  collects: Collect[]
  /** Open lines, by member. */
  channels: Map<string, Set<WebSocket>>
}

const standing = (own: Partial<Standing>): Standing => ({
  finishStatus: 0,
  lessonLocation: '0',
  studyTime: 0,
  begunAt: 0,
  before: 0,
  touchedAt: 0,
  ...own,
})

/** The learner has been here before. */
export const createState = (): StudyState => ({
  offline: [],
  standings: new Map([
    [
      'member-1 course-1 1_lesson-hd.mp4',
      standing({ finishStatus: 2, lessonLocation: '60', studyTime: 60, touchedAt: 1 }),
    ],
    [
      'member-1 course-2 lesson-hd.mp4',
      standing({ finishStatus: 1, lessonLocation: '40', studyTime: 40, touchedAt: 1 }),
    ],
    ...passedLevels.map((resourceId): [string, Standing] => [
      `member-1 subject-4 ${resourceId}`,
      standing({ finishStatus: 2, touchedAt: 1 }),
    ]),
  ]),
  courseStatuses: createHistory(Date.now()).statuses,
  previews: new Map(),
  collects: favourites(),
  channels: new Map(),
})

export const chaptersOf = (id: string): Chapter[] | undefined =>
  courses.find((course) => course.id === id)?.courseChapters ??
  subjects.find((subject) => subject.id === id)?.chapters

export const sectionsOf = (id: string): Section[] =>
  (chaptersOf(id) ?? []).flatMap((chapter) => chapter.courseChapterSections)

const HOMEWORK = 8
const EXAM = 9
const COURSE = 10
const SURVEYS = [12, 13]

export function standingOf(ask: MemberAsk, courseId: string, section: Section): Standing {
  const { standings } = ask.state.study
  const key = `${ask.member.id} ${courseId} ${section.resourceId}`
  // Whoever has finished the whole has finished its parts.
  const isDone = ask.state.study.courseStatuses.get(`${ask.member.id} ${courseId}`) === 2
  const known = standings.get(key) ?? standing({ finishStatus: isDone ? 2 : 0 })
  standings.set(key, known)
  if (section.sectionType === EXAM) known.finishStatus = examStatus(ask, section.resourceId)
  if (section.sectionType === HOMEWORK) known.finishStatus = homeworkStatus(ask, section.resourceId)
  if (section.sectionType === COURSE && known.finishStatus !== 2)
    known.finishStatus = courseStatus(ask, section.resourceId)
  if (SURVEYS.includes(section.sectionType) && isSurveyed(ask, courseId, section.resourceId))
    known.finishStatus = 2
  return known
}

/** 5: waits for its review. 6: sent back. */
function homeworkStatus({ state, member }: MemberAsk, taskId: string): number {
  const { works } = state.homework
  const work = works.find((one) => one.taskId === taskId && one.memberId === member.id)
  return work ? { 1: 2, 2: 2, 3: 5, 4: 6 }[work.finishStatus] : 0
}

function examStatus({ state, member }: MemberAsk, examId: string): number {
  const { attempts = [] } = state.exam.standings.get(`${member.id} ${examId}`) ?? {}
  if (attempts.some(({ submitTime }) => submitTime)) return 2
  return attempts.some(isRunning) ? 1 : 0
}

/** Questionnaires of subjects stand by themselves. */
const isSurveyed = ({ state, member }: MemberAsk, courseId: string, surveyId: string) =>
  state.research.records.some(
    ({ memberId, researchId, businessId, status }) =>
      status === 1 &&
      memberId === member.id &&
      researchId === surveyId &&
      [courseId, '0'].includes(businessId),
  )

/** The state of a whole course: done with its last required section. */
export function courseStatus(ask: MemberAsk, courseId: string): number {
  const needed = sectionsOf(courseId).filter(({ required: isRequired }) => isRequired)
  const isDone = needed.every((section) => standingOf(ask, courseId, section).finishStatus === 2)
  if (needed.length && isDone) return 2
  return ask.state.study.courseStatuses.get(`${ask.member.id} ${courseId}`) ?? 0
}

/** In seconds: neither clocks nor lines are exact. */
const TOLERANCE = 3

const lengths: Record<string, number> = { mp4: 60, mp3: 60 }

/** Adds a stretch of study, which must have fitted into the time since the section was begun. */
export function count(
  ask: MemberAsk,
  courseId: string,
  section: Section,
  { studyTime, lessonLocation }: { studyTime: number; lessonLocation: string },
): Standing {
  const known = standingOf(ask, courseId, section)
  if (!(studyTime >= 0)) throw new Fault(`${studyTime} seconds of study`)
  const passed = (ask.now - known.begunAt) / 1000
  const counted = known.studyTime + studyTime
  if (known.begunAt && counted - known.before > passed + TOLERANCE)
    throw new Fault(
      `${counted - known.before} seconds of study in ${Math.round(passed)}: ${section.id}`,
    )
  known.studyTime = counted
  logStudy(ask, courseId, studyTime)
  known.touchedAt = ask.now
  if (Number(lessonLocation) > 0) known.lessonLocation = lessonLocation
  if (known.finishStatus !== 2) known.finishStatus = isLongEnough(ask, section, known) ? 2 : 1
  settle(ask)
  return known
}

function isLongEnough({ state }: MemberAsk, { resourceId }: Section, known: Standing): boolean {
  const length = lengths[resourceId.split('.').pop()!]
  const rule = (key: string) => state.system.rules.get(key) as Record<string, number>
  if (!length)
    return known.studyTime >= rule('COURSE_STUDY_TIME_STATISTICS_RULE').courseCompletionRules!
  const { VIDEO_PALY_THRESHOLD, VIDEO_PROCESS_THRESHOLD } = rule('COURSE_COMPLETE_RULE')
  return (
    known.studyTime >= (length * VIDEO_PALY_THRESHOLD!) / 100 &&
    Number(known.lessonLocation) >= (length * VIDEO_PROCESS_THRESHOLD!) / 100
  )
}

export function countOfflineStudy(ask: MemberAsk) {
  const { id: memberId, organization } = ask.member
  const { data, organizationId } = required(ask.body, 'data', 'organizationId')
  const entries = JSON.parse(data) as OfflineStudy[]
  if (organizationId !== organization.id) throw new Fault('offline study of another organisation')
  if (!entries.length || entries.some((entry) => !entry.sectionId || !(entry.studyTime > 0)))
    throw new Fault(`offline study: ${data}`)
  const { offline } = ask.state.study
  for (const entry of entries) {
    const section = sectionsOf(entry.courseId).find(({ id }) => id === entry.sectionId)
    // The same start: a phone that got no answer sends it again, perhaps with more behind it.
    const known = offline.filter(
      (one) =>
        one.memberId === memberId &&
        one.sectionId === entry.sectionId &&
        one.createTime === entry.createTime,
    )
    const studyTime = entry.studyTime - Math.max(0, ...known.map((one) => one.studyTime))
    if (section)
      count(ask, entry.courseId, section, { ...entry, studyTime: Math.max(studyTime, 0) })
  }
  offline.push(...entries.map((entry) => ({ ...entry, memberId })))
}
