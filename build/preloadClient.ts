import type { Plugin } from 'vite'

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
        const client = chunks.find(({ facadeModuleId }) => facadeModuleId?.endsWith(CLIENT))
        if (!client) throw new Error(`The build has no file for ${CLIENT}`)
        // A set grows while it is read: the imports of imports, too, or they would cost a trip more.
        const files = new Set([client.fileName])
        for (const name of files) {
          const chunk = chunks.find(({ fileName }) => fileName === name)
          for (const next of chunk?.imports ?? []) files.add(next)
        }
        const scripts = [...files].filter((name) => !html.includes(name))
        const styles = chunks
          .filter(({ fileName }) => files.has(fileName))
          .flatMap(({ viteMetadata }) => [...(viteMetadata?.importedCss ?? [])])
        const link = (href: string, attrs: Record<string, string>) => ({
          tag: 'link',
          attrs: { ...attrs, href: `./${href}` },
          injectTo: 'head' as const,
        })
        return [
          ...scripts.map((href) => link(href, { rel: 'modulepreload', crossorigin: '' })),
          ...styles.map((href) => link(href, { rel: 'preload', as: 'style', crossorigin: '' })),
        ]
      },
    },
  }
}
