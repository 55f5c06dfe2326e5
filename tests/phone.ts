import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type BrowserContext, type Page, chromium } from '@playwright/test'
import config from '../playwright.config'
import type { Demo } from '../demo/server'
import { signIn } from './fixtures'

export interface Phone {
  /** Opens an address of the client; what earlier starts left on the disk is there. */
  start: (path: string) => Promise<Page>
  /** Ends the browser as the system does, without a word to its pages. */
  kill: () => Promise<void>
  /** Throws the phone away. */
  end: () => Promise<void>
}

/** A phone whose browser can be killed and started again. `prepare` is done before each start. */
export function phoneOf(
  demo: Demo,
  username = 'learner',
  prepare: (page: Page) => Promise<unknown> = async () => {},
): Phone {
  const folder = mkdtempSync(join(tmpdir(), 'phone-'))
  let context: BrowserContext | undefined

  async function kill(): Promise<void> {
    if (!context) return
    const closed = context.waitForEvent('close', { timeout: 0 })
    const browser = await context.browser()!.newBrowserCDPSession()
    const { processInfo } = await browser.send('SystemInfo.getProcessInfo')
    const { id } = processInfo.find(({ type }) => type === 'browser')!
    // It has a group of its own with its helpers.
    const [, group] = /\) \S+ \d+ (\d+)/.exec(readFileSync(`/proc/${id}/stat`, 'utf8'))!
    process.kill(-Number(group), 'SIGKILL')
    await closed
    context = undefined
  }

  return {
    async start(path) {
      const { launchOptions, viewport, hasTouch, isMobile, locale } = config.use!
      context = await chromium.launchPersistentContext(folder, {
        ...launchOptions,
        viewport: viewport!,
        hasTouch: hasTouch!,
        isMobile: isMobile!,
        locale: locale!,
      })
      const page = context.pages()[0] ?? (await context.newPage())
      await prepare(page)
      await signIn(page, demo, username)
      await page.goto(`${demo.url}/app/wechat/${path}`)
      return page
    },
    kill,
    async end() {
      await context?.close()
      rmSync(folder, { recursive: true, force: true, maxRetries: 5 })
    },
  }
}
