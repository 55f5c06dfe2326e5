/*
 * Loads one questionnaire and, where it stands alone, the member's record of it, and derives the
 * enter button and the share message from them. While the questionnaire hasn't started, an alarm
 * reads its detail again, and each such reading may set the next alarm until the status changes.
 * After a load, related questionnaires are offered once to a member who has just answered this
 * one. Results that arrive after the screen was left are dropped.
 */
import { computed, onBeforeUnmount, ref, shallowRef } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { instantOf } from '@/commons/format/time'
import { toastFailure } from '@/commons/screen/feedback'
import { settings } from '@/commons/session/settings'
import api from '@/api/activity'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { useAside } from '@/components/status/useAside'
import { useAlarm } from '@/components/view/useAlarm'
import { texts } from '@/i18n'
import {
  type RelativeResearch,
  type ResearchDetail,
  type ResearchRecord,
  isSubmitted,
  ownerOf,
  researchStatus,
} from '@/store/activity/researchTypes'
import { sameId } from '@/store/records'
import { store } from '@/store/store'

const QUESTIONNAIRE = 6
/** Its start is told to the minute, and may come a little late. In ms. */
const OVERDUE = 120_000

/** The questionnaire that the route names, and how far the member is with it. */
export function useResearchMain() {
  // Read once during setup: later changes of the route's parameters aren't followed by the same
  // instance.
  const { id, businessId: owner } = useRoute().params as Record<'id' | 'businessId', string>
  const businessId = ownerOf(owner)
  const { sectionId } = useRouter().options.history.state as { sectionId?: string }
  const research = shallowRef<ResearchDetail>()
  const record = shallowRef<ResearchRecord>({})
  // An empty string counts as no topics, just like a detail that hasn't arrived.
  const topicIds = () => research.value?.topicIds || undefined
  const { answer: topics } = useAside(
    () => store.dispatch('getResearchTagsAction', `ids?ids=${encodeURIComponent(topicIds()!)}`),
    { of: topicIds },
  )
  const relativeResearchs = shallowRef<RelativeResearch[]>([])
  const showPop = ref(false)
  const statusLoad = ref<LoadStatus>('loadingDetail')
  let isLeft = false
  onBeforeUnmount(() => (isLeft = true))

  // A failed reading asks the alarm for another try, without a message to the member.
  const alarm = useAlarm(() => see().catch(alarm.again))

  async function read(): Promise<void> {
    // Both are asked for at once, and the failure of either fails the load. With a businessId
    // other than '0' no record is requested and it stays empty.
    const [detail, own] = await Promise.all([
      store.dispatch('getResearchAction', id),
      businessId === '0' ? store.dispatch('getResearchRecordAction', id) : {},
    ])
    if (isLeft) return
    record.value = own
    show(detail)
  }

  /** Nobody has a new record before it begins. */
  async function see(): Promise<void> {
    const detail = await store.dispatch('getStartingResearch', id)
    if (!isLeft) show(detail)
  }

  // Reached from the first reading and from the alarm alike; any status but notStarted ends the
  // waiting.
  function show(detail: ResearchDetail): void {
    research.value = detail
    if (detail.status === researchStatus.notStarted) void awaitStart(instantOf(detail.startTime))
  }

  /** It opens before one's eyes. */
  async function awaitStart(startTime = 0): Promise<void> {
    // The server's clock decides, since the device's may be wrong; the latter only steps in when
    // the server's can't be had.
    const now = await store.dispatch('messageServiceTime').catch(() => Date.now())
    if (isLeft) return
    // With a start at 12:00:00, a detail still not started at 12:01:30 is 90,000 ms late and is
    // asked for again. From 12:02:00 on, or before the start, the alarm is set to the start time
    // instead.
    const late = now - startTime
    if (late >= 0 && late < OVERDUE) alarm.again()
    else alarm.set([startTime], now)
  }

  async function load(): Promise<void> {
    statusLoad.value = 'loadingDetail'
    try {
      await read()
      void showRelated()
    } catch (failure) {
      if (isLeft) return
      statusLoad.value = statusAfter(failure)
      void toastFailure(failure)
    }
  }

  /** Whoever has just answered may like to go on with another one. */
  async function showRelated(): Promise<void> {
    if (!sameId(store.state.research.answeredResearch, id)) return
    // Cleared before the request, so that another load doesn't repeat the offer, even if this
    // request fails.
    store.commit('SET_ANSWERED_RESEARCH', '')
    const wanted = { researchQuestionaryId: id }
    const related = await store.dispatch('researchAfterAnswerAction', wanted).catch(() => [])
    if (isLeft || !related.length) return
    relativeResearchs.value = related
    showPop.value = true
  }

  /** Text of the enter button, and whether it leads nowhere now. */
  const button = computed(() => {
    const { resBtn, resBtnSee, resBtnFinish, resBtnNotStart } = texts.activityStrings.res
    const status = research.value?.status
    // Classes and courses say themselves when theirs are open.
    if (businessId !== '0') return { btnTextStatus: resBtn, btnColorStatus: false }
    // Comes before the status: a member who has submitted can still look at the answers after the
    // questionnaire has ended.
    if (isSubmitted(record.value)) return { btnTextStatus: resBtnSee, btnColorStatus: false }
    if (status === researchStatus.running) return { btnTextStatus: resBtn, btnColorStatus: false }
    // Any status left over, also the undefined one before the detail arrives, gets the finished
    // text and a button that leads nowhere.
    const isToCome = status === researchStatus.notStarted || status === researchStatus.unpublished
    return { btnTextStatus: isToCome ? resBtnNotStart : resBtnFinish, btnColorStatus: true }
  })

  const shareMessage = computed(
    () =>
      research.value && {
        id,
        title: research.value.name,
        thumb: research.value.coverId ?? '',
        media: {
          webpageUrl: `${settings().global.shareUrl}${api.res.shareResearchDetailUrl}id=${encodeURIComponent(id)}`,
        },
        businessType: QUESTIONNAIRE,
      },
  )

  // Without a section the key is left out altogether instead of being sent as undefined.
  const before_research = () =>
    store.dispatch('before_research', { id, businessId, ...(sectionId && { sectionId }) })

  return {
    research,
    bTopics: computed(() => topics.value ?? []),
    relativeResearchs,
    showPop,
    statusLoad,
    button,
    shareMessage,
    load,
    before_research,
  }
}
