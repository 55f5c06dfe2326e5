import type { WebcastChatEntry, WebcastQaEntry } from './webcast'

/**
 * What the native shell puts on the page. Nothing else in the client touches these objects, and each
 * is looked up when it is called: the shell may bring them after the client has loaded.
 */
export interface NativeObjects {
  NativeBridge: NativeBridge
  /** iOS */
  Utils: { execNative: Command }
  /** iOS */
  Gensee: {
    openGensee(success: Answered, failure: Answered, args: unknown[], action: string): void
  }
  /** iOS */
  Camera: {
    callNative(
      success: Answered,
      failure: Answered | undefined,
      action: string,
      args: unknown[],
    ): void
  }
  /** iOS */
  WebView: {
    visitUrl(success: Answered<string>, failure: Answered, url: string, title: string): void
  }
  NativeCache: { execNative: Command }

  DevicePlugin: DeviceInfo & { freeSize(success: Answered<number>, failure: Answered): void }
  NetworkPlugin: { type: 'none' | 'wifi' | 'cellular' | 'ethernet' | 'unknown' }
  StatusBarPlugin: {
    darkText(): void
    lightText(): void
    background(colour: string): void
    show(): void
    hide(): void
  }
  SplashPlugin: { hide(): void }
  KeepAwakePlugin: { keepAwake(): void; allowSleep(): void }
  PhotoLibraryPlugin: {
    saveData(data: string, success: Answered, failure: Answered): void
    saveFile(address: string, success: Answered, failure: Answered): void
  }
  QQPlugin: QQPlugin
  WechatPlugin: WechatPlugin
  WeiboPlugin: SharePlugin
  /** The phone's own share sheet; text messages go through it. An `image` may be a data address. */
  SharingPlugin: SharePlugin
  DocumentPlugin: {
    open(
      file: string | string[],
      contentType: string | undefined,
      success: Answered,
      failure: Answered,
    ): void
  }
  ScannerPlugin: {
    scan(success: Answered<ScanResult>, failure: Answered, options: ScanOptions): void
  }
  PushPlugin: PushPlugin
  FilePlugin: FilePlugin
  TransferPlugin: { create(): FileTransfer }
}

/**
 * What Android's webcast answers to its start, again and again: its lines and questions. iOS tells them
 * by operations of their own.
 */
export type NativeWebcastNews =
  ({ type: 'chat' } & WebcastChatEntry) | ({ type: 'qa' } & WebcastQaEntry)

/**
 * What the phone's room of a live session answers to its start, again and again: lines of the chat, and at
 * last that the member has left it.
 */
export interface NativeRoomNews {
  type?: 'chat' | 'closed' | 'failed'
  senderUserId?: string
  name?: string
  contentText?: string
}

export type Answered<T = unknown> = (answer: T) => void
type Command = (command: string, args: unknown[], success?: Answered, failure?: Answered) => void

export interface NativeBridge {
  /** True from the page event "deviceready" on. */
  ready: boolean
  /** Android's named services. */
  exec(service: string, action: string, args: unknown[], success: Answered, failure: Answered): void
}

export interface DeviceInfo {
  /** Of the operating system. */
  version: string
  model: string
  manufacturer: string
}

export interface SharePlugin {
  isInstalled(success: Answered<boolean>, failure: Answered): void
  share(content: object, success: Answered, failure: Answered): void
}

export interface WechatPlugin extends SharePlugin {
  scenes: { friend: number; timeline: number }
  authorise(
    scope: string,
    state: string,
    success: Answered<{ code: string }>,
    failure: Answered<string>,
  ): void
}

export interface QQPlugin extends SharePlugin {
  clients: { qq: number }
  scenes: { zone: number }
}

export interface ScanResult {
  text: string
}

export interface ScanOptions {
  preferFrontCamera?: boolean
  showFlipCameraButton?: boolean
  showTorchButton?: boolean
  torchOn?: boolean
  prompt?: string
  /** How long the result stays on the screen, in ms. */
  resultDisplayDuration?: number
  formats?: string
  orientation?: 'portrait' | 'landscape'
  disableAnimations?: boolean
  disableSuccessBeep?: boolean
  language?: string | null
}

/** A notification that the member opened: Android's form, or the one of iOS with `aps`. */
export interface OpenedNotification {
  alert?: string
  title?: string
  extras?: { url?: string }
  /** With a title of its own the text stands in `body`. */
  aps?: { alert?: string | { body?: string } }
  url?: string
}

export interface PushTags {
  tags: string[]
  alias: string
}

export interface PushPlugin {
  init(): void
  setDebugMode(on: boolean): void
  setStatisticsOpen(on: boolean): void
  setApplicationIconBadgeNumber(count: number): void
  /** The number that the push service keeps for iOS. */
  setBadge(count: number): void
  getRegistrationID(success: Answered<string>): void
  setTagsWithAlias(tags: PushTags, success: Answered, failure: Answered): void
  stopPush(): void
  resumePush(): void
  clearLocalNotifications(): void
  /** Android calls this one handler. */
  onOpened?: Answered<OpenedNotification>
  /** iOS tells every listener. */
  addOpenedListener(listener: Answered<OpenedNotification>): void
}

export interface FilePlugin {
  /** Android */
  externalApplicationStorageDirectory: string
  /** iOS */
  documentsDirectory: string
  resolve(address: string, success: Answered<FileEntry>, failure: Answered<FileFailure>): void
}

/** Code 1: there is nothing at the address. */
export interface FileFailure {
  code: number
}

export interface FileEntry {
  name: string
  isFile: boolean
  toURL(): string
  file(success: Answered<File>, failure?: Answered<FileFailure>): void
  remove(success: () => void, failure?: Answered<FileFailure>): void
  /** Every entry of a folder, in one answer. */
  entries(success: Answered<FileEntry[]>, failure?: Answered<FileFailure>): void
}

export interface TransferFailure {
  source: string
  target: string
  /** 1: not found, 2: address refused, 3: connection lost, 4: aborted, 5: no room for the file. */
  code: number
}

export type TransferProgress = Pick<ProgressEvent, 'lengthComputable' | 'loaded' | 'total'>

/** One transfer. It keeps the target's bytes before the asked range and counts progress from there. */
export interface FileTransfer {
  progressed?: Answered<TransferProgress>
  download(
    source: string,
    target: string,
    success: Answered<FileEntry>,
    failure: Answered<TransferFailure>,
    options: { trustAllHosts: boolean; headers: Record<string, string> },
  ): void
  abort(): void
}

type Name = keyof NativeObjects

/** The shell's object, or nothing outside the shell. */
export function nativeObject<K extends Name>(name: K): NativeObjects[K] | undefined {
  return (window as unknown as Partial<NativeObjects>)[name]
}

export function requiredObject<K extends Name>(name: K): NativeObjects[K] {
  const found = nativeObject(name)
  if (!found) throw new Error(`${name} is missing`)
  return found
}

const waiting: (() => void)[] = []

/** Acts once the native side is ready, in the order of the calls. */
export function whenDeviceReady(act: () => void): void {
  if (waiting.length === 0 && nativeObject('NativeBridge')?.ready) {
    act()
    return
  }
  waiting.push(act)
  if (waiting.length === 1) document.addEventListener('deviceready', actAll, { once: true })
}

function actAll(): void {
  // An act may call for more; those join the end of the same queue.
  for (const act of waiting) attempt(act, (error) => console.error(error))
  waiting.length = 0
}

export function attempt(act: () => void, failed: (error: unknown) => void): void {
  try {
    act()
  } catch (error) {
    failed(error)
  }
}
