import { isStored } from '@/commons/session/session'
import { modules } from './modules'
import type { AppStore, RootState } from './types'

export const PERSISTED_KEY = 'learner_state'
const KEPT = ['home', 'sys', 'search'] as const

/** Of one run only. */
const SECRET = 'getAccessTokenData'

const { sys, home } = modules
const namesOf = ({ mutations }: { mutations: object }) => Object.keys(mutations)

/** What concerns a session, and what the member types. */
const AT_ONCE = new Set([
  ...namesOf(sys),
  'REPLACE_STATE',
  'HOME_SET_FEED_BACK_VALUE',
  'HOME_SET_FEED_BACK_IMG_VALUE',
])
/**
 * The home page's contents arrive one after the other, and while they do the phone has better things to
 * do than to write all of them each time. No other module's mutations change what is kept.
 */
const LATER = new Set(namesOf(home))
const PAUSE = 1000
/** The mutations of `search` come with the screens, so only their names are known. */
const OF_SEARCH = 'SEARCH_'

/** Keeps three modules in local storage and lays what was kept over their initial state. */
export function persist(store: AppStore): void {
  const kept = read()
  const state = { ...store.state } as Record<string, object>
  for (const name of KEPT) {
    const own = state[name] as Record<string, unknown>
    const known = Object.entries(kept[name] ?? {}).filter(([field, value]) =>
      fits(value, own[field]),
    )
    state[name] = { ...own, ...Object.fromEntries(known) }
  }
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
    if (AT_ONCE.has(type) || type.startsWith(OF_SEARCH)) writeSoon()
    else if (LATER.has(type)) timer ??= setTimeout(writeNow, PAUSE)
  })
}

/** Another version may have kept something else under the name of a list or a record. */
const fits = (value: unknown, initial: unknown) =>
  !(initial instanceof Object) ||
  (value instanceof Object && Array.isArray(value) === Array.isArray(initial))

/** Longer, a list of organisations would make each writing slow; the home page asks for it anyway. */
const MOST_OWNERS = 100
const OWNERS = ['homeOrganizationIdDatas', 'jiabusinesslist', 'homebusinesslist'] as const

function homeOf({ home }: RootState): Partial<RootState['home']> {
  const long = OWNERS.filter((name) => home[name].length > MOST_OWNERS)
  return { ...home, ...Object.fromEntries(long.map((name) => [name, undefined])) }
}

function write(state: RootState): void {
  if (!isStored(state.login.authorization)) return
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
