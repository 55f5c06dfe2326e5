export interface ScrollPosition {
  /** Distances scrolled, in px. */
  x: number
  y: number
}

/** What a screen holds of a scroller, by its `get-scroll` function or by reference. */
export interface Scroller {
  readonly position: ScrollPosition
  scrollTo(position: Partial<ScrollPosition>, isSmooth?: boolean): void
  scrollToElement(element: Element, isSmooth?: boolean): void
  /** Looks at the content anew; native scrolling follows its size by itself. */
  refresh(): void
}

export function scrollerOf(area: () => HTMLElement | null | undefined): Scroller {
  return {
    get position() {
      const { scrollLeft: x = 0, scrollTop: y = 0 } = area() ?? {}
      return { x, y }
    },
    scrollTo: ({ x, y }, isSmooth = false) =>
      area()?.scrollTo({
        ...(x !== undefined && { left: x }),
        ...(y !== undefined && { top: y }),
        behavior: isSmooth ? 'smooth' : 'auto',
      }),
    scrollToElement(element, isSmooth = false) {
      const box = area()?.getBoundingClientRect()
      if (!box) return
      const { left, top } = element.getBoundingClientRect()
      const { x, y } = this.position
      this.scrollTo({ x: x + left - box.left, y: y + top - box.top }, isSmooth)
    },
    refresh() {},
  }
}
