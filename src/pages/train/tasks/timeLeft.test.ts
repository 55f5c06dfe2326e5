/*
 * Checks the wording of the time left: begun minutes count whole, so 1 ms reads as one minute.
 */
import { beforeAll, expect, test } from 'vitest'
import { loadTexts } from '@/i18n'
import { timeLeft } from './timeLeft'

const MINUTE = 60_000

beforeAll(() => loadTexts())

test.each([
  [2 * 60 * MINUTE - 1, '2小时后结束'],
  [61 * MINUTE, '1小时1分钟后结束'],
  [1, '1分钟后结束'],
  [0, ''],
  [-MINUTE, ''],
])('%d ms before the end', (left, text) => {
  expect(timeLeft(1e12 + left, 1e12)).toBe(text)
})
