import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'
import { fileOf, neededFiles } from './neededFiles.ts'

/** What the bundler calls for each import on demand. */
const HELPER = 'vite/preload-helper.js'
const OWN = fileURLToPath(new URL('../src/start/bringFiles.ts', import.meta.url))

/**
 * What a page will need is on its way while it starts. WebKit gives the failure of a link that fetches ahead to
 * each later import of the file, even after a reload. So the page's own script fetches there in another way
 * (`src/start/fetchAhead.ts`), and the page itself has no such link.
 */
export function filesAhead(): Plugin {
  return {
    name: 'files-ahead',
    apply: 'build',
    transform: (_, id) =>
      id.endsWith(HELPER)
        ? { code: `export { bringFiles as __vitePreload } from ${JSON.stringify(OWN)}`, map: null }
        : undefined,
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {}, path }) {
        // The page's first script imports them at once, so they may as well be scripts of the page.
        const page = html.replace(
          /<link rel="modulepreload" crossorigin href="([^"]+)">/g,
          '<script type="module" crossorigin src="$1"></script>',
        )
        if (!path.endsWith('/index.html')) return page
        // The application is evaluated only after the organisation's own modules.
        const { scripts, styles } = neededFiles(bundle, [fileOf(bundle, 'start/enter.ts')])
        const names = [...scripts, ...styles].filter((name) => !html.includes(name))
        const content = names.map((name) => `./${name}`).join(' ')
        const meta = { tag: 'meta', attrs: { name: 'start-files', content } }
        return { html: page, tags: [{ ...meta, injectTo: 'head-prepend' as const }] }
      },
    },
  }
}
