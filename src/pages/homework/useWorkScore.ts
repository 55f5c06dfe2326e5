/*
 * Takes a reviewer's verdict on a homework and saves it. result converts the typed score and hands
 * save to the kept form's send; save first compares the work with the one that was read, then
 * submits the review through settled, with hasArrived as the check on the server's state. The kind
 * of task decides the score rules, the action and the status codes.
 */
import { HeldBack, toast } from '@/commons/screen/feedback'
import { offlineReady } from '@/commons/network/offlineReady'
import { useKeptForm } from '@/components/form/useKeptForm'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import type { StudyTaskProgress, WorkReview } from '@/store/home/messageTypes'
import { settled } from '@/store/settled'
import { store } from '@/store/store'
import { isSameWork } from './sameWork'
import { type ReviewKind, toTenths } from './score'

/**
 * Here number is the score as typed, not yet in tenths.
 */
interface Verdict {
  workPass: boolean
  comment: string
  number: string
}

const empty: Verdict = { workPass: true, comment: '', number: '' }

/** The form with which a homework is judged. */
export function useWorkScore(progressId: string, kind: ReviewKind) {
  const goBack = useGoBack()
  const { form, status, isSending, send } = useKeptForm(
    'homework-review',
    () => [progressId],
    empty,
  )

  void offlineReady()

  const findWork = () => store.dispatch('messageStudyTaskStudent', progressId)

  /** The work as its reviewer has read it. */
  const { read } = Object(window.history.state) as { read?: StudyTaskProgress }

  async function save(review: WorkReview, workPass: boolean): Promise<void> {
    // Without a work in the history state there is nothing to compare with, and the check is left
    // out.
    const work = read && (await findWork())
    if (work?.finishStatus === 3 && !isSameWork(work, read!))
      throw new HeldBack(texts.messageStrings.homework.changed)
    await settled(
      () =>
        store.dispatch(kind === 'class' ? 'messageWorkAudit' : 'messageWorkStudyProgress', review),
      () => hasArrived(review, workPass),
    )
  }

  async function hasArrived({ comment, score }: WorkReview, workPass: boolean): Promise<boolean> {
    // The server's finishStatus is compared, not the code that was sent: 1 or 2 means passed and 4
    // sent back, for both kinds. An empty score equals a missing one, as both count as 0.
    const found = await findWork()
    const isPassed = found.finishStatus === 1 || found.finishStatus === 2
    const isJudged = workPass ? isPassed : found.finishStatus === 4
    return (
      isJudged && (found.comments ?? '') === comment && Number(found.score ?? 0) === Number(score)
    )
  }

  async function result(): Promise<void> {
    const { homeWorkTips6, homeWorkTips9, homeSubmitErrorText, homeSubmitSuccess } =
      texts.homeStrings
    const { workPass, comment, number } = form
    // "8.5" for a study task becomes 85. An empty score is allowed and passes as an empty text;
    // only undefined stops here.
    const score = toTenths(number, kind)
    if (score === undefined) return toast(kind === 'class' ? homeWorkTips9 : homeWorkTips6)

    // Classes take 0 for passed and 1 for sent back, the others 1 and 4.
    const [passed, sentBack] = kind === 'class' ? [0, 1] : [1, 4]
    const review = { id: progressId, status: workPass ? passed! : sentBack!, score, comment }
    const isSaved = await send(() => save(review, workPass), homeSubmitErrorText)
    // Also where another reviewer was faster.
    store.commit('MESSAGE_SET_WORK_SCORE_UPDATED', true)
    if (!isSaved) return undefined
    void toast(homeSubmitSuccess)
    goBack()
  }

  return { form, status, isSending, result }
}
