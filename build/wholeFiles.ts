import { relative } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Plugin, Rolldown } from 'vite'
import { COURSE, LINKED_SCREENS } from '../src/start/linkedScreens.ts'

const inSource = (path: string) => fileURLToPath(new URL(`../src/${path}`, import.meta.url))
const MAIN = inSource('main.ts')
const CLIENT = inSource('start/enter.ts')
const LATER_AT_HOME = inSource('pages/home/modules/later.ts')
const ATTENDANTS = inSource('start/attendants.ts')

/** Any screen may have something to say, and something to send that was left on the device. */
const ANYWHERE = [
  ...['toast', 'dialog'].map((part) =>
    fileURLToPath(new URL(`../node_modules/vant/es/${part}/index.mjs`, import.meta.url)),
  ),
  inSource('store/activity/answers/examSender.ts'),
]

/** What plays a section of a course. It comes while the course is drawn. */
const PLAYERS = inSource('components/study/StudiedSection.vue')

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

function broughtByAll(entries: string[], modules: Modules): Set<string> {
  const found = new Set<string>()
  for (const entry of entries) broughtBy(entry, modules, found)
  return found
}

const readAll = (modules: Modules) => ({
  first: broughtBy(MAIN, modules),
  client: broughtBy(CLIENT, modules),
  home: broughtBy(LATER_AT_HOME, modules),
  attendants: broughtBy(ATTENDANTS, modules),
  anywhere: broughtByAll(ANYWHERE, modules),
  players: broughtBy(PLAYERS, modules),
  /** By each screen that links open. */
  linked: Object.entries(LINKED_SCREENS).map(([address, { modules: own }]) => ({
    address,
    all: broughtByAll(own.map(inSource), modules),
  })),
})

/**
 * Few files in place of many small ones: a phone fetches six at a time, and each waits a full trip. The
 * start keeps files of its own, and what many screens share travels together. A new module finds its file by
 * what imports it; CONTRIBUTING.md, "The way of a start", says which files there are.
 */
export function wholeFiles(): Plugin {
  let brought: ReturnType<typeof readAll> | undefined
  const broughtIn = (modules: Modules) => (brought ??= readAll(modules))

  const startGroup = (id: string, modules: Modules) => {
    const { first, client, attendants, home } = broughtIn(modules)
    if (first.has(id)) return id === MAIN ? null : 'first'
    if (client.has(id)) return id === CLIENT ? null : 'start'
    // It comes before home's pictures, and would bring what all screens share.
    if (attendants.has(id)) return 'attendants'
    // Or the lower half of the home page would fetch all that screens share.
    return home.has(id) && id !== LATER_AT_HOME ? 'home' : null
  }
  /** Charts, editors, players and the like: whatever needs one stays apart, or every screen would fetch it. */
  const needsLibrary = (id: string, modules: Modules) => {
    const { client, home } = broughtIn(modules)
    let size = 0
    for (const one of broughtBy(id, modules)) {
      if (PLAYER.test(one) && !client.has(one) && !home.has(one)) return true
      if (!one.includes('node_modules') || KIT.test(one) || client.has(one) || home.has(one))
        continue
      size += modules.getModuleInfo(one)?.code?.length ?? 0
    }
    return size > LIBRARY
  }
  /** The addresses of the screens that need it. */
  const linkedTo = (id: string, modules: Modules): string[] =>
    broughtIn(modules).linked.flatMap(({ address, all }) => (all.has(id) ? address : []))

  /**
   * What is only imported on demand stays apart, too. A link waits for nothing that its screen doesn't
   * need, a course for nothing that only others do.
   */
  const sharedGroup = (id: string, modules: Modules) => {
    if (!modules.getModuleInfo(id)?.importers.length || needsLibrary(id, modules)) return null
    const screens = linkedTo(id, modules)
    if (broughtIn(modules).anywhere.has(id) || screens.includes(COURSE)) return 'shared'
    if (broughtIn(modules).players.has(id)) return 'players'
    return screens.length ? 'linked' : 'more'
  }

  /** Whether only screens and components use a module, or others of which that is true. */
  const drawn = new Map<string, boolean>()
  const isDrawn = (id: string, modules: Modules): boolean => {
    if (/[\\/]src[\\/](pages|components)[\\/]/.test(id)) return true
    if (!drawn.has(id)) {
      drawn.set(id, true)
      const { importers = [], dynamicImporters = [] } = modules.getModuleInfo(id) ?? {}
      drawn.set(id, !dynamicImporters.length && importers.every((one) => isDrawn(one, modules)))
    }
    return drawn.get(id)!
  }
  /** All else that a link's screen needs travels in few files, by what it is. */
  const linkedGroup = (id: string, modules: Modules) => {
    const { anywhere, players } = broughtIn(modules)
    const screens = linkedTo(id, modules)
    if (anywhere.has(id)) return null
    if (players.has(id) && !screens.includes(COURSE)) return 'players'
    if (!screens.length) return null
    if (id.includes('node_modules')) return 'libraries'
    if (!isDrawn(id, modules)) return null
    const isPart = id.startsWith(inSource('components')) && !needsLibrary(id, modules)
    return isPart ? 'parts' : `linked-${screens[0]!.split('/').at(-2)}`
  }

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
                { debugName: 'linked', name: linkedGroup },
              ],
            },
          },
        },
      },
    }),
    /** Files that wait for each other: a screen behind them might never open. */
    generateBundle(_, bundle) {
      const modulesOf = (file: string) => {
        const chunk = bundle[file]
        return chunk?.type === 'chunk' ? chunk.moduleIds : []
      }
      const reason = (file: string, next: string) => {
        const needed = new Set(modulesOf(next))
        for (const id of modulesOf(file)) {
          const found = this.getModuleInfo(id)?.importedIds.find((one) => needed.has(one))
          if (found)
            return `${relative('.', id)} (${file}) imports ${relative('.', found)} (${next})`
        }
        return `${file} imports ${next}`
      }
      const done = new Set<string>()
      const visit = (file: string, way: string[]) => {
        if (way.includes(file)) {
          const circle = [...way.slice(way.indexOf(file)), file]
          const reasons = circle.slice(1).map((next, place) => reason(circle[place]!, next))
          const remedy = 'Let build/wholeFiles.ts put these modules into other files.'
          this.error(['Files import each other in a circle:', ...reasons, remedy].join('\n'))
        }
        if (done.has(file)) return
        const chunk = bundle[file]
        const imports = chunk?.type === 'chunk' ? chunk.imports : []
        for (const next of imports) visit(next, [...way, file])
        done.add(file)
      }
      for (const file of Object.keys(bundle)) visit(file, [])
    },
  }
}
