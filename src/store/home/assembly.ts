import { askList } from '../askList'
import { listOf, sameId } from '@/store/records'
import { firstHomeApi } from '@/api/firstHome'
import { changeTiTle } from '@/commons/links/commonMethods'
import { forgetAhead } from '@/commons/network/ahead'
import { backEndRoot, http, isRefusal } from '@/commons/network/http'
import { startPlugin } from '@/commons/plugin/plugins'
import { isStored } from '@/commons/session/session'
import { type SessionRecord, rootVm } from '@/commons/session/setVm'
import { type SkinStyles, deleteStyle, dynamicCss } from '@/commons/screen/dynamicCssFile'
import { locale } from '@/i18n'
import { chooseLanguage } from '@/commons/storage/chooseLanguage'
import { mirrorSoon } from '@/commons/storage/mirror'
import { keep } from '@/platform/storage'
import { languagesOf } from './languages'
import { memberOf, watched } from './lists'
import type { BottomNavItem, HomeConfig, HomeContext, HomeModule, HomeOwner } from './types'

const CLIENT = 2

/** How long the page waits for its slower modules once the first one has arrived. */
const PATIENCE = 3000

const log =
  (what: string) =>
  (failure: unknown): void =>
    console.warn(`${what}:`, (failure as Error).message)

/** Without a network a page from the last run is better than a picture that says so. */
function loadFailed(
  { commit }: HomeContext,
  keepsPage = !navigator.onLine || !rootVm.isConnectNetwork,
): void {
  if (keepsPage && rootVm.$store.state.home.homeLoadEnd) return
  commit('HOME_LOAD_END', false)
  commit('HOME_LOAD_STATUE', 'loadError')
}

/**
 * Loads the home page of whoever is here. A stored page stays on the screen meanwhile. Resolves when
 * the loading has ended, well or badly.
 */
export async function loadHome(context: HomeContext): Promise<void> {
  const { state, rootState, commit } = context
  // What still comes for the page before, its failure too, says nothing about this one.
  commit('HOME_BEGIN_ASSEMBLY', ++assemblies)
  const isWanted = watched()
  if (!state.homeLoadEnd) commit('HOME_LOAD_STATUE', 'loadingDetail')
  void window.askAhead?.(backEndRoot(), rootState.sys.organizationSelect?.id)
  if (!rootState.login.isLogin) return loadVisitorsHome(context)
  try {
    await loadMembersHome(context)
  } catch (failure) {
    if (!isWanted()) return
    // Nothing is known against the page itself: on a bad line it is still good to read.
    loadFailed(context, true)
    if (!state.homeLoadEnd || isRefusal(failure)) return
    lost = [() => loadMembersHome(context)]
    commit('HOME_LOST_PARTS', lost.length)
  }
}

async function loadMembersHome(context: HomeContext): Promise<void> {
  const { commit, dispatch } = context
  const isWanted = watched()
  const session = await dispatch('getHomeFirst')
  if (!session.currentUser) return loadVisitorsHome(context)
  commit('HOME_SET_USER_FIRST_DATAS', session)
  await getHomeOrganizeId(context, session, isWanted)
  await dispatch('getSettingConfig', { id: session.currentUser.rootOrganization?.id ?? '' })
}

async function loadVisitorsHome({ commit, dispatch }: HomeContext): Promise<void> {
  const { companyId: id } = window
  commit('HOME_SET_SELECT_COMPONY', '')
  if (!id) {
    await dispatch('goBackLogin')
    return
  }
  await dispatch('getHomeId', { id })
  await dispatch('getSettingConfig', { id })
}

let asking: Promise<SessionRecord> | undefined

/** Asks who is signed in. A visitor's answer has no member and changes nothing. */
export function getHomeFirst(context: HomeContext): Promise<SessionRecord> {
  // The start and the home page ask at the same time.
  asking ??= askSession(context).finally(() => {
    asking = undefined
  })
  return asking
}

async function askSession(context: HomeContext): Promise<SessionRecord> {
  const { commit } = context
  const token = () => rootVm.$store.state.login.authorization
  const asked = token()
  try {
    const reply = await http.get<SessionRecord>(firstHomeApi().homeFirst_URL)
    // An answer about an earlier session says nothing about this one.
    if (token() !== asked) return await askSession(context)
    const { currentUser } = reply
    if (currentUser) {
      commit('SYSTEM_SET_SETTING_DATA', reply)
      commit('SET_CURRENT_USER', currentUser)
    }
    // The start or the sign-in may have asked for it in vain, or long ago.
    if (currentUser || !rootVm.global.currentUser?.name) takeSession(reply)
    return reply
  } catch (failure) {
    log('system/setting')(failure)
    throw failure
  }
}

