/*
 * Builds the table of media operations: live rooms, webcasts, video, documents, capture and
 * scanning, each with a side for Android and one for iOS. In the coded operations the last element
 * of the parameter list chooses the native call and is removed before the rest is handed on.
 * Captures go another way: upload addresses are written into the caller's own items, which then
 * travel to the native side. Which answers come back, and whether a failure is heard, depends on
 * the helper that made the side.
 */
import { sysAPI } from '@/api/sys'
import { type ScanOptions, type ScanResult, requiredObject } from '@/platform/shell'
import { getLocalBackendUrl, joinPath } from '../addresses/globalMethods'
import { exec } from './androidPluginUtils'
import {
  type Call,
  type Reports,
  asGiven,
  command,
  noArguments,
  nothing,
  operation,
  service,
  util,
} from './operation'

/** Codes of the native Android player. */
export const androidVideoCodes = {
  LOAD_CODE: 0,
  PLAY_CODE: 1,
  PAUSE_CODE: 2,
  SEEK_TO_CODE: 5,
  WIFI_TIP_CODE: 6,
  RELEASE: 24,
  VIDEO_DEACTIVE: 33,
  VIDEO_ACTIVE: 34,
} as const

type Side = (call: Call) => void
/** Arguments for the native side; the last element is the code and leaves the list with the call. */
type Coded<Code> = [...args: unknown[], code: Code]

/**
 * Takes the code off the end and runs the matching side with the same call: ['hello', 2] becomes
 * ['hello'] and goes to side 2. The array is the caller's own, so it cannot serve for a second
 * call unless the code is added again.
 */
const coded =
  (sides: Record<number, Side>) =>
  (call: Call): void => {
    const code = asGiven(call.params).pop()
    // An unknown code, or parameters that are no array, find no side: nothing is called and
    // neither callback is heard.
    sides[code as number]?.(call)
  }

/**
 * Failures stay unheard unless 'all' is given, as for codes 0, 1 and 20.
 */
const room = (action: string, reports: Reports = 'success') =>
  service('QNrtcPlugin', action, reports)
const roomFunction =
  (selector: string): Side =>
  (call) => {
    // Counts on `coded` having removed the code: ['hello'] becomes ['hello', 'sendMessage:']. The
    // push changes the array in call.params itself, which `command` reads next.
    asGiven(call.params).push(selector)
    command('execLiveFunctions', 'all')(call)
  }

/**
 * `args` rebuilds the list where the native call wants other values: for hideDoc [true] turns into
 * [false], while the iOS side passes its list unchanged.
 */
const webcast = (action: string, args = asGiven) => service('LivePlugin', action, 'success', args)
const webcastScreen =
  (action: string): Side =>
  ({ params, resolve, reject }) =>
    requiredObject('Gensee').openGensee(resolve, reject, asGiven(params), action)

const player = (action: string, args = asGiven) => service('VideoPlugin', action, 'all', args)

/** What the member takes or chooses. The bridge writes the upload addresses into it. */
export interface CaptureItem {
  type: 'photo' | 'video'
  url?: string
  picUrl?: string
  vUrl?: string
  [field: string]: unknown
}

type UploadAddress = 'uploadFile' | 'uploadPhoto' | 'uploadVideo'
const upload = (address: UploadAddress) => joinPath(getLocalBackendUrl(), sysAPI()[address])

/** Tells each item where its capture is uploaded to. */
function addressed(
  items: CaptureItem[] = [],
  addresses: Partial<Record<string, UploadAddress>>,
): CaptureItem[] {
  for (const item of items) {
    // A type without an entry keeps whatever url it came with: androidOpenMedia lists only
    // 'photo', so its videos pass through without a new address.
    const address = addresses[item.type]
    if (address) item.url = upload(address)
  }
  return items
}

const openCamera = ({ resolve, reject }: Call<CaptureItem[]>, items: CaptureItem[]) =>
  requiredObject('Camera').callNative(resolve, reject, 'openCamera', items)

const media = (action: string, { resolve, reject }: Call<CaptureItem[]>, items: CaptureItem[]) =>
  exec('MediaPlugin', action, items, resolve, reject)

