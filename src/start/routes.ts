import {
  type RouteLocationNormalized,
  type RouteLocationRaw,
  type RouteRecordRaw,
  createRouter,
  createWebHashHistory,
} from 'vue-router'
import { followLayerEntry, keepLayerEntry } from '../commons/screen/layerEntry'
import { allScreens, hasAllScreens, screensArrive } from '../commons/links/allScreens'
import { toast } from '../commons/screen/feedback'
import { rootVm } from '../commons/session/setVm'
import { loadCommonTexts, loadStudyTexts, loadTexts, texts } from '../i18n'
import { homeRouter } from '../pages/home/router'
import { sysRouter } from '../pages/sys/router'
import { COURSE } from './linkedScreens'
import { numberTypedAddresses } from './typedAddress'

declare module 'vue-router' {
  /** A route's `meta` merges in its parents' fields: read the last matched record's instead. */
  interface RouteMeta {
    /** False: opens without a signed-in member. */
    auth?: boolean
    title?: string
    /** The screen stays when another opens: see `onReturn` and `useOwnRoute`. */
    keepAlive?: boolean
    routeIndex?: number
    /** Place of the route's tab among its siblings. */
    titleKey?: number
    examCustomBack?: number
    isWrite?: boolean
  }
}

/** What a start may show. The other screens' routes follow once the first one stands. */
const routes: RouteRecordRaw[] = [
  { path: '/', redirect: '/home', meta: { auth: false } },
  ...homeRouter(),
  ...sysRouter(),
]

numberTypedAddresses(() => router)
followLayerEntry(() => router)
const router = createRouter({ history: createWebHashHistory(), routes })
export default router
keepLayerEntry(router)

/** By its name: a screen that stands must keep the very route that it stands on. */
const isThere = ({ name }: RouteRecordRaw) => name !== undefined && router.hasRoute(name)

screensArrive(async () => {
  const { followScreens, screens } = await import('./screens')
  for (const route of screens) if (!isThere(route)) router.addRoute(route)
  followScreens(router)
})

/** With their words: what fills itself in later moves the rest away from under the finger. */
const allWithTexts = () => Promise.all([allScreens(), loadTexts().catch(() => {})])

/** A course that a link opens doesn't wait for all other screens. */
async function screenOf({ path }: RouteLocationNormalized): Promise<void> {
  if (path.startsWith(COURSE)) {
    const texts = loadStudyTexts().catch(() => {})
    const { courseDetail } = await import('./linkedCourse')
    if (!isThere(courseDetail)) router.addRoute(courseDetail)
    await texts
  }
  if (!router.resolve(path).matched.length) await allWithTexts()
}

let latest: RouteLocationNormalized | undefined
// An address that leads nowhere yet waits for its screen.
router.beforeEach(async (to) => {
  latest = to
  if (to.matched.length || hasAllScreens()) return true
  await screenOf(to)
  // The router follows a redirect even where the member has gone elsewhere meanwhile: that way ends here.
  if (latest !== to) return new Promise<never>(() => {})
  const { path, query, hash } = to
  // An address that was typed has its step in the history already.
  const isThere = router.options.history.location === to.fullPath
  return { path, query, hash, ...(isThere && { replace: true }) }
})

// The texts of the home page came with the start; the others travel beside the screen. So do the store
// modules that the tabs beside it work on.
const arrives = ({ name, matched }: RouteLocationNormalized) => {
  if (name === 'home-index') return undefined
  const rest = matched[0]?.name === 'home' && allWithTexts()
  return Promise.all([loadCommonTexts().catch(() => {}), rest])
}
router.beforeEach((to) => void arrives(to)?.catch(() => {}))
router.beforeResolve(async (to) => void (await arrives(to)))

// A route's name waits for its screen, too: the router would refuse it at once.
for (const way of ['push', 'replace'] as const) {
  const go = router[way]
  router[way] = (to: RouteLocationRaw) => {
    const name = typeof to === 'object' && 'name' in to ? to.name : undefined
    if (!name || hasAllScreens() || router.hasRoute(name)) return go(to)
    const arrive = allWithTexts()
    arrive.catch(() => toast(texts.commonsStrings.wifiSlowSpeed)).catch(() => {})
    return arrive.then(() => go(to))
  }
}

// A marked screen stays when another opens. Its code is here by now, so its name is known.
router.beforeResolve(({ matched }) => {
  for (const { meta, components } of matched) {
    const screen = (components?.default ?? {}) as { name?: string; __name?: string }
    const name = screen.name || screen.__name
    const { state, commit } = rootVm.$store
    const isNew = meta.keepAlive && name && !state.sys.keepAliveList.includes(name)
    if (isNew) commit('ADD_KEEP_ROUTE', name)
  }
})
