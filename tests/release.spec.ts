/*
 * Checks that pages which are already open go on working when a deployment replaces the client's
 * scripts. bringOut makes a second folder out of dist-tests and points process.env.CLIENT at it,
 * so the order within a test counts: pages are opened and come to rest first, then the version
 * changes, then the user goes on. The variable belongs to the whole process and the demo notes
 * unknown requests in its state, so the hook after a test puts the one back and filters the other.
 */
import { mkdir, readFile, readdir, symlink, writeFile } from 'node:fs/promises'
import { join, relative, resolve } from 'node:path'
import type { Page } from '@playwright/test'
import type { Demo } from '../demo/server'
import { expect, signIn, test, visit } from './fixtures'
import { button } from './touch'
import { ALL } from './world'

test.use({ without: ALL })

/**
 * Absolute, since a relative target of a symlink would be resolved from the folder of the link,
 * not from the working directory.
 */
const former = resolve('dist-tests')

/**
 * The next version: the same client under other names. The scripts of the former one are gone. `isHalf`: its
 * pages are still to come.
 */
async function bringOut(folder: string, isHalf = false): Promise<void> {
  await mkdir(folder, { recursive: true })
  for (const name of await readdir(former)) {
    if (name.endsWith('.html')) {
      // HTML is copied because its text changes; the rest is only linked. './assets/a.js' becomes
      // './next/a.js', and the old address finds nothing in the new folder. With isHalf the HTML
      // still names './assets/', which the folder lacks, so a page loaded from it gets no scripts.
      const html = await readFile(join(former, name), 'utf8')
      await writeFile(join(folder, name), isHalf ? html : html.replaceAll('./assets/', './next/'))
    } else await symlink(join(former, name), join(folder, name === 'assets' ? 'next' : name))
  }
  process.env.CLIENT = relative('.', folder)
}

test.afterEach(async ({ browser, demo }) => {
  // Pages are closed before the folder changes back and the list is filtered; one left open could
  // still add requests afterwards.
  await Promise.all(browser.contexts().map((context) => context.close()))
  process.env.CLIENT = 'dist-tests'
  // The former version's scripts.
  demo.state.unknown = demo.state.unknown.filter((one) => !one.includes('/assets/'))
})

/** Has fetched what a page brings before it is needed. */
async function isRested(page: Page): Promise<void> {
  const fetched = () => page.evaluate(() => performance.getEntriesByType('resource').length)
  let before: number
  do {
    // Two counts 1.5 s apart have to agree. With 40 and then 43 the loop goes round again, and it
    // ends at 43 and 43.
    before = await fetched()
    await page.waitForTimeout(1500)
  } while ((await fetched()) !== before)
}

async function write(page: Page): Promise<void> {
  await page.goto('#/writeArticl/add/question')
  await page.getByPlaceholder('填写你的标题').fill('新员工第一周怎么带？')
  await page.locator('.rich-editor [contenteditable]').fill('先认人，再认活。')
}
/**
 * Reads the state at the moment of the call. A length of 1 shows that the post arrived and that it
 * was not stored twice.
 */
const posts = (demo: Demo) =>
  demo.state.ask.posts.filter(({ title }) => title === '新员工第一周怎么带？')

test('open pages go on after a new version has taken their scripts away', async ({
  page,
  demo,
  browser,
  baseURL,
}, info) => {
  test.slow()
  // Promise.all keeps the order of the addresses, so home, list and paper fit them whichever page
  // is ready first.
  const [home, list, paper] = await Promise.all(
    ['#/home', '#/home/exam', '#/activity/basic/exam/exam-4'].map(async (address) => {
      const other = await page.context().newPage()
      await signIn(other, demo)
      await other.goto(address)
      return other
    }),
  )
  await signIn(page, demo)
  await write(page)
  await paper!.locator('.view footer').getByText('开始考试').click()
  await paper!.locator('.van-dialog').getByText('开始考试', { exact: true }).click()
  await paper!.locator('article[data-id="1"] label').first().click()
  // A context of its own shares no storage with the signed-in pages, so this one is still at the
  // login when the version changes.
  const visitor = await (await browser.newContext({ baseURL: baseURL! })).newPage()
  await visit(visitor)
  await visitor.goto('#/login')
  await visitor.getByPlaceholder('账号/邮箱').fill('learner')
  await visitor.getByPlaceholder('密码').fill('Learner-2026')
  const pages = [page, home!, list!, paper!, visitor]
  await Promise.all(pages.map(isRested))

  await bringOut(info.outputPath('next'))

  // A browser gives the pages behind little time.
  await page.bringToFront()
  await button(page, '发布').click()
  await expect(page.getByText(/发布成功/)).toBeVisible()
  expect(posts(demo)).toHaveLength(1)

  await paper!.bringToFront()
  await button(paper!, '交卷').click()
  await button(paper!, '确认').click()
  await expect(paper!.getByText('考试成绩')).toBeVisible()

  await home!.bringToFront()
  await home!.getByText('排行榜', { exact: true }).click()
  await expect(home!.getByRole('heading', { name: '排行榜' })).toBeVisible()
  await home!.getByRole('button', { name: '返回' }).click()
  await expect(home!.getByText('推荐学习')).toBeVisible()

  await list!.bringToFront()
  await list!.getByText('产品知识月度测验').click()
  await expect(button(list!, '开始考试')).toBeVisible()

  await button(visitor, '登录').click()
  await expect(visitor).toHaveURL(/#\/home$/)
})

test('what no longer arrives is asked for by a fresh page, and nothing written is lost', async ({
  page,
  demo,
}, info) => {
  await signIn(page, demo)
  // These two scripts fail from the start, so the page cannot have them in memory by the time the
  // version changes.
  await page.route(/assets\/(likelyNext|actions)-/, (route) => route.abort())
  await write(page)
  await isRested(page)
  await bringOut(info.outputPath('next'))

  await button(page, '发布').click()
  await button(page, '重新加载').click()
  // Nothing is typed again after the reload, so this tap can only publish a draft that outlasted
  // it.
  await button(page, '发布').click()
  await expect(page.getByText(/发布成功/)).toBeVisible()
  expect(posts(demo)).toHaveLength(1)
})

test('no page renews itself into one that could not start', async ({ page, demo }, info) => {
  await signIn(page, demo)
  await page.goto('#/home')
  await isRested(page)
  await bringOut(info.outputPath('half'), true)
  await page.evaluate(() => {
    // The mark lives in the memory of this document and would be gone after a reload. It is still
    // there after three seconds only if the page has not renewed itself, though two failed imports
    // were reported.
    Object.assign(window, { isFirst: true })
    for (const payload of [new Error('lost'), new Error('lost')])
      window.dispatchEvent(Object.assign(new Event('vite:preloadError'), { payload }))
  })
  await page.waitForTimeout(3000)
  expect(await page.evaluate(() => 'isFirst' in window)).toBe(true)
})
