/*
 * Drives the list of activities, the form for live sessions and their invitations in a browser,
 * and compares what the page shows with what the demo back end holds in `demo.state`. Faults are
 * set through `demo.state.control.disturbances`; an assignment replaces the whole list, so it also
 * ends the faults set before. The two tests on invitations start as a visitor and fill in the form
 * with `enter`, the others sign in through the fixture. Steps within a test build on each other
 * and can't be reordered.
 */
import type { Page } from '@playwright/test'
import { allowAll, expect, signIn, test, visit } from './fixtures'
import { button, tapUntil } from './touch'

/**
 * The list scrolls within its own area, so the window's offset would tell nothing. The value is
 * rounded because `scrollTop` can be a fraction.
 */
const scrolled = (page: Page) =>
  page.locator('.list-scroll__area').evaluate((area) => Math.round(area.scrollTop))

/**
 * A round scrolls once and gives the closing text 300 ms to come into view; a miss fails the round
 * and `toPass` starts it again, so a list that grows as it is scrolled gets the turns it needs.
 * The pointer is put over the list first, since the wheel acts on what lies under it.
 */
async function toEnd(page: Page): Promise<void> {
  await page.mouse.move(180, 500)
  await expect(async () => {
    await page.mouse.wheel(0, 3000)
    await expect(page.getByText('没有更多了')).toBeInViewport({ timeout: 300 })
  }).toPass()
}

