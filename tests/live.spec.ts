/*
 * Plays through live sessions from both sides: one or two browsers act as members, while the tests
 * play lecturer, server and network through the demo's state, its control address and the routes
 * of the page. A typical test enters a room, breaks or changes something behind the app's back and
 * waits until screen, player and list of those present agree again. Webcasts, recordings and rooms
 * in the phone's shell are covered as well. Disturbances, routes and waits for events have to be
 * set up before the step that they are to catch, and a disturbance without `times` holds until it
 * is taken away.
 */
import type { Locator, Page, Route, WebSocketRoute } from '@playwright/test'
import type { Demo } from '../demo/server'
import { channels } from '../demo/live/line'
import type { LiveRecord } from '../src/store/activity/genseeTypes'
import { allowAll, expect, holdBack, otherPhone, signIn, test, visit } from './fixtures'
import { push } from './screens'
import { installShell } from './shell'
import { atRest, swipe } from './touch'

/**
 * Returns the object in the demo's state and no copy: tests that set `startTime` or `fixedStatus`
 * on it change the session itself. An unknown id gives undefined in spite of the type.
 */
const session = (demo: Demo, id: string) => demo.state.live.sessions.find((one) => one.id === id)!

/**
 * A room that doesn't exist yet counts as empty, so tests can expect [] before anybody has
 * entered.
 */
const present = (demo: Demo, id: string) => [
  ...(demo.state.live.rooms.get(id)?.present.keys() ?? []),
]

/** What the lecturer does in the room. */
const direct = (demo: Demo, event: string, payload: object) =>
  fetch(`${demo.url}/demo/control`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ live: { id: 'live-1', event, payload } }),
  })

const tab = (page: Page, name: string) => page.getByRole('tab', { name })
const field = (page: Page) => page.locator('form input')

/**
 * Returns when the chat can be written in. Callers rely on that last wait, since a line typed
 * earlier would find the field disabled.
 */
async function enter(page: Page): Promise<void> {
  await page.goto('#/activity/genseeQN/live-1')
  await page.getByRole('button', { name: '进入直播' }).tap()
  await tab(page, '聊天').tap()
  await expect(field(page)).toBeEnabled()
}

/**
 * Doesn't wait for the line to arrive. A caller has to look for it in the log, or in the field,
 * where a line stays that couldn't be sent.
 */
async function say(page: Page, text: string): Promise<void> {
  await field(page).fill(text)
  await field(page).press('Enter')
}

test('two members in one room, one of them without a network for a while', async ({
  page,
  demo,
  browser,
}) => {
  await signIn(page, demo)
  const emma = await otherPhone(browser, demo, 'emma')
  // Only the first request for the stream's list fails, so the player has to ask again by itself.
  await page.route('**/live/stream.m3u8', (route) => route.fulfill({ status: 404 }), { times: 1 })
  await enter(page)
  await enter(emma)

  await test.step('the stream plays though it comes late, and each sees the line of the other once', async () => {
    const seconds = () =>
      page.locator('#demo-video').evaluate((one: HTMLVideoElement) => one.currentTime)
    // A position beyond half a second shows that pictures really run; a player that has merely
    // loaded would stay at 0.
    await expect.poll(seconds).toBeGreaterThan(0.5)
    await say(page, '大家好')
    await expect(emma.getByRole('log').getByText('大家好')).toHaveCount(1)
    // 1500 characters fill the log, so the short line after them is in sight only if the log
    // follows its end.
    await say(emma, 'Long '.repeat(300))
    await say(emma, 'Hello')
    await expect(page.getByRole('log').getByText('Hello')).toHaveCount(1)
    await expect(page.getByRole('log').getByText('Hello')).toBeInViewport()
    await expect(page.getByRole('listitem').filter({ hasText: '大家好' })).toHaveText(/^我/)
  })

  await test.step('what cannot be sent stays, and what happened meanwhile is there afterwards', async () => {
    await tab(page, '文件').tap()
    await tab(page, '聊天').tap()
    // The network goes for this page's context alone. The ban and the turned page that follow
    // reach the room while this member can't hear of them.
    await page.context().setOffline(true)
    await say(page, '还有一个问题')
    await expect(page.locator('.van-toast')).toBeVisible()
    await expect(field(page)).toHaveValue('还有一个问题')
    await direct(demo, 'globalChat', { banAll: 1 })
    await direct(demo, 'whiteControl', { type: 'page', page: 1 })
    // Set before the network returns, so that the first request for the room is disturbed, too,
    // and one attempt to catch up isn't enough.
    demo.state.control.disturbances = [{ path: 'rtc/live-1', lose: true, times: 1 }]
    await page.context().setOffline(false)
    await expect(page.getByText('全员禁言')).toBeVisible({ timeout: 20_000 })
    await expect(field(page)).toBeDisabled()
    await tab(page, '文件').tap()
    // The lecturer sent page 1 and the board shows the second of two, so the pages are counted
    // from 0 in the event.
    await expect(page.getByText('第 2 页，共 2 页')).toBeVisible()
    await tab(page, '聊天').tap()
    await direct(demo, 'globalChat', { banAll: 0 })
    await expect(field(page)).toBeEnabled()
    // The draft has outlived the failed sending, the ban and the change of tabs, and goes out with
    // a single Enter.
    await expect(field(page)).toHaveValue('还有一个问题')
    await field(page).press('Enter')
    await expect(emma.getByText('还有一个问题')).toHaveCount(1)
    await expect(field(page)).toHaveValue('')
  })

  await test.step('the end leads whoever chats back to the introduction, and interrupts no rating', async () => {
    await tab(emma, '简介').tap()
    await emma.getByRole('button', { name: '评分' }).tap()
    await emma.getByRole('dialog').getByRole('radio').nth(3).tap()
    await direct(demo, 'statusChange', { status: 3 })
    await expect(page.getByText('直播已结束')).toBeVisible()
    await expect(page.getByRole('heading', { name: '总裁面对面' })).toBeVisible()
    await expect(field(page)).toHaveCount(0)
    // Both have left the room, Emma as well, although her rating is still open and is handed in
    // afterwards.
    await expect.poll(() => present(demo, 'live-1')).toEqual([])
    await expect(emma.getByText('直播已结束')).toBeVisible()
    await emma.getByRole('button', { name: '提交' }).tap()
    await expect(emma.getByText('评分成功')).toBeVisible()
  })
})

