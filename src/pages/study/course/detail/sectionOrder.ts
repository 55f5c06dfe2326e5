import { toast } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import { store } from '@/store/store'
import { closedBy, isDone } from '@/store/study/learningOrder'
import type { StudyState } from '@/store/study/store'
import type { CourseChapter, CourseSection } from '@/store/study/types'

export type OrderedCourse = Pick<StudyState, 'courseInfo' | 'courseChapters' | 'courseProgressLoad'>

export const obstacle = (
  { courseInfo, courseProgressLoad }: OrderedCourse,
  chapter: CourseChapter,
  section: CourseSection,
) => closedBy(courseInfo, chapter, section, courseProgressLoad === 'ready')

/** Whether a section may be studied now. The member is told why not. */
export function mayBegin(
  course: OrderedCourse,
  chapter: CourseChapter,
  section: CourseSection,
): boolean {
  const { courseChapterStudyTips, courseSectionStudyTips, cLoading } = texts.studyStrings
  const found = obstacle(course, chapter, section)
  if (!found) return true
  if (found === 'progress') {
    void toast(cLoading)
    if (course.courseProgressLoad === 'failed') void store.dispatch('updateCourseProgress', true)
  } else {
    void toast(found === 'chapter' ? courseChapterStudyTips : courseSectionStudyTips)
  }
  return false
}

const blocks = ({ required, finishStatus }: CourseSection) =>
  required === 1 && !isDone(finishStatus)

/** The section that has to be done before the closed ones of a chapter open. */
export function blockerOf(
  { courseInfo, courseChapters }: OrderedCourse,
  chapter: CourseChapter,
): CourseSection | undefined {
  const chapters = courseInfo.learnSequence === 1 ? courseChapters : [chapter]
  return chapters.flatMap((one) => one.courseChapterSections).find(blocks)
}
