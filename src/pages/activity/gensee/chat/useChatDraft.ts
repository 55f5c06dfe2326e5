import { ref } from 'vue'
import { isOffline } from '@/commons/network/isOffline'
import { toast } from '@/commons/screen/feedback'
import { rootVm } from '@/commons/session/setVm'
import { useDraft } from '@/components/comment/useDraft'
import { texts } from '@/i18n'
import type { Id } from '@/store/records'

/** A line that is being written in a room. It stays, there and on the device, until `send` has succeeded. */
export function useChatDraft(kind: string, id: Id) {
  const message = ref('')
  const isSending = ref(false)
  const draft = useDraft<string>(
    kind,
    () => [id],
    () => (message.value.trim() ? message.value : undefined),
    (kept = '') => (message.value = kept),
  )

  /** Resolves with whether it was sent. `reasonOf` words a failure for the reader. */
  async function deliver(
    send: () => Promise<unknown>,
    reasonOf: (failure: unknown) => string = () => texts.liveStrings.notSent,
  ): Promise<boolean> {
    if (isSending.value) return false
    isSending.value = true
    const sent = message.value
    try {
      if (!rootVm.isConnectNetwork || (await isOffline())) {
        void toast(texts.liveStrings.offline, 3000)
        return false
      }
      await send()
      draft().confirm(sent)
      if (message.value === sent) message.value = ''
      return true
    } catch (failure) {
      void toast(reasonOf(failure), 3000)
      return false
    } finally {
      isSending.value = false
    }
  }

  return { message, isSending, deliver }
}
