/**
 * Large platforms answer from copies of their database, which know what was written some seconds later. So long, in
 * ms, may an answer be older than what this phone has written.
 */
export const BEHIND = 6000

export const mayBeBehind = (writtenAt = 0): boolean => Math.abs(Date.now() - writtenAt) < BEHIND
