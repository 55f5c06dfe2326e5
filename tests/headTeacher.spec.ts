import type { Browser, Page } from '@playwright/test'
import type { Demo } from '../demo/server'
import { expect, signIn, test } from './fixtures'
import { tapUntil } from './touch'
import { installShell } from './shell'

test(
  'a head teacher decides about enrolments, several at once and one with a reason',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo, 'emma')
    await page.goto('#/profile/train')
    const card = page.locator('.class').filter({ hasText: '班组长能力提升班' })
    await card.getByRole('button', { name: '报名管理' }).tap()
    await page.getByRole('button', { name: '编辑' }).tap()
    for (const name of ['黄思远', '徐静怡']) await page.getByRole('checkbox', { name }).tap()
    await page.getByRole('button', { name: '通过' }).tap()
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).tap()
    await expect(page.getByText('审核成功')).toBeVisible()
    const stateOf = (id: string) =>
      demo.state.train.students.find((one) => one.classId === 'class-3' && one.memberId === id)
    await expect
      .poll(() =>
        demo.state.train.students.filter((one) => one.classId === 'class-3' && one.status === 2),
      )
      .toHaveLength(2)

    await page.getByRole('button', { name: /^郑凯/ }).tap()
    await page.getByRole('button', { name: '拒绝' }).tap()
    await page.getByRole('button', { name: '确认' }).tap()
    await expect(page.getByText('请输入拒绝理由')).toBeVisible()
    await page.getByLabel('请输入您的拒绝理由').fill('请先参加下一期')
    await page.getByRole('button', { name: '确认' }).tap()
    await expect(page).toHaveURL(/enlists/)
    const refused = demo.state.train.students.find(
      ({ auditReason }) => auditReason === '请先参加下一期',
    )!
    expect(stateOf(refused.memberId)!.status).toBe(3)

    // The state was the same before: it doesn't say whether a new reason has arrived.
    await expect(page.getByText('审核成功')).toBeHidden()
    await expect(page.locator('.person', { hasText: '郑凯' })).toContainText('已拒绝')
    // A tap right after the rows have moved goes to the one that was there before.
    await page.waitForTimeout(1000)
    await page.getByRole('button', { name: /^郑凯/ }).tap()
    await page.getByRole('textbox').fill('名额已满')
    demo.state.control.disturbances = [{ path: 'class-student/audit', drop: true }]
    await page.getByRole('button', { name: '确认' }).tap()
    await expect(page.getByText('尚未成功，请再点一次')).toBeVisible()
    await expect(page.getByRole('textbox')).toHaveValue('名额已满')
    expect(stateOf(refused.memberId)!.auditReason).toBe('请先参加下一期')
  },
)

test(
  'who was let in meanwhile is not refused together with the others',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo, 'emma')
    await page.goto('#/profile/train/enlists/class-3')
    await page.getByRole('button', { name: '编辑' }).tap()
    for (const name of ['黄思远', '徐静怡']) await page.getByRole('checkbox', { name }).tap()
    const row = page.locator('.person', { hasText: '黄思远' })
    await row.getByRole('button', { name: '审核' }).tap()
    await page.getByRole('button', { name: '通过' }).tap()
    await expect(row).toContainText('已通过')
    await page.getByRole('button', { name: '拒绝' }).tap()
    await page.getByLabel('请输入您的拒绝理由').fill('名额已满')
    await page.getByRole('button', { name: '确认' }).tap()
    await expect(page.locator('.person', { hasText: '徐静怡' })).toContainText('已拒绝')
    await expect(row).toContainText('已通过')

    // Who was refused already is not among those to be refused.
    await page.getByRole('button', { name: '编辑' }).tap()
    for (const name of ['黄思远', '徐静怡']) await page.getByRole('checkbox', { name }).tap()
    await page.getByRole('button', { name: '拒绝' }).tap()
    await expect(page.getByRole('dialog')).toContainText('（已选：1）')
    await page.goBack()

    // Opened anew, the list has nobody ticked.
    await page.goto('#/profile/train')
    await page.getByRole('button', { name: '报名管理' }).nth(2).tap()
    await expect(row).toBeVisible()
    await expect(page.getByRole('checkbox')).toHaveCount(0)
  },
)

