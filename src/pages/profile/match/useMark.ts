import { toast } from '@/commons/screen/feedback'
import { useKeptForm } from '@/components/form/useKeptForm'
import { scoreText } from '@/components/match/rules'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import type { Id } from '@/store/records'
import { store } from '@/store/store'

const POINT = 100

interface Asked {
  /** The juror's assignment. */
  businessId: string
  /** The works, which tells what the juror has given before. */
  worksId: Id | undefined
  highest: number
  isFirst: boolean
}

/** A juror's mark, kept until the back end has it. What is typed is a whole number. */
export function useMark({ businessId, worksId, highest, isFirst }: Asked) {
  let isMarked = !isFirst
  /** As the server has it: another client may have given a fraction. */
  let given = ''

  async function read(): Promise<{ score: string }> {
    const { worksJury } = await store.dispatch('worksDeatil', worksId!)
    const score = worksJury?.score
    isMarked = score != null
    given = score == null ? '' : scoreText(score)
    return { score: given }
  }

  const { form, send, ...kept } = useKeptForm(
    'jury-mark',
    () => [businessId],
    { score: '' },
    worksId === undefined ? {} : { read },
  )
  const goBack = useGoBack()

  let isPastPoint = false
  /** "8.5" is 8, not 85: what follows a point is dropped, until the number itself is changed. */
  function clearDecimal(text: string): string {
    const whole = /^\s*(\d*)/.exec(text)![1]!
    const isShortened = text.length < form.score.length
    isPastPoint &&= whole.length > form.score.length && whole.startsWith(form.score)
    if (!isPastPoint) form.score = whole.slice(0, 3)
    isPastPoint ||= !isShortened && /^\s*\d+[.,。．]/.test(text)
    return form.score
  }

  async function post(score: string): Promise<void> {
    if (score === given) return
    await store.dispatch('juryMarkScore', {
      businessId,
      score: Math.round(Number(score) * POINT),
      judgesOnce: isMarked ? 0 : 1,
    })
  }

  async function submitScore(): Promise<void> {
    const { noScore, workScoreCheck, markSuccess, modifiedMarkSuccess } = texts.matchStrings
    const { commitCommentFailed } = texts.componentsStrings
    if (!form.score) return toast(noScore)
    if (Number(form.score) > highest)
      return toast(workScoreCheck.replace('{0}', `0-${highest}`).trim())
    if (!(await send(({ score }) => post(score), commitCommentFailed))) return
    void toast(isFirst ? markSuccess : modifiedMarkSuccess)
    goBack()
  }

  return { ...kept, form, clearDecimal, submitScore }
}
