import { keepSession } from '@/commons/session/keptSession'
import { rememberedLogin } from '@/commons/session/rememberedLogin'
import { del, set } from 'idb-keyval'
import type { RouteLocationRaw } from 'vue-router'
import { askAmongMany } from '../askAmongMany'
import { askList } from '../askList'
import loginAPI from '@/api/login'
import { atFormSite } from '@/commons/addresses/formSite'
import { switchedSite } from '@/commons/addresses/switchedSite'
import { sayFailure } from '@/commons/screen/sayFailure'
import { type Fields, type HttpFailure, http, isUnanswered } from '@/commons/network/http'
import { takeWaiting } from '@/commons/links/vouched'
import { isSignIn, leaveSignIn, returnToProfile } from '@/commons/session/leaveSignIn'
import { mirrorSoon } from '@/commons/storage/mirror'
import { accessToken, isStored, storedToken } from '@/commons/session/session'
import { type CurrentUser, type SessionRecord, rootVm } from '@/commons/session/setVm'
import { settings } from '@/commons/session/settings'
import { keep, kept } from '@/platform/storage'
import { masked } from '../masked'
import type { Context } from '../types'
import { sameId } from '../records'
import type { LoginState, Session } from './login'
import { askSession, startSession } from './startSession'

/** The record that a sign-in screen builds. */
export interface LoginData extends Fields {
  username: string
  pword: string
  company_name: string
  login_method: string
  client_id: number
  displayDynamic: boolean
  terminal: string
  system: string
  terminal_type: number
  captcha: string
  /** An in-app path to open after sign-in. */
  loginPath: string
}

/** What a sign-in leads on with: its method and, perhaps, where to. */
type SignedIn = Pick<LoginData, 'login_method' | 'loginPath'> & {
  /** Whether the member still waits to be led on. */
  isWaiting?: () => boolean
}

/** The live session that a visitor came from; written before sign-in. */
export interface ReturnRecord {
  page?: number
  params?: { id: string }
  entered?: boolean
}

type LoginContext = Context<LoginState>

export async function doLoginAction(
  context: LoginContext,
  { params, loginData }: { params: Fields; loginData: LoginData },
): Promise<Session> {
  const session = await askSession(loginAPI.app_login, params)
  startSession(context, session, remembered(loginData))
  context.commit('MANUAL_LOGIN', true)
  return session
}

const remembered = (data: LoginData) => ({
  _uname: data.username,
  _companyname: data.company_name,
  PASSWORD_TYPE: data.login_method,
  displayDynamic: data.displayDynamic,
  terminal: data.terminal,
  system: data.system,
  client_id: data.client_id,
})

export function getDynamicPwdAction(_context: LoginContext, fields: Fields): Promise<unknown> {
  return atFormSite.post(loginAPI.dynamicPassword, fields)
}

/** The server's count of failed sign-ins of an account. */
export async function getLoginErroeCountAction(
  _context: LoginContext,
  account: { username: string; company_name: string },
): Promise<number> {
  const reply = await atFormSite.get<{ count?: number } | number>(loginAPI.errorCount, account)
  return Number(typeof reply === 'object' ? reply.count : reply) || 0
}

export function siteAddressAction(
  _context: LoginContext,
  companyName: string,
): Promise<{ address?: string }> {
  return http.get(loginAPI.siteAddress + encodeURIComponent(companyName))
}

type SettingReply = SessionRecord & { currentUser: CurrentUser }

/** Loads the session record after a sign-in and opens the first screen. */
export async function getSettingAction(
  context: LoginContext,
  signedIn: SignedIn,
): Promise<SettingReply> {
  keep('login-type', signedIn.login_method)
  const reply = await askAmongMany<SettingReply>(loginAPI.settingUrl)
  try {
    takeSignIn(context, reply)
  } catch (error) {
    console.warn('settings 出错：', (error as Error).message)
  }
  await openFirstScreen(context, signedIn, reply)
  return reply
}

function takeSignIn({ state, commit }: LoginContext, reply: SettingReply): void {
  const { currentUser, websiteTitle, organization, resourceConfigs, cdnPreviewAddress } = reply
  const session: SessionRecord = {
    currentUser,
    websiteTitle,
    selectedOrganization: '',
    organization,
    resourceConfigs,
    cdnPreviewAddress,
  }
  commit('SET_CURRENT_USER', currentUser)
  rootVm.global = { ...rootVm.global, ...session }
  if (!isStored(state.authorization)) return
  keepSession(session)
  // A copy without the reactive wrapping, which the database can't store.
  set('init_global_key', JSON.parse(JSON.stringify(rootVm.global))).catch(noDatabase)
}

