import loginAPI from '@/api/login'
import { atFormSite } from '@/commons/addresses/formSite'
import { sysAPI } from '@/api/sys'
import { toast } from '@/commons/screen/feedback'
import { sayFailure } from '@/commons/screen/sayFailure'
import { deviceNames } from '@/commons/device/device'
import { type Fields, type HttpFailure, http } from '@/commons/network/http'
import { vouchFor } from '@/commons/links/vouched'
import { isSignIn } from '@/commons/session/leaveSignIn'
import { settings } from '@/commons/session/settings'
import { rootVm } from '@/commons/session/setVm'
import { texts } from '@/i18n'
import { keep } from '@/platform/storage'
import { wechatShell } from '@/platform/wechat'
import { masked } from '../masked'
import { staying } from '../staying'
import type { Context } from '../types'
import type { LoginState, Session } from './login'
import { askSession, startSession } from './startSession'

type LoginContext = Context<LoginState>

/** An account whose password is to be recovered; number and address come masked. */
export interface RecoverableMember {
  /** Names this recovery in every request that follows. */
  id: string
  name: string
  phoneNumber?: string
  email?: string
}

/** By which of the account's two addresses a recovery is proved. */
type RecoveryWay = { id: string; type: 'phone' | 'email' }

type CaptchaAnswer = { captcha: string; rid: string }

/** What comes twice with the same number is done once. */
type Numbered = { requestId: string }

/** Sends a code by SMS. */
export const getMsgCodeAction = (_: LoginContext, way: RecoveryWay): Promise<unknown> =>
  atFormSite.post(loginAPI.verificationCode, way)

/** Sends the reset link by e-mail. */
export const validEmailLinkAction = (_: LoginContext, way: RecoveryWay): Promise<unknown> =>
  atFormSite.post(loginAPI.verificationCode, way)

export const confirmMemberAction = (
  _: LoginContext,
  account: CaptchaAnswer & { companyName: string; name: string },
): Promise<Partial<RecoverableMember>> => atFormSite.post(loginAPI.appConfirmMember, account)

export const validCodeAction = (_: LoginContext, way: RecoveryWay): Promise<unknown> =>
  atFormSite.post(loginAPI.verificationWay, way)

/** A right code earns a proof, with which the password can be set once. */
export const validPhoneCodeAction = (
  _: LoginContext,
  fields: { id: string; code: string } & Numbered,
): Promise<{ proof: string }> => atFormSite.post(loginAPI.phoneVerificationCode, fields)

export const resetPasswordAction = (
  _: LoginContext,
  fields: { id: string; proof: string; pword: string } & Numbered,
): Promise<unknown> => atFormSite.post(loginAPI.resetPassword, fields)

export const registerCodeAction = (
  _: LoginContext,
  fields: CaptchaAnswer & { companyName: string; phoneNumber: string },
): Promise<unknown> => atFormSite.post(loginAPI.register_code, fields)

type Application = {
  companyName: string
  name: string
  fullName: string
  phoneNumber: string
  /** The code that came by SMS. */
  captcha: string
  pword: string
  organizationCode: string
}

export const registerAction = (
  _: LoginContext,
  application: Application & Numbered,
): Promise<unknown> => atFormSite.post(loginAPI.register, { ...application, encrypt: true })

type PartyschoolForm = CaptchaAnswer &
  Numbered & {
    name: string
    company: string
    duty: string
    phone: string
    email: string
  }

export const submitPartyschoolAction = (_: LoginContext, form: PartyschoolForm): Promise<unknown> =>
  http.post(sysAPI().partyschool.send, form)

export const firstUpdatePersonPwdAction = (
  _: LoginContext,
  fields: { pword: string } & Numbered,
): Promise<unknown> => http.post(loginAPI.firstUpdatePersonPwd, fields)

export const bindingWechatAction = (
  _: LoginContext,
  fields: { weChat_code: string },
): Promise<unknown> => http.post(loginAPI.bindingWechat, fields)

export const weChatUntyingAction = (_: LoginContext, fields: Fields): Promise<unknown> =>
  http.post(loginAPI.weChatUntying, fields)

