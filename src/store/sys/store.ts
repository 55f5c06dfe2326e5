/*
 * Holds the settings of the member, some rules of the organisation and the names of the screens to
 * keep alive. Mutations write one field at a time and ask nobody; the requests lie in two modules
 * behind dynamic imports, except getRule, which asks from here. getShowCreateGenseeRule shows the
 * usual path: it dispatches getRule, weighs the answer and commits its verdict to this state.
 */
import { http } from '@/commons/network/http'
import type { Organization, SessionRecord } from '@/commons/session/setVm'
import { ruleAPI } from '@/api/start'
import { lazily } from '../lazily'
import type { Context } from '../types'
import type { RuleConfig } from './login'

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
/**
 * Taken from the initial object, so a field added there is typed here too. Fields that start as
 * undefined need their cast, or undefined would be their whole type.
 */
export type SysState = typeof state
type State = SysState

/** The member's settings and the organisation's rules; kept across starts. */
export const sys = {
  state,

  mutations: {
    ADD_KEEP_ROUTE(sys: State, name: string) {
      // Entering a screen again adds no second entry.
      if (!sys.keepAliveList.includes(name)) sys.keepAliveList.push(name)
    },
    DEL_KEEP_ROUTE(sys: State, name: string) {
      sys.keepAliveList = sys.keepAliveList.filter((kept) => kept !== name)
    },
    CLEAR_KEEP_ROUTE(sys: State) {
      // startSession commits this, so that no screen of the former session stays alive in the new
      // one.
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
    ...lazily(() => import('./fileActions'), { uploadFile: 0, getFileArr: 0 }),
    ...lazily(() => import('./sysActions'), {
      checkNotUserLogin: 0,
      getTopicTypes: 0,
      getTopic: 0,
      getIdentityNeedCheck: 0,
      postPswCheck: 0,
      getRewardList: 0,
      postReward: 0,
      goBackPageLogger: 0,
      getShowCreateGenseeRule: 0,
    }),

    /** A rule of the signed-in member's organisation. */
    getRule(_: Context<State>, rule: { key: string }): Promise<RuleConfig> {
      // The rule's value comes as JSON text, which the caller parses.
      return http.get(ruleAPI().getRule, rule)
    },
  },
}
