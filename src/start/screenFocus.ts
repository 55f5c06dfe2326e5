import { nextTick } from 'vue'
import type { Router } from 'vue-router'
import { pause } from '../commons/keeping/pauses'
import { isBoxOpen } from '../commons/screen/layers'
import { FIELDS, memberPlace, moveFocus } from '../commons/screen/moveFocus'
import { screenKey } from '../components/view/screenKey'
import { latest } from '../store/latest'

/** On what had the focus as its screen was left. A screen that is kept brings it back. */
const MARK = 'data-left-here'

/** Fields would open the keyboard. */
const canHaveItBack = (element: Element) => element !== document.body && !element.matches(FIELDS)

const isShown = (element: HTMLElement) => element.getClientRects().length > 0

function shownWords(selector: string): HTMLElement | undefined {
  const all = document.querySelector('main')?.querySelectorAll<HTMLElement>(selector) ?? []
  return [...all].find((one) => isShown(one) && one.textContent!.trim())
}

/** In ms. Where a record brings the title, it comes late; where none comes, the screen begins at what it has. */
const TITLE_LATE = 1000
/** Until then a screen may still be built anew, once its record has come. */
const SETTLED = 3000
const GIVEN_UP = 10_000
const LOOK_AGAIN = 100

/** Gives the focus to where the screen begins, or to what led away from it. */
async function begin(before?: HTMLElement | null): Promise<void> {
  const isWanted = latest(begin)
  let given: HTMLElement | undefined
  for (let waited = 0; isWanted() && waited < GIVEN_UP; waited += LOOK_AGAIN) {
    const now = document.activeElement
    if (isBoxOpen()) waited = 0
    else if (now && now !== document.body) {
      if (now !== given || waited > SETTLED) return
    } else {
      const begins = waited < TITLE_LATE ? 'h1' : 'h1, h2, h3, [role=status]'
      given = before && isShown(before) ? before : shownWords(begins)
      if (given) moveFocus(given)
    }
    await pause(LOOK_AGAIN)
  }
}

/** A new screen gives the focus to its heading, and one that was left to the row that led away from it. */
export function followFocus(router: Router): void {
  router.afterEach(async (to, from, failure) => {
    if (failure || !from.matched.length || screenKey(to) === screenKey(from)) return
    const left = memberPlace()
    if (left && canHaveItBack(left)) left.setAttribute(MARK, '')
    await nextTick()
    const before = document.querySelector<HTMLElement>(`main [${MARK}]`)
    before?.removeAttribute(MARK)
    await begin(before)
  })
  // The heading would take the focus back from words that a mouse marks. While a box is open it only waits.
  const end = ({ pointerType }: PointerEvent) => {
    if (pointerType === 'mouse' && !isBoxOpen()) latest(begin)
  }
  document.addEventListener('pointerdown', end, true)
  // A tap on the first screen, such as the guide, may have led on before all this was there.
  if (memberPlace()) void begin()
}
