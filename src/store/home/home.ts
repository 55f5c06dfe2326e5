import loginAPI from '@/api/login'
import { http } from '@/commons/http'
import { startPlugin } from '@/commons/plugin/plugins'
import { type SessionRecord, rootVm } from '@/commons/setVm'
import type { OpenedNotification } from '@/platform/shell'
import { notBuilt } from '../notBuilt'
import type { Context } from '../types'

const state = {
  /** The last push that was opened or is waiting. */
  pushCacheMsg: '' as OpenedNotification | '',
  /** Flips when the network goes away. */
  netState: true,
  inputFlag: false,
  homeLoadEnd: false,
  homeStatusLoad: '',
}
type State = typeof state

export const home = {
  state,
  mutations: {
    PUSH_CACAHE_MSG(home: State, message: OpenedNotification) {
      home.pushCacheMsg = message
    },
    INPUT_FLAG(home: State, isOpen: boolean) {
      home.inputFlag = isOpen
    },
    HOME_NET_STATE(home: State) {
      home.netState = !home.netState
    },
    HOME_EMPTY_ALL_DATAS(home: State) {
      home.homeLoadEnd = false
      home.homeStatusLoad = 'loadingDetail'
    },
  },
  actions: {
    /** Asks who is signed in. A visitor's answer has no member and changes nothing. */
    async getHomeFirst({ commit }: Context<State>): Promise<SessionRecord> {
      const reply = await http.get<SessionRecord>(loginAPI.settingUrl)
      if (reply.currentUser) {
        commit('SYSTEM_SET_SETTING_DATA', reply)
        commit('SET_CURRENT_USER', reply.currentUser)
      }
      return reply
    },
    async displayPushMsg({ state: home }: Context<State>): Promise<void> {
      rootVm.pushCacheFlag = false
      const { pushMsghander } = await import('@/commons/push')
      pushMsghander(home.pushCacheMsg)
    },
    voiceAsBusiness(
      _: Context<State>,
      { params, resolve }: { params: string; resolve: (answer: string) => void },
    ): Promise<void> {
      startPlugin('voiceAs', {
        androidParams: [params],
        iosParams: [params],
        androidSuc: resolve,
        iosSuc: resolve,
      })
      return Promise.resolve()
    },
    uploadOfflineInfo(_: Context<State>): Promise<void> {
      return Promise.resolve()
    },
    goGenseeInspect(_: Context<State>, _live: { id: string; isReplace?: boolean }): Promise<void> {
      return notBuilt()
    },
  },
}
