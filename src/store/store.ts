import { Store } from 'vuex'
import { saveStore } from '@/assets/static/js/saveStore'
import { modules } from './modules'
import { persist } from './persist'
import type { AppStore } from './types'

interface Module {
  state?: object
  actions?: object
  modules?: Record<string, Module>
}

const actionsOf = ({ actions = {}, modules: nested = {} }: Module): string[] => [
  ...Object.keys(actions),
  ...Object.values(nested).flatMap(actionsOf),
]
const known = new Set(actionsOf({ modules }))

/** Vuex types its methods as fields, which no class could override. */
const VuexStore = Store as unknown as new (options: object) => {
  _state: object
  _mutations: object
  dispatch(name: string, payload?: unknown): Promise<unknown>
  commit(name: string, payload?: unknown): void
  hasModule(name: string): boolean
  state: Record<string, object>
  registerModule(path: string[], module: Module, options?: { preserveState: boolean }): void
}

/** An action of a module that hasn't arrived yet waits for it, as an address does for its screen. */
class PatientStore extends VuexStore {
  override dispatch(name: string, payload?: unknown): Promise<unknown> {
    if (known.has(name)) return super.dispatch(name, payload)
    return import('./screenModules').then(() => super.dispatch(name, payload))
  }
  /** It waits for nobody: what a module that hasn't arrived should note is lost. */
  override commit(name: string, payload?: unknown): void {
    if (!(name in this._mutations)) console.warn('No module knows', name)
    super.commit(name, payload)
  }
}

// Before anything is restored: a reset must bring back the state of a first start.
saveStore.datas = JSON.stringify(modules)

const vuex = new PatientStore({ modules })
export const store = vuex as unknown as AppStore
persist(store)

/** Adds modules, or further parts and inner modules to one that is there. */
export function joinStore(more: Record<string, Module>): void {
  const first = JSON.parse(saveStore.datas) as Record<string, Module>
  for (const [name, module] of Object.entries(more)) {
    const known = first[name]
    first[name] = {
      state: { ...known?.state, ...module.state },
      modules: { ...known?.modules, ...module.modules },
    }
  }
  saveStore.datas = JSON.stringify(first)

  const watched = vuex._state
  for (const [name, module] of Object.entries(more)) {
    const { modules: inner = {}, ...part } = module
    const isThere = vuex.hasModule(name)
    if (isThere) Object.assign(vuex.state[name]!, part.state)
    vuex.registerModule([name], part, { preserveState: isThere })
    for (const [title, one] of Object.entries(inner)) vuex.registerModule([name, title], one)
  }
  // Vuex wraps the same state anew each time: what is on the screen would miss a later reset.
  vuex._state = watched
  for (const name of actionsOf({ modules: more })) known.add(name)
}
