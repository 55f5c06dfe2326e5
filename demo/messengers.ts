import { createDecipheriv, createHash, randomBytes } from 'node:crypto'
import { findMember, readKey, signIn } from './account'
import { type Ask, type Route, open } from './kernel/kernel'
import { group } from './company/members'
import { refusal, required } from './kernel/refusals'

export const createState = () => ({})

/** DES by way of triple DES with one key three times, since OpenSSL no longer offers it alone. */
function decipherTicket(key: string, ticket: string): string {
  const des = Buffer.from(key).subarray(0, 8)
  const cipher = createDecipheriv('des-ede3', Buffer.concat([des, des, des]), null)
  return cipher.update(ticket, 'base64', 'utf8') + cipher.final('utf8')
}

/** The member's one-time code in a ticket: its second part, or all of it when it has no parts. */
function codeInTicket({ query, state }: Ask): string {
  if (!state.ticketKey) throw refusal('ticketsOff')
  try {
    const text = decipherTicket(state.ticketKey, query.code ?? '')
    return text.includes('&') ? text.split('&')[1]! : text
  } catch {
    throw refusal('ticketRefused')
  }
}

function exchange(ask: Ask, code: string) {
  const who = findMember(ask, readKey(ask, code) ?? '')
  if (!who || ask.query.companyId !== group.id) throw refusal('ticketRefused')
  ask.state.account.usedKeys.add(code)
  return signIn(ask, who)
}

function freeLogin(ask: Ask) {
  const { code, loginType } = required(ask.query, 'code', 'companyId', 'loginType')
  return exchange(ask, loginType === '2' ? codeInTicket(ask) : code)
}

const plainExchange = (ask: Ask) => exchange(ask, required(ask.query, 'code', 'companyId').code)

/** What the messenger's page script needs before it offers its functions. */
function signature({ body, now }: Ask) {
  const { requestUrl } = required(body, 'requestUrl')
  const timestamp = Math.floor(now / 1000)
  const noncestr = randomBytes(8).toString('hex')
  const signed = createHash('sha1').update(`${noncestr}${timestamp}${requestUrl}`).digest('hex')
  return { appId: 'demo-messenger', timestamp, noncestr, signature: signed }
}

const center = '/api/v1/security-center'

export const routes: Route[] = [
  open('GET', `${center}/free-login/auth`, freeLogin),
  open('GET', `${center}/celebrity/auth`, plainExchange),
  open('GET', `${center}/xiaoke/auth`, plainExchange),
  open('GET', `${center}/free-login/config`, () => ({ open: false })),
  open('POST', `${center}/work/wechat/auth`, signature),
]
