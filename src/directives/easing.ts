/*
 * Moves an element's width or left position from 0% to the bound percentage when it is mounted,
 * with a class that is there only until the transition ends.
 */
import type { ObjectDirective } from 'vue'

type Percentage = ObjectDirective<HTMLElement, number | string | undefined>

export const widthByAnimate: Percentage = {
  mounted: (element, { value }) => ease(element, 'width', value ?? 0),
}

export const leftByAnimate: Percentage = {
  mounted(element, { value }) {
    // 0, no value and text that is no number leave the element as it is.
    if (Number(value)) ease(element, 'left', value!)
  },
}

function ease(element: HTMLElement, property: 'width' | 'left', percentage: number | string) {
  const className = `directives-to-${property}`
  element.style[property] = '0%'
  // A transition needs a laid-out state to start from.
  void element.offsetWidth
  element.classList.remove(className)
  element.classList.add(className)
  element.style[property] = `${percentage}%`
  element.addEventListener('transitionend', (event) => {
    // `transitionend` bubbles, so one from a child must not take the class away.
    if (event.target === element) element.classList.remove(className)
  })
}
