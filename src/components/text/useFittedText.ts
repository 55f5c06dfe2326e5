import { type Ref, onBeforeUnmount, onMounted, watch } from 'vue'
import { fitTables, roomTables } from './fitTables'
import { fitToPhone } from './phoneLooks'

/** Fits to its place what a text shows, and its tables again whenever that gets wider or narrower. */
export function useFittedText(text: Readonly<Ref<HTMLElement | null>>, html: () => string): void {
  let observer: ResizeObserver | undefined

  function fit() {
    observer?.disconnect()
    if (!text.value || !html()) return
    fitToPhone(text.value, html())
    const widths = new Map(roomTables(text.value).map((room) => [room, 0]))
    if (!widths.size) return
    const fitAll = () => {
      const changed = [...widths.keys()].filter((room) => room.clientWidth !== widths.get(room))
      for (const room of changed) widths.set(room, room.clientWidth)
      fitTables(changed)
    }
    fitAll()
    // In the next frame: a table that changes its height within the observer's own turn is an error to the page.
    observer = new ResizeObserver(() => requestAnimationFrame(fitAll))
    for (const room of widths.keys()) observer.observe(room)
  }

  onMounted(fit)
  watch(html, fit, { flush: 'post' })
  onBeforeUnmount(() => observer?.disconnect())
}
