/*
 * Walks through the documents, books and videos of the knowledge screens and through the map whose
 * nodes open a panel. Besides the page, the tests use the state of the demo server: they set
 * points and rules there, line up disturbances for coming requests, and read back what was asked
 * or charged. Order matters: a route, a disturbance or an init script has to stand before the step
 * it is meant to meet, and an answer that was held back is let go only after the check or tap that
 * has to come first.
 */
import type { Page } from '@playwright/test'
import {
  expect,
  holdBack,
  otherPhone,
  signIn,
  signInByHand,
  signOut,
  test,
  visit,
} from './fixtures'
import { installShell } from './shell'
import { push } from './screens'
import { swipe, tapInPlace } from './touch'

const rows = (page: Page) => page.locator('.knowledge-row')
const cell = (page: Page, place: number) => page.locator('.filter-bar button').nth(place)
/**
 * Looks in the open panel alone, so the same label in a closed one isn't hit. exact keeps a name
 * from matching a longer one that contains it.
 */
const choose = (page: Page, name: string) =>
  page
    .locator('.filter-panels__layer--open')
    .getByRole('button', { name, exact: true })
    .first()
    .tap()

test('the best documents of a kind: back from one, the list is as it was, at both entrances', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/knowledge')
  await expect(rows(page)).toHaveCount(20)
  await expect(page.locator('.score-badge')).toHaveCount(0)

  await cell(page, 0).tap()
  await choose(page, '岗位知识')
  // Choosing a kind leaves the panel open and shows its subdivisions; it takes a second tap on the
  // same cell to close it.
  await expect(page.getByRole('button', { name: '班组管理' })).toBeVisible()
  await cell(page, 0).tap()
  await expect(page.getByRole('button', { name: '班组管理' })).toBeHidden()
  await cell(page, 1).tap()
  await choose(page, 'PDF')
  await cell(page, 2).tap()
  await choose(page, '好评')
  await expect(rows(page)).toHaveCount(12)
  await expect(rows(page).first()).toContainText('10')

  const last = rows(page).last()
  await last.scrollIntoViewIfNeeded()
  await last.tap()
  await page.getByRole('button', { name: '知道了' }).tap()
  await page.getByRole('button', { name: '下一页' }).tap()
  await expect(page.getByText('加载中')).toBeHidden()
  // Setting the length empties the array without replacing it. From here on it holds just what the
  // step back asks for.
  demo.state.requests.length = 0
  await page.goBack()
  await expect(last).toBeInViewport()
  // Keeps the last two segments of a path: /x/knowledge/front becomes knowledge/front, the list. A
  // single document ends in front/knowledge-5 and isn't mistaken for it.
  const asked = demo.state.requests.map(({ path }) => path.split('/').slice(-2).join('/'))
  expect(asked).not.toContain('knowledge/front')
  await last.tap()
  const read = page.getByText('2 /5')
  await expect(read).toBeVisible()
  // A tap on the page hides the page number. The step back that follows has to undo this and stay
  // in the document.
  await page.locator('.pdf-page').tap()
  await expect(read).toBeHidden()
  await page.goBack()
  await expect(read).toBeVisible()

  // Only the hash changes, so the app stays loaded, and the other entrance has to show the filters
  // and the 12 rows that were chosen at the first.
  await page.evaluate(() => (window.location.hash = '#/home/knowledge'))
  await expect(page.locator('.home-view .filter-bar button')).toHaveText(['分类', 'PDF', '好评'])
  await expect(page.locator('.home-view .knowledge-row')).toHaveCount(12)
})

const download = async (page: Page) => {
  await page.locator('.page-header .sharing__icon').tap()
  await page.getByRole('button', { name: '下载', exact: true }).tap()
}

