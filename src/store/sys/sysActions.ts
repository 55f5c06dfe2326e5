/*
 * Requests about topics, rewards and the member's identity, along with two longer actions. The
 * short ones hand their fields to an address and return the answer untouched. goBackPageLogger
 * leads the visitor on after sign-in, and getShowCreateGenseeRule joins a rule of the organisation
 * with the member's own grant and commits the result.
 */
import { sysAPI } from '@/api/sys'
import { openByLink } from '@/commons/links/objectKinds'
import { type Fields, http } from '@/commons/network/http'
import { leaveSignIn } from '@/commons/session/leaveSignIn'
import type { Context } from '../types'
import type { ReturnRecord } from './loginActions'
import type { SysState } from './store'

type SysContext = Context<SysState>

export const checkNotUserLogin = (_: SysContext, query: Fields): Promise<Fields> =>
  http.get(sysAPI().checkNotUserLogin, query)

export const getTopicTypes = (_: SysContext): Promise<Fields[]> =>
  http.get(sysAPI().topicType, { status: 1 })

/**
 * Asks for one page of up to 1000 topics instead of paging.
 */
export const getTopic = (_: SysContext, typeId: string): Promise<Fields> =>
  http.get(`${sysAPI().topicList}?pageSize=1000&page=1`, { typeId })

export const getIdentityNeedCheck = (_: SysContext): Promise<unknown> =>
  http.get(sysAPI().identityNeedCheck)

export const postPswCheck = (_: SysContext, fields: Fields): Promise<unknown> =>
  http.put(sysAPI().pswCheck, fields)

export const getRewardList = (_: SysContext, query: Fields): Promise<Fields[]> =>
  http.get(sysAPI().getRewardList, query)

export const postReward = (_: SysContext, fields: Fields): Promise<unknown> =>
  http.post(sysAPI().getReward, fields)

/** After sign-in, back to the live session that the visitor came from: once a session. */
export async function goBackPageLogger(_: SysContext, from: ReturnRecord): Promise<void> {
  await leaveSignIn('/home')
  // Everyone is led out of the sign-in first; from here on it concerns just those who came from
  // page 0 with params.
  if (from.page !== 0 || !from.params) return
  sessionStorage.setItem('goBackPageLogger', JSON.stringify({ entered: true }))
  await openByLink('live', from.params.id)
}

/** Works out whether the member may create live sessions. */
export async function getShowCreateGenseeRule(
  { commit, dispatch }: SysContext,
  isLecturer: boolean,
): Promise<void> {
  const rule = await dispatch('getRule', { key: 'LIVE_BROADCASE' })
  const { open, allLecturer } = JSON.parse(rule.value || '{}') as Record<string, boolean>
  const { openLiveGrant } = await dispatch('getMemberInfo')
  const granted = openLiveGrant === true || (allLecturer === true && isLecturer)
  // The rule must be open, whatever the member's grant. With open and allLecturer true, a lecturer
  // without a grant gets true and any other member without one false. A rule without a value
  // parses as an empty object and gives false.
  commit('GET_SHOW_CREATEGENSEE_RULE', open === true && granted)
}