test(
  'people who are looked for one by one are let in together',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    const { train, control, account } = demo.state
    await signIn(page, demo, 'emma')
    await page.goto('#/profile/train/enlists/class-3')
    await page.getByRole('button', { name: '编辑' }).tap()
    const field = page.getByRole('searchbox')
    const names = ['黄思远', '郑凯', '徐静怡']
    for (const name of names) {
      await field.fill(name)
      await field.press('Enter')
      await page.getByRole('checkbox', { name }).tap()
    }
    // Those found before stay ticked.
    await page.getByRole('button', { name: '全不选' }).tap()
    await page.getByRole('button', { name: '全选' }).tap()
    // A search that gets lost is asked for again.
    control.disturbances = [{ path: 'student/class-student', drop: true }]
    await field.fill('无此人')
    await field.press('Enter')
    const again = page.getByRole('button', { name: '重新加载' })
    await expect(again).toBeVisible()
    await page.getByRole('button', { name: '全选' }).tap()
    control.disturbances = []
    await again.tap()
    await expect(again).toBeHidden()
    // A step back ends the search alone.
    await page.goBack()
    await expect(field).toHaveValue('')
    await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(3)

    const idOf = (name: string) => account.members.find(({ fullName }) => fullName === name)!.id
    const [first, gone, last] = names.map(idOf)
    train.students = train.students.filter(
      ({ classId, memberId }) => classId !== 'class-3' || memberId !== gone,
    )
    const pass = async (count: number) => {
      await page.getByRole('button', { name: '通过' }).tap()
      const question = page.getByRole('dialog')
      await expect(question).toContainText(`（已选：${count}）`)
      await question.getByRole('button', { name: '确认' }).tap()
    }
    await pass(3)
    await expect(page.getByText(/状态已有更新/)).toBeVisible()
    await pass(2)
    await expect(page.getByText('审核成功')).toBeVisible()
    const passed = train.students.filter((one) => one.classId === 'class-3' && one.status === 2)
    expect(passed.map(({ memberId }) => memberId)).toEqual([first, last])
  },
)

test('whom the back end finds by another name than it shows can be decided about', async ({
  page,
  demo,
}) => {
  await signIn(page, demo, 'emma')
  await page.addInitScript(() => localStorage.setItem('LanguageSelection', 'en'))
  const home = page.waitForResponse(/home-config\/config\?.*language=2/)
  await page.goto('')
  await home
  await page.goto('#/profile/train/enlists/class-3')
  await page.getByRole('button', { name: /^Han Lei/ }).tap()
  const pass = page.getByRole('button', { name: 'Pass', exact: true })
  await tapUntil(pass, page.getByText('Decided'))
})

