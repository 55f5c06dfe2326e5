/*
 * Checks that the server's time decides whether an exam is over, that the phone's clock stands in
 * when the request fails, and that a time already known is not asked for again.
 */
import { expect, test, vi } from 'vitest'
import { rootVm } from '@/commons/session/setVm'
import { examHelp } from './examHelp'
import { withServerTime } from './withServerTime'

test('an exam that nobody has begun opens by the server, however wrong the phone is', async () => {
  const now = Date.now()
  const dispatch = vi.fn<() => Promise<number>>()
  Object.assign(rootVm, { $store: { dispatch } })
  const exam = { startTime: now - 60_000, endTime: now + 60_000, examRecord: null }
  const isOver = async () => examHelp.afterExam(await withServerTime(exam))

  dispatch.mockResolvedValueOnce(now + 90_000)
  // The server is 90 seconds ahead and the exam ends in 60.
  expect(await isOver()).toBe(true)
  // Where nobody tells, the phone has to do.
  dispatch.mockRejectedValueOnce(new Error('no answer'))
  expect(await isOver()).toBe(false)

  await withServerTime({ ...exam, examRecord: { currentTime: now } })
  expect(dispatch).toHaveBeenCalledTimes(2)
})
