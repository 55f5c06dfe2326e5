import { readonly, ref, watch } from 'vue'
import { toast, toastFailure } from '@/commons/screen/feedback'
import { texts } from '@/i18n'

interface Options {
  /** The number or address that is the member's. A code proves only the one that it was sent to. */
  address: () => string
  /** Has a code sent to it. */
  send: () => Promise<unknown>
  /** Left out where the code goes along with what it proves. */
  check?: (code: string) => Promise<unknown>
  /** As soon as a code is that long, it is checked. Without a length, only `confirm` does it. */
  length?: number
  /** Says a failure where the screen has words of its own. */
  say?: (failure: unknown, otherwise: string) => unknown
}

/** Proves by a code that a number or address is the member's: `ProofField` draws it. */
export function useProof({ address, send, check, length, say = toastFailure }: Options) {
  const code = ref('')
  const isChecking = ref(false)
  const isProved = ref(false)

  async function sendCode(): Promise<boolean> {
    // The former one would leave no room for it.
    code.value = ''
    try {
      await send()
      return true
    } catch (failure) {
      await say(failure, texts.sysStrings.signupGetCodeError)
      return false
    }
  }

  /** Resolves with whether the proof is given, or the code is at least there to go along. Each check of a wrong code costs the member a try. */
  async function confirm(): Promise<boolean> {
    if (isProved.value || isChecking.value) return isProved.value
    const [typed, proved] = [code.value.trim(), address()]
    if (!typed) {
      await toast(texts.sysStrings.signupCcaptchaRequi)
      return false
    }
    if (!check) return true
    isChecking.value = true
    try {
      await check(typed)
      isProved.value = address() === proved
    } catch (failure) {
      void say(failure, texts.sysStrings.signupVerifyFail)
    } finally {
      isChecking.value = false
    }
    return isProved.value
  }

  // The value, not its keys: autofill and pasting press none.
  watch(code, (typed) => {
    if (check && typed.trim().length === length) void confirm()
  })
  /** For another address, or once the back end takes the proof no more. */
  function restart(): void {
    code.value = ''
    isProved.value = false
  }
  watch(address, restart, { flush: 'sync' })

  return {
    code,
    length,
    isChecking: readonly(isChecking),
    isProved: readonly(isProved),
    sendCode,
    confirm,
    restart,
  }
}

export type Proof = ReturnType<typeof useProof>
