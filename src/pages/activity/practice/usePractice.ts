import { computed, onBeforeUnmount, ref, toRaw } from 'vue'
import { quickDraft } from '@/commons/storage/drafts'
import { memberKnown } from '@/commons/session/memberKnown'
import { toast, toastFailure } from '@/commons/screen/feedback'
import type { HttpFailure } from '@/commons/network/http'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import { texts } from '@/i18n'
import type { PracticeOption, PracticeResult } from '@/store/activity/practiceActions'
import type { Id } from '@/store/records'
import { isUnanswered } from '@/store/answered'
import { store } from '@/store/store'
import {
  type Attempt,
  type PracticeQuestion,
  choose,
  confirm,
  isAnswerable,
  practiceQuestion,
} from './question'
import { usePracticeClock } from './usePracticeClock'

interface Draft {
  recordId: Id
  /** Handed in without an answer, so the server may have it already. */
  isSent: boolean
  seconds: number
  active: number
  attempts: Record<string, Attempt>
}

const SAVED_EVERY = 5

const attempt = ({ choose, isConfirm, isFavorite }: PracticeQuestion): Attempt => ({
  choose,
  isConfirm,
  isFavorite,
})

/** One go at a paper, or at its wrong questions. It goes on where the member left it. */
export function usePractice(practiceId: string, isFromWrong: boolean) {
  const practiceName = ref('')
  const questionsList = ref<PracticeQuestion[]>([])
  const active = ref(0)
  const statusLoad = ref<LoadStatus>('loadingDetail')
  const draft = quickDraft<Draft>('practice', isFromWrong ? 'wrong' : 'all', practiceId)
  const clock = usePracticeClock((seconds) => seconds % SAVED_EVERY === 0 && save())
  let recordId: Id = ''
  let isSent = false
  let attempts: Draft['attempts'] = {}
  /** Handed in or given up: nothing more is kept. */
  let isClosed = false
  let isLeft = false
  onBeforeUnmount(() => (isLeft = true))

  const currentSwiperItem = computed(() => questionsList.value[active.value])
  const isOver = (question: PracticeQuestion) => question.isConfirm || !isAnswerable(question)

  function save() {
    if (isClosed) return
    draft.write({
      recordId,
      isSent,
      seconds: clock.seconds.value,
      active: active.value,
      attempts,
    })
  }

  function changed(question: PracticeQuestion) {
    attempts[question.id] = attempt(toRaw(question))
    save()
  }

  async function enter() {
    statusLoad.value = 'loadingDetail'
    try {
      const from = isFromWrong ? 'exam-practice-wrong' : 'exam-practice-index'
      await store.dispatch('getPracticeEnter', { id: practiceId, from })
      await memberKnown()
      if (!isLeft) begin()
    } catch (failure) {
      if (isLeft) return
      statusLoad.value = 'loadError'
      void toastFailure(failure, texts.activityStrings.practice.writeExamFild)
    }
  }

  function begin() {
    const paper = store.getters.gettersPracticeWriteData
    if (!('questions' in paper) || !paper.questions?.length) return (statusLoad.value = 'notDatas')
    const before = draft.read()
    attempts = before?.attempts ?? {}
    practiceName.value = paper.name
    recordId = before?.isSent ? before.recordId : paper.recordId
    isSent = before?.isSent ?? false
    questionsList.value = paper.questions.map((question) =>
      practiceQuestion(question, attempts[question.id]),
    )
    active.value = Math.min(before?.active ?? 0, paper.questions.length - 1)
    clock.start(before?.seconds)
  }

  function getChoose(question: PracticeQuestion, option: PracticeOption) {
    choose(question, option)
    changed(question)
  }

  function confirmAnswer() {
    const question = currentSwiperItem.value
    if (!question?.choose.length) return
    confirm(question, isFromWrong)
    changed(question)
  }

  function woringData() {
    const question = currentSwiperItem.value!
    question.isFavorite = !question.isFavorite
    changed(question)
    const { writeAddWringList, writeRmoveWringList, onceSubmitted } = texts.activityStrings.practice
    void toast((question.isFavorite ? writeAddWringList : writeRmoveWringList) + onceSubmitted)
  }

  /** The next go begins anew, but what the member has marked stays marked. */
  function giveUp() {
    isClosed = true
    if (!Object.keys(attempts).length) return draft.remove()
    const marked = Object.entries(attempts).map(([id, { isFavorite }]) => [
      id,
      { choose: [], isConfirm: false, isFavorite },
    ])
    draft.write({
      recordId,
      isSent: false,
      seconds: 0,
      active: 0,
      attempts: Object.fromEntries(marked),
    })
  }

  /** Gives the report with the questions as they were handed in; those only chosen count, too. */
  async function handIn(): Promise<{ result: PracticeResult; questions: PracticeQuestion[] }> {
    const questions = questionsList.value.map((one) => {
      const question = { ...one }
      if (!question.isConfirm) confirm(question, isFromWrong)
      return question
    })
    const answers = questions.map(({ id, answer, isFavorite }) => ({
      questionId: id,
      answer,
      isFavorite,
    }))
    isSent = true
    save()
    try {
      const result = await store.dispatch(isFromWrong ? 'practiceSubmitError' : 'practiceSubmit', {
        id: practiceId,
        recordId,
        seconds: clock.seconds.value,
        answers: JSON.stringify(answers),
      })
      isClosed = true
      draft.remove()
      return { result, questions }
    } catch (failure) {
      isSent = isUnanswered(failure as HttpFailure)
      save()
      throw failure
    }
  }

  return {
    practiceName,
    questionsList,
    active,
    statusLoad,
    duration: clock.duration,
    currentSwiperItem,
    isConfirmed: computed(() => !currentSwiperItem.value || isOver(currentSwiperItem.value)),
    isSubmit: computed(
      () => active.value === questionsList.value.length - 1 || questionsList.value.every(isOver),
    ),
    enter,
    getChoose,
    confirmAnswer,
    woringData,
    giveUp,
    handIn,
    hasLeft: () => isLeft,
  }
}
