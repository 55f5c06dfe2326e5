/*
 * Praises replies 1, 2 and 2 at the same moment and records each request's `businessId`. Reply 2
 * must not hold up or replace 1, and its second press must send nothing, hence [1, 2].
 */
import { expect, test, vi } from 'vitest'
import type { Remark } from '@/store/comment/types'
import { store } from '@/store/store'
import { REPLY, usePraise } from './usePraise'

test('two replies can be praised one right after the other, each of them once', async () => {
  const praised: unknown[] = []
  vi.spyOn(store, 'dispatch').mockImplementation(async (...[, form]: unknown[]) => {
    praised.push((form as { businessId: number }).businessId)
    return { id: 9 }
  })
  vi.spyOn(store, 'commit').mockReturnValue()
  const { togglePraise } = usePraise()
  await Promise.all([1, 2, 2].map((id) => togglePraise({ id } as Remark, REPLY)))
  expect(praised).toEqual([1, 2])
})
