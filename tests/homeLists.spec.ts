/*
 * Browser tests of a mobile web app's lists, news, feedback, links and first sign-in, played
 * against a demo back end. A test sets the scene by changing `demo.state`, moves the page along
 * hash routes, and then reads the page or that same state to see what came of it. A disturbance
 * has to be in place before the step whose request it should meet. Waits for a request, a response
 * or a file chooser are likewise begun before the action that sets them off, and awaited after it.
 */
import type { Page } from '@playwright/test'
import { eastBranch, group } from '../demo/company/members'
import type { Demo } from '../demo/server'
import { subjects } from '../demo/study/subjects'
import { expect, holdBack, signIn, signInByHand, slowDown, test, visit } from './fixtures'
import { push } from './screens'

/**
 * The comma joins three kinds of row in document order, so counts, `first` and `last` work the
 * same on lists with different markup.
 */
const news = (page: Page) => page.locator('.list-item, .study-row, .news-card')
/**
 * A wheel turn goes to whatever lies under the pointer, so the mouse is moved over the list first.
 * The extra 400 pixels push past the last row, which makes the list ask for its next page.
 */
const scrollToEnd = async (page: Page) => {
  await news(page).last().scrollIntoViewIfNeeded()
  await page.mouse.move(180, 500)
  await page.mouse.wheel(0, 400)
}

/** More articles than fit on a page of the list. */
function publish(demo: Demo, count: number) {
  // This is the array of the demo itself, not a copy: what is pushed here is what the list gets.
  // Articles already there count towards `count`.
  const { articles } = demo.state.home
  const [first] = articles
  while (articles.length < count) {
    const number = articles.length + 1
    // Only id and title differ, so every added article has the body of the first. That is why
    // number 44 can be recognised below by the first one's text.
    articles.push({ ...first!, id: `article-${number}`, title: `第${number}期简报` })
  }
}

// A page that leaves a row out is shorter.
test(
  'the news of a module to the last page, an article, and back to the same place',
  { tag: '@usualForm' },
  async ({ page, demo }) => {
    // 45 articles make two full pages of 20 and a last one of 5.
    publish(demo, 45)
    await signIn(page, demo)
    await page.goto('#/home/more/new/m-news')
    await expect(page.getByRole('heading', { name: '资讯', exact: true })).toBeVisible()
    // Each count is awaited before the next scroll, so one scroll stands for one page: 20 rows,
    // scroll, 40 rows, scroll, and then the last five.
    for (const count of [20, 40]) {
      await expect(news(page)).toHaveCount(count)
      await scrollToEnd(page)
    }
    await expect(news(page).filter({ hasText: '第45期简报' })).toBeAttached()
    await scrollToEnd(page)
    await expect(page.getByText('没有更多了')).toBeVisible()

    // Row 44 is on the third page. To have it in view after going back, the list must bring back
    // all three pages and the scroll position, not just its first 20 rows.
    const row = news(page).filter({ hasText: '第44期简报' })
    await row.click()
    await expect(page.locator('#article')).toContainText('青澜学院移动端面向全体员工开放')
    await page.goBack()
    await expect(row).toBeInViewport()
  },
)

test('a failed list can be loaded again, and stands in the way of no other', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Without `times` the failure lasts until the array is replaced, so it covers both visits to
  // this list and the visit to the topics between them.
  demo.state.control.disturbances = [{ path: 'system/home-content', status: 500 }]
  await page.goto('#/home/more/layout/m-picks')
  await expect(page.getByText('加载失败')).toBeVisible()

  await page.goto('#/home/more/topic/m-topics')
  await expect(page.getByText('1286关注')).toBeVisible()
  // Its rows are as wide as the screen, not squares like the contents.
  expect((await news(page).first().boundingBox())!.width).toBeGreaterThan(300)

  await page.goto('#/home/more/layout/m-picks')
  await expect(page.getByText('加载失败')).toBeVisible()
  // Details that get lost take no other content away, and come by themselves.
  demo.state.control.disturbances = [{ path: 'exam/exam/front/find-by-ids', status: 500, times: 1 }]
  // The new array has also ended the failure of the list itself, so this retry gets its rows. Only
  // the first request for exam details still fails, and the exam has to appear without another
  // tap.
  await page.getByText('重新加载').click()
  await expect(page.locator('.study-card').first()).toBeVisible()
  await expect(page.getByText('2026 年信息安全知识考试')).toBeVisible()
})

