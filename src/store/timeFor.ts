import { rootVm } from '@/commons/session/setVm'

/**
 * The time by which to say whether something is open between `start` and `end`. A phone's clock may be wrong: before
 * it keeps anybody out, the server's is asked.
 */
export async function timeFor(start = 0, end = Infinity): Promise<number> {
  const now = Date.now()
  if (start <= now && now <= end) return now
  return rootVm.$store.dispatch('messageServiceTime').catch(() => now)
}
