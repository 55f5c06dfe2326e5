/*
 * Drives a discussion in the browser and checks it from two sides: what the member sees, and what
 * the demo's back end holds in demo.state. Before each test the member signs in and the gallery's
 * Comments page shows its first eight rows, so the counts in the tests grow from there. Tests
 * change demo.state to prepare comments or to have requests fail, and hold back single requests
 * where the order of events matters. Most steps wait for what they expect; fixed pauses stand
 * where something must not happen.
 */
import type { Page } from '@playwright/test'
import { expect, holdBack, signIn, test } from './fixtures'
import { atRest, swipe } from './touch'

/** A discussion as the back end starts with it: 40 comments, the first two pinned. */

const rows = (page: Page) => page.locator('[id^="comment"]')
const box = (page: Page) => page.getByPlaceholder('说点什么')
/**
 * Takes the last match, as the same words can stand on the page more than once and an expectation
 * on two elements would fail.
 */
const said = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).last()).toBeVisible()

/**
 * Serves replies too, since the reply screen has a box with the same placeholder. fill replaces
 * whatever an earlier try left in the box.
 */
async function write(page: Page, text: string): Promise<void> {
  await box(page).fill(text)
  await page.getByRole('button', { name: '发送' }).click()
}

/**
 * The wheel turns whatever lies under the mouse, so the mouse goes over the list first. The call
 * does not wait for the scrolling to finish; callers wait for the row count instead.
 */
async function scrollToEnd(page: Page): Promise<void> {
  await page.locator('.view__content').hover()
  await page.mouse.wheel(0, 20_000)
}

test.beforeEach(async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/gallery/Comments')
  await expect(rows(page)).toHaveCount(8)
})

/**
 * Gives the page numbers in the order they were asked for. Other requests yield an empty array,
 * which flatMap drops. The numbers stay text as in the query, so the first page is '1'.
 */
const pagesAsked = (demo: {
  state: { requests: { path: string; query: Record<string, string> }[] }
}) =>
  demo.state.requests.flatMap(({ path, query }) =>
    path.endsWith('comment/front') ? query.page : [],
  )

// A page that got lost is asked for twice, and one that leaves a row out is shorter.
test(
  'scrolling brings every page once',
  { tag: ['@goodLine', '@usualForm', '@straightIn'] },
  async ({ page, demo }) => {
    // A page holds eight rows, so the second makes 16 and the fifth reaches the whole discussion
    // of 40.
    for (const known of [16, 24, 32, 40]) {
      await scrollToEnd(page)
      await expect(rows(page)).toHaveCount(known)
    }
    // One more scroll at the very end: the log must still stop at '5', with no sixth page and no
    // second request for the fifth.
    await scrollToEnd(page)
    expect(pagesAsked(demo)).toEqual(['1', '2', '3', '4', '5'])
  },
)

// A page that got lost is asked for twice, and one that leaves a row out is shorter.
test(
  'a page that fails is asked for again by hand',
  { tag: ['@goodLine', '@usualForm'] },
  async ({ page, demo }) => {
    // The failure is spent on one request. Scrolling uses it up, and the button's request gets its
    // page.
    demo.state.control.disturbances = [{ path: 'comment/front', status: 500, times: 1 }]
    await scrollToEnd(page)
    await page.getByRole('button', { name: '重新加载' }).click()
    await expect(rows(page)).toHaveCount(16)
  },
)

