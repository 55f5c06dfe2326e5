/*
 * Checks that a chained read with `replace` gives an empty text before `loadTexts` and the Chinese
 * one after it.
 */
import { expect, test } from 'vitest'
import { loadTexts, texts } from './i18n'

test('a screen that is faster than its texts shows none yet, filled-in ones included', async () => {
  const count = () => `${texts.engagementStrings.reward.count.replace('{0}', '3')}`
  expect(count()).toBe('')
  await loadTexts()
  expect(count()).toBe('共3次打赏')
})
