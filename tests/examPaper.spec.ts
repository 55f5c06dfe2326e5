/*
 * Plays a member sitting an exam in a real browser, then checks the answers and attempts that the
 * back end holds. A test signs in, enters a paper, answers it by taps, and compares what the page
 * shows with demo.state, read mostly through attempt and stored. Trouble comes from three sides:
 * demo.state.control changes how the server replies and what time it has, routes and setOffline
 * cut the line, and page.clock moves the time in the page. Scripts, routes and clocks that a paper
 * must meet from its start are set up before it is opened. Here exam-4 is a paper of a hundred
 * questions and exam-a one of ten.
 */
import type { Page, Route } from '@playwright/test'
import { papers } from '../demo/exam/questions'
import type { Demo } from '../demo/server'
import { expect, holdBack, otherPhone, signIn, test } from './fixtures'
import { enterPaper, examAt, option, toPaper } from './paper'
import { button, compose, tapInPlace, tapUntil } from './touch'

/**
 * Takes the latest attempt, read anew from the server's state at each call, so it can be polled.
 * It throws as long as the member has no standing for the exam, so the paper must have been opened
 * first.
 */
const attempt = (demo: Demo, examId: string) =>
  demo.state.exam.standings.get(`member-1 ${examId}`)!.attempts.at(-1)!
/**
 * Reduces the attempt to question id and answer, which lets toEqual catch an answer too many as
 * well as one missing. Options are stored by index: A is '0', B is '1', and C then A on one
 * question is '2,0'.
 */
const stored = (demo: Demo, examId: string) =>
  Object.fromEntries(
    Object.entries(attempt(demo, examId).answers).map(([id, { answer }]) => [id, answer]),
  )

const dialog = (page: Page) => page.locator('.van-dialog')

async function open(page: Page, examId: string): Promise<void> {
  // The exam's id in the query makes this a full page load. A change in the hash alone would leave
  // the running app as it is.
  await page.goto(`?${examId}${examAt(examId)}`)
  await toPaper(page)
  await expect(page.locator('article').first()).toBeVisible()
}

const essay = (page: Page) => page.locator('article[data-id="99"] textarea')

/**
 * The first tap asks, the second confirms. It returns without waiting for the server, so callers
 * wait for a message or poll the state.
 */
async function handIn(page: Page): Promise<void> {
  await button(page, '交卷').tap()
  await button(page, '确认').tap()
}

test('answers given in a tunnel count, though the app was killed there', async ({ page, demo }) => {
  test.slow()
  await signIn(page, demo)
  // Installed before the paper opens, so that the timers the paper starts are already under the
  // test's control.
  await page.clock.install()
  await open(page, 'exam-4')
  for (const number of [1, 2, 3]) await tapInPlace(option(page, number, 'A'))
  await page.clock.fastForward('03:01')
  // The three answers must be on the server before the line is cut. Those given after that are
  // then known to come from the device.
  await expect.poll(() => Object.keys(stored(demo, 'exam-4'))).toHaveLength(3)

  await page.context().setOffline(true)
  // Question 3 has A on the server and B on the device from here on. The later '1' for lean-3
  // proves that the device's answer won.
  await option(page, 3, 'B').tap()
  await page.clock.fastForward('03:01')
  await expect(page.getByText('等待网络，答案已存于本机')).toBeVisible()
  for (const letter of ['C', 'A']) await option(page, 69, letter).tap()
  await expect(page.getByText('4/100')).toBeVisible()

  // Set before the line comes back, so that a hand-in the old page sends in the moment before it
  // is closed doesn't get through.
  demo.state.control.disturbances = [{ path: 'submitPaper', drop: true }]
  await page.context().setOffline(false)
  const again = await page.context().newPage()
  await page.close()
  demo.state.control.disturbances = []
  // sessionStorage belongs to one tab, so the new page starts without what the old one had there.
  // An init script runs before the app's own code can look for it.
  await again.addInitScript(() => sessionStorage.setItem('prestart', 'true'))
  await enterPaper(again)
  await expect(option(again, 3, 'B').locator('input')).toBeChecked()
  await button(again, '交卷').tap()
  // Questions 1, 2, 3 and 69 are answered, and 100 - 4 leaves 96. A lower count of answers here
  // would mean that those given offline were lost.
  await expect(dialog(again)).toContainText('您有96题未答，确定交卷吗?')
  await button(again, '确认').tap()
  // What the killed app was just sending holds this up for as long as it could last.
  await expect(again.getByText('交卷成功').first()).toBeVisible({ timeout: 60_000 })
  expect(stored(demo, 'exam-4')).toEqual({
    'lean-1': '0',
    'lean-2': '0',
    'lean-3': '1',
    'lean-69': '2,0',
  })
  // A hand-in that the closed page had begun must not be counted beside the one made here.
  expect(attempt(demo, 'exam-4').submissions.filter(({ type }) => type === 'Hand')).toHaveLength(1)
})

