/*
 * Drives the lottery pages in a browser by touch and checks each outcome on the screen, in several
 * tests also in `demo.state`, the data behind the page. A test first sets up that state, such as
 * the draw counter, the points or a disturbance, then signs in and opens a hash route. A draw
 * takes two steps, the start button and then 确认, and costs 5 points, so the balance shows how
 * often it was charged.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, test } from './fixtures'
import { button, swipeUntil, tapUntil } from './touch'

/** Draws cost their points once, and prizes go where they were sent. */

const start = (page: Page) => page.getByRole('button', { name: /开始抽奖/ })
/**
 * Exact matching keeps a short name such as 确认 from also hitting a button whose longer name
 * contains it.
 */
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap()

test(
  'four quick taps are one draw, and its prize waits in the records',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    // The next prize is goods.
    demo.state.ranks.lottery.drawn = 2
    // Installed before the page loads, so that the page's timers run on this clock and `runFor`
    // can push them forward without a real wait.
    await page.clock.install()
    await signIn(page, demo)
    await page.goto('#/lottery/0/lottery-1')
    // All four clicks run in one synchronous task, leaving no pause between them as separate
    // Playwright taps would.
    await start(page).evaluate((button: HTMLButtonElement) => {
      for (let taps = 0; taps < 4; taps++) button.click()
    })
    await expect(page.getByText('此次抽奖需消耗5积分')).toBeVisible()
    await tap(page, '确认')
    await expect.poll(() => demo.state.engagement.points.get('member-1')).toBe(55)
    await page.getByRole('link', { name: '抽奖记录' }).tap()
    await expect(page.getByRole('button', { name: '去兑换' })).toHaveCount(3)
    // A count of zero passes at once, so five seconds of timers must fire first to give a late
    // popup its chance to appear.
    await page.clock.runFor(5000)
    await expect(page.getByText('恭喜中奖')).toHaveCount(0)
    expect(demo.state.ranks.lottery.drawn).toBe(3)
  },
)

test(
  'a draw whose answer gets lost still shows what it won',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    demo.state.ranks.lottery.drawn = 2
    await signIn(page, demo)
    await page.goto('#/lottery/0/lottery-1')
    await tapUntil(start(page), button(page, '确认'))
    // Set only once 确认 is in reach, right before the tap that sends the draw.
    demo.state.control.disturbances = [{ path: 'lottery-activity/lottery', lose: true, times: 1 }]
    await tap(page, '确认')
    const popup = page.getByRole('dialog').filter({ hasText: '恭喜中奖' })
    await expect(popup).toContainText('保温杯', { timeout: 15_000 })
    await expect(page.locator('.lattice__cell.active img')).toHaveAttribute('alt', '保温杯')
    // A second charge while recovering the result would leave 50.
    expect(demo.state.engagement.points.get('member-1')).toBe(55)
    await page.setViewportSize({ width: 812, height: 375 })
    await swipeUntil(page, { x: 100, y: 300 }, { x: 0, y: -250 }, button(page, '稍后兑换'))
    await tap(page, '立即兑换')
    await expect(page.getByText('奖品名称: 保温杯')).toBeVisible()
  },
)

test(
  'a draw of which nobody has heard is found by the next tap, though it took most of the points',
  { tag: ['@atOnce', '@goodLine'] },
  async ({ page, demo }) => {
    const { engagement, ranks, control } = demo.state
    ranks.lottery.drawn = 2
    engagement.points.set('member-1', 7)
    await signIn(page, demo)
    await page.goto('#/lottery/0/lottery-1')
    await start(page).tap()
    const ledger = '**/integral-detail/person-list*'
    // The points ledger stays readable until the draw counts, then fails: with `drawn` at 2
    // requests pass, at 3 they are aborted. The page can't learn from it whether the draw went
    // through.
    await page.route(ledger, (route) =>
      ranks.lottery.drawn > 2 ? route.abort() : route.continue(),
    )
    control.disturbances = [{ path: 'lottery-activity/lottery', lose: true, times: 1 }]
    await tap(page, '确认')
    await expect(page.getByText('暂时无法确认是否已成功')).toBeVisible()
    await page.unroute(ledger)
    await start(page).tap()
    await tap(page, '确认')
    await expect(page.getByRole('dialog').filter({ hasText: '恭喜中奖' })).toContainText('保温杯')
    // One draw takes 7 points to 2 and the counter from 2 to 3. The remaining 2 wouldn't pay for
    // another, so the second tap must bring back the first prize.
    expect([ranks.lottery.drawn, engagement.points.get('member-1')]).toEqual([3, 2])
  },
)

test('the page says why nobody can draw', async ({ page, demo }) => {
  await signIn(page, demo)
  for (const [id, word] of [
    ['lottery-2', /活动未开始/],
    ['lottery-3', /活动已结束/],
  ] as const) {
    await page.goto(`#/lottery/0/${id}`)
    await expect(page.getByRole('button', { name: word })).toBeDisabled()
  }
  await page.goto('#/lottery/0/lottery-4')
  await expect(page.locator('.status')).toContainText('活动已撤销')
})

// Where their points can't be read, they are asked first, and the back end refuses.
test('whoever has too few points draws nothing', { tag: '@goodLine' }, async ({ page, demo }) => {
  // Three points are fewer than the 5 a draw costs.
  demo.state.engagement.points.set('member-1', 3)
  await signIn(page, demo)
  await page.goto('#/lottery/0/lottery-1')
  await start(page).tap()
  await expect(page.getByText('积分不足')).toBeVisible()
  // The refusal must release the button again and leave no prize cell lit.
  await expect(start(page)).toBeEnabled()
  await expect(page.locator('.lattice__cell.active')).toHaveCount(0)
})

test('a prize is claimed once, whatever a late copy of the database says', async ({
  page,
  demo,
}) => {
  demo.state.control.lag = new Map()
  await signIn(page, demo)
  await page.goto('#/lottery-record')
  await page.getByRole('button', { name: '去兑换' }).first().tap()
  // A locator is looked up afresh at each use, so this one serves both the tap without an address
  // and the double click after one is chosen.
  const claim = page.getByRole('button', { name: '立即兑换' })
  await claim.tap()
  await expect(page.getByText('请选择收货地址')).toBeVisible()
  await tap(page, '从模版中选择')
  await page.getByText('林建国').tap()
  await expect(page.getByText('收货人: 林建国')).toBeVisible()
  await claim.evaluate((button: HTMLButtonElement) => {
    button.click()
    button.click()
  })
  await expect(page.getByText('兑换申请成功，等待管理员审核')).toBeVisible()
  await expect(page.getByRole('heading', { name: '兑换详情' })).toBeVisible()
  const puts = demo.state.requests.filter(({ path }) => path.includes('exchange-student'))
  // Counted after the details are shown, when the claim has gone through; a second click that got
  // past the page would make it two.
  expect(puts).toHaveLength(1)
  await page.goBack()
  // Going back must skip the claim form and land on the records.
  await expect(page.getByRole('heading', { name: '抽奖记录' })).toBeVisible()
  // Another phone still has the address of the claim.
  await page.goto('#/exchange/draw-5')
  await expect(page.getByRole('heading', { name: '兑换详情' })).toBeVisible()
})
