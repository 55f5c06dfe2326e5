/*
 * Checks the dashboards: which figures a widget shows, what remains when requests fail or come
 * late, scrolling by touch, and the feedback form. The tests hold requests back, answer them with
 * an error or cut them off, then let them through and see what the page made of it. `card` finds a
 * widget by its heading and `reload` pulls the list down as a finger would, so failures set up by
 * a route have to be in place, or gone, before `reload` is called.
 */
import type { Page } from '@playwright/test'
import { expect, holdBack, signIn, signInByHand, signOut, test } from './fixtures'
import { push } from './screens'
import { atRest, swipe, swipeUntil } from './touch'

test.use({ hasTouch: true })

/**
 * A plain string matches any part of a heading, so a title that is also part of another one on the
 * same dashboard finds both cards.
 */
const card = (page: Page, title: string) =>
  page.locator('.widget-card').filter({ has: page.getByRole('heading', { name: title }) })
const reload = async (page: Page) => {
  // A list that is still being refreshed can't be pulled.
  await expect(page.locator('.van-pull-refresh__head')).toBeEmpty()
  await swipe(page, { x: 180, y: 120 }, { x: 0, y: 200 })
}
const TOTAL = '累计学习人次'

test('each dashboard shows its own figures, however late those of another one come', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Requests for the total of dashboard 1 are parked here as functions and go on only when these
  // are called, by which time dashboard 5 is on the screen.
  const late: (() => unknown)[] = []
  await page.route('**/content/studyPersonTime/1', (route) => {
    late.push(() => route.continue())
  })
  await page.goto('#/dashList')
  await page.getByRole('button', { name: /年度学习运营/ }).click()
  await expect(card(page, '课程总数')).toBeVisible()
  await expect(card(page, TOTAL)).toHaveCount(0)
  await page.goBack()
  await page.getByRole('button', { name: /华东分公司学习/ }).click()
  const digits = card(page, TOTAL).getByRole('img')
  await expect(digits).toBeVisible()
  const own = await digits.getAttribute('aria-label')
  await Promise.all(late.map((send) => send()))
  // An answer that is rightly ignored leaves nothing to wait for, so a fixed pause gives it the
  // chance to do harm before the figure is compared.
  await page.waitForTimeout(500)
  expect(own).not.toBe('12345678')
  await expect(digits).toHaveAttribute('aria-label', own!)
})

test('a widget comes once its figures do, and says later that they are old', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  const ranking = '**/login-info/orgLoginData/**'
  await page.route(ranking, (route) => route.fulfill({ status: 500 }))
  await page.goto('#/dashIndex/5')
  await expect(card(page, TOTAL)).toBeVisible()
  await expect(card(page, '各单位登录排行')).toHaveCount(0)
  // From here on nothing is tapped or pulled: the missing widget has to ask again by itself.
  await page.unroute(ranking)
  await expect(card(page, '各单位登录排行')).toBeVisible()

  // Two kinds of keeping figures: with the dashboard, and with the widget.
  const old = page.getByText('更新失败，以上是之前的数据')
  const failing = /content\/studyPersonTime|login-info\/orgLoginData/
  await page.route(failing, (route) => route.fulfill({ status: 500 }))
  await reload(page)
  await expect(old).toHaveCount(2)
  await expect(card(page, TOTAL)).toBeVisible()
  await expect(card(page, '各单位登录排行')).toBeVisible()
  await page.unroute(failing)
  await reload(page)
  await expect(old).toHaveCount(0)
})

test('twins differ, and an unknown widget keeps no refresh waiting', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/dashIndex/2')
  await expect(card(page, '学习人次')).toContainText('单位次')
  await expect(card(page, '学习人数')).toContainText('单位人')
  const curve = (title: string) => card(page, title).locator('svg path[stroke="#BCED7A"]').first()
  await expect(curve('学习人数')).toBeAttached()
  // The two curves have the same colour and kind, so only the path data can show that each is
  // drawn from figures of its own.
  expect(await curve('学习人次').getAttribute('d')).not.toBe(
    await curve('学习人数').getAttribute('d'),
  )
  await expect(card(page, '课程热度（人数）')).toContainText('人数')
  // Without a name of its own it goes by the other one.
  await expect(card(page, '未命名图表')).toHaveCount(2)
  await reload(page)
  // At rest the transform is `none` or a matrix whose last number, the vertical shift, is 0. A
  // refresh that still waits keeps the track pulled down, as in `matrix(1, 0, 0, 1, 0, 50)`, which
  // doesn't match.
  await expect(page.locator('.van-pull-refresh__track')).toHaveCSS('transform', /none|, 0\)$/)
})

