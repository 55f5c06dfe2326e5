/*
 * Plays through the question corner in real browser pages: asking and reviewing posts, choosing
 * topics, replying, rewards and following. Each test signs in, moves by hash address and finds
 * things by their visible Chinese names. The pages of a test talk to the same demo, so what one
 * person does must show up for another. Tests also reach into demo.state, either to prepare
 * something before a page reads it or to check what was really stored. Disturbances and held-back
 * requests decide when an answer arrives, so they are set before the tap that sends the request.
 */
import type { Page } from '@playwright/test'
import { expect, holdBack, otherPhone, signIn, test } from './fixtures'
import { button, tapTwice } from './touch'

/**
 * Narrows a lookup to the open dialog. The button that opens the refusal dialog and the one that
 * confirms inside it are both named 拒绝, so the name alone does not tell them apart.
 */
const dialog = (page: Page) => page.getByRole('dialog')

// The first manager gets as far as the unsent notice and stops there. The second then refuses the
// same post completely, so the first one's sending comes too late. Only the second manager's
// reason may reach the author.
test('two managers decide about one post, and its author reads why', async ({
  page,
  demo,
  browser,
}) => {
  // Three browsers share the machine.
  test.slow()
  const author = await otherPhone(browser, demo, 'newcomer')
  await author.goto('#/writeArticl/add/question')
  await author.getByPlaceholder('填写你的标题').fill('谁有安全检查表？')
  await author.locator('.rich-editor [contenteditable]').fill('加微信发我一份。')
  await author.locator('.tag-row').click()
  await button(author, '安全生产').click()
  // Going back leaves the choice of topics and returns to the form. Title and text were filled in
  // before that detour and must survive it, since the managers look for the post by its title.
  await author.goBack()
  await button(author, '发布').click()
  await expect(author.getByText(/审核/)).toBeVisible()

  await signIn(page, demo)
  await page.goto('#/profile/myManagement')
  const row = page.locator('.review-row', { hasText: '谁有安全检查表？' })
  await expect(row).toContainText('待审核')
  await row.click()
  await button(page, '拒绝').click()
  await page.getByPlaceholder('请输入拒绝原因').fill('社区里不留联系方式。')
  // The reload closes the dialog with the reason typed but not sent. The reason has to be there
  // again once the dialog is opened a second time.
  await page.reload()
  await button(page, '拒绝').click()
  await expect(page.getByPlaceholder('请输入拒绝原因')).toHaveValue('社区里不留联系方式。')
  // The second tap falls where the notice can be sent, which nobody has read yet.
  const refuse = (await dialog(page).getByRole('button', { name: '拒绝' }).boundingBox())!
  const notice = page.getByRole('textbox', { name: '审核通知' })
  // The centre of the button, as a point on the page: a box at x 100 with width 80 gives 140. It
  // is worked out before the first tap, because the button's place is taken by the notice
  // afterwards.
  const middle = { x: refuse.x + refuse.width / 2, y: refuse.y + refuse.height / 2 }
  await tapTwice(page, middle, () => expect(notice).toBeVisible())
  await expect(notice).toHaveValue(/谁有安全检查表？】没有通过管理员审核/)

  const other = await otherPhone(browser, demo, 'sunwanqing')
  await other.goto('#/profile/myManagement')
  await other.locator('.review-row', { hasText: '谁有安全检查表？' }).click()
  await button(other, '拒绝').click()
  await other.getByPlaceholder('请输入拒绝原因').fill('请发到资料库。')
  await dialog(other).getByRole('button', { name: '拒绝' }).click()
  // Set only now, so that no earlier request under audit/ uses up the single loss. The manager
  // must still be told that the sending succeeded.
  demo.state.control.disturbances = [{ path: 'audit/', lose: true, times: 1 }]
  await button(other, '发送').tap()
  await expect(other.getByText('发送成功')).toBeVisible()
  await expect(other.getByText('拒绝理由：请发到资料库。')).toBeVisible()

  // This page still shows the notice from before the other manager decided. The late decision is
  // turned down, the text of the notice stays in its field, and cancelling brings up the reason
  // that counted.
  await button(page, '发送').click()
  await expect(page.getByText('已被审核过了')).toBeVisible()
  await expect(notice).toHaveValue(/没有通过管理员审核/)
  await button(page, '取消').click()
  await expect(page.getByText('拒绝理由：请发到资料库。')).toBeVisible()
  await page.goBack()
  await expect(row).toContainText('已拒绝')

  // A colleague decides while the list stands there.
  const words = '我们班组用的是另一种办法'
  const waiting = page.locator('.review-row', { hasText: words })
  await expect(waiting).toContainText('待审核')
  // Changes the stored discussion behind the open list, where 2 is shown as 已拒绝. The list must
  // have shown 待审核 before this line, or it could load the new status at once and nothing would be
  // out of date.
  demo.state.ask.discussions.find(({ content }) => content.includes(words))!.auditStatus = 2
  await waiting.click()
  await expect(page.getByText('已拒绝')).toBeVisible()
  await page.goBack()
  await expect(waiting).toContainText('已拒绝')

  await author.goto('#/profile/myAskQuestion')
  await expect(author.locator('.feed-card').first()).toContainText('拒绝理由：请发到资料库。')
})

