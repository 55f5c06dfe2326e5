import type { JSHandle, Page } from '@playwright/test'
import axe from 'axe-core'
import type { Router } from 'vue-router'
import type { Demo } from '../demo/server'
import { expect, signIn, test } from './fixtures'
import { knownAddresses, routerOf } from './screens'

/**
 * Opens every screen of the route table. Each shows something, throws nothing, misses no text and asks
 * nothing that the back end doesn't know. The pictures in `tests/shots` are for people to look at.
 *
 * `SCREEN=/profile/setting npx playwright test tour` visits only addresses that hold that text.
 */

test.use({ deviceScaleFactor: 2 })

const only = process.env.SCREEN ?? ''

/** What keeps a member from reading or touching something. */
const RULES = ['color-contrast', 'button-name', 'link-name', 'image-alt', 'label', 'target-size']

/** Each part of the tour visits every sixth screen, all at the same time. */
const PARTS = [0, 1, 2, 3, 4, 5]

/** Members who read English work for a company with colours of its own. */
for (const [language, company] of [['zh'], ['en', 'coloured']] as const) {
  test.describe(() => {
    test.use({ company })
    for (const part of PARTS)
      test(`tour in ${language}, part ${part + 1}`, ({ page, demo }) =>
        visitAll(page, demo, language, part))
  })
}

async function visitAll(page: Page, demo: Demo, language: 'zh' | 'en', part: number) {
  test.setTimeout(600_000)
  await signIn(page, demo)
  await page.addInitScript((chosen) => {
    // Pages in frames may have no storage.
    if (window.parent === window) localStorage.setItem('LanguageSelection', chosen)
  }, language)
  await page.goto('')
  const screen = page.locator('.app-main > *')
  const router = await routerOf(page)
  const all = (await knownAddresses(router, demo.url)).filter((address) => address.includes(only))
  for (const address of all.filter((_, place) => place % PARTS.length === part)) {
    await test.step(address, async () => {
      await goTo(page, router, address)
      await expect.poll(() => screen.evaluate(shows), { message: address }).toBeTruthy()
      await expect(page.locator('#eLoading')).toHaveCount(0, { timeout: 25_000 })
      await page.waitForTimeout(400)
      await page.evaluate(fadedIn)
      const said = await screen.innerText()
      expect.soft(said, address).not.toMatch(/undefined|\[object|NaN|\bnull\b|\{\d\}/)
      const rules = language === 'zh' ? RULES : ['color-contrast']
      expect.soft(await hindrances(page, rules), address).toEqual([])
      const name = address
        .split('?')[0]!
        .replace(/[^\w%-]+/g, '-')
        .slice(1, 60)
      await page.screenshot({ path: `tests/shots/${language}/${name}.png`, scale: 'css' })
      if (language === 'zh') expect.soft(await screen.evaluate(pushedOut), address).toEqual([])
    })
  }
}

/** Words are pale for a moment where they fade in, and on a busy machine for longer. */
function fadedIn(): Promise<unknown> {
  const fades = document
    .getAnimations()
    .filter(({ effect }) => effect?.getComputedTiming().endTime !== Infinity)
  const late = new Promise((resolve) => setTimeout(resolve, 3000))
  return Promise.race([Promise.allSettled(fades.map(({ finished }) => finished)), late])
}

/** Some screens ask before they are left. */
async function goTo(page: Page, router: JSHandle<Router>, address: string): Promise<void> {
  const leave = page
    .locator('.van-dialog, .game-dialog')
    .getByRole('button', { name: /^(确定|OK)$/ })
  const path = () => router.evaluate((one) => one.currentRoute.value.fullPath)
  const before = await path()
  await router.evaluate((one, to) => void one.push(to), address)
  await expect(async () => {
    // The question may be on its way out since the last look.
    if (await leave.isVisible()) await leave.click({ timeout: 1000 })
    expect(await path()).not.toBe(before)
  }).toPass()
}

async function hindrances(page: Page, rules: string[]): Promise<string[]> {
  for (const frame of page.frames())
    if (!(await frame.evaluate(() => 'axe' in window))) await frame.evaluate(axe.source)
  return page.evaluate(async (values) => {
    const judge = (window as unknown as { axe: typeof axe }).axe
    const { violations } = await judge.run(
      // The screen before may have said something.
      { exclude: [['.van-toast']] },
      { runOnly: { type: 'rule', values }, resultTypes: ['violations'] },
    )
    return violations.flatMap(({ id, nodes }) =>
      nodes.map(({ html, any }) => `${id}: ${html.slice(0, 160)} ${any[0]?.message ?? ''}`),
    )
  }, rules)
}

/** Makes every line long that is cut at its end, and tells what leaves the screen by that. */
function pushedOut(screen: HTMLElement | SVGElement): string[] {
  const scrollsSideways = (element: Element | null): boolean =>
    element !== null &&
    (/auto|scroll/.test(getComputedStyle(element).overflowX) ||
      scrollsSideways(element.parentElement))
  const right = (element: Element) => element.getBoundingClientRect().right
  const seen = [...screen.querySelectorAll('*')].filter((one) => right(one) <= innerWidth)
  const added = [...screen.querySelectorAll('.toverflow')].map((line) => {
    const more = new Text(' and much more'.repeat(9))
    line.append(more)
    return more
  })
  const out = seen
    .filter((one) => right(one) > innerWidth + 1 && !scrollsSideways(one))
    .map((one) => `${one.tagName} ${one.className}`)
  // Some screens stay, and stand in later pictures.
  for (const more of added) more.remove()
  return out
}

const shows = (element: HTMLElement | SVGElement) =>
  element.textContent?.trim() || element.querySelector('img, svg, iframe, video, canvas')
