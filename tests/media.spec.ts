/*
 * Drives the demo app in a browser and checks how it shows videos, sounds, documents, pictures and
 * written text. Tests open a gallery or course screen, act on it as a member would, and then read
 * the result from the page, from the demo server's state or from the calls recorded by a simulated
 * phone shell. Faults are planted in the demo's state or in routed requests, and watermark rules
 * go in before the screen that reads them is opened. Values that settle over time are polled,
 * while plain assertions are kept for what must already hold at that moment.
 */
import { randomBytes } from 'node:crypto'
import { readFileSync } from 'node:fs'
import type { Locator, Page } from '@playwright/test'
import type { Demo } from '../demo/server'
import { expect, signIn, test } from './fixtures'
import { push } from './screens'
import { installShell } from './shell'
import { swipe } from './touch'

/**
 * The spread comes last, so a field in the change replaces the default of the same name: rule({
 * enablePrevent: '0' }) keeps the text and the opacity but switches that one field.
 */
const rule = (change = {}) => ({
  enablePrevent: '1',
  watermarkState: 1,
  watermarkContent: '1',
  watermarkText: '林晓-青澜集团',
  opacity: 60,
  ...change,
})

/** The organisation lays its watermark over what is learnt here. */
const watermark = (demo: Demo, change = {}) =>
  demo.state.system.rules.set('PREVENT_SCREENSHOT_CONFIG', rule(change))

/**
 * An init script runs before the page's own scripts, so the value is there when the app first
 * reads it. It runs again on each load, so a reload would put the stored value back. The value is
 * kept as JSON: 17 is stored as the text 17.
 */
const store = (page: Page, key: string, value: unknown) =>
  page.addInitScript(
    ([name, text]) => localStorage.setItem(name!, text!),
    [key, JSON.stringify(value)],
  )

const video = (page: Page) => page.locator('video')
/**
 * Read inside the page at the moment of the call. A single reading says nothing about playback, so
 * tests compare it with a bound or with an earlier reading.
 */
const seconds = (page: Page) => video(page).evaluate((one: HTMLVideoElement) => one.currentTime)
const playButton = (page: Page) => page.locator('.web-video__play')

// They open the components by themselves, and let them fail and come again.
test.use({ without: ['badLine', 'way'] })

// Runs before each test in the file, so the first goto of a test already finds a signed-in member.
test.beforeEach(({ page, demo }) => signIn(page, demo))

test('the start brings no player, reader or editor along', async ({ page }) => {
  // Holds promises rather than texts, because a response handler isn't awaited by the page. They
  // are gathered once the screen is visible.
  const scripts: Promise<string>[] = []
  page.on('response', (reply) => {
    // Tests the path alone, so a query after the file name doesn't hide a script. A body that
    // can't be read counts as empty text instead of failing the test with a rejected promise.
    if (/\.m?js$/.test(new URL(reply.url()).pathname)) scripts.push(reply.text().catch(() => ''))
  })
  await page.goto('#/home/profile')
  await expect(page.getByText('林晓')).toBeVisible()
  const loaded = (await Promise.all(scripts)).join('')
  // Without this bound the next check would also pass if no script had been collected at all.
  expect(loaded.length).toBeGreaterThan(1000)
  // These words stand for code inside the libraries and components, so they are found even if a
  // bundle file has another name.
  expect(loaded).not.toMatch(/ProseMirror|GlobalWorkerOptions|van-image-preview|x5-playsinline/)
})

test('on mobile data no byte of a video is fetched before the member agrees', async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'ios' })
  await page.goto('#/gallery')
  await shell.network('cellular')
  await page.getByRole('link', { name: 'Video' }).click()
  await expect(page.getByText('播放将消耗')).toContainText('63.8 KB')
  // A function, so that each call filters the requests the server has seen by then.
  const fetched = () => demo.state.requests.filter(({ query }) => query.id?.endsWith('.mp4'))
  // That something doesn't happen can't be polled for: an empty list would pass at the first look.
  // The wait gives an early request time to show up.
  await page.waitForTimeout(500)
  expect(fetched()).toEqual([])

  await page.getByRole('button', { name: '继续播放' }).click()
  // A moving clock proves that the video really plays, which a vanished question alone would not.
  await expect.poll(() => seconds(page)).toBeGreaterThan(0.5)
  expect(fetched()).not.toEqual([])

  // The next time it begins in the definition that was chosen, and names what that takes.
  await page.getByRole('button', { name: '流畅' }).click()
  await page.getByRole('menuitemradio', { name: '高清' }).click()
  await page.goBack()
  await page.getByRole('link', { name: 'Video' }).click()
  // The larger size, 95.7 KB against 63.8 KB before, shows that the choice outlived leaving the
  // screen.
  await expect(page.getByText('播放将消耗')).toContainText('95.7 KB')
})

