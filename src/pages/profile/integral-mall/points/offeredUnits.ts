import type { Unit } from '@/store/profile/pointsActions'
import { ifAny } from '@/store/existing'
import { store } from '@/store/store'

/** A unit that is offered has a rate. Back ends refuse the others, or have no record of them. */
async function rateOf(type: Unit): Promise<{ type: Unit; rate: number }> {
  const rule = await ifAny(store.dispatch('exchangeRule', type))
  return { type, rate: Number(rule?.integral) || 0 }
}

/** What this member may exchange into points. Rejects only where nothing can be offered for want of an answer. */
export async function offeredUnits(): Promise<{ type: Unit; rate: number }[]> {
  const rates = await Promise.allSettled([rateOf(0), rateOf(1)])
  const offered = rates.flatMap((one) =>
    one.status === 'fulfilled' && one.value.rate > 0 ? [one.value] : [],
  )
  const failed = rates.find((one) => one.status === 'rejected')
  if (failed && !offered.length) throw failed.reason
  return offered
}
