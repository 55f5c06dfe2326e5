/*
 * Opens the client's sign-in pages in a browser against the demo back end and checks who ends up
 * signed in, what was sent and what stays on the device. A test usually visits one of the
 * `-auth.html` addresses with a code or ticket, waits for the address it leads to, and then looks
 * for the member's name on the profile page or in the demo's record of requests. The `demo`
 * fixture holds the state on the server's side, which tests change before the step that depends on
 * it. Waits for a request or a load are set up before the navigation that causes them, as the
 * event could otherwise pass unseen.
 */
import { createCipheriv } from 'node:crypto'
import type { Page } from '@playwright/test'
import { group } from '../demo/company/members'
import type { Demo } from '../demo/server'
import { expect, holdBack, letFrame, signIn, signInByHand, test, visit } from './fixtures'
import { type Platform, installShell } from './shell'

const exchanges = (demo: Demo) =>
  demo.state.requests.filter(({ path }) => path.includes('/security-center/'))

const signedIn = async (page: Page) => {
  await page.goto('#/home/profile')
  await expect(page.getByText('林晓')).toBeVisible()
}

const COMPANY = group.id

const TICKET_KEY = 'kR7vTq2mZx9LwB4nHs8JcD3fGy6PaE5u'
/**
 * Repeats the first 8 bytes of the key to the 24 that `des-ede3` needs, which amounts to single
 * DES with those 8 bytes. The mode takes no initialisation vector, hence `null`. Padding fills
 * whole blocks of 8: `learner.1` has 9 bytes, becomes 16, and comes out as 24 Base64 characters.
 * Base64 may hold `+`, `/` and `=`, so callers encode the result before it goes into an address.
 */
const enciphered = (text: string) => {
  const des = Buffer.from(TICKET_KEY).subarray(0, 8)
  const cipher = createCipheriv('des-ede3', Buffer.concat([des, des, des]), null)
  return cipher.update(text, 'utf8', 'base64') + cipher.final('base64')
}

/**
 * `sent` lists what the exchange must carry at least, and `query` is a piece of the address the
 * client then has. In `state` a comma parts the company from the path to open, and `@` stands
 * where that path would have `&`. In the last row the company sent comes from `companyId`, while
 * `state` only turns up as `company_id=s`.
 */
const ways: { name: string; platform: Platform; address: string; sent: object; query: string }[] = [
  {
    name: 'DingTalk',
    platform: 'dingtalk',
    address: `dingtalk-auth.html?code=learner.1&state=${COMPANY},/profile/setting?a=1@b=2`,
    sent: { code: 'learner.1', companyId: COMPANY, type: '1', loginType: '1' },
    query: 'controlsSwitch=0',
  },
  {
    name: 'WeCom on a phone',
    platform: 'wxwork',
    address: `work-wechat-auth.html?code=learner.1&state=${COMPANY}&qrswitch=1`,
    sent: { code: 'learner.1', companyId: COMPANY, loginType: '4' },
    query: 'controlsSwitch=1',
  },
  {
    name: 'WeChat',
    platform: 'wechat',
    address: `wechat-auth.html?code=learner.1&state=${COMPANY}&qrswitch=1`,
    sent: { code: 'learner.1', companyId: COMPANY },
    query: 'controlsSwitch=1',
  },
  {
    name: 'another enterprise app',
    platform: 'wechat',
    address: `wechat-auth.html?code=learner.1&state=s&companyId=${COMPANY}&type=7`,
    sent: { code: 'learner.1', companyId: COMPANY, type: '7' },
    query: 'company_id=s',
  },
]

for (const { name, platform, address, sent, query } of ways) {
  test(`${name} signs a member in`, async ({ page, demo }) => {
    await visit(page)
    await installShell(page, { platform })
    // A server that reads sessions from a copy, which is behind.
    demo.state.control.disturbances = [
      { path: 'system/setting', status: 401, errorCode: 90130, times: 1 },
    ]
    await page.goto(address)
    await expect(page).toHaveURL(
      (url) => url.pathname === '/app/wechat/' && url.search.includes(query),
    )
    // An array given to `toMatchObject` must match in length too, so exactly one exchange took
    // place. The 401 set up above must therefore not have made the client spend its code a second
    // time.
    expect(exchanges(demo)).toMatchObject([{ query: sent }])
    await signedIn(page)
  })
}

