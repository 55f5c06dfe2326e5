import type { Unit } from '@/store/profile/pointsActions'
import { ifAny } from '@/store/existing'
import { store } from '@/store/store'

/** A unit that is offered has a rate. Back ends refuse the others, or have no record of them. */
export async function rateOf(type: Unit): Promise<{ type: Unit; rate: number }> {
  const rule = await ifAny(store.dispatch('exchangeRule', type))
  return { type, rate: rule?.integral || 0 }
}

/** What this member may exchange into points; a rate that got lost is missing. Rejects where none is known. */
export async function offeredUnits(): Promise<{ type: Unit; rate?: number }[]> {
  const rates = await Promise.allSettled([rateOf(0), rateOf(1)])
  const offered = rates.flatMap((one, type): { type: Unit; rate?: number }[] => {
    if (one.status === 'rejected') return [{ type: type as Unit }]
    return one.value.rate > 0 ? [one.value] : []
  })
  const failed = rates.find((one) => one.status === 'rejected')
  if (failed && !offered.some(isKnown)) throw failed.reason
  return offered
}

export const isKnown = ({ rate }: { rate?: number }): boolean => rate !== undefined
