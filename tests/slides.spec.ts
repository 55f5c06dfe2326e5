/*
 * Turns the pages of a slide gallery and of the guide with fingers, mouse and keys, and checks
 * which page is shown. The touch tests send raw touch points at a measured element, then read the
 * heading of the section that is not inert, since other slides may be in the page at the same
 * time. One page runs through the whole first test, so every step starts from the slide the step
 * before has left. The mouse tests take touch away again and also check that a drag neither
 * chooses an option nor stops words from being marked.
 */
import type { Page } from '@playwright/test'
import { expect, test, visit } from './fixtures'
import { swipe as quickSwipe } from './touch'
import { ALL } from './world'

test.use({ without: ALL })

/** Plays fingers on the glass, once the slides have come to rest. */
async function swipe(page: Page, selector: string, by: [number, number], fingers = 1) {
  // Has to come before the box is measured: a box read in mid-flight gives a point that the
  // element has left by the time the finger lands.
  await page
    .locator('.slides')
    .evaluate((slides) => Promise.all(slides.getAnimations().map(({ finished }) => finished)))
  const box = (await page.locator(`section:not([inert]) ${selector}`).boundingBox())!
  // Raw touch events go through the browser's debugging protocol, so this helper needs Chromium.
  const client = await page.context().newCDPSession(page)
  // Fingers stand 40 px below one another around the middle of the element, and their ids keep
  // them apart from event to event. Two fingers moved by -100 both end 100 px further left.
  const points = (dx = 0, dy = 0) =>
    Array.from({ length: fingers }, (_, id) => ({
      x: box.x + box.width / 2 + dx,
      y: box.y + box.height / 2 + dy + id * 40,
      id,
    }))
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints = points()) =>
    client.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart')
  // Moves in two steps, so that a direction can be told before the end: [-100, 10] passes through
  // [-50, 5].
  await touch('touchMove', points(by[0] / 2, by[1] / 2))
  await touch('touchMove', points(...by))
  // An empty list means that no finger is left on the glass.
  await touch('touchEnd', [])
}

test.use({ hasTouch: true, isMobile: true, viewport: { width: 375, height: 812 } })

test('swipes turn the pages, and nothing else does', async ({ page }) => {
  await visit(page)
  await page.goto('#/gallery/Slides')
  const shown = page.locator('section:not([inert]) h2')
  // The app itself has to start first.
  await expect(shown).toHaveText('q1', { timeout: 30_000 })

  await swipe(page, 'h2', [-100, 10])
  await expect(shown).toHaveText('q2')
  // These four must leave q2 in place: a drag on the wide element, one that is mostly vertical,
  // one with two fingers, and one of just 20 px.
  await swipe(page, '.wide', [-100, 0])
  await swipe(page, '.long', [-20, -150])
  await swipe(page, '.long', [-100, 0], 2)
  // So far a tap of a trembling hand moves.
  await swipe(page, '.long', [-20, 3])
  await expect(shown).toHaveText('q2')
  // The first of the two leads from q2 to q1, the second finds nothing before it and must stay
  // there.
  await swipe(page, '.long', [100, 0])
  await swipe(page, '.long', [100, 0])
  await expect(shown).toHaveText('q1')

  await test.step('a quick hand is not held up by slides that still move', async () => {
    const by = { x: -200, y: 0 }
    // Uses the imported swipe, as the one above would wait for the slides to rest. Four turns from
    // q1 make q5.
    for (let turn = 0; turn < 4; turn++) await quickSwipe(page, { x: 300, y: 700 }, by)
    await expect(shown).toHaveText('q5')
  })

  await page.getByRole('button', { name: '50' }).click()
  await expect(shown).toHaveText('q50')
  await page.setViewportSize({ width: 812, height: 375 })
  await expect(shown).toBeInViewport({ ratio: 1 })
  // In one look: the page takes its new width in two steps.
  const askew = await shown.evaluate((title) => {
    // Compares the left edge of the shown section with that of its strip; any rest of the old
    // width would leave a difference.
    const x = (selector: string) => title.closest(selector)!.getBoundingClientRect().x
    return x('section') - x('.slide-strip')
  })
  expect(askew).toBe(0)
})

test.describe('with a mouse', () => {
  test.use({ hasTouch: false, isMobile: false })

  test('the guide lets whoever has a mouse or keys in', async ({ page }) => {
    // Gives the guide four pictures; the drag, the click and the key below lead from the first to
    // the fourth.
    await page.route('**/advertisement-config-image*', (route) =>
      route.fulfill({
        json: ['rocket-1', 'coins-1', 'chart-1', 'plant-1'].map((name) => ({
          imagePath: `files/${name}.jpg`,
        })),
      }),
    )
    await page.goto('')
    await expect(page.locator('.guide__own').first()).toBeVisible()
    await page.mouse.move(300, 400)
    await page.mouse.down()
    await page.mouse.move(50, 400, { steps: 8 })
    await page.mouse.up()
    await expect(page.locator('.van-swipe__indicator').nth(1)).toHaveClass(/active/)
    await page.mouse.click(200, 400)
    await expect(page.locator('.van-swipe__indicator').nth(2)).toHaveClass(/active/)
    await page.keyboard.press('ArrowRight')
    await page.getByRole('button', { name: '立即体验' }).click()
    await expect(page.locator('.guide')).toHaveCount(0)
  })

  test('a drag over an option turns the page and chooses nothing, one over words marks them', async ({
    page,
  }) => {
    await visit(page)
    await page.goto('#/gallery/Slides')
    const option = page.locator('section:not([inert])').getByRole('button', { name: 'B' })
    const { x, y } = (await option.boundingBox())!
    // Starts and ends at points measured from the option's own left edge, 150 px apart, because a
    // release over the button it began on would count as a click there.
    await page.mouse.move(x + 200, y + 10)
    await page.mouse.down()
    await page.mouse.move(x + 50, y + 10, { steps: 4 })
    await page.mouse.up()
    await expect(page.locator('section:not([inert]) h2')).toHaveText('q2')
    await expect(page.getByText('✓')).toHaveCount(0)
    // The locator is resolved anew, so this is the option of the second slide now.
    await option.click()
    await expect(option).toContainText('✓')

    const words = (await page.locator('section:not([inert]) .long').boundingBox())!
    await page.mouse.move(words.x + 150, words.y + 10)
    await page.mouse.down()
    await page.mouse.move(words.x + 20, words.y + 10, { steps: 8 })
    // Read while the button is still down. The drag is 130 px long, yet over words it must mark
    // them and leave q2 where it is.
    await expect.poll(() => page.evaluate(() => String(getSelection()))).not.toBe('')
    await page.mouse.up()
    await expect(page.locator('section:not([inert]) h2')).toHaveText('q2')
  })
})
