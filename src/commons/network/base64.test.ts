/*
 * Checks the encoding against fixed results, the way back, and how decoding treats irregular
 * input.
 */
import { expect, test } from 'vitest'
import { Base64 } from './base64'

test.each([
  ['abc', 'YWJj'],
  ['é', 'w6k='],
  ['a\r\nb', 'YQpi'],
  ['中', '5Lit'],
  ['😀', '7aC97biA'],
])('%j is encoded as %s', (text, encoded) => {
  expect(Base64.encode(text)).toBe(encoded)
})

test.each(['', '张三 zhang@example.com', 'p€ss 😀\n?'])('%j comes back', (text) => {
  expect(Base64.decode(Base64.encode(text))).toBe(text)
})

test('decoding skips foreign characters and completes a short last group', () => {
  expect(Base64.decode(' YW\nJj-')).toBe('abc')
  // The missing fourth character counts as 0, not as padding, hence the zero byte.
  expect(Base64.decode('YWI')).toBe('ab\0')
})
