import { createApp, h, nextTick, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import WebVideo from './WebVideo.vue'

interface Case {
  isUnseen?: boolean
  hasPlayed?: boolean
  isStopped?: boolean
  /** The network is back before the next try is due. */
  isBack?: boolean
}

test.each<[string, Case, number]>([
  ['that never came is asked for again', {}, 1],
  ['that never came waits in a window that nobody sees', { isUnseen: true }, 0],
  ['that broke off is asked for again, seen or not', { isUnseen: true, hasPlayed: true }, 1],
  ['that was stopped meanwhile waits for a tap', { hasPlayed: true, isStopped: true }, 0],
  ['that broke off comes back with the network', { hasPlayed: true, isBack: true }, 1],
  ['that never came waits there, too, where nobody sees it', { isUnseen: true, isBack: true }, 0],
])(
  'a live stream %s',
  async (_, { isUnseen = false, hasPlayed = false, isStopped = false, isBack }, asked) => {
    vi.useFakeTimers()
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(isUnseen)
    const load = vi.spyOn(HTMLMediaElement.prototype, 'load').mockReturnValue()
    const place = document.createElement('div')
    const props = { options: { sources: [], live: true }, src: 'a.flv', rate: 1, isFull: false }
    const app = createApp(() => h(WebVideo, props))
    app.mount(place)
    const video = place.querySelector('video')!
    const paused = vi.spyOn(video, 'paused', 'get').mockReturnValue(!hasPlayed)
    if (hasPlayed) video.dispatchEvent(new Event('playing'))
    video.dispatchEvent(new Event('error'))
    await nextTick()
    if (isStopped) paused.mockReturnValue(true)
    if (isBack) window.dispatchEvent(new Event('online'))
    else vi.advanceTimersByTime(10_000)
    expect(load).toHaveBeenCalledTimes(asked)
    app.unmount()
    vi.useRealTimers()
    vi.restoreAllMocks()
  },
)

test('a live stream that has come to its end goes on where its session names another one', async () => {
  const load = vi.spyOn(HTMLMediaElement.prototype, 'load').mockReturnValue()
  const place = document.createElement('div')
  const src = ref('a.flv')
  const options = { sources: [], live: true }
  const app = createApp(() => h(WebVideo, { options, src: src.value, rate: 1, isFull: false }))
  app.mount(place)
  const video = place.querySelector('video')!
  video.dispatchEvent(new Event('playing'))
  vi.spyOn(video, 'paused', 'get').mockReturnValue(true)
  vi.spyOn(video, 'ended', 'get').mockReturnValue(true)
  src.value = 'b.flv'
  await nextTick()
  expect(video.getAttribute('src')).toBe('b.flv')
  expect(load).toHaveBeenCalled()
  app.unmount()
  vi.restoreAllMocks()
})

test.each([
  ['is fetched again by itself', 30, 1],
  ['in its last seconds does not start over by itself', 59, 0],
])('a video that breaks off %s', (_, currentTime, asked) => {
  const load = vi.spyOn(HTMLMediaElement.prototype, 'load').mockReturnValue()
  const place = document.createElement('div')
  const options = { sources: [] }
  const app = createApp(() => h(WebVideo, { options, src: 'a.mp4', rate: 1, isFull: false }))
  app.mount(place)
  const video = place.querySelector('video')!
  Object.defineProperties(video, {
    duration: { value: 60 },
    currentTime: { value: currentTime },
    error: { value: { code: 2 } },
  })
  for (const event of ['durationchange', 'play', 'timeupdate', 'error'])
    video.dispatchEvent(new Event(event))
  expect(load).toHaveBeenCalledTimes(asked)
  app.unmount()
  vi.restoreAllMocks()
})

test.each([
  ['moves on', 20.25, true],
  ['stands still', 20.01, false],
  ['was moved on from a locked screen', 35, false],
])('a video that only says that it waits after a leap, and %s', (_, next, isPlaying) => {
  const place = document.createElement('div')
  const play = vi.fn()
  const props = { options: { sources: [] }, src: 'a.mp4', rate: 1, isFull: false, onPlay: play }
  const app = createApp(() => h(WebVideo, props))
  app.mount(place)
  const video = place.querySelector('video')!
  vi.spyOn(video, 'paused', 'get').mockReturnValue(false)
  const tell = (currentTime: number, ...events: string[]) => {
    Object.defineProperties(video, {
      duration: { value: 60, configurable: true },
      currentTime: { value: currentTime, configurable: true },
    })
    for (const event of events) video.dispatchEvent(new Event(event))
  }
  tell(1, 'durationchange', 'play', 'playing', 'timeupdate')
  play.mockClear()
  tell(20, 'seeking', 'waiting', 'timeupdate', 'seeked')
  expect(play).not.toHaveBeenCalled()
  tell(next, 'timeupdate')
  expect(play).toHaveBeenCalledTimes(Number(isPlaying))
  app.unmount()
  vi.restoreAllMocks()
})
