/*
 * Plays the study screens in a real browser against a demo back end, and compares what the page
 * plays or shows with what that back end has kept. A test usually signs in, goes to a course or
 * subject by its hash route and starts something from the stage's offer or from its row. It then
 * makes trouble: through demo.state.control, by holding back or aborting requests, or by sending
 * the events of a phone's player through the shell. Media, reports and the demo run on their own
 * time, so results are mostly polled, and a wait for a request or response is set up before the
 * step that causes it.
 */
import type { Locator, Page } from '@playwright/test'
import type { Demo } from '../demo/server'
import { subjects } from '../demo/study/subjects'
import { canSpeak, expect, holdBack, keptStudy, signIn, slowDown, test } from './fixtures'
import { phoneOf } from './phone'
import { installShell } from './shell'
import { tapInPlace, tapUntil } from './touch'

const offer = (page: Page) => page.locator('.stage-offer')
/**
 * Serves the rows of a course and those of a subject alike. The name matches as a part of the
 * row's text, so it has to be particular enough to leave one row for the taps that follow.
 */
const row = (page: Page, name: string) =>
  page.locator('.section-row, .item-row').filter({ hasText: name })
/**
 * The place in seconds, with fractions. The locator is strict: it waits for a media element and
 * fails if the page holds two, so this also notices a second player beside the first.
 */
const place = (page: Page) =>
  page.locator('video, audio').evaluate((one: HTMLMediaElement) => one.currentTime)
/**
 * Strictly beyond the given second, and reached in real time, hence the long wait. From a place
 * kept at 40, playing to 47 takes about seven seconds. With 0 it only waits until the player has
 * any place at all.
 */
const playedTo = (page: Page, seconds: number) =>
  expect.poll(() => place(page), { timeout: 20_000 }).toBeGreaterThan(seconds)

/**
 * Looks the entry up anew at each call, which polling needs. The key names the course or subject
 * and then its item. It gives undefined until something has been kept for that pair, so callers
 * that poll for a first report supply a 0.
 */
const standing = ({ state }: Demo, key: string) => state.study.standings.get(`member-1 ${key}`)
/**
 * Only what the client reports about study. Reading requests such as course-section-progress or
 * chapter-progress end differently and don't match.
 */
const posts = ({ state }: Demo) =>
  state.requests.filter(({ path }) => /(video|doc|batch-study)-progress$/.test(path))

/** The learner has seen 40 seconds of it. */
const VIDEO = 'course-2 lesson-hd.mp4'

test('killed in a video: it goes on where it was, and its time counts', async ({ demo }) => {
  // Two starts of the client and several seconds of real playing need more than the usual time;
  // this triples the limit.
  test.slow()
  const phone = phoneOf(demo)
  let page = await phone.start('#/study/course/detail/course-2')
  await offer(page).tap()
  await playedTo(page, 47)
  // Nothing may have been reported so far. Otherwise the time checked at the end could have come
  // from before the kill, and would say nothing about what the phone itself kept.
  expect(posts(demo)).toEqual([])
  // Read directly before the kill, so that the bound after the restart is tight: left at 47.3, the
  // video has to come back beyond 41.3, which is five seconds of age and one of rounding.
  const left = await place(page)
  await phone.kill()

  page = await phone.start('#/study/course/detail/course-2')
  await offer(page).tap()
  await playedTo(page, 0)
  // What is kept is five seconds old at most, and tells whole seconds.
  expect(await place(page)).toBeGreaterThan(left - 6)
  // Nothing grows any more where the page is gone: it needn't wait.
  await expect
    .poll(() => standing(demo, VIDEO)!.studyTime, { timeout: 20_000 })
    .toBeGreaterThanOrEqual(45)
  await phone.end()
})

test('before it is known where the member was, nothing begins at the beginning', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // The place arrives 2.5 seconds late, well after the tap on the offer. A player that didn't wait
  // for it would show a place just above 0, which passes the first check below but not the one for
  // 39.
  demo.state.control.disturbances = [{ path: 'course-section-progress', delay: 2500 }]
  await page.goto('#/study/course/detail/course-2')
  await offer(page).tap()
  await playedTo(page, 0)
  expect(await place(page)).toBeGreaterThan(39)
})

