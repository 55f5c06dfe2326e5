/*
 * Drives courses in the browser, from the catalogue to players, web pages and packages, and
 * compares what is shown with the study time and place that the demo's back end has stored.
 * Helpers find a section or course by its name, start it and wait until the medium has played to a
 * given second. Tests then disturb the course of things: they cut the network, let addresses run
 * out, end sessions, or hold back an answer until another screen is open. The last group puts
 * small servers of its own in front of the players to shape how a file arrives.
 */
import { type ServerResponse, createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { ElementHandle, Page } from '@playwright/test'
import { mediaFile } from '../demo/company/media'
import type { Demo } from '../demo/server'
import { expect, holdBack, signIn, signInByHand, signOut, test } from './fixtures'
import { swipe, tapInPlace, tapUntil } from './touch'

const offer = (page: Page) => page.locator('.stage-offer')
const row = (page: Page, name: string) => page.locator('.section-row').filter({ hasText: name })
/**
 * A row can have further buttons; its first one opens the section.
 */
const sectionButton = (page: Page, name: string) => row(page, name).getByRole('button').first()
const choose = (page: Page, name: string) => tapInPlace(sectionButton(page, name))
const card = (page: Page, name: string) => page.locator('.course-card').filter({ hasText: name })
const openCourse = (page: Page, name: string) =>
  tapUntil(card(page, name), page.locator('.study-frame'))
const back = (page: Page) => page.getByRole('button', { name: '返回' }).first().tap()

/**
 * Media play in real time, so the second asked for must lie less than 20 seconds ahead of where
 * playing starts. Just the lower bound is checked.
 */
const playedTo = (page: Page, seconds: number) =>
  expect
    .poll(() => page.locator('video').evaluate((one: HTMLVideoElement) => one.currentTime), {
      timeout: 20_000,
    })
    .toBeGreaterThan(seconds)

/** Of the video that the learner has seen 40 seconds of. */
const counted = ({ state }: Demo) => {
  // Standings are kept by member, course and section. The place is stored as text, so it is made a
  // number to be compared with the time.
  const { studyTime, lessonLocation } = state.study.standings.get(
    'member-1 course-2 lesson-hd.mp4',
  )!
  return { studyTime, place: Number(lessonLocation) }
}

test('what is closed names what opens it, and opens as soon as that is done', async ({
  page,
  demo,
}) => {
  // Set before signing in, so that the rule is in force when the client first asks for it.
  demo.state.system.rules.set('COURSE_STUDY_TIME_STATISTICS_RULE', { courseCompletionRules: 3 })
  await signIn(page, demo)
  await page.goto('#/home/course')
  await openCourse(page, '新员工入职第一课')
  const note = page.getByText('学完“新员工手册”后解锁')
  await expect(note).toBeVisible()
  await page.getByRole('button', { name: '完成规则' }).tap()
  await expect(page.getByText('学习规则')).toBeVisible()
  // A step back closes the rules and leaves the course open, as the next steps still need it.
  await page.goBack()
  await expect(page.getByText('学习规则')).toBeHidden()
  await page.getByRole('button', { name: '第三章　课后测验' }).tap()
  await choose(page, '入职知识测验')
  // The quiz is tapped while it is closed and again after the handbook is done. The same tap must
  // first give the reason and then open it.
  await expect(page.getByText('请您先完成前一章课程！')).toBeVisible()

  await expect(offer(page)).toContainText('新员工手册')
  await offer(page).tap()
  await expect(row(page, '新员工手册')).toContainText('已完成', { timeout: 30_000 })
  await expect(note).toBeHidden()
  const later = page.getByText('以后再来')
  await choose(page, '入职知识测验')
  await expect(later).toBeVisible()
  await later.tap()

  // The status is changed straight in the back end, so the list can show it only if it asks again
  // on the way back.
  demo.state.study.courseStatuses.set('member-1 course-1', 5)
  // Nothing here tells the client of it.
  demo.state.control.lag?.clear()
  await back(page)
  await expect(card(page, '新员工入职第一课')).toContainText('待审核')
})

test('a video goes on without a network, and every second of it counts later', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/home/course')
  await openCourse(page, '项目管理实战')
  await offer(page).tap()
  // The video begins at its stored 40 seconds, so 42 means that it is really playing.
  await playedTo(page, 42)
  await page.context().setOffline(true)
  await playedTo(page, 46)
  await back(page)
  await expect(card(page, '项目管理实战')).toBeVisible()
  // Two numbers that have not moved: without a network nothing of the last seconds has arrived.
  expect(counted(demo)).toEqual({ studyTime: 40, place: 40 })

  await page.context().setOffline(false)
  await expect.poll(() => counted(demo).place).toBeGreaterThanOrEqual(45)
  const { studyTime, place } = counted(demo)
  // Time and place both started from 40 and grow together at normal speed. A difference of one
  // second is left for rounding; more would mean seconds lost or counted twice.
  expect(Math.abs(studyTime - place)).toBeLessThanOrEqual(1)
  await openCourse(page, '项目管理实战')
  await offer(page).tap()
  await playedTo(page, place)
})

