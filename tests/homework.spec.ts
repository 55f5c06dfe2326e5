/*
 * Browser tests of homework: writing it, handing it in, attaching pictures and having it reviewed,
 * while connections, sessions or other devices get in the way. A test sets up the trouble in
 * `demo.state`, acts on the form, and then compares the page with the works stored in the demo.
 * Both sides are checked because they can differ: a work may be stored while the page has to
 * report a failure. Disturbances without `times` and the shifted clock stay in force until they
 * are replaced, so the order of these assignments and the taps matters.
 */
import type { Page } from '@playwright/test'
import type { Demo } from '../demo/server'
import { expect, otherPhone, signIn, signInByHand, test } from './fixtures'
import { installShell } from './shell'
import { tapUntil } from './touch'

const title = (page: Page) => page.getByPlaceholder('请输入作业标题')
const text = (page: Page) => page.getByRole('textbox', { name: '请输入作业内容' })
/**
 * Without `exact` the name would also match the button `提交作业`, which opens the form.
 */
const submit = (page: Page) => page.getByRole('button', { name: '提交', exact: true })
const said = (page: Page, words: string) => expect(page.getByText(words)).toBeVisible()

/**
 * The store is read anew on each call, so the function can be used in a poll. It looks at the
 * works of `member-1` only, whoever is signed in.
 */
const worksOf = ({ state }: Demo, taskId: string) =>
  state.homework.works.filter((one) => one.taskId === taskId && one.memberId === 'member-1')

async function write(page: Page, ...[heading, words]: [string, string]) {
  await title(page).fill(heading)
  await text(page).fill(words)
}

/**
 * Ends the sessions that exist at this moment, whoever they belong to; one from a later sign-in is
 * not touched. The tests follow it with a step that needs the back end, and that leads to the
 * login.
 */
function kick(demo: Demo) {
  for (const session of demo.state.account.sessions.values()) session.endedBy = 90901
}

/**
 * To be called once an ended session has led to the login: a message has to be confirmed before
 * the form can be filled in.
 */
async function comeBack(page: Page, username: string) {
  await page.getByRole('button', { name: '确认' }).click()
  await signInByHand(page, username)
}

// Whether a lost answer has arrived shows at once.
test(
  'homework survives a lost answer, a killed app and the end of the session',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    // The word null stands where the route of a reviewer carries the id of a work.
    await page.goto('#/workDetails/null/task-1?memberId=')
    await page.getByRole('button', { name: '提交作业' }).click()

    await test.step('no network: the text stays', async () => {
      await write(page, '九十天计划', '第一个月先听，第二个月再改。')
      // No `times` here, so sending keeps failing until the next step empties the array.
      demo.state.control.disturbances = [{ path: 'study-task/submit', drop: true }]
      await submit(page).click()
      await said(page, '尚未成功，请再点一次')
      await expect(text(page)).toHaveText('第一个月先听，第二个月再改。')
    })

    await test.step('killed, and the session ends while the work is sent', async () => {
      demo.state.control.disturbances = []
      // The reload stands for the killed app: only what was kept outside the page's memory can
      // come back.
      await page.reload()
      await said(page, '已恢复上次未提交的内容')
      // The session ends after the form has loaded, so it is the sending that runs into it.
      // Nothing may be stored by that, and the text must wait for its owner.
      kick(demo)
      await submit(page).click()
      await expect(page).toHaveURL(/#\/login/)
      expect(worksOf(demo, 'task-1')).toHaveLength(0)
    })

    await test.step('another member on the phone finds nothing of it', async () => {
      await comeBack(page, 'emma')
      await page.goto('#/workEdit/task-1')
      await expect(title(page)).toHaveValue('')
      kick(demo)
      // Another task is opened on purpose. The same address again would change nothing and ask for
      // nothing, so the ended session would go unnoticed.
      await page.goto('#/workEdit/task-2')
      await expect(page).toHaveURL(/#\/login/)
    })

    await test.step('the answer gets lost: one work is stored, and changed where it waits', async () => {
      await comeBack(page, 'learner')
      await page.goto('#/workDetails/null/task-1')
      await page.getByRole('button', { name: '提交作业' }).click()
      await expect(title(page)).toHaveValue('九十天计划')
      // Unlike `drop` above, the work is stored here and only the answer goes missing. One tap
      // must still end in success, with one work and not two.
      demo.state.control.disturbances = [{ path: 'study-task/submit', lose: true, times: 1 }]
      await submit(page).click()
      await said(page, '提交成功')
      await said(page, '待评审')
      await page.getByRole('button', { name: '编辑' }).click()
      await expect(text(page)).toHaveText('第一个月先听，第二个月再改。')
      // The text now comes from the stored work; the notice would mean that the draft had outlived
      // its success.
      await expect(page.getByText('已恢复上次未提交的内容')).toHaveCount(0)
      expect(worksOf(demo, 'task-1')).toHaveLength(1)
    })
  },
)

test("what was refused, sent again and changed is nobody else's", async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/workEdit/task-1')
  await write(page, '九十天计划', '第一稿')
  demo.state.control.disturbances = [{ path: 'study-task/submit', status: 400, times: 1 }]
  await submit(page).tap()
  // The refusal must be used up before the array is replaced, or the first request could meet the
  // next disturbance instead.
  await expect.poll(() => demo.state.control.disturbances[0]!.times).toBe(0)
  // It arrives, but for now nobody can tell.
  demo.state.control.disturbances = [{ path: 'study-task/submit', givenUp: true, hold: 7000 }]
  await expect(submit(page)).toBeEnabled()
  await submit(page).tap()
  await said(page, '尚未成功，请再点一次')
  // The page has just reported a failure, yet the work is there. The app cannot know this when the
  // text is changed next.
  await expect.poll(() => worksOf(demo, 'task-1')).toHaveLength(1)
  demo.state.control.disturbances = []
  await text(page).fill('第二稿')
  await submit(page).tap()
  // The stored first version is the member's own, so the second must replace it without a question
  // about a rival version.
  await expect.poll(() => worksOf(demo, 'task-1')[0]!.content).toContain('第二稿')
})

