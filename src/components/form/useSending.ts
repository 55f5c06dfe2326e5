import { ref } from 'vue'
import { toastFailure } from '@/commons/screen/feedback'
import { overtaken, stepsTaken } from '@/commons/screen/visits'

/** Sends one thing at a time. A failure says why, and the form stays as it is. */
export function useSending() {
  const isSending = ref(false)

  /** Resolves with whether it went well. `otherwise` is said where the failure has no text. */
  async function send(work: () => Promise<unknown>, otherwise: string): Promise<boolean> {
    if (isSending.value) return false
    isSending.value = true
    const begun = stepsTaken()
    try {
      await work()
      return true
    } catch (failure) {
      await toastFailure(failure, otherwise)
      return false
    } finally {
      isSending.value = false
      // The screen behind has read its state before this was there.
      if (stepsTaken() !== begun) overtaken.value++
    }
  }

  return { isSending, send }
}