test('all kinds of widgets are drawn, and a swipe over a chart scrolls', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/dashIndex/1')
  await expect(page.locator('.widget-card')).toHaveCount(33, { timeout: 60_000 })
  const area = page.locator('.list-scroll__area')
  const chart = card(page, '每月学习人次').locator('svg')
  await card(page, '每月学习人次').scrollIntoViewIfNeeded()
  const box = (await chart.boundingBox())!
  const before = await area.evaluate((element) => element.scrollTop)
  await swipe(page, { x: box.x + 100, y: box.y + 100 }, { x: 0, y: -200 })
  // The swipe covers 200 pixels, but part of it can be lost before scrolling begins, so more than
  // 50 is enough.
  await expect
    .poll(() => area.evaluate((element) => element.scrollTop))
    .toBeGreaterThan(before + 50)
})

test('a step back finds a dashboard in its place, though charts above it come last', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/dashIndex/1')
  const all = page.locator('.widget-card')
  await expect(all).toHaveCount(33, { timeout: 60_000 })
  const area = page.locator('.list-scroll__area')
  const place = () => area.evaluate((element) => element.scrollTop)
  await area.evaluate((element) => element.scrollTo(0, 4000))
  await push(page, '/profile/setting')
  await expect(page.getByRole('heading', { name: '设置' })).toBeVisible()
  // Two holds make the return come in two stages: first the dashboard's own description, then the
  // contents of its widgets. The lookahead lets contents that begin with `course` pass, so some
  // charts are there early and others push in above them later.
  const letGo = await holdBack(page, /content\/(?!course)/)
  const letBegin = await holdBack(page, /dashboard\/info/)
  await page.goBack()
  await expect(area).toBeVisible()
  // Where a double tap on Back ends.
  await page.touchscreen.tap(187, 20)
  letBegin()
  // The place has to be nearly right while contents are still held back, and exactly 4000 once all
  // 33 cards are there.
  await expect.poll(place).toBeGreaterThan(3900)
  letGo()
  await expect(all).toHaveCount(33, { timeout: 60_000 })
  expect(await atRest(place)).toBe(4000)
})

test('feedback survives a lost line, and is sent once', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/dashList')
  await page.getByRole('button', { name: /华东分公司学习/ }).click()
  await page.getByRole('button', { name: '快速反馈' }).click()
  const send = page.getByRole('button', { name: '提交' })
  const text = page.getByRole('textbox', { name: '描述' })
  await text.fill('数'.repeat(100))
  await send.click()
  await expect(page.getByText('请选择问题类型')).toBeVisible()
  await page.getByRole('button', { name: '找不到想看的数据' }).click()
  await page.getByRole('button', { name: '数据不准确' }).click()
  // Cuts off the first attempt only; the later one reaches the server.
  await page.route('**/info/feedback', (route) => route.abort(), { times: 1 })
  await send.click()
  const toast = page.locator('.van-toast')
  await expect(toast).toBeVisible()
  // `elementFromPoint` passes over elements that take no pointer events, so these are switched on
  // before asking what lies topmost at the middle of the toast.
  const onTop = await toast.evaluate((element) => {
    const { x, y, width, height } = element.getBoundingClientRect()
    element.style.pointerEvents = 'auto'
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
  })
  expect(onTop).toBe(true)

  // The step back closes the form alone: the address is still that of the dashboard, and the text
  // is there when the form opens again.
  await page.goBack()
  await expect(send).toBeHidden()
  await expect(page).toHaveURL(/dashIndex\/5/)
  await page.getByRole('button', { name: '快速反馈' }).click()
  await expect(text).toHaveValue('数'.repeat(100))
  await page.setViewportSize({ width: 812, height: 375 })
  await swipeUntil(page, { x: 406, y: 200 }, { x: 0, y: -180 }, send)
  // Two quick taps must leave one record. The comparison with a list of one also shows that the
  // attempt cut off earlier left none.
  await send.dblclick()
  await expect(page.getByText('反馈已提交')).toBeVisible()
  expect(demo.state.dashboard.feedbacks).toEqual([
    { memberId: 'member-1', dashboardId: '5', type: 3, content: '数'.repeat(100) },
  ])
})

test('the next member on the phone sees only their own', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/dashList')
  await expect(page.getByRole('button', { name: /发布于/ })).toHaveCount(6)
  await signOut(page)
  await signInByHand(page, 'emma')
  await expect(page).toHaveURL(/home/)
  await page.goto('#/home/profile')
  await page.getByRole('button', { name: '数据看板' }).click()
  await expect(page.getByRole('button', { name: /发布于/ })).toHaveText(/设计团队/)
  // Going to the address directly passes by the list, so the dashboard itself must turn this
  // member away.
  await page.goto('#/dashIndex/1')
  await expect(page.locator('.status')).toBeVisible()
  await expect(page.locator('.widget-card')).toHaveCount(0)
})
