/*
 * Runs one play of a game level on the phone. `enter` loads the questions, and `show` presents one
 * and starts its clock. `next`, called by a tap or by the clock, sends the answer, counts the
 * marks, leaves them on view and then shows the following question or calls `finish`. `isSending`
 * and `isOver` keep `next` from overlapping itself, and `isGone` drops what arrives after the
 * screen is left. The caller hears of the end through `over`, or through `refused` when the play
 * can't begin or go on.
 */
import { computed, onBeforeUnmount, ref, shallowRef } from 'vue'
import { pause } from '@/commons/keeping/pauses'
import { toast, toastFailure, toastLoadFailure } from '@/commons/screen/feedback'
import { HttpFailure, isUnanswered } from '@/commons/network/http'
import { texts } from '@/i18n'
import type { GamePlay, GameQuestion, Marked, PlayResult } from '@/store/game/types'
import { listOf, sameId } from '@/store/records'
import { store } from '@/store/store'
import { passedLevels } from './passedLevels'
import { useQuestionClock } from './questionClock'

/**
 * `enter` throws `noQuestions` itself when a play comes without any, so that it is reported like a
 * refusal by the server.
 */
const CODES = { noQuestions: 39107, over: 39109, answeredBefore: 39110 }
/** The server has this answer already, or has ended the play with it. */
const ARRIVED = [CODES.over, CODES.answeredBefore]
/** The game, its level or this play of it is no more. */
const ENDED = [39102, 39103, 39104, 39105, 39108, CODES.over, 39111]
/** So long the marks of a question can be read. */
const MARKS_SHOWN = 1100

/**
 * The server's result with what was counted here. `maxIncreaseCount` is the longest run of right
 * answers: right, right, wrong, right gives 2, with a `rightCount` of 3.
 */
export interface PlaySummary extends PlayResult {
  rightCount: number
  maxIncreaseCount: number
  questionNum: number
}

interface Options {
  /** Without it nothing begins. */
  mayBegin: boolean
  gameId: string
  order: number
  type: 0 | 1
  over: (summary: PlaySummary) => unknown
  refused: () => unknown
}

/**
 * Each option must be chosen exactly if it is right, so a right one left out fails as much as a
 * wrong one chosen. A missing `isChoose` counts as 0, not chosen.
 */
const isAllRight = ({ questionAttrCopys }: GameQuestion) =>
  listOf(questionAttrCopys).every((one) => one.isRight === (one.isChoose ?? 0))

/**
 * Made a number because `includes` compares strictly and would miss a code that came as text.
 */
const codeOf = (failure: unknown) =>
  failure instanceof HttpFailure ? Number(failure.body.errorCode) : undefined

