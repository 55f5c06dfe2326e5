/*
 * Drives the points mall and the points exchange in a browser as a signed-in member, and compares
 * what the screen says with what the demo back end holds in memory. A test usually signs in, notes
 * the number of orders, sets up a disturbance or a route, acts, and then reads orders and points
 * from the state. Page and test meet in one `demo` object, so a test can also change prices, stock
 * or sessions behind the page's back. Disturbances are set right before the tap they are meant
 * for, since one with `times: 1` is spent on the first request that matches.
 */
import type { Page } from '@playwright/test'
import { changeBalance } from '../demo/engagement'
import type { Demo } from '../demo/server'
import { expect, holdBack, signIn, signInByHand, signOut, test } from './fixtures'
import { button, tapTwice, tapUntil } from './touch'

/** The points mall: what is paid, where it goes, and what happens when the line breaks in between. */

const LEARNER = 'member-1'
/**
 * A member without an entry counts as having 60 points, the start of the sums below: one goods-2
 * costs 8, so one order leaves 52, and two pieces or two orders leave 44. With `??` a stored
 * balance of 0 stays 0.
 */
const points = (demo: Demo, id = LEARNER) => demo.state.engagement.points.get(id) ?? 60
/**
 * The state holds orders of this member from the start, as the receipt test shows, so callers note
 * the length first and judge by the difference. It filters anew at each call, which lets
 * `expect.poll` watch the number grow.
 */
const orders = (demo: Demo, id = LEARNER) =>
  demo.state.mall.orders.filter(({ memberId }) => memberId === id)

const tap = (page: Page, name: string) => button(page, name).tap()

/**
 * Returns once the form's heading is there, with the delivery still to be chosen: a submission
 * straight after this is refused with a request for the pick-up region, so callers go on with
 * `choose` or 快递.
 */
async function openOrder(page: Page, goods: string): Promise<void> {
  await page.goto(`#/integral-mall/detail/${goods}`)
  await tapUntil(button(page, '立即兑换'), page.getByRole('heading', { name: '确认订单' }))
}

async function choose(page: Page, field: string, choice: string): Promise<void> {
  await tap(page, field)
  await page.locator('.van-picker').getByText(choice).tap()
  await tap(page, '确认')
  // Two pickers are often used in a row. If the first were still on its way out, `.van-picker`
  // could match both, and the next choice might land in the wrong one.
  await expect(page.locator('.van-picker')).toBeHidden()
}

test('the mall opens without its slowest answer, and an order waits while its goods are looked at', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // The handler neither continues, fulfils nor aborts, so this request stays open. If the mall
  // waited for it before showing its goods, the link below would not turn up.
  await page.route('**/lottery-activity/activity-info', () => {})
  await page.goto('#/integral-mall/index')
  await page
    .getByRole('link', { name: /帆布通勤包/ })
    .first()
    .tap()
  const note = page.getByRole('textbox', { name: '备注' })
  await tapUntil(button(page, '立即兑换'), note)
  await note.fill('放在前台')
  await page.getByRole('button', { name: /帆布通勤包/ }).tap()
  await tapUntil(button(page, '立即兑换'), note)
  await expect(note).toHaveValue('放在前台')
  // Two steps back have to reach the mall: from the form to the goods, and from there to the list.
  // Had the second visit to the goods left entries of its own in the history, two steps would end
  // short of it.
  await page.goBack()
  await page.goBack()
  await expect(page.getByRole('heading', { name: '积分商城' })).toBeVisible()
})

