import { GetQueryString, clientAddress, entryState, messengerSession, saveSession } from './common'
import { openPath, openSignIn } from './modulePath'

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
  if (!session) return openSignIn(web_url, path)
  saveSession(session)
  openPath(web_url, path)
}

void enter()
