/** The one HTTP client. Its rules for every request stand in `interceptor.ts`. */

import { answerAhead, pastCaches } from './ahead'
import { parsed } from './reply'
import { joinPath } from '../addresses/addresses'
import { accessToken, plainPart } from '../session/session'

export interface Reply<T = unknown> {
  status: number
  ok: boolean
  body: T
}

export interface ErrorBody {
  errorCode?: number | string
  message?: string
}

/** How a request fails: with the reply, and status 0 where none came. It never carries what was sent. */
export class HttpFailure extends Error implements Reply<ErrorBody> {
  readonly ok = false
  /** The member has read why: whoever asked has no words to add. */
  isTold = false
  /** Seconds until it may be asked again, where the back end names them. */
  readonly retryAfter: number | undefined
  /** Whether something was sent, and not only asked. */
  readonly isOfSending: boolean = false
  /** Maybe it wasn't the platform that refused, but something on the way, such as a firewall. */
  readonly isOthers: boolean = false
  /** It takes what was written for an attack: worded differently it may go through. */
  readonly isOfWords: boolean = false

  constructor(
    readonly status: number,
    readonly body: ErrorBody = {},
    known: Partial<Pick<HttpFailure, 'retryAfter' | 'isOfSending' | 'isOthers' | 'isOfWords'>> = {},
  ) {
    super(`request failed: ${status} ${body.errorCode ?? ''}`.trim())
    Object.assign(this, known)
  }
}

/*
 * Who has answered? The platform refuses by a record with an `errorCode`, and its answers are never markup. All else
 * is somebody's on the way: a gateway, a proxy, a Wi-Fi's sign-in, a firewall. Their page with a good status is no
 * answer, and counts as status 0. Only a 401 ends the session whoever says so.
 *
 * What a failure means is asked here, never of its status:
 *
 *                            isNotNow  mayHaveArrived  isUnanswered  isUnclear  isLost  isMute  isRefusal  isFinal
 *   4xx with a code                                                                             yes        yes
 *   4xx without a word, or
 *     that says "try again"                                                                     yes
 *   4xx with "too often" or
 *     "bad network"          yes                                                yes
 *   4xx of somebody else,
 *     to a question                                    yes           yes        yes     yes
 *     to a sending                                                   yes                        yes
 *   401
 *   425, 429                 yes                                     others'    yes
 *   503                      yes       yes                           others'    yes
 *   0, 408, 5xx                        yes             yes           yes        yes     yes
 *   500 with a general code            yes             yes           yes                yes
 *   5xx with a reason,
 *     to a question                    yes             yes           yes        but 500                    yes
 *     to a sending                     yes                                                      yes        yes
 */

/** It asks by its status for another try in a moment, which may go by itself. */
export const asksToWait = ({ status }: HttpFailure): boolean => [425, 429, 503].includes(status)

/** Too much at once, or too bad a line: only the member knows when to try again. */
const NOT_NOW = [40314, 40319, 70999, 900008]

/** "Not now" is no refusal: the same goes through a little later. */
export const isNotNow = (failure: HttpFailure): boolean =>
  asksToWait(failure) || (failure.status < 500 && NOT_NOW.includes(Number(failure.body.errorCode)))

/** Codes up to this one only say that it failed, as a gateway does. */
const GENERAL_CODES = 3

/** Some back ends refuse by a status like 500, and say by a code why. */
const hasReason = ({ body }: HttpFailure) => Number(body.errorCode) > GENERAL_CODES

/** Whatever the answer says, the back end may have begun to work on it. */
export const mayHaveArrived = ({ status }: HttpFailure): boolean =>
  status === 0 || status === 408 || status >= 500

/** Nobody heard what became of it: the back end may have taken what was sent. */
export const isUnanswered = (failure: HttpFailure): boolean =>
  (mayHaveArrived(failure) || (failure.isOthers && !failure.isOfSending)) &&
  !isNotNow(failure) &&
  !(failure.isOfSending && hasReason(failure))