test(
  'an order whose answer gets lost is paid once and shown',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    const before = orders(demo).length
    await openOrder(page, 'goods-2')
    await tap(page, '快递')
    await tap(page, '请选择收货地址')
    await page.getByText('林晓').tap()
    await expect(page.getByText('世纪大道 88 号')).toBeVisible()
    await expect(button(page, '确认并提交订单')).toBeEnabled()
    // With `lose` the back end takes the order, but its answer doesn't reach the page. The page
    // has to find out by itself that the order exists; a second one would show below as 2 orders
    // and 44 points.
    demo.state.control.disturbances = [
      { path: 'mall/order-front', method: 'POST', lose: true, times: 1 },
    ]
    await tap(page, '确认并提交订单')
    await expect(page.getByText('商品兑换成功')).toBeVisible()
    await expect(page.getByText('世纪大道 88 号')).toBeVisible()
    expect([orders(demo).length - before, points(demo)]).toEqual([1, 52])

    // The success screen doesn't outlast a reload: the order list stands in its place, and one
    // step back leads to the goods, not to the form that was already sent.
    await page.reload()
    await expect(page.getByRole('heading', { name: '我的商城订单' })).toBeVisible()
    await page.goBack()
    await expect(page.getByRole('heading', { name: '商品详情' })).toBeVisible()
    expect(points(demo)).toBe(52)
  },
)

// A tap does nothing if what it asks first gets lost, and a reload forgets the way.
test(
  'from the mall one step leads back, however many goods were exchanged there',
  { tag: ['@goodLine', '@straightIn'] },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/profile/setting')
    await expect(page.getByRole('heading', { name: '设置' })).toBeVisible()
    await page.goto('#/integral-mall/index')
    for (const goods of [/帆布通勤包/, /硬壳方格笔记本/]) {
      await page.getByRole('link', { name: goods }).first().tap()
      await tap(page, '立即兑换')
      await choose(page, '请选择提货地区', '杭州')
      await choose(page, '请选择提货地点', '滨江')
      await tap(page, '确认并提交订单')
      await tap(page, '返回至积分商城首页')
    }
    await expect(page.getByRole('heading', { name: '积分商城' })).toBeVisible()
    await page.goBack()
    await expect(page.getByRole('heading', { name: '设置' })).toBeVisible()
  },
)

test('an order in doubt is looked for before it is sent again', async ({ page, demo }) => {
  await signIn(page, demo)
  const before = orders(demo).length
  await openOrder(page, 'goods-2')
  const submit = page.getByRole('button', { name: '确认并提交订单' })
  // What is missing is said without a network, too, and nothing else takes its place.
  await page.route('**/goods-front/goods-2', (route) => route.abort())
  const asked = page.waitForEvent('requestfailed')
  await submit.tap()
  await asked
  // The failed request gets a moment to bring up a message of its own. Checked at once, the toast
  // could still be right and be replaced by a network error directly afterwards.
  await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 100)))
  await expect(page.locator('.van-toast')).toHaveText('请选择提货地区', { timeout: 1000 })
  await page.unroute('**/goods-front/goods-2')
  await choose(page, '请选择提货地区', '杭州')
  await choose(page, '请选择提货地点', '滨江')
  const lost = { path: 'mall/order-front', method: 'POST', lose: true, times: 1 }
  demo.state.control.disturbances = [lost]
  // The list answers before the order is sent, and not after it.
  let unanswered = 0
  // Until the order is stored, the list answers as usual; from then on it is aborted and counted.
  // So the page can't learn from the list that its lost order has arrived.
  await page.route('**/my-order-list*', (route) => {
    if (orders(demo).length === before) return route.continue()
    unanswered++
    return route.abort()
  })
  await submit.tap()
  // At once, and when the screen has loaded anew.
  await expect.poll(() => unanswered).toBe(2)
  expect(orders(demo).length).toBe(before + 1)
  await expect(submit).toBeEnabled()
  await page.unroute('**/my-order-list*')
  // Now the list answers again. The tap has to end in success with still one new order: 60 - 8 =
  // 52, where a second one would leave 44.
  await submit.tap()
  await expect(page.getByText('商品兑换成功')).toBeVisible()
  expect([orders(demo).length - before, points(demo)]).toEqual([1, 52])
})

