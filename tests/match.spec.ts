/*
 * Plays through competitions in the browser: registering, discussing and praising works, and
 * marking them as a juror. Tests act on one or two pages and compare them with the demo back end's
 * state, where marks are kept in hundredths, so 88 is stored as 8800. Three situations recur: an
 * answer is lost once through `disturbances`, a page is closed and its address opened in a new one
 * of the same context, or a second phone joins in. Both phones share the one state, so what the
 * first stores the second can meet, and the order of the sends decides what is expected.
 */
import type { Page } from '@playwright/test'
import type { Demo } from '../demo/server'
import { expect, otherPhone, signIn, test } from './fixtures'
import { push } from './screens'
import { button, tapUntil } from './touch'

/** Competitions: taking part, works, their discussion, and judging. */

/** Only the first answer of the sheet and its text differ. */
async function fillSheet(on: Page, juror: string, aim: string, advice: string): Promise<void> {
  await on.goto(`#/profile/scoretab/jury-${juror}-4/score-sheet-1`)
  await on.getByText(aim).click()
  await on.getByRole('radio', { name: /良好/ }).click()
  // Opens the remaining rows one after the other. Rows opened before may show a 良好 of their own,
  // hence `last()`. The sheet is left complete but not handed in; that is up to the callers.
  for (const row of ['结构完整', '时间分配合理']) {
    await button(on, new RegExp(row)).click()
    await on.getByRole('radio', { name: /良好/ }).last().click()
  }
  await on.getByText('自然流畅').click()
  await on.getByRole('textbox').fill(advice)
}

/**
 * Reads the score anew at each call, so it can be polled. It is null before the first mark and in
 * hundredths afterwards: 6800 is a mark of 68. An id that isn't there makes this throw rather than
 * return nothing.
 */
const markOf = (demo: Demo, juror: string, place: number) =>
  demo.state.match.jury.find(({ id }) => id === `jury-${juror}-${place}`)!.score

// A list that leaves a row out may lack the competition.
test(
  'a registration counts once, and the page shows what the back end holds',
  { tag: ['@usualForm', '@atOnce'] },
  async ({ page, demo }) => {
    await signIn(page, demo)
    const own = () =>
      demo.state.match.registrations.filter((one) => one.competitionId === 'match-2')
    await page.goto('#/match/index')
    const listed = page.locator('li', { hasText: '优秀项目案例评选' })
    // The lookahead takes just the digits right before 人参加 and passes over other numbers in the
    // row: from `12 人参加` comes 12, and after the registration 13 is expected.
    const [joined] = /\d+(?= 人参加)/.exec(await listed.innerText())!
    await listed.click()
    demo.state.control.disturbances = [{ path: 'competition-regist', delay: 1500, times: 1 }]
    // Two taps in one place: the button stands still by then.
    await button(page, '我要报名').click({ trial: true })
    await button(page, '我要报名').dblclick({ force: true })
    await expect(button(page, '取消报名')).toBeVisible()
    // The second click came while the first was still unanswered for 1.5 s. An array in
    // `toMatchObject` has to agree in length, too, so two registrations would fail here.
    expect(own()).toMatchObject([{ reviewStatus: 0 }])
    await page.goBack()
    await expect(listed).toContainText(`${Number(joined) + 1} 人参加`)
    await listed.click()

    demo.state.control.disturbances = [{ path: 'competition-regist/cancel', lose: true, times: 1 }]
    await button(page, '取消报名').click()
    await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
    // The cancellation was carried out and just its answer got lost, so the page has to show the
    // new state and no failure. The reload reads that state from the back end and must agree.
    await expect(button(page, '重新报名')).toBeVisible()
    await expect(page.getByText('取消报名失败')).toHaveCount(0)
    await page.reload()
    await expect(button(page, '重新报名')).toBeVisible()

    // Nothing is sent on where a member may not enter.
    await page.goto('#/match/index')
    await page.getByText('财务数智化沙盘挑战').click()
    await expect(page.getByRole('dialog')).toContainText('您没有权限查看该赛事')
  },
)

