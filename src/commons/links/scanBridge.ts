import { addAsset } from '@/platform/assets'
import { kept } from '@/platform/storage'

declare global {
  interface Window {
    /** The scanner of a company's own app, from that company's bridge script. */
    klvAppScanQRCode?: () => Promise<string>
  }
}

/** The company whose app scans codes for the client; nothing unless a free sign-in has said so. */
export function scanningCompany(): string {
  const record = kept<{ qrSwitch?: number | string; companyId?: string }>(
    'freeAuthAppScan',
    sessionStorage,
  )
  return Number(record?.qrSwitch) === 1 ? (record?.companyId ?? '') : ''
}

let loading: Promise<void> | undefined

/** Loads the company's bridge script, once it is needed. */
export function init(): Promise<void> {
  const companyId = scanningCompany()
  if (!/^[\w-]+$/.test(companyId)) return Promise.resolve()
  const address = new URL(`../bridge/callScanBridge-${companyId}.js`, window.location.href)
  if (address.origin !== window.location.origin) return Promise.resolve()
  address.search = `?_r=${Date.now()}`
  loading ??= addAsset('script', { src: address.href }).then(
    () => {},
    (error: Error) => {
      loading = undefined
      console.warn('getQRRemoteJS: ', error.message)
    },
  )
  return loading
}
