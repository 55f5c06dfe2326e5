import { beforeEach, expect, test, vi } from 'vitest'
import { type Transaction, begin } from '../../../tests/disk'
import type { Rows } from './rows'

vi.mock('@/i18n', () => ({
  loadTexts: async () => {},
  loadCommonTexts: async () => {},
  texts: { sharedStrings: {} },
}))
vi.mock('../screen/feedback', () => ({ toast: async () => {} }))
vi.mock('../storage/mirror', () => ({ mirrorSoon: () => {} }))

const session = { currentUser: { id: 'a' } }
const disk = vi.hoisted(() => ({
  rows: new Map() as Rows,
  isBroken: false,
  isFull: false,
  delay: 0,
}))
vi.mock('@/platform/storage', async (original) => {
  const storage = await original<typeof import('@/platform/storage')>()
  return { ...storage, keep: (...note: [string, string]) => !disk.isFull && storage.keep(...note) }
})
vi.mock('./rows', () => ({
  async inRows(...transaction: Transaction) {
    await Promise.resolve()
    if (disk.delay) await new Promise((resolve) => setTimeout(resolve, disk.delay))
    if (disk.isBroken) throw new Error('no database')
    begin(disk.rows, ...transaction)()
  },
}))

type Paper = Record<string, string>

/** A page of its own: another tab, or the next start of the app. */
async function tab() {
  vi.resetModules()
  const { rootVm } = await import('../session/setVm')
  Object.assign(rootVm, { $store: { state: { login: { isLogin: true } } }, global: session })
  return import('./work')
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] })
  disk.rows.clear()
  disk.isBroken = false
  disk.delay = 0
  localStorage.clear()
  session.currentUser = { id: 'a' }
})

test('a part is there after a restart, with a broken database or a full storage', async () => {
  const first = await (await tab()).openWork<Paper>('exam', 7)
  await first.put('q1', 'A')
  localStorage.clear()
  expect((await (await tab()).openWork<Paper>('exam', 7)).parts).toEqual({ q1: 'A' })

  disk.isBroken = true
  const second = await (await tab()).openWork<Paper>('exam', 8)
  expect(await second.put('q1', 'B')).toBe(true)
  disk.isBroken = false
  expect((await (await tab()).openWork<Paper>('exam', 8)).parts).toEqual({ q1: 'B' })
  expect(await (await tab()).keptObjects('exam', () => {})).toEqual([['8'], ['7']])
})

test('what was taken back stays so, though the page is killed before the database has it', async () => {
  const work = await (await tab()).openWork<Paper>('exam', 7)
  await work.learn({ q1: 'A' })
  await work.put('q1', 'B')
  await work.put('q2', 'C')
  disk.isBroken = true
  await work.put('q1', 'A')
  await work.put('q2', '')
  disk.isBroken = false
  const next = await (await tab()).openWork<Paper>('exam', 7)
  expect(next.parts).toEqual({ q1: 'A', q2: '' })
  expect(next.waiting).toEqual([])
})

test('what is kept nowhere says so', async () => {
  disk.isBroken = true
  const work = await (await tab()).openWork<Paper>('exam', 7)
  disk.isFull = true
  expect(await work.put('q1', 'A')).toBe(false)
  expect(work.saving).toBe('full')
  disk.isFull = false
  expect(await work.put('q1', 'B')).toBe(true)
  expect(work.saving).toBe('waiting')
})

test.each([
  ['a slow database is no full one', 3000, 'waiting'],
  ['a database that never answers keeps nothing', 60_000, 'full'],
])('%s', async (_, delay, saving) => {
  const work = await (await tab()).openWork<Paper>('exam', 7)
  vi.useFakeTimers()
  disk.delay = delay
  const long = 'A'.repeat(3000)
  const isKept = work.put('q1', long)
  await vi.advanceTimersByTimeAsync(2000)
  expect([await isKept, work.saving]).toEqual([false, 'waiting'])
  await vi.advanceTimersByTimeAsync(10_000)
  expect([work.parts.q1, work.saving]).toEqual([long, saving])
})

test('tabs replace only what they changed, and an old slip nothing', async () => {
  const one = await (await tab()).openWork<Paper>('exam', 7)
  const other = await (await tab()).openWork<Paper>('exam', 7)
  await one.put('q1', 'A')
  const [slip] = Object.entries(localStorage)
  await one.put('q1', 'AB')
  await other.put('q2', 'B')
  expect(other.parts).toEqual({ q1: 'AB', q2: 'B' })
  localStorage.setItem(slip![0], slip![1] as string)
  await other.refresh()
  expect(other.parts).toEqual({ q1: 'AB', q2: 'B' })
})

test('what one tab has sent without an answer is no news to the other', async () => {
  const one = await (await tab()).openWork<Paper>('exam', 7)
  const other = await (await tab()).openWork<Paper>('exam', 7)
  await one.put('q1', 'A')
  await one.send(async () => 'unclear')
  await other.put('q1', 'B')
  // It was written before that arrived.
  await other.learn({ q1: null })
  expect([await other.learn({ q1: 'A' }), other.parts]).toEqual([[], { q1: 'B' }])
})

