import type { Page } from '@playwright/test'
import type { Disturbance } from '../demo/kernel/disturbances'
import type { Demo } from '../demo/server'
import { expect, signIn, test } from './fixtures'

/** What is paid or published happens once and is told as it is, whatever becomes of the answer. */

const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap()
const confirm = (page: Page) =>
  page.getByRole('dialog').getByRole('button', { name: '确认', exact: true }).tap()

interface Deed {
  address: string
  open(page: Page): Promise<void>
  /** Each tap that the member makes to send it. */
  send(page: Page): Promise<void>
  /** Said once it is done. */
  done: string
  /** How often the back end has it. */
  count(demo: Demo): number
  points: number
}

const ledger = (demo: Demo, rule: string) =>
  demo.state.engagement.ledger.filter(({ ruleName }) => ruleName.startsWith(rule)).length

const deeds: Record<string, Deed> = {
  order: {
    address: 'mall/order-front',
    async open(page) {
      await page.goto('#/integral-mall/detail/goods-2')
      await tap(page, '立即兑换')
      await tap(page, '快递')
      await tap(page, '请选择收货地址')
      await page.getByText('林晓').tap()
    },
    send: (page) => tap(page, '确认并提交订单'),
    done: '商品兑换成功',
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
}

const faults: Record<string, Disturbance> = {
  'comes late': { path: '', delay: 1500 },
  'is lost after its first byte': { path: '', lose: true },
  'is lost before it began': { path: '', close: true },
  'is "not now"': { path: '', status: 429, retryAfter: 1 },
  'is a 504 while the server works on': { path: '', givenUp: true, hold: 6000 },
}

for (const [name, deed] of Object.entries(deeds)) {
  for (const [fault, disturbance] of Object.entries(faults)) {
    test(`one ${name} whose answer ${fault}`, async ({ page, demo }) => {
      demo.state.ranks.lottery.drawn = 2
      const former = deed.count(demo)
      await signIn(page, demo)
      await deed.open(page)
      demo.state.control.disturbances = [{ ...disturbance, path: deed.address, times: 1 }]
      await deed.send(page)
      if (disturbance.givenUp) {
        await expect(page.getByText('暂时无法确认是否已成功').last()).toBeVisible()
        await deed.send(page)
      }
      await expect(page.getByText(deed.done).last()).toBeVisible({ timeout: 20_000 })
      await expect.poll(() => deed.count(demo) - former).toBe(1)
      expect(demo.state.engagement.points.get('member-1')).toBe(60 + deed.points)
    })
  }
}
