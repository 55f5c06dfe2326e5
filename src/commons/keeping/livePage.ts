/** Missing on an address without TLS. */
const locks = navigator.locks as LockManager | undefined

let mark: string | undefined
let isAsked = false

/**
 * A mark by which other pages can tell whether this one still lives. Empty until the browser has granted the lock
 * that proves it, and where it has none.
 */
export function pageMark(): string | undefined {
  if (!isAsked) {
    isAsked = true
    const name = `page/${Date.now()}/${Math.random()}`
    const hold = () => {
      mark = name
      return new Promise<never>(() => {})
    }
    locks?.request(name, hold).catch((error) => console.warn('lock:', error))
  }
  return mark
}

/** False also when nobody can tell. */
export async function isPageGone(other: string | undefined): Promise<boolean> {
  if (!other || !locks) return false
  const { held } = await locks.query()
  return Boolean(held) && !held!.some(({ name }) => name === other)
}
