/*
 * Keeps who is signed in: the token lives both in a cookie and in this state, and the sign-in and
 * sign-out mutations change the two together. Sign-in, sign-out and account actions are brought in
 * through dynamic imports, while rule look-ups and the first navigation of a run are written here.
 * Those actions come back to the mutations to record their results. A reset rebuilds the state of
 * the whole store from a snapshot, so whoever asks for it must first read what should outlive it,
 * as resetStore does.
 */
import { keepSession, keptSession } from '@/commons/session/keptSession'
import type { RememberedLogin } from '@/commons/session/rememberedLogin'
import { toast } from '@/commons/screen/feedback'
import { type HttpFailure, http } from '@/commons/network/http'
import { mirrorSoon } from '@/commons/storage/mirror'
import { storedToken } from '@/commons/session/session'
import { type CurrentUser, rootVm } from '@/commons/session/setVm'
import { Cookies } from '@/commons/storage/cookie'
import { texts } from '@/i18n'
import { ruleAPI, startAPI } from '@/api/start'
import { keep, keepMember } from '@/platform/storage'
import { saveStore } from '@/assets/static/js/saveStore'
import { forgetTarget, startTarget } from '@/commons/session/startTarget'
import { lazily } from '../lazily'
import type { Context, RootState } from '../types'

/** An organisation's rule; `value` is a JSON text. */
export interface RuleConfig {
  key: string
  value: string
  companyName?: string
  organizationId?: string
}

/** The sign-in reply of the OAuth service. */
export interface Session {
  access_token: string
  token_type: string
  expires_in: number
  userid: string
  /** Of the company that the form named. */
  site?: string | undefined
}

/**
 * Storage is read once, when the module loads. A token that another tab stores later doesn't reach
 * this object by itself, and logout relies on that difference to notice somebody else's session.
 */
const state = {
  isLogin: storedToken() !== '',
  authorization: storedToken() as string | null,
  currentUser: { id: '' } as CurrentUser,
  cacheLoginData: {} as RememberedLogin | object | string,
  oldUname: '',
  manualLogin: false,
  afterRouterPath: '',
}
export type LoginState = typeof state

/** One pending "slow network" toast serves all rule look-ups. */
let slowNetwork: number | undefined

