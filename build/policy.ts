import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { pathToFileURL } from 'node:url'

/**
 * The content policy of a deployment, by its main page as it is served: the settings written there have a hash,
 * too, and may name a back end on another host. Two pages behind each other have one for both.
 */
export function policy(mainPage: string, ownSite: string): string {
  const scripts = [...mainPage.matchAll(/<script>([\s\S]*?)<\/script>/g)].map(([, one]) => one!)
  const hashes = [...new Set(scripts)].map(
    (script) => `'sha256-${createHash('sha256').update(script).digest('base64')}'`,
  )
  const [, site = ownSite] = /_domain_ = ['"](https?:\/\/[^/'"]+)/.exec(mainPage) ?? []
  const [, sockets = 'wss'] = /socketScheme["']?:\s*["'](wss?)/.exec(mainPage) ?? []
  const [, framing = ''] = /framingOrigins["']?:\s*\[([^\]]*)\]/.exec(mainPage) ?? []
  const friends = [...framing.matchAll(/["'](https?:\/\/[^"'\s;]+)["']/g)].map(
    ([, one]) => ` ${one}`,
  )
  const backEnd = site === ownSite ? '' : ` ${site}`
  return [
    "default-src 'self'",
    `script-src 'self' 'wasm-unsafe-eval' ${hashes.join(' ')}`,
    "style-src 'self' 'unsafe-inline'",
    `img-src 'self' data: blob:${backEnd}`,
    `media-src 'self' blob:${backEnd}`,
    "worker-src 'self' blob:",
    "font-src 'self' data:",
    `connect-src 'self' blob:${backEnd} ${site.replace(/^https?/, sockets)}`,
    "frame-src 'self' http: https: blob:",
    `frame-ancestors 'self'${friends.join('')}`,
    "object-src 'none'",
    "base-uri 'none'",
  ].join('; ')
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  const [, , ...pages] = process.argv
  const served = (pages.length ? pages : ['dist/index.html']).map((page) =>
    readFileSync(page, 'utf8'),
  )
  console.log(`Content-Security-Policy: ${policy(served.join('\n'), 'https://<host>')}`)
}
