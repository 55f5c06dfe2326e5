import { spawn } from 'node:child_process'
import { writeFileSync } from 'node:fs'
import { type AddressInfo, createServer } from 'node:net'
import { resolve as absolute } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import type { Engine } from './engine'

/** How a driver names an element in what it answers. */
const ELEMENT = 'element-6066-11e4-a52e-4f735466cecf'

type ElementId = Record<typeof ELEMENT, string>

declare global {
  interface Window {
    thrown?: string[]
  }
}

/** The engine of iPhones, in a phone's size, by the driver that comes with it. */
export async function openWebKit(): Promise<Engine> {
  const port = await freePort()
  const driver = spawn(
    'xvfb-run',
    ['-a', '-s', '-screen 0 375x812x24', 'WebKitWebDriver', `--port=${port}`],
    { stdio: 'ignore', detached: true },
  )
  const end = () => {
    // It may have ended by itself.
    if (driver.exitCode === null) process.kill(-driver.pid!)
  }
  // Also where a test fails before it could close it.
  process.once('exit', end)
  const ask = async <Answer>(method: string, path: string, body?: object): Promise<Answer> => {
    const text = body && JSON.stringify(body)
    const reply = await fetch(`http://127.0.0.1:${port}${path}`, { method, body: text ?? null })
    const { value } = (await reply.json()) as { value: Answer & { message?: string } }
    if (!reply.ok) throw new Error(`${method} ${path}: ${value.message}`)
    return value
  }
  for (let tries = 0; !(await ask('GET', '/status').catch(() => false)); tries++) {
    if (tries > 200) throw new Error('WebKitWebDriver does not answer')
    await wait(100)
  }
  const { sessionId } = await ask<{ sessionId: string }>('POST', '/session', {
    capabilities: {
      alwaysMatch: {
        // So that what the first scripts throw is heard, too.
        pageLoadStrategy: 'none',
        'webkitgtk:browserOptions': { args: ['--automation', '--full-screen'] },
      },
    },
  })
  const tell = <Answer>(method: string, path: string, body?: object) =>
    ask<Answer>(method, `/session/${sessionId}/${path}`, body)
  await tell('POST', 'window/rect', { x: 0, y: 0, width: 375, height: 812 })

  const run: Engine['run'] = (task, ...given) =>
    tell('POST', 'execute/sync', { script: `return (${task})(...arguments)`, args: given })
  const typeInto = (element: ElementId, text: string) =>
    tell('POST', `element/${element[ELEMENT]}/value`, { text })

  return {
    run,
    async open(address) {
      await run(() => void (window.thrown = ['the page before']))
      await tell('POST', 'url', { url: address })
      // The page before may still be on its way out.
      while (!(await run(listen).catch(() => false))) await wait(5)
    },
    async tap(x, y) {
      const parameters = { pointerType: 'mouse' }
      const actions = [
        { type: 'pointerMove', duration: 0, x, y },
        { type: 'pointerDown', button: 0 },
        { type: 'pointerUp', button: 0 },
      ]
      await tell('POST', 'actions', {
        actions: [{ type: 'pointer', id: 'finger', parameters, actions }],
      })
    },
    type: async (text) => void (await typeInto(await tell('GET', 'element/active'), text)),
    async give(path) {
      const using = { using: 'css selector', value: 'input[type=file]' }
      await typeInto(await tell('POST', 'element', using), absolute(path))
    },
    picture: async (path) => writeFileSync(path, await tell<string>('GET', 'screenshot'), 'base64'),
    errors: () => run(() => window.thrown ?? []),
    async close() {
      await ask('DELETE', `/session/${sessionId}`).catch(() => {})
      process.off('exit', end)
      end()
    },
  }
}

/** Runs in the page, which may still be the one before. */
function listen(): boolean {
  if (window.thrown) return false
  const thrown: string[] = (window.thrown = [])
  const note = (error: unknown) => thrown.push(`${error} ${(error as Error)?.stack ?? ''}`)
  // Without an error of its own it is a notice of the browser's.
  window.addEventListener('error', ({ error }) => error && note(error))
  window.addEventListener('unhandledrejection', ({ reason }) => note(reason))
  return true
}

function freePort(): Promise<number> {
  return new Promise((resolve) => {
    const server = createServer().listen(0, () => {
      const { port } = server.address() as AddressInfo
      server.close(() => resolve(port))
    })
  })
}
