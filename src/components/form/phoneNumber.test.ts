/*
 * Checks which prefixes count as a country: 008613 stays whole, as no eleven-digit number follows
 * 0086.
 */
import { expect, test } from 'vitest'
import { withoutCountry } from './phoneNumber'

test.each([
  ['+86 138-0013-8000', '13800138000'],
  ['0086 13800138000', '13800138000'],
  ['008613', '008613'],
])('%s is %s', (given, number) => {
  expect(withoutCountry(given)).toBe(number)
})
