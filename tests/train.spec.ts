/*
 * Plays a member's way through the classes of a training site against the demo back end:
 * enrolling, signing in by scanned code, asking for leave, nominating, voting. Tests prepare their
 * case by writing into `demo.state`, and bend answers by path through `demo.state.control`, which
 * can delay, drop or refuse them. Such a change has to stand before the step that sends the
 * request it is meant for. Afterwards the page is checked for what it shows, and often the state
 * for what really counted, so that a write made twice or not at all comes to light.
 */
import type { Page } from '@playwright/test'
import { activitiesOf } from '../demo/train/program'
import { expect, holdBack, signIn, test } from './fixtures'
import { installShell } from './shell'
import { button, tapUntil, tapTwice } from './touch'

/**
 * Without `exact`, a heading that merely contains the name would match too.
 */
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true })

test(
  'a refused enrolment can be tried again, and counts once on a slow line',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    const { students } = demo.state.train
    // Filters anew at each call, since the enrolment comes into being during the test. It returns
    // the state's own objects, so writing to one changes what the back end knows.
    const own = () => students.filter((one) => one.memberId === 'member-5')
    await signIn(page, demo, 'zhaoyifan')
    await page.goto('#/class/list/class-3')
    await expect(page.getByText('您不是班级学员，无权查看')).toBeVisible()
    await page.goto('#/classdetails/class-14')
    await expect(page.getByText('报名尚未开始', { exact: true })).toBeVisible()
    // Whoever isn't in the class meets its enrolment, not an empty page: also after they have thought it over.
    for (const lost of [0, 1]) {
      // The two rounds differ in nothing but how many checks get lost.
      demo.state.control.disturbances = [
        { path: 'student-plus-check/class-3', drop: true, times: lost },
      ]
      // Both rounds set out from the home page, so the class is entered from the same place each
      // time.
      await page.goto('#/home')
      await page.goto('#/classdetails/class-3')
      await expect(page).toHaveURL(/class\/signup\/class-3/, { timeout: 30_000 })
    }
    await button(page, '立即报名').click()
    await page.getByRole('textbox', { name: '输入报名理由' }).fill('想带好新班组')
    // Keeps the first request under way for 1.5 s, long enough for the second tap below to fall
    // into it.
    demo.state.control.disturbances = [{ path: 'class-student/register', delay: 1500 }]
    await button(page, '提交申请').click()
    // `force` skips the wait for a button that can be used; otherwise the tap would hold back
    // until the first request is over, and prove nothing.
    await button(page, '提交申请').tap({ force: true })
    await expect(page.getByText('您已报名，正在审核中')).toBeVisible()
    // An array is matched with its length, so a second enrolment would fail here, even an
    // identical one.
    expect(own()).toMatchObject([{ status: 1, registerReason: '想带好新班组' }])

    // The refusal is written straight into the state; the open page learns of it by the reload.
    Object.assign(own()[0]!, { status: 3, auditReason: '本期名额已满' })
    await page.reload()
    await button(page, '查看未通过原因').click()
    await expect(page.getByRole('dialog')).toContainText('拒绝原因：本期名额已满')
    await page.getByRole('dialog').getByRole('button').click()
    await button(page, '重新报名').click()
    // How it stood before the second try is told late, while that one is already made.
    demo.state.control.disturbances = [{ path: 'class-student/getAuditInfo', delay: 3000 }]
    await button(page, '提交申请').tap()
    await expect(page.getByRole('textbox', { name: '输入报名理由' })).toBeVisible()
    await page.getByRole('textbox', { name: '输入报名理由' }).fill('再试一次')
    // It arrives, and then nobody can tell how it stands.
    demo.state.control.disturbances = [{ path: 'class-student/getAuditInfo', drop: true }]
    await button(page, '提交申请').click()
    await expect(button(page, '重新加载')).toBeVisible()
    // Lifted before the button is tapped, as the question of how the enrolment stands would
    // otherwise be dropped again.
    demo.state.control.disturbances = []
    await button(page, '重新加载').click()
    await expect(page.getByText('您已报名，正在审核中')).toBeVisible()

    // Back after a long absence, they ask once.
    let asked = 0
    // Counts from here on: `Number` makes 1 of a matching address and 0 of another.
    page.on('request', (request) => (asked += Number(request.url().includes('getAuditInfo'))))
    const answer = page.waitForResponse(/getAuditInfo/)
    // Plays the absence without waiting for it. The page is hidden at the present time, then the
    // clock is set 61 s on, then the page is shown. The second round sets the same clock again,
    // from the original `now`, so the shift stays 61 s and doesn't grow to 122 s.
    await page.evaluate(() => {
      const { now } = Date
      for (const isHidden of [true, false]) {
        Object.defineProperty(document, 'hidden', { value: isHidden, configurable: true })
        document.dispatchEvent(new Event('visibilitychange'))
        Date.now = () => now() + 61_000
      }
    })
    await answer
    expect(asked).toBe(1)

    // With this status the enrolment page has nothing left to ask, and the reload has to lead on
    // to the class itself.
    own()[0]!.status = 2
    await page.reload()
    await expect(page).toHaveURL(/classdetails\/class-3/)
    await expect(heading(page, '班组长能力提升班')).toBeVisible()
  },
)

