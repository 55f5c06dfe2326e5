/*
 * Drives the feed of questions, articles and shares with its editors, tags, discussions and
 * subscriptions in a browser, and compares the page with the posts, discussions and points in
 * `demo.state`. Many tests break an exchange with `disturb` and then check that an action whose
 * answer was lost is stored once and reported as done. Others leave a screen midway by Back, a
 * reload or a second tab and check what became of the draft, the choice or the place in the list.
 * Checks that take the last stored post or discussion come after the page has confirmed the
 * publication, as the entry may not exist sooner.
 */
import type { Locator, Page } from '@playwright/test'
import { addOldPosts } from '../demo/ask/state'
import type { Demo } from '../demo/server'
import { expect, holdBack, otherPhone, signIn, signInByHand, signOut, test } from './fixtures'
import { installShell } from './shell'
import { exposeStore } from './store'
import { tapUntil } from './touch'

/** Of a post: discussions of it have the same title. */
const card = (page: Page, title: string) =>
  page
    .locator('.feed-card')
    .filter({ has: page.getByRole('heading', { name: title }) })
    .filter({ hasText: '讨论(' })
/**
 * Replaces all rules set before, so a call without rules ends every fault. `void` hides the value
 * of the assignment.
 */
const disturb = (demo: Demo, ...rules: Demo['state']['control']['disturbances']) =>
  void (demo.state.control.disturbances = rules)
const writing = (page: Page) => page.locator('.rich-editor [contenteditable]')
/**
 * `exact` keeps out 发布内容, which begins with the same word.
 */
const publish = (page: Page) => page.getByRole('button', { name: '发布', exact: true })

test('each open question keeps its own discussions, and the feed follows what was done', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/ask')
  const first = card(page, '跨部门项目推进不动，怎么破局？')
  // The post comes with its likes while its discussions fail once, so the button asks for the
  // discussions again.
  disturb(demo, { path: 'ask-bar/discuss', status: 500, times: 1 })
  await first.getByRole('heading').click()
  await expect(page.getByText('点赞（1）')).toBeVisible()
  await page.getByRole('button', { name: '重新加载' }).click()
  // The way goes from the feed to the first question, then to a topic and to a second question;
  // the three steps back below undo it in that order.
  await page.locator('.topic-btn', { hasText: '商务沟通' }).click()
  const other = card(page, '客户反复修改需求时如何守住边界？')
  await other.getByRole('heading').click()
  await expect(page.getByText('该内容已关闭')).toBeVisible()
  await page.locator('.content-bar .praise-button').click()
  await expect(page.getByText('点赞（16）')).toBeVisible()

  await page.goBack()
  // The detail writes the count in full-width brackets and the feed in ASCII ones, so the text
  // also shows which of the two is meant. The 16 must have reached a feed that was loaded before
  // the like.
  await expect(other.locator('.feed-bar')).toContainText('点赞(16)')
  await page.goBack()
  await expect(page.getByText('点赞（1）')).toBeVisible()
  await expect(page.locator('.discussion').first()).toContainText('每个部门只认领一件事')
  await page.locator('.content-bar .praise-button').click()
  await expect(page.getByText('点赞（0）')).toBeVisible()
  await page.goBack()
  await expect(first.locator('.feed-bar')).toContainText('点赞(0)')
})

test('similar questions go with the title that they are like', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/writeArticl/add/question')
  const title = page.getByPlaceholder('填写你的标题')
  await title.fill('跨部门项目推进不动')
  await expect(page.getByText('你的问题可能已经有答案')).toBeVisible()
  await expect(writing(page)).toBeHidden()
  await title.fill('跨部')
  await expect(writing(page)).toBeVisible()
  await title.fill('跨部门项目推进不动')
  // Not only by a tap beside them.
  await page.getByRole('button', { name: '填写详细描述问题' }).press('Enter')
  await expect(writing(page)).toBeVisible()
})

