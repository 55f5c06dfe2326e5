import { computed, ref } from 'vue'
import { type Work, openWork } from '@/commons/keeping/work'
import { messageBox, toast } from '@/commons/screen/feedback'
import { useSending } from '@/components/form/useSending'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import { type MarkProblem, isMark, markProblem, toHundredths } from '@/store/activity/answers/marks'
import { questionsOf } from '@/store/activity/examPaper'
import type { SubmittedMarks } from '@/store/activity/examPaperActions'
import { hasMarks, isToBeMarked, markedByHand } from '@/store/activity/examPaperCounts'
import type { PaperQuestion } from '@/store/activity/examTypes'
import type { Id } from '@/store/records'
import { settled } from '@/store/settled'
import { store } from '@/store/store'
import { usePaper } from '../paper/usePaper'

/** A learner's paper while another member marks it. Marks stay on this device until the server has them. */
export function useMarking(recordId: Id) {
  const goBack = useGoBack()
  /** Marks by question, in points, as typed. */
  let work: Work<Record<string, string>>
  const { isSending, send } = useSending()
  const problem = ref<{ id: Id; text: string }>()
  /** The last mark that was checked can't stand. */
  const isRefused = ref(false)

  const paper = usePaper(
    { mode: 'mark', examRecordId: recordId },
    {
      async prepare({ lists }) {
        work = await openWork('marks', recordId)
        for (const { id, answerRecord } of questionsOf(lists).flatMap(markedByHand)) {
          answerRecord.markpaper = work.parts[id] || (answerRecord.markpaper ?? '')
        }
      },
    },
  )
  const toMark = computed(() =>
    questionsOf(paper.lists.value).flatMap(markedByHand).filter(isToBeMarked),
  )
  const markedNum = computed(
    () =>
      toMark.value.filter(({ answerRecord, score }) => isMark(answerRecord.markpaper, score))
        .length,
  )
  const unMarkNum = computed(() => toMark.value.length - markedNum.value)

  /** While it is typed a mark may be unfinished; only a whole one is kept. */
  function type({ id, answerRecord, score }: PaperQuestion, mark: string): void {
    answerRecord.markpaper = mark
    // No further sign makes it smaller, and once it is left its page may have turned.
    const isTooHigh = toHundredths(mark) > score
    if (isTooHigh || problem.value?.id === id) {
      problem.value = isTooHigh ? { id, text: problemText('mark_error', score) } : undefined
      isRefused.value = isTooHigh
    }
    void work.put(String(id), markProblem(mark, score) ? '' : mark)
  }

  /** When the field is left: a mark that can't stand is taken out, and the marker told why. */
  function verify({ id, answerRecord, score }: PaperQuestion): void {
    const wrong = answerRecord.markpaper && markProblem(answerRecord.markpaper, score)
    isRefused.value = Boolean(wrong)
    if (!wrong) return
    answerRecord.markpaper = ''
    problem.value = { id, text: problemText(wrong, score) }
  }

  async function submitMarkPaper(): Promise<void> {
    const { exam } = texts.activityStrings
    // The last field may still be in use: a tap on the button doesn't leave it everywhere.
    toMark.value.forEach(verify)
    if (unMarkNum.value) {
      return void toast(exam.unmark.replace('{0}', String(unMarkNum.value)))
    }
    const buttons = { confirm: exam.yesBtn, cancel: exam.cancel }
    const answer = await messageBox({ title: exam.point, message: exam.mAreys, ...buttons })
    // Behind the question a mark may have changed.
    if (answer === 'confirm' && !unMarkNum.value && (await send(submit, exam.mark_fail))) goBack()
  }

  async function submit(): Promise<void> {
    const { exam } = texts.activityStrings
    const marked = toMark.value.map(({ id, type, answerRecord }) => ({
      questionId: id,
      type,
      score: toHundredths(answerRecord.markpaper!),
    }))
    const examId = paper.examData.value!.id
    /** Where the answer got lost, a look has found the marks. */
    let isMine = true
    await settled(
      async () => {
        const sent = { examId, examRecordId: recordId, marks: marked }
        const { msg } = await store.dispatch('submitMarks', sent)
        isMine = Number(msg) === 1
      },
      async () => Boolean(await haveArrived(marked)),
    )
    const areMine = isMine || (await haveArrived(marked))
    if (areMine === undefined) throw new Error('marks refused')
    void work.forget()
    void toast(areMine ? exam.mark_success : exam.otherMarked)
    store.dispatch('removeMarkAction', recordId).catch(() => {})
  }

  /**
   * What a refusal means: the reply to an earlier try got lost, or another marker was faster. Nothing while
   * the paper still waits for its marks.
   */
  async function haveArrived(marked: SubmittedMarks['marks']): Promise<boolean | undefined> {
    const exam = await store.dispatch('getExamPaper', { mode: 'mark', examRecordId: recordId })
    return hasMarks(exam, paper.examData.value!, marked)
  }

  return {
    ...paper,
    markedNum,
    unMarkNum,
    isSending,
    isRefused,
    problem,
    type,
    verify,
    submitMarkPaper,
  }
}

function problemText(problem: MarkProblem, score: number): string {
  return texts.activityStrings.exam[problem].replace('{0}', String(score / 100))
}
