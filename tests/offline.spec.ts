/*
 * Records study time through the page's store at moments when it can't be sent as usual, and
 * checks what the demo server has counted in the end. The first test, run once for each platform,
 * goes from two members' offline study through a refused delivery and a good one to a start as the
 * other member. The second records study after signing out and expects it with the next login.
 * Both judge by `demo.state.study.offline`, the server's own list.
 */
import { signIn as openSession } from '../demo/account'
import { expect, signIn, signOut, test } from './fixtures'
import { installShell } from './shell'
import { exposeStore } from './store'

for (const platform of ['android', 'ios'] as const) {
  test(`${platform}: study without a network counts for the member who studied`, async ({
    page,
    demo,
  }) => {
    const engines: string[] = []
    page.on('request', (request) => {
      if (request.url().endsWith('.wasm')) engines.push(request.url())
    })
    const shell = await installShell(page, { platform })
    await signIn(page, demo)
    await exposeStore(page)
    await page.goto('')
    const home = page.getByRole('link', { name: '首页' })
    await home.waitFor()

    const [ada, ben] = demo.state.account.members.map(({ id }) => id) as [string, string]
    // `none` comes first so that `wifi` is a change each time, also on the second call, when the
    // network is already up.
    const reconnect = async () => {
      await shell.network('none')
      await shell.network('wifi')
    }
    const counted = () =>
      demo.state.study.offline.map(({ memberId, sectionId, studyTime }) => [
        memberId,
        sectionId,
        studyTime,
      ])

    await shell.network('none')
    await page.evaluate(
      ([first, second]) => {
        const study = (userId: string, studyTime: number) =>
          window.appStore.dispatch('addOffStudyTime', {
            offInfo: {
              id: 'section-1',
              courseId: 'course-1',
              studyTime,
              createTime: 1_790_000_000_000,
            },
            userId,
            type: 'course',
          })
        // The first member's 30 and 45 stand on both sides of the second's 20, for the same
        // section: the server must end up with 75 and 20, kept apart by member.
        return Promise.all([study(first, 30), study(second, 20), study(first, 45)])
      },
      [ada, ben] as const,
    )
    await page.reload()
    await home.waitFor()
    const address = 'course-front/batch-study-progress'
    // Listening starts before the reconnect, as the refusal could otherwise pass unheard.
    const refused = page.waitForResponse((reply) => reply.url().endsWith(address))
    demo.state.control.disturbances = [{ path: address, status: 500 }]
    await reconnect()
    await refused
    expect(counted()).toEqual([])
    demo.state.control.disturbances = []
    await reconnect()
    await expect.poll(counted).toEqual([[ada, 'section-1', 75]])

    const session = openSession(demo, demo.state.account.members[1]!)
    await page.evaluate((token) => {
      // The cached user goes, the new token is stored and the old cookie expires, so that the
      // reload starts as the second member, whose 20 has waited until now.
      localStorage.removeItem('localStorage_cache_user_data')
      localStorage.setItem('save_cookie', `authorization=${token}`)
      document.cookie = 'authorization=; max-age=0; path=/'
    }, `${session.token_type}__${session.access_token}`)
    // A start with a network sends what an earlier run recorded.
    await page.reload()
    // It leaves behind the first screen.
    await home.waitFor()
    await expect.poll(counted).toEqual([
      [ada, 'section-1', 75],
      [ben, 'section-1', 20],
    ])
    // A database engine could not be fetched without a network.
    expect(engines).toEqual([])
  })
}

test('study that waited goes with its organisation, however late a new session tells of it', async ({
  page,
  demo,
}) => {
  await signIn(page, demo)
  await exposeStore(page)
  await page.goto('')
  await signOut(page)
  await expect(page).toHaveURL(/#\/login$/)
  await page.evaluate(() =>
    window.appStore.dispatch('addOffStudyTime', {
      offInfo: {
        id: 'section-1',
        courseId: 'course-1',
        studyTime: 30,
        createTime: 1_790_000_000_000,
      },
      userId: 'member-1',
      type: 'course',
    }),
  )
  await page.reload()
  demo.state.control.disturbances = [{ path: 'system/setting', delay: 5000, times: 1 }]
  await page.getByPlaceholder('账号/邮箱').fill('learner')
  await page.getByPlaceholder('密码').fill('Learner-2026')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  // Arrays have to match in length here too, so a second row would fail.
  await expect.poll(() => demo.state.study.offline).toMatchObject([{ studyTime: 30 }])
})