test('an enrolment that is refused at once is told as such', async ({ page, demo }) => {
  // Lets the back end enrol the member first, then marks the newest entry as refused and sends it
  // as the answer. `Object.assign` changes the entry in the state itself, so later questions get
  // the same status as this answer. It relies on new students being added at the end.
  await page.route('**/class-student/register*', async (route) => {
    const response = await route.fetch()
    const json = Object.assign(demo.state.train.students.at(-1)!, { status: 3 })
    await route.fulfill({ response, json })
  })
  await signIn(page, demo, 'zhaoyifan')
  await page.goto('#/class/signup/class-4')
  await button(page, '立即报名').tap()
  await expect(page.getByText('报名失败，审核未通过！')).toBeVisible()
  await expect(button(page, '重新报名')).toBeVisible()
})

test('a class opens, though its gate never hears that the member is in it', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Both checks get an empty object, which neither confirms nor denies that the member belongs to
  // the class.
  await page.route(/(student-plus|front)-check/, (route) => route.fulfill({ json: {} }))
  // Listens before the page is opened, as the request might otherwise be gone by the time someone
  // waits for it.
  const enrolment = page.waitForRequest(/getAuditInfo/)
  await page.goto('#/classdetails/class-2')
  await enrolment
  await expect(heading(page, '内训师认证培训班')).toBeVisible()
  // The two don't take turns.
  await page.waitForLoadState('networkidle', { timeout: 30_000 })
  // Asked once the line is quiet. Two screens that kept sending the member to each other would go
  // on making requests, and the wait before this would run out.
  await expect(page).toHaveURL(/classdetails\/class-2/)
})

// The sign-in waits for the member, too.
test(
  'a class that a first link opens waits for its member to show what is theirs',
  { tag: '@straightIn' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    // Keeps the answer back until `answer()` is called. The day strip and the heading have to show
    // in the meantime; the activities are looked for after the release.
    const answer = await holdBack(page, '**/system/setting')
    await page.goto('#/class/calendar/class-2')
    await expect(page.locator('.day-strip')).toBeVisible()
    await page.goto('#/classdetails/class-2')
    await expect(heading(page, '内训师认证培训班')).toBeVisible()
    answer()
    await expect(page.locator('.activity').first()).toBeVisible()
    // Returns to the calendar, which was opened before the answer came and has to fill as well.
    await page.goBack()
    await expect(page.locator('.activity').first()).toBeVisible()
  },
)

test(
  'only the right and fresh code signs in, also when its answer gets lost',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    const shell = await installShell(page, { platform: 'android' })
    // Builds the code afresh at each call and lays it ready as the scanner's next answer, so it
    // has to be called before the tap that scans. `age` sets the time stamp back in ms: 61,000
    // makes a code that is refused as expired, 0 one that is taken.
    const code = (signId: string, age = 0) => {
      const text = `${demo.url}/?routerPath=%2Fclass%2Fsign%2Fclass-2&businessType=8&signId=${signId}&businessId=class-2&timeStamp=${Date.now() - age}`
      return shell.answer({ scanner: { success: JSON.stringify({ code: '1', text }) } })
    }
    // Looks at what the back end has received, so it shows that a wrong code was stopped in the
    // page and not merely refused by the server.
    const isSent = () => demo.state.requests.some(({ path }) => path.includes('/sign/sign-'))
    await signIn(page, demo)
    await page.goto('#/class/sign/class-2')
    const row = page.locator('.attendance-row', { hasText: '结构化思维与表达' })
    const sign = row.getByRole('button', { name: '签到' })

    // The button belongs to the row of sign-1, so this code doesn't fit it.
    await code('sign-2')
    await sign.click()
    await expect(page.getByText('签到Id不一致')).toBeVisible()
    expect(isSent()).toBe(false)

    await code('sign-1', 61_000)
    await sign.click()
    await expect(page.getByText('该二维码已失效')).toBeVisible()

    // The sign-in itself counts and its answer alone goes missing, so the page has to find out by
    // asking, not by signing in again.
    demo.state.control.disturbances = [{ path: 'sign/sign-1', lose: true, times: 1 }]
    await code('sign-1')
    await sign.click()
    // The list has asked how it stands.
    await expect(row).toContainText('签到成功')
    await expect(sign).toHaveCount(0)

    // The same code that the row refused is taken here, since this button isn't bound to one
    // sign-in.
    await code('sign-2')
    await page.getByRole('button', { name: '扫一扫' }).click()
    await expect(page.getByText('签到结果')).toBeVisible()
    // The result has to survive a reload, so it can't rest on what the page remembered from the
    // scan.
    await page.reload()
    await expect(page.getByText('小组讨论签到')).toBeVisible()
  },
)