test(
  'two members discuss an entry; the competition keeps its own discussion',
  { tag: '@atOnce' },
  async ({ page, demo, browser }) => {
    await signIn(page, demo)
    await page.goto('#/match/detail/match-1')
    const comments = page.locator('[id^="comment"]')
    const before = await comments.first().innerText()
    await page.getByText('新员工安全闯关地图').click()
    await expect(page.getByText('还没有评论，来说第一句吧')).toBeVisible()

    const other = await otherPhone(browser, demo, 'emma')
    await other.goto(page.url())
    await button(other, '参与讨论').click()
    await other.getByRole('textbox').fill('地图可以加上消防栓的位置')
    await button(other, '发布').click()
    await expect(other.getByText('地图可以加上消防栓的位置')).toBeVisible()

    await page.reload()
    await page.getByText('地图可以加上消防栓的位置').click()
    await page.getByPlaceholder('说点什么').fill('好主意，下一版加上')
    demo.state.control.disturbances = [{ path: 'comment/reply', lose: true, times: 1 }]
    await button(page, '发送').click()
    await expect(page.getByText('好主意，下一版加上')).toBeVisible()
    await expect(page.getByPlaceholder('说点什么')).toHaveValue('')
    await page.goBack()
    demo.state.control.disturbances = [{ path: 'comment/praise', lose: true, times: 1 }]
    await button(page, '好评 0').click()
    await expect(button(page, '好评 1')).toBeVisible()

    await other.reload()
    const deletion = { path: 'system/comment/*', method: 'DELETE' }
    demo.state.control.disturbances = [{ ...deletion, lose: true, times: 1 }]
    await button(other, '更多操作').or(other.locator('[id^="report"]')).first().click()
    await button(other, '删除').click()
    // The menu that led here may still be on its way out.
    await other.locator('.van-dialog').getByRole('button').last().click()
    await expect(other.getByText('还没有评论，来说第一句吧')).toBeVisible()
    // This page hasn't been reloaded and still shows the comment that the other phone deleted. A
    // tap on it has to end in a message that it doesn't exist.
    await button(page, '好评 1').click()
    await expect(page.locator('.van-toast')).toContainText('不存在')

    await page.goBack()
    // `before` was read with `innerText`. Without `useInnerText` the comparison would use
    // `textContent`, which also holds hidden text and may differ in its line breaks.
    await expect(comments.first()).toHaveText(before, { useInnerText: true })
  },
)

test('a search finds what it says, among the own works and assignments only', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  const titles = page.locator('h3')
  const search = async (text: string) => {
    await page.getByRole('searchbox').fill(text)
    await page.getByRole('searchbox').press('Enter')
  }
  await page.goto('#/profile/myworks')
  await titles.first().waitFor()
  await expect(titles).toHaveCount(5)
  // `#`, `%` and `&` have a meaning of their own in an address. Put into a query unencoded,
  // `50%&a` would end at the `&` and `#1` would be cut off as a fragment.
  await search('#1')
  await expect(titles).toHaveText(['#1 产线交接班三分钟看板'])
  await search('50%&a')
  await expect(titles).toHaveText(['良率提升50%&a类缺陷归零'])

  await page.goto('#/profile/myjudges')
  await expect(titles).toHaveCount(6)
  await search('#1')
  await expect(titles).toHaveText(['#1 仓库通道划线的学问'])
})

