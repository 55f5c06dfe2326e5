/*
 * Checks that the answers of an exam outlast lost lines, killed apps, a second device and jumping
 * clocks, and that no attempt is added unasked. A test typically signs in, opens the paper, taps
 * answers and then upsets something: the line, the demo's replies or the attempt on the server.
 * Afterwards it compares the screen with `stored` and `attempts`, which read the demo's state.
 * Answers travel on their own time, so the server's side is mostly polled. The page's clock and
 * the server's are separate, and tests in which the exam's time runs out move both.
 */
import type { Page, Route } from '@playwright/test'
import { group } from '../demo/company/members'
import type { Demo } from '../demo/server'
import { expect, otherPhone, signIn, signOut, test, visit } from './fixtures'
import { enterPaper, examAt, option, toPaper } from './paper'
import { phoneOf } from './phone'
import { button } from './touch'

test.slow()

/**
 * Reads the list anew at each call and gives an empty one before the first attempt, so it can be
 * polled from the start.
 */
const attempts = (demo: Demo) => demo.state.exam.standings.get('member-1 exam-4')?.attempts ?? []
/**
 * Reduces the newest attempt to question and answer. Options are stored by their index, as text: A
 * on the first question and C on the second give `{ 'lean-1': '0', 'lean-2': '2' }`.
 */
const stored = (demo: Demo) =>
  Object.fromEntries(
    Object.entries(attempts(demo).at(-1)?.answers ?? {}).map(([id, { answer }]) => [id, answer]),
  )
const box = (page: Page, text: string) => page.getByRole('dialog').getByText(text)
const HOUR = 3_600_000
const EXAM = examAt('exam-4')

/** Whoever leaves the app has their answers sent at once. */
const save = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('pause')))

/** Signs in, and has the first answer stored. */
async function answerFirst(page: Page, demo: Demo): Promise<void> {
  await signIn(page, demo)
  await enterPaper(page)
  await option(page, 1, 'A').tap()
  await save(page)
  await expect.poll(() => stored(demo)).toEqual({ 'lean-1': '0' })
}

/** A browser's offline mode leaves open sockets alone. */
async function cutLine(page: Page, demo: Demo): Promise<void> {
  await page.context().setOffline(true)
  demo.cutSockets()
}

test('killed offline and started on the home page, a phone hands in what was decided', async ({
  demo,
}) => {
  const phone = phoneOf(demo)
  let page = await phone.start(EXAM)
  await toPaper(page)
  await option(page, 1, 'A').tap()
  await cutLine(page, demo)
  await option(page, 1, 'B').tap()
  // From here on the page has the tap, however busy the machine is.
  await expect(option(page, 1, 'B').locator('input')).toBeChecked()
  await page.waitForTimeout(100)
  await phone.kill()

  // Starts on the home page and not in the exam, so what the phone had kept must be sent from
  // there. B has replaced A, hence `'1'`.
  page = await phone.start('#/home')
  // A sending that was killed holds the next one up for half a minute.
  await expect.poll(() => stored(demo), { timeout: 45_000 }).toEqual({ 'lean-1': '1' })

  await enterPaper(page)
  await expect(option(page, 1, 'B').locator('input')).toBeChecked()
  await cutLine(page, demo)
  await option(page, 2, 'C').tap()
  await button(page, '交卷').tap()
  await button(page, '确认').tap()
  await expect(page.getByText('尚未交卷，联网后将自动提交')).toBeVisible()
  await page.waitForTimeout(100)
  await phone.kill()
  expect(attempts(demo)[0]!.submitTime).toBeNull()

  page = await phone.start('#/home')
  await expect(page.getByText('“项目管理认证模拟考”已交卷')).toBeVisible({ timeout: 45_000 })
  // The hand-in that was decided offline closes the open attempt with both answers in it, and must
  // not have led to a second attempt.
  expect([stored(demo), attempts(demo).length]).toEqual([{ 'lean-1': '1', 'lean-2': '2' }, 1])
  await phone.end()
})

