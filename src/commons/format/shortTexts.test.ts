/*
 * Checks the short forms of sizes, addresses and phone numbers, and the count of pictures in a
 * markup.
 */
import { expect, test } from 'vitest'
import { filterImgInfo } from '../html/markup'
import { byte2Cover, hideEmailName, hidePhoneNumber } from './shortTexts'

test('sizes, masks and pictures in texts', () => {
  // One byte below a megabyte is still counted in KB, and 1023.999 rounds up to 1024.0.
  expect([1023, 1024, 1_048_575, 1024 ** 3].map(byte2Cover)).toEqual([
    '1023B',
    '1.0KB',
    '1024.0KB',
    '1.0GB',
  ])
  expect(['ab@x.cn', 'abcd@x.cn', 'abcdefgh@x.cn'].map(hideEmailName)).toEqual([
    '@x.cn',
    'a**d@x.cn',
    'ab****gh@x.cn',
  ])
  expect(hidePhoneNumber('13800001234')).toBe('138****1234')
  expect(filterImgInfo('<img src="http://a.cn/f?id=1&amp;w=2">v1.2<img alt>')).toEqual({
    firstImg: 'http://a.cn/f?id=1&w=2',
    imgNum: 2,
  })
})