/** Lets the desktop browser in whose sign-in page showed the scanned code. */
export const confirmQrCodeAction = (_: LoginContext, code: { id: string }): Promise<unknown> =>
  http.post(loginAPI.loginqrCode, code)

/** Asks the WeChat app for an authorisation and resolves with its code. */
export async function callWechatAction(_: LoginContext): Promise<string> {
  const missing = '未检测到微信客户端'
  let installed: boolean
  try {
    installed = await wechatShell.isInstalled()
  } catch (error) {
    await toast(`err: ${texts.componentsStrings.componentsShareWeixinError}`)
    throw error
  }
  if (!installed) {
    await toast(missing)
    throw new Error(missing)
  }
  try {
    return await wechatShell.authorise('snsapi_userinfo', `_${Date.now()}`)
  } catch (reason) {
    if (reason !== '用户点击取消并返回') await toast(String(reason))
    throw reason
  }
}

/** Signs in by a WeChat code, or binds the account first where the fields name a company. */
export function loginByWechatAction(_: LoginContext, fields: Fields): Promise<Session> {
  const address = fields.company_name ? loginAPI.bindWechatAndLogin : loginAPI.loginByWechat
  const { client_id } = settings().global
  return askSession(address, { ...fields, ...deviceNames(), client_id, encrypt: true })
}

export async function doWechatLogin(context: LoginContext): Promise<Session> {
  const isHere = staying()
  // Whoever comes back by the phone's own means may never get an answer, and has the form again.
  const comesBack = () => context.commit('UNMASK')
  document.addEventListener('resume', comesBack, { once: true })
  const code = await masked(context, () => context.dispatch('callWechatAction')).finally(() =>
    document.removeEventListener('resume', comesBack),
  )
  // By now they may be in by their password.
  if (!isHere()) throw new Error('a late answer of WeChat')
  return masked(context, () => signInByCode(context, code))
}

async function signInByCode({ dispatch }: LoginContext, code: string): Promise<Session> {
  const isHere = staying()
  try {
    return await dispatch('loginByWechatAction', {
      weChat_code: code,
      company_id: localStorage.getItem('app_organization_id') ?? '1',
      state: window.companyId ? 'T' : 'F',
    })
  } catch (failure) {
    void sayFailure(failure)
    const isUnbound = String((failure as HttpFailure).body.errorCode) === '90144'
    if (isUnbound && isHere())
      await rootVm.$router.push({ path: '/wechatLogin', query: { code }, state: vouchFor(code) })
    throw failure
  }
}

/** Binds a WeChat account by the binding form and signs in. */
export async function doWechatBind(context: LoginContext, form: Fields): Promise<Session> {
  try {
    return await masked(context, () => context.dispatch('loginByWechatAction', form))
  } catch (failure) {
    void sayFailure(failure)
    throw failure
  }
}

interface SignedIn {
  login_method: string
  /** An in-app path to open. */
  loginPath: string
}

/** What every sign-in ends with: the member's settings and the first screen. */
export async function enterAction({ dispatch }: LoginContext, signedIn: SignedIn): Promise<void> {
  // Only who came by face is led back to the camera when the session ends.
  if (signedIn.login_method === 'login-by-face') {
    keep('congnition_login_type', 'face')
  } else {
    localStorage.removeItem('congnition_login_type')
    localStorage.removeItem('recognition_companyName')
  }
  // Whoever has turned away from the sign-in meanwhile stays where they are.
  const isWaiting = () => isSignIn(rootVm.$router.currentRoute.value.path)
  await dispatch('getSettingAction', { ...signedIn, isWaiting })
  void toast(texts.sysStrings.loginSuccess)
  dispatch('sysSaveStartImg').catch(() => {})
}

/** Completes a sign-in by WeChat or face, whose screens get a session but know no account. */
export async function enterWithSessionAction(
  context: LoginContext,
  { session, ...signedIn }: SignedIn & { session: Session },
): Promise<void> {
  startSession(context, session, {
    _uname: '',
    _companyname: '',
    PASSWORD_TYPE: signedIn.login_method,
    displayDynamic: true,
    client_id: settings().global.client_id,
    ...deviceNames(),
  })
  await context.dispatch('enterAction', signedIn)
}
