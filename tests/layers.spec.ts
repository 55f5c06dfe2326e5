/*
 * Checks what Back and Escape do to whatever lies over a screen: sheets, dialogs, menus, pictures
 * and the player of the phone. A table of cases says where a layer is found, how it opens and
 * which element it is, and one test takes the cases through the same rounds. The other tests look
 * at harder orders, such as layers upon layers, running exams, typed addresses and slow steps. The
 * rule behind them is that closing a layer leaves the address as it was, and only the next step
 * back leaves the screen, so the hash is polled again and again.
 */
import type { Locator, Page } from '@playwright/test'
import { installShell } from './shell'
import { expect, signIn, test } from './fixtures'
import { push } from './screens'
import { enterPaper } from './paper'
import { button } from './touch'

/**
 * A row of the table. The path in at has no # and is compared literally with place(); what open()
 * resolves to is dropped. layer() is asked before the opening, too, so it has to work while
 * nothing is there.
 */
interface Case {
  name: string
  at: string
  open: (page: Page) => Promise<unknown>
  layer: (page: Page) => Locator
}

/**
 * Toasts are popups of Vant as well and vanish by themselves, so they are left out. :visible skips
 * sheets that stay in the page while closed.
 */
const popup = (page: Page) => page.locator('.van-popup:not(.van-toast):visible')
const begin = (page: Page) => page.locator('.view footer').getByText('开始考试').tap()
const box = (page: Page) => page.locator('.van-dialog')

/**
 * The cases start and end at /message, so their order is free. A layer() has to match one element
 * at most: isVisible() and toBeVisible() fail on several.
 */
const cases: Case[] = [
  {
    name: 'the choice of home pages',
    at: '/home',
    open: (page) => button(page, '切换首页').tap(),
    layer: (page) => page.locator('.owners'),
  },
  {
    name: 'a question',
    at: '/activity/basic/exam/exam-3',
    open: begin,
    layer: box,
  },
  {
    name: 'the code of an exam',
    at: '/activity/basic/exam/exam-3',
    // Takes two taps: the first brings a question, and only its confirmation brings the code. Back
    // then has to close the code without falling back to the question's screen or leaving the
    // exam's.
    async open(page) {
      await begin(page)
      await box(page).getByText('开始考试', { exact: true }).tap()
    },
    layer: (page) => page.locator('.exam-password'),
  },
  {
    name: 'the sheet of shares',
    at: '/gallery/Sharing',
    open: (page) => button(page, 'toggleShare').tap(),
    layer: popup,
  },
  {
    name: 'a form',
    at: '/gallery/Rating',
    open: (page) => button(page, 'course').tap(),
    layer: popup,
  },
  {
    name: 'the records of an exam',
    at: '/gallery/Rating',
    open: (page) => page.getByText('records', { exact: true }).tap(),
    layer: popup,
  },
  {
    name: 'the announcement',
    at: '/gallery/Notice',
    open: (page) => button(page, '↻').tap(),
    layer: (page) => page.locator('.notice'),
  },
  {
    name: 'a filter',
    at: '/gallery/Filters',
    open: (page) => page.locator('.filter-bar button').first().tap(),
    layer: (page) => page.locator('.filter-panels__layer--open'),
  },
  {
    name: 'a choice of categories',
    at: '/gallery/Menus',
    open: (page) => page.locator('.drop-down__bar').tap(),
    layer: (page) => page.locator('.drop-down__panel'),
  },
  {
    name: 'the definitions of a video',
    at: '/gallery/Video',
    open: (page) => button(page, '流畅').tap(),
    layer: (page) => page.locator('.video-menu'),
  },
  {
    name: 'an enlarged picture',
    at: '/gallery/Photos',
    open: (page) => page.locator('.pictures img').first().tap(),
    layer: (page) => page.locator('.photos'),
  },
  {
    name: 'a single picture',
    at: '/gallery/Photos',
    open: (page) => button(page, 'one picture').tap(),
    layer: (page) => page.locator('.c-img'),
  },
  {
    name: 'an attachment',
    at: '/gallery/Attachments',
    open: (page) => page.getByText('photo.jpg').tap(),
    layer: (page) => page.locator('.attachment'),
  },
]

