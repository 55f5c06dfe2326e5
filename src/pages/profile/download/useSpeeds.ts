/*
 * Samples the progress of the running tasks once a second and publishes the difference from the
 * sample before.
 */
import { onBeforeUnmount, ref } from 'vue'
import { taskKey } from '@/commons/download/queue'
import { store } from '@/store/store'
import { isRunning } from './entries'

/** Bytes that each running transfer brought in the last second, by the key of its task. */
export function useSpeeds() {
  const speeds = ref<Record<string, number>>({})
  let before: Record<string, number> = {}

  const timer = setInterval(() => {
    const running = Object.values(store.state.download.downloadListInfo).filter(isRunning)
    const now = Object.fromEntries(running.map((task) => [taskKey(task), task.progress]))
    // When the last transfer ends, one more pass still runs to empty the speeds; after that, idle
    // seconds change nothing.
    if (!running.length && !Object.keys(before).length) return
    // From 5000 to 8000 bytes gives 3000. A task seen for the first time gives 0, and so does one
    // whose progress fell back.
    speeds.value = Object.fromEntries(
      Object.entries(now).map(([key, bytes]) => [key, Math.max(bytes - (before[key] ?? bytes), 0)]),
    )
    before = now
  }, 1000)
  onBeforeUnmount(() => clearInterval(timer))

  return speeds
}