/** Somebody on the way has said it, not the platform. */
export const isOthersWord = (failure: unknown): boolean =>
  failure instanceof HttpFailure && failure.isOthers

/** Nobody can say what became of it: no answer came, or somebody else's. */
export const isUnclear = (failure: HttpFailure): boolean =>
  isUnanswered(failure) || failure.isOthers

/** It says no more than that it failed, if anything. */
export const isMute = (failure: HttpFailure): boolean =>
  isUnanswered(failure) && !hasReason(failure)

/** The line, a gateway or a busy server: nothing from the platform itself, which tells its own failure by 500 and a code. */
export const isLost = (failure: HttpFailure): boolean =>
  isNotNow(failure) ||
  (isUnanswered(failure) && !(failure.status === 500 && failure.body.errorCode !== undefined))

/** "No", or "not there". */
export const isRefusal = (failure: unknown): boolean =>
  failure instanceof HttpFailure &&
  !isUnanswered(failure) &&
  !isNotNow(failure) &&
  failure.status !== 401

/** Codes whose text asks the member to try again. */
const TRY_AGAIN = [2, 3, ...NOT_NOW]

/** The platform has said why not: asking again brings the same answer, and there is no use in offering it. */
export const isFinal = (failure: unknown): boolean =>
  failure instanceof HttpFailure &&
  (isRefusal(failure) || (isUnanswered(failure) && !isMute(failure))) &&
  failure.body.errorCode !== undefined &&
  !TRY_AGAIN.includes(Number(failure.body.errorCode))

/** Nobody can say yet whether the back end has taken what was sent. */
export class UnknownOutcome extends HttpFailure {
  constructor() {
    super(0)
  }
}

/** It got lost on its way: the back end was asked, and doesn't have it. */
export class NotArrived extends UnknownOutcome {}

/** It was never sent: only a fresh page can do that, and the member is asked about it. */
export class PageOver extends HttpFailure {
  constructor() {
    super(0)
  }
}

/** The session ended, and the member knows: whoever asked has nothing more to say. */
export class SessionOver extends HttpFailure {
  constructor() {
    super(401)
  }
}

/** An answer that came after its session had ended: what was asked for is done. */
export class LateAnswer extends SessionOver {}

/** The same of a form's own request, not of one that only prepared it: nothing of it is left to send. */
export class SentLate extends LateAnswer {}

export type Fields = Record<string, unknown>

export interface HttpRequest {
  method: 'GET' | 'POST' | 'PUT' | 'DELETE'
  url: string
  /** Query fields; absent ones are left out. */
  params?: Fields | undefined
  /** Fields of a write. With `encrypt: true` among them, the others travel enciphered. */
  body?: Fields | FormData | undefined
  /** How the body is written; form-encoded when not chosen. */
  encoding?: 'form' | 'json' | undefined
  timeout?: number | undefined
  /** Whoever asks tries again by themselves, also while nobody sees the page, or must not ask twice. */
  once?: boolean | undefined
  /** The request outlives a page that closes; for small bodies. */
  keepalive?: boolean | undefined
  /** Of another company: the session that is here is none of its business. */
  site?: string | undefined
  /** Carries the request in the place of `fetch`. */
  carrier?: Carrier | undefined
  /** Whether it only reads, where its method says otherwise. */
  isReading?: boolean | undefined
  headers?: Record<string, string>
}

export type Carrier = (
  url: string,
  request: {
    method: string
    headers: Headers
    body: BodyInit | undefined
    cache: RequestCache
    signal: AbortSignal
  },
) => Promise<Response>

export type Interceptor = (
  request: HttpRequest,
  send: (request: HttpRequest) => Promise<Reply>,
) => Promise<Reply>

const client = {
  root: '',
  timeout: 20_000,
  intercept: ((request, send) => send(request)) as Interceptor,
}

