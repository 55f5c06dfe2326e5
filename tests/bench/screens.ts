import type { Browser, CDPSession, Page } from '@playwright/test'
import { slowPhone } from './slowPhone'

/** Three screens that have much to do, each beside the same page with nothing behind it. */

export interface Screens {
  /** Where a member stands before the paper, and before the list. */
  beforePaper: string
  beforeRows: string
  paper: string | ((page: Page) => Promise<unknown>)
  rows: string
  /** Of one option, and of one row. */
  option: string
  row: string
  video: string
}

/** One alone may fall into a pause of the machine. */
const RUNS = 3

type Open = (browser: Browser) => Promise<[Page, CDPSession]>

const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]!

async function opened(
  browser: Browser,
  open: Open,
  way: Screens['paper'],
  until: string,
  before?: string,
) {
  const [page, cdp] = await open(browser)
  await slowPhone(cdp)
  if (before) {
    await page.goto(before)
    await page.waitForLoadState('networkidle', { timeout: 120_000 })
    await page.waitForTimeout(3000)
    await page.waitForLoadState('networkidle', { timeout: 120_000 })
  }
  const began = performance.now()
  if (typeof way === 'string') await page.goto(way, { waitUntil: 'commit' })
  else await way(page)
  await page.waitForFunction(until, undefined, { timeout: 120_000 })
  return { page, time: performance.now() - began }
}

/** From the tap until the frame that shows it is done, for twenty options all over the paper. */
const tapped = (page: Page, option: string) =>
  page.evaluate(async (selector) => {
    const inputs = [...document.querySelectorAll<HTMLElement>(`${selector} input`)]
    const times: number[] = []
    for (let i = 0; i < 20; i++) {
      const input = inputs[i * 17]
      input?.scrollIntoView()
      for (let rest = 0; rest < 10; rest++) await new Promise(requestAnimationFrame)
      const began = performance.now()
      input?.click()
      await new Promise(requestAnimationFrame)
      await new Promise((done) => setTimeout(done))
      times.push(performance.now() - began)
    }
    return times
  }, option)

/** The longest wait for a frame while the list runs to its end. */
const scrolled = (page: Page, row: string) =>
  page.evaluate(async (selector) => {
    let area = document.querySelector(selector)!.parentElement!
    while (area.scrollHeight <= area.clientHeight && area.parentElement) area = area.parentElement
    const times: number[] = []
    let before = performance.now()
    for (let place = 0; place < area.scrollHeight; place += 700) {
      area.scrollTop = place
      await new Promise(requestAnimationFrame)
      times.push(performance.now() - before)
      before = performance.now()
    }
    return Math.max(...times)
  }, row)

/** Rows far from the screen may not be there yet, but their room is. */
const isWhole = (row: string) => `(() => {
  let area = document.querySelector(${JSON.stringify(row)})
  const least = area?.offsetHeight * 900
  while (area && !(area.scrollHeight > area.clientHeight + 100)) area = area.parentElement
  return area?.scrollHeight > least
})()`

export async function measureScreens(browser: Browser, open: Open, screens: Screens) {
  const count = (selector: string) =>
    `document.querySelectorAll(${JSON.stringify(selector)}).length`
  const paper = await opened(
    browser,
    open,
    screens.paper,
    `${count(screens.option)} > 0`,
    screens.beforePaper,
  )
  const began = performance.now()
  await paper.page.waitForFunction(`${count(screens.option)} > 300`)
  const wholePaper = paper.time + performance.now() - began
  const taps = await tapped(paper.page, screens.option)
  await paper.page.context().close()

  const allRows = `${count(screens.row)} >= 1000 || ${isWhole(screens.row)}`
  const lists: { time: number; longest: number }[] = []
  for (let run = 0; run < RUNS; run++) {
    const { page, time } = await opened(browser, open, screens.rows, allRows, screens.beforeRows)
    lists.push({ time, longest: await scrolled(page, screens.row) })
    await page.context().close()
  }

  const canPlay = `(() => {
    const video = document.querySelector('video')
    if (!video) document.querySelector('.stage-offer')?.click()
    return video?.readyState >= 3
  })()`
  const videos: number[] = []
  for (let run = 0; run < RUNS; run++) {
    const { page, time } = await opened(browser, open, screens.video, canPlay)
    videos.push(time)
    await page.context().close()
  }

  return {
    "paper's first question, s": paper.time / 1000,
    'paper of 100 whole, s': wholePaper / 1000,
    'option until painted, ms': median(taps),
    'list of 1,000 opened, s': median(lists.map(({ time }) => time)) / 1000,
    'longest frame while it scrolls, ms': median(lists.map(({ longest }) => longest)),
    'course until its video can play, s': median(videos) / 1000,
  }
}
