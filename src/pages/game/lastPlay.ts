import type { GameMember, GameQuestion } from '@/store/game/types'
import { createOwnChange } from '@/store/ownChange'
import type { Id } from '@/store/records'
import { store } from '@/store/store'

interface Play {
  order: number
  isPassed: boolean
  questions: GameQuestion[]
}

/** How the last play of a game has ended. */
export const lastPlay = createOwnChange<Play>('play')

const reached = createOwnChange<number>('experience')
const OF_ALL_GAMES: Id = 'all'

/** What the member has by now, of all games. */
export const noteExperience = (experience: number): void => reached.note(OF_ALL_GAMES, experience)

/** The member's game card, with what the last play has brought. */
export async function memberCard(): Promise<Partial<GameMember>> {
  const card: Partial<GameMember> = (await store.dispatch('gameMemberInfo')) ?? {}
  return { ...card, experience: Math.max(card.experience || 0, reached.of(OF_ALL_GAMES) ?? 0) }
}
