import { computed, onBeforeUnmount, ref, shallowRef, watch } from 'vue'
import { failureText } from '@/commons/screen/feedback'
import { offlineReady } from '@/commons/network/offlineReady'
import { showFault } from '@/commons/keeping/faults'
import { sendKept } from '@/commons/keeping/outbox'
import { texts } from '@/i18n'
import type { Attempt } from '@/store/activity/answers/attempt'
import { type Answer, fromWire, toWire } from '@/store/activity/answers/codec'
import type { Outcome } from '@/store/activity/answers/delivery'
import { settleEarlier } from '@/store/activity/answers/examSender'
import { type LoadedPaper, questionsOf } from '@/store/activity/examPaper'
import { countAnswers } from '@/store/activity/examPaperCounts'
import type { ExamPaperReply, PaperQuestion } from '@/store/activity/examTypes'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import { type Opened, Unread, openAttemptOf, runAttempt } from './attemptOnScreen'
import type { Clock } from './clock'
import { writtenQuestion } from './finishWriting'
import { noteVisit, wasHandedIn } from './visit'
import { keepInTouch } from './keepInTouch'
import { useAskingAgain } from './useAskingAgain'
import { useExamLine } from './useExamLine'
import { useHandIn } from './useHandIn'
import { useLeaving } from './useLeaving'
import { useOtherDevices } from './useOtherDevices'
import { usePaper } from './usePaper'
import { useRivals } from './useRivals'
import { useSwitchLimit } from './useSwitchLimit'
import { useWords } from './useWords'