test('the programme with sources that fail, to its end, and back to the same place', async ({
  page,
  demo,
}) => {
  const { plans } = demo.state.exam
  // The copies differ in id and end alone: `more-40` is stored first and ends in 40 hours,
  // `more-1` last and ends in one.
  const known = plans.find(({ name }) => name === '2026 年信息安全知识考试')!
  // More than come at once, and the last ones end first.
  for (let place = 40; place > 0; place--)
    plans.push({ ...known, id: `more-${place}`, endTime: Date.now() + place * 3_600_000 })
  await signIn(page, demo)
  demo.state.control.disturbances = [
    { path: '*/processing-activity-list', status: 500 },
    { path: '*/soon-activity-list', status: 500 },
  ]
  await page.goto('#/activity')
  await expect(page.getByText('加载失败')).toBeVisible()

  await test.step('a scroll there asks for nothing, and leaves the button under the finger', async () => {
    await page.mouse.move(180, 500)
    await page.mouse.wheel(0, 300)
    // Nothing is expected to happen, so there is no event to wait for; the pause gives a wrongly
    // started request time to take the button away.
    await page.waitForTimeout(600)
    await expect(button(page, '重新加载')).toBeVisible()
  })

  await test.step('what came is shown, and that something is missing', async () => {
    demo.state.control.disturbances = [
      { path: 'exam/front/processing-activity-list', status: 500 },
      { path: 'class-info/processing-activity-list', status: 500 },
      { path: 'gensee/front/find-by-ids', delay: 1500 },
    ]
    await button(page, '重新加载').tap()
    await expect(button(page, /直播课：大模型如何改变工作/)).toBeVisible()
    await expect(page.getByText('部分内容未能加载')).toBeVisible()
    // Checked after the notice is there: before that, a row that had not arrived yet would count
    // as hidden, too.
    await expect(button(page, /2026 年信息安全知识考试/)).toBeHidden()
    await expect(page.locator('.carousel__cover').first()).toHaveAttribute('src', /microphone-2/)
    demo.state.control.disturbances = []
    await page.getByText('部分内容未能加载').tap()
    await expect(page.getByText('部分内容未能加载')).toBeHidden()
    await expect(button(page, /2026 年信息安全知识考试/).first()).toBeVisible()
  })

  const row = button(page, /第四季度产品知识测验/)
  await test.step('all that is on comes before what is to come, and below what was read', async () => {
    const rows = page.locator('.stretch--on li')
    const read = await rows.allInnerTexts()
    await toEnd(page)
    const all = await rows.allInnerTexts()
    expect(all.length).toBeGreaterThan(read.length)
    // Rows that arrive later may be added below, but not between those already read: the longer
    // list has to begin with exactly the old texts.
    expect(all.slice(0, read.length)).toEqual(read)
    const [running, soon] = await Promise.all(
      ['#inProgressTimer', '#comeUpTimer'].map((mark) => page.locator(mark).count()),
    )
    expect([running, soon]).toEqual([1, 1])
  })

  await test.step('an exam opens, and Back leads to where it stood', async () => {
    await row.scrollIntoViewIfNeeded()
    // Measured once the row is in view, as `tap` would otherwise scroll to it and the remembered
    // place would be wrong. On return 2 px of difference pass and 3 do not.
    const place = await scrolled(page)
    await row.tap()
    await expect(page).toHaveURL(/activity\/basic\/exam\//)
    await page.goBack()
    await expect(row).toBeInViewport()
    expect(Math.abs((await scrolled(page)) - place)).toBeLessThan(3)
  })
})

test('an activity on another site is joined, and told who comes; a broken address is not', async ({
  page,
  demo,
  pageErrors,
}) => {
  await signIn(page, demo)
  await page.goto('#/activity')
  await button(page, /线上健步走挑战/)
    .last()
    .tap()
  await expect(page.frameLocator('iframe').getByText('林晓，你好')).toBeVisible()
  expect(page.url()).not.toContain([...demo.state.account.sessions.keys()][0]!)
  // An entry joins member and activity, so it shows who was registered for what. The size is
  // checked again below, since the broken address must add no entry.
  expect([...demo.state.activity.registered]).toEqual(['member-1 external-2'])
  // The other site's frame has no storage for what prepares the page.
  pageErrors.length = 0
  await page.goBack()
  await toEnd(page)
  await button(page, /行业峰会直通车/).tap()
  await expect(page.getByText('错误的链接地址')).toBeVisible()
  expect(demo.state.activity.registered.size).toBe(1)

  // The member's own list doesn't say whether the page may know who comes.
  await page.goto('#/profile/externalaCtivity')
  await expect(page.getByRole('heading', { name: '外部活动' })).toBeVisible()
  const greeting = page.frameLocator('iframe').getByText('林晓，你好')
  await tapUntil(button(page, /线上健步走挑战/), greeting)
  pageErrors.length = 0
})

test(
  'a live session of which nobody has heard is found after a reload; an old change asks first',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    const { sessions } = demo.state.live
    const count = sessions.length
    allowAll(demo)
    await signIn(page, demo)
    await page.goto('#/activity/gensee/create/0')
    await page.getByLabel('名称').fill('新品发布会')
    await page.getByLabel('开始时间').tap()
    await button(page, '确定').tap()
    await page.getByLabel('预估时长').fill('45')
    await page.getByText('外部人员').tap()
    // The list of faults is replaced while this request is under way, so the rule is kept in a
    // variable and goes into the second list as well.
    const lost = { path: 'student/establish-gensee', delay: 500, givenUp: true, times: 1 }
    demo.state.control.disturbances = [lost]
    const sending = page.waitForRequest('**/establish-gensee')
    await button(page, '创建').tap()
    await sending
    // The search for the session is made to fail after the creation has left; with neither answer
    // the page can only say that it is not sure.
    demo.state.control.disturbances = [lost, { path: 'gensee/lecture-gensee', status: 500 }]
    await expect(page.getByText('暂时无法确认是否已成功')).toBeVisible()
    // The link for outsiders is made a moment later than the session.
    demo.state.control.disturbances = [{ path: 'front/attendee-join-url', status: 404, times: 1 }]
    await page.reload()
    await expect(page.getByText('~创建成功~')).toBeVisible()
    expect(sessions).toHaveLength(count + 1)

    const live = sessions.at(-1)!
    await expect(page.getByText(live.attendeeToken)).toBeVisible()
    const edit = `#/activity/gensee/edit/${live.id}`
    await page.goto(edit)
    await page.getByLabel('名称').fill('写了一半的名称')
    await page.goto('#/activity/gensee/create/0')
    // The half-written title belongs to the session being edited and must not turn up in the form
    // for a new one.
    await expect(page.getByLabel('名称')).toHaveValue('')
    // Some back ends keep such codes as numbers.
    Object.assign(live, { subject: '同事改过的名称', viewPersonExternal: 1 })
    await page.goto(edit)
    await expect(page.getByText('同事改过的名称')).toBeVisible()
    await button(page, '使用已提交的内容').tap()
    await expect(page.getByLabel('名称')).toHaveValue('同事改过的名称')
    // The code is the number 1 here, where a session saved by the form holds the string '1'; a
    // strict comparison with the string would leave the box empty.
    await expect(page.getByRole('checkbox', { name: '外部人员' })).toBeChecked()
  },
)