/**
 * Drops the #, so #/home gives /home, the form in which the cases write their addresses.
 */
const place = (page: Page) => page.evaluate(() => location.hash.slice(1))

/**
 * Returns only when the address has arrived, so that the next step doesn't look for a layer on the
 * screen that is being left.
 */
async function go(page: Page, path: string): Promise<void> {
  await push(page, path)
  await expect.poll(() => place(page)).toBe(path)
}

test(
  'Back and Escape close what lies over the screen, then Back leaves the screen',
  { tag: '@goodLine' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    // The ground beneath the cases: it has to be the entry right before them in the history,
    // because the last step of each case must come out here.
    await page.goto('#/message')
    await expect(page.locator('.view').first()).toBeVisible()
    for (const { name, at, open, layer } of cases) {
      await test.step(name, async () => {
        await go(page, at)
        // A screen may show its layer on arrival. It is closed first, so that both rounds begin
        // without one.
        if (await layer(page).isVisible()) await page.keyboard.press('Escape')
        // Both ways are tried during one visit. The single goBack() after them has to reach
        // /message, so neither Back nor Escape may leave an entry of the layer behind in the
        // history.
        for (const close of [() => page.goBack(), () => page.keyboard.press('Escape')]) {
          await open(page)
          await expect(layer(page)).toBeVisible()
          await close()
          await expect(layer(page)).toBeHidden()
          await expect.poll(() => place(page)).toBe(at)
        }
        await page.goBack()
        await expect.poll(() => place(page)).toBe('/message')
      })
    }
  },
)

test('Back on a refusal leads to where its button leads', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/message')
  // The first two are refused as the demo data stands. The third needs the disturbance below,
  // which has no times and so holds for both answers.
  const refused = ['subject/detail/subject-6', 'course/detail/course-4', 'course/detail/course-1']
  // "You may not study this course."
  demo.state.control.disturbances = [{ path: 'info/course-1', status: 400, errorCode: 40901 }]
  // Two answers on three addresses make six refusals. A round starts where the one before it
  // ended, so an entry left over in the history would disturb the next.
  for (const answer of [() => button(page, /确认|确定/).tap(), () => page.goBack()]) {
    for (const path of refused) {
      await expect(page.locator('.view').first()).toBeVisible()
      await page.evaluate((to) => (location.hash = to), `/study/${path}`)
      await expect(box(page)).toBeVisible()
      await answer()
      await expect(box(page)).toBeHidden()
      await expect.poll(() => place(page)).toBe('/message')
      // Neither a later step nor an empty screen follows.
      await page.waitForTimeout(500)
      expect(await place(page)).toBe('/message')
      await expect(page.getByRole('heading', { name: '消息' }).first()).toBeVisible()
    }
  }
})

test('a picture covers the button that leads back to the top of the list', async ({
  page,
  demo,
}) => {
  const post = demo.state.ask.posts[0]!
  // Ninety lines before and after the picture make the list long enough to scroll, with the
  // picture far from the top.
  const lines = '<p>还有一行</p>'.repeat(90)
  post.content = `${lines}<img src="/files/plant-1.jpg">${lines}`
  await signIn(page, demo)
  await page.goto(`#/qDetails/${post.id}/${post.type}`)
  const picture = page.locator('.shown-text img').first()
  await picture.scrollIntoViewIfNeeded()
  await page.waitForTimeout(100)
  await page.locator('.list-scroll__area').evaluate((area) => area.scrollBy(0, -50))
  const toTop = page.locator('.to-top')
  // A trial waits until the button could be hit but doesn't press it. A real press would lead to
  // the top and away from the picture.
  await toTop.click({ trial: true })
  await picture.click()
  await expect(page.locator('.photos')).toBeVisible()
  // Nobody can tap it now; it mustn't be seen either.
  await page.locator('main').evaluate((main) => main.removeAttribute('inert'))
  // With inert gone, one reason is left for the failure: another element lies over the button and
  // would get the click. The pattern matches Playwright's words for that, so an ordinary timeout,
  // for instance because the button is missing, doesn't pass.
  await expect(toTop.click({ trial: true, timeout: 2000 })).rejects.toThrow(/intercepts/)
})