test('late news of one category never take the place of another', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto(`#/news/${group.id}`)
  await expect(news(page)).toHaveCount(12)
  // Only this category is slowed, so the tab tapped second gets its answer first and the older
  // answer comes in afterwards.
  await slowDown(page, /categoryId=news-people/, 1500)
  const late = page.waitForResponse(/categoryId=news-people/)
  await page.getByRole('tab', { name: '员工故事' }).click()
  await page.getByRole('tab', { name: '学习活动' }).click()
  await expect(page.getByText('内训师招募')).toBeVisible()
  // Before the late answer is in, the next two checks would prove nothing, as it could still
  // replace the rows.
  await late
  await expect(page.getByText('韩磊')).toBeHidden()
  await expect(page.getByText('内训师招募')).toBeVisible()
})

test('a list of the newest belongs to the organisation whose page is shown', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  const open = async () => {
    // The page size in the pattern keeps a request to the same path with another size from being
    // taken for this one.
    const asked = page.waitForRequest(/rank-study\/cached.*pageSize=50/)
    await page.evaluate(() => (window.location.hash = '#/newAndHotList?title=最新上线&orderBy=0'))
    const { searchParams } = new URL((await asked).url())
    await expect(news(page).first()).toBeVisible()
    // The id is taken from the request, as the rows alone would not tell which organisation was
    // asked for.
    return searchParams.get('organizationId')
  }
  await page.goto('')
  await expect(page.getByText('推荐学习')).toBeVisible()
  expect(await open()).toBe(group.id)

  await page.goBack()
  await page.getByRole('button', { name: '切换首页' }).click()
  await page.locator('.owners').getByRole('button', { name: '华东分公司' }).click()
  // The branch's own content must be on the screen before the list opens, or the request might
  // still carry the id of the group.
  await expect(page.getByText('同事都在问')).toBeVisible()
  expect(await open()).toBe(eastBranch.id)
})

const png = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
)

async function addPictures(page: Page, count: number) {
  const name = (_: unknown, place: number) => `${place + 1}.png`
  const names = Array.from({ length: count }, name)
  await page.getByRole('button', { name: '添加图片' }).click()
  // The chooser opens during the tap below. Awaiting it here would wait forever, and starting to
  // wait after the tap could miss it.
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('手机相册选择').click()
  const files = names.map((one) => ({ name: one, mimeType: 'image/png', buffer: png }))
  await (await chooser).setFiles(files)
}

