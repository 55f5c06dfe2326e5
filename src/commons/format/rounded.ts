/** Sums such as 0.1 + 0.2 come with all their digits. */
export const rounded = (sum: number): number => Math.round(sum * 100) / 100
