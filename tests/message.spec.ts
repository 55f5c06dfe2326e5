/*
 * Drives the message centre, the to-do list and a delete dialog in a browser, against a demo
 * server whose state the tests can read and change directly. Disturbances set on that server delay
 * or lose answers, and routes in the browser hold requests back, so a test decides what arrives
 * late. The steps of the first test share one page and one set of notices: their counts build on
 * each other, so they can't be reordered or run alone.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, test } from './fixtures'

const cards = (page: Page) => page.locator('.progress-bar')
const entry = (page: Page, name: string) => page.getByRole('button', { name })

/**
 * The wheel turns what lies under the pointer, so the list is hovered first. One turn this large
 * goes past the rows loaded so far.
 */
async function toEnd(page: Page) {
  const area = page.locator('.list-scroll__area')
  await area.hover()
  await page.mouse.wheel(0, 20_000)
}

/** Keeps requests back until the answer is called. */
async function hold(page: Page, url: string): Promise<() => void> {
  let release = () => {}
  // The callback runs at once, so release already opens the gate when it is returned. Once open,
  // it lets later requests pass without waiting.
  const gate = new Promise<void>((open) => (release = open))
  await page.route(url, async (route) => {
    await gate
    await route.continue()
  })
  return release
}

// Pages that leave a row out are shorter, and the count is that of some seconds ago.
test(
  'notices: read, counted, deleted, and no row is skipped',
  { tag: ['@usualForm', '@atOnce'] },
  async ({ page, demo, context }) => {
    await signIn(page, demo)
    await page.goto('#/home')
    await page.getByRole('button', { name: '消息' }).click()
    await expect(entry(page, '通知')).toContainText('9')
    await entry(page, '通知').click()

    await test.step('a notice that was opened is read, and the list stays where it was', async () => {
      await expect(cards(page)).toHaveCount(10)
      await toEnd(page)
      await expect(cards(page)).toHaveCount(20)
      const opened = cards(page).nth(7)
      await opened.getByText('年度学习报告已生成').click()
      await expect(page.getByRole('heading', { name: '年度学习报告已生成' })).toBeVisible()
      await page.goBack()
      await expect(opened).toHaveClass(/--dim/)
      await expect(opened).toBeInViewport()
      await expect(cards(page)).toHaveCount(20)
    })

    await test.step('deleting moves the pages on, also where its answer gets lost', async () => {
      demo.state.control.disturbances = [{ path: 'message-notice/removeAll', lose: true }]
      await page.getByRole('button', { name: '编辑' }).click()
      for (const place of [1, 2, 3]) await cards(page).nth(place).getByRole('checkbox').click()
      await page.getByRole('button', { name: '删除(3)' }).click()
      await page.getByRole('button', { name: '确认' }).click()
      await expect(page.getByRole('button', { name: '删除', exact: true })).toBeDisabled()
      // Rows come in tens, so the 31 that are left end in a page with a single row. Pages counted
      // from before the deletion would skip some.
      for (const known of [20, 30, 31]) {
        await expect(cards(page)).toHaveCount(known)
        await toEnd(page)
      }
      // Reading the texts doesn't wait, hence the counts before it. Comparing whole arrays also
      // catches a wrong order.
      const shown = await cards(page).locator('strong').allInnerTexts()
      const stored = demo.state.message.notices.get('member-1')!
      expect(shown).toEqual(stored.map(({ subject }) => subject))
    })

    await test.step('what is deleted leaves, though the list does not come anew', async () => {
      const third = cards(page).nth(2)
      const subject = await third.locator('strong').innerText()
      await third.getByRole('checkbox', { name: subject }).click()
      // With the request for the list dropped, the row can only go if the page removes it itself:
      // 31 - 1 = 30.
      demo.state.control.disturbances = [{ path: 'message-cloud/message-notice', drop: true }]
      await page.getByRole('button', { name: '删除(1)' }).click()
      await page.getByRole('button', { name: '确认' }).click()
      await expect(cards(page)).toHaveCount(30)
      demo.state.control.disturbances = []
    })

    await test.step('without a network nothing is marked, and the screen stays free', async () => {
      await page.getByRole('checkbox').nth(1).click()
      await context.setOffline(true)
      await page.getByRole('button', { name: '标为已读(1)' }).click()
      await expect(page.getByText('当前网络状态不佳')).toBeVisible()
      await expect(page.locator('.app-loader')).toHaveCount(0, { timeout: 5000 })
      await context.setOffline(false)
    })

    // The first step back leads out of the choice, for good.
    demo.state.control.disturbances = [{ path: 'message-notice/markRead', delay: 1000 }]
    const marked = page.waitForResponse(/markRead/)
    await page.getByRole('button', { name: '标为已读(1)' }).click()
    await page.goBack()
    await expect(page.getByRole('checkbox')).toHaveCount(0)
    // The checkboxes are gone before the answer and must not come back with it, so both sides are
    // checked.
    await marked
    await expect(page.locator('.app-loader')).toHaveCount(0)
    await expect(page.getByRole('checkbox')).toHaveCount(0)
    await page.goBack()
    // Nine at the start, less one opened, three and then one deleted, and one marked: 9 - 1 - 3 -
    // 1 - 1 = 3.
    await expect(entry(page, '通知')).toContainText('3')
  },
)