/** Orders goods, and closes the app before anybody can tell that the order was taken. */
async function orderUnheard(page: Page, demo: Demo, note: string): Promise<void> {
  const before = orders(demo).length
  await openOrder(page, 'goods-2')
  await choose(page, '请选择提货地区', '杭州')
  await choose(page, '请选择提货地点', '滨江')
  await page.getByRole('textbox', { name: '备注' }).fill(note)
  const lost = { path: 'mall/order-front', method: 'POST', lose: true, times: 1 }
  demo.state.control.disturbances = [lost]
  // The route outlives this function: the list stays out of reach until the caller takes it away.
  // Both callers do so after their reload, so the page can't find the order any earlier.
  await page.route('**/my-order-list*', (route) =>
    orders(demo).length > before ? route.abort() : route.continue(),
  )
  await tap(page, '确认并提交订单')
  await expect.poll(() => orders(demo).length).toBe(before + 1)
  await page.goto('#/integral-mall/detail/goods-2')
}

test(
  'an order in doubt is found after the app was closed',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    const before = orders(demo).length
    // It takes more than half of them.
    demo.state.engagement.points.set(LEARNER, 10)
    await orderUnheard(page, demo, '')
    await page.reload()
    await page.unroute('**/my-order-list*')
    // The order that is found answers this tap: success is shown without the form. 10 - 8 = 2
    // shows that it was paid once, and also that the 2 points left, too few for another piece,
    // don't stand in the way.
    await tap(page, '立即兑换')
    await expect(page.getByText('商品兑换成功')).toBeVisible()
    expect(points(demo)).toBe(2)
    demo.state.engagement.points.set(LEARNER, 52)
    await page.goBack()
    // Whoever wants another one gets the form.
    await page.getByRole('button', { name: '立即兑换' }).tap()
    await expect(page.getByRole('heading', { name: '确认订单' })).toBeVisible()
    await expect(page.getByRole('button', { name: '确认并提交订单' })).toBeEnabled()
    expect([orders(demo).length - before, points(demo)]).toEqual([1, 52])
  },
)

test(
  'days after an order that arrived unheard, its goods are ordered by an empty form',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    const before = orders(demo).length
    await orderUnheard(page, demo, '送给小李')
    // Moves the browser's clock on by 3 * 86,400,000 ms, three days; the back end keeps its own
    // time. It is installed before the reload, so that the page starts with the new date and finds
    // its earlier order long past.
    await page.clock.install({ time: Date.now() + 3 * 86_400_000 })
    await page.reload()
    await page.unroute('**/my-order-list*')
    await tap(page, '立即兑换')
    const note = page.getByRole('textbox', { name: '备注' })
    await expect(note).toHaveValue('')
    await expect(page.getByText('商品兑换成功')).toBeHidden()
    await note.fill('给自己')
    await choose(page, '请选择提货地区', '杭州')
    await choose(page, '请选择提货地点', '滨江')
    await tap(page, '确认并提交订单')
    await expect(page.getByText('商品兑换成功')).toBeVisible()
    expect([orders(demo).length - before, points(demo)]).toEqual([2, 44])
  },
)

test('what is left of an order that was given up says so', async ({ page, demo }) => {
  await signIn(page, demo)
  await openOrder(page, 'goods-2')
  const note = page.getByRole('textbox', { name: '备注' })
  await note.fill('送给小李')
  await page.goBack()
  await tap(page, '立即兑换')
  await expect(note).toHaveValue('送给小李')
  const resumed = page.locator('.resumed-note')
  // Coming back without a reload needs no explanation, so the hint stays away. After the reload
  // below the same note stands there together with the hint, whose button asks before it empties
  // the form.
  await expect(resumed).toBeHidden()
  await page.reload()
  await expect(note).toHaveValue('送给小李')
  await resumed.getByRole('button').tap()
  await page.getByRole('dialog').getByRole('button', { name: '放弃' }).tap()
  await expect(note).toHaveValue('')
  await expect(resumed).toBeHidden()
})