test('a Word file can be read in WeChat, too', async ({ page, demo }) => {
  await installShell(page, { platform: 'wechat' })
  await signIn(page, demo)
  await page.goto('#/workDetails/null/task-1')
  const file = page.getByText('作业模板.docx')
  // Nothing more is needed before the file can be tapped than its name and the end of the loader.
  await expect(file).toBeVisible()
  // A tap that meets the loader is tried again at another height, which turns the page.
  await expect(page.locator('.app-loader')).toHaveCount(0)
  await file.click()
  await expect(page.getByRole('dialog').locator('canvas')).toBeVisible()
})

test('a review while the work is being changed: the text stays, the score counts', async ({
  page,
  demo,
  browser,
}) => {
  await signIn(page, demo)
  await page.goto('#/workDetails/null/task-pending')
  await page.getByRole('button', { name: '编辑' }).click()
  await title(page).fill('改过的标题')

  // The reviewer has a phone of their own on the same demo, so the member's half-changed form
  // stays open meanwhile.
  const reviewer = await otherPhone(browser, demo, 'emma')
  await reviewer.goto('#/agency')
  await reviewer.getByRole('tab', { name: '作业批阅' }).click()
  await reviewer.getByText('一次成功的客户拜访').click()
  await reviewer.getByRole('button', { name: '作业批阅' }).click()
  // 8.55 has two decimals and is refused; 8.5 has one and passes.
  await reviewer.getByPlaceholder('未评分').fill('8.55')
  await submit(reviewer).click()
  await said(reviewer, '请输入正确的分数,有且只有一位小数')
  await reviewer.getByPlaceholder('未评分').fill('8.5')
  await submit(reviewer).click()
  await said(reviewer, '提交成功')
  await reviewer.goBack()
  await expect(reviewer.getByRole('button', { name: '一次成功的客户拜访' })).toContainText('8.5 分')
  await reviewer.close()

  await tapUntil(submit(page), page.getByText('该作业已批阅，不能修改'))
  await expect(title(page)).toHaveValue('改过的标题')
  await page.goBack()
  await said(page, '得分：8.5')
  // The store keeps the score in tenths, 8.5 as 85. The title is still the old one, as the change
  // came after the review.
  expect(worksOf(demo, 'task-pending')).toMatchObject([{ title: '一次成功的客户拜访', score: 85 }])
})

