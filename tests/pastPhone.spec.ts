/*
 * Puts notes into the browser's localStorage before the client starts, then checks what the client
 * makes of them: a site chosen earlier, another member's data, or no room at all. `remember`
 * writes through an init script, while the tests with a full storage fill it from a blank page of
 * the same origin. Results are read from the screen, from the requests that leave the page and
 * from the demo's own state.
 */
import type { Page } from '@playwright/test'
import { group } from '../demo/company/members'
import { expect, signIn, signInByHand, signOut, test, visit } from './fixtures'
import { ALL } from './world'

test.use({ without: ALL })

/** What earlier clients, and members who have signed out, leave on a phone. */

const remember = (page: Page, notes: Record<string, unknown>) =>
  page.addInitScript((all) => {
    // An init script runs again at each load. The mark in sessionStorage outlasts a reload in the
    // same tab, so the notes are written once, and what the client has since removed or replaced
    // stays that way.
    if (sessionStorage.getItem('remembered')) return
    sessionStorage.setItem('remembered', 'true')
    for (const [key, note] of Object.entries(all))
      localStorage.setItem(key, typeof note === 'string' ? note : JSON.stringify(note))
  }, notes)

const home = (page: Page) => page.getByRole('button', { name: '切换首页' })

test('a site that was chosen once gets nothing where the deployment switches none', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await remember(page, {
    _app_url_temp_root: 'http://old-site.example',
    _app_url_temp_changeCompanyName: '1',
  })
  const elsewhere: string[] = []
  // Listening begins before the first load, so a request to the old site counts at the start as
  // well as after signing out and in again.
  page.on('request', (one) => {
    if (one.url().includes('old-site')) elsewhere.push(one.url())
  })
  await page.goto('')
  await expect(home(page)).toBeVisible()
  await signOut(page)
  await signInByHand(page)
  await expect(home(page)).toBeVisible()
  expect(elsewhere).toEqual([])
})

test('what another member left on the phone is not taken for this one’s', async ({
  page,
  demo,
}) => {
  const [ada, ben] = demo.state.account.members.map(({ id }) => id) as [string, string]
  const study = { id: 'section-1', courseId: 'course-1', studyTime: 40, userId: ben }
  await signIn(page, demo)
  await remember(page, {
    cache_login_key: { _uname: 'learner', userid: ada },
    localStorage_cache_user_data: { currentUser: { id: ben, name: 'ben' } },
    learner_state: {
      home: { homeFeedBackValue: '我的主管总是迟到' },
      sys: { settingData: { currentUser: { id: ben } } },
    },
    'app.common.offcsdao': [{ ...study, createTime: 1_790_000_000_000 }],
  })
  // The settings answer four seconds late, which leaves time for ben's notes to show if the client
  // relied on them.
  demo.state.control.disturbances = [{ path: 'system/setting', delay: 4000 }]
  await page.goto('#/study/course/index')
  await expect(page.getByText('新员工入职第一课')).toBeVisible()
  const known = () => page.evaluate(() => localStorage.getItem('localStorage_cache_user_data'))
  await expect.poll(known).toContain(ada)
  // What is left to send goes when the client has a moment.
  await page.waitForTimeout(2000)
  // The study record that carries ben's id would turn up here if it were sent in ada's session.
  expect(demo.state.study.offline).toEqual([])
  await page.goto('#/feedBack')
  await expect(page.getByRole('textbox').first()).toHaveValue('')
})

test.describe('with a full storage', () => {
  /** Fills it to the last letter. */
  const fill = (page: Page, key: string) =>
    page.evaluate((name) => {
      localStorage.removeItem(name)
      const used = Object.entries(localStorage).reduce((sum, note) => sum + note.join('').length, 0)
      // Keys count as well as values. With 1,000 characters in other notes and the 14 of
      // `answer_records`, 5,242,880 - 1,000 - 14 leaves 5,241,866 to write. The key is removed
      // first, or its old value would be counted as used.
      localStorage.setItem(name, 'x'.repeat(5 * 1024 * 1024 - used - name.length))
    }, key)

  /** A page of the site before any client runs there. */
  async function fillFirst(page: Page, key: string): Promise<void> {
    // localStorage belongs to an origin, so this page must come from the site's own address; its
    // body holds no script that could touch the storage before it is full.
    await page.route('**/empty', (route) =>
      route.fulfill({ contentType: 'text/html', body: '<title>empty</title>' }),
    )
    await page.goto('empty')
    await fill(page, key)
  }

  const isMine = async (page: Page) => {
    await page.goto('#/home/profile')
    await expect(page.getByText('林晓')).toBeVisible()
  }

  test('who is signed in gets in, and so does who signs in', async ({ page, demo }) => {
    await signIn(page, demo, 'emma')
    await fillFirst(page, 'answer_records')
    await page.goto('')
    await expect(home(page)).toBeVisible()
    await signOut(page)
    // Answers that still wait to be sent make room for nobody.
    await fill(page, 'increment_answers')
    await signInByHand(page)
    await expect(home(page)).toBeVisible()
    // After a reload the member has to be known from what was kept, although the storage was full
    // at sign-in.
    await page.reload()
    await isMine(page)
    expect(await page.evaluate(() => localStorage.getItem('increment_answers'))).toContain('xxx')
  })

  test('a messenger brings its member in', async ({ page }) => {
    await visit(page)
    await fillFirst(page, 'exam_detail_records')
    await page.goto(`work-wechat-auth.html?code=learner.1&state=${group.id}`)
    await expect(page).toHaveURL(/app\/wechat\/\?/)
    await isMine(page)
  })
})

test.describe('where companies have sites of their own', () => {
  test.use({ pageSettings: { _isOpenChangeSite_: true, companyId: '' } })

  test('a member whose company has moved signs out, and in at the new site', async ({
    page,
    demo,
  }) => {
    await signIn(page, demo)
    await remember(page, {
      _app_url_temp_root: 'http://127.0.0.1:9',
      _app_url_temp_changeCompanyName: '1',
    })
    await signOut(page)
    await page.getByPlaceholder('学习平台名称').fill('青澜集团')
    await signInByHand(page)
    await expect(home(page)).toBeVisible()
  })
})