test("the lecturer's board takes the room beside the page", async ({ page, demo }) => {
  await page.setViewportSize({ width: 1280, height: 800 })
  await signIn(page, demo)
  await enter(page)
  await tab(page, '文件').tap()
  const width = async () => (await page.locator('#whiteboard').boundingBox())!.width
  const inPage = await width()
  await page.getByRole('button', { name: '全屏查看' }).tap()
  // More than twice the width can't be had within the page's own column. On the way back the width
  // must be exactly the old one.
  await expect.poll(width).toBeGreaterThan(2 * inPage)
  await page.getByRole('button', { name: '退出全屏' }).tap()
  await expect.poll(width).toBe(inPage)
})

/** What plays or has been stopped, and for how long. */
const playing = (page: Page) =>
  page.locator('#demo-video').evaluate(({ paused, currentTime }: HTMLVideoElement) => ({
    isPaused: paused,
    seconds: currentTime,
  }))

/**
 * Counts the requests noted so far whose path ends like this. Tests take the number before a step
 * and compare it afterwards, since the notes keep growing.
 */
const asked = (demo: Demo, path: string) =>
  demo.state.requests.filter((one) => one.path.endsWith(path)).length

test('a webcast goes on, or stays stopped, while each reading of its session signs its address anew', async ({
  page,
  demo,
}) => {
  // An address is valid for 60 seconds. The tests make it run out by putting the server's clock
  // 61,000 ms ahead, which leaves the page's clock untouched.
  demo.state.control.delivery.lifetime = 60
  // The clock has to be installed before the app loads, or its timers would run on real time and
  // couldn't be moved on.
  await page.clock.install()
  await signIn(page, demo)
  await page.goto('#/activity/gensee/live-2')
  const video = page.locator('#demo-video')
  await expect.poll(async () => (await playing(page)).seconds).toBeGreaterThan(0.5)
  // A mark on the element itself. If the app built a new player for a new address, the mark would
  // be gone at the end.
  await video.evaluate((one) => one.setAttribute('data-first', ''))
  const read = async () => {
    const before = asked(demo, 'detail/live-2')
    // Jumps over 31 seconds, firing a timer that is due once at most, and then waits until the
    // session has really been read again.
    await page.clock.fastForward(31_000)
    await expect.poll(() => asked(demo, 'detail/live-2')).toBeGreaterThan(before)
  }

  // Three readings take the page 93 seconds on. After each the position must have grown, so
  // neither a standstill nor a start from the beginning passes.
  for (const _ of [1, 2, 3]) {
    const { seconds } = await playing(page)
    await read()
    await expect.poll(async () => (await playing(page)).seconds).toBeGreaterThan(seconds + 0.5)
  }
  await expect(video).toHaveAttribute('data-first')

  await video.evaluate((one: HTMLVideoElement) => one.pause())
  const { seconds } = await playing(page)
  for (const _ of [1, 2, 3]) await read()
  // Position and pause must both be unchanged: a new address may not start what the member has
  // stopped.
  expect(await playing(page)).toEqual({ isPaused: true, seconds })

  // The address that it began with has run out meanwhile.
  demo.state.control.ahead += 61_000
  // This reading comes after the jump of the server's clock, so the tap on play finds an address
  // that is valid again.
  await read()
  await page.getByRole('button', { name: '播放' }).first().tap()
  await expect.poll(async () => (await playing(page)).isPaused).toBe(false)
  await expect.poll(async () => (await playing(page)).seconds).toBeGreaterThan(0.5)
  await expect(video).toHaveAttribute('data-first')
})

