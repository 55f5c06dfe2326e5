/*
 * Turns the open course and its topics into a question, fetches the first batch as soon as there
 * is one, and fetches further batches on request. What is shown is the batch turned to, else the
 * first. A change of question drops the batch turned to and outdates the requests still running
 * for it.
 */
import { computed, ref, shallowRef, watch } from 'vue'
import { toastLoadFailure } from '@/commons/screen/feedback'
import { useAside } from '@/components/status/useAside'
import { latest } from '@/store/latest'
import { type Id, readPage } from '@/store/records'
import { store } from '@/store/store'
import type { CourseCard, Topic } from '@/store/study/types'

const BATCH = 3

interface Batch {
  items: CourseCard[]
  /** Of the one that follows; after the last one comes the first. */
  next: number
}

/** Courses on the same topics, a batch at a time. */
export function useRelatedCourses(course: () => { courseId: Id | undefined; topics: Topic[] }) {
  const question = computed(() => {
    const { courseId, topics } = course()
    const topicIds = topics.map(({ id }) => id).join(',')
    return courseId !== undefined && topicIds ? { courseId, topicIds } : undefined
  })
  // Compared as text, so a new topics array with the same ids doesn't count as a new question.
  const key = computed(() => question.value && JSON.stringify(question.value))

  async function ask(page: number): Promise<Batch> {
    const asked = { ...question.value!, page, pageSize: BATCH }
    const { items, isLast } = readPage(await store.dispatch('getCourseRelated', asked), asked)
    // With 4 records, page 1 leads to page 2, and page 2, being the last, leads back to page 1.
    return { items, next: isLast ? 1 : page + 1 }
  }
  const { answer: first } = useAside(() => ask(1), { of: () => key.value })

  /** What the member has turned to. */
  const turned = shallowRef<Batch>()
  const isLoading = ref(false)
  watch(key, () => {
    // A request still running now fails its isWanted check. It will then not reset isLoading
    // either, so that is done here.
    latest(turned)
    turned.value = undefined
    isLoading.value = false
  })
  const shown = computed(() => turned.value ?? first.value)

  async function getRelated(): Promise<void> {
    const before = shown.value
    if (!before || isLoading.value) return
    const isWanted = latest(turned)
    isLoading.value = true
    try {
      const { items, next } = await ask(before.next)
      // An empty batch leaves the earlier courses on screen, while the page to ask for still moves
      // on.
      if (isWanted()) turned.value = { items: items.length ? items : before.items, next }
    } catch (failure) {
      if (isWanted()) void toastLoadFailure(failure)
    } finally {
      if (isWanted()) isLoading.value = false
    }
  }

  return { courseRelateds: computed(() => shown.value?.items ?? []), isLoading, getRelated }
}
