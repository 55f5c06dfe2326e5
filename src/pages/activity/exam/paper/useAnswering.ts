import { computed, onBeforeUnmount, shallowRef } from 'vue'
import { memberKnown } from '@/commons/session/memberKnown'
import { messageBox, toast } from '@/commons/screen/feedback'
import { offlineReady } from '@/commons/network/offlineReady'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import { type OpenAttempt, openAttempt } from '@/store/activity/answers/attempt'
import { forgetAnswers, forgetOldAnswers, knownAttempt } from '@/store/activity/answers/book'
import { type Answer, fromWire, toWire } from '@/store/activity/answers/codec'
import { type LoadedPaper, questionsOf } from '@/store/activity/examPaper'
import { countAnswers } from '@/store/activity/examPaperCounts'
import type { ExamPaperReply, PaperQuestion } from '@/store/activity/examTypes'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import { connect, disconnect } from '../js/exam-websocket'
import { type Clock, startClock } from './clock'
import { examBackEnd, isHandedIn } from './examBackEnd'
import { useHandIn } from './useHandIn'
import { useLeaving } from './useLeaving'
import { usePaper } from './usePaper'
import { useSwitchLimit } from './useSwitchLimit'

const MINUTE = 60_000

/**
 * An exam's paper while it is being answered. The screen draws `lists` and calls `answer` and `check`.
 * All the rest happens here: every answer is kept at once, sent from time to time and compared with other
 * devices; the clock runs; the paper is handed in once.
 *
 *   const { lists, canEdit, answer } = useAnswering(examId)
 *
 *   <RadioQuestion v-for="question in lists.type1" :key="question.id" :question="question"
 *     :disabled="!canEdit" @answer="answer(question, $event)" />
 *
 * A question shows `answerRecord.answer`: the option's name as a text for single choice and true or false,
 * a list of them for multiple choice, letters for sorting. `toBlanks` and `fromBlanks` of `codec.ts` read
 * and write blanks. The questions of a reading are answered one by one, the reading itself never.
 *
 * `saving` and `handInState` are to be shown: `activityStrings.paper` has a text for each.
 */
