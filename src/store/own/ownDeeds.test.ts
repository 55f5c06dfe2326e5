/*
 * Checks what a member sees when an answer comes from before or after their own deed. A test
 * usually lets `laid` hear an answer, calls `note` with the change, and then gives `laid` further
 * answers: an old one comes back with the changed fields, any other as it is. Records 7, 8 and 9
 * have separate histories, so one test can use several. Time is faked, and storage and member are
 * set anew before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { rootVm } from '@/commons/session/setVm'
import { FOR_GOOD, createOwnDeeds } from './ownDeeds'
import { createOwnRows } from './ownRows'

interface Work {
  title: string
  status: number
}

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  Object.assign(rootVm, { $store: { state: { login: { isLogin: true } } } })
  rootVm.global.currentUser = { id: 'm1' }
})
afterEach(() => void vi.useRealTimers())

/**
 * Moves the clock alone; timers that are due don't run.
 */
const pass = (ms: number) => vi.setSystemTime(Date.now() + ms)
const before = { title: 'A', status: 0 }
const done = { title: 'B', status: 3 }

// Zero, the text '0' and a missing status compare as equal, so the first three answers are old. In
// the cleaned one, status 3 alone shows that the deed is known, so the server's title 'b' stays.
test.each<[string, object, object]>([
  ['from before', before, done],
  ['from before, written otherwise', { title: 'A', status: '0' }, done],
  ['from before, without what is empty', { title: 'A' }, done],
  ['that knows it', done, done],
  ['that knows it by one field', { status: 3 }, { status: 3 }],
  ['with a text that was cleaned', { title: 'b', status: 3 }, { title: 'b', status: 3 }],
  ['of another change', { title: 'C', status: 1 }, { title: 'C', status: 1 }],
])('an answer %s', (_, answer, shown) => {
  const works = createOwnDeeds<Work>('work')
  // Hearing this answer gives the deed its former state. Without one, whatever doesn't show the
  // whole deed would count as old.
  works.laid(7, before)
  works.note('7', done)
  expect(works.laid<object>(7, answer)).toMatchObject(shown)
  expect(works.laid<object>(8, before)).toEqual(before)
})

// White space is ignored only between a tag's end and the next tag or the end of the text. If '1
// 23' and '12 3' compared as equal, the former title would be dropped and the old answer taken for
// news.
test.each([
  ['<p>A</p><p>1</p>', '<p>B</p><p>1</p>', '<p>A</p>\n<p>1</p>\r\n'],
  // The smallest correction is one.
  ['<p>1 23</p>', '<p>12 3</p>', '<p>1 23</p>\n'],
  ['<p>A 1</p>', '<p>A <b>1</b></p>', '<p>A 1</p>\n'],
  ['<p>A</p>', '<p>A</p><p></p>', '<p>A</p>\n'],
])(
  '%s, changed to %s, is still old where the server writes it on lines of its own',
  (former, title, told) => {
    const works = createOwnDeeds<{ title: string }>('work')
    works.laid(7, { title: former })
    works.note(7, { title })
    expect(works.laid(7, { title: told })).toEqual({ title })
  },
)

test('two changes in a row', () => {
  const works = createOwnDeeds<Work>('work')
  works.laid(7, before)
  works.note(7, { status: 1 })
  works.note(7, { status: 2 })
  // 0 and 1 are both former states by now and are covered; 2 is the deed itself.
  for (const status of [0, 1, 2]) expect(works.laid(7, { ...before, status }).status).toBe(2)
  // 5 is neither a former state nor the deed's, so it ends the deed, and the next answer stands
  // even with status 0.
  expect(works.laid(7, { ...before, status: 5 }).status).toBe(5)
  expect(works.laid(7, before)).toEqual(before)

  // An empty answer counts as heard, too: the former title becomes null, which equals a missing
  // one.
  works.laid<object>(8, {})
  works.note(8, { title: 'A' })
  works.note(8, { title: 'B' })
  expect(works.laid<object>(8, {})).toEqual({ title: 'B' })

  // Sent by a new start, before any answer was heard.
  works.note(9, { status: 1 })
  works.note(9, { status: 2 })
  expect(works.laid(9, before).status).toBe(2)
})

test('a state that it only passed through is old, too, and no answer that was heard', () => {
  const works = createOwnDeeds<Work>('work')
  works.laid(7, before)
  // Former states are now title 'A' with status 0 and with status 1. Status 2 matches neither and
  // ends the deed.
  works.note(7, done, { status: 1 })
  expect(works.laid(7, { ...before, status: 1 })).toEqual(done)
  expect(works.laid(7, { ...before, status: 2 }).status).toBe(2)

  // Nothing was heard about 8, and a state in between doesn't make up for that, so even status 5
  // is old.
  works.note(8, done, { status: 1 })
  expect(works.laid(8, { ...before, status: 5 })).toEqual(done)
})

test('a deed ends', () => {
  const works = createOwnDeeds<Work>('work', FOR_GOOD)
  const shown = () => works.laid(7, before).status
  shown()
  works.note(7, done)
  pass(FOR_GOOD - 1)
  expect(shown()).toBe(3)
  // Once the server has told of it, its former state may come back.
  works.note(7, done)
  // From this answer on the deed lasts 30 seconds instead of ten minutes: it still covers at 29
  // and is gone at 31.
  works.laid(7, done)
  pass(29_000)
  expect(shown()).toBe(3)
  pass(2000)
  expect(shown()).toBe(0)

  works.note(7, done)
  // The deed now lies a second in the future, which doesn't count as recent.
  pass(-1000)
  expect(works.of(7)).toBeUndefined()
})

test('it is known to the next start and to nobody else, also with a full storage', async () => {
  const works = createOwnDeeds<Work>('work')
  works.note(7, done)
  vi.resetModules()
  const next = (await import('./ownDeeds')).createOwnDeeds<Work>('work')
  // The reset gave the new modules a `rootVm` of their own, which needs store and member again.
  const { rootVm: again } = await import('@/commons/session/setVm')
  Object.assign(again, { $store: rootVm.$store })
  again.global.currentUser = { id: 'm1' }
  expect(next.laid(7, before)).toEqual(done)
  rootVm.global.currentUser = { id: 'm2' }
  expect(works.laid(7, before)).toEqual(before)

  pass(60_000)
  vi.resetModules()
  // Loading the module is enough to remove deeds that have run out.
  await import('./ownDeeds')
  expect(localStorage.length).toBe(0)

  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError')
  })
  works.note(7, done)
  expect(works.of(7)).toEqual(done)
  vi.restoreAllMocks()
})

test('rows that were deleted stay away when others are written, and none without an id stands twice', () => {
  const rows = createOwnRows<{ id: number }>('row')
  rows.noteWritten('list', { id: 1 })
  rows.noteDeleted(1)
  pass(25_000)
  // Row 1 must drop out of the list here: its deletion is forgotten after 30 seconds, while this
  // list, written at 25, is still laid over answers at 35.
  rows.noteWritten('list', { id: 2 })
  rows.noteWritten('list', {} as { id: number })
  pass(10_000)
  expect(rows.missingIn('list', [])).toEqual([{ id: 2 }])
})
