import type { Locator } from '@playwright/test'
import { allowAll, expect, signIn, test } from './fixtures'
import { installShell } from './shell'
import { openKeyboard, tapUntil } from './touch'

/** Shares, ratings, rewards and attempts at exams. */

const link = 'https://learn.example.com/share/#/course?id=course-1'

test('only the copy target touches the clipboard', async ({ page, demo, context }) => {
  allowAll(demo)
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await installShell(page, {
    platform: 'android',
    answers: { isInstalled: { failure: '' } },
  })
  await signIn(page, demo)
  await page.goto('#/gallery/Sharing')
  const copied = () => page.evaluate(() => navigator.clipboard.readText())
  const open = () => page.getByRole('button', { name: '分享到' }).click()

  // A known text goes in first, so that the failed share to a friend can be seen to leave the
  // clipboard alone.
  await page.evaluate(() => navigator.clipboard.writeText('kept'))
  await open()
  await page.getByText('微信好友').click()
  await expect(page.getByText('未检测到微信客户端!')).toBeVisible()
  expect(await copied()).toBe('kept')
  await open()
  await page.getByText('复制链接').click()
  await expect(page.getByText('复制成功')).toBeVisible()
  expect(await copied()).toBe(link)

  await page.getByLabel('switchOpen').uncheck()
  await expect(page.getByRole('button', { name: '分享到' })).toHaveCount(0)
  // Opened this way with the switch off, the panel still comes up with the download code and the
  // cancel button, but without the friend target.
  await page.getByRole('button', { name: 'toggleShare' }).click()
  await expect(page.getByText('扫一扫下载')).toBeVisible()
  await expect(page.getByText('微信好友')).toHaveCount(0)
  await expect(page.getByRole('button', { name: '取消' })).toBeVisible()
})

test('shares with the app at the phone, and counts it', async ({ page, demo }) => {
  allowAll(demo)
  await signIn(page, demo)
  const shell = await installShell(page, {
    platform: 'android',
    answers: { share: { success: '' } },
  })
  await page.goto('#/gallery/Sharing')
  await page.getByRole('button', { name: '分享到' }).click()
  await page.getByText('微信朋友圈').click()
  await expect(page.getByText('分享成功')).toBeVisible()
  const [call] = await shell.calls('WechatPlugin.share')
  // The number for a friend is read from the plugin in the page, so the check needs no fixed
  // value: sharing to the timeline must merely use another scene.
  const friend = await page.evaluate(() => {
    const { WechatPlugin } = window as unknown as { WechatPlugin: { scenes: { friend: number } } }
    return WechatPlugin.scenes.friend
  })
  const content = call!.args[0] as { message: object; scene: number }
  expect(content.message).toMatchObject({
    title: '【课程】新员工入职第一课',
    media: { webpageUrl: link },
  })
  expect(content.scene).not.toBe(friend)
  await expect.poll(() => demo.state.engagement.shares).toEqual(['course-1'])
})

// WeChat shares by a menu of its own.
test(
  'whatever is shared has a picture that is there, and nothing of the session',
  { tag: '@outsideWeChat' },
  async ({ page, demo }) => {
    allowAll(demo)
    const shell = await installShell(page, {
      platform: 'android',
      answers: { share: { success: '' } },
    })
    await signIn(page, demo)
    for (const [address, opener] of [
      ['study/course/detail/course-1', '分享到'],
      ['study/subject/detail/subject-1', '分享到'],
      ['knowledge/detail/knowledge-6', '分享到'],
      ['activity/gensee/live-2', '分享到'],
      ['activity/research/survey-1/0', '分享到'],
      ['qDetails/question-1/1', '操作'],
      ['profile/setting', '分享APP'],
    ]) {
      await test.step(address!, async () => {
        // The shell keeps its calls over all addresses, so the test waits for exactly one more
        // than before and then takes the last. On the third address, for example, it waits for
        // three.
        const before = (await shell.calls('WechatPlugin.share')).length
        await page.goto(`#/${address}`)
        await page.getByRole('button', { name: opener }).filter({ visible: true }).first().tap()
        await page.getByText('微信好友').filter({ visible: true }).tap()
        await expect.poll(() => shell.calls('WechatPlugin.share')).toHaveLength(before + 1)
        const [shared] = (await shell.calls('WechatPlugin.share')).slice(-1)
        const { message } = shared!.args[0] as { message: { thumb: string } }
        // Serialising the whole message lets the search reach nested fields too, such as the link
        // and the picture's address.
        const told = JSON.stringify(message)
        expect(told).not.toContain('access_token')
        for (const token of demo.state.account.sessions.keys()) expect(told).not.toContain(token)
        // The content type is checked because an address can answer with a page instead of a
        // picture.
        const picture = await page.request.get(message.thumb)
        expect(picture.headers()['content-type'], message.thumb).toContain('image/')
      })
    }
  },
)

