/*
 * Runs a store action whose own result is ignored: the list is read from the state afterwards, and
 * is empty until then.
 */
import { computed } from 'vue'
import { useAnswer } from '@/components/filter/useAnswer'
import { store } from '@/store/store'

/** The organisations that the member belongs to. */
export function useCompanies() {
  const { answer, status, load } = useAnswer(async () => {
    await store.dispatch('getMemberName')
    return store.state.study.course.companyNameList
  })
  void load()
  return { companies: computed(() => answer.value ?? []), status, load }
}