/** From here on it is known whose the work is that is kept on this phone. */
function takeSession(reply: SessionRecord): void {
  rootVm.global = { ...rootVm.global, ...reply }
  if (!reply.currentUser || !isStored(rootVm.$store.state.login.authorization)) return
  keep('localStorage_cache_user_data', JSON.stringify(reply))
  mirrorSoon()
}

/** Parts of the page whose answers got lost, by how to ask for them again. */
let lost: (() => Promise<unknown>)[] = []

/** Asks for a part of the page that the others don't wait for. */
function askPart({ commit }: HomeContext, assembly: number, ask: () => Promise<unknown>) {
  const asked = ask()
  asked.catch((failure) => {
    if (isRefusal(failure) || !watched(assembly)()) return
    lost.push(ask)
    commit('HOME_LOST_PARTS', lost.length)
  })
  return asked
}

/** Brings what the page lacks. Rejects as long as some of it doesn't come. */
export async function loadLostParts({ commit }: HomeContext): Promise<void> {
  const wanted = lost
  const answers = await Promise.allSettled(wanted.map((ask) => ask()))
  // Another page has its own.
  if (lost !== wanted) return
  const still = answers.flatMap((answer, place) =>
    answer.status === 'rejected' && !isRefusal(answer.reason) ? { ...answer, place } : [],
  )
  lost = still.map(({ place }) => wanted[place]!)
  if (still.length < wanted.length) commit('HOME_ALL_FAILED', false)
  if (still[0]) throw still[0].reason
  commit('HOME_LOST_PARTS', 0)
}

const HOMES = ['home-index', 'business-home']

/** The tabs and colours of the member's home page, where another screen of the frame is shown first. */
export async function loadFrame(context: HomeContext): Promise<void> {
  const { state, rootState, dispatch } = context
  const isNeeded = () =>
    !state.homeHasNav && !HOMES.includes(String(rootVm.$router.currentRoute.value.name))
  if (!isNeeded()) return
  const isWanted = watched()
  const { global } = rootVm
  const session = () => (global.currentUser?.rootOrganization ? global : dispatch('getHomeFirst'))
  const id = rootState.login.isLogin
    ? await chooseHome(context, await session(), isWanted)
    : window.companyId
  if (id && isNeeded()) await dispatch('getHomeId', { id, isFrameOnly: true })
}

/** Chooses the organisation whose home page is shown, and loads that page. */
export async function getHomeOrganizeId(
  context: HomeContext,
  session: SessionRecord,
  isWanted = watched(),
): Promise<void> {
  const id = await chooseHome(context, session, isWanted)
  if (id) await context.dispatch('getHomeId', { id })
}

async function chooseHome(
  context: HomeContext,
  session: SessionRecord,
  isWanted: () => boolean,
): Promise<string | undefined> {
  const { rootState, commit } = context
  const root = session.currentUser?.rootOrganization ?? session.organization
  const [list, rule] = await Promise.all([
    askList<HomeOwner>(firstHomeApi().homeOrganizeUrl).catch(log('home-config/organization')),
    rootState.sys.organizationSelect ? undefined : defaultRule(context),
  ])
  commit('HOME_SET_ORGANIZATION_ID_DATAS', list ?? [])

  // Chosen anew, perhaps, while the list was on its way.
  const choice = rootState.sys.organizationSelect
  const isGone = !sameId(choice?.id, root?.id) && list?.every(({ id }) => !sameId(id, choice?.id))
  const chosen = choice && !isGone ? choice : (rule === '1' && list?.at(-1)) || root
  // The member has opened another page while this one was looked for.
  if (!isWanted()) return undefined
  if (!chosen) {
    loadFailed(context)
    return undefined
  }

  commit('SYSTEM_SET_ORGANIZATION_ID_SELECT', chosen)
  commit('HOME_SET_SELECT_COMPONY', chosen.id)
  return chosen.id
}

/** "1" starts members on the last home page of the list. */
async function defaultRule({ dispatch }: HomeContext): Promise<string | void> {
  return dispatch('getRule', { key: 'DEFAULT_HOME_PAGE_CONFIGURATION' }).then(
    ({ value }) => value,
    log('DEFAULT_HOME_PAGE_CONFIGURATION'),
  )
}