test('every kind of question, one to a page, from the first tap to the result', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await open(page, 'exam-a')
  await page.getByText('我知道了').tap()
  // The pages that are turned away are inert. The locator is looked up at each use, so it follows
  // the question now shown.
  const shown = page.locator('section[data-id]:not([inert])')
  const choose = (text: string) => shown.locator('label', { hasText: text }).tap()
  const next = () => button(page, '下一题').tap()

  // Each inner list holds the taps for one question, and the page is turned after it. Lists of
  // several texts belong to questions with several right options.
  for (const texts of [
    ['tomato-7river-Lamp!'],
    ['不点击链接'],
    ['客户联系方式', '未发布的财务报表', '员工的证件号码'],
    ['锁定电脑屏幕', '收好含客户信息', '带走或锁好'],
    ['错误'],
    ['正确'],
  ]) {
    for (const text of texts) await choose(text)
    await next()
  }

  const items = await shown.getByRole('listitem').allInnerTexts()
  const steps = ['在可信的设备', '联系服务台', '检查最近', '写下经过']
  // Finds the list item that holds each step and takes its first character, the letter it goes by.
  // If the four steps stand at B, D, A and C, order is b, d, a, c, however the items are arranged.
  const order = steps.map((step) => items.find((item) => item.includes(step))![0]!.toLowerCase())
  const flag = shown.getByRole('button', { name: '待检查' })
  // Measured before the warning appears, to prove below that the warning doesn't push the button
  // down under the member's finger.
  const { y } = (await flag.boundingBox())!
  // Types the four letters and then the first one again, such as 'bdacb', which brings up the
  // warning about a repeated letter.
  await shown.getByRole('textbox').pressSequentially(`${order.join('')}${order[0]}`)
  await expect(shown.getByRole('alert')).toHaveText('输入有重复的字母顺序')
  expect((await flag.boundingBox())!.y).toBe(y)
  // Letters typed anew in the middle keep their places.
  await shown.getByRole('textbox').evaluate((one: HTMLInputElement) => one.setSelectionRange(1, 3))
  // Types the second and third letters over themselves. If the caret jumped to the end after the
  // first of them, the letters would come out in another order. The value expected has four
  // letters, so the repeated fifth was not kept either.
  await page.keyboard.type(order.slice(1, 3).join(''))
  await expect(shown.getByRole('textbox')).toHaveValue(order.join('').toUpperCase())
  await next()
  await shown.getByPlaceholder('填空2').fill('机密')
  await next()

  await test.step('Back keeps the word that an input method still holds', async () => {
    await shown.getByPlaceholder('请输入答案').fill('只给必要的')
    // The first part is filled in plainly, the second is left in composition. The stored answer
    // has to hold both joined together.
    await compose(shown.getByPlaceholder('请输入答案'), '权限')
    await page.goBack()
    await expect(dialog(page)).toContainText('考试尚未结束')
    await button(page, '确认').tap()
    await expect.poll(() => stored(demo, 'exam-a')['security-9']).toBe('只给必要的权限')
  })

  await page.locator('.view footer').getByText('继续考试').tap()
  // It goes on at the question that was left, and tells nobody again how to turn the pages.
  await expect(shown.getByPlaceholder('请输入答案')).toHaveValue('只给必要的权限')
  await button(page, '答题卡 9/10').tap()
  // Goes to the last question through the answer sheet, whose button names begin with the
  // question's number.
  await page.getByRole('button', { name: /^10 / }).tap()
  for (const text of ['在不安全的网络中登录', '开启两步验证', '及时处理登录提醒'])
    await choose(text)
  await shown.getByPlaceholder('请输入答案').fill('立即改密码😀')
  await expect(page.getByText('暂不支持输入表情和特殊字符')).toBeVisible()
  await handIn(page)

  await expect(page.getByText('交卷成功，评卷老师将会尽快为您评卷')).toBeVisible()
  await expect(page.getByText('考试成绩 50')).toBeVisible()
  const answers = stored(demo, 'exam-a')
  // Just the second blank was filled. Nothing stands before the separator, which keeps the word in
  // its place as the second.
  expect(answers['security-8']).toBe('@answer@机密')
  expect(answers['security-10-1']).toBe('立即改密码')
  // Ten questions give twelve entries, since the parts of the tenth are stored under ids of their
  // own, such as security-10-1.
  expect(Object.keys(answers)).toHaveLength(12)
})

