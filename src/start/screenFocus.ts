import { nextTick } from 'vue'
import type { Router } from 'vue-router'
import { topLayer } from '../commons/screen/layers'
import { moveFocus } from '../commons/screen/moveFocus'
import { screenKey } from '../components/view/screenKey'

/** On what had the focus as its screen was left. A screen that is kept brings it back. */
const MARK = 'data-left-here'

/** Fields would open the keyboard. */
const canHaveItBack = (element: Element) =>
  element !== document.body && !element.matches('input, textarea, select, [contenteditable]')

const isShown = (element: HTMLElement) => element.getClientRects().length > 0

/** A new screen gives the focus to its heading, and one that was left to the row that led away from it. */
export function followFocus(router: Router): void {
  router.afterEach(async (to, from, failure) => {
    if (failure || !from.matched.length || screenKey(to) === screenKey(from)) return
    const left = document.activeElement
    if (left && canHaveItBack(left)) left.setAttribute(MARK, '')
    await nextTick()
    const now = document.activeElement
    if ((now && now !== document.body) || topLayer()) return
    const screen = document.querySelector('main')
    const before = screen?.querySelector<HTMLElement>(`[${MARK}]`)
    before?.removeAttribute(MARK)
    const headings = [...(screen?.querySelectorAll<HTMLElement>('h1') ?? [])]
    const next = [before, ...headings].find((element) => element && isShown(element))
    if (next) moveFocus(next)
  })
}
