import { type Ref, onActivated, onBeforeUnmount, onDeactivated, onMounted, ref } from 'vue'

/** The time, second by second, while the screen is in sight: what depends on it comes and goes by itself. */
export function useNow(): Readonly<Ref<number>> {
  const now = ref(Date.now())
  let ticker: ReturnType<typeof setInterval> | undefined
  const stop = () => clearInterval(ticker)
  function start(): void {
    stop()
    now.value = Date.now()
    ticker = setInterval(() => (now.value = Date.now()), 1000)
  }
  onMounted(start)
  onActivated(start)
  onDeactivated(stop)
  onBeforeUnmount(stop)
  return now
}
