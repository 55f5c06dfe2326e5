/*
 * Drives the member's own lists of favourites, courses, live sessions and exams in a browser,
 * while the tests change the demo's state beneath them. Through `demo.state` they read or alter
 * records directly, and through `control.disturbances` they have chosen requests refused, delayed
 * or lost. Locators are looked up anew at each use and their expectations retry, whereas a plain
 * `expect` on the state looks once, so it comes after the screen has shown the outcome. Where a
 * late answer must have no effect, the test waits for it and a little longer before it checks.
 */
import type { Page } from '@playwright/test'
import { expect, holdBack, signIn, test } from './fixtures'
import { push } from './screens'
import { tapInPlace, tapUntil } from './touch'

/** What the member did, found again and changed from its lists. */

test.beforeEach(({ page, demo }) => signIn(page, demo))

/**
 * `hasText` matches part of the text, and the first match wins, so a name has to be distinctive
 * among the rows on the screen.
 */
const row = (page: Page, name: string | RegExp) =>
  page.locator('.van-swipe-cell, .list-item').filter({ hasText: name }).first()

/** The buttons behind a row, as mouse and keyboard reach them. */
async function choose(page: Page, name: string, action: string): Promise<void> {
  // A dispatched event needs no visible target, so this works while the button is out of sight.
  // The click on the action after it is a real one, and waits until that button can be reached.
  await row(page, name).getByRole('button', { name: '更多操作' }).dispatchEvent('click')
  await row(page, name).getByRole('button', { name: action }).click()
}
const confirm = (page: Page) =>
  page.getByRole('dialog').getByRole('button', { name: '确定' }).click()

test(
  'the last favourite, once taken back, leaves an empty list',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    const { study } = demo.state
    // One favourite is left, so that taking it back must lead to the empty list and not merely to
    // a shorter one.
    study.collects = study.collects.filter(({ businessId }) => businessId === 'course-16')
    await page.goto('#/home/profile')
    await page.getByText('我的收藏').click()
    const heart = page.locator('.study-bar__collect')
    await tapUntil(row(page, '设备点检标准作业'), heart)
    await expect(heart).toHaveAttribute('aria-pressed', 'true')
    // Set only now, after the screen has loaded. The deletion's answer gets lost, yet both the
    // heart and the demo's record have to end up without the favourite.
    demo.state.control.disturbances = [{ path: 'system/collect/*', method: 'DELETE', lose: true }]
    await heart.click()
    await expect(heart).toHaveAttribute('aria-pressed', 'false')
    expect(study.collects).toEqual([])
    await page.goBack()
    await expect(page.getByText('暂无内容')).toBeVisible()
  },
)

test(
  'a new favourite is listed; one whose course was withdrawn says so and can be removed',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await page.goto('#/study/course/detail/course-1')
    await page.getByRole('button', { name: '收藏' }).click()
    await expect(page.getByRole('button', { name: '取消收藏' })).toBeVisible()
    // A change of the hash keeps the loaded app running, so the list has to show the new favourite
    // without a fresh start.
    await page.evaluate(() => (window.location.hash = '#/profile/myCollection/0'))
    await expect(row(page, '新员工入职第一课')).toBeVisible()
    const gone = row(page, '旧版报销系统操作')
    await expect(gone).toContainText('已下架')
    await expect(row(page, '设备点检标准作业')).not.toContainText('已下架')
    // The first attempt fails and must say so, with the row still there to be clicked again. The
    // disturbance has no `times`, so it lasts until the list of them is emptied below.
    demo.state.control.disturbances = [{ path: 'system/collect/*', method: 'DELETE', status: 500 }]
    await gone.click()
    await confirm(page)
    await expect(page.getByText('操作失败, 请重试')).toBeVisible()
    demo.state.control.disturbances = []
    demo.state.control.lag = new Map()
    await gone.click()
    // The wait is set up before the confirmation, or a quick answer could pass unnoticed.
    const renewed = page.waitForResponse('**/collect/person-list?*')
    await confirm(page)
    await (await renewed).finished()
    // Gives the renewed list time to be drawn. The message is checked only afterwards, so it has
    // to outlast the renewal.
    await page.waitForTimeout(300)
    await expect(page.getByText('取消收藏成功')).toBeVisible()
    // That the row is gone is checked only once `lag` is unset and the page loaded afresh.
    demo.state.control.lag = undefined
    await page.reload()
    await expect(gone).toHaveCount(0)
    await expect(row(page, '设备点检标准作业')).toBeVisible()
  },
)

