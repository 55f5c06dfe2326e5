/*
 * Gathers the native operations of the app's general kind, from the status bar to sharing, storage
 * and face capture, into one table. In `operation` the first side is Android's and the second that
 * of iOS, with `nothing` where a platform has no such service; `onBoth` gives both the same side.
 * A side receives a call with `params`, `agreed`, `resolve` and `reject`. Most sides only name a
 * native action through `util`, `service` or `command`; the others speak to a plugin object
 * themselves. The type arguments follow the same order: Android's params, those of iOS, then the
 * answer.
 */
import { type NativeObjects, nativeObject, requiredObject } from '@/platform/shell'
import {
  type Call,
  command,
  guarded,
  noArguments,
  nothing,
  onBoth,
  operation,
  service,
  single,
  util,
  whenReady,
} from './operation'

/**
 * For sides that have no use in a desktop browser: a failure there ends as a console warning to
 * use a phone, and the caller's own code goes on.
 */
const onPhone = <C>(side: (call: C) => void) => guarded(side, () => console.warn('请使用手机'))

/**
 * Shared by `fullScreen` and `iosFullScreen`. Only a true value hides the bar; a call without
 * params shows it, so leaving full screen needs no value.
 */
const toggleStatusBar = whenReady(({ params: hidden }: Call<boolean>) => {
  const bar = requiredObject('StatusBarPlugin')
  if (hidden) bar.hide()
  else bar.show()
})

/**
 * For iOS alone. Reading and clearing the links differ only in the action's name, which
 * `callNative` takes third, before the params. No failure callback is passed, so the operation has
 * no path to `reject`.
 */
const universalLink = (action: string) =>
  operation<undefined, [], never, string>(nothing, ({ params = [], resolve }) =>
    requiredObject('Camera').callNative(
      (link) => resolve(link as string),
      undefined,
      action,
      params,
    ),
  )

/**
 * The kind is both the name of the plugin's method and the only difference between the two
 * operations: `saveData` takes the picture itself, `saveFile` its address.
 */
const saveImage = (kind: 'saveData' | 'saveFile') =>
  onBoth<string, unknown>(({ params = '', agreed, resolve, reject }) => {
    // Without consent the plugin is not touched, and the call gets no answer, not even a
    // rejection.
    if (!agreed) return
    // `whenReady` gives back a side that expects a call. This one reads its values from the
    // closure, so it is started at once with `undefined`.
    whenReady(() => requiredObject('PhotoLibraryPlugin')[kind](params, resolve, reject))(undefined)
  })

/** Read key by key: a spread would miss a key named like a member of the storage object. */
function wholeStorage(): Record<string, string | null> {
  // Indexes run from 0 to one below the length, where `key` finds a name; hence the `!`. The names
  // are collected before the values are read.
  const keys = Array.from({ length: localStorage.length }, (_, index) => localStorage.key(index)!)
  return Object.fromEntries(keys.map((key) => [key, localStorage.getItem(key)]))
}

const socialPlugins = {
  QQ: 'QQPlugin',
  WECHAT: 'WechatPlugin',
  WEIBO: 'WeiboPlugin',
  SMS: 'SharingPlugin',
} as const

type Social = typeof socialPlugins
/**
 * Gives each short name the type of its native object. This works because `as const` keeps the
 * plugin names as literals: `QQ` leads to `NativeObjects['QQPlugin']`.
 */
export type SocialPlugins = { [K in keyof Social]: NativeObjects[Social[K]] }

