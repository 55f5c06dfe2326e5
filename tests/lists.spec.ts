/*
 * Tries out how lists, tabs, posts and pictures react to fingers, keys, wheel and mouse. The first
 * tests use the touch device of the setup; the group at the end turns touch off and repeats
 * gestures until the page has taken them. Lists are opened in the gallery through `openList`,
 * which returns once the first 20 rows stand, or on real screens after a sign-in. Rows and scroll
 * area are looked up anew at each use, so the helpers also hold after a change of screen.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, test } from './fixtures'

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

/**
 * Sends raw touch events over the DevTools protocol, which needs Chromium. The finger goes down at
 * 300 and moves in eight steps: a way of 160 makes steps of 20 and ends at 460. It stays down
 * until the returned function is called, so a test can look at the hint in between.
 */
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
    // The count is 20 already, so the check below would pass at once. The pause gives a page that
    // was loaded too early the time to show up.
    await page.waitForTimeout(600)
    await expect(rows(page)).toHaveCount(20)
    // Far more than the list is high; the browser stops at the end.
    await scrollTo(page, 100_000)
    await expect(rows(page)).toHaveCount(40)
  })

  await test.step('it is where it was after a visit to another screen', async () => {
    await scrollTo(page, 700)
    // Gives the scrolling time to be noticed before the screen is left. The tenth row should be in
    // sight at 700, since a click would otherwise scroll to it and change the place that is
    // expected later.
    await page.waitForTimeout(100)
    await rows(page).nth(9).click()
    await expect(page.getByRole('heading', { name: 'StatusComponents' })).toBeVisible()
    await page.getByRole('button', { name: '返回上一级' }).click()
    await expect.poll(() => area(page).evaluate((element) => element.scrollTop)).toBe(700)
  })
})

test('what stands for an empty list stands in its middle', async ({ page }) => {
  await openList(page)
  await page.getByLabel('answer').selectOption('none')
  const picture = await page.getByRole('status').filter({ hasText: '暂无内容' }).boundingBox()
  const list = await area(page).boundingBox()
  // The box itself has to fill the list, for instance more than 480 of 600 pixels; a small one at
  // the top would not do.
  expect(picture!.height).toBeGreaterThan(list!.height * 0.8)
})

test('the tabs of a page switch its screens', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/profile/jobs')
  const tab = (name: string) => page.getByRole('button', { name })
  await expect(tab('本职岗位')).toHaveAttribute('aria-current', 'page')
  await tab('发展岗位').click()
  await expect(page).toHaveURL(/profile\/jobs\/progress/)
  await expect(tab('发展岗位')).toHaveAttribute('aria-current', 'page')
  // One step back leads home and not to the first tab, though the tabs have addresses of their
  // own.
  await tab('返回上一级').click()
  await expect(page).toHaveURL(/#\/home$/)
})

test.describe('with a mouse', () => {
  test.use({ hasTouch: false, isMobile: false })

  test('the keys scroll a list that has just opened', async ({ page }) => {
    await openList(page)
    // A key that is pressed too early is lost, so each try presses it again and allows half a
    // second for the effect.
    await expect(async () => {
      await page.keyboard.press('PageDown')
      await expect(rows(page).first()).not.toBeInViewport({ timeout: 500 })
    }).toPass()
  })

  test('after a click above it the keys still scroll a list, but not behind a box', async ({
    page,
    demo,
  }) => {
    await page.setViewportSize({ width: 1200, height: 400 })
    await signIn(page, demo)
    await page.goto('#/profile/mycert')
    const top = () => area(page).evaluate((element) => element.scrollTop)
    // The click puts the focus on a tab outside the list, and the keys have to reach the list
    // nevertheless.
    await page.getByRole('tab', { name: '全部' }).click()
    await expect(async () => {
      await page.keyboard.press('PageDown')
      expect(await top()).toBeGreaterThan(0)
    }).toPass()
    await rows(page).nth(3).click()
    await expect(page.locator('.cert-popup')).toBeFocused()
    // The list stands below its top by now, so PageUp would have room to move it if the key got
    // through the box.
    const left = await top()
    await page.keyboard.press('PageUp')
    expect(await top()).toBe(left)
  })

  test('the wheel scrolls a post from beside it; a drag marks its lines, and pulls nothing', async ({
    page,
    demo,
  }) => {
    await page.setViewportSize({ width: 1200, height: 700 })
    await signIn(page, demo)
    await page.goto('#/qDetails/question-1/1')
    const text = page.getByText('牵头的是我们部门').first()
    await expect(text).toBeInViewport()
    const marked = () => page.evaluate(() => String(getSelection()))
    // What comes late may push the text meanwhile.
    await expect(async () => {
      const { x, y } = (await text.boundingBox())!
      await page.mouse.move(x + 40, y + 12)
      await page.mouse.down()
      await page.mouse.move(x + 60, y + 80, { steps: 8 })
      // The mouse has gone 68 pixels down, more than the 30 that bring up this hint under a
      // finger.
      await expect(page.getByText('下拉刷新')).toHaveCount(0)
      await page.mouse.up()
      expect(await marked()).toMatch(/^.*部门，干活的有五个部门。周会上人人点头，.+/)
    }).toPass()

    await page.mouse.move(100, 400)
    await expect(async () => {
      await page.mouse.wheel(0, 500)
      await expect(text).not.toBeInViewport({ timeout: 500 })
    }).toPass()
  })

  test('on a laptop whose screen can be touched, the mouse still turns pictures', async ({
    page,
    demo,
  }) => {
    // The property makes a check for `ontouchstart` find a touch screen, while the device itself
    // still has a mouse only.
    await page.addInitScript(() => Object.assign(window, { ontouchstart: null }))
    await signIn(page, demo)
    await page.goto('#/class/photo/class-2?place=0')
    const place = page.getByText(/^1\/\d+$/)
    await expect(place).toBeVisible()
    await expect(async () => {
      await page.mouse.move(300, 400)
      await page.mouse.down()
      await page.mouse.move(50, 400, { steps: 8 })
      await page.mouse.up()
      // The counter no longer begins with 1/, so another picture has come. A drag that was too
      // early is repeated by the next try.
      await expect(place).toHaveCount(0, { timeout: 1000 })
    }).toPass()
  })

  test('a banner opens by a click and not by a drag', async ({ page }) => {
    await page.addInitScript(() => sessionStorage.setItem('prestart', 'true'))
    await page.goto('#/gallery/Menus')
    await expect(page.getByRole('tab', { name: '法务与合规' })).toBeInViewport()

    const banner = page.locator('.swiper').first()
    const { x, y } = (await banner.boundingBox())!
    await page.mouse.move(x + 250, y + 60)
    await page.mouse.down()
    await page.mouse.move(x + 50, y + 60, { steps: 8 })
    await page.mouse.up()
    const answer = page.getByRole('button', { name: /^Dialog/ })
    // The bare label shows that the drag chose nothing. The click after it proves that the same
    // banner does answer.
    await expect(answer).toHaveText('Dialog')
    await banner.click()
    await expect(answer).toHaveText('Dialog banner')
  })
})
