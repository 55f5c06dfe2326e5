import { type Ref, computed, ref, watch } from 'vue'
import touch, { type SwipeHandler } from './touch'

interface Slides {
  /** The row of slides, or whatever shows the one slide. */
  slider: Ref<HTMLElement | null>
  /** Where swipes are felt. */
  area: Ref<HTMLElement | null>
  size: () => number
  /** Position of the shown slide, from 0. It alone says which one is shown. */
  active?: Ref<number>
  /** After a swipe to the left, which shows the next slide; also on the last one. */
  prevHandle?: (active: number) => void
  /** After a swipe to the right, which shows the slide before; also on the first one. */
  nextHandle?: (active: number) => void
  /** After either, and after `gotoSliderNext`. */
  slideEndHandle?: (active: number) => void
}

/** In px. A tap of a hand that trembles moves less, and must not turn the page. */
const SHORTEST = 30

const isMeant = ({ changedTouches }: TouchEvent, from: Touch) =>
  Math.abs(changedTouches[0]!.pageX - from.pageX) >= SHORTEST

/** Turns questions or pages by swipes and on request. */
export function useSlides(slides: Slides) {
  const { slider, area, size, active = ref(0), prevHandle, nextHandle, slideEndHandle } = slides

  function step(by: 1 | -1, handle?: (active: number) => void) {
    active.value = Math.max(Math.min(active.value + by, size() - 1), 0)
    handle?.(active.value)
    slideEndHandle?.(active.value)
  }

  watch(area, (element, _, onCleanup) => {
    if (!element) return
    const forward: SwipeHandler = (...swipe) => isMeant(...swipe) && step(1, prevHandle)
    const back: SwipeHandler = (...swipe) => isMeant(...swipe) && step(-1, nextHandle)
    onCleanup(touch.init(element, true, forward, back))
  })

  /** Jumps to the slide whose `data-id` is `id`, and to its top. */
  function gotoSliderItem({ id }: { id: string | number }) {
    const all = [...(slider.value?.children ?? [])] as HTMLElement[]
    const place = all.findIndex(({ dataset }) => dataset.id === String(id))
    if (place < 0) return
    active.value = place
    all[place]!.scrollTop = 0
  }

  return {
    active,
    /** For a row of slides that are each as wide as the row itself. */
    transform: computed(() => `translateX(${-100 * active.value}%)`),
    gotoSliderItem,
    gotoSliderNext: () => step(1),
  }
}