test('Back closes a sheet on a screen whose address was typed, too', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/message')
  await expect(page.locator('.view').first()).toBeVisible()
  // Here the address is changed by goto(), while the cases of the table arrive by push(). The
  // sheet must have a step of its own in the history either way.
  await page.goto('#/gallery/Sharing')
  await button(page, 'toggleShare').tap()
  await expect(popup(page)).toBeVisible()
  await page.goBack()
  await expect(popup(page)).toBeHidden()
  await expect.poll(() => place(page)).toBe('/gallery/Sharing')
  await page.goBack()
  await expect.poll(() => place(page)).toBe('/message')
})

test('Back closes the answer sheet of a running exam, then asks whether to leave it', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/activity/basic/exam/exam-4')
  await begin(page)
  await box(page).getByText('开始考试', { exact: true }).tap()
  const sheet = page.locator('.sheet')
  await button(page, /^答题卡/).tap()
  await expect(sheet).toBeVisible()
  // Three steps back with three meanings: the first closes the sheet without asking, the second
  // brings the question whether to leave, and the third takes that question away with the exam
  // still open.
  await page.goBack()
  await expect(sheet).toBeHidden()
  await expect(box(page)).toBeHidden()
  await page.goBack()
  await expect(box(page)).toBeVisible()
  await page.goBack()
  await expect(box(page)).toBeHidden()
  await expect(page.locator('article').first()).toBeVisible()
})

test('a running exam is not left by Back unasked, nor entered again from behind', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Puts a page with another address beneath the exam in the history, so that the end of the test
  // can tell whether the app was left.
  await page.goto(`${demo.url}/demo/outbox`)
  await enterPaper(page)
  await page.locator('article label').first().tap()
  // A new address must bring the question just as Back does. Cancelling it keeps the exam running
  // for the loop below.
  await page.goto('#/message')
  await button(page, '取消').tap()
  await expect(box(page)).toBeHidden()
  // The order counts: cancelling leaves the exam open, so that the second Back can ask again, and
  // only then is it confirmed.
  for (const answer of ['取消', '确认']) {
    await page.goBack()
    await expect(box(page)).toContainText('考试尚未结束')
    await box(page).getByRole('button').filter({ hasText: answer }).tap()
    await expect(box(page)).toBeHidden()
  }
  // Leaving ends at the page from which the exam was begun. One more step has to reach the outbox;
  // if the running exam still had an entry in between, Back would lead into it again.
  await expect.poll(() => place(page)).toBe('/activity/basic/exam/exam-4')
  await page.goBack()
  await expect(page).toHaveURL(/outbox/)
})

