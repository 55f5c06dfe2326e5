/*
 * Mounts the frame for an unencrypted address within a page that counts as encrypted, with a
 * `fetch` that fails, and compares what happens online and offline.
 */
import { createApp, h } from 'vue'
import { afterEach, expect, test, vi } from 'vitest'
import WebFrame from './WebFrame.vue'

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['online', true],
  ['offline', false],
])(
  'a page without encryption is asked for with it, and counts as read while %s, though its frame never tells',
  async (_, isOnline) => {
    vi.stubGlobal('location', { protocol: 'https:' })
    vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
    // `unstubAllGlobals` doesn't undo this spy, so each case sets its own value.
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline)
    const onShown = vi.fn()
    const place = document.createElement('div')
    const app = createApp(() =>
      h(WebFrame, { address: 'http://lessons.example/1', isBare: true, onShown }),
    )
    app.mount(place)
    expect(place.querySelector('iframe')?.src).toBe('https://lessons.example/1')
    await vi.waitFor(() => expect(place.querySelector('.web-frame__loading')).toBeNull())
    // Pairs the number of `shown` events with whether the button for loading again is there:
    // exactly one of the two is expected.
    const outcome = () => [onShown.mock.calls.length, place.textContent.includes('重新加载')]
    await vi.waitFor(() => expect(outcome()).toEqual(isOnline ? [1, false] : [0, true]))
    app.unmount()
  },
)
