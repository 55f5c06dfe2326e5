import { parsedJson } from '@/platform/json'
import { type ScanOptions, type ScanResult, attempt, nativeObject } from '@/platform/shell'
import { loadTexts, texts } from '@/i18n'
import { type RouterLink, filterRouterPath } from './commonMethods'
import { init, scanningCompany } from './scanBridge'
import { toast } from '../screen/feedback'
import { rootVm } from '../session/setVm'
import { openScreenOf } from './links'
import { attendanceScreen } from './scannedAttendance'
import { noteScannedSignIn } from './scannedSignIn'
import { startPlugin } from '../plugin/plugins'
import { isWechat } from '@/platform/env'
import { wechatPage } from '@/platform/wechatPage'

type Handler = (text: string) => void

async function unreadable(): Promise<void> {
  await loadTexts().catch(() => {})
  await toast(texts.homeStrings.homeScanSuc)
}

const FAILED = '调起扫一扫失败'

/** A phone may take so long to show its scanner: another tap meanwhile would open a second one. In ms. */
const OPENS_WITHIN = 1000
let openedAt = -Infinity
const isOver = () => void (openedAt = -Infinity)

function log(reason: unknown): void {
  isOver()
  console.warn('扫描失败,原因: ', reason)
}

/** One scan at a time: each replaces the handlers of the one before. */
const qrCode = {
  qrCB: undefined as Handler | undefined,
  inputCB: undefined as Handler | undefined,

  /**
   * `onResult` gets what was scanned, `onCode` a code that the member typed instead. Without
   * `onResult` a code that names an object of the platform opens it, and one of a class signs in there.
   */
  qrSign(onResult?: Handler, onCode?: Handler): void {
    qrCode.qrCB = onResult
    qrCode.inputCB = onCode
    if (performance.now() - openedAt < OPENS_WITHIN) return
    openedAt = performance.now()
    if (scanningCompany()) void scanInPage(scanWithCompany)
    else if (nativeObject('NativeBridge')) attempt(scanWithShell, log)
    else void scanInPage(scanWithWechat)
  },

  codeInputSuc(text: string): void {
    isOver()
    // Whoever steps back has typed nothing.
    if (!text) return
    if (qrCode.inputCB) qrCode.inputCB(text)
    else void unreadable()
  },

  scanSuc({ text: scanned }: ScanResult): void {
    isOver()
    if (!scanned) return
    if (qrCode.qrCB) return qrCode.qrCB(scanned)
    const text = scanned.trim()
    const link = businessLink(text)
    if (link) return filterRouterPath(link, () => openScreenOf(link.url!, () => void unreadable()))
    const attendance = attendanceScreen(text)
    if (attendance) return void rootVm.$router.push(attendance)
    noteScannedSignIn(text)
    openScreenOf(text, () => void unreadable())
  },
}

export default qrCode

const scannerOptions = (): ScanOptions => ({
  preferFrontCamera: false,
  showFlipCameraButton: false,
  showTorchButton: true,
  torchOn: false,
  prompt: texts.commonsStrings.qrCodeprompt,
  resultDisplayDuration: 500,
  formats: 'QR_CODE',
  orientation: 'portrait',
  disableAnimations: true,
  disableSuccessBeep: false,
  language: localStorage.getItem('LanguageSelection'),
})

function scanWithShell(): void {
  startPlugin('scanner', {
    androidParams: [],
    iosParams: scannerOptions(),
    androidSuc: (answer) => {
      const { code, text } = JSON.parse(answer) as { code: string | number; text: string }
      if (String(code) === '1') qrCode.scanSuc({ text })
      else qrCode.codeInputSuc(text)
    },
    androidFailed(reason) {
      log(reason)
      // The phone keeps the camera from the app; a scan that fails or is given up has a reason.
      if (reason === undefined) void toast(FAILED)
    },
    iosSuc: qrCode.scanSuc,
    iosFailed: log,
  })
}

async function scanInPage(scan: () => Promise<string>): Promise<void> {
  let text: string
  try {
    text = await scan()
  } catch (error) {
    isOver()
    console.warn('qr', error)
    const { message } = Object(error) as Partial<Error>
    return toast(message || FAILED)
  }
  qrCode.scanSuc({ text })
}

async function scanWithCompany(): Promise<string> {
  if (!window.klvAppScanQRCode) await init()
  if (!window.klvAppScanQRCode) throw new Error('')
  return window.klvAppScanQRCode()
}

async function scanWithWechat(): Promise<string> {
  // Its own script may still be on its way.
  if (!isWechat || !wechatPage()) throw new Error('')
  const { wechatScanQRCode } = await import('./jweixinConfig')
  return wechatScanQRCode()
}

/** The link in a scanned record; nothing for any other text. */
function businessLink(text: string): RouterLink | undefined {
  const { type, url, businessId, businessType } = Object(parsedJson(text)) as RouterLink
  if (typeof url !== 'string' || !(businessId || businessType)) return undefined
  return { type: String(type ?? 'url'), url, businessId: String(businessId ?? '') }
}
