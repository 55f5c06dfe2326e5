import { ensureStorage } from '../platform/storage'
import { framingSites } from '../platform/framing'
import { GetQueryString, clientAddress, exchange } from './common'
import { deploymentSettings } from './deployment'
import { enterHome } from './enterClient'
import { ticketCipher } from './ticket'

/** What the security centre takes for a code: always enciphered, whatever form the ticket came in. */
function codeOf(ticket: string, ticketKey: string): string {
  const { decode, encode } = ticketCipher(ticketKey)
  const type = GetQueryString('ticketType')
  if (type === '1') return ticket
  return encode(type === '2' ? ticket : (decode(ticket).split('&')[1] ?? ''))
}

/** From here on the client scans codes through the company's own app. */
function h5CallAPPScanFlag(qrSwitch: string, companyId: string): void {
  sessionStorage.setItem('freeAuthAppScan', JSON.stringify({ qrSwitch, companyId }))
}

async function init(): Promise<void> {
  const companyId = GetQueryString('companyId')
  const qrswitch = GetQueryString('qrswitch')
  const web_url = clientAddress(qrswitch, companyId)
  const { ticketKey, framingOrigins = [] } = await deploymentSettings()
  // The client itself frames what members link, and that may be a ticket of their own.
  const isLet = (site: string) => site !== window.location.origin && framingOrigins.includes(site)
  // The key is a wire format that anyone can read: what makes a ticket good is the one-time code in it.
  if (!ticketKey || !framingSites().every(isLet)) return window.location.replace(`${web_url}/home`)

  h5CallAPPScanFlag(qrswitch, companyId)
  const code = codeOf(GetQueryString('ticket'), ticketKey)
  const session = await exchange('free-login', {
    code,
    companyId,
    type: '1',
    loginType: GetQueryString('loginType') || '2',
  })
  if (session) {
    const note = document.createElement('p')
    note.textContent = '登录成功正在跳转...'
    document.getElementById('result')!.append(note)
  }
  enterHome(session, code, web_url)
}

void ensureStorage().then(init)
