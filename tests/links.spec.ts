/*
 * Follows links into the app from outside it and checks where they end: links that start the app,
 * addresses opened without a session, scanned codes, pushes, framed pages and files. Most tests
 * sign in, prepare what the shell answers, load the app and then compare the address, the way back
 * or the calls that reached the shell. The shell has to be installed before the load that is to
 * find it. Sessions are ended on the demo server's state, behind the app's back, so that the app
 * finds out by itself.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, signInByHand, test, visit } from './fixtures'
import { type Platform, installShell } from './shell'

/**
 * The Android answer is a JSON string inside `success`, while the iOS row below gives a plain
 * address with a query. The fields are spread last, so a test could replace the resourceID as
 * well.
 */
const intent = (fields: object) => ({ success: JSON.stringify({ resourceID: '7', ...fields }) })

/**
 * A row holds the platform, the shell call that hands over the link, the answer to it and the
 * address that must come of it. The loop installs the third under the name in the second.
 */
const starts: [Platform, string, object, RegExp][] = [
  [
    'ios',
    'getUniversalLinks',
    { success: 'https://a.example/?id=subject-1&type=2' },
    /subject\/detail\/subject-1$/,
  ],
  [
    'android',
    'getIntent',
    intent({ id: 'knowledge-1', type: '3' }),
    /knowledge\/detail\/knowledge-1/,
  ],
]

