/*
 * Each test walks the face screens in a browser against a fresh back end, where a face is just a
 * string kept by member id in `demo.state.face.faces`. What the phone's camera would return is a
 * string too, set through the shell, so a capture is recognised when the two are equal. Init
 * scripts act only on later page loads, hence the storage and the shell are prepared before the
 * first `goto`. After that, a `goto` that changes only the hash keeps the running client, and a
 * `reload` starts it anew from storage.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, test, visit } from './fixtures'
import { installShell } from './shell'
import { tapUntil } from './touch'

/**
 * Without `exact`, a name also matches buttons that merely contain it, and a click on two matches
 * throws.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

// A try whose answer gets lost doesn't count.
test('three unknown companies end face sign-in', { tag: '@goodLine' }, async ({ page }) => {
  await visit(page)
  await page.goto('#/recognition?name=人脸登录')
  await expect(page.getByRole('heading', { name: '人脸登录' })).toBeVisible()
  const company = page.getByPlaceholder('请输入学习平台名称')
  await expect(company).toHaveValue('青澜集团')
  // An empty name gets a message of its own and uses up no try: it still takes three unknown
  // names, two in the loop and one after it, to reach the limit of 3.
  await company.clear()
  await company.press('Enter')
  await expect(page.getByText('请输入企业名称')).toBeVisible()
  await company.fill('不存在')
  for (const _ of [1, 2]) {
    await company.press('Enter')
    await expect(page.getByText('未找到对应企业')).toBeVisible()
    // The message has to go first, or the next round would find the old one and pass without a new
    // answer.
    await expect(page.getByText('未找到对应企业')).toBeHidden()
  }
  await company.press('Enter')
  await expect(page.getByText('您输入次数已达到3次')).toBeVisible()
  await page.locator('.van-dialog').getByText('确定').click()
  await expect(page).toHaveURL(/#\/login$/)
})

test('a lost line is told in English, too', async ({ page, demo }) => {
  await page.addInitScript(() => localStorage.setItem('LanguageSelection', 'en'))
  await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  const lost = page.getByText('Network exception, please try again later')
  // `abort` gives the client no status and no body, as a broken line would. The pattern stays in
  // force for all three steps below.
  await page.route(/validate-company-face|accessSecret-validate|empty-face/, (route) =>
    route.abort(),
  )
  await page.goto('#/recognition')
  await page.getByPlaceholder('Please enter the learning platform name').fill('青澜集团')
  await press(page, 'Determine')
  await expect(lost).toBeVisible()

  await page.goto('#/recognitionSetting')
  await page.getByText('Start collecting face ID').click()
  await page.getByPlaceholder('Please enter your password').fill('Learner-2026')
  // The hash change has not reloaded the page, so the message from the company step may still
  // stand and would satisfy the last check here.
  await expect(lost).toBeHidden()
  await press(page, 'Determine')
  await expect(lost).toBeVisible()

  // No face could be collected above, so one is put straight into the back end; the reload makes
  // the client ask again and offer its removal.
  demo.state.face.faces.set('member-1', 'face of lin xiao')
  await page.reload()
  await press(page, 'Remove Face ID')
  await press(page, 'Determine')
  await expect(lost).toBeVisible()
})

test.describe('where companies have sites of their own', () => {
  test.use({ pageSettings: { _isOpenChangeSite_: true } })

  test('a face is looked for at the site of its company', async ({ page, demo }) => {
    await installShell(page, {
      platform: 'android',
      answers: { 'FaceDetectPlugin.login': { success: 'face of lin xiao' } },
    })
    demo.state.face.faces.set('member-1', 'face of lin xiao')
    await visit(page)
    // This runs at every load, so the reload further down also starts with the other company's
    // address back in storage, and the sign-in must reach home all the same.
    await page.addInitScript(() => {
      // Another company's, chosen last.
      localStorage.setItem('_app_url_temp_root', 'http://127.0.0.1:9')
      localStorage.setItem('_app_url_temp_changeCompanyName', '1')
    })
    await page.goto('#/recognition')
    const company = page.getByPlaceholder('请输入学习平台名称')
    await company.fill('青澜集团')
    await tapUntil(
      page.getByRole('button', { name: '确定' }),
      page.getByRole('button', { name: '点击人脸识别' }),
    )
    await expect(page).toHaveURL(/#\/recognitionLogin$/)
    await page.goBack()
    await expect(company).toHaveValue('青澜集团')
    await page.goForward()
    await page.reload()
    await tapUntil(
      page.getByRole('button', { name: '点击人脸识别' }),
      page.locator('.app-home-page'),
    )
  })
})

for (const platform of ['android', 'ios'] as const) {
  // A tap does nothing if what it asks first gets lost.
  test(
    `a face is collected, signs in, and is deleted on ${platform}`,
    { tag: ['@goodLine', '@atOnce'] },
    async ({ page, demo }) => {
      // The plugin calls and the plain ones get the same answers, so one body serves both
      // platforms. Login begins with a stranger's face, which lets the first sign-in fail although
      // the capture itself works.
      const shell = await installShell(page, {
        platform,
        answers: {
          'FaceDetectPlugin.register': { success: 'face of lin xiao' },
          'FaceDetectPlugin.login': { success: 'face of a stranger' },
          faceDetectRegister: { success: 'face of lin xiao' },
          faceDetectLogin: { success: 'face of a stranger' },
        },
      })
      const captures = async () =>
        (await shell.calls()).filter(({ name }) => /face/i.test(name)).length
      await signIn(page, demo)
      await page.goto('#/recognitionSetting')
      await page.getByText('开始采集人脸ID').click()
      const password = page.getByPlaceholder('请输入密码')
      await password.fill('wrong')
      await press(page, '确定')
      await expect(page.getByText('登录密码输入错误')).toBeVisible()
      // A wrong password must stop the flow before the camera is asked; the message above shows
      // that the answer to it has arrived.
      expect(await captures()).toBe(0)
      await password.fill('Learner-2026')
      await password.press('Enter')
      await expect(page.getByText('人脸ID已采集')).toBeVisible()
      expect(demo.state.face.faces.get('member-1')).toBe('face of lin xiao')

      // The script from `signIn` writes the cookie only while `guided` is missing. The first load
      // has set that, so the reload does not sign the member in again.
      await page.evaluate(() => localStorage.setItem('save_cookie', ''))
      await page.reload()
      await expect(page).toHaveURL(/#\/login$/)
      await page.goto('#/recognition')
      await page.getByPlaceholder('请输入学习平台名称').fill('青澜集团')
      await press(page, '确定')
      await press(page, '点击人脸识别')
      await expect(page.getByText('未找到人脸ID，请稍后重试')).toBeVisible()
      const face = { success: 'face of lin xiao' }
      // The new answers hold from the next capture on, with no reload: the same button now meets
      // the face stored under `member-1`.
      await shell.answer({ 'FaceDetectPlugin.login': face, faceDetectLogin: face })
      await press(page, '点击人脸识别')
      await expect(page).toHaveURL(/#\/home$/)

      // A forced sign-out leads back to the way that was chosen.
      await page.goto('#/recognitionSetting')
      // What the home page still asks for would meet the end of the session before the member does.
      await page.reload({ waitUntil: 'networkidle' })
      await expect(page.getByText('人脸ID已采集')).toBeVisible()
      for (const session of demo.state.account.sessions.values()) session.endedBy = 90901
      await press(page, '删除人脸ID')
      await press(page, '确定')
      await expect(page).toHaveURL(/#\/recognitionLogin$/)
      await page.locator('.van-dialog').getByText('确认').click()
      // The refused removal has left the face in place, so the same capture signs in once more;
      // only the second removal empties the store.
      await press(page, '点击人脸识别')
      await expect(page).toHaveURL(/#\/home$/)

      await page.goto('#/recognitionSetting')
      await press(page, '删除人脸ID')
      await press(page, '确定')
      await expect(page.getByText('开始采集人脸ID')).toBeVisible()
      expect(demo.state.face.faces.size).toBe(0)
    },
  )
}

test('a face that comes late signs nobody in over what is typed', async ({ page, demo }) => {
  const shell = await installShell(page, { platform: 'android' })
  demo.state.face.faces.set('member-1', 'face of lin xiao')
  await visit(page)
  // The flow opens the capture screen directly and skips the one where the company is typed, so
  // its name has to be in storage already.
  await page.addInitScript(() => localStorage.setItem('recognition_companyName', '青澜集团'))
  const account = page.getByPlaceholder('账号/邮箱')
  // The shell was given no answers, so a capture stays open until this is called. That lets the
  // test leave the screen first.
  const capture = () => shell.tell('FaceDetectPlugin.login', 'face of lin xiao')

  await page.goto('#/recognitionLogin')
  await press(page, '点击人脸识别')
  await expect.poll(() => shell.calls('FaceDetectPlugin.login')).toHaveLength(1)
  // Whoever has turned back, without a word of the phone, can begin again.
  await expect(page.getByRole('button', { name: '点击人脸识别' })).toBeEnabled()
  await press(page, '切换登录方式')
  await account.fill('emma')
  const asked: string[] = []
  page.on('request', (request) => asked.push(request.url()))
  await capture()

  await page.goto('#/recognitionLogin')
  let answer = () => {}
  // The back end handles the sign-in at once, but its reply is held until `answer` is called, so
  // the member can switch to the form in between.
  await page.route('**/app-login-face', async (route) => {
    const response = await route.fetch()
    await new Promise<void>((go) => (answer = go))
    await route.fulfill({ response })
  })
  await press(page, '点击人脸识别')
  // The shell's list keeps the capture from the first visit, so this one makes two.
  await expect.poll(() => shell.calls('FaceDetectPlugin.login')).toHaveLength(2)
  await capture()
  await expect.poll(() => asked.filter((url) => url.includes('app-login-face')).length).toBe(1)
  await press(page, '切换登录方式')
  await account.fill('emma')
  // The wait is set up before the reply is let go, or the response could pass unseen.
  const answered = page.waitForResponse('**/app-login-face')
  answer()
  await (await answered).finished()
  // One turn of the page's timers gives the client time to act on the reply. Without it, the
  // checks that nothing has changed could pass too early.
  await page.evaluate(() => new Promise((seen) => setTimeout(seen)))
  await expect(account).toHaveValue('emma')
  await expect(page).toHaveURL(/#\/login$/)
  expect(await page.evaluate(() => localStorage.getItem('save_cookie'))).toBeFalsy()
})