// It asks again at a moment of its own.
test(
  'a video that began without a place goes on there, where it comes soon',
  { tag: '@goodLine' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    // Only two requests fail, so that a later one, made by the tap on the reload button, can be
    // answered.
    const broken = { path: 'course-section-progress', status: 500, times: 2 }
    demo.state.control.disturbances = [broken]
    await page.goto('#/study/course/detail/course-2')
    await expect(page.getByText('重新加载')).toBeVisible()
    await offer(page).tap()
    await playedTo(page, 1)
    // The known place is about 40, so anything under 30 shows that the video really began without
    // it.
    expect(await place(page)).toBeLessThan(30)
    await page.getByText('重新加载').tap()
    // Playing on from 1 would take 38 seconds to get here, longer than playedTo waits. It passes
    // only if the player jumps to the place that has now come.
    await playedTo(page, 39)
  },
)

test('a course goes on with what was studied last, also before the back end has heard of it', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-2')
  // A document is opened before the video, so that there are two candidates and the later one has
  // to win.
  await tapInPlace(row(page, '项目周报模板').getByRole('button').first())
  await expect(page.locator('.c-pdf canvas').first()).toBeVisible()
  await tapInPlace(row(page, '从一张白纸开始计划').getByRole('button').first())
  await playedTo(page, 46)
  // Set just before the reload: the report of the video is held up for three seconds and the
  // question for the progress fails. The offer can then only come from what the client itself
  // remembers.
  demo.state.control.disturbances = [
    { path: 'video-progress', delay: 3000 },
    { path: 'course-section-progress', status: 500 },
  ]
  await page.reload()
  await expect(offer(page)).toContainText('从一张白纸开始计划')
  // Nobody knows what is done.
  await expect(page.getByText('重新加载')).toBeVisible()
  await expect(page.getByText('必修已完成')).toBeHidden()
})

test('a video that stands still plays on with a tap on its row', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-2')
  await offer(page).tap()
  await playedTo(page, 40)
  await page.locator('video').evaluate((one: HTMLVideoElement) => one.pause())
  const stood = await place(page)
  await tapInPlace(row(page, '从一张白纸开始计划').getByRole('button').first())
  // The tap has to resume, not restart: from 0 the video couldn't get past this place, which lies
  // beyond 40, within the 20 seconds that playedTo waits.
  await playedTo(page, stood + 1)
})

test("the phone's player may ask for the sound alone of a video that has none", async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-13')
  await offer(page).tap()
  // In the phone the video is played by a plugin and not by an element of the page. Each call of
  // startup is one start of that player, and its first argument holds the options as JSON.
  const started = () => shell.calls('VideoPlugin.startup')
  await expect.poll(started).toHaveLength(1)
  // Plays the part of the plugin: the client learns of the player's state only by these events.
  // The 12 sent here is the location that the second start has to ask for.
  const tell = (event: string) =>
    shell.tell('VideoPlugin.startup', JSON.stringify({ event, currentTime: 12, duration: 60 }))
  await tell('play')
  await tell('videoChangeAudio')
  await expect(page.getByText('该视频不能只听声音')).toBeVisible()
  // The wish for sound alone is turned down with a word, and the video is started once more, at
  // the place last told, instead of being left stopped.
  await expect.poll(started).toHaveLength(2)
  expect(JSON.parse(String((await started())[1]!.args[0]))).toMatchObject({ location: 12 })
})

test('in the player of the phone a video whose address has run out goes on at its place', async ({
  page,
  demo,
}) => {
  const { control } = demo.state
  control.delivery.lifetime = 60
  const shell = await installShell(page, { platform: 'android' })
  // Installed before the client loads, so that its timers and its idea of the time follow the
  // clock that is moved below.
  await page.clock.install()
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-2')
  await offer(page).tap()
  const started = async () =>
    (await shell.calls('VideoPlugin.startup')).map(({ args }) => JSON.parse(String(args[0])))
  const tell = (event: string, currentTime: number) =>
    shell.tell('VideoPlugin.startup', JSON.stringify({ event, currentTime, duration: 60 }))
  // Lets the address of a paused video expire. An address lives 60 seconds, and the demo's time
  // and that of the page both move on by 61. If only one of them moved, the two would disagree on
  // whether it still holds.
  const runOut = async () => {
    await tell('pause', 43)
    control.ahead += 61_000
    await page.clock.fastForward(61_000)
  }
  // The argument is the number of all starts so far, not of new ones. The last start has to play
  // by itself, at second 43, where the pause was, and from an address that the server still
  // answers with 200; an old address would fail there.
  const goesOn = async (starts: number) => {
    // The page's clock goes on by a second with each look, so that timers the client waits for
    // come due while polling.
    const later = async () => {
      await page.clock.runFor(1000)
      return (await started()).length
    }
    await expect.poll(later).toBe(starts)
    const last = (await started()).pop()
    expect(last.autoplay).toBe(true)
    expect(Math.floor(last.location)).toBe(43)
    expect((await page.request.get(last.sources[0].src)).status()).toBe(200)
  }
  await expect.poll(async () => (await started()).length).toBe(1)
  await tell('play', 41)

  await runOut()
  await row(page, '从一张白纸开始计划').getByRole('button').first().tap()
  await goesOn(2)
  await tell('play', 43)

  await runOut()
  await tell('videoChangeAudio', 43)
  await page.getByRole('button', { name: '视频播放' }).tap()
  // Two starts up to here, and two more for the way to the sound and back to the picture. The
  // place of 43 has to survive both.
  await goesOn(4)

  // What moves is left alone.
  await runOut()
  await row(page, '从一张白纸开始计划').getByRole('button').first().tap()
  // The player reports that it moves although its address is out of date. The four seconds that
  // follow give the client time to start anew, which it mustn't do: the number stays at 4.
  await tell('play', 44)
  await page.clock.runFor(4000)
  expect(await started()).toHaveLength(4)
})

