import { ref } from 'vue'
import { type Work, openWork } from '@/commons/keeping/work'
import type { HttpFailure } from '@/commons/network/http'
import { toast } from '@/commons/screen/feedback'
import { useSending } from '@/components/form/useSending'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import { isUnanswered } from '@/store/answered'
import { store } from '@/store/store'

const MARKED_BEFORE = 80009
const POINT = 100

interface Kept {
  score: string
  /** Went out, and nobody knows whether it arrived. */
  isSent: boolean
}

interface Asked {
  businessId: string
  highest: number
  isFirst: boolean
  /** What the juror has given before. */
  before: string
}

/** A juror's mark as a whole number, kept until the back end has it. */
export function useMark({ businessId, highest, isFirst, before }: Asked) {
  const score = ref(before)
  const { isSending, send } = useSending()
  const goBack = useGoBack()
  const opening: Promise<Work<Kept>> = openWork<Kept>('jury-mark', businessId)
  void opening.then(({ parts }) => {
    if (score.value === before && parts.score) score.value = parts.score
  })

  let isPastPoint = false
  /** "8.5" is 8, not 85: what follows a point is dropped, until the number itself is changed. */
  function clearDecimal(text: string): string {
    const whole = /^\s*(\d*)/.exec(text)![1]!
    isPastPoint &&= whole.length > score.value.length && whole.startsWith(score.value)
    if (!isPastPoint) score.value = whole.slice(0, 3)
    isPastPoint ||= /^\s*\d+[.,。．]/.test(text)
    void opening.then((work) => work.put('score', score.value))
    return score.value
  }

  const mark = (judgesOnce: 0 | 1) =>
    store.dispatch('juryMarkScore', {
      businessId,
      score: Number(score.value) * POINT,
      judgesOnce,
    })

  async function post(work: Work<Kept>): Promise<unknown> {
    const mayBeThere = work.parts.isSent
    void work.put('isSent', true)
    try {
      return await mark(isFirst ? 1 : 0)
    } catch (failure) {
      const { body } = failure as HttpFailure
      // The lost one has arrived; what the juror says now takes its place.
      if (mayBeThere && body?.errorCode === MARKED_BEFORE) return mark(0)
      if (!isUnanswered(failure as HttpFailure)) void work.put('isSent', false)
      throw failure
    }
  }

  async function submitScore(): Promise<void> {
    const { noScore, workScoreCheck, markSuccess, modifiedMarkSuccess } = texts.matchStrings
    if (!score.value) return toast(noScore)
    if (Number(score.value) > highest)
      return toast(workScoreCheck.replace('{0}', `0-${highest}`).trim())
    const work = await opening
    if (!(await send(() => post(work), texts.componentsStrings.commitCommentFailed))) return
    void work.forget()
    void toast(isFirst ? markSuccess : modifiedMarkSuccess)
    goBack()
  }

  return { score, clearDecimal, isSending, submitScore }
}
