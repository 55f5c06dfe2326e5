/** What WeChat's own script puts on the pages of its in-app browser. */
export interface WechatPage {
  config(signed: {
    debug: boolean
    appId: string
    timestamp: number | string
    nonceStr: string
    signature: string
    jsApiList: string[]
  }): void
  ready(callback: () => void): void
  error(callback: (failure: unknown) => void): void
  onMenuShareAppMessage(share: WechatShare): void
  onMenuShareTimeline(share: WechatShare): void
  scanQRCode(options: {
    needResult: 0 | 1
    scanType: string[]
    success: (result: { resultStr: string }) => void
    fail: (failure: unknown) => void
  }): void
}

export interface WechatShare {
  title: string
  desc: string
  link: string
  imgUrl?: string
  type: string
  dataUrl: string
  success(): void
  cancel(): void
  fail(): void
}

export const wechatPage = (): WechatPage | undefined => (window as { wx?: WechatPage }).wx
