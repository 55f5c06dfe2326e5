/*
 * Checks that a scrolled screen stands where it was left after a step back, and begins at its top
 * when opened anew. The tests go through the real history: sign in, open home, push a screen,
 * scroll it, push another over it, go back and compare. `scrolled` does both the scrolling and the
 * measuring, and `atRest` is put around a measurement where a settled number is needed. Some tests
 * change the demo's state while another screen is in front, so that a list returns with more rows
 * than it had.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, slowDown, test } from './fixtures'
import { push } from './screens'
import { atRest, onIPhone } from './touch'

// Little of a screen fits: what follows has to be scrolled to.
test.use({ viewport: { width: 375, height: 480 } })

/** How far the largest area of the screen in front is scrolled; `by` scrolls it first. */
const scrolled = (page: Page, by = 0): Promise<number> =>
  page.evaluate((by) => {
    const size = ({ clientWidth, clientHeight }: Element) => clientWidth * clientHeight
    // Content must exceed its box by more than 100 pixels to count: in a box of 400, content of
    // 480 is passed over and 520 is taken. That keeps out areas that overflow by a few pixels.
    const areas = [...document.querySelectorAll('.app-main *')].filter(
      (one) =>
        one.scrollHeight > one.clientHeight + 100 &&
        /auto|scroll/.test(getComputedStyle(one).overflowY),
    )
    // Sorted by visible size, largest first. With no such area this is undefined and the result is
    // 0, so a 0 alone doesn't prove that a list stands at its top.
    const area = areas.toSorted((one, other) => size(other) - size(one))[0]
    // The browser stops at either end, so a large `by` gets no further than the rows loaded so
    // far. Under `expect.poll` each try scrolls again.
    area?.scrollBy(0, by)
    return area?.scrollTop ?? 0
  }, by)

/** Screens of each kind: lists that come by pages or whole, records, articles, tabs within a frame. */
const SCREENS = {
  'the courses': '/study/course/index',
  'own certificates': '/profile/mycert',
  'a topic': '/topicDetails/topic-1',
  'an expert': '/expertDetails/expert-4',
  'goods with their comments': '/integral-mall/detail/goods-2',
  'the ledger of points': '/my-iflow',
  'the leaderboards': '/rank',
  'a live session': '/activity/gensee/live-2',
  'sign-ins of a class': '/class/sign/class-2',
  'the introduction of a class': '/class/info/class-2',
  'an article': '/newDetails/article-1',
  'the games': '/gameList/1',
}

// One test for each entry: the key goes into its title, the path into the address and, unescaped,
// into a pattern. A path with a question mark would not match itself there.
for (const [name, path] of Object.entries(SCREENS))
  test(`a step back finds ${name} in its place; what is opened anew begins at its top`, async ({
    page,
    demo,
  }) => {
    await signIn(page, demo)
    await page.goto('#/home')
    await expect(page.getByRole('link', { name: '我的' })).toBeVisible()
    // Waiting for the address keeps the next measurement from being taken before the route has
    // changed.
    const open = async () => {
      await push(page, path)
      await expect(page).toHaveURL(new RegExp(`#${path}`))
    }

    await open()
    // A try on a screen that is still empty gives 0 and is repeated; once there is enough content,
    // a single step of 200 passes 150.
    await expect.poll(() => scrolled(page, 200)).toBeGreaterThan(150)
    // What is still to come above it would push it.
    await page.waitForLoadState('networkidle')
    const place = await atRest(() => scrolled(page))
    await push(page, '/profile/setting')
    await expect(page.getByRole('heading', { name: '设置' })).toBeVisible()
    await page.goBack()
    // What comes late above it may push it a little.
    await expect.poll(async () => Math.abs((await scrolled(page)) - place)).toBeLessThan(60)

    // This second step back leaves the screen itself, so `open` then makes a new entry in the
    // history. The place belongs to the old entry, and the new one has to be at exactly 0.
    await page.goBack()
    await expect(page).toHaveURL(/#\/home$/)
    await open()
    expect(await atRest(() => scrolled(page))).toBe(0)
  })

test('a look at another tab of home leaves a list with all that was read of it, and in its place', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/home')
  const tab = (name: string) => page.getByRole('link', { name, exact: true })
  const first = page.locator('.knowledge-row').first()
  await tab('知识').tap()
  // Three pages of twenty rows.
  await expect.poll(() => scrolled(page, 3000)).toBeGreaterThan(3800)
  // One scroll of 3000 can't pass 3800, so the poll above needs at least two, with rows loaded in
  // between. Should the last have run into the end of the list, the 50 back up move off it.
  await scrolled(page, -50)
  const place = await atRest(() => scrolled(page))

  for (const look of [1, 2]) {
    await tab('课程').tap()
    await expect(first).toBeHidden()
    await tab('知识').tap()
    await expect(first).toBeVisible()
    await page.waitForLoadState('networkidle')
    // No tolerance here, unlike after a step back: the list has to be at the very same pixel, the
    // second time as well.
    expect(await scrolled(page), `after look ${look}`).toBe(place)
  }
})

