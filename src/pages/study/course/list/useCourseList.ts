import { computed, reactive, watch } from 'vue'
import { useRouter } from 'vue-router'
import { toastFailure } from '@/commons/feedback'
import type { Fields } from '@/commons/http'
import { usePagedList } from '@/components/list/usePagedList'
import { onReturn } from '@/components/view/onReturn'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { texts } from '@/i18n'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import type { CourseCard } from '@/store/study/types'

/** Other values are for subjects, and for clients on a desktop. */
const COURSES_FOR_PHONES = { type: 0, publishClient: 2 }

/** The courses of this screen. The home tab and the screen of its own can both be alive. */
export function useCourseList() {
  const { currentRoute } = useRouter()
  const route = useOwnRoute()
  let filter: Fields = {}
  let opened: Id | undefined

  const { items, status, isLoading, isLast, loadTop, loadMore, restart } = usePagedList<CourseCard>(
    {
      pageSize: 20,
      ask: (wanted) =>
        store.dispatch('getCourseList', {
          params: { ...wanted, ...COURSES_FOR_PHONES, ...filter },
        }),
      failed: (failure) =>
        toastFailure(failure, texts.componentsStrings.componentsStatusComponentsLoadError),
    },
  )

  function share() {
    if (route.value === currentRoute.value) store.commit('SET_COURSE_LIST', items.value)
  }
  watch(items, share, { flush: 'sync' })

  async function refreshOpened(id: Id) {
    const [progress] = await store.dispatch('getCourseListProgress', [id])
    if (!progress) return
    const next = (course: CourseCard) => void (course.finishStatus = progress.finishStatus)
    store.commit('UPDATE_COURSE_LIST_ITEM', { id, next })
  }
  onReturn(() => {
    share()
    // The former state is no worse than none.
    if (opened !== undefined) refreshOpened(opened).catch(() => {})
    opened = undefined
  })

  restart()

  return {
    // The very records that the store changes in place.
    courseList: computed(() => reactive(items.value)),
    loading: isLoading,
    loadMoreNot: isLast,
    statusLoad: status,
    loadTop,
    loadMore,
    getList(wanted: Fields) {
      filter = wanted
      restart()
    },
    toCourse({ id }: CourseCard) {
      opened = id
      void store.dispatch('validateCourseInfo', { courseId: id })
    },
  }
}