test('who declines the data, or has seen enough, leaves the layer', async ({ page }) => {
  const shell = await installShell(page, { platform: 'android' })
  await page.goto('#/gallery')
  await page.getByRole('link', { name: 'Video' }).click()
  // The screen starts one player by itself. It is counted first, so that the second call below can
  // only come from the opened layer.
  await expect.poll(() => shell.calls('VideoPlugin.startup')).toHaveLength(1)
  const layer = page.locator('.full-video')
  const open = () => page.getByRole('button', { name: '播放视频' }).click()
  await open()
  await expect.poll(() => shell.calls('VideoPlugin.startup')).toHaveLength(2)
  // Plays the part of the shell reporting its back button. The layer must go away on that report,
  // without a tap in the page.
  await shell.tell('VideoPlugin.startup', JSON.stringify({ event: 'videoBack' }))
  await expect(layer).toHaveCount(0)

  await shell.network('cellular')
  await open()
  // The tap lands on the text of the question and not on its button to go on, which counts as
  // declining.
  await layer.getByText('播放将消耗').click()
  await expect(layer).toHaveCount(0)
})

test('a video goes on where it was left, also in another definition', async ({ page }) => {
  await page.goto('#/gallery/Video')
  await playButton(page).click()
  // Waits for playback to begin before the jump, so that the new place is set on a video that has
  // loaded.
  await expect.poll(() => seconds(page)).toBeGreaterThan(0)
  await video(page).evaluate((one: HTMLVideoElement) => (one.currentTime = 30))
  // The half second beyond 30 shows that it plays on after the jump, and doesn't merely stand
  // where it was put.
  await expect.poll(() => seconds(page)).toBeGreaterThan(30.5)

  await page.getByRole('button', { name: '流畅' }).click()
  await expect(page.getByRole('menuitemradio')).toHaveText(['流畅', '高清'])
  await page.getByRole('menuitemradio', { name: '高清' }).click()
  // The width of the decoded picture tells which file is playing. The label of the button could
  // change without the source doing so.
  await expect.poll(() => video(page).evaluate((one: HTMLVideoElement) => one.videoWidth)).toBe(960)
  // A player tells its place four times a second.
  await expect.poll(() => seconds(page)).toBeGreaterThan(31.5)

  // The app is put aside and killed there: nothing tells the page of its end.
  await page.evaluate(() => {
    // The property is normally a getter on the prototype. An own property on this document hides
    // it until the reload brings a new document. It has to be set before the event, since a
    // listener reads it while the event is dispatched.
    Object.defineProperty(document, 'visibilityState', { value: 'hidden' })
    document.dispatchEvent(new Event('visibilitychange'))
  })
  await page.reload()
  // The bound lies half a second below the 31.5 reached before. With reports a quarter of a second
  // apart, the last one known may be about 31.25, which still passes.
  await expect.poll(() => seconds(page)).toBeGreaterThan(31)
})

test('a video on its side covers the screen, watermark included, until it is recorded', async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'ios' })
  watermark(demo, { appscreen: '1' })
  await page.goto('#/gallery/Video')
  const box = page.locator('.c-video')
  const mark = box.getByText('林晓-青澜集团')
  await expect(mark).toBeVisible()
  await page.setViewportSize({ width: 812, height: 375 })
  // Position and size are compared as a whole, so a bar left at an edge or an offset of one pixel
  // would fail.
  await expect.poll(() => box.boundingBox()).toEqual({ x: 0, y: 0, width: 812, height: 375 })
  await expect(mark).toBeVisible()
  // Gives the id of the topmost element that can be hit at a point, which shows what really covers
  // the video, not just what exists in the page.
  const shownAt = (x: number, y: number) =>
    page.evaluate((point) => document.elementFromPoint(...point)!.id, [x, y] as const)
  // The page has to be listening before the shell can tell it of a recording; a message sent
  // earlier would reach nobody.
  await expect.poll(() => shell.calls('forbidCaptureListen')).toHaveLength(1)
  await expect.poll(() => page.evaluate(() => localStorage.getItem('enablePrevent'))).toBe('true')
  await shell.tell('Utils.forbidCaptureListen', true)
  // One point is near the middle of 812 by 375 and one near a corner, so a shield over the video's
  // centre alone would not do.
  expect([await shownAt(400, 180), await shownAt(10, 10)]).toEqual(['shieldPage', 'shieldPage'])
  await shell.tell('Utils.forbidCaptureListen', false)
  expect(await shownAt(400, 180)).not.toBe('shieldPage')
  await page.setViewportSize({ width: 375, height: 812 })
  // Upright, a picture of 16 to 9 that is 375 wide is about 211 high, so 230 leaves some room yet
  // excludes a box that still fills the screen.
  await expect.poll(async () => (await box.boundingBox())!.height).toBeLessThan(230)
})

// The last number is the window height that remains above the keyboard. On the foldable 673 by 841
// becomes 673 by 440: the window is now wider than high although nobody turned the device. The
// small phone goes from 360 by 568 to 360 by 240 in the same way.
for (const [name, width, height, left] of [
  ['a tablet on its side', 1024, 768, 400],
  ['an open foldable', 673, 841, 440],
  ['a very small phone', 360, 568, 240],
] as const) {
  test(`on ${name} the keyboard leaves a video in its place`, async ({ page }) => {
    const device = await page.context().newCDPSession(page)
    // Changes the height of the window alone and keeps that of the screen. This difference is what
    // sets a keyboard apart from a turn, where the screen's sides would change too.
    const leave = (rest: number) =>
      device.send('Emulation.setDeviceMetricsOverride', {
        width,
        height: rest,
        screenWidth: width,
        screenHeight: height,
        deviceScaleFactor: 1,
        mobile: true,
      })
    await leave(height)
    await page.goto('#/gallery/Video')
    const box = page.locator('.c-video')
    await expect(box).toBeVisible()
    // Measured at full height and once the box is visible, as this is what the later measurement
    // is held against.
    const place = await box.boundingBox()
    await leave(left)
    // The override reaches the page with a delay. Measuring before the window has its new height
    // would compare the old layout with itself.
    await expect.poll(() => page.evaluate(() => window.innerHeight)).toBe(left)
    // Styles and listeners follow in the next frame.
    await page.evaluate(() => new Promise((done) => setTimeout(done, 100)))
    // Read once after the wait instead of polled: a poll could pass on the old place before the
    // layout had reacted.
    expect(await box.boundingBox()).toEqual(place)
  })
}

