import { ref, shallowRef } from 'vue'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { toastFailure } from '@/commons/screen/feedback'
import { latest } from '@/store/latest'

/** The one record that a screen is about, and what stands for it until it is there. */
export function useRecord<T extends object>(ask: () => Promise<T>) {
  const record = shallowRef<T>()
  const status = ref<LoadStatus>('loadingDetail')

  /** Loads it anew. What is shown stays until then, and also when that fails. */
  async function load(): Promise<void> {
    const isWanted = latest(record)
    if (!record.value) status.value = 'loadingDetail'
    try {
      const found = await ask()
      if (isWanted()) record.value = found
    } catch (failure) {
      if (!isWanted()) return
      status.value = statusAfter(failure)
      void toastFailure(failure)
    }
  }
  void load()

  return { record, status, load }
}
