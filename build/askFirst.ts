/*
 * Bundles `src/start/askFirst.ts` by a build of its own and writes the result as an inline script
 * into the head; the dev server gets a link to the source module instead. Pages ending in
 * `-auth.html` get neither. `configResolved` must run first: it fills the variables that the page
 * handler and the inner build read.
 */
import { fileURLToPath } from 'node:url'
import { type Alias, type Plugin, build } from 'vite'

const entry = fileURLToPath(new URL('../src/start/askFirst.ts', import.meta.url))

/** Writes the home page's first questions into the page, behind the deployment's settings. */
export function askFirst(): Plugin {
  let isServed = false
  let base = ''
  let target: string | string[] | false | undefined
  let alias: Alias[] = []

  async function code(): Promise<string> {
    // The inner build reads no config file, so aliases and target have to be handed over from the
    // outer one.
    const [bundle] = (await build({
      configFile: false,
      resolve: { alias },
      logLevel: 'warn',
      build: { write: false, target, lib: { entry, formats: ['iife'], name: 'askFirst' } },
    })) as { output: { code: string }[] }[]
    return bundle!.output[0]!.code
  }

  return {
    name: 'ask-first',
    configResolved({ base: path, command, build: { target: wanted }, resolve }) {
      alias = resolve.alias
      base = path
      isServed = command === 'serve'
      target = wanted
    },
    transformIndexHtml: {
      order: 'post',
      async handler(_, { path }) {
        if (path.endsWith('-auth.html')) return []
        const script = isServed
          ? { attrs: { type: 'module', src: `${base}src/start/askFirst.ts` } }
          : { children: await code() }
        return [{ tag: 'script', ...script, injectTo: 'head' }]
      },
    },
  }
}
