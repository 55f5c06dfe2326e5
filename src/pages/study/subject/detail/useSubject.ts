import { computed, reactive, ref, watch } from 'vue'
import { failureText } from '@/commons/screen/feedback'
import { statusAfter } from '@/commons/screen/loadStatus'
import type { HttpFailure } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { onReturn } from '@/components/view/onReturn'
import { useGoBack } from '@/components/view/useGoBack'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { sameId } from '@/store/records'
import { store } from '@/store/store'
import type { StudyState } from '@/store/study/store'
import type { SubjectInfo, SubjectView } from '@/store/study/types'

export interface OpenSubject extends Pick<StudyState, 'subjectRelated' | 'subjectRankList'> {
  subjectInfo: SubjectInfo
}

const LEVEL_MAP = 2
const OTHER_SYSTEM = 3

/**
 * The subject that the route names. The store holds one subject at a time: when the member comes back to
 * an earlier one, it is shown as it was until the store has it again.
 */
export function useSubject() {
  const route = useOwnRoute()
  const subjectId = String(route.value.params.id)
  const goBack = useGoBack()
  const study = store.state.study
  const isOpen = computed(() => sameId(study.subjectInfo.id, subjectId))
  const view = reactive<SubjectView>({ statusLoad: 'loadingDetail', statusShow: true })
  /** It has no page here, but a level map or a system of its own. */
  const isElsewhere = ref(false)
  /** Its chapters have arrived once. */
  const isThere = ref(false)
  watch(
    () => isOpen.value && !view.statusShow && !isElsewhere.value,
    (isShown) => (isThere.value ||= isShown),
  )
  const subject = computed<OpenSubject | undefined>((before) => {
    if (!isThere.value || !isOpen.value) return before
    const { subjectRelated, subjectRankList } = study
    const subjectInfo = study.subjectInfo as SubjectInfo
    // Opened anew, it has no chapters for a moment.
    const { subjectChapters } = subjectInfo
    const known = before?.subjectInfo.subjectChapters
    const isEmptied = !subjectChapters.length && known?.length
    return {
      subjectInfo: isEmptied ? { ...subjectInfo, subjectChapters: known } : subjectInfo,
      subjectRelated,
      subjectRankList,
    }
  })

  const isHere = () => route.value === rootVm.$router.currentRoute.value

  let isRegistered = false
  /** Address of the system that it belongs to. */
  let outside: string | undefined

  async function load(): Promise<void> {
    Object.assign(view, { statusLoad: 'loadingDetail', statusShow: true })
    try {
      const reply = await store.dispatch('registerSubject', { subjectId, vm: view })
      isRegistered = reply !== 'failed'
      if (isRegistered) toOtherSystem()
      else if (isHere()) goBack()
    } catch (failure) {
      // The store has said why, where the refusal has words; nobody is sent away without any.
      const { status = 0 } = failure as HttpFailure
      const isRefused = status >= 400 && status < 500 && (await failureText(failure)) !== ''
      if (isRefused && isHere()) goBack()
      else view.statusLoad = statusAfter(failure)
    }
  }

  /** Links name a subject without its kind. */
  async function toOwnPage(): Promise<void> {
    const { subjectType, url } = await store.dispatch('getSubjectType', subjectId)
    if (!isHere()) return
    outside = Number(subjectType) === OTHER_SYSTEM ? url : undefined
    const isLevelMap = Number(subjectType) === LEVEL_MAP
    isElsewhere.value = isLevelMap || Boolean(outside)
    if (!isLevelMap) return toOtherSystem()
    await rootVm.$router.replace({ name: 'subject-detail-game', params: { id: subjectId } })
  }

  /** From the screen before, so that the way back doesn't lead here and out again. */
  function toOtherSystem(): void {
    if (!outside || !isRegistered || !isHere()) return
    const link = { id: subjectId, subjectType: OTHER_SYSTEM, url: outside, isRegistered }
    const stop = rootVm.$router.afterEach(() => {
      stop()
      store.dispatch('gotoEexternalActivity', link).catch(() => {})
    })
    goBack()
  }

  const refresh = () =>
    store.dispatch('updateSubjectChapters', { subjectInfo: study.subjectInfo, subjectId })

  watch(
    () => isOpen.value && Boolean(study.subjectInfo.styleRank?.display),
    (isRanked) => {
      const { studyPerson = 0 } = study.subjectInfo
      if (isRanked) void store.dispatch('getSubjectRankList', { subjectId, studyPerson, vm: view })
    },
  )
  // It tells how long a document has to stay open.
  if (!study.course.courseRule) void store.dispatch('getCourseRule')

  // Without an answer it stays a page.
  toOwnPage().catch(() => {})
  void load()
  onReturn(() => void (isOpen.value && !view.statusShow ? refresh() : load()))

  return { subjectId, subject, view, load }
}
