import { askList } from '../askList'
import { sameId } from '@/store/records'
import { firstHomeApi } from '@/api/firstHome'
import { changeTiTle } from '@/commons/screen/pageTitle'
import { forgetAhead } from '@/commons/network/ahead'
import { backEndRoot, http, isFinal, isRefusal } from '@/commons/network/http'
import { type SessionRecord, rootVm } from '@/commons/session/setVm'
import { locale } from '@/i18n'
import { followOffer } from '@/commons/storage/chooseLanguage'
import { chosenHome } from '@/commons/storage/memberSettings'
import { languagesOf } from './languages'
import { CLIENT, memberOf, watched } from './lists'
import { askPart, loadFailed, loadPage, setLostParts, untilServed } from './lostParts'
import type { HomeConfig, HomeContext, HomeOwner } from './types'

const log =
  (what: string) =>
  (failure: unknown): void =>
    console.warn(`${what}:`, (failure as Error).message)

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
    if (!loadFailed(context, true) || isRefusal(failure)) return
    setLostParts(context, [() => loadMembersHome(context)])
  }
}

async function loadMembersHome(context: HomeContext): Promise<void> {
  const { commit, dispatch } = context
  const isWanted = watched()
  const session = await untilServed(isWanted, () => dispatch('getHomeFirst'))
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
  const known = () => {
    const { organizationSelect = chosenHome() } = rootState.sys
    return organizationSelect?.isGuess ? undefined : organizationSelect
  }
  const [list, rule] = await Promise.all([
    askList<HomeOwner>(firstHomeApi().homeOrganizeUrl).catch(log('home-config/organization')),
    known() ? undefined : defaultRule(context),
  ])
  commit('HOME_SET_ORGANIZATION_ID_DATAS', list ?? [])

  // Chosen anew, perhaps, while the list was on its way.
  const choice = known()
  const isGone = !sameId(choice?.id, root?.id) && list?.every(({ id }) => !sameId(id, choice?.id))
  const chosen = choice && !isGone ? choice : (rule === '1' && list?.at(-1)) || root
  // The member has opened another page while this one was looked for.
  if (!isWanted()) return undefined
  if (!chosen) {
    loadFailed(context)
    return undefined
  }

  const isGuess = !choice && (rule === undefined || (rule === '1' && !list))
  commit('SYSTEM_SET_ORGANIZATION_ID_SELECT', isGuess ? { ...chosen, isGuess } : chosen)
  commit('HOME_SET_SELECT_COMPONY', chosen.id)
  return chosen.id
}

/** "1" starts members on the last home page of the list. Nothing where the answer got lost. */
async function defaultRule({ dispatch }: HomeContext): Promise<string | undefined> {
  try {
    const { value } = await dispatch('getRule', { key: 'DEFAULT_HOME_PAGE_CONFIGURATION' })
    return value ?? ''
  } catch (failure) {
    log('DEFAULT_HOME_PAGE_CONFIGURATION')(failure)
    return isRefusal(failure) ? '' : undefined
  }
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
  setLostParts(context, [])
  commit('HOME_BEGIN_ASSEMBLY', assembly)
  const isCurrent = watched(assembly)
  const code = languageCode(context, id)
  const load = async () => {
    // Hardly any organisation lacks a Chinese page: it needn't wait for the rule.
    const language = locale.value === 'zh' ? 1 : await code
    void code.then((known) => {
      if (known > language && isCurrent()) void dispatch('getHomeId', choice)
    })
    const owner = isBusiness ? { configId: id } : { orgId: selectId || id }
    const ask = (which: 1 | 2) =>
      untilServed(isCurrent, () =>
        http.get<HomeConfig>(firstHomeApi().homeIdUrl, { ...owner, language: which }),
      )
    const config = await ask(language).catch(async (failure: unknown) => {
      if (!isRefusal(failure) && !isFinal(failure)) throw failure
      // Some organisations offer English, and have a Chinese page alone.
      if (language === 2) return ask(1)
      // One with English alone has no Chinese page: its rule may still say so, and brings the other one.
      await code
      throw failure
    })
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
  }
  // The screen that is shown doesn't need its frame.
  await (isFrameOnly ? load() : loadPage(context, assembly, load))
}

/** 1 for Chinese, 2 for English. An organisation may offer its members one of them alone. */
async function languageCode({ state, dispatch }: HomeContext, id: string): Promise<1 | 2> {
  const organizationId = memberOf(state)?.rootOrganization?.id ?? id
  try {
    const rule = await dispatch('getRuleConfig', { key: 'SETTING_LANGUAGE', organizationId })
    if (rule.companyName) changeTiTle(rule.companyName)
    const offered = languagesOf(rule)
    await followOffer(offered, forgetAhead)
    return offered.length > 0 && locale.value === 'en' ? 2 : 1
  } catch (failure) {
    log('SETTING_LANGUAGE')(failure)
    // What the member reads stays in one language.
    return locale.value === 'en' ? 2 : 1
  }
}
