import '../commons/screen/hotcss'
import '../commons/screen/onItsSide'
import '../assets/css/tokens.css'
import '../assets/css/base.css'
import '../assets/css/global.css'
import { createApp, watch } from 'vue'
import App from './App.vue'
import { getCoverUrl } from '../commons/format/filters'
import { asked, startsAtHome } from '../commons/network/ahead'
import { getDBDownloadInfo, ownerId } from '../commons/download/queue'
import { getLocalBackendUrl } from '../commons/addresses/globalMethods'
import { lineIsFree, picturesArrive } from '../commons/network/freeLine'
import { configureHttp } from '../commons/network/http'
import { dynamicCss } from '../commons/screen/dynamicCssFile'
import { interceptor } from './interceptor'
import { chosenSite, collapseSlashes } from '@/commons/addresses/switchedSite'
import { setVm } from '../commons/session/setVm'
import { isWechat } from '../platform/env'
import { whenIdle } from './whenIdle'
import { firstScreen, followAddress } from './firstScreen'
import { closeBoxes, guard } from './guard'
import { loadTexts, setLocale } from '../i18n'
import { followDevice } from './lifecycle'
import { followLayers } from '../commons/screen/layers'
import { followVisits } from '../commons/screen/visits'
import { renewPage } from './renewPage'
import { createRoot, recordStart } from './root'
import { nativeObject, whenDeviceReady } from '../platform/shell'
import router from './routes'
import { followSignOut } from './signOut'
import { allScreens } from '@/commons/links/allScreens'
import { store } from '../store/store'
import './translation'

/** In ms, where the first screen takes long. */
const SENDS_AFTER = 3000

/** Creates the one root instance. Called once for each page, after the organisation's own modules. */
export async function setup(): Promise<void> {
  window.inputFlag = false
  window.loadingTImeout = null
  window.shareStart = true
  window._app_url_temp_root = chosenSite()
  window.isLocalPage = window.location.protocol === 'file:'

  // The line is free while the client draws the page around them.
  for (const banner of asked.banners) new Image().src = getCoverUrl(banner)
  configureHttp({ root: collapseSlashes(getLocalBackendUrl()), intercept: interceptor })
  setVm({ $store: store, $router: router })
  // At once: a file that the next member asks for must not meet the queue of the one before.
  watch(() => String(ownerId()), getDBDownloadInfo, { immediate: true, flush: 'sync' })
  followLayers(router)
  followVisits(router)
  router.beforeEach(guard)
  router.afterEach((_to, _from, failure) => failure || closeBoxes())
  followSignOut(store, router)
  if (localStorage.getItem('LanguageSelection') === 'en') await setLocale('en').catch(() => {})

  if (matchMedia('(any-pointer: fine)').matches) void import('./mouseAndKeys').catch(() => {})

  leaveRoomForStatusBar()
  const { homeSkinOn, homeSkinPeeler } = store.state.home
  if (homeSkinOn) dynamicCss(homeSkinPeeler)
  const hasOwnModules = window.klvCustomModules?.modules?.length
  const forOwnModules = hasOwnModules && (await import('./forOwnModules'))
  const app = createApp(App)
  app.use(router).use(store as never)
  // From here on nothing may wait until the application is mounted: then modules replace screens, the first one too.
  if (forOwnModules) forOwnModules.equip(app, router)
  createRoot()
  const isFromHome = startsAtHome()
  if (isFromHome) void prepareHome()
  const shown = firstScreen(router)
  followAddress(router)
  app.mount('#app')

  recordStart()
  const whenComplete = shown.then(homeShown)
  // The code that sends would share the line with what is shown first. An exam's hand-in can't wait for long.
  const patience = new Promise((over) => setTimeout(over, SENDS_AFTER))
  followDevice(Promise.race([whenComplete.catch(() => {}), patience]))
  await shown
  renewPage(router)
  removeLoadingScreen()
  void import('./attendants').catch(() => {})
  // Home has no fields, and nobody copies from it so soon.
  const bringAtFields = () => import('./atFields').catch(() => {})
  if (router.currentRoute.value.name !== 'home-index') void bringAtFields()
  await whenComplete
  void bringAtFields()
  await picturesArrive()
  // Who came by a link may not have seen their company's colours on this phone.
  if (store.state.login.isLogin) store.dispatch('loadFrame').catch(() => {})
  allScreens().catch(() => {})
  whenIdle(() => void prepareRest(isFromHome).catch(() => {}))
}

/** In the shell the status bar lies over the page; web views of Android don't count it as an inset. */
function leaveRoomForStatusBar(): void {
  const mark = () => document.documentElement.classList.add('in-shell')
  if (nativeObject('NativeBridge')) mark()
  else whenDeviceReady(mark)
}

function removeLoadingScreen(): void {
  const screen = document.querySelector('.init-loading')
  screen?.setAttribute('class', 'alsc loaded')
  setTimeout(() => screen?.remove(), 1000)
}

/** Nothing may be in the way of what is shown first. */
function homeShown(): Promise<void> {
  const isWaited = () => {
    const { homeLoadEnd, homeStatusLoad } = store.state.home
    const isHome = router.currentRoute.value.name === 'home-index'
    return isHome && !homeLoadEnd && homeStatusLoad !== 'loadError'
  }
  if (!isWaited()) return lineIsFree()
  return new Promise((resolve) => watch(isWaited, () => resolve(), { once: true }))
}

/** What stands further down on the home page. */
const prepareHome = () => import('../pages/home/modules/later').catch(() => {})

/** Home brings them along: the colour of the clock in the shell, and others. */
async function followRules(): Promise<void> {
  const { knownRootOrganization } = await import('../commons/session/memberKnown')
  const root = await knownRootOrganization()
  if (root) await store.dispatch('getSettingConfig', { id: root.id })
}

/** What the next taps need, and what must be there when the network isn't. */
async function prepareRest(isFromHome: boolean): Promise<void> {
  if (store.state.login.isLogin && !isFromHome) void followRules().catch(() => {})
  // Who stays signed in for months sees a new picture, too.
  if (store.state.login.isLogin) store.dispatch('sysSaveStartImg').catch(() => {})
  if (isWechat)
    import('../commons/links/jweixinConfig').then((m) => m.shareEachScreen()).catch(() => {})
  const parts = [prepareHome(), loadTexts(), import('vant/es/toast'), import('vant/es/dialog')]
  await Promise.allSettled(parts)
  import('./offlineStudy').then((m) => m.followDownloads()).catch(() => {})
  await import('./likelyNext').then((m) => m.fetchLikelyNext(isFromHome))
}
