import type zh from './unread-zh'

const en: typeof zh = {
  updateDes: 'New version',
  settingsdownloadTip: 'Notice',
  settingsdownloadBtnOk: 'Confirm',
  settingsdownloadMsg: 'No WiFi connection available, make sure to download under 3G/4G network?',
  qrCodescanSuc: 'QR code scan failed',
  wechatTip: "WeChat can't support to learn, please download the App to learn",
  noContent: 'No content',
}

export default en
