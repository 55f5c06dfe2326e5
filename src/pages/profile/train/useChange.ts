import { toast } from '@/commons/screen/feedback'
import { useSending } from '@/components/form/useSending'
import { texts } from '@/i18n'
import { KNOWN } from '@/store/own/finished'
import { staying } from '@/store/staying'

/** Changes something of a class: says that it is done, and brings what shows it up to date. */
export function useChange(refresh: () => unknown) {
  const { isSending, send } = useSending()

  async function change(work: () => Promise<unknown>, said: string): Promise<boolean> {
    const isHere = staying()
    const isDone = await send(work, texts.profileStrings.train.toast.msg3)
    if (isDone) {
      void toast(said)
      void refresh()
      // The server's answers may be behind.
      setTimeout(() => isHere() && refresh(), KNOWN)
    }
    return isDone
  }
  return { isSending, change }
}
