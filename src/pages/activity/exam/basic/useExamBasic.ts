/*
 * Loads the exam that the route names and keeps it in `data`, from which `offer` derives the note
 * and the two buttons. Showing an exam also sets an alarm for its start and end times. When that
 * rings, the exam either opens by the server's clock without a request or is loaded again. A tap
 * runs through `gotoExam`, `choose` and `isSure` before the store acts on it.
 */
import { computed, onBeforeUnmount, ref, shallowRef, watch } from 'vue'
import { messageBox, toastFailure } from '@/commons/screen/feedback'
import { sayFailure } from '@/commons/screen/sayFailure'
import { offlineReady } from '@/commons/network/offlineReady'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { useAside } from '@/components/status/useAside'
import { onReturn } from '@/components/view/onReturn'
import { useAlarm } from '@/components/view/useAlarm'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { handelExam, isSureToRetake, withNotes } from '@/store/activity/examBoxes'
import { canBegin, canGoOn, canSignUp, canWithdraw, examHelp } from '@/store/activity/examHelp'
import type { ExamUserRecord } from '@/store/activity/examTypes'
import { bringServerTime, serverNow } from '@/store/activity/bringServerTime'
import { latest } from '@/store/latest'
import { store } from '@/store/store'
import { useAskingAgain } from '../paper/useAskingAgain'
import { offerOf } from './offer'

/** Its code is here before the member begins, so that the first question stands at once. */
const fetchPaper = () =>
  Promise.all([import('../ExamScreen.vue'), import('@/store/activity/examPaperActions')])

/** The exam that the route names, and what its buttons do. */
export function useExamBasic() {
  const route = useOwnRoute()
  const id = computed(() => String(route.value.params.id))
  const data = shallowRef<ExamUserRecord>()
  const topicIds = () => data.value?.topicIds || undefined
  // "3,8" is asked for as ["3", "8"]; an empty string counts as no ids.
  const { answer: topics } = useAside(
    () => store.dispatch('getTopicsAction', topicIds()!.split(',')),
    { of: topicIds },
  )
  const statusLoad = ref<LoadStatus>('loadingDetail')
  const offer = computed(() => data.value && offerOf(data.value))
  const alarm = useAlarm(() => (opensByItself() ? alarm.later() : load()))
  void offlineReady()
  // A reply that comes after the screen is gone must neither fill `data` nor set the alarm.
  let isHere = true
  onBeforeUnmount(() => (isHere = false))

  /** Where a whole company waits for the same second, a busy server would tell most of them late. */
  function opensByItself(): boolean {
    const currentTime = serverNow()
    if (!data.value || !currentTime || canBegin(offer.value?.code)) return false
    const { examRecord } = data.value
    // The later time is tried on a copy. `data` is shallow, so only a new object makes `offer`
    // change, and it is replaced only if the member can now begin.
    const opened = { ...data.value, examRecord: { ...examRecord, currentTime } }
    if (!canBegin(offerOf(opened).code)) return false
    data.value = opened
    return true
  }

  async function load(): Promise<void> {
    const isLatest = latest('exam basic')
    // A refresh leaves the exam that is already shown in place.
    if (!data.value) statusLoad.value = 'loadingDetail'
    try {
      const record = await store.dispatch('getOpenedExam', id.value)
      // The callback makes both checks itself, since the one after the await doesn't cover it.
      const exam = await bringServerTime(record, (timed) => isLatest() && isHere && show(timed))
      if (!isLatest() || !isHere) return
      store.commit('SET_IS_NEEDAUDIT', exam.applicantNeedAudit)
      show(exam)
      // Fetching ahead is optional: a failure here mustn't count as a failed load.
      void fetchPaper().catch(() => {})
    } catch (failure) {
      if (!isLatest() || !isHere) return
      // With an exam on the screen a failed refresh stays silent and is left to the alarm.
      if (data.value) return canBegin(offer.value?.code) ? alarm.later() : alarm.again()
      statusLoad.value = statusAfter(failure)
      void toastFailure(failure)
    }
  }

  function show(exam: ExamUserRecord): void {
    data.value = exam
    const { startTime, endTime, applicantStartTime, applicantEndTime, examRecord } = exam
    const times = [startTime, endTime, applicantStartTime, applicantEndTime]
    // The device's clock stands in where the record tells no time.
    alarm.set(times, examRecord?.currentTime || Date.now())
  }

  watch(
    id,
    () => {
      // Without this the former exam's buttons would work until the new one arrives; `gotoExam`
      // does nothing while `data` is empty.
      data.value = undefined
      void load()
    },
    { immediate: true },
  )

  onReturn(load)
  useAskingAgain(() => Boolean(data.value && examHelp.paperProcess(data.value)), load)

  let isChoosing = false

  /** 0: the button on the cancel side. 1: the one on the confirm side. */
  async function gotoExam(side: 0 | 1): Promise<void> {
    // A second tap is ignored until the first is through, even if that fails.
    if (!data.value || !offer.value || isChoosing) return
    isChoosing = true
    try {
      await choose(data.value, side === 0 ? 'cancel' : 'confirm')
    } catch (failure) {
      void sayFailure(failure)
    } finally {
      isChoosing = false
    }
  }

  async function choose(exam: ExamUserRecord, answer: 'cancel' | 'confirm'): Promise<void> {
    const { code } = offer.value!
    if (answer === 'cancel' && canGoOn(code)) {
      // Handed in meanwhile, perhaps on another device, it would begin another attempt.
      const asked = id.value
      const news = await store.dispatch('getOpenedExam', asked)
      if (!isHere || id.value !== asked) return undefined
      data.value = news
      // The fresh record is on the screen by now, so the member sees the changed offer and chooses
      // anew.
      if (offer.value!.code !== code) return undefined
    }
    const choice = { exam, id: id.value, code }
    // An address may have led here, past the entry.
    await store.dispatch('noteExamEntry', { id: id.value })
    if (canBegin(code)) return store.dispatch('openStartBox', choice)
    if (!(await isSure(exam, answer))) return undefined
    await store.dispatch('answerExamBox', { ...choice, answer })
    // Either one changes what the exam offers next.
    if (canSignUp(code) || canWithdraw(code)) await load()
    return undefined
  }

  /** What can't be taken back is asked first. */
  async function isSure(exam: ExamUserRecord, answer: 'cancel' | 'confirm'): Promise<boolean> {
    const { code } = offer.value!
    if (canWithdraw(code)) {
      const { box } = handelExam(exam, false)
      return (await messageBox(withNotes({}, box))) === 'confirm'
    }
    // On the cancel side only a retake is asked about; going on with a paper passes unasked.
    return answer === 'confirm' || !examHelp.isReExam(code) || isSureToRetake(exam)
  }

  const topicList = computed(() => topics.value ?? [])
  return { id, data, topicList, statusLoad, offer, load, gotoExam }
}
