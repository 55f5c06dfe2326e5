/*
 * Links the client's chunk, everything it imports statically and their stylesheets from the built
 * `index.html`, so that they are fetched without being run. It needs the finished bundle, whose
 * file names it looks up.
 */
import type { Plugin } from 'vite'
import { neededFiles } from './neededFiles.ts'

const CLIENT = '/src/start/enter.ts'

/**
 * The application is evaluated only after the organisation's own modules, but it can be on its way
 * while they are asked for.
 */
export function preloadClient(): Plugin {
  return {
    name: 'preload-client',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {}, path }) {
        if (!path.endsWith('/index.html')) return []
        const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
        // Found by the module that the chunk stands for, as its file name may carry a hash.
        const client = chunks.find(({ facadeModuleId }) => facadeModuleId?.endsWith(CLIENT))
        if (!client) throw new Error(`The build has no file for ${CLIENT}`)
        const { scripts, styles } = neededFiles(bundle, [client.fileName])
        const news = scripts.filter((name) => !html.includes(name))
        const link = (href: string, attrs: Record<string, string>) => ({
          tag: 'link',
          attrs: { ...attrs, href: `./${href}` },
          injectTo: 'head' as const,
        })
        // A style's preload is used only by a later request with the same crossorigin mode;
        // otherwise the browser fetches it twice.
        return [
          ...news.map((href) => link(href, { rel: 'modulepreload', crossorigin: '' })),
          ...styles.map((href) => link(href, { rel: 'preload', as: 'style', crossorigin: '' })),
        ]
      },
    },
  }
}