test(
  'an expert names other topics, by type and by search',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo, 'emma')
    await page.goto('#/profile/expert')
    await button(page, '修改').click()
    const chosen = page.locator('.chosen-tags')
    await expect(chosen).toHaveText(/产品设计.*商务沟通/)
    await page.getByRole('tab', { name: '成长与生活' }).click()
    await button(page, '读书会').click()
    // The choice has not been submitted yet, so the reload checks that a draft of it is kept: the
    // two topics from before and 读书会, in that order.
    await page.reload()
    await expect(chosen).toHaveText(/产品设计.*商务沟通.*读书会/)
    await button(page, '搜索').click()
    const field = page.getByPlaceholder('请输入你要搜索的内容')
    await expect(field).toBeVisible()
    await expect(chosen).toContainText('读书会')
    // Search is a step of its own in the history. Going back must close it and leave the same type
    // selected, not the first one.
    await page.goBack()
    await expect(page.getByRole('tab', { name: '成长与生活', selected: true })).toBeVisible()
    await button(page, '搜索').click()
    await field.fill('管理')
    await page.keyboard.press('Enter')
    await button(page, '项目管理').click()
    await button(page, '提交').click()
    await expect(page.getByText('修改成功,等待管理员处理!')).toBeVisible()
    await expect(page).toHaveURL(/profile\/expert/)
    await expect(page.getByText('话题更改审核中')).toBeVisible()
    expect(demo.state.ask.topicChanges).toHaveLength(1)
    // Two topics from the start, 读书会 chosen by type and 项目管理 found by search make four. The single
    // entry checked above shows that one submission was stored as one change.
    expect(demo.state.ask.topicChanges[0]!.topics).toHaveLength(4)
  },
)

test(
  'an expert who looks at another type while the topics are sent is led back all the same',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo, 'emma')
    await page.goto('#/profile/expert')
    await button(page, '修改').click()
    await button(page, '读书会').click()
    const letThrough = await holdBack(page, /expert\/topic-update/)
    await button(page, '提交').click()
    await page.getByRole('tab', { name: '成长与生活' }).click()
    // Waits until the other type is in the address before the answer is let through. Without this
    // the answer could arrive first, and the test would pass without the case it is about.
    await expect(page).toHaveURL(/type=/)
    letThrough()
    await expect(page.getByText('话题更改审核中')).toBeVisible()
  },
)

// WeChat takes no files.
test(
  "an expert's page lets them write with pictures, and counts without what they delete",
  { tag: ['@outsideWeChat', '@atOnce'] },
  async ({ page, demo }) => {
    await signIn(page, demo, 'sunwanqing')
    await page.goto('#/profile/expert')
    await button(page, '我要发布').click()
    await expect(button(page, '添加图片')).toBeVisible()
    await page.goBack()

    const count = page.locator('.expert-panel li', { hasText: 'TA的内容' }).locator('b')
    // Read before the deletion and compared with one less afterwards, so the test does not depend
    // on how many posts the demo starts with: 5 would have to become 4.
    const before = Number(await count.textContent())
    await page.locator('.feed-card').first().getByRole('button', { name: '操作' }).click()
    await button(page, '删除').click()
    await button(page, '确认').click()
    await expect(count).toHaveText(String(before - 1))
  },
)