test('an iPhone that stands upright shows a video in full screen on its side', async ({ page }) => {
  const shell = await installShell(page, { platform: 'ios' })
  // Takes the standard way into full screen from elements before the app's scripts run, so the app
  // has to fill the screen by its own means.
  await page.addInitScript(() => Reflect.deleteProperty(Element.prototype, 'requestFullscreen'))
  await page.goto('#/gallery/Video')
  // Names match by part unless told otherwise, and the name of the button that leaves full screen
  // contains this one. Without the exact match both buttons could be meant.
  await page.getByRole('button', { name: '全屏', exact: true }).tap()
  const whole = { x: 0, y: 0, width: 375, height: 812 }
  // The bounding box is taken after transforms. A video laid on its side still measures 375 by 812
  // here, the whole upright screen.
  await expect.poll(() => video(page).boundingBox()).toEqual(whole)
  await page.getByRole('button', { name: '退出全屏' }).tap()
  await expect.poll(async () => (await video(page).boundingBox())!.height).toBeLessThan(230)
  const turns = await shell.calls('Gensee.orientation')
  // Compares the complete list, so a turn that was asked for twice, or not taken back, fails as
  // well.
  expect(turns.map(({ args }) => args)).toEqual([['landscape'], ['portrait']])

  // A tablet shows it upright, as wide as the screen.
  await page.setViewportSize({ width: 820, height: 1180 })
  await page.getByRole('button', { name: '全屏', exact: true }).tap()
  await expect(page.getByRole('button', { name: '退出全屏' })).toBeVisible()
  // No transform means the video isn't turned. The button to leave, awaited just before, makes
  // sure full screen was entered at all.
  await expect(video(page)).toHaveCSS('transform', 'none')
  // Also in half of its screen.
  const device = await page.context().newCDPSession(page)
  // The window is 507 by 768 and thus upright and narrow, while the screen is 1024 by 768. Looking
  // at the window alone, this could pass for a phone.
  await device.send('Emulation.setDeviceMetricsOverride', {
    width: 507,
    height: 768,
    screenWidth: 1024,
    screenHeight: 768,
    deviceScaleFactor: 1,
    mobile: true,
  })
  await expect.poll(() => page.evaluate(() => window.innerWidth)).toBe(507)
  await expect(video(page)).toHaveCSS('transform', 'none')
})

test(
  'on an iPhone the mark of a video and its slider stand clear of what lies over them',
  { tag: '@outsideWeChat' },
  async ({ page, demo }) => {
    const device = await page.context().newCDPSession(page)
    // Reserves 47 pixels at the top and 34 at the bottom, as a notch and a home bar do. It is set
    // before the screen opens, so the first layout already has to respect it.
    await device.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 47, bottom: 34 } })
    watermark(demo)
    await page.goto('#/study/course/detail/course-2')
    await page.locator('.stage-offer').tap()
    const placeOf = async (part: Locator) => (await part.boundingBox())!
    const mark = page.locator('.video-watermark span')
    await expect(mark).toBeVisible()
    const { x, y, width } = await placeOf(mark)
    expect(y).toBeGreaterThan(47)
    // The right end of the mark, x plus width, has to stop before the left edge of the audio
    // button, so the two can't overlap.
    expect(x + width).toBeLessThan(
      (await placeOf(page.getByRole('button', { name: '音频播放' }))).x,
    )
    await page.getByRole('button', { name: '全屏', exact: true }).tap()
    // Waits for the slider to move down to the foot of the screen. Measured at once, it could
    // still be in its place from before full screen.
    await expect.poll(async () => (await placeOf(page.getByRole('slider'))).y).toBeGreaterThan(700)
    const slider = await placeOf(page.getByRole('slider'))
    // The lower end of the slider must lie above 812 - 34 = 778, where the reserved strip begins.
    expect(slider.y + slider.height).toBeLessThan(812 - 34)
    expect((await placeOf(mark)).y).toBeGreaterThan(47)
  },
)

test('one tap leaves the full screen, also on a phone on its side', async ({ page }) => {
  await page.setViewportSize({ width: 812, height: 375 })
  await page.goto('#/gallery/Video')
  // Asks the browser itself, since the app can also look full without the browser's full screen,
  // as it does at the start of this test.
  const isFull = () => page.evaluate(() => Boolean(document.fullscreenElement))
  const leave = page.getByRole('button', { name: '退出全屏' })
  const enter = page.getByRole('button', { name: '全屏', exact: true })
  // On its side the video fills the window at once, so the button to leave is there before
  // anything was entered.
  await leave.tap()
  await enter.tap()
  await expect.poll(isFull).toBe(true)
  await leave.tap()
  await expect.poll(isFull).toBe(false)
  // Late events of the browser's full screen get time to arrive. If one of them put the app back
  // into its full view, the button to enter would be gone.
  await page.evaluate(() => new Promise((done) => setTimeout(done, 100)))
  await expect(enter).toBeVisible()
  await enter.tap()
  // A video that fails in full screen must not lock the member in: the button to leave has to stay
  // within reach above the message.
  await video(page).dispatchEvent('error')
  await expect(page.getByText('加载失败')).toBeVisible()
  await leave.tap()
  await expect(leave).toBeHidden()
})

