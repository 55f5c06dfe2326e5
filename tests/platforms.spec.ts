/*
 * Runs the same member's work on several platforms and checks that it arrives in the demo's state,
 * whoever does the single steps. The table `WAYS` gives for each platform who does what, and a
 * loop turns each row into two tests. `start` installs a shell with prepared answers and then
 * signs in; the tests tap through the screens, read the shell's recorded calls and compare them
 * with the table. Further tests deal with the card for WeChat and with files where no download is
 * offered.
 */
import type { Page } from '@playwright/test'
import type { Demo } from '../demo/server'
import { expect, keptStudy, signIn, test } from './fixtures'
import { type Platform, type Shell, installShell } from './shell'
import { button, tapInPlace } from './touch'
import { ALL } from './world'

test.use({ without: ALL })

/*
 * The same work wherever members do it. The table names who does each step there: the page itself, a call of the
 * shell, or WeChat's own script. `none`: it isn't offered, and the rest goes without it.
 */

interface Ways {
  /** Takes and uploads the pictures of posts and homework. */
  pictures: string
  /**
   * Kept apart from `pictures` because the two can differ: in WeChat posts go without a picture,
   * while the portrait still comes through the page.
   */
  portrait: string
  plays: string
  shares: string
  /** Brings picture and sound of a live session. */
  live: string
}

/**
 * These two are marks, not names of calls. Other values in the table are handed to `shell.calls`
 * or `shell.tell` as they stand, so they have to match the recorded names exactly.
 */
const PAGE = 'the page'
const NONE = 'none'
const inBrowser: Ways = {
  pictures: PAGE,
  portrait: PAGE,
  plays: PAGE,
  shares: PAGE,
  live: PAGE,
}
/**
 * A new row here brings its two tests with it. A platform without a row gets none of them, such as
 * dingtalk, which has a test of its own further down.
 */
const WAYS: Partial<Record<Platform, Ways>> = {
  phone: inBrowser,
  android: {
    pictures: 'MediaPlugin.initUi',
    portrait: 'MediaPlugin.initUi',
    plays: 'VideoPlugin.startup',
    shares: 'WechatPlugin.share',
    live: 'QNrtcPlugin.startAppBusiness',
  },
  ios: {
    pictures: 'Camera.openCamera',
    portrait: 'Camera.openCamera',
    plays: PAGE,
    shares: 'WechatPlugin.share',
    live: 'Utils.loadLive',
  },
  wechat: { ...inBrowser, pictures: NONE, shares: 'wx.onMenuShareAppMessage' },
}

const text = (page: Page) => page.locator('.rich-editor [contenteditable]')

/** `opener` asks for a picture, and `by` brings it. */
async function addPicture(page: Page, opener: string, by: string): Promise<void> {
  const asks = page.getByRole('button', { name: opener })
  // That the button is missing is itself the check; the caller then goes on without a picture.
  if (by === NONE) return expect(asks).toHaveCount(0)
  await asks.tap()
  // The wait has to begin before the tap that opens the chooser, or the event could pass
  // unnoticed. With a shell no chooser is awaited, and the picture comes from the answers given in
  // `start`.
  const asked = by === PAGE && page.waitForEvent('filechooser')
  await button(page, '手机相册选择').tap()
  if (asked) await (await asked).setFiles('demo/media/square.jpg')
  return undefined
}

