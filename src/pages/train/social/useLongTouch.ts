import { onBeforeUnmount } from 'vue'

const LONG = 600

/** Listeners for an element on which a finger that rests does something. */
export function useLongTouch(act: () => unknown) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const gotouchend = () => clearTimeout(timer)
  const gotouchstart = () => {
    gotouchend()
    timer = setTimeout(act, LONG)
  }
  onBeforeUnmount(gotouchend)
  return {
    touchstart: gotouchstart,
    touchmove: gotouchend,
    touchend: gotouchend,
    touchcancel: gotouchend,
  }
}
