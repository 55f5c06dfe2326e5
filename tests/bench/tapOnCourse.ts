/*
 * Times a tap on a course card, first until the start button shows and then until the video can
 * play, on a phone slowed by slowPhone. Each run opens its own page, lets home settle, hands the
 * page to openCourse and closes the context. The medians of the runs come back in seconds, though
 * the runs are timed in milliseconds.
 */
import type { CDPSession, Page } from '@playwright/test'
import { slowPhone } from './slowPhone'

const RUNS = 3
const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]!

/** The way members go most: home has stood for a while, and a course on it is tapped. */
export async function tapOnCourse(open: () => Promise<[Page, CDPSession]>, url: string) {
  const runs: { offer: number; video: number }[] = []
  for (let run = 0; run < RUNS; run++) {
    const [page, cdp] = await open()
    await slowPhone(cdp)
    await page.goto(url)
    await page.locator('.study-card').first().waitFor()
    await page.waitForLoadState('networkidle')
    await page.waitForTimeout(3000)
    await page.waitForLoadState('networkidle')
    runs.push(await openCourse(page))
    await page.context().close()
  }
  return {
    'course tapped until its start button, s': median(runs.map(({ offer }) => offer)) / 1000,
    'course tapped until its video can play, s': median(runs.map(({ video }) => video)) / 1000,
  }
}

async function openCourse(page: Page) {
  // One that begins with a video.
  const card = await page.getByRole('button', { name: '项目管理实战' }).first().elementHandle()
  const began = performance.now()
  await card!.evaluate((element) => (element as HTMLElement).click())
  await page.waitForFunction(() => document.querySelector('.stage-offer'))
  const offer = performance.now() - began
  await page.evaluate(() => document.querySelector<HTMLElement>('.stage-offer')!.click())
  await page.waitForFunction(() => (document.querySelector('video')?.readyState ?? 0) >= 3)
  // Both times count from the same tap, so the video's includes the wait for the button.
  return { offer, video: performance.now() - began }
}
