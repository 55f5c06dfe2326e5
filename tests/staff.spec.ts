/*
 * Plays a member who approves, publishes votes and teaches, against a demo back end whose state
 * the tests read and change directly. Most of the tests sign in, open a screen by its address and
 * act as a user would, and then compare what the page shows with what the back end holds. Where an
 * answer is to get lost, a disturbance is put into the demo's state right before the tap it is
 * meant for. That order matters, since an entry with a count of one is used up by the first
 * request that fits it.
 */
import type { Page } from '@playwright/test'
import type { Demo } from '../demo/server'
import { expect, signIn, test } from './fixtures'
import { openKeyboard, tapInPlace } from './touch'

/** What members decide, write and ask as approvers and lecturers, also where an answer gets lost. */

const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap()
/**
 * Looks the approval up at each call, so it gives what the back end holds by then and not a copy
 * from the start.
 */
const first = (demo: Demo) => demo.state.message.approvals[0]!

/**
 * Returns once the initiator's line is visible, so callers can go straight to the form.
 */
async function openApproval(page: Page): Promise<void> {
  await page.goto('#/profile/myApproval')
  await page.getByText('去审批').first().tap()
  await expect(page.getByText('孙婉清 发起申请')).toBeVisible()
}

test(
  'a decision whose answer gets lost counts once, and leaves the list',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await openApproval(page)
    // Nobody says yes to what stands below the screen.
    const refuse = page.getByRole('radio', { name: '拒绝' })
    // Proves that the choice really lies below the screen; otherwise the next tap would show
    // nothing about bringing it into view.
    await expect(refuse).not.toBeInViewport({ ratio: 1 })
    // No choice has been made yet, so this tap is expected to scroll to the choice instead of
    // sending anything.
    await tap(page, '提交')
    await expect(refuse).toBeInViewport({ ratio: 1 })
    await refuse.tap()
    await page.getByRole('textbox', { name: '审批意见' }).fill('请补充案例')
    // Set after the form is filled, so that the single disturbance meets the decision itself.
    demo.state.control.disturbances = [{ path: 'approval-template/operate', lose: true, times: 1 }]
    await tap(page, '提交')
    await expect(page.getByText('提交成功')).toBeVisible()
    // The decided request has to go from the list while the other one stays, which rules out a
    // list that is merely empty.
    await expect(page.getByText('商务谈判技巧')).toBeHidden()
    await expect(page.getByText('合同法律风险防范')).toBeVisible()
    expect(first(demo).status).toBe(0)
    // Arrays are matched by their length too, so a refusal that was counted twice would fail here.
    expect(first(demo).steps[0]!.decisions).toMatchObject([{ result: 0, comment: '请补充案例' }])
  },
)

// A decision first asks whether it is still wanted: where that gets lost, a member taps again.
test(
  'a refusal survives a reload; what a colleague has decided meanwhile stands',
  { tag: '@goodLine' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await openApproval(page)
    const opinion = page.getByRole('textbox', { name: '审批意见' })
    await page.getByRole('radio', { name: '拒绝' }).tap()
    await opinion.fill('案例太少')
    // Comes after the choice and the opinion are entered but before they are sent, so the page has
    // to bring the choice back by itself.
    await page.reload()
    await expect(page.getByRole('radio', { name: '拒绝' })).toBeChecked()
    // With the choice in view, the tap on 提交 sends the decision; below the screen it would just
    // scroll, as the test above shows.
    await page.getByRole('radio', { name: '拒绝' }).scrollIntoViewIfNeeded()
    // The colleague's refusal goes straight into the back end's state, so the open page does not
    // know of it until it submits.
    const rejection = { memberId: 'member-4', result: 0 as const, time: Date.now(), comment: '' }
    first(demo).steps[0]!.decisions.push(rejection)
    first(demo).status = 0
    await tap(page, '提交')
    await expect(page.getByText('审批状态已变更，请重新刷新页面')).toBeVisible()
    // The form has to go along with its button, as there is nothing left to decide.
    await expect(opinion).toHaveCount(0)
    await expect(page.getByRole('button', { name: '提交' })).toHaveCount(0)
    await expect(page.getByRole('heading', { name: 'Emma Clarke' })).toBeVisible()
    // Exactly the colleague's entry may be there: the member's own 案例太少 must not have been added.
    expect(first(demo).steps[0]!.decisions).toEqual([rejection])
  },
)

