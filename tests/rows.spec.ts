/*
 * Tries swiped rows, a filter, a code field and charts on the gallery pages, by finger, mouse,
 * keyboard and the browser's step back. The tests share no data: each opens its own address
 * without signing in, after the hook has prepared the session storage.
 */
import { expect, test } from './fixtures'
import { swipe } from './touch'
import { ALL } from './world'

test.use({ without: ALL })

// An init script runs before the scripts of a document, and again after a reload. Set after goto,
// the value would come too late.
test.beforeEach(({ page }) => page.addInitScript(() => sessionStorage.setItem('prestart', 'true')))

test('a row shows its buttons to a finger and to the keyboard, and keeps taps to itself while open', async ({
  page,
}) => {
  await page.goto('#/gallery/Rankings')
  const row = page.locator('.swipe-row').filter({ hasText: '陈思远' })
  const share = row.getByRole('button', { name: '分享' })
  const box = (await row.boundingBox())!
  const title = page.getByRole('heading', { name: /^Rankings/ })
  await expect(share).not.toBeInViewport()

  await swipe(page, { x: 300, y: box.y + 30 }, { x: -200, y: 0 })
  await expect(share).toBeInViewport({ ratio: 1 })
  // The first tap on an open row only closes it, so the title stays as it was. The second one
  // finds the row closed and adds the name to the title.
  await row.getByText('陈思远').tap()
  await expect(share).not.toBeInViewport()
  await expect(title).toHaveText('Rankings')
  await row.getByText('陈思远').tap()
  await expect(title).toHaveText('Rankings 陈思远')

  await row.getByRole('button', { name: '更多操作' }).press('Enter')
  await expect(share).toBeFocused()
  // From 分享 a single Tab leads to the next button, and Enter on that one removes the row.
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  await expect(row).toHaveCount(0)
})

test('a step back closes an open filter; an order turns', async ({ page }) => {
  await page.goto('#/gallery')
  await page.getByText('Rankings').click()
  const first = page.locator('.ranked-row').first()
  await page.getByRole('button', { name: '范围' }).click()
  // The page was reached from the gallery by a click, so a step too far would show in the address.
  await page.goBack()
  await expect(page.getByRole('button', { name: '范围' })).toHaveAttribute('aria-expanded', 'false')
  await expect(page).toHaveURL(/Rankings$/)
  await page.getByRole('button', { name: '范围' }).click()
  await page.getByRole('button', { name: '本部门' }).click()
  await expect(page.getByRole('button', { name: '本部门' }).first()).toBeVisible()
  await expect(first).toContainText('林晓')
  await page.getByRole('button', { name: '积分' }).click()
  await expect(first).toContainText('孙婉清')
})

test('a code proves the number that it was sent to, as soon as it is complete', async ({
  page,
}) => {
  await page.goto('#/gallery/Settings')
  const wifi = page.getByRole('switch', { name: '允许非Wi-Fi网络下载' })
  await expect(wifi).toHaveAttribute('aria-checked', 'false')
  await wifi.click()
  await expect(wifi).toHaveAttribute('aria-checked', 'true')

  const code = page.getByPlaceholder('4位，2分钟有效')
  const send = page.getByRole('button', { name: '获取验证码' })
  await send.click()
  await expect(page.getByRole('button', { name: /^\d+s$/ })).toBeDisabled()
  // No button is pressed: the fourth digit sets off the check. A wrong code leaves the field open
  // for another try, while a right one locks it.
  await code.fill('9999')
  await expect(page.locator('.van-toast')).toBeVisible()
  await expect(code).toBeEditable()
  await code.fill('1234')
  await expect(code).not.toBeEditable()
  // The proof holds for one number only. Another number empties and unlocks the field and ends the
  // countdown on the button.
  await page.getByPlaceholder('手机号').fill('13900139000')
  await expect(code).toHaveValue('')
  await expect(code).toBeEditable()
  await expect(send).toBeVisible()
})

test('charts take the width of their box, and wait until they are seen', async ({ page }) => {
  await page.goto('#/gallery/Charts')
  const chart = page.getByRole('img', { name: '每月学习人次' }).first().locator('svg')
  await expect(chart).toBeVisible()
  await page.setViewportSize({ width: 320, height: 300 })
  // Polled, since the chart is drawn anew some time after the change of size.
  await expect.poll(async () => (await chart.boundingBox())!.width).toBeLessThan(320)
  await page.reload()
  await expect(chart).toBeVisible()
  // At a height of 300 this chart lies out of sight after the reload, so its box must still be
  // empty.
  await expect(page.getByRole('img', { name: '登录方式' }).locator('svg')).toHaveCount(0)
})