// WeChat downloads nothing, a price changes after the first look at it, and each tap counts.
test(
  'a document is paid for once, whatever happens to its download',
  { tag: ['@straightIn', '@outsideWeChat', '@goodLine', '@atOnce'] },
  async ({ page, demo, browser }) => {
    // Exactly the price that the question will name, so one payment leaves 0.
    demo.state.engagement.points.set('member-1', 5)
    const shell = await installShell(page, { platform: 'android' })
    await signIn(page, demo)
    // It was cheaper when the member opened it.
    await page.route(
      /knowledge\/front\/knowledge-5$/,
      async (route) => {
        // The true answer is passed on with integral alone changed, as the later key wins in the
        // spread. times: 1 limits this to the first look, so the 5 in the question can't come from
        // that look: the price has to be asked for again.
        const response = await route.fetch()
        await route.fulfill({ response, json: { ...(await response.json()), integral: 1 } })
      },
      { times: 1 },
    )
    await page.goto('#/knowledge/detail/knowledge-5')
    await shell.disturbTransfers({ after: 1000, fault: 'fail' })
    await download(page)
    await expect(page.getByText('下载需要5积分，确认下载？')).toBeVisible()
    // The payment arrives, its answer doesn't.
    demo.state.control.disturbances = [{ path: 'knowledge/down/knowledge-5', lose: true, times: 1 }]
    await page.getByRole('button', { name: '确认' }).tap()
    // The page can't tell whether it has paid, so the balance is read at the server: 5 minus 5 is
    // 0.
    await expect.poll(() => demo.state.engagement.points.get('member-1')).toBe(0)
    await expect(page.locator('.van-dialog')).toBeHidden()
    // Now the tap has to lead straight to the queue. A second question about points would mean
    // that the payment had been forgotten.
    await download(page)
    await expect(page.getByText('已经加入下载队列')).toBeVisible()

    await page.reload()
    // Called without arguments, it lifts the fault set above, so from here on a file can arrive.
    await shell.disturbTransfers()
    await download(page)
    const file = () => shell.files.paths().find((path) => path.endsWith('knowledge-5.pdf'))
    // Until the path exists the value is undefined, which the matcher refuses, and poll tries
    // again. It ends at a file whose length is above 1000.
    await expect.poll(() => file() && shell.files.get(file()!)!.length).toBeGreaterThan(1000)
    await expect(page.getByText('正在下载')).toBeHidden()
    await download(page)
    await expect(page.getByText('已经下载')).toBeVisible()

    const desktop = await otherPhone(browser, demo)
    await desktop.goto('#/knowledge/detail/knowledge-5')
    // The wait begins before the tap, because a listener added afterwards could miss the event.
    const saved = desktop.waitForEvent('download')
    await download(desktop)
    expect((await saved).suggestedFilename()).toBe('品牌视觉使用指南.pdf')
    await desktop.close()
    // Neither the download after the reload nor the one on the other device has changed the
    // balance.
    expect(demo.state.engagement.points.get('member-1')).toBe(0)
  },
)

test('a book comes at the next tap after its download was paused, and anew once it was cleared away', async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  await page.goto('#/knowledge')
  // The start picture is transferred like any file.
  await page.waitForFunction(() => localStorage.getItem('start_img'))
  // Set once the start picture is through, so that the stall hits the transfer of the book and not
  // that of the picture.
  await shell.disturbTransfers({ after: 10_000, fault: 'stall' })
  await page.goto('#/knowledge/detail/knowledge-11')
  const open = page.getByRole('button', { name: '打开', exact: true })
  await expect(page.getByRole('progressbar')).toContainText('%')
  await expect(open).toBeDisabled()
  // The change to mobile data pauses the stalled transfer. This shows in the button, which is
  // disabled while the transfer runs and can be tapped again afterwards.
  await shell.network('cellular')
  await expect(open).toBeEnabled()
  await shell.disturbTransfers()

  await page.evaluate(() => void (location.hash = '#/profile/myDownload'))
  await page.getByRole('button', { name: '继续下载' }).tap()
  await page.getByRole('button', { name: '取消', exact: true }).tap()
  await expect(page.getByRole('dialog')).toBeHidden()
  await page.goBack()
  await page.getByRole('button', { name: '确认' }).tap()
  // The calls add up over the whole test: 1 after the first opening, 2 after the one that follows
  // the removal.
  await expect.poll(() => shell.calls('docTurnTo')).toHaveLength(1)

  const book = shell.files.paths().find((path) => path.endsWith('.epub'))!
  // The file is taken from the shell directly and not through the app, which isn't told. The next
  // tap has to notice this and fetch the book again before it opens.
  shell.files.take({ do: 'remove', path: book })
  await shell.network('wifi')
  await open.tap()
  await expect.poll(() => shell.calls('docTurnTo')).toHaveLength(2)
})