// A page that got lost is asked for twice, and one that leaves a row out, or is from before the comment, holds others.
test(
  'a new comment stands below the pinned ones, and is seen from wherever it was written',
  { tag: ['@goodLine', '@usualForm', '@atOnce'] },
  async ({ page, demo }) => {
    await scrollToEnd(page)
    await expect(rows(page)).toHaveCount(16)
    await write(page, '学以致用，收获很大')
    await said(page, '发送成功')
    // Index 2 is the first place after the two pinned comments.
    await expect(rows(page).nth(2)).toBeInViewport()
    await expect(rows(page).nth(2)).toContainText('学以致用，收获很大')
    await expect(rows(page).nth(2)).toContainText('林晓')
    await expect(box(page)).toHaveValue('')
    await expect(page.getByRole('button', { name: '发送' })).toHaveCount(0)
    // The back end has it at the same index, so the place on screen will hold when the list is
    // loaded again.
    expect(demo.state.comment.comments[2]).toMatchObject({ content: '学以致用，收获很大' })

    // The pages behind it have moved by one.
    await scrollToEnd(page)
    // Sixteen rows and the new one make 17. The next page begins with a row that is already known,
    // so it adds seven: 24, and not 25.
    await expect(rows(page)).toHaveCount(24)
  },
)

test('a word to the member takes no tap from what it covers', async ({ page }) => {
  await write(page, '学以致用，收获很大')
  const word = page.getByText('发送成功').last()
  await expect(word).toBeVisible()
  // An element that is not on show has no box, which is why the message must be visible first.
  const { x, y, width, height } = (await word.boundingBox())!
  // Late enough for a tap of its own: not the second half of a double tap.
  await page.waitForTimeout(500)
  // Taps a point on the screen, not the element: a tap on the locator would insist that the
  // message itself receives it, while here the row beneath must.
  await page.touchscreen.tap(x + width / 2, y + height / 2)
  await expect(page.locator('.replies')).toBeVisible()
})

test(
  'a comment and its reply arrive as they were typed',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    // Read as markup, the bare < could swallow what follows, and <b> would turn into bold type and
    // vanish from the text.
    const text = '如果a<b就选甲，否则选乙 & <b>不加粗</b>'
    // Nobody hears that it has arrived: it is found there, and not posted twice.
    demo.state.control.disturbances = [{ path: 'system/comment', lose: true, times: 1 }]
    await write(page, text)
    await said(page, '发送成功')
    // After a reload the list comes from the back end, so one match means that one comment was
    // stored.
    await page.reload()
    await expect(rows(page).getByText(text)).toHaveCount(1)

    await rows(page).getByText(text).click()
    // The list has a box of the same name.
    await expect(page.getByText('讨论详情')).toBeVisible()
    demo.state.control.lag = new Map()
    // An address in angle brackets looks like a tag, and would disappear if the reply were drawn
    // as markup.
    await page.getByPlaceholder('说点什么').fill('联系 <li.na@example.com> 报名')
    await page.keyboard.press('Enter')
    await said(page, '发送成功')
    await page.reload()
    await expect(page.locator('.replies').getByText('联系 <li.na@example.com> 报名')).toBeVisible()
  },
)

test('what may not be posted stays in the box', async ({ page, demo }) => {
  const posted = demo.state.comment.comments.length
  // The long text is one character over the limit of 3000, and two spaces count as no text at all.
  for (const [text, reason] of [
    ['  ', '请输入讨论的内容'],
    ['长'.repeat(3001), '讨论的内容不能超过3000个字符!'],
    ['好课👍', '暂不支持输入表情!'],
    ['代考和传销', '您好，您发表的内容被系统检测到包含敏感词传销,代考，请重新编辑!'],
  ] as const) {
    await write(page, text)
    await said(page, reason)
    await expect(box(page)).toHaveValue(text)
  }
  // Compared with the count from before the loop: none of the refused texts has reached the
  // discussion.
  expect(demo.state.comment.comments).toHaveLength(posted)

  // A third outcome beside posted and refused: the text is taken and the box emptied, but the list
  // does not show it while it waits for approval.
  await write(page, '加微信领取优惠券')
  await said(page, '发送成功，等待管理员审核!')
  await expect(box(page)).toHaveValue('')
  await expect(page.getByText('加微信领取优惠券')).toHaveCount(0)
})

