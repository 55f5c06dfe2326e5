/*
 * Words the keys of the Chinese table in English. Typed by that table, it fails the type check
 * when a top-level key is missing or extra; the numbers under `shareInfo` go unchecked.
 */
import type zh from './unread-zh'

const en: typeof zh = {
  updateDes: 'New version',
  settingsdownloadTip: 'Notice',
  settingsdownloadBtnOk: 'Confirm',
  settingsdownloadMsg: 'No WiFi connection available, make sure to download under 3G/4G network?',
  qrCodescanSuc: 'QR code scan failed',
  wechatTip: "WeChat can't support to learn, please download the App to learn",
  shareInfo: {
    1: '【Courses】',
    2: '【Subjects】',
    3: '【Knowledge】',
    4: '【Live】',
    5: '【Orlune】',
    6: '【Survey】',
    7: '【APP】',
    8: '【Discussion】',
    9: '【Questions】',
    10: '【Articles】',
    11: '【Sharings】',
  },
}

export default en
