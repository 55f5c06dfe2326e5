/*
 * Follows a member through subjects: the list, the ordered items, the map of levels and the ways
 * back out of them. Each test starts signed in, with a rule under which documents are finished
 * quickly, and then works through rows, cards and hearts that are looked up among what is visible.
 * Late, lost or failing answers are arranged in the demo's state or by routes, and the tests check
 * that the screen shown at that moment isn't spoilt by them. Where something must not happen, a
 * short fixed wait comes before the last look.
 */
import type { Page } from '@playwright/test'
import { expect, holdBack, signIn, test } from './fixtures'
import { installShell } from './shell'
import { tapInPlace } from './touch'

const card = (page: Page, name: string) => page.locator('.subject-card').filter({ hasText: name })
/**
 * Only rows in sight, since those of another screen or tab may be in the document as well. The
 * name may be any part of the row's text.
 */
const item = (page: Page, name: string) =>
  page.locator('.item-row:visible').filter({ hasText: name })
const items = (page: Page) => page.locator('.item-row:visible .item-row__name')
/** The recommended ones come above the list, and push it. */
async function openSubjects(page: Page): Promise<void> {
  await page.goto('#/study/subject/index')
  await expect(page.locator('.hot-subjects')).toBeVisible()
}
/**
 * A subject and a course each have a heart, and the first test goes from one to the other and
 * back. It has to find the one on the screen in front.
 */
const heart = (page: Page) => page.locator('.study-bar__collect:visible')

test.beforeEach(async ({ page, demo }) => {
  await signIn(page, demo)
  // Documents are read in no time.
  const rule = demo.state.system.rules.get('COURSE_STUDY_TIME_STATISTICS_RULE') as object
  // Changed in place, so that the other fields of the rule keep their values.
  Object.assign(rule, { courseCompletionRules: 2 })
})

test(
  'in an ordered subject each item opens the next; its heart is its own',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await openSubjects(page)
    await page.locator('.filter-bar button').nth(1).tap()
    await page.getByRole('button', { name: '好评' }).tap()
    await card(page, '新任经理 90 天训练营').tap()
    // The test comes after the handbook and is still locked: the tap only brings the word about
    // the earlier items. The same tap after the handbook is done opens it.
    await item(page, '管理基础测验').tap()
    await expect(page.getByText('请先学完前面的章节')).toBeVisible()
    await item(page, '新任经理行动手册').tap()
    // A busy machine takes long to open it.
    await expect(item(page, '新任经理行动手册')).toContainText('已完成', { timeout: 60_000 })
    // The mark has to survive a new load of the client, not only stand in the page that has just
    // seen the end of the document.
    await page.reload()
    await expect(item(page, '新任经理行动手册')).toContainText('已完成')
    await item(page, '管理基础测验').tap()
    await page.getByRole('button', { name: '以后再来' }).tap()

    // Emptied so that the numbers below are exact: one entry for the subject, then a second for
    // the course.
    demo.state.study.collects = []
    await heart(page).tap()
    await expect(heart(page)).toHaveAttribute('aria-pressed', 'true')
    await item(page, '结构化思维与表达').tap()
    await expect(page).toHaveURL(/course-13/)
    await heart(page).tap()
    await expect.poll(() => demo.state.study.collects.length).toBe(2)
    // Courses and live sessions ask at the same time.
    demo.state.control.disturbances = [
      { path: 'system/collect', method: 'GET', lose: true, times: 2 },
    ]
    // The answers that would tell the state of the heart are lost now, so it has to keep what the
    // member chose. The next tap then takes the heart away instead of setting it again.
    await page.goBack()
    await expect(heart(page)).toHaveAttribute('aria-pressed', 'true')
    await heart(page).tap()
    await expect(heart(page)).toHaveAttribute('aria-pressed', 'false')
    // The array has to match in length, too: the entry of the subject is gone, and that of the
    // course is untouched.
    expect(demo.state.study.collects).toMatchObject([{ businessId: 'course-13' }])
  },
)