test('a rating is given once', { tag: '@atOnce' }, async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/gallery/Rating')
  const dialog = page.locator('.form-dialog').filter({ visible: true })
  await tapUntil(page.getByRole('button', { name: 'course', exact: true }), dialog)
  const submit = dialog.getByRole('button', { name: '提交' })
  await expect(submit).toBeDisabled()
  // Counting starts at 0, so this is the fourth star, and a click near its left edge gives half of
  // it: three stars at 2 points plus 1 make 7.0. The server keeps ten times that, 70.
  await dialog
    .getByRole('radio')
    .nth(3)
    .click({ position: { x: 4, y: 20 } })
  await expect(dialog).toContainText('7.0')
  await submit.click()
  await expect(page.getByText('评分成功')).toBeVisible()
  expect(demo.state.engagement.scores.get('member-1 course-1')).toBe(70)

  await page.getByRole('button', { name: 'course', exact: true }).click()
  await expect(dialog).toContainText('查看学习内容评分')
  await expect(dialog).toContainText('7.0')
  await dialog.getByRole('button', { name: '确认' }).click()

  await page.getByRole('button', { name: 'match' }).click()
  await expect(dialog).toContainText('请对作品进行评分')
  // Further right on the last star counts as the whole star. Works are rated up to 100.0 and kept
  // times a hundred, hence 10_000 below.
  await dialog
    .getByRole('radio')
    .last()
    .click({ position: { x: 14, y: 20 } })
  await expect(dialog).toContainText('100.0')
  await submit.click()
  const { marks } = demo.state.match.works[1]!.entries.at(-1)!
  await expect.poll(() => marks.get('member-1')).toBe(10_000)

  // One that was chosen after a lost answer doesn't take the place of the first.
  marks.delete('member-1')
  // With times at 1 only the first submit loses its answer. The second gets through and is refused
  // as a repeat, which shows that the first star had been recorded.
  demo.state.control.disturbances = [{ path: 'member-mark-score', lose: true, times: 1 }]
  await page.getByRole('button', { name: 'match' }).click()
  const choose = (star: Locator) => star.click({ position: { x: 14, y: 20 } })
  await choose(dialog.getByRole('radio').first())
  await submit.click()
  await expect(page.getByText('暂时无法确认是否已成功')).toBeVisible()
  await choose(dialog.getByRole('radio').last())
  await submit.click()
  await expect(page.getByText('不能重复评分')).toBeVisible()
})

test(
  'the first rating of a course or subject stands beside the stars at once',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    for (const address of ['course/detail/course-3', 'subject/detail/subject-7']) {
      await page.goto(`#/study/${address}`)
      const rating = page.locator('.rating-box').filter({ visible: true })
      await page.getByRole('tab', { name: '简介' }).filter({ visible: true }).tap()
      await expect(rating).toContainText('0.0')
      await rating.getByRole('button').tap()
      const dialog = page.locator('.form-dialog').filter({ visible: true })
      // A tap lands in the middle of the fourth star and counts it whole, so 8.0 rather than 7.0.
      // No reload comes between this and the check beside the stars.
      await dialog.getByRole('radio').nth(3).tap()
      await dialog.getByRole('button', { name: '提交' }).tap()
      await expect(rating).toContainText('8.0')
    }
  },
)