// Two devices are at work within the same second.
test(
  'a phone that comes back makes way for the desktop, and replaces none of its answers',
  { tag: '@atOnce' },
  async ({ page, demo, browser }) => {
    await answerFirst(page, demo)
    // Offline, the phone chooses B on both questions, while the desktop chooses C on the first
    // alone. Once the phone is back, the first stays at the desktop's `'2'`, and the second, which
    // the desktop left empty, takes the phone's `'1'`.
    await cutLine(page, demo)
    await option(page, 1, 'B').tap()
    await option(page, 2, 'B').tap()

    const desktop = await otherPhone(browser, demo)
    await enterPaper(desktop)
    await button(desktop, '确认').tap()
    await option(desktop, 1, 'C').tap()
    await save(desktop)
    await expect.poll(() => stored(demo)).toEqual({ 'lean-1': '2' })

    await page.context().setOffline(false)
    await expect(box(page, '您正在其他用户端参与该考试')).toBeVisible()
    await expect.poll(() => stored(demo)).toEqual({ 'lean-1': '2', 'lean-2': '1' })
    await expect(option(page, 1, 'C').locator('input')).toBeChecked()
    await expect(box(desktop, '您正在其他用户端参与该考试')).toHaveCount(0)
  },
)

test('a member who came by a messenger while the settings were out of reach answers as themselves', async ({
  page,
  demo,
}) => {
  demo.state.control.disturbances = [{ path: 'system/setting', status: 500, errorCode: 3 }]
  await visit(page)
  await page.goto(`wechat-auth.html?code=learner.1&state=${group.id}`)
  await expect(page).toHaveURL(/#\/home$/)
  // Keeps the query that the sign-in left in the address and changes only the fragment, so the
  // client runs on with what it knows instead of being loaded anew.
  await page.goto(`${new URL(page.url()).search}${EXAM}`)
  await toPaper(page)
  await option(page, 1, 'B').tap()
  // It goes as soon as the client has looked for its member in vain; its own next save may take minutes.
  const leave = async () => {
    await save(page)
    return stored(demo)
  }
  await expect.poll(leave, { timeout: 60_000 }).toEqual({ 'lean-1': '1' })
})

test(
  'a hand-in that gives way to another device says so',
  { tag: '@atOnce' },
  async ({ page, demo, browser }) => {
    await answerFirst(page, demo)

    const desktop = await otherPhone(browser, demo)
    // Some company networks let no such line through: the phone hears nothing of the desktop.
    await desktop.routeWebSocket(/ws\/exam/, (line) => line.close())
    await enterPaper(desktop)
    await button(desktop, '确认').tap()
    await option(desktop, 2, 'B').tap()
    await save(desktop)
    await expect.poll(() => stored(demo)).toEqual({ 'lean-1': '0', 'lean-2': '1' })

    // The phone has heard nothing of the desktop, so it learns of it only when it hands in. That
    // hand-in is called off and says so; a second one closes the paper, with the answers of both
    // devices.
    await button(page, '交卷').tap()
    await button(page, '确认').tap()
    await expect(box(page, '本机的交卷已取消')).toBeVisible()
    await button(page, '确认').tap()
    await button(page, '交卷').tap()
    await button(page, '确认').tap()
    await expect(page.getByText('交卷成功').first()).toBeVisible()
    expect(stored(demo)).toEqual({ 'lean-1': '0', 'lean-2': '1' })
  },
)

test('little is said of an attempt: a reload goes on with it, a hand-in is repeated', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await enterPaper(page)
  // From here on this request tells the client nothing of its attempt, as the record in the answer
  // is empty. The client has to go on from what it has itself and must not take the blank for an
  // attempt that is over.
  await page.route('**/user-record/*', (route) => route.fulfill({ json: { examRecord: {} } }))
  await option(page, 1, 'A').tap()
  await expect(option(page, 1, 'A').locator('input')).toBeChecked()
  await page.reload()
  await expect(option(page, 1, 'A').locator('input')).toBeChecked()

  await test.step('in a long paper, at the question that was answered last', async () => {
    // Question 90 lies far down. After the reload at least 90 percent of it must be in view
    // without any scrolling by the test, and the answer card has to open at its number too.
    const last = page.locator('article[data-id="90"]')
    await last.locator('label').first().tap()
    await page.reload()
    await expect(last).toBeInViewport({ ratio: 0.9 })
    await button(page, /^答题卡/).tap()
    await expect(button(page, /^90 /)).toBeInViewport()
    await page.goBack()
  })

  demo.state.control.disturbances = [{ path: 'submitPaper', drop: true }]
  await button(page, '交卷').tap()
  await button(page, '确认').tap()
  await expect(page.getByText('尚未交卷，联网后将自动提交')).toBeVisible()
  demo.state.control.disturbances = []
  await expect.poll(() => attempts(demo)[0]!.submitTime, { timeout: 60_000 }).toBeTruthy()
})

