import type { Unit } from '@/store/profile/pointsActions'
import { store } from '@/store/store'

/** What this member may exchange into points: a unit that is offered has a rate. */
export async function offeredUnits(): Promise<{ type: Unit; rate: number }[]> {
  const rates = await Promise.all(
    ([0, 1] as const).map(async (type) => {
      const { integral } = await store.dispatch('exchangeRule', type)
      return { type, rate: Number(integral) || 0 }
    }),
  )
  return rates.filter(({ rate }) => rate > 0)
}