// It adds pictures from files.
test(
  'feedback that was not sent is still there the next time',
  { tag: '@outsideWeChat' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    const send = page.getByRole('button', { name: '提交' })
    const text = page.getByRole('textbox')
    const open = () => push(page, '/feedBack')
    await page.goto('#/home/profile')
    await expect(page.getByText('林晓')).toBeVisible()
    await open()
    await send.click()
    await expect(page.getByText('内容不能为空')).toBeVisible()

    await text.fill('夜间模式什么时候有？')
    // The counter takes in the question mark: nine characters and the mark make 10.
    await expect(page.getByText('10/300')).toBeVisible()
    // Four files are one too many: three stay and the button for adding goes away. One is then
    // deleted, so two pictures are expected from here on.
    await addPictures(page, 4)
    await expect(page.getByText('最多只能上传三张图片')).toBeVisible()
    await expect(page.locator('.feedback__picture')).toHaveCount(3)
    await expect(page.getByRole('button', { name: '添加图片' })).toBeHidden()
    await page.getByRole('button', { name: '删除' }).first().click()

    // The refusal shows when the form has already given way to the profile, so text and pictures
    // must outlive the form.
    demo.state.control.disturbances = [{ path: 'system/feedback', errorCode: 999_999, times: 1 }]
    await send.click()
    await expect(page).toHaveURL(/#\/home\/profile$/)
    await expect(page.getByText('提交失败')).toBeVisible()

    await open()
    // A reload empties the page's memory. What the form shows afterwards must have been kept
    // outside it.
    await page.reload()
    await expect(text).toHaveValue('夜间模式什么时候有？')
    await expect(page.locator('.feedback img')).toHaveCount(2)
    const answer = await holdBack(page, '**/system/feedback')
    const sending = page.waitForRequest('**/system/feedback')
    await send.click()
    // Going back before the request has left would test a form that was closed, not one that is
    // being sent.
    await sending
    await page.goBack()
    await expect(page.getByText('林晓')).toBeVisible()
    await open()
    // This is written while the first text still waits for its answer. The success that `answer()`
    // lets through must not wipe the newer text.
    await text.fill('还有一点')
    answer()
    await expect(page.getByText('提交成功')).toBeVisible()
    await expect(text).toHaveValue('还有一点')
    // Emptying the field leaves no draft, so the last check shows that the text already sent does
    // not come back.
    await text.fill('')
    await page.goBack()
    const [sent] = demo.state.home.feedback
    expect(sent).toMatchObject({ content: '夜间模式什么时候有？' })
    expect(sent!.imageIds!.split(',')).toHaveLength(2)
    await open()
    await expect(text).toHaveValue('')
  },
)

/**
 * The query stands before the hash and so belongs to the document's address, not to the route.
 * Encoding turns the slashes of the path into `%2F`.
 */
const shared = (path: string, organization: string) =>
  `?routerPath=${encodeURIComponent(path)}&organization=${organization}`

test('a shared link waits for the sign-in', async ({ page }) => {
  await visit(page)
  await page.goto(shared('/topicDetails/topic-2', group.id))
  await expect(page).toHaveURL(/#\/login\?fromQrScan=true/)
  // No `goto` follows: the app itself has to remember the target across the sign-in.
  await signInByHand(page)
  await expect(page).toHaveURL(/#\/topicDetails\/topic-2$/)
})

test('a link of another organisation signs nobody out unasked', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/home/profile')
  await expect(page.getByText('林晓')).toBeVisible()
  await page.goto(shared('/topicDetails/topic-2', 'elsewhere'))
  await expect(page.getByText('该链接属于其他机构')).toBeVisible()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(page).toHaveURL(/#\/home$/)
  // Cancelling keeps the session in the back end, too. Only the button for switching accounts,
  // further down, brings the number to 0.
  expect(demo.state.account.sessions.size).toBe(1)

  await page.goto(shared('/topicDetails/topic-2', 'elsewhere'))
  await page.getByRole('button', { name: '切换账号' }).click()
  await expect(page).toHaveURL(/#\/login\?fromQrScan=true&organization=elsewhere$/)
  expect(demo.state.account.sessions.size).toBe(0)
})

test('an outside page opens in its frame, a script never does', async ({ page, demo }) => {
  await signIn(page, demo)
  const frame = page.locator('.web-frame iframe')
  // Two encodings keep the address in one segment of the route. `%2F` becomes `%252F` and then
  // `%25252F`, and the frame must end up with `%2F` again.
  const open = (address: string) => page.goto(`#/jumpOut/${encodeURIComponent(encodeURI(address))}`)
  await open(`${demo.url}/files/none?a=%2F`)
  await expect(frame).toHaveAttribute('src', `${demo.url}/files/none?a=%2F`)
  const way = page.getByRole('link', { name: '打开原网页' })
  await expect(way).toHaveCount(0)

  // Some sites refuse to stand in a frame.
  const site = 'https://fair.example/works'
  // The answer is made up here, so no network is needed. `DENY` forbids the frame but not a page
  // of its own, which is where the link leads.
  await page.route(site, (route) =>
    route.fulfill({
      headers: { 'content-type': 'text/html; charset=utf-8', 'x-frame-options': 'DENY' },
      body: '<h1>往届优秀作品</h1>',
    }),
  )
  await open(site)
  await way.tap()
  await expect(page.getByRole('heading', { name: '往届优秀作品' })).toBeVisible()
  await page.goBack()
  await expect(way).toBeVisible()
  await open('https://fair.example/notice.docx')
  await expect(page.getByRole('button', { name: '下载' })).toBeVisible()
  // In a frame, such an address would run with the rights of the page around it and could empty
  // the app.
  await open('javascript:parent.document.body.remove()')
  await expect(frame).toHaveAttribute('src', 'about:blank')
})

test('a newcomer checks the profile, chooses topics, and is never asked again', async ({
  page,
  demo,
}) => {
  // The rule is set before the sign-in, and its notice about the password is expected only once
  // the popup has gone.
  demo.state.system.rules.set('PSW_FORCE_UPDATE', { PSW_FORCE_UPDATE: 1, PSW_CHECK: 1 })
  await signIn(page, demo, 'newcomer')
  await page.goto('')
  const popup = page.locator('.first-sign-in')
  const confirm = popup.getByRole('button', { name: '确定' })
  const topic = (name: string) => popup.getByRole('button', { name, exact: true })
  await expect(popup.getByText('您好,周予安')).toBeVisible()
  await popup.getByText('我要反馈').click()
  await expect(page).toHaveURL(/#\/feedBack$/)
  await page.goBack()
  const newcomer = demo.state.account.members.find(({ name }) => name === 'newcomer')!
  await addPictures(page, 1)
  await expect.poll(() => newcomer.headPortraitPath).toContain('upload-1')
  await expect(popup.locator('img')).toHaveAttribute('src', /upload-1/)
  await confirm.click()

  // The first confirmation leads from the profile to the topics. This one is made with no topic
  // chosen and has to be turned down.
  await confirm.click()
  await expect(page.getByText('请选择标签哟')).toBeVisible()
  // Six names for five places: the sixth is refused, and the first five stay chosen.
  for (const name of ['项目管理', '客户服务', '精益生产', '数据分析', '领导力', '安全生产']) {
    await topic(name).click()
  }
  await expect(page.getByText('最多只能关注5个标签哟')).toBeVisible()
  await topic('删除 客户服务').click()
  await expect(topic('客户服务')).toHaveAttribute('aria-pressed', 'false')

  demo.state.control.disturbances = [{ path: 'init-setting', status: 500, times: 1 }]
  await confirm.click()
  await expect.poll(() => demo.state.control.disturbances[0]!.times).toBe(0)
  // The popup is visible already, so the check below would pass at once. The pause gives a popup
  // that closes wrongly after the failure the time to do so.
  await page.waitForTimeout(1500)
  await expect(popup).toBeVisible()

  await confirm.click()
  await expect(page.getByText('设置成功')).toBeVisible()
  await expect(popup).toBeHidden()
  await expect(page.getByText('您的密码为初始密码')).toBeVisible()
  await page.getByRole('button', { name: '稍后处理' }).click()
  const follows = demo.state.home.follows.filter(({ memberId }) => memberId === newcomer.id)
  // Five topics were taken and the second was removed again, which leaves 1, 3, 4 and 5.
  expect(follows.map(({ businessId }) => businessId)).toEqual([
    'topic-1',
    'topic-3',
    'topic-4',
    'topic-5',
  ])
  await page.reload()
  // The home page must be there first, as a page that is still blank would pass both checks for
  // hidden things.
  await expect(page.getByText('推荐学习')).toBeVisible()
  await expect(popup).toBeHidden()
  await expect(page.getByText('您的密码为初始密码')).toBeHidden()
})

test('a subject of another system opens there from the newest courses', async ({ page, demo }) => {
  await signIn(page, demo)
  // The test needs at least one demo subject with a `url`; the first one found is used.
  const { name } = subjects.find(({ url }) => url)!
  await page.goto('')
  await expect(page.getByText('推荐学习')).toBeVisible()
  await page.evaluate(() => (window.location.hash = '#/newAndHotList?orderBy=0'))
  await page.getByText(name).first().click()
  await expect(page).toHaveURL(/reading\.example\.com/)
})
