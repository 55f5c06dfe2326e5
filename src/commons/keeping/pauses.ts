export const pause = (ms: number): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, ms))

/**
 * How long to wait before another try: twice as long each time, and never all phones at the same moment.
 */
export function pauseAfter(failures: number, { first = 5000, longest = 300_000 } = {}): number {
  return Math.min(first * 2 ** failures, longest) * (1 + Math.random() / 2)
}

/** Until when the requests of other pages may last that were in the way, by their object. */
const turns = new Map<string, number>()

export const noteTurn = (object: string, until: number): void => void turns.set(object, until)

/** Milliseconds until the first of them must be over; endless where none is in the way. */
export function turnsEndIn(): number {
  const rests = [...turns.values()].map((until) => until - Date.now())
  return Math.min(...rests.filter((rest) => rest > 0)) + 1
}
