import { useRouter } from 'vue-router'
import { toast } from '@/commons/screen/feedback'
import { openItem, playerOf } from '@/components/study/openItem'
import { texts } from '@/i18n'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import { SectionType } from '@/store/study/types'
import { type Item, type Place, useLearning } from '../../components/useLearning'
import { type OrderedCourse, obstacle } from './sectionOrder'

/** The sections of a course, to be studied one by one. */
export function useCourseLearning(
  courseId: Id,
  course: () => OrderedCourse | undefined,
  { isPreview = false, begun = () => {} } = {},
) {
  const router = useRouter()

  const places = (): Place[] =>
    (course()?.courseChapters ?? []).flatMap((chapter) =>
      chapter.courseChapterSections.map((item) => ({
        chapterId: chapter.id,
        item,
        isLocked: Boolean(obstacle(course()!, chapter, item)),
      })),
    )

  async function open(item: Item): Promise<boolean> {
    const { id, resourceId, name, sectionType, url } = item
    if (!playerOf(sectionType)) {
      if (!isPreview) await openItem(item, courseId)
      return false
    }
    // A package of pages brings a catalogue of its own.
    if (sectionType !== SectionType.h5 || url) return true
    const query = { id, resourceId, name, courseId, sectionType: 'scorm' }
    await router.push({ name: 'CourseUrl', query: isPreview ? { ...query, preview: 1 } : query })
    return false
  }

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
    latest: () => store.state.study.course.currentResourceId,
    refresh: () => store.dispatch('updateCourseProgress', true),
    refuse,
    open,
    begun,
    isPreview,
  })
}
