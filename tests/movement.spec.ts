import type { Page } from '@playwright/test'
import { expect, holdBack, signIn, test } from './fixtures'
import { enterPaper } from './paper'
import { fingerOn } from './touch'

const option = (page: Page, number: number, letter: string) =>
  page.locator(`article[data-id="${number}"] label`, { hasText: `${letter}.` })
const chosen = (page: Page, number: number) =>
  page.locator(`article[data-id="${number}"] label:has(:checked)`)

for (const [paperShowRule, name] of [
  [1, 'each on its own page'],
  [2, 'all on one page'],
] as const)
  test(`no tap chooses another option than it was aimed at, the questions ${name}`, async ({
    page,
    demo,
  }) => {
    demo.state.exam.plans.find(({ id }) => id === 'exam-4')!.paperShowRule = paperShowRule
    await signIn(page, demo)
    await page.clock.install()
    const letGo = await holdBack(page, '**/*.svg')
    await enterPaper(page)
    if (paperShowRule === 1) {
      await page.getByText('我知道了').tap()
      await page.getByRole('button', { name: '下一题' }).tap()
    }
    await option(page, 2, 'D').scrollIntoViewIfNeeded()
    await page.clock.pauseAt(Date.now() + 5000)
    const finger = await fingerOn(page, option(page, 2, 'C'))

    await test.step('while its picture is on its way', async () => {
      await finger.tap()
      await expect(chosen(page, 2)).toContainText('C.')
    })

    await test.step('as the picture comes', async () => {
      const { y } = (await option(page, 2, 'C').boundingBox())!
      await finger.down()
      letGo()
      const moved = async () => (await option(page, 2, 'C').boundingBox())!.y - y
      await expect.poll(moved).toBeGreaterThan(50)
      await finger.up()
      await finger.tap()
      await page.clock.runFor(290)
      await finger.tap()
      await expect(chosen(page, 2)).toContainText('C.')
    })

    await test.step('after that', async () => {
      await page.clock.runFor(20)
      await finger.tap()
      await expect(chosen(page, 2)).not.toContainText('C.')
    })

    await test.step('as the line goes', async () => {
      const { y } = (await option(page, 2, 'C').boundingBox())!
      await page.context().setOffline(true)
      await option(page, 2, 'B').tap()
      await expect(page.getByText('等待网络，答案已存于本机')).toBeVisible()
      expect((await option(page, 2, 'C').boundingBox())!.y).toBe(y)
    })
  })
