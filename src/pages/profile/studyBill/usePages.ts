import { type ShallowRef, onBeforeUnmount, ref } from 'vue'

const STILL = 150

/** Which page of the bill is in sight. Each enters anew when the member comes to it again. */
export function usePages(area: Readonly<ShallowRef<HTMLElement | null>>) {
  const pageNum = ref(0)
  /** A page that is only being left has to stay as it is. */
  const entered = ref(new Set([0]))
  let settling: ReturnType<typeof setTimeout> | undefined

  function onScroll(): void {
    const { scrollTop, clientHeight } = area.value!
    // Put aside, it has no height.
    if (!clientHeight) return
    pageNum.value = Math.round(scrollTop / clientHeight)
    entered.value.add(pageNum.value)
    clearTimeout(settling)
    settling = setTimeout(() => (entered.value = new Set([pageNum.value])), STILL)
  }
  onBeforeUnmount(() => clearTimeout(settling))

  const turnTo = (page = pageNum.value + 1): void =>
    area.value?.scrollTo({ top: page * area.value.clientHeight, behavior: 'smooth' })

  return { pageNum, entered, onScroll, turnTo }
}