test('whoever has read one of several similar questions comes back to the others', async ({
  page,
  demo,
}) => {
  addOldPosts(demo.state.ask, 3)
  await signIn(page, demo)
  await page.goto('#/writeArticl/add/question')
  const title = page.getByPlaceholder('填写你的标题')
  const similar = page.locator('.related button:not(.unseen)')
  // Of three hits two are still unread on return, so the suggestions stay and hide the editor. A
  // single hit leaves nothing to go back for: no row is left, and the editor is shown.
  for (const [words, found] of [
    ['往期问答', 3],
    ['跨部门项目推进不动', 1],
  ] as const) {
    await title.fill(words)
    await expect(similar).toHaveCount(found)
    await similar.last().tap()
    await expect(page.locator('.content-bar')).toBeVisible()
    await page.goBack()
    await expect(title).toHaveValue(words)
    await expect(similar).toHaveCount(found > 1 ? found : 0)
    await expect(writing(page)).toBeVisible({ visible: found === 1 })
  }
})

// What it offers is asked for once.
test(
  'back from the first experts leads to the topics, and from there out of the choice',
  { tag: '@goodLine' },
  async ({ page, demo }) => {
    demo.state.ask.posts = []
    await signIn(page, demo, 'newcomer')
    await page.goto('#/ask')
    const tab = (name: string) => page.getByRole('tab', { name, exact: true })
    await tab('关注').tap()
    const chooser = page.locator('.first-visit')
    const chosen = chooser.getByRole('button', { pressed: true })
    const next = chooser.getByRole('button', { name: '下一步' })
    await chooser.getByRole('listitem').nth(1).tap()
    await tab('推荐').tap()
    await expect(chooser).toBeHidden()
    await tab('关注').tap()
    // No topic is chosen again after the detour over the other tab; the choice made before has to
    // be still there.
    await next.tap()
    await expect(chooser).toContainText('关注一下你喜欢的专家吧！')
    await chooser.getByRole('listitem').first().tap()
    await page.goBack()
    await expect(chooser).toContainText('关注一下你喜欢的话题吧！')
    await expect(chosen).toHaveCount(1)
    await next.tap()
    await expect(chosen).toHaveCount(1)
    // Both steps have a place in the history: one Back leads from the experts to the topics,
    // another closes the chooser, and the address remains that of the feed.
    await page.goBack()
    await expect(next).toBeVisible()
    await page.goBack()
    await expect(chooser).toBeHidden()
    await expect(page).toHaveURL(/#\/ask$/)
    await expect(page.getByText('赶快去关注你喜欢的内容吧！')).toBeVisible()

    // Each member is offered it once.
    const counts = page.waitForResponse(/attention-count/)
    await page.reload()
    await tab('关注').tap()
    // The chooser is hidden before this answer, too. Without the wait and the pause after it, the
    // check could pass too early to mean anything.
    await counts
    await page.waitForTimeout(1000)
    await expect(chooser).toBeHidden()
    // The same browser goes to another member, who has to be offered the choice: what is
    // remembered belongs to the member, not to the phone.
    await signOut(page)
    await signInByHand(page, 'emma')
    await page.goto('#/ask')
    await tab('关注').tap()
    await expect(next).toBeVisible()
  },
)

test('a look at the tags leaves a new post as it was, and their type chosen', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/ask')
  await page.goto('#/writeArticl/add/question')
  const similar = page.getByText('你的问题可能已经有答案')
  const title = page.getByPlaceholder('填写你的标题')
  await title.fill('跨部门项目推进不动')
  await similar.tap()
  await expect(writing(page)).toBeVisible()
  await title.fill('跨部门项目推进不了')
  await expect(similar).toBeVisible()
  await title.press('Enter')
  await expect(writing(page)).toBeVisible()
  await writing(page).fill('谁都说忙。')

  const tags = page.locator('.tag-row')
  // Finds a tab by name only while it is selected, so being visible means being chosen.
  const type = (name: string) => page.getByRole('tab', { name, selected: true })
  await tags.tap()
  await expect(type('全部')).toBeVisible()
  await page.getByRole('tab', { name: '成长与生活' }).tap()
  await page.getByRole('button', { name: '搜索' }).tap()
  const field = page.getByRole('searchbox')
  await expect(field).toBeFocused()
  // %E5%AE%89 is 安 in UTF-8, so the search for 安全 is held back while the one for 沟通 goes through
  // and is answered first.
  const first = /topicName=%E5%AE%89/
  const letGo = await holdBack(page, first)
  const late = page.waitForResponse(first)
  for (const word of ['安全', '沟通']) {
    await field.fill(word)
    await field.press('Enter')
  }
  const found = page.locator('.found-tags')
  await expect(found).toContainText('沟通')
  letGo()
  await (await late).finished()
  // Having arrived is not having been handled. Once the page is idle, a late answer that replaces
  // the newer result would have done so, and the same check as before gets its meaning.
  await page.evaluate(() => new Promise((resolve) => requestIdleCallback(resolve)))
  await expect(found).toContainText('沟通')
  await page.goBack()
  await expect(type('成长与生活')).toBeVisible()
  await expect(page.locator('.all')).not.toContainText('安全生产')

  const resumed = page.getByText('已恢复上次未提交的内容')
  await page.goBack()
  // Typed slowly, so that a draft restored a moment too late would swallow or displace some of the
  // letters.
  await writing(page).pressSequentially('怎么办？', { delay: 300 })
  await expect(writing(page)).toContainText('怎么办？')
  await expect(resumed).toBeHidden()
  await tags.tap()
  await expect(type('全部')).toBeVisible()
  await page.goBack()
  await expect(resumed).toBeHidden()

  // Here the post is left altogether. Opening it again resumes a draft and says so, and after that
  // a look at the tags must leave the notice standing, as it had to bring none before.
  await page.goBack()
  await expect(page.locator('.feed-card').first()).toBeVisible()
  await page.goto('#/writeArticl/add/question')
  await expect(resumed).toBeVisible()
  await tags.tap()
  await expect(type('全部')).toBeVisible()
  await page.goBack()
  await expect(resumed).toBeVisible()
})