/** One play of a level: the server keeps time, lives and marks, and this follows it. */
export function usePlay({ mayBegin, gameId, order, type, over, refused }: Options) {
  const play = shallowRef<GamePlay>()
  // Shallow: only a new list is noticed, not a change inside the old one.
  const questionsList = shallowRef<GameQuestion[]>([])
  const curIdx = ref(0)
  const choose = ref<string[]>([])
  const errorCount = ref(0)
  const increaseCount = ref(0)
  const uiState = ref(false)
  /** Of the question shown, once its marks are there. */
  const verdict = ref<'right' | 'wrong'>()
  const isSending = ref(false)
  const isOver = ref(false)
  let experienceBefore = 0
  let maxIncreaseCount = 0
  let rightCount = 0
  let isGone = false
  onBeforeUnmount(() => (isGone = true))

  const curQuestion = computed(() => questionsList.value[curIdx.value])
  const isLastQue = computed(() => curIdx.value === questionsList.value.length - 1)
  const clock = useQuestionClock(() => next(true))

  // `play` must be set before, as the clock takes its seconds from it. Without an `answerTime` the
  // clock stays at 0 and doesn't run, and `next` then accepts a tap without an answer.
  function show(place: number): void {
    curIdx.value = place
    choose.value = []
    uiState.value = false
    verdict.value = undefined
    // Vue renders the false before this callback runs. Set back at once, the two changes would
    // merge into none.
    requestAnimationFrame(() => (uiState.value = true))
    clock.start(play.value!.gameSection.answerTime || 0)
  }

  async function enter(): Promise<void> {
    try {
      // The card only tells the experience before the play, so its failure doesn't keep the play
      // from beginning; a failed `gameEnter` does.
      const [entered, card] = await Promise.all([
        store.dispatch('gameEnter', { gameId, order, type }),
        store.dispatch('gameMemberInfo').catch(() => undefined),
      ])
      if (isGone) return
      experienceBefore = card?.experience || 0
      if (!entered.questions?.length) throw new HttpFailure(400, { errorCode: CODES.noQuestions })
      play.value = entered
      questionsList.value = entered.questions
      show(0)
    } catch (failure) {
      if (!isGone) leave(failure)
    }
  }
  if (mayBegin) void enter()

  function leave(failure: unknown): void {
    isOver.value = true
    void toastLoadFailure(failure)
    refused()
  }

  /** The answer got lost or came twice: the marks stand in the review. */
  async function lookUp(
    questionId: GameQuestion['id'],
    isEnded: boolean,
  ): Promise<Marked | undefined> {
    const [review, card] = await Promise.all([
      store.dispatch('gameReview', { gameId }),
      store.dispatch('gameMemberInfo').catch(() => undefined),
    ])
    // Questions that come alone don't tell how the play has ended.
    if (review.recordId === undefined && isEnded) return undefined
    // The level was entered anew on another phone, which has ended this play.
    if (!sameId(review.recordId ?? play.value!.recordId, play.value!.recordId)) return undefined
    // Compared as text, since an id may be a number on one side and a string on the other.
    const question = review.questions.find(({ id }) => String(id) === String(questionId))
    // A review without this question is of use only if the play has ended; the question on the
    // screen then stands in for the marked one.
    if (!question && !review.isEnd) return undefined
    // Reckoned from the card read at the start: 120 then and 140 now make 20. Without a new card
    // the gain is 0. An `experience` in the review itself takes precedence, as it is spread
    // afterwards.
    const gain = (card?.experience || experienceBefore) - experienceBefore
    return {
      experience: gain,
      ...review,
      question: question ?? curQuestion.value!,
    }
  }

  // Yields the marks from the reply or, if the server says that the answer is already settled,
  // from the review. When `lookUp` finds none that belong to this play, the first failure goes on
  // to `next`.
  async function send(questionId: GameQuestion['id'], isSkipped: boolean): Promise<Marked> {
    const answer = { recordId: play.value!.recordId, questionId }
    try {
      return isSkipped
        ? await store.dispatch('skipQuestion', answer)
        : await store.dispatch('postQuestion', { ...answer, answer: choose.value.join(',') })
    } catch (failure) {
      const code = codeOf(failure)
      const hasArrived = code && ARRIVED.includes(code)
      const marked = hasArrived ? await lookUp(questionId, code === CODES.over) : undefined
      if (marked) return marked
      throw failure
    }
  }

  // Called before the pause, so the verdict and the counts are on view together with the marks.
  function count(question: GameQuestion): void {
    verdict.value = isAllRight(question) ? 'right' : 'wrong'
    if (verdict.value === 'right') {
      rightCount++
      increaseCount.value++
      maxIncreaseCount = Math.max(maxIncreaseCount, increaseCount.value)
    } else {
      errorCount.value++
      increaseCount.value = 0
    }
  }

  /** By a tap only with an answer; when the time has run out, without one too. */
  async function next(isTimeUp = false): Promise<void> {
    const question = curQuestion.value
    if (!question || isSending.value || isOver.value) return
    const isSkipped = choose.value.length === 0
    // At zero a tap passes without an answer. It is the way on in a level without a time limit,
    // and after a failed sending once the time is up, since the clock doesn't start again from
    // zero.
    if (isSkipped && !isTimeUp && clock.val.value > 0) return
    isSending.value = true
    // Only the display halts; the end stays fixed. If sending fails after three seconds, `goOn`
    // shows three seconds less.
    clock.stop()
    try {
      const marked = await send(question.id, isSkipped)
      if (isGone) return
      // `with` makes the new list that the shallow ref needs, and `curQuestion` then yields the
      // question with its marks.
      questionsList.value = questionsList.value.with(curIdx.value, marked.question)
      count(marked.question)
      await pause(MARKS_SHOWN)
      if (isGone) return
      // The server may end the play before the last question, so its `isEnd` counts as well as the
      // place in the list.
      if (marked.isEnd || isLastQue.value) finish(marked)
      else show(curIdx.value + 1)
    } catch (failure) {
      if (isGone) return
      // These codes close the play. After any other failure the question stays open with its
      // chosen answer, to be sent again.
      if (ENDED.includes(codeOf(failure) ?? 0)) return leave(failure)
      const { retry } = texts.gameStrings.signs
      const isUnheard = failure instanceof HttpFailure && isUnanswered(failure)
      void (isUnheard ? toast(retry) : toastFailure(failure, retry))
      clock.goOn()
    } finally {
      // Falls back only after the pause, so taps while the marks are on view do nothing.
      isSending.value = false
    }
  }

  function finish({ status = 0, experience = 0, integral = 0 }: Marked): void {
    isOver.value = true
    // No other status marks the level as passed. The key joins game and order with a space.
    if (status === 2) passedLevels.note(`${gameId} ${order}`, { isPassed: true })
    const questionNum = questionsList.value.length
    over({ status, experience, integral, rightCount, maxIncreaseCount, questionNum })
  }

  return {
    gameSection: computed(() => play.value?.gameSection),
    questionsList,
    curIdx,
    curQuestion,
    isLastQue,
    choose,
    errorCount,
    increaseCount,
    uiState,
    verdict,
    isSending,
    isOver,
    val: clock.val,
    next,
  }
}
