import { expect, test, visit } from './fixtures'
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