test('a stream whose address has run out comes back, and nobody asks the room for one that broke off', async ({
  page,
  demo,
}) => {
  demo.state.control.delivery.lifetime = 60
  await page.clock.install()
  await signIn(page, demo)
  await enter(page)
  const moves = async () => {
    const { seconds } = await playing(page)
    await expect
      .poll(async () => {
        const now = await playing(page)
        // The position may also jump backwards when a stream is loaded anew, so the distance
        // counts and not the direction.
        return !now.isPaused && Math.abs(now.seconds - seconds) > 0.5
      })
      .toBe(true)
  }
  await moves()
  const before = asked(demo, 'live/rtc/live-1')
  const stands = page.locator('.web-video').locator('.spinner, .media-failure')

  demo.state.control.disturbances = [{ path: 'live/stream.m3u8', status: 404 }]
  await expect(stands).toBeVisible()
  // Unlike a jump, this runs each timer that falls due within 11 seconds. Whatever the app tries
  // meanwhile, it may not ask the room, for the address is still valid and only the stream is
  // gone.
  await page.clock.runFor(11_000)
  expect(asked(demo, 'live/rtc/live-1')).toBe(before)
  demo.state.control.disturbances = []
  await expect(stands).toBeHidden()
  await moves()

  demo.state.control.ahead += 61_000
  await expect(stands).toBeVisible()
  await expect(stands).toBeHidden({ timeout: 30_000 })
  await moves()
  // Now the address itself has run out and only the room can give a new one. One question must do;
  // more would mean that each failed attempt asks again.
  expect(asked(demo, 'live/rtc/live-1')).toBe(before + 1)
})

test.describe('from a delivery network', () => {
  // The policy of a deployment names its site.
  test.use({ bypassCSP: true })

  test('a stream that scripts may not read comes back once its address has run out, too', async ({
    page,
    demo,
  }) => {
    // The files now come from another host without a header that lets scripts read them, so the
    // page can't look at the reason for a failure.
    Object.assign(demo.state.control.delivery, { lifetime: 60, from: demo.fileHost })
    await page.clock.install()
    await signIn(page, demo)
    await enter(page)
    await expect.poll(async () => (await playing(page)).seconds).toBeGreaterThan(0.5)
    demo.state.control.ahead += 61_000
    const stands = page.locator('.web-video').locator('.spinner, .media-failure')
    await expect(stands).toBeVisible()
    await page.clock.runFor(41_000)
    await expect(stands).toBeHidden()
  })

  // The list that is changed on its way must arrive.
  test(
    'streams and recordings play though their parts lie on another site than their list',
    { tag: '@goodLine' },
    async ({ page, demo }) => {
      demo.state.control.delivery.headers = { 'access-control-allow-origin': '*' }
      // The list still comes from the site, but the entries that begin with part/ are rewritten to
      // full addresses on the file host. The header set above allows the player's scripts to fetch
      // them from there.
      await page.route('**/live/*.m3u8', async (route) => {
        const response = await route.fetch()
        const list = await response.text()
        await route.fulfill({
          response,
          body: list.replaceAll('part/', `${demo.fileHost}/live/part/`),
        })
      })
      await signIn(page, demo)
      await enter(page)
      await expect.poll(async () => (await playing(page)).seconds).toBeGreaterThan(0.5)
      await page.goto('#/activity/gensee/live-3')
      await page.getByRole('button', { name: '三次关键拜访' }).tap()
      await expect.poll(async () => (await playing(page)).seconds).toBeGreaterThan(0.5)
    },
  )
})

test('a recording that was opened before its address ran out plays, also one that the browser cannot read itself', async ({
  page,
  demo,
}) => {
  demo.state.control.delivery.lifetime = 60
  // An empty string is the browser's way of saying that it can't play a type, so the app has to
  // find another way to play the list. It must be in place before the app asks.
  await page.addInitScript(() => {
    HTMLMediaElement.prototype.canPlayType = () => ''
  })
  await signIn(page, demo)
  await page.goto('#/activity/gensee/live-3')
  for (const recording of ['开场与案例背景', '三次关键拜访']) {
    await expect(page.getByRole('button', { name: recording })).toBeVisible()
    // The address was handed out with the page and is too old by the time of the tap. The second
    // round moves the clock another 61 seconds, so whatever the first one fetched has run out,
    // too.
    demo.state.control.ahead += 61_000
    await page.getByRole('button', { name: recording }).tap()
    await expect.poll(async () => (await playing(page)).seconds).toBeGreaterThan(0.5)
  }
})

