/*
 * Checks, on a fake clock, that a second try can take the late answer to a first one that was
 * given up, but not across members or bodies.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { HttpFailure, http } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { askAmongMany } from './askAmongMany'

const signIn = (authorization: string) =>
  Object.assign(rootVm, { $store: { state: { login: { authorization } } } })

/** Each question is answered so many ms after it was asked, if at all. */
function server(...delays: number[]) {
  let asked = 0
  const answer = () => {
    // The answer is the question's own number, which tells the tests whose answer arrived. One
    // count serves both get and post.
    const number = ++asked
    const delay = delays[number - 1] ?? Infinity
    return new Promise((resolve, reject) => {
      if (delay < 60_000) setTimeout(resolve, delay, number)
      else setTimeout(reject, 60_000, new HttpFailure(0))
    })
  }
  vi.spyOn(http, 'get').mockImplementation(answer)
  vi.spyOn(http, 'post').mockImplementation(answer)
}

beforeEach(() => {
  vi.useFakeTimers()
  signIn('a')
})
afterEach(async () => {
  // No test takes an answer of the one before it.
  await vi.runAllTimersAsync()
  vi.useRealTimers()
})

// The first try gives up at 20 s and the second starts at 21 s. An answer at 25 s reaches it while
// it waits; one at 20.5 s is still kept for 5 s.
test.each([
  ['a busy server answers the first question late', [25_000, 50_000], 1],
  ['it comes while they read that there is none', [20_500, 50_000], 1],
  ['the line has swallowed the first question', [Infinity, 300], 2],
])('who tries again gets an answer: %s', async (_, delays, answer) => {
  server(...delays)
  const first = askAmongMany('exam').catch((failure: unknown) => failure)
  await vi.advanceTimersByTimeAsync(21_000)
  expect(await first).toEqual(new HttpFailure(0))
  const second = askAmongMany('exam')
  await vi.advanceTimersByTimeAsync(5000)
  expect(await second).toBe(answer)
})

// The first answer is due at 25 s, the own one at 26 s. Were they shared, the earlier would win
// and give 1.
test.each([
  ['the member before them', () => signIn('b'), { code: 1 }],
  ['another code', () => {}, { code: 2 }],
])('nobody gets the answer to %s', async (_, change, body) => {
  server(25_000, 2000)
  void askAmongMany('exam', { code: 1 }).catch(() => {})
  await vi.advanceTimersByTimeAsync(24_000)
  change()
  const own = askAmongMany('exam', body)
  await vi.advanceTimersByTimeAsync(3000)
  expect(await own).toBe(2)
})