// The flow hands the paper in itself.
test(
  'a paper that was handed in meanwhile begins no other attempt',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await enterPaper(page)
    await option(page, 1, 'A').tap()

    await test.step('by the button that goes on with it', async () => {
      await page.goBack()
      await button(page, '确认').tap()
      await expect(button(page, '继续考试')).toBeVisible()
      await expect.poll(() => stored(demo)).toEqual({ 'lean-1': '0' })
      // Closes the attempt on the server without telling the client, whose button still offers to
      // go on. Tapping it must end at the offer of a new attempt, and that attempt must not have
      // begun yet.
      Object.assign(attempts(demo)[0]!, { submitTime: Date.now(), status: 7, score: 0 })
      await button(page, '继续考试').tap()
      await expect(button(page, '重新考试')).toBeVisible()
      expect(attempts(demo)).toHaveLength(1)
    })

    await test.step('by a step back', async () => {
      await button(page, '重新考试').tap()
      await page.getByRole('dialog').getByRole('button', { name: '重新考试' }).tap()
      await option(page, 1, 'B').tap()
      await cutLine(page, demo)
      await button(page, '交卷').tap()
      await button(page, '确认').tap()
      await expect(page.getByText('尚未交卷，联网后将自动提交')).toBeVisible()
      // Changes the fragment from within the page, so the running client decides whether the
      // member may go. It asks because the hand-in is still waiting. After that has arrived, going
      // back must lead to the score and not into the old paper.
      await page.evaluate(() => (location.hash = '#/activity/basic/exam/exam-4'))
      await expect(box(page, '试卷尚未提交，联网后将自动提交，确定离开？')).toBeVisible()
      await button(page, '确认').tap()
      await page.context().setOffline(false)
      await expect(page.getByText('“项目管理认证模拟考”已交卷')).toBeVisible()
      await page.goBack()
      await expect(page).toHaveURL(/score-detail/)
      await expect(option(page, 1, 'B').locator('input')).toBeChecked()
      expect(attempts(demo)).toHaveLength(2)
    })
  },
)

test('whoever looks at the exam while the hand-in waits takes nothing back', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await enterPaper(page)
  await option(page, 1, 'A').tap()
  demo.state.control.disturbances = [{ path: 'submitPaper', drop: true }]
  await button(page, '交卷').tap()
  await button(page, '确认').tap()
  const words = '尚未交卷，联网后将自动提交'
  await expect(page.getByText(words)).toBeVisible()
  await page.goBack()
  await button(page, '确认').tap()
  await button(page, '继续考试').tap()
  await expect(page.locator('.van-toast', { hasText: words })).toBeVisible()
  await expect(button(page, '继续考试')).toBeVisible()
  demo.state.control.disturbances = []
  await expect.poll(() => attempts(demo)[0]!.submitTime, { timeout: 60_000 }).toBeTruthy()
  expect([stored(demo), attempts(demo).length]).toEqual([{ 'lean-1': '0' }, 1])
})

