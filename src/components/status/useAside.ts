import { onScopeDispose, shallowRef, watch } from 'vue'
import { isRefusal } from '@/commons/network/http'
import { latest } from '@/store/latest'
import { onNetworkReturn } from '../view/onNetworkReturn'
import { onVisit } from '../view/onReturn'
import { useInFront } from '../view/useInFront'

/** So long after each failure it is asked for again by itself, in ms. */
const PAUSES = [2000, 5000, 15_000]

/** What is missing on any screen, by how to ask for it. */
const missing = new Set<() => unknown>()

/** Whoever asks for a screen's main thing anew wants the rest of it, too. */
export const askForMissing = (): void => missing.forEach((ask) => ask())

interface Options {
  /** What it belongs to, where that may change or arrive later. Undefined as long as none is wanted. */
  of?: () => unknown
  /** Also asked anew after a step back: what the member does on the screens behind changes it. */
  afterBack?: boolean
}

/**
 * What stands beside a screen's main thing, and what its headings, figures and buttons are made of. It is
 * asked for until it is there: `answer` is undefined as long as nobody knows, and null where there is none.
 * Only the second may be shown as none, 0 or "over".
 */
export function useAside<T>(ask: () => Promise<T>, { of, afterBack }: Options = {}) {
  const answer = shallowRef<T | null>()
  const isInFront = useInFront()
  let tries = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  let hasEnded = false

  /**
   * Asks anew. What is known stays until then, and also when that fails. Whoever waits for it gets the answer
   * although the screen is left meanwhile: a tap may go on with it.
   */
  async function load(): Promise<void> {
    forget()
    if (of && of() === undefined) return
    const isWanted = latest(answer)
    try {
      const found = await ask()
      if (isWanted()) answer.value = found ?? null
    } catch (failure) {
      if (!isWanted()) return
      // "Not there" is an answer.
      if (isRefusal(failure)) answer.value = null
      else remember()
    }
  }

  function remember(): void {
    if (hasEnded) return
    missing.add(askAgain)
    const pause = PAUSES[tries++]
    if (pause) timer = setTimeout(() => isInFront.value && load(), pause)
  }
  function forget(): void {
    clearTimeout(timer)
    missing.delete(askAgain)
  }
  function renew(): void {
    tries = 0
    void load()
  }
  const askAgain = () => isInFront.value && renew()

  void load()
  if (of) {
    watch(of, () => {
      answer.value = undefined
      tries = 0
      void load()
    })
  }
  onVisit((way) => {
    const isOutdated = afterBack || !['back', 'within'].includes(way)
    if (isOutdated || missing.has(askAgain)) renew()
  })
  onNetworkReturn(() => missing.has(askAgain) && askAgain())
  onScopeDispose(() => {
    hasEnded = true
    forget()
  })

  return { answer, load }
}
