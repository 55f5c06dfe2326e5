/*
 * Drives typed and spoken search in the browser and compares what is shown with what the demo
 * server was asked. The tests change the server's state directly, to hold back an answer or to
 * give experts a topic, and read its list of requests afterwards. For speech, a double of the
 * native shell plays the recogniser: the page starts listening, and the test answers that call
 * with words.
 */
import { expect, signIn, test } from './fixtures'
import { installShell } from './shell'
import { exposeStore } from './store'

// Each page is asked for once.
test(
  'text search answers the query that is shown, through edits, a late reply, a killed app and a sign-out',
  { tag: '@goodLine' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await exposeStore(page)
    await page.goto('#/fullSearch/all?id=1')
    const box = page.getByRole('searchbox')
    const found = page.locator('.found-group')
    // A group is known by a button in it whose name contains the given text.
    const group = (name: string) => found.filter({ has: page.getByRole('button', { name }) })
    // Filling alone starts no search; Enter does. The test relies on that further down, where a
    // word is typed but not sent.
    const search = async (text: string) => {
      await box.fill(text)
      await box.press('Enter')
    }
    await expect(page.getByRole('button', { name: '安全生产' })).toBeVisible()

    // Holds one answer about exams for 1.5 seconds. The first search uses it up, so the second is
    // answered sooner and the older answer comes last.
    demo.state.control.disturbances = [{ path: 'exam/exam/activity-list', delay: 1500, times: 1 }]
    // Listening begins before the search, or the request could pass unnoticed. It is not awaited
    // here, since nothing has been sent yet.
    const late = page.waitForRequest(/exam\/exam\/activity-list/)
    await search('安全')
    await search('项目')
    await expect(group('考试')).toContainText('项目管理认证模拟考')
    await (await late).response()
    // The text is absent already, so the next check would pass at once; the pause gives the late
    // answer time to do harm.
    await page.waitForTimeout(300)
    await expect(group('考试')).not.toContainText('安全')

    // Typed but not searched: the next page must still belong to 项目, which is why the third
    // request below reads 项目 and 2.
    await box.fill('另一个')
    await group('内容').getByRole('button', { name: '查看更多' }).click()
    await expect(group('内容')).toContainText('第一句话怎么跟客户说')
    const asked = demo.state.requests.filter(({ path }) => path.endsWith('find-search-content'))
    expect(asked.map(({ query }) => [query.name, query.page])).toEqual([
      ['安全', '1'],
      ['项目', '1'],
      ['项目', '2'],
    ])

    // Held for a minute, the exams are still missing when the page is reloaded. The delay counts
    // once, so a new request after the reload is answered normally.
    demo.state.control.disturbances = [{ path: 'exam/exam/activity-list', delay: 60_000, times: 1 }]
    await search('安全')
    await page.waitForTimeout(300)
    await page.reload()
    await expect(found).toHaveCount(11)
    await expect(box).toHaveValue('安全')

    // The groups that were open stay so in another language.
    const first = found.first().locator('.found-group__rows')
    await expect(first).toBeVisible()
    await page.evaluate(() => localStorage.setItem('LanguageSelection', 'en'))
    await page.reload()
    // Shows that the other language is in effect before the open group is looked at.
    await expect(page.getByRole('button', { name: 'Course', exact: true })).toBeVisible()
    await expect(first).toBeVisible()
    await page.evaluate(() => localStorage.setItem('LanguageSelection', 'zh'))
    await page.reload()

    await page.getByRole('button', { name: '关闭搜索结果' }).click()
    await expect(box).toHaveValue('')
    await page.getByRole('button', { name: '安全生产', exact: true }).click()
    await expect(group('课程')).toBeVisible()
    // A topic is searched by its id instead of its words, with eleven requests for the eleven
    // groups.
    const byTopic = demo.state.requests.filter(({ query }) => query.topicId === 'topic-6')
    expect(byTopic).toHaveLength(11)

    // Signing out through the store leaves the page loaded, so the results, the word and the
    // recent searches have to be cleared by the client itself.
    await page.evaluate(() => window.appStore.commit('USER_SIGNOUT'))
    await expect(found).toHaveCount(0)
    await expect(box).toHaveValue('')
    await expect(page.getByText('最近搜索')).toHaveCount(0)
  },
)

test('a search within one kind leaves the results of the whole as they were', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // A screen that was left may still be in the document, and a locator that matches two boxes
  // fails; only the visible one counts.
  const box = page.getByRole('searchbox').and(page.locator(':visible'))
  const found = page.locator('.found-group:visible')
  await page.goto('#/fullSearch/all?id=1')
  await box.fill('安全')
  await box.press('Enter')
  await expect(found).toHaveCount(11)
  // Folded here, the exams would be all that is found there.
  await page.getByRole('button', { name: '考试', exact: true }).tap()
  await page.goto('#/fullSearch/exam?id=1')
  await box.fill('项目')
  await box.press('Enter')
  await expect(found).toHaveCount(1)
  await expect(found.getByText('项目管理认证模拟考')).toBeVisible()
  await page.goBack()
  await expect(found).toHaveCount(11)
  await expect(box).toHaveValue('安全')

  // The next word may be there before the results go.
  await box.fill('急救')
  await page.getByRole('button', { name: '关闭搜索结果' }).tap()
  await expect(found).toHaveCount(0)
  await expect(box).toHaveValue('急救')
})