test('another tab of a topic begins at its first post, and "讨论" leads to what was said', async ({
  page,
  demo,
}) => {
  addOldPosts(demo.state.ask, 30)
  await signIn(page, demo)
  await page.goto('#/topicDetails/topic-9')
  const area = page.locator('.list-scroll__area:visible')
  const place = () => area.evaluate((one) => one.scrollTop)
  const cards = page.locator('.feed-card')
  await expect(cards.first()).toBeVisible()
  await expect(async () => {
    await area.evaluate((one) => one.scrollTo(0, one.scrollHeight))
    await expect(page.getByText('往期问答 9')).toBeVisible({ timeout: 1000 })
  }).toPass()
  await page.getByRole('tab', { name: '等待讨论' }).tap()
  await expect(cards.first()).toBeInViewport({ ratio: 1 })
  await expect(page.getByRole('tab', { name: '等待讨论' })).toBeInViewport()

  await page.goto('#/ask')
  const post = card(page, '跨部门项目推进不动，怎么破局？')
  const said = page.locator('.discussion')
  const bar = post.getByRole('button', { name: '讨论(' })
  // The second round opens a question whose discussions have been shown before; the jump has to
  // work then as well.
  for (const _ of ['first', 'again']) {
    await bar.tap()
    await expect(said.first()).toBeInViewport({ ratio: 1 })
    await expect.poll(place).toBeGreaterThan(50)
    await area.evaluate((one) => one.scrollTo(0, 0))
    await page.getByRole('button', { name: '参加讨论' }).tap()
    await expect(writing(page)).toBeVisible()
    await page.goBack()
    // At 0 the place would look right even before the discussions are back; after they are, a
    // second jump would show.
    await expect(said.first()).toBeAttached()
    expect(await place()).toBe(0)
    await page.goBack()
  }
  await post.getByRole('heading').tap()
  await expect(said.first()).toBeAttached()
  // Opened by its title, the same post starts at the top: the jump belongs to the button.
  expect(await place()).toBe(0)
})