test('a video whose address has run out plays on at its place, with its picture or without', async ({
  page,
  demo,
}) => {
  const { control } = demo.state
  control.delivery.lifetime = 25
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-2')
  await offer(page).tap()
  await playedTo(page, 41)
  // Moves the back end's clock past the lifetime set above, so the address the player holds is no
  // longer valid.
  control.ahead += 30_000
  // The menu's button bears the name of the definition in use, so both the present and the next
  // name are needed.
  const quality = async (now: string, next: string) => {
    await page.getByRole('button', { name: now }).tap()
    await page.getByRole('menuitemradio', { name: next }).tap()
  }
  await quality('高清', '流畅')
  await playedTo(page, 43)
  await expect(page.locator('video')).toHaveAttribute('src', /lesson-sd/)
  await page.getByRole('button', { name: '音频播放' }).tap()
  const sound = page.locator('audio')
  // The sound has to go on from beyond 45 seconds, which it can't reach in time if it begins again
  // from the start.
  await expect
    .poll(() => sound.evaluate((one: HTMLAudioElement) => one.currentTime))
    .toBeGreaterThan(45)
  await back(page)
  await expect.poll(() => counted(demo).place).toBeGreaterThanOrEqual(45)
  const { studyTime, place } = counted(demo)
  // Each of the two players counts whole seconds.
  expect(Math.abs(studyTime - place)).toBeLessThanOrEqual(2)
})

