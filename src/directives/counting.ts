/*
 * Counts up to a number inside an element when it is mounted. The target is the element's own text
 * or, if that gives no number or 0, the bound value, and its size picks the pace. The timer is
 * kept by element so that unmounting can stop it; later changes of the value aren't followed.
 */
import type { ObjectDirective } from 'vue'

const TOO_MANY_TO_COUNT = 220_000

/** Step and pause of the count, by target; the first that applies holds. */
const paces = [
  { above: 5000, step: 100, pause: 20 },
  { above: 1000, step: 30, pause: 20 },
  { above: 500, step: 10, pause: 20 },
  { above: 100, step: 5, pause: 20 },
  { above: 50, step: 3, pause: 20 },
  { above: 0, step: 1, pause: 100 },
]

const timers = new WeakMap<HTMLElement, ReturnType<typeof setInterval>>()

export const incrementByAnimate: ObjectDirective<HTMLElement, number | string | undefined> = {
  mounted(element, { value }) {
    const target = Number(element.textContent) || Number(value) || 0
    if (target <= 0 || target > TOO_MANY_TO_COUNT) return show(element, target)

    // The target is above 0 here, so the last pace fits if no other does. 60 goes in steps of 3:
    // 4, 7 and on to 58, then 60 itself instead of 61.
    const { step, pause } = paces.find(({ above }) => target > above)!
    let count = 1
    const timer = setInterval(() => {
      count += step
      if (count < target) return show(element, count)
      clearInterval(timer)
      show(element, target, 'g-scaling')
    }, pause)
    timers.set(element, timer)
  },
  beforeUnmount: (element) => clearInterval(timers.get(element)),
}

function show(element: HTMLElement, count: number, className = ''): void {
  const number = document.createElement('span')
  number.textContent = String(count)
  number.className = className
  element.replaceChildren(number)
}
