import { spawn } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import { WebSocket, WebSocketServer } from 'ws'
import type { Engine } from './engine'

/** A Chromium of years ago, in a phone's size. */
export async function openChromium(version: number): Promise<Engine> {
  const profile = mkdtempSync(join(tmpdir(), 'chromium-'))
  const program = spawn(
    `node_modules/.cache/chromium-${version}/chromium`,
    [
      '--headless',
      '--no-sandbox',
      '--no-zygote',
      '--disable-gpu',
      '--disable-dev-shm-usage',
      '--remote-debugging-port=0',
      `--user-data-dir=${profile}`,
    ],
    { stdio: ['ignore', 'ignore', 'pipe'] },
  )
  // Also where a test fails before it could close it.
  process.once('exit', () => program.kill())
  const ended = new Promise<never>((_, reject) => {
    program.once('error', reject)
    program.once('exit', (code) => reject(new Error(`Chromium ${version} ended: ${code}`)))
  })
  ended.catch(() => {})
  const address = new Promise<string>((resolve) => {
    program.stderr.on('data', (text) => {
      const [found] = /ws:\S+/.exec(String(text)) ?? []
      if (found) resolve(found)
    })
  })
  const interpreter = interpret(await Promise.race([address, ended]))
  const browser = await chromium.connectOverCDP(interpreter.address)
  const context = await browser.newContext({
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    isMobile: true,
  })
  const page = await context.newPage()
  const errors: string[] = []
  page.on('pageerror', (error) => errors.push(error.stack ?? error.message))

  return {
    async open(to) {
      errors.length = 0
      await page.goto(to)
    },
    run: (task, ...given) =>
      page.evaluate(`(${task})(...${JSON.stringify(given)})`) as ReturnType<Engine['run']> as never,
    tap: (x, y) => page.touchscreen.tap(x, y),
    type: (text) => page.keyboard.type(text),
    give: (path) => page.setInputFiles('input[type=file]', path),
    picture: async (path) => void (await page.screenshot({ path })),
    errors: async () => errors,
    async close() {
      await browser.close()
      interpreter.close()
      program.kill()
      await ended.catch(() => {})
      rmSync(profile, { recursive: true, force: true })
    },
  }
}

interface Message {
  id?: number
  sessionId?: string
  method?: string
  params?: { targetInfo?: { targetId: string } }
  result?: { targetId?: string }
  error?: { code: number }
}

const UNKNOWN_COMMAND = -32601
const OWN_ID = -1

/**
 * Stands between the test runner and the browser. An old one lacks commands, none of which matters here,
 * and the oldest has to be asked to report on a page that it opens.
 */
function interpret(browserAddress: string) {
  const server = new WebSocketServer({ port: 0 })
  server.on('connection', (runner) => {
    const browser = new WebSocket(browserAddress, { perMessageDeflate: false })
    const isOpen = new Promise((resolve) => browser.once('open', resolve))
    const reported = new Set<string>()
    let opened = ''

    runner.on('message', async (data) => {
      await isOpen
      browser.send(String(data))
    })
    browser.on('message', (data) => {
      const text = String(data)
      const { id, sessionId, method, params, result, error } = JSON.parse(text) as Message
      if (method === 'Target.attachedToTarget') reported.add(params!.targetInfo!.targetId)
      const targetId = result?.targetId
      if (targetId && !reported.has(targetId)) {
        opened = text
        const ask = { id: OWN_ID, method: 'Target.attachToTarget' }
        return browser.send(JSON.stringify({ ...ask, params: { targetId, flatten: true } }))
      }
      if (id === OWN_ID) return runner.send(opened)
      if (error?.code === UNKNOWN_COMMAND)
        return runner.send(JSON.stringify({ id, sessionId, result: {} }))
      runner.send(text)
    })
    runner.on('close', () => browser.close())
  })
  const { port } = server.address() as AddressInfo
  return { address: `ws://localhost:${port}`, close: () => server.close() }
}
