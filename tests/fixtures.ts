import {
  type Browser,
  type BrowserContext,
  type Page,
  expect,
  test as base,
} from '@playwright/test'
import { signIn as openSession } from '../demo/account'
import type { CompanyName } from '../demo/companies'
import type { Member } from '../demo/company/members'
import { type Demo, startDemo } from '../demo/server'
import { createState } from '../demo/system'
import { steadyHand } from './touch'
import { type Trait, type World, WECHAT, afterFirst, askAgain, worldOf } from './world'

interface Fixtures {
  /** A fresh back end that serves the built client, for this test alone. */
  demo: Demo
  /** Settings of the deployment that differ from the demo's. */
  pageSettings: Record<string, unknown>
  /** Another company than the world's. */
  company: CompanyName | undefined
  /** Errors that the page threw; a test that expects some empties the list. */
  pageErrors: string[]
  /** Traits of a drawn world that a flow can't stand. */
  without: Trait[]
  world: World
}

const worlds = new WeakMap<Page, World>()
const onBadLine = new WeakSet<Demo>()
const patient = new WeakSet<Page>()
/** Left open, they would call at a port that another flow's back end may get. */
const otherPhones: BrowserContext[] = []

async function bePatient(page: Page, demo: Demo): Promise<void> {
  if (!onBadLine.has(demo) || patient.has(page)) return
  patient.add(page)
  await askAgain(page, () => demo.state.control.isDisturbed)
}

const { OLD_CHROMIUM } = process.env

/** `tests/engines/config.ts` names the flows that also run in an old browser. */
const oldBrowser = OLD_CHROMIUM && {
  browser: [
    // The test runner wants a pattern here.
    // oxlint-disable-next-line no-empty-pattern
    async ({}, use: (browser: Browser) => Promise<void>) => {
      const { startChromium } = await import('./engines/chromium')
      const { browser, end } = await startChromium(Number(OLD_CHROMIUM))
      await use(browser)
      await end()
    },
    { scope: 'worker' },
  ] as [
    (none: object, use: (browser: Browser) => Promise<void>) => Promise<void>,
    { scope: 'worker' },
  ],
}

export const test = base.extend<Fixtures>({
  ...oldBrowser,
  pageSettings: [{}, { option: true }],
  company: [undefined, { option: true }],
  without: [[], { option: true }],
  world: async ({ without }, use, info) => {
    const world = worldOf(info, without)
    await use(world)
    if (process.env.WORLD && info.error) console.log(`${info.title}, in ${JSON.stringify(world)}`)
  },
  userAgent: async ({ userAgent, world }, use) => use(world.isInWeChat ? WECHAT : userAgent),
  page: async ({ page, world, demo }, use) => {
    worlds.set(page, world)
    await bePatient(page, demo)
    steadyHand(page)
    await use(page)
  },
  demo: async ({ pageSettings, company, world }, use) => {
    const { form, badLine, isLagging } = world
    const options = {
      page: pageSettings,
      company: company ?? world.company,
      form,
      badLine,
      isLagging,
    }
    const demo = await startDemo({ port: 0, ...options })
    if (badLine) onBadLine.add(demo)
    await use(demo)
    for (const phone of otherPhones.splice(0)) await phone.close()
    await demo.close()
    expect(demo.state.unknown, 'addresses that the back end does not know').toEqual([])
    expect(demo.state.faults, 'requests that the back end could not read').toEqual([])
  },
  baseURL: async ({ demo }, use) => use(`${demo.url}/app/wechat/`),
  pageErrors: [
    async ({ page }, use) => {
      const errors: string[] = []
      page.on('pageerror', (error) => errors.push(error.stack ?? error.message))
      page.on('console', (message) => {
        const text = message.text()
        // Whether another site answers is asked where it may be asked, and guessed elsewhere.
        if (/violates the following Content Security Policy(?!.*connect-src)/s.test(text))
          errors.push(text)
        if (/^No (?:screen stands at|module knows)/.test(text)) errors.push(text)
      })
      await use(errors)
      // What still answers a request must not fail the run.
      if (!page.isClosed()) await page.unrouteAll({ behavior: 'ignoreErrors' })
      expect(errors, 'errors on the page').toEqual([])
    },
    { auto: true },
  ],
})

export { expect }

/** For flows that share or reward something or create a live session, which a strict company forbids. */
export function allowAll({ state: { system } }: Demo): void {
  const usual = createState().rules
  for (const rule of ['SHARE_CONFIG', 'REWARD_RULE_CONFIG', 'LIVE_BROADCASE'])
    system.rules.set(rule, usual.get(rule))
}

/** Opens the client as a member who has been here before, without the walk through the start screens. */
export async function signIn(page: Page, demo: Demo, username = 'learner'): Promise<void> {
  const member = demo.state.account.members.find(({ name }) => name === username)!
  await bePatient(page, demo)
  const { way } = worlds.get(page) ?? {}
  worlds.delete(page)
  if (way === 'signIn') return signInOnTheWay(page, demo, member)
  if (way === 'reload')
    afterFirst(page, demo.state, (begins) => {
      page.once('framenavigated', begins)
      return page.reload()
    })
  const { token_type, access_token } = openSession(demo, member)
  await page.addInitScript((cookie) => {
    // Pages in frames are no clients, and may have no storage.
    if (window.parent !== window) return
    sessionStorage.setItem('prestart', 'true')
    if (localStorage.getItem('guided')) return
    localStorage.setItem('guided', 'true')
    localStorage.setItem('save_cookie', cookie)
  }, `authorization=${token_type}__${access_token}`)
}