test('speed, definition and the sound alone hold for the next videos of the same member', async ({
  page,
  demo,
}) => {
  // Changes the hash inside the running client, so the choices must carry over from one course to
  // the next without a restart.
  const open = (path: string) => page.evaluate((to) => void (window.location.hash = to), path)
  const play = async (course: string, name: string) => {
    await open(`#/study/course/detail/${course}`)
    await choose(page, name)
  }
  const pick = async (button: string, choice: string) => {
    await page.getByRole('button', { name: button, exact: true }).tap()
    await page.getByRole('menuitemradio', { name: choice }).tap()
  }
  const video = page.locator('video')
  await signIn(page, demo)
  await page.goto('#/home/course')
  await play('course-2', '从一张白纸开始计划')
  await pick('倍速', '1.5x')
  await pick('高清', '流畅')
  await play('course-8', '十分钟上手')
  await expect(page.getByRole('button', { name: '1.5x' })).toBeVisible()
  // Nobody chose the definition in this course: it comes from the course before.
  await expect(video).toHaveAttribute('src', /lesson-sd/)
  await expect(video).toHaveJSProperty('playbackRate', 1.5)

  await page.getByRole('button', { name: '音频播放' }).tap()
  await expect(video).toHaveCount(0)
  // What can't be heard alone is seen.
  await play('course-24', '引导示范 1')
  await expect(video).toHaveJSProperty('playbackRate', 1.5)
  // The video in between had to be shown with its picture, but the choice of sound alone is still
  // in force here.
  await play('course-10', '安全生产基础')
  await expect(page.locator('audio')).toBeAttached()
  // Where no speed can be chosen, none is left over.
  await open('#/knowledge/detail/knowledge-6')
  await expect(video).toHaveJSProperty('playbackRate', 1)

  await signOut(page)
  await signInByHand(page, 'emma')
  await expect(page).toHaveURL(/#\/home/)
  // Another member on the same device starts with the usual definition and speed, not with those
  // of the last one.
  await play('course-2', '从一张白纸开始计划')
  await expect(video).toHaveAttribute('src', /lesson-hd/)
  await expect(video).toHaveJSProperty('playbackRate', 1)
})

test('a new address that comes while another screen is open waits for the member', async ({
  page,
  demo,
}) => {
  const { control } = demo.state
  control.delivery.lifetime = 25
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-2')
  await offer(page).tap()
  await playedTo(page, 41)
  control.ahead += 30_000
  // Catches the request for a new address, so that its answer can be let go after the member has
  // moved to another screen.
  const letGo = await holdBack(page, /file\/info-app/)
  await page.getByRole('button', { name: '高清' }).tap()
  await page.getByRole('menuitemradio', { name: '流畅' }).tap()
  await expect(page.getByText('加载失败')).toBeVisible()
  // A handle keeps to this very element even while its screen is out of sight; a locator would
  // search the page again.
  const video = (await page.locator('video').elementHandle()) as ElementHandle<HTMLVideoElement>
  await page.evaluate(() => (window.location.hash = '#/profile/setting'))
  await expect(page.getByText('退出当前账号')).toBeVisible()
  const answer = page.waitForResponse(/file\/info-app/)
  letGo()
  await answer
  // A paused video passes at once, so playback gets time to start wrongly after the address has
  // come.
  await page.waitForTimeout(1500)
  expect(await video.evaluate((one) => one.paused)).toBe(true)
  await back(page)
  await playedTo(page, 41)
})

test('studying elsewhere stops the video here, until the member goes on from there', async ({
  page,
  demo,
  request,
}) => {
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-2')
  await offer(page).tap()
  await playedTo(page, 42)
  const data = { username: 'learner', message: 'multipleClientStudy' }
  // Tells the client, through the demo, that the same member has begun to study on another device.
  const studyElsewhere = () => request.post(`${demo.url}/demo/study`, { data })
  await studyElsewhere()
  const notice = page.getByText('您已在其他终端登录学习')
  await expect(notice).toBeVisible()
  await expect(page.locator('video')).toHaveCount(0)
  // Stopping must not lose the seconds since the stored 40: they are reported all the same.
  await expect.poll(() => counted(demo).studyTime).toBeGreaterThan(40)
  const key = 'member-1 course-2 lesson-hd.mp4'
  const here = demo.state.study.standings.get(key)!
  // Stands for progress made on the other device: the place moves to 55, the rest of the standing
  // stays.
  demo.state.study.standings.set(key, { ...here, lessonLocation: '55' })
  // The way back into the video waits for the progress, and the second message arrives during that
  // wait. The notice must then come up again, though the member had just chosen to go on.
  const letGo = await holdBack(page, '**/course-section-progress')
  await choose(page, '从一张白纸开始计划')
  await expect(notice).toBeHidden()
  await studyElsewhere()
  await expect(notice).toBeVisible()
  letGo()
  await choose(page, '从一张白纸开始计划')
  await playedTo(page, 0)
  // A place beyond 54 can come just from the back end's 55, as the video here had stopped in the
  // forties.
  expect(
    await page.locator('video').evaluate((one: HTMLVideoElement) => one.currentTime),
  ).toBeGreaterThan(54)
})

test('a section whose file is not to be had says why, and plays once it is', async ({
  page,
  demo,
}) => {
  // Replaces the disturbance before it and sets no number of times, so requests for the file keep
  // failing with this code until the next change.
  const refuse = (errorCode: number) =>
    (demo.state.control.disturbances = [{ path: 'file/info-app/*', errorCode }])
  refuse(40206)
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-2')
  await offer(page).tap()
  const again = page.getByRole('button', { name: '重新加载' })
  await expect(page.getByText('该资源已下架')).toBeVisible()
  refuse(40901)
  await again.tap()
  await expect(page.getByText('您没有权限学习该课程')).toBeVisible()
  refuse(2)
  await again.tap()
  await expect(page.getByText('加载失败')).toBeVisible()
  // With the disturbances gone, the same button that brought the refusals now brings the video.
  demo.state.control.disturbances = []
  await again.tap()
  await playedTo(page, 40)
})

test(
  'another course on the way changes nothing of the first one',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/study/course/detail/course-1')
    const heart = page.locator('.study-bar__collect')
    // Starts from no collected course, so the first tap on the heart adds one and does not take it
    // away.
    demo.state.study.collects = []
    await heart.tap()
    await expect(heart).toHaveAttribute('aria-pressed', 'true')
    await page.getByRole('tab', { name: '简介' }).tap()

    // From here on the question whether a course is collected stays open. The second course is
    // tapped and left during that time, and its answer comes when the first course is back on
    // screen.
    const letGo = await holdBack(page, /system\/collect\?/)
    await page.locator('.related__course').first().tap()
    await expect(page).not.toHaveURL(/course-1$/)
    await expect(heart).toHaveAttribute('aria-pressed', 'false')
    await heart.tap()
    await back(page)
    letGo()
    await expect(page.getByRole('heading', { name: '新员工入职第一课', level: 1 })).toBeVisible()
    await expect(heart).toHaveAttribute('aria-pressed', 'true')
    // The back end still has the first course alone: the tap in the second neither added that one
    // nor removed this.
    expect(demo.state.study.collects.map(({ businessId }) => businessId)).toEqual(['course-1'])

    await page.getByRole('tab', { name: '章节目录' }).tap()
    await choose(page, '新员工手册')
    await expect(page.locator('.c-pdf')).toBeVisible()
  },
)

