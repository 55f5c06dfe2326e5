const byName = new Map<unknown, number>()
const byOwner = new WeakMap<object, number>()

/**
 * Marks a new request of a list, which a name or any object of its owner stands for. The returned test is
 * true as long as no newer one was begun, so that a late reply can't replace what was asked for after it.
 */
export function latest(list: string | object): () => boolean {
  const asked: Pick<Map<unknown, number>, 'get' | 'set'> = typeof list === 'string'
    ? byName
    : (byOwner as never)
  const number = (asked.get(list) ?? 0) + 1
  asked.set(list, number)
  return () => asked.get(list) === number
}