test(
  'a draft with its tags stays with its writer, and is published once',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/writeArticl/add/question')
    await page.getByPlaceholder('填写你的标题').fill('赌博心理怎么讲进安全课？')
    await writing(page).fill('学员总觉得事故轮不到自己。')
    await page.locator('.tag-row').click()
    await page.getByRole('button', { name: '安全生产' }).click()
    await page.reload()
    await expect(page.locator('.chosen-tags')).toContainText('安全生产')
    await page.goBack()
    await expect(page.locator('.tag-row')).toContainText('安全生产')
    await page.reload()
    await expect(page.getByPlaceholder('填写你的标题')).toHaveValue('赌博心理怎么讲进安全课？')
    await expect(writing(page)).toHaveText('学员总觉得事故轮不到自己。')

    await publish(page).click()
    await expect(page.getByText('敏感词赌博')).toBeVisible()
    await page.getByPlaceholder('填写你的标题').fill('侥幸心理怎么讲进安全课？')
    // The question is stored but its answer is lost. The page has to find out by itself, report
    // success and leave a single copy.
    disturb(demo, { path: 'question/question', lose: true, times: 1 })
    await publish(page).click()
    await expect(page.getByText(/发布成功/)).toBeVisible()
    const stored = demo.state.ask.posts.filter(({ title }) => title.includes('侥幸'))
    expect(stored).toHaveLength(1)
    expect(stored[0]!.topics).toEqual(['topic-6'])

    await page.goto('#/writeArticl/add/question')
    await expect(page.getByPlaceholder('填写你的标题')).toHaveValue('')
    await expect(page.locator('.tag-row')).toContainText('选择标签')

    // A draft that survives the reload is then given up; the first button asks, the one in the
    // dialog does it, and the tags go with the text.
    await page.getByPlaceholder('填写你的标题').fill('算了')
    await page.getByRole('button', { name: '安全生产' }).click()
    await page.reload()
    await expect(page.locator('.tag-row')).toContainText('安全生产')
    await page.getByRole('button', { name: '放弃' }).click()
    await page.getByRole('dialog').getByRole('button', { name: '放弃' }).click()
    await expect(page.locator('.tag-row')).toContainText('选择标签')
  },
)

test('two tabs with a new post: publishing one leaves the other as it was written', async ({
  page,
  demo,
}) => {
  const title = (tab: Page) => tab.getByPlaceholder('填写你的标题')
  // The text repeats the title with 说明 behind it, so `holds` notices when title and text of
  // different drafts are mixed.
  const write = async (tab: Page, words: string) => {
    await title(tab).fill(words)
    await writing(tab).fill(`${words}说明`)
  }
  const holds = async (tab: Page, words: string) => {
    await expect(title(tab)).toHaveValue(words)
    await expect(writing(tab)).toHaveText(`${words}说明`)
  }
  await signIn(page, demo)
  await page.goto('#/writeArticl/add/question')
  await write(page, '带教记录怎么写？')
  const other = await page.context().newPage()
  await signIn(other, demo)
  await other.goto(page.url())
  // Both tabs share one storage, so the second begins with the draft of the first and turns away
  // from it with the next words.
  await holds(other, '带教记录怎么写？')
  await write(other, '工位怎么申请？')
  await page.bringToFront()
  await page.waitForTimeout(500)
  await holds(page, '带教记录怎么写？')

  await publish(other).click()
  await expect(other.getByText(/发布成功/)).toBeVisible()
  // The event is sent by hand, so what the page does on coming back into view happens without
  // depending on the browser to report it.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await page.waitForTimeout(500)
  await holds(page, '带教记录怎么写？')
  // The reload drops what is held in memory; the first draft must be in the storage still,
  // although the other tab has published its own.
  await page.reload()
  await holds(page, '带教记录怎么写？')
})

test(
  'a share without words goes out, and can be changed',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/ask')
    await expect(page.locator('.feed-card').first()).toBeVisible()
    const name =
      'Structured Communication for Project Managers: How to Lead Difficult Conversations'
    await page.goto(`#/share/add/course-1/1?title=${encodeURIComponent(name)}`)
    const title = page.getByPlaceholder('填写你的分享标题')
    // The name has 82 characters and the field takes the first 60, so the title ends with 'How to
    // Lead D'.
    await expect(title).toHaveValue(name.slice(0, 60))
    await title.fill('推荐这门课')
    const shared = page.locator('.feed-card', { hasText: '推荐这门课' })
    await tapUntil(publish(page), shared)
    await shared.getByRole('button', { name: '操作' }).click()
    await page.getByRole('button', { name: '编辑', exact: true }).click()
    await expect(title).toHaveValue('推荐这门课')
    await writing(page).fill('半小时就能学完。')
    await tapUntil(publish(page), shared.filter({ hasText: '半小时就能学完。' }))
    // The change of text must not lose what is shared. The type is stored as a number though the
    // address gave it as text.
    expect(demo.state.ask.posts.at(-1)!.shared).toMatchObject({ id: 'course-1', type: 1 })
  },
)

