/*
 * Runs one practice from loading to handing in, and keeps its state between visits. `enter` loads
 * the paper into the store and opens the kept work; `begin` joins the two and starts the clock.
 * From then on choices, judgements, stars, position and time go part by part through `keep`, which
 * does nothing before `begin` has set `work` or after `isClosed` is set. `giveUp` and a successful
 * `handIn` end the keeping, while a failed `handIn` leaves everything open for another try.
 */
import { computed, onBeforeUnmount, ref, shallowRef, toRaw, watch } from 'vue'
import { type Work, openWork } from '@/commons/keeping/work'
import { toast, toastFailure } from '@/commons/screen/feedback'
import { type HttpFailure, isOthersWord, isRefusal, mayHaveArrived } from '@/commons/network/http'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { texts } from '@/i18n'
import type {
  PaperQuestion,
  PracticeOption,
  PracticeResult,
} from '@/store/activity/practiceActions'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import {
  type Attempt,
  type PracticeQuestion,
  choose,
  confirm,
  countedTry,
  isAnswerable,
  practiceQuestion,
  reportOf,
} from './question'
import { usePracticeClock } from './usePracticeClock'

interface Kept {
  [attempt: `question ${string}`]: Attempt
  /** What the member has made of a question's star; answers change it, too. */
  [star: `star ${string}`]: boolean
  /** Record of what was handed in without an answer, so the server may have it already. */
  sent: Id
  /** What each of these tries held, by question; the last one first. */
  tries: Record<string, Attempt>[]
  seconds: number
  active: number
}

/**
 * Counted in seconds of the clock. A late tick may jump over a multiple, say from 4 to 6; the time
 * is then kept at 10.
 */
const SAVED_EVERY = 5

/** Nothing of it is there. The end of a session says nothing of what was handed in before it. */
const isUntaken = (failure: HttpFailure) =>
  isRefusal(failure) && !isOthersWord(failure) && !mayHaveArrived(failure)