test('a video seen to its end begins anew in the player of the phone', async ({ page, demo }) => {
  const shell = await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-1')
  const video = row(page, '欢迎来到青澜').getByRole('button').first()
  // The row stands in a chapter that may be closed, so the chapter is tapped until the row can be.
  await tapUntil(page.getByRole('button', { name: '第一章' }), video)
  await video.tap()
  const tell = (event: string, currentTime: number) =>
    shell.tell('VideoPlugin.startup', JSON.stringify({ event, currentTime, duration: 60 }))
  // The player says it has ended without having moved, as when it is opened at the end of a video
  // already seen. The client answers by going to 0 and playing.
  await tell('ended', 60)
  await expect.poll(() => shell.calls('seekTo')).toMatchObject([{ args: [0] }])
  await expect.poll(() => shell.calls('VideoPlugin.play')).toHaveLength(1)
  // These two still carry the old place, 60. They mustn't be taken for a new viewing that is over,
  // or the replay button would cover a video that is just beginning.
  await tell('play', 60)
  await tell('ended', 60)
  await expect(page.locator('#native-player')).toBeVisible()
  await expect(page.getByText('重新播放')).toBeHidden()

  // A place of 1 proves that the new run has begun. Only after it does an end count as one, and
  // then there is no second jump to 0.
  await tell('timeupdate', 1)
  await tell('ended', 60)
  await expect(page.getByText('重新播放')).toBeVisible()
  expect(await shell.calls('seekTo')).toHaveLength(1)
})

test('answers that get lost change neither the time nor the place', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-2')
  await offer(page).tap()
  await playedTo(page, 41)
  demo.state.control.disturbances = [{ path: 'video-progress', lose: true, times: 1 }]
  const video = page.locator('video')
  await video.evaluate((one: HTMLVideoElement) => one.pause())
  // The demo counts the entry down as it uses it, so 0 tells that the report made on pausing has
  // met the loss. Playing on earlier could let the loss fall on another report.
  await expect.poll(() => demo.state.control.disturbances[0]!.times).toBe(0)
  await video.evaluate((one: HTMLVideoElement) => one.play())
  await playedTo(page, 46)
  await page.getByRole('button', { name: '返回' }).first().tap()
  await expect.poll(() => Number(standing(demo, VIDEO)!.lessonLocation)).toBeGreaterThanOrEqual(45)
  const { studyTime, lessonLocation } = standing(demo, VIDEO)!
  // Played straight on, time and place grow by the same second. If a report whose answer was lost
  // were sent again and counted twice, the time would run ahead of the place by the length of that
  // report.
  expect(Math.abs(studyTime - Number(lessonLocation))).toBeLessThanOrEqual(2)
})

test('finished while the service was down: a tap on what it opens sends it', async ({
  page,
  demo,
}) => {
  demo.state.system.rules.set('COURSE_STUDY_TIME_STATISTICS_RULE', { courseCompletionRules: 3 })
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-1')
  // Kept in a variable because the demo counts down in this same object. Below 50 means that at
  // least one report has been refused, so the client now has something left to send.
  const down = { path: 'doc-progress', status: 503, times: 50 }
  demo.state.control.disturbances = [down]
  await offer(page).tap()
  await expect.poll(() => down.times, { timeout: 20_000 }).toBeLessThan(50)
  await page.getByRole('button', { name: '第三章　课后测验' }).tap()
  // The service is back only after the refusal has been seen and before the tap. What opens the
  // test then has to be sent on account of that tap.
  demo.state.control.disturbances = []
  await tapInPlace(row(page, '入职知识测验').getByRole('button').first())
  await expect(page.getByText('以后再来')).toBeVisible()
})