test(
  'groups and sign-ins; a request for leave is approved once',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo, 'emma')
    await page.goto('#/profile/train/trainees/class-2/5/group')
    await page.getByRole('button', { name: '添加分组' }).tap()
    await page.getByLabel(/请为新分组输入名称/).fill('复盘组')
    await page.getByRole('button', { name: '确认' }).tap()
    await page.getByRole('button', { name: /^复盘组/ }).tap()
    await page.getByRole('button', { name: '添加学员' }).tap()
    await page.getByRole('checkbox').first().tap()
    // A step back out of a search ends the search alone.
    const field = page.getByRole('dialog').getByRole('searchbox')
    await field.fill('无此人')
    await field.press('Enter')
    await expect(page.getByRole('checkbox')).toHaveCount(0)
    await page.goBack()
    await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(1)
    demo.state.control.disturbances = [{ path: 'addStudentGroups', lose: true, times: 1 }]
    await page.getByRole('button', { name: /已选：1/ }).tap()
    await expect(page.locator('.person')).toHaveCount(1)

    await page.goto('#/profile/train/sign/class-2')
    await page.getByRole('button', { name: '添加', exact: true }).tap()
    await page.getByLabel('签到名称').fill('结业答辩签到')
    // Neither the answer nor a look at the list comes through: the next tap finds the first one done.
    demo.state.control.disturbances = [
      { path: 'student/class-sign', method: 'POST', lose: true, times: 1 },
      { path: 'class-sign/list', drop: true },
    ]
    await page.getByRole('button', { name: '确认' }).tap()
    await expect(page.getByText(/网络状态不佳/)).toBeVisible()
    demo.state.control.disturbances = []
    await page.getByRole('button', { name: '确认' }).tap()
    await expect(page.getByText('添加成功')).toBeVisible()
    expect(demo.state.train.signs.filter(({ name }) => name === '结业答辩签到')).toHaveLength(1)
    const added = page.locator('.sign').filter({ hasText: '结业答辩签到' })
    await added.getByRole('button', { name: '编辑' }).tap()
    await page.getByRole('button', { name: '删除此条活动' }).tap()
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).tap()
    await expect(added).toHaveCount(0)

    await page.goto('#/profile/train/leave/sign-3?status=5&name=上午签到')
    await page.getByRole('button', { name: /^刘浩然/ }).tap()
    demo.state.control.disturbances = [{ path: 'class-sign-detail/*', method: 'PUT', lose: true }]
    await page.getByRole('button', { name: '提交' }).tap()
    await expect(page).toHaveURL(/train\/leave\/sign-3/)
    const decided = page.getByText('审核记录').locator('~ .person')
    await expect(decided.filter({ hasText: '刘浩然' })).toContainText('已通过')

    // The other head teacher was faster.
    demo.state.control.disturbances = []
    for (const [name, leaveStatus, shown] of [
      ['黄思远', 2, '已通过'],
      // For another reason.
      ['徐静怡', 3, '已拒绝'],
    ] as const) {
      await page.getByRole('button', { name: new RegExp(`^${name}`) }).tap()
      const { id } = demo.state.account.members.find(({ fullName }) => fullName === name)!
      demo.state.train.signDetails.find(
        ({ signId, memberId }) => signId === 'sign-3' && memberId === id,
      )!.leaveStatus = leaveStatus
      await page.getByRole('switch', { name: '同意' }).tap()
      await page.getByPlaceholder('请填写拒绝理由').fill('当天有考核')
      await page.getByRole('button', { name: '提交' }).tap()
      await expect(page.getByText(/状态已有更新/)).toBeVisible()
      await expect(decided.filter({ hasText: name })).toContainText(shown)
      await expect(page.getByText(/状态已有更新/)).toBeHidden()
    }
  },
)

test('a sign-in that is changed twice keeps both changes, though answers are behind', async ({
  page,
  demo,
}) => {
  demo.state.control.lag = new Map()
  await signIn(page, demo, 'emma')
  await page.goto('#/profile/train/sign/class-2')
  const sign = page.locator('.sign').nth(2)
  for (const [field, text] of [
    ['签到名称', '答辩签到'],
    ['签到地点', '礼堂'],
  ] as const) {
    await sign.getByRole('button', { name: '编辑' }).tap()
    await page.getByRole('button', { name: '编辑此条签到活动' }).tap()
    await page.getByLabel(field).fill(text)
    await page.getByRole('button', { name: '确认' }).tap()
    await expect(sign).toContainText(text)
  }
  const changed = demo.state.train.signs.find(({ name }) => name === '答辩签到')
  expect(changed).toMatchObject({ place: '礼堂' })
})

