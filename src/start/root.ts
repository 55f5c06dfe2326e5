import { forgetSession, keptSession } from '@/commons/session/keptSession'
import { rememberedLogin } from '@/commons/session/rememberedLogin'
import { startAPI } from '../api/start'
import { appConfig, keepAppConfig } from '../commons/session/appConfig'
import { readAppConfig } from '../commons/session/signInRule'
import { changeTiTle } from '../commons/screen/pageTitle'
import { deviceNames } from '../commons/device/device'
import { pause, pauseAfter } from '../commons/keeping/pauses'
import { storedToken, tokenOfAddress } from '../commons/session/session'
import { type SessionRecord, rootVm } from '../commons/session/setVm'
import { settings } from '../commons/session/settings'
import { http } from '../commons/network/http'
import { keep } from '../platform/storage'
import { sameId } from '../store/records'
import { resetStore } from '../store/sys/resetStore'

/** What the root instance does when it is created: the member's session and the organisation's texts. */
export function createRoot(): void {
  rootVm.global = settings().global
  void restoreSession()
  prepareSignIn()
}

async function restoreSession(): Promise<void> {
  // A token in the page's address may be another member's.
  const isHandedOver = !storedToken() && tokenOfAddress() !== ''
  const cached = isHandedOver ? undefined : lastSession()
  if (cached) {
    rootVm.global = { ...settings().global, ...cached }
    rootVm.$store.commit('LOGIN_SET_OLD_USER_NAME', cached.currentUser?.name ?? '')
    return
  }
  const { $store } = rootVm
  // The action takes the answer itself. Much of what members do is sent with their organisation.
  const isKnown = () =>
    $store.dispatch('getHomeFirst').then(Boolean, () => !$store.state.login.isLogin)
  for (let failures = 0; !(await isKnown()); failures++) await pause(pauseAfter(failures))
}

/** What the last run knew of the member. Nothing that another one left behind counts. */
function lastSession(): SessionRecord | undefined {
  const session = keptSession()
  const login = rememberedLogin()
  const { $store } = rootVm
  const ids = [session?.currentUser?.id, login?.userid].filter(Boolean)
  // Earlier clients left one of the two as it was when the member changed: only the back end knows which.
  const isInDoubt = ids.length > 1 && !sameId(ids[0], ids[1])
  const owner = $store.state.sys.settingData?.currentUser?.id
  if (owner && (isInDoubt || ids.some((id) => !sameId(id, owner)))) resetStore($store)
  if (!isInDoubt) return session instanceof Object ? session : undefined
  forgetSession()
  keep('cache_login_key', JSON.stringify({ ...login, userid: '' }))
  return undefined
}

/** The sign-in page's logo and texts, as the organisation configured them. */
function prepareSignIn(): void {
  const { companyId } = window
  if (!companyId) {
    const title = localStorage.getItem('wechat-page-title')
    if (title && !document.title) changeTiTle(title)
    keepAppConfig(null)
    return
  }
  // The texts of another organisation that was served here.
  if (!sameId(appConfig.value.companyId, companyId)) keepAppConfig(null)
  // Where a sign-in by WeChat looks for its company.
  keep('app_organization_id', companyId)
  // Whoever needs it asks again.
  readAppConfig().catch(() => {})
}

/** Tells the OAuth service of a start by a signed-in member: once for each web view, reloads aside. */
export function recordStart(): void {
  if (window.name || !rootVm.$store.state.login.isLogin) return
  window.name = 'isReload'
  const { system, terminal } = deviceNames()
  const query = new URLSearchParams({
    login_type: '2',
    system,
    terminal,
    h5_type: '',
    login_method: String(localStorage.getItem('login-type')),
  })
  http.post(`${startAPI.loginRecord}?${query}`).catch(() => {})
}
