import { createStore } from 'vuex'
import { saveStore } from '@/assets/static/js/saveStore'
import { modules } from './modules'
import { persist } from './persist'
import type { AppStore } from './types'

// Before anything is restored: a reset must bring back the state of a first start.
saveStore.datas = JSON.stringify(modules)

export const store = createStore({ modules } as object) as unknown as AppStore
persist(store)
