import { type Page, expect } from '@playwright/test'
import type { NativeObjects, OpenedNotification } from '../src/platform/shell'
import { shellInPage } from './shellInPage'

export type Platform = 'android' | 'ios' | 'desktop' | 'phone' | 'wechat' | 'dingtalk' | 'wxwork'

export type Answer = { success: unknown } | { failure: unknown } | { repeated: unknown[] }

/** Named like the calls, with or without their service: "AndUtilPlugin.netinfo" or "netinfo". */
export type Answers = Record<string, Answer>

export interface ShellState {
  answers: Answers
  network: NativeObjects['NetworkPlugin']['type']
  /** What happens to transfers once so many bytes have come. */
  transfers: { after: number; fault: 'fail' | 'stall' } | null
  /** The device becomes ready by itself as soon as the page is read. */
  isReady: boolean
}

export type FileStep =
  | { do: 'kind'; path: string }
  | { do: 'read'; path: string }
  | { do: 'remove'; path: string }
  | { do: 'list'; path: string }
  /** Cuts the file at `at` and puts the bytes there: base64, as all bytes between page and test. */
  | { do: 'write'; path: string; at: number; bytes: string }

export interface ShellCall {
  name: string
  args: unknown[]
}

interface Options {
  platform: Platform
  answers?: Answers
  isReady?: boolean
  /** The shell of an earlier start on the same phone: its files and its copy of the page's storage are there. */
  former?: Shell | undefined
}

const USUAL_ANSWERS: Answers = {
  permission: { success: '' },
  netinfo: { success: 'true' },
  isInstalled: { success: true },
  getRegistrationID: { success: '1a0018970a8b3c' },
}

/** The one double of the native shell. Install it before the page is opened. */
export async function installShell(page: Page, options: Options): Promise<Shell> {
  const { platform, answers, isReady = true, former } = options
  const state: ShellState = {
    answers: { ...USUAL_ANSWERS, ...answers },
    network: 'wifi',
    transfers: null,
    isReady,
  }
  const shell = new Shell(page, state, former?.files)
  if (former?.copy) await page.addInitScript(restoreStorage, former.copy)
  await page.exposeFunction('shellCalled', (name: string, args: unknown[]) =>
    shell.record({ name, args }),
  )
  await page.exposeFunction('shellFile', (step: FileStep) => shell.files.take(step))
  await page.addInitScript(shellInPage, { platform, state: shell.state })
  return shell
}

/** The system may have ended the browser before it wrote its own storage down. */
function restoreStorage(copy: string): void {
  if (window.parent !== window || sessionStorage.getItem('restored')) return
  sessionStorage.setItem('restored', 'true')
  for (const [key, value] of Object.entries<string>(JSON.parse(copy)))
    localStorage.setItem(key, value)
}

export class Shell {
  /** What the page last had copied of its storage. */
  copy = ''
  private readonly recorded: ShellCall[] = []

  constructor(
    private readonly page: Page,
    readonly state: ShellState,
    readonly files = new Files(),
  ) {}

  record(call: ShellCall): void {
    this.recorded.push(call)
    if (call.name === 'NativeCache.saveStorage') this.copy = (call.args as [string])[0]
  }

  /** Every call so far, or those of one name, with or without its service. */
  async calls(name = ''): Promise<ShellCall[]> {
    // Calls on their way from the page arrive before this answer does.
    await this.page.evaluate(() => {})
    return this.recorded.filter((call) => !name || `.${call.name}`.endsWith(`.${name}`))
  }

  answer(answers: Answers): Promise<void> {
    return this.change({ answers: { ...this.state.answers, ...answers } })
  }

  /**
   * Answers the last call of that name: late, or once more, as recordings, links and voices do. The first call may
   * still wait for its code.
   */
  async tell(call: string, answer: unknown): Promise<void> {
    const tell = () =>
      this.page.evaluate(([name, value]) => window.fakeShell.tell(name, value), [
        call,
        answer,
      ] as const)
    await expect.poll(tell, `an answer to ${call}`).toBe(true)
  }

  fire(event: 'deviceready' | 'pause' | 'resume' | 'online' | 'offline'): Promise<void> {
    return this.page.evaluate((name) => window.fakeShell.fire(name), event)
  }

  /** The member opens a notification. */
  async push(payload: OpenedNotification): Promise<void> {
    const push = () => this.page.evaluate((opened) => window.fakeShell.push(opened), payload)
    await expect.poll(push, 'a listener for notifications').toBe(true)
  }

  /** Without any network, running transfers fail. */
  async network(type: ShellState['network']): Promise<void> {
    await this.change({ network: type })
    await this.fire(type === 'none' ? 'offline' : 'online')
  }

  /** Makes transfers fail or stall after so many bytes, until it is called without a fault. */
  disturbTransfers(fault: ShellState['transfers'] = null): Promise<void> {
    return this.change({ transfers: fault })
  }

  private async change(change: Partial<ShellState>): Promise<void> {
    Object.assign(this.state, change)
    const apply = (changed: Partial<ShellState>) => {
      if (window.fakeShell) Object.assign(window.fakeShell.state, changed)
    }
    await this.page.addInitScript(apply, change)
    await this.page.evaluate(apply, change)
  }
}

/** The phone's files, by their whole address. */
class Files {
  /** Bytes that still fit; a transfer fails when they are used up. */
  room = Infinity
  private readonly bytes = new Map<string, Buffer>()

  get(path: string): Buffer | undefined {
    return this.bytes.get(path)
  }

  put(path: string, bytes: Buffer): void {
    this.bytes.set(path, bytes)
  }

  paths(): string[] {
    return [...this.bytes.keys()]
  }

  take(step: FileStep): unknown {
    const { path } = step
    switch (step.do) {
      case 'kind':
        return this.kind(path)
      case 'read':
        return this.bytes.get(path)?.toString('base64') ?? null
      case 'remove':
        return this.bytes.delete(path)
      case 'list':
        return this.list(path)
      case 'write':
        return this.write(path, step.at, Buffer.from(step.bytes, 'base64'))
    }
  }

  private kind(path: string): 'file' | 'folder' | null {
    if (this.bytes.has(path)) return 'file'
    return this.paths().some((one) => one.startsWith(`${path}/`)) ? 'folder' : null
  }

  /** Each child's address, and whether it is a file. */
  private list(folder: string): Record<string, boolean> {
    const inside = this.paths().filter((path) => path.startsWith(`${folder}/`))
    const children = inside.map((path) => {
      const [name, ...deeper] = path.slice(folder.length + 1).split('/')
      return [`${folder}/${name}`, deeper.length === 0] as const
    })
    return Object.fromEntries(children)
  }

  private write(path: string, at: number, added: Buffer): boolean {
    if (added.length > this.room) return false
    this.room -= added.length
    const kept = (this.bytes.get(path) ?? Buffer.alloc(0)).subarray(0, at)
    this.bytes.set(path, Buffer.concat([kept, added]))
    return true
  }
}