/** The types say what callers pass on each platform, and what they are answered. */
export const generalOperations = {
  statusbarColor: operation<[darkText: boolean]>(
    util('statusbartext'),
    whenReady(({ params }) => {
      const bar = requiredObject('StatusBarPlugin')
      // Missing params count as false and give light text.
      if (params?.[0]) bar.darkText()
      else bar.lightText()
    }),
  ),
  /** The command comes first: "startWakeup", "stopWakeup" and the assistant's own. */
  voiceAs: operation<[command: string, ...rest: unknown[]], [string, ...unknown[]], string>(
    (call) => service('VoiceAsPlugin', String(call.params?.[0]), 'all')(call),
    whenReady((call) => command(String(call.params?.[0]), 'all')(call)),
  ),
  /** "1": the app went to the background. */
  isGoHomeDesktop: operation<[], [], string>(
    util('getCurrentRunningForeground', 'answer', noArguments),
    ({ resolve }) => resolve('1'),
  ),
  setCookie: operation<[cookie: string], [token: string]>(
    util('setToken'),
    onPhone(command('setToken', 'silent')),
  ),
  fullScreen: operation<[hidden: boolean], boolean>(util('fullScreen'), toggleStatusBar),
  openEpub: operation<[path: string, title?: string]>(
    util('docTurnTo'),
    onPhone(command('readEpub')),
  ),
  /** Answers at every change: whether the screen is being recorded. */
  iosCaptureListnener: operation<undefined, [], never, boolean>(
    nothing,
    onPhone((call) => {
      // The organisation's rule may have been read before.
      if (localStorage.getItem('enablePrevent') === null) {
        // Only a missing entry is filled: a stored "true" or "false" stays as it is. It is written
        // before the command goes out, so the rule has a value by the time the native side starts
        // to listen.
        localStorage.setItem('enablePrevent', 'false')
      }
      command('forbidCaptureListen', 'answer')(call)
    }),
  ),
  enablePrevent: operation<[on: boolean], undefined>(util('enablePrevent'), nothing),
  transColor: operation<[styles: string] | []>(util('transColor'), onPhone(command('transPeeler'))),
  setWaterMask: operation<[settings: string, backEnd: string]>(
    util('setWaterMask'),
    onPhone(command('setWatermarkConfig')),
  ),
  versionDownload: operation<[address: string], string>(util('apkDownloader'), ({ params }) => {
    // An empty address is left out because assigning it would load the current page again.
    if (params) window.location.assign(params)
  }),
  androidSetLanguage: operation<[language: string]>(
    util('setLanguage'),
    guarded(command('setLanguage'), () => {}),
  ),
  orientation: operation<['portrait' | 'landscape'], ['portrait' | 'landscape'], unknown>(
    util('orientation', 'answer'),
    ({ params = [], resolve, reject }) =>
      requiredObject('Gensee').openGensee(resolve, () => reject(), params, 'orientation'),
  ),
  /** Free bytes. */
  androidGetSDSize: operation<[], undefined, number | string>(util('sdSize', 'answer'), nothing),
  /** Free bytes. */
  iosGetFreeSize: operation<undefined, [], never, number>(nothing, ({ resolve, reject }) =>
    requiredObject('DevicePlugin').freeSize(resolve, () => reject()),
  ),
  iosStartShareFunc: universalLink('getUniversalLinks'),
  /** Answers the JSON text of a record with `id`, `type` and `resourceID`. */
  androidStartShareFunc: operation<[], undefined, string>(
    service('ShareUtils', 'getIntent', 'answer'),
    nothing,
  ),
  /** Answers the address to handle next. */
  visitUrl: operation<[address: string, title: string], [string, string], string>(
    util('webUrl', 'answer'),
    ({ params: [address, title] = ['', ''], resolve, reject }) =>
      requiredObject('WebView').visitUrl(resolve, () => reject(), address, title),
  ),
  colseNativePage: operation(
    util('closeActivity', 'silent', noArguments),
    command('dismissOuterNetWebController', 'silent', noArguments),
  ),
  androidRegisterLife: operation<[], undefined, unknown>(
    service('LifePlugin', 'lifeCycle', 'answer'),
    nothing,
  ),
  androidSVMask: operation<[shown: boolean], undefined>(service('SVPlugin', 'maskOption'), nothing),
  /** "true" or "false": the network can be reached. */
  androidJudgeNet: operation<[], undefined, string>(util('netinfo', 'answer'), nothing),
  iosClearShareFunc: universalLink('clearUniversalLinks'),
  getDeviceItem: onBoth<undefined, never, NativeObjects['DevicePlugin'] | undefined>(() =>
    nativeObject('DevicePlugin'),
  ),
  androidPermission: operation<string[], undefined>(util('permission'), nothing),
  androidEndUrl: operation<[backEnd: string], undefined>(util('setBackendUrl'), nothing),
  androidInput: operation<[open: boolean], undefined>(util('inputState'), nothing),
  androidVideoDisplay: operation<[shown: 0 | 1], undefined>(util('videoDisplay'), nothing),
  iosFullScreen: operation<undefined, boolean>(nothing, toggleStatusBar),
  iosStatusbarColor: operation<undefined, string>(
    nothing,
    whenReady(({ params: background }) => {
      const bar = requiredObject('StatusBarPlugin')
      bar.darkText()
      // An empty or missing colour becomes white, on which the dark text set just before can be
      // read.
      bar.background(background || '#FFFFFF')
    }),
  ),
  /** From 0 to 1. */
  iosVolumeChange: operation<undefined, number>(
    nothing,
    guarded(command('volumeControl', 'silent', single), () => console.warn('请大家用手机访问')),
  ),
  getSocialShareItem: onBoth<keyof Social, never, SocialPlugins[keyof Social] | undefined>(
    ({ params, agreed }) => (params && agreed ? nativeObject(socialPlugins[params]) : undefined),
  ),
  /** The picture as a data address. */
  saveImageDataToLibrary: saveImage('saveData'),
  saveImageByUrl: saveImage('saveFile'),
  storageSaveNativeCache: onBoth(
    guarded(
      () => {
        // Values are strings already, so an entry that holds JSON is escaped once more inside this
        // text: `a` with the value `{"b":1}` becomes `{"a":"{\"b\":1}"}`.
        const stored = JSON.stringify(wholeStorage())
        // The native side takes a list of arguments, and the whole storage travels as its single
        // entry. Nothing is resolved afterwards, so a caller cannot wait for the copy.
        requiredObject('NativeCache').execNative('saveStorage', [stored])
      },
      (error) => console.warn('storageNativeCache--error--', error),
    ),
  ),
  splashHide: operation<[], undefined>(
    guarded(
      () => requiredObject('SplashPlugin').hide(),
      (error) => console.warn('splash--error--', error),
    ),
    nothing,
  ),
  startCustomerService: operation<[settings: string], string>(
    util('startYeying', 'silent'),
    command('startCustomerService', 'silent', single),
  ),
  /** The native capture answers with the picture of the face. */
  faceDetectLogin: operation<[], [], string>(
    service('FaceDetectPlugin', 'login', 'all', noArguments),
    command('faceDetectLogin', 'all', noArguments),
  ),
  faceDetectRegister: operation<[], [], string>(
    service('FaceDetectPlugin', 'register', 'all', noArguments),
    command('faceDetectRegister', 'all', noArguments),
  ),
  resizeActivity: operation<[], undefined>(util('resize', 'silent', noArguments), nothing),
}
