import { fileURLToPath } from 'node:url'
import type { Plugin, Rolldown } from 'vite'

const source = fileURLToPath(new URL('../src/', import.meta.url))
const MAIN = `${source}main.ts`
const CLIENT = `${source}start/enter.ts`
const LATER_AT_HOME = `${source}pages/home/modules/later.ts`

const KIT = /[\\/](vant|@vant|@lucide)[\\/]/
/** The client's own players, and the kit's viewer of pictures. */
const PLAYER = /[\\/](components[\\/](video|media)|image-preview)[\\/]/
/** Letters of source from which on a library is a matter of its own. */
const LIBRARY = 60_000

type Modules = Rolldown.ChunkingContext

/** All that a module brings along at once, itself included. */
function broughtBy(entry: string, modules: Modules, found = new Set<string>()) {
  if (found.has(entry)) return found
  found.add(entry)
  for (const id of modules.getModuleInfo(entry)?.importedIds ?? []) broughtBy(id, modules, found)
  return found
}

/**
 * Few files in place of many small ones: a phone fetches six at a time, and each waits a full trip. The
 * start keeps files of its own, and what many screens share travels together.
 */
export function wholeFiles(): Plugin {
  let start: Record<'first' | 'client' | 'home', Set<string>> | undefined
  const startOf = (modules: Modules) =>
    (start ??= {
      first: broughtBy(MAIN, modules),
      client: broughtBy(CLIENT, modules),
      home: broughtBy(LATER_AT_HOME, modules),
    })

  const startGroup = (id: string, modules: Modules) => {
    const { first, client, home } = startOf(modules)
    if (first.has(id)) return id === MAIN ? null : 'first'
    if (client.has(id)) return id === CLIENT ? null : 'start'
    // Or the lower half of the home page would fetch all that screens share.
    return home.has(id) && id !== LATER_AT_HOME ? 'home' : null
  }
  /** Charts, editors, players and the like: whatever needs one stays apart, or every screen would fetch it. */
  const needsLibrary = (id: string, modules: Modules) => {
    const { client, home } = startOf(modules)
    let size = 0
    for (const one of broughtBy(id, modules)) {
      if (PLAYER.test(one) && !client.has(one) && !home.has(one)) return true
      if (!one.includes('node_modules') || KIT.test(one) || client.has(one) || home.has(one))
        continue
      size += modules.getModuleInfo(one)?.code?.length ?? 0
    }
    return size > LIBRARY
  }
  /** So does what is only ever imported when it is needed. */
  const sharedGroup = (id: string, modules: Modules) =>
    modules.getModuleInfo(id)?.importers.length && !needsLibrary(id, modules) ? 'shared' : null

  return {
    name: 'whole-files',
    apply: 'build',
    config: () => ({
      build: {
        rolldownOptions: {
          output: {
            codeSplitting: {
              includeDependenciesRecursively: false,
              groups: [
                { debugName: 'start', name: startGroup, priority: 2 },
                {
                  debugName: 'shared',
                  name: sharedGroup,
                  test: /[\\/](src|vant|@lucide)[\\/]/,
                  priority: 1,
                  minShareCount: 5,
                  maxModuleSize: 20_000,
                },
              ],
            },
          },
        },
      },
    }),
    /** Files that wait for each other: a screen behind them might never open. */
    generateBundle(_, bundle) {
      const done = new Set<string>()
      const visit = (file: string, way: string[]) => {
        const chunk = bundle[file]
        if (way.includes(file))
          this.error(`Files import each other in a circle: ${[...way, file].join(' > ')}`)
        if (done.has(file) || chunk?.type !== 'chunk') return
        for (const next of chunk.imports) visit(next, [...way, file])
        done.add(file)
      }
      for (const file of Object.keys(bundle)) visit(file, [])
    },
  }
}
