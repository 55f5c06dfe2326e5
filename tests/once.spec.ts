/*
 * Sends six kinds of deeds while the server's answer comes late, gets lost or is refused, and
 * checks both the message on the page and the number of deeds in the back end. `deeds` knows how
 * to open, send and count each one, `faults` and `faultsOfAny` what happens to the answer, and the
 * loops at the end combine them into tests. A fault has an empty `path` until the test fills in
 * the deed's address. Counts are compared with the one taken before the page opens.
 */
import type { Page } from '@playwright/test'
import type { Disturbance } from '../demo/kernel/disturbances'
import type { Demo } from '../demo/server'
import { allowAll, expect, signIn, test } from './fixtures'
import { button, tapUntil } from './touch'

/** What is paid or published happens once and is told as it is, whatever becomes of the answer. */

const tap = (page: Page, name: string) => button(page, name).tap()
const confirm = (page: Page) =>
  page.getByRole('dialog').getByRole('button', { name: '确认', exact: true }).tap()

/** A finger that comes down twice hits whatever is there by then. */
async function tapThereAgain(page: Page): Promise<void> {
  // The test's click listener has left the last place in `window.name`, as in `120 640`. Tapping
  // the place and not the button lets an overlay or a new screen catch the tap, so a click must
  // have come first.
  const [x, y] = (await page.evaluate(() => window.name)).split(' ').map(Number)
  await page.touchscreen.tap(x!, y!)
}

interface Deed {
  address: string
  open(page: Page): Promise<void>
  /** Each tap that the member makes to send it. */
  send(page: Page): Promise<void>
  /** Said once it is done. */
  done: string
  /** How often the back end has it. */
  count(demo: Demo): number
  /**
   * What one success does to the member's points, none if absent. Starting from 60, an order with
   * -8 must leave 52; paid twice it would leave 44.
   */
  points?: number
  /** It may wait for a review, where nobody sees it: the member is asked before it goes again. */
  mayHide?: boolean
}

/**
 * Matches the beginning of the rule's name, so entries with something added after it count too.
 */
const ledger = (demo: Demo, rule: string) =>
  demo.state.engagement.ledger.filter(({ ruleName }) => ruleName.startsWith(rule)).length

const deeds: Record<string, Deed> = {
  order: {
    address: 'mall/order-front',
    async open(page) {
      await page.goto('#/integral-mall/detail/goods-2')
      await tapUntil(button(page, '立即兑换'), button(page, '快递'))
      await tap(page, '快递')
      await tap(page, '请选择收货地址')
      await page.getByText('林晓').tap()
    },
    send: (page) => tap(page, '确认并提交订单'),
    done: '商品兑换成功',
    // The fixed 22 drops out when the test subtracts the former count: 23 orders after 22 give 1
    // less 0.
    count: (demo) => demo.state.mall.orders.length - 22,
    points: -8,
  },
  draw: {
    address: 'lottery-activity/lottery',
    open: async (page) => void (await page.goto('#/lottery/0/lottery-1')),
    async send(page) {
      await page.getByRole('button', { name: /开始抽奖/ }).tap()
      await confirm(page)
    },
    done: '恭喜中奖',
    count: (demo) => demo.state.ranks.lottery.drawn - 2,
    points: -5,
  },
  exchange: {
    address: 'system/integral-exchange',
    async open(page) {
      await page.goto('#/profile/Integral-exchange')
      // The balance has to be on the screen before the amount is filled in.
      await expect(page.getByText('12 学分')).toBeVisible()
      await page.getByRole('textbox', { name: '数量' }).fill('2')
    },
    async send(page) {
      await tap(page, '立即兑换')
      await confirm(page)
    },
    done: '积分兑换成功',
    count: (demo) => ledger(demo, '学分兑换积分'),
    points: 5,
  },
  vote: {
    address: 'vote/front/app',
    async open(page) {
      await page.goto('#/profile/list/class-6')
      await tap(page, '发起投票')
      await page.getByPlaceholder('请输入投票标题').fill('周五去哪里')
      await page.getByPlaceholder('请填写你想要的问题').fill('选一个地方')
      const options = page.getByPlaceholder('请输入选项内容')
      await options.nth(0).fill('江边')
      await options.nth(1).fill('山上')
      await page.getByRole('button', { name: '截止日期' }).tap()
      const year = page.locator('.van-picker-column').first()
      // Next year keeps the deadline in the future on whatever day the test runs.
      await year.getByText(String(new Date().getFullYear() + 1)).tap()
      await page.locator('.van-picker__confirm').tap()
    },
    send: (page) => tap(page, '发布'),
    done: '发布成功',
    count: (demo) => demo.state.train.votes.filter(({ title }) => title === '周五去哪里').length,
  },
  post: {
    address: 'ask-bar/question/question',
    async open(page) {
      await page.goto('#/writeArticl/add/question')
      await page.getByPlaceholder('填写你的标题').fill('班前会十分钟够不够？')
      await page.locator('.rich-editor [contenteditable]').fill('大家都怎么安排？')
    },
    send: (page) => tap(page, '发布'),
    done: '发布成功',
    count: (demo) => demo.state.ask.posts.filter(({ title }) => title.startsWith('班前会')).length,
    mayHide: true,
  },
  'live session': {
    address: 'student/establish-gensee',
    async open(page) {
      await page.goto('#/activity/gensee/create/0')
      await page.getByLabel('名称').fill('新品发布会')
      await page.getByLabel('开始时间').tap()
      await tap(page, '确定')
      await page.getByLabel('预估时长').fill('45')
      await page.getByText('外部人员').tap()
    },
    send: (page) => tap(page, '创建'),
    done: '~创建成功~',
    count: (demo) => demo.state.live.sessions.length,
  },
}