test('what was tapped in a course that was left opens nothing any more', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/home/course')
  // Held from before the course opens, so the tapped section has to wait for the progress while
  // the member goes back.
  const answer = await holdBack(page, /course-section-progress/)
  await openCourse(page, '人工智能办公应用入门')
  await choose(page, '延伸课程')
  await back(page)
  await expect(page).toHaveURL(/home\/course$/)
  const late = page.waitForResponse(/course-section-progress/)
  answer()
  await late
  // The address is right already, so a late jump into the section gets time to happen before it is
  // checked again.
  await page.waitForTimeout(700)
  await expect(page).toHaveURL(/home\/course$/)
})

test('a package of pages goes on where it was left', async ({ page, demo }) => {
  demo.state.control.lag = new Map()
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-7')
  const shown = page.locator('.web-frame iframe')
  await offer(page).tap()
  await expect(shown).toHaveAttribute('src', /entry=listen$/)
  await page.getByRole('button', { name: '目录' }).tap()
  await page.getByRole('button', { name: '第二步　解决' }).tap()
  await expect(shown).toHaveAttribute('src', /entry=solve$/)
  await page.getByRole('button', { name: '返回' }).first().tap()
  const standing = () => demo.state.study.standings.get('member-1 course-7 package-7')
  // The place is reported on leaving, so the test waits until the back end has it.
  await expect.poll(() => standing()?.lessonLocation).toBe('4')
  // The address still names the page of the first opening.
  await page.goForward()
  await expect(shown).toHaveAttribute('src', /entry=solve$/)
  await page.getByRole('button', { name: '返回' }).first().tap()
  // The second way in, by the start button and not by the browser's history, must lead to the same
  // page.
  await offer(page).tap()
  await expect(shown).toHaveAttribute('src', /entry=solve$/)
  // However many there are, the one on show is in sight, and so is the way out.
  await page.setViewportSize({ width: 375, height: 300 })
  await page.getByRole('button', { name: '目录' }).tap()
  await expect(page.getByRole('button', { name: '第二步　解决' })).toBeInViewport({ ratio: 1 })
  await page.getByRole('button', { name: '关闭' }).tap()
  await expect(page.getByRole('heading', { name: '目录' })).toBeHidden()
})

test('signed out in the middle of a video: its time waits for its member', async ({
  page,
  demo,
  request,
}) => {
  const login = async (name: string) => {
    await signInByHand(page, name)
    await expect(page).toHaveURL(/#\/home/)
  }
  // Ends the member's session from the back end's side; the client learns of it while it is
  // running.
  const kick = async (username: string) => {
    await request.post(`${demo.url}/demo/control`, { data: { kick: { username } } })
  }
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-2')
  await offer(page).tap()
  await playedTo(page, 43)
  await kick('learner')
  // A slow machine has come to a report by now.
  const { studyTime: before } = counted(demo)
  // Paused, so that the time the client keeps for this member stays as it is while another one
  // signs in.
  await page.locator('video').evaluate((one: HTMLVideoElement) => one.pause())
  await page.getByRole('button', { name: '确认' }).tap()
  await login('emma')
  await page.evaluate(() => (window.location.hash = '#/study/course/detail/course-2'))
  // The row must end with the word for a required section: a mark of progress after it would be
  // the other member's.
  await expect(row(page, '从一张白纸开始计划')).toHaveText(/计划\s*必修\s*$/)
  // The kept seconds have not been sent during the second member's session.
  expect(counted(demo).studyTime).toBe(before)

  // A request of this screen would end the session first, and the next screen close the notice of it.
  await page.waitForLoadState('networkidle')
  await kick('emma')
  await page.evaluate(() => (window.location.hash = '#/study/course/detail/course-3'))
  await page.getByRole('button', { name: '确认' }).tap()
  await login('learner')
  await expect.poll(() => counted(demo).studyTime, { timeout: 30_000 }).toBeGreaterThan(before)
  // Keys begin with the member, so what is left belongs to others. None of them may have any study
  // time, or the seconds were booked to the wrong person.
  const ofOthers = [...demo.state.study.standings].filter(([key]) => !key.startsWith('member-1 '))
  expect(ofOthers.filter(([, { studyTime }]) => studyTime)).toEqual([])
})

test('a reload counts the time before the first report', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/home/course')
  const greeting = page.frameLocator('iframe').getByText('林晓，你好')
  await tapUntil(card(page, '安全生产警示教育'), greeting)
  // Four seconds on the page must give at least three in the back end, which leaves one for
  // loading and rounding.
  await page.waitForTimeout(4000)
  await page.reload()
  const studied = () => demo.state.study.standings.get('member-1 course-5 page-5')!.studyTime
  await expect.poll(studied).toBeGreaterThanOrEqual(3)
})