test('whoever leaves while an order goes out stays where they are', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/integral-mall/index')
  const home = page.getByRole('heading', { name: '积分商城' })
  await expect(home).toBeVisible()
  await page.goto('#/integral-mall/detail/goods-2')
  const check = await holdBack(page, '**/validate-order*')
  await tap(page, '立即兑换')
  await page.goBack()
  // Waiting for the answer must begin before it is let go. The half second afterwards gives the
  // page time to move on to the form by mistake; without it the check for the mall could pass too
  // early.
  const checked = page.waitForResponse(/validate-order/)
  check()
  await checked
  await page.waitForTimeout(500)
  await expect(home).toBeVisible()
  await page.unrouteAll()

  const before = orders(demo).length
  await openOrder(page, 'goods-2')
  await choose(page, '请选择提货地区', '杭州')
  await choose(page, '请选择提货地点', '滨江')
  // The answer takes 1.5 s, long enough to go back while the order is under way. Its success has
  // to be told on the goods' page, without pulling the member to another screen.
  demo.state.control.disturbances = [
    { path: 'mall/order-front', method: 'POST', delay: 1500, times: 1 },
  ]
  const sent = page.waitForRequest((request) => request.method() === 'POST')
  await tap(page, '确认并提交订单')
  await sent
  await page.goBack()
  await expect(page.getByText('商品兑换成功')).toBeVisible()
  await expect(page.getByRole('heading', { name: '商品详情' })).toBeVisible()
  expect(orders(demo).length - before).toBe(1)
})

test('an order follows its address through all changes', async ({ page, demo }) => {
  demo.state.control.lag = new Map()
  demo.state.mall.addresses = []
  await signIn(page, demo)
  await openOrder(page, 'goods-2')
  await page.getByRole('textbox', { name: '数量' }).fill('3')
  await page.getByPlaceholder('请输入备注内容').fill('周五前送到')
  await tap(page, '快递')
  await tap(page, '新增收货地址')
  await page.getByPlaceholder('填写收件人姓名').fill('林晓')
  await page.getByPlaceholder('填写收件人联系电话').fill('021-5555666')
  await tap(page, '保存')
  await expect(page.getByText('详细地址不能为空')).toBeVisible()
  await page.getByPlaceholder('填写收件人详细地址').fill('上海路 1 号')
  await tap(page, '保存')

  const card = page.locator('.address')
  await expect(card).toContainText('上海路 1 号')
  await expect(page.getByRole('textbox', { name: '数量' })).toHaveValue('3')
  await expect(page.getByPlaceholder('请输入备注内容')).toHaveValue('周五前送到')

  await card.getByRole('button').tap()
  await tap(page, '编辑')
  await page.getByPlaceholder('填写收件人详细地址').fill('北京路 2 号')
  // A name matches as a substring unless `exact` is set: 新增收货地址 contains 收货地址, so a heading with
  // that text would pass for the list's.
  const list = page.getByRole('heading', { name: '收货地址', exact: true })
  await tapUntil(button(page, '保存'), list)
  await page.goBack()
  await expect(card).toContainText('北京路 2 号')

  await card.getByRole('button').tap()
  await tap(page, '删除')
  await tap(page, '确认')
  await expect(page.getByText('删除成功')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('button', { name: '新增收货地址' })).toBeVisible()
  await expect(page.getByRole('textbox', { name: '数量' })).toHaveValue('3')

  // Behind a reload and another sign-in it is as it was.
  demo.state.account.sessions.clear()
  // Without a session the reload ends at the sign-in. From there the member has to land on the
  // form again, with amount, note and delivery as they were, and not on some front page.
  await page.reload()
  await signInByHand(page)
  await expect(page.getByRole('heading', { name: '确认订单' })).toBeVisible()
  await expect(page.getByRole('textbox', { name: '数量' })).toHaveValue('3')
  await expect(page.getByPlaceholder('请输入备注内容')).toHaveValue('周五前送到')
  await expect(button(page, '快递')).toHaveAttribute('aria-pressed', 'true')
})

