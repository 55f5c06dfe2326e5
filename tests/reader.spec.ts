/*
 * Walks through the app by role and name alone, as a screen reader presents it. `screenReader` is
 * set up before a page is opened; after that the tests alternate between acting, with `touch` and
 * `write`, and asking where the reader has come to, with `isAt`, or what it was told, with
 * `hears`. Such a check between two steps also makes the next step wait for its screen. Now and
 * then the page or the demo's state is read directly, where the spoken side can't show the effect.
 */
import { expect, signIn, test } from './fixtures'
import { screenReader } from './screenReader'

/**
 * Derived from the function, so it follows when the reader gains or loses a method.
 */
type Reader = Awaited<ReturnType<typeof screenReader>>

/** What members do who see nothing. */

test('past the guide, and in', { tag: ['@outsideWeChat', '@goodLine'] }, async ({ page }) => {
  const reader = await screenReader(page)
  await page.goto('')
  await reader.touch('button', '跳过')
  await reader.isAt('heading', '首页')
  await reader.touch('link', '我的')
  // A pattern is used where more may follow the name. On the form below, the plain text 登录 is the
  // full name of the button.
  await reader.touch('button', /^登录/)
  await reader.isAt('heading', '青澜集团')
  await reader.write('账号/邮箱', 'learner')
  await reader.write('密码', 'Learner-2026')
  await reader.touch('button', '登录')
  await reader.hears('登录成功')
  await reader.isAt('heading', '首页')
})

test('a course is found, and its document read', { tag: '@goodLine' }, async ({ page, demo }) => {
  const reader = await screenReader(page)
  await signIn(page, demo)
  await page.goto('')
  await reader.touch('link', '课程')
  await reader.find('heading', '课程')
  await reader.touch('button', '搜索')
  await reader.isAt('searchbox', '请输入你要搜索的内容')
  // Typed without touching the field: it works because opening the search has already put the
  // reader there.
  await page.keyboard.type('新员工')
  await reader.touch('button', '搜索')
  await reader.isAt('button', '课程')
  await reader.touch('button', /^新员工入职第一课/)
  await reader.isAt('heading', '课程详情')
  await reader.touch('button', '继续学习 新员工手册')
  await reader.isAt('group', '新员工手册')
  await reader.find('StaticText', /欢迎加入青澜集团/)
  await reader.touch('button', /知道了$/)
  await reader.touch('button', '下一页')
  await reader.hears('2 /5')
  // The width of the layout stands for the zoom, which has no text to listen for. It is read
  // before the touch and has to grow after it.
  const width = () => page.locator('#canvas-wp').evaluate((one) => one.clientWidth)
  const before = await width()
  await reader.touch('button', '放大')
  await expect.poll(width).toBeGreaterThan(before)
  await reader.touch('button', '返回上一级')
  // Back in the results, the reader has to stand on the row that was opened, not at the top of the
  // list.
  await reader.isAt('button', /^新员工入职第一课/)
})

test(
  'a video plays, and stops where its bar has gone',
  { tag: '@goodLine' },
  async ({ page, demo }) => {
    const reader = await screenReader(page)
    await signIn(page, demo)
    await page.goto('#/home/course')
    await reader.touch('button', /^项目管理实战/)
    await reader.isAt('heading', '课程详情')
    await reader.touch('button', /^继续学习.+/)
    const isPaused = () => page.locator('video').evaluate((one: HTMLVideoElement) => one.paused)
    await expect.poll(isPaused).toBe(false)
    // Waits until the bar has faded out. The button in it has to stay within the reader's reach
    // all the same.
    await expect(page.locator('.media-bar')).toHaveCSS('opacity', '0')
    await reader.touch('button', '暂停')
    await expect.poll(isPaused).toBe(true)
  },
)

/** Whatever kind of question stands there. */
async function answer(reader: Reader): Promise<void> {
  // Roles that a question doesn't have give an empty list and are passed over. Otherwise the first
  // radio, up to two boxes and each text field are answered, whether right or wrong.
  const [radio] = await reader.names('radio')
  if (radio) await reader.touch('radio', radio)
  for (const box of (await reader.names('checkbox')).slice(0, 2))
    await reader.touch('checkbox', box)
  for (const field of await reader.names('textbox')) await reader.write(field, 'ABCDE')
}

