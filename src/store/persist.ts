import type { AppStore, RootState } from './types'

export const PERSISTED_KEY = 'learner_state'
const KEPT = ['home', 'sys', 'search'] as const

/** Committed at every progress report of a transfer: too often to write three modules each time. */
const UNWRITTEN = 'UPDATE_DOWNLOAD_PROGRESS'

/** Keeps three modules in local storage and lays what was kept over their initial state. */
export function persist(store: AppStore): void {
  const kept = read()
  const state = { ...store.state } as Record<string, object>
  for (const name of KEPT) state[name] = { ...state[name], ...kept[name] }
  store.replaceState(state as unknown as RootState)

  let isPending = false
  store.subscribe(({ type }) => {
    if (type === UNWRITTEN || isPending) return
    isPending = true
    // One writing for all the mutations of a turn.
    queueMicrotask(() => {
      isPending = false
      write(store.state)
    })
  })
}

function write(state: RootState): void {
  try {
    const slice = Object.fromEntries(KEPT.map((name) => [name, state[name]]))
    localStorage.setItem(PERSISTED_KEY, JSON.stringify(slice))
  } catch (error) {
    console.warn('state not kept:', (error as Error).name)
  }
}

function read(): Partial<Record<(typeof KEPT)[number], object>> {
  try {
    const kept: unknown = JSON.parse(localStorage.getItem(PERSISTED_KEY) ?? '{}')
    return kept && typeof kept === 'object' ? kept : {}
  } catch {
    return {}
  }
}
