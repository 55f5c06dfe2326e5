import { type Ref, type ShallowRef, watch } from 'vue'
import { messageBox } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import type { Attempt } from '@/store/activity/answers/attempt'
import { fromWire, toBlanks } from '@/store/activity/answers/codec'
import type { PaperQuestion } from '@/store/activity/examTypes'

/** Asks which of two texts counts where one was written here and one on another device. */
export function useRivals(
  attempt: ShallowRef<Attempt | undefined>,
  parts: Ref<PaperQuestion[]>,
): void {
  const first = () => {
    if (attempt.value?.handInState !== 'open') return undefined
    // Each reading goes through all that is kept.
    const { rivals } = attempt.value
    return parts.value.find(({ id }) => String(id) in rivals)
  }

  watch(first, async (part) => {
    if (!part) return
    const { exam, paper } = texts.activityStrings
    const theirs = fromWire(part.type, attempt.value!.rivals[String(part.id)])
    const text = part.type === 4 ? toBlanks(theirs, 1).join(' / ') : String(theirs)
    const answer = await messageBox({
      title: exam.point,
      message: paper.rival.replace('{0}', numberOf(part)).replace('{1}', () => text),
      confirm: paper.keepMine,
      cancel: paper.keepTheirs,
    })
    // Without an answer both stay, and the question comes again with the paper.
    if (answer !== 'closed') await attempt.value?.choose(part.id, answer === 'confirm')
  })

  const numberOf = ({ id, keyIndex }: PaperQuestion) => {
    const place = attempt.value!.about!.questions.findIndex((ids) => ids.includes(String(id)))
    return String(keyIndex ?? place + 1)
  }
}