export interface HomeChoice {
  /** An organisation, or with `businessType` 1 the configuration of a business home. */
  id: string
  /** Looked up in place of `id`. */
  selectId?: string
  businessType?: number
  onlyloadLanguage?: boolean
  /** Its tabs and colours alone. */
  isFrameOnly?: boolean
}

/** Never starts over, as the state may; the number of the last run's page is kept there too. */
let assemblies = Date.now()

/** Loads one home page. Resolves when its loading has ended, well or badly; its frame alone may be refused. */
export async function getHomeId(context: HomeContext, choice: HomeChoice): Promise<void> {
  const { state, commit, dispatch } = context
  const { id, selectId, businessType, onlyloadLanguage, isFrameOnly } = choice
  const isBusiness = businessType === 1
  if (onlyloadLanguage) {
    await languageCode(context, id)
    return
  }
  const assembly = ++assemblies
  lost = []
  commit('HOME_LOST_PARTS', 0)
  commit('HOME_BEGIN_ASSEMBLY', assembly)
  const isCurrent = watched(assembly)
  try {
    const code = languageCode(context, id)
    // Hardly any organisation lacks a Chinese page: it needn't wait for the rule.
    const language = locale.value === 'zh' ? 1 : await code
    void code.then((known) => {
      if (known > language && isCurrent()) void dispatch('getHomeId', choice)
    })
    const owner = isBusiness ? { configId: id } : { orgId: selectId || id }
    const config = await http.get<HomeConfig>(firstHomeApi().homeIdUrl, { ...owner, language })
    if (!isCurrent()) return
    const homeConfigId = config.id
    commit('HOME_HOME_CONFIG', homeConfigId)
    commit('HOME_HOME_NEW_ID', config.organizationId)
    // A page on the screen keeps its lists until the new ones are there.
    if (!state.homeLoadEnd) commit('HOME_CLEAR_HOME_HOT_NEW_COURSE_AND_SUBJECT')

    const tabs = { homeConfigId, businessBool: businessType, assembly }
    askPart(context, assembly, () => dispatch('getSkinPeeler', { homeConfigId, assembly })).catch(
      log('skin-config'),
    )
    askPart(context, assembly, () => dispatch('setBottomNav', tabs)).catch(log('home-footer'))
    if (isBusiness || isFrameOnly) return
    const record = state.homeUserFirstDatas
    const organization = id || (record === 1 ? '' : (record.organization?.id ?? ''))
    await dispatch('getHomeTemplate', { homeConfigId, clientType: CLIENT, organization, assembly })
  } catch (failure) {
    log('home-config/config')(failure)
    // The screen that is shown doesn't need them.
    if (isFrameOnly) throw failure
    if (isCurrent()) loadFailed(context)
  }
}

/** 1 for Chinese, 2 for English. An organisation may offer its members one of them alone. */
async function languageCode({ state, dispatch }: HomeContext, id: string): Promise<1 | 2> {
  const organizationId = memberOf(state)?.rootOrganization?.id ?? id
  try {
    const rule = await dispatch('getRuleConfig', { key: 'SETTING_LANGUAGE', organizationId })
    if (rule.companyName) changeTiTle(rule.companyName)
    const [first, second] = languagesOf(rule)
    if (first && !second) {
      if (locale.value !== first) forgetAhead()
      await chooseLanguage(first)
    }
    return first && locale.value === 'en' ? 2 : 1
  } catch (failure) {
    log('SETTING_LANGUAGE')(failure)
    // What the member reads stays in one language.
    return locale.value === 'en' ? 2 : 1
  }
}

interface HomePage {
  homeConfigId: string
  clientType: number
  organization: string
  assembly?: number
}

