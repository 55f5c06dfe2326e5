/*
 * Takes a draw from the tap to the shown prize. startGo hands the current lottery to draw, which
 * gives useSpending a price, a question and a way to pay; paying starts the light and sends the
 * request through sentOnce. The prize that comes back picks the cell where the light stops, and
 * only after that is priziInfo set. isDrawing keeps a second draw out meanwhile, and isHere tells
 * the waiting parts whether the screen is still mounted.
 */
import { onBeforeUnmount, ref, shallowRef } from 'vue'
import { HeldBack } from '@/commons/screen/feedback'
import { useSpending } from '@/components/points/useSpending'
import { texts } from '@/i18n'
import type { LotteryInfo, LotteryPrize, PriziInfo } from '@/store/lottery/actions'
import { listOf, sameId } from '@/store/records'
import { patiently } from '@/store/patience'
import { hasDoubt, sentOnce } from '@/store/sentOnce'
import { store } from '@/store/store'
import { drawsBefore, lostDraw } from './lostDraw'
import { useSpin } from './useSpin'

/** The prize that a draw names; unknown ones have nothing but their name. */
export const prizeOf = (
  prizes: LotteryPrize[],
  { lotteryPrizeId }: PriziInfo,
): LotteryPrize | undefined =>
  lotteryPrizeId ? prizes.find(({ id }) => sameId(id, lotteryPrizeId)) : undefined

/** One draw at a time: asked for, paid once, shown when the light has stopped. */
export function useDraw(lottery: () => LotteryInfo | undefined) {
  const prizes = () => listOf(lottery()?.prizeList)
  const spin = useSpin(() => prizes().length)
  const { isSpending, spend } = useSpending()
  const isDrawing = ref(false)
  /** What the last draw has brought, until the member has seen it. */
  const priziInfo = shallowRef<PriziInfo>()
  let isHere = true
  const stays = () => isHere
  onBeforeUnmount(() => (isHere = false))

  /** The cell where the light stops: that of the prize, or one that only gives thanks. */
  function cellOf(info: PriziInfo): number {
    const own = prizeOf(prizes(), info)
    // An unknown prize gives -1. A win keeps it, so stopAt puts the light out instead of showing a
    // wrong cell; without a win the first cell with isPrize 0 or the same name is taken.
    const cell = own ? prizes().indexOf(own) : -1
    return cell >= 0 || info.isPrize === 1
      ? cell
      : prizes().findIndex((prize) => prize.isPrize === 0 || prize.name === info.lotteryPrizeName)
  }

  async function draw({ id, integral }: LotteryInfo): Promise<PriziInfo | undefined> {
    const say = texts.lotteryStrings
    let drawn: PriziInfo | undefined
    const isDrawn = await spend({
      async price() {
        const [now, balance, mayBePaid] = await Promise.all([
          patiently(() => store.dispatch('getLotteryInfo', { id }), stays),
          store.dispatch('getIntegralInfo').catch(() => undefined),
          hasDoubt('draw', id),
        ])
        const price = (now.integral ?? integral) || 0
        // With a price of 20 and a balance of 10 this throws, unless hasDoubt has answered true. A
        // balance that couldn't be fetched is undefined and doesn't hold the draw back.
        if (!mayBePaid && balance && (balance.integral ?? 0) < price)
          throw new HeldBack(say.InsufficientLottery)
        return price
      },
      question: (points) => `${say.consumedLottery}${points}${say.lottery}`,
      async pay(price) {
        spin.start()
        let isSent = false
        drawn = await sentOnce({
          about: ['draw', id],
          content: { price },
          before: () => drawsBefore(stays),
          find: (before, { price: paid }) => lostDraw(before, paid, prizes(), isSent, stays),
          async post(requestId) {
            // Set before the dispatch, so that a request that fails on its way still counts as
            // sent when find passes isSent to lostDraw.
            isSent = true
            const info = await store.dispatch('getLottery', { id, requestId })
            return info.isPrize === undefined ? undefined : info
          },
        })
      },
      otherwise: say.drawFailed,
    })
    return isDrawn ? drawn : undefined
  }

  async function startGo(): Promise<void> {
    const info = lottery()
    if (!info || isDrawing.value) return
    // Set before the first await, so a second tap already finds it true.
    isDrawing.value = true
    const drawn = await draw(info)
    if (drawn && isHere) {
      await spin.stopAt(cellOf(drawn))
      priziInfo.value = drawn
    } else {
      spin.cancel()
    }
    isDrawing.value = false
  }

  return { active: spin.active, isDrawing, isSpending, priziInfo, startGo }
}