test('a sign-in or group that was just added appears by itself, though answers are behind', async ({
  page,
  demo,
}) => {
  demo.state.control.lag = new Map()
  await signIn(page, demo, 'emma')
  await page.goto('#/profile/train/sign/class-2')
  await page.getByRole('button', { name: '添加', exact: true }).tap()
  await page.getByLabel('签到名称').fill('结业答辩签到')
  await page.getByRole('button', { name: '确认' }).tap()
  await expect(page.locator('.sign', { hasText: '结业答辩签到' })).toBeVisible()

  await page.goto('#/profile/train/trainees/class-2/5/group')
  await page.getByRole('button', { name: '添加分组' }).tap()
  await page.getByLabel(/请为新分组输入名称/).fill('复盘组')
  await page.getByRole('button', { name: '确认' }).tap()
  await expect(page.getByRole('button', { name: /^复盘组/ })).toBeVisible()
})

// A tap does nothing if what it asks first gets lost.
test(
  'all who wait are refused at once, and nobody who is in the class',
  { tag: ['@goodLine', '@atOnce'] },
  async ({ page, demo }) => {
    const { students } = demo.state.train
    const of = (status: number) =>
      students.filter((one) => one.classId === 'class-3' && one.status === status)
    of(1)[0]!.status = 2
    await signIn(page, demo, 'emma')
    await page.goto('#/profile/train')
    await page.getByRole('button', { name: '报名管理' }).nth(2).tap()
    const edit = page.getByRole('button', { name: '编辑' })
    await edit.tap()
    // A step back ends the choice before it leaves the list.
    await page.goBack()
    await edit.tap()
    await page.getByRole('button', { name: '全选' }).tap()
    await page.getByRole('button', { name: '通过' }).tap()
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).tap()
    await expect(page.getByText('该班级已经满员！')).toBeVisible()
    // There was one more place.
    await expect(page.getByText('已通过')).toHaveCount(2)
    await page.getByRole('button', { name: '拒绝' }).tap()
    await page.getByLabel('请输入您的拒绝理由').fill('名额已满')
    await page.getByRole('button', { name: '确认' }).tap()
    await expect(page.getByText('审核成功')).toBeVisible()
    expect([of(1).length, of(2).length]).toEqual([0, 2])
    await expect(page.getByText('待审核')).toHaveCount(0)
    await edit.tap()
    await expect(page.getByRole('button', { name: '全选' })).toBeVisible()
  },
)

test('each trainee has their own page, and each state its own list', async ({ page, demo }) => {
  await signIn(page, demo, 'emma')
  await page.goto('#/profile/train/trainees/class-2/5/phonebook')
  for (const [name, account] of [
    ['刘浩然', 'liuhaoran'],
    ['黄思远', 'huangsiyuan'],
  ]) {
    await page.getByRole('button', { name }).tap()
    await expect(page.getByText(account!)).toBeVisible()
    // Who is signed in has to be asked anew.
    await page.evaluate(() => localStorage.removeItem('localStorage_cache_user_data'))
    await page.reload()
    await expect(page.getByText(account!)).toBeVisible()
    await page.goBack()
  }
  const low = page.locator('.list-scroll li').nth(18)
  await low.scrollIntoViewIfNeeded()
  await low.tap()
  await page.getByRole('button', { name: '返回上一级' }).tap()
  await expect(low).toBeInViewport()
  demo.state.control.disturbances = [{ path: 'class-sign/list', status: 500, times: 1 }]
  await page.goto('#/profile/train/sign/class-2')
  await page.locator('section').getByRole('button', { name: '重新加载' }).tap()
  const sign = page.locator('.sign', { hasText: '结构化思维与表达' })
  for (const [state, count] of [
    ['已签到', 27],
    ['未签到', 18],
  ]) {
    await sign.getByRole('link', { name: `${count} ${state}` }).tap()
    await expect(page.getByRole('tab', { name: `${state} ${count}` })).toHaveAttribute(
      'aria-selected',
      'true',
    )
    await expect(page.locator('.person').first()).toContainText(String(state))
    await page.goBack()
  }

  await sign.getByRole('link', { name: '18 未签到' }).tap()
  await page.getByRole('button', { name: '编辑' }).tap()
  await page.getByRole('button', { name: '全选' }).tap()
  const missing = demo.state.train.signDetails.filter(
    (one) => one.signId === 'sign-1' && one.status === 3,
  )
  const [late, ...others] = missing
  late!.status = 1
  // On a bad line the first choice may change nothing.
  const changeUntil = (told: string | RegExp) =>
    expect(async () => {
      await page.getByRole('button', { name: /^修改状态/ }).tap()
      await page.getByRole('dialog').getByRole('button', { name: '请假' }).tap()
      await expect(page.getByText(told)).toBeVisible({ timeout: 10_000 })
    }).toPass()
  await changeUntil(/状态已有更新/)
  await changeUntil('操作成功')
  expect(late!.status).toBe(1)
  expect(new Set(others.map(({ status }) => status))).toEqual(new Set([4]))
})

