import { type Ref, onBeforeUnmount, onMounted } from 'vue'

/** Calls `reach` when the member scrolls, whatever it is that scrolls, to within `distance` px of an element's end. */
export function useNearEnd(
  element: Readonly<Ref<HTMLElement | null>>,
  distance: number,
  reach: () => void,
) {
  const positions = new WeakMap<Element, number>()

  const onScroll = ({ target }: Event) => {
    const list = element.value
    const area = target === document ? document.documentElement : (target as Element)
    if (!list?.offsetHeight || !area.contains(list)) return
    const isDownwards = area.scrollTop > (positions.get(area) ?? 0)
    positions.set(area, area.scrollTop)
    const fold = Math.min(area.getBoundingClientRect().top + area.clientHeight, innerHeight)
    if (isDownwards && list.getBoundingClientRect().bottom - fold <= distance) reach()
  }

  onMounted(() => document.addEventListener('scroll', onScroll, { capture: true, passive: true }))
  onBeforeUnmount(() => document.removeEventListener('scroll', onScroll, { capture: true }))
}

/** Whether anything around the element can be scrolled down. */
export function canScroll(element: Element): boolean {
  for (let area = element.parentElement; area; area = area.parentElement) {
    const isRoot = area === document.documentElement
    if (area.scrollHeight <= area.clientHeight + 1) continue
    if (isRoot || /auto|scroll/.test(getComputedStyle(area).overflowY)) return true
  }
  return false
}
