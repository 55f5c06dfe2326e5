import { parsedJson } from '@/platform/json'
import { nativeObject } from '@/platform/shell'
import { qrScanAddress } from '@/commons/links/qrScanAddress'
import { loadTexts, texts } from '@/i18n'
import { allScreens, hasAllScreens } from '@/commons/links/allScreens'
import { afterStart } from './afterStart'
import { getQueryStringByUrl } from './commonMethods'
import { toast } from '../screen/feedback'
import { clientPage, pcDefaultCover } from '../addresses/globalMethods'
import { isObjectOpen, objectOfKind, objectOfRoute } from './objectLinks'
import { openWithState, vouchFor } from './vouched'
import { startPlugin } from '../plugin/plugins'
import { ownToken } from '../session/ownToken'
import { tokenOfAddress } from '../session/session'
import { rootVm } from '../session/setVm'
import { framedAddress, takesSession } from '../addresses/trustedSites'
import { isBrowser, isIOS } from '@/platform/env'
import { pageOf, segment, webAddress } from '../addresses/addresses'

async function run(open?: () => Promise<unknown>): Promise<void> {
  if (!open) return refuse()
  // The actions tell the member themselves what went wrong.
  await open().catch(() => {})
}

async function refuse(): Promise<void> {
  await loadTexts().catch(() => {})
  await toast(texts.homeStrings.homeDiscoveryTips)
}

/** Opens the link that started the app, or brought it back. */
export function getSchemeURL(): void {
  startPlugin('iosStartShareFunc', { iosSuc: openUniversalLink })
  deepShare()
}

export function clearSchemeURL(): void {
  startPlugin('iosClearShareFunc')
}

function openUniversalLink(link?: string): void {
  const [id, kind] = ['id', 'type'].map((name) => getQueryStringByUrl(name, String(link ?? '')))
  if (id && kind) void openLinked(id, kind)
}

/** Android goes on answering the intent that started the app, so it is read only once. */
export function deepShare(): void {
  if (!window.shareStart) return
  window.shareStart = false
  startPlugin('androidStartShareFunc', { androidParams: [], androidSuc: openShareIntent })
}

function openShareIntent(answer: string): void {
  const { id, type, resourceID } = Object(parsedJson(answer)) as Record<string, unknown>
  if (id && String(resourceID) !== '0') void openLinked(String(id), String(type))
}

async function openLinked(id: string, kind: string): Promise<void> {
  await afterStart()
  withScreens(() => void (isObjectOpen(kind, id) || run(objectOfKind(kind, id))))
}

interface Link {
  url: string
  title: string
  subjectId: string
  /** The course that the link stands in. */
  courseId: string
  /** Written by a member: its page never learns who comes. */
  isByMember: boolean
  carriesToken: boolean
  done(subjectId: string): void
}

/**
 * Opens a link of a push, a message, an advert or an outside subject. Resolves with the id of the
 * subject when the member is back from an outside page, and with an empty text when there is none to
 * come back from.
 */
export function jumpToUrl(
  url = '',
  title = '',
  subjectId = '',
  courseId = '',
  isByMember = false,
): Promise<string> {
  return new Promise((done) => {
    if (!url && subjectId) {
      void run(objectOfKind('2', subjectId)).then(() => done(''))
      return
    }
    const link = url.replace('link-pc', 'link-app')
    const isForSubject = subjectId && link.includes('link-app')
    const whole = isForSubject ? `${link}/${segment(subjectId)}` : link
    const carriesToken = link !== url && !isByMember
    const more = { title, subjectId, courseId, isByMember, carriesToken, done }
    withScreens(() => follow({ url: whole, ...more }))
  })
}

function follow(link: Link): void {
  const { url, courseId, done } = link
  if (!url) {
    console.warn('链接为空')
    return done('')
  }
  const open = screenOf(url, courseId)
  if (open) {
    void run(open).then(() => done(''))
  } else if (getQueryStringByUrl('sectionType', url) === '3') {
    done(getQueryStringByUrl('subjectId', url) ?? '')
  } else {
    visit(link)
  }
}

/** Opens the screen that a scanned address names; `fallback` gets every other text. */
export function openScreenOf(text: string, fallback: () => void): void {
  withScreens(() => {
    const open = webAddress(text) && screenOf(text)
    if (open) void run(open)
    else fallback()
  })
}

/** Before every screen has its route, a link to one looks like an outside page. */
function withScreens(act: () => void): void {
  if (hasAllScreens()) act()
  else void allScreens().then(act, act)
}

function screenOf(url: string, courseId = ''): (() => Promise<unknown>) | undefined {
  const route = url.includes('#') ? url.slice(url.lastIndexOf('#') + 1) : ''
  return objectOfRoute(route, courseId) ?? ownScreen(url, route)
}

/** Where a link leads within the client. Organisations may leave out the page's own address. */
function ownPath(url: string, route: string): string | undefined {
  if (url.startsWith('#')) return route
  const address = webAddress(url)
  // Some links that are out already have the back end's version in them.
  const own = [window.location.href, clientPage(''), pcDefaultCover('')]
  const isOwn = own.map(pageOf).includes(pageOf(url))
  if (!address || !isOwn) return undefined
  return qrScanAddress(address).split('#')[1] ?? (route || '/home')
}

/** A link to the client itself opens its screen, not a second client within the first. */
function ownScreen(url: string, route: string): (() => Promise<unknown>) | undefined {
  const path = ownPath(url, route)
  const { $router } = rootVm
  if (!path?.startsWith('/') || !$router.resolve(path).matched.length) return undefined
  // It would stay in the page's address, for the next start without a session.
  if (tokenOfAddress(path)) return undefined
  return async () => $router.push(path)
}

/** Whether outside pages open in a web view of the shell's own. */
export const hasWebView = (): boolean => !isBrowser && Boolean(nativeObject('NativeBridge'))

/** Opens an outside page: in the shell's web view, or in a frame where there is none. */
function visit(link: Link): void {
  const address = webAddress((link.isByMember ? link.url : framedAddress(link.url)) ?? '')
  if (!address) {
    void refuse()
    return link.done('')
  }
  if (!hasWebView()) {
    // A place for the token is filled in by the frame: this address may be shared.
    const params = { address: encodeURI(link.url) }
    const state = { linkWords: link.title, ...(!link.isByMember && vouchFor(params.address)) }
    void openWithState({ name: 'jumpOut-address', params, state })
    return link.done('')
  }
  const answered = (next?: string) => {
    const url = String(next ?? '')
    // Where the page leads on to, the subject stays the one that the member went out from.
    if (isIOS || url.includes('/')) follow({ ...link, url, carriesToken: false, done: () => {} })
    link.done(link.subjectId)
  }
  const page: [string, string] = [link.carriesToken ? withToken(address) : address.href, link.title]
  startPlugin('visitUrl', {
    androidParams: page,
    iosParams: page,
    androidSuc: answered,
    iosSuc: answered,
  })
}

/** Signs the member in at the page, but only where the client sends the token anyway. */
function withToken(address: URL): string {
  const { href } = address
  const token = ownToken()
  if (!token || !takesSession(address)) return href
  return `${href}${href.includes('?') ? '&' : '?'}token=${encodeURIComponent(token)}`
}
