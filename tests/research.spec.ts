/*
 * Takes questionnaires from the list to the stored record and checks both ends: what the page
 * shows and what demo.state holds afterwards. Trouble is arranged before the tap that is to meet
 * it, through the demo's control state, its clock or a route. Answers are given through question
 * and answer, which find a block by its words and tap options inside it. The steps of a test build
 * on what the demo and the browser have kept so far, so they cannot change places.
 */
import type { Page } from '@playwright/test'
import { questionnaires } from '../demo/research/questionnaires'
import { expect, signIn, test } from './fixtures'
import { push } from './screens'
import { button } from './touch'

/**
 * Matches a part of the block's text, so the words must belong to one question only. The locator
 * is resolved anew at each use and so outlives a redrawing of the sheet.
 */
const question = (page: Page, words: string) =>
  page.locator('[id^="dbox-"]').filter({ hasText: words })

/** Taps the options of a question, or of its rows one after the other. */
async function answer(page: Page, words: string, ...options: string[]): Promise<void> {
  // The taps have to come one after the other. The same label may stand in several rows and last()
  // takes the lowest, so a repeated option reaches another row only once the page has moved on.
  for (const option of options) await question(page, words).getByText(option).last().tap()
}

test(
  'a questionnaire outlasts a killed app and a lost answer, and counts once',
  { tag: '@atOnce' },
  async ({ page, demo, context }) => {
    await signIn(page, demo)
    await page.goto('#/activity/research/list')
    await page.getByText('员工学习需求调研').tap()
    await button(page, '进入调研').tap()

    await test.step('what was answered is there again', async () => {
      await answer(page, '岗位类别', '研发与产品')
      await answer(page, '提升哪些能力', '外语', '项目管理')
      const remark = question(page, '提升哪些能力').getByPlaceholder('补充说明')
      // The field has to be tied to its question for a screen reader too, not only by its place on
      // the screen.
      await expect(remark).toHaveAccessibleDescription(/提升哪些能力/)
      await remark.fill('先从英语开始')
      // Closed without handing in. A new page of the same context shares localStorage and cookies
      // but starts with an empty sessionStorage, so the draft must have been kept somewhere more
      // lasting than the page.
      await page.close()
    })
    const next = await context.newPage()
    await signIn(next, demo)
    await next.goto('#/activity/research/detail/survey-1/0')
    await expect(next.getByPlaceholder('补充说明')).toHaveValue('先从英语开始')
    // The two ticks are 外语 and 项目管理. The answer to 岗位类别 is a radio and does not count here.
    await expect(next.getByRole('checkbox', { checked: true })).toHaveCount(2)
    // The sheet opens further down, not at its beginning, where the question is already answered.
    await expect(question(next, '岗位类别')).not.toBeInViewport()
    // No hand is so quick: what is tapped as a picture comes is what stood there before.
    const picture = question(next, '学习形式').locator('.shown-text img')
    await picture.scrollIntoViewIfNeeded()
    await expect(picture).toHaveJSProperty('complete', true)
    await next.waitForTimeout(400)

    await test.step('a missing row of the scale is named, opened and brought into sight', async () => {
      // Three taps for four rows: 学习时间安排 is left open on purpose.
      await answer(next, '学习资源', '非常满意', '比较满意', '比较满意')
      // On a low screen the open row is not in sight by chance; the page has to scroll to it.
      await next.setViewportSize({ width: 375, height: 440 })
      await button(next, '交卷').tap()
      await expect(next.getByText('您有未作答的必答题')).toBeVisible()
      await expect(question(next, '学习资源').getByText('学习时间安排')).toBeInViewport()
      await expect(question(next, '学习资源').getByText('很不满意')).toBeInViewport()
      await next.setViewportSize({ width: 375, height: 812 })
      await answer(next, '学习资源', '比较满意')
    })

    await test.step('a page of the Wi-Fi in the place of an answer is no success', async () => {
      // Both entries are for the same path, and each is good for one request. A portal's page in
      // the place of the reply has to end in a toast with the remark still in its field, and a
      // lost reply must not keep the sheet from ending in success.
      demo.state.control.disturbances = [
        { path: 'research-answer-record/submit', portal: true, times: 1 },
        { path: 'research-answer-record/submit', lose: true, times: 1 },
      ]
      await button(next, '交卷').tap()
      await expect(next.locator('.van-toast')).toBeVisible()
      await expect(next.locator('.van-toast')).toBeHidden()
      await expect(next.getByPlaceholder('补充说明')).toHaveValue('先从英语开始')
      await button(next, '交卷').tap()
      await expect(next.getByText('您的调研已成功提交')).toBeVisible()
    })
    // No blank sheet opens.
    await next.reload()
    await expect(button(next, '关闭')).toBeVisible()
    const stored = demo.state.research.records.filter(({ researchId }) => researchId === 'survey-1')
    expect(stored).toHaveLength(1)
    // The ticks are stored as one string, joined by a comma and not sorted. The remark lies beside
    // them, in the same answer.
    expect(stored[0]!.answers[1]).toMatchObject({ answer: '5,0', remark: '先从英语开始' })
    const sent = demo.state.requests.filter(({ path }) => path.endsWith('answer-record/submit'))
    // One submit is on the list although 交卷 was tapped again after the toast. The lost reply was
    // therefore not answered by sending the sheet a second time.
    expect(sent).toHaveLength(1)
  },
)

