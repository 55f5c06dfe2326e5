/*
 * Counts seconds while the page is visible and reports them to `ticked`. `start` sets the time to
 * go on from and listens for visibility; this runs or stops the timer, and unmounting ends both.
 */
import { computed, onBeforeUnmount, ref } from 'vue'
import { studyClock } from '@/components/media/studyClock'

const twoDigits = (number: number) => String(number).padStart(2, '0')

/** The time that a member spends on a paper, without that while the page is hidden. */
export function usePracticeClock(ticked: (seconds: number) => void) {
  const watch = studyClock()
  const seconds = ref(0)
  let timer: ReturnType<typeof setInterval> | undefined

  function tick() {
    // Read from the stopwatch instead of adding one, so late ticks lose no time.
    seconds.value = Math.floor(watch.elapsed() / 1000)
    ticked(seconds.value)
  }
  function stop() {
    clearInterval(timer)
    timer = undefined
    watch.pause()
  }
  function run() {
    watch.start()
    // Keeps a running timer, so a repeated call doesn't add a second one.
    timer ??= setInterval(tick, 1000)
  }
  const onVisibility = () => {
    if (document.visibilityState === 'visible') return run()
    stop()
    tick()
  }

  onBeforeUnmount(() => {
    stop()
    document.removeEventListener('visibilitychange', onVisibility)
  })

  return {
    seconds,
    duration: computed(() => {
      // Minutes go on past the hour: 3665 seconds give 61:05.
      const [minutes, rest] = [Math.floor(seconds.value / 60), seconds.value % 60]
      return `${twoDigits(minutes)}:${twoDigits(rest)}`
    }),
    start(from = 0) {
      watch.reset(from * 1000)
      seconds.value = from
      document.addEventListener('visibilitychange', onVisibility)
      onVisibility()
    },
  }
}
