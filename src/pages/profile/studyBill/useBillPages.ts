import { type ShallowRef, onBeforeUnmount, ref } from 'vue'

const STILL = 150

/** Which page of the bill is in sight. Each enters anew when the member comes to it again. */
export function useBillPages(area: Readonly<ShallowRef<HTMLElement | null>>) {
  const pageNum = ref(0)
  /** A page that is only being left has to stay as it is. */
  const entered = ref(new Set([0]))
  let settling: ReturnType<typeof setTimeout> | undefined

  /** On the phone's side, some are higher than the screen. */
  const pages = () => [...(area.value?.children ?? [])] as HTMLElement[]

  function onScroll(): void {
    const { scrollTop, clientHeight } = area.value!
    // Put aside, it has no height.
    if (!clientHeight) return
    const middle = scrollTop + clientHeight / 2
    pageNum.value = pages().findLastIndex(({ offsetTop }) => offsetTop <= middle)
    entered.value.add(pageNum.value)
    clearTimeout(settling)
    settling = setTimeout(() => (entered.value = new Set([pageNum.value])), STILL)
  }
  const showPage = (page: number, behavior: ScrollBehavior) =>
    area.value?.scrollTo({ top: pages()[page]?.offsetTop ?? 0, behavior })
  const turnTo = (page = pageNum.value + 1): void => showPage(page, 'smooth')

  /** A phone that is turned shows the same page. */
  const keepPage = () => showPage(pageNum.value, 'instant')
  window.addEventListener('resize', keepPage)
  onBeforeUnmount(() => {
    window.removeEventListener('resize', keepPage)
    clearTimeout(settling)
  })

  return { pageNum, entered, onScroll, turnTo }
}
