import { type Ref, type ShallowRef, onBeforeUnmount, watch } from 'vue'
import { useRouter } from 'vue-router'
import { closeMessageBox, messageBox, toast, toastFailure } from '@/commons/screen/feedback'
import { isOthersWord } from '@/commons/network/http'
import { useGoBack } from '@/components/view/useGoBack'
import { locale, texts } from '@/i18n'
import type { Attempt } from '@/store/activity/answers/attempt'
import type { Outcome } from '@/store/activity/answers/delivery'
import { type HandInReason, isForced } from '@/store/activity/answers/keptParts'
import type { AnswerCounts } from '@/store/activity/examPaperCounts'
import type { ExamPaperReply } from '@/store/activity/examTypes'
import type { Id } from '@/store/records'
import { handIn } from './attemptOnScreen'
import type { Clock } from './clock'
import { finishWriting } from './finishWriting'
import { noteNews } from './visit'

interface Answering {
  examId: Id
  examData: ShallowRef<ExamPaperReply | undefined>
  attempt: ShallowRef<Attempt | undefined>
  clock: ShallowRef<Clock | undefined>
  counts: Readonly<Ref<AnswerCounts>>
  /** False while the learner hasn't chosen between two texts: the one from here would be left out. */
  chooseTexts: () => Promise<boolean>
}

/** Hands the paper in, whoever wants it, and tells the learner what became of it. */
export function useHandIn(answering: Answering) {
  const { examId, examData, attempt, clock, counts, chooseTexts } = answering
  const router = useRouter()
  const goBack = useGoBack()
  let isHere = true
  onBeforeUnmount(() => (isHere = false))

  const isOpen = () => attempt.value?.handInState === 'open'
  /** It takes the paper's place: going back to the paper would begin another attempt. */
  async function showResult(): Promise<void> {
    const params = { type: 'score-detail', id: examId }
    if (isHere) await router.replace({ name: 'activity-exam', params })
  }

  // Another tab has handed it in, and forgotten it: what is answered here would go nowhere.
  watch(
    () => !attempt.value || attempt.value.about || attempt.value.handInState === 'over',
    (isKnown) => {
      if (isKnown) return
      clock.value?.stop()
      attempt.value!.lock()
      noteNews(texts.activityStrings.exam.subES)
      void showResult()
    },
  )

  async function submitExam(why: HandInReason = 'learner'): Promise<void> {
    if (!isOpen()) return
    finishWriting()
    if (why !== 'learner') closeMessageBox()
    else if (!(await chooseTexts()) || !(await isSure(counts.value)) || !isOpen()) return
    await handIn(attempt.value!, why)
  }

  /** What became of the attempt, whether it was handed in here or ended by itself. */
  async function tell(became: Outcome): Promise<void> {
    const { end, reason, missing, keptBack, failure, taken } = became
    if (!end || end === 'early') return
    const { exam, paper } = texts.activityStrings
    if (end === 'elsewhere') {
      const message = paper.outcomes.elsewhere.replace('{0}', examData.value?.name ?? '')
      // Otherwise this device has made way, and said so.
      if (isOpen()) await messageBox({ title: exam.point, message, confirm: exam.yesBtn })
      return
    }
    if (keptBack) {
      const message = paper.keptBack
        .replace('{0}', numbersOf(keptBack))
        .replace('{1}', texts.sharedStrings.keptBack)
      await messageBox({ title: exam.point, message, confirm: exam.yesBtn })
      return
    }
    if (end === 'refused') {
      // The answers went through without it, or nothing does: no text is the reason.
      if (isOthersWord(failure)) void toast(texts.sharedStrings.notArrived)
      else void toastFailure(failure, exam.unSubmit)
      if (!isForced(reason) || !isHere) return
      attempt.value?.lock()
      return goBack()
    }
    clock.value?.stop()
    // At the end of the time all papers of the exam come at once.
    const needed = reason === 'time' ? taken : 0
    if (isHere) noteNews(end === 'closed' ? exam.examExamEnd : exam.subES, needed)
    await showResult()
    const lost = missing && paper.missing.replace('{0}', String(missing))
    const ended = end === 'closed' ? exam.examExamEnd : outcome(reason)
    const message = [ended, lost].filter(Boolean).join('\n')
    if (isForced(reason) || missing)
      await messageBox({ title: exam.point, message, confirm: exam.yesBtn })
    else await toast(message)
  }

  function numbersOf(ids: string[]): string {
    const { questions = [] } = attempt.value?.about ?? {}
    const places = ids.map((id) => questions.findIndex((group) => group.includes(id)) + 1)
    return [...new Set(places)].join(locale.value === 'zh' ? '、' : ', ')
  }

  function outcome(reason: HandInReason | undefined): string {
    const { exam } = texts.activityStrings
    if (reason === 'time') return exam.isTimeExam
    if (reason === 'switches') return exam.fullSwich
    if (reason === 'administrator') return exam.adminSubimt
    return exam.subES + (examData.value?.paper?.isSubjective ? exam.papersToYou : '')
  }

  /** An earlier attempt's hand-in is still on its way: no other one begins before it has arrived. */
  async function tellOfEarlier(outcome: Outcome): Promise<void> {
    if (outcome.end) return tell(outcome)
    void toast(texts.activityStrings.paper.handInWaits)
    if (isHere) goBack()
  }

  return { submitExam, showResult, tell, tellOfEarlier }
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
