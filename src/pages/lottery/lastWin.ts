import type { LotteryRecord } from '@/store/lottery/actions'
import { createOwnChange } from '@/store/ownChange'
import type { Page } from '@/store/records'

/** The latest draws before goods were won last. */
const wins = createOwnChange<string[]>('win')
export const noteWin = (before: string[]): void => wins.note('last', before)

/** The member's latest draws, with the one that has just won. */
export const withLastWin = (
  ask: () => Promise<Page<LotteryRecord>>,
): Promise<Page<LotteryRecord>> =>
  wins.knownTo(ask, ({ items }, before) => items.some(({ id }) => !before.includes(String(id))))
