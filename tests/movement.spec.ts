import type { Page } from '@playwright/test'
import { expect, holdBack, signIn, test } from './fixtures'
import { enterPaper, option } from './paper'
import { atRest, fingerOn, swipe } from './touch'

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
      const moved = async () => (await option(page, 2, 'C').boundingBox())!.y - y
      const picture = page.locator('article[data-id="2"] img')
      await finger.down()
      letGo()
      await expect.poll(() => picture.evaluate((one) => one.clientHeight)).toBeGreaterThan(50)
      await finger.up()
      // One page for all has room to scroll along.
      if (paperShowRule === 2) return expect(Math.abs(await moved())).toBeLessThan(2)
      expect(await moved()).toBeGreaterThan(50)
      await finger.tap()
      await page.clock.runFor(290)
      await finger.tap()
      await expect(chosen(page, 2)).toContainText('C.')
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

/** What comes late on a screen, and what stands beneath it. */
const PLACES: [address: string, late: RegExp, inSight: string][] = [
  ['home', /home-advertisement/, '新员工入职第一课'],
  ['home/subject', /subject-recommend/, '闯关地图'],
  ['home/integralMall', /mall.banner/, '硬壳方格笔记本'],
  ['match/index', /competition-banner/, '微课制作大赛'],
  ['activity-home', /gensee.activity-list/, '班组长能力提升班'],
  ['activity-home', /recommends-activity/, '班组长能力提升班'],
  ['topicDetails/topic-1', /ask-bar.topic.topic-1/, '牵头的是我们部门'],
  ['classdetails/class-2', /processing-sign/, '待办任务'],
  ['class/sign/class-2', /student-plus-check/, '结构化思维与表达 签到'],
  ['class/info/class-2', /topic.ids/, '培训目标'],
  ['profile/train/signDetail/sign-12/class-13', /sign-detail-num/, '陆致远'],
  ['rank/1', /finish-count-my/, '钱多多'],
]

test('a screen that nobody has touched shows its top', async ({ page, demo }) => {
  await signIn(page, demo)
  const letGo = await holdBack(page, /competition-banner/)
  await page.goto('#/match/index')
  const row = page.getByText('微课制作大赛').first()
  await expect(row).toBeVisible()
  const { y } = (await row.boundingBox())!
  letGo()
  await expect.poll(async () => (await row.boundingBox())!.y - y).toBeGreaterThan(100)
})

test('what the member has touched stays where it is, whatever comes late', async ({
  page,
  demo,
}) => {
  test.slow()
  await signIn(page, demo)
  for (const [place, [address, late, inSight]] of PLACES.entries())
    await test.step(`${address}, ${late.source}`, async () => {
      const letGo = await holdBack(page, late)
      await page.goto(`?${place}#/${address}`)
      const touched = page.getByText(inSight).first()
      await expect(touched).toBeVisible()
      const top = async () => (await touched.boundingBox())!.y
      await atRest(top)
      const finger = await fingerOn(page, touched)
      await finger.down()
      await finger.cancel()
      const before = await top()
      letGo()
      const areas = page.locator('.app-main *')
      const isHeld = () => areas.evaluateAll((all) => all.some(({ scrollTop }) => scrollTop > 10))
      await expect.poll(isHeld).toBe(true)
      expect(Math.abs((await top()) - before)).toBeLessThanOrEqual(2)
      await page.unroute(late)
    })
})

test('a list that a finger moves stays there as its first rows come', async ({ page, demo }) => {
  await signIn(page, demo)
  for (const [address, late] of [
    ['home/ask', /trend.scroll.recommend/],
    ['topicDetails/topic-1', /trends-topic/],
    ['match/index', /competition.front/],
  ] as const)
    await test.step(address, async () => {
      const letGo = await holdBack(page, late)
      await page.goto(`?${address}#/${address}`)
      const area = page.locator('.list-scroll__area').filter({ has: page.locator('.list-foot') })
      const top = () => area.evaluate((one) => one.scrollTop)
      const greyRows = area.locator('.skeleton')
      await expect(greyRows.first()).toBeVisible()
      await swipe(page, { x: 180, y: 700 }, { x: 0, y: -400 })
      const before = await atRest(top)
      letGo()
      await expect(greyRows).toHaveCount(0)
      expect(Math.abs((await atRest(top)) - before)).toBeLessThan(100)
    })
})