test('a sound over the whole screen counts for the subject that it stands in', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-2')
  await offer(page).tap()
  await playedTo(page, 40)
  const [subject] = subjects
  // The subjects are data of a module and not of demo.state, so a change outlasts the page. The
  // order is lifted while an item of the second chapter is opened, and put back right after the
  // tap.
  subject!.learnSequence = 0
  await page.evaluate(() => (window.location.hash = '#/study/subject/detail/subject-1'))
  await page.getByRole('button', { name: subject!.chapters[1]!.name }).tap()
  await row(page, '播客：把话说明白').tap()
  subject!.learnSequence = 1
  await page.getByRole('button', { name: '全屏' }).tap()
  await expect(page).toHaveURL(/AudioSceen/)
  // The place that is told follows the sound by a second or two.
  await playedTo(page, 6)
  // The course was played first, so its entry is the one that seconds of the sound could wrongly
  // go to. It is compared only after the report for the subject has arrived.
  const before = standing(demo, VIDEO)!.studyTime
  await page.goBack()
  await expect
    .poll(() => Number(standing(demo, 'subject-1 s1_podcast.mp3')?.lessonLocation ?? 0))
    .toBeGreaterThanOrEqual(4)
  expect(standing(demo, VIDEO)!.studyTime).toBe(before)
})

test('a course offers the section to go on with at once, whichever answer comes last', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Collects every name that the offer shows, however briefly. A look at the end would miss a
  // wrong name that was replaced as soon as the second answer came. The script runs before the
  // client's own, so the first name is caught as well.
  await page.addInitScript(() => {
    const offers = new Set<string>()
    Object.assign(window, { offers })
    new MutationObserver(() => {
      const name = document.querySelector('.stage-offer small')?.textContent
      if (name) offers.add(name)
    }).observe(document, { childList: true, subtree: true, characterData: true })
  })
  for (const answer of ['registerStudy', 'course-section-progress']) {
    await slowDown(page, `**/${answer}`, 400)
    // The query differs in each round and so forces a new document. A change of the hash alone
    // would keep the old one, together with the names it has already collected.
    await page.goto(`?${answer}#/study/course/detail/course-1`)
    await expect(page.locator('.stage-offer')).toContainText('新员工手册')
    const offers = () => page.evaluate(() => [...(window as never as { offers: string[] }).offers])
    expect(await offers()).toEqual(['新员工手册'])
    // Taken off again, so that in the second round only the other answer is late.
    await page.unroute(`**/${answer}`)
  }
})

test('a sound heard to its end over the whole screen has ended on the stage, too', async ({
  page,
  demo,
}) => {
  const lose = (file: RegExp) => page.route(file, (route) => route.abort())
  await signIn(page, demo)
  // Right after a link no other screen is there yet.
  const screens = /\/screens-/
  // Set before the first load, because these files could otherwise already be there when the
  // button is tapped, and nothing would fail.
  await lose(screens)
  await page.goto('#/study/course/detail/course-3')
  const sound = page.locator('audio')
  const enlarge = page.getByRole('button', { name: '全屏' })
  await tapInPlace(row(page, '倾听的三个层次').getByRole('button').first())
  await playedTo(page, 0)
  await canSpeak(page)
  // Where that screen can't come, the sound stays on the stage.
  for (const file of [screens, /AudioSceen/]) {
    await lose(file)
    await enlarge.tap()
    const word = page.getByText('当前网络状态不佳，请稍后再试')
    await expect(word).toBeVisible()
    await expect(sound).toBeAttached()
    // The word has to be gone before the next round; otherwise that round could take the old one
    // for its own. Afterwards the route is removed, so the last tap below gets its files.
    await expect(word).toBeHidden()
    await page.unroute(file)
  }

  await enlarge.tap()
  await expect(page).toHaveURL(/AudioSceen/)
  await playedTo(page, 0)
  // Jumps close to the end and lets the player get there by itself, so that a real end is reached
  // and not one that is only announced.
  await sound.evaluate((one: HTMLAudioElement) => (one.currentTime = 58))
  await expect.poll(() => sound.evaluate((one: HTMLAudioElement) => one.ended)).toBe(true)
  await page.goBack()
  await expect(page.getByRole('button', { name: '重新播放' })).toBeVisible()
})

