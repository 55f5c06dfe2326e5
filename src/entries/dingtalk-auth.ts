/*
 * Once storage is ready, trades the code in the address for a session and hands it, with the path
 * from `state`, to `enterClient`, which leaves this page.
 */
import { ensureStorage } from '../platform/storage'
import { GetQueryString, clientAddress, entryState, messengerSession } from './common'
import { enterClient } from './enterClient'

async function enter(): Promise<void> {
  const { companyId, path } = entryState()
  const web_url = clientAddress('0', companyId)
  const code = GetQueryString('code')
  const session = await messengerSession('free-login', {
    code,
    companyId,
    type: '1',
    loginType: '1',
  })
  enterClient(session, code, web_url, path)
}

void ensureStorage().then(enter)
