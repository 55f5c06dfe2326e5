/*
 * Mounts the reporter in a bare app and checks what it hands its host, and in which order. Time is
 * faked: the tests advance it, or move `performance.now` alone where the clock and the timers have
 * to disagree. Each test closes its player at the end, because the reporter listens on `document`
 * and `window` and would otherwise answer the events of later tests.
 */
import { createApp, nextTick, ref } from 'vue'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { type PlayReport, REPORT_INTERVAL, usePlayReports } from './usePlayReports'

/**
 * Vitest lifts `vi.mock` above the imports, so the spy its factory uses has to be lifted too.
 */
const awake = vi.hoisted(() => vi.fn<(on: boolean) => void>())
vi.mock('@/commons/device/instanceManager', () => ({ controlDeviceAwake: awake }))

function open() {
  const src = ref('one.mp4')
  // Commits and resumes share one list, so that their order can be checked as well.
  const told: (PlayReport | 'resume')[] = []
  let player!: ReturnType<typeof usePlayReports>
  const app = createApp({
    setup() {
      player = usePlayReports({
        src: () => src.value,
        commit: (report) => told.push(report),
        resume: () => told.push('resume'),
      })
      return () => null
    },
  })
  app.mount(document.createElement('div'))
  // Playing begins here, so `told[0]` is a 'resume' in every test.
  player.started()
  return { src, told, player, close: () => app.unmount() }
}

const studied = (told: (PlayReport | 'resume')[]) =>
  told.reduce((sum, one) => sum + (one === 'resume' ? 0 : one.studyTime), 0)

describe('reports of a player', () => {
  beforeEach(() => {
    vi.useFakeTimers()
    // Vitest runs a function returned from `beforeEach` after the test.
    return () => void vi.useRealTimers()
  })

  test('a killed app loses one interval at most, and the host’s clock goes on in between', () => {
    const { told, player, close } = open()
    vi.advanceTimersByTime(REPORT_INTERVAL - 1)
    player.moved({ currentTime: 40, duration: 60 })
    vi.advanceTimersByTime(1)
    expect(told).toEqual([
      'resume',
      { src: 'one.mp4', currentTime: 40, duration: 60, studyTime: 5, isPlaying: true },
      'resume',
    ])
    close()
  })

  test('going out of sight reports at once, and once for all events that tell of it', () => {
    const { told, player, close } = open()
    // Four whole seconds are reported. The 200 ms left over are no news, so the two later events
    // add nothing.
    vi.advanceTimersByTime(4200)
    vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
    document.dispatchEvent(new Event('visibilitychange'))
    document.dispatchEvent(new Event('pause'))
    window.dispatchEvent(new Event('pagehide'))
    expect(told).toEqual(['resume', expect.objectContaining({ studyTime: 4 }), 'resume'])

    // A new place is news enough for a report, even with no whole second played.
    player.moved({ currentTime: 40, duration: 60 })
    window.dispatchEvent(new Event('pagehide'))
    expect(told[3]).toMatchObject({ currentTime: 40, studyTime: 0 })
    close()
  })

  test('no time is counted twice, none that was spent waiting, and fractions add up', () => {
    const { told, player, close } = open()
    // 1600, 1000 and 400 ms were played, which makes 3 s. Neither the minute stopped nor the 5 s
    // of waiting counts.
    vi.advanceTimersByTime(1600)
    player.stopped()
    vi.advanceTimersByTime(60_000)
    player.started()
    vi.advanceTimersByTime(1000)
    player.waiting()
    vi.advanceTimersByTime(5000)
    player.started()
    vi.advanceTimersByTime(400)
    close()
    expect(studied(told)).toBe(3)
  })

  test('the screen stays on only while it plays', () => {
    awake.mockClear()
    const { player, close } = open()
    // Waiting leaves the screen on, so it adds no call to the list.
    player.waiting()
    player.stopped()
    player.started()
    close()
    expect(awake.mock.calls.flat()).toEqual([true, false, true, false])
  })

  test('a minute that was played to its end is one', () => {
    const { told, player, close } = open()
    // Eleven reports in between take 55 s. The last 4.96 s must count as 5, since the medium has
    // reached its end.
    vi.advanceTimersByTime(59_960)
    player.moved({ currentTime: 60, duration: 60 })
    player.stopped()
    expect(studied(told)).toBe(60)
    close()
  })

  test('a page that stood still in sight has not seen the end of its video', () => {
    const { told, player, close } = open()
    player.moved({ currentTime: 1, duration: 60 })
    const now = performance.now()
    // Only the clock leaps; no interval fires. A place that leaps along with it must not turn the
    // 59 s into study.
    vi.spyOn(performance, 'now').mockReturnValue(now + 59_000)
    player.moved({ currentTime: 60, duration: 60 })
    player.stopped()
    expect((told.at(-1) as PlayReport).studyTime).toBeLessThanOrEqual(6)
    close()
  })

  test('a night with the lid closed is no study; a player that goes on unheard is', () => {
    const { told, player, close } = open()
    player.moved({ currentTime: 1, duration: 9000 })
    vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
    document.dispatchEvent(new Event('visibilitychange'))
    const now = performance.now()
    // Half an hour passes but the medium moves by one second, so the time doesn't count. Later,
    // clock and medium both advance by 600 s, and all of it does.
    const clock = vi.spyOn(performance, 'now').mockReturnValue(now + 1_800_000)
    player.moved({ currentTime: 2, duration: 9000 })
    player.stopped()
    expect((told.at(-1) as PlayReport).studyTime).toBeLessThan(5)
    player.started()
    clock.mockReturnValue(now + 2_400_000)
    player.moved({ currentTime: 602, duration: 9000 })
    player.stopped()
    expect((told.at(-1) as PlayReport).studyTime).toBeGreaterThanOrEqual(600)
    close()
  })

  test('the place in one file is never reported for the next', async () => {
    const { src, told, player, close } = open()
    player.moved({ currentTime: 40, duration: 60 })
    src.value = 'two.mp4'
    // The watcher of `src` runs only now: it stops the old file under its own address, then sets
    // the place back to 0.
    await nextTick()
    expect(told.at(-1)).toMatchObject({ src: 'one.mp4', currentTime: 40, isPlaying: false })
    player.started()
    player.stopped()
    expect(told.at(-1)).toMatchObject({ src: 'two.mp4', currentTime: 0 })
    close()
  })
})
