import { listOf } from '../records'
import type { CourseChapter, CourseDetail } from './types'

const chapterOf = (chapter: CourseChapter): CourseChapter => ({
  ...chapter,
  courseChapterSections: listOf(chapter.courseChapterSections),
})

/** A course as the screens rely on it: whatever the back end has none of is an empty list. */
export const courseOf = (detail: CourseDetail): CourseDetail => ({
  ...detail,
  courseChapters: listOf(detail.courseChapters).map(chapterOf),
  courseAttachments: listOf(detail.courseAttachments),
})