// The flow hands the paper in itself.
test(
  'a paper that is handed in while the member goes on with it begins no other attempt',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/activity/basic/exam/exam-status-14')
    await expect(button(page, '继续考试')).toBeVisible()
    const { attempts } = demo.state.exam.standings.get('member-1 exam-status-14')!
    // Fetches the answer first and closes the attempt afterwards, so the client is told of an open
    // attempt that is closed by the time it acts. It has to notice this later on and show the
    // score instead of beginning another attempt.
    const handIn = async (route: Route) => {
      // Its answer may get lost once.
      const response = await route.fetch().catch(() => route.fetch())
      Object.assign(attempts[0]!, { submitTime: Date.now(), status: 7, score: 0 })
      await route.fulfill({ response })
    }
    await page.route('**/user-record/*', handIn, { times: 1 })
    await button(page, '继续考试').tap()
    await expect(page).toHaveURL(/score-detail/)
    expect(attempts).toHaveLength(1)
  },
)

// The flow itself changes what the back end has.
test(
  'no text is left out of a hand-in before the learner has chosen between two',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    const essay = page.locator('article[data-id="99"] textarea')
    await signIn(page, demo)
    await enterPaper(page)
    await essay.fill('第一稿')
    await save(page)
    await expect.poll(() => stored(demo)).toEqual({ 'lean-99': '第一稿' })
    // Changes the text on the server as another device would. It is now neither what this page
    // last stored there nor what is typed next, so the client can't tell which one should stand
    // and has to ask. Going back leaves that question open, and it must come up again at the
    // hand-in.
    attempts(demo)[0]!.answers['lean-99']!.answer = '在电脑上写的'
    await essay.fill('在手机上写的')
    await save(page)
    await expect(box(page, '第99题在其他设备上也有作答')).toBeVisible()
    await page.goBack()
    await expect(box(page, '已为您更新最新答题情况')).toBeVisible()
    await button(page, '确认').tap()

    await button(page, '交卷').tap()
    await button(page, '用本机的').tap()
    await button(page, '确认').tap()
    await expect(page.getByText('交卷成功').first()).toBeVisible()
    expect(stored(demo)).toEqual({ 'lean-99': '在手机上写的' })
  },
)

test('a back end that is some seconds behind brings back no paper and no older text', async ({
  page,
  demo,
}) => {
  const essay = page.locator('article[data-id="99"] textarea')
  await signIn(page, demo)
  await enterPaper(page)
  await essay.fill('第一段。')
  await save(page)
  await expect.poll(() => stored(demo)).toEqual({ 'lean-99': '第一段。' })
  // From here on the demo's answers may lag behind its real state. When the paper is opened again,
  // the server may thus still name the first, shorter text, which must not replace the longer one
  // typed since.
  demo.state.control.lag = new Map()
  await essay.fill('第一段。第二段。')
  await page.goBack()
  await button(page, '确认').tap()
  await button(page, '继续考试').tap()
  await expect(essay).toHaveValue('第一段。第二段。')

  await button(page, '交卷').tap()
  await button(page, '确认').tap()
  await expect(page.getByText('交卷成功').first()).toBeVisible()
  await page.evaluate((exam) => (location.hash = exam), EXAM)
  await expect(page.locator('.view footer')).toHaveText('查看详情')
  expect([stored(demo), attempts(demo).length]).toEqual([{ 'lean-99': '第一段。第二段。' }, 1])
})

test('taken again there, an exam shows the newest attempt, also after a reload', async ({
  page,
  demo,
}) => {
  const handIn = async () => {
    await button(page, '交卷').tap()
    await button(page, '确认').tap()
    await expect(page).toHaveURL(/score-detail/)
  }
  await signIn(page, demo)
  await enterPaper(page)
  await option(page, 1, 'A').tap()
  // The lag begins before the first hand-in and lasts over the retake and the reload, so the
  // client has to tell the newest attempt from the older one by itself. B belongs to the second
  // attempt and A to the first, which is how the last check tells them apart.
  demo.state.control.lag = new Map()
  await handIn()
  await page.evaluate((exam) => (location.hash = exam), EXAM)
  await toPaper(page)
  await expect.poll(() => attempts(demo).length).toBe(2)
  await page.reload()
  await option(page, 1, 'B').tap()
  await handIn()
  demo.state.control.lag = undefined
  await page.reload()
  await expect(option(page, 1, 'B').locator('input')).toBeChecked()
  await expect(page).toHaveURL(/score-detail/)
  expect(attempts(demo)).toHaveLength(2)
})

