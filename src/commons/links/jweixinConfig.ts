import { sysAPI } from '@/api/sys'
import { type WechatPage, type WechatShare, wechatPage } from '@/platform/wechatPage'
import { isWeiXin } from '../addresses/globalMethods'
import { http } from '../network/http'
import { rootVm } from '../session/setVm'
import { withoutToken } from '../addresses/addresses'

interface Signature {
  appId: string
  timestamp: number | string
  noncestr: string
  signature: string
}

let signature: Signature | undefined
/** WeChat knows the signature, as far as one can tell. */
let isSigned = false
/** What the screen in view says about itself. */
let card: Partial<WechatShare> = {}

const pageAddress = () => window.location.href.split('#')[0]!

/** Signs the page for WeChat's functions. Without a signature WeChat's own defaults stand. */
export async function jWeiXinInit(): Promise<void> {
  if (!isWeiXin()) return
  try {
    const form = { requestUrl: pageAddress() }
    signature = await http.ask<Signature>(sysAPI().weixinAuth, form)
  } catch {
    return
  }
  configure()
}

const TRIES = 20

/** WeChat's script may still be on its way when the page is signed. */
function configure(tries = TRIES): void {
  const wx = wechatPage()
  if (!wx && tries) {
    setTimeout(configure, 500, tries - 1)
    return
  }
  try {
    wechatConfig(wx)
  } catch (error) {
    console.warn(`\n wx.config: ${(error as Error).message}\n`)
  }
}

/**
 * Keeps the page signed and its share link on the screen in view. A screen that shares something of
 * its own says so with `describeScreen` once it is there.
 */
export function shareEachScreen(): void {
  if (!isWeiXin()) return
  rootVm.$router.afterEach((_to, _from, failure) => {
    // A Back that only closed a sheet has led nowhere.
    if (failure) return
    card = {}
    const wx = signature && wechatPage()
    wx?.ready(() => wechatShareFriend(wx))
  })
  void jWeiXinInit()
}

export function describeScreen(words: Partial<WechatShare>): void {
  card = words
  const wx = signature && wechatPage()
  wx?.ready(() => wechatShareFriend(wx))
}

export function wechatConfig(wx: WechatPage | undefined, options?: Partial<WechatShare>): void {
  if (!signature || !wx) return
  const { appId, timestamp, noncestr, signature: signed } = signature
  wx.config({
    debug: false,
    appId,
    timestamp,
    nonceStr: noncestr,
    signature: signed,
    jsApiList: ['scanQRCode', 'onMenuShareTimeline', 'onMenuShareAppMessage'],
  })
  isSigned = true
  wx.ready(() => wechatShareFriend(wx, options))
  wx.error(() => (isSigned = false))
}

export function wechatShareFriend(
  wx: WechatPage | undefined,
  options?: Partial<WechatShare>,
): void {
  if (!wx) return console.warn('wx is null')
  const share: WechatShare = {
    title: document.title,
    desc: '',
    link: shareLink(),
    type: '',
    dataUrl: '',
    success: () => void countShare(),
    cancel: () => {},
    fail: () => {},
    ...card,
    ...options,
  }
  wx.onMenuShareAppMessage(share)
  wx.onMenuShareTimeline(share)
}

/** The page with the screen in its query, since WeChat drops what follows a "#". */
function shareLink(): string {
  const route = window.location.hash.slice(1)
  const link = `${withoutToken(pageAddress())}?routerPath=${encodeURIComponent(withoutToken(route))}`
  const isSignedIn = rootVm.$store.state.login.isLogin
  const organization = isSignedIn && rootVm.global.currentUser?.rootOrganization?.id
  return organization ? `${link}&organization=${encodeURIComponent(organization)}` : link
}

async function countShare(): Promise<void> {
  const { $router, $store } = rootVm
  const { href } = window.location
  const { study } = $store.state
  try {
    if (href.includes('study/course/detail/') && study.courseInfo.id) {
      await $store.dispatch('componentsShareCount', { courseId: study.courseInfo.id })
    } else if (href.includes('study/subject/detail/') && study.subjectInfo.id) {
      await $store.dispatch('componentsShareCount', { courseId: study.subjectInfo.id })
    } else if (href.includes('activity/research/')) {
      const { id } = $router.currentRoute.value.params
      if (id) await $store.dispatch('componentsResearchShareCount', String(id))
    }
  } catch {
    // The share itself has succeeded.
  }
}

/** A page that can't be signed may never become ready; WeChat then says itself that it doesn't scan. In ms. */
const READY_IN = 3000

/** WeChat scans for signed pages alone, and the answer may have got lost at the start. */
async function beSigned(): Promise<void> {
  const { commit } = rootVm.$store
  if (!isSigned) {
    commit('MASK')
    await jWeiXinInit()
    commit('UNMASK')
  }
  if (!isSigned) throw new Error('')
  await new Promise<void>((resolve) => {
    wechatPage()!.ready(resolve)
    setTimeout(resolve, READY_IN)
  })
}

export async function wechatScanQRCode(): Promise<string> {
  await beSigned()
  return new Promise((resolve, reject) => {
    wechatPage()!.scanQRCode({
      needResult: 1,
      scanType: ['qrCode'],
      success: ({ resultStr }) => resolve(resultStr),
      fail: reject,
    })
  })
}
