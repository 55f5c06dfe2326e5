import { computed, ref } from 'vue'
import { isFinal } from '@/commons/network/http'
import { failureText } from '@/commons/screen/feedback'
import { courseRequest } from '@/store/study/courseRoute'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { useAside } from '@/components/status/useAside'
import { useCourseRule } from '@/components/study/useCourseRule'
import { onReturn } from '@/components/view/onReturn'
import { useGoBack } from '@/components/view/useGoBack'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { sameId } from '@/store/records'
import { store } from '@/store/store'
import type { KnownCourse } from '@/store/study/openActions'
import type { StudyState } from '@/store/study/store'
import { URL_COURSE } from '@/store/study/types'
import { useRegistration } from '../../components/useRegistration'

type OpenCourse = KnownCourse & Pick<StudyState, 'courseInfo' | 'courseAttachments'>

/**
 * The course that the route names. The store holds one course at a time: when the member comes back to
 * an earlier one, it is shown as it was until the store has it again.
 */
export function useCourse({ isPerview = false } = {}) {
  const route = useOwnRoute()
  const goBack = useGoBack()
  const request = courseRequest(route.value.params)
  const courseId = request.id
  const study = store.state.study
  // Reading one that is a web page leads there, also when it is opened again.
  const isElsewhere = () => !isPerview && study.courseInfo.source === URL_COURSE
  const isOpen = computed(() => sameId(study.courseInfo.id, courseId) && !isElsewhere())
  const course = computed<OpenCourse | undefined>((before) => {
    if (!isOpen.value) return before
    const { courseInfo, courseChapters, courseAttachments, courseTopics, courseProgressLoad } =
      study
    const { currentResourceId } = study.course
    const known = { courseChapters, courseTopics, courseProgressLoad, currentResourceId }
    return { ...known, courseInfo, courseAttachments }
  })
  const statusLoad = ref<LoadStatus>('loadingDetail')

  async function load(): Promise<void> {
    statusLoad.value = 'loadingDetail'
    const { type, isRequired } = request
    const { entrance } = route.value.query
    try {
      await store.dispatch('getCourseInfo', {
        courseId,
        type,
        isRequired,
        isPerview,
        known: course.value,
        ...(entrance && { entrance: String(entrance) }),
      })
    } catch (failure) {
      // The store has said why.
      if (isFinal(failure) && (await failureText(failure))) goBack()
      else statusLoad.value = statusAfter(failure)
    }
  }
  if (!isOpen.value || isPerview) void load()

  useCourseRule()
  if (!isPerview) useRegistration()
  /** Each opening has a mark of its own. */
  const mark = () => (isOpen.value && study.course.uuid) || undefined
  useAside(() => store.dispatch('getStudyTopics', courseId), { of: mark })

  onReturn(() => {
    if (isOpen.value) void store.dispatch('updateCourseProgress', !isPerview)
    else void load()
  })

  return { courseId, course, statusLoad, load }
}
