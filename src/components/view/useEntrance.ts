import { useRouter } from 'vue-router'
import { isVouched } from '@/commons/links/vouched'

/**
 * For a screen that begins something as it opens, such as an attempt at an exam. An address alone, which
 * anybody may have sent, leads to `entrance` instead, where the member begins it themselves.
 *
 *   await router.push({ name: 'gameQuestion', params, state: vouchFor(gameId) })
 *   const mayBegin = useEntrance(gameId, '/game')
 */
export function useEntrance(what: string, entrance: string): boolean {
  const router = useRouter()
  const mayBegin = isVouched(what)
  if (!mayBegin) void router.replace(entrance)
  return mayBegin
}
