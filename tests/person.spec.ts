/*
 * Takes members through their profile, settings and sign-in, and compares what the screen says
 * with what the demo server holds. The helpers read the demo's state directly: codes come from its
 * outbox, and stored values from its list of members. Entries in `disturbances` make chosen
 * requests fail, come late or lose their answer, so that a test can tell a change that was made
 * from one that was merely reported. Tests that need the phone's own functions install a shell
 * before the client is opened.
 */
import type { Page } from '@playwright/test'
import type { Demo } from '../demo/server'
import { expect, holdBack, signIn, signOut, test, visit } from './fixtures'
import { installShell } from './shell'
import { tapInPlace, tapUntil } from './touch'

/**
 * Looks the member up in the demo's state at each call, so a test reads what the server holds now
 * and can also set it, as with an emptied address or a new name.
 */
const member = (demo: Demo, name = 'learner') =>
  demo.state.account.members.find((one) => one.name === name)!
const row = (page: Page, name: RegExp) => page.getByRole('button', { name })
const submit = (page: Page) => page.getByRole('button', { name: '确定' })
/**
 * Can match two fields. On the page for changing the phone number the first proves the old number
 * and the second the new one; on the password page the first belongs to the phone and the second
 * to e-mail.
 */
const codes = (page: Page) => page.getByPlaceholder('4位，2分钟有效')
/**
 * The newest message stands first in the outbox. Its key is a code to type or, for a new e-mail
 * address, the link to open.
 */
const lastCode = (demo: Demo) => demo.state.account.outbox[0]!.key
const wrong = (code: string) => (code === '1111' ? '2222' : '1111')

async function ask(page: Page, demo: Demo, place = 0): Promise<string> {
  // The count is taken before the click: without waiting for one message more, `lastCode` could
  // return the code of an earlier request.
  const sent = demo.state.account.outbox.length
  await page.getByRole('button', { name: '获取验证码' }).nth(place).click()
  await expect.poll(() => demo.state.account.outbox.length).toBe(sent + 1)
  return lastCode(demo)
}

async function enter(page: Page, username: string, password: string): Promise<void> {
  await page.getByPlaceholder('账号/邮箱').fill(username)
  await page.getByPlaceholder('密码').fill(password)
  await page.getByRole('button', { name: '登录', exact: true }).click()
}

test('a declaration outlives other changes, also one whose preparation fails', async ({
  page,
  demo,
}) => {
  demo.state.control.lag = new Map()
  await signIn(page, demo)
  await page.goto('#/profile/center/member-1')
  await row(page, /^学习宣言/).click()
  await page.getByRole('textbox').fill('每天十页书')
  await page.getByRole('button', { name: '完成' }).click()
  await expect(row(page, /^学习宣言/)).toContainText('每天十页书')

  // The request to member/center fails, and with it the whole change: the member is told, and
  // `sex` stays 0 until the second choice goes through.
  demo.state.control.disturbances = [{ path: 'member/center', status: 500 }]
  const chooseWoman = async () => {
    await row(page, /^性别/).click()
    await page.getByRole('radio', { name: '女' }).click()
    await submit(page).click()
  }
  await chooseWoman()
  await expect(page.getByText('操作失败, 请重试')).toBeVisible()
  expect(member(demo).sex).toBe(0)
  demo.state.control.disturbances = []
  await chooseWoman()
  await expect(row(page, /^性别/)).toContainText('女')
  const portrait = member(demo).headPortraitPath
  await row(page, /^头像/).click()
  // The wait starts before the click that opens the chooser, since an event that came earlier
  // would be missed.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '手机相册选择' }).click()
  demo.state.control.disturbances = [{ path: 'file/upload', hold: 1500 }]
  await (await chooser).setFiles('demo/media/square.jpg')
  // It arrives although the member goes on.
  await row(page, /^学习宣言/).click()
  await expect.poll(() => member(demo).headPortraitPath).not.toBe(portrait)
  // Saving the late portrait must not bring back old values of other fields: `sex` and the
  // declaration were both changed before it arrived.
  expect(member(demo)).toMatchObject({ sex: 1, summary: '每天十页书' })
})

