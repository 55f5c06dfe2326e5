import { type Ref, ref, watch } from 'vue'
import { picturesArrive } from '@/commons/network/freeLine'
import { whenIdle } from '@/start/whenIdle'

/** True once the page is there with its pictures, and the phone has drawn it: the time for everything else. */
export function useQuiet(isShown: () => boolean): Readonly<Ref<boolean>> {
  const isQuiet = ref(false)
  const rest = () => whenIdle(() => (isQuiet.value = true), 2000)
  watch(
    isShown,
    () => {
      if (isShown()) void picturesArrive().then(rest)
    },
    { immediate: true },
  )
  return isQuiet
}