/**
 * Needs a signed-in page and leaves a complete sheet that is not handed in yet. This address shows
 * the start button first, while the one with "detail" goes straight to the questions. The loop
 * gives all four rows of the scale the same option.
 */
async function answerAll(page: Page): Promise<void> {
  await page.goto('#/activity/research/survey-1/0')
  await button(page, '进入调研').tap()
  await answer(page, '岗位类别', '研发与产品')
  await answer(page, '提升哪些能力', '外语', '项目管理')
  for (let row = 0; row < 4; row++) await answer(page, '学习资源', '比较满意')
}

test(
  'what is related to a questionnaire can be looked at one by one',
  { tag: '@goodLine' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await answerAll(page)
    await button(page, '交卷').tap()
    await button(page, '确认').tap()
    await page.goto('#/activity/research/survey-1/0')
    for (const name of ['学习平台使用反馈', '健康体检项目意见']) {
      await page.getByRole('dialog').getByText(name).tap()
      await expect(page.getByRole('heading', { name })).toBeVisible()
      // The dialog has to be open again after the step back, since the next name is tapped in it
      // without another way there.
      await page.goBack()
    }
    await page.getByRole('dialog').getByRole('button', { name: '关闭' }).tap()
    await expect(button(page, '查看详情')).toBeVisible()
  },
)

test('who has handed one in is not asked once more where answers are behind', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await answerAll(page)
  // Set after the sheet is filled and before it is handed in, so that the reads after the submit
  // may still tell of the time before it. The page has to rely on what it knows itself.
  Object.assign(demo.state.control, { lag: new Map(), lagLasts: 20_000 })
  await button(page, '交卷').tap()
  await expect(page.getByText('您的调研已成功提交')).toBeVisible()
  await button(page, '确认').tap()
  await page.goto('#/activity/research/list')
  await page.getByText('员工学习需求调研').tap()
  await expect(button(page, '查看详情')).toBeVisible()
  // A reload empties the page's memory, so the knowledge of the submit has to be kept outside it.
  await page.reload()
  await expect(button(page, '查看详情')).toBeVisible()
})

test(
  'what was corrected after a lost answer is no success where the first version counts',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    const advice = page.getByPlaceholder('请输入答案')
    await signIn(page, demo)
    await page.goto('#/activity/research/survey-8/0')
    await button(page, '进入调研').tap()
    await answer(page, '你满意吗', '一般')
    await advice.fill('初稿')
    // The reply to the submit is lost, and the question whether it arrived fails with a 500 as
    // well. The page can claim neither success nor failure and has to say so.
    demo.state.control.disturbances = [
      { path: 'research-answer-record/submit', lose: true, times: 1 },
      { path: 'research-record/get-by-research', status: 500, times: 1 },
    ]
    await button(page, '交卷').tap()
    await expect(page.getByText('暂时无法确认是否已成功')).toBeVisible()
    await advice.fill('更正')
    // The demo already holds 初稿 from the first try. The second one must not pass for a success, as
    // 更正 does not count.
    await button(page, '交卷').tap()
    await expect(page.getByText('问卷已提交，不能再修改')).toBeVisible()
    await button(page, '确认').tap()
    await expect(button(page, '关闭')).toBeVisible()
    // The sheet now shows what is stored, not what was typed last.
    await expect(question(page, '你的建议')).toContainText('初稿')
  },
)