test('a funnel tells that own records are filtered, which lasts until they are opened anew', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  const listed = page.locator('h3, strong')
  const funnel = button(page, '筛选').locator('svg')
  await page.goto('#/profile/mymatch')
  await button(page, '我的作品').tap()
  await expect(listed).toHaveCount(5)
  const search = page.getByRole('searchbox')
  await search.fill('#1')
  // A name that is typed counts without Enter, too.
  await button(page, '筛选').tap()
  await button(page, '参赛中').tap()
  await expect(listed).toHaveText(['#1 产线交接班三分钟看板'])
  await listed.tap()
  await expect(button(page, '参与讨论')).toBeVisible()
  await page.goBack()
  await expect(search).toHaveValue('#1')
  await expect(listed).toHaveCount(1)

  // Relies on the list lying one step above the page of own competitions. `push` then makes a new
  // entry, unlike the step back above, after which the search had to be kept.
  const openAnew = async (path: string) => {
    await page.goBack()
    await expect(button(page, '我的作品')).toBeVisible()
    await push(page, path)
  }
  for (const [path, state] of [
    ['/profile/myworks', '未通过'],
    ['/profile/myjudges', '已评审'],
    ['/profile/matchlist', '已结束'],
    ['/lottery-record', '已兑换'],
  ] as const) {
    await openAnew(path)
    // Waits until the list is there and long enough for a filter to leave something out. The texts
    // read next are the measure for the list without a filter.
    await expect.poll(() => listed.count()).toBeGreaterThan(1)
    const all = await listed.allInnerTexts()
    await expect(funnel).toHaveCSS('fill', 'none')
    await button(page, '筛选').tap()
    await expect(page.getByRole('button', { name: '全部', pressed: true })).toBeVisible()
    await button(page, state).tap()
    await expect(listed).not.toHaveText(all)
    await expect(funnel).not.toHaveCSS('fill', 'none')
    await openAnew(path)
    await expect(listed).toHaveText(all)
    await expect(funnel).toHaveCSS('fill', 'none')
    // `/my` occurs in the paths of own works and assignments, which have a search field; the other
    // two lists have none.
    await expect(search).toHaveCount(path.includes('/my') ? 1 : 0)
  }
})

// The flow itself changes what the back end has.
test(
  'a number within its range marks an entry, through a lost answer and a killed app',
  { tag: '@atOnce' },
  async ({ page, demo, context }) => {
    await signIn(page, demo)
    await page.goto('#/profile/myjudges')
    await page.getByText('给叉车装上').click()
    await button(page, '开始评分').click()
    const field = page.getByRole('textbox')
    // Typed key by key, as `fill` would set the text in one go. Dropping merely the point would
    // leave 85, a mark within the range but a wrong one; the field has to stay at 8.
    await field.pressSequentially('8.5')
    await expect(field).toHaveValue('8')
    await field.fill('500')
    await button(page, '确定').click()
    await expect(page.getByText('请输入0-100的数字')).toBeVisible()
    await field.fill('88')
    const mark = () => demo.state.match.jury.find(({ id }) => id === 'jury-member-1-1')!.score
    expect(mark()).toBeNull()

    const address = page.url()
    demo.state.control.disturbances = [{ path: 'works-jury/mark-score', lose: true, times: 1 }]
    await button(page, '确定').click()
    // The mark is stored, but the page hasn't been told when it is closed. The new page shares the
    // context and its storage, and must still offer the 88.
    await expect.poll(mark).toBe(8800)
    await page.close()
    const next = await context.newPage()
    await signIn(next, demo)
    await next.goto(address)
    await expect(next.getByRole('textbox')).toHaveValue('88')
    await next.getByRole('textbox').fill('90')
    // What the killed page had begun may still be under way: then the member is asked to wait.
    await expect(async () => {
      await button(next, '确定').click({ timeout: 1000 })
      await expect.poll(mark, { timeout: 3000 }).toBe(9000)
    }).toPass({ timeout: 60_000 })
    await expect(next.getByText('评分成功')).toBeVisible()

    // Success leads away from the form. An address opened before that could be left again by this
    // late change of page.
    await expect(next.getByRole('textbox')).toBeHidden()
    demo.state.match.jury.find(({ id }) => id === 'jury-member-1-6')!.score = 850
    await next.goto('#/profile/scoreNum/jury-member-1-6/2/0?works=works-29')
    await expect(next.getByRole('textbox')).toHaveValue('8.5')
    // A Backspace at the end of 8.5 takes the 5 and would leave `8.`; the field has to make a
    // plain 8 of it, stored as 800.
    await next.getByRole('textbox').press('End')
    await next.keyboard.press('Backspace')
    await expect(next.getByRole('textbox')).toHaveValue('8')
    await button(next, '确定').click()
    await expect.poll(() => markOf(demo, 'member-1', 6)).toBe(800)
  },
)

