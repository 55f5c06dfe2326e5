import { type Ref, type ShallowRef, onBeforeUnmount, ref } from 'vue'
import { useRouter } from 'vue-router'
import { closeMessageBox, messageBox, toast, toastFailure } from '@/commons/screen/feedback'
import { useGoBack } from '@/components/view/useGoBack'
import { locale, texts } from '@/i18n'
import type { HandInResult, OpenAttempt } from '@/store/activity/answers/attempt'
import type { AnswerCounts } from '@/store/activity/examPaperCounts'
import type { ExamPaperReply } from '@/store/activity/examTypes'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import type { Clock } from './clock'
import { finishWriting } from './finishWriting'

export type HandInReason = 'learner' | 'time' | 'switches' | 'administrator'

interface Answering {
  examId: Id
  examData: ShallowRef<ExamPaperReply | undefined>
  attempt: ShallowRef<OpenAttempt | undefined>
  clock: ShallowRef<Clock | undefined>
  counts: Readonly<Ref<AnswerCounts>>
}

/** Hands the paper in, whoever wants it, and tells the learner what became of it. */
export function useHandIn({ examId, examData, attempt, clock, counts }: Answering) {
  const router = useRouter()
  const goBack = useGoBack()
  const reason = ref<HandInReason>('learner')
  let isHere = true
  onBeforeUnmount(() => (isHere = false))

  const isOpen = () => attempt.value?.handInState.value === 'open'

  async function submitExam(why: HandInReason = 'learner'): Promise<void> {
    if (!isOpen()) return
    finishWriting()
    if (why !== 'learner') closeMessageBox()
    else if (!(await isSure(counts.value)) || !isOpen()) return
    reason.value = why
    const result = await attempt.value!.handIn(why === 'time' ? isTimeUp : undefined)
    if (result) await tell(result)
  }

  /** The end may have been moved while the network was away. */
  async function isTimeUp(): Promise<boolean> {
    try {
      const { currentTime = 0, endTime = 0 } = await store.dispatch('checkOverExamTime', examId)
      if (endTime - currentTime < 1000) return true
      clock.value?.align({ currentTime, endTime })
      return false
    } catch {
      return true
    }
  }

  async function tell(result: HandInResult): Promise<void> {
    if (result === 'early' || result === 'left') return
    const { exam } = texts.activityStrings
    const isForced = reason.value !== 'learner'
    if (result === 'refused') {
      void toastFailure(attempt.value!.failure(), exam.unSubmit)
      if (!isForced || !isHere) return
      attempt.value!.close()
      return goBack()
    }
    clock.value?.stop()
    // The result takes the paper's place: going back to the paper would begin another attempt.
    const params = { type: 'score-detail', id: examId }
    if (isHere) await router.replace({ name: 'activity-exam', params })
    const message = result === 'closed' ? exam.examExamEnd : outcome()
    if (isForced) await messageBox({ title: exam.point, message, confirm: exam.yesBtn })
    else await toast(message)
  }

  function outcome(): string {
    const { exam } = texts.activityStrings
    if (reason.value === 'time') return exam.isTimeExam
    if (reason.value === 'switches') return exam.fullSwich
    if (reason.value === 'administrator') return exam.adminSubimt
    return exam.subES + (examData.value?.paper?.isSubjective ? exam.papersToYou : '')
  }

  return { submitExam, tell, isForced: () => reason.value !== 'learner' }
}

async function isSure({ unAnswerNum, checkNum }: AnswerCounts): Promise<boolean> {
  const { exam } = texts.activityStrings
  const missing = [
    unAnswerNum && exam.sub1.replace('{0}', String(unAnswerNum)),
    checkNum && exam.sub2.replace('{0}', String(checkNum)),
  ].filter(Boolean)
  const comma = locale.value === 'zh' ? '，' : ', '
  const message = missing.length
    ? [exam.yhas + missing.join(comma), exam.areys].join(comma)
    : exam.areys
  const answer = await messageBox({
    title: exam.point,
    message,
    confirm: exam.yesBtn,
    cancel: exam.cancel,
  })
  return answer === 'confirm'
}
