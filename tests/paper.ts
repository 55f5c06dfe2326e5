import { type Locator, type Page, expect } from '@playwright/test'

export const examAt = (examId: string) => `#/activity/basic/exam/${examId}`

export const option = (page: Page, question: number, letter: string): Locator =>
  page.locator(`article[data-id="${question}"] label`, { hasText: `${letter}.` })

/** From an exam's own screen into its paper, which begins an attempt or goes on with one. */
export async function toPaper(page: Page): Promise<void> {
  const way = page.locator('.view footer').getByText(/^(开始|继续|重新)考试$/)
  // Only an expectation repeats a reading that got lost.
  await expect(way).toBeVisible()
  const name = await way.innerText()
  await way.tap()
  if (name !== '继续考试') await page.locator('.van-dialog').getByText(name, { exact: true }).tap()
}

/** As a member gets there: the paper's own address begins nothing. */
export async function enterPaper(page: Page, examId = 'exam-4'): Promise<void> {
  await page.goto(examAt(examId))
  await toPaper(page)
}