test(
  'a score sheet is kept while it is filled, counts once, and can be changed',
  { tag: '@atOnce' },
  async ({ page, demo, context }) => {
    await signIn(page, demo)
    await page.goto('#/profile/myjudges')
    await page.getByText('说课：一次成功的异议处理').click()
    await button(page, '开始评分').click()
    await page.getByText('目标明确').click()
    await page.getByRole('radio', { name: /良好/ }).click()
    const address = page.url()
    // Closed without handing in: the single answer given so far must have been kept by then, as
    // the next page in this context has to show it.
    await page.close()

    const next = await context.newPage()
    await signIn(next, demo)
    await next.goto(address)
    await expect(next.getByRole('radio', { name: /目标明确/ })).toBeChecked()
    await button(next, '提交').click()
    await expect(next.getByText('您还有未完成的题目,不允许提交')).toBeVisible()
    // It has opened the row that is missing.
    await next.getByRole('radio', { name: /优秀/ }).last().click()
    await button(next, /时间分配合理/).click()
    await next.getByRole('radio', { name: /一般/ }).last().click()
    await next.getByText('自然流畅').click()
    await next.getByRole('textbox').fill('可以多留一点提问时间')

    const mark = () => demo.state.match.jury.find(({ id }) => id === 'jury-member-1-4')!
    demo.state.control.disturbances = [{ path: 'front/submit', lose: true, times: 1 }]
    await button(next, '提交').click()
    await expect(next.getByText('评分成功')).toBeVisible()
    expect(mark().score).toBe(7900)

    await next.goto('#/profile/myjudges')
    await next.getByText('说课：一次成功的异议处理').click()
    await button(next, '修改评分').click()
    await expect(next.getByRole('radio', { name: /自然流畅/ })).toBeChecked()
    await expect(next.getByRole('textbox')).toHaveValue('可以多留一点提问时间')
  },
)

test(
  'the audience scores and praises an entry once, never their own',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/match/worksDetail/works-5')
    await button(page, /^赞/).last().click()
    await expect(button(page, /^赞/).last()).toHaveAttribute('aria-pressed', 'true')
    await button(page, '评分').click()
    demo.state.control.disturbances = [{ path: 'works/member-mark-score', lose: true, times: 1 }]
    await page.getByRole('dialog').getByRole('radio').nth(3).click()
    const submit = page.getByRole('dialog').locator('[type="submit"]')
    await submit.click()
    // Waits until the page has given up on the lost answer. The second tap repeats the same mark
    // and ends in 已评. Marks are kept by member, so this one has a single mark of 7000.
    await expect(submit).toBeEnabled()
    await submit.tap()
    await expect(page.getByText('已评')).toBeVisible()
    const entry = demo.state.match.works[4]!.entries.at(-1)!
    expect(entry.marks.get('member-1')).toBe(7000)

    await page.goto('#/match/worksDetail/works-1')
    await button(page, '评分').click()
    await expect(page.getByText('抱歉，您不能对自己的作品进行评分')).toBeVisible()
  },
)

// The card asks once for its new count.
test(
  'a praise counts on the card that has led to its work',
  { tag: ['@goodLine', '@atOnce'] },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/match/awardWorks/match-3')
    const praises = page.locator('.works-cards .icon-count').nth(1)
    const before = Number(await praises.textContent())
    await praises.click()
    await button(page, /^赞/).last().click()
    await expect(button(page, /^赞/).last()).toHaveAttribute('aria-pressed', 'true')
    // The competition is over.
    await expect(button(page, '评分')).toHaveCount(0)
    await page.goBack()
    // A mere step back must bring the new number, say 5 where 4 was read, without a reload of the
    // list.
    await expect(praises).toHaveText(String(before + 1))
  },
)

test('the video of an entry fills the screen, also where the browser has no full screen', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.addInitScript(() => Reflect.deleteProperty(Element.prototype, 'requestFullscreen'))
  await page.goto('#/match/worksDetail/works-2')
  const player = page.locator('.c-video')
  const small = await player.boundingBox()
  await button(page, '全屏').tap()
  // Polled because `boundingBox` reads once and the player may still be growing. Further down,
  // turning the screen on its side is enough to fill it, with no button tapped.
  await expect.poll(() => player.boundingBox()).toEqual({ x: 0, y: 0, width: 375, height: 812 })
  await button(page, '退出全屏').tap()
  await expect.poll(() => player.boundingBox()).toEqual(small)
  await page.setViewportSize({ width: 812, height: 375 })
  await expect.poll(() => player.boundingBox()).toEqual({ x: 0, y: 0, width: 812, height: 375 })
})

