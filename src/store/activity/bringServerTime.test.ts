/*
 * Checks that an exam without a record is judged by the server's time, which a mocked store
 * dispatch supplies. The steps share the server time that the module noted last, so their order
 * matters.
 */
import { expect, test, vi } from 'vitest'
import { rootVm } from '@/commons/session/setVm'
import { examHelp } from './examHelp'
import { bringServerTime } from './bringServerTime'

test('an exam that nobody has begun opens by the server, however wrong the phone is', async () => {
  const now = Date.now()
  const dispatch = vi.fn<() => Promise<number>>()
  Object.assign(rootVm, { $store: { dispatch } })
  const exam = { startTime: now - 60_000, endTime: now + 60_000, examRecord: null }
  const isOver = async () => examHelp.afterExam(await bringServerTime(exam))

  // Where nobody has told, the phone has to do.
  dispatch.mockRejectedValueOnce(new Error('no answer'))
  expect(await isOver()).toBe(false)
  // Unless somebody does so late.
  const toldLate = vi.fn<(exam: object) => void>()
  // It comes after 2000 ms, past the patience of 1500 ms, so the first result rests on the phone's
  // clock. The time told is 30 s past the exam's end.
  const late = new Promise<number>((resolve) => setTimeout(resolve, 2000, now + 90_000))
  dispatch.mockReturnValueOnce(late)
  expect(examHelp.afterExam(await bringServerTime(exam, toldLate))).toBe(false)
  await vi.waitFor(() => expect(toldLate).toHaveBeenCalled())
  expect(examHelp.afterExam(toldLate.mock.lastCall![0])).toBe(true)
  dispatch.mockResolvedValueOnce(now + 90_000)
  expect(await isOver()).toBe(true)
  dispatch.mockRejectedValueOnce(new Error('no answer'))
  expect(await isOver(), 'as it was told before').toBe(true)

  await bringServerTime({ ...exam, examRecord: { currentTime: now } })
  // The four are the calls above: an exam that brings its own time causes no request.
  expect(dispatch).toHaveBeenCalledTimes(4)
  // A phone that has slept, or was set, can't tell any more.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() - 60_000)
  dispatch.mockRejectedValueOnce(new Error('no answer'))
  expect(await isOver()).toBe(false)
})