test(
  'the initiator recalls a request that is under way, and none that is over',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/profile/myApproval')
    await page.getByRole('tab', { name: '我发起的' }).tap()
    await page.getByText('查看详情').first().tap()
    await tap(page, '撤回')
    // The recall waits for a confirmation, so nothing is sent before this tap.
    await page.locator('.van-dialog__confirm').tap()
    await expect(page.getByText('提交成功')).toBeVisible()
    await expect(page.getByRole('button', { name: '撤回' })).toHaveCount(0)
    await page.goBack()
    // The list was loaded before the recall, so it must show the new status and not the one it had
    // then.
    await expect(page.locator('[data-status]').first()).toHaveText('已撤销')
  },
)

test('an approval can be decided by whoever comes with its address alone', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  // Goes past the list, so the detail screen has nothing but the id in its address to load from.
  await page.goto(`#/profile/myApproval/detail/${first(demo).id}`)
  await expect(page.getByText('商务谈判技巧')).toBeVisible()
  await expect(page.getByRole('radio', { name: '拒绝' })).toBeVisible()
})

test("an approver's second portrait stands in for a broken one", async ({ page, demo }) => {
  // Carries two portraits, the one in memberDetail being the broken one; the row has to end up
  // with person-4.jpg.
  const found = {
    id: 'member-4',
    fullName: 'Emma Clarke',
    memberDetail: { headPortraitPath: 'lost.jpg' },
    headPortrait: 'person-4.jpg',
  }
  // Has to be in place before the screen opens and asks for its members.
  await page.route('**/find-member-ids', (route) => route.fulfill({ json: [found] }))
  await signIn(page, demo)
  await page.goto('#/profile/approvalList?ids=member-4')
  await expect(page.locator('.person-row img')).toHaveAttribute('src', /person-4\.jpg/)
})

test(
  'a vote that came too late keeps its form, and is published once though its answer gets lost',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/profile/list/class-6')
    await tap(page, '发起投票')
    await page.getByPlaceholder('请输入投票标题').fill('周五去哪里')
    await page.getByPlaceholder('请填写你想要的问题').fill('选一个地方')
    const options = page.getByPlaceholder('请输入选项内容')
    await options.nth(0).fill('江边')
    // Characters of markup in plain words: they must be stored escaped, and read everywhere just
    // as they were typed.
    await options.nth(1).fill('a<b 且 <i>c</i>')
    await openKeyboard(page, options.nth(1))
    // Gives the page its full height again after the keyboard, before the fields further down are
    // tapped.
    await page.setViewportSize({ width: 375, height: 812 })
    await tap(page, '投票类型 单选')
    // No limit is stored as a maxChoice of 0, which the check of the published vote relies on.
    await page.getByRole('radio', { name: '不限制' }).tap()
    await page.getByRole('button', { name: '截止日期' }).tap()
    const year = page.locator('.van-picker-column').first()
    // Next year lies in the future on whatever day the test runs.
    await year.getByText(String(new Date().getFullYear() + 1)).tap()
    await page.locator('.van-picker__confirm').tap()
    // Both entries fit the same request and hold for one time each: the first attempt is turned
    // down with a 400, the second gets its answer lost.
    demo.state.control.disturbances = [
      { path: 'vote/front/app', method: 'POST', status: 400, errorCode: 34010, times: 1 },
      { path: 'vote/front/app', method: 'POST', lose: true, times: 1 },
    ]
    await tap(page, '发布')
    await expect(page.getByText('发布投票应该不能小于等于当前时间')).toBeVisible()
    // The refused attempt must not cost the member what was typed.
    await expect(options.nth(1)).toHaveValue('a<b 且 <i>c</i>')
    await page.getByRole('button', { name: '发布', exact: true }).tap()
    await expect(page.getByText('周五去哪里')).toBeVisible()
    const published = demo.state.train.votes.filter(({ title }) => title === '周五去哪里')
    // Whatever the client does about the lost answer, the back end may hold just one vote of this
    // title.
    expect(published).toHaveLength(1)
    // Stored with entities, so a<b becomes a&lt;b. The detail and edit screens below must turn
    // that back, or the member would read the entities.
    expect(published[0]!.questions).toMatchObject([
      { content: '选一个地方', maxChoice: 0, options: ['江边', 'a&lt;b 且 &lt;i&gt;c&lt;/i&gt;'] },
    ])
    await tapInPlace(page.getByText('周五去哪里'))
    await expect(page.getByText('a<b 且 <i>c</i>')).toBeVisible()
    await page.goto(`#/profile/initiateVote/edit/${published[0]!.id}`)
    await expect(options.nth(1)).toHaveValue('a<b 且 <i>c</i>')
  },
)

