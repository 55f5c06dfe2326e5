import { type Fields, http } from '@/commons/network/http'
import type { Organization, SessionRecord } from '@/commons/session/setVm'
import { sysAPI } from '@/api/sys'
import { lazily } from '../lazily'
import type { Context } from '../types'
import type { RuleConfig } from './login'
import type { ReturnRecord } from './loginActions'

/** How points may be given to authors. */
export interface RewardRule {
  rewardText?: string
  reward1?: string
  reward2?: string
  reward3?: string
  rewardCustom?: string
  askSwitch?: string
}

const state = {
  /** Names of the screens that stay alive when left. */
  keepAliveList: [] as string[],
  settingData: undefined as SessionRecord | undefined,
  /** The organisation whose home page is shown. */
  organizationSelect: undefined as Organization | undefined,
  reward: {} as RewardRule,
  discoverParams: '',
  shareConfig: undefined as { switchOpen?: number } | undefined,
  isShowCreateGensee: false,
}
type State = typeof state

/** The member's settings and the organisation's rules; kept across starts. */
export const sys = {
  state,

  mutations: {
    ADD_KEEP_ROUTE(sys: State, name: string) {
      if (!sys.keepAliveList.includes(name)) sys.keepAliveList.push(name)
    },
    DEL_KEEP_ROUTE(sys: State, name: string) {
      sys.keepAliveList = sys.keepAliveList.filter((kept) => kept !== name)
    },
    CLEAR_KEEP_ROUTE(sys: State) {
      sys.keepAliveList = []
    },
    SYSTEM_SET_SETTING_DATA(sys: State, settings: SessionRecord) {
      sys.settingData = settings
    },
    SYSTEM_SET_ORGANIZATION_ID_SELECT(sys: State, organization?: Organization) {
      sys.organizationSelect = organization
    },
    SET_REWARD(sys: State, reward: RewardRule) {
      sys.reward = reward
    },
    SET_DISCOVER_PARAMS(sys: State, params: string) {
      sys.discoverParams = params
    },
    SHARE_CONFIG(sys: State, config: { switchOpen?: number }) {
      sys.shareConfig = config
    },
    GET_SHOW_CREATEGENSEE_RULE(sys: State, allowed: boolean) {
      sys.isShowCreateGensee = allowed
    },
  },

  actions: {
    ...lazily(() => import('./fileActions'), { uploadFile: 0 }),

    /** A rule of the signed-in member's organisation. */
    getRule(_: Context<State>, rule: { key: string }): Promise<RuleConfig> {
      return http.get(sysAPI().getRule, rule)
    },
    checkNotUserLogin(_: Context<State>, query: Fields): Promise<Fields> {
      return http.get(sysAPI().checkNotUserLogin, query)
    },
    getTopicTypes(_: Context<State>): Promise<Fields[]> {
      return http.get(sysAPI().topicType, { status: 1 })
    },
    getTopic(_: Context<State>, typeId: string): Promise<Fields> {
      return http.get(`${sysAPI().topicList}?pageSize=1000&page=1`, { typeId })
    },
    getIdentityNeedCheck(_: Context<State>): Promise<unknown> {
      return http.get(sysAPI().identityNeedCheck)
    },
    postPswCheck(_: Context<State>, fields: Fields): Promise<unknown> {
      return http.put(sysAPI().pswCheck, fields)
    },
    getRewardList(_: Context<State>, query: Fields): Promise<Fields[]> {
      return http.get(sysAPI().getRewardList, query)
    },
    postReward(_: Context<State>, fields: Fields): Promise<unknown> {
      return http.post(sysAPI().getReward, fields)
    },
    getFileArr(_: Context<State>, ids: string[]): Promise<Fields[]> {
      return http.ask(sysAPI().getFileArr, { ids: ids.join(',') })
    },

    /** After sign-in, back to the live session that the visitor came from: once a session. */
    async goBackPageLogger(_: Context<State>, from: ReturnRecord): Promise<void> {
      const { leaveSignIn } = await import('@/commons/session/leaveSignIn')
      await leaveSignIn('/home')
      if (from.page !== 0 || !from.params) return
      sessionStorage.setItem('goBackPageLogger', JSON.stringify({ entered: true }))
      const { openObject } = await import('@/commons/links/objectKinds')
      await openObject('live', from.params.id, { isByLink: true })
    },

    /** Works out whether the member may create live sessions. */
    async getShowCreateGenseeRule(
      { commit, dispatch }: Context<State>,
      isLecturer: boolean,
    ): Promise<void> {
      const rule = await dispatch('getRule', { key: 'LIVE_BROADCASE' })
      const { open, allLecturer } = JSON.parse(rule.value || '{}') as Record<string, boolean>
      const { openLiveGrant } = await dispatch('getMemberInfo')
      const granted = openLiveGrant === true || (allLecturer === true && isLecturer)
      commit('GET_SHOW_CREATEGENSEE_RULE', open === true && granted)
    },
  },
}
