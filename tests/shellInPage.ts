// What runs in the page must hold its helpers itself.
import type {
  Answered,
  FileEntry,
  FileFailure,
  FileTransfer,
  NativeObjects,
  SharePlugin,
  TransferFailure,
} from '../src/platform/shell'
import type { FileStep, Platform, ShellState } from './shell'

declare global {
  interface Window {
    fakeShell: {
      state: ShellState
      fire(event: string): void
      /** False as long as nobody has called it. */
      tell(call: string, answer: unknown): boolean
      /** False as long as nobody listens. */
      push(payload: object): boolean
    }
    /**
     * Neither this function nor shellFile is defined in here. Both must be on the window before
     * the first call or file step, because recording and file contents depend on them.
     */
    shellCalled: (name: string, args: unknown[]) => Promise<void>
    shellFile: (step: FileStep) => Promise<unknown>
  }
}

/**
 * Runs in the page before its own scripts, so it can use nothing from outside itself. Calls go to the
 * test's process, and so do the bytes of files: there they outlive a reload.
 */
export function shellInPage({ platform, state }: { platform: Platform; state: ShellState }): void {
  const chrome = 'AppleWebKit/537.36 (KHTML, like Gecko) Chrome/126.0.0.0'
  const phone = `Mozilla/5.0 (Linux; Android 14; Aspen 5) ${chrome} Mobile Safari/537.36`
  // The three messengers extend the phone's agent. For example, wxwork carries both its own mark
  // and MicroMessenger, so code that tells the two apart by agent has to test for wxwork first.
  const [system, agent] = {
    android: ['Linux armv8l', phone],
    ios: [
      'iPhone',
      'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148',
    ],
    desktop: ['Win32', `Mozilla/5.0 (Windows NT 10.0; Win64; x64) ${chrome} Safari/537.36`],
    phone: ['Linux armv8l', phone],
    wechat: ['Linux armv8l', `${phone} MicroMessenger/8.0.49`],
    dingtalk: ['Linux armv8l', `${phone} DingTalk/7.5.20`],
    wxwork: ['Linux armv8l', `${phone} wxwork/4.1.26 MicroMessenger/7.0.1`],
  }[platform] as [string, string]
  // An own property on navigator hides the getter of its prototype. This has to happen before the
  // page's scripts read the platform or the agent.
  Object.defineProperty(navigator, 'platform', { value: system })
  Object.defineProperty(navigator, 'userAgent', { value: agent })
  // Frames get the same platform and agent as the page, but neither fakeShell nor plugins: those
  // belong to the top window only.
  if (window !== window.top) return

  const page = window as unknown as Partial<NativeObjects> & Record<string, unknown>
  // Answers arrive in a later task, after the call has returned. Callers therefore see the
  // asynchronous order of a real bridge even when the answer is already known.
  const later = (act: () => void) => void setTimeout(act)
  const listeners = new Map<string, Answered>()
  const opened: Answered<never>[] = []

  // The full name wins over its last part. For 'WechatPlugin.authorise' an answer under that name
  // is taken first, and one under 'authorise' only if there is none. A name without a dot is
  // looked up whole.
  const answerOf = (name: string) =>
    state.answers[name] ?? state.answers[name.slice(name.lastIndexOf('.') + 1)]

  function called(name: string, args: unknown[], success?: Answered, failure?: Answered): void {
    // The JSON round trip strips callbacks and leaves plain data for the other process. In the
    // argument list a function or undefined becomes null, so a scan without options is recorded as
    // [null].
    void window.shellCalled(name, JSON.parse(JSON.stringify(args)) as unknown[])
    if (success) {
      // The callback is kept under both names so that tell() can reach it later. The latest call
      // wins: after a share through one plugin and then another, plain 'share' means the second.
      listeners.set(name, success)
      listeners.set(name.slice(name.lastIndexOf('.') + 1), success)
    }
    const answer = answerOf(name)
    // Without a prepared answer neither callback runs. The call stays open until the test answers
    // it through tell().
    if (!answer) return
    if ('failure' in answer) later(() => failure?.(answer.failure))
    else if ('repeated' in answer) answer.repeated.forEach((one) => later(() => success?.(one)))
    else later(() => success?.(answer.success))
  }

  /** The shell's own player lies over the whole page, whatever that shows. */
  function drawPlayer(action: string, [first]: unknown[]): void {
    // Looked up anew on every call, since the page may have replaced its body content. A second
    // startup removes the old player first, so there is at most one.
    const drawn = document.getElementById('native-player')
    if (action === 'release') drawn?.remove()
    if (action === 'display' && drawn) drawn.hidden = !first
    if (action !== 'startup') return
    drawn?.remove()
    const { area } = JSON.parse(String(first)) as { area: Record<string, number> }
    const player = document.createElement('div')
    player.id = 'native-player'
    player.style.cssText = 'position:fixed;z-index:2147483647;background:#123'
    // Each key of the area is used as a CSS property in pixels: { top: 50, height: 200 } gives
    // top: 50px and height: 200px.
    for (const side in area) player.style.setProperty(side, `${area[side]}px`)
    document.body.append(player)
  }

  window.fakeShell = {
    state,
    fire(event) {
      // The flag has to be set before the event goes out, or listeners that check it would still
      // find the bridge unready.
      if (event === 'deviceready' && page.NativeBridge) page.NativeBridge.ready = true
      document.dispatchEvent(new Event(event))
    },
    tell(call, answer) {
      // Unlike prepared answers, this one runs at once, and the callback stays registered, so a
      // call can be told several answers in a row.
      listeners.get(call)?.(answer)
      return listeners.has(call)
    },
    push(payload) {
      // Android's handler is a single property that the page may assign at any time, so it is read
      // at the push itself. On iOS all listeners added so far are served. An unset handler or an
      // empty list gives false.
      const listening = platform === 'android' ? [page.PushPlugin?.onOpened] : opened
      for (const listener of listening) listener?.(payload as never)
      return listening.some(Boolean)
    },
  }

  /** A messenger's page object: every function of it is recorded, whatever its path. */
  function messenger(path: string): object {
    // The target must be a function, because a proxy can only be called if its target can. Each
    // property read returns a longer path, so wx.a.b() is recorded as 'wx.a.b'.
    return new Proxy(() => {}, {
      get: (_, name) => messenger(`${path}.${String(name)}`),
      apply(_, __, args: unknown[]) {
        const [first] = args as [unknown]
        if (path.endsWith('.ready')) later(first as () => void)
        // Object() turns a missing argument into an empty object, so a call without options can
        // still be destructured.
        const { success, fail } = Object(first) as { success?: Answered; fail?: Answered }
        called(path, args, success, fail)
      },
    })
  }
  if (platform === 'wechat' || platform === 'wxwork') page.wx = messenger('wx')
  if (platform === 'dingtalk') page.dd = messenger('dd')
  if (platform !== 'android' && platform !== 'ios') return

  const failureAt = (code: number): FileFailure => ({ code })

  function entry(path: string, isFile: boolean): FileEntry {
    return {
      name: path.split('/').pop()!,
      isFile,
      toURL: () => path,
      async file(success, failure) {
        // An entry holds only its path, and the bytes are fetched at each read. Only null counts
        // as failure: an empty file arrives as an empty string and still succeeds.
        const bytes = (await window.shellFile({ do: 'read', path })) as string | null
        if (bytes === null) return failure?.(failureAt(1))
        const parts = [Uint8Array.from(atob(bytes), (char) => char.charCodeAt(0))]
        return success(new File(parts, path.split('/').pop()!))
      },
      async remove(success, failure) {
        const isGone = await window.shellFile({ do: 'remove', path })
        return isGone ? success() : failure?.(failureAt(1))
      },
      async entries(success) {
        const found = (await window.shellFile({ do: 'list', path })) as Record<string, boolean>
        // The keys of the listing serve as whole paths of the children, from which entry() takes
        // the last part as the name.
        success(Object.entries(found).map(([child, childIsFile]) => entry(child, childIsFile)))
      },
    }
  }

  // A malformed escape, as in '100%', makes decodeURIComponent throw. Such an address is used as
  // it stands.
  const decoded = (address: string) => {
    try {
      return decodeURIComponent(address)
    } catch {
      return address
    }
  }

  const pause = () => new Promise((resolve) => setTimeout(resolve, 20))

  /** Throws the code of the failure that the test asked for, once so many bytes have come. */
  async function disturbed(loaded: number, signal: AbortSignal): Promise<void> {
    const due = () =>
      state.transfers && loaded >= state.transfers.after ? state.transfers.fault : ''
    // A stall is polled rather than timed, so the test can end it by changing the state. Losing
    // the network or aborting also ends it, and the checks below then decide which code is thrown,
    // abort first.
    while (due() === 'stall' && state.network !== 'none' && !signal.aborted) await pause()
    if (signal.aborted) throw 4
    if (due() === 'fail' || state.network === 'none') throw 3
  }

  function transfer(): FileTransfer {
    const aborter = new AbortController()
    const { signal } = aborter

    async function run(
      handle: FileTransfer,
      source: string,
      path: string,
      headers: Record<string, string>,
    ) {
      // Checked before the request, so without a network, or with a failure due after 0 bytes,
      // nothing is fetched at all.
      await disturbed(0, signal)
      const response = await fetch(source, { headers, signal }).catch(() => {
        throw signal.aborted ? 4 : 3
      })
      if (!response.ok || !response.body) throw 1
      // Whatever the server sends, it is written from there on.
      const start = Number(/bytes=(\d+)/.exec(headers.Range ?? '')?.[1] ?? 0)
      // A missing header gives 0, which progress then reports as a length that can't be computed.
      const total = Number(response.headers.get('Content-Length'))
      await window.shellFile({ do: 'write', path, at: start, bytes: '' })
      const reader = response.body.getReader()
      let loaded = 0
      for (;;) {
        const { done, value } = await reader.read().catch(() => {
          throw signal.aborted ? 4 : 3
        })
        if (done) return
        for (let from = 0; from < value.length;) {
          await disturbed(loaded, signal)
          // Parts end exactly where the disturbance is due. With after at 50,000 and a large
          // enough chunk, 32,768 bytes go first, then 17,232, and the next check acts at 50,000.
          // The minimum of one byte below keeps the loop moving when the limit falls to zero or
          // less.
          const limit = Math.min(32_768, (state.transfers?.after ?? Infinity) - loaded)
          const part = value.subarray(from, from + Math.max(limit, 1))
          const bytes = btoa(String.fromCharCode(...part))
          if (!(await window.shellFile({ do: 'write', path, at: start + loaded, bytes }))) throw 5
          from += part.length
          loaded += part.length
          // An abort during the write leaves that part stored but reports no progress for it.
          if (signal.aborted) throw 4
          handle.progressed?.({ lengthComputable: total > 0, loaded, total })
        }
      }
    }

    return {
      download(request, target, success, failure, { headers }) {
        const { source } = JSON.parse(request) as { source: string }
        const address = source.includes('://') ? source : decoded(source)
        const path = decoded(target)
        void window.shellCalled('download', [address, path, headers])
        // The handle is passed as this, so a progress callback is found even when it is assigned
        // after the start. Download must therefore be called as a method of its transfer.
        run(this, address, path, headers).then(
          () => success(entry(path, true)),
          (code: unknown) => {
            // The failure names the target as the caller wrote it, while the bytes went to the
            // decoded path.
            const reason: TransferFailure = { source: address, target, code: Number(code) }
            failure(reason)
          },
        )
      },
      abort: () => aborter.abort(),
    }
  }

  const recorded = (name: string) => () => called(name, [])
  const sharing = (name: string): SharePlugin => ({
    isInstalled: (success, failure) =>
      called(`${name}.isInstalled`, [], success as Answered, failure),
    share: (content, success, failure) => called(`${name}.share`, [content], success, failure),
  })

  const objects: Partial<NativeObjects> = {
    NativeBridge: {
      ready: false,
      exec(service, action, args, success, failure) {
        if (service === 'VideoPlugin') drawPlayer(action, args)
        called(`${service}.${action}`, args, success, failure)
      },
    },
    NativeCache: {
      execNative: (name, args, success, failure) =>
        called(`NativeCache.${name}`, args, success, failure),
    },
    DevicePlugin: {
      version: platform === 'ios' ? '17.5' : '14',
      model: platform === 'ios' ? 'iPhone15,4' : 'Aspen 5',
      manufacturer: platform === 'ios' ? 'Apple' : 'Aspen',
      freeSize: (success, failure) =>
        called('DevicePlugin.freeSize', [], success as Answered, failure),
    },
    NetworkPlugin: {
      // A getter, so that a change of the network in the state shows at the next read without a
      // new plugin object.
      get type() {
        return state.network
      },
    },
    StatusBarPlugin: {
      darkText: recorded('StatusBarPlugin.darkText'),
      lightText: recorded('StatusBarPlugin.lightText'),
      background: (colour) => called('StatusBarPlugin.background', [colour]),
      show: recorded('StatusBarPlugin.show'),
      hide: recorded('StatusBarPlugin.hide'),
    },
    SplashPlugin: { hide: recorded('SplashPlugin.hide') },
    KeepAwakePlugin: {
      keepAwake: recorded('KeepAwakePlugin.keepAwake'),
      allowSleep: recorded('KeepAwakePlugin.allowSleep'),
    },
    PhotoLibraryPlugin: {
      saveData: (data, success, failure) =>
        called('PhotoLibraryPlugin.saveData', [data], success, failure),
      saveFile: (address, success, failure) =>
        called('PhotoLibraryPlugin.saveFile', [address], success, failure),
    },
    QQPlugin: { ...sharing('QQPlugin'), clients: { qq: 0 }, scenes: { zone: 1 } },
    WechatPlugin: {
      ...sharing('WechatPlugin'),
      scenes: { friend: 0, timeline: 1 },
      authorise: (scope, mark, success, failure) =>
        called('WechatPlugin.authorise', [scope, mark], success as Answered, failure as Answered),
    },
    WeiboPlugin: sharing('WeiboPlugin'),
    SharingPlugin: sharing('SharingPlugin'),
    DocumentPlugin: {
      open: (file, type, success, failure) =>
        called('DocumentPlugin.open', [file, type], success, failure),
    },
    ScannerPlugin: {
      scan: (success, failure, options) =>
        called('ScannerPlugin.scan', [options], success as Answered, failure),
    },
    PushPlugin: {
      init: recorded('PushPlugin.init'),
      setDebugMode: (on) => called('PushPlugin.setDebugMode', [on]),
      setStatisticsOpen: (on) => called('PushPlugin.setStatisticsOpen', [on]),
      setApplicationIconBadgeNumber: (count) =>
        called('PushPlugin.setApplicationIconBadgeNumber', [count]),
      setBadge: (count) => called('PushPlugin.setBadge', [count]),
      getRegistrationID: (success) =>
        called('PushPlugin.getRegistrationID', [], success as Answered),
      setTagsWithAlias: (tags, success, failure) =>
        called('PushPlugin.setTagsWithAlias', [tags], success, failure),
      stopPush: recorded('PushPlugin.stopPush'),
      resumePush: recorded('PushPlugin.resumePush'),
      clearLocalNotifications: recorded('PushPlugin.clearLocalNotifications'),
      addOpenedListener: (listener) => void opened.push(listener),
    },
    FilePlugin: {
      externalApplicationStorageDirectory: 'file:///storage/emulated/0/Android/data/learner/',
      documentsDirectory: 'file:///var/mobile/learner/Documents/',
      async resolve(address, success, failure) {
        // The closing slash has to go, or the entry's name, its last path segment, would be empty:
        // 'Documents/' must yield 'Documents'.
        const path = decoded(address).replace(/\/$/, '')
        const kind = await window.shellFile({ do: 'kind', path })
        if (kind) success(entry(path, kind === 'file'))
        else failure(failureAt(1))
      },
    },
    TransferPlugin: { create: transfer },
  }
  if (platform === 'ios') {
    Object.assign(objects, {
      Utils: {
        execNative: (name, args, success, failure) =>
          called(`Utils.${name}`, args, success, failure),
      },
      Gensee: {
        // Here the callbacks come before the action and its arguments, the reverse of exec. The
        // record has the same shape either way.
        openGensee: (success, failure, args, action) =>
          called(`Gensee.${action}`, args, success, failure),
      },
      Camera: {
        callNative: (success, failure, action, args) =>
          called(`Camera.${action}`, args, success, failure),
      },
      WebView: {
        visitUrl: (success, failure, url, title) =>
          called('WebView.visitUrl', [url, title], success as Answered, failure),
      },
    } satisfies Partial<NativeObjects>)
  }
  Object.assign(window, objects)
  // Otherwise the page waits without a ready shell until the test fires the event itself.
  // Registered ahead of the page's scripts, this listener runs before any they add to the document
  // for DOMContentLoaded.
  if (state.isReady) {
    document.addEventListener('DOMContentLoaded', () => window.fakeShell.fire('deviceready'))
  }
}
