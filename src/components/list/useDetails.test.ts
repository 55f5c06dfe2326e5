/*
 * Drives `useDetails` within a mounted component, with fake timers in place of real waiting.
 * `open` hands out the list's rows, which a test replaces, and a function that reads what is known
 * of them. The tests then move the clock, by 0 ms for a first answer and by 3000 ms for a repeated
 * request.
 */
import { createApp, shallowRef } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { HttpFailure } from '@/commons/network/http'
import { useDetails } from './useDetails'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const names = async (keys: string[]) =>
  keys.map((key) => (key === 'gone' ? undefined : { name: `name of ${key}` }))

interface Row {
  id: string
}
/**
 * Makes new objects at each call. `useDetails` remembers answered rows by identity, so the same id
 * in a new object counts as read anew.
 */
const rowsOf = (...ids: string[]): Row[] => ids.map((id) => ({ id }))

function open(ask: typeof names) {
  const rows = shallowRef<Row[]>([])
  let details!: (row: Row) => { name: string } | null | undefined
  const setup = () => {
    details = useDetails(
      () => rows.value,
      ({ id }) => id,
      ask,
    )
    return () => undefined
  }
  createApp({ setup }).mount(document.createElement('div'))
  // Shows the name if there is one, otherwise the bare undefined (not known yet) or null (none).
  return { rows, shown: () => rows.value.map((row) => details(row)?.name ?? details(row)) }
}

test('details come though an answer got lost, and only of rows that lack them', async () => {
  const ask = vi.fn(names).mockRejectedValueOnce(new HttpFailure(502))
  const { rows, shown } = open(ask)
  rows.value = rowsOf('a', 'gone')
  await vi.advanceTimersByTimeAsync(0)
  expect(shown()).toEqual([undefined, undefined])
  await vi.advanceTimersByTimeAsync(3000)
  expect(shown()).toEqual(['name of a', null])

  // The spread keeps the former row objects, which count as answered even where the answer was
  // none. Only 'b' is left to ask for.
  rows.value = [...rows.value, ...rowsOf('b')]
  await vi.advanceTimersByTimeAsync(0)
  expect(shown()).toEqual(['name of a', null, 'name of b'])
  expect(ask).toHaveBeenLastCalledWith(['b'])
})

test('rows that were read anew get theirs anew, and keep what they had until then', async () => {
  const ask = vi.fn(names)
  const { rows, shown } = open(ask)
  rows.value = rowsOf('a')
  await vi.advanceTimersByTimeAsync(0)
  // The first request for the new row fails and the second succeeds, so the old name has to bridge
  // the time between them.
  ask.mockRejectedValueOnce(new HttpFailure(502)).mockResolvedValueOnce([{ name: 'another' }])
  rows.value = rowsOf('a')
  await vi.advanceTimersByTimeAsync(0)
  expect(shown()).toEqual(['name of a'])
  await vi.advanceTimersByTimeAsync(3000)
  expect(shown()).toEqual(['another'])
})

test('refused details are none', async () => {
  const { rows, shown } = open(() => Promise.reject(new HttpFailure(403)))
  rows.value = rowsOf('a')
  await vi.advanceTimersByTimeAsync(0)
  expect(shown()).toEqual([null])
})

test('nothing is asked for a row without a key, and it has none', async () => {
  const ask = vi.fn(names)
  const { rows, shown } = open(ask)
  rows.value = rowsOf('', 'a')
  await vi.advanceTimersByTimeAsync(0)
  expect(ask).toHaveBeenCalledWith(['a'])
  expect(shown()).toEqual([null, 'name of a'])
})