test('a code of a class signs in, too, when it is scanned from the home page', async ({
  page,
  demo,
}) => {
  // This code names no route, unlike the one in the test before; the page has to find its way by
  // the type and the ids.
  const text = `${demo.url}/?businessType=8&signId=sign-1&businessId=class-2&timeStamp=${Date.now()}`
  const shell = await installShell(page, {
    platform: 'android',
    answers: { permission: { failure: 'denied' } },
  })
  await signIn(page, demo)
  await page.goto('')
  await button(page, '扫一扫').tap()
  await expect(page.getByText('调起扫一扫失败')).toBeVisible()

  // From now on the permission is granted, so the same button has to work without a reload after
  // its first failure.
  await shell.answer({ permission: { success: '' } })
  // Measured before the page is kept busy, because a blocked page couldn't answer.
  const { x, y } = (await button(page, '扫一扫').boundingBox())!
  // A busy phone hears of both taps at once.
  const busy = page.evaluate(() => {
    for (const end = Date.now() + 500; Date.now() < end;);
  })
  await tapTwice(page, { x: x + 10, y: y + 10 }, async () => {})
  await busy
  // The code ends in a line break, as some scanners add one; it must not become part of the last
  // value.
  await shell.tell('scanner', JSON.stringify({ code: '1', text: `${text}\n` }))
  // Two taps, one scan: the second must not open the scanner again.
  expect(await shell.calls('scanner')).toHaveLength(1)
  await expect(page.getByText('签到结果')).toBeVisible()
  // The steps back lead from the result to the sign-ins of the class, then home. The scan
  // therefore has to leave the list in the history, though the member never opened it.
  await page.goBack()
  await expect(page).toHaveURL(/class\/sign\/class-2$/)
  await page.goBack()
  await expect(page).toHaveURL(/#\/home$/)

  await button(page, '扫一扫').tap()
  // A second code in the same visit: the result has to name sign-2 and not what the first scan
  // left behind.
  await shell.tell('scanner', JSON.stringify({ code: '1', text: text.replace('sign-1', 'sign-2') }))
  await expect(page.getByText('签到结果')).toBeVisible()
  await expect(page.getByText('小组讨论签到')).toBeVisible()
})

test('a class that is opened again begins with what is new: notices at their top, all sign-ins, the report-in first', async ({
  page,
  demo,
}) => {
  const terms = demo.state.train.terms.get('class-2')!
  // Moves the start of the report-in three days back, before the class is first opened.
  terms.reportStartTime! -= 3 * 86_400_000
  await signIn(page, demo)
  await page.goto('#/classdetails/class-2')
  const notices = page.getByRole('dialog').getByRole('article')
  const open = button(page, '班级公告')
  await open.tap()
  // Leaves traces on purpose: one notice unfolded and the list scrolled to its end. When opened
  // again, the first notice has to be in sight and folded.
  await notices.first().getByRole('button', { name: '展开' }).tap()
  await notices.last().scrollIntoViewIfNeeded()
  await button(page, '我知道了').tap()
  // Waits until the old box has gone, as its notices would otherwise pass for those of the new
  // one.
  await expect(notices).toHaveCount(0)
  await open.tap()
  await expect(notices.first()).toBeInViewport()
  await expect(notices.first().getByRole('button', { name: '展开' })).toBeVisible()
  await button(page, '我知道了').tap()

  const tab = (name: string) => page.getByRole('tab', { name })
  const openSigns = () => page.getByRole('button', { name: '签到' }).first().tap()
  await openSigns()
  const rows = page.locator('.attendance-row')
  await expect(rows.first()).toContainText('报到时间')
  // Narrows the list to one row, so that a filter kept by mistake would show when the list is
  // opened again.
  await tab('迟到').tap()
  await expect(rows).toHaveCount(1)
  await page.goBack()
  await openSigns()
  await expect(tab('全部')).toHaveAttribute('aria-selected', 'true')
  await expect(rows.first()).toContainText('报到时间')
})

test('a class is signed in to in WeChat, though the page was not signed at its start', async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'wechat' })
  await signIn(page, demo)
  // The first request for the signature fails, and those after it are answered. The test waits for
  // that failure before it scans, so the tap has to fetch the signature itself.
  demo.state.control.disturbances = [{ path: 'work/wechat/auth', status: 502, times: 1 }]
  const refused = page.waitForResponse(/work.wechat.auth/)
  await page.goto('#/class/sign/class-2')
  await refused
  await button(page, '扫一扫').tap()
  const text = `${demo.url}/?businessType=8&signId=sign-1&businessId=class-2&timeStamp=${Date.now()}`
  await shell.tell('scanQRCode', { resultStr: text })
  await expect(page.getByText('签到结果')).toBeVisible()
  // One call in all: the failed attempt configured nothing, and the tap did so once.
  expect(await shell.calls('wx.config')).toHaveLength(1)
})

