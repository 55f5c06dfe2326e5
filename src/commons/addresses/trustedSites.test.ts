/*
 * Checks that `framedAddress` fills in the token for a listed origin, in the first placeholder
 * alone, and empties it elsewhere.
 */
import { expect, test } from 'vitest'
import { framedAddress } from './trustedSites'

test.each([
  [
    'https://partner.example/c?t={token}&next={token}',
    'https://partner.example/c?t=a%3Db&next={token}',
  ],
  ['https://elsewhere.example/c?t={token}', 'https://elsewhere.example/c?t='],
  ['javascript:alert("{token}")', undefined],
  ['', undefined],
])('a page of a course gets the session only on a trusted site: %s', (url, framed) => {
  // The token read from this is `a=b`, which the address carries encoded.
  localStorage.setItem('save_cookie', 'authorization=Bearer__a=b')
  window.deployment.trustedOrigins = ['https://partner.example']
  expect(framedAddress(url)).toBe(framed)
})