test(
  'a picture leaves the feed with its text, and an own reply opens what it answers',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    const learner = demo.state.account.members.find(({ name }) => name === 'learner')!.id
    const { posts, discussions } = demo.state.ask
    // This is the stored post itself, not a copy. Changing it before the editor opens decides what
    // the editor loads, and the same object shows further down what publishing has saved.
    const own = posts.find(({ memberId, type }) => memberId === learner && type === 1)!
    Object.assign(own, {
      img: 'files/old.jpg',
      content: '<p>看图<img src="files/old.jpg"></p>',
      video: 'files/clip.mp4',
    })
    await page.goto(`#/writeArticl/edit/question?id=${own.id}`)
    await page.getByText('播放视频').click()
    await expect(page.locator('.full-video video')).toBeAttached()
    await page.goBack()
    const text = page.locator('.rich-editor .tiptap')
    await text.fill('')
    // The picture was named both in img and inside the content. With the text emptied and the
    // picture deleted, publishing must ask for content instead of saving an empty post.
    await button(page, '删除').click()
    await button(page, '发布').click()
    await expect(page.getByText('填写你的内容（必填）')).toBeVisible()
    await text.fill('没有图了')
    await button(page, '发布').click()
    await expect(page.getByText('编辑成功')).toBeVisible()
    expect(own).toMatchObject({ img: '', text: '没有图了' })

    // A discussion without a parent, written by someone else, so that the learner's reply has
    // something to answer that is not their own.
    const answered = discussions.find(
      ({ parentId, memberId }) => !parentId && memberId !== learner,
    )!
    // Links call posts and discussions by the same address.
    await page.goto(`#/qDetails/${answered.id}/8`)
    await expect(button(page, '添加回复')).toBeVisible()
    await expect(page.getByText('该内容已不存在')).toBeHidden()
    await button(page, '添加回复').click()
    await page.getByRole('textbox').fill('我也这么看')
    const answer = await holdBack(page, '**/discuss/reply*', 'POST')
    await button(page, '发送').click()
    // Leaves the reply form while the request is still held. The form must be gone before the
    // answer is let through; the success message and the reply then have to appear on the page
    // underneath.
    await page.goBack()
    await expect(page.getByRole('textbox')).toBeHidden()
    answer()
    await expect(page.getByText('回复成功')).toBeVisible()
    await expect(page.getByText('我也这么看')).toBeVisible()
    await page.goto('#/profile/myAskAnswer')
    await page.locator('.feed-card', { hasText: '我也这么看' }).getByText('我也这么看').click()
    // The id is that of the discussion answered, not of the learner's reply, so tapping one's own
    // words leads to where they were said.
    await expect(page).toHaveURL(new RegExp(`dDetails/${answered.id}/`))
  },
)

test('rewards received and given are two lists', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/profile/reward')
  await button(page, '收到的打赏').click()
  await expect(page.getByText('+20积分')).toBeVisible()
  await page.goBack()
  await button(page, '给TA的打赏').click()
  // The given reward is awaited first. Checking at once that +20积分 is hidden could also succeed on
  // a list that has not loaded yet.
  await expect(page.getByText('-10积分')).toBeVisible()
  await expect(page.getByText('+20积分')).toBeHidden()
})

test(
  'an expert and a topic show everywhere whether they are followed',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/profile/myAskExpert')
    const row = page.locator('article', { hasText: '陆致远' })
    await row.getByRole('heading').click()
    // A locator is looked up anew at each use, so this one serves for whichever expert's page is
    // open, first 陆致远 and later Emma Clarke.
    const onPage = page.locator('.expert-panel header').getByRole('button')
    await expect(onPage).toHaveText('已关注')
    await page.goBack()
    await row.locator('.follow-button').click()
    await dialog(page).getByRole('button', { name: '确认' }).click()
    await expect(row.locator('.follow-button')).toHaveText('关注')
    await row.getByRole('heading').click()
    await expect(onPage).toHaveText('关注')

    await page.goto('#/ask')
    const followed = page.getByRole('tab', { name: '关注', exact: true })
    await followed.click()
    await expect(page.locator('.expert-strip')).toContainText('孙婉清')
    await page.getByRole('tab', { name: '话题广场' }).click()
    const topic = page.locator('.topic-row', { hasText: '项目管理' })
    await topic.getByRole('heading').click()
    await page.locator('.topic header').getByRole('button').click()
    await expect(page.locator('.topic header').getByRole('button')).toHaveText('已关注')
    await page.goBack()
    await expect(topic.locator('.follow-button')).toHaveText('已关注')

    // Both pages open before the answer.
    demo.state.control.disturbances = [{ path: 'ask-bar/attention', method: 'POST', delay: 1500 }]
    // The follow is tapped in the list and the topic opened within the 1.5 seconds of delay. The
    // topic's page must show 已关注 all the same, and the expert below goes through the same steps.
    const late = page.locator('.topic-row', { hasText: '领导力' })
    await late.locator('.follow-button').click()
    await late.getByRole('heading').click()
    await expect(page.locator('.topic header').getByRole('button')).toHaveText('已关注')
    await page.goBack()
    await page.getByRole('tab', { name: '专家荟萃' }).click()
    const expert = page.locator('.follow-row', { hasText: 'Emma Clarke' })
    await expert.locator('.follow-button').click()
    await expert.getByRole('heading').click()
    await expect(onPage).toHaveText('已关注')
    await page.goBack()
    await followed.click()
    await expect(page.locator('.expert-strip')).toContainText('Emma Clarke')

    await page.goto('#/home')
    const hot = page.locator('article.topic', { hasText: '客户服务' })
    await expect(hot.locator('.follow')).toHaveText('已关注')
    await hot.getByRole('heading').click()
    await page.locator('.topic header').getByRole('button').click()
    await expect(page.locator('.topic header').getByRole('button')).toHaveText('关注')
    // The home page was loaded while the topic was still followed. Coming back must show the
    // change made on the topic's page, not the earlier state.
    await page.goBack()
    await expect(hot.locator('.follow')).toHaveText('关注')
  },
)
