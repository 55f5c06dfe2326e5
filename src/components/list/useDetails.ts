import { computed, shallowReactive } from 'vue'
import { ifAny } from '@/store/existing'
import { useAside } from '../status/useAside'

/**
 * What another request adds to the rows of a list, which stand without it until it is there. The returned
 * function tells it of a row: undefined as long as nobody knows, null where there is none. Rows that the list
 * has read anew get theirs anew, and keep what they had until then. Without a key a row has none.
 */
export function useDetails<Row extends object, Detail extends object>(
  rows: () => readonly Row[],
  keyOf: (row: Row) => string | undefined,
  /** Answers in the order of the keys. */
  ask: (keys: string[]) => Promise<(Detail | null | undefined)[]>,
): (row: Row) => Detail | null | undefined {
  const known = shallowReactive(new Map<string, Detail | null>())
  const answered = shallowReactive(new Set<Row>())
  const missing = computed(() => rows().filter((row) => !answered.has(row)))
  useAside(
    async () => {
      const asked = missing.value
      const keys = [...new Set(asked.flatMap((row) => keyOf(row) || []))]
      const found = keys.length ? await ifAny(ask(keys)) : undefined
      for (const [place, key] of keys.entries()) known.set(key, found?.[place] ?? null)
      for (const row of asked) answered.add(row)
    },
    { of: () => (missing.value.length ? missing.value : undefined) },
  )
  return (row) => {
    const key = keyOf(row)
    return key ? known.get(key) : null
  }
}