test('a refusal finds the bar as it was left: beside its field stand the other buttons', async ({
  page,
}) => {
  await page.goto('#/study/course/detail/course-1')
  const heart = page.getByRole('button', { name: '收藏' })
  await expect(heart).toBeVisible()
  // The check of the text is held back so that the field can lose its focus before the refusal
  // arrives. Let go any earlier, the refusal would meet a bar that is still being written in.
  const letGo = await holdBack(page, /judge-str/, 'POST')
  await write(page, '代考')
  await box(page).blur()
  letGo()
  await said(page, '敏感词代考')
  await expect(heart).toBeVisible()
})

// The two failures are told apart. When the check fails nothing has been posted, so the client can
// say that sending failed. When the posting itself fails the outcome is unknown, so the client
// says that, and asks before it sends again.
for (const [path, told] of [
  ['sensitive/judge-str', '提交失败'],
  ['system/comment', '暂时无法确认是否已成功'],
] as const) {
  test(`a failed ${path} keeps the text for another try`, async ({ page }) => {
    // Ends one request and then steps aside, so the second try reaches the back end.
    await page.route(`**/${path}`, (route) => route.abort(), { times: 1 })
    await write(page, '网络不好也不怕')
    await said(page, told)
    await expect(box(page)).toHaveValue('网络不好也不怕')
    await box(page).press('Enter')
    // It may have arrived, and wait for a review.
    if (path === 'system/comment') await page.getByRole('button', { name: '再发一次' }).click()
    await said(page, '发送成功')
    await expect(rows(page).nth(2)).toContainText('网络不好也不怕')
  })
}

test(
  'replies: written, praised, reported and deleted',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    // This is the back end's own object, not a copy: replies sent below turn up in
    // comment.replies.
    const comment = demo.state.comment.comments[3]!
    const [first] = comment.replies
    await rows(page).nth(3).click()
    await expect(page.getByText('讨论详情')).toBeVisible()
    const replies = page.locator('.replies article')
    // The comment itself is drawn as the first article, so nth(1) is its first reply.
    await expect(replies).toHaveCount(1 + comment.replies.length)

    await replies.nth(1).getByRole('button', { name: '回复' }).click()
    await page.getByPlaceholder(`回复 ${first!.memberName}`).fill('谢谢，已经找到了')
    await page.keyboard.press('Enter')
    await said(page, '发送成功')
    const own = replies.last()
    await expect(own).toContainText(`林晓回复${first!.memberName}谢谢，已经找到了`)
    expect(comment.replies.at(-1)).toMatchObject({ toMemberId: first!.memberId })

    const praise = replies.nth(1).getByRole('button', { name: '好评' })
    const count = Number(await praise.innerText())
    // Both answers get lost on their way back. The count must still go up by one and down again,
    // and the back end must end without a praise.
    demo.state.control.disturbances = [
      { path: 'comment/praise', lose: true, times: 1 },
      { path: 'comment/cancel-praise/*', lose: true, times: 1 },
    ]
    await praise.click()
    await expect(praise).toHaveText(String(count + 1))
    await praise.click()
    await expect(praise).toHaveText(String(count))
    expect(first!.praises.size).toBe(0)

    // Used twice with the same input: the first report is accepted, the second told that it is
    // there already. The spaces round the reason are cut off before it is stored.
    const report = async () => {
      await replies.nth(1).getByRole('button', { name: '操作' }).click()
      await page.getByRole('button', { name: '举报' }).click()
      await page.getByText('垃圾信息').click()
      await page.getByPlaceholder('请说明你的举报理由').fill('  重复刷屏  ')
      await page.getByRole('button', { name: '提交' }).click()
    }
    await report()
    await said(page, '举报成功,等待管理员处理!')
    expect(demo.state.comment.reports).toMatchObject([{ type: '3', accuseNote: '重复刷屏' }])
    await report()
    await said(page, '您已经举报过了，请耐心等待审核!')
    // The menu that led here may still be on its way out, with a button of the same name.
    const dialog = page.getByRole('dialog', { name: '举报' })
    await dialog.getByRole('button', { name: '取消' }).click()

    demo.state.control.lag = new Map()
    // A reply of one's own offers deletion in its menu, and no report.
    await own.getByRole('button', { name: '操作' }).click()
    await expect(page.getByRole('button', { name: '举报' })).toHaveCount(0)
    await page.getByRole('button', { name: '删除' }).click()
    await page.getByRole('button', { name: '确认' }).click()
    await said(page, '删除成功')
    await expect(page.getByText('谢谢，已经找到了')).toHaveCount(0)
    // Gone from the screen is not enough: after the reload the back end must not bring the reply
    // again.
    await page.reload()
    await expect(page.locator('.replies article').first()).toBeVisible()
    await expect(page.getByText('谢谢，已经找到了')).toHaveCount(0)
    await page.goBack()
    demo.state.control.lag = undefined
    await page.reload()
    const listed = rows(page).nth(3).getByRole('button', { name: '回复' })
    // One reply was written and one deleted, so the number on the row must agree with what the
    // back end still holds.
    await expect(listed).toHaveText(String(comment.replies.length))
  },
)