// WeChat shares by its own menu.
test(
  'a live session is created once, and its link and key let an outsider in',
  { tag: '@outsideWeChat' },
  async ({ page, context, demo, browser, baseURL }) => {
    await context.grantPermissions(['clipboard-read', 'clipboard-write'])
    const { sessions } = demo.state.live
    const count = sessions.length
    allowAll(demo)
    await signIn(page, demo)
    await page.goto('#/activity/gensee/create/0')
    const create = button(page, '创建')
    // One field is filled between the taps, so a new message shows that the check before it has
    // been passed: name, then duration, then audience.
    await create.tap()
    await expect(page.getByText('名称不能为空')).toBeVisible()
    await page.getByLabel('名称').fill('新品发布会')
    await page.getByLabel('开始时间').tap()
    await button(page, '确定').tap()
    await page.getByLabel('预估时长').fill('0')
    await create.tap()
    await expect(page.getByText('预估时长最小时间为1分钟')).toBeVisible()
    await page.getByLabel('预估时长').fill('45')
    await create.tap()
    await expect(page.getByText('请选择观看人员')).toBeVisible()
    await page.getByText('外部人员').tap()
    await page.reload()
    await expect(page.getByLabel('名称')).toHaveValue('新品发布会')

    demo.state.control.disturbances = [
      { path: 'student/establish-gensee', delay: 1500 },
      { path: 'front/attendee-join-url', status: 400, errorCode: 2, times: 1 },
    ]
    await create.tap()
    // `force` skips the wait for a usable button, which could hold this tap back until the 1.5
    // seconds of the first creation are over.
    await create.tap({ force: true })
    await expect(page.getByText('~创建成功~')).toBeVisible()
    expect(sessions).toHaveLength(count + 1)
    const live = sessions.at(-1)!
    await tapUntil(button(page, '点此重试'), page.getByText(live.attendeeToken))
    const invitation = await page.locator('.invitation__copy').last().inputValue()
    const [, link] = invitation.match(/^林晓 邀请您参加直播 新品发布会，链接：(.+)，密钥：/)!
    expect(invitation).toContain(`${baseURL}`)
    expect(invitation).toContain(`密钥：${live.attendeeToken}`)

    await button(page, '分享').last().tap()
    await page.getByText('复制链接').tap()
    await expect.poll(() => page.evaluate(() => navigator.clipboard.readText())).toBe(invitation)

    await test.step('the outsider needs the right key', async () => {
      live.readyAt = 0
      const outside = await browser.newPage({ baseURL: baseURL! })
      await visit(outside)
      await outside.goto(link!)
      await outside.getByPlaceholder('请输入姓名').fill('王女士')
      await outside.getByPlaceholder('请输入密钥').fill('00000000')
      await button(outside, '观看').click()
      await expect(outside.getByText('密钥错误')).toBeVisible()
      await outside.getByPlaceholder('请输入密钥').fill(live.attendeeToken)
      await button(outside, '观看').click()
      await expect(outside.getByText('新品发布会')).toBeVisible()
      // One entry for two attempts: the wrong key has let nobody in. An array of another length
      // would not match.
      expect([...demo.state.live.guests.values()]).toMatchObject([{ name: '王女士' }])
      await outside.close()
    })

    await test.step('a new title changes nothing else', async () => {
      await page.goto(`#/activity/gensee/edit/${live.id}`)
      await page.getByLabel('名称').fill('新品发布会（改期）')
      await button(page, '修改').tap()
      await expect(page.getByText('~编辑成功~')).toBeVisible()
      expect(live).toMatchObject({
        subject: '新品发布会（改期）',
        viewPersonExternal: '1',
        estimateDuration: 45,
      })
    })
  },
)

/**
 * Signs in where the visitor stands without opening an address, so the place reached afterwards is
 * the one that the app has remembered.
 */
async function enter(page: Page) {
  await page.getByPlaceholder('账号/邮箱').fill('learner')
  await page.getByPlaceholder('密码').fill('Learner-2026')
  await button(page, '登录').first().tap()
}

test('an invitation that a visitor turned away from is forgotten', async ({ page }) => {
  await visit(page)
  await page.goto('#/activity/gensee-share/live-1?genseeflag=1')
  await expect(page).toHaveURL(/#\/login$/)
  await page.goto('#/activity/research/list')
  await enter(page)
  await expect(page).toHaveURL(/research\/list$/)
})

test("a member's invitation outlasts the sign-in, and the next one leads where it should", async ({
  page,
}) => {
  await visit(page)
  await page.goto('#/activity/gensee-share/live-1?genseeflag=1')
  await enter(page)
  await expect(page).toHaveURL(/genseeQN\/live-1/)
  await expect(page.getByText('总裁面对面：2026 战略解读')).toBeVisible()

  await page.evaluate(() => localStorage.removeItem('save_cookie'))
  await page.goto('#/home')
  // A change of the hash alone keeps the running app; the reload makes it start without the
  // removed entry, as for a visitor.
  await page.reload()
  await page.goto('#/activity/gensee/list/1')
  await enter(page)
  // The invitation was used up by the first sign-in, so the second one leads to the list that was
  // asked for.
  await expect(page).toHaveURL(/gensee\/list\/1$/)
  await expect(button(page, /直播课：大模型如何改变工作/)).toBeVisible()
})
