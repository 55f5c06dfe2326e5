/*
 * Runs an old Chromium as a child process and lets Playwright drive it over the DevTools protocol.
 * The address that the process prints goes to a relay on a local port, and Playwright connects to
 * that relay instead. The relay rewrites scripts on their way to the browser and changes some
 * answers on their way back. A context, from here or from another browser, is then wrapped as an
 * `Engine`, whose `close` has to end the browser behind it.
 */
import { spawn } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type Browser, type BrowserContext, chromium } from '@playwright/test'
import { transformSync } from 'esbuild'
import { WebSocket, WebSocketServer } from 'ws'
import type { Engine } from './engine'

/** A Chromium of years ago. */
export async function startChromium(
  version: number,
): Promise<{ browser: Browser; end: () => Promise<void> }> {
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
  // Never resolves: it rejects when the program can't be started or when it exits. In the race for
  // the address this makes a failed start an error instead of an endless wait.
  const ended = new Promise<never>((_, reject) => {
    program.once('error', reject)
    program.once('exit', (code) => reject(new Error(`Chromium ${version} ended: ${code}`)))
  })
  // `end()` kills the program too, and without a handler that exit would be an unhandled
  // rejection.
  ended.catch(() => {})
  const address = new Promise<string>((resolve) => {
    program.stderr.on('data', (text) => {
      const [found] = /ws:\S+/.exec(String(text)) ?? []
      if (found) resolve(found)
    })
  })
  const interpreter = interpret(await Promise.race([address, ended]))
  const browser = await chromium.connectOverCDP(interpreter.address)
  return {
    browser,
    // The order matters: the browser is closed while the relay still carries commands, and the
    // profile is removed only after the program has exited, since until then it could write there.
    async end() {
      await browser.close()
      interpreter.close()
      program.kill()
      await ended.catch(() => {})
      rmSync(profile, { recursive: true, force: true })
    },
  }
}

export const PHONE = { viewport: { width: 375, height: 812 }, hasTouch: true, isMobile: true }

/** The same in a phone's size. */
export async function openChromium(version: number): Promise<Engine> {
  const { browser, end } = await startChromium(version)
  return engineOf(await browser.newContext(PHONE), end)
}

export async function engineOf(context: BrowserContext, close: Engine['close']): Promise<Engine> {
  const page = await context.newPage()
  const errors: string[] = []
  page.on('pageerror', (error) => errors.push(error.stack ?? error.message))

  return {
    async open(to) {
      errors.length = 0
      await page.goto(to)
    },
    // The function travels as source text and its arguments as JSON, so a task can't use variables
    // from around it. `(hash) => …` with '/home' becomes `((hash) => …)(...["/home"])`.
    run: (task, ...given) =>
      page.evaluate(`(${task})(...${JSON.stringify(given)})`) as ReturnType<Engine['run']> as never,
    tap: (x, y) => page.touchscreen.tap(x, y),
    type: (text) => page.keyboard.type(text),
    give: (path) => page.setInputFiles('input[type=file]', path),
    picture: async (path) => void (await page.screenshot({ path })),
    // This is the live list, which `open` empties in place. To tell what is new, note its length
    // beforehand.
    errors: async () => errors,
    close,
  }
}

interface Message {
  id?: number
  sessionId?: string
  method?: string
  params?: { targetInfo?: { targetId: string } } & Partial<Record<Script, string>>
  result?: { targetId?: string }
  error?: { code: number }
}

const UNKNOWN_COMMAND = -32601
const OWN_ID = -1

/** Where a command has a script of the test runner's. */
type Script = 'expression' | 'functionDeclaration' | 'source'

/** What the runner's scripts take for granted. */
const FILLS = `
Element.prototype.checkVisibility = Element.prototype.checkVisibility || function () {
  return this.getClientRects().length > 0
}
String.prototype.replaceAll = String.prototype.replaceAll || function (text, by) {
  return text instanceof RegExp ? this.replace(text, by) : this.split(text).join(by)
}
for (const one of [Array, String]) one.prototype.at = one.prototype.at || function (place) {
  return this[place < 0 ? this.length + place : place]
};
`

const translated = new Map<string, string>()

/**
 * esbuild lowers syntax only; absent methods come from `FILLS`. A function arrives as an
 * expression, so it is named `run` and wrapped to keep `this` and the arguments: `(a) => a ??= 1`
 * becomes in essence `function () { const run = (a) => a ?? (a = 1); return run.apply(this,
 * arguments) }`.
 */
function translate(script: string, isFunction: boolean): string {
  const known = translated.get(script)
  if (known) return known
  const { code } = transformSync(isFunction ? `const run = ${script}` : script, {
    target: 'chrome80',
  })
  const result = isFunction
    ? `function () { ${code}; return run.apply(this, arguments) }`
    : `${script.includes('checkVisibility') ? FILLS : ''}${code}`
  translated.set(script, result)
  return result
}

/**
 * Stands between the test runner and the browser. An old one lacks commands, none of which matters here,
 * and the oldest has to be asked to report on a page that it opens.
 */
function interpret(browserAddress: string) {
  const server = new WebSocketServer({ port: 0 })
  server.on('connection', (runner) => {
    const browser = new WebSocket(browserAddress, { perMessageDeflate: false })
    // The runner may send before this socket is open, and `send` would throw then.
    const isOpen = new Promise((resolve) => browser.once('open', resolve))
    const reported = new Set<string>()
    let opened = ''

    runner.on('message', async (data) => {
      await isOpen
      const message = JSON.parse(String(data)) as Message
      const { params } = message
      if (params?.expression) params.expression = translate(params.expression, false)
      if (params?.source) params.source = translate(params.source, false)
      if (params?.functionDeclaration)
        params.functionDeclaration = translate(params.functionDeclaration, true)
      browser.send(JSON.stringify(message))
    })
    browser.on('message', (data) => {
      const text = String(data)
      const { id, sessionId, method, params, result, error } = JSON.parse(text) as Message
      if (method === 'Target.attachedToTarget') reported.add(params!.targetInfo!.targetId)
      const targetId = result?.targetId
      // An answer that names a target not yet reported is held back in `opened`, and the relay
      // asks to attach to that target itself. The answer to its own command, known by `OWN_ID`,
      // releases the held one and is not passed on.
      if (targetId && !reported.has(targetId)) {
        opened = text
        const ask = { id: OWN_ID, method: 'Target.attachToTarget' }
        return browser.send(JSON.stringify({ ...ask, params: { targetId, flatten: true } }))
      }
      if (id === OWN_ID) return runner.send(opened)
      // An empty success takes the place of the error. It keeps `id` and `sessionId`, by which the
      // runner matches answers to commands.
      if (error?.code === UNKNOWN_COMMAND)
        return runner.send(JSON.stringify({ id, sessionId, result: {} }))
      runner.send(text)
    })
    runner.on('close', () => browser.close())
  })
  const { port } = server.address() as AddressInfo
  return { address: `ws://localhost:${port}`, close: () => server.close() }
}