test('home is found in its place behind more screens than are kept', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/home')
  await expect(page.getByRole('link', { name: '我的' })).toBeVisible()
  const strip = page.locator('.x-scroll-grid').first()
  // `isVisible` asks whether the strip is rendered, not whether it is in the viewport. Each try
  // scrolls 300 further until it is.
  await expect.poll(() => scrolled(page, 300).then(() => strip.isVisible())).toBe(true)
  const place = await atRest(() => scrolled(page))
  const paths = Array.from({ length: 13 }, (_, place) => `/topicDetails/topic-${place + 1}`)
  for (const path of paths) {
    await push(page, path)
    // The pattern is open at its end, so that of topic-1 would fit topic-10 too. Going upwards
    // from 1 avoids this: topic-9 doesn't fit the pattern of topic-10.
    await expect(page).toHaveURL(new RegExp(`#${path}`))
  }
  // A single jump over all 13 entries, so home is reached without a stop at the screens between.
  await page.evaluate((steps) => window.history.go(-steps), paths.length)
  await expect(page).toHaveURL(/#\/home$/)
  await expect.poll(() => scrolled(page)).toBe(place)
})

test('a list that comes back with its first tab begins at its top', async ({ page, demo }) => {
  const { ask, home } = demo.state
  for (const { id: businessId } of ask.experts)
    home.follows.push({ id: businessId, memberId: 'member-1', businessId, businessType: '2' })
  await signIn(page, demo)
  // An organisation that has its live sessions among the tabs of home.
  await page.route('**/system/home-footer?*', async (route) => {
    // The real answer is fetched and one address in it replaced, so the tab keeps its name 考试 but
    // leads to the live sessions. `replace` with a string changes the first match alone.
    const text = await (await route.fetch()).text()
    await route.fulfill({ body: text.replace('/home/exam', '/home/gensee/0') })
  })
  await page.goto('#/home')
  const sessions = page.getByRole('link', { name: '考试', exact: true })
  // Leaves a list on a tab other than its first and scrolled down, then goes to the settings and
  // back. What has to be true afterwards is up to the caller.
  const readOn = async (last: string) => {
    await page.getByRole('tab', { name: last }).tap()
    await expect.poll(() => scrolled(page, 200)).toBeGreaterThan(150)
    await atRest(() => scrolled(page))
    await push(page, '/profile/setting')
    await expect(page.getByRole('heading', { name: '设置' })).toBeVisible()
    await page.goBack()
  }
  const isAnew = async () => {
    await expect(page.getByRole('tab', { name: '全部' })).toHaveAttribute('aria-selected', 'true')
    // Scrolling by 1 shows that the list is long enough to scroll, as an empty one would also
    // report 0. Repeated tries add a pixel each, hence the limit of 20 below.
    await expect.poll(() => scrolled(page, 1)).toBeGreaterThan(0)
    expect(await atRest(() => scrolled(page))).toBeLessThan(20)
  }
  await sessions.tap()
  await readOn('即将开始')
  await page.getByRole('link', { name: '首页' }).tap()
  // The sessions have to be gone before they are tapped again, or the check would meet the old
  // list.
  await expect(page.getByRole('tab')).toHaveCount(0)
  await sessions.tap()
  await isAnew()

  const experts = '/profile/myAskExpert'
  await push(page, experts)
  await readOn('岗位能力')
  // First the step back has to keep tab and place; after that, leaving and opening anew has to
  // lose both.
  await expect(page.getByRole('tab', { name: '岗位能力', selected: true })).toBeVisible()
  await expect.poll(() => scrolled(page)).toBeGreaterThan(150)
  await page.goBack()
  await expect(page.getByRole('tab', { name: '岗位能力' })).toBeHidden()
  await push(page, experts)
  await isAnew()
})

test('a new row pushes no list that a step back has found, and is in sight where that opens anew, on an iPhone', async ({
  page,
  demo,
}) => {
  const { posts } = demo.state.ask
  // The other fields come from the first post. The title doubles as id, so each call needs a new
  // one.
  const write = (title: string) =>
    posts.push({ ...posts[0]!, id: title, title, memberId: 'member-1', createTime: Date.now() })
  await signIn(page, demo)
  await onIPhone(page)
  await page.goto('#/home')
  await push(page, '/ask')
  await page.getByRole('tab', { name: '关注', exact: true }).tap()
  const row = page.getByText('报表不再求人')
  await row.scrollIntoViewIfNeeded()
  // Measured by where the row is on the screen, not by scrollTop: a row added above changes
  // scrollTop even if the reader sees nothing move.
  const top = async () => (await row.boundingBox())!.y
  const place = await atRest(top)
  await push(page, '/profile/setting')
  await expect(page.getByRole('heading', { name: '设置' })).toBeVisible()
  write('新的经验')
  await page.goBack()
  await expect(page.getByText('新的经验')).toBeAttached()
  expect(Math.abs((await atRest(top)) - place)).toBeLessThan(2)

  // From here on, once the list has stood for a while.
  await slowDown(page, /trends-mine/, 1000)
  await push(page, '/profile/setting')
  await expect(page.getByRole('heading', { name: '设置' })).toBeVisible()
  write('又一条经验')
  await page.goBack()
  // The wheel acts on what is under the pointer, so the pointer has to be over the list first. The
  // 5000 upwards are simply more than enough to reach its top.
  await row.hover()
  await page.mouse.wheel(0, -5000)
  await expect(page.getByText('又一条经验')).toBeInViewport()

  await page.goBack()
  await expect(page).toHaveURL(/#\/home$/)
  write('更新的经验')
  await push(page, '/ask')
  await expect(page.getByText('更新的经验')).toBeInViewport()
})