test('two devices: the later one goes on, the earlier one makes way', async ({
  page,
  demo,
  browser,
}) => {
  await signIn(page, demo)
  await open(page, 'exam-4')
  for (const number of [1, 2]) await option(page, number, 'A').tap()
  await compose(essay(page), '改善')

  const other = await otherPhone(browser, demo)
  await enterPaper(other)
  await expect(other.locator('article').first()).toBeVisible()
  await expect(dialog(page)).toContainText('您正在其他用户端参与该考试')
  // Polled, because the first device saves while it makes way. The word still in composition there
  // has to arrive too, without a further key or tap.
  await expect
    .poll(() => stored(demo, 'exam-4'))
    .toEqual({
      'lean-1': '0',
      'lean-2': '0',
      'lean-99': '改善',
    })
  await button(page, '确认').tap()
  await expect(page).toHaveURL(/basic\/exam/)

  await expect(dialog(other)).toContainText('已为您更新最新答题情况，请继续参与考试')
  await button(other, '确认').tap()
  await expect(dialog(other)).toBeHidden()
  // Changes an answer that came from the first device. It must end as '2', so nothing the first
  // one saved may overwrite it later.
  await option(other, 1, 'C').tap()
  // What the first device saved last may come late, and would hold the hand-in up.
  await expect(other.locator('article[data-id="99"] textarea')).toHaveValue('改善', {
    timeout: 20_000,
  })
  await handIn(other)
  await expect(other.getByText('交卷成功').first()).toBeVisible()
  expect(stored(demo, 'exam-4')).toEqual({ 'lean-1': '2', 'lean-2': '0', 'lean-99': '改善' })
})

test('two tabs on one paper: the first makes way, and no answer of either is lost', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await open(page, 'exam-4')
  // Behind another tab it would not fade away, and hold up the next one.
  await expect(dialog(page)).toBeHidden()
  await option(page, 1, 'A').tap()
  // What lies over the paper must not keep the member on it.
  await page.getByRole('button', { name: /^答题卡/ }).tap()
  const tab = await page.context().newPage()
  await signIn(tab, demo)
  await enterPaper(tab)
  // On a bad line it may have to be asked for again.
  await expect(option(tab, 1, 'A').locator('input')).toBeChecked()
  await expect(dialog(page)).toContainText('您正在其他用户端参与该考试')
  await option(tab, 2, 'B').tap()
  await button(page, '确认').tap()
  await expect(page).toHaveURL(/basic\/exam/)
  await handIn(tab)
  await expect(tab.getByText('交卷成功').first()).toBeVisible()
  // Question 1 was answered in the first tab and question 2 in the second, so both saves have to
  // end up in one set of answers.
  expect(stored(demo, 'exam-4')).toEqual({ 'lean-1': '0', 'lean-2': '1' })
  expect(demo.state.exam.standings.get('member-1 exam-4')!.attempts).toHaveLength(1)
})

test('a paper that another tab has handed in is not open any more', async ({ page, demo }) => {
  await signIn(page, demo)
  await open(page, 'exam-4')
  await expect(dialog(page)).toBeHidden()
  await option(page, 1, 'A').tap()
  // The route holds for this page alone. The tab opened below can reach the server, and it is the
  // one that delivers the waiting hand-in.
  await page.route('**/submitPaper*', (route) => route.abort())
  await handIn(page)
  await expect(page.getByText('尚未交卷，联网后将自动提交')).toBeVisible()
  const tab = await page.context().newPage()
  await signIn(tab, demo)
  await tab.goto('')
  await expect(tab.getByText('“项目管理认证模拟考”已交卷')).toBeVisible()
  await page.bringToFront()
  // Dispatched by hand, so the app hears of its return whether or not the browser reports one for
  // bringToFront.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect(page).toHaveURL(/score-detail/)
  await expect(option(page, 1, 'A').locator('input')).toBeChecked()
  expect(demo.state.exam.standings.get('member-1 exam-4')!.attempts).toHaveLength(1)
})

