import { expect, test, vi } from 'vitest'
import { isReached } from './isReached'

const URL = 'https://lessons.example/1'

/** As the browser does it: the request fails, and then the page hears why. */
function forbid(blockedURI: string): void {
  const violation = Object.assign(new Event('securitypolicyviolation'), { blockedURI })
  setTimeout(() => document.dispatchEvent(violation))
}

test.each([
  ['answers', () => {}, true, true],
  ['is not there', () => {}, false, false],
  ['may not be asked', () => forbid(URL), false, true],
  [
    'is not there, while another one may not be asked',
    () => forbid('https://x.example'),
    false,
    false,
  ],
])('a site that %s', async (_, tell, isThere, isTaken) => {
  vi.stubGlobal('fetch', async () => {
    tell()
    if (!isThere) throw new TypeError('Failed to fetch')
  })
  expect(await isReached(URL)).toBe(isTaken)
})
