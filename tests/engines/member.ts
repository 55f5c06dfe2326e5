import { expect } from '@playwright/test'
import type { Engine } from './engine'

const FIELD = 'input, textarea, [contenteditable]'

/** A member in front of an engine: finds things by what can be read, and waits until they hold still. */
export function memberAt(engine: Engine) {
  const reads = (text: string, timeout?: number) => {
    const isShown = () => engine.run((wanted) => document.body.innerText.includes(wanted), text)
    // A page that is just being renewed answers nothing.
    return expect.poll(() => isShown().catch(() => false), { message: text, timeout }).toBe(true)
  }

  async function press(name: string, kind = '*'): Promise<void> {
    let place: number[] | null | undefined
    const holdsStill = async () => {
      const before = String(place)
      place = await engine.run(placeOf, name, kind)
      return Boolean(place) && String(place) === before
    }
    await expect.poll(holdsStill, name).toBe(true)
    await engine.tap(place![0]!, place![1]!)
  }

  async function write(name: string, text: string): Promise<void> {
    await press(name, FIELD)
    await expect.poll(() => engine.run(isWritable, FIELD), name).toBe(true)
    await engine.type(text)
  }

  const goTo = (route: string) => engine.run((hash) => void (location.hash = hash), route)

  return { goTo, reads, press, write }
}

/** Runs in the page: whether a field has the focus, and doesn't look switched off. */
function isWritable(fields: string): boolean {
  const field = document.activeElement
  let shown = field
  while (shown && getComputedStyle(shown).opacity === '1') shown = shown.parentElement
  return Boolean(field?.matches(fields)) && !shown
}

/** Runs in the page: the middle of what has this name, once nothing lies over it. */
function placeOf(name: string, kind: string): number[] | undefined {
  const isNamed = (one: Element) =>
    [
      one.getAttribute('aria-label'),
      one.getAttribute('placeholder'),
      one.textContent!.trim(),
    ].includes(name) && one.getClientRects().length > 0
  // What comes last lies within the others, or over them.
  const [found] = [...document.body.querySelectorAll(kind)].filter(isNamed).slice(-1)
  if (!found) return undefined
  const { left, top, width, height } = found.getBoundingClientRect()
  const [x, y] = [Math.round(left + width / 2), Math.round(top + height / 2)]
  const hit = document.elementFromPoint(x, y)
  if (hit && (found.contains(hit) || hit.contains(found))) return [x, y]
  // Nobody can scroll to what stands beside the screen.
  if (left < window.innerWidth && left + width > 0) found.scrollIntoView({ block: 'center' })
  return undefined
}