test('a sound can be stopped without a network, too, and stands still on the way back', async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'ios' })
  await signIn(page, demo)
  const stop = page.getByRole('button', { name: '暂停' })
  // Exact, since the name is also a part of others, such as that of the replay button.
  const start = page.getByRole('button', { name: '播放', exact: true })
  // Takes the network away only once the sound is playing, and gives it back before anything else
  // happens. The start button shows that the stop took effect while there was no connection.
  const stopOffline = async () => {
    await playedTo(page, 1)
    await shell.network('none')
    await stop.tap()
    await expect(start).toBeVisible()
    await shell.network('wifi')
  }
  await page.goto('#/knowledge/detail/knowledge-8')
  await start.tap()
  await stopOffline()

  await page.goto('#/study/course/detail/course-3')
  await tapInPlace(row(page, '倾听的三个层次').getByRole('button').first())
  await playedTo(page, 0)
  const enlarge = page.getByRole('button', { name: '全屏' })
  const scene = page.locator('.audio-scene audio')
  await enlarge.tap()
  await expect(scene).toHaveAttribute('autoplay')
  await stopOffline()
  // Two things have to hold on each change of screen: the new element isn't told to play by
  // itself, and it still stands beyond second 1. A fresh element at 0 would be silent, too, but
  // would have lost the place.
  const standsStill = async (sound: Locator) => {
    await expect(sound).not.toHaveAttribute('autoplay')
    await playedTo(page, 1)
  }
  await page.goBack()
  await standsStill(page.locator('.studied-sound audio'))
  await enlarge.tap()
  await standsStill(scene)
  await start.tap()
  await playedTo(page, 2)
  // What only broke off goes on.
  await scene.dispatchEvent('error')
  await page.goBack()
  await expect(page.locator('.studied-sound audio')).toHaveAttribute('autoplay')
})

test('steps back lead to each sound that had the whole screen', async ({ page, demo }) => {
  await signIn(page, demo)
  const title = (name: string) => page.getByRole('heading', { name, level: 1 })
  for (const [course, name] of [
    ['course-3', '倾听的三个层次'],
    ['course-1', '创始人说：我们为什么出发'],
  ] as const) {
    await page.goto(`#/study/course/detail/${course}`)
    const sound = row(page, name).getByRole('button').first()
    // The chapter of what comes next opens by itself, and closes the first one.
    const first = page.getByRole('button', { name: /认识青澜/ })
    const enlarge = page.getByRole('button', { name: '全屏' })
    // The chapters may open or close between a look and a tap, so the whole attempt is repeated
    // with short waits. It returns at once if the button is there already, so that a sound that
    // plays isn't tapped again.
    await expect(async () => {
      if (await enlarge.isVisible()) return
      if (course === 'course-1' && !(await sound.isVisible())) await first.tap({ timeout: 1000 })
      await sound.tap({ timeout: 1000 })
      await expect(enlarge).toBeVisible({ timeout: 3000 })
    }).toPass()
    await enlarge.tap()
    await expect(title(name)).toBeVisible()
  }
  // The history now holds course-3, its sound, course-1 and its sound. One step leads to course-1,
  // the next to the first sound, which has to show its own title and not that of the sound opened
  // last.
  await page.goBack()
  await expect(page).toHaveURL(/course-1/)
  await page.goBack()
  await expect(title('倾听的三个层次')).toBeVisible()
  // After a reload the course goes on with it.
  await page.reload()
  await expect(page).toHaveURL(/detail\/course-3/)
  await expect(offer(page)).toContainText('倾听的三个层次')
})

test('a video that arrives behind the next screen begins on the way back', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Leaves a mark on the root element as soon as any video element is created. That also tells of
  // a player that is built and thrown away again. The mark lasts while the routes change, since
  // only the hash does.
  await page.addInitScript(() => {
    const create = document.createElement.bind(document)
    Object.assign(document, {
      createElement(name: string, options?: ElementCreationOptions) {
        if (name === 'video') document.documentElement.dataset.player = 'built'
        return create(name, options)
      },
    })
  })
  const letGo = await holdBack(page, /file\/info-app/)
  await page.goto('#/study/course/detail/course-2')
  await expect(offer(page)).toContainText('从一张白纸开始计划')
  await offer(page).tap()
  await expect(offer(page)).toBeHidden()
  await page.evaluate(() => (window.location.hash = '#/home/course'))
  await expect(page.locator('.course-card').first()).toBeVisible()
  // Waited for before the answer is let go; set up afterwards, it could miss it.
  const answer = page.waitForResponse(/file\/info-app/)
  letGo()
  // The answer has been read, and all that follows from it has been done.
  await (await answer).finished()
  await page.evaluate(() => new Promise((resolve) => requestIdleCallback(resolve)))
  await expect(page.locator('html')).not.toHaveAttribute('data-player')
  await page.goBack()
  await playedTo(page, 40)
  await expect(page.locator('html')).toHaveAttribute('data-player', 'built')
})

