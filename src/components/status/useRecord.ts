import { ref, shallowRef, watch } from 'vue'
import { type LoadStatus, refusalText, statusAfter } from '@/commons/screen/loadStatus'
import { failureText, toastFailure } from '@/commons/screen/feedback'
import { latest } from '@/store/latest'
import { renewing } from '../form/overtaking'
import { keepFresh } from '../view/keepFresh'
import { askForMissing } from './useAside'

interface Options {
  /** Which record it is, where that may change: another one's is never shown. Undefined as long as none is wanted. */
  of?: () => unknown
}

/** The one record that a screen is about, and what stands for it until it is there. */
export function useRecord<T extends object>(ask: () => Promise<T>, { of }: Options = {}) {
  const record = shallowRef<T>()
  const status = ref<LoadStatus>('loadingDetail')
  /** Why there is nothing to see, where the server says more than that. */
  const reason = ref('')

  /** Loads it anew. What is shown stays until then, and also when that fails. */
  async function load(): Promise<void> {
    if (of && of() === undefined) return
    askForMissing()
    const isWanted = latest(record)
    if (!record.value) status.value = 'loadingDetail'
    reason.value = ''
    try {
      const found = await renewing(ask(), () => record.value && isWanted() && load())
      if (isWanted()) record.value = found
    } catch (failure) {
      if (!isWanted()) return
      status.value = statusAfter(failure)
      const saysWhy = !record.value && (status.value === 'gone' || refusalText(status.value))
      if (saysWhy) reason.value = await failureText(failure)
      else void toastFailure(failure)
    }
  }
  void load()
  if (of) {
    watch(of, () => {
      record.value = undefined
      status.value = 'loadingDetail'
      void load()
    })
  }
  // One that is on its way needn't be asked for twice.
  keepFresh(record, () => (record.value || status.value !== 'loadingDetail') && load())

  return { record, status, reason, load }
}
