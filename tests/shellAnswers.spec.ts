/*
 * Lets the double of the native shell answer in awkward ways and checks what the member is left
 * with. The shell is installed before the sign-in; an answer is either prepared there or given
 * later through tell, which leaves the call open in between. The outcome is read from the screen
 * and from the demo server's state.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, test } from './fixtures'
import { installShell } from './shell'
import { button } from './touch'
import { ALL } from './world'

/*
 * A shell may answer late, never, twice, and as a text or a record, whatever it is asked. Each of these has its flow
 * here, with the call where it costs the member most.
 */

test.use({ without: ALL })

const title = (page: Page) => page.getByPlaceholder(/标题/)
const text = (page: Page) => page.locator('.rich-editor [contenteditable]')
const box = (page: Page) => page.getByRole('dialog').filter({ hasText: '未上传完成' })

test('late: what the phone still uploads is waited for, and opens no other screen', async ({
  page,
  demo,
}) => {
  // No answer is prepared for openCamera, so the recording stays open until tell.
  const shell = await installShell(page, { platform: 'ios' })
  await signIn(page, demo)
  await page.goto('#/ask')
  await button(page, '发布内容').tap()
  await button(page, '录视频').tap()
  await title(page).fill('换模只要八分钟')
  await button(page, '发布').tap()
  await box(page).getByRole('button', { name: '继续等待' }).tap()
  // Meanwhile the member does something else.
  await page.evaluate(() => (window.location.hash = '#/workEdit/task-1'))
  // The other screen must stand before the answer comes, or the test would not show that the
  // member is left there.
  await expect(page.getByText('提交作业')).toBeVisible()
  await shell.tell('openCamera', [{ videoId: 'v1', videoPath: 'lesson.mp4' }])
  // The address is right already; the pause leaves time for a wrong change of screen.
  await page.waitForTimeout(500)
  await expect(page).toHaveURL(/workEdit/)

  await page.goBack()
  await expect(page.getByText('播放视频')).toBeVisible()
  await button(page, '发布').tap()
  // Looked up at each poll, and undefined until the post has arrived.
  const stored = () => demo.state.ask.posts.find(({ title: name }) => name === '换模只要八分钟')
  await expect.poll(() => stored()?.video).toBe('lesson.mp4')
})

test('never: a choice that was given up holds up no work, and its late answer enters no other one', async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  await page.goto('#/writeArticl/add/question')
  await button(page, '添加图片').tap()
  await button(page, '手机相册选择').tap()
  // The choice must have reached the shell before it is given up, or there would be no open call
  // to answer late.
  await expect.poll(() => shell.calls('initUi')).toHaveLength(1)
  await title(page).fill('班前会够不够？')
  await text(page).fill('大家都怎么安排？')
  await button(page, '发布').tap()
  await box(page).getByRole('button', { name: '去掉并提交' }).tap()
  await expect(page.getByText(/发布成功/)).toBeVisible()

  await page.goto('#/writeArticl/add/question')
  await expect(text(page)).toBeVisible()
  // No picture was asked for on this second question, so the last initUi call is still the one
  // from the first.
  await shell.tell('initUi', [{ id: 'square.jpg', path: 'square.jpg' }])
  await page.waitForTimeout(500)
  await expect(text(page).locator('img[src*=square]')).toHaveCount(0)
})

test('twice: a scanned code signs in once, and one step back leaves it', async ({ page, demo }) => {
  const text = `${demo.url}/?businessType=8&signId=sign-1&businessId=class-2&timeStamp=${Date.now()}`
  const answer = JSON.stringify({ code: '1', text })
  // One scan, answered twice with the same text.
  await installShell(page, {
    platform: 'android',
    answers: { scanner: { repeated: [answer, answer] } },
  })
  await signIn(page, demo)
  await page.goto('#/home')
  await button(page, '扫一扫').tap()
  await expect(page.getByText('签到结果')).toBeVisible()
  await expect(page.getByText('签到成功')).toBeVisible()
  const sent = demo.state.requests.filter(({ path }) => path.includes('/sign/sign-1'))
  expect(sent).toHaveLength(1)
  // Had the second answer opened the result again, one step back would still show it.
  await page.goBack()
  await expect(page).toHaveURL(/class\/sign\/class-2$/)
})

test("as text: lines of the phone's live room are heard, and that it was closed", async ({
  page,
  demo,
}) => {
  const shell = await installShell(page, { platform: 'ios' })
  await signIn(page, demo)
  await page.goto('#/activity/genseeQN/live-1')
  await button(page, '进入直播').tap()
  // Those the server counts as present; a room that does not exist yet gives an empty list.
  const present = () => [...(demo.state.live.rooms.get('live-1')?.present.keys() ?? [])]
  await expect.poll(present).toEqual(['member-1'])
  await page.getByRole('tab', { name: '聊天' }).tap()
  const tell = (news: object) => shell.tell('loadLive', JSON.stringify(news))
  await tell({ type: 'chat', senderUserId: 'member-4', name: 'Emma', contentText: 'Hello' })
  await expect(page.getByRole('log').getByText('Hello')).toBeVisible()
  // The news from the shell must also take the member out of the room on the server.
  await tell({ type: 'closed' })
  await expect.poll(present).toEqual([])
})

test('as a record: a recorded video joins an older draft, and stays when that is given up', async ({
  page,
  demo,
}) => {
  // A bare record, neither a list nor a JSON text as in the tests above.
  const success = { id: 'v1', path: 'lesson.mp4' }
  await installShell(page, { platform: 'android', answers: { openShortVideo: { success } } })
  await signIn(page, demo)
  await page.goto('#/writeArticl/add/question')
  await title(page).fill('算了')
  // Leaves the question without giving it up, so its title waits as a draft for the video to join.
  await page.goto('#/ask')
  await button(page, '发布内容').tap()
  await button(page, '录视频').tap()
  await expect(page.getByText('播放视频')).toBeVisible()
  await expect(title(page)).toHaveValue('算了')
  await button(page, '放弃').tap()
  await page.getByRole('dialog').getByRole('button', { name: '放弃' }).tap()
  await expect(title(page)).toHaveValue('')
  await expect(page.getByText('播放视频')).toBeVisible()
  // After a reload nothing is left in the page's memory, so the video must have been stored.
  await page.reload()
  await expect(page.getByText('播放视频')).toBeVisible()
})