test('a course whose last seconds count once the member is back opens the next item', async ({
  page,
  demo: { state },
}) => {
  state.control.lag = new Map()
  const known = { studyTime: 60, begunAt: 0, before: 0, touchedAt: 1 }
  state.study.courseStatuses.set('member-1 course-13', 1)
  // The video of this course is already finished, so the document opened below is what the course
  // still lacks.
  state.study.standings.set('member-1 course-13 13_lesson-sd.mp4', {
    ...known,
    finishStatus: 2,
    lessonLocation: '60',
  })
  await page.goto('#/study/subject/detail/subject-1')
  await item(page, '结构化思维与表达').tap()
  const isSent = page.waitForRequest(/doc-progress/)
  // The report goes out but stays unanswered. The member is back in the subject before it can
  // count.
  const letGo = await holdBack(page, /doc-progress/)
  await tapInPlace(
    page.locator('.section-row', { hasText: '课程讲义' }).getByRole('button').first(),
  )
  await isSent
  // The subject asks for its progress on the way back, and this answer still says 0 of 9. Only
  // then is the report let go, so the 1 has to come from a further update and not from a lucky
  // order.
  const isRead = page.waitForResponse(/chapter-progress/)
  await page.goBack()
  await isRead
  await expect(page.getByText('必修已完成 0/9')).toBeVisible()
  letGo()
  await expect(page.getByText('必修已完成 1/9')).toBeVisible()
  await expect(item(page, '结构化思维与表达')).toContainText('已完成')
})

// The flow writes the answers itself.
test(
  'another order, what is to go on with and a long description stand where the member looks',
  { tag: ['@goodLine', '@usualForm'] },
  async ({ page }) => {
    // Long enough for the description to be cut and to have a button that opens it, with a sound
    // at its very end.
    const lines = Array.from({ length: 60 }, (_, line) => `<p>第 ${line + 1} 周的安排</p>`)
    lines.push('<audio controls src="/files/podcast.mp3"></audio>')
    await page.route('**/register-pc', async (route) => {
      const response = await route.fetch()
      const json = { ...(await response.json()), description: lines.join('') }
      await route.fulfill({ response, json })
    })
    await page.route('**/chapter-progress?*', async (route) => {
      const response = await route.fetch()
      const json = await response.json()
      const [done] = json[0].courseChapterSections
      // Twenty finished copies of one section, each with an id of its own, push the first
      // unfinished item far down. Without them it would be in view anyway and the scrolling would
      // prove nothing.
      json[0].courseChapterSections = Array.from({ length: 20 }, (_, place) => ({
        ...done,
        id: `done-${place}`,
        progress: { finishStatus: 2 },
      }))
      await route.fulfill({ response, json })
    })
    await page.goto('#/study/subject/index')
    // Far down the list before the order changes, so that the first card is in view afterwards
    // only if the list has gone back up.
    await page.locator('.subject-card').nth(12).scrollIntoViewIfNeeded()
    await page.locator('.filter-bar button').nth(1).tap()
    const isOrdered = page.waitForResponse(/orderBy=2/)
    await page.getByRole('button', { name: '好评' }).tap()
    await isOrdered
    await expect(page.locator('.subject-card').first()).toBeInViewport()
    await card(page, '新任经理 90 天训练营').tap()

    const next = item(page, '第一次团队会议')
    await expect(next).toBeInViewport()
    // Moves away from the item again; the tap on the offer has to bring it back into view.
    await items(page).first().scrollIntoViewIfNeeded()
    await page.locator('.stage-offer').tap()
    await expect(next).toBeInViewport()
    await page.getByRole('tab', { name: '简介' }).tap()
    await page.getByRole('button', { name: '展开' }).tap()
    const song = page.locator('.cut-html audio')
    await song.evaluate((player: HTMLAudioElement) => player.play())
    await page.getByRole('tab', { name: '章节目录' }).tap()
    // Leaving the tab hides the player without removing it, so it has to be stopped expressly.
    await expect(song).toHaveJSProperty('paused', true)
    await page.getByRole('tab', { name: '简介' }).tap()
    await page.getByRole('button', { name: '收起' }).tap()
    // Folded up from its lower end, the text has to be shown from its start, or the member would
    // be left below it.
    await expect(page.getByText('第 1 周的安排')).toBeInViewport()
  },
)

