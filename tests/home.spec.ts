/*
 * Drives the home page of the demo through a browser, as a visitor, as a member and on a business
 * home, and checks the screen, the address and the demo's recorded state against each other. Tests
 * shape the back end's answers either through the disturbance list in demo.state.control or
 * through routes that rewrite a single answer on its way to the page. Such a change has to be in
 * place before the step that sends the request it is meant for. Most checks retry until they hold,
 * so where something must not happen, a test first waits for the event that could cause it and
 * only then looks.
 */
import type { Page } from '@playwright/test'
import { salesSchool } from '../demo/company/members'
import type { Disturbance } from '../demo/kernel/disturbances'
import type { Demo } from '../demo/server'
import {
  allowAll,
  expect,
  holdBack,
  signIn,
  signInByHand,
  signOut,
  slowDown,
  test,
  visit,
} from './fixtures'
import { installShell } from './shell'
import { DOUBLE, swipe } from './touch'

/**
 * Locators are looked up anew at each use, so the same helper serves after a reload or a change of
 * page. Compared with a list, toHaveText also checks the number and the order of the modules.
 */
const titles = (page: Page) => page.locator('.index-section h2')
const tabs = (page: Page) => page.locator('.home-tabs a')
/**
 * The child combinators keep to the scroll area that belongs to the page itself. evaluate fails on
 * more than one match, so an area nested deeper must not be caught.
 */
const scroller = (page: Page) => page.locator('.app-home-page > .list-scroll > .list-scroll__area')

/**
 * Replaces the whole list: disturbances left over from an earlier call are gone, and those that
 * should act together must be passed in one call.
 */
const disturb = (demo: Demo, ...disturbances: Disturbance[]) => {
  demo.state.control.disturbances = disturbances
}

/**
 * Returns as soon as the name is tapped, not when the other page stands, so callers wait for its
 * titles or address themselves. The search stays within .owners because the same name may stand
 * elsewhere on the page.
 */
async function choose(page: Page, name: string) {
  await page.getByRole('button', { name: '切换首页' }).click()
  await page.locator('.owners').getByRole('button', { name }).click()
}

/**
 * Plays a finger that goes down at 200, moves to 440 in four steps and lifts there, a pull of 240
 * pixels. Vant's pull-refresh takes it up only while the area is scrolled to its top and no
 * refresh is running.
 */
async function pullDown(page: Page) {
  await scroller(page).evaluate((area) => {
    const track = area.querySelector('.van-pull-refresh__track')!
    const fire = (type: string, y: number) => {
      const finger = new Touch({ identifier: 1, target: track, clientX: 180, clientY: y })
      // A lifted finger is no longer among the touches, but the event still names it in
      // changedTouches, as browsers do for a real one.
      const touches = type === 'touchend' ? [] : [finger]
      const event = { touches, changedTouches: [finger], bubbles: true, cancelable: true }
      track.dispatchEvent(new TouchEvent(type, event))
    }
    fire('touchstart', 200)
    for (const y of [240, 300, 380, 440]) fire('touchmove', y)
    fire('touchend', 440)
  })
}

/**
 * What a visitor sees, in this order. A signed-in member of the main organisation gets '猜你喜欢' as
 * well, hence the eight titles other tests wait for.
 */
const MODULES = ['推荐学习', '最新上线', '热门知识', '热门话题', '讲师榜', '企业资讯', '最热课程']

