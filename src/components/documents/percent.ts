/** Whole percent that never say 100 before the last byte. */
export const getPercent = (progress = 0, total = 0): number =>
  total > 0 ? Math.min(Math.floor((progress / total) * 100), 100) : 0
