import { beforeEach, expect, test, vi } from 'vitest'
import { HttpFailure } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { type BackEnd, type Submission, openAttempt } from './attempt'
import { type Answers, closeBooks, forgetAnswers } from './book'

type Reply = { status?: number }

/** The server's side of one attempt. `network` decides what happens to each submission. */
class Server implements BackEnd {
  held: Answers = {}
  lastCacheTime = 0
  handIns = 0
  network: (take: () => Reply) => Promise<Reply> = async (take) => take()

  submit = ({ kind, answers, at }: Submission) =>
    this.network(() => {
      if (this.handIns) throw new HttpFailure(400)
      Object.assign(this.held, answers)
      if (kind !== 'first') this.lastCacheTime = at
      if (kind === 'handIn') this.handIns += 1
      return { status: 1 }
    })
  answers = async (): Promise<Answers> => ({ ...this.held })
  isHandedIn = async () => this.handIns > 0
}

const offline = (): Promise<never> => Promise.reject(new HttpFailure(0))
const lostReply = async (take: () => Reply) => {
  take()
  return offline()
}
const online = async (take: () => Reply) => take()

let time = 1000
const open = async (server: Server, recordId = 'r1', examId = 'e1') => {
  const attempt = openAttempt({ examId, recordId }, server, { now: () => (time += 1) })
  const { lastCacheTime } = server
  const isOther = await attempt.restore({ lastCacheTime, wasSaved: lastCacheTime > 0 })
  return Object.assign(attempt, { isOther })
}

/** Another phone, or the same one after the app was killed. */
const phones = new Map<string, Record<string, string>>()
let phone = ''
function pickUp(next: string) {
  phones.set(phone, { ...localStorage })
  localStorage.clear()
  Object.assign(localStorage, phones.get(next))
  phone = next
  closeBooks()
}

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  phones.clear()
  closeBooks()
  rootVm.global = { currentUser: { id: 'ada' } }
})

test('answers given in a tunnel reach the server after the app was killed', async () => {
  const server = new Server()
  const before = await open(server)
  for (const id of ['1', '2', '3']) before.give(id, 'a')
  server.network = offline
  await before.save()
  expect(before.saving.value).toBe('offline')
  for (const id of ['3', '4', '5', '6', '7']) before.give(id, 'b')
  closeBooks()

  server.network = online
  const after = await open(server)
  expect([after.isOther, after.answer('3'), after.saving.value]).toEqual([false, 'b', 'kept'])
  expect(await after.handIn()).toBe('done')
  expect(server.held).toEqual({ 1: 'a', 2: 'a', 3: 'b', 4: 'b', 5: 'b', 6: 'b', 7: 'b' })
})

test('an answer changed during a slow save goes along with the hand-in, which comes last', async () => {
  const server = new Server()
  const attempt = await open(server)
  server.network = (take) => new Promise((resolve) => setTimeout(() => resolve(take()), 5000))
  attempt.give('1', 'a')
  void attempt.save()
  await vi.advanceTimersByTimeAsync(100)
  attempt.give('1', 'b')
  const handedIn = attempt.handIn()
  expect(await attempt.handIn()).toBeUndefined()
  attempt.give('1', 'too late')
  await vi.advanceTimersByTimeAsync(10_000)
  expect([await handedIn, server.held, server.handIns]).toEqual(['done', { 1: 'b' }, 1])
})

test('exams and members on one phone leave each other alone', async () => {
  const [a, b, c] = [new Server(), new Server(), new Server()]
  a.network = offline
  const left = await open(a, 'r-a', 'e-a')
  left.give('1', 'from a')
  left.check('1', true)
  left.leave({ sends: true })
  const other = await open(b, 'r-b', 'e-b')
  other.give('1', 'from b')
  await other.handIn()
  forgetAnswers('e-c')
  rootVm.global = { currentUser: { id: 'ben' } }
  forgetAnswers('e-a')
  await (await open(c, 'r-c', 'e-a')).handIn()
  rootVm.global = { currentUser: { id: 'ada' } }

  a.network = online
  const again = await open(a, 'r-a', 'e-a')
  expect(again.isChecked('1')).toBe(true)
  await again.save()
  expect([a.held, b.held, c.held]).toEqual([{ 1: 'from a' }, { 1: 'from b' }, {}])
})

test('the device that went on later wins, question by question', async () => {
  const server = new Server()
  const x = await open(server)
  x.give('1', 'x')
  x.give('2', 'x')
  await x.save()
  server.network = offline
  x.give('1', 'x offline')
  x.give('3', 'x offline')
  await x.save()

  pickUp('Y')
  server.network = online
  const y = await open(server)
  expect([y.isOther, y.answer('2')]).toEqual([true, 'x'])
  y.give('1', 'y')
  await y.save()

  pickUp('')
  const back = await open(server)
  expect(back.isOther).toBe(true)
  expect(['1', '2', '3'].map(back.answer)).toEqual(['y', 'x', 'x offline'])
  await back.save()
  expect(server.held).toEqual({ 1: 'y', 2: 'x', 3: 'x offline' })
})