/** Loads the page's list of modules, then all of them at once. */
export async function getHomeTemplate(context: HomeContext, page: HomePage): Promise<void> {
  const { state, rootState, commit, dispatch } = context
  const { homeConfigId, clientType, assembly = state.homeAssembly } = page
  const isCurrent = watched(assembly)
  let modules: HomeModule[]
  try {
    modules = await askList(firstHomeApi().homeConfigUrl, { homeConfigId, clientType })
  } catch (failure) {
    log('home-module')(failure)
    if (isCurrent()) loadFailed(context)
    return
  }
  if (!isCurrent()) return

  const { isLogin } = rootState.login
  const count = modules.length + (isLogin ? 1 : 0)
  if (!state.homeLoadEnd || !sameModules(modules, state.homeSortDatas)) forgetPlaces(context)
  commit('HOME_SUB_HOME_AJAX_COUNT', count)
  commit('HOME_SUB_HOME_AJAX_COUNT_SAVE', count)
  commit('HOME_SET_SORT_DATAS', modules)

  const isRefreshed = state.homeLoadEnd && !state.homeAllFailed
  const loads = modules.flatMap((module, index) => {
    if (module.moduleCode !== 'layout') commit('HOME_CHECKOUT_LAYOUT_DATAS', index)
    const load = startLoader(context, module, index, { ...page, assembly })
    return load ? askPart(context, assembly, load) : []
  })
  emptyMissing(context, modules)
  const memberId = rootState.sys.settingData?.currentUser?.id ?? ''
  if (isLogin) {
    const guess = () => dispatch('getHomeGuessYouLikeDatas', { memberId, assembly })
    loads.push(askPart(context, assembly, guess))
  } else commit('HOME_SET_GUESS_YOU_LIKE_DATAS_EMPTY', [])

  let hasArrived = !loads.length
  for (const load of loads) {
    load.then(
      () => (hasArrived = true),
      () => {},
    )
  }
  await enoughLoaded(loads)
  if (!isCurrent()) return
  commit('HOME_ALL_FAILED', !hasArrived && !isRefreshed)
  if (state.homeAjaxCount! > 0) commit('HOME_SUB_HOME_AJAX_COUNT_SET', 0)
}

const sameModules = (one: HomeModule[], other: HomeModule[]) =>
  one.length === other.length && one.every(({ id }, index) => id === other[index]!.id)

/** Lists are kept by a module's place; another page's modules stand in other places. */
function forgetPlaces({ state, commit }: HomeContext): void {
  commit('HOME_CLEAR_HOME_HOT_NEW_COURSE_AND_SUBJECT')
  commit('HOME_SET_GUESS_YOU_LIKE_DATAS_EMPTY', [])
  state.homeHotDatas = []
  for (const place of Object.keys(state.homeLayoutDatas)) {
    if (place !== 'moreDatas') commit('HOME_CHECKOUT_LAYOUT_DATAS', Number(place))
  }
}

/** How to load a module; nothing for one that needs no request. */
function startLoader(
  { state, commit, dispatch }: HomeContext,
  module: HomeModule,
  index: number,
  { organization, assembly }: HomePage & { assembly: number },
): (() => Promise<unknown>) | undefined {
  const { id: moduleHomeConfigId, name, type, companyType, dataSource } = module
  const { appStyle = '', regionCode = '' } = module
  const asked = { moduleHomeConfigId, clientType: CLIENT, assembly }
  // Only some of these lists are of a certain time.
  const time = module.dataRange ?? undefined
  const studies = { organization, page: 1, type, index, companyType, dataRange: time, assembly }

  switch (module.moduleCode) {
    case 'big-banner':
      return () => dispatch('getHomeAdvert', { ...asked, type: 'big' })
    case 'small-banner':
      return () => dispatch('getHomeAdvert', { ...asked, type: 'small' })
    case 'layout':
      return () => dispatch('getHomeLayoutDatas', { ...asked, index, name, appStyle, size: 6 })
    case 'rank':
      return () =>
        dispatch('getHomeRank', {
          regionCode,
          type: 'nowrap',
          index,
          organization,
          dataSource,
          dataRange: module.dataRange ?? 0,
          assembly,
        })
    case 'lecturer':
      commit('HOME_TEACHER_MODULE_CONFIG_ID', moduleHomeConfigId)
      return () => dispatch('getHomeTeacherBillBoard', { moduleHomeConfigId, size: 100, assembly })
    case 'news':
      state.homeNewModuleId = moduleHomeConfigId
      commit('HOME_SET_NEW_TYPE', module)
      return () => dispatch('getNew', { organization, moduleHomeConfigId, size: 7, assembly })
    case 'quick-nav':
      void dispatch('setNav', { ...module, assembly })
      return undefined
    case 'newest':
      return () => dispatch('getNewestOrHottest', { ...studies, pageSize: 7, orderBy: 0 })
    case 'hottest':
      return () => dispatch('getNewestOrHottest', { ...studies, pageSize: 4, orderBy: 1 })
    default:
      commit('HOME_SUB_HOME_AJAX_COUNT')
      return undefined
  }
}

function emptyMissing({ commit }: HomeContext, modules: HomeModule[]): void {
  const has = (code: string) => modules.some(({ moduleCode }) => moduleCode === code)
  if (!has('big-banner')) commit('HOME_SET_BIG_BANNER_DATAS', [])
  if (!has('small-banner')) commit('HOME_SET_SMALL_BANNER_DATAS', [])
  if (!has('lecturer')) commit('HOME_SET_TEACHER_BILLBORAD_DATAS', [])
  if (!has('news')) commit('HOME_SET_NEW_DATAS', [])
  if (!has('quick-nav')) commit('HOME_SET_HOME_NAV', [])
}

