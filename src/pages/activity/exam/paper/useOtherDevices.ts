import { type Ref, type ShallowRef, nextTick, watch } from 'vue'
import { sendKept } from '@/commons/keeping/outbox'
import { closeMessageBox, messageBox } from '@/commons/screen/feedback'
import { closeLayers } from '@/commons/screen/layers'
import { useGoBack } from '@/components/view/useGoBack'
import { texts } from '@/i18n'
import type { Attempt } from '@/store/activity/answers/attempt'
import { fromWire, toWire } from '@/store/activity/answers/codec'
import type { PaperQuestion } from '@/store/activity/examTypes'
import { finishWriting } from './finishWriting'

/** Shows what other devices and tabs answer on the same paper, and makes way for them. `stop` ends this one's part. */
export function useOtherDevices(
  attempt: ShallowRef<Attempt | undefined>,
  parts: Ref<PaperQuestion[]>,
  stop: () => void,
) {
  const goBack = useGoBack()
  const say = (message: string) => {
    const { point, yesBtn } = texts.activityStrings.exam
    return messageBox({ title: point, message, confirm: yesBtn })
  }

  watch(
    () => attempt.value && parts.value.map(({ id }) => attempt.value!.parts[String(id)]),
    (answers) => {
      for (const [place, answer] of answers?.entries() ?? []) {
        const { type, answerRecord } = parts.value[place]!
        if (answer === undefined || toWire(type, answerRecord.answer) === answer) continue
        answerRecord.answer = fromWire(type, String(answer ?? ''))
      }
    },
  )

  let isTold = false
  return {
    /** Once: what the other device saved last may arrive in several parts. */
    async tellOfOther(): Promise<void> {
      if (isTold) return
      isTold = true
      await say(texts.activityStrings.exam.latest_answer)
    },
    /** Another device goes on with this attempt: it gets what it can't know yet, and nothing else. */
    async makeWay(): Promise<void> {
      if (!attempt.value || attempt.value.handInState === 'over') return
      finishWriting()
      await nextTick()
      stop()
      attempt.value.lock()
      sendKept()
      closeMessageBox()
      closeLayers()
      // Otherwise the learner has left already.
      if ((await say(texts.activityStrings.exam.otherLogin)) === 'confirm') goBack()
    },
  }
}