// Whoever taps again after a lost answer knows the new stock, and reads of that.
test(
  'the last piece goes to whoever is first',
  { tag: ['@goodLine', '@atOnce'] },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await openOrder(page, 'goods-3')
    await choose(page, '请选择提货地区', '杭州')
    await choose(page, '请选择提货地点', '滨江')
    await page.getByPlaceholder('请输入备注内容').fill('谢谢')
    // Index 2 is goods-3. Its stock falls to 0 after the form was opened, so the page still goes
    // by the old one and the refusal comes with the submission, before any points are taken.
    demo.state.mall.goods[2]!.inventory = 0
    await tap(page, '确认并提交订单')
    await expect(page.getByText('商品库存不够')).toBeVisible()
    await expect(page.getByPlaceholder('请输入备注内容')).toHaveValue('谢谢')
    expect(points(demo)).toBe(60)

    await tap(page, '确认并提交订单')
    await expect(page.getByText('超出库存上限')).toBeVisible()
    demo.state.mall.goods[2]!.inventory = 9
    // The block is repeated as a whole: a tap that brings no success within two seconds is
    // followed by another, as the page may first have to learn that there are 9 pieces again.
    await expect(async () => {
      await tap(page, '确认并提交订单')
      await expect(page.getByText('商品兑换成功')).toBeVisible({ timeout: 2000 })
    }).toPass()
  },
)

test('a wrong amount is put right and not ordered by the same tap', async ({ page, demo }) => {
  await signIn(page, demo)
  const before = orders(demo).length
  await openOrder(page, 'goods-2')
  await choose(page, '请选择提货地区', '杭州')
  await choose(page, '请选择提货地点', '滨江')
  const amount = page.getByRole('textbox', { name: '数量' })
  await amount.fill('0')
  await tap(page, '确认并提交订单')
  await expect(page.getByText('商品数量有误')).toBeVisible()
  // The tap finds the mistake and corrects it, from 0 to 1. It must not go on to order that one
  // piece, an amount the member hasn't typed.
  await expect(amount).toHaveValue('1')
  await amount.fill('999')
  // Leaving the field is enough to have it checked, without a submission: 999 is above the stock
  // and is cut to 120.
  await amount.blur()
  await expect(page.getByText('超出库存上限')).toBeVisible()
  await expect(amount).toHaveValue('120')
  await expect(page.getByRole('heading', { name: '确认订单' })).toBeVisible()
  expect(orders(demo).length).toBe(before)
})

test('a double tap spends nothing', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/lottery/0/lottery-1')
  const confirm = page.getByRole('dialog').getByRole('button', { name: '确认' })
  const draw = page.getByRole('button', { name: /开始抽奖/ })
  // Bare touches don't wait until the button can be hit.
  await draw.tap({ trial: true })
  // Measured after the trial tap, which checks that the button stands still and can be hit but
  // doesn't touch it. Read earlier, the box could belong to a button that is still moving.
  const start = (await draw.boundingBox())!
  // The question's own button appears beneath this part of it.
  const under = { x: start.x + start.width * 0.7, y: start.y + start.height - 20 }
  // On a bad line the first ones may open nothing.
  await expect(() =>
    tapTwice(page, under, () => expect(confirm).toBeVisible({ timeout: 10_000 })),
  ).toPass()
  // The question must still be open here. A second touch that fell through to its 确认 would have
  // answered it already.
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()

  const before = orders(demo).length
  await openOrder(page, 'goods-2')
  await choose(page, '请选择提货地区', '杭州')
  await choose(page, '请选择提货地点', '滨江')
  await page.getByRole('button', { name: /硬壳方格笔记本/ }).tap()
  await page.getByRole('button', { name: '立即兑换' }).tap({ trial: true })
  const submit = page.getByRole('button', { name: '确认并提交订单' })
  await tapTwice(page, { x: 340, y: 780 }, () => expect(submit).toBeVisible())
  await page.getByRole('textbox', { name: '数量' }).fill('2')
  await submit.tap()
  await expect(page.getByText('商品兑换成功')).toBeVisible()
  // One order of two pieces costs 16 and leaves 44. Had the double tap sent the form as well,
  // there would be two orders and 60 - 8 - 16 = 36 points.
  expect([orders(demo).length - before, points(demo)]).toEqual([1, 44])
})

