import { listOf } from '@/store/records'
import { firstHomeApi } from '@/api/firstHome'
import { http } from '@/commons/network/http'
import { startPlugin } from '@/commons/plugin/plugins'
import { type SkinStyles, deleteStyle, dynamicCss } from '@/commons/screen/dynamicCssFile'
import { keep } from '@/platform/storage'
import { CLIENT, watched } from './lists'
import type { BottomNavItem, HomeContext } from './types'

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