test(
  'a course is given up once, whether or not the answer arrives',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await page.goto('#/profile/mycourse')
    await expect(
      row(page, '新员工入职第一课').getByRole('button', { name: '放弃学习' }),
    ).toHaveCount(0)
    // `times: 1` loses a single answer. The member must still read of success, and the course must
    // leave the list.
    demo.state.control.disturbances = [{ path: 'give-up/*', lose: true, times: 1 }]
    await choose(page, '项目管理实战', '放弃学习')
    await confirm(page)
    await expect(page.getByText('已成功放弃该课程!')).toBeVisible()
    await expect(page.getByText('项目管理实战')).toHaveCount(0)
    await page.getByText('要求: 全部').click()
    await page.getByRole('button', { name: '必修', exact: true }).click()
    // The choice of 必修 must drop one course and keep another; an empty list would fail the second
    // check.
    await expect(page.getByText('高效沟通的五个习惯')).toHaveCount(0)
    await expect(page.getByText('Excel 数据分析进阶')).toBeVisible()
  },
)

test('what is opened anew has forgotten what was chosen, sought or unfolded in it', async ({
  page,
}) => {
  // `exact` matters, since a name otherwise matches any button that contains it, as 全部 is
  // contained in 全部类别.
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap()
  // For each address, `hides` is a text that stands there at first and that `narrow` makes
  // disappear. Both are needed: the text must be visible before, or its absence afterwards would
  // prove nothing.
  const screens = {
    '/profile/mycourse': {
      hides: '项目管理实战',
      async narrow() {
        await page.getByText('要求: 全部').tap()
        await tap('必修')
      },
    },
    '/profile/learnTime': {
      hides: '今年',
      // The first tap opens the choice of years and the second takes the other one, after which 今年
      // no longer stands on the screen.
      async narrow() {
        await tap('今年')
        await tap('去年')
      },
    },
    '/lottery-record': {
      hides: '去兑换',
      async narrow() {
        await tap('筛选')
        await tap('已兑换')
      },
    },
    '/profile/mySubordinate': {
      hides: '赵一帆',
      async narrow() {
        await page.getByPlaceholder('请输入姓名或部门名称').fill('财务')
        await tap('搜索')
      },
    },
    '/profile/jobs/job': { hides: '展开', narrow: () => tap('展开') },
    '/profile/myManagement': {
      hides: '已通过',
      async narrow() {
        await tap('状态：全部')
        await tap('待审核')
      },
    },
    '/topicDetails/topic-9': {
      hides: '客户反复修改需求时如何守住边界？',
      narrow: () => page.getByRole('tab', { name: '等待讨论' }).tap(),
    },
    '/topicSquare/myTopic': {
      hides: '客户服务',
      narrow: () => page.getByRole('tab', { name: '成长与生活' }).tap(),
    },
    '/ask': {
      hides: '孙婉清',
      async narrow() {
        await page.getByRole('tab', { name: '专家荟萃' }).tap()
        await page.getByText('类别: 全部').tap()
        await tap('成长与生活')
      },
    },
    '/activity/exam/list': {
      hides: '产品知识月度测验',
      narrow: () => page.getByRole('tab', { name: '往期回顾' }).tap(),
    },
    '/activity/research/list': {
      hides: '员工学习需求调研',
      narrow: () => page.getByRole('tab', { name: '往期回顾' }).tap(),
    },
    '/match/index': {
      hides: '人参加',
      narrow: () => page.getByRole('tab', { name: '最新作品' }).tap(),
    },
    '/match/worksList/match-1': {
      hides: '新员工安全闯关地图',
      async narrow() {
        await tap('全部类别')
        await tap('工艺改进')
      },
    },
  }
  await page.goto('#/home')
  await expect(page.getByRole('link', { name: '我的' })).toBeVisible()
  // Every round begins and ends at home. The screen is narrowed, left for the settings and
  // returned to, where it must still be narrowed; then it is left by going back and opened anew,
  // where the hidden text must be there again.
  for (const [path, { hides, narrow }] of Object.entries(screens)) {
    // The locator is only a description, so the same one serves for the screen as first opened, as
    // returned to and as opened anew.
    const hidden = page.getByText(hides).first()
    await expect(page).toHaveURL(/#\/home$/)
    await push(page, path)
    await expect(hidden).toBeVisible()
    await narrow()
    await expect(hidden).toBeHidden()
    await push(page, '/profile/setting')
    await expect(page.getByRole('heading', { name: '设置' })).toBeVisible()
    await page.goBack()
    await expect(page).toHaveURL(new RegExp(path))
    // `toBeHidden` is content with a screen that hasn't drawn anything yet. The pause gives a
    // forgotten choice time to bring the text back.
    await page.waitForTimeout(500)
    await expect(hidden).toBeHidden()
    await page.goBack()
    await expect(page).toHaveURL(/#\/home$/)
    await push(page, path)
    await expect(hidden).toBeVisible()
    await page.goBack()
  }
})

test("a course that was given up stays unfinished among a post's requirements", async ({
  page,
  demo,
}) => {
  // The state changes after `beforeEach` has signed in, so the test signs in once more before it
  // opens the post.
  demo.state.study.courseStatuses.set('member-1 course-2', 3)
  await signIn(page, demo)
  await page.goto('#/profile/jobs/job')
  await expect(page.getByRole('button', { name: /^项目管理实战.*未完成$/ })).toBeVisible()
})

test(
  'what the back end refuses is never reported as done',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    const { control, live, study } = demo.state
    // Neither entry has a `times`, so both refusals last for the whole test, each for its own
    // path.
    control.disturbances = [
      { path: 'give-up/*', status: 400, errorCode: 99 },
      { path: 'revoke/*', status: 400, errorCode: 99 },
    ]
    await page.goto('#/profile/mycourse')
    await page.getByText('状态: 全部').click()
    await page.getByRole('button', { name: '学习中', exact: true }).click()
    // The course has to be seen under the filter first, or its absence further down would say
    // nothing.
    await expect(row(page, '项目管理实战')).toBeVisible()
    // Finished on another device, the course leaves the filtered list all the same.
    study.courseStatuses.set('member-1 course-2', 2)
    await choose(page, '项目管理实战', '放弃学习')
    await confirm(page)
    await expect(page.getByText('操作失败, 请重试')).toBeVisible()
    await expect(page.getByText('项目管理实战')).toHaveCount(0)

    await page.goto('#/profile/mygensee')
    await page.getByRole('tab', { name: '我的直播记录' }).click()
    await expect(row(page, '产品需求怎么写')).toContainText('待开始')
    // The row has already been drawn as 待开始. With the start moved back by 60,000 ms, one minute,
    // 直播中 can show only if the screen renews the row after the refusal.
    live.sessions.find(({ subject }) => subject === '产品需求怎么写')!.startTime =
      Date.now() - 60_000
    await choose(page, '产品需求怎么写', '撤销')
    await confirm(page)
    await expect(page.getByText('撤销失败')).toBeVisible()
    await expect(row(page, '产品需求怎么写')).toContainText('直播中')
  },
)

test(
  'live sessions keep to their tab, and are taken back and published again',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    demo.state.control.disturbances = [{ path: 'gensee/person-list', delay: 2000 }]
    // Catches the request of the tab that opens first. Its answer takes two seconds, so it arrives
    // when the other tab is already showing.
    const late = page.waitForRequest(/gensee\/person-list/)
    await page.goto('#/profile/mygensee')
    await page.getByRole('tab', { name: '我的直播记录' }).click()
    await expect(row(page, '产品需求怎么写')).toContainText('由我创建')
    await (await late).response()
    await page.waitForTimeout(300)
    // Checked only after the late answer has come in, since a count of zero would hold before it
    // as well.
    await expect(page.getByText('年终述职怎么讲')).toHaveCount(0)

    await choose(page, '产品需求怎么写', '撤销')
    await confirm(page)
    await expect(row(page, '产品需求怎么写')).toContainText('已撤销')
    // Publishing again asks for no confirmation, unlike taking back.
    await choose(page, '产品需求怎么写', '发布')
    await expect(row(page, '产品需求怎么写')).toContainText('待开始')
    await choose(page, '产品需求怎么写', '编辑')
    await expect(page.getByRole('textbox').first()).toHaveValue('产品需求怎么写')
  },
)

