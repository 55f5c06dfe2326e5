import type { Page } from '@playwright/test'
import type { Demo } from '../demo/server'
import { expect, holdBack, signIn, test } from './fixtures'
import { button, fingerOn, tapUntil } from './touch'

const RIGHT = ['不点击，向信息安全部门核实', '正确', '客户联系方式', '绿色', 'How']

async function enter(page: Page, demo: Demo) {
  await signIn(page, demo)
  await page.goto('#/game')
  await button(page, /闯关模式/).tap()
  await page.getByText('消防安全常识').tap()
  await expect(page).toHaveURL(/gameSectionList\/game-1-2/)
  await tapUntil(button(page, /^1 /), page.getByText('1/5'))
}

test(
  'a level is played to its end, with an answer whose reply gets lost',
  { tag: '@atOnce' },
  async ({ page, demo, world }) => {
    await enter(page, demo)
    // Little of a question fits.
    await page.setViewportSize({ width: 375, height: 440 })
    const isReadFromItsBeginning = () =>
      expect(page.locator('.answer__question')).toBeInViewport({ ratio: 1 })
    // In that form nobody is told how a play has ended but by the last answer.
    const lost = world.form === 'second' ? [1] : [1, 4]
    for (const [place, answer] of RIGHT.entries()) {
      await expect(page.getByText(`${place + 1}/5`)).toBeVisible()
      await isReadFromItsBeginning()
      await page.getByText(answer, { exact: true }).tap()
      const isLost = lost.includes(place)
      if (isLost)
        demo.state.control.disturbances = [
          { path: 'game-section/front/next-question', lose: true, times: 1 },
        ]
      const on = button(page, place === 4 ? '提交' : '下一题')
      await on.tap()
      if (isLost) {
        await expect(page.getByText(/没有送到|网络/)).toBeVisible()
        await on.tap()
      }
    }
    await expect(page.getByText('闯关成功')).toBeVisible()
    // One of the three right options was chosen: that question counts as wrong.
    await expect(page.getByText('+16')).toBeVisible()
    await expect(page.getByText('恭喜升级为求知学徒')).toBeVisible()
    expect(demo.state.game.plays).toHaveLength(1)

    await button(page, '回顾').tap()
    await expect(page.getByText('1/5')).toBeVisible()
    await expect(page.getByRole('radio', { name: RIGHT[0] })).toBeDisabled()
    for (let place = 2; place <= 5; place++) {
      await page.locator('.answer__options button').last().scrollIntoViewIfNeeded()
      await button(page, '下一题').tap()
      await expect(page.getByText(`${place}/5`)).toBeVisible()
      await isReadFromItsBeginning()
    }
    await button(page, '关闭').tap()
    await button(page, '继续闯关').tap()
    await expect(page).toHaveURL(/gameSectionList/)
    await expect(page.locator('[aria-current]')).toContainText('2')

    demo.state.control.disturbances = [
      { path: 'game-section/front/review', status: 404, errorCode: 39111 },
    ]
    await page.goto('#/gameReview/game-1-2')
    await expect(page.getByText('游戏记录不存在')).toBeVisible()
  },
)

test('leaving a play asks; three questions without an answer lose it', async ({ page, demo }) => {
  await page.clock.install()
  await enter(page, demo)
  await page.goBack()
  await expect(page.getByText('确定放弃答题吗？')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('确定放弃答题吗？')).toBeHidden()
  await expect(page.getByText('x3')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('确定放弃答题吗？')).toBeVisible()
  // Time goes on behind the question.
  const { answers } = demo.state.game.plays[0]!
  for (const missed of [1, 2, 3]) {
    await page.clock.runFor(9000)
    await expect.poll(() => answers.size).toBe(missed)
  }
  await expect(page.getByText('闯关失败')).toBeVisible()
  await expect(page.getByText('确定放弃答题吗？')).toBeHidden()
  expect(answers.size).toBe(3)
})

test('whoever is not ranked still leads the ranking, without a number', async ({ page, demo }) => {
  await signIn(page, demo, 'newcomer')
  await page.goto('#/gameRank/1')
  const rows = page.locator('.rank-row')
  await expect(rows.first()).toContainText('—')
  await expect(rows.nth(1).getByLabel('1', { exact: true })).toBeVisible()
})