// A tap does nothing if what it asks first gets lost.
test(
  'to-dos: a slow tab disturbs no other, and a paper stays until it is marked',
  { tag: ['@goodLine', '@atOnce'] },
  async ({ page, demo }) => {
    await signIn(page, demo)
    const evaluations = await hold(page, '**/evaluate-satisfaction?*')
    const papers = await hold(page, '**/mark-papers/page?*')
    await page.goto('#/agency')
    await page.getByRole('tab', { name: '考试评卷' }).click()
    const late = page.waitForResponse('**/evaluate-satisfaction?*')
    evaluations()
    // Waits for the whole body, not just the headers. The counts of zero below pass at once, so
    // checked earlier they would prove nothing.
    await (await late).finished()
    await expect(page.getByText('暂无内容')).toHaveCount(0)
    await expect(cards(page)).toHaveCount(0)
    papers()
    await expect(cards(page)).toHaveCount(6)

    await cards(page).first().getByText('点击评卷').click()
    await expect(page.getByRole('textbox', { name: '评分' }).first()).toBeVisible()
    await page.goBack()
    await expect(cards(page).first()).toContainText('点击评卷')
    expect(demo.state.exam.markings).toHaveLength(6)

    await page.getByRole('tab', { name: '审批' }).click()
    await expect(cards(page)).toHaveCount(3)
    await cards(page).first().getByText('查看详情').click()
    await expect(page).toHaveURL(/myApproval\/detail/)
    // Taken out on the server while the detail is open, so two rows appear only if the list is
    // fetched again on return.
    demo.state.message.approvals.shift()
    await page.goBack()
    await expect(cards(page)).toHaveCount(2)
  },
)

test('the buttons of a question stand still from the first moment on', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/notice')
  await page.getByRole('button', { name: '编辑' }).tap()
  await page.getByRole('checkbox').first().tap()
  // Not awaited here, since the sampling must already run when the tap below opens the dialog;
  // awaiting it would block that tap. Frames without the button add nothing, so the fifteen
  // samples start with the first frame that has it.
  const places = page.evaluate(
    () =>
      new Promise<number[]>((resolve) => {
        const found: number[] = []
        const look = () => {
          const button = document.querySelector('.van-dialog__confirm')
          if (button) found.push(Math.round(button.getBoundingClientRect().top))
          if (found.length < 15) requestAnimationFrame(look)
          else resolve(found)
        }
        look()
      }),
  )
  await page.getByRole('button', { name: /^删除/ }).tap()
  // Equal positions collapse into one entry; a button at 400 and then 412 would leave two.
  expect(new Set(await places).size).toBe(1)
})