test('own live sessions keep their filter behind one of them, and begin without it in another tab and when opened anew', async ({
  page,
}) => {
  await page.goto('#/home/profile')
  // The profile is opened first so that it lies beneath the list in the history: the first step
  // back, from the live session, leads to the list and the second to the profile.
  await page.goto('#/profile/mygensee')
  const [live, other] = [row(page, '大模型如何改变工作'), row(page, '年终述职怎么讲')]
  await expect(other).toBeVisible()
  const filter = page.getByRole('button', { name: '筛选' })
  await filter.tap()
  await page.getByRole('button', { name: '直播中', exact: true }).tap()
  await expect(other).toBeHidden()
  await tapUntil(live, page.locator('.live-frame'))
  await page.goBack()
  await expect(live).toBeVisible()
  await expect(other).toBeHidden()
  await page.goBack()
  await expect(live).toBeHidden()
  await page.goto('#/profile/mygensee')
  await expect(other).toBeVisible()

  await filter.tap()
  await page.getByRole('button', { name: '直播中', exact: true }).tap()
  await expect(other).toBeHidden()
  await page.getByRole('tab', { name: '我的直播记录' }).tap()
  // This session is 待开始 when the demo begins, so a filter for 直播中 carried over from the other tab
  // would hide it.
  await expect(row(page, '产品需求怎么写')).toBeVisible()
})