// Others write behind the member's back.
test(
  'a reply to a long list is seen at its end, and no text buries the others',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    const { replies } = demo.state.comment.comments[3]!
    const [first] = replies
    const tall = '<p>高</p>'.repeat(400)
    // Multiples of nine, from 0 to 99, get the tall text: 12 of the 100. The others repeat their
    // words as often as their number says, so heights differ widely and the end can't be reckoned
    // from one common height.
    for (let at = 0; at < 100; at++)
      replies.push({ ...first!, id: 10_000 + at, content: at % 9 ? `第${at}条`.repeat(at) : tall })
    await page.reload()
    await rows(page).nth(3).click()
    const drawn = page.locator('.replies article')
    await expect(drawn.first()).toBeVisible()
    // More than a hundred articles belong here, but just a part of them may be in the document.
    // count() does not wait, so the first must be visible before.
    expect(await drawn.count()).toBeLessThan(40)
    await write(page, '最后说一句')
    await expect(drawn.last()).toContainText('最后说一句')
    // A ratio of 1 asks for the whole button. It stands in the new reply, so the list must have
    // gone down to its very end.
    await expect(drawn.last().getByRole('button', { name: '好评' })).toBeInViewport({ ratio: 1 })

    const more = drawn.getByRole('button', { name: '展开' }).last()
    await more.click()
    // One text was unfolded, so one button offers to fold it; the other long texts stay short.
    await expect(drawn.getByRole('button', { name: '收起' })).toHaveCount(1)
  },
)

// A page that leaves a row out is shorter.
test(
  'a deleted comment takes its page with it, and no other from the list',
  { tag: ['@usualForm', '@atOnce'] },
  async ({ page, demo }) => {
    const [mine, next] = demo.state.comment.comments
    demo.state.control.disturbances = [
      { path: 'comment/*', method: 'DELETE', lose: true, times: 1 },
    ]
    await rows(page).first().click()
    await page.getByRole('button', { name: '操作' }).first().click()
    await page.getByRole('button', { name: '删除' }).click()
    await page.getByRole('button', { name: '确认' }).click()
    // Eight rows less the deleted one. The row that was second now leads.
    await expect(rows(page)).toHaveCount(7)
    await expect(rows(page).first()).toHaveId(`comment${next!.id}`)
    expect(demo.state.comment.comments).not.toContain(mine)

    // The rows behind have moved up by one, so the first scroll brings the one that slipped into
    // the first page: 7 and 1 make 8. Whole pages follow up to 32, and the last seven make 39.
    for (const known of [8, 16, 24, 32, 39]) {
      await scrollToEnd(page)
      await expect(rows(page)).toHaveCount(known)
    }
  },
)

