/*
 * Runs the demo back end over HTTP and web sockets, together with the client it serves. A request
 * becomes an `Ask`, may meet a disturbance, and goes either to the client's files or through
 * `answer` and `handled` to a route; the result is then put into the chosen form and sent, or lost
 * on purpose. Two servers share one handler and one state: the main one and a second host for
 * files. Whatever the client does wrong is collected in lists of that state. `startDemo` sets
 * everything up before either server listens.
 */
import { type IncomingMessage, type Server, type ServerResponse, createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { setTimeout as wait } from 'node:timers/promises'
import { WebSocketServer } from 'ws'
import { type PageSettings, base, builtClient, liveClient } from './client'
import type { CompanyName } from './companies'
import * as control from './control'
import { asFileHost, checkSignature } from './kernel/delivery'
import { behind } from './kernel/lag'
import { createBadLine, disturbance } from './kernel/disturbances'
import { inEnglish } from './english'
import { inSecondForm, refusedOtherwise } from './kernel/secondForm'
import { inThirdForm, refusedAsTrouble } from './kernel/thirdForm'
import { createState, features } from './index'
import { CHANNEL, openChannel } from './live/channel'
import {
  type Ask,
  type MemberAsk,
  type Route,
  type SocketRoute,
  type State,
  Fault,
  Refusal,
  Reply,
  find,
  hidingARow,
  plainPath,
  readBody,
  textFields,
  unsealed,
} from './kernel/kernel'

export type Form = 'second' | 'third'

export interface Options {
  port: number
  /** Serves the sources with hot reloading in place of the built client. */
  dev?: boolean
  /** Page settings that differ from the usual ones. */
  page?: PageSettings
  /** Key of login tickets; without it the back end refuses them. */
  ticketKey?: string
  /** Has the colours and rules of another company. */
  company?: CompanyName | undefined
  /** Answers as other back ends would write them; see `kernel/secondForm.ts` and `thirdForm.ts`. */
  form?: Form | undefined
  /** A bad line: the same number draws the same troubles. */
  badLine?: number | undefined
  /** Members find what they have written some seconds later; see `kernel/lag.ts`. */
  isLagging?: boolean
}

export interface Demo {
  url: string
  /** Another site that has the same files; `state.control.delivery` says how it sends them. */
  fileHost: string
  state: State
  /** Breaks every web socket; a browser's offline mode leaves the open ones alone. */
  cutSockets: () => void
  close: () => Promise<void>
}

const routes: Route[] = [...Object.values(features).flatMap((one) => one.routes), ...control.routes]
/**
 * Not every feature has sockets, hence the test for the key.
 */
const sockets: SocketRoute[] = Object.values(features).flatMap((one) =>
  'sockets' in one ? (one.sockets as SocketRoute[]) : [],
)

function complain(list: string[], text: string) {
  list.push(text)
  console.error(`\x1b[41m demo \x1b[0m ${text}`)
}

/** The access token is what stands behind the first separator; it may hold more of them. */
function readToken(request: IncomingMessage, query: Ask['query'], state: State): string {
  // Without a header the token may stand in the query, for addresses that can't carry one, such as
  // those of images and web sockets.
  const header = request.headers.authorization
  if (!header) return query.access_token ?? ''
  // "Bearer__a__b" gives "a__b". A header of another shape is noted as a fault, with its first
  // twelve characters only, and the request goes on without a token.
  const [, token] = /^Bearer__(.+)$/.exec(header) ?? []
  if (!token) complain(state.faults, `${request.url}: Authorization "${header.slice(0, 12)}…"`)
  return token ?? ''
}

function readAsk(request: IncomingMessage, state: State): Ask {
  const protocol = request.headers['x-forwarded-proto'] ?? 'http'
  const origin = `${protocol}://${request.headers.host}`
  // Only the first question mark parts path and query; later ones are put back, so "/a?b=1?c"
  // keeps "b=1?c" whole.
  const [path = '/', ...rest] = request.url!.split('?')
  const query = textFields(new URLSearchParams(rest.join('?')))
  const token = readToken(request, query, state)
  // An ended session gives no member, but the token stays in the ask, so that the refusal can look
  // up how the session ended.
  const session = state.account.sessions.get(token)
  return {
    method: request.method!,
    path: plainPath(path),
    params: {},
    query,
    body: {},
    json: undefined,
    files: [],
    origin,
    token,
    member: session?.endedBy ? undefined : session?.member,
    state,
    now: Date.now() + state.control.ahead,
  }
}

async function answer(ask: Ask, request: IncomingMessage, hold = 0): Promise<unknown> {
  const { method, path, state } = ask
  // Comes before the body is read: an unknown address is noted and refused without it.
  const found = find(routes, path, method)
  if (!found) {
    complain(state.unknown, `${method} ${path}: nobody answers this address`)
    throw new Refusal(404, `unknown address: ${method} ${path}`, 404)
  }
  Object.assign(ask, await readBody(request), { params: found.params })
  // A back end would clean such a text; here it shows that the client wrote one.
  const { requestUrl: _signedPage, ...texts } = ask.body
  // `requestUrl` is left out because it may rightly hold the token. Without a member the token may
  // be empty, and an empty text would be found in everything.
  if (ask.member && JSON.stringify(texts).includes(ask.token))
    throw new Fault('a session in a text')
  const requestId = ask.body.requestId ?? ask.query.requestId
  if (!requestId) return handled(ask, found.route, hold)
  // The same number once more gets the first one's answer, also while that is still being worked on.
  const { numbered } = state.control
  const key = `${ask.member?.id} ${path} ${requestId}`
  // What is kept is the promise, not its result. A second request arriving during the work waits
  // for the same one, and the handler runs once.
  const reply = numbered.get(key) ?? handled(ask, found.route, hold)
  numbered.set(key, reply)
  // A failure is forgotten, so the same number may be tried again. The caller still gets the
  // rejection, since `reply` itself is returned.
  reply.catch(() => numbered.delete(key))
  return reply
}

async function handled(ask: Ask, { access, handler }: Route, hold: number): Promise<unknown> {
  const { method, path, state } = ask
  if (hold) await wait(hold)
  // Taken anew, because reading the body and the hold may have used up time since the ask was
  // made.
  ask.now = Date.now() + state.control.ahead
  state.requests.push({ method, path, query: ask.query, body: ask.body })
  // Keeps the latest 2000 requests, so that a long run doesn't fill the memory.
  if (state.requests.length > 2000) state.requests.shift()

  // The signature is checked on the body as it was sent, so this has to come before unsealing
  // replaces it.
  checkSignature(ask)
  if (access === 'sealed') ask.body = unsealed(ask.body)
  if (access === 'member' && !ask.member) {
    const endedBy = state.account.sessions.get(ask.token)?.endedBy
    throw new Refusal(endedBy ?? 90130, 'no session', 401)
  }
  const { lag, lagLasts } = state.control
  // Has to be fetched before the handler runs, or what is about to be written would already be in
  // it.
  const former = lag && ask.member && behind(lag, ask as MemberAsk, lagLasts)
  const answer = await handler(ask as MemberAsk)
  // With a lag the handler runs twice: first on the real ask, so that its changes take hold, then
  // on the former one, whose answer the member sees. A refusal in the first run ends both.
  return former ? handler(former) : answer
}

/**
 * Sent with status 200 in place of the expected answer, as a network does that wants a login
 * first.
 */
const portal = new Reply('text/html', "<script>top.self.location.href='http://10.0.0.1/'</script>")

async function disturbed(ask: Ask, response: ServerResponse) {
  // The control's own addresses are spared, or a disturbance could no longer be switched off
  // through them.
  if (ask.path.startsWith('/demo/')) return undefined
  const met = disturbance(ask.state.control, ask.method, ask.path)
  if (met?.delay) await wait(met.delay)
  if (met?.drop) response.destroy()
  // Set before the refusal is thrown; `sendFailure` writes its head later and keeps headers set by
  // then.
  if (met?.retryAfter) response.setHeader('retry-after', met.retryAfter)
  if (met?.status || met?.errorCode)
    throw new Refusal(met.errorCode ?? 2, 'as told by the control', met.status)
  // What remains, such as `portal`, `hold`, `lose` or `close`, concerns later steps and is left to
  // `handle`.
  return met
}

function send(
  request: IncomingMessage,
  response: ServerResponse,
  result: unknown,
  replacer?: typeof inEnglish,
) {
  if (!(result instanceof Reply)) {
    response.setHeader('content-type', 'application/json; charset=utf-8')
    // By this alone a browser keeps an answer for weeks, unless the client says otherwise.
    response.setHeader('last-modified', 'Wed, 01 Jan 2025 00:00:00 GMT')
    if (request.headers.origin) response.setHeader('cache-control', 'no-store')
    // Nothing becomes an empty body, while null is written out as "null"; a client that parses
    // JSON can tell them apart.
    response.end(result === undefined ? '' : JSON.stringify(result, replacer))
    return
  }
  const content = Buffer.from(result.content)
  for (const [name, value] of Object.entries(result.headers)) response.setHeader(name, value)
  response.setHeader('content-type', result.type)
  if (!response.hasHeader('accept-ranges')) response.setHeader('accept-ranges', 'bytes')

  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(request.headers.range ?? '') ?? []
  // No range, one of another shape or one with several parts gets the whole content with status
  // 200.
  if (!from && !to) return response.end(content)
  // Of 1000 bytes, "bytes=-200" means the last 200 and starts at 800. A suffix longer than the
  // content starts at 0.
  const start = from ? Number(from) : Math.max(content.length - Number(to), 0)
  // The last byte is included: "bytes=0-99" sends 100 bytes, and "bytes=900-5000" ends at 999.
  const end = Math.min(from && to ? Number(to) : Infinity, content.length - 1)
  // True for a start behind the content, as with "bytes=1000-" of 1000 bytes, and for any range of
  // an empty one.
  if (start > end) {
    response.writeHead(416, { 'content-range': `bytes */${content.length}` })
    return response.end()
  }
  response.writeHead(206, {
    'content-range': `bytes ${start}-${end}/${content.length}`,
    'content-length': end + 1 - start,
  })
  response.end(content.subarray(start, end + 1))
}

function sendFailure(ask: Ask, response: ServerResponse, error: unknown, inTexts: boolean) {
  // A dropped connection has nobody left to write to.
  if (response.destroyed) return
  const isRefusal = error instanceof Refusal
  if (error instanceof Fault)
    complain(ask.state.faults, `${ask.method} ${ask.path}: ${error.message}`)
  // A refusal is an expected answer and stays out of the console. Everything else is printed and
  // sent as status 500 with code 2.
  if (!isRefusal) console.error(error)
  response.writeHead(isRefusal ? error.status : 500, {
    'content-type': 'application/json; charset=utf-8',
  })
  const code = isRefusal ? error.errorCode : 2
  const errorCode = inTexts ? String(code) : code
  response.end(JSON.stringify({ errorCode, message: (error as Error).message }))
}

/** Past the first bytes: a browser repeats a request by itself whose answer never began. */
const breakOff = (response: ServerResponse) => {
  // Two bytes are promised and one is sent. The connection breaks only after that one is written,
  // so the client sees an answer that stops halfway.
  response.writeHead(200, { 'content-length': 2 })
  response.write('{', () => response.destroy())
}

/** Lets pages of the native shell and of a switched site in. */
function allowOrigins(request: IncomingMessage, response: ServerResponse) {
  const { origin } = request.headers
  // Requests from the same site mostly carry no such header and need no permission.
  if (!origin) return
  response.setHeader('access-control-allow-origin', origin)
  response.setHeader('access-control-allow-headers', 'authorization, content-type, range')
  // Scripts of another origin can't read these headers unless they are named here.
  response.setHeader('access-control-expose-headers', 'retry-after, content-range, etag')
  response.setHeader('access-control-allow-methods', 'GET, POST, PUT, DELETE')
  response.setHeader('access-control-max-age', 7200)
}

const redirect = (response: ServerResponse, location: string) =>
  response.writeHead(302, { location }).end()

async function listening(server: Server, port: number): Promise<string> {
  await new Promise<void>((resolve, reject) => {
    // A port already in use makes the start fail here instead of leaving the caller waiting.
    server.once('error', reject)
    server.listen(port, resolve)
  })
  // Asked of the server, as port 0 leaves the choice to the system.
  return `http://localhost:${(server.address() as AddressInfo).port}`
}

/** Starts a fresh back end that also serves the client. Port 0 takes any free one. */
export async function startDemo({
  port,
  dev,
  page = {},
  ticketKey = '',
  company,
  form,
  badLine,
  isLagging,
}: Options): Promise<Demo> {
  const state = createState(ticketKey, company)
  if (isLagging) state.control.lag = new Map()
  // Compared with undefined because 0 is a number like any other and also draws a line.
  const line = badLine === undefined ? undefined : createBadLine(badLine)

  function formed(ask: Ask, answer: unknown): unknown {
    if (form === 'second') return inSecondForm(ask, answer)
    return form === 'third' ? inThirdForm(answer) : answer
  }
  function refused(ask: Ask, error: unknown): unknown {
    if (form === 'second') return refusedOtherwise(ask, error)
    return form === 'third' ? refusedAsTrouble(error) : error
  }

  const server = createServer((request, response) => {
    allowOrigins(request, response)
    void handle(request, response)
  })
  // Goes through the same handler and state as the main server; only what `asFileHost` does
  // beforehand sets it apart.
  const fileHost = createServer((request, response) => {
    asFileHost(state.control.delivery, request, response)
    void handle(request, response)
  })
  // A deployment given with the page comes last and may replace the key.
  const deployment = { ticketKey, ...(page.deployment as PageSettings) }
  // `handle` uses `client` and `channel`, declared after the servers that call it. That holds
  // because neither server listens until both exist.
  const client = await (dev ? liveClient : builtClient)({ ...page, deployment }, server)
  const upgrades = new WebSocketServer({ noServer: true })
  const channel = openChannel(state)
  // The added slash lets the address itself and all below it match, but not a longer name that
  // merely begins the same way.
  const isOfChannel = ({ path }: Ask) => `${path}/`.startsWith(`${CHANNEL}/`)

  async function handle(request: IncomingMessage, response: ServerResponse) {
    const ask = readAsk(request, state)
    const { path, method } = ask
    if (form === 'third') hidingARow.add(ask.query)
    // Preflights are answered before any disturbance is looked up, so they don't use one up that
    // is meant for the real request.
    if (method === 'OPTIONS') return response.writeHead(204).end()
    if (isOfChannel(ask)) return channel.handleRequest(request, response)
    // Splits in front of the question mark and so keeps it: "/?a=1" gives "?a=1", ready to be
    // appended to the new address.
    const [, search] = request.url!.split(/(?=\?)/)
    // Its own fragment keeps the browser from carrying over one that was meant for the desktop site.
    if (path === '/') return redirect(response, `${base}${search ?? ''}#/`)
    if (`${path}/` === base) return redirect(response, `${base}${search ?? ''}`)
    if (path === '/favicon.ico') return response.writeHead(204).end()
    try {
      const met = await disturbed(ask, response)
      if (response.destroyed) return
      if (met?.portal) return send(request, response, portal)
      if (method === 'GET' && path.startsWith(base)) {
        // The client gets the path in its plain form, while the query stays as it came.
        request.url = request.url!.replace(/^\/[^?]*/, path)
        const served = await client.serve(request, response, path, ask.origin)
        // "served" means the response is already written. Another value still has to be sent, and
        // nothing means that the client has no such file, so the address goes on to the routes.
        if (served === 'served') return
        if (served) return met?.lose ? breakOff(response) : send(request, response, served)
      }
      const working = answer(ask, request, met?.hold)
      if (met?.givenUp) {
        // The work goes on and may change the state although the client hears of a failure. Its
        // own error must be caught here, as nobody awaits it any more and an unhandled rejection
        // can end the process.
        working.catch(() => {})
        throw new Refusal(2, 'the gateway has given up', 504)
      }
      const first = await working
      // Files and the control's answers keep their form and are spared the bad line.
      const isPlain = first instanceof Reply || path.startsWith('/demo/')
      const result = isPlain ? first : formed(ask, first)
      const fate = isPlain ? undefined : line?.(ask)
      if (fate?.late) await wait(fate.late)
      // By now the handler has done its work, so a lost answer can belong to a change that was
      // made. The bad line's losses pause while the control is disturbing by itself.
      if (met?.lose || (fate?.isLost && !state.control.isDisturbed)) return breakOff(response)
      // No byte has been sent in this case, unlike in `breakOff`, so a browser may repeat the
      // request unasked.
      if (met?.close) return response.destroy()
      const isForeign = state.home.readers.has(ask.token)
      send(request, response, result, isForeign ? inEnglish : undefined)
    } catch (error) {
      const failure = refused(ask, error)
      // A form may turn a failure into null, which a GET gets as an ordinary answer. For other
      // methods the original error is sent.
      if (method === 'GET' && failure === null) send(request, response, null)
      else sendFailure(ask, response, failure ?? error, form === 'second')
    }
  }

  server.on('upgrade', (request, socket, head) => {
    // A browser can't set an authorization header on a web socket, so its token comes from the
    // query.
    const ask = readAsk(request, state)
    const found = find(sockets, ask.path)
    // Tested first, so that a refusal by the control also meets the channel's sockets.
    if (disturbance(state.control, 'GET', ask.path)?.status)
      socket.end('HTTP/1.1 403 Forbidden\r\n\r\n')
    else if (isOfChannel(ask)) channel.handleUpgrade(request, socket, head)
    else if (found) {
      // The params are known only after the lookup, hence the copy of the ask with them filled in.
      upgrades.handleUpgrade(request, socket, head, (opened) =>
        found.route.connected(opened, { ...ask, params: found.params }),
      )
    } else if (!request.headers['sec-websocket-protocol']?.startsWith('vite')) {
      // Sockets for hot reloading are left alone above, as the dev client answers those itself;
      // any other would stay open without an answer.
      complain(state.unknown, `socket ${ask.path}: nobody answers this address`)
      socket.destroy()
    }
  })

  const cutSockets = () => {
    for (const socket of upgrades.clients) socket.terminate()
  }

  return {
    url: await listening(server, port),
    fileHost: await listening(fileHost, 0),
    state,
    cutSockets,
    close: async () => {
      await client.close()
      channel.close()
      cutSockets()
      for (const one of [server, fileHost]) {
        // `close` calls back only when every connection has ended, and those kept alive by a
        // browser would hold it up.
        one.closeAllConnections()
        await new Promise((resolve) => one.close(resolve))
      }
    },
  }
}
