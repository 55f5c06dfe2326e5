/*
 * Types into two form fields as one member and checks when the text comes back and when it goes.
 * The steps build on each other: the draft left by the first reload is what a second member must
 * not see, and what is then sent while typing continues.
 */
import { expect, signIn, test } from './fixtures'

test('a draft outlives the page, belongs to its member and goes when it was sent', async ({
  page,
  demo,
  browser,
}) => {
  const answer = page.getByLabel('Answer')
  const essay = page.getByLabel('Essay')
  const reopen = async () => {
    await page.reload()
    await expect(essay).toBeVisible()
  }
  await signIn(page, demo)
  await page.goto('#/gallery/Drafts')
  await answer.fill('B')
  await essay.pressSequentially('A long text', { delay: 0 })
  await reopen()
  await expect(answer).toHaveValue('B')
  await expect(essay).toHaveValue('A long text')

  await test.step('another member on the same phone', async () => {
    // IndexedDB has to be asked for, otherwise the second context would start without what the
    // first member's page stored there.
    const own = await page.context().storageState({ indexedDB: true })
    const phone = await browser.newContext({
      storageState: own,
      baseURL: `${demo.url}/app/wechat/`,
    })
    const other = await phone.newPage()
    await other.addInitScript(() => {
      localStorage.removeItem('guided')
      localStorage.removeItem('localStorage_cache_user_data')
    })
    await signIn(other, demo, 'emma')
    await other.goto('#/gallery/Drafts')
    await expect(other.getByLabel('Answer')).toHaveValue('')
    await expect(other.getByLabel('Essay')).toHaveValue('')
    await phone.close()
  })

  await test.step('typed on while the first text was on its way', async () => {
    await page.getByRole('button', { name: 'Send' }).click()
    // Only the text as it stood at the click is confirmed; the answer empties, the longer essay
    // stays a draft.
    await essay.pressSequentially(' goes on')
    await expect(page.getByText('Confirmed: A long text')).toBeVisible()
    await reopen()
    await expect(answer).toHaveValue('')
    await expect(essay).toHaveValue('A long text goes on')
  })
})