test('a picture marks a video too, also the one that stands in for none', async ({
  page,
  demo,
}) => {
  watermark(demo, { watermarkContent: '2', file: '' })
  await page.goto('#/gallery/Video')
  await expect(page.locator('.video-watermark img')).toBeVisible()
})

test('Android plays by the shell, and its reports count like those of the page', async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'android' })
  watermark(demo)
  // The place has to be stored before the screen opens, because it is handed over in the very
  // first call to the shell.
  await store(page, 'gallery_video', 17)
  await page.goto('#/gallery/Video')
  await expect.poll(() => shell.calls('VideoPlugin.startup')).toHaveLength(1)
  const [started] = await shell.calls('VideoPlugin.startup')
  expect(JSON.parse(String(started!.args[0]))).toMatchObject({ location: 17, entrance: true })
  // The page must not keep a player of its own beside that of the shell, nor draw the watermark a
  // second time, as the next line checks.
  await expect(video(page)).toHaveCount(0)
  await expect(page.locator('.c-video').getByText('林晓-青澜集团')).toHaveCount(0)

  // The shell reports as JSON text, not as an object. The duration is the same in each report, so
  // a test step varies only the event and the place.
  const tell = (event: string, currentTime: number) =>
    shell.tell('VideoPlugin.startup', JSON.stringify({ event, currentTime, duration: 60 }))
  await tell('play', 17)
  // The place moves on by 8.5 seconds, from 17 to 25.5, while hardly any real time passes. The
  // studied time expected below stays at 4 seconds or less, so the leap isn't counted as study.
  await tell('pause', 25.5)
  // A busy machine may take a moment between the two.
  await expect(page.getByText(/25\.5 s, studied [0-4] s, stopped/)).toBeVisible()
  await page.goto('#/gallery')
  // Leaving the screen has to give the shell's player back, and exactly once.
  await expect.poll(() => shell.calls('VideoPlugin.release')).toHaveLength(1)
})

test('the player of the phone follows a turn, and plays on where it was', async ({ page }) => {
  const shell = await installShell(page, { platform: 'android' })
  await page.goto('#/gallery/Video')
  const player = page.locator('#native-player')
  await expect(player).toBeVisible()
  // Kept for the turn back, after which the player must return to this very place.
  const upright = await player.boundingBox()
  const report = { event: 'play', currentTime: 21, duration: 60 }
  await shell.tell('VideoPlugin.startup', JSON.stringify(report))
  const { width, height } = page.viewportSize()!
  // Swapping the two sides is how a turn of the phone looks to the page.
  await page.setViewportSize({ width: height, height: width })
  await expect
    .poll(() => player.boundingBox())
    .toEqual({ x: 0, y: 0, width: height, height: width })
  // The turn starts the player anew, so the last call is the one that carries the place to go on
  // from.
  const [again] = (await shell.calls('VideoPlugin.startup')).slice(-1)
  expect(JSON.parse(String(again!.args[0]))).toMatchObject({ location: 21, autoplay: true })
  // In its last seconds, too: only a video that was seen to its end starts over.
  const last = JSON.stringify({ ...report, currentTime: 58.5 })
  await shell.tell('VideoPlugin.startup', last)
  await page.setViewportSize({ width, height })
  await expect.poll(() => player.boundingBox()).toEqual(upright)
  await shell.tell('VideoPlugin.startup', last)
  // At 58.5 of 60 seconds the video is nearly over but not finished. A jump here would mean that
  // the page had taken it for one that starts over.
  expect(await shell.calls('seekTo')).toEqual([])
  // Now the end is really reported. After the next turn the player says that it is ready, and only
  // then is the jump to 0 expected.
  const end = { event: 'ended', currentTime: 60, duration: 60 }
  await shell.tell('VideoPlugin.startup', JSON.stringify(end))
  await page.setViewportSize({ width: height, height: width })
  await expect.poll(async () => (await player.boundingBox())?.width).toBe(height)
  await shell.tell('VideoPlugin.startup', JSON.stringify({ ...end, event: 'ready' }))
  // The lists must be equally long to match, so this means one single jump, to the start.
  await expect.poll(() => shell.calls('seekTo')).toMatchObject([{ args: [0] }])
})

test('a video that broke off for want of a network goes on with it', async ({ page }) => {
  await page.goto('#/gallery/Video')
  await playButton(page).click()
  await expect.poll(() => seconds(page)).toBeGreaterThan(0.5)
  // The event is sent by hand: the page sees a failure although the file itself is fine, so going
  // on later can succeed.
  await video(page).dispatchEvent('error')
  await expect(page.getByText('加载失败')).toBeVisible()
  // Nobody taps a retry here; the browser's word that the network is back has to be enough.
  await page.evaluate(() => window.dispatchEvent(new Event('online')))
  await expect(page.getByText('加载失败')).toBeHidden()
  await expect.poll(() => video(page).evaluate((one: HTMLVideoElement) => one.paused)).toBe(false)
  const before = await seconds(page)
  // Measured against the place right after the recovery, so the seconds played before the failure
  // can't satisfy it.
  await expect.poll(() => seconds(page)).toBeGreaterThan(before + 0.5)
})