test('time: warnings, an extension, and an end without a network', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.clock.install()
  await open(page, 'exam-a')
  await page.getByText('我知道了').tap()
  // Moves the server's clock and the page's by the same amount. Were one left behind, the two
  // would disagree on how much time is left.
  const pass = async (seconds: number) => {
    demo.state.control.ahead += seconds * 1000
    await page.clock.fastForward(seconds * 1000)
  }
  // One minute gone leaves five, so the paper runs for six minutes. The ten added below make
  // fifteen, which the timer shows as 14 minutes and some seconds.
  await pass(60)
  await expect(page.getByText('离考试结束还有5分钟')).toBeVisible()
  const form = { username: 'learner', examId: 'exam-a', message: 'timeExpand_10' }
  await page.request.post('/demo/exam', { data: form })
  await expect(page.getByText('您被延时了10分钟')).toBeVisible()
  await expect(page.getByRole('timer')).toContainText('00 : 14 : ')

  await option(page, 1, 'B').tap()
  // Twelve of nearly fifteen minutes pass, and the timer has to show 2 minutes and some seconds
  // after the reload, extension included, though the server refuses to name the end.
  await pass(12 * 60)
  // The server may not name the new end.
  demo.state.control.disturbances = [{ path: 'over-exam-time', status: 400, errorCode: 30148 }]
  await page.reload()
  await expect(page.getByRole('timer')).toContainText('00 : 02 : ')
  demo.state.control.disturbances = []
  await pass(60)
  await page.context().setOffline(true)
  await button(page, '交卷').tap()
  await expect(dialog(page)).toContainText('9题未答')
  // Less than two minutes were left, so this passes the end while the question about handing in is
  // still open. The dialog has to go away unanswered, and the paper is locked without a network.
  await pass(2 * 60)
  await expect(dialog(page)).toBeHidden()
  await expect(page.getByText('尚未交卷，联网后将自动提交')).toBeVisible()
  await expect(option(page, 1, 'C').locator('input')).toBeDisabled()
  expect(attempt(demo, 'exam-a').submitTime).toBeNull()

  await page.context().setOffline(false)
  await expect(page.getByText('已超过考试时长，考试已自动提交')).toBeVisible()
  // The one answer given before the line was cut must arrive with the automatic hand-in.
  expect(Object.values(stored(demo, 'exam-a'))).toHaveLength(1)
  expect(attempt(demo, 'exam-a').submitTime).not.toBeNull()
})

test('the end of the time takes along the word that the keyboard still holds', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.clock.install()
  await open(page, 'exam-a')
  await page.getByText('我知道了').tap()
  await button(page, /^答题卡/).tap()
  await page.getByRole('button', { name: /^8 / }).tap()
  await compose(page.locator('section[data-id]:not([inert])').getByPlaceholder('填空2'), 'pdca')
  // Six minutes are the whole time of this paper. Server and page both stand at its end when the
  // timers fire.
  demo.state.control.ahead = 6 * 60_000
  await page.clock.fastForward(6 * 60_000)
  await expect(page.getByText('已超过考试时长，考试已自动提交')).toBeVisible({ timeout: 30_000 })
  expect(stored(demo, 'exam-a')).toEqual({ 'security-8': '@answer@pdca' })
})

test('what is answered in the last minute is saved before the end', async ({ page, demo }) => {
  await signIn(page, demo)
  // Saves every two minutes.
  await page.addInitScript(() => (Math.random = () => 0.5))
  await page.clock.install()
  await open(page, 'exam-a')
  await page.getByText('我知道了').tap()
  // 200 + 103 + 30 is 333 seconds of 360, which leaves less than half a minute for the answer
  // below.
  for (const seconds of [200, 103, 30]) {
    // An answer that is on its way would set the paper's clock back.
    await page.waitForTimeout(500)
    demo.state.control.ahead += seconds * 1000
    await page.clock.fastForward(seconds * 1000)
  }
  await option(page, 1, 'B').tap()
  // Twelve seconds are far less than the two minutes between saves and still short of the end. The
  // answer can't have waited for either, and submitTime shows that no hand-in carried it.
  await page.clock.fastForward(12_000)
  await expect.poll(() => Object.keys(stored(demo, 'exam-a'))).toHaveLength(1)
  expect(attempt(demo, 'exam-a').submitTime).toBeNull()
})