async function trainee(browser: Browser, demo: Demo, username: string) {
  const context = await browser.newContext({ baseURL: `${demo.url}/app/wechat/` })
  const phone = await context.newPage()
  const shell = await installShell(phone, { platform: 'android' })
  await signIn(phone, demo, username)
  const willScan = (text: string) =>
    shell.answer({ scanner: { success: JSON.stringify({ code: '1', text }) } })
  return { phone, willScan }
}
const codeOn = async (page: Page) => (await page.locator('img.qrcode').getAttribute('alt'))!

test(
  'a trainee scans the codes on the phone of the head teacher, whose clock is slow',
  { tag: '@atOnce' },
  async ({ page, demo, browser }) => {
    await page.clock.install({ time: Date.now() - 600_000 })
    await signIn(page, demo, 'emma')
    await page.goto('#/profile/train/sign/class-2')
    const sign = page.locator('.sign', { hasText: '结构化思维与表达' })
    await sign.getByRole('button', { name: '二维码' }).tap()
    const first = await codeOn(page)

    const { phone, willScan } = await trainee(browser, demo, 'learner')
    await phone.goto('#/class/sign/class-2')
    await willScan(first)
    await phone.getByRole('button', { name: '扫一扫' }).click()
    await expect(phone.getByText('签到结果')).toBeVisible()

    // While it is shown, the code never grows old.
    await page.clock.runFor(31_000)
    await expect(page.locator('img.qrcode')).not.toHaveAttribute('alt', first)
    const second = await codeOn(page)
    // While a phone sleeps, its timers rest.
    await page.clock.setSystemTime(Date.now())
    await page.clock.runFor(2000)
    await expect(page.locator('img.qrcode')).not.toHaveAttribute('alt', second)
    await page.getByRole('button', { name: '完成' }).tap()
    await page.locator('h2', { hasText: '报到' }).getByRole('button').tap()
    await expect(page.locator('img.qrcode')).toHaveAttribute('alt', /businessType=9/)
    // A projector shows it to the last row.
    await page.setViewportSize({ width: 1920, height: 1080 })
    const height = async () => (await page.locator('img.qrcode').boundingBox())!.height
    await expect.poll(height).toBeGreaterThan(700)
    await willScan(await codeOn(page))
    await phone.goBack()
    await phone.getByRole('button', { name: '报到', exact: true }).click()
    await expect(phone.locator('.attendance-row', { hasText: '报到时间' })).toContainText(
      '报到成功',
    )
    await phone.context().close()
  },
)

