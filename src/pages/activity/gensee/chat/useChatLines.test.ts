/*
 * Follows `useChatLines` through its pauses on a fake clock, in a scope that can be stopped like a
 * component.
 */
import { effectScope } from 'vue'
import { expect, test, vi } from 'vitest'
import { useChatLines } from './useChatLines'

test('a crowd is shown by turns, each line once and in its order; a single line at once', () => {
  vi.useFakeTimers()
  const scope = effectScope()
  const { lines, add } = scope.run(() => useChatLines<{ text: string }>())!
  const shown = () => lines.map(({ text }) => text).join('')

  add({ text: 'a' })
  expect(shown()).toBe('a')
  for (const text of 'bc') add({ text })
  expect(shown()).toBe('a')
  add({ text: 'd' }, true)
  expect(shown()).toBe('abcd')
  add({ text: 'e' })
  vi.advanceTimersByTime(300)
  expect(shown()).toBe('abcde')
  vi.advanceTimersByTime(300)

  // The pause has run out, so the first dot shows at once and 1199 wait. The next turn drops the
  // six lines shown and keeps the last 500.
  for (let count = 0; count < 1200; count++) add({ text: '.' })
  vi.advanceTimersByTime(300)
  expect(lines).toHaveLength(500)
  expect(new Set(lines.map(({ key }) => key))).toHaveLength(500)
  add({ text: 'f' })
  scope.stop()
  expect(vi.getTimerCount()).toBe(0)
})