test('a sound that failed is there again after a retry', async ({ page, demo }) => {
  // One answer fails and the next goes through: the first load shows the retry button, and the tap
  // on it succeeds.
  demo.state.control.disturbances = [{ path: 'file/download', status: 500, times: 1 }]
  await page.goto('#/gallery/Audio')
  const player = page.locator('.c-audio').first()
  await player.getByRole('button', { name: '重新加载' }).click()
  await expect(player.getByText('01:00')).toBeVisible()
})

test.describe('documents', () => {
  /** The renderer is large, and a busy machine takes its time to read it. */
  const opening = { timeout: 30_000 }
  const reader = (page: Page) => page.locator('.c-pdf')

  test('page by page: both ends, the watermark, and the place kept', async ({ page, demo }) => {
    watermark(demo)
    await page.goto('#/gallery/Documents')
    await page.getByRole('button', { name: '知道了' }).click()
    await expect(reader(page).getByText('1 /5')).toBeVisible(opening)
    await expect(page.locator('#canvas-wp .watemark-wp')).toBeVisible()
    await page.getByRole('button', { name: '上一页' }).click()
    await expect(page.getByText('已翻到第一页了')).toBeVisible()
    // From page 1 four turns reach page 5, and the fifth one runs into the end, which brings up
    // the message awaited next.
    for (let turn = 0; turn < 5; turn++) await page.getByRole('button', { name: '下一页' }).click()
    await expect(page.getByText('已翻到最后一页了')).toBeVisible()
    await page.reload()
    await expect(reader(page).getByText('5 /5')).toBeVisible(opening)
    // The hint about swiping was confirmed before the reload and must not come back.
    await expect(page.getByText('左右滑动翻页')).toHaveCount(0)
    // Drawn pixels for each pixel of layout. Near 1 the page is as sharp as its place allows; a
    // page stretched after a turn without being drawn anew would fall below that.
    const sharpness = () =>
      page.locator('#the-canvas').evaluate((one: HTMLCanvasElement) => one.width / one.clientWidth)
    await expect.poll(sharpness).toBeCloseTo(1)
    await page.setViewportSize({ width: 812, height: 375 })
    await expect.poll(sharpness).toBeCloseTo(1)
    await page.setViewportSize({ width: 375, height: 812 })
    // Browsers take this for a step back, where nothing keeps them from it.
    await swipe(page, { x: 60, y: 400 }, { x: 280, y: 0 })
    await expect(reader(page).getByText('4 /5')).toBeVisible(opening)
    // Who has enlarged a page reads on in that size.
    const enlarged = page.locator('#canvas-wp[style*="156.25%"]')
    await page.getByRole('button', { name: '放大' }).click({ clickCount: 2 })
    await expect(enlarged).toBeVisible()
    await page.getByRole('button', { name: '上一页' }).click()
    await expect(reader(page).getByText('3 /5')).toBeVisible()
    await expect(enlarged).toBeVisible()
  })

  test('300 pages in one: only those near the screen are drawn', async ({ page, demo }) => {
    watermark(demo, { enablePrevent: '0' })
    await page.goto('#/gallery/Documents')
    await page.getByRole('button', { name: 'mode' }).click()
    await page.getByText('manual.pdf').click()
    await expect(reader(page).getByText('1 /300')).toBeVisible(opening)
    const area = page.locator('.pdf-scroll')
    // Jumps in both directions and ends at half the height, which is around page 150 of 300. The
    // check of the page number after the loop relies on that last share.
    for (const share of [0.2, 0.4, 0.6, 0.8, 0.5]) {
      await area.evaluate((box, part) => box.scrollTo(0, box.scrollHeight * part), share)
      // Drawing follows the scrolling after a while, so this is polled. The count of canvases
      // after it also includes those that are still blank.
      await expect.poll(() => drawnPages(page)).toBeGreaterThan(1)
      expect(await page.locator('canvas').count()).toBeLessThanOrEqual(5)
    }
    await expect(reader(page).getByText(/^15\d \/300$/)).toBeVisible()
    await page.getByRole('button', { name: '搜索' }).click()
    await page.getByRole('searchbox').fill('第1页')
    // Has to be set up before the search starts, because the trap springs at the first reading of
    // the height.
    await closeKeyboardOnceFound(area)
    await page.getByRole('searchbox').press('Enter')
    // The exact match matters: a number such as 151 /300 also contains the text 1 /300.
    await expect(reader(page).getByText('1 /300', { exact: true })).toBeVisible()
    const search = (await page.locator('.pdf-search').boundingBox())!
    const first = (await page.locator('.pdf-sheet').first().boundingBox())!
    // The page that was found must begin below the search bar, not hidden beneath it.
    expect(first.y).toBeGreaterThanOrEqual(search.y + search.height)
    // More than two of them fit, as slides do on any phone.
    await page.setViewportSize({ width: 320, height: 1400 })
    // All pages are still searched for a word that is on none of them.
    for (const word of ['第301页', '第150页']) {
      await page.getByRole('searchbox').fill(word)
      await page.getByRole('searchbox').press('Enter')
    }
    await expect(reader(page).getByText('150 /300')).toBeVisible()
    // The rule was set with enablePrevent at 0, and so no page may carry the mark.
    await expect(page.locator('.watemark-wp')).toHaveCount(0)
  })

  /** The document has more room from the moment on in which it first asks for that. */
  const closeKeyboardOnceFound = (area: Locator) =>
    area.evaluate((box) =>
      Object.defineProperty(box, 'clientHeight', {
        configurable: true,
        // An own getter hides the one of the prototype. It first removes itself, which needs the
        // property to be configurable; otherwise reading the height in the last line would call it
        // again without end. The new height is set before that reading, so already the first
        // answer is the larger one.
        get() {
          Reflect.deleteProperty(box, 'clientHeight')
          ;(box as HTMLElement).style.height = '90%'
          return box.clientHeight
        },
      }),
    )

  /** Canvases with something written on them. */
  const drawnPages = (page: Page) =>
    page.locator('canvas').evaluateAll((all) => {
      const isDrawn = (canvas: HTMLCanvasElement) => {
        // Reading pixels from a canvas without width or height throws, so such a canvas counts as
        // blank.
        if (!canvas.width || !canvas.height) return false
        const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height)
        // Each pixel takes four numbers: red, green, blue and opacity. Indexes divisible by 4 are
        // red, and three further on lies the opacity. Black text has red 0 and opacity 255 and
        // counts; white paper has red 255, and an untouched canvas has opacity 0, so neither does.
        return data.some((value, index) => index % 4 === 0 && value < 80 && data[index + 3] === 255)
      }
      return (all as HTMLCanvasElement[]).filter(isDrawn).length
    })

  test('a document is there again after a retry when it failed, or its reader', async ({
    page,
    demo,
    pageErrors,
  }) => {
    // Two different faults lie in the way, one in the file and one in the worker's script. That is
    // why the button to reload is needed twice below.
    demo.state.control.disturbances = [{ path: 'file/download', status: 500, times: 1 }]
    let isLost = false
    await page.route('**/pdfWorker-*.js', (route) => {
      // The module that starts the worker has nearly the same name, but is asked for by its origin.
      if (isLost || route.request().headers().origin) return route.continue()
      isLost = true
      return route.fulfill({ status: 404 })
    })
    await page.goto('#/gallery/Documents')
    await page.getByRole('button', { name: '重新加载' }).click()
    await page.getByRole('button', { name: '重新加载' }).click()
    await page.getByText('知道了').click(opening)
    await expect(reader(page).getByText('1 /5')).toBeVisible()
    // The library hears of a failure before its worker asks: for a moment nobody waits for that promise.
    pageErrors.splice(0)
  })
})

