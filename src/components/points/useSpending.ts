import { ref } from 'vue'
import { messageBox, toast, toastFailure } from '@/commons/screen/feedback'
import { type HttpFailure, SessionOver } from '@/commons/network/http'
import { texts } from '@/i18n'
import { isUnanswered } from '@/store/answered'

interface Spending {
  /** Asked anew: the price that the screen shows may be an old one. */
  price: () => number | Promise<number | undefined>
  /** What is asked before the points go; nothing where the member has just typed how many. */
  question?: (price: number) => string
  pay: (price: number) => Promise<unknown>
  /** Looks whether the server took the points, although its answer got lost. */
  isPaid: () => Promise<boolean>
  /** Codes of refusals that say: it was paid before. */
  paidCodes?: number[]
  /** Said of a failure that has no text of its own. */
  otherwise: string
}

/** So long may a request still run on the server after the line broke. */
const PATIENCE = 1500

/** The one way to spend points: once, at a known price, and never "failed" for what was paid. */
export function useSpending() {
  const isSpending = ref(false)

  /** Resolves with whether the member has what they paid for. */
  async function spend(spending: Spending): Promise<boolean> {
    if (isSpending.value) return false
    isSpending.value = true
    try {
      return await buy(spending)
    } catch (failure) {
      await toastFailure(failure, spending.otherwise)
      return false
    } finally {
      isSpending.value = false
    }
  }

  return { isSpending, spend }
}

async function buy({ price: ask, question, pay, isPaid, paidCodes = [], otherwise }: Spending) {
  const price = Number((await ask()) ?? NaN)
  if (!(price >= 0)) {
    await toast(otherwise)
    return false
  }
  if (question && price > 0 && !(await isWanted(question(price)))) return false
  try {
    await pay(price)
    return true
  } catch (failure) {
    if (failure instanceof SessionOver) throw failure
    const { body } = failure as HttpFailure
    if (paidCodes.includes(Number(body?.errorCode))) return true
    if (!isUnanswered(failure as HttpFailure)) throw failure
    return look(isPaid, failure)
  }
}

const isWanted = async (message: string) =>
  (await messageBox({
    title: texts.commonsStrings.notice,
    message,
    cancel: texts.componentsStrings.componentsCancel,
  })) === 'confirm'

async function look(isPaid: () => Promise<boolean>, failure: unknown): Promise<boolean> {
  try {
    if (await isPaid()) return true
    await new Promise((resolve) => setTimeout(resolve, PATIENCE))
    if (await isPaid()) return true
  } catch {
    await toast(texts.sharedStrings.pointsUnsure, 4000)
    return false
  }
  throw failure
}