test('a ranking goes on after its first page', async ({ page, demo }) => {
  const { members } = demo.state.account
  for (const [place, { id }] of members.entries()) demo.state.game.experience.set(id, place)
  await signIn(page, demo)
  await page.goto('#/gameRank/1')
  const rows = page.locator('.rank-row')
  // The member's own row leads them.
  await expect(rows).toHaveCount(21)
  await rows.last().scrollIntoViewIfNeeded()
  await expect(rows).toHaveCount(members.length + 1)

  demo.state.control.disturbances = [{ path: 'front/rank-total', errorCode: 39103 }]
  await page.getByRole('tab', { name: '部门' }).tap()
  await expect(page.getByText('游戏已被禁用')).toBeVisible()
})

test('a level entered anew on another phone ends the play here', async ({
  page,
  demo,
  browser,
  baseURL,
}) => {
  await enter(page, demo)
  await page.goBack()
  await expect(page.getByText('确定放弃答题吗？')).toBeVisible()
  const other = await (await browser.newContext({ baseURL: baseURL!, hasTouch: true })).newPage()
  await enter(other, demo)
  // It learns so at the latest when the time for the open question has run out.
  await expect(page).toHaveURL(/gameSectionList/, { timeout: 30_000 })
  await expect(page.getByText('确定放弃答题吗？')).toBeHidden()
  await other.context().close()
})

test('an answer is praised once its marks are there, not while it travels', async ({
  page,
  demo,
}) => {
  await enter(page, demo)
  await page.getByText(RIGHT[0]!).tap()
  await button(page, '下一题').tap()
  await expect(page.getByText('2/5')).toBeVisible()

  const arrive = await holdBack(page, '**/next-question')
  await page.getByText('错误', { exact: true }).tap()
  const asked = page.waitForRequest('**/next-question')
  await button(page, '下一题').tap()
  await asked
  await expect(page.locator('.mascot--think')).toBeVisible()
  await expect(page.locator('.badge')).toBeHidden()
  arrive()
  await expect(page.getByText('3/5')).toBeVisible()
})

test('a phone that slept for a minute has skipped one question', async ({ page, demo }) => {
  await page.clock.install()
  await enter(page, demo)
  demo.state.control.ahead = 60_000
  await page.clock.fastForward(60_000)
  await expect(page.getByText('x2')).toBeVisible()
  await page.clock.runFor(2000)
  await expect(page.getByText('2/5')).toBeVisible()
  expect(demo.state.game.plays[0]!.answers.size).toBe(1)
})

test('a picture that comes late makes no tap choose another answer', async ({ page, demo }) => {
  await page.route(/game-section.front.enter/, async (route) => {
    const response = await route.fetch()
    const body = (await response.text())
      .replace('最稳妥的做法是？', "$&<p><img src='files/fire.svg' /></p>")
      .replace(/"answerTime":"?\d+"?/, '"answerTime":60')
    await route.fulfill({ response, body })
  })
  const box = 'viewBox="0 0 300 160" xmlns="http://www.w3.org/2000/svg"'
  let letGo = () => {}
  const isThere = new Promise<void>((resolve) => (letGo = resolve))
  await page.route(/fire\.svg/, async (route) => {
    await isThere
    await route.fulfill({ contentType: 'image/svg+xml', body: `<svg ${box} />` })
  })
  await page.clock.install()
  await enter(page, demo)
  const answer = page.getByRole('radio').last()
  await expect(answer).toHaveCSS('opacity', '1')
  const finger = await fingerOn(page, answer)
  const { y } = (await answer.boundingBox())!
  await page.clock.pauseAt(Date.now() + 5000)
  // The answer has stood there for a while.
  await page.clock.runFor(1000)
  letGo()
  await expect.poll(async () => (await answer.boundingBox())!.y - y).toBeGreaterThan(50)
  await finger.tap()
  await expect(answer).toHaveAttribute('aria-checked', 'true')
})