test(
  'a phone number changes with both codes; a code that is too old costs nothing typed',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    const old = member(demo).phoneNumber
    await signIn(page, demo)
    await page.goto('#/profile/center/member-1/phoneValidate')
    const right = await ask(page, demo)
    const number = page.getByPlaceholder('请输入手机号')
    // Two rounds show that a wrong code neither unlocks the number nor uses up the right one,
    // which is still accepted after them.
    for (let tries = 0; tries < 2; tries++) {
      await codes(page).first().fill(wrong(right))
      await expect(page.getByText('验证码错误')).toBeVisible()
      await codes(page).first().fill('')
      await expect(number).not.toBeEditable()
    }
    await codes(page).first().fill(right)
    await expect(number).toBeEditable()

    await number.fill('13900001111')
    await codes(page)
      .nth(1)
      .fill(await ask(page, demo))
    await page.clock.install()
    // 130,000 ms is 2 minutes 10 seconds, ten seconds more than the two minutes the field
    // promises. The page's clock and the demo's move by the same amount, so the two agree on the
    // time.
    await page.clock.fastForward(130_000)
    demo.state.control.ahead += 130_000
    await submit(page).click()
    await expect(page.getByText('验证码过期')).toBeVisible()
    await expect(number).toHaveValue('13900001111')
    expect(member(demo).phoneNumber).toBe(old)

    await codes(page)
      .nth(1)
      .fill(await ask(page, demo))
    // The old number was proved too long ago: it can be proved again, and the rest stays.
    demo.state.person.proofs.clear()
    await submit(page).click()
    // The first code is emptied, and the new number stays. A fresh code for the old number opens
    // the form again.
    await expect(codes(page).first()).toHaveValue('')
    await codes(page)
      .first()
      .fill(await ask(page, demo))
    await expect(number).toBeEditable()
    await expect(number).toHaveValue('13900001111')
    // The change is made, but nobody hears of it.
    demo.state.control.disturbances = [{ path: 'member/update-member-info', lose: true, times: 1 }]
    // The demo stores the number and drops this one answer, so the client has to learn of the
    // success in some other way than from that answer.
    await submit(page).click()
    await expect(page.getByText('修改成功')).toBeVisible()
    expect(member(demo).phoneNumber).toBe('13900001111')
  },
)

test(
  'a further number is added once, though nobody hears of it',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/profile/center/member-1/phoneInput')
    await page.getByPlaceholder('请输入手机号').fill('+86 139-0000 3333')
    const code = page.getByPlaceholder('请输入验证码')
    const next = page.getByRole('button', { name: '下一步' })
    await tapUntil(next, code)
    // A look at the number costs nobody the code that is on its way.
    await page.getByRole('button', { name: '13900003333' }).tap()
    await next.tap()
    await code.fill('000000')
    await page.getByRole('button', { name: '保存' }).click()
    await expect(page.getByText('验证码错误')).toBeVisible()
    await code.fill(lastCode(demo))
    demo.state.control.disturbances = [{ path: 'human/member-phone', lose: true, times: 1 }]
    await page.getByRole('button', { name: '保存' }).click()
    await expect(page.getByText('添加成功')).toBeVisible()
    // The first attempt was stored before its answer got lost, so trying again must not leave a
    // second entry.
    expect(demo.state.person.phones).toHaveLength(1)
  },
)

test('a first e-mail address counts once its link was opened', async ({ page, demo }) => {
  // Emptied before signing in, so the client loads a member without an address. With no old
  // address to prove, the page shows no field for a code.
  member(demo).email = ''
  await signIn(page, demo)
  await page.goto('#/profile/center/member-1/changeEmail')
  await expect(codes(page)).toHaveCount(0)
  const address = page.getByPlaceholder('请输入邮箱')
  await address.fill('emma')
  await submit(page).click()
  await expect(page.getByText('请输入正确格式的邮箱地址')).toBeVisible()
  await address.fill('emma@qinglan.example')
  await submit(page).click()
  await expect(page.getByText('该邮箱已被使用')).toBeVisible()
  await address.fill('lin@qinglan.example')
  await submit(page).click()
  // One message after three attempts: neither the malformed address nor the one already in use
  // sent anything.
  await expect.poll(() => demo.state.account.outbox.length).toBe(1)
  expect(member(demo).email).toBe('')
  await page.request.get(lastCode(demo))
  expect(member(demo).email).toBe('lin@qinglan.example')
})

