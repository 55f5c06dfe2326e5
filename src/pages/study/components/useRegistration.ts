import { useAside } from '@/components/status/useAside'
import { store } from '@/store/store'

/** Registers the study of the open course once more, as long as nobody knows whether it is. */
export function useRegistration(): void {
  const { study } = store.state
  useAside(() => store.dispatch('registerStudy', study.unregisteredStudy!), {
    of: () => study.unregisteredStudy,
  })
}