test(
  'a leave asks for what is ticked in sight, and survives a broken line',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    const { signs } = demo.state.train
    const start = signs.find(({ id }) => id === 'sign-4')!.startTime
    const open = signs.find(({ id }) => id === 'sign-21')!
    // Gives this sign-in a start half a minute later and takes its end away, so an offered end has
    // to be worked out from the start.
    Object.assign(open, { startTime: open.startTime + 30_000, endTime: null })
    // Start and end in the address are the same moment, which doesn't count as a chosen end: the
    // first attempt to send is answered with a request for one.
    const form = `#/class/askLeave/${start}/${start}?classId=class-2&signId=sign-4`
    await page.goto(form)
    const rows = page.getByRole('checkbox')
    await expect(rows.first()).toHaveAttribute('aria-checked', 'true')
    await rows.nth(2).click()
    await expect(rows.nth(2)).toHaveAttribute('aria-checked', 'true')
    await button(page, '提交').click()
    await expect(page.getByText('请选择请假结束时间')).toBeVisible()

    // The end that is offered covers all that is ticked, also what has no end of its own.
    const end = page.getByRole('button', { name: '结束时间' })
    await end.click()
    await page.locator('.van-picker__confirm').click()
    await expect(rows).toHaveCount(3)
    await expect(rows.nth(2)).toHaveAttribute('aria-checked', 'true')
    await end.click()
    // The columns count from 0, so this is the fourth one. Two steps up make the end two hours
    // earlier, and the third row drops out of the list while it is still ticked.
    const hour = page.locator('.van-picker-column__item--selected').nth(3)
    for (const _ of [1, 2]) await hour.press('ArrowUp')
    await page.locator('.van-picker__confirm').click()
    await expect(rows).toHaveCount(2)
    await page.getByRole('textbox', { name: '请假原因' }).fill('陪同就医')
    // The request gets lost on its way. The reason has to stay in its field and the button has to
    // work again, so that nothing need be typed twice.
    demo.state.control.disturbances = [{ path: 'batche-student-leave', drop: true }]
    await button(page, '提交').click()
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
    await expect(page.getByRole('textbox', { name: '请假原因' })).toHaveValue('陪同就医')
    await expect(button(page, '提交')).toBeEnabled()
    demo.state.control.disturbances = []
    await button(page, '提交').click()
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
    // Polled, since the back end writes some time after the click. Exactly one entry may be there:
    // the lost attempt left none, and the row that was ticked but is no longer in sight isn't
    // asked for.
    await expect
      .poll(() =>
        demo.state.train.signDetails
          .filter((one) => one.memberId === 'member-1' && one.leaveReason === '陪同就医')
          .map(({ signId, leaveStatus }) => [signId, leaveStatus]),
      )
      .toEqual([['sign-4', 1]])
    // Whoever comes back to the form finds what became of it.
    await expect(page).toHaveURL(/#\/home$/)
    await page.goto(form)
    await expect(page.getByText('请假待审批')).toBeVisible()
  },
)

test('what a member of a class has just done stands on the next screen, though answers are behind', async ({
  page,
  demo,
}) => {
  // Set before the sign-in, so that it holds for the whole test. Three writes follow, an
  // enrolment, a task and a vote, and after each the next screen has to show it.
  demo.state.control.lag = new Map()
  await signIn(page, demo)

  await page.goto('#/class/signup/class-3')
  await button(page, '立即报名').tap()
  const reason = page.getByRole('textbox', { name: '输入报名理由' })
  await reason.fill('想带好新班组')
  await button(page, '提交申请').tap()
  // The field disappears once the request has gone through; a reload before that could cut it off.
  await expect(reason).toBeHidden()
  await page.reload()
  await expect(page.getByText('您已报名，正在审核中')).toBeVisible()

  await page.goto('#/workDetails/null/task-1')
  await button(page, '提交作业').tap()
  await page.getByPlaceholder('请输入作业标题').fill('九十天计划')
  await page.getByRole('textbox', { name: '请输入作业内容' }).fill('先听，再改。')
  await button(page, '提交').tap()
  await expect(page.getByText('待评审')).toBeVisible()

  await page.goto('#/class/list/class-2')
  const vote = page.getByRole('button', { name: /结业晚会形式/ })
  await vote.tap()
  await page.getByText('江边露台').tap()
  await page.getByText('合唱').tap()
  await button(page, '提交').tap()
  const figures = page.getByText(/人参与\)/)
  await expect(figures).toBeVisible()
  await page.goBack()
  // Opened a second time, the vote has to show its figures at once and not the empty ballot.
  await vote.tap()
  await expect(figures).toBeVisible()
})

