/*
 * Checks that the client remembers what the member has just done while the server's answers are
 * still out of date. Each test does a thing once, then reloads or opens the page again and expects
 * the deed to be known. Some tests also read demo.state directly, to see that the deed was stored
 * once and with the right content.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, test } from './fixtures'
import { enterPaper, examAt, option } from './paper'
import { installShell } from './shell'
import { button } from './touch'

/* The server answers members from the state of twenty seconds ago: nobody does again what is done. */

test.beforeEach(async ({ page, demo }) => {
  // A fresh map for each test, set before signing in so that the first answers already lag.
  // Setting lag to undefined, as one test does later, ends the delay.
  demo.state.control.lag = new Map()
  demo.state.control.lagLasts = 20_000
  await signIn(page, demo)
})

const tap = (page: Page, name: string) => button(page, name).tap()
/**
 * Changes only the hash, so the client keeps running with what it holds in memory. A reload leaves
 * it only what was stored, which is why several tests check both ways.
 */
const open = (page: Page, hash: string) => page.evaluate((next) => (location.hash = next), hash)

test('an exam that was handed in is not gone on with', async ({ page, demo }) => {
  await enterPaper(page)
  await option(page, 1, 'A').tap()
  await tap(page, '交卷')
  await tap(page, '确认')
  await expect(page).toHaveURL(/score-detail/)
  await open(page, examAt('exam-4'))
  await expect(page.getByText('系统正在处理您的考卷')).toBeVisible()
  await page.reload()
  await expect(page.getByText('系统正在处理您的考卷')).toBeVisible()
  await expect(page.getByText('继续考试')).toHaveCount(0)
  expect(demo.state.exam.standings.get('member-1 exam-4')?.attempts).toHaveLength(1)
})

test('a retake waits for its own result, and is not gone on with either', async ({
  page,
  demo,
}) => {
  await enterPaper(page, 'exam-status-6')
  await option(page, 1, 'A').tap()
  // Ten minutes later each answer knows that it runs, and the device no longer keeps that it was begun here.
  demo.state.control.lag = new Map()
  // Removed while the paper is open and before it is handed in. The record of having begun is then
  // gone, and the result page must still wait for this attempt.
  await page.evaluate(() => localStorage.removeItem('own-deeds'))
  await tap(page, '交卷')
  await tap(page, '确认')
  await expect(page).toHaveURL(/score-detail/)
  await expect(page.getByText('系统正在处理您的考卷')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/basic/)
  await expect(page.getByText('系统正在处理您的考卷')).toBeVisible()
  await expect(page.getByText('继续考试')).toHaveCount(0)
})

test('a retake that is left in its first seconds is handed in after its end', async ({
  page,
  demo,
}) => {
  await page.clock.install()
  await enterPaper(page, 'exam-status-6')
  const saved = () => page.waitForResponse('**/submitPaper')
  // Waiting for the response starts before the tap; the other way round, a quick answer could be
  // missed. Leaving the paper saves once more, on confirming.
  await Promise.all([saved(), option(page, 1, 'A').tap()])
  await page.goBack()
  await Promise.all([saved(), tap(page, '确认')])
  await open(page, '#/home/profile')
  await expect(page.getByText('我的参与')).toBeVisible()
  // A page without the client.
  await page.goto('/app/wechat/static/subject/icon-award1.png')
  demo.state.control.lag = undefined
  // Server and browser both move on by 3,600,000 milliseconds, one hour, so that they agree that
  // the exam is over. The client is not loaded meanwhile and has to hand in the paper when it
  // starts again.
  demo.state.control.ahead += 3_600_000
  await page.clock.fastForward(3_600_000)
  await page.goto('#/home')
  // The retake is the second attempt, hence index 1. Option A of the first question is stored as
  // '0', so the answer tapped before leaving must be the one handed in.
  const retake = demo.state.exam.standings.get('member-1 exam-status-6')!.attempts[1]!
  await expect.poll(() => retake.submitTime, { timeout: 30_000 }).toBeTruthy()
  expect(retake.answers).toMatchObject({ 'product-1': { answer: '0' } })
})

test('who has enrolled or signed up is not asked once more', async ({ page }) => {
  await page.goto('#/class/signup/class-3')
  await tap(page, '立即报名')
  await page.getByRole('textbox', { name: '输入报名理由' }).fill('想带好新班组')
  await tap(page, '提交申请')
  await expect(page.getByText('您已报名，正在审核中')).toBeVisible()
  await page.reload()
  await expect(page.getByText('您已报名，正在审核中')).toBeVisible()

  await open(page, '#/activity/basic/exam/exam-status-1')
  await tap(page, '我要报名')
  await expect(button(page, '取消报名')).toBeVisible()
  await page.reload()
  await expect(button(page, '取消报名')).toBeVisible()

  await open(page, '#/match/detail/match-2')
  await tap(page, '我要报名')
  await expect(button(page, '取消报名')).toBeVisible()
  await page.reload()
  await expect(button(page, '取消报名')).toBeVisible()
})

test('who has scanned a sign-in or the report-in of a class is not asked to scan it again', async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'android' })
  // The scanner's reply is prepared before the tap that asks for it. Its success value is a string
  // of JSON whose text is the scanned address, such as one with businessType=9 for the report-in.
  // The row is returned for checking the outcome.
  const scan = async (what: string, label: string) => {
    const text = `${demo.url}/?${what}&businessId=class-2&timeStamp=${Date.now()}`
    await shell.answer({ scanner: { success: JSON.stringify({ code: '1', text }) } })
    const row = page.locator('.attendance-row', { hasText: label })
    await row.getByRole('button').first().tap()
    return row
  }
  await page.goto('#/class/sign/class-2')
  const report = await scan('businessType=9', '报到时间')
  await expect(report).toContainText('报到成功')
  const sign = await scan('businessType=8&signId=sign-1', '结构化思维与表达')
  await expect(page.getByText('签到结果')).toBeVisible()
  await page.goBack()
  await expect(sign).toContainText('签到成功')
  // The second scan must not push out the memory of the first: both rows keep their success side
  // by side.
  await expect(report).toContainText('报到成功')

  await open(page, '#/classdetails/class-2')
  await expect(sign).toContainText('签到成功')
})

test('the next change begins with the last one', async ({ page, demo }) => {
  const text = page.getByRole('textbox', { name: '请输入作业内容' })
  const change = async (words: string) => {
    await text.fill(words)
    await tap(page, '提交')
    // The edit button appears once the work is submitted, so the next step cannot begin before the
    // change is through.
    await expect(button(page, '编辑')).toBeVisible()
  }
  await page.goto('#/workDetails/null/task-1')
  await tap(page, '提交作业')
  await page.getByPlaceholder('请输入作业标题').fill('九十天计划')
  await change('先听。')
  await tap(page, '编辑')
  await expect(text).toHaveText('先听。')
  await change('先听，再改。')
  await page.reload()
  await tap(page, '编辑')
  await expect(text).toHaveText('先听，再改。')
  const own = demo.state.homework.works.filter(({ memberId }) => memberId === 'member-1')
  // One submission and one later change must leave a single work for the task, because changing
  // replaces the text instead of adding a second work.
  expect(own.filter(({ taskId }) => taskId === 'task-1')).toHaveLength(1)
})