test('a course that is a web page opens as one each time that its address does', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  for (const _time of ['first', 'second']) {
    // Home in between makes the second opening a real change of address; going to the same hash
    // again would change nothing.
    await page.goto('#/home')
    await page.goto('#/study/course/detail/course-5')
    await expect(page.frameLocator('iframe').getByText('林晓，你好')).toBeVisible()
  }
})

test('a catalogue longer than its place follows a finger and the wheel', async ({ page, demo }) => {
  // Low enough that the catalogue does not fit and has to scroll.
  await page.setViewportSize({ width: 375, height: 500 })
  await signIn(page, demo)
  await page.goto('#/home/course')
  await openCourse(page, '新员工入职第一课')
  const rules = page.getByRole('button', { name: '完成规则' })
  // It opens at the section that comes next.
  await expect(page.locator('.section-row').last()).toBeInViewport()
  await expect(rules).not.toBeInViewport({ ratio: 1 })
  // The finger moves down by 150 pixels, which brings the beginning of the catalogue back into
  // sight.
  await swipe(page, { x: 180, y: 270 }, { x: 0, y: 150 })
  await expect(rules).toBeInViewport({ ratio: 1 })
  // The wheel acts on what is under the mouse, so the mouse must lie over the catalogue.
  await page.mouse.move(180, 320)
  await page.mouse.wheel(0, 2000)
  await expect(rules).not.toBeInViewport({ ratio: 1 })
})

test('a long course shows the section to go on with, however late it is known, and as it plays', async ({
  page,
  demo,
}) => {
  // A standing far down the course, at its 175th section, so the place to go on with is nowhere
  // near the top.
  const seen = { finishStatus: 1, lessonLocation: '3', studyTime: 3, begunAt: 1, before: 0 }
  demo.state.study.standings.set('member-1 course-24 24-175_lesson-sd.mp4', {
    ...seen,
    touchedAt: 1,
  })
  await signIn(page, demo)
  // Has the catalogue drawn before the progress is known; the section must be scrolled to even
  // when the answer comes afterwards.
  const letGo = await holdBack(page, '**/course-section-progress')
  await page.goto('#/study/course/detail/course-24')
  await expect(page.getByRole('button', { name: '第 1 单元' })).toBeVisible()
  await page.waitForTimeout(150)
  letGo()
  const next = row(page, '引导示范 175')
  await expect(next).toBeVisible()
  await page.waitForTimeout(700)
  await expect(next).toBeInViewport({ ratio: 1 })
  // Leaves the section on purpose, so that starting the video has to bring it back into sight.
  await page.getByRole('button', { name: '第 1 单元' }).scrollIntoViewIfNeeded()
  await offer(page).tap()
  await expect(next).toBeInViewport({ ratio: 1 })
})

test('a long chapter that is closed at its end leaves its title in sight', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-24')
  // Goes to the chapter's end first. Closing it takes away the rows that were on screen, and the
  // list must not come to rest somewhere below the title.
  await row(page, '复盘案例 15').scrollIntoViewIfNeeded()
  const title = page.getByRole('button', { name: '第 1 单元' })
  await tapInPlace(title)
  await expect(title).toHaveAttribute('aria-expanded', 'false')
  await page.waitForTimeout(300)
  await expect(title).toBeInViewport()
})

