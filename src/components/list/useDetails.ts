import { computed, shallowReactive } from 'vue'
import { useAside } from '../status/useAside'

/**
 * What another request adds to the rows of a list, which stand without it until it is there. The returned
 * function tells it of a row: undefined as long as nobody knows, null where there is none.
 */
export function useDetails<Row, Detail extends object>(
  rows: () => readonly Row[],
  keyOf: (row: Row) => string,
  /** Answers in the order of the keys. */
  ask: (keys: string[]) => Promise<(Detail | null | undefined)[]>,
): (row: Row) => Detail | null | undefined {
  const known = shallowReactive(new Map<string, Detail | null>())
  const missing = computed(() => [...new Set(rows().map(keyOf))].filter((key) => !known.has(key)))
  const { answer: isAnswered } = useAside(
    async () => {
      const asked = missing.value
      const found = await ask(asked)
      for (const [place, key] of asked.entries()) known.set(key, found[place] ?? null)
    },
    { of: () => missing.value.join() || undefined },
  )
  return (row) => {
    const detail = known.get(keyOf(row))
    // Where they are refused, nobody has any.
    return detail === undefined && isAnswered.value === null ? null : detail
  }
}