const MINUTE = 60_000
const SPREAD = 10_000
/** By then a device that has to make way has sent what only it knew. */
const LATE_ANSWERS = [4000, 15_000]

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
  const attempt = shallowRef<Attempt>()
  const clock = shallowRef<Clock>()
  const active = ref(0)
  let touch: ReturnType<typeof keepInTouch> | undefined
  let hide = () => {}
  /**
   * Saves from time to time, counts switches and opens the exam's line. Where the time was up as the paper
   * opened, this waits until the server has said that there is more.
   */
  let goOn = () => {}
  let opened: Opened | undefined
  let arrived = 0
  /** The paper waits for the answers that it has already. */
  const isUnread = ref(false)

  const isPreview = store.getters.gettersExamIsPreviewPage(examId)
  const paper = usePaper({ mode: 'answer', examId }, isPreview ? {} : { mayLoad, prepare, onReady })
  useAskingAgain(() => isUnread.value, paper.load, { longest: 15_000 })
  const counts = computed(() => countAnswers(paper.lists.value))
  const parts = computed(() =>
    questionsOf(paper.lists.value).flatMap((question) => question.subs ?? [question]),
  )
  const chooseTexts = useRivals(attempt, parts)
  const { tellOfOther, makeWay } = useOtherDevices(attempt, parts, stop)
  const { tell, mention } = useWords()
  const { examData } = paper
  const handIn = useHandIn({ examId, examData, attempt, clock, counts, chooseTexts })
  const limitSwitches = useSwitchLimit(
    examId,
    () => canEdit.value,
    () => void handIn.submitExam('switches'),
    tell,
  )
  const line = useExamLine(examId, attempt, {
    submitPaper: () => void handIn.submitExam('administrator'),
    timeExpand,
    makeWay,
    onOpen: () => touch?.askForEnd(),
  })
  useLeaving(attempt)
  onBeforeUnmount(() => {
    stop()
    hide()
    // The outbox goes on without the screen.
    sendKept()
  })
  void offlineReady()

  /** A reload right after the hand-in, or one on another device: the paper would begin another attempt. */
  async function mayLoad(): Promise<boolean> {
    const outcome = await settleEarlier(examId)
    // Asked only now: what was just being sent may have been the hand-in.
    if (!outcome && !(await wasHandedIn(examId))) return true
    await (outcome ? handIn.tellOfEarlier(outcome) : handIn.showResult())
    return false
  }

  async function prepare({ lists }: LoadedPaper, exam: ExamPaperReply): Promise<void> {
    const questions = questionsOf(lists)
    if (!questions.length) return
    arrived = Date.now()
    noteVisit(examId)
    try {
      opened = await openAttemptOf(examId, exam, questions)
      isUnread.value = false
    } catch (error) {
      isUnread.value = error instanceof Unread
      throw error
    }
    const { answer, isChecked, parts } = opened.attempt
    for (const question of questions.flatMap((one) => [one, ...(one.subs ?? [])])) {
      question.answerRecord.answer = fromWire(question.type, answer(question.id))
      question.answerRecord.isCheck = isChecked(question.id)
    }
    active.value = Math.min(parts.active ?? 0, questions.length - 1)
    attempt.value = opened.attempt
  }
  watch(active, (place) => void attempt.value?.turn(place))

  function onReady(exam: ExamPaperReply): void {
    if (!opened) return
    const { attempt: running, isNew, isOther } = opened
    const { currentTime } = exam.examRecord
    const now = currentTime ? currentTime + Date.now() - arrived : Date.now()
    const { endTime } = running.about!
    const shown = runAttempt(running, now, {
      inUse: writtenQuestion,
      onMinutesLeft,
      onOver: () => void handIn.submitExam('time'),
      onOther: () => line.isSure() && handInState.value === 'open' && void tellOfOther(),
      onOutcome: (outcome) => void hear(outcome),
      lineOpenSince: line.openSince,
    })
    clock.value = shown.clock
    hide = shown.hide
    goOn = () => {
      goOn = () => {}
      if (isOther) void tellOfOther()
      sendKept()
      touch = keepInTouch(running)
      if (!isNew)
        for (const delay of LATE_ANSWERS)
          touch.after(delay, () => void running.read().catch(showFault))
      limitSwitches(exam)
      line.open()
      const sectionId = sessionStorage.getItem('_exam_section_id')
      if (sectionId) void store.dispatch('startProgress', sectionId)
    }
    if (endTime > now) goOn()
  }

  function onMinutesLeft(minutes: number): void {
    tell(texts.activityStrings.exam.hasfm, minutes)
    if (minutes === 1) touch?.saveLast()
  }

  async function hear(outcome: Outcome): Promise<void> {
    if (outcome.isSaved) mention(texts.activityStrings.exam.aSaved)
    if (!outcome.end && !outcome.isWaiting && outcome.failure) await tellOnce(outcome.failure)
    if (outcome.end === 'early') goOn()
    if (outcome.end) void handIn.tell(outcome)
  }

  const told = new Set<unknown>()
  /** Why the server takes no answers. */
  async function tellOnce(failure: unknown): Promise<void> {
    const text = await failureText(failure)
    if (!text || told.has(text)) return
    told.add(text)
    tell(text)
  }

  function stop(): void {
    touch?.stop()
    clock.value?.stop()
    line.close()
  }

  function timeExpand(minutes: number): void {
    void attempt.value?.extend(minutes * MINUTE)
    // All learners of the exam hear it at the same moment.
    touch?.after(SPREAD * Math.random(), () => void attempt.value?.readTimes().catch(showFault))
    tell(texts.activityStrings.exam.adminDelay, minutes)
  }

  const handInState = computed(() => attempt.value?.handInState ?? 'open')
  const canEdit = computed(() => handInState.value === 'open')

  return {
    ...paper,
    isPreview,
    isUnread,
    active,
    counts,
    canEdit,
    /** The countdown's text; 0 once the time is up. */
    duration: computed(() => clock.value?.duration.value ?? ''),
    saving: computed(() => attempt.value?.saving ?? 'saved'),
    handInState,
    submitExam: () => handIn.submitExam(),

    answer(question: PaperQuestion, answer: Answer): void {
      if (!canEdit.value) return
      question.answerRecord.answer = answer
      const kept = attempt.value?.give(question.id, toWire(question.type, answer))
      // What this device can't keep may only be safe with the server.
      void kept?.then((isKept) => isKept || sendKept())
    },
    /** Marks a question to be looked at again, or takes the mark away. */
    check(question: PaperQuestion): void {
      if (!canEdit.value) return
      question.answerRecord.isCheck = !question.answerRecord.isCheck
      void attempt.value?.check(question.id, question.answerRecord.isCheck)
    },
  }
}
