/*
 * Checks in the browser what a company's settings change for its members: colours, watermarks,
 * what may be shared or started, and the language. Each group chooses its company with test.use,
 * and its tests sign in and go through the screens concerned. The colours are also followed
 * through a reload, a sign-out and a visit by link.
 */
import { expect, signIn, signInByHand, signOut, test, visit } from './fixtures'

/** What differs from one company to the next, beside what the tour sees. */

test.describe('a company with colours of its own', () => {
  test.use({ company: 'coloured' })
  const RED = 'rgb(179, 38, 30)'

  test('shows them from the first moment on, and takes them away with the member', async ({
    page,
    demo,
  }) => {
    await signIn(page, demo)
    await page.goto('')
    await page.getByRole('link', { name: '考试' }).tap()
    const header = page.locator('.navBg:visible').first()
    await expect(header).toHaveCSS('background-color', RED)
    // With the colours' request cut off, the header after the reload can be red just from what the
    // client kept.
    await page.route('**/skin-config*', (route) => route.abort())
    await page.reload()
    await expect(header).toHaveCSS('background-color', RED)
    await signOut(page)
    await expect(page.getByPlaceholder('账号/邮箱')).toBeVisible()
    await expect(page.locator('#styles_js')).toHaveCount(0)
  })

  for (const isMember of [true, false])
    test(`shows them to a ${isMember ? 'member' : 'visitor'} who comes by a link`, async ({
      page,
      demo,
    }) => {
      if (isMember) await signIn(page, demo)
      else await visit(page)
      await page.goto('#/my-iflow')
      // The visitor is asked to sign in on the way, and must then land on the linked screen in the
      // company's colours.
      if (!isMember) await signInByHand(page)
      await expect(page.locator('.page-header')).toHaveCSS('background-color', RED)
    })
})

test.describe('a strict company', () => {
  test.use({ company: 'strict' })

  test('lets nothing out, and has its documents name their reader', async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('#/study/course/detail/course-13')
    await page.getByText('课程讲义').tap()
    await expect(page.locator('.watemark-wp')).toBeVisible()
    await expect(page.getByRole('button', { name: '收藏' })).toBeVisible()
    await expect(page.getByRole('button', { name: '分享到' })).toBeHidden()
    await page.getByText('课程讲解').tap()
    await expect(page.locator('.video-watermark')).toHaveText('林晓-产品研发中心')
    await page.goto('#/activity/gensee/create/0')
    await expect(page.getByText('您没有发起直播的权限')).toBeVisible()
  })
})

test.describe('a company without Chinese', () => {
  test.use({ company: 'english' })

  test('is English from the first start on', async ({ page, demo }) => {
    await signIn(page, demo)
    await page.goto('')
    await expect(page.getByText('Picked for you')).toBeVisible()
    await page.goto('#/profile/language')
    await page.getByRole('radio', { name: '简体中文' }).tap()
    await page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).tap()
    await expect(page.getByText('Not support switching languages')).toBeVisible()
    // The refused change must not leave the other language marked as chosen.
    await expect(page.getByRole('radio', { name: 'English' })).toBeChecked()
  })
})
