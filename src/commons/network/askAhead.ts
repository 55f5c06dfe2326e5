import { LIFETIME, asked, keyOf, pastCaches } from './ahead'
import { bannersOf, detailsOf, leadsOn, listAddress } from './aheadModules'
import { parsed } from './reply'
import { chosenSite } from '../addresses/switchedSite'
import { storedToken, tokenOfAddress } from '../session/session'

/* Only the page's own script brings this along: the client finds it there, as `window.askAhead`. */

/** Of a session or a configuration; lists are read by `listed`. */
interface Answer {
  id?: string
  currentUser?: { rootOrganization?: { id: string } }
}

/** Foresees the page of the organisation that the member chose, or the company's. */
export async function askAhead(root: string, choice?: string): Promise<void> {
  const token = storedToken() || tokenOfAddress()
  const orgId = choice || window.companyId
  const page = keyOf(orgId, token)
  // A session belongs to its company's site.
  if (page === asked.last || chosenSite()) return
  asked.last = page
  setTimeout(() => (asked.last = ''), LIFETIME)

  const ask = (path: string) => send(addressOf(root, path), token)
  const read = async (path: string) => bodyOf(await ask(path))
  const session = token ? read('system/setting') : undefined
  if (token) {
    void ask('system/home-config/organization')
    if (!choice) void ask('system/rule-config/key?key=DEFAULT_HOME_PAGE_CONFIGURATION')
  }
  if (!orgId) return
  const language = localStorage.getItem('LanguageSelection') === 'en' ? 2 : 1
  const config = await read(`system/home-config/config?orgId=${orgId}&language=${language}`)
  if (!config?.id) return
  const part = `homeConfigId=${config.id}&clientType=2`
  const modules = read(`system/home-module?${part}`)
  void ask(`system/home-footer?${part}`)
  void ask(`system/skin-config?${part}`)

  const owner = { organization: orgId, root: (await session)?.currentUser?.rootOrganization?.id }
  const all = listed(await modules)
  // A browser sends a few at a time: first what leads to more questions.
  for (const hasMore of [true, false]) {
    for (const module of all) if (leadsOn(module) === hasMore) void askModule(module)
  }
  if (token) void ask('course-study/course-info/front/recommend')

  async function askModule(module: never): Promise<void> {
    const path = listAddress(module, owner)
    if (!path) return
    const list = listed(await read(path))
    asked.banners.push(...bannersOf(module, list))
    // Only a member follows topics.
    if (!token && path.includes('topic')) return
    for (const one of detailsOf(module, list)) void ask(one)
  }
}

/** Asks what a screen that a link opens will ask first; its answers wait for that. */
export function askForLink(root: string, paths: string[]): void {
  const token = storedToken()
  if (!token || chosenSite()) return
  for (const path of paths) void send(addressOf(root, path), token)
}

const addressOf = (root: string, path: string) => `${root.replace(/\/+$/, '')}/api/v1/${path}`

const listed = (body: unknown) => (Array.isArray(body) ? body.filter(Boolean) : []) as never[]

/** Read from a copy: the answer itself waits for the one who will ask. */
const bodyOf = (answer?: Response): Promise<Answer | undefined> =>
  answer?.ok
    ? answer
        .clone()
        .text()
        .then((text) => parsed(text) as Answer)
        .catch(() => undefined)
    : Promise.resolve(undefined)

/** What gets lost, or is answered by a gateway or a busy server, is asked again in its turn. */
const isAskedAgain = ({ status }: Response) => status > 404 && status !== 500

function send(address: string, token: string): Promise<Response | undefined> {
  const key = keyOf(address, token)
  const known = asked.answers.get(key)
  if (known) return known
  if (asked.taken.has(key)) return Promise.resolve(undefined)
  const abort = new AbortController()
  const headers = { Authorization: token }
  const cache = pastCaches(address)
  const answer = fetch(address, { headers, cache, signal: abort.signal }).then(
    (response) => (isAskedAgain(response) ? undefined : response),
    () => undefined,
  )
  asked.answers.set(key, answer)
  setTimeout(() => {
    abort.abort()
    if (asked.answers.get(key) === answer) asked.answers.delete(key)
  }, LIFETIME)
  return answer
}
