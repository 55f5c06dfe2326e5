import { GetQueryString, clientAddress, messengerSession, saveSession } from './common'

async function enter(): Promise<void> {
  const code = GetQueryString('code')
  const state = GetQueryString('state')
  const type = GetQueryString('type')
  const web_url = `${clientAddress(GetQueryString('qrswitch'), state)}/home`
  const session = type
    ? await messengerSession('xiaoke', { code, companyId: GetQueryString('companyId'), type })
    : await messengerSession('celebrity', { code, companyId: state })
  if (session) saveSession(session)
  window.location.replace(web_url)
}

void enter()
