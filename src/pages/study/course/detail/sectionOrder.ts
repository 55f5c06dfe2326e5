/*
 * Tells what closes a section and which section has to be done first, from the course's rules and
 * the states in its chapters.
 */
import { closedBy, isDone } from '@/store/study/learningOrder'
import type { StudyState } from '@/store/study/store'
import type { CourseChapter, CourseSection } from '@/store/study/types'

export type OrderedCourse = Pick<StudyState, 'courseInfo' | 'courseChapters' | 'courseProgressLoad'>

/**
 * While the progress is loading or has failed, `closedBy` is told that it isn't ready.
 */
export const obstacle = (
  { courseInfo, courseProgressLoad }: OrderedCourse,
  chapter: CourseChapter,
  section: CourseSection,
) => closedBy(courseInfo, chapter, section, courseProgressLoad === 'ready')

const blocks = ({ required, finishStatus }: CourseSection) =>
  required === 1 && !isDone(finishStatus)

/** The section that has to be done before the closed ones of a chapter open. */
export function blockerOf(
  { courseInfo, courseChapters }: OrderedCourse,
  chapter: CourseChapter,
): CourseSection | undefined {
  // With sequence 1 the search starts at the course's first chapter, so the blocker may stand
  // outside the given one.
  const chapters = courseInfo.learnSequence === 1 ? courseChapters : [chapter]
  return chapters.flatMap((one) => one.courseChapterSections).find(blocks)
}