/** Set once at start-up: the address that relative ones are completed with, and the interceptor. */
export function configureHttp(options: Partial<typeof client>): void {
  Object.assign(client, options)
}

/** What relative addresses are completed with. */
export const backEndRoot = (): string => client.root

let sendings = 0
/** Whether something is being sent of which nobody would know what became, if the page closed now. */
export const isSending = (): boolean => sendings > 0

export async function uncut<T>(work: () => Promise<T>): Promise<T> {
  sendings++
  try {
    return await work()
  } finally {
    sendings--
  }
}

function send<T>(request: HttpRequest): Promise<Reply<T>> {
  const sent = () => client.intercept(request, transmit) as Promise<Reply<T>>
  return isReading(request) ? sent() : uncut(sent)
}

const isReading = ({ method, isReading = method === 'GET' }: HttpRequest) => isReading

const bodyOf = <T>(reply: Promise<Reply<T>>): Promise<T> => reply.then(({ body }) => body)

type Options = Pick<HttpRequest, 'encoding' | 'timeout' | 'once' | 'keepalive' | 'site' | 'carrier'>

/** Every request goes this way. Resolves with the parsed body, rejects with an `HttpFailure`. */
export const http = {
  get: <T>(url: string, params?: Fields, options?: Options): Promise<T> =>
    bodyOf(send<T>({ method: 'GET', url, params, ...options })),
  /** Only asks, though its address wants a `POST`. */
  ask: <T>(url: string, body?: Fields, options?: Options): Promise<T> =>
    bodyOf(send<T>({ method: 'POST', url, body, isReading: true, ...options })),
  /** Changes something, though its address wants a `GET`. */
  tell: <T>(url: string, params?: Fields, options?: Options): Promise<T> =>
    bodyOf(send<T>({ method: 'GET', url, params, isReading: false, ...options })),
  post: <T>(url: string, body?: Fields | FormData, options?: Options): Promise<T> =>
    bodyOf(send<T>({ method: 'POST', url, body, ...options })),
  put: <T>(url: string, body?: Fields, options?: Options): Promise<T> =>
    bodyOf(send<T>({ method: 'PUT', url, body, ...options })),
  delete: <T>(url: string, body?: Fields, options?: Options): Promise<T> =>
    bodyOf(send<T>({ method: 'DELETE', url, body, ...options })),
}

/**
 * Addresses on another host whose last answer came with `no-store`. No cache holds it, so the next question needn't pass
 * the caches over, for which browsers send an `OPTIONS` each time. Only that one: a second would wait for its answer.
 */
const unkept = new Set<string>()

/** When the page came into sight last, as far as it has been told. */
let seenAt = 0
document.addEventListener('visibilitychange', () => {
  seenAt = document.hidden ? Infinity : performance.now()
})

const pageSeen = (): Promise<unknown> | false =>
  document.hidden &&
  new Promise((resolve) => document.addEventListener('visibilitychange', resolve, { once: true }))

const mayGoTwice = (request: HttpRequest): boolean =>
  !request.once && (isReading(request) || request.body instanceof FormData)

/**
 * Phones cut off what a page has under way that they put to sleep. It goes once more when the member is back: from
 * here, so that it never carries another one's session.
 */
async function transmit(request: HttpRequest): Promise<Reply> {
  const begunAt = performance.now()
  try {
    return await transmitOnce(request)
  } catch (failure) {
    const wasHidden = document.hidden || seenAt > begunAt
    if ((failure as HttpFailure).status || !wasHidden || !mayGoTwice(request)) throw failure
    await pageSeen()
    // So long has the member been waiting for it already.
    const waited = Math.max(performance.now() - seenAt, 0)
    return transmitOnce({ ...request, timeout: (request.timeout ?? client.timeout) - waited })
  }
}