test('a document that the phone reads itself is fetched, then opened', async ({ page }) => {
  const shell = await installShell(page, { platform: 'android' })
  // Links escape what isn't plain letters.
  await page.route('**/file/safe/*', (route) =>
    route.fulfill({ json: { id: 'handbook', path: 'files/handbook%2Epdf', extention: 'pdf' } }),
  )
  await page.goto('#/gallery/Documents')
  // Holds the transfer part of the way. Left to run, it could be over before the share on the
  // progress bar was read.
  await shell.disturbTransfers({ after: 90_000, fault: 'stall' })
  await page.getByRole('button', { name: 'fetch to the device' }).click()
  const progress = page.getByRole('progressbar')
  await expect(progress).toHaveText(/^5\d%$/)
  // Lifts the fault, and the transfer has to come to its end without another tap.
  await shell.disturbTransfers()
  await expect.poll(() => shell.calls('pdfTurnTo')).toHaveLength(1)
  await expect(progress).toHaveCount(0)
  const [opened] = await shell.calls('pdfTurnTo')
  const path = String(opened!.args[0])
  // The phone's reader shows it.
  expect(path).toMatch(/\/handbook-[^/]+\.pdf$/)
  const file = shell.files.get(path)
  // Compares the bytes with the file on disk, so a piece lost or doubled around the stall would
  // show.
  expect(file).toEqual(readFileSync('demo/media/handbook.pdf'))
})

test('documents whose addresses end alike open whole, and what lies on the phone isn’t fetched again', async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'android' })
  // Random bytes of different lengths: neither document can be mistaken for the other, and a
  // shortened one wouldn't match.
  const contents = { first: randomBytes(40_000), second: randomBytes(90_000) }
  // Both addresses have the same path and differ only in the query, so a name built from the end
  // of the path would be the same for both.
  const address = (id: string) => `${demo.url}/api/v1/human/file/download?id=${id}`
  for (const [id, content] of Object.entries(contents)) {
    const file = { id, name: '手册.pdf', type: 'application/pdf', content, memberId: '' }
    demo.state.files.uploads.set(id, file)
  }
  // The route below reads this when a request arrives, not when it is set up. The loop therefore
  // assigns it before each tap.
  let id: keyof typeof contents
  await page.route('**/file/safe/*', (route) =>
    route.fulfill({
      json: { id, path: address(id), extention: 'pdf', size: contents[id].length },
    }),
  )
  // An earlier version named it by the end of its address alone.
  const folder = 'file:///storage/emulated/0/Android/data/learner/download_files/member-1'
  shell.files.put(`${folder}/download`, contents.first)
  // Together with the file put there just before, this states that the first document already lies
  // on the phone.
  await store(page, 'member-1_fetched_files', [address('first')])
  await page.goto('#/gallery/Documents')
  const opened = () => shell.calls('pdfTurnTo')
  // The position in the list is also the number of openings so far, so place + 1 is expected after
  // the tap. Coming back to both documents shows that neither has overwritten the other.
  for (const [place, next] of (['first', 'second', 'first', 'second'] as const).entries()) {
    id = next
    await page.getByRole('button', { name: 'fetch to the device' }).click()
    await expect.poll(async () => (await opened()).length).toBe(place + 1)
    const path = String((await opened()).at(-1)!.args[0])
    expect(shell.files.get(path)?.equals(contents[id]), `${place}: ${path}`).toBe(true)
  }
  const fetched = (await shell.calls('download')).map(({ args }) => args[0])
  // Four openings, one transfer: the first document was already there, the second is fetched once,
  // and the last two rounds use what lies on the phone.
  expect(fetched.filter((url) => String(url).includes('file/download'))).toHaveLength(1)
})

