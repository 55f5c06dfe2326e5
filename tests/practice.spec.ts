/*
 * Works through practice papers as a member does, from the list over the questions to the report,
 * and checks that answers survive and that a paper counts once. `answer` and `handIn` do the
 * recurring taps and rest on `shown`, or on the question asked before handing in. Trouble is made
 * through the demo's control, which loses, refuses or delays an answer to a given path. The
 * outcome is read both on the screen and in the demo's recorded attempts and requests.
 */
import type { Page } from '@playwright/test'
import { expect, signIn, signInByHand, test } from './fixtures'
import { button, tapTwice } from './touch'

/**
 * More than one question can be in the document at a time; those not in front are inert. Without
 * this filter a locator could meet the options of a neighbour.
 */
const shown = (page: Page) => page.locator('[data-id]:not([inert])')

/**
 * The dot belongs to the label: a bare letter would fit nearly any text with it. The match ignores
 * case and may be anywhere in the label.
 */
const option = (page: Page, letter: string) =>
  shown(page).locator('label', { hasText: `${letter}.` })

/**
 * Ticks in the order of the letters, so 'BA' ticks B first. The button that confirms is tapped
 * once, after all of them.
 */
async function answer(page: Page, letters: string): Promise<void> {
  for (const letter of letters) await option(page, letter).tap()
  await button(page, '确定').tap()
}

/**
 * `question` is checked before it is confirmed, so a count in it, such as 未答 7, is tested along
 * the way.
 */
async function handIn(page: Page, question: string): Promise<void> {
  await button(page, '交卷').first().tap()
  await expect(page.getByText(question)).toBeVisible()
  await button(page, '确认').tap()
}

test('a practice paper, from the list to its report', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/exam/practice/index')
  await page.getByText('信息安全自测').tap()

  await test.step('an answer is judged at once, in whatever order it was ticked', async () => {
    await expect(button(page, '确定')).toBeDisabled()
    await answer(page, 'BA')
    await expect(shown(page).getByText('不错哟，答对了')).toBeVisible()
    await expect(shown(page).getByText('正确答案 AB')).toBeVisible()
  })

  await test.step('after a jump the shown question is judged', async () => {
    await button(page, '答题卡').tap()
    // Fits "5" alone or "5" followed by a space, but not 15 or 50.
    await button(page, /^5( |$)/).tap()
    await expect(shown(page).getByText('敏感数据')).toBeVisible()
    await answer(page, 'AB')
    await expect(shown(page).getByText('真可惜，答错了')).toBeVisible()
  })

  await test.step('after the app was killed, all is there again', async () => {
    // A reload drops all that was held in memory. The fifth question has to be in front again,
    // with its verdict.
    await page.reload()
    await expect(shown(page).getByText('真可惜，答错了')).toBeVisible()
  })

  await test.step('an answer that gets lost costs nothing, and the paper counts once', async () => {
    // The first submit is lost, so a toast appears and the paper stays as it was; the second goes
    // through, as the disturbance holds for one time.
    demo.state.control.disturbances = [{ path: 'practice/front/submit', lose: true, times: 1 }]
    await handIn(page, '未答 7，确认提交？')
    await expect(page.locator('.van-toast')).toBeVisible()
    await expect(shown(page).getByText('真可惜，答错了')).toBeVisible()
    await handIn(page, '未答 7，确认提交？')
    await expect(page.getByText('答题报告')).toBeVisible()
    // Nine questions in all: one right, one wrong and seven open. One of nine is 11.1 percent,
    // shown as 11%.
    for (const tile of ['正确1', '错误1', '正确率11%'])
      await expect(page.locator('section', { hasText: tile }).last()).toBeVisible()
    const mine = demo.state.practice.attempts.filter(({ memberId }) => memberId === 'member-1')
    // A paper counted twice would give [1, 1] here, and an attempt without a report an undefined.
    expect(mine.map(({ report }) => report?.correctNum)).toEqual([1])
  })

  await test.step('the report leads to the questions; "back" to the list, not into the paper', async () => {
    await page.reload()
    await button(page, '查看').last().tap()
    await expect(shown(page).getByText('敏感数据')).toBeVisible()
    await button(page, '查看结果').tap()
    await expect(page.getByText('答题报告')).toBeVisible()
    await page.goBack()
    await expect(page.getByText('模拟考试')).toBeVisible()
    await expect(page.getByText('信息安全自测')).toBeVisible()
  })
})

