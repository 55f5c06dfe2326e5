/*
 * Reads the guard rule once at set-up; under method "2" the text crosses for 6 seconds in every
 * minute, first after 60 seconds.
 */
import { onBeforeUnmount, ref } from 'vue'
import { guardRule } from '../watermark/rule'

const BETWEEN = 60_000
const CROSSING = 6_000

/** The organisation's text over a video, in the way that its rule names. */
export function useRunningText() {
  const rule = guardRule()
  const screenText = rule?.watermarkText ?? ''
  const barrage = ref(false)

  // Interval first, then the latest timeout; `clearTimeout` ends both, as browsers number them
  // from one list.
  const timers = [0, 0]
  const send = () => {
    barrage.value = true
    timers[1] = window.setTimeout(() => (barrage.value = false), CROSSING)
  }
  if (rule?.vedioMethod === '2') timers[0] = window.setInterval(send, BETWEEN)
  onBeforeUnmount(() => timers.forEach((timer) => window.clearTimeout(timer)))

  const isDue = Boolean(rule?.vedioMethod)
  return { isDue, marquee: rule?.vedioMethod === '1', barrage, screenText }
}