test('a late answer about another year counts for nothing', async ({ page, demo }) => {
  const letGo = await holdBack(page, /statistics/)
  await page.goto('#/profile/learnTime')
  const figures = page.locator('dl')
  const count = page.getByText(/共学习/)
  await expect(figures.getByText('--')).toHaveCount(3)
  letGo()
  await expect(figures).not.toContainText('--')
  await expect(count).toBeVisible()
  // The figures of this year are kept as the measure for everything below, and so must be read
  // after the dashes have gone.
  const [hours, courses] = [await figures.innerText(), await count.innerText()]

  // Each delay is spent on one request, the one for last year. The return to this year is answered
  // at once and overtakes it by up to two seconds.
  demo.state.control.disturbances = [
    { path: 'statistics', delay: 2000, times: 1 },
    { path: 'person-courselog', delay: 2000, times: 1 },
  ]
  const late = [/statistics/, /person-courselog/].map((path) => page.waitForRequest(path))
  await page.getByRole('button', { name: '今年' }).click()
  await page.getByRole('button', { name: '去年' }).click()
  await page.getByRole('button', { name: '去年' }).first().click()
  await page.getByRole('button', { name: '今年' }).click()
  await expect(figures).toHaveText(hours, { useInnerText: true })
  // Both late answers have to be in before the second comparison; the first only shows that this
  // year's figures came back.
  for (const request of late) await (await request).response()
  await page.waitForTimeout(300)
  await expect(figures).toHaveText(hours, { useInnerText: true })
  await expect(count).toHaveText(courses, { useInnerText: true })
})