test('a paper counts once, though its answer gets lost and then the session ends', async ({
  page,
  demo,
}) => {
  const paper = '#/exam/practice/write/list/practice-5/1'
  const path = 'practice/front/submit'
  await signIn(page, demo)
  await page.goto(paper)
  await answer(page, 'A')
  // Two disturbances for the same path, one time each: the first submit is lost, the second is
  // refused with 401 and ends at the sign-in, and the third gets through.
  demo.state.control.disturbances = [
    { path, lose: true, times: 1 },
    { path, status: 401, times: 1 },
  ]
  await handIn(page, '确认提交？')
  await expect(page.locator('.van-toast')).toBeVisible()
  await handIn(page, '确认提交？')
  await signInByHand(page)
  await expect(page).toHaveURL(/#\/home/)
  await page.goto(paper)
  // Nothing is answered again after the new sign-in: the paper is opened at its address and handed
  // in as it stands.
  await handIn(page, '确认提交？')
  await expect(page.getByText('答题报告')).toBeVisible()
  expect(demo.state.practice.attempts.filter(({ report }) => report)).toHaveLength(1)
})

test(
  'wrong questions are repeated until they are right',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    // Puts home into the history beneath the list of papers; the last step of this test goes back
    // to it.
    await page.goto('#/home')
    await page.goto('#/exam/practice/index')
    await page.getByRole('link', { name: '错题收集' }).tap()
    const row = page.getByRole('link', { name: '信息安全自测' })
    await expect(row).toContainText('3')
    await row.tap()
    const next = button(page, '下一题')
    for (const letter of 'AB') await option(page, letter).tap()
    // Taken before the taps, because the button gives way to another at the same spot and could
    // not be measured then.
    const confirm = (await button(page, '确定').boundingBox())!
    // The second tap meets the way to the next question, before anybody has read what came of this one.
    await tapTwice(page, { x: confirm.x + 20, y: confirm.y + 20 }, () => expect(next).toBeVisible())
    // Gives the second tap time to do its harm, if it does any. The answer to this question has to
    // be still in front afterwards.
    await page.waitForTimeout(500)
    await expect(shown(page).getByText('正确答案')).toBeVisible()
    await next.tap()
    await answer(page, 'C')

    await test.step('leaving asks first, whichever way it is tried', async () => {
      await page.goBack()
      await expect(page.getByText('确认放弃练习？')).toBeVisible()
      await button(page, '取消').tap()
      await expect(shown(page).getByText('不错哟，答对了')).toBeVisible()
    })

    await handIn(page, '未答 1，确认提交？')
    await expect(page.getByText('答题报告')).toBeVisible()
    await page.goBack()
    // Two of the three questions were answered and one left open, and the row has to go from 3 to
    // 1.
    await expect(row).toContainText('1')

    await test.step('a practice that was given up begins anew', async () => {
      await row.tap()
      await shown(page).locator('label').first().tap()
      await page.goBack()
      await button(page, '确认').tap()
      await row.tap()
      // Waits for the options first: on a screen that is still empty, the count of 0 below would
      // be true for nothing.
      await expect(shown(page).locator('label').first()).toBeVisible()
      await expect(shown(page).locator('input:checked')).toHaveCount(0)
    })

    await test.step('and what its answers did to the collection is undone', async () => {
      const star = button(page, '错题集')
      await answer(page, 'B')
      // The answer takes the question out of the collection at once. Giving up the practice has to
      // put it back, so after the next opening the star is pressed again.
      await expect(star).toHaveAttribute('aria-pressed', 'false')
      await page.goBack()
      await button(page, '确认').tap()
      await row.tap()
      await expect(star).toHaveAttribute('aria-pressed', 'true')
    })

    await test.step('the arrow of the report leads back to the papers, and not to them once more', async () => {
      await handIn(page, '确认提交？')
      await button(page, '返回上一级').tap()
      await expect(page.getByRole('heading', { name: '模拟考试' })).toBeVisible()
      // One step back from the list has to reach home. A second entry for the list, or one left
      // over from the report, would be met here instead.
      await page.goBack()
      await expect(page).toHaveURL(/#\/home/)
    })
    const asked = demo.state.requests.map(({ path }) => path.split('/').at(-1))
    expect(asked).toEqual(expect.arrayContaining(['enter-error', 'submit-error']))
  },
)

test('an idle second window leaves the answers alone, and nothing given up while it is handed in', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/exam/practice/index')
  await page.getByText('信息安全自测').tap()
  await expect(button(page, '确定')).toBeVisible()
  // A page of the same context shares its storage, so both windows work on the same stored
  // answers.
  const idle = await page.context().newPage()
  // Installed before the page is opened, so that its timers already run on the clock the test
  // moves.
  await idle.clock.install()
  await idle.goto(page.url())
  await expect(button(idle, '确定')).toBeVisible()
  await page.bringToFront()
  await answer(page, 'BA')
  await idle.bringToFront()
  // Its clock writes every five seconds. The back end allows no more practice than there was time for.
  await idle.clock.runFor(6000)
  // The idle window's clock jumped by 6 seconds while real time hardly moved. Each attempt is made
  // to begin that much earlier, so that the time reported fits.
  for (const attempt of demo.state.practice.attempts) attempt.begunAt -= 6000
  await expect(shown(idle).getByText('不错哟，答对了')).toBeVisible()
  await idle.close()
  await page.reload()
  await expect(shown(page).getByText('不错哟，答对了')).toBeVisible()

  demo.state.control.disturbances = [{ path: 'practice/front/submit', delay: 2500 }]
  // Begun before the paper is handed in, so that the request can't be missed. The step back then
  // falls into the 2.5 seconds in which the answer is held up.
  const isSent = page.waitForRequest(/practice\/front\/submit/)
  await handIn(page, '未答 8，确认提交？')
  await isSent
  await page.goBack()
  await expect(page.getByText('答题报告')).toBeVisible()
  await expect(page.getByText('确认放弃练习')).toHaveCount(0)
})

test('on its side the phone leaves the height to the question', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.setViewportSize({ width: 740, height: 360 })
  await page.goto('#/exam/practice/index')
  await page.getByText('信息安全自测').tap()
  await expect(shown(page)).toBeVisible()
  const question = (await shown(page).boundingBox())!
  const next = (await button(page, '确定').boundingBox())!
  // Of a height of 360, less than 70 may go to everything else. The button has to be beside the
  // question, not below it.
  expect(question.height).toBeGreaterThan(290)
  expect(next.x).toBeGreaterThanOrEqual(question.x + question.width)
})