test('the map tells about the node that was tapped last', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/knowledge-map')
  const node = (name: string) => page.locator('.map-chart text', { hasText: name }).first()
  const popup = page.locator('.k-details')
  const handle = popup.locator('.k-details__handle')

  await node('下属').tap()
  await expect(node('赵一帆')).toBeVisible()
  // One answer, the one for the node tapped next, comes 1.5 seconds late, so the answer for the
  // node tapped after it arrives first. times: 1 leaves that second request alone.
  demo.state.control.disturbances = [
    { path: 'course-study-progress/subordinate-statistics', delay: 1500, times: 1 },
  ]
  // Begun before the tap, or the response could pass unnoticed. It is awaited only after the
  // second node has filled the panel.
  const late = page.waitForResponse(/memberId=member-4/)
  await node('Emma').tap()
  await expect(popup.getByRole('heading')).toHaveText('Emma Clarke')
  await handle.tap()
  await node('赵一帆').tap()
  await expect(popup).toContainText('37 课时')
  await late
  // The same check as before the late answer came. The first pass shows that the panel was filled,
  // this one that the older request didn't overwrite it.
  await expect(popup).toContainText('37 课时')
  await expect(popup.getByRole('definition').nth(2)).toHaveText('11/13')

  await page.reload()
  await node('学习内容').tap()
  await expect(node('项目管理实战')).toBeVisible()
  await handle.tap()
  const contents = popup.locator('.content-row')
  await expect(contents).toHaveCount(10)
  // A swipe may come before the list is ready for more and then load nothing, so swipe and count
  // are repeated together until the rows grow from 10 to 25.
  await expect(async () => {
    await swipe(page, { x: 180, y: 750 }, { x: 0, y: -400 })
    await expect(contents).toHaveCount(25, { timeout: 1000 })
  }).toPass()
  // A Set drops duplicates, so 25 entries mean that the later rows repeat none of the first ten.
  expect(new Set(await contents.allTextContents()).size).toBe(25)

  await handle.tap()
  const nodes = page.locator('.map-chart image')
  await node('项目管理实战').tap()
  await expect(node('刘浩然')).toBeVisible()
  const count = await nodes.count()
  // The node is unfolded already. Another tap must fill the panel without adding nodes, which the
  // number of images before and after shows.
  await node('项目管理实战').tap()
  await expect(popup).toContainText('孙婉清、刘浩然、黄思远、徐静怡、郑凯')
  expect(await nodes.count()).toBe(count)
})