test('recordings go on where they were left, after another part and a step away', async ({
  page,
  demo,
}) => {
  allowAll(demo)
  // The 18 parts in front push the two that are tested far down the list. Finding one in sight
  // after going back then means that the place was kept.
  const earlier = Array.from({ length: 18 }, (_, place) => `预习 ${place + 1}`)
  session(demo, 'live-3').recordings.unshift(...earlier)
  await signIn(page, demo)
  await page.goto('#/activity/gensee/live-3')
  const [first, second] = ['开场与案例背景', '三次关键拜访'].map((name) =>
    page.getByRole('button', { name }),
  ) as [Locator, Locator]
  /** Where a part begins. */
  const begin = async (part: Locator) => {
    await part.tap()
    await expect.poll(async () => (await playing(page)).seconds).toBeGreaterThan(0)
    return (await playing(page)).seconds
  }
  await begin(first)
  await page.locator('#demo-video').evaluate((one: HTMLVideoElement) => (one.currentTime = 20))
  // Lets the part play beyond the mark, so that there is a place worth keeping before the next
  // part takes over.
  await expect.poll(async () => (await playing(page)).seconds).toBeGreaterThan(20.5)
  expect(await begin(second)).toBeLessThan(10)
  expect(await begin(first)).toBeGreaterThan(20)
  await expect(page.getByRole('button', { name: '分享到' })).toBeVisible()

  await page.getByRole('button', { name: /调研/ }).tap()
  await expect(first).toBeHidden()
  await page.goBack()
  await expect(first).toHaveAttribute('aria-pressed', 'true')
  await expect(first).toBeInViewport()
  // After the return the part is marked as chosen, but no player stands there until it is tapped.
  await expect(page.locator('#demo-video')).toHaveCount(0)
  expect(await begin(first)).toBeGreaterThan(20)

  const related = page.locator('.live-cards button').last()
  await related.tap()
  await expect(first).toBeHidden()
  await page.goBack()
  await expect(related).toBeInViewport()

  // A reload empties the memory of the page, so the place must have been kept outside of it.
  await page.reload()
  expect(await begin(first)).toBeGreaterThan(20)
})

test('back from a questionnaire of the session, who was in the room is in it again, at the same place', async ({
  page,
  demo,
  browser,
}) => {
  await signIn(page, demo)
  await page.goto('#/activity/gensee/list/0')
  await expect(page.getByRole('tab').first()).toBeVisible()
  await push(page, '/activity/genseeQN/live-1')
  const door = page.getByRole('button', { name: '进入直播' })
  const survey = page.getByRole('button', { name: /调研/ })
  const info = page.locator('.live-info')
  const place = () => info.evaluate((one) => one.scrollTop)
  // Goes to the questionnaire and back. What is passed in runs while the session is out of sight,
  // which is the moment to let something happen in the room.
  const lookAtSurvey = async (meanwhile = async () => {}) => {
    await survey.tap()
    await expect(info).toBeHidden()
    await meanwhile()
    await page.goBack()
    await expect(survey).toBeInViewport()
  }
  await expect(door).toBeVisible()
  await lookAtSurvey()
  await expect(door).toBeVisible()
  // Whoever only looked at the introduction must not be put into the room by coming back.
  expect(present(demo, 'live-1')).toEqual([])

  await door.tap()
  await tab(page, '聊天').tap()
  await say(page, '大家好')
  await expect(page.getByRole('log').getByText('大家好')).toBeVisible()
  const emma = await otherPhone(browser, demo, 'emma')
  await enter(emma)
  await tab(page, '简介').tap()
  await survey.scrollIntoViewIfNeeded()
  const before = await atRest(place)
  // Makes sure that the page is scrolled at all; at the very top the comparison after the return
  // would prove nothing.
  expect(before).toBeGreaterThan(100)
  await lookAtSurvey(() => say(emma, '先看一个例子'))
  // Its topics may come last, above what is read.
  await expect.poll(async () => Math.abs((await place()) - before)).toBeLessThan(60)
  await expect.poll(() => present(demo, 'live-1')).toContain('member-1')
  await tab(page, '聊天').tap()
  await expect(field(page)).toBeEnabled()
  const said = page.getByRole('log').getByText('大家好')
  await expect(said).toBeVisible()
  await say(emma, '例子讲完了')
  await expect(page.getByRole('log').getByText('例子讲完了')).toBeVisible()
  // After a break the service repeats the latest lines.
  await page.context().setOffline(true)
  await page.context().setOffline(false)
  // The connection may not be back yet and a line could fail, so it is sent again until it shows
  // up.
  await expect(async () => {
    await say(page, '我回来了')
    await expect(page.getByRole('log').getByText('我回来了')).toBeVisible({ timeout: 2000 })
  }).toPass()
  await expect(said).toHaveCount(1)
  // What was missed doesn't come below what was said later.
  const lines = await page.getByRole('log').innerText()
  // Looks at the log from the later line to its end. The missed line may stand above it, but it
  // would be found here if it had simply been added at the bottom.
  expect(lines.slice(lines.indexOf('例子讲完了'))).not.toContain('先看一个例子')

  await page.goBack()
  await expect(info).toHaveCount(0)
  await page.goForward()
  // Going back to the list is a real farewell, unlike the step to the questionnaire: the door has
  // to be opened again.
  await expect(door).toBeVisible()

  await direct(demo, 'statusChange', { status: 3 })
  await page.goBack()
  await expect(page.getByRole('button', { name: /总裁面对面/ })).toContainText('结束')
})

