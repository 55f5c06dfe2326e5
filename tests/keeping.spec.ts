import { expect, signIn, test } from './fixtures'
import { phoneOf } from './phone'

test('what was typed outlives a killed browser', async ({ demo }) => {
  const phone = phoneOf(demo)
  const long = 'A long text. '.repeat(400)
  let page = await phone.start('#/gallery/KeptWork')
  await page.getByLabel('Answer').fill('A')
  await page.getByLabel('Essay').fill(long)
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
  await page.getByLabel('Essay').fill('B')
  await other.reload()
  await expect(other.getByLabel('Answer')).toHaveValue('A')
  await expect(other.getByLabel('Essay')).toHaveValue('B')

  await Promise.all([page, other].map((one) => one.getByText('Send', { exact: true }).click()))
  const lines = () =>
    Promise.all([page, other].map((one) => one.locator('output').allTextContents()))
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

test('what an earlier version kept is found by this one', async ({ page, demo }) => {
  await signIn(page, demo)
  await page.addInitScript(() => {
    if (localStorage.getItem('seeded')) return
    localStorage.setItem('seeded', 'true')
    const work = { title: '旧标题', content: '<p>旧正文</p>', files: [] }
    localStorage.setItem('draft/member-1/homework/task-1/rescued', JSON.stringify(work))
    const opening = indexedDB.open('drafts')
    opening.addEventListener('upgradeneeded', () => opening.result.createObjectStore('drafts'))
    opening.addEventListener('success', () => {
      const table = opening.result.transaction('drafts', 'readwrite').objectStore('drafts')
      table.put(JSON.stringify({ ...work, title: '更旧的标题' }), 'draft/member-1/homework/task-1')
      table.put(JSON.stringify(work), 'draft/member-1/homework/task-2')
      table.transaction.addEventListener('complete', () => opening.result.close())
    })
  })
  for (const task of ['task-1', 'task-2']) {
    await page.goto(`#/workEdit/${task}`)
    await expect(page.getByPlaceholder('请输入作业标题')).toHaveValue('旧标题')
    await expect(page.getByText('旧正文')).toBeVisible()
  }
  expect(await page.evaluate(() => Object.keys(localStorage).join())).not.toContain('draft/')
})
