/*
 * Lets the demo refuse a request with an error code and checks that the member reads the reason or
 * is led elsewhere. Refusals made by `refuse` carry status 500 and last until the test clears
 * `control.disturbances`. The tests of the paper and the order then repeat the same step, which
 * must succeed without starting over.
 */
import { expect, signIn, test } from './fixtures'
import { enterPaper, option } from './paper'
import { button } from './touch'

/** Some back ends refuse by the status of a server's own trouble, and say by a code why. */

const refuse = (path: string, errorCode: number) => [{ path, status: 500, errorCode }]

test('a paper that may not go in yet stays open, and goes in later', async ({ page, demo }) => {
  await signIn(page, demo)
  await enterPaper(page)
  await option(page, 1, 'A').tap()
  const handIn = async () => {
    await button(page, '交卷').tap()
    await button(page, '确认').tap()
  }
  demo.state.control.disturbances = refuse('submitPaper', 30149)
  // The text in the request's body tells handing in from other submissions. The wait begins before
  // the taps, so that the answer can't slip by.
  const refused = page.waitForResponse((answer) =>
    Boolean(answer.request().postData()?.includes('submitType=Hand')),
  )
  await handIn()
  await refused
  await expect(page.getByText('未到允许交卷时间，请继续答题')).toBeVisible()
  demo.state.control.disturbances = []
  // Changing the answer shows that the paper can still be edited. B is stored as "1" below, so the
  // later choice is the one that counts.
  await option(page, 1, 'B').tap()
  await expect(option(page, 1, 'B').locator('input')).toBeChecked()
  await handIn()
  await expect(page.getByText('交卷成功').first()).toBeVisible()
  const [attempt] = demo.state.exam.standings.get('member-1 exam-4')!.attempts
  expect(attempt!.answers['lean-1']!.answer).toBe('1')
})

test(
  'a course that is asked for too often stays open, and comes with the next try',
  { tag: '@straightIn' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    demo.state.control.disturbances = [
      { path: 'info/course-2', status: 400, errorCode: 900008, times: 1 },
    ]
    await page.goto('#/study/course/detail/course-2')
    await expect(page.getByText('您的操作过于频繁，请稍后再试')).toBeVisible()
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).tap()
    await page.getByRole('button', { name: '重新加载' }).tap()
    await expect(page.locator('.stage-offer')).toBeVisible()
  },
)

test("the address of another member's result leads to the exam", async ({ page, demo }) => {
  await signIn(page, demo)
  // Never cleared, as the screen must move on to the exam by itself.
  demo.state.control.disturbances = refuse('exam/front/score-detail', 30148)
  await page.goto('#/activity/exam/score-detail/exam-3')
  await expect(page.locator('.view footer').getByText('开始考试')).toBeVisible()
  await expect(page).toHaveURL(/#\/activity\/basic\/exam\/exam-3$/)
})

test('an order says why it was refused, and goes through once that has changed', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/integral-mall/detail/goods-2')
  await button(page, '立即兑换').tap()
  await button(page, '快递').tap()
  await button(page, '请选择收货地址').tap()
  await page.getByText('林晓').tap()
  // Orders are compared with this number, so those the demo begins with don't matter: none more
  // after the refusal, exactly one more after the second try.
  const before = demo.state.mall.orders.length
  demo.state.control.disturbances = refuse('mall/order-front', 33010)
  await button(page, '确认并提交订单').tap()
  await expect(page.getByText('商品库存不够')).toBeVisible()
  expect(demo.state.mall.orders).toHaveLength(before)
  demo.state.control.disturbances = []
  await button(page, '确认并提交订单').tap()
  await expect(page.getByText('商品兑换成功')).toBeVisible()
  expect(demo.state.mall.orders).toHaveLength(before + 1)
})
