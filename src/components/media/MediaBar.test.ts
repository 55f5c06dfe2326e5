/*
 * Mounts the bar under a parent that passes `currentTime` from a ref, so the test can let the
 * clock run on during and after a touch.
 */
import { createApp, h, nextTick, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import MediaBar from './MediaBar.vue'

test('a finger that held the slider and let go where it was holds up no clock', async () => {
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue({ width: 100 } as DOMRect)
  const currentTime = ref(10)
  const place = document.createElement('div')
  const app = createApp(() =>
    h(MediaBar, { playing: true, currentTime: currentTime.value, durationTime: 60 }),
  )
  app.mount(place)
  const handle = place.querySelector('[role=slider]')!
  const touch = (type: string) => {
    const event = new Event(type, { bubbles: true, cancelable: true })
    // A plain `Event` has no `touches`, so they are added; clientX stays 50 throughout, which
    // makes the touchmove one without movement.
    handle.dispatchEvent(Object.assign(event, { touches: [{ clientX: 50, clientY: 0 }] }))
    return nextTick()
  }
  await touch('touchstart')
  currentTime.value = 12
  await nextTick()
  await touch('touchmove')
  await touch('touchend')
  // The time must be followed again after the release: 20 seconds read 00:20.
  currentTime.value = 20
  await nextTick()
  expect(place.querySelector('time')!.textContent).toBe('00:20')
  app.unmount()
})
