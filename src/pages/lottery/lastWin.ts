import type { LotteryRecord } from '@/store/lottery/actions'
import { caughtUp } from '@/store/caughtUp'
import type { Page } from '@/store/records'

/** When goods were won last, and the latest draws before that. */
let last = { at: 0, before: [] as string[] }

export const noteWin = (before: string[]): void => void (last = { at: Date.now(), before })

/** The member's latest draws, with the one that has just won. */
export const withLastWin = (
  ask: () => Promise<Page<LotteryRecord>>,
): Promise<Page<LotteryRecord>> =>
  caughtUp(last.at, ask, ({ items }) => items.some(({ id }) => !last.before.includes(String(id))))