test('in the app, too, the recording that was tapped last plays once, though its address had run out', async ({
  page,
  demo,
}) => {
  const { control } = demo.state
  control.delivery.lifetime = 60
  const shell = await installShell(page, { platform: 'android' })
  await page.clock.install()
  await signIn(page, demo)
  await page.goto('#/activity/gensee/live-3')
  const recording = (name: string) => page.getByRole('button', { name })
  await expect(recording('开场与案例背景')).toBeVisible()
  control.ahead += 61_000
  await page.clock.fastForward(61_000)
  // The new list of recordings takes 1.5 seconds, so the second tap comes while the first is still
  // waiting for its address.
  control.disturbances = [{ path: 'gensee-record-list', delay: 1500 }]
  await recording('开场与案例背景').tap()
  await recording('三次关键拜访').tap()
  await expect.poll(() => shell.calls('vod')).toHaveLength(1)
  const [{ subject, url }] = (await shell.calls('vod'))[0]!.args as [LiveRecord]
  expect(subject).toBe('三次关键拜访')
  // Fetches the address that was handed to the shell. The one from before the jump would have run
  // out, so 200 shows that a new one was used.
  expect((await page.request.get(url)).status()).toBe(200)
})

test(
  'a room hears its lecturer where a proxy refuses web sockets',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    demo.state.control.disturbances = [{ path: 'ws/live/socket.io/', status: 403 }]
    // The wait is set up before the room is entered, since the request may go out at once.
    const polling = page.waitForRequest(/socket\.io\/\?.*transport=polling/)
    await signIn(page, demo)
    await enter(page)
    await polling
    await direct(demo, 'globalChat', { banAll: 1 })
    await expect(page.getByText('全员禁言')).toBeVisible()
    await expect(field(page)).toBeDisabled()
    // What changes right after it, nobody tells by itself.
    demo.state.live.rooms.get('live-1')!.banAll = 0
    // The payload says nothing of the ban, so the field can't open because of what this event
    // tells; the app has to learn the state of the room.
    await direct(demo, 'event', {})
    await expect(field(page)).toBeEnabled()
  },
)

test('a forecast becomes a room by itself, and another session takes its place', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/activity/genseeQN/live-6')
  await page.getByRole('button', { name: '预约' }).tap()
  await page.getByRole('button', { name: '确认' }).tap()
  await expect(page.getByRole('button', { name: '取消预约' })).toBeVisible()
  expect([...demo.state.live.subscribed]).toEqual(['member-1 live-6'])

  // It was moved forward while the member looked at something else.
  session(demo, 'live-6').startTime = Date.now() + 9000
  await expect(async () => {
    // Pretends that the member has come back to the tab, which gives the app a reason to read the
    // session again. It is repeated until the new time is shown.
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
    await expect(page.getByText(/^00:00:0/)).toBeVisible({ timeout: 1000 })
  }).toPass()
  // Nobody taps a door here. The 20 seconds cover the rest of the countdown and the way into the
  // room.
  await expect(tab(page, '聊天')).toBeVisible({ timeout: 20_000 })
  await expect.poll(() => present(demo, 'live-6')).toEqual(['member-1'])

  await page.getByRole('button', { name: '总裁面对面' }).tap()
  await expect(page.getByRole('heading', { name: '总裁面对面' })).toBeVisible()
  await expect.poll(() => present(demo, 'live-6')).toEqual([])

  await page.goBack()
  await expect(page.getByRole('heading', { name: '班前安全分享' })).toBeVisible()
})

test('on an iPhone, earlier lines of a long chat stay where they are read', async ({
  page,
  demo,
}) => {
  let line: WebSocketRoute | undefined
  // Keeps the page's end of the socket, so the test can slip in lines as though the service had
  // sent them, while the real connection goes on. The route must exist before the room opens its
  // socket.
  await page.routeWebSocket(/demo\/chat/, (socket) => {
    line = socket
    socket.connectToServer()
  })
  await signIn(page, demo)
  await enter(page)
  // Switches off the browser's own way of holding the place when content changes above it, so the
  // app has to do it alone.
  await page.addStyleTag({ content: '* { overflow-anchor: none !important }' })
  const tell = (number: number) =>
    line!.send(
      JSON.stringify({
        targetId: 'chat-live-1',
        messageUId: `line-${number}`,
        content: { name: '郑凯', contentText: `第 ${number} 句` },
      }),
    )
  for (let number = 1; number <= 500; number++) tell(number)
  const lines = page.getByRole('log')
  await expect(lines).toContainText('第 500 句')
  await swipe(page, { x: 180, y: 450 }, { x: 0, y: 250 })
  await atRest(async () => (await lines.boundingBox())!.y)
  // Picks the first line whose top lies more than 450 pixels down the screen, as the one that is
  // being read.
  const inSight = await lines
    .getByText(/^第/)
    .evaluateAll((all) => all.find((one) => one.getBoundingClientRect().top > 450)!.textContent)
  const read = lines.getByText(inSight, { exact: true })
  const top = async () => (await read.boundingBox())!.y
  const before = await atRest(top)
  // Each line is awaited before the next, so the list changes seven separate times and small
  // shifts would add up. Fewer than 5 pixels are allowed in all.
  for (let number = 501; number <= 507; number++) {
    tell(number)
    await expect(lines).toContainText(`第 ${number} 句`)
  }
  expect(Math.abs((await atRest(top)) - before)).toBeLessThan(5)
})