test('a leave covers what is ticked far down the list', async ({ page, demo }) => {
  await signIn(page, demo)
  const { signs } = demo.state.train
  const first = signs.find(({ id }) => id === 'sign-4')!
  // Adds 24 copies of one sign-in, alike but for their ids, so the list for this time has at least
  // 25 rows. They have to be in the state before the page asks for the list.
  signs.push(...Array.from({ length: 24 }, (_, place) => ({ ...first, id: `more-${place}` })))
  const { startTime: start } = first
  await page.goto(`#/class/askLeave/${start}/${start}?classId=class-2&signId=sign-4`)
  // Counted from 0, so this is the 23rd row; the playwright tap scrolls down to it.
  await page.getByRole('checkbox').nth(22).tap()
  await page.getByRole('textbox', { name: '请假原因' }).fill('陪同就医')
  await page.getByRole('button', { name: '结束时间' }).tap()
  // The list for that time is still on its way when the leave is asked for.
  demo.state.control.disturbances = [{ path: 'class-sign/list', delay: 2000 }]
  await page.locator('.van-picker__confirm').tap()
  const sent = page.waitForRequest(/batche-student-leave/)
  await button(page, '提交').tap()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).tap()
  // The body is sent as a form, with the ids in a single field, parted by commas.
  const { signIds } = Object.fromEntries(new URLSearchParams((await sent).postData()!))
  // One id is that of sign-4, ticked from the start by the address, the other that of the row far
  // down. The tick must not get lost while the new list is awaited, nor may the whole list be
  // sent.
  expect(signIds!.split(',')).toHaveLength(2)
  await expect(page.getByText('你的请假申请已提交')).toBeVisible()
})

test(
  'nobody is taken for what they are in another class, and a closed one stays closed',
  { tag: '@straightIn' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    // In this class the member is its head and is kept out of the activities. Called before and
    // after the visit to class-2, where the same member is a learner, it shows that the role is
    // carried over in neither direction.
    const headsOne = async () => {
      await page.goto('#/classdetails/class-13')
      await page.getByText('质量工具应用作业').first().click()
      await expect(page.getByText('抱歉，目前不支持班主任进入活动详情页！')).toBeVisible()
    }
    await headsOne()
    await page.goto('#/classdetails/class-2')
    await page.getByRole('button', { name: /作业二：我的九十天计划/ }).click()
    await expect(page).toHaveURL(/workDetails\/null\/task-1/)
    await headsOne()

    await page.goto('#/class/exam/class-8')
    const records = page.locator('.records')
    await tapUntil(button(page, /绿带理论考试/), records)
    await expect(records).toContainText('绿带理论考试')
    // The records have been seen by now, so a count of 0 means that the way in is missing, not
    // that the page is still empty.
    await expect(records.locator('.records__enter')).toHaveCount(0)
    await page.goto('#/class/sign/class-8')
    await expect(page.getByText('报到成功')).toBeVisible()
    await expect(page.getByRole('button', { name: '扫一扫' })).toHaveCount(0)
  },
)

test('whoever comes back from a task finds the list where it was', async ({ page, demo }) => {
  await signIn(page, demo)
  // The last task has the id of a section that stands on the first page.
  let section = ''
  // Lets the back end answer and changes the reply on its way. `section` keeps the first id found
  // on an entry with an `activityId`, as `||=` assigns only while it is empty; on a later page the
  // long task is given that same id. The entries are changed in place, so `reply` carries the
  // change.
  await page.route('**/my-tasks/class-2*', async (route) => {
    const response = await route.fetch()
    const reply = await response.json()
    // A page, a list by itself, or nothing.
    const tasks = reply?.items ?? reply ?? []
    for (const one of tasks) if (one.businessName?.startsWith('长期作业')) one.id = section
    section ||= tasks.find(({ activityId }: { activityId?: string }) => activityId)?.id
    await route.fulfill({ json: reply })
  })
  await page.goto('#/class/todo/class-2')
  await page.getByRole('button', { name: '未完成' }).first().click()
  await page.getByRole('button', { name: '全部状态' }).click()
  const task = page.getByRole('button', { name: /长期作业/ })
  // It has no end, and stands on the last page.
  await expect(async () => {
    // Brings the end of the list into sight again and again, as each time another page may be
    // loaded, until the task appears.
    await page.locator('.todo-row').last().scrollIntoViewIfNeeded()
    await expect(task).toBeVisible({ timeout: 500 })
  }).toPass()
  await task.click()
  await expect(page).toHaveURL(/workDetails/)
  // The list is asked for again on the way back. The position is checked after that answer,
  // because the renewed rows could push the task out of sight.
  const renewed = page.waitForResponse('**/my-tasks/**')
  await page.goBack()
  await renewed
  await page.waitForLoadState('networkidle')
  await expect(task).toBeInViewport()

  // Opened anew, it lists what is unfinished.
  await page.goto('#/classdetails/class-2')
  await page.getByRole('link', { name: /待办/ }).tap()
  await expect(button(page, '未完成')).toBeVisible()
})

