import { listOf, numbered } from '../records'
import type { CourseChapter, CourseDetail } from './types'

const chapterOf = (chapter: CourseChapter): CourseChapter => ({
  ...numbered(chapter, 'learnSequence'),
  courseChapterSections: listOf(chapter.courseChapterSections).map((section) =>
    numbered(section, 'sectionType', 'required', 'finishStatus'),
  ),
})

/** A course as the screens rely on it: whatever the back end has none of is an empty list. */
export const courseOf = (detail: CourseDetail): CourseDetail => ({
  ...numbered(
    detail,
    'addType',
    'learnSequence',
    'source',
    'shelveTime',
    'avgScore',
    'credit',
    'courseHour',
  ),
  courseChapters: listOf(detail.courseChapters).map(chapterOf),
  courseAttachments: listOf(detail.courseAttachments),
})
