import { type Ref, ref, watch } from 'vue'
import { store } from '@/store/store'

const whenIdle = (work: () => void) =>
  'requestIdleCallback' in window
    ? requestIdleCallback(work, { timeout: 2000 })
    : setTimeout(work, 500)

/** True once the home page is there and the phone has drawn it: the time for everything else. */
export function useQuiet(): Readonly<Ref<boolean>> {
  const isQuiet = ref(false)
  watch(
    () => store.state.home.homeLoadEnd,
    (isShown) => {
      if (isShown) whenIdle(() => (isQuiet.value = true))
    },
    { immediate: true },
  )
  return isQuiet
}
