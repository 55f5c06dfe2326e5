/**
 * How long to wait before another try: twice as long each time, and never all phones at the same moment.
 */
export function pauseAfter(failures: number, { first = 5000, longest = 300_000 } = {}): number {
  return Math.min(first * 2 ** failures, longest) * (1 + Math.random() / 2)
}
