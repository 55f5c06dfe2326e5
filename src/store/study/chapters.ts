import { type Id, sameId } from '../records'
import type { Context } from '../types'
import type { CourseChapter, CourseSection, ExamBrief, ExamFigures, SectionProgress } from './types'

export const sectionsOf = (chapters: CourseChapter[]): CourseSection[] =>
  chapters.flatMap((chapter) => chapter.courseChapterSections ?? [])

/** A mix of servers may write the same id as a number and as a text. */
export const byId = <T>(records: T[], idOf: (record: T) => Id): Map<string, T> =>
  new Map(records.map((record) => [String(idOf(record)), record]))

export const figuresOf = (exam?: ExamBrief): ExamFigures => ({
  examTimes: exam?.examRegist?.examTimes,
  topScore: exam?.examRegist?.topScore,
  passStatus: exam?.examRegist?.passStatus,
  allowExamTimes: exam?.allowExamTimes,
  isOverByPassExam: exam?.isOverByPassExam,
})

/** What was known of the sections shows on until it has been read anew. */
export function withKnown(chapters: CourseChapter[], known: CourseChapter[]): CourseChapter[] {
  const chaptersBefore = byId(known, ({ id }) => id)
  const sectionsBefore = byId(sectionsOf(known), ({ id }) => id)
  return chapters.map((chapter) => ({
    ...chaptersBefore.get(String(chapter.id)),
    ...chapter,
    courseChapterSections: chapter.courseChapterSections.map((section) => {
      const before = sectionsBefore.get(String(section.id))
      const finishStatus = section.finishStatus ?? before?.finishStatus
      return { ...before, ...section, ...(finishStatus !== undefined && { finishStatus }) }
    }),
  }))
}

/** A list, or a record with any keys. */
export type ProgressRecords = SectionProgress[] | Record<string, SectionProgress>

/** Puts the records of progress and exams into the sections they are about. */
export function merging(progress: ProgressRecords, examData: ExamBrief[] | undefined) {
  const records = byId(Object.values(progress), ({ resourceId }) => resourceId)
  const exams = examData && byId(examData, ({ id }) => id)
  return (section: CourseSection): CourseSection => {
    const record = records.get(String(section.resourceId))
    if (!record) return section
    const { finishStatus, examStatus, examScore, lessonLocation } = record
    const known = { finishStatus, examStatus, examScore, lessonLocation } as SectionProgress
    return { ...section, ...known, ...(exams && figuresOf(exams.get(String(section.resourceId)))) }
  }
}

/** When the back end last answered a progress post, by course and resource. */
const counted = new Map<string, number>()
const keyOf = (courseId: Id | undefined, resourceId: Id) => `${courseId}/${resourceId}`

export const noteCounted = (courseId: Id, resourceId: Id): void =>
  void counted.set(keyOf(courseId, resourceId), performance.now())

/** Merges the answer to a progress post: what it leaves out stays as it was. */
export async function mergeCounted(
  { dispatch, rootState }: Context,
  courseId: Id,
  answer: Partial<SectionProgress>,
): Promise<void> {
  const { resourceId } = answer
  if (resourceId === undefined) return
  noteCounted(courseId, resourceId)
  const section = sectionsOf(rootState.study.courseChapters).find((one) =>
    sameId(one.resourceId, resourceId),
  )
  if (!section) return
  const { finishStatus, examStatus, examScore, lessonLocation } = section
  const known = { finishStatus, examStatus, examScore, lessonLocation } as SectionProgress
  await dispatch('changeProgress', { progress: [{ ...known, ...answer, resourceId }] })
}

/** Whether no post has been answered for that resource since `asked`. */
export const isNewest = (courseId: Id, resourceId: Id, asked: number): boolean =>
  (counted.get(keyOf(courseId, resourceId)) ?? -1) < asked
