import { type Ref, onActivated, onBeforeUnmount, onDeactivated, onMounted } from 'vue'
import { useRouter } from 'vue-router'
import { wayHere } from '@/commons/screen/visits'
import { onVisit } from '../view/onReturn'
import type { ScrollPosition } from './scroller'

const positions = new Map<string, ScrollPosition>()
/** From then on the place is the member's own again: tabs and buttons beside a list bring other rows into it. */
const TOUCHES = ['pointerdown', 'wheel', 'keydown']

/**
 * Brings a list back to where it was left: while its screen is kept alive and isn't opened anew, and with the two
 * flags also when the screen had to be built anew for a step back in the history. Several of one screen have names.
 */
export function useScrollMemory(
  area: Readonly<Ref<HTMLElement | null>>,
  content: Readonly<Ref<HTMLElement | null>>,
  flags: { saveScrollTop?: boolean | undefined; readScrollTop?: boolean | undefined },
  name = '',
) {
  const router = useRouter()
  const place = () => router.currentRoute.value.fullPath
  const home = place()
  let last: ScrollPosition = { x: 0, y: 0 }
  let forget = () => {}

  /** An element that isn't shown knows its position no more. */
  function remember() {
    const one = area.value
    if (one?.clientHeight) last = { x: one.scrollLeft, y: one.scrollTop }
  }
  const restore = ({ x, y }: ScrollPosition) => area.value?.scrollTo(x, y)

  /** The rows arrive after the screen, and what comes above them later would push them on. */
  function restoreLater(wanted: ScrollPosition) {
    const growth = new ResizeObserver(() => restore(wanted))
    growth.observe(content.value!)
    const touch = ({ target }: Event) => {
      const one = area.value!
      // The second half of a double tap on Back comes before the rows.
      if (one.scrollTop >= wanted.y - 1 || one.contains(target as Node)) forget()
    }
    for (const kind of TOUCHES)
      document.addEventListener(kind, touch, { capture: true, passive: true })
    forget = () => {
      growth.disconnect()
      for (const kind of TOUCHES) document.removeEventListener(kind, touch, { capture: true })
    }
  }

  onMounted(() => {
    const left = positions.get(home + name)
    positions.delete(home + name)
    if (flags.readScrollTop && wayHere(Infinity) === 'back' && left) restoreLater(left)
  })
  onVisit((way) => {
    // What was kept comes back before its screen hears how it was reached.
    if (way === 'anew') restore((last = { x: 0, y: 0 }))
  })
  onActivated(() => {
    restore(last)
    // `start/steady.ts` holds it there, as after a touch.
    area.value?.dispatchEvent(new Event('restored'))
  })
  onDeactivated(() => forget())
  onBeforeUnmount(() => {
    forget()
    remember()
    if (flags.saveScrollTop && place() !== home) positions.set(home + name, last)
  })

  /** To be called at each scroll of a screen that is kept alive. */
  return { remember }
}
