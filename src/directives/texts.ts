import type { ObjectDirective } from 'vue'

/** Minutes as hours and minutes: 135 reads 2h15min. */
export const hourMin: ObjectDirective<HTMLElement> = {
  mounted(element) {
    const minutes = Number(element.textContent)
    if (Number.isNaN(minutes)) return
    element.textContent =
      minutes < 60
        ? `0h${minutes}min`
        : `${Math.floor(minutes / 60)}h${Math.floor(minutes % 60)}min`
  },
}

/** Leaves the plain words of an element's markup. */
export const simpleText: ObjectDirective<HTMLElement> = {
  mounted(element) {
    if (element.firstElementChild) element.textContent = String(element.textContent)
  },
}