/**
 * The delay of 1500 ms outlasts the pause of 500 ms between the extra taps, so both can fall while
 * the first sending is still under way.
 */
const faults: Record<string, Disturbance> = {
  'comes after more taps': { path: '', delay: 1500 },
  'is a 504 while the server works on': { path: '', givenUp: true, hold: 9000 },
}
/** All deeds are sent in the same way: for these one of them speaks for all. */
const faultsOfAny: Record<string, Disturbance> = {
  'is lost after its first byte': { path: '', lose: true },
  'is lost before it began': { path: '', close: true },
  'is "not now"': { path: '', status: 429, retryAfter: 1 },
}

for (const [name, deed] of Object.entries(deeds)) {
  // The order meets all five faults and the other five deeds two each, which makes 15 tests.
  const own = deed === deeds.order ? { ...faults, ...faultsOfAny } : faults
  for (const [fault, disturbance] of Object.entries(own)) {
    test(`one ${name} whose answer ${fault}`, async ({ page, demo }) => {
      // The draws are set to 2 before `former` is read, so that the draw counts from 0 to 1.
      demo.state.ranks.lottery.drawn = 2
      allowAll(demo)
      const former = deed.count(demo)
      await signIn(page, demo)
      // Listening in the capture phase notes a click even if a handler on the page stops it. The
      // script must be added before `open` loads the page.
      await page.addInitScript(() =>
        window.addEventListener('click', (event) => (window.name = `${event.x} ${event.y}`), true),
      )
      await deed.open(page)
      // Set after `open`, so that opening the page can't use it up; `times: 1` leaves a repeated
      // sending undisturbed. The address comes after the spread because it has to replace the
      // empty `path`.
      demo.state.control.disturbances = [{ ...disturbance, path: deed.address, times: 1 }]
      // It is looked for at once.
      if (disturbance.lose) demo.state.control.lag = undefined
      await deed.send(page)
      if (fault === 'comes after more taps') {
        await tapThereAgain(page)
        // No double tap any more: only the sending itself stands in its way.
        await page.waitForTimeout(500)
        await tapThereAgain(page)
      }
      // The member is told that the outcome is unknown and sends again. The count below must still
      // be 1, so the second sending may not make a second deed. Where the first might be hidden,
      // one more question has to be answered.
      if (disturbance.givenUp) {
        await expect(page.getByText('暂时无法确认是否已成功').last()).toBeVisible()
        await deed.send(page)
        if (deed.mayHide) await tap(page, '再发一次')
      }
      await expect(page.getByText(deed.done).last()).toBeVisible({ timeout: 20_000 })
      await expect.poll(() => deed.count(demo) - former).toBe(1)
      // Nobody's points are written down before they change.
      expect(demo.state.engagement.points.get('member-1') ?? 60).toBe(60 + (deed.points ?? 0))
    })
  }
}
