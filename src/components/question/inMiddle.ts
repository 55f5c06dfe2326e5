const topOf = (element: Element) => element.getBoundingClientRect().top

/** Scrolls an area until one of its parts stands in the middle. Nothing around the area moves. */
export function bringToMiddle(area: Element, part: Element): void {
  const room = area.clientHeight - part.clientHeight
  area.scrollTop += topOf(part) - topOf(area) - room / 2
}
