import { knownChanges, newChange } from '@/components/points/ledger'
import type { LotteryPrize, LotteryRecord, PriziInfo } from '@/store/lottery/actions'
import { listOf } from '@/store/records'
import { store } from '@/store/store'

interface Before {
  draws: string[]
  changes: string[]
}

const ownDraws = async () =>
  listOf(await store.dispatch('lotteryRecord', { page: 1, pageSize: 10 }))

export async function drawsBefore(): Promise<Before> {
  const [draws, changes] = await Promise.all([ownDraws(), knownChanges()])
  return { draws: draws.map(({ id }) => String(id)), changes }
}

/** What a draw has brought whose answer got lost. One that won nothing leaves no record, but it has cost its points. */
export async function lostDraw(
  { draws, changes }: Before,
  price: number,
  prizes: LotteryPrize[],
): Promise<PriziInfo | undefined> {
  // The draw may be worked on just now: where its points have gone, its prize must be looked for after them.
  const cost = await newChange(changes, -price)
  const won = (await ownDraws()).find(({ id }) => !draws.includes(String(id)))
  if (won) return asDrawn(won, prizes)
  const thanks = prizes.find(({ isPrize }) => isPrize === 0)?.name ?? ''
  return cost && { isPrize: 0, lotteryPrizeName: thanks }
}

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