test('goods are looked for, spoken of and left; the next search begins with an empty field', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto(`#/integral-mall/list/goods-category-1/${encodeURIComponent('办公好物')}`)
  const search = page.getByRole('link', { name: '搜索' })
  const field = page.getByRole('searchbox')
  await search.tap()
  await expect(field).toBeFocused()
  await field.fill('包')
  await field.press('Enter')
  const found = page.getByRole('link', { name: /帆布通勤包/ })
  await expect(found).toBeVisible()
  await expect(field).not.toBeFocused()

  await found.tap()
  await page.getByPlaceholder('说点什么').fill('背了一年，还是很新')
  await tap(page, '发送')
  await expect(page.getByText('背了一年，还是很新')).toBeInViewport({ ratio: 0.9 })
  // Nothing but the list itself scrolls: nobody could bring its frame back.
  await expect(page.locator('.list-scroll:visible')).toHaveJSProperty('scrollTop', 0)
  await page.goBack()
  await expect(field).toHaveValue('包')
  await expect(found).toBeVisible()
  // One step back from the results leaves the search altogether, though a word was looked for in
  // between. Opening it by its link begins afresh, whereas coming back from the goods kept word
  // and results.
  await page.goBack()
  await search.tap()
  await expect(field).toBeFocused()
  await expect(field).toHaveValue('')
  await expect(found).toHaveCount(0)
})

test('only what is confirmed filters the goods, until they are opened anew', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  const category = `#/integral-mall/list/goods-category-1/${encodeURIComponent('办公好物')}`
  await page.goto(category)
  const cards = page.locator('.goods-card')
  await expect(cards).toHaveCount(9)
  await tap(page, '筛选商品')
  const [from, to] = [page.getByLabel('积分范围 ≥'), page.getByLabel('积分范围 ≤')]
  await from.fill('20')
  await to.fill('10')
  await tap(page, '确认')
  await expect(page.getByText('请输入正确的积分范围', { exact: true })).toBeVisible()
  await from.fill('10')
  await to.fill('20')
  await tap(page, '确认')
  await expect(cards).toHaveCount(4)
  await tap(page, '筛选商品')
  await from.fill('99')
  // Another order is to be seen: the panel makes way for it.
  await tap(page, '上架时间')
  await expect(from).toBeHidden()
  await expect(cards).toHaveCount(4)
  await cards.first().tap()
  await expect(page.getByRole('heading', { name: '商品详情' })).toBeVisible()
  await page.goBack()
  await expect(cards).toHaveCount(4)

  await page.goto('#/integral-mall/index')
  await expect(page.getByRole('heading', { name: '积分商城' })).toBeVisible()
  const asked: string[] = []
  page.on('request', (request) => asked.push(request.url()))
  await page.goto(category)
  await expect(cards).toHaveCount(9)
  // `\d` asks for a digit: `integralStart=10` would be caught, an empty `integralStart=` would
  // not. Nine cards alone wouldn't tell whether a filtered request had gone out first.
  expect(asked.filter((url) => /integral(Start|End)=\d/.test(url))).toEqual([])
})

test(
  'class hours are never exchanged at the rate of credits',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/profile/Integral-exchange')
    await expect(page.getByText('12 学分')).toBeVisible()
    await tap(page, '课时兑换')
    await expect(page.getByText('36 课时')).toBeVisible()
    demo.state.control.disturbances = [
      { path: 'integral-exchange/available', delay: 1200, times: 1 },
    ]
    // Catches the next matching request, the one for credits, which the delay of 1.2 s hits. By
    // the time it is answered the page is back at class hours, and the late balance must not
    // overwrite their 36.
    const late = page.waitForRequest(/integral-exchange\/available/)
    await tap(page, '学分兑换')
    await tap(page, '课时兑换')
    await expect(page.getByText('36 课时')).toBeVisible()
    await (await late).response()
    await page.waitForTimeout(300)
    await expect(page.getByText('36 课时')).toBeVisible()

    await page.getByRole('textbox', { name: '数量' }).fill('6')
    demo.state.control.disturbances = [
      { path: 'system/integral-exchange', method: 'POST', lose: true, times: 1 },
    ]
    await tap(page, '立即兑换')
    // Class hours go one for one, so 60 + 6 = 66. At the credits' rate of 2.5 it would be 15
    // points and a balance of 75.
    await expect(page.getByText('用 6 课时兑换 6 积分？')).toBeVisible()
    await tap(page, '确认')
    await expect(page.getByText('积分兑换成功')).toBeVisible()
    expect(points(demo)).toBe(66)
    await page.goto('#/my-iflow')
    await expect(page.locator('.balance')).toContainText('66')
  },
)

