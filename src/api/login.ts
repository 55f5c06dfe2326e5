/*
 * Gathers the sign-in addresses from three roots: `oauth` and `backEnd` put a host before urlRoot,
 * `at` gives urlRoot alone. `startAPI` is spread in first, so a key of the same name in this table
 * wins over it.
 */
import { settings } from '../commons/session/settings'
import { at } from './at'
import { startAPI } from './start'

const { global } = settings()
const oauth = (path: string) => `${global.oauthUrl}/${global.urlRoot}${path}`
const backEnd = (path: string) => `${global.backendUrl}/${global.urlRoot}${path}`

/** Addresses of sign-in and account, fixed at start-up. Doubled slashes are collapsed on the way out. */
export default {
  ...startAPI,
  captchaUrl: oauth('captcha?rid='),
  authUrl: oauth('auth'),
  branch: oauth('members'),
  logoutUrl: oauth('token'),
  getDynamicPwdUrl: oauth('dynamic-password'),
  oldfileUrl: backEnd('human/file'),
  fileUrl: backEnd('course-study/file/safe'),
  filePreviewUrl: `/${at('human/file/preview')}`,
  settingUrl: at('system/setting'),
  shareTempUrl: at('system/operation/share/getByCode'),
  checkUpdateUrl: global.shareUrl.replace(/share$/, 'app-config.json'),
  nativeCoverUrl: global.backendUrl,
  imgConfig: backEnd('system/advertisement-config/get-by-type?type=1'),
  advertisementConfigImage: backEnd('system/advertisement-config-image?advertisementConfigId='),
  guideConfigImage: backEnd('system/advertisement-config-image?advertisementConfigId=2'),
  app_login: oauth('app-login'),
  dynamicPassword: oauth('app-dynamic-password'),
  auto_login: oauth('auto-login-pword'),
  register: oauth('app-register'),
  register_code: oauth('register-verification-code'),
  appConfirmMember: oauth('app-confirm-member'),
  verificationCode: oauth('verification-code'),
  phoneVerificationCode: oauth('validate-phone-code'),
  verificationWay: oauth('verification-way'),
  resetPassword: oauth('reset-password'),
  errorCount: oauth('token/app-error-count'),
  siteAddress: backEnd('cloud-center/company/site-address?companyName='),
  loginByWechat: oauth('app-login-weChat'),
  bindWechatAndLogin: oauth('app-weChat-binding-login'),
  weChatUntying: oauth('weChat-untying'),
  bindingWechat: oauth('app-weChat-binding'),
  firstUpdatePersonPwd: backEnd('human/member/update-person-pwd'),
  loginqrCode: oauth('qr-code'),
  configStart: backEnd('system/rule-config/key?key='),
}
