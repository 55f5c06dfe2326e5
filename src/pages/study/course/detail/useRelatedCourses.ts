import { computed, ref, shallowRef, watch } from 'vue'
import { toastFailure } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import { latest } from '@/store/latest'
import { type Id, readPage } from '@/store/records'
import { store } from '@/store/store'
import type { CourseCard, Topic } from '@/store/study/types'

const BATCH = 3

/** Courses on the same topics, a batch at a time; after the last one comes the first. */
export function useRelatedCourses(course: () => { courseId: Id | undefined; topics: Topic[] }) {
  const courseRelateds = shallowRef<CourseCard[]>([])
  const isLoading = ref(false)
  let next = 1

  const question = computed(() => {
    const { courseId, topics } = course()
    const topicIds = topics.map(({ id }) => id).join(',')
    return courseId !== undefined && topicIds ? { courseId, topicIds } : undefined
  })

  async function getRelated(): Promise<void> {
    if (!question.value || isLoading.value) return
    const isWanted = latest(courseRelateds)
    const page = next
    isLoading.value = true
    try {
      const asked = { ...question.value, page, pageSize: BATCH }
      const related = await store.dispatch('getCourseRelated', asked)
      if (!isWanted()) return
      const { items, isLast } = readPage(related, asked)
      next = isLast ? 1 : page + 1
      if (items.length || page === 1) courseRelateds.value = items
    } catch (failure) {
      if (isWanted() && courseRelateds.value.length) {
        void toastFailure(failure, texts.componentsStrings.componentsStatusComponentsLoadError)
      }
    } finally {
      if (isWanted()) isLoading.value = false
    }
  }

  watch(
    () => JSON.stringify(question.value),
    () => {
      latest(courseRelateds)
      next = 1
      isLoading.value = false
      courseRelateds.value = []
      void getRelated()
    },
    { immediate: true },
  )

  return { courseRelateds, isLoading, getRelated }
}