test('another definition counts nothing while it loads, and stays silent behind the next screen', async ({
  page,
  demo,
}) => {
  await page.clock.install()
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-2')
  await offer(page).tap()
  await playedTo(page, 41)
  const letGo = await holdBack(page, /lesson-sd\.mp4/)
  // Clicks within the page, without Playwright's checks that the element is visible, still and
  // uncovered.
  const choose = (role: 'button' | 'menuitemradio', name: string) =>
    page.getByRole(role, { name }).evaluate((one: HTMLElement) => one.click())
  await choose('button', '高清')
  await choose('menuitemradio', '流畅')
  // Six seconds pass for the page's timers while the new file is held back. Nothing plays
  // meanwhile, so none of them may count.
  await page.clock.runFor(6000)
  // A handle and not a locator: it keeps to this very element even if the next screen takes it out
  // of the document.
  const video = await page.locator('video').elementHandle()
  await page.evaluate(() => (window.location.hash = '#/home/course'))
  await expect(page.locator('.course-card').first()).toBeVisible()
  letGo()
  const state = () =>
    video!.evaluate((one) => {
      const { readyState, paused } = one as HTMLVideoElement
      // Above 1 there is data for the current place. Both together mean that the file has arrived
      // and the video could play but doesn't.
      return readyState > 1 && paused
    })
  await expect.poll(state).toBe(true)
  await expect.poll(() => Number(standing(demo, VIDEO)!.lessonLocation)).toBeGreaterThan(40)
  const { studyTime, lessonLocation } = standing(demo, VIDEO)!
  // Only time ahead of the place is wrong here. Had the six seconds of loading counted, the
  // difference would be about 6.
  expect(studyTime - Number(lessonLocation)).toBeLessThanOrEqual(2)
})

const readAsOnePage = (page: Page) =>
  page.addInitScript(() => localStorage.setItem('member-1_setting_allow_document_preview', '1'))

test('a document read as one long page stands where it was left, whatever the phone did meanwhile', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await readAsOnePage(page)
  await page.goto('#/study/course/detail/course-1')
  await tapInPlace(row(page, '新员工手册').getByRole('button').first())
  const area = page.locator('.pdf-scroll')
  await expect(area.locator('canvas').first()).toBeVisible({ timeout: 30_000 })
  // Half the height of five pages falls into the third one, which the page number confirms.
  await area.evaluate((box) => box.scrollTo(0, box.scrollHeight / 2))
  await expect(page.getByText('3 /5')).toBeVisible()
  const top = () => area.evaluate((box) => box.scrollTop)
  const read = await top()
  const standsThere = () => expect.poll(async () => Math.abs((await top()) - read)).toBeLessThan(3)
  const { width, height } = page.viewportSize()!
  await page.setViewportSize({ width: height, height: width })
  // The turned phone has to have moved the text first. Without this wait the check after turning
  // back could pass before anything had changed at all.
  await expect.poll(top).not.toBe(read)
  await page.setViewportSize({ width, height })
  await standsThere()
  await page.getByRole('button', { name: '全屏' }).click()
  await expect.poll(top).not.toBe(read)
  await page.getByRole('button', { name: '退出全屏' }).click()
  await standsThere()
  await page.evaluate(() => (window.location.hash = '#/home/course'))
  await expect(page.locator('.course-card').first()).toBeVisible()
  await expect(area).toBeHidden()
  // Turned there and back while the document is out of sight, where its box has no size to measure
  // a place by.
  await page.setViewportSize({ width: height, height: width })
  await page.setViewportSize({ width, height })
  await page.goBack()
  await expect(area.locator('canvas').first()).toBeVisible()
  await standsThere()

  // Opened anew it begins at the top of that page, and goes on there over the whole screen.
  await page.reload()
  await tapInPlace(row(page, '新员工手册').getByRole('button').first())
  await expect(page.getByText('3 /5')).toBeVisible({ timeout: 30_000 })
  // The distance from the top of the third sheet to the top edge of the box; 0 means that the page
  // begins exactly there.
  const above = () =>
    area
      .locator('.pdf-sheet')
      .nth(2)
      .evaluate(
        (sheet) => (sheet as HTMLElement).offsetTop - sheet.closest('.pdf-scroll')!.scrollTop,
      )
  await expect.poll(above).toBe(0)
  await page.getByRole('button', { name: '全屏' }).click()
  await expect(page.getByRole('button', { name: '退出全屏' })).toBeVisible()
  // A poll would be content with the first good moment. After a pause a single look also finds a
  // page that slips away while the new layout settles.
  await page.waitForTimeout(300)
  expect(await above()).toBe(0)
})