test('a visitor sees the home page and is asked to sign in for the rest', async ({ page }) => {
  await visit(page)
  await page.goto('')
  await expect(titles(page)).toHaveText(MODULES)
  await expect(tabs(page)).toHaveText(['首页', '课程', '知识', '考试', '我的'])
  // An absence is met at once on an empty page, so it is checked only after titles and tabs have
  // proved that the page is drawn.
  await expect(page.getByRole('button', { name: '扫一扫' })).toHaveCount(0)

  await page.getByRole('button', { name: '关注' }).first().click()
  await expect(page).toHaveURL(/#\/login$/)
  await page.goBack()
  await page.getByRole('link', { name: '课程' }).click()
  await expect(page).toHaveURL(/#\/login$/)
  await page.goBack()
  await page.getByRole('link', { name: '我的' }).click()
  // Unlike the courses, a visitor's own tab opens without the sign-in, with its four figures at
  // zero.
  await expect(page.locator('.figures b')).toHaveText(['0', '0', '0', '0'])
  await page.getByRole('link', { name: '首页' }).click()
  await expect(titles(page)).toHaveText(MODULES)

  // Opened first, the sign-in has nothing beneath it.
  await page.goto('#/study/course/index')
  await expect(page).toHaveURL(/#\/login$/)
  await page.getByRole('button', { name: '关闭' }).click()
  await expect(titles(page)).toHaveText(MODULES)

  // Signed in, they are on the same home page: no second one lies on it.
  const place = () => page.evaluate(() => window.history.state.position as number)
  // The position grows by one with each entry pushed on the history. With the home page at 3, the
  // sign-in lies at 4, and a home page pushed after it would be 5; the same number as before means
  // that the member is back on the first one.
  const before = await place()
  await page.getByRole('button', { name: '关注' }).first().click()
  await signInByHand(page)
  await expect(page.getByText('登录成功!')).toBeVisible()
  await expect(page).toHaveURL(/#\/home$/)
  expect(await place()).toBe(before)
})

test('a step back closes the choice of home pages; a missing tab takes no other with it', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.route('**/system/home-footer?*', async (route) => {
    // The tabs come as JSON text inside a JSON answer, so the content is parsed and written back
    // separately. The null goes in after the first tab: six entries arrive, and the five real ones
    // must still be shown.
    const reply = (await (await route.fetch()).json()) as { content: string }
    const [frame] = JSON.parse(reply.content) as [{ bottom: unknown[] }]
    frame.bottom.splice(1, 0, null)
    await route.fulfill({ json: { ...reply, content: JSON.stringify([frame]) } })
  })
  // Lays another screen beneath the home page. If the step back left the page instead of closing
  // the choice, the address would show it.
  await page.goto('#/profile/setting')
  await page.goto('#/home')
  await expect(tabs(page)).toHaveText(['首页', '课程', '知识', '考试', '我的'])
  await page.getByRole('button', { name: '切换首页' }).click()
  await page.goBack()
  await expect(page.locator('.owners')).toHaveCount(0)
  await expect(page).toHaveURL(/#\/home$/)
})

test('a member follows a topic, reads on, and comes back to the same place', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('')
  await expect(titles(page)).toHaveText([...MODULES, '猜你喜欢'])
  await expect(page.locator('.home-header .newsBg')).toBeVisible()

  const topic = page.locator('.topic').first()
  const follow = topic.getByRole('button', { name: '关注' })
  // Fails one request only: the first tap must leave the label as it was, and the second, on the
  // same button, goes through.
  disturb(demo, { path: 'ask-bar/attention', status: 500, times: 1 })
  await follow.click()
  await expect(page.getByText('操作失败')).toBeVisible()
  await expect(follow).toHaveText('关注')
  await follow.click()
  await expect(follow).toHaveText('已关注')
  await expect(page).toHaveURL(/#\/home$/)
  expect(demo.state.home.follows.map(({ businessId }) => businessId)).toContain('topic-1')
  await follow.click()
  await expect(follow).toHaveText('关注')

  await expect(page.locator('.van-toast')).toBeHidden()
  const row = page.locator('.news-card').last()
  await row.scrollIntoViewIfNeeded()
  // Taken after the row has been scrolled into view. The tap then needs no scrolling of its own,
  // so this is the exact offset to which the way back must lead.
  const place = await scroller(page).evaluate((area) => area.scrollTop)
  await row.click()
  await expect(page).toHaveURL(/#\/newDetails\//)
  await page.goBack()
  await expect(row).toBeInViewport()
  expect(await scroller(page).evaluate((area) => area.scrollTop)).toBe(place)

  await page.getByRole('link', { name: '知识' }).click()
  await expect(page.locator('.at-home h1')).toHaveText('知识')
  await expect(tabs(page).filter({ hasText: '知识' })).toHaveAttribute('aria-current', 'page')
})

// The flow writes the recommendations itself.
test(
  'a thumb leafs through all recommendations and opens none',
  { tag: '@goodLine' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    // The second batch holds but one.
    await page.route('**/course-info/front/recommend*', async (route) => {
      const reply = (await (await route.fetch()).json()) as object[]
      // Five recommendations in batches of four make one batch of four and one of a single row.
      // From the first batch the taps therefore show 1, then 4 again, then 1.
      await route.fulfill({ json: reply.slice(0, 5) })
    })
    await page.goto('')
    const another = page.getByRole('button', { name: '换一批' })
    const rows = page.locator('.guess > *')
    await expect(rows).toHaveCount(4)
    // At the very end of the page a batch that shrinks from four rows to one would move the button
    // most easily.
    await scroller(page).evaluate((area) => area.scrollTo(0, area.scrollHeight))
    const thumb = (await another.boundingBox())!
    for (const shown of [1, 4, 1]) {
      await page.waitForTimeout(DOUBLE)
      // Taps the spot, not the button. Were the button to move, the tap would land on whatever
      // took its place, and the comparison of the boxes below would fail too.
      await page.touchscreen.tap(thumb.x + thumb.width / 2, thumb.y + thumb.height / 2)
      await expect(rows).toHaveCount(shown)
      expect(await another.boundingBox()).toEqual(thumb)
    }
    await tabs(page).filter({ hasText: '课程' }).tap()
    await expect(page.locator('.at-home h1')).toHaveText('课程')
    // The wait is set up before the tap, since the answer might otherwise be in before anyone
    // listens for it.
    const again = page.waitForResponse(/course-info\/front\/recommend/)
    await tabs(page).filter({ hasText: '首页' }).tap()
    await again
    // Nothing should change here, so there is nothing to poll for. The page gets 300 ms to draw
    // the fresh answer, and must then still show the single row of the second batch and not the
    // first batch.
    await page.waitForTimeout(300)
    await expect(rows).toHaveCount(1)
  },
)

// It counts what is asked.
test(
  'the first start asks for the page while the client still loads, and only once',
  { tag: '@plainWorld' },
  async ({ page, demo }) => {
    /** Since the last start: the page before it may have asked until then. */
    const asked: string[] = []
    // The answer to a navigation marks a new start. Setting the length to zero empties the very
    // array that the other closures hold; a change of the hash alone loads no document and clears
    // nothing.
    page.on('response', (response) => {
      if (response.request().isNavigationRequest()) asked.length = 0
    })
    page.on('request', (request) => {
      // Keeps what follows the API's prefix, with the query: '…/api/v1/system/a?b=1' becomes
      // 'system/a?b=1'. Other addresses have no second part, which leaves question undefined.
      const [, question] = request.url().split('/api/v1/')
      if (question?.startsWith('system/')) asked.push(question)
    })
    await signIn(page, demo)
    await page.goto('')
    await expect(titles(page)).toHaveCount(8)
    const first = (path: string) => asked.findIndex((question) => question.startsWith(path))
    expect(first('system/home-module')).toBeLessThan(first('system/rule-config/getkey'))
    // An entry is a repeat when its first occurrence lies at another index. For [a, b, a] the last
    // one stands at 2 while indexOf gives 0, so [a] is returned. Queries count, so the same path
    // with other parameters is no repeat.
    const twice = () => asked.filter((question, place) => asked.indexOf(question) !== place)
    expect(twice()).toEqual([])

    // The next start has a stored page, and is as sparing.
    await expect.poll(() => first('system/operation/announcement')).toBeGreaterThan(-1)
    // The reload empties the list through the response listener, so the same poll waits for the
    // announcement of the new start: first gives -1 until it has been asked for.
    await page.reload()
    await expect.poll(() => first('system/operation/announcement')).toBeGreaterThan(-1)
    expect(twice()).toEqual([])
  },
)

// It counts what is asked.
test(
  'the first pictures come before the page is whole, each of them once',
  { tag: '@plainWorld' },
  async ({ page, demo }) => {
    const asked: string[] = []
    page.on('request', (request) => {
      if (request.url().includes('file/download')) asked.push(request.url())
    })
    // While the news is held, the page cannot be whole, yet the pictures from the other answers
    // must already be requested. The returned function lets the news go.
    const letGo = await holdBack(page, /home-news/)
    // On a phone's line the client comes after what was asked ahead of it, which a busy machine may turn round.
    await slowDown(page, /assets\/enter-/, 1500)
    await signIn(page, demo)
    await page.goto('')
    // Two banners, and what the organisation recommends.
    await expect.poll(() => asked.length).toBe(7)
    // Read once, without retrying: a wait would hide titles that were there too early.
    expect(await titles(page).count()).toBe(0)

    letGo()
    await expect(titles(page)).toHaveCount(8)
    // A set drops equal addresses, so the two sizes agree only if no picture was requested twice,
    // before or after the news came.
    expect(asked).toHaveLength(new Set(asked).size)
  },
)

test('after a change of language the page is loaded anew, whole', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('')
  await expect(titles(page)).toHaveCount(8)
  // The Chinese page has been drawn before this, so the test can tell a page loaded anew from one
  // that merely changes its own labels. The language is chosen on the sign-in form, which also
  // opens for a member.
  await page.goto('#/notice')
  await page.goto('#/login')
  await page.getByText('简体中文').click()
  await page.getByRole('button', { name: 'English' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // The button already bears its English name here, so the form has changed over before the home
  // page comes back.
  await page.getByRole('button', { name: 'Close' }).click()
  await expect(tabs(page)).toHaveText(['Home', 'Courses', 'Library', 'Exams', 'Me'])
  await expect(titles(page).first()).toHaveText('Picked for you')
})

test(
  'the stored page shows at once and is refreshed behind the screen',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('')
    await expect(titles(page)).toHaveText([...MODULES, '猜你喜欢'])

    const [article] = demo.state.home.articles
    // Changes the demo after the page was stored. The old article on the screen then shows that
    // the page came from the store, and the new title that it was refreshed.
    article!.title = '刚刚发布的消息'
    // With this answer held, the new title must stay away. It has to be held before the reload,
    // which asks for it.
    const answer = await holdBack(page, '**/system/setting')
    await page.reload()
    await expect(titles(page)).toHaveText([...MODULES, '猜你喜欢'])
    await expect(page.getByText('刚刚发布的消息')).toHaveCount(0)
    answer()
    // The title may appear in more than one place, which toBeVisible would refuse; any number but
    // zero will do.
    await expect(page.getByText('刚刚发布的消息')).not.toHaveCount(0)
  },
)

test('neither a failing nor a slow module takes the others with it', async ({ page, demo }) => {
  // The lecturers fail on each request, while the ranking is late only once, by 15 seconds.
  disturb(
    demo,
    { path: 'home-lecturer', status: 500 },
    { path: 'rank-study/cached', delay: 15_000, times: 1 },
  )
  await signIn(page, demo)
  await page.goto('')
  // The limit of 13 seconds lies below the delay of 15, so the news can pass only if it does not
  // wait for the ranking. The full list below has 20 seconds and includes what came late, without
  // the title of the failed module.
  await expect(page.locator('.news-card').first()).toBeVisible({ timeout: 13_000 })
  await expect(page.getByText('讲师榜')).toHaveCount(0)
  await expect(titles(page)).toHaveText(
    [...MODULES.filter((title) => title !== '讲师榜'), '猜你喜欢'],
    { timeout: 20_000 },
  )
})

// It counts how often the page is asked for.
test(
  'pulled down, the page loads again; after a failure it offers to',
  { tag: '@goodLine' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('')
    await expect(titles(page)).toHaveCount(8)
    // Counts in the demo's own record of requests. The sign-in and the first start have left
    // entries there, so the test compares with the number before the pull.
    const loads = () =>
      demo.state.requests.filter(({ path }) => path.endsWith('system/home-module')).length
    const before = loads()
    await pullDown(page)
    await expect.poll(loads).toBe(before + 1)
    // An empty head means that the first refresh has come to rest. A second pull made earlier
    // would be ignored.
    await expect(page.locator('.van-pull-refresh__head > *')).toHaveCount(0)
    await expect(titles(page)).toHaveCount(8)

    // Only one request fails, so the button offered after the pull gets a good answer.
    disturb(demo, { path: 'system/home-module', status: 500, times: 1 })
    await pullDown(page)
    await page.getByRole('button', { name: '重新加载' }).click()
    await expect(titles(page)).toHaveCount(8)
  },
)

// The answer that is changed on its way must arrive.
test(
  'a screen bears the name of the entry that opens it',
  { tag: '@goodLine' },
  async ({ page, demo }) => {
    await page.route('**/system/home-module?*', async (route) => {
      const response = await route.fetch()
      const modules = await response.text()
      // Renames one entry while the demo keeps the old name. The heading can read '员工福利' only if
      // it is taken from the entry that was tapped; '问答' is the unchanged case beside it.
      await route.fulfill({ response, body: modules.replace('积分商城', '员工福利') })
    })
    await signIn(page, demo)
    await page.goto('#/home')
    for (const name of ['问答', '员工福利']) {
      await page.getByRole('button', { name }).tap()
      await expect(page.getByRole('heading', { name, exact: true, level: 1 })).toBeVisible()
      await page.goBack()
    }
  },
)

test('another organisation brings its own page, which stays', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('')
  await expect(titles(page)).toHaveCount(8)
  // What the first one still sends must not appear on the second one's page.
  disturb(demo, { path: 'system/home-news', delay: 1500, times: 1 })
  await pullDown(page)
  const late = await page.waitForRequest(/system\/home-news\?/)
  // Chosen while the first organisation's news is still on its way.
  await choose(page, '华东分公司')
  const ofBranch = ['分公司必修', '同事都在问', '华东动态', '猜你喜欢']
  await expect(titles(page)).toHaveText(ofBranch)
  await expect(tabs(page)).toHaveText(['首页', '课程', '考试', '我的'])
  // Once the late answer is in, the page has 300 ms to do something with it. Checking the titles
  // without this wait would prove nothing, as they were right before it came.
  await late.response()
  await page.waitForTimeout(300)
  await expect(titles(page)).toHaveText(ofBranch)
  // The choice must outlast a new start as well as a sign-out followed by a new sign-in.
  await page.reload()
  await expect(titles(page)).toHaveText(ofBranch)
  await signOut(page)
  await signInByHand(page)
  await expect(titles(page)).toHaveText(ofBranch)
})

test('a business home has its own tabs, and the way back leads to the organisation', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Opened first, by its address, it knows the way as well, though the answer got lost.
  demo.state.control.disturbances = [
    { path: 'business-home-config/organization', status: 502, times: 1 },
  ]
  await page.goto(`#/business-home?id=${salesSchool.id}`)
  await choose(page, '青澜集团')
  await expect(titles(page)).toHaveCount(8)
  await scroller(page).evaluate((area) => area.scrollTo(0, 600))
  await choose(page, '销售学院')
  await expect(page).toHaveURL(/#\/business-home\?id=/)
  await expect(titles(page)).toHaveText(['销售必修课', '标杆案例'])
  await expect(page.getByText('数字化转型系列课')).toBeVisible()

  await page.getByRole('link', { name: '课程' }).click()
  // On a business home the tab of home leads back to that business home, with its id, and not to
  // the organisation's page.
  await page.getByRole('link', { name: '首页' }).click()
  await expect(page).toHaveURL(/#\/business-home\?id=/)
  await page.reload()
  await expect(titles(page)).toHaveText(['销售必修课', '标杆案例'])

  await page.goto('#/home')
  await expect(titles(page)).toHaveText([...MODULES, '猜你喜欢'])
  await expect(page.locator('.header-band .clear')).toHaveCount(1)
  await page.goto('#/study/course/index')
  // One id that belongs to nobody and one address without any id: both must end on the member's
  // own home page.
  for (const nobodys of ['#/business-home?id=someone-elses', '#/business-home']) {
    await page.goto(nobodys)
    await expect(page).toHaveURL(/#\/home$/)
    await expect(titles(page)).toHaveText([...MODULES, '猜你喜欢'])
    // A single step back must reach the courses. Had the bad address stayed in the history beneath
    // the home page, Back would land on it and be sent home again.
    await page.goBack()
    await expect(page).toHaveURL(/course\/index/)
  }
})

test('Back from a business home that opened before the home page was known leads to that page', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Holds the answer the home page waits for, so that the test can leave the page before its
  // modules are known.
  demo.state.control.disturbances = [{ path: 'system/setting', hold: 4000 }]
  const asked = page.waitForRequest(/system\/setting/)
  await page.goto('#/home')
  await asked
  // Set only after the request has been seen: the history then has a home entry that has not been
  // drawn yet, with the business home on top of it.
  await page.evaluate((id) => (window.location.hash = `#/business-home?id=${id}`), salesSchool.id)
  await expect(titles(page)).toHaveText(['销售必修课', '标杆案例'])
  await page.goBack()
  await expect(titles(page)).toHaveText([...MODULES, '猜你喜欢'])
})

test("all of a business home's ranking is of the same time as what stands there", async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // The module's dataRange of 2 must reach the request for the full ranking as type=2. The word
  // boundaries in the pattern below keep type=20 and subtype=2 from matching.
  const ranking = {
    name: 'hotTemplate',
    title: '热门知识',
    extraParam: { dataRange: 2, moduleUniqeId: 'm-hot' },
    arrList: [{ id: 'knowledge-1', name: '销售手册' }],
    secondCode: 'rank-knowledge',
  }
  await page.route('**/system/business-home-config?*', (route) =>
    route.fulfill({ json: [ranking] }),
  )
  await page.goto(`#/business-home?id=${salesSchool.id}`)
  // The member's own home page may still ask for its ranking.
  const asked = page.waitForRequest(/rank-browse-count\?.*\btype=2\b/)
  await page.getByRole('button', { name: '热门知识' }).click()
  await asked
})

test(
  'a hot topic of a business home is followed, and given up',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    // The count starts at 8, so the 9 expected after the tap includes the member's own follow.
    const topics = {
      name: 'hotTemplate',
      title: '热门话题',
      extraParam: { moduleUniqeId: 'm-topics' },
      arrList: [{ id: 'topic-1', name: '项目管理', watchedCount: 8 }],
      secondCode: 'rank-topic',
    }
    await page.route('**/system/business-home-config?*', (route) =>
      route.fulfill({ json: [topics] }),
    )
    await page.goto(`#/business-home?id=${salesSchool.id}`)
    const follow = page.locator('.topic .follow')
    const follows = () => demo.state.home.follows.filter(({ memberId }) => memberId === 'member-1')
    const before = follows().length
    await follow.click()
    await expect(follow).toHaveText('已关注')
    await expect(page.locator('.topic__count')).toHaveText('9')
    // The replaced answer still says nothing of a follow. The label after the reload must
    // therefore come from somewhere other than the module itself.
    await page.reload()
    await expect(follow).toHaveText('已关注')
    await follow.click()
    await expect(follow).toHaveText('关注')
    // Back at the number from the start, so both taps have reached the demo and not just the
    // label. Other members' follows are left out of the count.
    expect(follows()).toHaveLength(before)
  },
)

test('a business home whose tabs come late is where the tab of home leads', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/home')
  // The first page's five tabs must be in before the next line, or their request could be held as
  // well.
  await expect(tabs(page)).toHaveCount(5)
  const letGo = await holdBack(page, /home-footer/)
  await choose(page, '销售学院')
  await expect(page).toHaveURL(/#\/business-home\?id=/)
  await page.getByRole('link', { name: '课程' }).tap()
  await expect(page).toHaveURL(/#\/home\/course$/)
  await page.getByRole('link', { name: '首页' }).tap()
  await expect(page).toHaveURL(/#\/business-home\?id=/)
  // Let go only after the last check: both ways, to the courses and back, were gone without the
  // business home's own tabs.
  letGo()
})

test('a business home opens where the back end numbers them', async ({ page, demo }) => {
  await signIn(page, demo)
  // The id is a number here, while the address carries it as text. The page must match '7' with 7
  // and then use the other id from the configuration; the pressed entry in the choice shows that
  // it knows which home is open.
  await page.route('**/business-home-config/organization?*', (route) =>
    route.fulfill({ json: [{ id: 7, name: '销售学院' }] }),
  )
  await page.route('**/home-config/config?configId=7&*', (route) =>
    route.fulfill({ json: { id: salesSchool.id, organizationId: salesSchool.id } }),
  )
  await page.goto('#/business-home?id=7')
  await expect(titles(page)).toHaveText(['销售必修课', '标杆案例'])
  await page.getByRole('button', { name: '切换首页' }).click()
  await expect(page.locator('.owners [aria-pressed=true]')).toHaveText('销售学院')
})

// WeChat sends no live sessions.
test(
  'the tabs are the configured ones, and a new live session begins on theirs',
  { tag: '@outsideWeChat' },
  async ({ page, demo }) => {
    allowAll(demo)
    const client = `${demo.url}/app/wechat/`
    // Of six entries four are shown: the third has no address, and the fourth has show as the text
    // '1' where the others have the number. The rest cover three forms of address: a path, a hash
    // and a full address within the client.
    const bottom = [
      { id: '1', name: '首页', url: '/home', img: 'home', show: 1, sort: 1 },
      { id: '2', name: '直播', url: '/home/gensee/0', img: null, show: 1, sort: 2 },
      { id: '3', name: '没有地址', url: null, img: 'exam', show: 1, sort: 3 },
      { id: '4', name: '停用', url: '/home/exam', img: 'exam', show: '1', sort: 4 },
      { id: '5', name: '活动', url: '#/activity', img: 'activity', show: 1, sort: 5 },
      { id: '6', name: '回看', url: `${client}#/home/gensee/3`, img: 'live', show: 1, sort: 6 },
    ]
    const content = JSON.stringify([{ bottom }])
    await page.route(/home-footer/, (route) => route.fulfill({ json: { content } }))
    await signIn(page, demo)
    // WeChat adds that to a link that was shared.
    await page.goto('?from=singlemessage')
    await expect(tabs(page)).toHaveText(['首页', '直播', '活动', '回看'])
    // A screen of its own covers them until the member comes back.
    await page.getByRole('link', { name: '活动' }).click()
    await expect(tabs(page)).toHaveCount(0)
    await page.goBack()
    await page.getByRole('link', { name: '回看' }).click()
    // The 3 at the end of the entry's address selects this list. The 0 of the next entry must
    // change it to '全部', though both entries lead to the same screen.
    await expect(page.getByRole('tab', { selected: true })).toHaveText('往期回顾')
    // Names match by part unless exact is set, so '创建直播' could be found here as well.
    await page.getByRole('link', { name: '直播', exact: true }).click()
    await expect(page.getByRole('tab', { selected: true })).toHaveText('全部')
    await page.getByRole('link', { name: '创建直播' }).click()
    await expect(page).toHaveURL(/#\/activity\/gensee\/create\/0$/)
  },
)

test('a member who signs out leaves nothing on the page', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('')
  await choose(page, '华东分公司')
  await expect(page.getByText('同事都在问')).toBeVisible()
  await signOut(page)
  await expect(page).toHaveURL(/#\/login$/)
  // The branch was chosen before the sign-out. A visitor must get the main organisation's modules
  // again, with no trace of that choice and no button to choose.
  await page.goto('#/home')
  await expect(titles(page)).toHaveText(MODULES)
  await expect(page.getByRole('button', { name: '切换首页' })).toHaveCount(0)
})

test('a newcomer is asked to check the profile first', async ({ page, demo }) => {
  await signIn(page, demo, 'newcomer')
  await page.goto('')
  await expect(page.getByRole('dialog')).toContainText('周予安')
})

test('the way to the downloads is there without a network, though nobody has gone it before', async ({
  page,
  context,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  await page.goto('')
  await expect(titles(page)).toHaveCount(8)
  await page.waitForLoadState('networkidle')
  // The browser's connection and the shell's report of it are separate, so both are switched.
  await context.setOffline(true)
  await shell.network('none')
  // The member's own tab has not been opened in this test. What it and the downloads need must
  // have been fetched while the line was still there.
  await page.getByRole('link', { name: '我的' }).tap()
  await page.getByRole('button', { name: '我的下载' }).tap()
  await expect(page.getByRole('heading', { name: '我的下载' })).toBeVisible()
})

test('without a network the stored page stays, and a tap says why it leads nowhere', async ({
  page,
  demo,
  context,
}) => {
  const shell = await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  await page.goto('')
  await expect(titles(page)).toHaveCount(8)
  await page.getByRole('link', { name: '我的' }).click()
  const collection = page.getByRole('button', { name: '我的收藏' })
  await expect(collection).toBeVisible()
  // What a tap needs then is fetched when the page has nothing else to do.
  await page.waitForLoadState('networkidle')
  await context.setOffline(true)
  await shell.network('none')
  await collection.click()
  await expect(page.getByText('暂无网络')).toBeVisible()
  await expect(page).toHaveURL(/#\/home\/profile$/)
  await page.getByText('我的下载').click()
  await expect(page.getByRole('heading', { name: '我的下载' })).toBeVisible()
  await page.goBack()
  await page.getByRole('link', { name: '首页' }).click()
  await page.locator('.study-card').first().click()
  await expect(page.getByText('暂无网络')).toBeVisible()
  await expect(page).toHaveURL(/#\/home$/)
  // With the line and the shell's report both back, a tap leads somewhere again without a reload.
  await context.setOffline(false)
  await shell.network('wifi')
  await page.getByRole('button', { name: '消息' }).click()
  await expect(page).toHaveURL(/#\/message$/)
})

test('the page follows a session that begins or ends while it is open', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('')
  await expect(titles(page)).toHaveText([...MODULES, '猜你喜欢'])
  // Calls the page's global function directly with 401, which must end the session on the spot:
  // the member's extra module goes while the page stays open.
  await page.evaluate(() => window.nativeHttpFaildCallBack(401))
  await expect(titles(page)).toHaveText(MODULES)

  // Back from the form while the sign-in is on its way.
  disturb(demo, { path: 'app-login', delay: 1500 })
  await page.evaluate(() => (window.location.hash = '#/login'))
  await page.getByPlaceholder('账号/邮箱').fill('learner')
  await page.getByPlaceholder('密码').fill('Learner-2026')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  // Leaves the form within the 1.5 seconds for which the answer is delayed. The first check below
  // meets the visitor's page, the second the member's, which must appear without another step.
  await page.goBack()
  await expect(titles(page)).toHaveText(MODULES)
  await expect(titles(page)).toHaveText([...MODULES, '猜你喜欢'])
})

test('the title of the own tab stands on the skin, above all that scrolls', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // The styles are JSON text inside the JSON answer. In the computed colour, #102a43 reads as 10 =
  // 16, 2a = 42 and 43 = 67.
  const styles = JSON.stringify({ navBg: '#102a43', navIcon: '#ffffff' })
  await page.route('**/system/skin-config?*', (route) => route.fulfill({ json: { styles } }))
  await page.goto('')
  await page.getByRole('link', { name: '我的' }).tap()
  const header = page.locator('header', { has: page.getByRole('heading', { name: '个人中心' }) })
  await expect(header.first()).toHaveCSS('background-color', 'rgb(16, 42, 67)')
  const end = await header.first().evaluate((one) => one.getBoundingClientRect().bottom)
  const area = page.locator('.list-scroll__area').first()
  // The scroll area begins at the header's lower edge or below it, so its content cannot pass
  // under the title.
  expect(await area.evaluate((one) => one.getBoundingClientRect().top)).toBeGreaterThanOrEqual(end)
})

test('a thumb on a sideways strip scrolls the page', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('')
  const strip = page.locator('.topic').first()
  await strip.scrollIntoViewIfNeeded()
  const before = await scroller(page).evaluate((area) => area.scrollTop)
  const { x, y } = (await strip.boundingBox())!
  // The finger starts inside the strip, 40 pixels from its left edge and 60 from its top, measured
  // after the strip was brought into view.
  await swipe(page, { x: x + 40, y: y + 60 }, { x: 0, y: -200 })
  // Scrolling may go on after the finger has lifted, so the offset is polled. It must grow by more
  // than 100 pixels, which a slight jerk would not reach.
  await expect
    .poll(() => scroller(page).evaluate((area) => area.scrollTop))
    .toBeGreaterThan(before + 100)
})

test(
  'a browser asks a back end on another host only once whether it may ask',
  { tag: '@plainWorld' },
  async ({ page, demo, context, baseURL }) => {
    await signIn(page, demo)
    // The same demo under another host name is another origin to the browser, which then sends an
    // OPTIONS request ahead of calls that need leave. The cookie hands this address to the page.
    const elsewhere = { _domain_: `${demo.url.replace('localhost', '127.0.0.1')}/app/share` }
    const value = encodeURIComponent(JSON.stringify(elsewhere))
    await context.addCookies([{ name: 'demo_page', value, url: baseURL! }])
    const browser = await context.newCDPSession(page)
    const asked: string[] = []
    // Listens through the browser's own protocol, where these OPTIONS requests are reported beside
    // the calls they precede.
    browser.on('Network.requestWillBeSent', ({ request }) => asked.push(request.method))
    await browser.send('Network.enable')
    const open = async () => {
      // Starts a fresh count for each opening. The result is a set of methods, so OPTIONS, GET,
      // GET becomes two members, and how many calls there were plays no part.
      asked.length = 0
      const last = page.waitForResponse('**/find-my-subordinate?*')
      await page.goto('#/home/profile')
      await last
      return new Set(asked)
    }
    expect(await open()).toContain('OPTIONS')
    // What is asked while its last answer is still on its way may cost a question more.
    await expect(async () => {
      await page.goto('#/home')
      await expect(titles(page).first()).toBeVisible()
      // GET alone means that the browser still remembers the leave it was given. The whole block
      // repeats until an opening passes without a new question.
      expect(await open()).toEqual(new Set(['GET']))
    }).toPass()
  },
)