// Where the answer at the gate gets lost, nobody knows any more that a code was scanned.
test(
  'a class code leads through the gate, also from the camera of a phone',
  { tag: '@goodLine' },
  async ({ page, demo, browser }) => {
    await signIn(page, demo, 'emma')
    await page.addInitScript(() => {
      const release = async () => void (window.name = '')
      WakeLock.prototype.request = async () => {
        window.name = 'lit'
        return { release } as WakeLockSentinel
      }
    })
    await page.goto('#/profile/train')
    const card = page.locator('.class').filter({ hasText: '班组长能力提升班' })
    await card.getByRole('button', { name: '二维码' }).tap()
    const code = await codeOn(page)
    const isLit = () => page.evaluate(() => window.name)
    await expect.poll(isLit).toBe('lit')
    demo.state.train.terms.get('class-3')!.isReasonRequired = false
    const { phone } = await trainee(browser, demo, 'zhaoyifan')
    await phone.goto(code)
    await expect(phone).toHaveURL(/class\/signup\/class-3/, { timeout: 30_000 })
    await phone.getByRole('button', { name: '立即报名' }).click()
    await expect(phone.getByText('您已报名，正在审核中')).toBeVisible()
    await phone.context().close()
    await page.getByRole('button', { name: '完成' }).tap()
    await expect.poll(isLit).toBe('')
    await card.getByRole('button', { name: '报名管理' }).tap()
    await expect(page.locator('.person', { hasText: '赵一帆' })).toContainText('扫码报名')
  },
)

test(
  'who is refused a leave reads why and asks again, for the same sign-in',
  { tag: '@atOnce' },
  async ({ page, demo, browser }) => {
    const { phone } = await trainee(browser, demo, 'learner')
    await phone.goto('#/class/signState/detail-sign-5-member-1?about=leave&classId=class-2')
    await expect(phone.getByText('请假待审批')).toBeVisible()

    await signIn(page, demo, 'emma')
    await page.goto('#/profile/train/sign/class-2')
    const sign = page
      .locator('.sign')
      .filter({ has: page.getByText('下午签到') })
      .first()
    await sign.getByRole('link', { name: /审核/ }).tap()
    await page.getByRole('button', { name: /^林晓/ }).tap()
    const reason = page.getByText('孩子发烧，需要陪同就医')
    await expect(reason).toBeVisible()
    // A link may name the request and tell another reason.
    await page.evaluate(() => window.location.replace(`${window.location.href}&reason=产检`))
    await page.reload()
    await expect(reason).toBeVisible()
    await page.getByRole('switch', { name: '同意' }).tap()
    await page.getByPlaceholder('请填写拒绝理由').fill('当天有考核')
    await page.getByRole('button', { name: '提交' }).tap()
    await expect(page.locator('.person', { hasText: '林晓' })).toContainText('已拒绝')

    await phone.reload()
    await expect(phone.getByText('当天有考核')).toBeVisible()
    await phone.getByRole('button', { name: '重新申请' }).click()
    await expect(phone.getByRole('checkbox', { checked: true })).toHaveText(/下午签到/)
    await phone.context().close()
  },
)

test(
  'an enrolment is refused and then accepted while its trainee looks on',
  { tag: '@atOnce' },
  async ({ page, demo, browser }) => {
    const { phone } = await trainee(browser, demo, 'zhaoyifan')
    const comesBack = () =>
      phone.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
    const enrol = async (button: string, reason: string) => {
      await phone.getByRole('button', { name: button }).click()
      await phone.getByRole('textbox', { name: '输入报名理由' }).fill(reason)
      await phone.getByRole('button', { name: '提交申请' }).click()
      await expect(phone.getByText('您已报名，正在审核中')).toBeVisible()
    }
    await phone.goto('#/class/signup/class-3')
    await enrol('立即报名', '想带好新班组')

    await signIn(page, demo, 'emma')
    await page.goto('#/profile/train')
    const card = page.locator('.class').filter({ hasText: '班组长能力提升班' })
    await card.getByRole('button', { name: '报名管理' }).tap()
    await page.getByRole('button', { name: /^赵一帆/ }).tap()
    await page.getByRole('button', { name: '拒绝' }).tap()
    await page.getByLabel('请输入您的拒绝理由').fill('请先谈谈你的班组')
    await page.getByRole('button', { name: '确认' }).tap()
    await expect(page.getByText('审核成功')).toBeVisible()

    await comesBack()
    await phone.getByRole('button', { name: '查看未通过原因' }).click()
    await expect(phone.getByRole('dialog')).toContainText('请先谈谈你的班组')
    await phone.getByRole('dialog').getByRole('button').click()
    await enrol('重新报名', '班组有八个人')

    await expect(page).toHaveURL(/enlists/)
    await page.reload()
    await page.getByRole('button', { name: /^赵一帆/ }).tap()
    await expect(page.getByText('班组有八个人')).toBeVisible()
    await page.getByRole('button', { name: '通过' }).tap()
    await expect(page.getByText('审核成功')).toBeVisible()
    await expect(async () => {
      await comesBack()
      await expect(phone).toHaveURL(/classdetails\/class-3/, { timeout: 3000 })
    }).toPass()
    await phone.context().close()
  },
)