test('who opens a live session at a busy server, and tries again, gets in by its first answers', async ({
  page,
  demo,
}) => {
  await page.clock.install()
  await signIn(page, demo)
  await page.goto('#/home')
  // The questions in the order in which the app asks them. The first entry is the one held back at
  // the moment; the route reads it anew for each request.
  const questions = ['simple-detail', 'access', 'detail']
  const waiting: Route[] = []
  await page.route(/gensee-student\/(simple-detail|access|detail)/, async (route) => {
    // The slash keeps the names apart: /detail isn't contained in /simple-detail. Once the list is
    // empty nothing matches any more and all requests pass.
    if (route.request().url().includes(`/${questions[0]}`)) waiting.push(route)
    else await route.continue()
  })
  await page.goto('#/activity/gensee/detail/live-1')
  while (questions.length) {
    await expect.poll(() => waiting.length, questions[0]).toBe(1)
    await page.clock.fastForward(21_000)
    await page.getByText('重新加载').tap()
    await expect.poll(() => waiting.length, questions[0]).toBe(2)
    // The next question has to be on turn before the answer goes out, for that answer makes the
    // app ask it. If it were still unheld, it would slip through.
    questions.shift()
    // The second one is never answered.
    await waiting.splice(0)[0]!.continue()
  }
  await expect(page.getByRole('button', { name: '进入直播' })).toBeVisible()
})

test('a server that refuses for a moment lets members into a live session without a tap', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Each of the three questions is refused twice before it is answered, six refusals in all, hence
  // the long wait for the door.
  demo.state.control.disturbances = ['simple-detail/*', 'access', 'detail/*'].map((path) => ({
    path: `gensee-student/${path}`,
    status: 503,
    times: 2,
  }))
  await page.goto('#/activity/gensee/detail/live-1')
  await expect(page.getByText('正在重试')).toBeVisible()
  await expect(page.getByRole('button', { name: '进入直播' })).toBeVisible({ timeout: 40_000 })
})

test('whoever goes back before the room has opened stays there', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/activity/gensee/list/0')
  await expect(page.getByRole('button', { name: /总裁面对面/ })).toBeVisible()
  const letGo = await holdBack(page, /gensee-student\/access$/, 'POST')
  // Both waits begin before the screen is opened. The first tells when the question is out, so
  // that going back really happens in between; the second, when the late answer has arrived.
  const asked = page.waitForRequest(/gensee-student\/access$/)
  const answered = page.waitForResponse(/gensee-student\/access$/)
  await page.goto('#/activity/genseeQN/live-1')
  await asked
  await page.goBack()
  letGo()
  await (await answered).finished()
  // The list is used after the late answer is complete, so a room that still opened would show in
  // the address checked last.
  await tab(page, '往期回顾').tap()
  await expect(page.getByText('结束', { exact: true }).first()).toBeVisible()
  await expect(page).toHaveURL(/gensee\/list\/0$/)
})

test('on a phone its own rooms open, and close with the screen', async ({ page, demo }) => {
  const shell = await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  // Gives the names of a plugin's calls in their order: 'QNrtcPlugin.leave' becomes 'leave', and
  // calls of other plugins drop out.
  const codes = async (plugin: string) =>
    (await shell.calls()).flatMap(({ name }) => (name.startsWith(plugin) ? name.split('.')[1] : []))
  const asked = () => demo.state.requests.filter(({ path }) => path.endsWith('/access')).length

  await page.goto('#/activity/genseeQN/live-1')
  // Two taps in quick succession; the calls compared below contain a single start for them.
  await page.getByRole('button', { name: '进入直播' }).dblclick()
  await tab(page, '聊天').tap()
  await shell.tell('QNrtcPlugin.startAppBusiness', {
    type: 'chat',
    senderUserId: 'member-4',
    name: 'Emma Clarke',
    contentText: 'Hello',
  })
  await expect(page.getByText('Hello')).toBeVisible()
  await shell.answer({ sendChatmsg: { success: '' } })
  await say(page, '收到')
  await expect(page.getByRole('listitem').filter({ hasText: '收到' })).toHaveText(/^我/)
  expect(await codes('QNrtcPlugin')).toEqual(['startAppBusiness', 'sendChatmsg'])

  const before = asked()
  await page.reload()
  await expect(page.getByRole('button', { name: '进入直播' })).toBeVisible()
  expect(asked()).toBe(before + 1)
  await page.getByRole('button', { name: '进入直播' }).tap()
  // Changes the hash within the running app, so the screen is closed in the ordinary way and can
  // tell the phone to leave its room.
  await page.evaluate(() => (window.location.hash = '#/activity/gensee/live-2'))
  await tab(page, '问答').tap()
  expect(await codes('QNrtcPlugin')).toEqual([
    'startAppBusiness',
    'sendChatmsg',
    'startAppBusiness',
    'leave',
  ])
  const question = { type: 'qa', isQuestion: true, submitor: '韩磊', submitTime: 1_700_000_000 }
  // The question that must stay hidden is told first. Once the second one is visible, the first
  // has had its chance to appear.
  await shell.tell('LivePlugin.startLive', { ...question, state: '1', question: '未审核' })
  await shell.tell('LivePlugin.startLive', { ...question, state: '0', question: '能回看吗？' })
  await expect(page.getByText('能回看吗？')).toBeVisible()
  await expect(page.getByText('未审核')).toHaveCount(0)
})

