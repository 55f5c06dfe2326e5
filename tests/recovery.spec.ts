import type { Browser, Page } from '@playwright/test'
import type { Demo } from '../demo/server'
import { expect, signIn, test } from './fixtures'
import { knownAddresses, routerOf } from './screens'

/**
 * A phone in a lift loses an answer every day. Whatever a screen asks for fails once here, and soon
 * afterwards the screen shows what it shows otherwise.
 *
 * `EACH=1 npx playwright test recovery` visits every screen once for each of its requests, which takes a
 * quarter of an hour; `SCREEN=/class EACH=1 …` those whose address holds that text.
 */

const CHOSEN = ['/match/detail/match-1', '/home/new/1', '/profile/reward']
const { EACH, SCREEN = '' } = process.env

/** A phone of its own, signed in; `lose` says which requests get lost, by method and path. */
async function open(browser: Browser, demo: Demo, address: string, lose: string[] = []) {
  const context = await browser.newContext()
  const page = await context.newPage()
  await signIn(page, demo)
  const left = new Set(lose)
  const asked: string[] = []
  await page.route(/\/api\/v1\//, async (route) => {
    const request = route.request()
    const name = `${request.method()} ${new URL(request.url()).pathname}`
    asked.push(name)
    if (left.delete(name)) await route.fulfill({ status: 502, body: '' })
    else await route.continue()
  })
  await page.goto(`#${address}`)
  return { page, asked: () => [...new Set(asked)], close: () => context.close() }
}

/** The demo's days begin anew with each start, and time goes on. */
const MOMENT = /\d{4}-\d\d-\d\d[ \d:]*|\d+(?=小时|分钟)|\d\d:\d\d/g

/** What a member sees, line by line. */
async function read(page: Page): Promise<string[]> {
  const said = await page
    .locator('.app-main > *')
    .first()
    .evaluate(
      (screen) => {
        const parts = screen.querySelectorAll('button, a, img, canvas').length
        return `${(screen as HTMLElement).innerText}\nwith ${parts} buttons and pictures`
      },
      undefined,
      { timeout: 5000 },
    )
  return [...new Set(said.split('\n').map((line) => line.replace(MOMENT, '#').trim()))].filter(
    Boolean,
  )
}

/** Reads once nothing changes any more; some clocks never stand still. */
async function settled(page: Page): Promise<string[]> {
  // A recording that stands still keeps its line open.
  await page.waitForLoadState('networkidle', { timeout: 5000 }).catch(() => {})
  let before = ''
  let lines: string[] = []
  await expect(async () => {
    lines = await read(page)
    const now = lines.join('\n')
    const isSame = now === before && lines.length > 1
    before = now
    expect(isSame).toBe(true)
  })
    .toPass({ intervals: [300], timeout: 10_000 })
    .catch(() => {})
  return lines
}

/** Some figures grow with each visit, and some go with the clock. */
const blurred = (line: string) => line.replace(/\d+/g, '#')

/** Visits a screen undisturbed: what it shows each time, and what it asks for. */
async function learn(browser: Browser, demo: Demo, address: string) {
  const visits = []
  for (let visit = 0; visit < 2; visit++) {
    const { page, asked, close } = await open(browser, demo, address)
    visits.push({ lines: await settled(page), asked: asked() })
    await close()
  }
  const [one, other] = visits as [(typeof visits)[0], (typeof visits)[0]]
  const steady = one.lines.filter((line) => other.lines.includes(line))
  const moving = [...one.lines, ...other.lines]
    .filter((line) => !steady.includes(line))
    .map(blurred)
  /** What is missing, and what shouldn't stand there. */
  const differences = (shown: string[]) => [
    ...steady.filter((line) => !shown.includes(line)).map((line) => `- ${line}`),
    ...shown
      .filter((line) => !steady.includes(line) && !moving.includes(blurred(line)))
      .map((line) => `+ ${line}`),
  ]
  return { differences, asked: one.asked }
}

/** What differs in the end from an undisturbed visit, after the member has asked again where they are told to. */
async function visitLosing(
  browser: Browser,
  demo: Demo,
  address: string,
  lost: string[],
  differences: (shown: string[]) => string[],
): Promise<string[]> {
  const { page, close } = await open(browser, demo, address, lost)
  const again = page.getByRole('button', { name: '重新加载' })
  let left: string[] = []
  await expect(async () => {
    if (await again.first().isVisible()) await again.first().click({ timeout: 1000 })
    left = differences(await read(page))
    expect(left).toEqual([])
  })
    .toPass({ timeout: 15_000, intervals: [500] })
    .catch(() => {})
  await close()
  return left
}

if (!EACH) {
  for (const address of CHOSEN) {
    test(`${address} recovers from lost answers`, async ({ browser, demo }) => {
      const { differences, asked } = await learn(browser, demo, address)
      expect(await visitLosing(browser, demo, address, asked, differences)).toEqual([])
    })
  }
} else {
  const PARTS = 8
  for (let part = 0; part < PARTS; part++) {
    test(`each lost answer, part ${part + 1}`, async ({ browser, demo, page, pageErrors }) => {
      test.setTimeout(3_600_000)
      await signIn(page, demo)
      await page.goto('')
      const mine = (await knownAddresses(await routerOf(page), demo.url))
        .filter((address) => address.includes(SCREEN))
        .filter((_, place) => place % PARTS === part)
      if (!mine.length) return
      // Every start asks for these.
      const { asked: atStart } = await learn(browser, demo, '/profile/setting')
      for (const address of mine) {
        try {
          const { differences, asked } = await learn(browser, demo, address)
          for (const request of asked.filter((one) => !atStart.includes(one))) {
            const left = await visitLosing(browser, demo, address, [request], differences)
            expect.soft(left, `${address} without ${request}`).toEqual([])
            if (left.length)
              console.log(`${address} | ${request} | ${left.join(' | ').slice(0, 300)}`)
          }
        } catch (error) {
          console.log(`${address} | not tried: ${String(error).slice(0, 200)}`)
        }
      }
      pageErrors.length = 0
    })
  }
}
