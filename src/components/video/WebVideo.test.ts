/*
 * Mounts the player and acts as the browser: the tests override what the video element says of
 * itself, dispatch its media events and then count calls of the stubbed `load`, or of the play
 * listener. Live streams set up their own element, while videos of a fixed length share openVideo.
 * Spies and fake timers reach beyond a single test, so each one has to undo them at its end.
 */
import { createApp, h, nextTick, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import { rootVm } from '@/commons/session/setVm'
import WebVideo from './WebVideo.vue'

/**
 * A field left out counts as false: a stream in a visible window that has never played.
 */
interface Case {
  isUnseen?: boolean
  hasPlayed?: boolean
  isStopped?: boolean
  /** The network is back before the next try is due. */
  isBack?: boolean
}

// The number is how often `load` must have been called by the end.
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
    // Before mounting, or the player could set its timers on the real clock.
    vi.useFakeTimers()
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(isUnseen)
    const load = vi.spyOn(HTMLMediaElement.prototype, 'load').mockReturnValue()
    const place = document.createElement('div')
    const props = { options: { sources: [], live: true }, src: 'a.flv', rate: 1, isFull: false }
    const app = createApp(() => h(WebVideo, props))
    app.mount(place)
    const video = place.querySelector('video')!
    const paused = vi.spyOn(video, 'paused', 'get').mockReturnValue(!hasPlayed)
    // Tells a stream that broke off from one that never came; only the former is retried in a
    // hidden window.
    if (hasPlayed) video.dispatchEvent(new Event('playing'))
    video.dispatchEvent(new Event('error'))
    // The watcher that starts the retry interval runs only after this tick; without it no timer
    // would exist yet to advance.
    await nextTick()
    // Paused without an error or an end is what useLiveStream takes for the viewer's own stop.
    if (isStopped) paused.mockReturnValue(true)
    // The clock stands still in this branch, so a call of `load` comes from the network's return
    // and not from the interval, which is 5 to 10 seconds long.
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
  // A video at its end is paused as well. `ended` tells it from one that the viewer stopped, which
  // would keep `a.flv`.
  vi.spyOn(video, 'paused', 'get').mockReturnValue(true)
  vi.spyOn(video, 'ended', 'get').mockReturnValue(true)
  src.value = 'b.flv'
  await nextTick()
  expect(video.getAttribute('src')).toBe('b.flv')
  expect(load).toHaveBeenCalled()
  app.unmount()
  vi.restoreAllMocks()
})

/** A minute long. `tell` is what the browser says of it, and where it stands then. */
function openVideo(options = {}, onPlay?: () => void) {
  const load = vi.spyOn(HTMLMediaElement.prototype, 'load').mockReturnValue()
  const place = document.createElement('div')
  const props = { options: { sources: [], ...options }, src: 'a.mp4', rate: 1, isFull: false }
  const app = createApp(() => h(WebVideo, { ...props, onPlay }))
  app.mount(place)
  const video = place.querySelector('video')!
  let currentTime = 0
  // Set on the element itself, over the getters of its prototype. `currentTime` has no setter, so
  // `tell` alone moves the place.
  Object.defineProperties(video, {
    duration: { value: 60 },
    currentTime: { get: () => currentTime },
    paused: { value: false },
    error: { value: { code: 2 } },
  })
  // The place changes before the first event, so every listener already reads the new one.
  const tell = (seconds: number, ...events: string[]) => {
    currentTime = seconds
    for (const event of events) video.dispatchEvent(new Event(event))
  }
  const close = () => {
    app.unmount()
    vi.useRealTimers()
    vi.restoreAllMocks()
  }
  return { load, tell, close }
}

// Of 60 seconds, 30 leaves plenty to fetch again, while 59 is so near the end that a new start
// could begin from the top.
test.each([
  ['is fetched again by itself', 30, 1],
  ['in its last seconds does not start over by itself', 59, 0],
])('a video that breaks off %s', (_, seconds, asked) => {
  const { load, tell, close } = openVideo()
  tell(seconds, 'durationchange', 'play', 'timeupdate', 'error')
  expect(load).toHaveBeenCalledTimes(asked)
  close()
})

// All are measured from second 20, where it waits: 0.25 further counts as playing, 0.01 doesn't,
// and a jump of 15 is a leap and no playback.
test.each([
  ['moves on', 20.25, true],
  ['stands still', 20.01, false],
  ['was moved on from a locked screen', 35, false],
])('a video that only says that it waits after a leap, and %s', (_, seconds, isPlaying) => {
  const play = vi.fn()
  const { tell, close } = openVideo({}, play)
  tell(1, 'durationchange', 'play', 'playing', 'timeupdate')
  // Drops what the opening events reported, so that only calls after the leap count.
  play.mockClear()
  tell(20, 'waiting', 'timeupdate')
  expect(play).not.toHaveBeenCalled()
  tell(seconds, 'timeupdate')
  expect(play).toHaveBeenCalledTimes(Number(isPlaying))
  close()
})

interface Return {
  live?: boolean
  isMobile?: boolean
  /** Seconds. */
  at?: number
  /**
   * Passed to `tell` after the network is back and before the clock moves on.
   */
  meanwhile?: [seconds: number, event: string]
}

test.each<[string, Return, number]>([
  ['stands still is fetched again once', {}, 1],
  ['goes on is left alone', { meanwhile: [31, 'timeupdate'] }, 0],
  ['is paused is left alone', { meanwhile: [30, 'pause'] }, 0],
  ['would start over is left alone', { at: 59 }, 0],
  ['costs mobile data is left alone', { isMobile: true }, 0],
  ['is live is left alone', { live: true }, 0],
])(
  'a video that plays as the network comes back, and %s',
  (_, { live, isMobile, at = 30, meanwhile }, asked) => {
    vi.useFakeTimers()
    // Shared by the whole module, hence set back to true below.
    rootVm.isWifiNetwork = !isMobile
    const { load, tell, close } = openVideo({ live })
    tell(at, 'durationchange', 'play', 'timeupdate')
    // The shell may tell of it, too.
    for (const _word of [1, 2]) window.dispatchEvent(new Event('online'))
    if (meanwhile) tell(...meanwhile)
    // Long enough for a delayed check and for a second one, which must not follow from the doubled
    // `online`.
    vi.advanceTimersByTime(60_000)
    expect(load).toHaveBeenCalledTimes(asked)
    rootVm.isWifiNetwork = true
    close()
  },
)