async function transmitOnce(request: HttpRequest): Promise<Reply> {
  const { method, timeout = client.timeout, keepalive = false, carrier = fetch } = request
  const headers = new Headers(request.headers)
  const abort = new AbortController()
  const timer = setTimeout(() => abort.abort(), timeout)
  try {
    const url = address(request)
    const token = headers.get('Authorization') ?? ''
    const body = written(await clean(request, token), headers)
    const cache = method !== 'GET' || unkept.delete(url) ? 'default' : pastCaches(url)
    const options = { method, headers, body, keepalive, cache, signal: abort.signal }
    const ahead = method === 'GET' ? await answerAhead(url, token) : undefined
    const response = ahead ?? (await carrier(url, options))
    const isUnkept = /no-store/.test(response.headers.get('Cache-Control') ?? '')
    if (isUnkept && response.type === 'cors') unkept.add(url)
    const text = await response.text()
    const answer = parsed(text)
    if (!response.ok) throw refused(response, answer, request)
    if (isMarkup(text)) throw new HttpFailure(0)
    return { status: response.status, ok: true, body: answer }
  } catch (error) {
    throw error instanceof HttpFailure ? error : new HttpFailure(0)
  } finally {
    clearTimeout(timer)
  }
}

function address({ url, params }: HttpRequest): string {
  const whole = /^[a-z][a-z\d+.-]*:/i.test(url) ? url : joinPath(client.root, url)
  const query = formFields(params ?? {}).toString()
  return query ? whole + (whole.includes('?') ? '&' : '?') + query : whole
}

/**
 * What is stored must not hold the session. Questions stay as they are: WeChat signs a page by its whole address.
 * The code for this comes with the first text that needs it.
 */
async function clean(request: HttpRequest, token: string): Promise<HttpRequest> {
  const text = JSON.stringify(request.body)
  const signs = ['access_token', plainPart(accessToken(token))]
  if (isReading(request) || !signs.some((sign) => sign && text?.includes(sign))) return request
  const { cleanCopy } = await import('../session/withoutSession')
  return { ...request, body: cleanCopy(text) }
}

function written({ body, encoding }: HttpRequest, headers: Headers): BodyInit | undefined {
  if (!body || body instanceof FormData) return body
  if (encoding !== 'json') return formFields(body)
  headers.set('Content-Type', 'application/json;charset=UTF-8')
  return JSON.stringify(body)
}

function formFields(fields: Fields): URLSearchParams {
  const form = new URLSearchParams()
  for (const [name, value] of Object.entries(fields)) {
    if (value === undefined || value === null) continue
    const values = Array.isArray(value) ? value : [value]
    for (const one of values) {
      form.append(name, typeof one === 'object' ? JSON.stringify(one) : String(one))
    }
  }
  return form
}

function refused(response: Response, answer: unknown, request: HttpRequest): HttpFailure {
  const isOfSending = !isReading(request)
  const { status } = response
  const body = typeof answer === 'string' ? {} : (Object(answer) as ErrorBody)
  // For what isn't there some back ends have no word at all; gateways have their own.
  const hasWords = JSON.stringify(answer) !== '{}'
  const isOthers = status !== 401 && body.errorCode === undefined && (isOfSending || hasWords)
  // Ids and marks have neither blanks nor Chinese characters.
  const isOfWords =
    isOthers &&
    typeof answer === 'string' &&
    [403, 405, 406, 418].includes(status) &&
    /[\s\u3400-\u9fff]/.test(JSON.stringify(request.body))
  const retryAfter = waitNamed(response)
  return new HttpFailure(status, body, { retryAfter, isOfSending, isOthers, isOfWords })
}

/** Seconds, or the time of day at which to come back. */
function waitNamed({ headers }: Response): number | undefined {
  const named = headers.get('Retry-After')
  if (!named) return undefined
  const seconds = Number(named)
  const wait = Number.isNaN(seconds) ? (Date.parse(named) - Date.now()) / 1000 : seconds
  return Number.isNaN(wait) ? undefined : Math.max(wait, 0)
}

const isMarkup = (text: string) => /^\s*</.test(text)
