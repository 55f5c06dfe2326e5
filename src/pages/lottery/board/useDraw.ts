import { onBeforeUnmount, ref, shallowRef } from 'vue'
import { toast } from '@/commons/screen/feedback'
import { useSpending } from '@/components/points/useSpending'
import { texts } from '@/i18n'
import type { LotteryInfo, LotteryPrize, LotteryRecord, PriziInfo } from '@/store/lottery/actions'
import { listOf, sameId } from '@/store/records'
import { store } from '@/store/store'
import { useSpin } from './useSpin'

/** The prize that a draw names; unknown ones have nothing but their name. */
export const prizeOf = (
  prizes: LotteryPrize[],
  { lotteryPrizeId }: PriziInfo,
): LotteryPrize | undefined =>
  lotteryPrizeId ? prizes.find(({ id }) => sameId(id, lotteryPrizeId)) : undefined

const ownDraws = async () =>
  listOf(await store.dispatch('lotteryRecord', { page: 1, pageSize: 10, status: '' }))

const ledger = async () =>
  listOf(await store.dispatch('getIntegralExchangeList', { pageNum: 1, pageSize: 10 }))

/** One draw at a time: asked for, paid once, shown when the light has stopped. */
export function useDraw(lottery: () => LotteryInfo | undefined) {
  const prizes = () => listOf(lottery()?.prizeList)
  const spin = useSpin(() => prizes().length)
  const { isSpending, spend } = useSpending()
  const isDrawing = ref(false)
  /** What the last draw has brought, until the member has seen it. */
  const priziInfo = shallowRef<PriziInfo>()
  let isHere = true
  onBeforeUnmount(() => (isHere = false))

  /** The cell where the light stops: that of the prize, or one that only gives thanks. */
  function cellOf(info: PriziInfo): number {
    const own = prizeOf(prizes(), info)
    const cell = own ? prizes().indexOf(own) : -1
    return cell >= 0 || info.isPrize === 1
      ? cell
      : prizes().findIndex((prize) => prize.isPrize === 0 || prize.name === info.lotteryPrizeName)
  }

  async function draw({ id, integral }: LotteryInfo): Promise<PriziInfo | undefined> {
    const price = Number(integral) || 0
    const say = texts.lotteryStrings
    const balance = await store.dispatch('getIntegralInfo').catch(() => undefined)
    if (balance && Number(balance.integral) < price) return void toast(say.InsufficientLottery)

    let before: { draws: LotteryRecord[]; rows: { id?: unknown }[] }
    let drawn: PriziInfo | undefined
    const isDrawn = await spend({
      async price() {
        const [draws, rows] = await Promise.all([ownDraws(), ledger()])
        before = { draws, rows }
        return price
      },
      question: (points) => `${say.consumedLottery}${points}${say.lottery}`,
      async pay() {
        spin.start()
        drawn = await store.dispatch('getLottery', { id })
      },
      /** A draw that won nothing may leave no record, but it has cost its points. */
      async isPaid() {
        const [draws, rows] = await Promise.all([ownDraws(), ledger()])
        const won = draws.find((one) => !before.draws.some((old) => sameId(old.id, one.id)))
        const cost = rows.find(
          (one) => one.score === -price && !before.rows.some((old) => old.id === one.id),
        )
        if (won) drawn = asDrawn(won, prizes())
        else if (cost) drawn = { isPrize: 0, lotteryPrizeName: thanks(prizes()) }
        return Boolean(won ?? cost)
      },
      otherwise: say.drawFailed,
    })
    return isDrawn ? drawn : undefined
  }

  async function startGo(): Promise<void> {
    const info = lottery()
    if (!info || isDrawing.value) return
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

const thanks = (prizes: LotteryPrize[]) => prizes.find(({ isPrize }) => isPrize === 0)?.name ?? ''

/** A record tells the points of a prize only by its name. */
function asDrawn(
  { lotteryPrizeName, prizeType }: LotteryRecord,
  prizes: LotteryPrize[],
): PriziInfo {
  const prize = prizes.find(({ name }) => name === lotteryPrizeName)
  return {
    isPrize: 1,
    prizeType: prizeType ?? 0,
    lotteryPrizeId: prize?.id ?? null,
    lotteryPrizeName: lotteryPrizeName ?? '',
    integral: Number.parseInt(lotteryPrizeName ?? '', 10) || null,
  }
}
