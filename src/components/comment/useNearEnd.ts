import { type Ref, onBeforeUnmount, onMounted } from 'vue'

/** Calls `reach` when the member scrolls, whatever it is that scrolls, to within `distance` px of an element's end. */
export function useNearEnd(
  element: Readonly<Ref<HTMLElement | null>>,
  distance: number,
  reach: () => void,
) {
  let before = Infinity

  const onScroll = ({ target }: Event) => {
    const list = element.value
    if (!list?.offsetHeight || !(target as Node).contains(list)) return
    const area = target === document ? document.documentElement : (target as Element)
    const shown = Math.min(area.getBoundingClientRect().top + area.clientHeight, innerHeight)
    const left = list.getBoundingClientRect().bottom - shown
    if (left < before && left <= distance) reach()
    before = left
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
