import { forgetSession } from '@/commons/session/keptSession'
import { noteNewSession } from '@/commons/session/newSession'
import { atFormSite, formSite } from '@/commons/addresses/formSite'
import { chooseSite } from '@/commons/addresses/switchedSite'
import type { RememberedLogin } from '@/commons/session/rememberedLogin'
import { type Fields, HttpFailure } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { settings } from '@/commons/session/settings'
import { CROWD_LIMIT } from '../patience'
import type { Context } from '../types'
import { sameId } from '../records'
import { resetStore } from './resetStore'
import type { LoginState, Session } from './login'

/** So many ms without an answer may be a dead line, or a server where a whole hall signs in. */
const SLOW = 15_000
let isSlow = false

/**
 * Every sign-in asks this way. The member may have left the form when the answer comes. After a slow try the next one
 * may last longer. It takes no earlier answer: where a member may have one session only, it has ended that one.
 */
export async function askSession(address: string, fields: Fields): Promise<Session> {
  const site = formSite.value
  const began = Date.now()
  try {
    const limit = isSlow ? CROWD_LIMIT : undefined
    return { ...(await atFormSite.post<Session>(address, fields, limit)), site }
  } finally {
    isSlow = Date.now() - began > SLOW
  }
}

/** Begins a session. What is left of another member goes before anything of the new one arrives. */
export function startSession(
  context: Context<LoginState>,
  session: Session,
  remembered: Omit<RememberedLogin, '_upwd' | 'userid'>,
): void {
  const { commit } = context
  // Whatever answered in its place, it was not the sign-in.
  if (!session?.access_token) throw new HttpFailure(0)
  const { expires_in, token_type, access_token, userid, site } = session
  window.errRestartCount = 0
  // Before the new session: a reset takes it from storage, which may be too full to hold it.
  if (!sameId(rootVm.global.currentUser?.id, userid)) forgetMember(context)
  if (site) chooseSite(site)
  commit('USER_SIGNIN', { expire: expires_in, tokenType: token_type, accessToken: access_token })
  noteNewSession()
  // The record of the new session is still to come.
  forgetSession()
  // So is the organisation's word on what its documents bear.
  localStorage.removeItem('COURSE_WATERMAKING')
  commit('CACHE_LOGIN', { ...remembered, _upwd: '', userid })
  commit('HOME_EMPTY_ALL_DATAS')
  commit('CLEAR_KEEP_ROUTE')
}

function forgetMember({ rootState, commit }: Context<LoginState>): void {
  // A notification that the former member opened was theirs.
  if (rootVm.global.currentUser) rootVm.pushCacheFlag = false
  rootVm.global = settings().global
  rootVm.selectedOrganization = {}
  resetStore({ state: rootState, commit })
}