test(
  'lines that a keyboard puts in at once leave the caret behind them, as far apart as readers see them',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    const gap = (text: Locator) =>
      text.locator('p').evaluateAll(([line, next]) => {
        return next!.getBoundingClientRect().top - line!.getBoundingClientRect().bottom
      })
    await signIn(page, demo)
    await page.goto('#/writeArticl/add/question')
    await page.getByPlaceholder('填写你的标题').fill('夜班交接要点')
    await writing(page).focus()
    // `insertText` puts in the whole text without key presses, newline included. The full stop
    // typed after it shows where the caret stands: it has to end the second paragraph.
    await page.keyboard.insertText('先看记录。\n再看现场')
    await page.keyboard.type('。')
    await expect(writing(page).locator('p')).toHaveText(['先看记录。', '再看现场。'])
    const written = await gap(writing(page))
    await publish(page).click()
    await expect(page.getByText(/发布成功/)).toBeVisible()
    await page.goto(`#/qDetails/${demo.state.ask.posts.at(-1)!.id}/1`)
    await expect(page.getByText('再看现场。')).toBeVisible()
    // `toBeCloseTo` lets pass less than 0.005 px, which covers rounding and nothing that could be
    // seen.
    expect(await gap(page.locator('.post-text').first())).toBeCloseTo(written)
  },
)

test('whoever has left the editor stays where they went', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/ask')
  await page.getByRole('button', { name: '发布内容' }).click()
  await page.getByRole('button', { name: '发布内容' }).last().click()
  await page.getByPlaceholder('填写你的标题').fill('班前会十分钟够不够？')
  await writing(page).fill('大家都怎么安排？')
  await page.getByRole('button', { name: '安全生产' }).click()
  // The delay keeps the request open while the editor is left and another post is opened. Its
  // success may then be told, but must not move the page.
  disturb(demo, { path: 'question/question', delay: 1500 })
  await publish(page).click()
  await page.goBack()
  await card(page, '新人如何快速熟悉公司的产品线？').getByRole('heading').click()
  await expect(page.getByText('发布成功')).toBeVisible()
  await expect(page).toHaveURL(/qDetails/)
  expect(demo.state.ask.posts.at(-1)!.topics).toEqual(['topic-6'])
  // The finished request has to clear the draft even though its editor was gone.
  await page.goto('#/writeArticl/add/question')
  await expect(page.locator('.tag-row')).toContainText('选择标签')
})

test(
  'a subscription is paid once, also when its answer gets lost',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/qDetails/article-8/2')
    disturb(demo, { path: 'front/subscription', lose: true, times: 1 })
    await page.getByRole('button', { name: '订阅（20积分）' }).click()
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
    await expect(page.getByText('Every feature has a sponsor')).toBeVisible()
    // A second charge of 20 would have left 20.
    expect(demo.state.engagement.points.get('member-1')).toBe(40)

    await page.goto('#/expertDetails/expert-21')
    await page.getByRole('button', { name: '订阅（9999积分）' }).click()
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
    await expect(page.getByText('用户积分不足')).toBeVisible()
    await expect(page.getByRole('button', { name: '订阅（9999积分）' })).toBeEnabled()
  },
)

test('a paid text opens by itself, though answers are behind, and is not offered again', async ({
  page,
  demo,
}) => {
  const { control } = demo.state
  control.lag = new Map()
  await signIn(page, demo)
  await page.goto('#/qDetails/article-8/2')
  await page.getByRole('button', { name: '订阅（20积分）' }).tap()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).tap()
  await expect(page.getByText('Every feature has a sponsor')).toBeVisible()

  // Another copy is further behind.
  control.lagLasts = 60_000
  // The lag lasts a minute now, longer than the checks are meant to wait. They can't pass by
  // waiting, so the page has to know of the purchase while answers are still behind.
  await page.reload()
  await expect(page.locator('.gate')).toContainText('已订阅（20积分）')
  await page.goto('#/expertDetails/expert-4')
  await expect(page.locator('.subscription')).toContainText('已订阅（20积分）')
})

