import type { AppStore, RootState } from './types'

export const PERSISTED_KEY = 'learner_state'
const KEPT = ['home', 'sys', 'search'] as const

/** Of one run only. */
const SECRET = 'getAccessTokenData'

/** Committed at every progress report of a transfer: too often to write three modules each time. */
const UNWRITTEN = 'UPDATE_DOWNLOAD_PROGRESS'

/**
 * The home page's contents arrive one after the other, and while they do the phone has better things to
 * do than to write all of them each time. What concerns a session is written at once.
 */
/** What the member types isn't among them. */
const OF_HOME = /^HOME_(?!SET_FEED_BACK)/
const PAUSE = 1000

/** Keeps three modules in local storage and lays what was kept over their initial state. */
export function persist(store: AppStore): void {
  const kept = read()
  const state = { ...store.state } as Record<string, object>
  for (const name of KEPT) state[name] = { ...state[name], ...kept[name] }
  store.replaceState(state as unknown as RootState)

  let isPending = false
  let timer: ReturnType<typeof setTimeout> | undefined

  /** One writing for all the mutations of a turn. */
  function writeSoon() {
    if (isPending) return
    isPending = true
    queueMicrotask(() => {
      isPending = false
      writeNow()
    })
  }
  function writeNow() {
    clearTimeout(timer)
    timer = undefined
    write(store.state)
  }
  const writeLate = () => timer && writeNow()
  window.addEventListener('pagehide', writeLate)
  document.addEventListener('visibilitychange', writeLate)

  store.subscribe(({ type }) => {
    if (type === UNWRITTEN) return
    if (OF_HOME.test(type)) timer ??= setTimeout(writeNow, PAUSE)
    else writeSoon()
  })
}

/** Longer, the list of organisations would make each writing slow; the home page asks for it anyway. */
const MOST_OWNERS = 100

function homeOf({ home }: RootState): Partial<RootState['home']> {
  const { homeOrganizationIdDatas: owners, ...rest } = home
  return owners.length > MOST_OWNERS ? rest : home
}

function write(state: RootState): void {
  try {
    const slice = Object.fromEntries(
      KEPT.map((name) => [name, name === 'home' ? homeOf(state) : state[name]]),
    )
    localStorage.setItem(PERSISTED_KEY, JSON.stringify(slice, withoutSecret))
  } catch (error) {
    console.warn('state not kept:', (error as Error).name)
  }
}

const withoutSecret = (name: string, value: unknown) => (name === SECRET ? undefined : value)

function read(): Partial<Record<(typeof KEPT)[number], object>> {
  try {
    const kept: unknown = JSON.parse(localStorage.getItem(PERSISTED_KEY) ?? '{}')
    return kept && typeof kept === 'object' ? kept : {}
  } catch {
    return {}
  }
}