test('a clock that jumps hands nothing in, nor does a check that fails', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.clock.install()
  await enterPaper(page)
  await option(page, 1, 'A').tap()
  demo.state.control.disturbances = [{ path: 'over-exam-time', status: 500 }]
  // Puts the clock five hours ahead without firing a timer; the ten seconds of `runFor` then let
  // the countdown run. It must still show an hour and fifty-odd minutes, so a jump of the device's
  // clock doesn't count as time that has passed.
  await page.clock.setSystemTime(Date.now() + 5 * 3_600_000)
  await page.clock.runFor(10_000)
  await expect(page.getByRole('timer')).toContainText('01 : 5')
  await option(page, 2, 'A').tap()
  await expect(option(page, 2, 'A').locator('input')).toBeChecked()
  expect(attempts(demo)[0]!.submitTime).toBeNull()
})

// The flow writes the answers itself.
test(
  'a paper that opens after its planned end goes on with the time it was given since',
  { tag: ['@goodLine', '@usualForm'] },
  async ({ page, demo }) => {
    await signIn(page, demo)
    // One for all answers: any other would be a new end.
    const planned = { endTime: Date.now() - 1000 }
    // Passes on the server's reply with the end overwritten, both at the top and in the record, by
    // a moment one second before it was set. The attempt is marked as extended on the server. The
    // end named is therefore past in each reply, and the countdown must go on all the same.
    const namePlannedEnd = async (route: Route) => {
      const response = await route.fetch()
      const reply = (await response.json()) as { examRecord?: object }
      attempts(demo)[0]!.isExtended = true
      await route.fulfill({
        json: { ...reply, ...planned, examRecord: { ...reply.examRecord, ...planned } },
      })
    }
    await page.route(/exam-paper|over-exam-time/, namePlannedEnd)
    await enterPaper(page)
    await expect(page.getByRole('timer')).toContainText('01 : 5')
    await expect.poll(() => demo.state.exam.channels.size, 'the line that tells of more').toBe(1)
    await option(page, 1, 'A').tap()
    await expect(option(page, 1, 'A').locator('input')).toBeChecked()
    expect(attempts(demo)[0]!.submitTime).toBeNull()
  },
)

test('a refusal at the end of the time holds up the hand-in, and nothing more', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.clock.install()
  await enterPaper(page)
  await option(page, 1, 'A').tap()
  demo.state.control.disturbances = [{ path: 'submitPaper', status: 429, times: 1 }]
  // Moves the server's clock and then the page's by the same two hours, past the end of the exam.
  // If only the page's moved, the two would disagree on whether the time is over. The single 429
  // may then delay the hand-in, but the answer must still be in it.
  demo.state.control.ahead = 2 * HOUR
  await page.clock.fastForward(2 * HOUR)
  await expect(box(page, '已超过考试时长，考试已自动提交')).toBeVisible({ timeout: 30_000 })
  await expect(page).toHaveURL(/score-detail/)
  expect([stored(demo), attempts(demo).length]).toEqual([{ 'lean-1': '0' }, 1])
})

test('a hand-in that the server refuses after the end of the time is made for the learner', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.clock.install()
  await enterPaper(page)
  await option(page, 1, 'A').tap()
  await cutLine(page, demo)
  await button(page, '交卷').tap()
  await button(page, '确认').tap()
  await expect(page.getByText('尚未交卷，联网后将自动提交')).toBeVisible()
  demo.state.control.ahead = 2 * HOUR
  await page.clock.fastForward(2 * HOUR)
  await expect(page.getByText('考试已结束')).toBeVisible()
  // The waiting hand-in meets a 400 once the line is back. The learner must then be told that the
  // paper was submitted automatically, and the server must have the answer given before the end.
  demo.state.control.disturbances = [{ path: 'submitPaper', status: 400, times: 1 }]
  await page.context().setOffline(false)
  await expect(box(page, '已超过考试时长，考试已自动提交')).toBeVisible({ timeout: 30_000 })
  expect([stored(demo), attempts(demo).length]).toEqual([{ 'lean-1': '0' }, 1])
})

