import { shallowRef } from 'vue'
import { toast } from '@/commons/screen/feedback'
import { useSending } from '@/components/form/useSending'
import { texts } from '@/i18n'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import type { TextQuestion } from './AskText.vue'

interface Outcome {
  decided: () => unknown
  /** Some may have been decided all the same, such as those for whom there were places. */
  failed?: () => unknown
}

/** Decides about enrolments: 2 passes them, 3 refuses them with a reason. */
export function useAudit({ decided, failed }: Outcome) {
  const question = shallowRef<TextQuestion>()
  const { isSending, send } = useSending()

  async function decide(ids: Id[], status: 2 | 3, auditReason = ''): Promise<boolean> {
    const { toast: said } = texts.profileStrings.train
    const body = { ids: ids.join(','), status, auditReason }
    const isDone = await send(() => store.dispatch('putTrainAudit', body), said.msg14)
    if (isDone) {
      void toast(said.msg13)
      decided()
    } else failed?.()
    return isDone
  }

  function submitHandler(ids: Id[], status: 2 | 3): void {
    const { toast: said, msgTitle1, msg2 } = texts.profileStrings.train
    if (!ids.length) return void toast(said.msg6)
    if (status === 2) return void decide(ids, 2)
    question.value = {
      title: msgTitle1,
      message: msg2,
      max: 100,
      needed: said.msg12,
      answer: (reason) => decide(ids, 3, reason),
    }
  }
  return { question, isSending, decide, submitHandler }
}
