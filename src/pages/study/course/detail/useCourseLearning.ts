/*
 * Flattens the chapters of a course into one list of places, each with its lock, and hands that
 * list and the actions on it to the shared useLearning. The course comes in as a function, so each
 * call reads its present state, and without a course the list is empty.
 */
import { toast } from '@/commons/screen/feedback'
import { openItem, playerOf } from '@/components/study/openItem'
import { texts } from '@/i18n'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import { isPackage, openPackage } from '../../components/openPackage'
import { type Item, type Place, useLearning } from '../../components/useLearning'
import { type OrderedCourse, obstacle } from './sectionOrder'

/** The sections of a course, to be studied one by one. */
export function useCourseLearning(
  courseId: Id,
  course: () => (OrderedCourse & { currentResourceId: Id }) | undefined,
  { isPreview = false, begun = () => {} } = {},
) {
  const places = (): Place[] =>
    (course()?.courseChapters ?? []).flatMap((chapter) =>
      chapter.courseChapterSections.map((item) => ({
        chapterId: chapter.id,
        item,
        isLocked: Boolean(obstacle(course()!, chapter, item)),
      })),
    )

  // True only for an item that a player here can show. A package is tested first, so it opens on
  // its own whatever playerOf says of its type; in a preview, an item without a player does
  // nothing.
  async function open(item: Item): Promise<boolean> {
    if (isPackage(item)) await openPackage(item, courseId, isPreview ? { preview: 1 } : {})
    else if (playerOf(item.sectionType)) return true
    else if (!isPreview) await openItem(item, courseId)
    return false
  }

  // A place carries only the fact that it is locked, so the reason is worked out anew here. It
  // relies on the course and the chapter still being there.
  function refuse({ chapterId, item }: Place): void {
    const { courseChapterStudyTips, courseSectionStudyTips } = texts.studyStrings
    const chapter = course()!.courseChapters.find(({ id }) => id === chapterId)!
    const found = obstacle(course()!, chapter, item)
    if (found === 'progress')
      void toast(texts.componentsStrings.componentsStatusComponentsLoadError)
    else void toast(found === 'chapter' ? courseChapterStudyTips : courseSectionStudyTips)
  }

  return useLearning({
    places,
    progress: () => course()?.courseProgressLoad ?? 'loading',
    latest: () => course()?.currentResourceId,
    refresh: () => store.dispatch('updateCourseProgress', true),
    refuse,
    open,
    begun,
    hasSoundSwitch: true,
    isPreview,
  })
}
