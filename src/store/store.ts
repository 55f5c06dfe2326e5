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
  dispatch(name: string, payload?: unknown): Promise<unknown>
  hasModule(name: string): boolean
  registerModule(path: string[], module: Module): void
}

/** An action of a module that hasn't arrived yet waits for it, as an address does for its screen. */
class PatientStore extends VuexStore {
  override dispatch(name: string, payload?: unknown): Promise<unknown> {
    if (known.has(name)) return super.dispatch(name, payload)
    return import('./screenModules').then(() => super.dispatch(name, payload))
  }
}

// Before anything is restored: a reset must bring back the state of a first start.
saveStore.datas = JSON.stringify(modules)

const vuex = new PatientStore({ modules })
export const store = vuex as unknown as AppStore
persist(store)

/** Adds modules, or further ones inside of a module that is there. */
export function joinStore(more: Record<string, Module>): void {
  const first = JSON.parse(saveStore.datas) as Record<string, Module>
  for (const [name, module] of Object.entries(more)) {
    const known = first[name]
    first[name] = known ? { ...known, modules: { ...known.modules, ...module.modules } } : module
  }
  saveStore.datas = JSON.stringify(first)

  const watched = vuex._state
  for (const [name, module] of Object.entries(more)) {
    if (vuex.hasModule(name)) {
      for (const [inner, one] of Object.entries(module.modules ?? {}))
        vuex.registerModule([name, inner], one)
    } else vuex.registerModule([name], module)
  }
  // Vuex wraps the same state anew each time: what is on the screen would miss a later reset.
  vuex._state = watched
  for (const name of actionsOf({ modules: more })) known.add(name)
}
