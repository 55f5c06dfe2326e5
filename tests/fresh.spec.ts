import type { Page, Response } from '@playwright/test'
import { expect, holdBack, signIn, test } from './fixtures'
import { type Shell, installShell } from './shell'
import { atRest, button, swipe } from './touch'

/** What a kept screen shows when the member comes to it once more. */

const area = (page: Page) => page.locator('.list-scroll__area').first()
const scrolled = (page: Page) => area(page).evaluate(({ scrollTop }) => scrollTop)
async function away(page: Page, shell: Shell, seconds: number): Promise<void> {
  await shell.fire('pause')
  await page.evaluate((by) => {
    const { now } = Date
    Date.now = () => now() + by * 1000
  }, seconds)
  await shell.fire('resume')
}
const up = (page: Page) => swipe(page, { x: 180, y: 700 }, { x: 0, y: -500 })

test('what is opened anew asks anew', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/message')
  await expect(page).toHaveURL(/#\/message$/)
  await expect(page.getByRole('listitem').first()).toBeVisible()
  let underWay = 0
  page.on('request', () => underWay++)
  page.on('requestfinished', () => underWay--)
  page.on('requestfailed', () => underWay--)
  for (const [path, asked] of [
    ['activity', 'research-activity/processing-activity-list'],
    ['activity-home', 'gensee/activity-list'],
    ['activity/exam/list', 'exam/front/activity-list'],
    ['activity/research/list', 'research-activity/activity-list'],
    ['dashList', 'dashboard/info'],
    ['knowledge', 'knowledge/front'],
    ['match/index', 'competition/front'],
    ['match/worksList/match-1', 'works-front/front/find'],
    ['study/course/index', 'course-front'],
    ['study/subject/index', 'subject/front'],
    ['ask', 'scroll/recommend'],
    ['profile/myAskContent', 'content-page-merge'],
    ['profile/myAskExpert', 'expert-page-merge'],
    ['profile/receivedAndGivenReward?type=2', 'given-rewards'],
    ['profile/subordinate/detail?memberId=member-5', 'subordinate-statistics'],
  ] as const) {
    for (const time of ['first', 'second']) {
      await test.step(`${path}, the ${time} time`, () =>
        // What is still on its way is new enough for who comes back meanwhile.
        expect(async () => {
          const isAsked = (reply: Response) => reply.url().includes(asked)
          const answer = page.waitForResponse(isAsked, { timeout: 10_000 }).catch(() => undefined)
          await page.goto(`#/${path}`)
          const isAnswered = Boolean(await answer)
          await expect.poll(() => underWay).toBeLessThan(1)
          await page.goBack()
          await expect(page).toHaveURL(/#\/message$/)
          expect(isAnswered).toBe(true)
        }).toPass())
    }
  }
})

test(
  'a tab of competitions begins at its top, and a praise counts on the card behind',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/match/index')
    await expect(page.locator('h3').first()).toBeVisible()
    await up(page)
    await up(page)
    // A tap on what still moves only stops it.
    await atRest(() => scrolled(page))
    const answer = page.waitForResponse(/works-front/)
    await page.getByRole('tab', { name: '最新作品' }).tap()
    const body = await (await answer).json()
    const [first] = (body.items ?? body) as { name: string }[]
    await expect(page.getByText(first!.name).first()).toBeInViewport()

    await page.goto('#/match/worksList/match-1')
    const card = page.getByRole('listitem').filter({ hasText: '新员工安全闯关地图' })
    await expect(card).toContainText('27')
    await card.tap()
    await button(page, /^赞/).last().tap()
    await expect(button(page, /^赞/).last()).toHaveText(/28/)
    await page.goBack()
    await expect(card).toContainText('28')
  },
)