test('a long feed shows every post once, with topics between them', async ({ page, demo }) => {
  test.slow()
  addOldPosts(demo.state.ask, 40)
  await exposeStore(page)
  await signIn(page, demo)
  await page.goto('#/ask')
  const area = page.locator('.list-scroll__area').first()
  const rows = () =>
    page.evaluate(() =>
      window.appStore.state.ask.askMessageDatasAll.map((row) =>
        'id' in row ? String(row.id) : 'topics',
      ),
    )
  await expect(page.locator('.feed-card').first()).toBeVisible()
  let isOffline = false
  while (!(await page.getByText('没有更多了').isVisible())) {
    // Past 45 rows one request for more fails, once; `isOffline` keeps the rule from being set
    // again in later rounds. The feed has to go on after it without a gap or a repeated post.
    const before = await rows()
    if (before.length > 45 && !isOffline) {
      isOffline = true
      disturb(demo, { path: 'scroll/recommend', status: 500, times: 1 })
    }
    // Stops 50 px short of the end, so the wheel still has a way to go and reaches it with a
    // scroll of its own.
    await area.evaluate((one) => one.scrollTo(0, one.scrollHeight - one.clientHeight - 50))
    await area.hover()
    await page.mouse.wheel(0, 400)
    await page.waitForTimeout(500)
  }
  const all = await rows()
  // Forty posts stand before the topics, at index 0 to 39. The sizes below are equal if no row
  // occurs twice, 'topics' included.
  expect(all.indexOf('topics')).toBe(40)
  expect(all.filter((id) => id === 'topics')).toHaveLength(1)
  expect(new Set(all).size).toBe(all.length)
  const visible = demo.state.ask.posts.filter((one) => one.auditStatus === 1 && !one.isAccused)
  for (const { id } of visible) expect(all).toContain(id)
})

test('what was closed meanwhile takes no discussion, and the text stays', async ({
  page,
  demo,
  browser,
}) => {
  await signIn(page, demo, 'emma')
  await page.goto('#/qDetails/question-11/1')
  await page.getByRole('button', { name: '参加讨论' }).click()
  await writing(page).fill('先讲一个身边的事故。')

  const manager = await otherPhone(browser, demo)
  await manager.goto('#/qDetails/question-11/1')
  const menu = manager.getByRole('button', { name: '操作' }).first()
  await menu.click()
  await manager.getByRole('button', { name: '关闭', exact: true }).click()
  await manager.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(manager.getByText('该内容已关闭')).toBeVisible()

  await publish(page).click()
  await expect(page.getByText('该内容已经关闭，不能参与讨论')).toBeVisible()
  await expect(writing(page)).toHaveText('先讲一个身边的事故。')

  await menu.click()
  await manager.getByRole('button', { name: '激活' }).click()
  await manager.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(manager.getByText('该内容已关闭')).toBeHidden()
  // Nothing is typed again: the text that was refused goes out as it stands once the question is
  // open.
  await publish(page).click()
  await expect(page.getByText('回复成功')).toBeVisible()
  await expect(page.locator('.discussion').first()).toContainText('先讲一个身边的事故。')
})

test(
  'a discussion whose answer and search got lost is not posted again',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/sendMessage/question-11/1/qDetails')
    await writing(page).fill('先讲昨天的事。')
    // The half second leaves time to replace the rules while the request is open; the new list
    // holds this rule again so that the answer is lost all the same.
    const lost = { path: 'ask-bar/discuss', delay: 500, lose: true, times: 1 }
    disturb(demo, lost)
    const sending = page.waitForRequest('**/ask-bar/discuss')
    await publish(page).click()
    await sending
    // With the search for the member's own replies failing as well, the page can't tell whether
    // the discussion was stored, though it was.
    disturb(demo, lost, { path: 'discuss/my-reply-page-merge', status: 500, times: 1 })
    const stored = () =>
      demo.state.ask.discussions.filter(({ text }) => text === '先讲昨天的事。').length
    await expect.poll(stored).toBe(1)
    await expect(publish(page)).toBeEnabled()
    await page.reload()
    await expect(writing(page)).toHaveText('先讲昨天的事。')
    // This time the search works, finds the discussion of before and reports success without
    // posting.
    await publish(page).click()
    await expect(page.getByText('回复成功')).toBeVisible()
    expect(stored()).toBe(1)
  },
)