for (const [platform, ways] of Object.entries(WAYS))
  test.describe(platform, () => {
    const has = (way: string) => ![PAGE, NONE].includes(way)

    async function start(page: Page, demo: Demo): Promise<Shell> {
      // The keys of `answers` are the last part of the names in `WAYS`: `MediaPlugin.initUi` is
      // answered under `initUi`. Both ways of taking a picture return the same single file.
      const success = [{ id: 'square.jpg', path: 'files/square.jpg', filename: 'square.jpg' }]
      const answers = { initUi: { success }, openCamera: { success }, share: { success: '' } }
      const shell = await installShell(page, { platform: platform as Platform, answers })
      await signIn(page, demo)
      return shell
    }

    test('a post, homework and the portrait arrive with their pictures', async ({ page, demo }) => {
      await start(page, demo)
      await page.goto('#/writeArticl/add/question')
      await page.getByPlaceholder(/标题/).fill('换模只要八分钟')
      await text(page).fill('大家怎么换？')
      await addPicture(page, '添加图片', ways.pictures)
      // Used as a number below: 1 picture where there is a way, 0 where there is none. The
      // selector leaves out the helper images that ProseMirror itself puts into a line.
      const isPictured = ways.pictures !== NONE
      await expect(text(page).locator('img:not(.ProseMirror-separator)')).toHaveCount(+isPictured)
      await button(page, '发布').tap()
      await expect(page.getByText(/发布成功/)).toBeVisible()
      const post = demo.state.ask.posts.find(({ title }) => title === '换模只要八分钟')
      expect(Boolean(post!.img)).toBe(isPictured)

      await page.goto('#/workEdit/task-1')
      await page.getByPlaceholder(/标题/).fill('九十天计划')
      await text(page).fill('第一个月先听。')
      await addPicture(page, '添加附件', ways.pictures)
      if (isPictured) await expect(page.getByText('square.jpg')).toBeVisible()
      await button(page, '提交').tap()
      await expect(page.getByText('提交成功')).toBeVisible()
      const work = demo.state.homework.works.find(({ title }) => title === '九十天计划')
      expect(Boolean(work!.attachmentId)).toBe(isPictured)

      const member = demo.state.account.members.find(({ id }) => id === 'member-1')!
      // Read before the upload, since `member` is the demo's own record and is looked at again
      // afterwards.
      const before = member.headPortraitPath
      await page.goto('#/profile/center/member-1')
      await addPicture(page, '头像', ways.portrait)
      await expect(page.getByText('设置成功')).toBeVisible()
      expect(member.headPortraitPath).not.toBe(before)
    })

    test('a video counts, is shared, and a live session is entered', async ({ page, demo }) => {
      const shell = await start(page, demo)
      await page.goto('#/study/course/detail/course-2')
      await page.locator('.stage-offer').tap()
      // Where the shell plays, the test reports the playback itself: 40, 42 and 44 of 60 seconds.
      // Elsewhere the page's own video has to run past 43 and is then paused.
      if (has(ways.plays)) {
        for (const [event, currentTime] of [
          ['play', 40],
          ['timeupdate', 42],
          ['pause', 44],
        ])
          await shell.tell(ways.plays, { event, currentTime, duration: 60 })
      } else {
        const video = page.locator('video')
        const place = () => video.evaluate((one: HTMLVideoElement) => one.currentTime)
        await expect.poll(place).toBeGreaterThan(43)
        await video.evaluate((one: HTMLVideoElement) => one.pause())
      }
      const standing = () => demo.state.study.standings.get('member-1 course-2 lesson-hd.mp4')!
      // Above 42 means that the last report counts: with the shell, a standing left at the 42 of
      // `timeupdate` would fail, and the 44 of `pause` passes.
      await expect.poll(() => Number(standing().lessonLocation)).toBeGreaterThan(42)

      // In WeChat the page has no button for this. The card is handed to WeChat's script without a
      // tap, so the test goes straight on to the recorded calls.
      if (platform === 'wechat')
        await expect(page.getByRole('button', { name: '分享到' })).toHaveCount(0)
      else await page.getByRole('button', { name: '分享到' }).tap()
      if (ways.shares === PAGE) {
        // Without a shell a link can be copied, but no WeChat contact is offered.
        await expect(page.getByText('微信好友')).toHaveCount(0)
        await page.getByText('复制链接').tap()
        await expect(page.getByText(/复制成功/)).toBeVisible()
      } else {
        if (platform !== 'wechat') await page.getByText('微信好友').tap()
        const shared = async () => JSON.stringify(await shell.calls(ways.shares))
        await expect.poll(shared).toContain('项目管理')
        // The keys of `sessions` are the tokens of those signed in. None may get into what is
        // shared, as whoever receives it would hold the sender's session.
        for (const token of demo.state.account.sessions.keys())
          expect(await shared()).not.toContain(token)
      }

      await page.goto('#/activity/genseeQN/live-1')
      await button(page, '进入直播').tap()
      // Before anybody has entered, the room may not exist, which gives an empty list and lets the
      // poll go on. The member has to be there exactly once and alone.
      const present = () => [...(demo.state.live.rooms.get('live-1')?.present.keys() ?? [])]
      await expect.poll(present).toEqual(['member-1'])
      if (has(ways.live)) await expect.poll(() => shell.calls(ways.live)).toHaveLength(1)
      else await expect(page.locator('#demo-video')).toBeVisible()
    })
  })