test(
  'a paper whose time ran out while the app was closed is handed in, from any screen',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.clock.install()
    // The first round returns to the home page, the second goes back into the paper itself, and
    // the two are told in different words. `ahead` grows by five hours in each round to keep step
    // with the page's clock, which isn't set back in between.
    for (const isInPaper of [false, true]) {
      await enterPaper(page)
      await option(page, 1, 'A').tap()
      await save(page)
      await expect(page.getByText('已保存', { exact: true })).toBeVisible()
      // A page without the client.
      await page.goto('/app/wechat/static/subject/icon-award1.png')
      demo.state.control.ahead += 5 * HOUR
      await page.clock.fastForward(5 * HOUR)
      await (isInPaper ? page.goBack() : page.goto('#/home'))
      const told = isInPaper ? '已超过考试时长，考试已自动提交' : '“项目管理认证模拟考”已交卷'
      await expect(page.getByText(told)).toBeVisible({ timeout: 30_000 })
      expect(attempts(demo).at(-1)!.submitTime).not.toBeNull()
      expect(stored(demo)).toEqual({ 'lean-1': '0' })
      if (isInPaper) await expect(page).toHaveURL(/score-detail/)
    }
    expect(attempts(demo)).toHaveLength(2)
  },
)

test('a device database that never answers holds up no paper; a refused save says why, once', async ({
  page,
  demo,
}) => {
  await page.addInitScript(() => {
    const { open } = IDBFactory.prototype
    IDBFactory.prototype.open = function (name, version) {
      // A bare `EventTarget` fires neither success nor error, so whoever opens the database `work`
      // waits for good. Other names go to the real method with `this` passed on, which is why the
      // replacement is a `function` and not an arrow.
      return name === 'work'
        ? (new EventTarget() as IDBOpenDBRequest)
        : open.call(this, name, version)
    }
  })
  await signIn(page, demo)
  await enterPaper(page)
  await option(page, 1, 'A').tap({ timeout: 20_000 })
  await expect.poll(() => attempts(demo)[0]?.lastSubmitTime, { timeout: 20_000 }).toBeTruthy()
  demo.state.control.disturbances = [{ path: 'submitPaper', status: 400, errorCode: 30152 }]
  await option(page, 2, 'B').tap()
  await save(page)
  await expect(page.getByText('您已被取消考试资格')).toBeVisible({ timeout: 20_000 })
  demo.state.control.disturbances = []
  await save(page)
  await expect
    .poll(() => stored(demo), { timeout: 20_000 })
    .toEqual({ 'lean-1': '0', 'lean-2': '1' })
})

test('an answer that overtakes an older one holds', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.clock.install()
  await enterPaper(page)
  await expect.poll(() => attempts(demo)[0]?.lastSubmitTime).toBeTruthy()
  // The save of A is held for eight seconds. Its count falling to 0 shows that this request is the
  // one that was caught, and only then is B chosen.
  demo.state.control.disturbances = [{ path: 'submitPaper', hold: 8000, times: 1 }]
  await option(page, 1, 'A').tap()
  await save(page)
  await expect.poll(() => demo.state.control.disturbances[0]!.times).toBe(0)
  await option(page, 1, 'B').tap()
  // The client gives the first one up.
  await page.clock.runFor(21_000)
  await save(page)
  await expect.poll(() => stored(demo)).toEqual({ 'lean-1': '1' })
  await expect(page.getByText('已保存')).toHaveCount(0)
  // Looks through the recorded requests for the older answer, the number 0 in the text that was
  // sent. The test has to wait until it has come in, or the last check would not show that it
  // replaces nothing.
  const hasOlderArrived = () =>
    demo.state.requests.some(({ body }) => body.answerRecords?.includes('"answer":0'))
  await expect.poll(hasOlderArrived, { timeout: 15_000 }).toBe(true)
  // A clock that runs ahead can cut a request off, which then counts as one more without an answer.
  await expect(async () => {
    await page.clock.runFor(61_000)
    await save(page)
    await expect(page.getByText('已保存')).toBeVisible({ timeout: 3000 })
  }).toPass({ timeout: 40_000 })
  expect(stored(demo)).toEqual({ 'lean-1': '1' })
})

