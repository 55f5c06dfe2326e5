import { toast } from '@/commons/screen/feedback'
import { useSending } from '@/components/form/useSending'
import { texts } from '@/i18n'

/** Changes something of a class: says that it is done, and brings what shows it up to date. */
export function useChange(refresh: () => unknown) {
  const { isSending, send } = useSending()

  async function change(work: () => Promise<unknown>, said: string): Promise<boolean> {
    const isDone = await send(work, texts.profileStrings.train.toast.msg3)
    if (isDone) {
      void toast(said)
      void refresh()
    }
    return isDone
  }
  return { isSending, change }
}