test("WeChat's card names what its screen is about, with its picture", async ({ page, demo }) => {
  const shell = await installShell(page, { platform: 'wechat' })
  await signIn(page, demo)
  // The last call is the one that counts, as each screen sets its card anew. Before the first call
  // this gives an empty text, so the poll tries again instead of failing.
  const shared = async () =>
    JSON.stringify((await shell.calls('wx.onMenuShareAppMessage')).at(-1) ?? '')
  for (const [address, name] of [
    ['newDetails/article-1', '青澜学院全新上线'],
    ['activity/basic/exam/exam-4', '项目管理认证模拟考'],
    ['classdetails/class-2', '内训师认证培训班'],
    ['match/detail/match-1', '安全生产金点子大赛'],
    ['topicDetails/topic-1', '项目管理'],
    ['integral-mall/detail/goods-2', '硬壳方格笔记本'],
  ]) {
    await page.goto(`#/${address}`)
    // The text is searched as JSON, so `title` has to come before `imgUrl` in the card. The title
    // may go on after the name, and the picture needs a full address.
    await expect.poll(shared).toMatch(new RegExp(`"title":"${name}.*"imgUrl":"http`))
  }
})

for (const platform of ['wechat', 'dingtalk'] as const)
  test(`${platform} offers no file that it would drop, and shows a text`, async ({
    page,
    demo,
  }) => {
    await installShell(page, { platform })
    await signIn(page, demo)
    await page.goto('#/knowledge/detail/knowledge-16')
    await expect(
      page.getByText(platform === 'wechat' ? '请在 App 中查看此文件' : '此文件需下载后查看'),
    ).toBeVisible()
    await expect(page.getByRole('button', { name: '下载' })).toHaveCount(0)
    await page.locator('.page-header .sharing__icon').tap()
    // Shows that the menu is open. Without it, the missing download button below would prove
    // nothing.
    await expect(page.getByRole('button', { name: '评分' })).toBeVisible()
    await expect(page.getByRole('button', { name: '下载' })).toHaveCount(0)
    await page.goto('#/knowledge/detail/knowledge-15')
    await expect(page.getByText('会议室的投影仪、白板和门禁').first()).toBeVisible()
    await page.goto('#/askfiler/knowledge-15.txt/txt')
    await expect(page.locator('.attachment')).toContainText('会议室的投影仪、白板和门禁')

    // The id ends in .pdf, but name and type declare a text: what the frame shows has to follow
    // these. The file is put in place before the course is opened.
    const [id, text] = ['3_handbook.pdf', '每天练习一次倾听']
    const file = {
      id,
      name: '练习清单.txt',
      type: 'text/plain',
      content: Buffer.from(text),
      memberId: '',
    }
    demo.state.files.uploads.set(id, file)
    await page.goto('#/study/course/detail/course-3')
    await tapInPlace(
      page.locator('.section-row', { hasText: '练习清单' }).getByRole('button').first(),
    )
    await expect(page.locator('.study-frame')).toContainText(text)
    await expect.poll(() => keptStudy(page)).toBeGreaterThan(0)
  })
