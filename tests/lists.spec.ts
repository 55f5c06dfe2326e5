import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'

async function openList(page: Page): Promise<void> {
  await page.addInitScript(() => sessionStorage.setItem('prestart', 'true'))
  await page.goto('#/gallery')
  await page.getByText('Lists').click()
  await expect(rows(page)).toHaveCount(20)
}

const rows = (page: Page) => page.locator('.list-item')
const area = (page: Page) => page.locator('.list-scroll__area')
const scrollTo = (page: Page, top: number) =>
  area(page).evaluate((element, top) => element.scrollTo(0, top), top)

async function pull(page: Page, way: number): Promise<() => Promise<unknown>> {
  const session = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: y === undefined ? [] : [{ x: 180, y }],
    })
  await touch('touchStart', 300)
  for (let step = 1; step <= 8; step++) await touch('touchMove', 300 + (way * step) / 8)
  return () => touch('touchEnd')
}

test('a list is pulled at both ends and keeps its place', async ({ page }) => {
  await openList(page)

  await test.step('a short pull does nothing, a long one reloads', async () => {
    let letGo = await pull(page, 30)
    await expect(page.getByText('下拉刷新')).toBeVisible()
    await letGo()
    await expect(page.getByText('下拉刷新')).toHaveCount(0)
    await expect(page.getByText('加载中...')).toHaveCount(0)

    letGo = await pull(page, 160)
    await expect(page.getByText('释放刷新')).toBeVisible()
    await letGo()
    await expect(page.getByText('加载中...')).toBeVisible()
    await expect(page.getByText('加载中...')).toHaveCount(0)
  })

  await test.step('the next page comes at the end only', async () => {
    await scrollTo(page, 600)
    await page.waitForTimeout(600)
    await expect(rows(page)).toHaveCount(20)
    await scrollTo(page, 100_000)
    await expect(rows(page)).toHaveCount(40)
  })

  await test.step('it is where it was after a visit to another screen', async () => {
    await scrollTo(page, 700)
    await page.waitForTimeout(100)
    await rows(page).nth(9).click()
    await expect(page.getByRole('heading', { name: 'StatusComponents' })).toBeVisible()
    await page.getByRole('button', { name: '返回上一级' }).click()
    await expect.poll(() => area(page).evaluate((element) => element.scrollTop)).toBe(700)
  })
})