test("only a vote's publisher can end it", { tag: '@atOnce' }, async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/profile/list/class-6')
  const row = page.locator('.swipe-row').first()
  // Opens the row's actions from the keyboard, without a swipe.
  await row.locator('.swipe-row__more').focus()
  await page.keyboard.press('Enter')
  await row.getByRole('button', { name: '结束' }).click()
  await page.locator('.van-dialog__confirm').click()
  await expect(page.locator('.fact-card').first()).toContainText('已结束')
  // The wheel acts on what lies under the pointer, so the pointer has to be over the list first.
  await page.mouse.move(180, 500)
  // Further cards come while scrolling. The short inner limit of 500 ms lets a failed look end
  // soon, so the wheel turns again until twelve are there.
  await expect(async () => {
    await page.mouse.wheel(0, 900)
    await expect(page.locator('.fact-card')).toHaveCount(12, { timeout: 500 })
  }).toPass()
  // Eleven rows for twelve cards: one card lacks the row that holds the button to end a vote.
  await expect(page.locator('.swipe-row')).toHaveCount(11)
})

test(
  "a lecturer's description keeps its formats through a broken line",
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/profile/lecturer')
    await page.getByRole('button', { name: '十年产品经验' }).tap()
    const editor = page.getByRole('textbox', { name: '请输入简介' })
    await expect(editor.locator('strong, b')).toHaveText('十年产品经验')
    // Puts the cursor behind the last word; the new sentence would otherwise land wherever the
    // focus had set it.
    await editor.press('Control+End')
    await editor.pressSequentially('也爱爬山。')
    // Spoils the first attempt to save. The editor has to stay open with the new words and say so
    // in a toast, and the second tap then goes through.
    demo.state.control.disturbances = [{ path: 'remark-update', portal: true, times: 1 }]
    await tap(page, '完成')
    await expect(editor).toContainText('也爱爬山。')
    await expect(page.locator('.van-toast')).toBeVisible()
    await tap(page, '完成')
    await expect(page.getByRole('button', { name: '十年产品经验' })).toContainText('也爱爬山。')
    // The text is kept twice: content as bare words, contentRich with its tags. Both must have the
    // outcome of the same edit.
    const { content, contentRich } = demo.state.staff.lecturerText
    expect(content).toBe('十年产品经验，专注用户研究与需求分析。也爱爬山。')
    expect(contentRich).toContain('<strong>十年产品经验</strong>')
  },
)

test("a lecturer's description without formats shows all its words", async ({ page, demo }) => {
  // The angle brackets belong to the words here; stripping tags by a pattern would take <5 年>
  // away.
  demo.state.staff.lecturerText = { content: '新人 <5 年> 也欢迎', contentRich: '' }
  await signIn(page, demo)
  await page.goto('#/profile/lecturer')
  await page.getByRole('button', { name: '新人 <5 年> 也欢迎' }).tap()
  await expect(page.getByRole('textbox', { name: '请输入简介' })).toHaveText('新人 <5 年> 也欢迎')
})

test('whoever teaches nothing is told so', async ({ page, demo }) => {
  // Signs in with another account than the other tests, one without any teaching.
  await signIn(page, demo, 'newcomer')
  await page.goto('#/profile/lecturer')
  await expect(page.getByText('您还不是讲师')).toBeVisible()
})

test('the menu of whoever leads others shows their subordinates', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/home/profile')
  await page.getByText('我的下属').tap()
  // The field takes names or departments; searching for a department must keep 徐静怡 and drop 赵一帆.
  await page.getByPlaceholder('请输入姓名或部门名称').fill('财务')
  await tap(page, '搜索')
  await expect(page.getByText('徐静怡')).toBeVisible()
  await expect(page.getByText('赵一帆')).toBeHidden()
})

test('the bill turns page by page', async ({ page, demo }) => {
  // Set before the bill is opened, since the rule is read from the back end's state.
  demo.state.system.rules.set('STUDY_BILL_SKIN', { skin: 0 })
  await signIn(page, demo)
  await page.goto('#/profile/mystudybill')
  await tap(page, '开启我的账单1.0')
  await expect(page.getByText('个日日夜夜')).toBeInViewport()
  // The start button leads to the second page, whose dot has index 1.
  await expect(page.locator('.bill__dots li').nth(1)).toHaveClass('current')
  // On its side, the phone shows less of a page at a time, and cuts none.
  await page.setViewportSize({ width: 812, height: 375 })
  await expect(page.getByText('第一次开启')).toBeInViewport({ ratio: 1 })
  // Counts the pages whose content is higher than their box. One pixel is allowed for rounding:
  // 376 in a box of 375 passes, 377 counts as cut.
  const cut = () =>
    page
      .locator('.bill__page')
      .evaluateAll((pages) => pages.filter((one) => one.scrollHeight > one.clientHeight + 1).length)
  // Polled, because the pages are laid out anew after the phone has turned.
  await expect.poll(cut).toBe(0)
})