test('impatient steps back ask once more, and lead to the screen before', async ({
  page,
  demo,
}) => {
  // Only visible dialogs count, so one that is closed but still in the document does not disturb
  // the count of 0 below.
  const dialog = page.locator('.van-dialog').filter({ visible: true })
  await signIn(page, demo)
  await page.goto('#/activity/research/list')
  await page.getByText('员工学习需求调研').tap()
  await button(page, '进入调研').tap()
  await answer(page, '岗位类别', '研发与产品')
  const address = page.url()
  await page.goBack()
  await expect(dialog).toBeVisible()
  // A step back while the dialog is open closes it and leaves the address as it was. The third
  // step therefore has to ask again, and only 确认 leads away.
  await page.goBack()
  await expect(dialog).toHaveCount(0)
  await expect(page).toHaveURL(address)
  await page.goBack()
  await dialog.getByRole('button', { name: '确认' }).tap()
  await expect(button(page, '进入调研')).toBeVisible()
})

test(
  'each lecturer gets the opinion that is meant for them',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    const list = /get-activity-section-business-list/
    const address = '#/activity/research/list?pushType=assess&classId=class-2'
    await page.route(list, async (route) => {
      const reply = await route.fetch()
      // Moves the activity into the future: it begins in one day (86,400,000 ms) and ends in two.
      // The other fields stay as the demo sent them.
      const rows = ((await reply.json()) as object[]).map((row) => {
        return { ...row, startTime: Date.now() + 86_400_000, endTime: Date.now() + 172_800_000 }
      })
      await route.fulfill({ response: reply, json: rows })
    })
    await page.goto(address)
    await page.getByText('结构化思维与表达').tap()
    await expect(page.getByText('现在不在活动的时间范围内哦')).toBeVisible()
    // Without this the list would go on showing an activity that has not begun, and the last look
    // at it could not find 已完成.
    await page.unroute(list)
    // Whichever list leads there, it is the same sheet.
    await page.goto('#/agency')
    await page.locator('.agency-card').first().tap()

    await answer(page, '掌握程度', '非常满意')
    await page.getByRole('tab', { name: '冯子涵' }).tap()
    // A change of lecturer must not carry over the marks given to the one before.
    await expect(page.getByRole('radio', { checked: true })).toHaveCount(0)
    await answer(page, '掌握程度', '很不满意')
    // These three rows belong to 冯子涵. Those of 吴雨桐, whose tab was open at first, stay empty;
    // together they count as one open question in the message below.
    for (let row = 0; row < 3; row++) await answer(page, '这位讲师的授课', '一般')

    await test.step('what is missing for another lecturer is counted and shown', async () => {
      await page.setViewportSize({ width: 375, height: 440 })
      await button(page, '交卷').tap()
      await expect(page.getByText('您还有1道题未答')).toBeVisible()
      await expect(page.getByRole('tab', { name: '吴雨桐' })).toHaveAttribute(
        'aria-selected',
        'true',
      )
      await expect(page.getByRole('tab', { name: '吴雨桐' })).toBeInViewport({ ratio: 1 })
      const names = (await page.getByRole('tablist').boundingBox())!
      const row = (await page.locator('.matrix-row').first().boundingBox())!
      // The names must not cover the first row, so its upper edge has to lie below their lower
      // one.
      expect(row.y).toBeGreaterThan(names.y + names.height)
      await page.setViewportSize({ width: 375, height: 812 })
      for (let row = 0; row < 3; row++) await answer(page, '这位讲师的授课', '比较满意')
    })
    await button(page, '交卷').tap()
    await expect(page.getByText('您的评估已成功提交')).toBeVisible()
    await button(page, '确认').tap()
    await page.goto(address)
    await expect(page.getByText('已完成')).toBeVisible()
    const given = demo.state.research.records
      .filter(({ businessId, status }) => businessId === 'class-activity-1' && status === 1)
      .map(({ lecturerId, answers }) => [lecturerId, answers[0]!.answer, answers[1]!.subs.join('')])
    // Options are stored by their place, counted from 0. 吴雨桐 got 非常满意 (0) and three times 比较满意
    // (111), 冯子涵 很不满意 (4) and three times 一般 (222). Mixed-up sheets would swap these values.
    expect(given).toEqual([
      ['lecturer-1', '0', '111'],
      ['lecturer-2', '4', '222'],
    ])
  },
)

