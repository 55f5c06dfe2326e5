import { firstHomeApi } from '@/api/firstHome'
import { http } from '@/commons/network/http'
import { keepSession } from '@/commons/session/keptSession'
import { isStored } from '@/commons/session/session'
import { type SessionRecord, rootVm } from '@/commons/session/setVm'
import { mirrorSoon } from '@/commons/storage/mirror'
import type { HomeContext } from './types'

let asking: Promise<SessionRecord> | undefined

/** Asks who is signed in. A visitor's answer has no member and changes nothing. */
export function getHomeFirst(context: HomeContext): Promise<SessionRecord> {
  // The start and the home page ask at the same time.
  asking ??= askWhoIsIn(context).finally(() => {
    asking = undefined
  })
  return asking
}

async function askWhoIsIn(context: HomeContext): Promise<SessionRecord> {
  const { commit } = context
  const token = () => rootVm.$store.state.login.authorization
  const asked = token()
  try {
    const reply = await http.get<SessionRecord>(firstHomeApi().homeFirst_URL)
    // An answer about an earlier session says nothing about this one.
    if (token() !== asked) return await askWhoIsIn(context)
    const { currentUser } = reply
    if (currentUser) {
      commit('SYSTEM_SET_SETTING_DATA', reply)
      commit('SET_CURRENT_USER', currentUser)
    }
    // The start or the sign-in may have asked for it in vain, or long ago.
    if (currentUser || !rootVm.global.currentUser?.name) takeSession(reply)
    return reply
  } catch (failure) {
    console.warn('system/setting:', (failure as Error).message)
    throw failure
  }
}

/** From here on it is known whose the work is that is kept on this phone. */
function takeSession(reply: SessionRecord): void {
  rootVm.global = { ...rootVm.global, ...reply }
  if (!reply.currentUser || !isStored(rootVm.$store.state.login.authorization)) return
  keepSession(reply)
  mirrorSoon()
}
