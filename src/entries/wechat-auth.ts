/*
 * Once storage is ready, trades the code in the address for a session and opens home. With a
 * `type`, the exchange takes its company from `companyId`, otherwise from `state`; the client's
 * address uses `state` either way.
 */
import { ensureStorage } from '../platform/storage'
import { GetQueryString, clientAddress, messengerSession } from './common'
import { enterHome } from './enterClient'

async function enter(): Promise<void> {
  const code = GetQueryString('code')
  const state = GetQueryString('state')
  const type = GetQueryString('type')
  const web_url = clientAddress(GetQueryString('qrswitch'), state)
  const session = type
    ? await messengerSession('xiaoke', { code, companyId: GetQueryString('companyId'), type })
    : await messengerSession('celebrity', { code, companyId: state })
  enterHome(session, code, web_url)
}

void ensureStorage().then(enter)
