/*
 * Drives the app by keys, focus and accessible names, with a mouse click where the two have to
 * work together. The tests sign in, open a screen by its hash address and then mostly ask which
 * element has the focus, since the next key goes there. Roles, names and values are looked up as
 * assistive technology gets them, and states that follow late are polled.
 */
import { expect, signIn, test } from './fixtures'

/** What members do who don't touch the screen, and what a screen reader tells them. */

test('a new screen begins at its heading, and a step back at the row that led away', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/study/course/index')
  const card = page.locator('.course-card').nth(2)
  await card.focus()
  await page.keyboard.press('Enter')
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused()
  await page.goBack()
  await expect(card).toBeFocused()

  // What leads on from there slides out while the next screen stands.
  await page.goto('#/activity/exam/list')
  const exam = page.locator('.exam-row', { hasText: '合同法律风险测验' })
  // press() focuses the element before it sends the key, so no pointer is involved on the way to
  // the records.
  await exam.getByRole('button', { name: '查看考试记录' }).press('Enter')
  await page.locator('.attempt').press('Enter')
  await expect(page).toHaveURL(/answer-records/)
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused()
})

test('a video that plays can be paused without a tap on its picture', async ({ page, demo }) => {
  await signIn(page, demo)
  // Installed ahead of goto(), so the timers that the video screen sets are the fake ones, and
  // runFor(4000) can fire them without four seconds of real waiting.
  await page.clock.install()
  await page.goto('#/study/course/detail/course-2')
  await page.locator('.stage-offer').click()
  const video = page.locator('video')
  // Asks the media element itself, so the result doesn't depend on which button is drawn at the
  // moment.
  const isPaused = () => video.evaluate((media: HTMLVideoElement) => media.paused)
  await expect.poll(isPaused).toBe(false)
  await page.clock.runFor(4000)
  // Opacity 0 hides the bar from the eye but leaves it in the accessibility tree: the slider is
  // still counted, and the pause button can still take the focus.
  await expect(page.locator('.media-bar')).toHaveCSS('opacity', '0')
  await expect(page.getByRole('slider', { name: '播放进度' })).toHaveCount(1)

  const pause = page.getByRole('button', { name: '暂停' })
  await pause.focus()
  await page.keyboard.press('Enter')
  await expect.poll(isPaused).toBe(true)

  // A mouse leaves the focus on what it has clicked.
  await page.getByRole('button', { name: '全屏' }).click()
  await expect(page.getByRole('button', { name: '退出全屏' })).toBeAttached()
  // By default Space presses the focused button, which here would end full screen. It has to start
  // the video instead, and the button for leaving full screen must still be there afterwards.
  await page.keyboard.press('Space')
  await expect.poll(isPaused).toBe(false)
  await expect(page.getByRole('button', { name: '退出全屏' })).toBeAttached()
  await page.getByRole('slider', { name: '播放进度' }).click()
  await page.keyboard.press('Space')
  await expect.poll(isPaused).toBe(true)
})

test('a click that closes a video gives the focus back', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/gallery/Video')
  const open = page.getByRole('button', { name: '播放视频' })
  await open.click()
  await page.locator('.full-video video').click()
  await expect(open).toBeFocused()
})

test('options are named by their question, and the next one has the focus', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('?exam#/activity/basic/exam/exam-a')
  await page.locator('.view footer').getByText('开始考试').click()
  await page.locator('.van-dialog').getByText('开始考试', { exact: true }).click()
  await page.getByText('我知道了').click()
  // Leaves out the sections that are inert; their articles would otherwise match as well, and the
  // strict checks below need a single one.
  const shown = page.locator('section[data-id]:not([inert]) article')
  const text = await shown.locator('.rich-text').first().innerText()
  await expect(shown.getByRole('radiogroup', { name: text })).toBeVisible()
  await page.getByRole('button', { name: '下一题' }).press('Enter')
  await expect(page.locator('article[data-id="2"]')).toBeFocused()

  await page.getByRole('button', { name: /^答题卡/ }).press('Enter')
  // The name joins number and state: question 2 is unanswered, as nothing was picked on the way to
  // it.
  await expect(page.getByRole('button', { name: '2 未答' })).toBeVisible()
})

test('the last page of a list comes for whoever goes there by Tab', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/profile/myexam')
  await expect(page.locator('.list-scroll__area button').first()).toBeVisible()
  // How many Tabs it takes depends on the rows, so the pair is repeated: one Tab, a look of 1 ms,
  // a pause of 30 ms, until the closing line of the list is there.
  await expect(async () => {
    await page.keyboard.press('Tab')
    await expect(page.getByText('没有更多了')).toBeAttached({ timeout: 1 })
  }).toPass({ intervals: [30] })
})

test('a key that is still held leaves the question open that it has asked', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/profile/setting')
  const signOut = page.getByRole('button', { name: '退出当前账号' })
  await signOut.focus()
  // Playwright sends a further down() of a key that is still down as a repeat. By then the focus
  // is on the dialog, and the repeat must not be taken for an answer to it.
  await page.keyboard.down('Enter')
  await expect(page.getByRole('dialog')).toBeFocused()
  // Again and again, as long as it is down.
  await page.keyboard.down('Enter')
  await page.keyboard.up('Enter')
  await page.waitForTimeout(1000)
  await page.keyboard.press('Escape')
  await expect(page.getByRole('dialog')).toBeHidden()
  // The dialog would be gone after a sign-out, too. Only the fresh load tells the two apart: the
  // button is there again if the member is still signed in.
  await page.reload()
  await expect(signOut).toBeVisible()
})

test('stars are one value to a screen reader, and their arrows keep the focus', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/gallery/Rating')
  await page.getByRole('button', { name: 'course', exact: true }).click()
  const stars = page.getByRole('slider', { name: '评分' })
  // Three presses take the value from zero to 1.5, half a star for each.
  for (const _ of [1, 2, 3]) await stars.press('ArrowRight')
  await expect(stars).toHaveAttribute('aria-valuetext', '1.5 / 5')
  await expect(stars).toBeFocused()
  await page.keyboard.press('Tab')
  await expect(page.locator('.form-dialog button').first()).toBeFocused()
})

test('the columns of a date lie beside each other for the arrows, too', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto(`#/class/askLeave/${Date.now()}/1?classId=class-2`)
  await page.getByText('年/月/日 00:00').click()
  // A column has one selected item, so first() and nth(1) are the chosen items of two neighbouring
  // columns.
  const selected = page.locator('.van-picker-column__item--selected')
  await selected.first().focus()
  await page.keyboard.press('ArrowRight')
  await expect(selected.nth(1)).toBeFocused()
  await page.keyboard.press('ArrowLeft')
  await expect(selected.first()).toBeFocused()
})