// Nobody taps while it waits for a socket.
test(
  'whoever joins a webcast before their name is known is named all the same',
  { tag: '@goodLine' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    // The name comes 2.5 seconds late, so a webcast that didn't wait for it would open its socket
    // without one. The nickName in the socket's address shows which of the two happened.
    demo.state.control.disturbances = [{ path: 'system/setting', delay: 2500 }]
    const joined = page.waitForEvent('websocket', (socket) =>
      socket.url().includes('/demo/webcast'),
    )
    await page.goto('#/activity/gensee/live-2')
    expect(new URL((await joined).url()).searchParams.get('nickName')).toBe('林晓')
  },
)

test('a lecturer begins a session in the room of the phone, and is in it once it is live', async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  const live = session(demo, 'live-12')
  await page.goto('#/activity/genseeQN/live-12')
  await expect(page.getByText('倒计时')).toBeVisible()
  const door = page.getByRole('button', { name: '进入直播' })
  await expect(door).toBeHidden()
  // The start has passed and the status is set by hand, so the session is ready for its lecturer
  // without being live for the others.
  Object.assign(live, { startTime: Date.now() - 1000, fixedStatus: 1 })
  await expect(async () => {
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
    await expect(door).toBeVisible({ timeout: 1000 })
  }).toPass()
  await door.tap()
  await expect(page.getByRole('button', { name: '重新进入' })).toBeVisible()
  // The first call may still wait for its code.
  await expect
    .poll(async () => (await shell.calls('startAppBusiness'))[0]?.args)
    .toMatchObject([{ isLecturer: true }])

  // With the fixed status gone the session goes by its own time again. The lecturer must then be
  // counted as present without another tap, and the phone may not be told to leave.
  live.fixedStatus = undefined
  await expect.poll(() => present(demo, 'live-12'), { timeout: 20_000 }).toEqual(['member-1'])
  await expect(tab(page, '聊天')).toBeVisible()
  expect(await shell.calls('QNrtcPlugin.leave')).toEqual([])
  // Everybody else rates it beside its stars.
  await expect(page.locator('.live-about__rating')).toBeVisible()
  await expect(page.getByRole('button', { name: '评分' })).toBeHidden()
})

test("a phone's room that stayed closed can be opened once more", async ({ page, demo }) => {
  const shell = await installShell(page, { platform: 'ios' })
  await signIn(page, demo)
  demo.state.control.disturbances = [{ path: 'business/live-1', status: 500, times: 1 }]
  await page.goto('#/activity/genseeQN/live-1')
  await page.getByRole('button', { name: '进入直播' }).tap()
  // The member is in the room although one request on the way failed. Entering once more opens the
  // phone's room a second time but must not list the member twice.
  await expect.poll(() => present(demo, 'live-1')).toEqual(['member-1'])
  await page.getByRole('button', { name: '重新进入' }).tap()
  await expect.poll(() => shell.calls('loadLive')).toHaveLength(2)
  expect(present(demo, 'live-1')).toEqual(['member-1'])
  // Its answer was lost at first.
  await expect(page.getByRole('heading', { name: '直播资源' })).toBeVisible()
})

test("a webcast that the phone couldn't open says so, and can be opened again", async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, {
    platform: 'ios',
    answers: { openGensee: { failure: '' } },
  })
  await signIn(page, demo)
  await page.goto('#/activity/gensee/live-2')
  await expect(page.getByText('加载失败')).toBeVisible()
  // Changes the answer for later calls only. The two calls that are counted below are the failed
  // one and its repetition.
  await shell.answer({ openGensee: { success: '' } })
  await page.getByRole('button', { name: '重新进入' }).tap()
  await expect.poll(() => shell.calls('openGensee')).toHaveLength(2)
  await tab(page, '聊天').tap()
  await expect(field(page)).toBeEnabled()
})

test("a phone's room that closes while it opens can be entered at once", async ({ page, demo }) => {
  const shell = await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  const letGo = await holdBack(page, /join-live/, 'POST')
  await page.goto('#/activity/genseeQN/live-1')
  const door = page.getByRole('button', { name: '进入直播' })
  await door.tap()
  // The phone reports its room closed while the request to join is still held back, and the next
  // tap comes before that request is answered.
  await shell.tell('QNrtcPlugin.startAppBusiness', { type: 'closed' })
  await door.tap()
  letGo()
  await expect(page.getByRole('button', { name: '重新进入' })).toBeVisible()
  // A farewell sent for the first attempt could arrive after the second entry and throw the member
  // out again, so none may be sent.
  expect(demo.state.requests.filter(({ path }) => path.includes('rtc/quit'))).toEqual([])
})