test('a written text stays whole: formats, over the limit, and with a picture from outside', async ({
  page,
  demo,
}) => {
  await page.goto('#/gallery/Editor')
  const text = page.getByRole('textbox', { name: '请输入内容' })
  // Two characters repeated 2501 times make 5002, just over the limit of 5000. The text must be
  // counted but not cut.
  await text.fill('安全'.repeat(2501))
  await expect(page.getByText('5002/5000')).toBeVisible()
  await expect(text).toHaveText('安全'.repeat(2501))
  await text.fill('注意')
  // Bold is switched on after the first word, so only what is typed from here on may stand in the
  // strong element.
  await page.getByRole('button', { name: '加粗' }).click()
  await page.keyboard.type('防护')

  // The first upload fails and the retry goes through, which leads through the alert below.
  demo.state.control.disturbances = [{ path: 'file/upload', status: 500, times: 1 }]
  await page.getByRole('button', { name: 'add a picture' }).click()
  // The waiting begins before the tap. The chooser opens during the tap and would be missed by a
  // wait that started after it.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '手机相册选择' }).click()
  await (await chooser).setFiles('demo/media/square.jpg')
  await expect(page.getByRole('alert')).toBeVisible()
  await page.getByRole('button', { name: '重试' }).click()

  // The editor sets helper images of its own beside a picture; they are left out of the count.
  await expect(text.locator('img:not(.ProseMirror-separator)')).toHaveCount(1)
  await expect(page.locator('code')).toContainText('<p>注意<strong>防护</strong></p>')
  // One stored file after two attempts: the failed one left nothing behind, and the retry didn't
  // send the picture twice.
  expect(demo.state.files.uploads.size).toBe(1)
})

test('in the app the shell takes the pictures and uploads them', async ({ page }) => {
  const taken = [{ id: 'square.jpg' }, { id: 'photo.jpg' }]
  // The shell answers with a list as JSON text. Its two entries have to become two pictures in the
  // form.
  const answers = { openCamera: { success: JSON.stringify(taken) } }
  const shell = await installShell(page, { platform: 'ios', answers })
  await page.goto('#/gallery/Editor')
  await page.getByRole('button', { name: '添加图片' }).click()
  await page.getByRole('button', { name: '手机相册选择' }).click()
  await expect(page.locator('.pictures img')).toHaveCount(2)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  const [call] = await shell.calls('openCamera')
  // The page asks once for several pictures from the album, instead of opening the shell's picker
  // for each one.
  expect(call!.args).toMatchObject([{ type: 'photo', source: 'album', count: 9 }])
})

test('whoever steps back from the camera finds the form as it was', async ({ page }) => {
  const shell = await installShell(page, { platform: 'android' })
  await page.goto('#/gallery/Editor')
  const places = page.locator('.upload')
  const photograph = async () => {
    await page.getByRole('button', { name: '添加图片' }).click()
    await page.getByRole('button', { name: '拍照' }).click()
  }
  // A member who cancels has done nothing wrong: the place for the picture disappears, and no
  // message of failure may appear.
  await shell.answer({ initUi: { failure: '用户取消' } })
  await photograph()
  await expect.poll(() => shell.calls('initUi')).toHaveLength(1)
  await expect(places).toHaveCount(0)
  await expect(page.getByText('上传失败')).toHaveCount(0)
  // Some hand on what the back end said of a picture.
  for (const answer of [{ failure: '' }, { success: { errorCode: 30604, message: 'too large' } }]) {
    await shell.answer({ initUi: answer })
    await photograph()
    await expect(page.getByText('上传失败')).toBeVisible()
    await expect(places).toHaveCount(0)
    // The message has to be gone before the next round, or the old one would pass for the new one.
    await expect(page.getByText('上传失败')).toBeHidden()
  }
  await expect(page.locator('.pictures img')).toHaveCount(0)

  // Some say nothing, others send slowly: nobody knows which. The camera opens again all the same.
  await shell.answer({ initUi: { repeated: [] } })
  await photograph()
  await photograph()
  // One cancelled, two failed and two unanswered attempts make five calls. The last proves that a
  // silent shell doesn't keep the camera from opening again.
  await expect.poll(() => shell.calls('initUi')).toHaveLength(5)
  // The member can give up one of the two waiting places. The other stays, and the late answer
  // below must fill that one.
  await places.first().getByRole('button', { name: '移除' }).click()
  await expect(places).toHaveCount(1)
  await shell.tell('initUi', [{ id: 'square.jpg' }])
  await expect(page.locator('.pictures img')).toHaveCount(1)
  await expect(places).toHaveCount(0)
})

