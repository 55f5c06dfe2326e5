const LONG_TITLE = 15
const PX_PER_SECOND = 50

/** Lets a long text scroll through its element, at one pace for all widths. */
export function setMarqueeAntTime(element: HTMLElement, text: string | number): void {
  element.classList.remove('marquee-scroll')
  if (String(text).length < LONG_TITLE) return
  element.classList.add('marquee-scroll')
  element.style.animationDuration = `${Math.max(6, element.offsetWidth / PX_PER_SECOND)}s`
}
