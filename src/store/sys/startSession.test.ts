/*
 * Puts two sign-ins to a fake server that answers after 22 s: the first is given up within 20 s,
 * which is beyond the 15 s that count as slow, so the second may wait longer and gets its token.
 */
import { expect, test, vi } from 'vitest'
import { HttpFailure } from '@/commons/network/http'
import { askSession } from './startSession'

test('a server that needs 22 s for a sign-in lets the second try in', async () => {
  vi.useFakeTimers()
  const busy = (_: string, { signal }: RequestInit) =>
    new Promise<Response>((resolve, reject) => {
      // The stub has to heed the signal itself, or no time limit would end it.
      signal!.addEventListener('abort', () => reject(new TypeError('given up')))
      setTimeout(() => resolve(Response.json({ access_token: 'a' })), 22_000)
    })
  vi.stubGlobal('fetch', busy)
  const ask = () => askSession('app-login', {}).catch((failure: unknown) => failure)
  const first = ask()
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await first).toBeInstanceOf(HttpFailure)
  const second = ask()
  await vi.advanceTimersByTimeAsync(22_000)
  expect(await second).toMatchObject({ access_token: 'a' })
  vi.useRealTimers()
  vi.unstubAllGlobals()
})