test('points from elsewhere do not pass for an exchange that got lost', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/profile/Integral-exchange')
  await expect(page.getByText('12 学分')).toBeVisible()
  await page.getByRole('textbox', { name: '数量' }).fill('2')
  const path = 'system/integral-exchange'
  demo.state.control.disturbances = [{ path, method: 'POST', status: 500, times: 1 }]
  const sent = page.waitForRequest((request) => request.method() === 'POST')
  await tap(page, '立即兑换')
  await tap(page, '确认')
  await sent
  const member = demo.state.account.members.find(({ id }) => id === LEARNER)!
  // Gives exactly the 5 points that 2 credits at 2.5 would have brought. A page that merely
  // compared balances would take them for its exchange; it has to admit that it can't tell.
  changeBalance({ state: demo.state, member }, { score: 5, ruleName: '每日登录' })
  await expect(page.getByText('暂时无法确认是否已成功')).toBeVisible()
})

test(
  'a price that has changed is told before anything is paid',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    const before = orders(demo).length
    await openOrder(page, 'goods-2')
    await choose(page, '请选择提货地区', '杭州')
    await choose(page, '请选择提货地点', '滨江')
    // Index 1 is goods-2. The form was opened at the old price of 8, so the change comes to light
    // on submission. Cancelling has to leave the number of orders as it was and show the new
    // price.
    demo.state.mall.goods[1]!.integral = 10
    await tap(page, '确认并提交订单')
    await expect(page.getByText('价格已变为 10 积分，是否继续？')).toBeVisible()
    await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
    await expect(page.getByText('10 积分').first()).toBeVisible()
    expect(orders(demo).length).toBe(before)

    await page.goto('#/profile/Integral-exchange')
    await expect(page.getByText('1 学分= 2.5 积分')).toBeVisible()
    // The page has already shown 2.5 when this fixed answer takes over. The tap has to ask for the
    // rate again, so that question and page both speak of 1.
    await page.route('**/integral-exchange-rule?type=0', (route) =>
      route.fulfill({ json: { integral: 1 } }),
    )
    await tap(page, '立即兑换')
    await expect(page.getByText('用 1 学分兑换 1 积分？')).toBeVisible()
    await expect(page.getByText('1 学分= 1 积分')).toBeVisible()
    expect(points(demo)).toBe(60)
  },
)

test('an exchange waits for a late balance, and a rate that gets lost takes nothing away', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  const letGo = await holdBack(page, '**/integral-exchange/available*')
  await page.goto('#/profile/Integral-exchange')
  const amount = page.getByRole('textbox', { name: '数量' })
  await amount.fill('2')
  // Tapped while the balance is still held back. The tap must not be lost: its question appears
  // once the balance is let go, with 2 * 2.5 = 5 points.
  await tap(page, '立即兑换')
  letGo()
  await expect(page.getByText('用 2 学分兑换 5 积分？')).toBeVisible()
  await tap(page, '取消')

  demo.state.control.disturbances = [{ path: 'integral-exchange-rule', lose: true, times: 1 }]
  await button(page, '立即兑换').tap()
  await expect(page.getByText('当前网络状态不佳')).toBeVisible()
  await expect(amount).toHaveValue('2')
  await button(page, '立即兑换').tap()
  await expect(page.getByText('用 2 学分兑换 5 积分？')).toBeVisible()
})