/** Another phone of the same member, or somebody else's. */
export async function otherPhone(
  browser: Browser,
  demo: Demo,
  username = 'learner',
): Promise<Page> {
  const baseURL = `${demo.url}/app/wechat/`
  const context = await browser.newContext({ baseURL, hasTouch: true, isMobile: true })
  otherPhones.push(context)
  const page = await context.newPage()
  await signIn(page, demo, username)
  return page
}

/** Where the flow's first screen is open to visitors, it begins once more after the sign-in. */
async function signInOnTheWay(
  page: Page,
  { state }: Demo,
  { name, password }: Member,
): Promise<void> {
  await visit(page)
  afterFirst(page, state, async (begins, url) => {
    const account = page.getByPlaceholder(/^(账号\/邮箱|Account\/Email)$/)
    const address = page.url()
    const isAsked = await account.waitFor({ timeout: 5000 }).then(
      () => true,
      () => false,
    )
    if (!isAsked) await page.goto('#/login')
    const company = page.getByPlaceholder('学习平台名称')
    if (await company.isVisible()) await company.fill('青澜集团')
    await account.fill(name)
    await page.getByPlaceholder(/^(密码|Password)$/).fill(password)
    if (isAsked) begins()
    await submitSignIn(page)
    // Home comes first, and what was asked for on top of it.
    const opened = ({ href }: URL) => href.includes(url)
    if (isAsked) return page.waitForURL(opened, { timeout: 5000 }).catch(() => {})
    begins()
    await page.goto(address)
  })
}

/** On a bad line it may take a second tap, on a slow one the form goes late. */
async function submitSignIn(page: Page): Promise<void> {
  const button = page.getByRole('button', { name: /^(登录|Log in)$/ })
  await expect(async () => {
    if (await button.isVisible()) await button.click({ timeout: 1000 })
    await expect(page).not.toHaveURL(/#\/login/, { timeout: 5000 })
  }).toPass()
}

/** Signs in by the form that the flow has come to. */
export async function signInByHand(page: Page, username = 'learner'): Promise<void> {
  await page.getByPlaceholder('账号/邮箱').fill(username)
  await page.getByPlaceholder('密码').fill(`${username[0]!.toUpperCase()}${username.slice(1)}-2026`)
  await submitSignIn(page)
}

/** Skips the start screens for a visitor. */
export async function visit(page: Page): Promise<void> {
  await page.addInitScript(() => {
    if (window.parent !== window) return
    sessionStorage.setItem('prestart', 'true')
    localStorage.setItem('guided', 'true')
  })
}

/** Signs out as a member does: by the settings, confirming. */
export async function signOut(page: Page): Promise<void> {
  await page.goto('#/profile/setting')
  await page.getByRole('button', { name: '退出当前账号' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
}

/** Toasts and boxes come after the start: the code, and how they look. */
export const canSpeak = (page: Page): Promise<unknown> =>
  page.waitForFunction(() => {
    const files = performance.getEntriesByType('resource').map(({ name }) => name)
    return [/\/messages-.*js$/, /\/messages-.*css$/].every((kind) =>
      files.some((one) => kind.test(one)),
    )
  })

/** Seconds of study that this device keeps until the back end has counted them. */
export const keptStudy = (page: Page): Promise<number> =>
  page.evaluate(() =>
    Object.entries(localStorage)
      .filter(([key]) => /^work\/[^/]+\/study\//.test(key))
      .reduce((sum, [, row]) => sum + (JSON.parse(row).mine?.studyTime ?? 0), 0),
  )

/** Holds requests back while a test looks at the screen. The returned function lets them go. */
export async function holdBack(
  page: Page,
  url: string | RegExp,
  method?: 'POST',
): Promise<() => void> {
  let letGo = () => {}
  const isOver = new Promise<void>((resolve) => (letGo = resolve))
  await page.route(url, async (route) => {
    if (!method || route.request().method() === method) await isOver
    await route.continue()
  })
  return letGo
}

/** A web server that has kept an older policy: only the page itself knows which other sites may frame it. */
export const letFrame = (page: Page, pages: string | RegExp, origins: string[]): Promise<unknown> =>
  page.route(pages, async (route) => {
    const reply = await route.fetch()
    const { 'content-security-policy': _policy, ...headers } = reply.headers()
    const own = `"framingOrigins":${JSON.stringify(origins)}`
    const body = (await reply.text()).replace('"framingOrigins":[]', own)
    await route.fulfill({ status: 200, headers, body })
  })

/** Lets what is asked for there come late, in ms. */
export const slowDown = (page: Page, url: string | RegExp, by: number): Promise<unknown> =>
  page.route(url, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, by))
    await route.continue()
  })