test('a password changes with a code of the chosen way alone', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/profile/setting/modifyPwd/1')
  const code = await ask(page, demo)
  await codes(page).first().fill(code)
  const password = page.getByPlaceholder('请输入新密码')
  // A password manager's: cut, it would be saved, and never sign in.
  await password.fill('Autumn-2026'.repeat(2))
  // `Autumn-2026` has 11 characters, so twice that makes 22, two over the limit of 20. The form
  // has to refuse it as it stands instead of shortening it.
  await submit(page).click()
  await expect(page.getByText('密码由6-20位数字')).toBeVisible()
  await password.fill('Autumn-2026')
  await page.getByRole('radio', { name: '邮箱' }).check()
  // This code was sent to the phone. In the e-mail field it is refused, because none was asked for
  // that way, and the password stays what it was.
  await codes(page).nth(1).fill(code)
  await submit(page).click()
  await expect(page.getByText('请先获取验证码')).toBeVisible()
  expect(member(demo).password).toBe('Learner-2026')

  await page.getByRole('radio', { name: '手机号码' }).check()
  // Its answer gets lost: nobody can look a password up, and the code is used up.
  demo.state.control.disturbances = [{ path: 'member/update-member-info', lose: true, times: 1 }]
  await submit(page).click()
  await expect(page.getByText('新密码可能已生效')).toBeVisible()
  await expect(password).toHaveValue('Autumn-2026')
  await expect(codes(page).first()).toHaveValue('')
  expect(member(demo).password).toBe('Autumn-2026')
})

test('the next member on the phone sees nothing of the last one', async ({ page, demo }) => {
  await signIn(page, demo, 'emma')
  await page.goto('#/home/profile')
  await expect(page.getByText('Emma Clarke')).toBeVisible()
  await page.goto('#/profile/center/member-4/phoneInput')
  await page.getByPlaceholder('请输入手机号').fill('13900002222')
  await tapUntil(page.getByRole('button', { name: '下一步' }), page.getByText('s后重发'))
  await signOut(page)
  await enter(page, 'learner', 'Learner-2026')
  await expect(page.getByRole('link', { name: '首页' })).toBeVisible()
  // Both answers about the member come 1.5 seconds late, so a name left over from Emma would be
  // seen in between. That is why her absence is checked before 林晓 is awaited.
  demo.state.control.disturbances = ['center', 'edit-detail'].map((path) => ({
    path: `member/${path}`,
    delay: 1500,
  }))
  await page.goto('#/home/profile')
  await expect(page.getByText('个人中心')).toBeVisible()
  await expect(page.getByText('Emma')).toHaveCount(0)
  await expect(page.getByText('林晓')).toBeVisible()
  await page.goto('#/profile/center/member-1/phoneInput')
  await expect(page.getByPlaceholder('请输入手机号')).toHaveValue('')
})