test('time runs out over the form: nothing is sent, the text stays', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/workEdit/task-1')
  await write(page, '晚了一步', '还差一句话。')
  // Thirty days in milliseconds, 2,592,000,000. The clock moves only after the form has been
  // opened and filled, so the deadline passes over an open form.
  demo.state.control.ahead = 30 * 24 * 3_600_000
  await submit(page).click()
  await said(page, '已超过作业提交的时间')
  await expect(text(page)).toHaveText('还差一句话。')
  expect(worksOf(demo, 'task-1')).toHaveLength(0)

  const begin = () => page.getByRole('button', { name: '提交作业' }).tap()
  // Back to the present, so that the two tasks below are refused for their own dates and not for
  // the shifted clock.
  demo.state.control.ahead = 0
  for (const [task, why] of [
    ['task-soon', '尚未到提交作业的时间'],
    ['task-over', '已超过作业提交的时间'],
  ]) {
    await page.goto(`#/workDetails/null/${task}`)
    await begin()
    await said(page, why!)
    await expect(page).toHaveURL(/workDetails/)
  }
  // What was written in time can still be read.
  demo.state.control.ahead = 30 * 24 * 3_600_000
  // Late again, but this task has a draft, so the form opens where `task-over` was turned away.
  await page.goto('#/workDetails/null/task-1')
  await begin()
  await expect(text(page)).toHaveText('还差一句话。')
})

test(
  'a review waits where the work has changed since it was read',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo, 'emma')
    // This is the stored object itself: changing it below changes the work behind the reviewer's
    // back, and its status can be read without another lookup.
    const work = demo.state.homework.works.find(({ taskId }) => taskId === 'task-pending')!
    await page.goto(`#/workDetails/${work.id}/task-pending?memberId=member-1&review=study`)
    const review = page.getByRole('button', { name: '作业批阅' })
    const comment = page.getByPlaceholder('请对本次作业做出评价')
    const handedIn = page.getByText('作业名称')
    await expect(handedIn).toBeInViewport()
    await expect(page.locator('.app-loader')).toHaveCount(0)
    await page.getByRole('button', { name: '下拉，查看作业要求' }).tap()
    const task = page.getByText('作业说明')
    await expect(task).toBeInViewport({ ratio: 1 })
    // While the page still turns, a tap may be none.
    await tapUntil(review, comment)
    await page.goBack()
    // Back from the review form, the page must show the half it was left on, here the task and not
    // the work.
    await expect(task).toBeInViewport({ ratio: 1 })
    await expect(page.locator('.app-loader')).toHaveCount(0)
    await page.getByRole('button', { name: '继续拖动，查看我的作业情况' }).tap()
    await tapUntil(review, comment)
    await comment.fill('很好')
    // Sixty paragraphs push the last one off the screen. It serves as a mark: the reviewer has to
    // scroll to it, and must find it in view again after the review.
    work.content = `${'<p>先听，再改。</p>'.repeat(60)}<p>略</p>`
    await submit(page).tap()
    await said(page, '作业已有修改，请返回重新阅读后再批阅')
    // The refused review has left the status as it was. It turns to 1 only with the review that is
    // accepted below.
    expect(work.finishStatus).toBe(3)
    await page.goBack()
    const end = page.getByText('略', { exact: true })
    await end.scrollIntoViewIfNeeded()
    await review.tap()
    // The comment has outlived the refusal and the way back, so only the reading has to be
    // repeated.
    await expect(comment).toHaveValue('很好')
    await submit(page).tap()
    await said(page, '提交成功')
    await expect(end).toBeInViewport()
    expect(work).toMatchObject({ finishStatus: 1, comments: '很好' })
  },
)