test.describe('at a desk', () => {
  // Without touch a tap isn't possible, which is why the rows here are opened with a click.
  test.use({ hasTouch: false, isMobile: false, viewport: { width: 1920, height: 1080 } })

  test('a page over the whole window can be made smaller, and fills its column again', async ({
    page,
    demo,
  }) => {
    await signIn(page, demo)
    await page.goto('#/study/course/detail/course-1')
    await tapInPlace(row(page, '新员工手册').getByRole('button').first(), 'click')
    const paper = page.locator('#canvas-wp')
    const width = async () => (await paper.boundingBox())?.width
    await expect(page.getByText('1 /5')).toBeVisible({ timeout: 30_000 })
    const column = await width()
    // Clicks once more with each attempt until the paper is 960 wide, half of the window's 1920.
    // It works from any size, so it can be used again after enlarging.
    const shrink = () =>
      expect(async () => {
        await page.getByRole('button', { name: '缩小' }).click()
        expect(await width()).toBe(960)
      }).toPass()
    await page.getByRole('button', { name: '全屏' }).click()
    await shrink()
    await page.getByRole('button', { name: '放大' }).click({ clickCount: 4 })
    // What grows beyond the window does so on both sides.
    await expect(async () => {
      const { x, width } = (await paper.boundingBox())!
      expect(x).toBeLessThan(-200)
      // The middle of the paper has to stay within 5 pixels of the window's middle: a paper 2400
      // wide begins at -240, and -240 + 1200 is 960.
      expect(x + width / 2).toBeCloseTo(960, -1)
    }).toPass()
    await shrink()
    await page.getByRole('button', { name: '下一页' }).click()
    await expect(page.getByText('2 /5')).toBeVisible()
    // The chosen size belongs to the document as a whole; turning the page mustn't reset it.
    expect(await width()).toBe(960)
    await page.getByRole('button', { name: '退出全屏' }).click()
    await expect.poll(width).toBe(column)
  })

  test('one long page is drawn as wide as the window, and back in its column shows the same', async ({
    page,
    demo,
  }) => {
    await signIn(page, demo)
    await readAsOnePage(page)
    await page.goto('#/study/course/detail/course-1')
    await tapInPlace(row(page, '新员工手册').getByRole('button').first(), 'click')
    const area = page.locator('.pdf-scroll')
    await expect(area.locator('canvas').first()).toBeVisible({ timeout: 30_000 })
    // 0.7 of five pages is 3.5, the middle of the fourth.
    await area.evaluate((box) => box.scrollTo(0, box.scrollHeight * 0.7))
    await expect(page.getByText('4 /5')).toBeVisible()
    await page.getByRole('button', { name: '全屏' }).click()
    // The pixels that the canvas is drawn with, not the width it is shown at. A page that was
    // merely stretched would look as wide but keep its small number.
    const drawn = () =>
      area.locator('canvas').evaluateAll((all) => (all as HTMLCanvasElement[])[0]!.width)
    await expect.poll(drawn).toBeGreaterThan(1800)
    await page.getByRole('button', { name: '退出全屏' }).click()
    await expect.poll(drawn).toBeLessThan(500)
    await expect(page.getByText('4 /5')).toBeVisible()
    await page.evaluate(() => (window.location.hash = '#/home/course'))
    await expect.poll(() => standing(demo, 'course-1 handbook.pdf')?.lessonLocation).toBe('4')
  })
})

