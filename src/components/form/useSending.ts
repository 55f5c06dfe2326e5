import { ref } from 'vue'
import { toastFailure } from '@/commons/screen/feedback'
import { overtaking } from './overtaking'

/** Sends one thing at a time. A failure says why, and the form stays as it is. */
export function useSending() {
  const isSending = ref(false)

  /** Resolves with whether it went well. `otherwise` is said where the failure has no text. */
  async function send(work: () => Promise<unknown>, otherwise: string): Promise<boolean> {
    if (isSending.value) return false
    isSending.value = true
    try {
      await overtaking(work)
      return true
    } catch (failure) {
      await toastFailure(failure, otherwise)
      return false
    } finally {
      isSending.value = false
    }
  }

  return { isSending, send }
}