test('another language turns the whole client, until the organisation offers it no more', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('')
  await page.getByRole('link', { name: '我的' }).click()
  await page.getByRole('button', { name: '设置' }).click()
  await row(page, /^语言/).click()
  await page.getByRole('radio', { name: 'English' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('Languages')).toBeVisible()
  await page.goBack()
  await page.goBack()
  await expect(page.getByText('My study')).toBeVisible()
  await expect(page.getByRole('link', { name: 'Home' })).toBeVisible()
  await page.reload()
  await expect(page.getByText('My study')).toBeVisible()

  // A group of 1 leaves English out, and the open client turns back on the way home without a
  // reload; `'1,2'` further down offers it again. The value comes once as a number and once as a
  // string.
  demo.state.system.rules.set('SETTING_LANGUAGE', { languageGroup: 1 })
  await page.getByRole('link', { name: 'Home' }).click()
  await expect(page.getByRole('button', { name: '消息' })).toBeVisible()
  await expect(page.getByRole('link', { name: '首页' })).toBeVisible()
  await expect(page.getByText('推荐学习')).toBeVisible()
  await page.reload()
  await expect(page.getByRole('link', { name: '首页' })).toBeVisible()
  await page.goto('#/profile/language')
  // With the rule held back, the choice waits under the loader. Once the answer offers no English,
  // the earlier language is checked again.
  const letGo = await holdBack(page, /SETTING_LANGUAGE/)
  const chooseEnglish = async () => {
    await page.getByRole('radio', { name: 'English' }).click()
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  }
  await chooseEnglish()
  await expect(page.locator('.app-loader')).toBeVisible()
  letGo()
  await expect(page.getByText('系统不支持切换语言,或系统没配置英文语言')).toBeVisible()
  await expect(page.getByRole('radio', { name: '简体中文' })).toBeChecked()

  demo.state.system.rules.set('SETTING_LANGUAGE', { languageGroup: '1,2' })
  await page.evaluate(() => {
    // Each write now throws as it does when the storage is full. The language still changes on the
    // screen, and the member is told that the setting was not saved.
    Storage.prototype.setItem = () => {
      throw new DOMException('full', 'QuotaExceededError')
    }
  })
  await chooseEnglish()
  await expect(page.getByText('The setting could not be saved')).toBeVisible()
  await expect(page.getByRole('radio', { name: 'English' })).toBeChecked()
})

test(
  'without a network the profile leads to the downloads alone, and comes back by itself',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    const shell = await installShell(page, { platform: 'android' })
    await signIn(page, demo)
    await page.goto('#/home/profile')
    await expect(page.getByText('我的收藏')).toBeVisible()
    await shell.network('none')
    await page.getByText('我的收藏').click()
    await expect(page.getByText('暂无网络')).toBeVisible()
    await page.getByText('我的下载').click()
    await expect(page).toHaveURL(/myDownload/)
    await page.goBack()
    // Changed while the phone is offline, so the new name can appear only if the profile is
    // fetched again once the network is back.
    member(demo).fullName = '林晓晓'
    await shell.network('wifi')
    await expect(page.getByText('林晓晓')).toBeVisible()
  },
)

test('the profile home keeps the newer answer, whichever comes last', async ({ page, demo }) => {
  await signIn(page, demo)
  let release = () => {}
  // A promise runs its function at once, so `release` is the real one before the route waits on
  // it. `times: 1` holds just the first request; the one after going back passes.
  const held = new Promise<void>((resolve) => (release = resolve))
  await page.route(
    '**/integral-result/grade*',
    async (route) => {
      await held
      await route.fulfill({ json: { totalScore: 987_654 } })
    },
    { times: 1 },
  )
  await page.goto('#/home/profile')
  await expect(page.getByText('林晓', { exact: true })).toBeVisible()
  await page.getByText('我的收藏').click()
  await expect(page).toHaveURL(/myCollection/)
  const newer = page.waitForResponse(/integral-result\/grade/)
  await page.goBack()
  await newer
  // By now the newer answer is in, so this wait catches the held one. Once its body has arrived,
  // one frame gives the client time to draw 987654 if it took the older score.
  const older = page.waitForResponse(/integral-result\/grade/)
  release()
  await (await older).finished()
  await page.evaluate(() => new Promise(requestAnimationFrame))
  await expect(page.getByText('987654')).toHaveCount(0)
})

