/*
 * Serves the browser client in one of two ways: from a folder of built files, or from the sources
 * through Vite. Both ways give a Client whose `serve` answers with a Reply, with 'served' once the
 * response has been written directly, or with undefined when there is no such file. HTML takes the
 * same path in both: the organisation's defaults, the caller's settings and those of a cookie are
 * merged, the later ones winning, and written into the page as global variables. Call `close` at
 * the end, since the live client keeps a Vite server running.
 */
import { readFile, stat } from 'node:fs/promises'
import type { IncomingMessage, Server, ServerResponse } from 'node:http'
import { extname, join, normalize } from 'node:path'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'
import { policy } from '../build/policy'
import { partnerSite } from './activity/externals'
import { fieldKey } from './kernel/cipher'
import { Refusal, Reply } from './kernel/kernel'
import { group } from './company/members'

export type PageSettings = Record<string, unknown>

export const base = '/app/wechat/'
const root = fileURLToPath(new URL('..', import.meta.url))

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.gif': 'image/gif',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.wasm': 'application/wasm',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
}

/** What an organisation writes into the page when it packages the client. */
const settings = (origin: string): PageSettings => ({
  sponsor: '技术支持：青澜集团数字化中心',
  undertake: '服务热线：400-820-2026',
  hotline: '400-820-2026',
  corporateIdentity: 'qinglan',
  companyId: group.id,
  companyName: group.name,
  _domain_: `${origin}/app/share`,
  _version_: '1.0.0',
  _nginxVersion_: '9.2.0',
  _isOpenChangeSite_: false,
  _isOpenProxy: false,
  deployment: {
    fieldKey,
    trustedOrigins: [partnerSite(origin)],
    framingOrigins: [],
    chatScript: '/demo/chat.js',
    chatKey: 'qinglandemo01',
    webcastScript: '/demo/webcast.js',
    socketScheme: origin.startsWith('https') ? 'wss' : 'ws',
  },
})

/**
 * The cookie holds JSON in percent-encoding. Without it, or with an empty one, the page keeps the
 * settings it would have had anyway.
 */
function ownSettings(cookies = ''): PageSettings {
  const value = /(?:^|; )demo_page=([^;]*)/.exec(cookies)?.[1]
  return value ? (JSON.parse(decodeURIComponent(value)) as PageSettings) : {}
}

/**
 * Captures the `var start` statement and the next `var end`, so that both markers survive while
 * whatever stands between them is replaced.
 */
const block = /(var start\b[^\n;]*;?)[\s\S]*?(var end\b)/

function withSettings(html: string, origin: string, own: PageSettings): string {
  const common = settings(origin)
  // Merged one level deeper than the rest: an own deployment with just a `chatKey` keeps the
  // default `fieldKey` and scripts. Changing `common` in place is harmless, as `settings` builds a
  // new object for each call.
  const deployment = Object.assign(common.deployment as PageSettings, own.deployment)
  // Escaping `<` keeps a value that contains `</script>` from ending the script element. Within a
  // JSON string the escape reads as the same character.
  const lines = Object.entries({ ...common, ...own, deployment }).map(
    ([name, value]) => `window.${name} = ${JSON.stringify(value).replaceAll('<', '\\u003c')}`,
  )
  // A function as the replacement keeps `$&` or `$1` inside a setting literal. A page without the
  // markers comes back unchanged.
  return html.replace(block, (_, start, end) => `${start}\n${lines.join('\n')}\n${end}`)
}

export interface Client {
  /** Serves a file of the client, or answers false when there is none. */
  serve: (
    request: IncomingMessage,
    response: ServerResponse,
    path: string,
    origin: string,
  ) => Promise<Reply | 'served' | undefined>
  close: () => Promise<void>
}

/**
 * Expects a path that begins with `base`, because it cuts by length alone: /app/wechat/assets/a.js
 * becomes assets/a.js.
 */
const pageFile = (path: string) => (path === base ? 'index.html' : path.slice(base.length))

const packing = { 'content-encoding': 'gzip' }

/** For every back end of this process: tests start one after the other. */
const packed = new Map<string, Buffer>()

export function builtClient(own: PageSettings): Client {
  return {
    close: async () => {},
    serve: async (request, _response, path, origin) => {
      const name = normalize(decodeURIComponent(pageFile(path)))
      const file = join(root, process.env.CLIENT ?? 'dist', name)
      // Decoding and normalising come first, so assets/../../x has already become ../x when the
      // prefix is tested. Such names, folders and missing files all get the same answer:
      // undefined.
      if (name.startsWith('..') || !(await stat(file).catch(() => undefined))?.isFile()) return
      const type = types[extname(file)] ?? 'application/octet-stream'
      const content = await readFile(file)
      const isText = /text|json|svg/.test(type)
      const isPacked = isText && request.headers['accept-encoding']?.includes('gzip')
      if (name.endsWith('.html')) {
        // The merge is shallow: a `deployment` in the cookie replaces the caller's whole one
        // before `withSettings` lays it over the defaults.
        const set = { ...own, ...ownSettings(request.headers.cookie) }
        const html = withSettings(content.toString(), origin, set)
        // The policy is worked out from the main page whichever HTML file is asked for, with the
        // same settings filled in as in the page that is sent.
        const mainPage = await readFile(
          join(root, process.env.CLIENT ?? 'dist', 'index.html'),
          'utf8',
        )
        const headers = {
          'cache-control': 'no-store',
          'content-security-policy': policy(withSettings(mainPage, origin, set), origin),
        }
        return isPacked
          ? new Reply(type, gzipSync(html), { ...headers, ...packing })
          : new Reply(type, html, headers)
      }
      // Files under assets/ are kept for 365 days without asking again, so a changed one needs a
      // new name. The others are revalidated on each use.
      const headers = {
        'cache-control': name.startsWith('assets/') ? 'max-age=31536000, immutable' : 'no-cache',
      }
      if (!isPacked) return new Reply(type, content, headers)
      // The size is part of the key, so a rebuilt file of another length is packed anew. Level 9
      // is slow, but each key pays for it once.
      const key = `${name} ${content.length}`
      if (!packed.has(key)) packed.set(key, gzipSync(content, { level: 9 }))
      return new Reply(type, packed.get(key)!, { ...headers, ...packing })
    },
  }
}

/** The sources themselves, reloading as they change. */
export async function liveClient(own: PageSettings, server: Server): Promise<Client> {
  // Loaded here rather than at the top, so that serving the built client doesn't load Vite.
  const { createServer } = await import('vite')
  const vite = await createServer({
    root,
    base,
    appType: 'custom',
    server: { middlewareMode: true, hmr: { server } },
  })
  return {
    close: () => vite.close(),
    serve: async (request, response, path, origin) => {
      const name = pageFile(path)
      if (!name.endsWith('.html'))
        return new Promise((resolve, reject) => {
          // Set before Vite gets the response, so the end can't be missed. 'close' also comes when
          // the browser hangs up early, which would otherwise leave the promise pending. If Vite
          // passes the request on, the promise is rejected with its error or a 404.
          response.once('close', () => resolve('served'))
          vite.middlewares(request, response, (error: unknown) =>
            reject(error ?? new Refusal(2, `Vite cannot serve ${path}`, 404)),
          )
        })
      const source = await readFile(join(root, name), 'utf8').catch(() => undefined)
      if (!source) return
      const html = withSettings(source, origin, { ...own, ...ownSettings(request.headers.cookie) })
      return new Reply(types['.html']!, await vite.transformIndexHtml(path, html))
    },
  }
}
