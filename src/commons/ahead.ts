import { storedToken, tokenOfAddress } from './session'

/**
 * The home page's first questions depend on each other's answers, but these can be foreseen. So they are
 * sent together, at the first start even before the client has arrived, and each waits here for its turn.
 */
const sent = new Map<string, Promise<Response | undefined>>()
let lastAsked = ''

/** As long as the HTTP client waits for an answer. */
const LIFETIME = 20_000

const keyOf = (address: string, token: string) => `${token} ${address}`

/** The client opens with the home page, as far as its address says. */
export const startsAtHome = (): boolean => /^(#\/?(home)?)?$/.test(window.location.hash)

/** Foresees the page of the organisation that the member chose, or the company's. */
export async function askAhead(root: string, choice?: string): Promise<void> {
  const token = storedToken() || tokenOfAddress()
  const orgId = choice || window.companyId
  const asked = keyOf(orgId, token)
  // A session belongs to its company's site.
  if (asked === lastAsked || localStorage.getItem('_app_url_temp_root')) return
  lastAsked = asked
  setTimeout(() => (lastAsked = ''), LIFETIME)

  const ask = (path: string) => send(`${root.replace(/\/+$/, '')}/api/v1/system/${path}`, token)
  if (token) {
    void ask('setting')
    void ask('home-config/organization')
    if (!choice) void ask('rule-config/key?key=DEFAULT_HOME_PAGE_CONFIGURATION')
  }
  if (!orgId) return
  const language = localStorage.getItem('LanguageSelection') === 'en' ? 2 : 1
  const config = await ask(`home-config/config?orgId=${orgId}&language=${language}`)
  const { id } = ((await config
    ?.clone()
    .json()
    .catch(() => {})) ?? {}) as { id?: string }
  if (!id) return
  for (const part of ['home-module', 'home-footer', 'skin-config']) {
    void ask(`${part}?homeConfigId=${id}&clientType=2`)
  }
}

function send(address: string, token: string): Promise<Response | undefined> {
  const abort = new AbortController()
  const headers = { Authorization: token }
  // What gets lost is asked again in its turn.
  const answer = fetch(address, { headers, signal: abort.signal }).catch(() => undefined)
  const key = keyOf(address, token)
  sent.set(key, answer)
  setTimeout(() => {
    abort.abort()
    if (sent.get(key) === answer) sent.delete(key)
  }, LIFETIME)
  return answer
}

/** The answer to a request that was sent ahead, for one asker; nothing to any other request. */
export async function answerAhead(address: string, token: string): Promise<Response | undefined> {
  const key = keyOf(address, token)
  const answer = sent.get(key)
  sent.delete(key)
  return answer
}
