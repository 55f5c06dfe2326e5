import { computed, reactive, ref, watch } from 'vue'
import { failureText } from '@/commons/screen/feedback'
import { statusAfter } from '@/commons/screen/loadStatus'
import { isFinal } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { useAside } from '@/components/status/useAside'
import { useCourseRule } from '@/components/study/useCourseRule'
import { onReturn } from '@/components/view/onReturn'
import { useGoBack } from '@/components/view/useGoBack'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { sameId } from '@/store/records'
import { store } from '@/store/store'
import type { StudyState } from '@/store/study/store'
import type { SubjectCard, SubjectInfo, SubjectView } from '@/store/study/types'

export interface OpenSubject extends Pick<StudyState, 'subjectRankList'> {
  subjectInfo: SubjectInfo
  subjectRelated: SubjectCard[]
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
    const subjectInfo = study.subjectInfo as SubjectInfo
    // Opened anew, it has nothing of all this for a moment.
    const { subjectRelated = [], subjectRankList } = study
    const { subjectChapters } = subjectInfo
    const known = before?.subjectInfo.subjectChapters
    const isEmptied = !subjectChapters.length && known?.length
    return {
      subjectInfo: isEmptied ? { ...subjectInfo, subjectChapters: known } : subjectInfo,
      subjectRelated: subjectRelated.length ? subjectRelated : (before?.subjectRelated ?? []),
      subjectRankList: subjectRankList.length ? subjectRankList : (before?.subjectRankList ?? []),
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
      if (isFinal(failure) && (await failureText(failure))) goBack()
      else view.statusLoad = statusAfter(failure)
    }
  }

  /** Links name a subject without its kind. Until that is known, it is a page. */
  const { answer: kind } = useAside(() => store.dispatch('getSubjectType', subjectId))
  watch(kind, () => void toOwnPage())
  async function toOwnPage(): Promise<void> {
    const { subjectType, url } = kind.value ?? {}
    if (!isHere()) return
    outside = subjectType === OTHER_SYSTEM ? url : undefined
    const isLevelMap = subjectType === LEVEL_MAP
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

  const ownId = (isWanted: unknown) => (isOpen.value && isWanted ? subjectId : undefined)
  useAside(
    () => {
      const { studyPerson = 0 } = study.subjectInfo
      return store.dispatch('getSubjectRankList', { subjectId, studyPerson, vm: view })
    },
    { of: () => ownId(study.subjectInfo.styleRank?.display) },
  )
  // They are asked for with the subject itself, which doesn't fail with them.
  useAside(
    () => {
      const { businessTopics = [] } = study.subjectInfo
      const topicId = businessTopics.map((topic) => topic.topicId).join(',')
      return store.dispatch('getSubjectRelated', { topicId, subjectId })
    },
    { of: () => ownId(study.subjectRelated === undefined) },
  )
  useCourseRule()

  void load()
  onReturn(() => void (isOpen.value && !view.statusShow ? refresh() : load()))

  return { subjectId, subject, view, load }
}
