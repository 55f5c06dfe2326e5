/*
 * Runs `isReached` against a stubbed `fetch` that answers with a status or fails, with or without
 * a policy violation reported for the same or another site.
 */
import { expect, test, vi } from 'vitest'
import { isReached } from './isReached'

const URL = 'https://lessons.example/1'

/** As the browser does it: the request fails, and then the page hears why. */
function forbid(blockedURI: string): void {
  const violation = Object.assign(new Event('securitypolicyviolation'), { blockedURI })
  // The timer lets the event come after the request has failed, but within the 100 ms that
  // `isReached` keeps listening.
  setTimeout(() => document.dispatchEvent(violation))
}

test.each([
  ['answers', () => {}, 0, true],
  ['has no such page', () => {}, 404, false],
  ['is not there', () => {}, undefined, false],
  ['may not be asked', () => forbid(URL), undefined, true],
  [
    'is not there, while another one may not be asked',
    () => forbid('https://x.example'),
    undefined,
    false,
  ],
])('a site that %s', async (_, tell, status, isTaken) => {
  vi.stubGlobal('fetch', async () => {
    tell()
    if (status === undefined) throw new TypeError('Failed to fetch')
    return { status }
  })
  expect(await isReached(URL)).toBe(isTaken)
})