test('a department fills the places that it has', { tag: '@atOnce' }, async ({ page, demo }) => {
  // Holds the state's own list, so its end can be checked later without looking it up again.
  const { students } = demo.state.train.nominations.find(({ id }) => id === 'report-2')!
  await signIn(page, demo)
  // Whose organisation it is comes after the screens that a link opens.
  demo.state.control.disturbances = [{ path: 'system/setting', delay: 4000 }]
  await page.goto('#/class/report/report-2')
  await expect(page.getByText('提报人员：3/4')).toBeVisible()
  await button(page, '添加学员').click()
  const field = page.getByRole('searchbox')
  await field.fill('无此人')
  await field.press('Enter')
  await expect(page.getByText('暂无内容')).toBeVisible()
  // A step back ends the search, and not the nomination.
  await page.goBack()
  await page.getByRole('button', { name: '智能制造基地' }).click()
  await page.getByRole('button', { name: '总装一线班组' }).click()
  const people = page.getByRole('checkbox')
  await people.nth(0).click()
  // Two are chosen on purpose: with the three already there they make five for four places, which
  // the page has to refuse.
  await people.nth(1).click()
  // A step back leads up a level, and takes nobody away.
  await page.goBack()
  await page.getByRole('button', { name: '总装一线班组' }).click()
  await page.getByRole('button', { name: '添加（已选择 2人）' }).click()
  await expect(page.getByText('提报人数超出配额数量')).toBeVisible()
  // Leaves one chosen, and 3 + 1 fills the four places exactly.
  await people.nth(1).click()
  // Bound to PUT, so the nomination can still be read under the same path. Its writing counts
  // though the answer is lost, and the page has to show 4/4 from what it reads.
  demo.state.control.disturbances = [{ path: 'report-2', method: 'PUT', lose: true }]
  await page.getByRole('button', { name: '添加（已选择 1人）' }).click()
  await expect(page.getByText('提报人员：4/4')).toBeVisible()
  expect(students.at(-1)!.memberId).toBe('worker-1')

  const row = page.locator('.swipe-row', { hasText: '沈默' })
  // Opened by key and not by a swipe, so the removal has to be within reach without a finger's
  // movement.
  await row.getByRole('button', { name: '更多操作' }).press('Enter')
  await row.getByRole('button', { name: '移除' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('提报人员：3/4')).toBeVisible()
  await expect(page.locator('.person-row', { hasText: '唐小鸥' })).toContainText('服务质量专员')
  await expect(page.locator('.person-row', { hasText: '高建国' })).toContainText('班组长')
})

test(
  'a vote counts once though its answer gets lost; one that was taken back says so',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    const vote = demo.state.train.votes.find(({ id }) => id === 'vote-1')!
    await signIn(page, demo)
    await page.goto('#/class/list/class-2')
    await page.getByRole('button', { name: /结业晚会形式/ }).click()
    await page.getByText('江边露台').click()
    await page.getByText('合唱').click()
    // The vote counts, but the page doesn't hear of it; it has to show the figures all the same.
    demo.state.control.disturbances = [{ path: 'vote/submit', lose: true, times: 1 }]
    await button(page, '提交').click()
    await expect(page.getByText(/人参与\)/)).toBeVisible()
    // Answers are kept as letters by the place of the option: the second one is B, the first one
    // A.
    expect(vote.answers.get('member-1')).toEqual({
      [vote.questions[0]!.id]: ['B'],
      [vote.questions[1]!.id]: ['A'],
    })

    // Takes the vote back in the state, so the member can vote a second time.
    vote.answers.delete('member-1')
    await page.goBack()
    await page.getByRole('button', { name: /结业晚会形式/ }).click()
    await page.getByText('江边露台').click()
    await page.getByText('合唱').click()
    // The vote is refused once, and the two questions after it about how it stands fail as well.
    demo.state.control.disturbances = [
      { path: 'vote/submit', status: 400, times: 1 },
      { path: 'vote/front/paper', status: 503, times: 2 },
    ]
    await button(page, '提交').click()
    // `times` counts down as the disturbance is used, so 0 means that the page has asked twice in
    // vain. Only then does it matter that the button can be used again.
    await expect.poll(() => demo.state.control.disturbances[1]!.times).toBe(0)
    await expect(button(page, '提交')).toBeEnabled()
    demo.state.train.votes = demo.state.train.votes.filter((one) => one !== vote)
    await button(page, '提交').tap()
    await expect(button(page, '提交')).toHaveCount(0)
    await page.goBack()
    // Another vote has to be in sight first; otherwise the list might simply not have loaded when
    // the missing one is looked for.
    await expect(page.getByText('下周加课时间')).toBeVisible()
    await expect(page.getByText('结业晚会形式')).toHaveCount(0)
  },
)