// The flow carries each answer itself.
test(
  'a session that began on an encrypted line never goes out on another one',
  { tag: '@goodLine' },
  async ({ page, demo }) => {
    const site = 'https://learn.example'
    await page.route(`${site}/**`, async (route) => {
      const response = await route.fetch({ url: route.request().url().replace(site, demo.url) })
      // In HTML the demo's own address is replaced by the encrypted one, so that nothing the page
      // takes from there leads off that line. Other answers are passed on untouched.
      if (!response.headers()['content-type']?.includes('html')) return route.fulfill({ response })
      const body = (await response.text()).replaceAll(demo.url, site)
      return route.fulfill({ body, contentType: 'text/html' })
    })
    const cookies = async () =>
      (await page.context().cookies()).map(({ name, secure }) => [name, secure])
    await visit(page)
    await page.goto(`${site}/app/wechat/dingtalk-auth.html?code=learner.1&state=${COMPANY}`)
    await expect(page).toHaveURL(/#\/home$/)
    expect(await cookies()).toEqual([['authorization', true]])

    // The form can only be tried once the first session is gone from the cookies and from
    // `save_cookie`. The query `?again` then makes the browser load the document anew; a changed
    // fragment alone would keep the running page and what it has in memory.
    await page.context().clearCookies()
    await page.evaluate(() => localStorage.removeItem('save_cookie'))
    await page.goto(`${site}/app/wechat/?again#/login`)
    await signInByHand(page)
    await expect(page).toHaveURL(/#\/home$/)
    expect(await cookies()).toEqual([['authorization', true]])
  },
)

test('the member who comes by a messenger finds nothing of the one before', async ({
  page,
  demo,
}) => {
  await signIn(page, demo, 'emma')
  await page.goto('#/home/profile')
  await expect(page.getByText('Emma Clarke')).toBeVisible()
  // Her name also stands among the lecturers on everybody's home page.
  const { email } = demo.state.account.members.find(({ name }) => name === 'emma')!
  const storage = () => page.evaluate(() => JSON.stringify(localStorage))
  // The address has to be seen in the storage first. Otherwise its absence at the end would also
  // hold if it had never been stored.
  await expect.poll(storage).toContain(email)
  await page.goto(`dingtalk-auth.html?code=learner.1&state=${COMPANY}`)
  await expect(page).toHaveURL(/app\/wechat\/\?/)
  await signedIn(page)
  expect(await storage()).not.toContain(email)
})

test.describe('where companies have sites of their own', () => {
  test.use({ pageSettings: { _isOpenChangeSite_: true } })

  test('a messenger signs in at its own, whatever the form has chosen before', async ({ page }) => {
    await visit(page)
    await page.goto('#/login')
    await page.evaluate(() => {
      localStorage.setItem('_app_url_temp_changeCompanyName', '1')
      localStorage.setItem('_app_url_temp_root', 'https://branch.example')
    })
    const asked: string[] = []
    page.on('request', (request) => asked.push(request.url()))
    await page.goto(`dingtalk-auth.html?code=learner.1&state=${COMPANY}`)
    await expect(page).toHaveURL(/app\/wechat\/\?/)
    await signedIn(page)
    expect(asked.filter((url) => url.startsWith('https://branch.example'))).toEqual([])
  })
})

// Both tabs belong to one browser context and share its cookies and `localStorage`, so the second
// sign-in replaces what the first tab had stored. The first tab must still go on with its own
// session until the server ends that one.
test('two members in two tabs: each goes on as themselves, and whose session ended gives way at home', async ({
  page,
  demo,
}) => {
  const profile = (tab: Page, name: string) =>
    expect(tab.locator('.app-main').getByText(name)).toBeVisible()
  await signIn(page, demo)
  await page.goto('#/home/profile')
  await profile(page, '林晓')
  const other = await page.context().newPage()
  await visit(other)
  await other.goto(`${demo.url}/app/wechat/dingtalk-auth.html?code=emma.1&state=${COMPANY}`)
  await expect(other).toHaveURL(/#\/home$/)
  await other.goto(`${demo.url}/app/wechat/#/home/profile`)
  await profile(other, 'Emma Clarke')

  const lines: string[] = []
  page.on('websocket', (line) => lines.push(line.url()))
  const emma = await other.evaluate(() => localStorage.getItem('save_cookie')!.split('__')[1]!)
  await page.goto('#/study/course/detail/course-1')
  await expect.poll(() => lines).toHaveLength(1)
  expect(lines[0]).not.toContain(emma)

  await page.goto('#/home')
  await expect(page.getByRole('button', { name: '切换首页' })).toBeVisible()
  for (const session of demo.state.account.sessions.values())
    if (session.member.name === 'learner') session.endedBy = 90901
  // The step to `#/profile/myexam` changes just the fragment, which loads no document. The `load`
  // awaited here therefore comes from the client starting itself anew, after which it takes up the
  // session in the shared storage, that of the second member.
  const anew = page.waitForEvent('load')
  await page.goto('#/profile/myexam')
  await anew
  await expect(page).toHaveURL(/#\/home$/)
  expect(await page.evaluate(() => localStorage.getItem('learner_state'))).not.toContain('林晓')
  await page.goto('#/home/profile')
  await profile(page, 'Emma Clarke')
})

test('a refused code leads to the sign-in, which opens the path afterwards', async ({ page }) => {
  await visit(page)
  // The first `@` ends the path, the second parts two parameters. `from` comes through as a pair,
  // but the `=` of `token` arrives as `%3D`, so the login address has no parameter called `token`.
  // After the sign-in just the path is opened, without either of them.
  const path = '/profile/setting@from=群聊@token=stolen'
  await page.goto(`dingtalk-auth.html?code=nobody&state=${COMPANY},${path}`)
  const from = encodeURIComponent('群聊')
  await expect(page).toHaveURL(
    (url) => url.hash === `#/login?loginPath=/profile/setting&from=${from}&token%3Dstolen`,
  )
  await signInByHand(page)
  await expect(page).toHaveURL(/#\/profile\/setting$/)
})

for (const [name, answer] of [
  ['dingtalk', { status: 502 }],
  ['work-wechat', undefined],
] as const)
  // Their sessions are refused and lost as each test says.
  test(
    `who comes by ${name} once more, while no session is to be had, goes on with theirs`,
    { tag: '@goodLine' },
    async ({ page }) => {
      const enter = (code: string) =>
        page.goto(`${name}-auth.html?code=${code}&state=${COMPANY},/study/course/detail/course-1`)
      await visit(page)
      await enter('learner.1')
      await expect(page).toHaveURL(/#\/study\/course\/detail\/course-1$/)
      await page.goto('#/home')
      const exchange = '**/free-login/auth?*'
      await page.route(exchange, (route) => (answer ? route.fulfill(answer) : route.abort()))
      await enter('learner.2')
      await expect(page).toHaveURL(/#\/study\/course\/detail\/course-1$/)
      await signedIn(page)
      // From here on the demo answers again and refuses `nobody`. A refusal leads to the form,
      // although a session was in use a moment before.
      await page.unroute(exchange)
      await enter('nobody')
      await expect(page).toHaveURL(/#\/login\?/)
      // Some back ends refuse by such a status.
      const json = { errorCode: 90144 }
      // A 500 with an error code in its body counts as a refusal, unlike the bare 502 above, which
      // counts as no answer.
      await page.route(exchange, (route) => route.fulfill({ status: 500, json }))
      await enter('nobody')
      await expect(page).toHaveURL(/#\/login\?/)
    },
  )

for (const name of ['dingtalk', 'work-wechat', 'wechat', 'free'])
  test.describe(name, () => {
    test.use({ pageSettings: { deployment: { ticketKey: TICKET_KEY } } })

    const enter = (page: Page, code: string) =>
      page.goto(
        name === 'free'
          ? `free-auth.html?ticket=${encodeURIComponent(enciphered(code))}&companyId=${COMPANY}&ticketType=1`
          : `${name}-auth.html?code=${code}&state=${COMPANY}`,
      )

    // A code works once.
    test(
      'a refused link ends the session of another code, and none that began by the form',
      { tag: '@goodLine' },
      async ({ page, demo }) => {
        demo.state.ticketKey = TICKET_KEY
        await visit(page)
        // The second round sends a code that is used up. Its refusal must not end the session,
        // because that session began with the same code.
        for (const code of ['learner.1', 'learner.1']) {
          await enter(page, code)
          await expect(page).toHaveURL(/#\/home$/)
        }
        await signedIn(page)
        // This refused code is not the one the running session began with, so here the session
        // does end.
        await enter(page, 'emma')
        await expect(page).toHaveURL(/#\/login\?/)
        await signInByHand(page, 'emma')
        await expect(page).toHaveURL(/#\/home$/)
        await enter(page, 'nobody')
        await expect(page).toHaveURL(/#\/home$/)
        await page.goto('#/home/profile')
        await expect(page.locator('.app-main').getByText('Emma Clarke')).toBeVisible()
      },
    )

    // The flow loses answers itself.
    test(
      'an answer that gets lost asks nobody for a password',
      { tag: '@goodLine' },
      async ({ page, demo }) => {
        demo.state.ticketKey = TICKET_KEY
        await visit(page)
        // Remembers the paths that have lost an answer, so that each fails once and gets through
        // the next time. Navigations are let through, since a lost document would leave no client
        // that could try again.
        const lost = new Set<string>()
        await page.route(/\/security-center\/.*\/auth\?|\/app\/wechat\/$/, (route) => {
          const { pathname } = new URL(route.request().url())
          if (route.request().isNavigationRequest() || lost.has(pathname)) return route.continue()
          lost.add(pathname)
          return route.fulfill({ status: 502 })
        })
        await enter(page, 'learner.1')
        await expect(page).toHaveURL(/#\/home$/)
        await signedIn(page)
      },
    )
  })

// The flow holds the answers back itself.
test(
  'a crowd at the security centre keeps nobody out, and holds up nobody whose session is here',
  { tag: '@goodLine' },
  async ({ page }) => {
    await page.clock.install()
    await visit(page)
    // Opens the page with the answer held back and moves the clock only once the request is out; a
    // timer that starts with the request would otherwise miss the jump. The result is the function
    // that lets the answer go.
    const enter = async (code: string, seconds: number) => {
      const asked = page.waitForRequest('**/free-login/auth?*')
      const letGo = await holdBack(page, '**/free-login/auth?*')
      await page.goto(`dingtalk-auth.html?code=${code}&state=${COMPANY}`)
      await asked
      await page.clock.fastForward(seconds * 1000)
      return letGo
    }
    const letGo = await enter('learner.1', 22)
    letGo()
    await expect(page).toHaveURL(/#\/home$/)
    await signedIn(page)
    // A session is there by now. The answer stays held, as the returned function isn't called, and
    // yet the client must open after 16 seconds.
    await enter('learner.2', 16)
    await expect(page).toHaveURL(/#\/home$/)
  },
)

test('a crafted value stays one value', async ({ page, demo }) => {
  // `%26` and `%3D` decode to `&` and `=`, so the code reads `a&companyId=x`. It has to be encoded
  // again when it is passed on, or the request would carry a second `companyId`. The state is
  // tried likewise, with a `#` as well.
  await page.goto(`wechat-auth.html?code=a%26companyId%3Dx&state=${COMPANY}%26token%3Dstolen%23`)
  await expect(page).toHaveURL(
    (url) => url.searchParams.get('company_id') === `${COMPANY}&token=stolen#`,
  )
  expect(exchanges(demo)[0]!.query).toMatchObject({ code: 'a&companyId=x' })
})

test('WeCom on a desktop hands the session to the desktop site and keeps none', async ({
  browser,
  demo,
}) => {
  const userAgent = 'Mozilla/5.0 (Windows NT 10.0) MicroMessenger/7.0 wxwork/4.1'
  const context = await browser.newContext({ userAgent })
  const page = await context.newPage()
  await page.route(
    ({ pathname }) => pathname === '/',
    (route) => route.fulfill({ body: '' }),
  )
  await page.goto(`${demo.url}/app/wechat/work-wechat-auth.html?code=learner.1&state=${COMPANY}`)
  await expect(page).toHaveURL(/\/#\/access_token=.+&state=\/home&lang=cn$/)
  expect(await context.cookies()).toEqual([])
  await context.close()
})

test.describe('login tickets', () => {
  const open = (page: Page, ticket: string, more = '') =>
    page.goto(
      `free-auth.html?ticket=${encodeURIComponent(ticket)}&companyId=${COMPANY}&qrswitch=1${more}`,
    )

  test('without a key of the deployment the page does nothing', async ({ page, demo }) => {
    await open(page, enciphered('系统&learner.1&0'))
    await expect(page).toHaveURL(/app\/wechat\/\?/)
    expect(exchanges(demo)).toEqual([])
  })

  test.describe('with a key', () => {
    test.use({ pageSettings: { deployment: { ticketKey: TICKET_KEY } } })
    // `ticketType` tells the shapes apart. Without it the member code stands between two other
    // fields joined by `&`, with `1` it is the whole enciphered text, and with `2` it travels as
    // it is.
    const tickets = [
      ['the usual ticket', enciphered('系统&learner.1&0'), ''],
      ['a ticket passed on as it is', enciphered('learner.1'), '&ticketType=1'],
      ['a plain member code', 'learner.1', '&ticketType=2'],
    ] as const
    for (const [name, ticket, more] of tickets) {
      // A ticket works once.
      test(`${name} signs in`, { tag: '@goodLine' }, async ({ page, demo }) => {
        demo.state.ticketKey = TICKET_KEY
        await visit(page)
        await open(page, ticket, more)
        await expect(page).toHaveURL(/app\/wechat\/\?/)
        await signedIn(page)
        const flag = await page.evaluate(() => sessionStorage.getItem('freeAuthAppScan'))
        expect(JSON.parse(flag!)).toEqual({ qrSwitch: '1', companyId: COMPANY })
      })
    }

    // The last column is the number of exchanges expected. In a frame of the client's own origin
    // it is 0 although framing is allowed there, so the permission alone doesn't get a ticket
    // redeemed.
    for (const [site, isLet, count] of [
      ['another site', false, 0],
      ['a site that may frame the client', true, 1],
      ['the client itself', true, 0],
    ] as const) {
      test(`in a frame of ${site} a ticket signs in: ${count}`, async ({ page, demo }) => {
        demo.state.ticketKey = TICKET_KEY
        // Both host names lead to the same demo, but to the browser they are two origins.
        const other = demo.url.replace('localhost', '127.0.0.1')
        const portal = `${site === 'the client itself' ? demo.url : other}/portal`
        const ticket = encodeURIComponent(enciphered('系统&learner.1&0'))
        const address = `${demo.url}/app/wechat/free-auth.html?ticket=${ticket}&companyId=${COMPANY}`
        await page.route(portal, (route) =>
          route.fulfill({ contentType: 'text/html', body: `<iframe src="${address}"></iframe>` }),
        )
        const pages = /\/app\/wechat\/(free-auth\.html)?(\?|$)/
        await letFrame(page, pages, isLet ? [other, demo.url] : [])
        await page.goto(portal)
        await expect.poll(() => page.frames()[1]?.url()).toMatch(/app\/wechat\/\?/)
        expect(exchanges(demo)).toHaveLength(count)
      })
    }

    test('a broken ticket leads to the client without a session', async ({ page, demo }) => {
      demo.state.ticketKey = TICKET_KEY
      await open(page, 'broken')
      await expect(page).toHaveURL(/app\/wechat\/\?/)
      expect(exchanges(demo)).toMatchObject([{ query: { code: '', loginType: '2' } }])
      expect(await page.evaluate(() => localStorage.getItem('save_cookie'))).toBeNull()
    })
  })
})