test('whoever heads a class looks on: nothing in it is asked of them', async ({ page, demo }) => {
  await signIn(page, demo, 'emma')
  await page.goto('#/home/classList')
  const name = '青澜领航班 · 第六期'
  await tapUntil(page.getByText(name), page.getByRole('heading', { name, level: 1 }))
  await expect(page).toHaveURL(/classdetails/)
  await page.goto('#/class/sign/class-2')
  const rows = page.locator('.attendance-row')
  await expect(rows.first()).toContainText('报到时间')
  await expect(page.getByText('未签到')).toHaveCount(0)
  await expect(rows.getByRole('button')).toHaveCount(0)
  await page.goto('#/class/todo/class-2')
  await expect(page.getByText('暂无内容')).toBeVisible()
  // "You are no trainee of this class."
  demo.state.control.disturbances = [{ path: 'my-tasks/class-2', status: 400, errorCode: 60110 }]
  await page.goto('#/classdetails/class-2')
  await expect(rows).toBeVisible()
  await expect(rows.getByRole('button')).toHaveCount(0)
})

test(
  'a class without an end takes sign-ins; its codes wait for no clock, its leaves stay as they were searched',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    demo.state.activity.classes.find(({ id }) => id === 'class-2')!.endTime = null as never
    demo.state.control.disturbances = [{ path: 'system/setting/time', delay: 30_000 }]
    await signIn(page, demo, 'emma')
    await page.goto('#/profile/train/sign/class-2')
    await page.getByRole('button', { name: '添加', exact: true }).tap()
    await page.getByLabel('签到名称').fill('结业答辩签到')
    await page.getByRole('button', { name: '确认' }).tap()
    await expect(page.getByText('添加成功')).toBeVisible()
    await page.locator('.sign').first().getByRole('button', { name: '二维码' }).tap()
    await expect(page.locator('img.qrcode')).toBeVisible()
    await page.getByRole('button', { name: '完成' }).tap()

    await page.goto('#/profile/train/leave/sign-3?status=5&name=上午签到')
    const people = page.locator('.person')
    await page.getByRole('searchbox').fill('徐')
    await page.getByRole('searchbox').press('Enter')
    await expect(people).toHaveCount(1)
    await people.getByRole('button').first().tap()
    await page.getByRole('button', { name: '提交' }).tap()
    await expect(people).toContainText('已通过')
    await expect(people).toHaveCount(1)
    await expect(page.getByRole('searchbox')).toHaveValue('徐')
  },
)

test('where a search fails, nobody else stands there to decide about', async ({ page, demo }) => {
  await signIn(page, demo, 'emma')
  for (const [address, path] of [
    ['enlists/class-3', 'student/class-student'],
    ['leave/sign-3?status=5&name=上午签到', 'class-sign-detail/leave'],
  ]) {
    demo.state.control.disturbances = []
    await page.goto(`#/profile/train/${address}`)
    const people = page.locator('.person')
    await expect(people.first()).toBeVisible()
    demo.state.control.disturbances = [{ path: path!, drop: true }]
    const field = page.getByRole('searchbox')
    // A letter that is taken back has asked for nobody.
    for (const typed of ['徐', '']) await field.fill(typed)
    await expect(people.first()).toBeVisible()
    await field.fill('徐')
    await field.press('Enter')
    await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible()
    await expect(people).toHaveCount(0)
  }
})