test(
  'a vote counts for what was chosen, though its author moves the options meanwhile',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    const { questions, answers } = demo.state.train.votes.find(({ id }) => id === 'vote-1')!
    const [place, song] = questions as [(typeof questions)[0], (typeof questions)[0]]
    await signIn(page, demo)
    await page.goto('#/class/voteDetail/answer/vote-1')
    await page.getByText('江边露台').tap()
    await page.getByText('合唱').tap()
    // Moves the first option to the end while the page still shows the old order. The chosen place
    // was second, B, and is now first, A.
    place.options.push(place.options.shift()!)
    // Takes away the song that was chosen. The vote can't be sent as it stands, so the page has to
    // ask for question 2 again, and nothing may have been counted.
    song.options = song.options.filter((option) => option !== '合唱')
    await button(page, '提交').tap()
    await expect(page.getByText('请回答第 2 题')).toBeVisible()
    expect(answers.has('member-1')).toBe(false)
    await page.getByText(song.options[0]!).tap()
    await button(page, '提交').tap()
    await expect(page.getByText(/人参与\)/)).toBeVisible()
    // The letter is worked out from the new order: index 0 gives A. Sending the old letter B would
    // count for another place.
    const chosen = 'ABC'[place.options.indexOf('江边露台')]
    expect(answers.get('member-1')).toEqual({ [place.id]: [chosen], [song.id]: ['A'] })
  },
)

test('whoever teaches in a class rates and votes for nothing in it, whichever tile leads there', async ({
  page,
  demo,
}) => {
  await signIn(page, demo, 'wuyutong')
  await page.goto('#/classdetails/class-2')
  await page.getByRole('button', { name: '评估' }).first().tap()
  await page.getByText('讲师评估').tap()
  await expect(page.getByText('目前不支持讲师进入活动详情页')).toBeVisible()
  // The refusal leaves the member on the list instead of leading into the activity.
  await expect(page).toHaveURL(/research\/list/)
  await page.goto('#/class/list/class-2')
  await page.getByText('结业晚会形式').tap()
  // The figures show straight away, without a ballot before them.
  await expect(page.getByText('(11人参与)')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('结业晚会形式')).toBeVisible()
})

test('of two classes opened on a slow line, the last one shows, with its own tasks', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/classdetails/class-2')
  const ownTask = page.getByText('随堂测验：金字塔原理')
  // The task has to be seen once, so that its absence at the end says something.
  await expect(ownTask.first()).toBeVisible({ timeout: 30_000 })
  // Slows down what concerns class-2 and leaves class-1 alone, so the answers for the class that
  // was left arrive after those for the new one.
  demo.state.control.disturbances = [{ path: 'class-2', delay: 1500 }]
  await page.goto('#/class/todo/class-2')
  await page.goto('#/classdetails/class-1')
  await expect(heading(page, '青澜领航班 · 第六期')).toBeVisible()
  await page.goto('#/class/todo/class-1')
  await expect(heading(page, '任务清单')).toBeVisible()
  // Waits until the late answers are in; checked sooner, the foreign task might be absent merely
  // because it hadn't come yet.
  await page.waitForLoadState('networkidle')
  await expect(ownTask).toHaveCount(0)
})