test('a period counts its last day, whatever year the phone believes in', async ({
  page,
  demo,
}) => {
  // Taken from the clock of the test, which the change below doesn't touch, as that one applies to
  // the page alone.
  const year = new Date().getFullYear()
  const { records } = demo.state
  // In January there are more than a page has, and a bare list doesn't tell how many come after it.
  records.logs = records.logs.filter(({ courseId }) => !courseId.startsWith('course-2'))
  const lastYear = records.logs.filter(
    ({ memberId, courseId, at }) =>
      memberId === 'member-1' &&
      courseId.startsWith('course') &&
      new Date(at).getFullYear() === year - 1,
  )
  // Counts courses, not entries: three entries for one course make 1.
  const learnt = new Set(lastYear.map(({ courseId }) => courseId)).size
  // Set before the screen opens. If it went by the phone, last year would be 2023, and the count
  // below would be that of the wrong year.
  await page.clock.setSystemTime(new Date('2024-05-05T10:00:00'))
  await page.goto('#/profile/learnTime')
  await page.getByRole('button', { name: '今年' }).click()
  await page.getByRole('button', { name: '去年' }).click()
  await expect(page.getByText(`共学习 ${learnt} 门课程`)).toBeVisible()
  await page.locator('.period__own button').first().click()
  await expect(page.getByRole('dialog', { name: '开始日期' })).toBeVisible()
  const columns = page.locator('.van-picker-column')
  // A dispatched click also reaches values that are scrolled out of sight in their column. Columns
  // 0, 1 and 2 are year, month and day.
  const turn = (place: number, value: string) =>
    columns.nth(place).getByText(value, { exact: true }).dispatchEvent('click')
  await turn(1, '12月')
  await turn(2, '31日')
  // November has no 31st, so the day must fall back to 30. It doesn't return by itself, which is
  // why the 31st is chosen again after December.
  await turn(1, '11月')
  await expect(page.locator('.van-picker-column__item--selected').last()).toHaveText('30日')
  await turn(1, '12月')
  await turn(2, '31日')
  await page.getByRole('button', { name: '确定' }).click()
  // The period now starts on 31 December, so what was learnt on that very day must be counted.
  await expect(page.getByText('共学习 1 门课程')).toBeVisible()
  await expect(page.locator('dl')).toContainText('30分')

  // A start behind the end takes the end along.
  await page.locator('.period__own button').first().click()
  await turn(0, `${year}年`)
  await turn(1, '03月')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.locator('.period__own')).toContainText(`${year}-03`)
})

test('a sign-up is taken back from its row, and a passed exam shows its attempts', async ({
  page,
  demo,
}) => {
  await page.goto('#/home/profile')
  await page.getByText('我的考试').click()
  demo.state.control.lag = new Map()
  await choose(page, '项目管理资格考试', '取消报名')
  await confirm(page)
  await expect(page.getByText('取消报名成功')).toBeVisible()
  // The exam's own screen knows of it, too.
  await page.goto('#/activity/basic/exam/exam-status-3')
  await expect(page.getByRole('button', { name: '我要报名' })).toBeVisible()
  demo.state.control.lag = undefined
  await page.goBack()
  await expect(page.getByText('项目管理资格考试')).toHaveCount(0)
  // Looks past the screen at the demo's own record. A missing sign-up gives `undefined` and fails
  // as well.
  expect(demo.state.exam.standings.get('member-1 exam-status-3')?.signUp?.status).toBe(4)

  const passed = page.locator('.exam-row').filter({ hasText: '2026 年信息安全知识考试' })
  await tapInPlace(passed.getByRole('button', { name: '考试记录' }))
  await expect(page.getByText('交卷时间').last()).toBeVisible()
  // The ninth attempt lies well down the list. Coming back must restore the scroll position, or it
  // would be out of view.
  const attempt = page.locator('.records button.attempt').nth(8)
  await attempt.tap()
  await page.getByRole('dialog').getByText('我知道了').tap()
  await page.goBack()
  await expect(attempt).toBeInViewport()
  await page.goBack()
  await expect(page).toHaveURL(/myexam/)
})

test('a certificate opens with its words', async ({ page }) => {
  await page.goto('#/profile/mycert')
  await page.getByText('供应链管理基础结业证书').click()
  await expect(page.getByText('荣誉证书')).toBeVisible()
})