// The flow writes the answers itself.
test(
  'back from one of many subordinates, the member reads on among them',
  { tag: ['@goodLine', '@usualForm'] },
  async ({ page, demo }) => {
    let asked = 0
    await page.route('**/my-subordinate?*', async (route) => {
      asked++
      const url = route.request().url()
      // Makes two pages out of the server's first one. Page 1 becomes ten copies of its first
      // member under new ids, page 2 the real items; with the recordCount of 19 that is 10 + 9
      // rows. The ids must differ, or the rows could not be told apart.
      const response = await route.fetch({ url: url.replace('page=2', 'page=1') })
      const { items } = await response.json()
      const others = Array.from({ length: 10 }, (_, place) => ({
        ...items[0],
        memberId: `other-${place}`,
      }))
      const json = { items: url.includes('page=2') ? items : others, recordCount: 19 }
      await route.fulfill({ response, json })
    })
    await signIn(page, demo)
    await page.goto('#/knowledge-map')
    const root = page.locator('.map-chart text', { hasText: '下属' }).first()
    await root.tap()
    await page.locator('.k-details__handle').tap()
    const rows = page.locator('.subordinate-row')
    await rows.last().scrollIntoViewIfNeeded()
    await expect(rows).toHaveCount(19)
    // The requests for pages up to here. Opening a member, going back and returning by the root
    // node must not raise the number: the list is kept, not loaded again.
    const before = asked
    demo.state.control.disturbances = [
      { path: 'course-study-progress/subordinate-statistics', status: 500, times: 1 },
    ]
    await tapInPlace(rows.last())
    await page.getByText('重新加载').tap()
    await expect(page.locator('.k-details')).toContainText('所在部门')
    await page.goBack()
    await expect(rows.last()).toBeInViewport()
    await tapInPlace(rows.last())
    await expect(page.locator('.k-details')).toContainText('所在部门')
    await tapInPlace(root)
    await expect(rows.last()).toBeInViewport()
    expect(asked).toBe(before)
    // This tap comes while the panel already shows the root. The list then starts over, with the
    // 10 rows of its first page.
    await tapInPlace(root)
    await expect(rows).toHaveCount(10)

    await rows.last().scrollIntoViewIfNeeded()
    await expect(rows).toHaveCount(19)
    await tapInPlace(rows.last())
    await expect(page.locator('.k-details')).toContainText('所在部门')
    // Goes home and enters the map anew, which puts a fresh entry on top of the old one. A single
    // Back must then reach home, without passing through what had been open on the map earlier.
    for (const path of ['/home', '/knowledge-map']) {
      await push(page, path)
      await expect(page).toHaveURL(new RegExp(`#${path}$`))
    }
    await expect(root).toBeVisible()
    await page.goBack()
    await expect(page).toHaveURL(/#\/home$/)
  },
)

test('back from a course, the list of the map is where it was, also on a bad line', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Without times this holds until the list of disturbances is replaced, which the loop does in
  // its first round. The last tap of the test therefore finds the tags undisturbed and has to
  // bring the node that was missing until then.
  demo.state.control.disturbances = [{ path: 'member/get-member-tags', status: 500 }]
  await page.goto('#/knowledge-map')
  const node = (name: string) => page.locator('.map-chart text', { hasText: name }).first()
  await node('产品经理').tap()
  await page.locator('.k-details__handle').tap()
  const last = page.locator('.content-row').last()
  // The first round runs undisturbed; in the second the progress fails to load on the return. A
  // failed refresh must not move the list either.
  for (const status of [200, 500]) {
    demo.state.control.disturbances =
      status === 500 ? [{ path: 'course-front/course-info-progress', status }] : []
    await last.scrollIntoViewIfNeeded()
    await last.tap()
    await expect(page).toHaveURL(/study\/subject\/detail/)
    // The return asks for the progress again, and the wait for it starts before goBack(). The 300
    // ms after the answer give a redraw the time to shift the list, if it were to.
    const again = page.waitForResponse(/course-front\/course-info-progress/)
    await page.goBack()
    await again
    await page.waitForTimeout(300)
    await expect(last).toBeInViewport()
  }
  await expect(node('群组')).toBeHidden()
  await page.locator('.k-details__handle').tap()
  await node('林晓').tap()
  await expect(node('群组')).toBeVisible()
})