export function useAnswering(examId: Id) {
  const goBack = useGoBack()
  const attempt = shallowRef<OpenAttempt>()
  const clock = shallowRef<Clock>()
  let autoSave: ReturnType<typeof setInterval> | undefined
  let isOther = false
  let arrived = 0

  const isPreview = store.getters.gettersExamIsPreviewPage(examId)
  const paper = usePaper({ mode: 'answer', examId }, isPreview ? {} : { mayLoad, prepare, onReady })
  const counts = computed(() => countAnswers(paper.lists.value))
  const handIn = useHandIn({ examId, examData: paper.examData, attempt, clock, counts })
  const limitSwitches = useSwitchLimit(examId, () => void handIn.submitExam('switches'))
  useLeaving(attempt)
  onBeforeUnmount(stop)
  void offlineReady()

  /** A reload right after the hand-in, or one on another device: the paper would begin another attempt. */
  async function mayLoad(): Promise<boolean> {
    await memberKnown()
    const recordId = knownAttempt(examId)
    if (!recordId || !(await isHandedIn({ examId, recordId }).catch(() => false))) return true
    forgetAnswers(examId)
    await handIn.tell('closed')
    return false
  }

  async function prepare({ lists }: LoadedPaper, { examRecord }: ExamPaperReply): Promise<void> {
    arrived = Date.now()
    const key = { examId, recordId: examRecord.id }
    const opened = openAttempt(
      key,
      examBackEnd({
        ...key,
        counts: () => counts.value,
        isForced: handIn.isForced,
        onMoved: (times) => clock.value?.align(times),
      }),
      {
        now: () => clock.value?.now() ?? Date.now(),
        onClosed: () => void handIn.tell('closed'),
      },
    )
    isOther = await opened.restore({
      lastCacheTime: examRecord.lastCacheTime ?? 0,
      wasSaved: Boolean(examRecord.lastSubmitTime),
    })
    for (const question of questionsOf(lists).flatMap((one) => [one, ...(one.subs ?? [])])) {
      question.answerRecord.answer = fromWire(question.type, opened.answer(question.id))
      question.answerRecord.isCheck = opened.isChecked(question.id)
    }
    attempt.value = opened
  }

  function onReady(exam: ExamPaperReply): void {
    const { currentTime, endTime, lastSubmitTime } = exam.examRecord
    const now = currentTime ? currentTime + Date.now() - arrived : Date.now()
    const end = endTime || now + exam.duration * MINUTE
    clock.value = startClock({ currentTime: now, endTime: end }, { onMinutesLeft, onOver })
    if (end <= now) return
    if (!lastSubmitTime) void attempt.value?.save('first')
    if (isOther) void tellOfOther()
    // Not all learners of an exam at the same moment.
    const period = MINUTE * (1 + Math.floor(3 * Math.random()))
    autoSave = setInterval(() => void saveAndTell(), period)
    limitSwitches(exam)
    listen()
    const sectionId = sessionStorage.getItem('_exam_section_id')
    if (sectionId) void store.dispatch('startProgress', sectionId)
    forgetOldAnswers()
  }

  const onOver = () => void handIn.submitExam('time')
  const onMinutesLeft = (minutes: number) =>
    void toast(texts.activityStrings.exam.hasfm.replace('{0}', String(minutes)))

  async function saveAndTell(): Promise<void> {
    if (await attempt.value?.save()) void toast(texts.activityStrings.exam.aSaved)
  }

  async function tellOfOther(): Promise<void> {
    const { point, latest_answer, yesBtn } = texts.activityStrings.exam
    await messageBox({ title: point, message: latest_answer, confirm: yesBtn })
  }

  function stop(): void {
    clearInterval(autoSave)
    clock.value?.stop()
    disconnect()
  }

  function listen(): void {
    const auth = store.state.login.authorization ?? ''
    connect(
      { auth, id: String(examId) },
      {
        submitPaper: () => void handIn.submitExam('administrator'),
        timeExpand,
        mutipleClientLogin: () => void makeWay(),
      },
    )
  }

  function timeExpand(text: string): void {
    const minutes = Number(text.split('timeExpand_')[1])
    if (!(minutes > 0)) return
    clock.value?.extend(minutes)
    void toast(texts.activityStrings.exam.adminDelay.replace('{0}', String(minutes)))
  }

  async function makeWay(): Promise<void> {
    if (!attempt.value || attempt.value.handInState.value === 'over') return
    stop()
    void attempt.value.handOver()
    const { point, otherLogin, yesBtn } = texts.activityStrings.exam
    const answer = await messageBox({ title: point, message: otherLogin, confirm: yesBtn })
    // Otherwise the learner has left already.
    if (answer === 'confirm') goBack()
  }

  const canEdit = computed(() => !attempt.value || attempt.value.handInState.value === 'open')

  return {
    ...paper,
    isPreview,
    counts,
    canEdit,
    /** The countdown's text; 0 once the time is up. */
    duration: computed(() => clock.value?.duration.value ?? ''),
    saving: computed(() => attempt.value?.saving.value ?? 'saved'),
    handInState: computed(() => attempt.value?.handInState.value ?? 'open'),
    submitExam: () => handIn.submitExam(),

    answer(question: PaperQuestion, answer: Answer): void {
      if (!canEdit.value) return
      question.answerRecord.answer = answer
      attempt.value?.give(question.id, toWire(question.type, answer))
    },
    /** Marks a question to be looked at again, or takes the mark away. */
    check(question: PaperQuestion): void {
      if (!canEdit.value) return
      question.answerRecord.isCheck = !question.answerRecord.isCheck
      attempt.value?.check(question.id, question.answerRecord.isCheck)
    },
  }
}
