import { lost } from '@/commons/network/freshPage'
import { loadCommonTexts } from '@/i18n'

type Action = (context: never, ...payload: never[]) => Promise<unknown>

const loads: (() => Promise<unknown>)[] = []

/**
 * Brings the code of all actions before anybody taps. What is being written, answered or signed in with can
 * then be sent, even if a new version of the client has taken the scripts of this one away meanwhile.
 */
export async function fetchActions(): Promise<void> {
  const waiting = [...loads]
  // A phone fetches six files at a time: half of that stays for what the member taps.
  const fetchSome = async () => {
    for (let load = waiting.shift(); load; load = waiting.shift()) await load()
  }
  await Promise.all([fetchSome(), fetchSome(), fetchSome()])
}

/**
 * Actions whose code arrives with their first dispatch. `names` lists every export of the file once:
 * `lazily(() => import('./actions'), { getTopic: 0, getHotTags: 0 })`.
 */
export function lazily<M extends Record<keyof M, Action>>(
  load: () => Promise<M>,
  names: Record<keyof M, 0>,
): M {
  let arriving: Promise<M> | undefined
  // One promise for all: with one each, the first dispatches could run in another order.
  const loadOnce = () => {
    // What it has to say mustn't come out empty.
    const said = loadCommonTexts().catch(() => {})
    arriving ??= load()
      .then(async (actions) => {
        await said
        return actions
      })
      .catch((error: Error) => {
        arriving = undefined
        return lost(error)
      })
    return arriving
  }
  loads.push(loadOnce)
  const later = (name: string) => async (context: never, payload: never) => {
    const actions = (await loadOnce()) as Record<string, Action>
    return actions[name]!(context, payload)
  }
  return Object.fromEntries(Object.keys(names).map((name) => [name, later(name)])) as unknown as M
}