test('a class that stays open over midnight shows the new day; one that is deleted meanwhile says so', async ({
  page,
  demo,
}) => {
  // Gives local midnight of a time, so two times are equal when they fall on the same day.
  const dayOf = (time: number) => new Date(time).setHours(0, 0, 0, 0)
  const dayOfMonth = (time: number) => String(new Date(time).getDate()).padStart(2, '0')
  const tonight = new Date().setHours(23, 59, 30, 0)
  // Half a minute before midnight plus 60 s is 00:00:30, hence the next day.
  const tomorrow = activitiesOf('class-2').find(
    ({ startTime }) => dayOf(startTime) === dayOf(tonight + 60_000),
  )!
  const { control } = demo.state
  // Sets the server's clock forward by the difference: at 10:00 that is 13 h 59 min 30 s, and the
  // server says 23:59:30.
  control.ahead = tonight - Date.now()
  // The phone is a day ahead: the server tells what day it is.
  await page.clock.install({ time: tonight + 24 * 3_600_000 })
  await signIn(page, demo)
  await page.goto('#/class/calendar/class-2')
  const day = page.locator('.day-strip [aria-pressed=true] b')
  await expect(day).toHaveText(dayOfMonth(tonight))
  await page.goto('#/classdetails/class-2')
  const activity = page.locator('.activity', { hasText: tomorrow.businessName })
  await expect(page.locator('.activity').first()).toBeVisible()
  // Looked for after another activity has shown, so the list is known to be filled with today's.
  await expect(activity).toHaveCount(0)
  // Not so far that the clock ends the request for the new day.
  control.ahead += 35_000
  // Server and page move on together by 35 s, from 23:59:30 to 00:00:05, and the page's timers run
  // on the way. The new day has to appear without a tap or a reload.
  await page.clock.runFor(35_000)
  await expect(activity).toBeVisible()

  await activity.scrollIntoViewIfNeeded()
  await page.getByRole('button', { name: '课程表' }).first().click()
  await expect(page).toHaveURL(/calendar/)
  await expect(day).toHaveText(dayOfMonth(tonight + 60_000))
  const { classes } = demo.state.activity
  // Removes the class while the calendar lies above it, so the step back has to ask again and say
  // that it is gone.
  classes.splice(
    classes.findIndex(({ id }) => id === 'class-2'),
    1,
  )
  await page.goBack()
  await expect(page.getByText('内容已下架或不存在')).toBeVisible()
})

test('a sign-in comes and goes before the eyes of its class, also on a phone that is slow', async ({
  page,
  demo,
}) => {
  const { state } = demo
  const MINUTE = 60_000
  const now = Date.now()
  const [first, second] = state.train.signs.filter(({ classId }) => classId === 'class-2')
  // The first sign-in is open from minute 1 to minute 3, the second from minute 9 to minute 19.
  // With these two alone in the state, there is a stretch between them when neither is open.
  Object.assign(first!, { startTime: now + MINUTE, endTime: now + 3 * MINUTE })
  Object.assign(second!, { startTime: now + 9 * MINUTE, endTime: now + 19 * MINUTE })
  state.train.signs = [first!, second!]
  await installShell(page, { platform: 'android' })
  // The phone runs ten minutes slow. By its own clock the first sign-in would open after eleven
  // minutes, so the page has to go by the server's time.
  await page.clock.install({ time: now - 10 * MINUTE })
  await signIn(page, demo)
  await page.goto('#/classdetails/class-2')
  const next = page.getByText('下一个签到任务为')
  const sign = page.locator('.attendance-row').getByRole('button', { name: '签到' })
  await expect(next).toBeVisible()
  await expect(sign).toHaveCount(0)
  await page.waitForLoadState('networkidle')

  // Collects the distinct paths asked for after the page has settled. An address that doesn't
  // match gives an empty list and so no path.
  const asked = new Set<string>()
  page.on('request', (request) => {
    const [, path] = /\/training\/(.+)\?/.exec(request.url()) ?? []
    if (path) asked.add(path)
  })
  // Moves the server's clock and the phone's by the same time, so the phone stays as slow as it
  // was.
  const pass = async (time: number) => {
    state.control.ahead += time
    await page.clock.runFor(time)
  }
  // 1 min 5 s in, the first sign-in has been open for 5 s.
  await pass(MINUTE + 5000)
  await expect(sign).toBeVisible()
  await expect(next).toHaveCount(0)
  // Now 3 min 5 s in: the first has ended and the second is still about six minutes away, so the
  // announcement returns.
  await pass(2 * MINUTE)
  await expect(next).toBeVisible()
  await expect(sign).toHaveCount(0)
  // Both changes together may ask for two different paths and no more; the list of paths is
  // printed when the count is wrong.
  expect(asked.size, [...asked].join()).toBe(2)
})

test.describe('west of Greenwich', () => {
  // Midnight UTC falls on the afternoon or evening before in this zone, which is where a date read
  // as UTC and shown in local time slips by a day.
  test.use({ timezoneId: 'America/Los_Angeles' })

  test('the English timetable names each day as it is', async ({ page, demo }) => {
    await page.addInitScript(() => localStorage.setItem('LanguageSelection', 'en'))
    await signIn(page, demo)
    await page.goto('#/class/calendar/class-2')
    const day = page.locator('.day-strip button').first()
    // The label holds a bare date. Noon UTC is added and the weekday is read in UTC as well, so
    // the expected name doesn't depend on the zone: a Monday stays Monday, while its 00:00 UTC
    // would be Sunday in Los Angeles.
    const name = new Date(`${await day.getAttribute('aria-label')}T12:00Z`)
    const week = name.toLocaleDateString('en', { weekday: 'short', timeZone: 'UTC' })
    await expect(day).toContainText(week)
  })
})
