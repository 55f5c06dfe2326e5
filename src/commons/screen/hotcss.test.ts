/*
 * Checks the root font size, the viewport and the delay after a resize. The module measures as it
 * is imported, so each test sets up the page first and then imports a fresh copy.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

const root = document.documentElement

beforeEach(() => {
  vi.resetModules()
  vi.useFakeTimers()
  document.head.innerHTML = ''
})
afterEach(() => vi.useRealTimers())

const showAt = (width: number) => {
  vi.spyOn(root, 'getBoundingClientRect').mockReturnValue({ width } as DOMRect)
  vi.spyOn(root, 'offsetWidth', 'get').mockReturnValue(width)
}

// 20 * 375 / 320 is 23.4375; above 375 px the factor is 19.25; 800 is cut to 640, which gives
// 38.5.
test.each([
  [375, 23.4375],
  [414, 24.9046875],
  [800, 38.5],
])('a page %d px wide has the root font size %d px', async (width, size) => {
  // The hint wins over the device's ratio of 3, so the limit stays at 640 * 1.
  document.head.innerHTML = '<meta name="hotcss" content="initial-dpr=1">'
  window.devicePixelRatio = 3
  showAt(width)
  await import('./hotcss')
  expect(parseFloat(root.style.fontSize)).toBeCloseTo(size, 4)
  expect(document.querySelector<HTMLMetaElement>('[name=viewport]')!.content).toContain(
    'initial-scale=1,',
  )
})

test('follows the last of several resizes', async () => {
  window.devicePixelRatio = 2.6
  showAt(750)
  const { default: hotcss } = await import('./hotcss')
  expect(root.dataset.dpr).toBe('2')
  vi.runAllTimers()

  hotcss.callback = vi.fn<() => void>()
  window.dispatchEvent(new Event('resize'))
  vi.advanceTimersByTime(20)
  window.dispatchEvent(new Event('resize'))
  // Now 40 ms after the first resize, past the 33 ms delay, but only 20 after the second, which
  // restarted it.
  vi.advanceTimersByTime(20)
  expect(hotcss.callback).not.toHaveBeenCalled()
  vi.advanceTimersByTime(20)
  expect(hotcss.callback).toHaveBeenCalledOnce()
})