// WeChat takes no files.
test(
  'each attached picture arrives by itself: one refused, one cut off, and a tap beside the sheet',
  { tag: '@outsideWeChat' },
  async ({ page, demo }) => {
    const attach = async (...files: string[]) => {
      await page.getByRole('button', { name: '添加附件' }).click()
      const chooser = page.waitForEvent('filechooser')
      await page.getByRole('button', { name: '手机相册选择' }).click()
      await (await chooser).setFiles(files)
    }
    await signIn(page, demo)
    await page.goto('#/workEdit/task-1')
    await write(page, '现场照片', '见附件。')
    // The two entries with `times` serve for one upload each. The last has none and stays in
    // force, so it slows the retry as well.
    demo.state.control.disturbances = [
      { path: 'file/upload', status: 400, errorCode: 99, times: 1 },
      { path: 'file/upload', lose: true, times: 1 },
      { path: 'file/upload', delay: 700 },
    ]
    await attach('demo/media/square.jpg', 'demo/media/photo.jpg', 'demo/media/square.jpg')
    const pictures = page.getByRole('group')
    await expect(pictures).toHaveCount(3)
    // Pictures that failed take up a place, too: with three in the list, a fourth is refused.
    await page.getByRole('button', { name: '添加附件' }).click()
    await said(page, '最多只能上传三个附件')
    // Both failures are reported, but only the upload that was cut off can be tried again. The
    // refused picture can only be removed.
    await expect(page.getByRole('alert')).toHaveCount(2)
    await expect(page.getByRole('button', { name: '重试' })).toHaveCount(1)
    await submit(page).click()
    await said(page, '还有图片未上传完成')

    await pictures.first().getByRole('button', { name: '移除' }).click()
    await page.getByRole('button', { name: '重试' }).click()
    await page.getByRole('button', { name: '添加附件' }).click()
    await said(page, '手机相册选择')
    // The point lies above the sheet. The sheet must close by this, or it would cover the button
    // for handing in.
    await page.mouse.click(180, 100)
    await expect(page.getByText('手机相册选择')).toBeHidden()
    // Here the role marks pictures that are not finished. None left means that the remaining two
    // have arrived, and two ids are indeed handed in below.
    await expect(pictures).toHaveCount(0)
    await submit(page).click()
    await said(page, '提交成功')
    const [work] = worksOf(demo, 'task-1')
    expect(work!.attachmentId!.split(',')).toHaveLength(2)
  },
)

test(
  'two devices and two tabs: nothing replaces what the other has written, and it can be read offline',
  { tag: '@atOnce' },
  async ({ page, demo, browser }) => {
    const taskId = 'task-pending'
    await signIn(page, demo)
    await page.goto(`#/workEdit/${taskId}`)
    await title(page).fill('手机上的标题')

    await test.step('a second tab changes the text alone', async () => {
      // A tab of the same context shares the browser's storage with the first one; `otherPhone`
      // further down does not.
      const tab = await page.context().newPage()
      await tab.goto(`#/workEdit/${taskId}`)
      await expect(title(tab)).toHaveValue('手机上的标题')
      await text(tab).fill('另一个标签页里的正文')
      // The draft needs a moment to be written before the tab is closed.
      await tab.waitForTimeout(300)
      await tab.close()
      // This tab has never been given the other tab's text. If it stored the whole form and not
      // just the changed title, that text would be lost.
      await title(page).fill('手机上的新标题')
      await page.reload()
      await expect(title(page)).toHaveValue('手机上的新标题')
      await expect(text(page)).toHaveText('另一个标签页里的正文')
    })

    await test.step('meanwhile a desktop hands in: the member is asked, and both texts stay', async () => {
      const desktop = await otherPhone(browser, demo)
      await desktop.goto(`#/workEdit/${taskId}`)
      await write(desktop, '桌面上的标题', '桌面上的正文')
      await submit(desktop).click()
      await said(desktop, '提交成功')
      await desktop.close()
      // The work has changed in the back end since this form was opened. Sending must therefore
      // stop at a question and leave the desktop's version stored.
      await submit(page).click()
      const choice = page.locator('.rival-note')
      await expect(choice).toContainText('桌面上的正文')
      await expect(text(page)).toHaveText('另一个标签页里的正文')
      expect(worksOf(demo, taskId)).toMatchObject([{ title: '桌面上的标题' }])
    })

    await test.step('without the back end the text is there, and waits', async () => {
      demo.state.control.disturbances = [{ path: 'study-task/*', status: 503 }]
      // Every request for tasks fails now, so title and text can come from the device alone.
      await page.reload()
      await expect(title(page)).toHaveValue('手机上的新标题')
      demo.state.control.disturbances = []
      // The question is still open after the reload, so this tap only brings it up again. Not
      // until the member has chosen the local version does the second tap replace the stored one.
      await submit(page).click()
      await page.getByRole('button', { name: '保留本机内容' }).click()
      await submit(page).click()
      await said(page, '提交成功')
      expect(worksOf(demo, taskId)).toMatchObject([{ title: '手机上的新标题' }])
    })
  },
)
