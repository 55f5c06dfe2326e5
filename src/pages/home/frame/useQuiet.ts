import { type Ref, ref, watch } from 'vue'
import { whenIdle } from '@/start/whenIdle'

/** True once the page is there and the phone has drawn it: the time for everything else. */
export function useQuiet(isShown: () => boolean): Readonly<Ref<boolean>> {
  const isQuiet = ref(false)
  watch(
    isShown,
    () => {
      if (isShown()) whenIdle(() => (isQuiet.value = true), 2000)
    },
    { immediate: true },
  )
  return isQuiet
}
