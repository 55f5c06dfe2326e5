/*
 * Checks that text typed into a form comes back after whatever ended the page: a killed browser, a
 * reload, or a second tab at work on the same form. Two tests drive a phone object through start,
 * kill, a second start and end; the other two reload pages of one browser context. What the fields
 * hold after the return is compared with what went in before.
 */
import { expect, signIn, test } from './fixtures'
import { phoneOf } from './phone'

test('what was typed outlives a killed browser', async ({ demo }) => {
  const phone = phoneOf(demo)
  // 13 characters times 400 make 5200, and toHaveValue() compares the whole string, so a text cut
  // short fails.
  const long = 'A long text. '.repeat(400)
  let page = await phone.start('#/gallery/KeptWork')
  await page.getByLabel('Answer').fill('A')
  await page.getByLabel('Essay').fill(long)
  // Leaves 100 ms between the last input and the kill; what is to come back must be stored by
  // then.
  await page.waitForTimeout(100)
  await phone.kill()
  page = await phone.start('#/gallery/KeptWork')
  await expect(page.getByLabel('Answer')).toHaveValue('A')
  await expect(page.getByLabel('Essay')).toHaveValue(long)
  await phone.end()
})

test('two tabs: each replaces only what it changed, and one request goes at a time', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await page.goto('#/gallery/KeptWork')
  const other = await page.context().newPage()
  await other.goto(page.url())
  await other.getByLabel('Answer').fill('A')
  // This tab was loaded before the other one typed A. Were the whole form written back from here,
  // its empty answer could replace that A.
  await page.getByLabel('Essay').fill('B')
  await other.reload()
  await expect(other.getByLabel('Answer')).toHaveValue('A')
  await expect(other.getByLabel('Essay')).toHaveValue('B')

  await Promise.all([page, other].map((one) => one.getByText('Send', { exact: true }).click()))
  const lines = () =>
    Promise.all([page, other].map((one) => one.locator('output').allTextContents()))
  // Either tab may win the race. flat() joins the outputs of both pages, so a single line is
  // expected without saying where.
  await expect.poll(async () => (await lines()).flat()).toHaveLength(1)
  expect((await lines()).flat()).toEqual(['taken {"answer":"A","essay":"B"}'])
  await other.reload()
  await expect(other.getByText('Kept: saved')).toBeVisible()
})

test('typed right before a reload', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.goto('#/gallery/KeptWork')
  const long = 'A long text. '.repeat(400)
  await page.getByLabel('Essay').fill(long)
  // No pause comes before this, unlike before the kill: the text has to be kept by the time the
  // page goes away.
  await page.reload()
  await expect(page.getByLabel('Essay')).toHaveValue(long)
})

test('homework is there after the browser was killed, in the form it had', async ({ demo }) => {
  const phone = phoneOf(demo)
  let page = await phone.start('#/workEdit/task-1')
  await page.getByPlaceholder('请输入作业标题').fill('九十天计划')
  await page.getByRole('textbox', { name: '请输入作业内容' }).fill('第一个月先听。')
  await page.waitForTimeout(100)
  await phone.kill()
  page = await phone.start('#/workEdit/task-1')
  await expect(page.getByPlaceholder('请输入作业标题')).toHaveValue('九十天计划')
  await expect(page.getByText('第一个月先听。')).toBeVisible()
  await phone.end()
})
