import { afterEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import type { ExamPaperReply } from '@/store/activity/examTypes'
import { answer } from '../../../../../tests/backEnd'
import { useSwitchLimit } from './useSwitchLimit'

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['a paper is handed in once its learner has left too often', 1, [0, 1]],
  ['where the paper names no limit, nothing is handed in', undefined, [0, 0]],
])('%s', (_, allowSwitchTimes, expected) => {
  answer({ 'exam/exam-record/front/switch-screen': {} })
  const onFull = vi.fn()
  createApp({
    setup() {
      const start = useSwitchLimit('exam-1', () => true, onFull, vi.fn())
      start({ isAllowSwitch: 1, allowSwitchTimes } as ExamPaperReply)
      return () => null
    },
  }).mount(document.createElement('div'))
  const calls = [1, 2].map(() => {
    document.dispatchEvent(new Event('pause'))
    document.dispatchEvent(new Event('resume'))
    return onFull.mock.calls.length
  })
  expect(calls).toEqual(expected)
})