/** All loads have ended, or the first to succeed has waited long enough for the others. */
async function enoughLoaded(loads: Promise<unknown>[]): Promise<void> {
  const all = Promise.allSettled(loads)
  // Topics resolve with nothing, and start no clock.
  const arrivals = loads.map(async (load) => (await load) ?? Promise.reject(new Error('no reply')))
  const patience = Promise.any(arrivals).then(
    () => new Promise((resolve) => setTimeout(resolve, PATIENCE)),
    () => all,
  )
  await Promise.race([all, patience])
}

interface ConfigPart {
  homeConfigId: string
  assembly?: number
}

/** This tab's own address is the page that its screen shows. */
const DISCOVERY = '发现'

/** Loads the bottom tabs. */
export async function setBottomNav(
  context: HomeContext,
  { homeConfigId, businessBool, assembly }: ConfigPart & { businessBool?: number | undefined },
): Promise<{ content: string }> {
  const isCurrent = watched(assembly)
  const reply = await http.get<{ content: string }>(firstHomeApi().homeBottomSetUrl, {
    homeConfigId,
    clientType: CLIENT,
  })
  const [frame] = listOf(JSON.parse(reply.content) as { bottom: BottomNavItem[] }[])
  // The last tabs are better than none: they are the way to everything, also out of the session.
  if (!frame?.bottom) throw new Error('an answer without tabs')
  const bottom = listOf(frame.bottom)
  const tabs = bottom.map((tab) => ({ ...tab, ...tabChange(tab, homeConfigId, businessBool) }))
  tabs.sort((one, other) => one.sort - other.sort)
  if (!isCurrent()) return reply
  context.commit('HOME_SET_BOTTOM_NAV', tabs)
  const discovery = bottom.find(({ name }) => name === DISCOVERY)
  context.commit('SET_DISCOVER_PARAMS', discovery?.url ?? '')
  return reply
}

/** Where a tab leads within the home frame. */
function tabChange(
  { url, name }: BottomNavItem,
  businessId: string,
  bool?: number,
): Partial<BottomNavItem> {
  if (bool && url === '/home') return { url: '/business-home' }
  if (bool && url === '/home/new') return { businessId, bool }
  if (url === '/match/index') return { url: '/home/match/index' }
  return name === DISCOVERY ? { url: '/home/discovery' } : {}
}

/** Puts on the page's colours; without an answer the client's own. */
export async function getSkinPeeler(
  context: HomeContext,
  { homeConfigId, assembly }: ConfigPart,
): Promise<{ styles?: string }> {
  const { state } = context
  const isCurrent = watched(assembly)
  const reply = await http.get<{ styles?: string }>(firstHomeApi().skinPeelerUrl, {
    homeConfigId,
    clientType: CLIENT,
  })
  if (!isCurrent()) return reply
  const { styles } = reply
  if (!styles) {
    state.homeSkinOn = false
    startPlugin('transColor')
    deleteStyle()
    return reply
  }
  state.homeSkinPeeler = JSON.parse(styles) as SkinStyles
  state.homeSkinOn = true
  keep('skinPeeler', styles)
  dynamicCss(state.homeSkinPeeler)
  startPlugin('transColor', { androidParams: [styles], iosParams: [styles] })
  return reply
}

/**
 * The business homes: page 1 asks for all of them, later pages show more of those. On a business home
 * that isn't the member's it leads back to the home page and rejects.
 */
export async function getHomebusinessApi({ commit }: HomeContext, page: number): Promise<number> {
  if (page > 1) {
    commit('HOME_SET_BUSINESS_DATAS', { page })
    return 1
  }
  const list = await askList<HomeOwner>(firstHomeApi().homebusinessUrl, {
    pageSize: 10_000,
    page: 1,
  })
  commit('HOME_SET_BUSINESS_DATAS', { page: 1, list })

  const { name, query } = rootVm.$router.currentRoute.value
  if (name !== 'business-home') return 1
  const shown = list.find(({ id }) => String(id) === query.id)
  if (shown) {
    commit('HOME_SET_SELECT_COMPONY', shown.id)
    return 1
  }
  commit('SYSTEM_SET_ORGANIZATION_ID_SELECT')
  commit('HOME_EMPTY_ALL_DATAS')
  await rootVm.$router.replace({ name: 'home-index' })
  throw new Error('not a business home of this member')
}