test('whoever may have posted a discussion already decides whether it goes again', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/sendMessage/question-11/1/qDetails')
  await writing(page).fill('先讲昨天的事。')
  // Its author finds it some seconds later.
  demo.state.control.lag = new Map()
  disturb(demo, { path: 'ask-bar/discuss', lose: true, times: 1 })
  await publish(page).click()
  await expect(page.getByText('暂时无法确认是否已成功')).toBeVisible()
  // With a lag of 20 seconds the discussion is not found at the second attempt either, so the
  // member is asked. 先不发 declines, and the first copy remains the only one.
  demo.state.control.lagLasts = 20_000
  await publish(page).click()
  await page.getByRole('button', { name: '先不发' }).tap()
  await expect(publish(page)).toBeEnabled()
  expect(demo.state.ask.discussions.filter(({ text }) => text === '先讲昨天的事。')).toHaveLength(1)
})

// WeChat takes no files.
test(
  'a recorded video arrives before its editor is left for the tags, and stays through a reload',
  { tag: '@outsideWeChat' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/ask')
    await page.getByRole('button', { name: '发布内容' }).click()
    disturb(demo, { path: 'upload-normal-file', drop: true })
    const asked = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: '录视频' }).click()
    const buffer = Buffer.alloc(3000)
    await (await asked).setFiles({ name: 'clip.mp4', mimeType: 'video/mp4', buffer })
    const retry = page
      .getByRole('group', { name: 'clip.mp4' })
      .getByRole('button', { name: '重试' })
    await expect(retry).toBeVisible()
    // The upload has failed and waits for its retry, so leaving for the tags is refused and the
    // address stays.
    await page.locator('.tag-row').click()
    await expect(page.getByText('还有图片未上传完成')).toBeVisible()
    await expect(page).toHaveURL(/writeArticl/)
    disturb(demo)
    await retry.click()
    await expect(page.getByText('播放视频')).toBeVisible()
    await page.getByPlaceholder('填写你的标题（必填）').fill('换模只要八分钟')
    await page.reload()
    await expect(page.getByText('播放视频')).toBeVisible()
    await publish(page).click()
    // There is no post with this title until the publication is through; `?.` gives undefined till
    // then and the poll goes on.
    await expect
      .poll(() => demo.state.ask.posts.find(({ title }) => title === '换模只要八分钟')?.video)
      .toMatch(/upload-1/)
  },
)

// WeChat takes no files.
test(
  'whoever gives up a recording in the app is back where they were',
  { tag: '@outsideWeChat' },
  async ({ page, demo }) => {
    // Installed before the page is opened. The camera answers with 用户取消, which is the member's own
    // decision and must not be reported as a failed upload.
    await installShell(page, {
      platform: 'ios',
      answers: { openCamera: { failure: '用户取消' } },
    })
    await signIn(page, demo)
    await page.goto('#/ask')
    await page.getByRole('button', { name: '发布内容' }).tap()
    // Waited for from before the tap, since the editor stands there for a moment only and a later
    // look could miss it.
    const opened = page.waitForURL(/writeArticl/)
    await page.getByRole('button', { name: '录视频' }).tap()
    await opened
    await expect(page).toHaveURL(/#\/ask$/)
    await expect(page.getByText('上传失败')).toHaveCount(0)
  },
)

// WeChat takes no files.
test('a discussion may be a picture alone', { tag: '@outsideWeChat' }, async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/sendMessage/question-1/1/qDetails')
  await page.getByRole('button', { name: '添加图片' }).click()
  const asked = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '手机相册选择' }).click()
  disturb(demo, { path: 'system/file/upload', drop: true })
  await (await asked).setFiles('demo/media/square.jpg')
  const retry = page.getByRole('button', { name: '重试' })
  await expect(retry).toBeVisible()
  await publish(page).click()
  await expect(page.getByText('还有图片未上传完成')).toBeVisible()
  disturb(demo)
  await retry.click()
  await expect(writing(page).locator('img[src*=upload]')).toBeVisible()
  await tapUntil(publish(page), page.getByText('回复成功'))
  expect(demo.state.ask.discussions.at(-1)).toMatchObject({ postId: 'question-1', text: '' })
})

