const asked = new Map<string, number>()

/**
 * Marks a new request for a list. The returned test is true as long as no newer one was begun, so that
 * a late reply can't replace what was asked for after it.
 */
export function latest(list: string): () => boolean {
  const number = (asked.get(list) ?? 0) + 1
  asked.set(list, number)
  return () => asked.get(list) === number
}
