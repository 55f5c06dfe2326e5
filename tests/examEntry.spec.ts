/*
 * Takes a member into exams, from signing up and access codes to retakes and the list of earlier
 * attempts, and compares what the screen shows with what the demo holds. Its `standings` are keyed
 * by member and exam with a space between, as in `member-1 exam-4`; tests read and change them,
 * the `plans` and the `disturbances` directly, even while a page is open. The rule behind many of
 * the steps is that an attempt begins only when the member has said so and a code, where one is
 * asked for, was right. Going back, declining, or a late or repeated answer must add none.
 */
import type { Page } from '@playwright/test'
import { expect, holdBack, signIn, test } from './fixtures'
import { examAt, toPaper } from './paper'
import { push } from './screens'
import { button, paste } from './touch'

const tap = (page: Page, name: string) => page.locator('.view footer').getByText(name).click()

test('into an exam: signing up, codes, and a retake that is asked first', async ({
  page,
  demo,
}) => {
  const standing = (id: string) => demo.state.exam.standings.get(`member-1 ${id}`)
  await signIn(page, demo)
  await page.goto('#/home/exam')
  const footer = page.locator('.view footer')
  const dialog = page.locator('.van-dialog')

  await test.step('a sign-up that waits for approval, and its withdrawal', async () => {
    await page.getByText('班组长竞聘笔试').click()
    await tap(page, '我要报名')
    await expect(page.getByText('报名已提交，正在审核中')).toBeVisible()
    await expect(page.getByText('正在审核中，如要取消报名')).toBeVisible()
    // Status 1 is a sign-up that waits for approval, 4 one that was withdrawn. Closing the box
    // with `我知道了` must leave the 1 in place; only the other button withdraws.
    expect(standing('exam-status-1')?.signUp?.status).toBe(1)
    await tap(page, '取消报名')
    await dialog.getByText('我知道了').click()
    expect(standing('exam-status-1')?.signUp?.status).toBe(1)
    await tap(page, '取消报名')
    await dialog.getByText('取消报名', { exact: true }).click()
    await expect(footer).toHaveText('我要报名')
    expect(standing('exam-status-1')?.signUp?.status).toBe(4)
  })

  await test.step('a late answer opens nothing over the screen that the member went to', async () => {
    await page.goto('#/activity/exam/list')
    const answered = page.waitForResponse(/user-record/)
    // The answer is held while the member goes elsewhere and let go only on the later screen. That
    // nothing opens can't be waited for, so once the answer is in, the page gets another 300 ms
    // before its address is looked at again.
    const letGo = await holdBack(page, /user-record/)
    await page.getByText('产品知识月度测验').click()
    await expect(page.getByText('正在加载中')).toBeVisible()
    await page.goto('#/home/profile')
    await page.getByRole('link', { name: '考试' }).click({ timeout: 5000 })
    await expect(page).toHaveURL(/home\/exam$/)
    letGo()
    await answered
    await page.waitForTimeout(300)
    await expect(page).toHaveURL(/home\/exam$/)
  })

  await test.step('Back during the check of a code begins no attempt', async () => {
    await page.getByText('新品发布保密考试').click()
    await tap(page, '开始考试')
    // One second of delay leaves time to go back while the code is being checked. The answer still
    // comes, and must then begin nothing.
    demo.state.control.disturbances = [{ path: 'front/check-code', delay: 1000 }]
    const answered = page.waitForResponse(/check-code/)
    await dialog.getByText('开始考试', { exact: true }).click()
    await expect(page.getByText('正在加载中')).toBeVisible()
    await page.goBack()
    await answered
    await page.waitForTimeout(300)
    await expect(page).toHaveURL(/home\/exam$/)
    expect(standing('exam-code')?.attempts).toHaveLength(0)
    demo.state.control.disturbances = []
  })

  await test.step('Back at the question uses up no attempt and no answer', async () => {
    await page.getByText('合同法律风险测验').click()
    const kept = 'work/member-1/exam/earlier/'
    // Lays down what an earlier attempt leaves on the device: one entry for each part, wrapped
    // with a version. Going back first closes the box and then leaves the exam, and part `a` must
    // outlast both. It is gone only once a new attempt has really begun.
    await page.evaluate((kept) => {
      const parts = {
        about: { examId: 'exam-status-6', openedAt: Date.now() },
        closed: true,
        a: '1',
      }
      for (const [part, mine] of Object.entries(parts))
        localStorage.setItem(kept + part, JSON.stringify({ version: 1, mine }))
    }, kept)
    const keptAnswer = () => page.evaluate((key) => localStorage.getItem(key), `${kept}a`)
    await tap(page, '重新考试')
    await expect(dialog).toContainText('您未通过该考试')
    await page.goBack()
    await expect(dialog).toBeHidden()
    await page.goBack()
    await expect(page).toHaveURL(/home\/exam$/)
    expect(await keptAnswer()).toContain('1')

    await page.getByText('合同法律风险测验').click()
    await page.getByRole('button', { name: '考试记录', exact: true }).tap()
    await page.locator('.records__enter').tap()
    await expect(dialog).toContainText('您未通过该考试')
    await dialog.getByText('重新考试', { exact: true }).click()
    await expect(page).toHaveURL(/exam\/answer-paper\/exam-status-6$/)
    expect(await keptAnswer()).toBeNull()
  })

  await test.step('the paper stays closed until the access code is right', async () => {
    await page.goto('?again#/activity/basic/exam/exam-3')
    await tap(page, '开始考试')
    await expect(dialog).toContainText('该考卷考试时长为60分钟')
    await dialog.getByText('开始考试', { exact: true }).click()
    const code = page.getByPlaceholder('请输入6位数考试密码')
    await expect(page.getByPlaceholder('请输入3位数个人密码')).toHaveCount(0)
    for (const [typed, refusal] of [
      ['', '考试密码不能为空'],
      ['111111', '考试密码错误'],
    ] as const) {
      await code.fill(typed)
      await code.press('Enter')
      await expect(page.getByText(refusal)).toBeVisible()
    }
    expect(standing('exam-3')?.isLetIn).toBe(false)
    await code.clear()
    // The pasted text has a space, two invisible direction marks and a line break around the code,
    // as copied text may. The client has to find `246810` in it.
    await paste(code, ' \u202D246810\u202C\n')
    await code.press('Enter')
    await expect(page).toHaveURL(/exam\/answer-paper\/exam-3$/)
    await expect(code).toBeHidden()
  })
})