// WeChat takes no files.
test(
  'what is still being uploaded arrives in its draft though the editor was left',
  { tag: '@outsideWeChat' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/ask')
    const letThrough = await holdBack(page, '**/system/file/upload*')

    const open = async () => {
      // An open dialog holds a second button of the same name, which would make the first click
      // ambiguous.
      await expect(page.getByRole('dialog')).toBeHidden()
      await page.getByRole('button', { name: '发布内容' }).click()
      await page.getByRole('dialog').getByRole('button', { name: '发布内容' }).click()
    }
    await open()
    await page.getByRole('button', { name: '添加图片' }).click()
    const asked = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: '手机相册选择' }).click()
    await (await asked).setFiles('demo/media/square.jpg')
    const upload = page.getByRole('group', { name: 'square.jpg' })
    await expect(upload).toBeVisible()
    await page.goBack()
    await open()
    await expect(upload).toBeVisible()
    // The editor is closed when the upload is let through, so the picture must get into the stored
    // draft and not into an open editor.
    await page.goBack()
    const arrived = page.waitForResponse('**/system/file/upload*')
    letThrough()
    await arrived
    await open()
    await expect(writing(page).locator('img[src*=upload]')).toBeVisible()
  },
)

// Somebody else changes a post seconds after the member's deletion.
test(
  'a manager of a post looks after its discussions, and lost answers are asked for again',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    // Their records tell nothing of the post.
    await page.route('**/ask-bar/discuss?*', async (route) => {
      // The real answer is fetched and passed on without `question` and `isManager`. The reviver
      // sees every depth, and returning undefined removes a property; status and headers stay.
      const response = await route.fetch()
      const unsaid = ['question', 'isManager']
      const json: unknown = JSON.parse(await response.text(), (name, value: unknown) =>
        unsaid.includes(name) ? undefined : value,
      )
      await route.fulfill({ response, json })
    })
    await signIn(page, demo)
    await page.goto('#/ask')
    const post = card(page, '跨部门项目推进不动，怎么破局？')
    await expect(post.locator('.feed-bar')).toContainText('讨论(24)')
    await post.getByRole('heading').click()
    // A discussion without replies, so its deletion lowers the count by one, from 24 to 23.
    const said = page.locator('.discussion').filter({ hasNotText: '回复（' }).first()
    await said.getByRole('button', { name: '操作' }).click()
    disturb(demo, { path: 'ask-bar/discuss/*', method: 'DELETE', lose: true, times: 1 })
    await page.getByRole('button', { name: '删除', exact: true }).click()
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
    await expect(page.getByText('删除成功')).toBeVisible()
    await page.goBack()
    await expect(post.locator('.feed-bar')).toContainText('讨论(23)')

    // This visit loads the tags as they were. When somebody else then changes them, the edit of
    // the title must keep the new ones and not send back the old.
    await page.goto('#/writeArticl/edit/question?id=question-2')
    await expect(page.locator('.tag-row')).toContainText('客户服务')
    await page.goBack()
    await expect(post).toBeVisible()
    const edited = demo.state.ask.posts.find(({ id }) => id === 'question-2')!
    edited.topics = ['topic-6']
    await page.goto('#/writeArticl/edit/question?id=question-2')
    // A title filled in before the post has arrived could be overwritten by it.
    await expect(page.getByPlaceholder('填写你的标题')).not.toHaveValue('')
    await page.getByPlaceholder('填写你的标题').fill('新人怎样熟悉产品线？')
    disturb(demo, { path: 'update-question-app', lose: true, times: 1 })
    await publish(page).click()
    await expect(page.getByText('编辑成功')).toBeVisible()
    expect(edited.topics).toEqual(['topic-6'])
  },
)
