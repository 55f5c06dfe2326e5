/*
 * Pins down how a page is read from uneven replies, how a whole list is put together from several
 * pages, and how rows get keys that stay the same across pages. Tables of replies go straight to
 * the readers, while `server` plays a back end for `allPages`.
 */
import { expect, test } from 'vitest'
import { allPages } from './allPages'
import { keysOf, listOf, pageOfRows, readPage } from './records'

const rows = (count: number) => Array.from({ length: count }, (_, id) => ({ id }))

test.each([
  ['the first of two', { items: rows(10), recordCount: 11 }, 10, false],
  ['a count as a text', { items: rows(10), recordCount: '10' as never }, 10, true],
  ['without a count', { items: rows(10), recordCount: null }, 10, false],
  ['a missing row', { items: [null as never, ...rows(9)], recordCount: 30 }, 9, false],
  ['no rows', { items: null, recordCount: 0 }, 0, true],
  ['nothing at all', null, 0, true],
  ['a plain list', rows(10), 10, false],
  [
    'a missing row, taken out on the way',
    pageOfRows({ items: [null as never, ...rows(9)] }),
    9,
    false,
  ],
  ['rows taken out on the way', { items: rows(8), sent: 10, recordCount: 30 }, 8, false],
  ['rows that the server left out, others follow', { items: rows(9), recordCount: 11 }, 9, false],
  ['rows that the server left out, none follow', { items: rows(9), recordCount: 10 }, 9, true],
  ['a count without its rows', { items: [], recordCount: 30 }, 0, true],
  ['a count that is empty', { items: rows(10), recordCount: '' as never }, 10, false],
])('a page: %s', (_, reply, length, isLast) => {
  // Page 1 of 10 starts at 0, so the next page begins at the number sent. Nine rows of 11 leave a
  // page to come; nine of 10 don't, since 0 + 10 reaches the count.
  const read = readPage(reply, { page: 1, pageSize: 10 })
  expect([read.items.length, read.isLast]).toEqual([length, isLast])
})

test.each([[null], [undefined], [{ items: null }], ['' as never], [{} as never]])(
  'no list: %j',
  (reply) => expect(listOf(reply)).toEqual([]),
)

/** Rows as some back ends send them; their pages may be smaller than asked for. */
const server =
  (all: (object | undefined)[], most: number) =>
  async ({ page, pageSize }: { page: number; pageSize: number }) => {
    // With `most` at 20, a request for more gets 45 rows as pages of 20, 20 and 5, so a short page
    // alone doesn't mean the end.
    const size = Math.min(pageSize, most)
    const cut = all.slice((page - 1) * size, page * size)
    // Holes go after the cut but still count: 70 entries, one of them missing, give 69 rows and a
    // `recordCount` of 70.
    return { items: cut.filter((row) => row !== undefined), recordCount: all.length }
  }

test.each<[string, (object | undefined)[], number, number]>([
  ['one counted and left out', [undefined, ...rows(69)], 69, Infinity],
  ['pages that are capped', rows(45), 45, 20],
  ['without ids', Array.from({ length: 70 }, (_, place) => ({ name: `${place}` })), 70, Infinity],
  ['alike, without ids', [{ name: '王伟' }, { name: '王伟' }], 2, Infinity],
  ['of two kinds with one id', [{ id: 1 }, { id: 1, isSection: true }], 2, Infinity],
])('a whole list: %s', async (_, all, length, most) => {
  expect(await allPages(server(all, most))).toHaveLength(length)
})

test('each row has a key of its own, which it keeps on another page', () => {
  const list = [{ id: 1 }, { id: '1' }, { id: null, name: 'a' }, { name: 'b' }, { id: '' }]
  const keys = keysOf(list)
  // The ids 1 and '1' read alike as text, so their keys are "1" and "1 1"; rows with an empty id
  // are keyed by their JSON.
  expect(new Set(keys).size).toBe(5)
  expect(keysOf([list[3]!, list[0]!])).toEqual([keys[3], keys[0]])
})