// The third entry finds the content itself, the fourth the mark over it. The test depends on which
// of them may appear when.
for (const [kind, id, shown, mark] of [
  ['document', 'knowledge-5', 'text=左右滑动翻页', '.watemark-wp'],
  ['video', 'knowledge-6', 'video', '.video-watermark span'],
] as const) {
  test(`a ${kind} that a link opens first bears the organisation's mark all the time`, async ({
    page,
    demo,
  }) => {
    const rule = { enablePrevent: '1', watermarkState: 1, watermarkContent: '1' }
    demo.state.system.rules.set('PREVENT_SCREENSHOT_CONFIG', { ...rule, watermarkText: '青澜' })
    // Holds back the answer with the rule until letGo() is called, so the time in which the page
    // doesn't know the rule can be looked at.
    const letGo = await holdBack(page, /PREVENT_SCREENSHOT_CONFIG/)
    await visit(page)
    // Another member's organisation had none.
    await page.addInitScript(() => localStorage.setItem('COURSE_WATERMAKING', '{}'))
    await page.goto(`#/knowledge/detail/${id}`)
    await signInByHand(page)
    await expect(page).toHaveURL(new RegExp(`${id}\\b`))
    await expect(page.locator('.spinner').first()).toBeVisible()
    // Two seconds with the rule still held back: the spinner may stand there, but content drawn
    // now would be content without its mark.
    await page.waitForTimeout(2000)
    await expect(page.locator(shown)).toHaveCount(0)
    letGo()
    await expect(page.locator(mark)).toBeVisible()
    await expect(page.locator(shown)).toBeVisible()
  })
}

test('a document opens at the page that its reader had come to before the client was closed', async ({
  page,
}) => {
  await visit(page)
  // Runs ahead of the page's own scripts at each load, so the hint about gestures is taken as seen
  // and doesn't get in the way of the button for the next page.
  await page.addInitScript(() => localStorage.setItem('pdf_gestures_seen', 'true'))
  await page.goto('#/login')
  // Three sign-ins in one browser. The first member reads on from page 1 to 2; the second must
  // begin at 1 and not at the other's place; the first, back again, finds 2.
  for (const [member, begin] of [
    ['learner', '1 /5'],
    ['emma', '1 /5'],
    ['learner', '2 /5'],
  ] as const) {
    await signInByHand(page, member)
    await page.goto('#/knowledge/detail/knowledge-5')
    // A goto() that changes just the hash keeps the app loaded. The reload makes it start at the
    // document, so the page number has to come from what was stored.
    await page.reload()
    await expect(page.getByText(begin)).toBeVisible()
    await page.getByRole('button', { name: '下一页' }).tap()
    await expect(page.getByText('加载中')).toBeHidden()
    await signOut(page)
  }
})

// A tap does nothing if what it asks first gets lost.
test(
  'a tap on the heart counts before its state is known, and adds nothing to a full one',
  { tag: ['@goodLine', '@atOnce'] },
  async ({ page, demo }) => {
    await signIn(page, demo)
    const letGo = await holdBack(page, /system\/collect\?/)
    const heart = page.getByRole('button', { name: '收藏' })
    await page.goto('#/knowledge/detail/knowledge-1')
    await page.locator('.page-header .sharing__icon').tap()
    await heart.tap()
    // Let go only after the tap, when the answer is already out of date: it was asked for before
    // the heart was filled, and must not empty it again.
    letGo()
    await expect(heart).toHaveAttribute('aria-pressed', 'true')
    const count = () => demo.state.knowledge.collectCounts.get('knowledge-1')
    await expect.poll(count).toBe(1)

    // Takes the first route away, so that the second visit is held back by a handler of its own.
    await page.unrouteAll()
    const letGoAgain = await holdBack(page, /system\/collect\?/)
    await page.reload()
    await page.locator('.page-header .sharing__icon').tap()
    await heart.tap()
    letGoAgain()
    await expect(heart).toHaveAttribute('aria-pressed', 'true')
    await page.waitForTimeout(300)
    // This time the heart was full at the server before the tap. The count is read once, after a
    // pause, since poll would be content with the first 1 and miss a change that comes later.
    expect(count()).toBe(1)
  },
)