test('the player of the phone makes room for a question and comes back after it', async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  await page.goto('#/gallery')
  await page.getByRole('link', { name: 'Video' }).tap()
  const player = page.locator('#native-player')
  /** No number while it is hidden. */
  const height = async () => (await player.boundingBox())?.height ?? NaN
  await expect(player).toBeVisible()
  const isFull = () => page.evaluate(() => Boolean(document.fullscreenElement))
  // Browsers show nothing in full screen unless the page has just been touched.
  await page.getByRole('heading', { name: 'Video' }).first().tap()
  await shell.tell('VideoPlugin.startup', JSON.stringify({ event: 'fullscreen' }))
  await expect.poll(isFull).toBe(true)
  // A message arrives while the video fills the screen. Its question has to be seen, so full
  // screen ends and the player hides until the answer is given.
  await shell.push({ alert: '新课程上线', extras: {} })
  await expect(box(page)).toBeVisible()
  await expect.poll(isFull).toBe(false)
  await expect(player).toBeHidden()
  await button(page, '取消').tap()
  await expect(player).toBeVisible()

  // Reports second 12 as the place reached. The last startup call has to carry it as its location,
  // or the video would begin anew when the player is set up again.
  await shell.tell('VideoPlugin.startup', JSON.stringify({ event: 'timeupdate', currentTime: 12 }))
  await button(page, '播放视频').tap()
  await expect.poll(height).toBe(812)
  await page.goBack()
  // A hidden player has the height NaN, which passes neither toBe(812) nor toBeLessThan(300), so
  // it can't be taken for a small one.
  await expect.poll(height).toBeLessThan(300)
  // The page is scaled anew, and the place moves in its old size.
  await page.addStyleTag({ content: '.c-video { margin-top: 2px }' })
  await page.evaluate(() => window.dispatchEvent(new Event('resize')))
  // Measured after the shift of 2px, and the player has to catch up with exactly this box.
  // Throughout this test the name place means the box, not the helper above, which therefore can't
  // be called here.
  const place = await page.locator('.android-video').first().boundingBox()
  await expect.poll(() => player.boundingBox()).toEqual(place)
  const [again] = (await shell.calls('VideoPlugin.startup')).slice(-1)
  expect(JSON.parse(String(again!.args[0]))).toMatchObject({ location: 12 })
})

test('on the first screen Back closes what lies on top, and then it takes one more to leave', async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  // Lies beneath the app in the history, so that the last step can show that the app was really
  // left.
  await page.goto(`${demo.url}/demo/outbox`)
  await page.goto('')
  const owners = page.locator('.owners')
  const open = async () => {
    await button(page, '切换首页').tap()
    await expect(owners).toBeVisible()
  }
  const isAtHome = () => expect.poll(() => place(page)).toBe('/home')

  await test.step('one after the other', async () => {
    await open()
    // The question of the message now lies over the choice of home pages. Back has to take the two
    // one at a time, the upper one first, without a change of address.
    await shell.push({ alert: '新课程上线', extras: {} })
    await expect(box(page)).toBeVisible()
    await page.goBack()
    await expect(box(page)).toBeHidden()
    await expect(owners).toBeVisible()
    await page.goBack()
    await expect(owners).toBeHidden()
    await isAtHome()
  })
  await test.step('a link leads away from under it, and back to it', async () => {
    await open()
    await go(page, '/message')
    await expect(owners).toBeHidden()
    await page.goBack()
    await isAtHome()
    await expect(button(page, '切换首页')).toBeVisible()
    // Whether the choice stands open again after the return is not laid down here. If it does, it
    // is closed, so that the next step can open it itself.
    if (await owners.isVisible()) await page.keyboard.press('Escape')
  })
  await test.step('so does an address', async () => {
    await open()
    await page.goto('#/message')
    await expect(owners).toBeHidden()
    await page.goBack()
    await isAtHome()
    await expect(button(page, '切换首页')).toBeVisible()
    if (await owners.isVisible()) await page.keyboard.press('Escape')
  })
  await test.step('a reload takes it away', async () => {
    await open()
    // The state of a history entry outlives a reload, but the layer doesn't. The app must come up
    // without it and still open and close it properly afterwards.
    await page.reload()
    await expect(button(page, '切换首页')).toBeVisible()
    await expect(owners).toBeHidden()
  })
  await open()
  await page.keyboard.press('Escape')
  await expect(owners).toBeHidden()
  // An open layer has a history entry of its own, marked by isLayer. Escape has to step off it,
  // and that takes a moment; a goBack() sent too early would only undo this entry instead of
  // leaving the app.
  await expect.poll(() => page.evaluate(() => history.state.isLayer)).toBeUndefined()
  await page.goBack()
  await expect(page).toHaveURL(/outbox/)
})

