import { type Ref, ref, watch } from 'vue'
import { whenIdle } from '@/start/whenIdle'
import { store } from '@/store/store'

/** True once the home page is there and the phone has drawn it: the time for everything else. */
export function useQuiet(): Readonly<Ref<boolean>> {
  const isQuiet = ref(false)
  watch(
    () => store.state.home.homeLoadEnd,
    (isShown) => {
      if (isShown) whenIdle(() => (isQuiet.value = true), 2000)
    },
    { immediate: true },
  )
  return isQuiet
}