test('more experts are seen as they come, and a cleared search can be typed in', async ({
  page,
  demo,
}) => {
  // Done before the page asks, so that more experts match than the five shown at first.
  for (const expert of demo.state.ask.experts) expert.topics = ['topic-6']
  await signIn(page, demo)
  await page.goto('#/fullSearch/expert?id=1')
  const box = page.getByRole('searchbox')
  await box.fill('安全生产')
  await box.press('Enter')
  const experts = page.locator('.expert-strip button')
  await expect(experts).toHaveCount(5)
  // A reader begins there, and a phone's keyboard has led to it.
  const title = page.locator('.found-group button').first()
  await expect(title).toBeFocused()
  await expect(title).toHaveCSS('outline-style', 'none')
  await page.getByRole('button', { name: '查看更多' }).tap()
  // Counted from zero, this is the sixth expert, the first of those added. The ratio of 1 wants it
  // wholly in view.
  await expect(experts.nth(5)).toBeInViewport({ ratio: 1 })

  await page.getByRole('button', { name: '清空' }).tap()
  await expect(box).toBeFocused()
})

// Each opening listens by itself.
test(
  'the voice assistant hears, asks back, finds and stops listening unseen',
  { tag: '@straightIn' },
  async ({ page, demo }) => {
    // Has to come before the page is opened, so it stands ahead of the sign-in.
    const shell = await installShell(page, { platform: 'android' })
    await signIn(page, demo)
    await page.goto('#/fullSearch/all?id=2&isAwaken=1')
    // Answers the latest startAsr call as the recogniser would, with a JSON text; tell keeps
    // trying until the page has such a call.
    const say = (content: string) =>
      shell.tell('startAsr', JSON.stringify({ type: 'asr', data: { content } }))
    const hint = page.locator('.voice-button p')
    // Only the wake phrase listens at once, never a link.
    await page.locator('.voice-button button').tap()
    await expect(hint).toHaveText('轻点一下立刻搜索')
    // This one call came from the tap. The wake phrase below brings the second, and the address
    // then ends without isAwaken.
    expect(await shell.calls('startAsr')).toHaveLength(1)
    await shell.tell('startAsr', JSON.stringify({ type: 'wp', data: { content: '小知' } }))
    await expect.poll(async () => (await shell.calls('startAsr')).length).toBe(2)
    await expect(page).toHaveURL(/id=2$/)

    await say('安全')
    const meaning = page.locator('.voice-search__meanings').getByText('安全的全部内容')
    await meaning.click()
    const courses = page.locator('.voice-section').first()
    const course = courses.getByRole('button', { name: '安全生产警示教育' })
    await course.click()
    await expect(page).toHaveURL(/study/)
    await page.goBack()
    await expect(course).toBeFocused()
    // Choosing a meaning was a step of its own, so going back offers the choice again.
    await page.goBack()
    await meaning.click()
    await expect(course).toBeVisible()

    await page.getByRole('button', { name: '语音搜索' }).click()
    await say('看下热门的课程')
    await expect(courses.locator('li')).toHaveCount(4)
    await courses.getByRole('button', { name: '查看全部' }).click()
    await expect(courses.locator('li')).toHaveCount(5)

    await page.getByRole('button', { name: '语音搜索' }).click()
    await say('量子纠缠')
    await page.getByRole('button', { name: '手动搜索' }).click()
    await expect(page.getByRole('searchbox')).toBeVisible()

    await page.getByRole('button', { name: '语音搜索' }).click()
    // The other face's icon gives way to that of this one, which listens.
    await expect(page.getByText('手动搜索')).toBeVisible()
    await page.getByRole('button', { name: '语音搜索' }).click()
    await expect(hint).toHaveText('轻点一下立刻搜索')
    // Earlier listening may have been stopped too, so the count is taken now and one more is
    // expected.
    const stopped = (await shell.calls('stopAsr')).length
    const { length } = demo.state.assistant.said
    await page.getByRole('button', { name: '取消' }).click()
    await expect.poll(async () => (await shell.calls('stopAsr')).length).toBe(stopped + 1)
    // The shell still delivers words after the cancel; they must not reach the assistant, whose
    // count stays the same.
    await say('我今天有什么任务')
    await page.waitForTimeout(1500)
    expect(demo.state.assistant.said).toHaveLength(length)
  },
)