test('a reload before the reply to the hand-in begins no other attempt', async ({ page, demo }) => {
  await signIn(page, demo)
  await open(page, 'exam-4')
  await option(page, 1, 'A').tap()
  demo.state.control.disturbances = [
    { path: 'submitPaper', lose: true },
    { path: 'user-record/*', delay: 5000, times: 1 },
  ]
  await handIn(page)
  // The server has taken the hand-in although its reply is lost. Reloading earlier could find the
  // attempt still open, which is another case.
  await expect.poll(() => attempt(demo, 'exam-4').submitTime).not.toBeNull()
  await page.reload()
  await expect(page).toHaveURL(/score-detail/)
  await expect(option(page, 1, 'A').locator('input')).toBeChecked()
  expect(demo.state.exam.standings.get('member-1 exam-4')!.attempts).toHaveLength(1)
})

test('a screen that is left too often hands in, but not one that has made way', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await open(page, 'exam-a')
  await page.getByText('我知道了').tap()
  // Plays one leaving and one return by the two events the app is sent on a phone.
  const leave = () =>
    page.evaluate(() => {
      for (const name of ['pause', 'resume']) document.dispatchEvent(new Event(name))
    })
  await expect.poll(() => demo.state.exam.channels.size).toBe(1)
  await leave()
  await expect.poll(() => attempt(demo, 'exam-a').switches).toBe(1)
  // Tells the open channels that another client has signed in, without a second device. The screen
  // left after that must not raise the count, so it is still 1 when the paper is opened again.
  for (const line of demo.state.exam.channels.values()) line.send('mutipleClientLogin')
  await expect(dialog(page)).toContainText('您正在其他用户端参与该考试')
  await leave()
  await button(page, '确认').tap()
  const goOn = page.locator('.view footer').getByText('继续考试')
  await tapUntil(goOn, page.locator('article').first())
  expect(attempt(demo, 'exam-a').switches).toBe(1)

  // Three times it may be left.
  await expect.poll(() => demo.state.exam.channels.size).toBe(1)
  // One leaving is counted already, so the loop starts at 2. The second and third are still
  // allowed, and the fourth forces the hand-in.
  for (let time = 2; time <= 4; time += 1) await leave()
  await expect(dialog(page)).toContainText('切屏次数已满，已被强制交卷')
})

test('a running paper, and the news of its end, outlast a failed answer', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await open(page, 'exam-4')
  demo.state.control.disturbances = [
    { path: 'exam-paper', lose: true, times: 1 },
    { path: 'answer-record', status: 500 },
  ]
  await page.reload()
  await page.getByText('重新加载').tap()
  await expect(page.locator('article').first()).toBeVisible()

  // The new list replaces the old one, so the paper's requests work again and the result's begin
  // to fail.
  demo.state.control.disturbances = [{ path: 'score-detail', status: 400, errorCode: 30148 }]
  // The news of the end travels over the channel. Sent before the channel is back after the
  // reload, it would reach nobody.
  await expect.poll(() => demo.state.exam.channels.size).toBe(1)
  const form = { username: 'learner', examId: 'exam-4', message: 'submitPaper' }
  await page.request.post('/demo/exam', { data: form })
  await expect(dialog(page)).toContainText('您本次考试已被管理员强制交卷')
  await button(page, '确认').tap()
  await expect(page.getByText('交卷成功').first()).toBeVisible()
  await expect(page.getByText('加载失败')).toHaveCount(0)
  // With the server well again, the paper must appear without a tap, so nothing is pressed before
  // the next check.
  demo.state.control.disturbances = []
  await expect(page.locator('article').first()).toBeVisible({ timeout: 20_000 })
})