// The flow itself changes what the back end has.
test(
  'earlier attempts stand behind the list and the box, each with its score',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/activity/exam/list')
    const row = page.locator('.exam-row', { hasText: '年度合规考试' })
    const attempts = page.locator('.records')
    // Two rounds, because going back must close the sheet without leaving the list, and the sheet
    // must open again after that. `time` is the message shown when a round fails.
    for (const time of ['first', 'second']) {
      await row.getByRole('button', { name: '查看考试记录' }).click()
      await expect(attempts, time).toContainText('不及格')
      // The answers may not be seen yet.
      await expect(attempts.locator('.attempt__score')).toHaveText(/^\d+$/)
      await page.goBack()
      await expect(attempts).toBeHidden()
    }
    await expect(page).toHaveURL(/exam\/list$/)

    await page.goto('#/profile/myexam')
    await page.getByText('信息安全知识考试').click()
    await page.locator('.van-dialog').getByRole('button', { name: '查看考试记录' }).click()
    await expect(attempts.filter({ hasText: '信息安全知识考试' })).toContainText('87')
    await expect(page.locator('.van-dialog')).toBeHidden()

    const { plans, standings } = demo.state.exam
    await test.step('a reset one may be made again, also after the end', async () => {
      const reset = plans.find(({ id }) => id === 'exam-status-33')!
      const long = plans.find(({ name }) => name.includes('信息安全知识考试'))!
      long.name = '全体员工信息安全意识与数据分级保护年度统一考试'
      // It started two minutes ago and ended one minute ago, so the exam is over, and still the
      // reset one must offer a new attempt. The plans are the demo's own objects, so the reload
      // brings the changed values.
      Object.assign(reset, { startTime: Date.now() - 120_000, endTime: Date.now() - 60_000 })
      await page.reload()
      const open = (name: string) =>
        page
          .locator('.exam-row', { hasText: name })
          .getByRole('button', { name: '考试记录' })
          .click()
      await open(reset.name)
      await expect(attempts.getByRole('button', { name: '重新考试' })).toBeVisible()
      await page.goBack()
      await expect(attempts).toBeHidden()
      // A name that is too long for the sheet runs, whichever was there before.
      await open(long.name)
      await expect(attempts.locator('.marquee')).toContainText(long.name)
    })

    await test.step('in a course they open no sooner, and lead on', async () => {
      Object.assign(
        plans.find(({ id }) => id === 'exam-course')!,
        { paperViewRule: 0 },
      )
      const passed = [...standings.values()].find((one) => one.attempts.at(-1)?.status === 6)!
      // A deep copy, since the two exams would otherwise share one list of attempts, and the
      // retake below would also count for the exam it was copied from.
      standings.set('member-1 exam-course', structuredClone(passed))
      await page.goto('#/study/course/detail/course-1')
      await page.getByRole('button', { name: '第三章　课后测验' }).tap()
      await page.locator('.section-row__score').tap()
      const own = page.locator('.records--half')
      await expect(own).toContainText('及格')
      await expect(own.locator('button.attempt')).toHaveCount(0)
      await own.getByRole('button', { name: '重新考试' }).tap()
      // No attempt is used up unasked, and the question can be answered.
      await page
        .locator('.van-dialog')
        .getByText('重新考试', { exact: true })
        .tap({ timeout: 5000 })
      await expect(page).toHaveURL(/answer-paper\/exam-course/)
    })
  },
)

