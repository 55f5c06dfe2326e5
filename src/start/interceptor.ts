import { rememberedLogin } from '@/commons/session/rememberedLogin'
import { texts } from '@/i18n'
import { sameId } from '@/store/records'
import { afterStart } from '@/commons/links/afterStart'
import { waitHere } from '@/commons/links/vouched'
import { pause } from '@/commons/keeping/pauses'
import { isNewSession } from '@/commons/session/newSession'
import { ownToken } from '@/commons/session/ownToken'
import { storedToken, tokenOfAddress } from '@/commons/session/session'
import { failureText, messageBox, toast } from '@/commons/screen/feedback'
import {
  type Fields,
  HttpFailure,
  type HttpRequest,
  type Interceptor,
  LateAnswer,
  type Reply,
  SessionOver,
} from '@/commons/network/http'
import { lost } from '@/commons/network/freshPage'
import { rootVm } from '@/commons/session/setVm'
import { isTrustedSite } from '@/commons/addresses/trustedSites'
import { webAddress } from '@/commons/addresses/addresses'
import { atSite, collapseSlashes, switchedSite } from '@/commons/addresses/switchedSite'
import { OPEN_NAMES, isOpen } from './guard'

/** Codes of a 401 that say: signed in somewhere else. */
const SIGNED_IN_ELSEWHERE = ['90901', '90902']
const codeOf = ({ body }: HttpFailure) => String(body.errorCode)

/** The rules of every request on its way out, and of a reply that ends the session. */
export const interceptor: Interceptor = async (request, send) => {
  const { site } = request
  if (site) {
    const url = collapseSlashes(atSite(request.url, site))
    return send({ ...request, url, body: await enciphered(request.body) })
  }
  const outgoing = { ...request, url: collapseSlashes(switchedSite(request.url)) }
  if (!request.url || request.url.includes('api/v1/auth')) return send(outgoing)
  // The session is nobody else's business, and their 401 doesn't end it.
  if (isForeign(outgoing.url)) return send(outgoing)

  const token = currentToken()
  outgoing.headers = { ...request.headers, Authorization: token }
  outgoing.body = await enciphered(request.body)
  let reply: Reply
  try {
    reply = await send(outgoing)
  } catch (error) {
    if (!(error instanceof HttpFailure) || error.status !== 401) throw error
    // Not all servers may know a session that has just begun.
    const isUnknown = isNewSession() && !SIGNED_IN_ELSEWHERE.includes(codeOf(error))
    if (isUnknown) await pause(1000)
    // An answer to an earlier session says nothing about this one.
    if (token !== currentToken()) throw new SessionOver()
    // A visitor has no session to lose, and stays on the open screen.
    if (!token && !rootVm.$store.state.login.isLogin) throw error
    if (storedToken() && storedToken() !== token) {
      beginAnew()
      throw new SessionOver()
    }
    // Whoever doesn't know it has done nothing: so a sending may go again, too.
    if (isUnknown) return interceptor(request, send)
    throw await endSession(error)
  }
  // What was asked for an earlier member must not reach the screens of this one.
  if (token && token !== currentToken()) throw new LateAnswer()
  return reply
}

function isForeign(url: string): boolean {
  const address = /^[a-z][a-z\d+.-]*:/i.test(url) && webAddress(url)
  return Boolean(address) && !isTrustedSite((address as URL).origin)
}

const currentToken = (): string => ownToken() || tokenOfAddress()

let isBeginning = false

/** Somebody has signed in in another tab: that session stays, and this page goes on with it. */
function beginAnew(): void {
  // Every request that was under way comes here.
  if (isBeginning) return
  isBeginning = true
  const { userid } = rememberedLogin() ?? {}
  // What is open here, such as an exam, is the former member's.
  if (!sameId(userid, rootVm.global.currentUser?.id))
    window.history.replaceState(null, '', '#/home')
  window.location.reload()
}

/** The cipher arrives with the first body that asks for it. The caller's record stays as it was. */
async function enciphered(body: HttpRequest['body']): Promise<HttpRequest['body']> {
  if (!body || body instanceof FormData || !body.encrypt) return body
  const { encrypt } = await import('@/commons/network/crypto').catch(lost)
  const fields: Fields = {}
  for (const [name, value] of Object.entries(body)) {
    if (name !== 'encrypt') fields[name] = encrypt(value)
  }
  return fields
}

function signOut(): void {
  rootVm.$store.commit('USER_SIGNOUT')
  void import('idb-keyval').then(({ del }) => del('init_global_key')).catch(() => {})
}

async function endSession(failure: HttpFailure): Promise<HttpFailure> {
  const code = codeOf(failure)
  const { $router, $store } = rootVm
  signOut()
  // The start screens lead on by themselves, to where a link wants to go.
  await afterStart()
  const here = $router.currentRoute.value
  if (!isOpen(here) || OPEN_NAMES.has(String(here.name))) waitHere()
  if (!SIGNED_IN_ELSEWHERE.includes(code)) {
    await $router.replace('/login')
    return failure
  }
  sessionStorage.setItem('multiport', JSON.stringify({ state: code, isout: true }))
  $store.commit('SET_EXAM_STATUS', 2)
  await $store.dispatch('goBackLogin')
  void messageBox({
    title: texts.commonsStrings.notice,
    message: await failureText(failure),
    lasts: true,
  })
  return new SessionOver()
}

/** The shell sends requests of its own, such as uploads. */
window.nativeHttpFaildCallBack = (status) => {
  if (status !== 401) return
  void toast(texts.homeStrings.updataLoginInfoTip, 4000)
  signOut()
  // What waited for that request, such as a form with its picture, goes on after a new sign-in.
  if (isOpen(rootVm.$router.currentRoute.value)) return
  waitHere()
  void rootVm.$router.replace('/login')
}