// The flow itself changes what the back end has.
test(
  'scores that the server is still working on come by themselves',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await open(page, 'exam-4')
    await option(page, 1, 'A').tap()
    await handIn(page)
    await expect(page).toHaveURL(/score-detail/)
    const { answers } = attempt(demo, 'exam-4')
    // The copy is shallow and shares its answers with the attempt. That is why the score of lean-1
    // is kept on its own before it is set to null.
    const done = { ...attempt(demo, 'exam-4') }
    const { score } = answers['lean-1']!
    answers['lean-1']!.score = null
    Object.assign(attempt(demo, 'exam-4'), { status: 3, score: null })
    await page.reload()
    await expect(page.getByText('系统正在处理您的考卷，稍后可查看详情')).toBeVisible()
    await expect(page.getByText('考试成绩 -')).toBeVisible()
    await expect(page.getByText('本题得分: -')).toBeVisible()
    answers['lean-1']!.score = score
    Object.assign(attempt(demo, 'exam-4'), done)
    // Scores are stored in hundredths, so 250 is shown as 2.5.
    await expect(page.getByText(`考试成绩 ${done.score! / 100}`)).toBeVisible({ timeout: 20_000 })
    await expect(page.getByText('本题得分: -')).toHaveCount(0)

    await test.step("so does the result on the exam's own page", async () => {
      Object.assign(attempt(demo, 'exam-4'), { status: 3, score: null })
      // The changed query forces a full load. With the hash alone changed, the app would go on
      // with what it already has in memory.
      await page.goto('?again#/activity/basic/exam/exam-4')
      await expect(page.getByText('系统正在处理您的考卷，稍后可查看详情')).toBeVisible()
      Object.assign(attempt(demo, 'exam-4'), done)
      await expect(button(page, '查看详情')).toBeVisible({ timeout: 20_000 })
    })
  },
)

test('a tap far from a word that is still being composed reaches its option', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await open(page, 'exam-4')
  await compose(essay(page), '改善')
  // Question 50 lies far from the text field, so the page has to scroll while the word is in
  // composition. The tap must count for the option, and the word must still be stored.
  await option(page, 50, 'A').tap()
  await expect(option(page, 50, 'A').locator('input')).toBeChecked()
  await handIn(page)
  await expect(page.getByText('交卷成功').first()).toBeVisible()
  expect(stored(demo, 'exam-4')).toEqual({ 'lean-50': '0', 'lean-99': '改善' })
})

test('a paper that names no end is not handed in when it opens', async ({ page, demo }) => {
  await signIn(page, demo)
  // Lets the server answer and then empties the three fields that bound the time. In arithmetic
  // null counts as 0, so an end taken as a number would look long past and hand the paper in at
  // once.
  await page.route('**/exam-paper?*', async (route) => {
    const json = await (await route.fetch()).json()
    const examRecord = { ...json.examRecord, endTime: null }
    await route.fulfill({ json: { ...json, examRecord, duration: null, endTime: null } })
  })
  // Or it would tell that there is time left.
  demo.state.control.disturbances = [{ path: 'over-exam-time', status: 500 }]
  await enterPaper(page)
  await option(page, 1, 'A').tap()
  await expect(option(page, 1, 'A').locator('input')).toBeChecked()
  await expect(page.getByRole('timer')).toBeVisible()
  expect(attempt(demo, 'exam-4').submitTime).toBeNull()
})

test('a paper fetches its pictures one by one, and shows them all without a network', async ({
  page,
  demo,
}) => {
  // Gives questions 41 to 60 a picture each. The id in the query makes twenty separate addresses,
  // so one cached picture can't stand in for the others.
  for (const question of papers.lean.slice(40, 60))
    question.content += `<img src="/files/team-1.jpg?${question.id}">`
  let asked = 0
  page.on('request', (request) => (asked += Number(request.url().includes('team-1.jpg?'))))
  await page.addInitScript(() => (Math.random = () => 0.1))
  await signIn(page, demo)
  await open(page, 'exam-4')
  // Nothing may be fetched while the paper is opening. The poll then waits for all twenty, without
  // any scrolling to bring them into view.
  expect(asked).toBe(0)
  await expect.poll(() => asked).toBe(20)
  // A request counts as asked before its picture has arrived, so the line is cut after the last
  // one is done.
  await page.waitForLoadState('networkidle')
  await page.context().setOffline(true)
  const last = page.locator('img[src*="team-1.jpg?"]').last()
  await last.scrollIntoViewIfNeeded()
  // A picture that failed to load has a naturalWidth of 0, so the full width proves that it is
  // really there.
  await expect(last).toHaveJSProperty('naturalWidth', 560)
})

