/*
 * Checks that texts read as empty, and spread as an empty list, until `loadTexts` resolves.
 */
import { expect, test } from 'vitest'
import { loadTexts, texts } from './index'

test('a screen that is faster than its texts shows none yet, filled-in ones included', async () => {
  const count = () => `${texts.engagementStrings.reward.count.replace('{0}', '3')}`
  const newest = () => String(texts.homeStrings.homeNewest)
  // The first reads start the loading themselves, but nothing can arrive before the `await` below.
  expect([count(), newest()]).toEqual(['', ''])
  expect([...texts.askStrings.askExpertDetailsTabs]).toEqual([])
  await loadTexts()
  expect([count(), newest()]).toEqual(['共3次打赏', '最新'])
})