test('late answers stay with their subject, and a refused one leads back', async ({
  page,
  demo,
}) => {
  await openSubjects(page)
  demo.state.control.disturbances = [
    { path: 'subject/chapter-progress', delay: 1500, times: 1 },
    { path: 'front/find-by-ids', status: 500 },
  ]
  const late = page.waitForResponse(/chapter-progress/)
  await card(page, '新任经理 90 天训练营').tap()
  // The question about the first subject has to be on its way before the other one is opened;
  // otherwise no late answer would exist.
  await page.waitForRequest(/chapter-progress/)
  await page.evaluate(() => (window.location.hash = '#/study/subject/detail/subject-7'))
  // Checks the number and the order of the rows as well as their names. The same three have to be
  // there after the late answer, which belongs to the subject that was left.
  await expect(items(page)).toHaveText([/新人启航手册/, '入职知识测验', '新员工入职第一课'])
  await late
  await page.waitForTimeout(300)
  await expect(items(page)).toHaveCount(3)

  await page.goBack()
  await expect(item(page, '新任经理行动手册')).toBeVisible()
  await page.getByRole('tab', { name: '简介' }).tap()
  await page.getByRole('button', { name: '金牌客服成长之路' }).tap()
  await expect(page.getByText('该专题不适配在APP上学习，请您转至电脑学习哦')).toBeVisible()
  await page.getByRole('button', { name: '确认' }).tap()
  await expect(card(page, '新任经理 90 天训练营')).toBeVisible()
})