test('an address finds its comment on a later page, or says that it is gone', async ({
  page,
  demo,
}) => {
  // The 21st comment is on the third page of eight, so the list's first page can't supply it.
  const far = demo.state.comment.comments[20]!
  await page.goto(`#/reply/${far.id}/-/course-1/1`)
  // A new hash alone leaves the client running. The reload starts it at this address, with nothing
  // known from the list.
  await page.reload()
  await expect(page.locator('.replies article')).toHaveCount(1 + far.replies.length)
  await page.goto('#/reply/1/-/course-1/1')
  await page.reload()
  await expect(page.getByText('该资源已不存在')).toBeVisible()
})

// Others write behind the member's back.
test(
  'a link in a comment opens within the client, not in its place',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    demo.state.comment.comments[2]!.content = `见<a href="${demo.url}/files/none">原文</a>`
    await page.reload()
    await page.getByRole('link', { name: '原文' }).click()
    await expect(page.locator('.web-frame iframe')).toHaveAttribute('src', /files\/none$/)
    await page.getByRole('button', { name: '返回' }).click()
    await expect(rows(page)).toHaveCount(8)
  },
)

test('a late page of the last object stays out of the next', async ({ page, demo }) => {
  demo.state.control.disturbances = [{ path: 'comment/front', delay: 1500, times: 1 }]
  const late = page.waitForRequest(/comment\/front/)
  await scrollToEnd(page)
  // The page must be on its way before the tab changes, or there would be nothing late to keep
  // out.
  await late
  await page.getByRole('tab', { name: '0', exact: true }).click()
  await expect(page.getByText('还没有评论，来说第一句吧')).toBeVisible()
  await (await late).response()
  // An empty list passes the next check at once, so the late rows get time to show up wrongly.
  await page.waitForTimeout(300)
  await expect(rows(page)).toHaveCount(0)
  await write(page, '我来说第一句')
  await expect(rows(page)).toHaveCount(1)
  await rows(page).first().click()
  await expect(page.getByText('讨论详情')).toBeVisible()
})

test('another address shows another comment, and what is written goes there', async ({
  page,
  demo,
}) => {
  // Skips the two pinned comments.
  const [, , one, other] = demo.state.comment.comments
  const open = (comment: typeof one) =>
    page.evaluate((hash) => (window.location.hash = hash), `#/reply/${comment!.id}/-/course-1/1`)
  await open(one)
  await expect(page.locator('.replies article')).toHaveCount(1 + one!.replies.length)
  // Goes straight from one reply address to the other, without a reload, so the same screen has to
  // take up the new comment.
  await open(other)
  await expect(page.locator('.replies article')).toHaveCount(1 + other!.replies.length)
  await page.getByRole('textbox').fill('写给这一条')
  await page.keyboard.press('Enter')
  await said(page, '发送成功')
  expect(other!.replies.at(-1)).toMatchObject({ content: '写给这一条' })
})

test("a host's own comments tell the host of every tap", async ({ page }) => {
  await page.getByRole('tab', { name: 'own' }).click()
  // The page writes the event and its arguments into an output element, where the test can read
  // what the host was told.
  const [row, heard] = [rows(page), page.locator('output')]
  await row.click()
  await expect(heard).toHaveText('toReply own-1 1')
  await row.getByRole('button', { name: /好评/ }).click()
  await expect(heard).toHaveText('canPraise own-1 1 0')
  await row.getByRole('button', { name: '操作' }).click()
  await expect(page.getByRole('button', { name: '举报' })).toBeVisible()
})

test('what was begun is still there after a restart, until it is sent', async ({ page }) => {
  await box(page).fill('写到一半')
  await page.reload()
  await expect(box(page)).toHaveValue('写到一半')
  await write(page, '写完了')
  await said(page, '发送成功')
  await rows(page).first().click()
  // Until then the box of the list takes the text.
  await expect(page.locator('.replies')).toBeVisible()
  await page.getByRole('textbox').fill('回复到一半')
  await page.reload()
  await expect(page.getByRole('textbox')).toHaveValue('回复到一半')
  await page.goBack()
  await expect(rows(page)).not.toHaveCount(0)
  // The list's text was sent and must not return, nor may the unfinished reply turn up in the
  // list's box.
  await expect(box(page)).toHaveValue('')
})

