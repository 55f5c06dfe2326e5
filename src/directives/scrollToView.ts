/*
 * Scrolls a focused field into view every 300 ms until it is settled, loses the focus or is
 * unmounted. All fields share one timer, so the field that gets the focus takes it over from the
 * one before.
 */
import type { ObjectDirective } from 'vue'

interface Scroller {
  scrollToElement(element: HTMLElement): void
}

let field: HTMLElement | undefined
let timer: ReturnType<typeof setInterval> | undefined

/** Keeps a field in sight while the soft keyboard moves the page under it. */
export const scrollToView: ObjectDirective<HTMLElement> = {
  mounted(element, { instance }) {
    element.addEventListener('focusin', () => {
      stop()
      field = element
      timer = setInterval(() => {
        // A component with a scroller under the ref `scroll` has that do the moving; elsewhere the
        // browser does it.
        const scroller = instance?.$refs.scroll as Partial<Scroller> | undefined
        if (scroller?.scrollToElement) scroller.scrollToElement(element)
        else element.scrollIntoView({ block: 'end' })
        // Checked after the scroll, so a field already in view is scrolled once too.
        if (isSettled(element)) stop()
      }, 300)
    })
    element.addEventListener('focusout', () => stopFor(element))
  },
  beforeUnmount: stopFor,
}

function stopFor(element: HTMLElement): void {
  // Another field's unmounting must not stop the timer of the one in focus.
  if (field === element) stop()
}

function stop(): void {
  clearInterval(timer)
  field = undefined
}

/** In full sight, or too large ever to be. */
function isSettled(element: HTMLElement): boolean {
  const { width, height, bottom, right } = element.getBoundingClientRect()
  const { clientWidth, clientHeight } = document.documentElement
  const windowWidth = window.innerWidth || clientWidth
  const windowHeight = window.innerHeight || clientHeight
  if (width > windowWidth || height > windowHeight) return true
  // A box without size isn't shown yet, so it doesn't count as seen.
  return width > 0 && height > 0 && bottom <= windowHeight && right <= windowWidth
}
