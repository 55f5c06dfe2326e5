/*
 * Checks that 230 ids go out as parts of at most 100, the last holding the remaining 30.
 */
import { expect, test } from 'vitest'
import { inParts } from './inParts'

test('many ids are asked for in parts, one after the other', async () => {
  const ids = Array.from({ length: 230 }, (_, id) => id)
  const parts = await inParts(ids, async (part) => part.split(',').length)
  expect(parts).toEqual([100, 100, 30])
})