export const login = {
  state,
  getters: { isLogin: (login: LoginState): boolean => login.isLogin },

  mutations: {
    // Remembers the page that waits for a sign-in. openFirstScreen reads it and then clears it,
    // and resetStore carries it over a reset.
    CHANGE_AFTER_ROUTER_PATH(login: LoginState, path: string) {
      login.afterRouterPath = path
    },
    MANUAL_LOGIN(login: LoginState, manual: boolean) {
      login.manualLogin = manual
    },
    // Changes the state alone; the cookie stays as it is.
    STORAGE_COOKIE(login: LoginState, { authorization }: { authorization: string }) {
      login.authorization = authorization
    },
    // Cookie and state are both set before `handle` runs, so it can already count on the new
    // session.
    USER_SIGNIN(
      login: LoginState,
      session: { expire: number; tokenType: string; accessToken: string; handle?: () => void },
    ) {
      // The type "Bearer" and the token "a1" become "Bearer__a1".
      const token = `${session.tokenType}__${session.accessToken}`
      // Browsers refuse a secure cookie from an ordinary http page, so the flag follows the
      // protocol.
      const secure = window.location.protocol === 'https:'
      Cookies.set('authorization', token, { expires: Number(session.expire), secure })
      login.isLogin = true
      login.authorization = token
      keep('user_logout_state', 'false')
      mirrorSoon()
      session.handle?.()
    },
    USER_SIGNOUT(login: LoginState) {
      Cookies.remove('authorization')
      login.isLogin = false
      login.authorization = null
      // Their id alone stays, to know the next member from the same one.
      const id = keptSession()?.currentUser?.id
      // Where no id is known nothing is written, and the kept record stays as it was.
      if (id) keepSession({ currentUser: { id } })
      mirrorSoon()
    },
    SET_CURRENT_USER(login: LoginState, user: CurrentUser) {
      login.currentUser = user
    },
    // State and storage get the same JSON text, so readers of the state have to parse it.
    CACHE_LOGIN(login: LoginState, remembered: RememberedLogin) {
      const text = JSON.stringify(remembered)
      login.cacheLoginData = text
      keepMember('cache_login_key', text)
      mirrorSoon()
    },
    /** Back to the state of a first start, but for the session, which is what storage says now. */
    REPLACE_STATE() {
      const initial = initialState()
      const token = storedToken()
      // Put in before the state is replaced, so that no watcher sees a signed-in member as signed
      // out in between.
      Object.assign(initial.login, { isLogin: token !== '', authorization: token })
      // Replaces the state of all modules, not just this one, and needs rootVm to have its store
      // by then.
      rootVm.$store.replaceState(initial)
    },
    LOGIN_SET_OLD_USER_NAME(login: LoginState, name: string) {
      login.oldUname = name
    },
  },

  actions: {
    ...lazily(() => import('./loginActions'), {
      doLoginAction: 0,
      getDynamicPwdAction: 0,
      getLoginErroeCountAction: 0,
      siteAddressAction: 0,
      getSettingAction: 0,
      logout: 0,
      sysSaveStartImg: 0,
      getGuideImages: 0,
    }),
    ...lazily(() => import('./accountActions'), {
      getMsgCodeAction: 0,
      validEmailLinkAction: 0,
      confirmMemberAction: 0,
      validCodeAction: 0,
      validPhoneCodeAction: 0,
      resetPasswordAction: 0,
      registerCodeAction: 0,
      registerAction: 0,
      submitPartyschoolAction: 0,
      firstUpdatePersonPwdAction: 0,
      bindingWechatAction: 0,
      weChatUntyingAction: 0,
      callWechatAction: 0,
      loginByWechatAction: 0,
      doWechatLogin: 0,
      doWechatBind: 0,
      confirmQrCodeAction: 0,
      enterAction: 0,
      enterWithSessionAction: 0,
    }),

    /** A rule by key and organisation, for visitors too. Rejects with the failure's message. */
    async getRuleConfig(
      _context: Context<LoginState>,
      {
        site,
        ...rule
      }: { key: string; organizationId?: string | undefined; site?: string | undefined },
    ): Promise<RuleConfig> {
      try {
        // `site` is taken out of the rule beforehand: it goes along as an option of the request,
        // not as one of its fields.
        return await http.get<RuleConfig>(ruleAPI().ruleConfig, rule, { site })
      } catch (failure) {
        const { message = '' } = (failure as HttpFailure).body
        console.warn('请求失败！原因如下:', message)
        // Callers get a plain message to show; the failure itself stays within reach as the cause.
        throw new Error(message, { cause: failure })
      }
    },

    /** A rule by key text, to which "&organizationId=…" may be added. A failure resolves with nothing. */
    async getWebConfByKeyAction(
      _context: Context<LoginState>,
      key: string,
    ): Promise<RuleConfig | undefined> {
      try {
        // The key is appended as it stands, without encoding, which is what lets it bring further
        // parameters along.
        return await http.get<RuleConfig>(startAPI.websiteHost + key, {}, { timeout: 10_000 })
      } catch {
        // Each failure starts the wait anew, so several in a row end in one toast: after failures
        // at 0 and 4 seconds it comes at 14.
        window.clearTimeout(slowNetwork)
        slowNetwork = window.setTimeout(
          () => toast(texts.commonsStrings.wifiSlowSpeed, 3000),
          10_000,
        )
        return undefined
      }
    },

    /** Where a run begins: the guide on first use, then the screen that was asked for, or home. */
    async startJump({ state }: Context<LoginState>): Promise<void> {
      const { $router } = rootVm
      // This way out leaves the start target unforgotten, so it is still there when the guide is
      // done.
      if (!localStorage.getItem('guided')) {
        await $router.replace('/guide')
        return
      }
      await $router.replace(startTarget(state.isLogin))
      // Not before: a second tap on a start screen must lead to the same place.
      forgetTarget()
    },

    async goBackLogin(_context: Context<LoginState>): Promise<void> {
      // Any non-empty entry leads to the recognition screen; its value doesn't matter.
      const byFace = localStorage.getItem('congnition_login_type')
      await rootVm.$router.replace(byFace ? '/recognitionLogin' : '/login')
    },
  },
}

/**
 * One module as the snapshot describes it, with its nested modules below it.
 */
interface ModuleSnapshot {
  state: object
  modules?: Record<string, ModuleSnapshot>
}

/**
 * Parses the snapshot on every call, so each reset gets fresh objects and later changes can't
 * spoil the next one.
 */
function initialState(): RootState {
  const modules = JSON.parse(saveStore.datas) as Record<string, ModuleSnapshot>
  // Folds nested modules into their parent's state, as the store lays them out: a module `a` with
  // state {x: 1} and a nested `b` with {y: 2} gives {x: 1, b: {y: 2}}. Nested ones are spread
  // last, so they win over a field of the same name.
  const stateOf = ({ state: own, modules: nested = {} }: ModuleSnapshot): object => ({
    ...own,
    ...Object.fromEntries(Object.entries(nested).map(([name, one]) => [name, stateOf(one)])),
  })
  return Object.fromEntries(
    Object.entries(modules).map(([name, one]) => [name, stateOf(one)]),
  ) as unknown as RootState
}