/**
 * The order of the keys matters: the watch on the kept answers compares attempts as JSON text, and
 * `giveUp` writes the same order.
 */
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
  const work = shallowRef<Work<Kept>>()
  const clock = usePracticeClock((seconds) => {
    if (seconds % SAVED_EVERY === 0) keep('seconds', seconds)
  })
  let recordId: Id = ''
  /** Handed in or given up: nothing more is kept. */
  let isClosed = false
  let isLeft = false
  onBeforeUnmount(() => (isLeft = true))

  const currentSwiperItem = computed(() => questionsList.value[active.value])
  // A question that can't be answered counts as over, or it would keep `isSubmit` false until the
  // last page.
  const isOver = (question: PracticeQuestion) => question.isConfirm || !isAnswerable(question)

  function keep<K extends keyof Kept & string>(part: K, mine: Kept[K]): void {
    if (!isClosed) void work.value?.put(part, mine)
  }
  const partOf = ({ id }: PaperQuestion) => `question ${id}` as const
  const starOf = ({ id }: PaperQuestion) => `star ${id}` as const
  const changed = (question: PracticeQuestion) => keep(partOf(question), attempt(toRaw(question)))
  watch(active, (place) => keep('active', place))

  /** Answers that another tab has given. */
  watch(
    () => questionsList.value.map((question) => work.value?.parts[partOf(question)]),
    (kept) => {
      // `giveUp` has just kept empty attempts; without this they would wipe the questions still on
      // the screen.
      if (isClosed) return
      for (const [place, before] of kept.entries()) {
        const question = questionsList.value[place]!
        if (!before) continue
        // A null star means "as the back end has it", so the shown one stands in for it before
        // comparing.
        const given = { ...before, isFavorite: before.isFavorite ?? question.isFavorite }
        if (JSON.stringify(given) === JSON.stringify(attempt(question))) continue
        // Only the attempt is kept, so the verdict and the letters are worked out anew from it.
        questionsList.value[place] = practiceQuestion(question, given)
      }
    },
  )

  async function enter() {
    statusLoad.value = 'loadingDetail'
    try {
      const from = isFromWrong ? 'exam-practice-wrong' : 'exam-practice-index'
      await store.dispatch('getPracticeEnter', { id: practiceId, from })
      const object = isFromWrong ? 'wrong' : 'all'
      const opened = await openWork<Kept>('practice', object, practiceId)
      // After unmounting, `begin` would start a timer and a listener that no hook removes any
      // more.
      if (!isLeft) begin(opened)
    } catch (failure) {
      if (isLeft) return
      statusLoad.value = statusAfter(failure)
      void toastFailure(failure, texts.activityStrings.practice.writeExamFild)
    }
  }

  function begin(opened: Work<Kept>) {
    const paper = store.getters.gettersPracticeWriteData
    if (!('questions' in paper) || !paper.questions?.length) return (statusLoad.value = 'notDatas')
    const { parts } = opened
    practiceName.value = paper.name
    // After a hand-in without an answer the same record is used again, so that the repeated one is
    // not sent under a new id.
    recordId = parts.sent || paper.recordId
    questionsList.value = paper.questions.map((question) => {
      // Among the wrong ones each is marked, whether the back end says so or not.
      const isFavorite = question.isFavorite ?? isFromWrong
      return practiceQuestion({ ...question, isFavorite }, parts[partOf(question)])
    })
    // The paper may have become shorter: a kept position 7 among five questions becomes 4.
    active.value = Math.min(parts.active ?? 0, paper.questions.length - 1)
    work.value = opened
    clock.start(parts.seconds)
  }

  function getChoose(question: PracticeQuestion, option: PracticeOption) {
    choose(question, option)
    changed(question)
  }

  function confirmAnswer() {
    const question = currentSwiperItem.value
    if (!question?.choose.length) return
    // May change the star as well, which is why the whole attempt is kept afterwards.
    confirm(question, isFromWrong)
    changed(question)
  }

  function woringData() {
    const question = currentSwiperItem.value!
    question.isFavorite = !question.isFavorite
    // Kept apart from the attempt, whose star also changes with answers: `giveUp` needs to know
    // what the member set by hand.
    keep(starOf(question), question.isFavorite)
    changed(question)
    const { writeAddWringList, writeRmoveWringList, onceSubmitted } = texts.activityStrings.practice
    void toast((question.isFavorite ? writeAddWringList : writeRmoveWringList) + onceSubmitted)
  }

  /** The next go begins anew, but what the member has marked stays marked. */
  function giveUp() {
    for (const question of questionsList.value) {
      if (!work.value?.parts[partOf(question)]) continue
      // A star that came only from a wrong answer has no part of its own, so it becomes null and
      // the back end's mark holds again.
      const isFavorite = work.value.parts[starOf(question)] ?? null
      keep(partOf(question), { choose: [], isConfirm: false, isFavorite })
    }
    keep('sent', '')
    keep('seconds', 0)
    keep('active', 0)
    // Has to come last, as `keep` refuses everything from here on. `tries` may stay: `handIn`
    // ignores them while `sent` is empty.
    isClosed = true
  }

  /** Gives the report with the questions as they were handed in; those only chosen count, too. */
  async function handIn(): Promise<{ result: PracticeResult; questions: PracticeQuestion[] }> {
    const questions = questionsList.value.map((one) => {
      const question = { ...one }
      // Works on a copy, so after a failure the question on the screen is still open. Those
      // confirmed earlier are left out: judging them again would undo a star that the member
      // changed since.
      if (!question.isConfirm) confirm(question, isFromWrong)
      return question
    })
    const answers = questions.map(({ id, answer, isFavorite }) => ({
      questionId: id,
      answer,
      isFavorite,
    }))
    // Read before the two `keep` calls below, which overwrite both parts. They are written before
    // the request, so they outlast an app that is closed while waiting.
    const { sent, tries } = work.value!.parts
    const before = (sent && tries) || []
    keep('sent', recordId)
    keep('tries', [Object.fromEntries(questions.map((one) => [one.id, attempt(one)])), ...before])
    try {
      const seconds = clock.seconds.value
      const reply = await store.dispatch(isFromWrong ? 'practiceSubmitError' : 'practiceSubmit', {
        id: practiceId,
        recordId,
        seconds,
        answers: JSON.stringify(answers),
      })
      // Set before `forget`, because the clock still ticks until unmounting and would write
      // `seconds` again.
      isClosed = true
      void work.value!.forget()
      const earlier = before.map((given) =>
        questions.map((question) => practiceQuestion(question, given[question.id])),
      )
      // This try comes first, so it wins when the reply has no figures or when several tries fit
      // them.
      const counted = countedTry(reply, [questions, ...earlier])
      if (counted !== questions) void toast(texts.activityStrings.practice.earlierCounted, 4000)
      return { result: reportOf(reply, counted, seconds), questions: counted }
    } catch (failure) {
      // Only a clear refusal clears this. After a timeout, for example, the first try may have
      // arrived, and the next hand-in has to consider it.
      if (isUntaken(failure as HttpFailure)) keep('sent', '')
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
    // A function, as `isLeft` is a plain variable: its value copied here would stay false.
    hasLeft: () => isLeft,
  }
}
