/*
 * Builds the home page from its configured list of modules. The list is fetched first; then each
 * module is turned into a load, or dealt with on the spot if it needs no request, and the loads
 * run side by side. The assembly number goes along with them, so that work begun for an earlier
 * page can tell that it is outdated. A counter in the store says how many modules are still
 * awaited, and it is set to 0 once enough has arrived, even if slow loads go on.
 */
import { pause } from '@/commons/keeping/pauses'
import { firstHomeApi } from '@/api/firstHome'
import { askList } from '../askList'
import { CLIENT, watched } from './lists'
import { askPart, loadPage, untilServed } from './lostParts'
import type { HomeContext, HomeModule } from './types'

/** How long the page waits for its slower modules once the first one has arrived. */
const PATIENCE = 3000

interface HomePage {
  homeConfigId: string
  clientType: number
  organization: string
  assembly?: number
}

/** Loads the page's list of modules, then all of them at once. */
export async function getHomeTemplate(context: HomeContext, page: HomePage): Promise<void> {
  const { homeConfigId, clientType, assembly = context.state.homeAssembly } = page
  const isCurrent = watched(assembly)
  const ask = () => askList<HomeModule>(firstHomeApi().homeConfigUrl, { homeConfigId, clientType })
  await loadPage(context, assembly, async () => {
    const modules = await untilServed(isCurrent, ask)
    // Another page may have been begun while the list was on its way; its modules must not be
    // replaced by these.
    if (isCurrent()) await loadModules(context, { ...page, assembly }, modules)
  })
}

async function loadModules(
  context: HomeContext,
  page: HomePage & { assembly: number },
  modules: HomeModule[],
): Promise<void> {
  const { state, rootState, commit, dispatch } = context
  const { assembly } = page
  const { isLogin } = rootState.login
  // A logged-in member also waits for the recommendations: 6 modules make 7 for them and 6 for a
  // visitor.
  const count = modules.length + (isLogin ? 1 : 0)
  // This has to come before `HOME_SET_SORT_DATAS`, while the state still holds the former modules
  // to compare with.
  if (!state.homeLoadEnd || !sameModules(modules, state.homeSortDatas)) forgetPlaces(context)
  // The count must stand before the loop below, because `startLoader` counts some modules off
  // right away.
  commit('HOME_SUB_HOME_AJAX_COUNT', count)
  commit('HOME_SUB_HOME_AJAX_COUNT_SAVE', count)
  commit('HOME_SET_SORT_DATAS', modules)

  // A page that already shows something isn't declared failed when a refresh brings nothing.
  const isRefreshed = state.homeLoadEnd && !state.homeAllFailed
  const loads = modules.flatMap((module, index) => {
    if (module.moduleCode !== 'layout') commit('HOME_CHECKOUT_LAYOUT_DATAS', index)
    const load = startLoader(context, module, index, page)
    return load ? askPart(context, assembly, load) : []
  })
  emptyMissing(context, modules)
  const memberId = rootState.sys.settingData?.currentUser?.id ?? ''
  if (isLogin) {
    const guess = () => dispatch('getHomeGuessYouLikeDatas', { memberId, assembly })
    loads.push(askPart(context, assembly, guess))
  } else commit('HOME_SET_GUESS_YOU_LIKE_DATAS_EMPTY', [])

  // Without loads, as for a visitor whose page has only a "quick-nav", nothing can fail, so the
  // page counts as arrived.
  let hasArrived = !loads.length
  for (const load of loads) {
    // The empty handler keeps a failed load from becoming an unhandled rejection here.
    load.then(
      () => (hasArrived = true),
      () => {},
    )
  }
  await enoughLoaded(loads)
  if (!watched(assembly)()) return
  // `enoughLoaded` returns after a success or when all loads have ended, so `hasArrived` is false
  // here only if every one failed.
  commit('HOME_ALL_FAILED', !hasArrived && !isRefreshed)
  if (state.homeAjaxCount! > 0) commit('HOME_SUB_HOME_AJAX_COUNT_SET', 0)
}

/**
 * The same modules in another order count as different, since lists are kept by place.
 */
const sameModules = (one: HomeModule[], other: HomeModule[]) =>
  one.length === other.length && one.every(({ id }, index) => id === other[index]!.id)

/** Lists are kept by a module's place; another page's modules stand in other places. */
function forgetPlaces({ state, commit }: HomeContext): void {
  commit('HOME_CLEAR_HOME_HOT_NEW_COURSE_AND_SUBJECT')
  commit('HOME_SET_GUESS_YOU_LIKE_DATAS_EMPTY', [])
  state.homeHotDatas = []
  // Keys of an object are strings, hence `Number`. "moreDatas" belongs to the "more" screen and
  // stays.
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
  // `getNewestOrHottest` sends `dataRange` only for `orderBy` 1, so it has no effect on "newest".
  const studies = { organization, page: 1, type, index, companyType, dataRange: time, assembly }

  // Requests are wrapped in functions for `askPart` to start, while commits outside them run once,
  // at this call.
  switch (module.moduleCode) {
    case 'big-banner':
      return () => dispatch('getHomeAdvert', { ...asked, type: 'big' })
    case 'small-banner':
      return () => dispatch('getHomeAdvert', { ...asked, type: 'small' })
    case 'layout':
      // The 6 holds only without an `appStyle`: `getHomeLayoutDatas` takes 5 for "layout-2" and 4
      // for other styles.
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
      // A module of an unknown code has no load that could count it off, so that is done here.
      commit('HOME_SUB_HOME_AJAX_COUNT')
      return undefined
  }
}

/**
 * These lists aren't kept by place, so `forgetPlaces` leaves them; without this, a module no
 * longer configured would keep its old contents.
 */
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
  // Topics resolve with nothing: that they are there doesn't begin the wait for the others.
  const arrivals = loads.map(async (load) => (await load) ?? Promise.reject(new Error('no reply')))
  // If the first reply comes at 400, the wait ends at 3400, or at 900 if the last load has ended
  // by then. When no load brings a value, `Promise.any` rejects and the wait falls back to `all`,
  // so this function doesn't reject because of failed loads.
  const patience = Promise.any(arrivals).then(
    () => pause(PATIENCE),
    () => all,
  )
  await Promise.race([all, patience])
}