test('one document in two windows counts once', async ({ page, demo }) => {
  await signIn(page, demo)
  const open = async (one: Page) => {
    await one.goto(`${demo.url}/app/wechat/#/study/course/detail/course-1`)
    await tapInPlace(row(one, '新员工手册').getByRole('button').first())
    await expect(one.locator('.c-pdf canvas').first()).toBeVisible()
    await expect(one.locator('.c-pdf').getByText('加载中')).toHaveCount(0)
  }
  // Taken before either window opens the document, so it bounds the time that anyone can have
  // read. Both windows share one storage, and eight common seconds counted twice would come to
  // about 16, more than has passed.
  const began = Date.now()
  await open(page)
  const other = await page.context().newPage()
  await signIn(other, demo)
  await open(other)
  await other.waitForTimeout(8000)
  for (const one of [page, other])
    await one.evaluate(() => (window.location.hash = '#/home/course'))
  const counted = () => standing(demo, 'course-1 handbook.pdf')?.studyTime ?? 0
  await expect.poll(counted).toBeGreaterThan(6)
  // The poll ends with the first report that suffices. This second lets one from the other window
  // arrive, too.
  await page.waitForTimeout(1000)
  expect(counted()).toBeLessThanOrEqual((Date.now() - began) / 1000)
})

// The flow itself asks for the page again.
test(
  'a web page that the line lost is not studied, and comes once the line is back',
  { tag: '@goodLine' },
  async ({ page, demo, pageErrors }) => {
    await page.clock.install()
    await signIn(page, demo)
    // The line is cut before the request is aborted, so that the client finds itself offline when
    // it learns of the failure.
    await page.route(/demo\/lesson/, async (route) => {
      await page.context().setOffline(true)
      await route.abort()
    })
    await page.goto('#/home/course')
    await page.locator('.course-card').filter({ hasText: '安全生产警示教育' }).tap()
    await expect(page.locator('.web-frame').getByText('重新加载')).toBeVisible()
    await page.clock.runFor(4000)
    // The sign-in of this test has no place in the browser's own page of failure.
    const isOwn = (error: string) => error.startsWith('SecurityError')
    // Emptied and refilled in place, because the fixture handed out this very array; a new one
    // would leave the old errors in it.
    pageErrors.splice(0, Infinity, ...pageErrors.filter((error) => !isOwn(error)))
    await page.unroute(/demo\/lesson/)
    // Begins only after the failure and the four seconds that were run on the page's clock. If
    // those had counted as study, the bound below, with one second for rounding, would be
    // exceeded.
    const began = Date.now()
    await page.context().setOffline(false)
    await expect(page.frameLocator('iframe').getByText('林晓，你好')).toBeVisible()
    await expect.poll(() => keptStudy(page)).toBeGreaterThan(0)
    await page.evaluate(() => (window.location.hash = '#/home/course'))
    const left = Date.now()
    const counted = () => standing(demo, 'course-5 page-5')?.studyTime ?? 0
    await expect.poll(counted).toBeGreaterThan(0)
    expect(counted()).toBeLessThanOrEqual((left - began) / 1000 + 1)
  },
)

test('a book is studied in its reader, not by its cover', async ({ page, demo }) => {
  const shell = await installShell(page, { platform: 'android' })
  await page.clock.install()
  await signIn(page, demo)
  await page.goto('#/study/subject/detail/subject-7')
  // Makes the way to the book long enough to tell waiting from reading: were the wait counted, the
  // time would break the bound below.
  demo.state.control.disturbances = [{ path: 'files/handbook.pdf', delay: 2000 }]
  const asked = Date.now()
  await row(page, '新人启航手册').tap()
  // The call that turns the reader to a page shows that the book is open; until then only the
  // cover has been seen.
  await expect.poll(async () => (await shell.calls('pdfTurnTo')).length).toBe(1)
  await expect.poll(() => keptStudy(page)).toBeGreaterThanOrEqual(2)
  // The reader is closed; the cover shows again.
  await page.locator('.cover-player').tap({ position: { x: 200, y: 60 } })
  const closed = Date.now()
  const counted = () => standing(demo, 'subject-7 s7b_handbook.pdf')?.studyTime ?? 0
  await expect.poll(counted).toBeGreaterThanOrEqual(2)
  // Counted so far, to be compared after three more seconds before the cover. With eight seconds
  // between tap and closing, at most 5 may have counted.
  const read = counted()
  // Looked for and then fetched, the book took four of them to come; the last one may have begun.
  expect(read).toBeLessThanOrEqual((closed - asked) / 1000 - 3)
  await page.clock.runFor(3000)
  await page.evaluate(() => (window.location.hash = '#/home/course'))
  // The value is right from the start, so a wrong report needs time to arrive before the
  // comparison means anything.
  await page.waitForTimeout(1000)
  expect(counted()).toBe(read)
})
