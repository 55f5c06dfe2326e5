import { type App, h } from 'vue'
import type { Router } from 'vue-router'
import { saveStore } from '@/assets/static/js/saveStore'
import {
  $qAll,
  $qOne,
  convertFileURL,
  convertShareUrlURL,
  getLocalBackendUrl,
  getResourceUrl,
  isWeiXin,
  pcDefaultCover,
} from '@/commons/addresses/globalMethods'
import { changeIMGtoHTML } from '@/commons/format/covers'
import { xssFilter } from '@/commons/html/xssFilter'
import { setMarqueeAntTime } from '@/commons/screen/marquee'
import { testCache } from '@/commons/screen/offlineGuard'
import { androidInputFlag } from '@/commons/screen/softKeyboard'
import { rootVm } from '@/commons/session/setVm'
import { register } from '@/directives'
import { texts } from '@/i18n'
import { store } from '@/store/store'

/** Gives the screens of the organisation's own modules what the client's own import for themselves. */
export function equip(app: App, router: Router): void {
  register(app)
  followRegistrations()
  followReplacement(router)
  Object.assign(app.config.globalProperties, {
    // Nodes of another Vue would stop the page.
    $h: h,
    $qAll,
    $qOne,
    androidInputFlag,
    changeIMGtoHTML,
    convertFileURL,
    convertShareUrlURL,
    getLocalBackendUrl,
    getResourceUrl,
    isWeiXin,
    pcDefaultCover,
    setMarqueeAntTime,
    testCache,
    xssFilter,
    $t: (path: string): unknown =>
      path.split('.').reduce<unknown>((table, key) => (table as Tree | undefined)?.[key], texts),
  })

  const { mount } = app
  app.mount = (...place) => {
    const root = mount(...place)
    // Where Vue looks first, so that modules can also write there.
    Object.defineProperties((root.$ as unknown as { ctx: object }).ctx, rootFields())
    return root
  }
}

/** The router has read the first address before a module could replace its screen. */
function followReplacement(router: Router): void {
  const stop = router.beforeEach(({ fullPath, matched }) => {
    stop()
    const screen = router.resolve(fullPath).matched.at(-1)
    return screen === matched.at(-1) || fullPath
  })
}

type Tree = Record<string, unknown>

/** The root instance's data: `this.$root.global` and the others. */
function rootFields(): PropertyDescriptorMap {
  const data = rootVm as unknown as Tree
  const fields = Object.keys(data)
    .filter((name) => !name.startsWith('$'))
    .map((name) => [name, { get: () => data[name], set: (value: unknown) => (data[name] = value) }])
  return {
    ...(Object.fromEntries(fields) as PropertyDescriptorMap),
    isLogin: { get: () => store.state.login.isLogin },
    pushCacheMsg: { get: () => store.state.home.pushCacheMsg },
  }
}

interface OwnModule {
  state?: object | (() => object)
  modules?: Record<string, OwnModule>
}
interface FirstState {
  state: object
  modules?: Record<string, FirstState>
}

const firstState = ({ state = {}, modules = {} }: OwnModule): FirstState => ({
  state: typeof state === 'function' ? (state as () => object)() : state,
  modules: Object.fromEntries(
    Object.entries(modules).map(([name, module]) => [name, firstState(module)]),
  ),
})

/** A member who signs in or out has their state start over, too. */
function followRegistrations(): void {
  const vuex = store as unknown as {
    registerModule(path: string | string[], module: OwnModule, options?: object): void
  }
  const registerModule = vuex.registerModule.bind(store)
  vuex.registerModule = (path, module, options) => {
    const first = JSON.parse(saveStore.datas) as Record<string, FirstState>
    const way = [path].flat()
    const name = way.pop()!
    const beside = way.reduce((modules, one) => (modules[one]!.modules ??= {}), first)
    // The client has noted its own.
    if (!beside[name]) {
      beside[name] = firstState(module)
      saveStore.datas = JSON.stringify(first)
    }
    registerModule(path, module, options)
  }
}
