import { ref, shallowRef } from 'vue'
import { latest } from '@/store/latest'
import type { LoadStatus } from '@/commons/screen/loadStatus'

/** What a panel loads for itself; only the latest question counts. `status` is empty once it is there. */
export function useAnswer<T, Question extends unknown[]>(
  ask: (...question: Question) => Promise<T>,
) {
  const answer = shallowRef<T>()
  const status = ref<LoadStatus>()

  async function load(...question: Question): Promise<void> {
    const isWanted = latest(answer)
    answer.value = undefined
    status.value = 'loadingGif'
    try {
      const found = await ask(...question)
      if (!isWanted()) return
      answer.value = found
      status.value = undefined
    } catch {
      if (isWanted()) status.value = 'loadError'
    }
  }

  return { answer, status, load }
}