// The flow itself changes what the back end has.
test(
  'a server that forgot the answers blanks no paper; one that ended the attempt is told of',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await enterPaper(page)
    await option(page, 1, 'A').tap()
    // Without the answer to it, nobody could tell later what the server has.
    const isSaved = page.getByText('已保存').waitFor()
    await save(page)
    await isSaved
    expect(stored(demo)).toEqual({ 'lean-1': '0' })
    // Empties the server's copy after a save that was confirmed. The reloaded page has to keep its
    // own answer and send it again, and `isHeard` waits for the reply to that.
    attempts(demo)[0]!.answers = {}
    await page.reload()
    const isHeard = page.waitForResponse(/submitPaper/)
    await expect(option(page, 1, 'A').locator('input')).toBeChecked()
    await (await isHeard).finished()
    expect(stored(demo)).toEqual({ 'lean-1': '0' })

    await cutLine(page, demo)
    await option(page, 2, 'B').tap()
    // Ends the attempt on the server while the answer to question 2 is still only on the phone.
    // The client has to say that one answer came too late and keep it; when the attempt is opened
    // again below, that answer must be sent after all.
    Object.assign(attempts(demo)[0]!, { submitTime: Date.now(), status: 5 })
    await page.context().setOffline(false)
    await expect(box(page, '有1题的答案未能在考试结束前送达，仍保留在本机。')).toBeVisible()
    expect(attempts(demo)).toHaveLength(1)

    await test.step('an administrator opens it again: the answers are there', async () => {
      Object.assign(attempts(demo)[0]!, { submitTime: null, status: 2 })
      await button(page, '确认').tap()
      await enterPaper(page)
      await expect(option(page, 2, 'B').locator('input')).toBeChecked()
      await expect.poll(() => stored(demo)).toEqual({ 'lean-1': '0', 'lean-2': '1' })
    })
  },
)

// A tap does nothing if what it asks first gets lost.
test(
  'answers that the earlier client of the platform left on the device count',
  { tag: '@goodLine' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await enterPaper(page)
    await option(page, 1, 'A').tap()
    await button(page, '返回上一级').tap()
    await button(page, '确认').tap()
    await expect.poll(() => stored(demo)).toEqual({ 'lean-1': '0' })
    const { id } = attempts(demo)[0]!
    // Writes answers in an older storage form, keyed by question and tied to an attempt by `sid`.
    // `lean-1` contradicts what this attempt already has and must lose, `lean-2` is new and must
    // be sent, and `safety-1` belongs to another attempt and must stay where it is.
    await page.evaluate((id) => {
      const delta = {
        'lean-2': { answer: '1', sid: id },
        'lean-1': { answer: '3', sid: id },
        'safety-1': { answer: '2', sid: 'another' },
      }
      localStorage.setItem('increment_answers', JSON.stringify(delta))
    }, id)
    await enterPaper(page)
    // What the database knows is the newer one.
    await expect
      .poll(() => stored(demo), { timeout: 30_000 })
      .toEqual({ 'lean-1': '0', 'lean-2': '1' })
    // Those of another exam wait for theirs.
    const left = await page.evaluate(() => localStorage.getItem('increment_answers'))
    expect(JSON.parse(left!)).toEqual({ 'safety-1': { answer: '2', sid: 'another' } })
  },
)

test('a paper without questions can not be handed in', async ({ page, demo }) => {
  await signIn(page, demo)
  await enterPaper(page, 'exam-c')
  await expect(page.getByText('试卷中没有试题，请联系管理员')).toBeVisible()
  await expect(button(page, '交卷')).toHaveCount(0)
})