test(
  'whom the back end has forgotten gets back into the room, and a closed tab leaves it',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    test.slow()
    await signIn(page, demo)
    await enter(page)
    await say(page, '大家好')
    await expect(field(page)).toHaveValue('')
    // Empties the room on the server without telling anyone. The line has to break as well before
    // the app has a reason to join again.
    const forget = () => demo.state.live.rooms.get('live-1')!.present.clear()

    await test.step('the line breaks, and a gateway answers for a service that restarts', async () => {
      const gateway = { status: 404, contentType: 'text/html', body: '<h1>Not found</h1>' }
      // The first attempt to join gets a page of HTML instead of the service's answer. The app may
      // not take this 404 for a refusal and has to try once more.
      await page.route('**/join-live/**', (route) => route.fulfill(gateway), { times: 1 })
      forget()
      channels.get(demo.state)!.disconnectSockets(true)
      await expect.poll(() => present(demo, 'live-1')).toEqual(['member-1'])
      // The member is back in the room a moment before its line is.
      await expect(async () => {
        await direct(demo, 'globalChat', { banAll: 1 })
        await expect(field(page)).toBeDisabled({ timeout: 500 })
      }).toPass()
      await direct(demo, 'globalChat', { banAll: 0 })
      await say(page, '我回来了')
      await expect(page.getByRole('log').getByText('我回来了')).toHaveCount(1)
    })

    await test.step('the end comes while the line is down', async () => {
      // Joining fails from here on, so the end can't be learned from the room; the app has to find
      // it in the session. The route is taken away afterwards, or nobody could enter again.
      await page.route('**/live/rtc/join-live/**', (route) => route.abort())
      forget()
      channels.get(demo.state)!.disconnectSockets(true)
      session(demo, 'live-1').fixedStatus = 3
      await expect(page.getByText('直播已结束')).toBeVisible({ timeout: 20_000 })
      await page.unroute('**/live/rtc/join-live/**')
    })

    session(demo, 'live-1').fixedStatus = undefined
    await page.reload()
    await enter(page)
    await expect.poll(() => present(demo, 'live-1')).toEqual(['member-1'])
    // Another page of the same host unloads the app, as closing the tab would, and the member must
    // still disappear from the room.
    await page.goto(`${demo.url}/demo/outbox`)
    await expect.poll(() => present(demo, 'live-1')).toEqual([])
  },
)

test('a guest who reloads the page is there again under the same name', async ({ page, demo }) => {
  const { attendeeToken } = session(demo, 'live-1')
  await visit(page)
  await page.goto('#/activity/gensee-share/live-1?genseeflag=1&shareFrom=outside')
  const [name, key] = [page.locator('form input').first(), page.locator('form input').last()]
  await name.fill('周女士')
  await key.fill(attendeeToken)
  // An Enter that came too early is repeated. Once the form has gone there is no key to press and
  // only the wait for the room remains.
  await expect(async () => {
    if (await key.isVisible()) await key.press('Enter')
    await expect(tab(page, '聊天')).toBeVisible({ timeout: 3000 })
  }).toPass()
  const names = () => [...(demo.state.live.rooms.get('live-1')?.present.values() ?? [])]
  const lines = async () => (await channels.get(demo.state)!.fetchSockets()).length
  await expect.poll(names).toEqual(['周女士'])
  await expect.poll(lines).toBe(1)
  await page.reload()
  await expect(tab(page, '聊天')).toBeVisible()
  await expect.poll(names).toEqual(['周女士'])
  // One line means that the connection from before the reload is closed and doesn't stay beside
  // the new one.
  await expect.poll(lines).toBe(1)
})

test(
  'the heart of a session that was opened again knows what the first tap has done',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/home')
    // Only the hash changes, so the app keeps running and the first tap's request stays alive
    // while the screens come and go.
    const open = (hash: string) => page.evaluate((next) => (window.location.hash = next), hash)
    const heart = page.getByRole('button', { name: '收藏' })
    await open('#/activity/gensee/live-3')
    await expect(heart).toHaveAttribute('aria-pressed', 'false')
    const letGo = await holdBack(page, '**/system/collect', 'POST')
    await heart.tap()
    await open('#/home')
    await expect(heart).toHaveCount(0)
    await open('#/activity/gensee/live-3')
    // The screen is a new one and the answer is still held back, so the heart is empty here. When
    // the answer arrives, it must reach this screen and not just the one that was tapped.
    await expect(heart).toHaveAttribute('aria-pressed', 'false')
    letGo()
    await expect(heart).toHaveAttribute('aria-pressed', 'true')

    await page.route('**/system/collect**', (route) => route.abort())
    await heart.tap()
    await expect(page.getByText('当前网络状态不佳')).toBeVisible()
    // The request to take the heart back has failed, so it has to show what the server still
    // holds.
    await expect(heart).toHaveAttribute('aria-pressed', 'true')
  },
)