test('one request at a time, and a killed one holds up the others only as long as it could last', async () => {
  const one = await (await tab()).openWork<Paper>('exam', 7)
  const other = await (await tab()).openWork<Paper>('exam', 7)
  await one.put('q1', 'A')
  void one.send(() => new Promise(() => {}), 20_000)
  await vi.waitFor(() => expect(one.waiting).toEqual(['q1']))
  await other.refresh()
  expect(await other.send(async () => 'taken')).toBe('busy')
  const { turnsEndIn } = await import('./pauses')
  vi.setSystemTime(Date.now() + turnsEndIn())
  expect(await other.send(async () => 'taken')).toBe('taken')
  expect(turnsEndIn()).toBe(Infinity)
})

test('an older version without an answer makes the newer one go out again', async () => {
  const work = await (await tab()).openWork<Paper>('exam', 7)
  await work.put('q1', 'A')
  expect(await work.send(async () => 'unclear')).toBe('unclear')
  await work.put('q1', 'B')
  expect(await work.send(async () => 'taken')).toBe('taken')
  expect(work.saving).toBe('waiting')
  vi.setSystemTime(Date.now() + 61_000)
  const post = vi.fn<(due: Partial<Paper>) => Promise<'taken'>>().mockResolvedValue('taken')
  expect(await work.send(post)).toBe('taken')
  expect(post).toHaveBeenCalledWith({ q1: 'B' })
  expect(work.saving).toBe('saved')
  expect(await work.send(post)).toBe('nothing')
})

test('what changed while it travelled waits; what was refused waits for a change', async () => {
  const work = await (await tab()).openWork<Paper>('exam', 7)
  await work.put('q1', 'A')
  await work.send(async () => {
    await work.put('q1', 'B')
    return 'taken'
  })
  expect([work.saving, work.parts.q1]).toEqual(['waiting', 'B'])
  expect(await work.send(async () => 'refused')).toBe('refused')
  expect(await work.send(async () => 'taken')).toBe('nothing')
  await work.put('q1', 'C')
  expect(await work.send(async () => 'taken')).toBe('taken')
})

test('news of the server', async () => {
  const work = await (await tab()).openWork<Paper>('exam', 7)
  expect(await work.learn({ q1: 'A', q2: 'A', q3: 'A' })).toEqual([])
  await work.put('q2', 'mine')
  expect(await work.learn({ q1: 'B', q2: 'A', q3: 'B' }, ['q3'])).toEqual(['q3'])
  expect(work.parts).toEqual({ q1: 'B', q2: 'mine', q3: 'A' })
  expect(await work.learn({ q2: 'theirs' })).toEqual(['q2'])
  expect(work.rivals).toEqual({ q2: 'theirs', q3: 'B' })
  expect(await work.send(async () => 'taken')).toBe('nothing')
  await work.choose('q2', true)
  await work.choose('q3', false)
  expect([work.parts, work.waiting]).toEqual([{ q1: 'B', q2: 'mine', q3: 'B' }, ['q2']])
  // A server that was reset empties nothing, and gets everything again.
  await work.learn({ q1: null, q2: null, q3: null })
  expect(work.waiting).toEqual(['q1', 'q2', 'q3'])
})

test('an answer older than what the server has just taken replaces nothing', async () => {
  const work = await (await tab()).openWork<Paper>('exam', 7)
  for (const value of ['A', 'B', 'C']) {
    await work.put('q1', value)
    await work.send(async () => 'taken')
  }
  for (const old of ['A', 'B']) {
    expect(await work.learn({ q1: old })).toEqual([])
    // Should another device have put it back, both are the same again by this.
    expect([work.parts, work.waiting]).toEqual([{ q1: 'C' }, ['q1']])
    await work.send(async () => 'taken')
  }
  await work.learn({ q1: 'theirs' })
  expect(work.parts).toEqual({ q1: 'theirs' })
  vi.setSystemTime(Date.now() + 40_000)
  await work.learn({ q1: 'C' })
  expect(work.parts).toEqual({ q1: 'C' })

  // One that lacks it is followed by one that has it.
  await work.learn({ q1: null })
  await work.put('q1', 'D')
  expect(await work.learn({ q1: 'C' })).toEqual([])
  expect(work.parts).toEqual({ q1: 'D' })

  // Also where the next one comes late, and what was sent between them got lost.
  await work.send(async () => 'taken')
  await work.learn({ q1: null })
  await work.put('q1', 'E')
  await work.send(async () => 'unclear')
  vi.setSystemTime(Date.now() + 40_000)
  expect(await work.learn({ q1: 'D' })).toEqual([])
  expect([work.parts, work.waiting]).toEqual([{ q1: 'E' }, ['q1']])
})

test('nothing is sent or shown for another member', async () => {
  const { openWork } = await tab()
  const work = await openWork<Paper>('exam', 7)
  await work.put('q1', 'A')
  session.currentUser = { id: 'b' }
  expect(await work.send(async () => 'taken')).toBe('busy')
  expect((await openWork<Paper>('exam', 7)).parts).toEqual({})
})

test('what was sent is forgotten, but not what changed meanwhile', async () => {
  const work = await (await tab()).openWork<Paper>('note', 7)
  await work.put('title', 'one')
  await work.put('text', 'two')
  const sent = { ...work.parts }
  await work.put('text', 'three')
  await work.forget(sent)
  expect((await (await tab()).openWork<Paper>('note', 7)).parts).toEqual({ text: 'three' })
})
