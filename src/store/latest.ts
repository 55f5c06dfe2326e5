const byName = new Map<unknown, number>()
const byOwner = new WeakMap<object, number>()

type Asked = Pick<Map<unknown, number>, 'get' | 'set'>
const askedOf = (list: string | object): Asked =>
  typeof list === 'string' ? byName : (byOwner as never)

/**
 * Marks a new request of a list, which a name or any object of its owner stands for. The returned test is
 * true as long as no newer one was begun, so that a late reply can't replace what was asked for after it.
 */
export function latest(list: string | object): () => boolean {
  const asked = askedOf(list)
  asked.set(list, (asked.get(list) ?? 0) + 1)
  return stillLatest(list)
}

/** The same test for what belongs to the request that was begun last, such as its further pages. */
export function stillLatest(list: string | object): () => boolean {
  const asked = askedOf(list)
  const number = asked.get(list)
  return () => asked.get(list) === number
}
