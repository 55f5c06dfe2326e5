import { keep } from '@/platform/storage'

/**
 * Large platforms answer from copies of their database, which know what was written some seconds later. So long, in
 * ms, may an answer be older than what this phone has written.
 */
export const BEHIND = 6000

export const mayBeBehind = (writtenAt = 0): boolean => Math.abs(Date.now() - writtenAt) < BEHIND

const KEY = 'seen-behind'
const DAY = 86_400_000

/** An answer didn't know what it should have known: the copies of this server are behind indeed. */
export const noteBehind = (): unknown => keep(KEY, String(Date.now()))
/** Then more is asked anew after a change. */
export const isSeenBehind = (): boolean => Date.now() - Number(localStorage.getItem(KEY)) < DAY