for (const [platform, call, answer, target] of starts) {
  test(`a link that starts the app on ${platform} outlasts the start screens`, async ({
    page,
    demo,
  }) => {
    await signIn(page, demo)
    // An init script runs before the page's own scripts at each load, so the flag is gone by the
    // time the app can read it and the start screens have their turn.
    await page.addInitScript(() => sessionStorage.removeItem('prestart'))
    await installShell(page, { platform, answers: { [call]: answer as never } })
    await page.goto('')
    await expect(page).toHaveURL(target, { timeout: 20_000 })
    // Going back must reach home: the linked screen lies on top of it and hasn't taken its place.
    await page.goBack()
    await expect(page).toHaveURL(/#\/home$/)
  })
}

test('a link that starts the app for a visitor opens after the sign-in', async ({ page }) => {
  await visit(page)
  const answers = { getIntent: intent({ id: 'question-1', type: '8' }) }
  await installShell(page, { platform: 'android', answers })
  // Nobody has signed in here, so the login comes first and the link has to be remembered across
  // it. Its id and type make up the end of the address: question-1 and 8 become
  // /qDetails/question-1/8.
  await page.goto('')
  await expect(page).toHaveURL(/#\/login$/)
  await signInByHand(page)
  await expect(page).toHaveURL(/#\/qDetails\/question-1\/8$/)
})

for (const [what, address] of [
  ['a compulsory course gets it as one', '#/study/course/detail/course-1/0/1'],
  ['the class that they head comes into it', '#/classdetails/class-13'],
] as const)
  test(`who had to sign in for ${what}`, async ({ page }) => {
    await visit(page)
    await page.goto(address)
    await signInByHand(page)
    await expect(page).toHaveURL(new RegExp(`${address}$`))
  })

test('a link that is opened after the session has ended leads there by the sign-in', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('')
  const ways = {
    '#/study/course/detail/course-1/0/1': '',
    '?routerPath=%2Factivity%2Fbasic%2Fexam%2Fexam-3': 'prestart',
    // On a slow line the home page hears of it only when the link is followed.
    '?routerPath=%2Fstudy%2Fcourse%2Fdetail%2Fcourse-2': 'slow',
  }
  for (const [link, how] of Object.entries(ways)) {
    // A picture of the same site unloads the app. Nothing of it is running when the sessions are
    // cleared, the session storage can still be reached, and the next goto is a full load instead
    // of a change of hash.
    await page.goto('static/subject/icon-award1.png')
    demo.state.account.sessions.clear()
    if (how === 'prestart') await page.evaluate(() => sessionStorage.clear())
    demo.state.control.disturbances = how === 'slow' ? [{ path: '*', delay: 1500 }] : []
    await page.goto(link)
    await page.getByPlaceholder('账号/邮箱').fill('learner')
    // Nobody types faster than the link is followed.
    await page.waitForTimeout(how === 'slow' ? 4000 : 1000)
    // The delay is lifted before the sign-in. Until here it held for each path, and 4000 ms leave
    // room for two answers of 1500 ms one after the other.
    demo.state.control.disturbances = []
    await page.getByPlaceholder('密码').fill('Learner-2026')
    await page.getByRole('button', { name: '登录', exact: true }).click()
    // Whatever stands before the last # or = is cut off after decoding:
    // '?routerPath=%2Fstudy%2Fcourse%2Fdetail%2Fcourse-2' leaves '/study/course/detail/course-2'.
    await expect(page).toHaveURL(new RegExp(`${decodeURIComponent(link).replace(/^.*[#=]/, '')}$`))
    expect(await page.evaluate(() => history.state.back)).toBe('/home')
  }
})

test('pushes and codes lead to their exam, questionnaire or live session by the sign-in, too', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  const url = '/activity/basic/exam/exam-4'
  const text = JSON.stringify({ type: 'url', url, businessId: 'exam-4', businessType: 3 })
  // JSON within JSON: the scanner's answer is a string, and the `text` in it is a string of its
  // own that has to be parsed again.
  const scanner = { success: JSON.stringify({ code: '1', text }) }
  const shell = await installShell(page, { platform: 'android', answers: { scanner } })
  await page.goto('')
  await expect.poll(async () => (await shell.calls('getRegistrationID')).length).toBeGreaterThan(0)
  // What home still asks would end the session by itself.
  await page.waitForLoadState('networkidle')
  demo.state.account.sessions.clear()
  await page.getByRole('button', { name: '扫一扫' }).tap()
  await signInByHand(page)
  await expect(page).toHaveURL(new RegExp(`#${url}$`))
  // On the left is the path as a push names it, on the right the screen where the member must
  // arrive; the two differ in each pair.
  const links = {
    'exam/paper/exam-3': 'activity/basic/exam/exam-3',
    'exam/research-activity/survey-1/0': 'activity/research/survey-1/0',
    'activity/gensee/detail/live-3': 'activity/gensee/live-3',
  }
  for (const [link, place] of Object.entries(links)) {
    await page.goto('#/home')
    demo.state.account.sessions.clear()
    // The link serves as the alert, too, so `confirm` can tell the box of this round from the one
    // before.
    await shell.push({ alert: link, extras: { url: `${demo.url}/#/${link}` } })
    await confirm(page, link)
    await expect(page).toHaveURL(/#\/login$/)
    // Nobody types faster than the link is followed, which asks twice while a session is new.
    await page.waitForTimeout(2000)
    await signInByHand(page)
    await expect(page).toHaveURL(new RegExp(`#/${place}$`))
    await page.goBack()
    await expect(page).toHaveURL(/#\/home$/)
  }
})

test('a shared code that is scanned at home leads on from there', async ({ page, demo }) => {
  await signIn(page, demo)
  const text = `${demo.url}/app/wechat/?routerPath=%2Fstudy%2Fsubject%2Fdetail%2Fsubject-1`
  const scanner = { success: JSON.stringify({ code: '1', text }) }
  await installShell(page, { platform: 'android', answers: { scanner } })
  await page.goto('')
  await page.getByRole('button', { name: '扫一扫' }).tap()
  await expect(page).toHaveURL(/subject\/detail\/subject-1$/)
  await page.goBack()
  await expect(page).toHaveURL(/#\/home$/)
  // Home must not lie on top of another home, or the member would have to go back twice to get
  // away from it.
  expect(await page.evaluate(() => history.state.back)).not.toBe('/home')
})

/** The box before may still be fading, and its button with it. */
async function confirm(page: Page, alert: string): Promise<void> {
  await expect(page.getByText(alert)).toBeVisible()
  await page.getByRole('button', { name: '确认' }).tap()
}

test('links of pushes: to a screen, to a page of the site, to nowhere good', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  const shell = await installShell(page, { platform: 'android' })
  await page.goto('')
  await expect.poll(async () => (await shell.calls('getRegistrationID')).length).toBeGreaterThan(0)

  await shell.push({
    alert: '新专题',
    extras: { url: `${demo.url}/#/study/subject/detail/subject-2` },
  })
  await confirm(page, '新专题')
  await expect(page).toHaveURL(/subject\/detail\/subject-2$/)

  await shell.push({ alert: '去看看', title: '活动', extras: { url: `${demo.url}/link-pc/a` } })
  await confirm(page, '去看看')
  await expect.poll(() => shell.calls('webUrl')).toHaveLength(1)
  const [opened] = await shell.calls('webUrl')
  // The address has changed on its way: link-pc has become link-app and a token is added. The
  // title of the push goes along as the second argument.
  expect(opened!.args).toEqual([expect.stringMatching(/\/link-app\/a\?token=Bearer__.+$/), '活动'])

  // One address would run as a script, the other is 100,001 characters long. Their lengths make
  // the alerts differ: Strange 33 and Strange 100001.
  for (const url of ['javascript:document.title="taken"', `x${'#/'.repeat(50_000)}`]) {
    await shell.push({ alert: `Strange ${url.length}`, extras: { url } })
    await confirm(page, `Strange ${url.length}`)
    await expect(page.getByText('错误的链接地址')).toBeVisible()
    // Without this wait the message of the first address could pass for that of the second.
    await expect(page.getByText('错误的链接地址')).toBeHidden()
  }
  await expect(page).toHaveURL(/subject\/detail\/subject-2$/)
  expect(await page.title()).not.toBe('taken')
  expect(await shell.calls('webUrl')).toHaveLength(1)
})

// Other sites may refuse to stand in a frame.
test('a framed page of another site can be opened by itself, one of the platform never', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  const shell = await installShell(page, { platform: 'android' })
  const way = page.getByRole('link', { name: '打开原网页' })
  const site = 'https://fair.example/works'
  // The route answers in place of the site, and its header makes the browser refuse the frame. The
  // link beside it has to work all the same.
  await page.route(site, (route) => route.fulfill({ headers: { 'x-frame-options': 'DENY' } }))

  await page.goto('#/study/course/detail/course-6')
  await way.tap()
  await page.goto(`#/home/jumpOut/${encodeURIComponent(site)}`)
  await expect(page.getByText('fair.example')).toBeVisible()
  await way.tap()
  await expect.poll(() => shell.calls('webUrl')).toHaveLength(2)
  const opened = (await shell.calls('webUrl')).map(({ args }) => args[0])
  expect(opened).toEqual([expect.stringContaining('/demo/lesson'), site])
  await expect(page).toHaveURL(/#\/home\/jumpOut/)

  await page.goto('#/study/course/detail/course-5')
  await expect(page.frameLocator('iframe').getByText('林晓，你好')).toBeVisible()
  await expect(way).toHaveCount(0)
})

// WeChat keeps no files.
test(
  'a file that an article links to is shown, or kept by a tap',
  { tag: '@outsideWeChat' },
  async ({ page, demo }) => {
    const [article] = demo.state.home.articles
    article!.content =
      '<a href="/files/handbook.pdf">手册</a> <a href="/files/knowledge-4.docx">报名表</a>'
    await signIn(page, demo)
    await page.goto(`#/newDetails/${article!.id}`)
    await page.getByText('手册', { exact: true }).tap()
    await expect(page.locator('.c-pdf canvas').first()).toBeVisible({ timeout: 30_000 })
    await page.goBack()
    await page.getByText('报名表', { exact: true }).tap()
    // The wait for the download begins before the tap, because an event that has already passed
    // isn't reported. The file is then named after the text of its link, with the ending of its
    // address.
    const saved = page.waitForEvent('download')
    await page.getByRole('button', { name: '下载' }).tap()
    expect((await saved).suggestedFilename()).toBe('报名表.docx')
  },
)

for (const platform of ['wechat', 'dingtalk'] as const) {
  test(`a document of another site opens by its name, though ${platform} keeps no files`, async ({
    page,
    demo,
  }) => {
    const report = 'https://fair.example/report.pdf'
    // Sent as HTML, the document opens as an ordinary page, so its address can be compared and the
    // way back tried.
    await page.route(report, (route) => route.fulfill({ contentType: 'text/html', body: 'PDF' }))
    await installShell(page, { platform })
    await signIn(page, demo)
    await page.goto(`#/jumpOut/${encodeURIComponent(report)}`)
    const row = page.getByRole('button', { name: 'report.pdf' })
    await row.tap()
    await expect(page).toHaveURL(report)
    await page.goBack()
    await expect(row).toBeVisible()
  })
}