test(
  'a sign-up form keeps what was typed, and a lost answer is no dead end',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    const exam = demo.state.exam.plans.find(({ needFillOutInfo }) => needFillOutInfo)!
    await page.goto(`#/activity/basic/exam/${exam.id}`)
    await page.locator('.view footer').getByText('我要报名').tap()
    await page.getByLabel('手机号码').fill('13800138000')
    // It can't be corrected once it is sent: a key of the keyboard leads no further.
    await page.getByLabel('手机号码').press('Enter')
    await page.getByLabel('其它说明情况').fill('下午到场')
    await page.getByLabel('手机号码').fill('abc')
    await button(page, '立即报名').tap()
    await expect(page.getByText('手机号格式错误')).toBeVisible()
    await page.getByLabel('手机号码').fill('13800138000')
    // The number typed last is what must come back after the reload, while the e-mail address is
    // changed on the server below and must come from there.
    await page.getByLabel('手机号码').fill('61234567')
    // Only what was typed stays: all else is the organisation's, and may change there.
    demo.state.account.members.find(({ name }) => name === 'learner')!.email = 'new@example.com'
    await page.reload()
    await expect(page.getByLabel('邮箱')).toHaveValue('new@example.com')
    await expect(page.getByLabel('手机号码')).toHaveValue('61234567')
    await expect(page.getByLabel('其它说明情况')).toHaveValue('下午到场')

    // The sign-up gets no proper answer, once. The form must still lead back to the exam, and the
    // server must hold the last number and the note.
    demo.state.control.disturbances = [{ path: 'sign-auth', givenUp: true, hold: 1000, times: 1 }]
    await button(page, '立即报名').tap()
    await expect(page).toHaveURL(/basic\/exam/)
    expect(demo.state.exam.standings.get(`member-1 ${exam.id}`)!.signUp).toMatchObject({
      phoneNumber: '61234567',
      description: '下午到场',
    })
  },
)

// They are corrected sooner than a hand could.
test(
  'details corrected after a lost sign-up are not taken for stored',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    const exam = demo.state.exam.plans.find(({ needFillOutInfo }) => needFillOutInfo)!
    await page.goto(`#/activity/apply/${exam.id}/0`)
    await page.getByLabel('手机号码').fill('13800138000')
    // The answer to the sign-up is lost, and the look at the record that could tell whether it got
    // through fails as well. The second sending carries another number, and the client must say
    // that it was not taken over instead of reporting success.
    demo.state.control.disturbances = [
      { path: 'sign-auth', lose: true, times: 1 },
      { path: 'user-record/*', status: 500, times: 1 },
    ]
    await button(page, '立即报名').tap()
    await expect(page.locator('.van-toast')).toBeVisible()
    await page.getByLabel('手机号码').fill('13900139000')
    await button(page, '立即报名').tap()
    await expect(box(page, '这次填写的信息未能更新')).toBeVisible()
  },
)

test('who signs out before the answers have arrived is told, and they arrive with the next sign-in', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await enterPaper(page)
  demo.state.control.disturbances = [{ path: 'submitPaper', drop: true }]
  await option(page, 1, 'B').tap()
  await page.goto('#/home')
  await button(page, '确认').tap()
  // An address that names another organisation offers to change the account. That is a second way
  // out of the session, and it has to warn of answers not yet delivered just as signing out does.
  // Cancelling it keeps the member signed in.
  await page.goto('?routerPath=%2Fhome&organization=elsewhere')
  await button(page, '切换账号').tap()
  await expect(box(page, '考试答案未确认送达')).toBeVisible()
  await button(page, '取消').tap()
  await expect(page).toHaveURL(/#\/home$/)
  await signOut(page)
  await expect(box(page, '考试答案未确认送达')).toBeVisible()
  await button(page, '确认').tap()
  await expect(page).toHaveURL(/login/)
  // Nothing has reached the server up to here, so the answer that arrives after the next sign-in
  // must have been kept on the device.
  expect(stored(demo)).toEqual({})

  demo.state.control.disturbances = []
  await page.getByPlaceholder('账号/邮箱').fill('learner')
  await page.getByPlaceholder('密码').fill('Learner-2026')
  await button(page, '登录').tap()
  await expect.poll(() => stored(demo), { timeout: 30_000 }).toEqual({ 'lean-1': '1' })
})
