/*
 * Mounts a bare component around `useSwitchLimit` and plays the browser's part with plain events
 * on `document`. `open` starts the count as a paper's reply would and leaves its unmounting in
 * `close`, which runs after a test so that no listener reaches the next one. The screen lock is
 * played by a set: a grant adds to it, a release takes out.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createApp, ref } from 'vue'
import type { ExamPaperReply } from '@/store/activity/examTypes'
import { answer } from '../../../../../tests/backEnd'
import { useSwitchLimit } from './useSwitchLimit'

let close = () => {}
afterEach(() => {
  close()
  vi.unstubAllGlobals()
})

function open(limits: object, isOpen = () => true, onFull = vi.fn()) {
  answer({ 'exam/exam-record/front/switch-screen': {} })
  const app = createApp({
    setup() {
      const start = useSwitchLimit('exam-1', isOpen, onFull, vi.fn())
      start({ isAllowSwitch: 1, ...limits } as ExamPaperReply)
      return () => null
    },
  })
  app.mount(document.createElement('div'))
  close = () => app.unmount()
}

// With a limit of 1 the first return lowers it to 0 and the second finds 0, so the running totals
// are 0 and 1.
test.each([
  ['a paper is handed in once its learner has left too often', 1, [0, 1]],
  ['where the paper names no limit, nothing is handed in', undefined, [0, 0]],
])('%s', (_, allowSwitchTimes, expected) => {
  const onFull = vi.fn()
  open({ allowSwitchTimes }, undefined, onFull)
  const calls = [1, 2].map(() => {
    document.dispatchEvent(new Event('pause'))
    document.dispatchEvent(new Event('resume'))
    return onFull.mock.calls.length
  })
  expect(calls).toEqual(expected)
})

test('a browser keeps the screen on while its darkness would count as leaving', async () => {
  const lit = new Set<object>()
  const request = vi.fn(async () => {
    const held = { release: () => lit.delete(held) }
    return lit.add(held) && held
  })
  vi.stubGlobal('navigator', { wakeLock: { request } })
  open({ isAllowSwitch: 0 })
  expect(request).not.toHaveBeenCalled()

  const isOpen = ref(true)
  request.mockRejectedValueOnce(new Error('no tap'))
  open({}, () => isOpen.value)
  for (const event of ['click', 'visibilitychange', 'click']) {
    document.dispatchEvent(new Event(event))
    await expect.poll(() => lit.size).toBe(1)
  }
  // One refusal and two grants. As one lock is left, the earlier was given back.
  expect(request).toHaveBeenCalledTimes(3)
  isOpen.value = false
  await expect.poll(() => lit.size).toBe(0)

  isOpen.value = true
  // The browser grants it only afterwards.
  close()
  expect(request).toHaveBeenCalledTimes(4)
  // This grant comes after unmounting and must still be released.
  await expect.poll(() => lit.size).toBe(0)
})