test('a picture that a busy server refuses or a dead line loses comes by itself', async ({
  page,
  demo,
}) => {
  for (const [place, name] of [
    [0, 'refused'],
    [60, 'lost'],
  ] as const)
    papers.lean[place]!.content += `<img src="/files/team-1.jpg?${name}">`
  const picture = (name: string) => page.locator(`img[src*="team-1.jpg?${name}"]`)
  await signIn(page, demo)
  // Refuses the first request alone. The next one goes to the server, so the picture appears if
  // the page asks again by itself.
  await page.route('**/team-1.jpg?refused', (route) => route.fulfill({ status: 503 }), { times: 1 })
  await open(page, 'exam-4')
  await expect(picture('refused')).toHaveJSProperty('naturalWidth', 560)

  await page.context().setOffline(true)
  await picture('lost').scrollIntoViewIfNeeded()
  // An old browser doesn't tell that it has failed.
  await page.waitForTimeout(1000)
  await page.context().setOffline(false)
  await expect(picture('lost')).toHaveJSProperty('naturalWidth', 560)
})

for (const asksAgain of [true, false])
  test(`a paper that doesn't come for long opens ${asksAgain ? 'when it is asked for again' : 'by itself once it is there'}`, async ({
    page,
    demo,
  }) => {
    await signIn(page, demo)
    await page.clock.install()
    let letGo = () => {}
    // Fetches the real reply first and then holds it, so the attempt has begun on the server while
    // the page still waits. letGo does nothing until the reply is there.
    const first = async (route: Route) => {
      const response = await route.fetch()
      await new Promise<void>((resolve) => (letGo = resolve))
      await route.fulfill({ response })
    }
    // Holds back one request. When the member asks again, the second goes straight through.
    await page.route(/exam-paper/, first, { times: 1 })
    const answered = page.waitForResponse(/exam-paper/)
    await enterPaper(page)
    await expect
      .poll(() => demo.state.exam.standings.get('member-1 exam-4')?.attempts)
      .toHaveLength(1)
    const reload = page.getByText('重新加载')
    await expect(reload).toBeHidden()
    await page.clock.fastForward(21_000)
    if (asksAgain) {
      await reload.tap()
      // Answered on the paper from the second request, while the first reply is still held. That
      // reply comes late and must not wipe the answer out.
      await option(page, 1, 'A').tap()
    } else {
      await expect(reload).toBeVisible()
    }
    letGo()
    await (await answered).finished()
    await expect(option(page, 1, 'B')).toBeVisible()
    // Runs the timers due in these two seconds, so that a late reply has time to do harm before
    // the answer is looked at.
    await page.clock.runFor(2000)
    await expect(option(page, 1, 'A').locator('input')).toBeChecked({ checked: asksAgain })
    expect(demo.state.exam.standings.get('member-1 exam-4')!.attempts).toHaveLength(1)
  })

test('a busy server lets the member back into a running exam by answers that come after half a minute', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.clock.install()
  await page.goto(examAt('exam-status-14'))
  const goOn = button(page, '继续考试')
  await expect(goOn).toBeVisible()
  const asked = () => page.waitForRequest(/user-record/, { timeout: 20_000 })

  // Returns the function that lets the held requests go. Two are used, so that the first request
  // can be answered while later ones still wait.
  const answerFirst = await holdBack(page, /user-record/)
  // The wait for the request is begun before the tap, or a quick request could be missed.
  await Promise.all([asked(), goOn.tap()])
  await page.clock.fastForward(21_000)
  const answerOthers = await holdBack(page, /user-record/)
  await Promise.all([asked(), goOn.tap()])
  // Also begun before the first answer is let go, since that late answer has to be used and set
  // off a further request.
  const paper = asked()
  answerFirst()
  await paper
  // The further request is kept waiting past the same 21 seconds. The paper must still open from
  // its answer, without another tap.
  await page.clock.fastForward(21_000)
  answerOthers()
  await expect(option(page, 1, 'A')).toBeVisible()
})