test('the screen in front asks again after a long absence, not after a short one', async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  await page.goto('#/match/index')
  await expect(page.locator('h3').first()).toBeVisible()
  let asked = 0
  page.on('request', (request) => (asked += Number(request.url().includes('competition/front'))))
  await away(page, shell, 30)
  await page.evaluate(() => new Promise(requestAnimationFrame))
  expect(asked).toBe(0)
  await away(page, shell, 61)
  await expect.poll(() => asked).toBe(1)

  // The network comes back after the member, or the phone notices only then that it had gone.
  const offline = async () => {
    await shell.answer({ netinfo: { success: 'false' } })
    await shell.network('none')
  }
  for (const steps of [
    [offline, () => away(page, shell, 61)],
    [() => away(page, shell, 61), offline],
  ]) {
    for (const step of steps) await step()
    await page.evaluate(() => new Promise(requestAnimationFrame))
    asked = 0
    await shell.answer({ netinfo: { success: 'true' } })
    await shell.network('wifi')
    await expect.poll(() => asked).toBe(1)
  }
  await away(page, shell, 30)
  await offline()
  await shell.network('wifi')
  await page.evaluate(() => new Promise(requestAnimationFrame))
  expect(asked).toBe(1)
  await shell.answer({ netinfo: { success: 'true' } })

  // What was typed stays.
  await page.goto('#/profile/Integral-exchange')
  const amount = page.getByRole('textbox', { name: '数量' })
  await amount.fill('6')
  const anew = page.waitForResponse(/integral-exchange\/available/)
  await away(page, shell, 61)
  await anew
  await expect(amount).toHaveValue('6')
})

// They come from others, behind the client's back.
test(
  'a discussion and a homework that stay open show what has come meanwhile',
  {
    tag: '@atOnce',
  },
  async ({ page, demo }) => {
    const shell = await installShell(page, { platform: 'android' })
    await signIn(page, demo)
    await page.goto('#/class/discuss/class-2')
    const known = page.locator('.remark').first()
    await expect(known).toBeVisible()
    const { comments } = demo.state.comment
    const place = comments.findIndex(({ businessId }) => businessId === 'class-2')
    comments.splice(place, 0, { ...comments[place]!, id: 1, content: '明天九点集合' })
    await away(page, shell, 61)
    await expect(page.getByText('明天九点集合')).toBeVisible()

    await page.goto('#/workDetails/null/task-pending')
    await expect(page.getByText('待评审')).toBeVisible()
    const work = demo.state.homework.works.find(({ taskId }) => taskId === 'task-pending')!
    Object.assign(work, { finishStatus: 1, score: 85 })
    await away(page, shell, 61)
    await expect(page.getByText('得分：8.5')).toBeVisible()
  },
)

test(
  'a comment and a mark that are sent while their writer goes back show on the screen behind',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/match/worksDetail/works-2')
    await button(page, '参与讨论').tap()
    await page.getByRole('textbox').fill('楼梯口也该画一条线')
    const comment = await holdBack(page, '**/system/comment', 'POST')
    await button(page, '发布').tap()
    await page.goBack()
    await expect(button(page, '参与讨论')).toBeVisible()
    comment()
    await expect(page.getByText('楼梯口也该画一条线')).toBeVisible()

    await page.goto('#/profile/myjudges')
    // The screen before bears its name, too.
    await button(page, /给叉车装上/).tap()
    await button(page, '开始评分').tap()
    await page.getByRole('textbox').fill('70')
    const mark = await holdBack(page, '**/works-jury/mark-score*')
    await button(page, '确定').tap()
    await page.goBack()
    await expect(button(page, '开始评分')).toBeVisible()
    mark()
    await expect(button(page, '修改评分')).toBeVisible()
  },
)

test('the frame has its tabs wherever the client starts, and the community keeps its place', async ({
  page,
  demo,
}) => {
  await page.route('**/system/home-footer*', async (route) => {
    const reply = await route.fetch()
    const { content } = (await reply.json()) as { content: string }
    const json = { content: content.replaceAll('/home/exam', '/home/ask') }
    await route.fulfill({ response: reply, json })
  })
  await signIn(page, demo)
  await page.goto('#/home/profile')
  const tab = (name: string) => page.getByRole('navigation').getByRole('link', { name })
  await expect(page.getByRole('navigation').getByRole('link')).toHaveText([
    '首页',
    '课程',
    '知识',
    '考试',
    '我的',
  ])
  await tab('考试').tap()
  await expect(page.getByRole('article').first()).toBeVisible()
  await up(page)
  await expect.poll(() => scrolled(page)).toBeGreaterThan(100)
  const place = await atRest(() => scrolled(page))
  await tab('我的').tap()
  await expect(page.getByText('个人中心')).toBeVisible()
  const isAsked = page.waitForResponse(/scroll\/recommend/)
  await tab('考试').tap()
  await isAsked
  await expect.poll(async () => Math.abs((await scrolled(page)) - place)).toBeLessThan(3)
})