test('a link that another app opens over a refusal leads where it says', async ({ page }) => {
  const shell = await installShell(page, { platform: 'ios' })
  await page.goto('#/study/subject/detail/subject-3')
  const refusal = page.getByText('该专题不适配在APP上学习，请您转至电脑学习哦')
  await expect(refusal).toBeVisible()
  // The app is brought to the front first, and then the link is handed to it, as when another app
  // opens it.
  await shell.fire('resume')
  await shell.tell('getUniversalLinks', 'https://a.example/?id=question-1&type=8')
  await expect(refusal).toBeHidden()
  // Whoever waited for the refusal would go back by now.
  await page.waitForTimeout(500)
  // Looked at only after the wait: closing the refusal mustn't set off its way back, which would
  // leave the question again.
  await expect(page).toHaveURL(/#\/qDetails\/question-1/)
})

test('a book that arrives behind another screen waits for the next tap', async ({ page, demo }) => {
  const shell = await installShell(page, { platform: 'android' })
  await page.goto('#/study/subject/detail/subject-7')
  demo.state.control.disturbances = [{ path: 'files/handbook.pdf', delay: 2500 }]
  await item(page, '新人启航手册').tap()
  await expect(page.getByRole('progressbar')).toBeVisible()
  await item(page, '新员工入职第一课').tap()
  await expect(page).toHaveURL(/course-1$/)
  // The books that have been stored on the phone. One of them there means that the loading went on
  // behind the other screen and is complete.
  const books = () => shell.files.paths().filter((path) => path.endsWith('.pdf'))
  await expect.poll(() => books().length).toBe(1)
  await page.waitForTimeout(300)
  // Complete, but not opened: the reader would otherwise come up over the course. The second tap
  // then opens it, once.
  expect(await shell.calls('pdfTurnTo')).toEqual([])

  await page.goBack()
  await item(page, '新人启航手册').tap()
  await expect.poll(async () => (await shell.calls('pdfTurnTo')).length).toBe(1)
})

test('a passed level lights the way to the next one', async ({ page, demo }) => {
  await openSubjects(page)
  await card(page, '安全月专题学习').tap()
  const current = page.locator('.level--current')
  await expect(current).toBeInViewport()
  await expect(current).toContainText('上锁挂牌六步法')
  // Two levels are out of reach of each other: with the sixth current, the seventh only names the
  // one to pass first.
  await page.getByRole('button', { name: /第 7 关/ }).tap()
  await expect(page.getByText('请先闯过第 6 关')).toBeVisible()

  await current.getByRole('button').tap()
  await expect(page.getByRole('heading', { name: '上锁挂牌六步法' })).toBeVisible()
  const standing = () => demo.state.study.standings.get('member-1 subject-4 m6_handbook.pdf')
  // The map is looked at only after the back end has the level as finished, so that the step back
  // can show the new state.
  await expect.poll(() => standing()?.finishStatus, { timeout: 60_000 }).toBe(2)
  await page.goBack()
  await expect(page.getByText('已闯关数 6')).toBeVisible()
  await expect(page.getByRole('button', { name: /第 6 关.*已通过/ })).toBeVisible()
  // The same locator now finds the seventh level, since the mark of the current one has moved on.
  // Its cloud has to have faded out completely.
  await expect(current).toContainText('灭火器实操示范')
  await expect(current.locator('.level__cloud').first()).toHaveCSS('opacity', '0')

  // Links name it as any other subject.
  await page.goto('#/study/subject/detail/subject-4')
  await expect(page).toHaveURL(/game\/subject-4$/)
})

test('an extra of the level map plays over its list, which a step back shows again', async ({
  page,
}) => {
  await installShell(page, { platform: 'android' })
  await page.goto('#/study/subject/game/subject-4')
  await page.getByRole('button', { name: '动手防护' }).tap()
  const list = page.getByRole('dialog', { name: '动手防护' })
  const player = page.locator('#native-player')
  await list.getByRole('button', { name: '地震时躲在哪里' }).tap()
  await expect(player).toBeVisible()
  // It would make room for what lies over it.
  await page.waitForTimeout(300)
  await expect(player).toBeVisible()
  // Each step back closes one layer: first the player, then the list. The address of the map stays
  // the same throughout.
  await page.goBack()
  await expect(player).toBeHidden()
  await expect(list).toBeVisible()
  await page.goBack()
  await expect(list).toBeHidden()
  await expect(page).toHaveURL(/game\/subject-4$/)
})

test('the list of extras marks what was read, and says so of a video that was played too fast', async ({
  page,
}) => {
  await page.goto('#/study/subject/game/subject-4')
  await page.getByRole('button', { name: '动手防护' }).tap()
  const list = page.getByRole('dialog', { name: '动手防护' })
  const read = list.getByRole('button', { name: /家庭用电安全/ })
  await read.tap()
  // Set up before the document is shown, since the report may follow at once. Going back earlier
  // could show the list without its mark.
  const isCounted = page.waitForResponse(/doc-progress/)
  await expect(page.locator('.c-pdf canvas').first()).toBeVisible()
  await isCounted
  await page.goBack()
  await expect(read.getByRole('img', { name: '已通过' })).toBeVisible()

  await list.getByRole('button', { name: '地震时躲在哪里' }).tap()
  const video = page.locator('video')
  await expect
    .poll(() => video.evaluate((one: HTMLVideoElement) => one.currentTime))
    .toBeGreaterThan(1)
  // Half a second before the end, after little more than one second of playing. The video ends,
  // but most of it was skipped, so the list has to say that it isn't finished.
  await video.evaluate((one: HTMLVideoElement) => (one.currentTime = one.duration - 0.5))
  await expect(page.getByText('本节尚未完成')).toBeVisible()
  await expect(list).toBeVisible()
})

test('on a phone on its side a subject takes the whole width', async ({ page }) => {
  await page.setViewportSize({ width: 812, height: 375 })
  await page.goto('#/study/subject/detail/subject-1')
  const name = items(page).first()
  await expect(name).toBeVisible()
  // Only the left edge and the width matter here; the height may be anything.
  expect(await page.locator('.study-frame').boundingBox()).toMatchObject({ x: 0, width: 812 })
  // 0 means that the name fits its column and nothing of it is cut off at the side.
  expect(await name.evaluate((one) => one.scrollWidth - one.clientWidth)).toBe(0)
  // No round button of the stage lies over it.
  await page.getByRole('tab', { name: '讨论区' }).tap({ position: { x: 120, y: 20 } })
  await expect(page.getByRole('tab', { name: '讨论区' })).toHaveAttribute('aria-selected', 'true')
})

test('the address of an external subject opens its system, and Back leads past it', async ({
  page,
  demo,
}) => {
  await page.goto('#/study/subject/detail/subject-5')
  await expect(page).toHaveURL(/jumpOut\/.*reading\.example\.com/)
  const visits = demo.state.requests.filter(({ path }) => path.endsWith('register-pc'))
  // Forwarding to the outer system counts as one visit, not as two.
  expect(visits).toHaveLength(1)
  // The address of the subject must not remain in the history, or a step back would meet it and be
  // sent out again. Opened by a link this leads home, and opened after the list it leads to the
  // list.
  await page.goBack()
  await expect(page).toHaveURL(/#\/home/)
  await page.goto('#/study/subject/index')
  await expect(card(page, '新任经理 90 天训练营')).toBeVisible()
  await page.goto('#/study/subject/detail/subject-5')
  await expect(page).toHaveURL(/jumpOut\//)
  await page.goBack()
  await expect(page).toHaveURL(/study\/subject\/index/)
})
