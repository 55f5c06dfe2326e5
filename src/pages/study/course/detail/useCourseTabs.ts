/*
 * Cuts the list of tab names to the wanted size and keeps which tab is active, through a writable
 * computed.
 */
import { computed, ref } from 'vue'
import { texts } from '@/i18n'
import type { CourseChapter } from '@/store/study/types'

/** The tabs of a course. It opens on its sections, where it has any. */
export function useCourseTabs(
  course: () => { courseChapters: CourseChapter[] } | undefined,
  size: 2 | 3,
) {
  const tabs = computed(() =>
    texts.studyStrings.subjectInfo.tabs
      .slice(0, size)
      .map((name, place) => ({ id: `tab-container${place + 1}`, name })),
  )
  const chosen = ref('')
  // Until something is chosen, the answer follows the course: it moves from the first tab to the
  // second when a chapter with sections arrives. After a choice it stays put.
  const tabActive = computed({
    get() {
      const chapters = course()?.courseChapters ?? []
      const hasSections = chapters.some((one) => one.courseChapterSections.length)
      return chosen.value || (hasSections ? 'tab-container2' : 'tab-container1')
    },
    set: (id) => (chosen.value = id),
  })
  return { tabs, tabActive }
}