/** Some web views lose it without a word, and then it may never answer: nobody waits for it. */
const noDatabase = (error: Error) => console.warn('init_global_key:', error.message)

async function openFirstScreen(
  { state, commit, dispatch }: LoginContext,
  { loginPath, isWaiting = () => true }: SignedIn,
  { currentUser }: SettingReply,
): Promise<void> {
  const { $router } = rootVm
  // It waited for this sign-in, not for the next one too.
  const waiting = state.afterRouterPath
  const target = takeWaiting(waiting, currentUser.id)
  commit('CHANGE_AFTER_ROUTER_PATH', '')
  if (!isWaiting()) return

  const back = kept<ReturnRecord>('goBackPageLogger', sessionStorage)
  if (back && !back.entered) return dispatch('goBackPageLogger', back)
  if (loginPath && !isSignIn(loginPath)) return openPath(loginPath)
  const { organization } = $router.currentRoute.value.query
  const isOtherCompany =
    window.location.href.includes('fromQrScan') &&
    String(organization) !== String(currentUser.rootOrganization?.id)
  if (target && !isOtherCompany) {
    if (await returnToProfile()) return void (await $router.push(target))
    return openPath(waiting, target)
  }
  await leaveSignIn('/home')

  async function openPath(path: string, to: RouteLocationRaw = path): Promise<void> {
    await leaveSignIn('/home')
    const { filterRouterPath } = await import('@/commons/links/commonMethods')
    filterRouterPath({ url: path }, () => void $router.push(to))
  }
}

/** Whether somebody else has signed in in another tab since: what storage keeps is theirs. */
function isAnothers({ authorization }: LoginState): boolean {
  const { userid } = rememberedLogin() ?? {}
  const isOwn = isStored(authorization) || sameId(userid, rootVm.global.currentUser?.id)
  return storedToken() !== '' && !isOwn
}

/** A company's site may have moved, and only the sign-in finds the new one: there is no other way out. */
function isSiteGone(failure: HttpFailure): boolean {
  const { hostName } = settings().global
  const isSwitched = switchedSite(hostName) !== hostName
  return isSwitched && isUnanswered(failure) && navigator.onLine && rootVm.isConnectNetwork
}

/** Signs out. `fromQrScan` "login" leads on to the sign-in that a scan asked for; others navigate themselves. */
export async function logout(
  context: LoginContext,
  {
    clientId,
    fromQrScan,
    organization = '',
  }: {
    clientId: number
    fromQrScan?: string
    organization?: string
  },
): Promise<void> {
  const token = encodeURIComponent(accessToken(context.state.authorization))
  const address = `${loginAPI.logoutUrl}/${clientId}/${token}`
  try {
    await masked(context, () => http.post(address))
  } catch (failure) {
    if (!isSiteGone(failure as HttpFailure)) {
      await sayFailure(failure, 3000)
      return
    }
  }
  if (!fromQrScan && isAnothers(context.state)) {
    // Their session stays, and this page starts over at the sign-in.
    sessionStorage.removeItem('goBackPageLogger')
    window.history.replaceState(null, '', '#/login')
    window.location.reload()
    return
  }
  context.commit('USER_SIGNOUT')
  keep('save_cookie', '')
  keep('user_logout_state', 'true')
  sessionStorage.removeItem('goBackPageLogger')
  mirrorSoon()
  del('init_global_key').catch(noDatabase)
  if (!fromQrScan) await rootVm.$router.replace('/login')
  if (fromQrScan === 'login') {
    await rootVm.$router.replace({ path: '/login', query: { fromQrScan: 'true', organization } })
  }
}

/** Fetches the organisation's start picture for the next run. */
export async function sysSaveStartImg(_context: LoginContext): Promise<void> {
  try {
    const { id } = await http.get<{ id?: string }>(loginAPI.imgConfig)
    const images = id
      ? await askList<{ imagePath?: string }>(loginAPI.advertisementConfigImage + id)
      : []
    const path = images[0]?.imagePath
    const { saveStartImage } = await import('@/commons/download/startImage')
    keep('start_img', path ? await saveStartImage(path) : '')
  } catch (error) {
    console.warn('保存首次加载图片报错:', (error as Error).message)
  }
  mirrorSoon()
}

/** The organisation's own guide pages, if it has any. */
export async function getGuideImages(_context: LoginContext): Promise<string[]> {
  const images = await askList<{ imagePath?: string }>(loginAPI.guideConfigImage)
  return images.flatMap(({ imagePath }) => imagePath || [])
}
