import loginAPI from '@/api/login'
import { sysAPI } from '@/api/sys'
import { toast, toastFailure } from '@/commons/feedback'
import { deviceNames } from '@/commons/device'
import { type Fields, type HttpFailure, type Reply, http } from '@/commons/http'
import { settings } from '@/commons/settings'
import { rootVm } from '@/commons/setVm'
import { request } from '@/commons/utils/request'
import { texts } from '@/i18n'
import { wechatShell } from '@/platform/wechat'
import type { Context } from '../types'
import type { LoginState, Session } from './login'

type LoginContext = Context<LoginState>

const post = <T>(address: string, params: Fields) => request<T>(address, { method: 'post', params })

/** Sends a code by SMS or e-mail. */
export const getMsgCodeAction = (_: LoginContext, fields: Fields): Promise<Reply> =>
  post(loginAPI.verificationCode, fields)

/** Sends the reset link by e-mail. */
export const validEmailLinkAction = (_: LoginContext, fields: Fields): Promise<Reply> =>
  post(loginAPI.verificationCode, fields)

/** What the back end tells of an account whose password is to be recovered. */
export interface RecoverableMember {
  id: string
  name: string
  phoneNumber?: string
  email?: string
}

export const confirmMemberAction = (
  _: LoginContext,
  fields: Fields,
): Promise<Reply<RecoverableMember>> => post(loginAPI.appConfirmMember, fields)

export const validCodeAction = (_: LoginContext, fields: Fields): Promise<Reply> =>
  post(loginAPI.verificationWay, fields)

export const validPhoneCodeAction = (_: LoginContext, fields: Fields): Promise<Reply<Fields>> =>
  post(loginAPI.phoneVerificationCode, fields)

export const resetPasswordAction = (_: LoginContext, fields: Fields): Promise<Reply> =>
  post(loginAPI.resetPassword, fields)

export const registerCodeAction = (_: LoginContext, fields: Fields): Promise<Reply> =>
  post(loginAPI.register_code, fields)

export const registerAction = (_: LoginContext, fields: Fields): Promise<Reply> =>
  post(loginAPI.register, { ...fields, encrypt: true })

export const submitPartyschoolAction = (_: LoginContext, fields: Fields): Promise<Reply> =>
  post(sysAPI().partyschool.send, fields)

export const firstUpdatePersonPwdAction = (_: LoginContext, fields: Fields): Promise<unknown> =>
  http.post(loginAPI.firstUpdatePersonPwd, fields)

export const bindingWechatAction = (_: LoginContext, fields: Fields): Promise<unknown> =>
  http.post(loginAPI.bindingWechat, fields)

export const weChatUntyingAction = (_: LoginContext, fields: Fields): Promise<unknown> =>
  http.post(loginAPI.weChatUntying, fields)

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
  return http.post(address, { ...fields, ...deviceNames(), client_id, encrypt: true })
}

export async function doWechatLogin({ commit, dispatch }: LoginContext): Promise<Session> {
  commit('MASK')
  try {
    const code = await dispatch('callWechatAction')
    return await signInByCode(code)
  } finally {
    commit('UNMASK')
  }

  async function signInByCode(code: string): Promise<Session> {
    try {
      return await dispatch('loginByWechatAction', {
        weChat_code: code,
        company_id: localStorage.getItem('app_organization_id') ?? '1',
        state: window.companyId ? 'T' : 'F',
      })
    } catch (failure) {
      void toastFailure(failure)
      const isUnbound = String((failure as HttpFailure).body.errorCode) === '90144'
      if (isUnbound) await rootVm.$router.push({ path: '/wechatLogin', query: { code } })
      throw failure
    }
  }
}

/** Binds a WeChat account by the binding form and signs in. */
export async function doWechatBind(
  { commit, dispatch }: LoginContext,
  form: Fields,
): Promise<Session> {
  commit('MASK')
  try {
    return await dispatch('loginByWechatAction', form)
  } catch (failure) {
    void toastFailure(failure)
    throw failure
  } finally {
    commit('UNMASK')
  }
}
