/*
 * Checks the addresses of stored files and default pictures, and the texts for sizes, scores and
 * stripped HTML. The address tests set up the session and the company's site through
 * `localStorage` and a global of the window, which `getCoverUrl` reads through its helpers at each
 * call.
 */
import { expect, test, vi } from 'vitest'
import { defaultPicture } from './defaultPictures'
import { bytesToSize, filterHTMLTag, formatScore, getCoverUrl, plainSize } from './filters'

test('a stored file is addressed with the whole access token', () => {
  // The token itself contains the "__" that also follows "Bearer", and ends in "="; neither may
  // cut it short.
  localStorage.setItem('save_cookie', 'authorization=Bearer__ab__c=')
  expect(getCoverUrl('abc')).toMatch(/human\/file\/download\?id=abc&access_token=ab__c=$/)
  localStorage.clear()
  expect(getCoverUrl('abc')).toMatch(/&access_token=$/)
  expect(getCoverUrl('https://cdn.example.com/a.png')).toBe('https://cdn.example.com/a.png')
})

test('pictures of a company with a site of its own come from there', () => {
  window._app_url_temp_root = 'https://own.example'
  localStorage.setItem('_app_url_temp_changeCompanyName', '1')
  expect(getCoverUrl('abc')).toMatch(
    /^https:\/\/own\.example\/api\/v1\/human\/file\/download\?id=abc/,
  )
  window._app_url_temp_root = ''
})

test('a missing picture never breaks a screen', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  // Both kinds share one drawing, and a known kind logs no warning.
  expect(getCoverUrl('', 'research')).toBe(getCoverUrl(null, 'activity'))
  expect(warn).not.toHaveBeenCalled()
  expect(getCoverUrl('', 'knowledge-pdf')).toMatch(/\.svg/)
  expect(() => defaultPicture('knowledge-pdf')).toThrow(
    '[knowledge-pdf],the bussiness is not default coverImage',
  )
})

// Three digits are kept, and 1000 is still below 1024: it stays in bytes and turns into a power of
// ten.
test.each([
  [0, '0 B'],
  [1, '1.00 B'],
  ['512', '512 B'],
  [1000, '1.00e+3 B'],
  [1024, '1.00 KB'],
  [1536, '1.50 KB'],
  [123_456_789, '118 MB'],
  [1024 ** 5, '1.00 PB'],
])('%s bytes read %s', (count, text) => expect(bytesToSize(count)).toBe(text))

// 1,040,000 bytes are 1015.6 KB, which three digits round to 1.02e+3 and `plainSize` writes as
// 1020.
test('screens show no powers of ten', () =>
  expect([1_040_000, 1020, 500, 0].map(plainSize)).toEqual(['1020 KB', '1020 B', '500 B', '0 B']))

test('scores and plain texts', () => {
  expect([45, '100', 7, 0, '', undefined, Number.NaN].map(formatScore)).toEqual([
    '4.5',
    '10.0',
    '0.7',
    '0.0',
    '0.0',
    '0.0',
    '0.0',
  ])
  // Only the first line break goes, together with the bars before it; the second one stays.
  expect(filterHTMLTag('<b>one</b>&NBSP;a||\ntwo\nthree')).toBe('oneatwo\nthree')
})
