import { rememberedLogin } from '@/commons/session/rememberedLogin'
import { texts } from '@/i18n'
import { nativeObject } from '@/platform/shell'
import type { LoginData } from '@/store/sys/loginActions'
import { afterStart } from '@/commons/links/afterStart'
import { deviceNames } from '@/commons/device/device'
import { messageBox } from '@/commons/screen/feedback'
import { readAppFile } from '@/commons/addresses/appFile'
import { startPlugin } from '@/commons/plugin/plugins'
import { rootVm } from '@/commons/session/setVm'
import { settings } from '@/commons/session/settings'
import { isAndroid, isIOS } from '@/platform/env'

const installed = () => settings().global.version

const numbers = (version: string) =>
  version.split('.').map((part) => Number.parseInt(part, 10) || 0)

function isNewer(version: string, than: string): boolean {
  const others = numbers(than)
  const parts = numbers(version)
  const place = Array.from({ length: Math.max(parts.length, others.length) }).findIndex(
    (_, at) => (parts[at] ?? 0) !== (others[at] ?? 0),
  )
  return (parts[place] ?? 0) > (others[place] ?? 0)
}

/** Offers the version that the store has, when it is newer than the installed one. */
async function checkOnlineUpdate(): Promise<void> {
  // A page in a browser is always the latest.
  if (!nativeObject('NativeBridge') || !(isIOS || isAndroid)) return
  const file = await readAppFile()
  const version = String((isIOS ? file.iosversion : file.androidversion) ?? '')
  const address = (isIOS ? file.iosaddrs : file.androidaddrs) ?? ''
  if (!version.includes('.') || !isNewer(version, installed()) || !isDownload(address)) return

  await afterStart()
  const { updateTitle, updateAppDes } = texts.commonsStrings
  const mayDecline = String(file.forceFlag) !== 'true'
  const ask = async (message: string) =>
    (await messageBox({
      title: updateTitle,
      message,
      // A link that opened the app leads on to another screen.
      lasts: true,
      ...(mayDecline
        ? { cancel: texts.componentsStrings.componentsCancel }
        : { needsAnswer: true }),
    })) === 'confirm'
  if (file.content && !(await ask(file.content))) return
  if (!(await ask(updateAppDes.replace('{0}', () => version)))) return
  startPlugin('versionDownload', { androidParams: [address], iosParams: address })
}

/** Packages come over the web, apps for iOS also through the store's own scheme. */
const isDownload = (address: string) => /^(https?|itms-(appss?|services)):\/\//i.test(address)

/** Signs the store's reviewers in while this build is newer than the published one. */
async function iosCheck(done: () => void): Promise<void> {
  const { iosversion, guestFlag, guestInfo } = isIOS ? await readAppFile() : {}
  const isInReview = Boolean(iosversion) && isNewer(installed(), iosversion!)
  if (!isInReview || String(guestFlag) !== 'true' || !guestInfo) return done()
  const { $store } = rootVm
  if ($store.state.login.isLogin) {
    console.warn('已经登陆过了')
    return done()
  }
  const loginData: LoginData = {
    username: guestInfo.account,
    company_name: guestInfo.company,
    pword: guestInfo.password,
    login_method: 'login-by-user',
    client_id: settings().global.client_id,
    displayDynamic: false,
    ...deviceNames(),
    terminal_type: 2,
    captcha: '',
    loginPath: '',
  }
  try {
    const params = { ...loginData, encrypt: true }
    await $store.dispatch('doLoginAction', { params, loginData })
    localStorage.removeItem('recognition_companyName')
    localStorage.removeItem('congnition_login_type')
    await $store.dispatch('getSettingAction', loginData)
  } catch (error) {
    console.warn('ios 送审登陆失败', error)
    done()
  }
}

/** Signs the reviewers out once the build is published, or their account is switched off. */
async function iosCheckOff(): Promise<void> {
  if (!isIOS || !rootVm.$store.state.login.isLogin) return
  const { iosversion, guestFlag, guestInfo } = await readAppFile()
  if (!iosversion || !guestInfo) return
  if (isNewer(installed(), iosversion) && String(guestFlag) !== 'false') return
  const remembered = rememberedLogin()
  const isGuest =
    remembered?._uname === guestInfo.account && remembered._companyname === guestInfo.company
  if (isGuest) await rootVm.$store.dispatch('logout', { clientId: settings().global.client_id })
}

export default { checkOnlineUpdate, iosCheck, iosCheckOff }
