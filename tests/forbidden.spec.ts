import type { Page } from '@playwright/test'
import { group } from '../demo/company/members'
import { expect, signInByHand, test } from './fixtures'
import { enterPaper, option } from './paper'
import { button } from './touch'

/** Browsers that refuse all cookies refuse much else with them, each in its own way. */
const refuseAll = (page: Page) =>
  page.addInitScript(() => {
    const refuse = (): never => {
      throw new DOMException('refused', 'SecurityError')
    }
    Object.defineProperty(window, 'localStorage', { get: refuse, configurable: true })
    // This one can be read.
    Storage.prototype.setItem = refuse
    Object.defineProperty(document, 'cookie', { get: () => '', set: () => {} })
    IDBFactory.prototype.open = refuse
    for (const name of ['BroadcastChannel', 'WebSocket'])
      Object.defineProperty(window, name, { value: refuse })
    if (navigator.locks) LockManager.prototype.request = async () => refuse()
    if (navigator.locks) LockManager.prototype.query = async () => refuse()
  })

/** A phone that keeps nothing shows it each time. */
async function passGuide(page: Page): Promise<void> {
  const begin = button(page, '立即体验')
  await expect(page.locator('.guide__pages')).toBeVisible()
  await expect(async () => {
    await page.keyboard.press('ArrowRight')
    await expect(begin).toBeVisible({ timeout: 500 })
  }).toPass()
  await begin.tap()
}

test(
  'a member signs in, studies and sits an exam on a phone that forbids storage, cookies, channels and sockets',
  { tag: '@plainWorld' },
  async ({ page, demo }) => {
    test.slow()
    await refuseAll(page)
    await page.goto('#/login')
    await passGuide(page)
    await signInByHand(page)
    await expect(page).toHaveURL(/#\/home$/)

    await page.evaluate(() => (window.location.hash = '#/study/course/detail/course-2'))
    await page.locator('.stage-offer').tap()
    const standing = () => demo.state.study.standings.get('member-1 course-2 lesson-hd.mp4')!
    const before = standing().studyTime
    await expect.poll(() => standing().studyTime, { timeout: 40_000 }).toBeGreaterThan(before + 10)

    await enterPaper(page)
    await option(page, 1, 'B').tap()
    await button(page, '交卷').tap()
    await button(page, '确认').tap()
    await expect(page.getByText('考试成绩')).toBeVisible()
    const [attempt] = demo.state.exam.standings.get('member-1 exam-4')!.attempts
    expect(attempt!.submitTime).toBeTruthy()
    expect(attempt!.answers['lean-1']).toMatchObject({ answer: '1' })
  },
)

for (const entry of ['dingtalk-auth', 'wechat-auth', 'work-wechat-auth']) {
  test(`without storage ${entry} leads to the sign-in, and no session into an address`, async ({
    page,
  }) => {
    const addresses: string[] = []
    page.on('framenavigated', (frame) => addresses.push(frame.url()))
    await refuseAll(page)
    await page.goto(`${entry}.html?code=learner.1&state=${group.id}`)
    await passGuide(page)
    await expect(page).toHaveURL(/#\/login/)
    await expect(page.getByPlaceholder('密码')).toBeVisible()
    expect(addresses.join()).not.toMatch(/token/i)
  })
}
