import { computed, onBeforeUnmount, ref } from 'vue'

/**
 * Seconds left for a question. They pass while the phone sleeps, too; what has run out runs out once,
 * however long it slept.
 */
export function useQuestionClock(ranOut: () => unknown) {
  const left = ref(0)
  let end = 0
  let timer: ReturnType<typeof setInterval> | undefined

  function stop(): void {
    clearInterval(timer)
    timer = undefined
  }

  function look(): void {
    left.value = Math.max(Math.ceil((end - Date.now()) / 1000), 0)
    if (left.value > 0 || !timer) return
    stop()
    void ranOut()
  }

  function start(seconds: number): void {
    end = Date.now() + seconds * 1000
    left.value = seconds
    goOn()
  }

  /** After a stop, for which no time is given back. What has run out stays so. */
  function goOn(): void {
    stop()
    if (left.value === 0) return
    timer = setInterval(look, 200)
    look()
  }

  onBeforeUnmount(stop)
  return { val: computed(() => left.value), start, stop, goOn }
}