for (const [kind, path] of [
  ['comment', 'system/comment'],
  ['reply', 'comment/reply'],
] as const) {
  test(`a ${kind} that arrives behind a left screen is no draft any more`, async ({ page }) => {
    if (kind === 'reply') await rows(page).nth(3).click()
    const input = page.getByRole('textbox')
    await expect(page.locator(kind === 'reply' ? '.replies' : '.list')).toBeVisible()
    let answer = () => {}
    const late = new Promise<void>((resolve) => (answer = resolve))
    await page.route(`**/${path}`, async (route) => {
      // The back end receives the text at once; the answer alone waits until answer() is called.
      const response = await route.fetch()
      await late
      await route.fulfill({ response })
    })
    const isSent = page.waitForRequest(`**/${path}`)
    await input.fill('学以致用')
    await input.press('Enter')
    await isSent
    const { hash } = new URL(page.url())
    await page.evaluate(() => (window.location.hash = '#/home'))
    // The first screen has to be gone before the way back, so that a new one meets the draft and
    // then the late answer.
    await expect(page.locator('.write-bar')).toHaveCount(0)
    await page.evaluate((own) => (window.location.hash = own), hash)
    await expect(input).toHaveValue('学以致用')
    answer()
    await said(page, '发送成功')
    await expect(input).toHaveValue('')
    await expect(page.locator('article').filter({ hasText: '学以致用' })).toHaveCount(1)
  })
}

for (const [where, discussed] of [
  ['match/worksDetail/works-2', 'works-2-entry-2'],
  ['class/discuss/class-2', 'class-2'],
] as const)
  // It counts what is asked.
  test(
    `a comment of ${where} opens at once, and a step back finds the place`,
    { tag: '@plainWorld' },
    async ({ page, demo }) => {
      const { comments } = demo.state.comment
      const known = comments.find(({ businessId }) => businessId === discussed)!
      // Copies of a known comment, each a little older than the one before, so they follow it in
      // order of time and the 24th lies well down the list.
      const more = Array.from({ length: 30 }, (_, place) => ({
        ...known,
        id: 90_000 + place,
        content: `第 ${place + 1} 条`,
        topStatus: 0,
        createTime: known.createTime - place - 1,
      }))
      comments.push(...more)
      await page.goto(`#/${where}`)
      const comment = page.getByText('第 24 条', { exact: true })
      // Swipes until the 24th is in the document and visible; a try that does not find it within
      // half a second is followed by another swipe.
      await expect(async () => {
        await swipe(page, { x: 180, y: 700 }, { x: 0, y: -500 })
        await expect(comment).toBeVisible({ timeout: 500 })
      }).toPass()
      const height = async () => (await comment.boundingBox())?.y ?? NaN
      await atRest(height)
      // Under the header the tap itself would scroll it down.
      await comment.evaluate((one) => {
        // Brings the comment to 300 pixels below the top of the window: at 60, the list scrolls
        // back by 240.
        one.closest('.list-scroll__area')!.scrollTop += one.getBoundingClientRect().top - 300
      })
      const place = await atRest(height)
      let asked = 0
      // Counts from just before the tap. true becomes 1, so asked is the number of comment
      // requests.
      page.on('request', (request) => (asked += Number(/system\/comment/.test(request.url()))))
      await comment.tap()
      await expect(page.getByText('讨论详情')).toBeVisible()
      await expect(comment).toBeVisible()
      expect(asked).toBe(0)
      await page.goBack()
      await expect(comment).toBeInViewport()
      // A precision of -1 allows a difference of less than 5 pixels.
      expect(await atRest(height)).toBeCloseTo(place, -1)
    },
  )
