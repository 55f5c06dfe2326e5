/*
 * Once storage is ready, trades the code in the address for a session, then parts by user agent:
 * the messenger on a desktop goes to the site's origin, everything else through `enterClient`.
 */
import { ensureStorage } from '../platform/storage'
import { GetQueryString, type Session, clientAddress, entryState, messengerSession } from './common'
import { enterClient } from './enterClient'

/** The messenger on a desktop opens the platform's own desktop site, never this client. */
function isDesktop(): boolean {
  const agent = navigator.userAgent.toLowerCase()
  const isMessenger = agent.includes('micromessenger') && agent.includes('wxwork')
  // The messenger's two marks don't tell a desktop from a phone, so an agent that also names one
  // of these counts as a phone.
  return isMessenger && !/android|iphone|mobile/.test(agent)
}

function openDesktopSite(session?: Session | null): void {
  const { origin } = window.location
  if (!session) return window.location.replace(origin)
  const { access_token, token_type, expires_in } = session
  window.location.replace(
    `${origin}/#/access_token=${access_token}&token_type=${token_type}&expires_in=${expires_in}&state=/home&lang=cn`,
  )
}

async function enter(): Promise<void> {
  const { companyId, path } = entryState()
  const web_url = clientAddress(GetQueryString('qrswitch'), companyId)
  const code = GetQueryString('code')
  const session = await messengerSession('free-login', { code, companyId, loginType: '4' })
  // This way skips `enterClient`, so the session isn't saved here but travels in the address.
  if (isDesktop()) return openDesktopSite(session)
  enterClient(session, code, web_url, path)
}

void ensureStorage().then(enter)