test('of many lecturers, the next one is in sight each time', async ({ page, demo }) => {
  const names = ['周明远', '何思齐', '马晓岚', '罗一鸣', '高子墨', '林雅文', '郑云帆', '谢安然']
  await page.route(/find-lectures-by-activity-id/, (route) =>
    route.fulfill({ json: names.map((lecturerName, id) => ({ id: `many-${id}`, lecturerName })) }),
  )
  await signIn(page, demo)
  await page.goto('#/agency')
  await page.locator('.agency-card').first().tap()
  for (const name of names) {
    const tab = page.getByRole('tab', { name })
    // Checked before the tap, because tap would scroll the name into sight by itself. It has to be
    // there already, through the tap on the one before.
    await expect(tab).toBeInViewport({ ratio: 1 })
    await tab.tap()
  }
})

// Opened a second time, its address begins nothing.
test(
  'a questionnaire that was answered elsewhere, or is over, says so',
  { tag: ['@straightIn', '@atOnce'] },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/activity/research/detail/survey-8/0')
    await answer(page, '你满意吗', '一般')
    await question(page, '你的建议').getByPlaceholder('请输入答案').fill('多一些练习')

    await test.step('time is over: what was written stays', async () => {
      // Puts the demo's clock 40 days ahead, given in seconds. The open page is not told and
      // learns of it only from the reply to its submit.
      await fetch(`${demo.url}/demo/control`, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify({ advance: 40 * 24 * 3600 }),
      })
      await button(page, '交卷').tap()
      await expect(page.getByText('该内容已关闭')).toBeVisible()
      await expect(page.getByPlaceholder('请输入答案')).toHaveValue('多一些练习')
      await page.reload()
      await expect(page.getByText('该调研已结束，无法参与')).toBeVisible()
      await button(page, '确认').tap()
      // What was written has to outlast both the refusal and the reload.
      await expect(page.getByPlaceholder('请输入答案')).toHaveValue('多一些练习')
    })

    await test.step('handed in on another device: its answers are shown', async () => {
      const record = demo.state.research.records.find(
        ({ researchId }) => researchId === 'survey-8',
      )!
      // The other device chose option 0, while this page has 一般. The first radio being checked
      // therefore proves that the stored answer has replaced the page's own.
      const others = [{ questionId: 'survey-8-1', answer: '0', remark: '', subs: [] }]
      Object.assign(record, { status: 1, answers: others })
      await button(page, '交卷').tap()
      await expect(page.getByText('您已提交过该问卷')).toBeVisible()
      await expect(button(page, '关闭')).toBeVisible()
      await expect(page.getByRole('radio', { checked: true })).toHaveCount(1)
      await expect(page.getByRole('radio').first()).toBeChecked()
    })

    await test.step('one that is gone offers no other try', async () => {
      await page.goto('#/activity/research/detail/survey-gone/0')
      await expect(page.getByText('内容已下架或不存在')).toBeVisible()
      // The same place by the other way in: routerPath holds /activity/research/survey-gone/0 in
      // encoded form.
      await page.goto('?routerPath=%2Factivity%2Fresearch%2Fsurvey-gone%2F0')
      await expect(page.getByText('内容已下架或不存在')).toBeVisible()
    })
  },
)

test('a questionnaire opens before the eyes of whoever waits for it', async ({ page, demo }) => {
  // This is the demo's own object, not a copy, so the new startTime below reaches the replies of
  // the server. It has to be set before the questionnaire is opened.
  const survey = questionnaires.find(({ id }) => id === 'survey-2')!
  await signIn(page, demo)
  await page.goto('#/activity/research/list')
  survey.startTime = Date.now() + 10_000
  await push(page, '/activity/research/survey-2/0')
  await expect(button(page, '未开始')).toBeVisible({ timeout: 8000 })
  // Nothing is tapped or reloaded between the two checks: the button has to change by itself once
  // the ten seconds are over.
  await expect(button(page, '进入调研')).toBeVisible({ timeout: 30_000 })
})