test(
  'a comment whose answer gets lost is posted once, also after a new start',
  { tag: '@atOnce' },
  async ({ page, demo, context }) => {
    await signIn(page, demo)
    const posted = () =>
      demo.state.comment.comments.filter(
        (one) => one.businessId === 'match-2' && one.content.includes('盼着看到决赛'),
      )
    await page.goto('#/match/reply/match-2')
    await page.getByRole('textbox').fill('盼着看到决赛')
    demo.state.control.disturbances = [
      { path: 'system/comment', method: 'POST', lose: true, times: 1 },
    ]
    // The line stays away: nobody can look whether it has arrived.
    let looks = 0
    // `looks++` gives 0 at first, so one request gets through and later ones are aborted. The
    // route belongs to this page and ends with it: the page opened next can look whether the
    // comment has arrived.
    await page.route('**/comment/front*', (route) => (looks++ ? route.abort() : route.continue()))
    await button(page, '发布').click()
    await expect(page.locator('.van-toast')).toBeVisible()
    await expect.poll(() => posted().length).toBe(1)
    const address = page.url()
    await page.close()

    const next = await context.newPage()
    await signIn(next, demo)
    await next.goto(address)
    await expect(next.getByRole('textbox')).toContainText('盼着看到决赛')
    await button(next, '发布').click()
    await expect(next.getByText('发送成功')).toBeVisible()
    expect(posted()).toHaveLength(1)

    // The same words once more are a comment of their own.
    await expect(next).not.toHaveURL(address)
    // The words are filled in afresh, and now the back end has to count two: what keeps a lost
    // comment from being doubled must not swallow an intended repetition.
    await next.goto(address)
    await next.getByRole('textbox').fill('盼着看到决赛')
    await button(next, '发布').click()
    await expect.poll(() => posted().length).toBe(2)
  },
)

test('a comment that may wait for its review is not sent again unasked', async ({ page, demo }) => {
  await signIn(page, demo)
  const { reviews } = demo.state.comment
  const text = '报名优惠券在哪里领'
  const lost = (path: string) =>
    (demo.state.control.disturbances = [{ path, method: 'POST', lose: true, times: 1 }])

  await page.goto('#/match/reply/match-2')
  await page.getByRole('textbox').fill(text)
  lost('system/comment')
  await button(page, '发布').click()
  await expect(page.locator('.van-toast')).toBeVisible()
  // The page can't tell whether the first attempt arrived, so this tap brings a question instead
  // of a second sending. Declining keeps both the text and the count of one.
  await button(page, '发布').click()
  await button(page, '先不发').click()
  await expect(page.getByRole('textbox')).toContainText(text)
  expect(reviews).toHaveLength(1)
  await button(page, '发布').click()
  await button(page, '再发一次').click()
  await expect(page.getByText('等待管理员审核')).toBeVisible()
  // It carries the number of the first: a second one never comes into being.
  expect(reviews).toHaveLength(1)
  await expect(page.getByRole('textbox')).toHaveCount(0)

  await page.goto('#/match/detail/match-1')
  await page.locator('[id^="comment"]').first().click()
  const field = page.getByPlaceholder('说点什么')
  await field.fill(text)
  lost('comment/reply')
  await button(page, '发送').click()
  await expect.poll(() => reviews.length).toBe(2)
  await expect(button(page, '发送')).toBeEnabled()
  await button(page, '发送').tap()
  await button(page, '先不发').click()
  await expect(field).toHaveValue(text)
  expect(reviews).toHaveLength(2)
})