test.describe('from a delivery network', () => {
  // The policy of a deployment names its site.
  test.use({ bypassCSP: true })

  test('a sound whose length shows only at its end tells its place all the same', async ({
    page,
    demo,
  }) => {
    // Its first frame would tell the length, and so would a server that knows it.
    const sound = mediaFile('podcast.mp3')!.content.subarray(225)
    const host = createServer((_, response) => {
      // No content-length is sent, so the browser learns the size when the rest has come, two
      // seconds later.
      response.writeHead(200, { 'content-type': 'audio/mpeg' }).write(sound.subarray(0, 60_000))
      setTimeout(() => response.end(sound.subarray(60_000)), 2000)
    })
    // Port 0 lets the system pick a free one, which is read from the server once it listens.
    await new Promise<void>((resolve) => void host.listen(0, resolve))
    const { port } = host.address() as AddressInfo
    demo.state.control.delivery.from = `http://localhost:${port}`
    await signIn(page, demo)
    await page.goto('#/study/course/detail/course-3')
    await choose(page, '倾听的三个层次')
    // The place already runs, from 00:01 to 00:09, while the length beside it is still 00:00.
    await expect(page.locator('.media-bar')).toHaveText(/^00:0[1-9]00:00/)
    // At 16 times the speed a minute is over in about four seconds.
    await page.locator('audio').evaluate((one: HTMLAudioElement) => (one.playbackRate = 16))
    const standing = () => demo.state.study.standings.get('member-1 course-3 3_podcast.mp3')
    await expect.poll(() => standing()?.lessonLocation).toBe('60')
    host.close()
  })

  for (const [kind, course, name, tag] of [
    ['video', 'course-2', '从一张白纸开始计划', 'video'],
    ['sound', 'course-3', '倾听的三个层次', 'audio'],
  ] as const)
    test(`a ${kind} whose address leads on to one that runs out plays on at its place`, async ({
      page,
      demo,
    }) => {
      let signature = '?1'
      const open: ServerResponse[] = []
      const host = createServer(({ url, headers }, response) => {
        // Splits before the question mark and keeps it: a path ending in "?1" gives the path and
        // "?1", and without a query given is undefined.
        const [path, given] = url!.split(/(?=\?)/)
        // The plain address leads on to the same path with the signature valid at that moment.
        // Whoever comes with an earlier one is refused below, and has to begin again at the plain
        // address.
        if (!given) return response.writeHead(302, { location: signature }).end()
        if (given !== signature) return response.writeHead(403).end()
        const { content, type } = mediaFile(path!.split('/').pop()!)!
        // "bytes=500-" gives 500, and no range gives 0. For a file of 1000 bytes from 500, the
        // answer announces 500 bytes, as 500-999 of 1000.
        const from = Number(/\d+/.exec(headers.range ?? '')?.[0] ?? 0)
        response.writeHead(206, {
          'content-type': type,
          'content-length': content.length - from,
          'content-range': `bytes ${from}-${content.length - 1}/${content.length}`,
        })
        if (signature !== '?1') return response.end(content.subarray(from))
        // The line is closed before the last of its 60 seconds have come.
        open.push(response)
        // Sends up to four fifths of the file and leaves the response open, so the player keeps
        // waiting for the rest.
        return response.write(content.subarray(from, content.length * 0.8))
      })
      await new Promise<void>((resolve) => void host.listen(0, resolve))
      const { port } = host.address() as AddressInfo
      demo.state.control.delivery.from = `http://localhost:${port}`
      await signIn(page, demo)
      await page.goto(`#/study/course/detail/${course}`)
      await choose(page, name)
      const medium = page.locator(tag)
      // 2 is the state in which the browser is still loading.
      await expect(medium).toHaveJSProperty('networkState', 2)
      await medium.evaluate((one: HTMLMediaElement) => {
        one.play().catch(() => {})
        // Set again every tenth of a second, so that the speed holds even if the player puts its
        // own back.
        setInterval(() => (one.playbackRate = 16), 100)
      })
      await expect
        .poll(() => medium.evaluate((one: HTMLMediaElement) => one.currentTime))
        .toBeGreaterThan(1)
      // The signature changes before the lines are cut: a player that tries the old address again
      // must be refused.
      signature = '?2'
      for (const response of open) response.destroy()
      // At its end the player makes room for what comes next.
      await expect(medium).toHaveCount(0)
      host.close()
    })
})
