/*
 * Drives the sign-in page as a member would, by taps, keys, pasting and history steps, and checks
 * the outcome on both sides: what the page shows and what the demo server has recorded as requests
 * and sessions. Tests steer the server through demo.state, where disturbances make chosen paths
 * fail and rules change the settings. These have to be set before the step that should meet them.
 * Answers held back with holdBack open a gap in which the test acts, and calling the returned
 * function lets them through. Two groups at the end replace the page settings, so that the company
 * is typed or has its own site.
 */
import { type Page } from '@playwright/test'
import { expect, holdBack, signIn, signOut, test, visit } from './fixtures'
import { installShell } from './shell'
import { exposeStore } from './store'
import { compose, paste, tapUntil } from './touch'

const field = (page: Page, name: string) => page.getByPlaceholder(name)
/**
 * The match must be exact, because the names of other buttons, such as 手机登录, contain the same
 * word.
 */
const submit = (page: Page) => page.getByRole('button', { name: '登录', exact: true })

async function fill(page: Page, username: string, password: string) {
  await field(page, '账号/邮箱').fill(username)
  await field(page, '密码').fill(password)
}

test('from the first start to a signed-in member, who stays signed in', async ({ page, demo }) => {
  await page.goto('')
  for (let swipe = 0; swipe < 3; swipe++) await swipeLeft(page)
  await page.getByText('立即体验').click()
  await expect(page).toHaveURL(/#\/home$/)

  await page.getByRole('link', { name: '我的' }).click()
  await page.getByText('登录').click()
  await fill(page, 'learner', 'Learner-2026')
  await tapUntil(submit(page), page.getByText('登录成功!'))
  await expect(page).toHaveURL(/#\/home$/)

  const storage = await page.evaluate(() => {
    // The demo's own sign-in page names the password to visitors.
    const { APP_CONFIG_INFO: _, ...kept } = localStorage
    return JSON.stringify({ ...kept, ...sessionStorage })
  })
  expect(storage).not.toContain('Learner-2026')

  await page.reload()
  await page.getByRole('link', { name: '我的' }).click()
  await expect(page.getByText('林晓')).toBeVisible()
  // A function, so that each check counts the requests made up to then. The count stays at one
  // through two reloads: taking up a stored session is not recorded as another login.
  const records = () => demo.state.requests.filter(({ path }) => path.endsWith('/login-record'))
  expect(records()).toHaveLength(1)
  await page.reload()
  await expect(page.getByText('林晓')).toBeVisible()
  expect(records()).toHaveLength(1)
})

/**
 * Builds the touches by hand: the finger travels from 330 to 60, that is 270 pixels to the left.
 * At touchend the list of touches is empty and the finger appears only among the changed ones, as
 * in a real gesture.
 */
async function swipeLeft(page: Page) {
  const pages = page.locator('.guide__pages')
  await pages.evaluate((element) => {
    const at = (x: number) =>
      new Touch({ identifier: 1, target: element, clientX: x, clientY: 400, pageX: x, pageY: 400 })
    const fire = (type: string, x: number) => {
      const touches = type === 'touchend' ? [] : [at(x)]
      const event = { touches, changedTouches: [at(x)], bubbles: true, cancelable: true }
      element.querySelector('.van-swipe__track')!.dispatchEvent(new TouchEvent(type, event))
    }
    fire('touchstart', 330)
    fire('touchmove', 200)
    fire('touchmove', 60)
    fire('touchend', 60)
  })
  // The slide has to come to rest before the next swipe begins, or the three swipes of the first
  // start might not reach the last page.
  await page.waitForTimeout(600)
}

test('wrong passwords lead to the captcha, and the right one still gets in', async ({
  page,
  demo,
}) => {
  await visit(page)
  await page.goto('#/login')
  await fill(page, 'learner', 'wrong')
  // The keyboard of iPhones lies over the page, and pushes it up.
  await page.evaluate(() =>
    Object.defineProperties(visualViewport, { height: { value: 345 }, offsetTop: { value: 400 } }),
  )
  await page.keyboard.press('Enter')
  const refusal = page.getByText('您好，你输入的账号或密码错误')
  await expect(refusal).toBeVisible()
  const { y, height } = (await refusal.boundingBox())!
  // The strip left visible runs from 400 to 400 + 345 = 745. The message has to lie wholly within
  // it, not just somewhere on the page.
  expect(y).toBeGreaterThan(400)
  expect(y + height).toBeLessThan(745)
  await expect(field(page, '密码')).toHaveValue('wrong')
  // With the Enter key before, these two taps make three refused attempts, after which the page
  // names the two that are left.
  await submit(page).tap()
  await submit(page).tap()
  await expect(page.getByText('密码输入错误，最多还可输错2次')).toBeVisible()

  await submit(page).tap()
  await expect(page.getByText('您好,请输入验证码')).toBeVisible()
  const tries = demo.state.requests.filter(({ path }) => path.endsWith('/app-login'))
  // Still three after the fourth submit: the demand for a captcha comes from the page, before any
  // password is sent.
  expect(tries).toHaveLength(3)

  // Where the count can't be had, the refusal itself asks for a captcha.
  demo.state.control.disturbances = [{ path: 'app-error-count', status: 500 }]
  await page.reload()
  await fill(page, 'learner', '')
  // The space in front and the line break behind come along when a password is copied. The sign-in
  // at the end succeeds only if they don't count.
  await paste(field(page, '密码'), ' Learner-2026\n')
  await submit(page).click()
  await expect(field(page, '验证码')).toBeVisible()
  await field(page, '验证码').fill('zzzzz')
  await submit(page).click()
  await expect(page.getByText('验证码错误')).toBeVisible()
  await expect(field(page, '验证码')).toHaveValue('')
  // A wrong captcha empties the field, and the picture may change with it. Polling waits until the
  // server knows the picture on show; only then is its solution read.
  await expect.poll(() => captcha(page, demo.state.account.captchas)).toBeTruthy()
  // It has more signs than the field takes while the keyboard parts them.
  await compose(field(page, '验证码'), (await captcha(page, demo.state.account.captchas))!)
  await submit(page).click()
  await expect(page).toHaveURL(/#\/home$/)
})

async function captcha(page: Page, captchas: Map<string, string>) {
  const source = await page.locator('.login-form__captcha img').getAttribute('src')
  // The server keeps solutions by the id in the picture's address: 'rid=42' at the end leads to
  // the entry '42'. The id must be the last parameter, since everything up to a further 'rid=' is
  // taken.
  return captchas.get(source!.split('rid=')[1]!)
}

test('a password manager may fill in the form without a word to the page', async ({ page }) => {
  await visit(page)
  await page.goto('#/login')
  // Setting value directly fires no input event, which fill() would do. The form must therefore
  // read its fields when it is submitted instead of relying on what it was told.
  for (const [name, text] of [
    ['账号/邮箱', 'learner'],
    ['密码', 'Learner-2026'],
  ] as const)
    await field(page, name).evaluate(
      (input, text) => ((input as HTMLInputElement).value = text),
      text,
    )
  await submit(page).click()
  await expect(page).toHaveURL(/#\/home$/)
})

test('who turns away while the password is on its way is not taken elsewhere', async ({ page }) => {
  await visit(page)
  await page.goto('#/home/profile')
  await page.getByText('登录').click()
  await fill(page, 'learner', 'Learner-2026')
  // Must be in place before the submit, or the answer could arrive before the test has gone back.
  const letGo = await holdBack(page, /app-login/)
  await submit(page).click()
  await expect(page.getByText('正在进行登录...')).toBeVisible()
  await page.goBack()
  // Proves that the form was left before the answer is released. Afterwards the sign-in still
  // counts, as the name on the profile shows, but the address has to stay where the member went.
  await expect(submit(page)).toBeHidden()
  letGo()
  await expect(page.getByText('登录成功!')).toBeVisible()
  await expect(page).toHaveURL(/#\/home\/profile$/)
  await expect(page.getByText('林晓')).toBeVisible()
  await expect(page.getByText('去完成').first()).toBeVisible()
})

test('a session holds that some servers do not know yet, also through a reload', async ({
  page,
  demo,
}) => {
  // Each refusal is used up after one request, so the set is laid out anew before the reload. Both
  // the fresh session and the restored one then meet servers that answer 401 once.
  const unknownAtFirst = () => {
    demo.state.control.disturbances = ['setting', 'msg-count', 'home-config/organization'].map(
      (name) => ({ path: `system/${name}`, status: 401, errorCode: 90130, times: 1 }),
    )
  }
  await visit(page)
  await page.goto('#/login')
  unknownAtFirst()
  await fill(page, 'learner', 'Learner-2026')
  await submit(page).click()
  await expect(page).toHaveURL(/#\/home$/)
  unknownAtFirst()
  await page.reload()
  await page.goto('#/home/profile')
  await expect(page.locator('.app-main').getByText('林晓')).toBeVisible()
  await page.getByRole('link', { name: '首页' }).click()
  await expect(page.getByRole('heading', { name: '猜你喜欢' })).toBeVisible()
})

test('a sign-in elsewhere ends the session with a word about it', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/home/profile')
  await expect(page.getByText('林晓')).toBeVisible()
  await page.evaluate(() => localStorage.removeItem('localStorage_cache_user_data'))
  // The word is for the next start: nothing of this one may meet the ended session.
  await page.goto(`${demo.url}/demo/outbox`)
  // Only the server's side changes here. The page learns of it from the answer to a request after
  // its next start.
  for (const session of demo.state.account.sessions.values()) session.endedBy = 90901
  await page.goto('#/home/profile')
  await expect(page.getByText('您的账号已在另一台设备或浏览器登陆，请重新登陆')).toBeVisible()
  await expect(page).toHaveURL(/#\/login$/)
  await page.getByRole('button', { name: '确认' }).click()
  await expect(submit(page)).toBeVisible()
})

test('a sign-out revokes the token; a failed one keeps the member signed in', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('')
  // Good for one request only: the first sign-out fails and leaves the member on the settings
  // page, and the second, otherwise the same, goes through.
  demo.state.control.disturbances = [{ path: 'token/999/*', status: 502, times: 1 }]
  await signOut(page)
  await expect(page.getByText('操作失败, 请重试')).toBeVisible()
  await expect(page).toHaveURL(/profile/)
  await signOut(page)
  await expect(page).toHaveURL(/#\/login$/)
  expect(demo.state.account.sessions.size).toBe(0)

  // The same address, typed once more, stands twice in the history.
  const browser = await page.context().newCDPSession(page)
  await browser.send('Page.navigate', { url: page.url(), transitionType: 'typed' })
  await fill(page, 'learner', 'Learner-2026')
  await submit(page).click()
  await expect(page).toHaveURL(/#\/home$/)
})

test('nobody goes back into a session that they are just leaving', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/home/profile')
  await expect(page.getByText('林晓')).toBeVisible()
  // While the revocation hangs, the sign-out is neither done nor failed, and this is the state in
  // which going back must have no effect.
  const letGo = await holdBack(page, /token\/999\//)
  await signOut(page)
  await expect(page.locator('.app-loader')).toBeVisible()
  // Two rounds, because a block that is used up by the first step back would only show in the
  // second.
  for (let times = 0; times < 2; times++) {
    await page.evaluate(() => window.history.back())
    // Without the pause the address check could pass before the step back has had any effect.
    await page.waitForTimeout(300)
    await expect(page).toHaveURL(/#\/profile\/setting$/)
    await expect(page.locator('.app-loader')).toBeVisible()
  }
  letGo()
  await expect(page).toHaveURL(/#\/login$/)
  await expect(submit(page)).toBeVisible()
})

test('whoever has signed in in another tab stays so when this one signs out', async ({
  page,
  demo,
  context,
}) => {
  await signIn(page, demo)
  await page.goto('#/home/profile')
  await expect(page.getByText('林晓')).toBeVisible()
  const other = await context.newPage()
  // Both tabs belong to one context and share localStorage, so emma's sign-in meets what the
  // learner's tab has stored.
  await visit(other)
  await other.goto('#/login')
  await fill(other, 'emma', 'Emma-2026')
  await submit(other).click()
  await expect(other).toHaveURL(/#\/home$/)

  await signOut(page)
  await expect(submit(page)).toBeVisible()
  await other.goto('#/profile/setting')
  // The reload makes the tab start from storage instead of memory. If the first sign-out had
  // cleared emma's session there, the button would be missing.
  await other.reload()
  await expect(other.getByRole('button', { name: '退出当前账号' })).toBeVisible()
  await signOut(other)
  await expect(submit(other)).toBeVisible()
  // Each sign-out revoked its own session: the learner's in the first tab, emma's in the second.
  expect(demo.state.account.sessions.size).toBe(0)
})

test('a deep link arrives at its target after the start screens and the sign-in', async ({
  page,
}) => {
  await exposeStore(page)
  // Marks the guide as seen, so that the link leads straight to the sign-in instead of the
  // first-start screens.
  await page.addInitScript(() => localStorage.setItem('guided', 'true'))
  await page.goto('#/profile/setting')
  await expect(page).toHaveURL(/#\/login$/)
  await fill(page, 'learner', 'Learner-2026')
  await submit(page).click()
  await expect(page).toHaveURL(/#\/profile\/setting$/)
  // The next sign-in of this run starts at home again.
  expect(await page.evaluate(() => window.appStore.state.login.afterRouterPath)).toBe('')
  // Going back leads home, not to the sign-in form, which must not remain as the step before the
  // target.
  await page.goBack()
  await expect(page).toHaveURL(/#\/home$/)
})

test('English, and English again at the next start; the shell follows', async ({ page, demo }) => {
  const shell = await installShell(page, { platform: 'android' })
  const told = async () => (await shell.calls('setLanguage')).map(({ args }) => args[0])
  await visit(page)
  await page.goto('#/login')
  await page.getByText('简体中文').click()
  await page.getByRole('button', { name: 'English' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('button', { name: 'Log in', exact: true })).toBeVisible()
  await page.reload()
  await expect(page.getByPlaceholder('Account/Email')).toBeVisible()
  // Still a single call after the reload: the language is restored for the page without telling
  // the shell a second time.
  expect(await told()).toEqual(['en'])

  // Set while the sign-in page is already open, so the rule takes effect with the sign-in. The
  // member then sees Chinese in spite of the earlier choice, and the shell hears of the change.
  demo.state.system.rules.set('SETTING_LANGUAGE', { languageGroup: 1 })
  await page.getByPlaceholder('Account/Email').fill('learner')
  await page.getByPlaceholder('Password').fill('Learner-2026')
  await page.getByRole('button', { name: 'Log in', exact: true }).click()
  await expect(page.getByRole('link', { name: '首页' })).toBeVisible()
  expect(await told()).toEqual(['en', 'zh'])
})

test.describe('where the company is typed, too', () => {
  // The company field appears only when the settings name no company, so these values apply to the
  // whole group.
  test.use({ pageSettings: { companyId: '', companyName: '' } })

  test('who was typed stands there after a look at the way to a new password, and for nobody else', async ({
    page,
  }) => {
    const company = field(page, '学习平台名称')
    const phone = field(page, '手机号')
    const lookAtRecovery = async () => {
      await page.getByRole('button', { name: '忘记密码' }).tap()
      await expect(page).toHaveURL(/#\/getpass/)
    }
    await visit(page)
    await page.goto('#/login')
    await page.getByRole('button', { name: '手机登录' }).tap()
    await company.fill('青澜集团')
    await phone.fill('13826000138')
    await field(page, '密码').fill('Winter-Sun-5')
    await lookAtRecovery()
    await page.getByRole('button', { name: '关闭' }).tap()
    await expect(company).toHaveValue('青澜集团')
    await expect(phone).toHaveValue('13826000138')
    // Company and phone survive the detour, but the password has to be typed again.
    await expect(field(page, '密码')).toHaveValue('')

    await lookAtRecovery()
    // This time the recovery page is left for the guide, not closed back to the form. What was
    // typed is then dropped, and the form is back at the account field instead of the phone
    // number.
    await page.goto('#/guide')
    await expect(page.locator('.guide__pages')).toBeVisible()
    await page.goto('#/login')
    await expect(company).toHaveValue('')
    await expect(field(page, '账号/邮箱')).toHaveValue('')
  })

  test('the ways that the settings offered stand there after the sign-out, with the company that is typed', async ({
    page,
    demo,
  }) => {
    // Laid out so, the organisation's own page would show none of them.
    const layout = { thirdPartyLoginSwitch: 1, loginTypeSwitch: '0' }
    const ways = { isShowFaceBtn: '1', isShowWeChatLoginBtn: '1' }
    demo.state.system.rules.set('APP_CONFIG_MSG', { logo: '1', ...layout, ...ways })
    // Filed under the last part of the call's name, which the fake shell tries after the full one,
    // so it answers WechatPlugin.authorise.
    const answers = { authorise: { success: { code: 'someone.1' } } }
    await installShell(page, { platform: 'android', answers })
    await signIn(page, demo)
    await page.goto('#/profile/setting')
    await expect(page.getByText('人脸识别设置')).toBeVisible()
    await signOut(page)
    // A list here checks number and order as well as the texts, so an additional or missing way
    // fails too.
    await expect(page.locator('.ways button')).toHaveText([
      '忘记密码',
      '手机登录',
      '人脸登录',
      '微信登录',
    ])
    const company = field(page, '学习平台名称')
    await company.fill('青澜集团')
    for (const way of ['人脸登录', '忘记密码', '微信登录']) {
      await page.getByRole('button', { name: way }).tap()
      // Makes sure that the way really led off the form. Otherwise the company's name would still
      // be there simply because nothing had happened.
      await expect(page.locator('.login-form')).toHaveCount(0)
      await expect(company).toHaveValue('青澜集团')
      await page.goBack()
    }
  })
})

test.describe('where companies have sites of their own', () => {
  test.use({
    pageSettings: { _isOpenChangeSite_: true, companyId: '', companyName: '' },
    // A deployment's policy names these sites.
    bypassCSP: true,
  })

  test(
    'the name of another company takes nobody there before they have signed in',
    { tag: '@straightIn' },
    async ({ page, demo, context }) => {
      const branch = 'https://branch.example'
      const tokens = new Set<string>()
      await context.route(`${branch}/**`, async (route) => {
        const request = route.request()
        // A request without the header counts as an empty string. Being a set, it grows with each
        // different token and not with each request, so its size tells how many identities the
        // branch has met.
        tokens.add((await request.headerValue('authorization')) ?? '')
        const url = request.url().replace(branch, demo.url)
        const answer = async () => {
          const response = await route.fetch({ url })
          // The page comes from another origin than the branch, and without this header the
          // browser would keep the answers from it.
          const headers = { ...response.headers(), 'access-control-allow-origin': '*' }
          await route.fulfill({ response, headers })
        }
        // The page may close meanwhile.
        await answer().catch(() => {})
      })
      // Any company name leads to the branch, so the test depends on when the page goes there and
      // not on the search itself.
      await context.route('**/site-address?*', (route) =>
        route.fulfill({ json: { address: branch } }),
      )
      const courses = page.locator('.course-card')
      await signIn(page, demo)
      await page.goto('#/register')
      await page.getByRole('textbox', { name: '企业名称' }).fill('青澜集团')
      await expect.poll(() => tokens.size).toBe(1)
      await page.goto('#/home/course')
      await expect(courses.first()).toBeVisible()
      await page.goto('#/login')
      // The wait has to start before the typing, or a quick response could be over before anyone
      // listens for it.
      const isFound = page.waitForResponse('**/site-address?*')
      await page.getByPlaceholder('学习平台名称').fill('青澜集团')
      await isFound
      // The page is closed in between.
      await page.goto('?again#/home/course')
      await expect(courses.first()).toBeVisible()
      // So far the branch has been asked only without a token: the learner's session was not
      // handed to it on the strength of a typed name.
      expect([...tokens]).toEqual([''])

      const former = await context.newPage()
      await signIn(former, demo)
      await former.goto('#/home/course')
      await expect(former.locator('.course-card').first()).toBeVisible()
      await page.goto('#/login')
      await page.getByPlaceholder('学习平台名称').fill('青澜集团')
      await fill(page, 'emma', 'Emma-2026')
      await submit(page).click()
      await expect(page).toHaveURL(/#\/home$/)
      // The empty entry and emma's token make two. After her sign-in the branch is the right site,
      // and the reload below must keep her there.
      await expect.poll(() => tokens.size).toBe(2)
      await page.reload()
      await page.goto('#/home/profile')
      await expect(page.locator('.app-main').getByText('Emma Clarke')).toBeVisible()
      // Nor does the session of another tab follow.
      await former.goto('#/profile/myexam')
      // Gives the other tab time to send requests. Had it followed to the branch with the
      // learner's token, the set would hold three entries.
      await former.waitForTimeout(1000)
      expect(tokens.size).toBe(2)
    },
  )
})
