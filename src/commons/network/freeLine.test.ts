/*
 * Checks on a fake clock what ends the wait of `picturesArrive`: a load or an error of the picture
 * in sight, a touch, or the time limit. The picture at 5000 never finishes, so waiting for it too
 * would fail the first two cases.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { picturesArrive } from './freeLine'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  document.body.innerHTML = ''
  vi.useRealTimers()
})

function picture(top: number) {
  const image = document.body.appendChild(new Image())
  // An image without a source counts as complete and wouldn't be awaited.
  vi.spyOn(image, 'complete', 'get').mockReturnValue(false)
  const place = { top, bottom: top + 100, left: 0, right: 100 } as DOMRect
  vi.spyOn(image, 'getBoundingClientRect').mockReturnValue(place)
  return image
}

test.each([
  [
    'the pictures in sight are there',
    (inSight: Element) => inSight.dispatchEvent(new Event('load')),
    0,
  ],
  ['one of them is missing', (inSight: Element) => inSight.dispatchEvent(new Event('error')), 0],
  ['the member touches the page', () => window.dispatchEvent(new Event('pointerdown')), 0],
  ['they take too long', () => {}, 2000],
])('others get the line when %s', async (_, happen, ms) => {
  const inSight = picture(100)
  picture(5000)
  const over = vi.fn()
  void picturesArrive().then(over)
  // Lets the frame and its inner timer run, which attach the listeners.
  await vi.advanceTimersByTimeAsync(500)
  expect(over).not.toHaveBeenCalled()
  happen(inSight)
  await vi.advanceTimersByTimeAsync(ms)
  expect(over).toHaveBeenCalled()
})
