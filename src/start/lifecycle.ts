import { watch } from 'vue'
import { whenIdle } from './whenIdle'
import { wakesByVoice } from '../commons/storage/memberSettings'
import { startPlugin } from '../commons/plugin/plugins'
import { isSignIn } from '../commons/session/leaveSignIn'
import { rootVm } from '../commons/session/setVm'
import { signedInMember } from '../commons/session/signedInMember'
import { isAndroid, isBrowser } from '../platform/env'
import { type OpenedNotification, whenDeviceReady } from '../platform/shell'

const devices = () => import('../commons/device/instanceManager')
const links = () => import('../commons/links/links')

/**
 * Follows the device's events. A desktop browser never sends them, so nothing of this loads there. What waits on
 * the phone is sent `whenStarted`.
 */
export function followDevice(whenStarted: Promise<unknown>): void {
  whenDeviceReady(() => void onReady())
  document.addEventListener('pause', onPause)
  document.addEventListener('resume', onResume)
  document.addEventListener('online', checkNetwork)
  document.addEventListener('offline', onOffline)
  if (!isBrowser) checkNetwork()
  watch(() => rootVm.isConnectNetwork, sendWhenBack)
  window.addEventListener('online', () => sendWhenBack(true))
  // Work of an earlier run or session may still wait, and a phone can stay in its Wi-Fi for days.
  watch(
    () => isSignedIn() && rootVm.global.currentUser?.id,
    async (member) => {
      await whenStarted
      if (member) whenIdle(() => sendWhenBack(rootVm.isConnectNetwork))
    },
    { immediate: true },
  )
  watch(isSignedIn, (isIn) => {
    if (!isIn && wakesByVoice()) wakeUp('stopWakeup')
  })
  watch(() => rootVm.$store.state.home.pushCacheMsg, showPush)
  rootVm.$router.afterEach(({ path }) => {
    if (rootVm.pushCacheFlag && !isBeforeStart(path)) void rootVm.$store.dispatch('displayPushMsg')
  })
}

const isBeforeStart = (path: string) => /start|guide|login/i.test(path) || isSignIn(path)

async function onReady(): Promise<void> {
  // A new run listens at once, and so does a new session.
  watch(
    () => signedInMember()?.id,
    (member) => member && wakesByVoice() && wakeUp('startWakeup'),
    { immediate: true },
  )
  const { shellReady } = await import('./shellReady')
  await shellReady()
}

async function onPause(): Promise<void> {
  rootVm.isResume = false
  if (wakesByVoice()) {
    // Android answers late: by then the member may be back, and the wake phrase must go on working.
    startPlugin('isGoHomeDesktop', {
      androidSuc: (answer) => {
        if (String(answer) === '1' && !rootVm.isResume) wakeUp('stopWakeup')
      },
      iosSuc: (answer) => {
        if (String(answer) === '1') wakeUp('stopWakeup')
      },
    })
  }
  const { clearSchemeURL } = await links()
  clearSchemeURL()
}

async function onResume(): Promise<void> {
  rootVm.isResume = true
  if (isAndroid) {
    judgeNetwork()
  } else if (!isBrowser) {
    // The event may have been missed in the background.
    checkNetwork()
  }
  if (wakesByVoice() && isSignedIn()) wakeUp('startWakeup')
  sendWhenBack(rootVm.isConnectNetwork)
  const { getSchemeURL } = await links()
  getSchemeURL()
}

/** Grows with every word about the network. */
let networkNews = 0

/** In ms. A phone that wakes may be without its network for a moment, and tells nobody when that ends. */
const WAKING = 2000

function judgeNetwork(isSure = false): void {
  const asked = ++networkNews
  /** The network has come or gone since. */
  const isOld = () => asked !== networkNews
  startPlugin('androidJudgeNet', {
    androidSuc(answer) {
      if (isOld()) return
      const isThere = String(answer) !== 'false'
      if (isThere || isSure) rootVm.isConnectNetwork = isThere
      else setTimeout(() => isOld() || judgeNetwork(true), WAKING)
    },
  })
}

function checkNetwork(): void {
  networkNews++
  void devices().then(({ checkConnectNetwork }) => checkConnectNetwork())
}

function onOffline(): void {
  networkNews++
  rootVm.isConnectNetwork = false
  rootVm.$store.commit('HOME_NET_STATE')
}

export const isSignedIn = (): boolean => rootVm.$store.state.login.isLogin

function wakeUp(params: 'startWakeup' | 'stopWakeup'): void {
  rootVm.$store.dispatch('voiceAsBusiness', { params, resolve: () => {} }).catch(() => {})
}

/** What members did without a network counts as soon as it is back. */
function sendWhenBack(isConnected: boolean): void {
  if (!isConnected) return
  import('../commons/keeping/outbox').then(({ sendKept }) => sendKept()).catch(() => {})
}

/** A push that arrives on a start, guide or sign-in screen waits for the first screen behind them. */
async function showPush(message: OpenedNotification | ''): Promise<void> {
  if (isBeforeStart(rootVm.$router.currentRoute.value.path)) {
    rootVm.pushCacheFlag = true
    return
  }
  const { pushMsghander } = await import('../commons/links/push')
  pushMsghander(message)
}
