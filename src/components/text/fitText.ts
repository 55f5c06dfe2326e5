import { fitTables, roomTables } from './fitTables'
import { fitToPhone } from './phoneLooks'

/**
 * Fits to its place what a text shows, and its tables again whenever that gets wider or narrower: as long as the
 * observer isn't disconnected.
 */
export function fitText(text: HTMLElement, html: string): ResizeObserver | undefined {
  fitToPhone(text, html)
  const widths = new Map(roomTables(text).map((room) => [room, 0]))
  if (!widths.size) return undefined
  const fitAll = () => {
    const changed = [...widths.keys()].filter((room) => room.clientWidth !== widths.get(room))
    for (const room of changed) widths.set(room, room.clientWidth)
    fitTables(changed)
  }
  // Before the page is drawn, but once all of it is there: it is laid out for this.
  requestAnimationFrame(fitAll)
  // In the next frame: a table that changes its height within the observer's own turn is an error to the page.
  const observer = new ResizeObserver(() => requestAnimationFrame(fitAll))
  for (const room of widths.keys()) observer.observe(room)
  return observer
}
