import { type Ref, onActivated, onBeforeUnmount, onDeactivated, onMounted } from 'vue'
import { useRouter } from 'vue-router'
import { wayHere } from '@/commons/screen/visits'
import { onVisit } from '../view/onReturn'
import type { ScrollPosition } from './scroller'

const positions = new Map<string, ScrollPosition>()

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
  let growth: ResizeObserver | undefined

  /** An element that isn't shown knows its position no more. */
  function remember() {
    const one = area.value
    if (one?.clientHeight) last = { x: one.scrollLeft, y: one.scrollTop }
  }
  const restore = ({ x, y }: ScrollPosition) => area.value?.scrollTo(x, y)

  /** The rows arrive after the screen: as soon as they reach that far, or the member scrolls. */
  function restoreLater(wanted: ScrollPosition) {
    growth = new ResizeObserver(() => {
      restore(wanted)
      if (area.value && area.value.scrollTop >= wanted.y - 1) forget()
    })
    growth.observe(content.value!)
    area.value?.addEventListener('pointerdown', forget, { once: true })
    area.value?.addEventListener('wheel', forget, { once: true, passive: true })
  }
  const forget = () => growth?.disconnect()

  onMounted(() => {
    const left = positions.get(home + name)
    positions.delete(home + name)
    if (flags.readScrollTop && wayHere(Infinity) === 'back' && left) restoreLater(left)
  })
  onVisit((way) => {
    // What was kept comes back before its screen hears how it was reached.
    if (way === 'anew') restore((last = { x: 0, y: 0 }))
  })
  onActivated(() => restore(last))
  onDeactivated(forget)
  onBeforeUnmount(() => {
    forget()
    remember()
    if (flags.saveScrollTop && place() !== home) positions.set(home + name, last)
  })

  /** To be called at each scroll of a screen that is kept alive. */
  return { remember }
}
