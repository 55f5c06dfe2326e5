import { reactive, ref, shallowRef } from 'vue'
import { onBeforeRouteLeave, useRoute, useRouter } from 'vue-router'
import loginAPI from '@/api/login'
import { appConfig } from '@/commons/session/appConfig'
import { deviceNames } from '@/commons/device/device'
import { failureText, toast, toastFailure } from '@/commons/screen/feedback'
import { type HttpFailure, isUnanswered } from '@/commons/network/http'
import { isSignIn } from '@/commons/session/leaveSignIn'
import { rememberedLogin } from '@/commons/session/rememberedLogin'
import { settings } from '@/commons/session/settings'
import { firstMistake } from '@/components/form/firstMistake'
import { withoutCountry } from '@/components/form/phoneNumber'
import { useCaptcha } from '@/components/form/useCaptcha'
import { useSite } from '@/components/form/useSite'
import { texts } from '@/i18n'
import type { Session } from '@/store/sys/login'
import type { LoginData } from '@/store/sys/loginActions'
import { store } from '@/store/store'

/** From this count of failures on, the server wants a captcha. */
const CAPTCHA_FROM = 3
/** Refusals for a captcha that is missing, wrong or expired: whatever is known of the count, it needs a field. */
const ASKS_CAPTCHA = ['90104', '90107', '90108']

/** Anything else that is typed in phone mode may be an account. */
export const isMobileNumber = (text: string): boolean => /^1\d{10}$/.test(text)

/** Who signed in here last, and how: never with which password. */
function typedLast() {
  const remembered = rememberedLogin()
  return {
    companyname: remembered?._companyname ?? '',
    username: remembered?._uname ?? '',
    /** Account mode; false is phone mode. */
    displayDynamic: remembered?.displayDynamic !== false,
  }
}

/** What stood in the form when another screen of the sign-in was opened from it. */
let left: ReturnType<typeof typedLast> | undefined

/** The sign-in form: what is typed, what the server says of it, and the ways to sign in with it. */
export function useLogin() {
  const route = useRoute()
  const router = useRouter()
  const form = reactive({ ...(left ?? typedLast()), pword: '', captcha: '' })
  onBeforeRouteLeave(() => {
    const { companyname, username, displayDynamic } = form
    left = { companyname, username, displayDynamic }
    // Whoever goes elsewhere may have signed in, and the next one here may be somebody else.
    const stop = router.afterEach(({ path }) => {
      if (isSignIn(path)) return
      left = undefined
      stop()
    })
  })
  const element = shallowRef<HTMLFormElement>()
  const login_error_count = ref(0)
  const isLogin = ref(false)
  const { siteAddress, siteReady } = useSite(
    () => changeCaptcha(),
    appConfig.value.companyId ? '' : form.companyname,
  )
  const { rid, captchaUrl, changeCaptcha } = useCaptcha(
    loginAPI.captchaUrl,
    () => (form.captcha = ''),
  )

  const needsCaptcha = () => login_error_count.value >= CAPTCHA_FROM

  /** A browser fills in a phone number as contacts have it. Somebody may type an account there, too. */
  function account(): string {
    const typed = form.username.trim()
    const number = withoutCountry(typed)
    return !form.displayDynamic && isMobileNumber(number) ? number : typed
  }

  function mistake(): string {
    const { sysStrings } = texts
    const { pword, captcha, displayDynamic } = form
    const username = account()
    return firstMistake([
      [lacksCompany(), sysStrings.loginCompanynameRequi],
      [!username && !pword, sysStrings.loginRequi],
      [!username && displayDynamic, sysStrings.loginAccountRequi],
      [!username, sysStrings.loginPhoneRequi],
      [!pword, sysStrings.loginPwdRequi],
      [needsCaptcha() && !captcha.trim(), sysStrings.loginCaptchaRequi],
    ])
  }

  function loginRecord(): LoginData {
    return {
      username: account(),
      pword: form.pword,
      company_name: companyName(),
      login_method: form.displayDynamic ? 'login-by-user' : 'login-by-phone',
      client_id: settings().global.client_id,
      displayDynamic: form.displayDynamic,
      ...deviceNames(),
      terminal_type: 2,
      captcha: form.captcha.trim(),
      loginPath: String(route.query.loginPath ?? ''),
    }
  }

  const companyName = () => appConfig.value.companyName || form.companyname.trim()
  const lacksCompany = () => !appConfig.value.companyId && !form.companyname.trim()

  /** How often the account was refused of late, on whichever device. */
  async function countErrors(): Promise<void> {
    const asked = { username: account(), company_name: companyName() }
    if (!asked.username || lacksCompany()) return
    try {
      await siteReady()
      const count = await store.dispatch('getLoginErroeCountAction', asked)
      if (asked.username === account()) login_error_count.value = count
    } catch {
      // A refused sign-in asks again.
    }
  }
  void countErrors()

  /** Some password managers write into fields without telling the page. */
  function hearFields(): void {
    const filled = '[autocomplete=username], [autocomplete=current-password]'
    for (const field of element.value?.querySelectorAll(filled) ?? [])
      field.dispatchEvent(new Event('input'))
  }

  /** What has signed the member in while their settings got lost: a password by SMS works only once. */
  let taken = ''

  async function doLogin(): Promise<void> {
    if (isLogin.value) return
    hearFields()
    const wrong = mistake()
    if (wrong) return toast(wrong)
    isLogin.value = true
    try {
      await siteReady()
      const loginData = loginRecord()
      const { company_name, username, pword } = loginData
      const typed = JSON.stringify([company_name, username, pword])
      if (!store.state.login.isLogin || taken !== typed) {
        const params = { ...loginData, rid: needsCaptcha() ? rid.value : '', encrypt: true }
        await store.dispatch('doLoginAction', { params, loginData })
        taken = typed
      }
      await store.dispatch('enterAction', loginData)
    } catch (failure) {
      await refused(failure as HttpFailure)
    } finally {
      isLogin.value = false
    }
  }

  async function refused(failure: HttpFailure): Promise<void> {
    const code = failure.body?.errorCode
    const text = await failureText(failure)
    // In English the text holds a place for the code.
    const failed = texts.sysStrings.loginErrorCode.replace('xxx', '')
    void toast(text || `${failed}${code ?? failure.status}`)
    if (store.state.login.isLogin) return
    // A server that is too busy for the sign-in would hold up the next one, too.
    if (!isUnanswered(failure)) await countErrors()
    if (ASKS_CAPTCHA.includes(String(code)) && !needsCaptcha())
      login_error_count.value = CAPTCHA_FROM
    changeCaptcha()
  }

  async function doWechat(): Promise<void> {
    let session: Session
    try {
      await siteReady()
    } catch (failure) {
      return toastFailure(failure)
    }
    try {
      session = await store.dispatch('doWechatLogin')
    } catch {
      return
    }
    const { loginPath } = loginRecord()
    await store
      .dispatch('enterWithSessionAction', { session, login_method: 'login-by-wechat', loginPath })
      .catch(toastFailure)
  }

  return {
    form,
    element,
    account,
    isLogin,
    needsCaptcha,
    captchaUrl,
    changeCaptcha,
    siteAddress,
    siteReady,
    companyName,
    lacksCompany,
    countErrors,
    doLogin,
    doWechat,
  }
}