export const mediaOperations = {
  /** In-house live rooms: 0 opens, 1 leaves, 2 chats, 3 shows the PC view, 4 shares, 20 starts. */
  qnrtcBusiness: operation<Coded<0 | 1 | 2 | 3 | 4 | 20>, Coded<0 | 1 | 2 | 3 | 4 | 20>, unknown>(
    coded({
      0: room('start', 'all'),
      1: room('leave', 'all'),
      2: room('sendChatmsg'),
      3: room('display'),
      4: room('qnrtcShare'),
      20: room('startAppBusiness', 'all'),
    }),
    coded({
      0: command('openLive', 'all'),
      1: command('closeLive', 'all', noArguments),
      2: roomFunction('sendMessage:'),
      3: roomFunction('setPCViewShow:'),
      4: command('showShareBottomPopView', 'all'),
      20: command('loadLive', 'all'),
    }),
  ),
  genseeBusiness: operation<Coded<number>, Coded<number>, unknown>(
    coded({
      0: webcast('startLive'),
      1: webcast('leaveLive'),
      2: webcast('chatLive'),
      3: webcast('qaLive'),
      8: webcast('getCollect'),
      9: webcast('toast'),
      11: webcast('hideDoc', (params) => [!asGiven(params)[0]]),
      13: webcast('vod'),
    }),
    coded({
      0: webcastScreen('openGensee'),
      1: webcastScreen('openGensee'),
      2: webcastScreen('sendMessageForAll'),
      3: webcastScreen('sendQA'),
      4: webcastScreen('receivceMessage'),
      5: webcastScreen('receivceQA'),
      6: webcastScreen('backwardAction'),
      7: webcastScreen('shareAction'),
      8: webcastScreen('collectionAction'),
      10: webcastScreen('listenHandup'),
      11: webcastScreen('toggleDocView'),
      12: webcastScreen('collectToast'),
      13: webcastScreen('openGensee'),
    }),
  ),
  androidVideoBusiness: operation<
    Coded<(typeof androidVideoCodes)[keyof typeof androidVideoCodes]>,
    undefined,
    unknown
  >(
    coded({
      [androidVideoCodes.LOAD_CODE]: player('startup'),
      [androidVideoCodes.PLAY_CODE]: player('play'),
      [androidVideoCodes.PAUSE_CODE]: player('pause'),
      [androidVideoCodes.SEEK_TO_CODE]: player('seekTo'),
      [androidVideoCodes.WIFI_TIP_CODE]: player('wifiTip'),
      [androidVideoCodes.RELEASE]: player('release'),
      [androidVideoCodes.VIDEO_DEACTIVE]: player('display', () => [0]),
      [androidVideoCodes.VIDEO_ACTIVE]: player('display', () => [1]),
    }),
    nothing,
  ),
  /** iOS takes a file and its content type, or a list of more than two that goes to the opener whole. */
  openPDF: operation<string[]>(util('pdfTurnTo'), ({ params = [], resolve, reject }) => {
    const [file = '', contentType] = params
    // The limit is above two because ['a.pdf', 'application/pdf'] is a file with its type; ['a',
    // 'b', 'c'] goes on as one value with the type undefined.
    const [opened, type] = params.length > 2 ? [params, undefined] : [file, contentType]
    requiredObject('DocumentPlugin').open(
      opened,
      type,
      () => resolve(),
      () => reject(),
    )
  }),
  openMedia: operation<CaptureItem[], CaptureItem[], unknown>(
    (call) =>
      media('initUi', call, addressed(call.params, { photo: 'uploadFile', video: 'uploadVideo' })),
    (call) =>
      openCamera(call, addressed(call.params, { photo: 'uploadPhoto', video: 'uploadVideo' })),
  ),
  androidOpenMedia: operation<CaptureItem[], undefined, unknown>(
    (call) => media('initUi', call, addressed(call.params, { photo: 'uploadFile' })),
    nothing,
  ),
  openShortVideo: operation<CaptureItem[], CaptureItem[], unknown>(
    (call) => {
      const items = call.params ?? []
      // Only the first item gets addresses, under picUrl and vUrl here but under picUrl and url on
      // iOS. An empty list still goes to the native side as it is.
      if (items[0])
        Object.assign(items[0], { picUrl: upload('uploadFile'), vUrl: upload('uploadVideo') })
      media('openShortVideo', call, items)
    },
    (call) => {
      const items = call.params ?? []
      if (items[0])
        Object.assign(items[0], { picUrl: upload('uploadPhoto'), url: upload('uploadVideo') })
      openCamera(call, items)
    },
  ),
  /** Android answers a JSON text with `code` and `text`; code "1" is a scan, any other a typed code. */
  scanner: operation<[], ScanOptions, string, ScanResult>(
    (call) => {
      const scan = () => util('scanner', 'all')(call)
      // The scanner is called only from the success callback, so never before the permission is
      // given. A refusal rejects without a reason, whereas a failure of the scan itself passes its
      // reason on.
      exec('AndUtilPlugin', 'permission', [], scan, () => call.reject())
    },
    ({ params = {}, resolve, reject }) =>
      requiredObject('ScannerPlugin').scan(resolve, reject, params),
  ),
}