test('a photo that failed is there again after a retry', async ({ page, demo }) => {
  await page.goto('#/gallery/Photos')
  const photos = page.locator('.pictures button')
  await expect(photos).toHaveCount(5)
  // Lets the pictures finish loading first, so that opening one isn't mixed up with requests still
  // under way.
  await page.waitForLoadState('networkidle')
  // Positions count from 0, the label from 1: nth(3) is shown as 4/5.
  await photos.nth(3).click()
  await expect(page.getByText('4/5')).toBeVisible()
  await page.getByRole('button', { name: '关闭' }).click()
  await photos.nth(4).click()
  const retry = page.getByRole('button', { name: '重新加载' })
  await expect(retry).toBeVisible()
  // The missing file is put on the server only after its failure was seen, so the retry is what
  // makes the difference.
  demo.state.files.uploads.set('丢失.jpg', {
    id: '丢失.jpg',
    name: '丢失.jpg',
    memberId: '',
    type: 'image/svg+xml',
    content: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg"/>'),
  })
  await retry.click()
  await expect(retry).toBeHidden()
})

test('an attachment that could not be read opens at the second try and closes by its icon alone', async ({
  page,
  demo,
}) => {
  // This strikes the request for the file's address, before any picture is loaded, and only the
  // first time.
  demo.state.control.disturbances = [{ path: 'file/safe/photo.jpg', status: 500, times: 1 }]
  await page.goto('#/gallery/Attachments')
  await page.getByText('photo.jpg').click()
  const viewer = page.getByRole('dialog')
  await viewer.getByRole('button', { name: '重新加载' }).click()
  await viewer.getByRole('img', { name: 'photo.jpg' }).click()
  await page.locator('.photos').getByRole('button', { name: '关闭' }).click()
  await expect(page.locator('.photos')).toBeHidden()
  // Closing the enlarged picture must leave the attachment below it open; one tap may not close
  // both.
  await expect(viewer).toBeVisible()
  await viewer.getByRole('button', { name: '关闭' }).click()
  await expect(viewer).toBeHidden()
})

test('a file that is opened again goes on where it was left, one played to its end anew', async ({
  page,
}) => {
  await page.goto('#/gallery/Attachments')
  const viewer = page.locator('.attachment')
  const open = async (file: string) => {
    // An open viewer lies over the list, so it is closed before the next name is tapped. At the
    // first call there is nothing to close.
    if (await viewer.isVisible()) await viewer.getByRole('button', { name: '关闭' }).click()
    await page.getByText(file).click()
  }
  await open('handbook.pdf')
  await page.getByRole('button', { name: '知道了' }).click()
  await page.getByRole('button', { name: '下一页' }).click()
  await expect(viewer.getByText('2 /5')).toBeVisible()
  await expect(viewer.getByText('加载中')).toBeHidden()

  for (const [file, kind] of [
    ['podcast.mp3', 'audio'],
    ['lesson-sd.mp4', 'video'],
  ] as const) {
    const medium = viewer.locator(kind)
    const second = () => medium.evaluate((one: HTMLMediaElement) => one.currentTime)
    // Goes to a point counted from the end, so it suits both files whatever their length: with 60
    // seconds, playTo(20) leads to second 40. Playback is started first, so the file has loaded
    // its duration before that is read.
    const playTo = (left: number) =>
      medium.evaluate(async (one: HTMLMediaElement, left) => {
        await one.play()
        one.currentTime = one.duration - left
      }, left)
    await open(file)
    await playTo(20)
    const begun = await second()
    // Plays for more than a second past the jump, so there is progress to remember before the file
    // is closed and opened again.
    await expect.poll(second).toBeGreaterThan(begun + 1)
    await open(file)
    await expect.poll(second).toBeGreaterThan(begun)
    await playTo(0.5)
    await expect(medium).toHaveJSProperty('ended', true)
    await open(file)
    // Waits until the medium is loaded. Before that the time reads 0 in any case, and the next
    // check would prove nothing.
    await expect(medium).toHaveJSProperty('readyState', 4)
    expect(await second()).toBeLessThan(1)
  }

  // The sound and the video opened in between must not have disturbed the place kept for the
  // document.
  await open('handbook.pdf')
  await expect(viewer.getByText('2 /5')).toBeVisible()
})

test('steps back close an enlarged picture, then the attachment, and stay on the screen', async ({
  page,
}) => {
  await page.goto('#/gallery/Photos')
  await expect(page.locator('.pictures')).toBeVisible()
  // Lays this screen on top of the one with the photos, so the last step back has a known place to
  // arrive at.
  await push(page, '/gallery/Attachments')
  await page.getByText('photo.jpg').click()
  const viewer = page.locator('.attachment')
  await viewer.getByRole('img', { name: 'photo.jpg' }).click()
  await expect(page.locator('.photos')).toBeVisible()
  await page.goBack()
  await expect(page.locator('.photos')).toBeHidden()
  await expect(viewer).toBeVisible()
  await page.goBack()
  await expect(viewer).toBeHidden()
  // Two steps back have closed two layers, and the list is still there. Only the third may leave
  // the screen.
  await expect(page.getByText('podcast.mp3')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/Photos/)
})
