import { type Ref, type ShallowRef, watch } from 'vue'
import { messageBox } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import type { Attempt } from '@/store/activity/answers/attempt'
import { fromWire, toBlanks } from '@/store/activity/answers/codec'
import type { PaperQuestion } from '@/store/activity/examTypes'

/**
 * Asks which of two texts counts where one was written here and one on another device. The returned function
 * asks again where the learner hasn't chosen, and says whether they have now.
 */
export function useRivals(
  attempt: ShallowRef<Attempt | undefined>,
  parts: Ref<PaperQuestion[]>,
): () => Promise<boolean> {
  const first = () => {
    if (attempt.value?.handInState !== 'open') return undefined
    // Each reading goes through all that is kept.
    const { rivals } = attempt.value
    return parts.value.find(({ id }) => String(id) in rivals)
  }

  let isHandingIn = false
  watch(first, (part) => part && !isHandingIn && void ask(part))

  async function ask(part: PaperQuestion): Promise<boolean> {
    const { exam, paper } = texts.activityStrings
    const theirs = fromWire(part.type, attempt.value!.rivals[String(part.id)])
    const text = part.type === 4 ? toBlanks(theirs, 1).join(' / ') : String(theirs)
    const answer = await messageBox({
      title: exam.point,
      message: paper.rival.replace('{0}', numberOf(part)).replace('{1}', () => text),
      confirm: paper.keepMine,
      cancel: paper.keepTheirs,
    })
    // Without an answer both stay, and the question comes again with the paper or its hand-in.
    if (answer === 'closed') return false
    await attempt.value?.choose(part.id, answer === 'confirm')
    return true
  }

  const numberOf = ({ id, keyIndex }: PaperQuestion) => {
    const place = attempt.value!.about!.questions.findIndex((ids) => ids.includes(String(id)))
    return String(keyIndex ?? place + 1)
  }

  return async () => {
    isHandingIn = true
    let part = first()
    while (part && (await ask(part))) part = first()
    isHandingIn = false
    return !part
  }
}