test('the attempts stand there again after each that was looked at', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/activity/exam/list')
  await expect(page.getByText('合同法律风险测验')).toBeVisible()
  const { attempts } = demo.state.exam.standings.get('member-1 exam-status-6')!
  const [one] = attempts
  // Twenty copies with ids of their own make the list long, so that the rows used below lie far
  // down in it.
  for (let more = 0; more < 20; more++) attempts.push({ ...one!, id: `${one!.id}-more-${more}` })
  const sheet = page.locator('.records')
  const rowOf = page.locator('.exam-row', { hasText: '合同法律风险测验' })
  const ways = [
    ['/activity/exam/list', rowOf.getByRole('button', { name: '查看考试记录' })],
    ['/home/exam', rowOf.getByRole('button', { name: '查看考试记录' })],
    ['/activity/basic/exam/exam-status-6', button(page, '考试记录')],
    ['/activity/gensee/live-3', button(page, '考试记录')],
  ] as const
  for (const [path, attemptsOf] of ways)
    await test.step(path, async () => {
      await page.goto(`#${path}`)
      await attemptsOf.tap()
      const far = sheet.locator('.attempt').nth(8)
      // The same row twice and then its neighbour: the place must be kept after a repeated visit
      // and after a change of row. `toBeInViewport` doesn't scroll by itself, so it shows that the
      // list came back to where it was.
      for (const attempt of [far, far, sheet.locator('.attempt').nth(9)]) {
        await attempt.tap()
        await expect(page).toHaveURL(/answer-records/)
        await expect(sheet).toBeHidden()
        await page.goBack()
        await expect(attempt).toBeInViewport()
      }
      await far.tap()
      await expect(page).toHaveURL(/answer-records/)
      // This time the member goes on to the path by a new step instead of going back, and there
      // the sheet must be closed.
      await push(page, path)
      await expect(attemptsOf).toBeVisible()
      await expect(sheet).toBeHidden()
    })
})

test(
  'who asks for the attempts without a network is told so, and has them once it is back',
  { tag: '@goodLine' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto(examAt('exam-status-6'))
    await expect(button(page, '考试记录')).toBeVisible()
    // The line is cut only when the page has no request under way, so that it is the attempts that
    // fail to load and not the exam around them. Once the line is back, they have to appear
    // without another tap.
    await page.waitForLoadState('networkidle')
    await page.context().setOffline(true)
    await button(page, '考试记录').tap()
    await expect(page.locator('.records')).toContainText('暂无网络')
    await page.context().setOffline(false)
    await expect(page.locator('.attempt')).toBeVisible()
  },
)

test('an exam of a class begins on the word of its trainee, and asks for its codes', async ({
  page,
  demo,
}) => {
  const { plans, standings } = demo.state.exam
  const plan = plans.find(({ id }) => id === 'exam-train-2')!
  // There may be no standing before the first attempt, hence the empty list. Filling in the code
  // doesn't begin one yet; that happens with Enter.
  const attempts = () => standings.get('member-1 exam-train-2')?.attempts ?? []
  const dialog = page.locator('.van-dialog')
  const begin = async () => {
    await page.getByText('随堂测验：金字塔原理').first().tap()
    await dialog.getByText('开始考试', { exact: true }).tap()
  }
  plan.accessSecret = '135790'
  await signIn(page, demo)
  await page.goto('#/classdetails/class-2')
  await page.getByText('随堂测验：金字塔原理').first().tap()
  await dialog.getByText('以后再来').tap()
  await expect(page).toHaveURL(/classdetails/)
  expect(attempts()).toHaveLength(0)

  await begin()
  const code = page.getByPlaceholder('请输入6位数考试密码')
  await code.fill('135790')
  expect(attempts()).toHaveLength(0)
  await code.press('Enter')
  await expect(page).toHaveURL(/answer-paper\/exam-train-2/)
  await expect.poll(() => attempts().length).toBe(1)
})

test('an exam opens before the eyes of all who wait for it, also on a busy server', async ({
  page,
  demo,
}) => {
  const exam = demo.state.exam.plans.find(({ id }) => id === 'exam-4')!
  await signIn(page, demo)
  Object.assign(exam, { startTime: Date.now() + 10_000, accessSecret: '135790' })
  await page.goto(examAt('exam-4'))
  await expect(page.getByText(exam.name)).toBeVisible()
  demo.state.control.disturbances = [
    { path: 'user-record/exam-4', delay: 60_000 },
    { path: 'front/check-code', status: 503, times: 2 },
    { path: 'exam-paper', status: 503, times: 2 },
  ]
  // The button has 15 seconds to appear while the answer of `user-record` takes 60, so the client
  // must not wait for that answer. The code check and the paper each fail twice with 503 and have
  // to be asked for again, which must still leave a single attempt.
  await expect(page.getByRole('button', { name: '开始考试' })).toBeVisible({ timeout: 15_000 })
  await toPaper(page)
  const code = page.getByPlaceholder('请输入6位数考试密码')
  await code.fill('135790')
  await code.press('Enter')
  await expect(page).toHaveURL(/answer-paper/, { timeout: 15_000 })
  await expect(page.locator('article').first()).toBeVisible({ timeout: 15_000 })
  expect(demo.state.exam.standings.get('member-1 exam-4')!.attempts).toHaveLength(1)
})