test('a question that follows a sheet stays, also where the browser takes long for a step', async ({
  page,
  demo,
}) => {
  // Makes each history.back() of the page take effect 1.5 seconds late. bind() is needed, because
  // the native function throws when it is called without its object.
  await page.addInitScript(() => {
    const back = history.back.bind(history)
    history.back = () => void setTimeout(back, 1500)
  })
  await signIn(page, demo)
  const comment = demo.state.comment.comments[0]!
  // Makes member-1 the author, ahead of goto(), so that the page gets the comment in this form.
  comment.memberId = 'member-1'
  await page.goto(`#/reply/${comment.id}/-/course-1/1`)
  await page.reload()
  await button(page, '操作').first().tap()
  await button(page, '删除').tap()
  // Longer than the delayed step of 1.5 seconds. The step back that belongs to the closed sheet
  // has happened by now, and it must not have closed the question that came after it.
  await page.waitForTimeout(2000)
  await box(page).getByRole('button', { name: '确认' }).tap()
  // toContain() compares objects by identity, so this very comment has to be gone from the
  // server's list, whatever else is in it.
  await expect.poll(() => demo.state.comment.comments).not.toContain(comment)
})

test('Back leads a newcomer through the boxes of the first sign-in to the home page', async ({
  page,
  demo,
}) => {
  await signIn(page, demo, 'newcomer')
  await page.goto('')
  const first = page.locator('.first-sign-in')
  await expect(first).toContainText('周予安', { timeout: 30_000 })
  await first.locator('footer .result').tap()
  await expect(first).not.toContainText('周予安')
  // The boxes count as steps: the first Back returns to the box before, the second closes them all
  // and leaves the home page standing.
  await page.goBack()
  await expect(first).toContainText('周予安')
  await page.goBack()
  await expect(first).toBeHidden()
  await expect.poll(() => place(page)).toBe('/home')
})

test('a file with a screen of its own is left by Back', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('')
  await expect(button(page, '切换首页')).toBeVisible()
  // This file is a screen with its own path and not a layer, so here Back has to change the
  // address, to the one before.
  await go(page, '/askfiler/handbook.pdf/pdf')
  await expect(page.locator('.attachment')).toBeVisible()
  await page.goBack()
  await expect(page.locator('.attachment')).toBeHidden()
  await expect.poll(() => place(page)).toBe('/home')
})

test('a sheet is hidden behind another screen, stands there again with its text, and keeps Tab inside', async ({
  page,
  demo,
}) => {
  await signIn(page, demo, 'emma')
  await page.goto('#/profile/train/sign/class-2')
  await page.getByRole('button', { name: '添加', exact: true }).tap()
  const sheet = popup(page).filter({ hasText: '签到名称' })
  const name = sheet.getByRole('textbox').first()
  await name.fill('早上签到')
  // After each Tab one element within the sheet must have the focus. A count of 0 would mean that
  // it had slipped out to the screen behind.
  for (let stop = 0; stop < 12; stop++) {
    await page.keyboard.press('Tab')
    await expect(sheet.locator(':focus')).toHaveCount(1)
  }
  await go(page, '/message')
  // popup() finds only what is visible, so the sheet may still be in the page. What counts is that
  // it doesn't cover the other screen and has its text when the member returns.
  await expect(popup(page)).toHaveCount(0)
  await page.goBack()
  await expect(name).toHaveValue('早上签到')
  await expect(sheet).toBeVisible()
  await page.goBack()
  await expect(sheet).toBeHidden()
  await expect.poll(() => place(page)).toBe('/profile/train/sign/class-2')
})

// In WeChat no files are offered.
test(
  'a file opens over the sheet that lists it, and Back leads to that sheet',
  { tag: '@outsideWeChat' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/class/calendar/class-2')
    await button(page, '查看课件').first().tap()
    const sheet = page.locator('.file-sheet')
    await sheet.locator('.file-sheet__scan').first().tap()
    // A file that lies beneath can't be closed.
    await page.locator('.attachment').getByRole('button', { name: '关闭' }).tap({ trial: true })
    // One step takes away the file alone, though both layers lie over the same screen.
    await page.goBack()
    await expect(page.locator('.attachment')).toBeHidden()
    await expect(sheet).toBeVisible()
  },
)
