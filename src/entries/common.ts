import { forgetSession } from '../commons/session/keptSession'
import { noteNewSession } from '../commons/session/newSession'
import { keep, keepMember, kept } from '../platform/storage'

/** What the messengers' entry pages share. They run beside the client, and take next to nothing of its code. */

export interface Session {
  access_token: string
  token_type: string
  expires_in: number
  userid: string
}

const DAY = 86_400_000

/** In ms, for all tries together. Without an answer the member goes on with the session that is here. */
const PATIENCE = 15_000

/** Where none is here, only the form is left. Visitors see nothing but the spinner meanwhile. */
const LONG_PATIENCE = 30_000

/** Before the second and the third try. */
const PAUSES = [500, 1500]

/** Each escaped byte becomes one character; `encoded` turns it back into the same byte. */
export function GetQueryString(name: string): string {
  const pair = window.location.search
    .slice(1)
    .split('&')
    .find((one) => one.startsWith(`${name}=`))
  const value = pair?.slice(name.length + 1) ?? ''
  return value.replace(/%([\da-f]{2})/gi, (_, code: string) =>
    String.fromCharCode(Number.parseInt(code, 16)),
  )
}

const escaped = (sign: string) =>
  `%${sign.charCodeAt(0).toString(16).toUpperCase().padStart(2, '0')}`

/** For a value in an address: it arrives as it came and can't add parameters of its own. */
export const encoded = (value: string): string => value.replace(/[^\w.~-]/g, escaped)

/** The client's address; its route follows. */
export const clientAddress = (qrswitch: string, companyId: string): string =>
  `${window.location.origin}/app/wechat/?controlsSwitch=${encoded(qrswitch)}&company_id=${encoded(companyId)}#`

/** "company" or "company,module path", in whose path an at sign stands for "&". */
export function entryState(): { companyId: string; path: string } {
  const [companyId = '', path] = GetQueryString('state').split(',')
  return { companyId, path: path?.replace(/@/g, '&') ?? '/home' }
}

/** Too many requests, or a server that fails: nobody was refused, unless a code says why. See `http.ts`. */
const isNoAnswer = (status: number, errorCode?: number | string): boolean =>
  [408, 425, 429, 503].includes(status) || (status >= 500 && !(Number(errorCode) > 3))

export const isSignedIn = (): boolean => /=./.test(localStorage.getItem('save_cookie') ?? '')

/** Asks again where no answer came: a messenger's member may have no password to sign in by. */
export async function askPatiently<T>(
  ask: (signal: AbortSignal) => Promise<T | undefined>,
  patience = PATIENCE,
): Promise<T | undefined> {
  const abort = new AbortController()
  const timer = setTimeout(() => abort.abort(), patience)
  const askOnce = () => ask(abort.signal).catch(() => undefined)
  let answer = await askOnce()
  for (const pause of PAUSES) {
    if (answer !== undefined || abort.signal.aborted) break
    await new Promise((resolve) => setTimeout(resolve, pause))
    answer = await askOnce()
  }
  clearTimeout(timer)
  return answer
}

/** Asks the security centre for a session: `null` where it refuses one, nothing where no answer came. */
export async function exchange(
  service: 'free-login' | 'celebrity' | 'xiaoke',
  query: Record<string, string>,
): Promise<Session | null | undefined> {
  const fields = { ...query, system: navigator.platform, terminal: navigator.vendor }
  const pairs = Object.entries(fields).map(([name, value]) => `${name}=${encoded(value)}`)
  const address = `/api/v1/security-center/${service}/auth?${pairs.join('&')}`
  let tries = 0
  const session = await askPatiently(
    async (signal) => {
      tries++
      const reply = await fetch(address, { cache: 'no-store', signal })
      const body = (await reply.json()) as (Partial<Session> & { errorCode?: number }) | null
      if (isNoAnswer(reply.status, body?.errorCode)) return undefined
      const isGood = reply.status === 200 && body?.access_token && body.token_type
      return isGood ? (body as Session) : null
    },
    isSignedIn() ? PATIENCE : LONG_PATIENCE,
  )
  // The answer that got lost may have used up the code: nobody was refused.
  return session ?? (tries > 1 ? undefined : session)
}

/** Writes the cookie and the copy from which the client takes its session at start. */
export function saveCookie(tokenType: string, accessToken: string, lifetime: number): void {
  const cookie = `authorization=${tokenType}__${accessToken}`
  const expires = new Date(Date.now() + lifetime * DAY).toUTCString()
  const secure = window.location.protocol === 'https:' ? '; secure' : ''
  document.cookie = `${cookie}; path=/; expires=${expires}${secure}`
  keepMember('save_cookie', cookie)
  keep('user_logout_state', 'false')
}

/**
 * For the messengers, which open their entry page themselves. In a frame it stands because somebody linked
 * it, with a code of their own: the phone would go on as that member.
 */
export const messengerSession: typeof exchange = async (service, query) =>
  window.top === window ? exchange(service, query) : null

/** Belongs to the code and the session that is here, and gives away neither. */
const markOf = (code: string): number =>
  [...`${localStorage.getItem('save_cookie')} ${code}`].reduce(
    (sum, sign) => (sum * 31 + sign.charCodeAt(0)) % 2 ** 32,
    7,
  )

/**
 * Whether the session that is here goes on though its code is refused: it began with that very code, whose link was
 * tapped again, or by the client's own sign-in, after which every other link opens it, too.
 */
export function outlivesRefusal(code: string): boolean {
  const { mark, PASSWORD_TYPE } = remembered() ?? {}
  return Boolean(PASSWORD_TYPE) || mark === markOf(code)
}

/** Leaves the session for the client, and nothing of a member who used it before. */
export function saveSession(session: Session, code: string): void {
  const { token_type, access_token, expires_in, userid } = session
  if (remembered()?.userid !== userid) localStorage.removeItem('learner_state')
  forgetSession()
  // Where the form has signed somebody in at a company's own site, the client would ask that one.
  localStorage.removeItem('_app_url_temp_root')
  saveCookie(token_type, access_token, expires_in)
  noteNewSession()
  const login = {
    _uname: '',
    _upwd: '',
    _companyname: '',
    PASSWORD_TYPE: '',
    displayDynamic: '',
    userid,
    mark: markOf(code),
  }
  keepMember('cache_login_key', JSON.stringify(login))
}

interface Remembered {
  userid?: string
  /** How the member signed in in the client itself. */
  PASSWORD_TYPE?: string
  mark?: number
}

const remembered = () => kept<Remembered>('cache_login_key')