// On a bad line the sign-in may take a second tap.
test(
  'a visitor signs in on the way to the collections; Back leads to where they were',
  { tag: '@goodLine' },
  async ({ page }) => {
    await visit(page)
    await page.goto('#/home/profile')
    await page.getByText('登录 >').click()
    await expect(page).toHaveURL(/#\/login$/)
    await page.goBack()
    await page.getByText('我的收藏').click()
    await enter(page, 'learner', 'Learner-2026')
    await expect(page).toHaveURL(/myCollection/)
    // One step back leads past the sign-in form to the profile, so signing in must leave no entry
    // of its own in the history.
    await page.goBack()
    await expect(page.getByText('林晓')).toBeVisible()
    await expect(page).toHaveURL(/#\/home\/profile$/)
  },
)

test('the assistant listens from the first moment of a run, for those who want that', async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'android' })
  const starts = async () => (await shell.calls('startWakeup')).length
  await signIn(page, demo)
  await page.goto('#/profile/setting')
  await page.getByRole('switch', { name: '语音助手唤醒' }).click()
  await expect.poll(starts).toBe(1)
  await page.reload()
  // The calls are counted across the reload: the second comes from the new run, with no click on
  // the switch.
  await expect.poll(starts).toBe(2)
})

test('each long announcement opens at its beginning', async ({ page, demo }) => {
  // Sixty paragraphs are enough to make the sheet scroll. It is closed at its last paragraph, and
  // the next announcement must not take over that position.
  for (const one of demo.state.profile.announcements) one.content = '<p>各部门同事：</p>'.repeat(60)
  await signIn(page, demo)
  await page.goto('#/profile/business-notice')
  await page.getByText('年度学习盘点').tap()
  const sheet = page.getByRole('dialog')
  await sheet.getByText('各部门同事').last().scrollIntoViewIfNeeded()
  await sheet.getByRole('button', { name: '知道了' }).tap()
  await page.getByText('平台将于周六凌晨升级').tap()
  await expect(sheet.getByRole('heading', { name: '平台将于周六凌晨升级' })).toBeVisible()
  await expect(sheet.getByText('各部门同事').first()).toBeInViewport()
})

test('what was only opened can be cleared from the phone', async ({ page, demo }) => {
  const shell = await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  await page.goto('#/gallery/Documents')
  await page.getByRole('button', { name: 'fetch to the device' }).click()
  await expect.poll(() => shell.calls('pdfTurnTo')).toHaveLength(1)
  const path = String((await shell.calls('pdfTurnTo'))[0]!.args[0])
  expect(shell.files.get(path)).toBeDefined()
  await page.goto('#/profile/setting')
  const clear = async () => {
    await row(page, /^清除缓存/).click()
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  }
  const { files } = shell
  const take = files.take.bind(files)
  // Refuses steps that remove and passes the others on. `take` was bound to `files` because a
  // method called by itself loses its `this`.
  files.take = (step) => step.do !== 'remove' && take(step)
  await clear()
  await expect(page.getByText('清除失败，请稍后再试')).toBeVisible()
  files.take = take
  await clear()
  await expect(page.getByText('清除成功！')).toBeVisible()
  expect(shell.files.get(path)).toBeUndefined()
  await row(page, /^清除缓存/).click()
  await expect(page.getByText('暂无可清理内容')).toBeVisible()
})

test.describe('where a deployment serves many organisations', () => {
  test.use({ pageSettings: { companyId: '', companyName: '' } })

  test(
    'a WeChat account is given up and bound again; leaving WeChat is no failure',
    { tag: '@atOnce' },
    async ({ page, demo }) => {
      demo.state.system.rules.set('APP_CONFIG_MSG', { logo: '1', isShowWeChatLoginBtn: true })
      const shell = await installShell(page, { platform: 'android' })
      await signIn(page, demo)
      await page.goto('#/profile/center/member-1')
      const binding = row(page, /^绑定微信/)
      await tapInPlace(binding)
      await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
      await expect(binding).toContainText('去绑定')
      await shell.answer({ authorise: { failure: '用户点击取消并返回' } })
      await binding.click()
      // The call is awaited first; otherwise the missing failure message could be checked before
      // anything had been tried.
      await expect.poll(() => shell.calls('authorise')).toHaveLength(1)
      await expect(page.getByText('设置失败')).toHaveCount(0)
      await shell.answer({ authorise: { success: { code: 'someone.1' } } })
      await binding.click()
      await expect(binding).toContainText('解绑')
      // The code was `someone.1`; what the demo keeps for the member is the part before the dot.
      expect(demo.state.account.weChats.get('member-1')).toBe('someone')
    },
  )
})
