import { rememberedLogin } from './rememberedLogin'
import { pause } from '../keeping/pauses'
import { HttpFailure } from '../network/http'
import { isStored } from './session'
import { rootVm } from './setVm'

const TRIES = 3
const PAUSE = 1000

/**
 * Resolves when it is clear whose work to look for: a page may be open before its session is read, and the
 * start may have asked for that in vain.
 */
export async function memberKnown(): Promise<void> {
  const { $store } = rootVm
  const isMissing = () => !rootVm.global.currentUser?.id && $store.state.login.isLogin
  for (let tries = 0; tries < TRIES && isMissing(); tries++) {
    if (tries) await pause(PAUSE * tries)
    await $store.dispatch('getHomeFirst').catch(() => {})
  }
  if (!isMissing() || !isStored($store.state.login.authorization)) return
  // Their sign-in has left the id. All else follows with the next answer.
  const { userid } = rememberedLogin() ?? {}
  if (userid) rootVm.global.currentUser = { id: userid }
}

/** The organisation that the member's own belongs to: a link may open a screen before the start has read it. */
export async function knownRootOrganization() {
  const known = () => rootVm.global.currentUser?.rootOrganization
  if (!known()) await rootVm.$store.dispatch('getHomeFirst')
  return known()
}

/** For requests that name the member: without an id, servers answer as if there were nothing of theirs. */
export async function knownMemberId(): Promise<string> {
  await memberKnown()
  const id = rootVm.global.currentUser?.id
  if (!id) throw new HttpFailure(0)
  return id
}