// What was given before is looked up before more is: where that gets lost, a member taps again.
test(
  'a reward costs points, and can be given once',
  { tag: ['@goodLine', '@atOnce'] },
  async ({ page, demo }) => {
    allowAll(demo)
    await signIn(page, demo)
    // An answer of null stands for nothing given yet, and both summaries must then invite a first
    // supporter. The route is removed before the reload so that the demo's own 20 rewards appear.
    await page.route('**/business-reward-member-head*', (route) => route.fulfill({ json: null }))
    await page.goto('#/gallery/Rating')
    await expect(page.getByText('快来成为TA的第一个支持者吧')).toHaveCount(2)
    await page.unrouteAll()
    await page.reload()
    const summary = page.locator('section').filter({ hasText: '共20次打赏' })
    // The pictures are in the document but carry no image role, so they are counted by tag: 16 are
    // shown for 20 rewards.
    await expect(summary.getByRole('img')).toHaveCount(0)
    await expect(summary.locator('img')).toHaveCount(16)
    await summary.getByRole('button').click()
    await expect(page.getByText('共 20 次打赏')).toBeVisible()
    const give = page.getByRole('button', { name: '立即打赏' })
    await give.click()
    await expect(page.getByText('请选择打赏积分')).toBeVisible()
    const own = page.getByPlaceholder('请输入积分')
    await own.fill('500')
    // The typed 500 must survive a turn of the wheel over its field and the changes of the
    // viewport, or the next step would send another amount.
    await own.hover()
    await page.mouse.wheel(0, 200)
    await openKeyboard(page, own)
    await page.setViewportSize({ width: 375, height: 812 })
    await expect(own).toHaveValue('500')
    await give.click()
    await expect(page.getByText('积分不足')).toBeVisible()
    // Choosing a preset replaces the typed 500, which was more than the member has; 10 is what the
    // server records.
    await page.getByRole('button', { name: '10', exact: true }).click()
    await give.click()
    await expect(page.getByText('共 21 次打赏')).toBeVisible()
    expect(demo.state.engagement.rewards[0]).toMatchObject({ memberId: 'member-1', integral: 10 })
    await page.reload()
    await expect(page.getByText('共 21 次打赏')).toBeVisible()
    await page.getByRole('button', { name: '5', exact: true }).click()
    await give.click()
    await expect(page.getByText('不能重复打赏')).toBeVisible()

    // Nobody knows what became of one: before another amount goes out, it is looked for.
    await page.goBack()
    await expect(page.getByText('共21次打赏')).toBeVisible()
    await page.goto('#/reward?type=1&businessId=question-3&memberId=member-4')
    await page.getByRole('button', { name: '10', exact: true }).click()
    // A key pressed in the field for an own amount drops the chosen 10, and since a lone minus is
    // no amount, the prompt to choose returns.
    await own.press('-')
    await give.click()
    await expect(page.getByText('请选择打赏积分')).toBeVisible()
    await page.getByRole('button', { name: '10', exact: true }).click()
    const { disturbances } = demo.state.control
    disturbances.push({ path: 'reward/front/insert', delay: 500, lose: true, times: 1 })
    // The wait is set up before the click, so the request can't slip by unnoticed.
    const sent = page.waitForRequest(/reward\/front\/insert/)
    await give.click()
    await sent
    // Added only once the insert is under way: earlier, the lookup that precedes a reward would
    // have used up this single failure. Now it hits the lookup after the lost answer, and the
    // outcome stays unknown.
    disturbances.push({ path: 'reward/front/given-rewards', status: 500, times: 1 })
    await expect(give).toBeEnabled()
    // This try finds the earlier 10 and reports it instead of sending 5. The balance shows the
    // same: 40 are left, where a further 5 would have made it 35.
    await page.getByRole('button', { name: '5', exact: true }).click()
    await give.click()
    await expect(page.getByText('上一次提交已成功')).toBeVisible()
    await expect(page.getByText('当前积分：40')).toBeVisible()
  },
)

test('attempts at an exam: all pages, and one without details', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/gallery/Rating')
  await page.getByRole('button', { name: 'records', exact: true }).click()
  const attempts = page.locator('.attempt')
  await expect(attempts).toHaveCount(10)
  await attempts.last().hover()
  // The first page holds 10 attempts; scrolling to the end fetches the other 2, after which the
  // list says there are no more.
  await page.mouse.wheel(0, 5000)
  await expect(attempts).toHaveCount(12)
  await expect(page.getByText('没有更多了')).toBeVisible()
  await expect(attempts.nth(4)).toContainText('-')
  await expect(page.getByText('重新考试 (考试时长：60分钟)')).toBeVisible()
  // The first attempt has no details to open, so the tap leaves the member in the gallery. The
  // second leads to record 11, as the list of 12 runs from the newest down.
  await attempts.first().click()
  await expect(page).toHaveURL(/gallery/)
  await attempts.nth(1).click()
  await expect(page).toHaveURL(/activity\/exam\/answer-records\/exam-1-member-1-11$/)
})
