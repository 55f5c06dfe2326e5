/*
 * Walks the course lists in a browser against the demo server: paging, the filter bar, and what a
 * step back finds. Three small helpers find the cards, a filter button by its position, and an
 * option inside the panel that is open. The tests also reach into `demo.state` to change a course,
 * empty the record of requests or make one request fail, and each such change must come just
 * before the step whose effect is looked at.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, slowDown, test } from './fixtures'
import { push } from './screens'

const cards = (page: Page) => page.locator('.course-card')
const cell = (page: Page, place: number) => page.locator('.filter-bar button').nth(place)
const choose = (page: Page, name: string) =>
  page
    .locator('.filter-panels__layer--open')
    .getByRole('button', { name, exact: true })
    .first()
    .tap()

test(
  'courses to the last page; back from one, only its state has changed',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/home/course')
    await expect(cards(page)).toHaveCount(20)
    await cards(page).last().scrollIntoViewIfNeeded()
    // The wheel acts on whatever lies under the pointer, so the pointer has to be over the list
    // first.
    await page.mouse.move(180, 500)
    await page.mouse.wheel(0, 400)
    await expect(cards(page)).toHaveCount(23)

    const course = cards(page).filter({ hasText: '职场压力与情绪管理' })
    await expect(course).toContainText('未开始')
    await course.tap()
    await expect(page).toHaveURL(/course\/detail\/course-20/)
    // The state changes on the server alone while the list stays in the background, so the card
    // can show it only if the app asks again.
    demo.state.study.courseStatuses.set('member-1 course-20', 5)

    // The same courses, on a screen of its own that stays alive beside the tab.
    await page.evaluate(() => (window.location.hash = '#/study/course/index'))
    await expect(cards(page)).toHaveCount(20)
    await cell(page, 2).tap()
    await choose(page, '好评')
    await expect(cards(page).first()).toContainText('9.3')
    // Emptied before both steps back, so that `asked` holds just what these two cause. Waiting for
    // the new state of the card gives the requests time to be recorded.
    demo.state.requests.length = 0
    await page.goBack()
    await page.goBack()
    await expect(course).toContainText('待审核')
    await expect(course).toBeInViewport()
    await expect(cards(page)).toHaveCount(23)
    const asked = demo.state.requests.map(({ path }) => path.split('/').pop())
    expect(asked).not.toContain('course-front')
  },
)

test('a step back finds the chosen category and tag in sight', async ({ page, demo }) => {
  // In a low window a chosen option can lie outside the visible part of its panel, which gives the
  // check for being in sight its point.
  await page.setViewportSize({ width: 375, height: 480 })
  await signIn(page, demo)
  await page.goto('#/study/course/index')
  await cell(page, 3).tap()
  await choose(page, '岗位能力')
  await choose(page, '产品设计')
  await cell(page, 1).tap()
  await choose(page, '售后支持')
  await push(page, '/profile/setting')
  await expect(page.getByRole('heading', { name: '设置' })).toBeVisible()
  await page.goBack()
  for (const [place, chosen] of [
    [1, '售后支持'],
    [3, '产品设计'],
  ] as const) {
    await cell(page, place).tap()
    await expect(page.getByRole('button', { name: chosen, pressed: true })).toBeInViewport()
  }
})

test('a category of the fourth level, and ways out without a choice', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/study/course/index')
  await expect(cards(page)).toHaveCount(20)
  await cell(page, 1).tap()
  await expect(page.getByText('研发与制造')).toBeVisible()
  await cell(page, 1).tap()
  await expect(page.getByText('研发与制造')).toBeHidden()

  // The children of an earlier tap come late.
  await slowDown(page, /parentId=category-2/, 1000)
  await cell(page, 1).tap()
  // The wait is set up before the tap that sends the request, and awaited only after the second
  // category is chosen, so the late answer really meets another choice.
  const late = page.waitForResponse(/parentId=category-2/)
  await choose(page, '管理与领导力')
  await choose(page, '专业技能')
  await late
  await expect(page.getByText('带好团队')).toBeHidden()
  await expect(page.getByRole('button', { name: '数据分析', exact: true })).toBeHidden()
  await choose(page, '···')
  await expect(page.getByRole('button', { name: '数据分析', exact: true })).toBeVisible()

  await choose(page, '精益生产')
  await expect(cell(page, 1)).toHaveText('精益生产')
  await expect(cards(page)).toHaveCount(2)
  await page.getByRole('tab', { name: '现场改善' }).tap()
  // An array of one pattern also demands that exactly one card is left.
  await expect(cards(page)).toHaveText([/精益生产与现场改善/])

  await cell(page, 0).tap()
  await choose(page, '华东分公司')
  await expect(cell(page, 0)).toHaveText('华东分公司')
  await expect(page.locator('.filter-panels__layer--open')).toBeVisible()
  await cell(page, 0).tap()
  await expect(page.getByText('暂无内容')).toBeVisible()

  // Only one request fails, so the tap on the button for loading again gets a proper answer.
  demo.state.control.disturbances = [{ path: 'course-study/course-front', status: 500, times: 1 }]
  await cell(page, 1).tap()
  await choose(page, '全部')
  await page.getByText('重新加载').tap()
  await expect(cards(page).first()).toBeVisible()
})