test(
  'points that come while their member goes back stand in the ledger',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/my-iflow')
    const balance = page.locator('.balance b')
    await expect(balance).toHaveText('60')
    await page.getByRole('link', { name: '积分兑换' }).tap()
    await page.getByRole('textbox', { name: '数量' }).fill('2')
    const answer = await holdBack(page, '**/system/integral-exchange', 'POST')
    const sent = page.waitForRequest((request) => request.method() === 'POST')
    await tap(page, '立即兑换')
    await tap(page, '确认')
    await sent
    await page.goBack()
    await expect(balance).toHaveText('60')
    answer()
    // The ledger is already open when the answer comes, and has to take up the 5 points without a
    // reload: 60 + 5 = 65.
    await expect(balance).toHaveText('65')
  },
)

test(
  'receipt and comment complete an order with all its lines',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/my-integral-mall-order')
    await page.getByRole('tab', { name: '待收货' }).tap()
    const cards = page.locator('.card-rows article')
    // Three cards, but two of them are lines of one order. Receipt is confirmed for the whole
    // order, so one tap takes both away and leaves one.
    await expect(cards).toHaveCount(3)
    await cards.first().getByRole('button', { name: '确认收货' }).tap()
    await page.getByRole('dialog').getByRole('button', { name: '确认收货' }).tap()
    await expect(page.getByText('订单已经确认')).toBeVisible()
    // Both lines of the order have gone.
    await expect(cards).toHaveCount(1)
    await page.getByRole('tab', { name: '待评价' }).tap()
    await cards.first().getByRole('button', { name: '评价', exact: true }).tap()
    await tap(page, '提交')
    await expect(page.getByText('请输入内容再提交')).toBeVisible()
    await page.getByPlaceholder('请输入商品评价').fill('很好用')
    await tap(page, '提交')
    await expect(page.getByText('评价成功')).toBeVisible()
    expect(orders(demo).flatMap(({ lines }) => lines.flatMap((one) => one.comment ?? []))).toEqual([
      '很好用',
    ])
  },
)

test('the next member on the phone finds nothing of the former', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/rank')
  await expect(page.getByText(/你当前排名 \d/)).toBeVisible()
  await openOrder(page, 'goods-2')
  await page.getByPlaceholder('请输入备注内容').fill('给林晓')
  await tap(page, '快递')
  await tap(page, '请选择收货地址')
  await page.getByText('林晓').tap()
  await expect(page.locator('.address')).toBeVisible()
  const before = orders(demo).length
  demo.state.control.disturbances = [
    { path: 'mall/order-front', method: 'POST', hold: 3000, times: 1 },
  ]
  // The order is held for 3 s, and the member signs out as soon as it has been sent. What becomes
  // of it is settled while the phone may already belong to somebody else.
  const sent = page.waitForRequest((request) => request.method() === 'POST')
  await tap(page, '确认并提交订单')
  await sent
  await signOut(page)
  await expect(page).toHaveURL(/login/)

  await page.getByPlaceholder('账号/邮箱').fill('emma')
  await page.getByPlaceholder('密码').fill('Emma-2026')
  await tap(page, '登录')
  await expect(page).toHaveURL(/#\/home/)
  await page.goto('#/integral-mall/order/goods-2')
  await tap(page, '快递')
  await expect(page.getByRole('button', { name: '新增收货地址' })).toBeVisible()
  await expect(page.getByPlaceholder('请输入备注内容')).toHaveValue('')

  // The order was taken after all: its member isn't offered it once more.
  await expect.poll(() => orders(demo).length).toBe(before + 1)
  await signOut(page)
  await signInByHand(page)
  await expect(page).toHaveURL(/#\/home/)
  await openOrder(page, 'goods-2')
  // An order that was taken leaves no draft: the form starts at amount 1 and without a note,
  // though its member never saw the success.
  await expect(page.getByRole('textbox', { name: '数量' })).toHaveValue('1')
  await expect(page.getByPlaceholder('请输入备注内容')).toHaveValue('')
})
