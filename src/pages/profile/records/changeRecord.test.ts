/*
 * Lets a change fail without an answer and checks that the whole list is searched. The record
 * meant is the last of 60 and still as before, so the outcome must stay unknown.
 */
import { expect, test, vi } from 'vitest'
import { HttpFailure, UnknownOutcome } from '@/commons/network/http'
import { changeRecord } from './changeRecord'

test('a record that newer ones have pushed to another page is not taken for changed', async () => {
  vi.useFakeTimers()
  const records = Array.from({ length: 60 }, (_, id) => ({ id }))
  const outcome = changeRecord(
    () => Promise.reject(new HttpFailure(0)),
    async () => {},
    async ({ page, pageSize }) => records.slice((page - 1) * pageSize, page * pageSize),
    ({ id }) => id === 59,
  )
  await vi.advanceTimersByTimeAsync(2000)
  expect(await outcome).toBeInstanceOf(UnknownOutcome)
  vi.useRealTimers()
})