test('each kind of question is answered, and the exam handed in', async ({ page, demo }) => {
  const reader = await screenReader(page)
  await signIn(page, demo)
  await page.goto('#/activity/basic/exam/exam-a')
  await reader.touch('button', '开始考试')
  // The button that opens the dialog and the one inside it have the same name. Being in the dialog
  // first makes sure that the second touch means the inner one.
  await reader.isAt('dialog', /考试时长为6分钟/)
  await reader.touch('button', '开始考试')
  await reader.touch('button', /我知道了$/)
  for (let question = 1; question <= 10; question++) {
    await answer(reader)
    // Ten questions take nine steps forward, so the loop ends before it looks for a next one.
    if (question === 10) break
    await reader.touch('button', '下一题')
    // Any name will do, but the reader has to have arrived at the question: `answer` reads the
    // fields once, and would otherwise take those of the one before.
    await reader.isAt('article', /./)
  }
  // The 10/10 confirms that an answer was taken for each kind of question.
  await reader.find('button', '答题卡 10/10')
  await reader.touch('button', '交卷')
  await reader.isAt('dialog', /交卷/)
  await reader.touch('button', /^(确认|交卷)$/)
  // The chain of optional steps lets the poll go on while there is no standing yet. The last
  // attempt is the one just handed in.
  const attempt = () => demo.state.exam.standings.get('member-1 exam-a')?.attempts.at(-1)
  await expect.poll(() => attempt()?.submitTime).toBeTruthy()
  await reader.find('button', '关闭')
})

test('a questionnaire is answered', { tag: '@goodLine' }, async ({ page, demo }) => {
  const reader = await screenReader(page)
  await signIn(page, demo)
  await page.goto('#/activity/research/detail/survey-2/0')
  await reader.touch('button', /知道了$/)
  for (let question = 1; question <= 5; question++) {
    await answer(reader)
    if (question === 5) break
    await reader.touch('button', '下一题')
    await reader.isAt('article', /./)
  }
  // Expected to be turned down: `answer` touches one radio per question, which leaves a scale with
  // several rows incomplete.
  await reader.touch('button', '交卷')
  await reader.hears('您有未作答的必答题')
  // Of the scale one row was answered; the other two open one after the other.
  await reader.isAt('article', '请为食堂的这些方面打分')
  // Both touches use the same name, as the row that opens next offers the same choices. With the
  // row already answered, that makes three.
  for (const _ of [1, 2]) await reader.touch('radio', /非常满意/)
  await reader.touch('button', '交卷')
  await reader.isAt('dialog', /已成功提交/)
  await reader.touch('button', '不，谢谢')
})

test('a file of a post is read', async ({ page, demo }) => {
  const reader = await screenReader(page)
  await signIn(page, demo)
  await page.goto('#/askfiler/handbook.pdf/pdf')
  await reader.find('heading', 'handbook.pdf')
  // The text of the document itself has to be readable, not just a picture of its page.
  await reader.find('StaticText', /欢迎加入青澜集团/)
})

test('a message is read', async ({ page, demo }) => {
  const reader = await screenReader(page)
  await signIn(page, demo)
  await page.goto('#/message')
  await reader.touch('button', /^通知/)
  await reader.isAt('heading', '通知')
  await reader.touch('button', /^内训师认证培训班课程安排/)
  await reader.isAt('heading', '消息详情')
  await reader.find('StaticText', /两天的课程、讲师和地点已确定/)
})

test('behind an open box nothing can be read, and its button has the focus back', async ({
  page,
  demo,
}) => {
  const reader = await screenReader(page)
  await signIn(page, demo)
  await page.goto('#/profile/setting')
  await reader.touch('button', '退出当前账号')
  await reader.isAt('dialog', /退出/)
  // `read` gives entries as role and name, hence the form of this text. That the same button is
  // found once the box is closed shows that the name was right and the box had hidden it.
  expect(await reader.read()).not.toContain('button 意见反馈')
  await reader.touch('button', '取消')
  await reader.isAt('button', '退出当前账号')
  await reader.find('button', '意见反馈')
})

test('what others pull, swipe or hold has a button', async ({ page, demo }) => {
  const reader = await screenReader(page)
  await signIn(page, demo)

  await test.step('a list is asked for anew', async () => {
    await page.goto('#/profile/mycourse')
    // The row's button shows that the list has arrived, so its first loading is already in the
    // count taken below.
    await reader.find('button', '更多操作')
    const asked = () => demo.state.requests.filter(({ path }) => path.includes('course')).length
    const before = asked()
    await reader.touch('button', '刷新')
    await expect.poll(asked).toBeGreaterThan(before)
  })
  await test.step('a row opens its actions', async () => {
    await reader.touch('button', '更多操作')
    await reader.isAt('button', '放弃学习')
  })
  await test.step('photos are leafed through', async () => {
    await page.goto('#/study/subject/album?id=subject-1')
    await reader.touch('button', '开营仪式 1')
    await reader.touch('button', '下一张')
    // The album is opened at its first photo, so one step forward gives 2 of 4.
    await reader.find('StaticText', '2/4')
    await reader.touch('button', '关闭')
  })
  await test.step('so is the bill of the year', async () => {
    await page.goto('#/profile/mystudybill')
    await reader.touch('button', '下一页')
    // The way back has to be offered after one step forward, which shows that the page did turn.
    await reader.find('button', '上一页')
  })
})
