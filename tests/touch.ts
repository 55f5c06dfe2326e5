import { type Locator, type Page, expect } from '@playwright/test'

interface Point {
  x: number
  y: number
}

/** A text is the whole name, a pattern any part of it. */
export const button = (page: Page, name: string | RegExp): Locator =>
  page.getByRole('button', { name, exact: true })

/**
 * Types a word that the keyboard still holds: until another one is chosen, or a blank ends it. The Chinese one of
 * iPhones parts its letters meanwhile.
 */
export async function compose(field: Locator, word: string): Promise<void> {
  await field.focus()
  const session = await field.page().context().newCDPSession(field.page())
  for (let typed = 1; typed <= word.length; typed++) {
    const text = word.slice(0, typed).replace(/(?<=\w)(?=\w)/g, '\u2006')
    const caret = { selectionStart: text.length, selectionEnd: text.length }
    await session.send('Input.imeSetComposition', { text, ...caret })
  }
}

/** It leaves little room, and the browser brings the field into sight: above the bar with the form's button. */
export async function openKeyboard(page: Page, written: Locator): Promise<void> {
  await page.setViewportSize({ width: 375, height: 440 })
  await written.evaluate((field) => field.scrollIntoView({ block: 'nearest' }))
  const field = (await written.boundingBox())!
  const bar = (await page.locator('.bottom-bar').boundingBox())!
  expect(field.y + field.height).toBeLessThan(bar.y)
}

/** Pastes a text as it was copied elsewhere. */
export const paste = (field: Locator, text: string): Promise<void> =>
  field.evaluate((input, text) => {
    const clipboardData = new DataTransfer()
    clipboardData.setData('text', text)
    input.focus()
    const event = { clipboardData, bubbles: true, cancelable: true }
    // A page's own event pastes nothing by itself.
    if (input.dispatchEvent(new ClipboardEvent('paste', event)))
      document.execCommand('insertText', false, text)
  }, text)

/** Moves a finger as a hand does: the browser itself scrolls by it. */
export async function swipe(page: Page, from: Point, by: Point): Promise<void> {
  const session = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', share?: number) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints:
        share === undefined ? [] : [{ x: from.x + by.x * share, y: from.y + by.y * share }],
    })
  await touch('touchStart', 0)
  for (let step = 1; step <= 10; step++) await touch('touchMove', step / 10)
  await touch('touchEnd')
  await session.detach()
}

/** A phone that was just turned may not scroll yet. */
export const swipeUntil = (page: Page, from: Point, by: Point, shown: Locator): Promise<void> =>
  expect(async () => {
    await swipe(page, from, by)
    await expect(shown).toBeInViewport({ ratio: 1, timeout: 2000 })
  }).toPass({ intervals: [100] })

/** In ms: so soon follows the second half of a double tap. */
export const DOUBLE = 450
const NEAR = 24

function middleInSight(element: Element): Point | undefined {
  const { left, top, width, height } = element.getBoundingClientRect()
  const [x, y] = [left + width / 2, top + height / 2]
  return element.contains(document.elementFromPoint(x, y)) ? { x, y } : undefined
}

type Press = (this: Locator, options?: object) => Promise<void>
let isSteady = false

/** A tap that is meant for itself comes later than the second half of a double tap, however quick the machine is. */
export function steadyHand(page: Page): void {
  if (isSteady) return
  isSteady = true
  const hand = Object.getPrototypeOf(page.locator('html')) as Record<'click' | 'tap', Press>
  let last = { places: Promise.resolve<Point[]>([]), at: -Infinity }
  // What isn't there yet may come anywhere, and so may what has to be scrolled into sight.
  const placeOf = async (target: Locator): Promise<Point> => {
    const place = target.evaluate(middleInSight, undefined, { timeout: 100 })
    return (await place.catch(() => undefined)) ?? { x: NaN, y: NaN }
  }
  for (const name of ['click', 'tap'] as const) {
    const press = hand[name]
    hand[name] = async function (options) {
      const place = await placeOf(this)
      const isNear = ({ x, y }: Point) => !(Math.hypot(place.x - x, place.y - y) >= NEAR)
      const isAgain = (await last.places).some(isNear)
      const early = last.at + DOUBLE - Date.now()
      if (isAgain && early > 0) await new Promise((resolve) => setTimeout(resolve, early))
      await press.call(this, options)
      // A sheet that was still sliding in stands elsewhere now.
      last = { places: Promise.all([place, placeOf(this)]), at: Date.now() }
    }
  }
}

/** Taps what something may just have pushed, once it stands: sooner, a tap goes to what stood there before. */
export async function tapInPlace(target: Locator, way: 'tap' | 'click' = 'tap'): Promise<void> {
  const top = async () => (await target.boundingBox())?.y ?? NaN
  for (let last = NaN, now = await top(); now !== last; now = await top()) {
    last = now
    await target.page().waitForTimeout(350)
  }
  await target[way]()
}

/** Taps until it shows, if only as a toast, as whoever reads that the network is bad does. */
export const tapUntil = (button: Locator, shown: Locator): Promise<void> =>
  expect(async () => {
    if (!(await shown.isVisible())) await button.tap({ timeout: 1000 })
    await expect(shown).toBeVisible({ timeout: 3000 })
  }).toPass({ intervals: [100] })

/** Where the browser itself holds nothing in its place. */
export const onIPhone = (page: Page): Promise<unknown> =>
  page.addInitScript(() => {
    const style = { textContent: '* { overflow-anchor: none !important }' }
    const add = () => document.head.append(Object.assign(document.createElement('style'), style))
    document.addEventListener('DOMContentLoaded', add)
  })

/** What a swipe has set in motion, once it stands still. */
export async function atRest(read: () => Promise<number>): Promise<number> {
  let last = NaN
  const stands = async () => last === (last = await read())
  await expect.poll(stands).toBe(true)
  return last
}

/** Taps of an impatient finger, a quarter of a second apart by its own clock, however slow the page is. */
export async function tapTwice(
  page: Page,
  point: Point,
  between: () => Promise<unknown>,
  times = 2,
): Promise<void> {
  const session = await page.context().newCDPSession(page)
  const start = Date.now() / 1000
  const touch = (type: 'touchStart' | 'touchEnd', touchPoints: Point[], timestamp: number) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints, timestamp })
  const tap = async (at: number) => {
    await touch('touchStart', [point], at)
    await touch('touchEnd', [], at)
  }
  await tap(start)
  for (let more = 1; more < times; more++) {
    await between()
    await tap(start + more / 4)
  }
  await session.detach()
}

/** A finger over the place where something stands now, whatever comes there. */
export async function fingerOn(page: Page, target: Locator) {
  const { x, y, width, height } = (await target.boundingBox())!
  const place = { x: x + width / 2, y: y + height / 2 }
  const session = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchEnd' | 'touchCancel', touchPoints: Point[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints })
  const down = () => touch('touchStart', [place])
  const up = () => touch('touchEnd', [])
  return {
    down,
    up,
    /** Lifts it without a tap. */
    cancel: () => touch('touchCancel', []),
    async tap() {
      await down()
      await up()
    },
  }
}
