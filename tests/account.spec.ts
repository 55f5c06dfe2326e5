/*
 * Walks through the account screens in a browser, against a demo server whose state the tests read
 * and change directly. Codes and captcha answers come from that state, where a person would read a
 * message or a picture. `control.disturbances` makes chosen requests fail or lose their answers,
 * and `control.ahead` shifts the server's clock; both have to be set before the step they are
 * meant for. Many tests end by comparing the server's state with what the screen has said, as a
 * message alone doesn't prove that something was done once, or at all.
 */
import type { Page } from '@playwright/test'
import type { Demo } from '../demo/server'
import { expect, signIn, signOut, test, visit } from './fixtures'
import { push } from './screens'
import { installShell } from './shell'
import { button, paste } from './touch'

const field = (page: Page, name: string) => page.getByPlaceholder(name, { exact: true })
const press = (page: Page, name: string) => button(page, name).click()

/**
 * Finds the answer by the number in the picture's address: of `…?rid=abc`, the part `abc` is the
 * key in the server's map. What is looked up is the picture shown at that moment, so it also works
 * after a refused attempt has brought another one.
 */
async function solveCaptcha(page: Page, demo: Demo, name: string) {
  const picture = page.locator('.captcha img')
  const answer = async () => {
    const source = await picture.getAttribute('src')
    return demo.state.account.captchas.get(source!.split('rid=')[1]!)
  }
  await expect.poll(answer).toBeTruthy()
  // Looked up again, because the poll above only waits and hands no value back.
  await field(page, name).fill((await answer())!)
}

/** As password managers make them. Cut, it would be saved, and never sign in. */
const TOO_LONG = 'Autumn-Leaf-7'.repeat(2)

/**
 * The newest message stands first. Depending on the account, its key is a short code or a whole
 * link.
 */
const lastCode = (demo: Demo) => demo.state.account.outbox[0]!.key
/**
 * Hands out the server's own record, so a test can also change the member through it.
 */
const memberNamed = (demo: Demo, name: string) =>
  demo.state.account.members.find((one) => one.name === name)!

/**
 * Does the first step of the recovery. The steps stand on one page with a button of the same name
 * each, hence `first()` here and `last()` for the later step.
 */
async function findAccount(page: Page, demo: Demo, name: string) {
  await field(page, '账号').fill(name)
  await solveCaptcha(page, demo, '验证码')
  await page.getByRole('button', { name: '下一步' }).first().click()
}

