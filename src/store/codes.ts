/**
 * Reads the fields of these names as numbers, at any depth of a reply. Some back ends write codes as texts,
 * and as a text even a 0 would count as set.
 */
export function codes(names: string): <T>(reply: T) => T {
  const known = new Set(names.split(/\s+/))
  return function coded<T>(reply: T): T {
    if (typeof reply !== 'object' || reply === null) return reply
    if (Array.isArray(reply)) return reply.map(coded) as T
    const fields = Object.entries(reply).map(([name, value]) => {
      const isCode = known.has(name) && typeof value === 'string' && value !== '' && !isNaN(+value)
      return [name, isCode ? Number(value) : coded<unknown>(value)]
    })
    return Object.fromEntries(fields) as T
  }
}
