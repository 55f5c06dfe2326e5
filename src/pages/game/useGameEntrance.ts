import type { RouteLocationRaw } from 'vue-router'
import { vouchFor } from '@/commons/links/vouched'
import { useEntrance } from '@/components/view/useEntrance'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import type { Id } from '@/store/records'

/** The way into a level, whose clock runs from the first moment. */
export const toLevel = (params: { gameId: Id; order: number; type: 0 | 1 }): RouteLocationRaw => ({
  name: 'gameQuestion',
  params,
  state: vouchFor(String(params.gameId)),
})

/** A play, and what became of it, are those of the member who began it. Others find the game. */
export function useGameEntrance(): boolean {
  const { gameId, type } = useOwnRoute().value.params
  const id = String(gameId)
  const ladder = `/gameSectionList/${encodeURIComponent(id)}`
  return useEntrance(id, Number(type) === 1 ? ladder : '/gameList/0')
}
