import type { IncomingMessage } from 'node:http'
import type { WebSocket } from 'ws'
import { decipher } from './cipher'
import type { Member } from '../company/members'

export type Fields = Record<string, string>

/** What the back end remembers; `demo/index.ts` fills it with a part for each feature. */
export interface State {}

/** One request, read and checked. */
export interface Ask {
  method: string
  path: string
  params: Fields
  query: Fields
  /** Form fields, or the top level of a JSON body as texts. */
  body: Fields
  /** A JSON body as it came. */
  json: unknown
  files: File[]
  /** Scheme and host by which the client reached this server. */
  origin: string
  /** The access token that came along, whether it is good or not. */
  token: string
  member: Member | undefined
  state: State
  /** Milliseconds on the demo's clock, which tests can put forward. */
  now: number
}

export interface MemberAsk extends Ask {
  member: Member
}

export type Access = 'open' | 'member' | 'sealed'

export interface Route {
  method: string
  path: string
  access: Access
  handler: (ask: MemberAsk) => unknown
}

export interface SocketRoute {
  path: string
  connected: (socket: WebSocket, ask: Ask) => void
}

/** Anyone may ask. */
export const open = (method: string, path: string, handler: (ask: Ask) => unknown): Route => ({
  method,
  path,
  access: 'open',
  handler,
})

/** Only with a session; others get 401. */
export const member = (
  method: string,
  path: string,
  handler: (ask: MemberAsk) => unknown,
): Route => ({ method, path, access: 'member', handler })

/** Anyone may ask, but every field has to come enciphered. */
export const sealed = (method: string, path: string, handler: (ask: Ask) => unknown): Route => ({
  method,
  path,
  access: 'sealed',
  handler,
})

/** The platform's way to say no. */
export class Refusal extends Error {
  constructor(
    readonly errorCode: number,
    message = '',
    readonly status = 400,
  ) {
    super(message)
  }
}

/** A request that a correct client never sends; noted in `state.faults`. */
export class Fault extends Refusal {
  constructor(message: string) {
    super(90001, message)
  }
}

/** An answer that isn't JSON. */
export class Reply {
  constructor(
    readonly type: string,
    readonly content: string | Buffer,
    readonly headers: Fields = {},
  ) {}
}

const words = (path: string) => path.split('/').filter(Boolean)

function paramsOf(pattern: string, path: string): Fields | undefined {
  const wanted = words(pattern)
  const given = words(path)
  if (wanted.length !== given.length) return undefined
  const params: Fields = {}
  for (const [place, word] of wanted.entries()) {
    const value = given[place]!
    if (word.startsWith(':')) params[word.slice(1)] = decodeURIComponent(value)
    else if (word !== value) return undefined
  }
  return params
}

/** A path spelled out wins over one with parameters, whatever their order. */
export function find<R extends { path: string; method?: string }>(
  routes: R[],
  path: string,
  method?: string,
): { route: R; params: Fields } | undefined {
  let best: { route: R; params: Fields } | undefined
  for (const route of routes) {
    if (route.method !== method) continue
    const params = paramsOf(route.path, path)
    if (!params) continue
    if (!best || Object.keys(params).length < Object.keys(best.params).length)
      best = { route, params }
  }
  return best
}

/** Drops doubled slashes and the version segment that the proxy of a deployment would take off. */
export function plainPath(path: string): string {
  return path.replace(/\/{2,}/g, '/').replace(/^\/v\d+(?=\/)/, '')
}

export function textFields(entries: Iterable<[string, unknown]>): Fields {
  const fields: Fields = {}
  for (const [name, value] of entries) {
    const text = typeof value === 'string' ? value : JSON.stringify(value)
    fields[name] = name in fields ? `${fields[name]},${text}` : text
  }
  return fields
}

export async function readBody(
  request: IncomingMessage,
): Promise<Pick<Ask, 'body' | 'json' | 'files'>> {
  const chunks: Buffer[] = []
  for await (const chunk of request) chunks.push(chunk as Buffer)
  const bytes = Buffer.concat(chunks)
  if (!bytes.length) return { body: {}, json: undefined, files: [] }

  const type = request.headers['content-type'] ?? ''
  if (type.includes('application/json')) {
    const json: unknown = JSON.parse(bytes.toString())
    const top = json && typeof json === 'object' && !Array.isArray(json) ? json : {}
    return { body: textFields(Object.entries(top)), json, files: [] }
  }
  if (!/x-www-form-urlencoded|multipart\/form-data/.test(type))
    throw new Fault(`a body of the type "${type}"`)

  const form = await new Response(bytes, { headers: { 'content-type': type } }).formData()
  const files: File[] = []
  const fields: [string, string][] = []
  for (const [name, value] of form) {
    if (typeof value === 'string') fields.push([name, value])
    else files.push(value)
  }
  return { body: textFields(fields), json: undefined, files }
}

export function unsealed(body: Fields): Fields {
  if ('encrypt' in body) throw new Fault('the mark "encrypt" was sent along')
  const fields: Fields = {}
  for (const [name, value] of Object.entries(body)) {
    const plain = decipher(value)
    if (plain === undefined) throw new Fault(`the field "${name}" is not enciphered`)
    fields[name] = plain
  }
  return fields
}

/** Queries of lists that count a row which they don't show: their second page is one shorter than the others. */
export const hidingARow = new WeakSet<Fields>()

/** One page of a list, in the form of all the platform's paged lists. */
export function paged<T>(items: T[], query: Fields) {
  const size = Number(query.pageSize) || 10
  const start = (Math.max(Number(query.page) || 1, 1) - 1) * size
  const hides = hidingARow.has(query) && items.length > size
  const all = hides ? items.toSpliced(size, 0, undefined as T) : items
  const page = all.slice(start, start + size)
  return { items: page.filter((row) => row !== undefined), recordCount: all.length }
}

export function without<T extends object, Name extends keyof T>(
  record: T,
  ...names: Name[]
): Omit<T, Name> {
  const copy = { ...record }
  for (const name of names) delete copy[name]
  return copy
}
