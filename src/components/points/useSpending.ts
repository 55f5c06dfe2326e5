import { messageBox, toast } from '@/commons/screen/feedback'
import type { HttpFailure } from '@/commons/network/http'
import { texts } from '@/i18n'
import { useSending } from '../form/useSending'

interface Spending {
  /** Asked anew: the price that the screen shows may be an old one. */
  price: () => number | Promise<number | undefined>
  /** What the screen shows; another price is asked about. */
  shown?: number
  /** What is asked before the points go; nothing where the member has just typed how many. */
  question?: (price: number) => string
  /** Sends it once, see `sentOnce`. */
  pay: (price: number) => Promise<unknown>
  /** Codes of refusals that say: it was paid before. */
  paidCodes?: number[]
  /** Said of a failure that has no text of its own. */
  otherwise: string
}

/** The one way to spend points: once, at a known price, and never "failed" for what was paid. */
export function useSpending() {
  const { isSending: isSpending, send } = useSending()

  /** Resolves with whether the member has what they paid for. */
  async function spend(spending: Spending): Promise<boolean> {
    let isPaid = false
    await send(async () => void (isPaid = await buy(spending)), spending.otherwise)
    return isPaid
  }

  return { isSpending, spend }
}

async function buy(spending: Spending): Promise<boolean> {
  const { price: ask, shown, question, pay, paidCodes = [], otherwise } = spending
  const price = Number((await ask()) ?? NaN)
  if (!(price >= 0)) {
    await toast(otherwise)
    return false
  }
  const isChanged = shown !== undefined && shown !== price
  const asked = isChanged
    ? texts.sharedStrings.priceChanged.replace('{0}', String(price))
    : price > 0 && question?.(price)
  if (asked && !(await isWanted(asked))) return false
  try {
    await pay(price)
    return true
  } catch (failure) {
    const code = Number((failure as HttpFailure).body?.errorCode)
    if (paidCodes.includes(code)) return true
    throw failure
  }
}

const isWanted = async (message: string) =>
  (await messageBox({
    title: texts.commonsStrings.notice,
    message,
    cancel: texts.componentsStrings.componentsCancel,
  })) === 'confirm'