test('a forgotten password is set anew with a code by SMS', async ({ page, demo }) => {
  await visit(page)
  await page.goto('#/login')
  await press(page, '忘记密码')
  await findAccount(page, demo, 'nobody')
  await expect(page.getByText('你输入的账号不存在')).toBeVisible()
  // A refused name must stay in its field for correction.
  await expect(field(page, '账号')).toHaveValue('nobody')
  await findAccount(page, demo, 'learner')

  const second = page.getByText('安全验证')
  // A string given to `toHaveClass` has to match the whole attribute, so the step must carry this
  // class and no other.
  await expect(second).toHaveClass('reached')
  // There are two ways out of the second step: closing leaves for the sign-in, while the browser's
  // way back, tried below, only returns to the first step.
  await press(page, '关闭')
  await expect(page).toHaveURL(/#\/login$/)
  await press(page, '忘记密码')
  await findAccount(page, demo, 'learner')
  await expect(second).toHaveClass('reached')
  await page.goBack()
  await expect(second).not.toHaveClass('reached')
  await findAccount(page, demo, 'learner')
  await expect(page.getByRole('option')).toHaveText(['138****0137', 'l***@qinglan.example'])
  await press(page, '获取验证码')
  await expect(page.getByText('验证码已发送至138****0137')).toBeVisible()
  const code = field(page, '4位，2分钟有效')
  const next = page.getByRole('button', { name: '下一步' }).last()
  // Picks a code that is surely wrong: 1111, unless that happens to be the real one, and then
  // 2222.
  const wrong = lastCode(demo) === '1111' ? '2222' : '1111'
  await code.fill(wrong)
  await next.click()
  await expect(page.getByText('验证码错误')).toBeVisible()
  await expect(code).toHaveValue(wrong)
  await code.fill(lastCode(demo))
  await next.click()

  await expect(page.getByText('您正在找回的账号是')).toBeVisible()
  await field(page, '新密码').fill('Autumn-Leaf-7')
  await expect(page.locator('.gearThree')).toBeVisible()
  await field(page, '确定新密码').fill('Autumn-Leaf-8')
  await press(page, '确认')
  await expect(page.getByText('密码和确认密码不相同')).toBeVisible()
  // Both fields get the same 26 characters, so that the complaint can only be about the length and
  // not about a difference.
  for (const name of ['新密码', '确定新密码']) await field(page, name).fill(TOO_LONG)
  await press(page, '确认')
  await expect(page.getByText('密码由6-20位数字')).toBeVisible()
  for (const name of ['新密码', '确定新密码']) await field(page, name).fill('Autumn-Leaf-7')
  // Whoever takes long for it proves the account once more, and keeps what is typed.
  for (const recovery of demo.state.account.recoveries.values()) recovery.proof = 'over'
  await press(page, '确认')
  await expect(page.getByText('验证码过期')).toBeVisible()
  await press(page, '获取验证码')
  // Without this wait `lastCode` could still read the first code, which is already used up.
  await expect.poll(() => demo.state.account.outbox.length).toBe(2)
  // The field of the earlier step is still on the page, so the one that has just appeared is the
  // last.
  await code.last().fill(lastCode(demo))
  // The proof serves once: without its number the second try would be refused.
  demo.state.control.disturbances = [{ path: 'reset-password', lose: true, times: 1 }]
  // The server takes this request, but its answer gets lost. The screen may claim neither success
  // nor failure, and the same press once more has to end well.
  await press(page, '确认')
  await expect(page.getByText('暂时无法确认是否已成功')).toBeVisible()
  await button(page, '确认').tap()
  await expect(page.getByText('恭喜您！')).toBeVisible()
  expect(memberNamed(demo, 'learner').password).toBe('Autumn-Leaf-7')
  await press(page, '返回登录')
  await expect(page).toHaveURL(/#\/login$/)
})

test('an account with an e-mail address alone gets a link, and no password form', async ({
  page,
  demo,
}) => {
  // Without a phone number only the e-mail address is left as a way to prove the account.
  memberNamed(demo, 'learner').phoneNumber = ''
  await visit(page)
  await page.goto('#/getpass?cname=GETPASS_NOC')
  await field(page, '学习平台名称').fill('青澜集团')
  await findAccount(page, demo, 'learner')
  await expect(page.getByText('请核对您注册的邮箱')).toBeVisible()
  await page.getByRole('button', { name: '下一步' }).last().click()
  await expect(page.getByText('已发送至l***@qinglan.example')).toBeVisible()
  // A count of zero demands that the field isn't on the page at all; a hidden one would fail here.
  await expect(field(page, '新密码')).toHaveCount(0)
  expect(lastCode(demo)).toContain('/demo/reset?key=')
})

test('an initial password is replaced', async ({ page, demo }) => {
  await signIn(page, demo, 'newcomer')
  await page.goto('')
  await push(page, '/resetPass')
  // Thirteen characters, well within the length rule, so only being the old password can get it
  // refused.
  await field(page, '请输入新密码').fill('Newcomer-2026')
  await field(page, '确定新密码').fill('Newcomer-2026')
  await field(page, '确定新密码').press('Enter')
  await expect(page.getByText('新密码不能与旧密码相同')).toBeVisible()
  await field(page, '请输入新密码').fill(TOO_LONG)
  await field(page, '确定新密码').fill(TOO_LONG)
  await field(page, '确定新密码').press('Enter')
  await expect(page.getByText('密码由6-20位数字')).toBeVisible()
  await field(page, '请输入新密码').fill('Spring-Rain-3')
  await field(page, '确定新密码').fill('Spring-Rain-3')
  // The first answer is lost after the change was made. The second try then offers what is already
  // the current password, and still mustn't be refused as the old one.
  demo.state.control.disturbances = [{ path: 'update-person-pwd', lose: true, times: 1 }]
  await field(page, '确定新密码').press('Enter')
  await expect(page.getByText('暂时无法确认是否已成功')).toBeVisible()
  await field(page, '确定新密码').press('Enter')
  await expect(page).toHaveURL(/#\/home$/)
  // The router keeps the previous address in `history.state.back`. Were it home as well, the first
  // step back from home would seem to do nothing.
  expect(await page.evaluate(() => history.state.back)).not.toBe('/home')
  expect(memberNamed(demo, 'newcomer')).toMatchObject({
    password: 'Spring-Rain-3',
    initialPassword: false,
  })
})

test('an application for an account needs a fresh code, and is taken once', async ({
  page,
  demo,
}) => {
  await visit(page)
  await page.goto('#/register')
  await field(page, '数字和字母的组合，不超过20个字').fill('lihua2026')
  await field(page, '真实姓名').fill('李华')
  // Fifteen digits are typed, and the field keeps the first eleven.
  await field(page, '手机号码').fill('139000011112222')
  await expect(field(page, '手机号码')).toHaveValue('13900001111')
  await field(page, '手机号码').clear()
  // A pasted number brings a country code, spaces and full-width zeros. The field has to drop the
  // first two and turn the zeros into plain digits before it counts to eleven.
  await paste(field(page, '手机号码'), '+86 139 ００００ 1111')
  await expect(field(page, '手机号码')).toHaveValue('13900001111')
  await field(page, '6-20位的数字、字符和符号的组合').fill('Winter-Sun-5')
  await field(page, '组织代码').fill('QL-01')

  // Pressed on purpose before the captcha is filled in: no message may be sent without it.
  await press(page, '获取短信码')
  await expect(page.getByText('验证码不能为空')).toBeVisible()
  await solveCaptcha(page, demo, '请填写验证码')
  await press(page, '获取短信码')
  await expect(page.getByText('验证码已发送至13900001111')).toBeVisible()
  await field(page, '短信码').fill(lastCode(demo))

  // Two minutes and one second, just past the life of a code.
  demo.state.control.ahead += 121_000
  await press(page, '立刻注册')
  await expect(page.getByText('验证码过期')).toBeVisible()
  // A code that is too old must not cost the applicant the rest of the form.
  await expect(field(page, '真实姓名')).toHaveValue('李华')

  // With the clock set back the same code is valid again, so the form can be sent without asking
  // for another.
  demo.state.control.ahead = 0
  demo.state.control.disturbances = [{ path: 'app-register', lose: true, times: 1 }]
  await button(page, '立刻注册').tap()
  await expect(page.getByText('暂时无法确认是否已成功')).toBeVisible()
  await button(page, '立刻注册').tap()
  await expect(page.getByText('注册申请已提交，请耐心等待。')).toBeVisible()
  // An array given to `toMatchObject` must also agree in length: the lost attempt and its
  // repetition have to make a single application.
  expect(demo.state.account.applications).toMatchObject([{ name: 'lihua2026', fullName: '李华' }])
})

test('a dynamic password goes to a corrected number without a wait', async ({ page, demo }) => {
  await visit(page)
  await page.goto('#/login')
  await press(page, '手机登录')
  const { phoneNumber } = memberNamed(demo, 'learner')
  // Filled in by the browser, as the member's contacts have it.
  const filledIn = phoneNumber.replace(/(\d{3})(\d{4})/, '+86 $1 $2 ')
  // Three requests follow each other without a pause: by account name, by another number, and by
  // the member's own number written with `+86` and spaces. The last must be confirmed in its plain
  // form, which shows that the field has tidied it up.
  for (const [typed, told] of [
    ['learner', '验证码已发送至您的绑定手机'],
    ['13826000138', '密码已通过短信发送至13826000138'],
    [filledIn, `密码已通过短信发送至${phoneNumber}`],
  ]) {
    await field(page, '手机号').fill(typed!)
    await field(page, '密码').fill('the forgotten one')
    await press(page, '获取动态密码')
    await expect(page.getByText(told!)).toBeVisible()
    // What stood there before is emptied, or the member would have to delete it before typing the
    // new password.
    await expect(field(page, '密码')).toHaveValue('')
  }
  // Three passwords have been sent by now, and the newest of them is used.
  await field(page, '密码').fill(lastCode(demo))
  // A late start asks for the same as the sign-in.
  await page.waitForLoadState('networkidle')
  // Fails a single request for the settings, so the sign-in gets stuck halfway: the password is
  // accepted, but the screen can't go on.
  demo.state.control.disturbances = [
    { path: 'system/setting', status: 500, errorCode: 3, times: 1 },
  ]
  await press(page, '登录')
  await expect(page.getByText('操作失败, 请稍后重试')).toBeVisible()
  // The password is spent, but it has signed the member in.
  await button(page, '登录').tap()
  await expect(page).toHaveURL(/#\/home$/)
})

// Each row gives the organisation's rules, the platform and the ways to sign in that have to be
// left, in the order of their buttons. The switches come as strings and as numbers, as in '0' and
// 2, and both forms have to be understood.
for (const { platform, rule, mode, ways } of [
  {
    platform: 'android',
    rule: { isShowFaceBtn: '1', isShowWeChatLoginBtn: '1' },
    ways: ['忘记密码', '手机登录', '人脸登录', '微信登录'],
  },
  {
    platform: 'wechat',
    rule: { isShowFaceBtn: '1', isShowWeChatLoginBtn: '1', thirdPartyLoginSwitch: '0' },
    ways: ['手机登录', '忘记密码'],
  },
  // Whoever signed in by phone last, before the organisation ended that.
  {
    platform: 'phone',
    rule: { loginTypeSwitch: '0' },
    mode: 'phone',
    ways: ['账号登录', '忘记密码'],
  },
  {
    platform: 'android',
    rule: { isShowFaceBtn: '1', thirdPartyLoginSwitch: 2 },
    mode: 'phone',
    ways: ['账号登录', '忘记密码'],
  },
] as const)
  test(`${JSON.stringify(rule)} offers ${ways.join(', ')} in ${platform}`, async ({
    page,
    demo,
  }) => {
    demo.state.system.rules.set('APP_CONFIG_MSG', { logo: '1', ...rule })
    await installShell(page, { platform })
    await visit(page)
    // Stores the choice of the last sign-in ahead of the page's own scripts, so that the login
    // screen finds it when it starts.
    if (mode)
      await page.addInitScript(() =>
        localStorage.setItem('cache_login_key', '{"displayDynamic":false}'),
      )
    await page.goto('#/login')
    // Given a list, `toHaveText` compares number, order and wording, so a button too many fails as
    // well.
    await expect(page.locator('.ways button')).toHaveText([...ways])
  })

test('a WeChat identity without an account is bound to one, and signs in', async ({
  page,
  demo,
}) => {
  demo.state.system.rules.set('APP_CONFIG_MSG', {
    logo: '1',
    loginTypeSwitch: '0',
    isShowWeChatLoginBtn: '1',
  })
  // The start may come before the network.
  demo.state.control.disturbances = [{ path: 'rule-config/key', status: 503, times: 1 }]
  await visit(page)
  const answers = { authorise: { repeated: [] } }
  const shell = await installShell(page, { platform: 'android', answers })
  // Whoever binds an account to a code that came by a link gives it away.
  await page.goto('#/wechatLogin?code=stranger.1')
  // The code in the address must lead to no form for binding, only to the ordinary sign-in.
  await expect(page).toHaveURL(/#\/login$/)
  await press(page, '微信登录')
  await expect(page.locator('.app-loader')).toBeVisible()
  // Back by the phone's own means, while WeChat says nothing.
  await expect.poll(() => shell.calls('authorise')).toHaveLength(1)
  // Coming back to the app without an answer has to end the waiting, or the loader would cover the
  // screen for good.
  await shell.fire('resume')
  await expect(page.locator('.app-loader')).toHaveCount(0, { timeout: 5000 })
  // From here on the shell answers with a code, so the second press gets as far as the binding.
  await shell.answer({ authorise: { success: { code: 'someone.1' } } })
  await press(page, '微信登录')
  await expect(page.getByText('用户未绑定企业')).toBeVisible()
  await expect(page.getByText('账号绑定')).toBeVisible()
  await field(page, '账号/邮箱').fill('learner')
  await field(page, '密码').fill('wrong')
  await press(page, '登录')
  await expect(page.getByText('你输入的账号或密码错误')).toBeVisible()
  // After a wrong password only that has to be typed again.
  await expect(field(page, '账号/邮箱')).toHaveValue('learner')
  await field(page, '密码').fill('Learner-2026')
  await field(page, '密码').press('Enter')
  await expect(page).toHaveURL(/#\/home$/)
  // The identity bound is the one from the shell's answer, not the one from the link opened at the
  // start.
  expect(demo.state.account.weChats.get('member-1')).toBe('someone')
})

test('a scanned code lets a desktop in, once and in time', async ({ page, demo }) => {
  // Plays a desktop that waits to be let in: the server hands out an id, to look the outcome up
  // by, and the address that its code contains.
  const desktop = async () => {
    const reply = await fetch(`${demo.url}/demo/desktop`, { method: 'POST' })
    return (await reply.json()) as { id: string; code: string }
  }
  // The shell passes a scan on as JSON text inside its answer, hence the `stringify` within the
  // object.
  const scans = (text: string) => ({ scanner: { success: JSON.stringify({ code: '1', text }) } })
  const first = await desktop()
  const shell = await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  await page.goto('')
  await shell.answer(scans(first.code))
  await press(page, '扫一扫')
  await press(page, '确认登录')
  await expect(page).toHaveURL(/#\/home$/)
  expect(demo.state.account.desktops.get(first.id)!.confirmedBy).toBe('member-1')

  // Opens the same code by its address. It has let a desktop in already, so confirming it again
  // must be refused.
  await page.goto(first.code)
  await button(page, '确认登录').tap()
  await expect(page.getByText('二维码已过期')).toBeVisible()
  // A code that belongs to something else must be turned down without leaving the screen, as the
  // next scan starts from there.
  await shell.answer(scans('https://example.com/menu'))
  await button(page, '重新扫码').tap()
  await expect(page.getByText('请扫码正确的二维码')).toBeVisible()
  const second = await desktop()
  await shell.answer(scans(second.code))
  await button(page, '重新扫码').tap()
  // A gateway that gave up says nothing of the code.
  demo.state.control.disturbances = [{ path: 'qr-code', status: 504, times: 1 }]
  await button(page, '确认登录').tap()
  // Waits until the failure has been used up. Otherwise the second tap could come while the first
  // request is still under way.
  await expect.poll(() => demo.state.control.disturbances[0]!.times).toBe(0)
  // Works without a new scan: the code must have outlived the failed attempt.
  await button(page, '确认登录').tap()
  await expect(page).toHaveURL(/#\/home$/)
  expect(demo.state.account.desktops.get(second.id)!.confirmedBy).toBe('member-1')
})

test('a visitor applies for the party school', async ({ page, demo }) => {
  await visit(page)
  await page.goto('#/partyschool')
  const name = field(page, '填写您的真实姓名')
  // Typed key by key, so that the field's filter sees the `@` arrive as it would from a keyboard,
  // and takes out that character alone.
  await name.pressSequentially('Li@Hua')
  await expect(page.getByText('只能输入中文、数字和英文')).toBeVisible()
  await expect(name).toHaveValue('LiHua')
  const company = field(page, '填写您的单位名称')
  // Company and duty follow looser rules than the name: brackets, commas, spaces and accented
  // letters have to survive there.
  await company.fill('青澜（集团）有限公司')
  const duty = field(page, '填写您的工作职务')
  await duty.fill('党委书记、董事长 (José)')
  await field(page, '填写您的手机号码').fill('13900001111')
  // A wrong answer first, to show that the refusal leaves the other fields as they were.
  await field(page, '填写验证码').fill('zzzzz')
  await press(page, '提交')
  await expect(page.getByText('验证码错误')).toBeVisible()
  await expect(name).toHaveValue('LiHua')
  await expect(company).toHaveValue('青澜（集团）有限公司')
  await expect(duty).toHaveValue('党委书记、董事长 (José)')
  await solveCaptcha(page, demo, '填写验证码')
  await press(page, '提交')
  await expect(page.getByText('提交成功')).toBeVisible()
  // The form never asks for an e-mail address, but the application carries an empty one.
  expect(demo.state.system.partySchool).toMatchObject([{ name: 'LiHua', email: '' }])
})

test('a member finds nothing of the one before, even while the settings are out of reach', async ({
  page,
  demo,
}) => {
  await signIn(page, demo, 'emma')
  await page.goto('#/home/profile')
  await expect(page.getByText('Emma Clarke')).toBeVisible()
  await signOut(page)
  await expect(page).toHaveURL(/#\/login$/)

  // Has no `times`, so the settings stay out of reach until the list of disturbances is emptied
  // below.
  demo.state.control.disturbances = [{ path: 'system/setting', status: 500, errorCode: 3 }]
  await field(page, '账号/邮箱').fill('learner')
  await field(page, '密码').fill('Learner-2026')
  await press(page, '登录')
  await expect(page.getByText('操作失败, 请稍后重试')).toBeVisible()
  // Takes in the whole local storage, so a trace of the former member is found under whatever key
  // it was left.
  const storage = () => page.evaluate(() => JSON.stringify(localStorage))
  expect(await storage()).not.toContain('Emma')

  demo.state.control.disturbances = []
  // Changing the part after the `#` loads nothing anew. The reload makes the app start again from
  // what it has stored, now with the settings within reach.
  await page.goto('#/home/profile')
  await page.reload()
  await expect(page.getByText('林晓')).toBeVisible()
})
