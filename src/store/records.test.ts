import { expect, test } from 'vitest'
import { listOf, readPage } from './records'

const rows = (count: number) => Array.from({ length: count }, (_, id) => ({ id }))

test.each([
  ['the first of two', { items: rows(10), recordCount: 11 }, 10, false],
  ['a count as a text', { items: rows(10), recordCount: '10' as never }, 10, true],
  ['without a count', { items: rows(10), recordCount: null }, 10, false],
  ['a missing row', { items: [null as never, ...rows(9)], recordCount: 30 }, 9, false],
  ['no rows', { items: null, recordCount: 0 }, 0, true],
  ['nothing at all', null, 0, true],
  ['a plain list', rows(10), 10, false],
  ['rows taken out on the way', { items: rows(8), sent: 10, recordCount: 30 }, 8, false],
])('a page: %s', (_, reply, length, isLast) => {
  const read = readPage(reply, { page: 1, pageSize: 10 })
  expect([read.items.length, read.isLast]).toEqual([length, isLast])
})

test.each([[null], [undefined], [{ items: null }], ['' as never], [{} as never]])(
  'no list: %j',
  (reply) => expect(listOf(reply)).toEqual([]),
)
