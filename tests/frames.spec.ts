import { courses } from '../demo/study/courses'
import { expect, signIn, test, visit } from './fixtures'
import { installShell } from './shell'
import { ALL } from './world'

test.use({ without: ALL })

test('pages visited within a frame do not eat the way back', async ({ page }) => {
  await page.route('**/demo/outbox?*', (route) => {
    const number = Number(/\d+$/.exec(route.request().url())![0])
    const body = `<h1>Page ${number}</h1><a href="?entry=${number + 1}">next</a>`
    return route.fulfill({ contentType: 'text/html', body })
  })
  await visit(page)
  await page.goto('#/gallery')
  const frame = page.frameLocator('iframe')
  const browse = async () => {
    await page.getByText('Package').click()
    await frame.getByText('next').click()
    await frame.getByText('next').click()
    await expect(frame.getByText('Page 3')).toBeVisible()
  }
  await browse()
  await page.getByRole('button', { name: '目录' }).click()
  await page.getByRole('button', { name: '第二章' }).last().click()
  await expect(frame.getByText('Page 2')).toBeVisible()
  await page.locator('#backView').click()
  await expect(page).toHaveURL(/#\/gallery$/)

  // A browser without the means to tell the pages of a frame apart.
  await page.evaluate(() => Object.defineProperty(window, 'navigation', { value: undefined }))
  await browse()
  await page.locator('#backView').click()
  await expect(page).toHaveURL(/#\/gallery$/)
})

test('a web page of a course opens windows and hands out files, one that anybody linked to does not', async ({
  page,
  demo,
}) => {
  const body = `<a href="?next" target="_blank">window</a><a href="?file" download="a.zip">file</a>`
  await page
    .context()
    .route('**/demo/lesson*', (route) => route.fulfill({ contentType: 'text/html', body }))
  await signIn(page, demo)
  await page.goto('#/home/course')
  await page.locator('.course-card').filter({ hasText: '安全生产警示教育' }).tap()
  const link = (name: string) => page.frameLocator('.web-frame iframe').getByText(name)
  const [opened] = await Promise.all([page.waitForEvent('popup'), link('window').click()])
  await expect(opened.getByText('window')).toBeVisible()
  await Promise.all([page.waitForEvent('download'), link('file').click()])

  const arrived: unknown[] = []
  page.on('popup', (popup) => arrived.push(popup))
  page.on('download', (download) => arrived.push(download))
  await page.goto(`#/jumpOut/${encodeURIComponent(`${demo.url}/demo/lesson?linked`)}`)
  await link('window').click()
  await link('file').click()
  await page.waitForTimeout(500)
  expect(arrived).toEqual([])
})

test('a web page of a course that is a file counts, though no frame shows it', async ({
  page,
  demo,
}) => {
  demo.state.system.rules.set('COURSE_STUDY_TIME_STATISTICS_RULE', { courseCompletionRules: 3 })
  const section = courses[7]!.courseChapters[0]!.courseChapterSections[2]!
  const { name, url } = section
  section.url = `${demo.url}/files/knowledge-4.docx`
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-8')
  const row = page.locator('.section-row').filter({ hasText: name })
  await Promise.all([page.waitForEvent('download'), row.getByRole('button').first().tap()])
  section.url = url!
  await expect(row).toContainText('已完成')
  await expect(page.locator('.web-frame__loading')).toHaveCount(0)
})

test('in the app no framed page opens a window, which would take the place of the client', async ({
  page,
  demo,
}) => {
  await installShell(page, { platform: 'android' })
  await signIn(page, demo)
  await page.goto('#/study/course/detail/course-7')
  await page.getByRole('button', { name: 'H5 客户投诉' }).click()
  const frame = page.locator('.web-frame iframe')
  await expect(frame).toHaveAttribute('sandbox', /allow-downloads/)
  await expect(frame).not.toHaveAttribute('sandbox', /popups/)
})
