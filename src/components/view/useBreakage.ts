import { type Ref, nextTick, onErrorCaptured, ref } from 'vue'

/** How Vue names set-up, drawing and redrawing, by words or in production by numbers. */
const DRAWING = /setup function|render function|component update|runtime-(0|1|15)$/

/** True once a record has broken what is drawn in `place`, so that nothing is left there to see. */
export function useBreakage(place: Readonly<Ref<HTMLElement | null>>): Ref<boolean> {
  const isBroken = ref(false)
  onErrorCaptured((error, _instance, info) => {
    if (!DRAWING.test(info)) return true
    console.error(error)
    void nextTick(() => {
      const shown = place.value
      isBroken.value = !shown?.textContent?.trim() && !shown?.querySelector('img, video, canvas')
    })
    return false
  })
  return isBroken
}
