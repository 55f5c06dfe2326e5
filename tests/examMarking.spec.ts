import { expect, signIn, test } from './fixtures'

test(
  'marks stay over a reload, and the scores stored are those shown',
  { tag: '@atOnce' },
  async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/activity/exam-markpaper/exam-mark-member-4-1')
    const marks = page.getByRole('textbox', { name: '评分' })
    await marks.nth(0).fill('2.5')
    await marks.nth(1).fill('99')
    // Left, the field may be out of sight.
    await expect(page.getByRole('alert')).toHaveText('试题总分只有30分，请重新评分')
    await marks.nth(1).blur()
    await expect(marks.nth(1)).toHaveValue('')
    const submit = page.getByRole('button', { name: '提交' })
    await expect(submit).toBeDisabled()
    await marks.nth(2).fill('1')
    await marks.nth(2).blur()
    await expect(submit).toBeEnabled()
    await marks.nth(2).fill('')

    await page.reload()
    await expect(marks.nth(0)).toHaveValue('2.5')
    await expect(marks.nth(1)).toHaveValue('')
    await page.getByRole('button', { name: '提交' }).click()
    await expect(page.getByText('2题还没有评分')).toBeVisible()
    // By its keys: the field has a limit.
    await marks.nth(1).pressSequentially('12.5')
    await marks.nth(2).fill('0')
    // A tap on the button doesn't take the focus out of a field everywhere.
    await marks.nth(0).fill('')
    await page.getByRole('button', { name: '提交' }).dispatchEvent('click')
    await expect(page.getByText('1题还没有评分')).toBeVisible()
    await marks.nth(0).fill('2.5')
    demo.state.control.disturbances = [
      { path: 'mark-paper-info', givenUp: true, hold: 1000, times: 1 },
    ]
    await page.getByRole('button', { name: '提交' }).click()
    // It shows for two seconds, which a busy machine can pass over between two looks.
    const told = page.getByText('评卷成功').waitFor()
    await page.getByRole('button', { name: '确认' }).click()
    await told

    const attempts = [...demo.state.exam.standings.values()].flatMap(
      (standing) => standing.attempts,
    )
    const { answers } = attempts.find(({ id }) => id === 'exam-mark-member-4-1')!
    const scores = ['safety-5', 'safety-6', 'safety-7-2'].map((id) => answers[id]!.score)
    expect(scores).toEqual([250, 1250, 0])
    const left = () => demo.state.exam.markings.filter(({ marker }) => marker === 'learner')
    await expect.poll(() => left().map(({ memberId }) => memberId)).not.toContain('member-4')
  },
)
