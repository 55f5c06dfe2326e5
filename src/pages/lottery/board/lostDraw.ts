import { knownChanges, newChange } from '@/components/points/ledger'
import type { LotteryPrize, LotteryRecord, PriziInfo } from '@/store/lottery/actions'
import { listOf } from '@/store/records'
import { patiently } from '@/store/patience'
import { store } from '@/store/store'

interface Before {
  draws: string[]
  changes: string[]
  /** The server's clock. */
  time?: number | undefined
}

/** No request is under way for longer: points that went later went for something else. */
const ARRIVES_WITHIN = 60_000

type IsWanted = () => boolean

const ownDraws = async (isWanted?: IsWanted) =>
  listOf(
    await patiently(() => store.dispatch('lotteryRecord', { page: 1, pageSize: 10 }), isWanted),
  )

/** `isWanted`: whether the member still waits. */
export async function drawsBefore(isWanted?: IsWanted): Promise<Before> {
  const [draws, changes, time] = await Promise.all([
    ownDraws(isWanted),
    knownChanges(isWanted),
    store.dispatch('messageServiceTime').catch(() => undefined),
  ])
  return { draws: draws.map(({ id }) => String(id)), changes, time }
}

/**
 * What a draw has brought whose answer got lost. One that won nothing leaves no record, but it has cost its points.
 * `isJustSent`: it went, perhaps once more, a moment ago.
 */
export async function lostDraw(
  { draws, changes, time }: Before,
  price: number,
  prizes: LotteryPrize[],
  isJustSent = false,
  isWanted?: IsWanted,
): Promise<PriziInfo | undefined> {
  const until = time && !isJustSent ? time + ARRIVES_WITHIN : Infinity
  // The draw may be worked on just now: where its points have gone, its prize must be looked for after them.
  const cost = await newChange(changes, -price, until, isWanted)
  const won = (await ownDraws(isWanted)).find(({ id }) => !draws.includes(String(id)))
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