test('two tabs of one browser keep the answers of both', async () => {
  const server = new Server()
  const earlier = await open(server)
  earlier.give('1', 'a')
  server.network = (take) => new Promise((resolve) => setTimeout(() => resolve(take()), 3000))
  const sent = earlier.save()
  // The other tab has a memory of its own.
  closeBooks()
  const later = await open(server)
  later.give('1', 'b')
  later.give('2', 'b')
  await vi.advanceTimersByTimeAsync(3000)
  await sent
  closeBooks()

  const after = await open(server)
  expect([after.isOther, after.answer('1'), after.answer('2')]).toEqual([false, 'b', 'b'])
})

test('a device that is told of another one gives away only what that one can not know', async () => {
  const server = new Server()
  const x = await open(server)
  x.give('1', 'x')
  x.give('2', 'x')
  server.held = { 1: 'y' }
  await x.handOver()
  x.give('1', 'too late')
  await x.save()
  expect(server.held).toEqual({ 1: 'y', 2: 'x' })
})

test('a save whose reply got lost is not taken for another device', async () => {
  const server = new Server()
  const before = await open(server)
  before.give('1', 'a')
  await before.save()
  server.network = lostReply
  before.give('1', 'b')
  await before.save()
  server.network = offline
  before.give('1', 'c')
  await before.save()
  before.give('1', 'd')
  closeBooks()

  server.network = online
  const after = await open(server)
  expect([after.isOther, after.answer('1')]).toEqual([false, 'd'])
})

test('a screen opened again goes on while its last save is still under way', async () => {
  const server = new Server()
  const before = await open(server)
  server.network = (take) => new Promise((resolve) => setTimeout(() => resolve(take()), 5000))
  before.give('1', 'last word')
  before.leave({ sends: true })
  const after = await open(server)
  after.give('2', 'next')
  await vi.advanceTimersByTimeAsync(5000)
  expect([after.answer('1'), after.answer('2')]).toEqual(['last word', 'next'])
  closeBooks()
  expect((await open(server)).answer('2')).toBe('next')
})

test('without a network the hand-in waits, and counts once though its reply got lost', async () => {
  const server = new Server()
  const attempt = await open(server)
  attempt.give('1', 'a')
  server.network = offline
  const isDue = vi.fn(async () => true)
  const handedIn = attempt.handIn(isDue)
  await vi.advanceTimersByTimeAsync(25_000)
  expect(attempt.handInState.value).toBe('waiting')

  server.network = lostReply
  vi.spyOn(server, 'isHandedIn').mockRejectedValueOnce(new HttpFailure(0))
  attempt.retry()
  await vi.advanceTimersByTimeAsync(10_000)
  expect([await handedIn, server.held, server.handIns]).toEqual(['done', { 1: 'a' }, 1])
  expect(localStorage).toHaveLength(0)
})

test.each([
  ['the time was extended', async (): Promise<boolean> => false, 'early', 'open'],
  ['the server refuses', async (): Promise<boolean> => true, 'refused', 'open'],
] as const)('the paper opens again when %s', async (_, isDue, result, state) => {
  const server = new Server()
  server.network = async () => ({ status: 2 })
  const attempt = await open(server)
  attempt.give('1', 'a')
  expect(await attempt.handIn(isDue)).toBe(result)
  expect([attempt.handInState.value, attempt.saving.value]).toEqual([state, 'kept'])
})

test('a blank paper is never shown when earlier answers can not be read', async () => {
  const server = new Server()
  server.lastCacheTime = 5
  server.answers = offline
  await expect(open(server)).rejects.toThrow('request failed')
  expect((await open(Object.assign(new Server(), { answers: offline }), 'new')).isOther).toBe(false)
})

test('an attempt that ended elsewhere locks the paper', async () => {
  const server = new Server()
  const onClosed = vi.fn()
  const attempt = openAttempt({ examId: 'e1', recordId: 'r1' }, server, { onClosed })
  attempt.give('1', 'a')
  server.handIns = 1
  await attempt.save()
  expect([onClosed.mock.calls.length, attempt.handInState.value]).toEqual([1, 'over'])
})

test('answers that the device can not keep are sent at once', async () => {
  const server = new Server()
  const attempt = await open(server)
  const setItem = () => {
    throw new Error('full')
  }
  vi.stubGlobal('localStorage', { setItem, getItem: () => null })
  attempt.give('1', 'a')
  expect(attempt.saving.value).toBe('full')
  await vi.runAllTimersAsync()
  expect([server.held, attempt.saving.value]).toEqual([{ 1: 'a' }, 'saved'])
  vi.unstubAllGlobals()
})