test('what a juror gives on another phone is not replaced unasked', async ({
  page,
  demo,
  browser,
}) => {
  const other = await otherPhone(browser, demo)
  await signIn(page, demo)
  const mark = () => markOf(demo, 'member-1', 1)
  // On a bad line the first tap may send nothing.
  const sendUntil = (on: Page, given: number) =>
    expect(async () => {
      // Looks before each click: if an earlier attempt arrived late, the next round must not send
      // once more. A click that can't be made within a second fails the round, and `toPass` begins
      // another.
      if (mark() !== given) await button(on, '确定').click({ timeout: 1000 })
      await expect.poll(mark, { timeout: 3000 }).toBe(given)
    }).toPass()
  // Both phones open the form and type before either sends, so the first doesn't know of the 60
  // that the second stores in the meantime.
  for (const [on, score] of [
    [page, '70'],
    [other, '60'],
  ] as const) {
    await on.goto('#/profile/scoreNum/jury-member-1-1/1/1?works=works-2')
    await on.getByRole('textbox').fill(score)
  }
  await sendUntil(other, 6000)
  await tapUntil(button(page, '确定'), page.getByRole('alert'))
  await expect(page.getByRole('alert')).toContainText('60分')
  expect(mark()).toBe(6000)
  // Until here the 70 was held back and the 60 stayed in place. With this button the member has
  // decided, and the next sending may replace 6000 by 7000.
  await button(page, '保留本机内容').click()
  await sendUntil(page, 7000)
})

test(
  'a sheet that was handed in on another phone can be taken over',
  { tag: '@atOnce' },
  async ({ page, demo, browser }) => {
    const other = await otherPhone(browser, demo)
    await signIn(page, demo)
    // The sheets are filled at the same time and differ in the aim alone: 目标笼统 brings 68, where
    // 目标明确 would bring 80.
    await Promise.all([
      fillSheet(page, 'member-1', '目标明确', '多提问'),
      fillSheet(other, 'member-1', '目标笼统', '多提问'),
    ])
    await button(other, '提交').click()
    await expect.poll(() => markOf(demo, 'member-1', 4)).toBe(6800)
    // The reload lets the first phone meet what was handed in. Its own draft isn't dropped
    // silently: an alert names the differing answer and offers to take it over.
    await page.reload()
    await expect(page.getByRole('alert')).toContainText('目标笼统')
    await button(page, '使用已提交的内容').click()
    await expect(page.getByRole('radio', { name: /目标笼统/ })).toBeChecked()
  },
)

// Each taps once, whatever gets lost before the sending.
test(
  'two jurors mark the same works at once, each for themselves',
  { tag: ['@goodLine', '@atOnce'] },
  async ({ page, demo, browser }) => {
    const other = await otherPhone(browser, demo, 'emma')
    await signIn(page, demo)
    const jurors = [
      { on: page, id: 'member-1', of100: '70', of10: '7', aim: '目标明确', advice: '多提问' },
      { on: other, id: 'member-4', of100: '55', of10: '10', aim: '目标笼统', advice: 'Ask more' },
    ]
    const all = (act: (juror: (typeof jurors)[number]) => Promise<unknown>) =>
      Promise.all(jurors.map(act))
    // Keeps the order of `jurors`, so marks that had changed places between the two would be
    // noticed.
    const marks = (place: number) => jurors.map(({ id }) => markOf(demo, id, place))

    for (const [scale, place, works, stored] of [
      ['of100', 1, 2, [7000, 5500]],
      ['of10', 6, 29, [700, 1000]],
    ] as const) {
      const type = scale === 'of100' ? 1 : 2
      // `[scale]: score` picks the field that the loop names: with `of10` the first juror enters
      // 7, stored as 700, and the second 10, stored as 1000.
      await all(async ({ on, id, [scale]: score }) => {
        await on.goto(`#/profile/scoreNum/jury-${id}-${place}/${type}/1?works=works-${works}`)
        await on.getByRole('textbox').fill(score)
      })
      await all(({ on }) => button(on, '确定').click())
      await expect.poll(() => marks(place)).toEqual(stored)
      // Whoever types an address in the very moment of the answer would be led away from it.
      await all(({ on }) => expect(button(on, '确定')).toBeHidden())
    }

    await all(({ on, id, aim, advice }) => fillSheet(on, id, aim, advice))
    await all(({ on }) => button(on, '提交').click())
    // 80 against 68: the 12 between them come from the aim, as the other choices on both sheets
    // are the same.
    await expect.poll(() => marks(4)).toEqual([8000, 6800])
    await all(({ on }) => expect(button(on, '提交')).toBeHidden())
    await all(async ({ on, id, advice }) => {
      await on.goto(`#/profile/scoretab/jury-${id}-4/score-sheet-1`)
      // Their texts differ on purpose of the check: had one sheet replaced the other, a juror
      // would read foreign words here.
      await expect(on.getByRole('textbox')).toHaveValue(advice)
    })
  },
)
