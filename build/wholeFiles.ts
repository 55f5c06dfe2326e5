import { existsSync } from 'node:fs'
import { relative } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Plugin, Rolldown } from 'vite'
import { COURSE, LINKED_SCREENS } from '../src/start/linkedScreens.ts'

/*
 * The files that several modules share, in the order in which they come. Everything else has a file of its own.
 *
 *   first             the page's first lines, before an organisation's own modules; what entry pages share with the
 *                     client, as the files after it don't run without the page's settings
 *   start             the client, until home or the sign-in stands
 *   attendants        what goes along with every screen
 *   atFields          what goes along with every field
 *   home              the lower half of the home page
 *   sending           what sends study that was left on the device
 *   session           what begins a session
 *   actions-home      the code of actions that home begins with
 *   messages          toasts and boxes
 *   shared            what many screens need, among them a course
 *   players           what plays the sections of a course
 *   linked-<screen>   a screen that links open; `actions-<screen>` is the code of its actions,
 *                     `linked`, `parts` and `libraries` are what several of these screens need
 *   modules           the rest of the store, with the routes of all screens
 *   more              what many of the other screens need
 *   actions           the code of all other actions, once the client rests
 */

/** A module that is named here. After a change of its name the start would get slower without a word. */
function inSource(path: string): string {
  const file = fileURLToPath(new URL(`../src/${path}`, import.meta.url))
  if (!existsSync(file)) throw new Error(`build/wholeFiles.ts names src/${path}, which isn't there`)
  return file
}
const MAIN = inSource('main.ts')
const CLIENT = inSource('start/enter.ts')
const ENTRIES = ['entries/enterClient.ts', 'entries/free-auth.ts'].map(inSource)
const LATER_AT_HOME = inSource('pages/home/modules/later.ts')
const ATTENDANTS = inSource('start/attendants.ts')
const AT_FIELDS = inSource('start/atFields.ts')

/** The kit's toasts and boxes. */
const MESSAGES = ['toast', 'dialog'].flatMap((part) =>
  ['index.mjs', 'style/index.mjs'].map((file) =>
    fileURLToPath(new URL(`../node_modules/vant/es/${part}/${file}`, import.meta.url)),
  ),
)
/** Any screen may have something to say, and something to send that was left on the device. */
const ANYWHERE = [...MESSAGES, inSource('store/activity/answers/examSender.ts')]
/** The same for study. */
const SENDING = inSource('store/study/sendStudy.ts')

/** Actions that home begins with. */
const AT_HOME = [
  'store/home/askForLost.ts',
  'store/home/businessHomes.ts',
  'store/home/rules.ts',
  'store/sys/loginActions.ts',
  'store/comment/componentActions.ts',
  'commons/download/startImage.ts',
].map(inSource)
/** What counts the time of a course that home has opened. */
const STUDYING = inSource('store/study/progressPosts.ts')

const STORE = inSource('store/screenModules.ts')
const IN_STORE = inSource('store/')
const isInStore = (id: string) => id.startsWith(IN_STORE)

const PARTS = inSource('components/')
/** What plays a section of a course. It comes while the course is drawn. */
const PLAYERS = inSource('components/study/StudiedSection.vue')

/** The last part of a screen's address. */
const nameOf = (address: string) => address.split('/').at(-2)!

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

type Judge = (id: string, modules: Modules) => boolean

/** Judges each module once. Where modules import each other in a circle, the others decide. */
function judgedOnce(judge: Judge): Judge {
  const judged = new Map<string, boolean>()
  return (id, modules) => {
    if (!judged.has(id)) {
      judged.set(id, true)
      judged.set(id, judge(id, modules))
    }
    return judged.get(id)!
  }
}

const readAll = (modules: Modules) => ({
  first: broughtBy(MAIN, modules),
  entries: broughtByAll(ENTRIES, modules),
  client: broughtBy(CLIENT, modules),
  home: broughtBy(LATER_AT_HOME, modules),
  attendants: broughtBy(ATTENDANTS, modules),
  atFields: broughtBy(AT_FIELDS, modules),
  anywhere: broughtByAll(ANYWHERE, modules),
  players: broughtBy(PLAYERS, modules),
  messages: broughtByAll(MESSAGES, modules),
  atHome: broughtByAll(AT_HOME, modules),
  sending: broughtBy(SENDING, modules),
  studying: broughtBy(STUDYING, modules),
  store: broughtBy(STORE, modules),
  studyStore: broughtBy(inSource('store/studyModules.ts'), modules),
  actions: broughtByAll(
    [...broughtByAll([CLIENT, LATER_AT_HOME, STORE], modules)]
      .filter(isInStore)
      .flatMap((id) => modules.getModuleInfo(id)?.dynamicallyImportedIds ?? []),
    modules,
  ),
  /** By each screen that links open. */
  linked: Object.entries(LINKED_SCREENS).map(([address, { modules: own }]) => ({
    address,
    all: broughtByAll(own.map(inSource), modules),
  })),
})

/**
 * Few files in place of many small ones: a phone fetches six at a time, and each waits a full trip. The
 * start keeps files of its own, and what many screens share travels together. A new module finds its file by
 * what imports it.
 */
export function wholeFiles(): Plugin {
  let brought: ReturnType<typeof readAll> | undefined
  const broughtIn = (modules: Modules) => (brought ??= readAll(modules))

  const startGroup = (id: string, modules: Modules) => {
    const { first, entries, client, attendants, atFields, home } = broughtIn(modules)
    if (first.has(id)) return id === MAIN ? null : 'first'
    if (entries.has(id) && client.has(id)) return 'first'
    if (client.has(id)) return id === CLIENT ? null : 'start'
    // They come early, and would bring what all screens share.
    if (attendants.has(id)) return 'attendants'
    if (atFields.has(id)) return 'atFields'
    if (!home.has(id) || id === LATER_AT_HOME) return null
    // The lower half of the home page would fetch all that screens share, and a link's screen all of that half.
    return linkedTo(id, modules).length ? 'start' : 'home'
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
  const isDrawn: Judge = judgedOnce((id, modules) => {
    if (/[\\/]src[\\/](pages|components)[\\/]/.test(id)) return true
    const { importers = [], dynamicImporters = [] } = modules.getModuleInfo(id) ?? {}
    return !dynamicImporters.length && importers.every((one) => isDrawn(one, modules))
  })
  /** All else that a link's screen needs travels in few files, by what it is. */
  const linkedGroup = (id: string, modules: Modules) => {
    const { anywhere, players, messages } = broughtIn(modules)
    const screens = linkedTo(id, modules)
    if (messages.has(id)) return 'messages'
    if (anywhere.has(id)) return null
    if (players.has(id) && !screens.includes(COURSE)) return 'players'
    if (!screens.length) return null
    if (id.includes('node_modules')) return 'libraries'
    if (!isDrawn(id, modules)) return null
    const isPart = id.startsWith(PARTS) && !needsLibrary(id, modules)
    return isPart ? 'parts' : `linked-${nameOf(screens[0]!)}`
  }

  /** Whether a module only comes with the code of actions. */
  const isActing: Judge = judgedOnce((id, modules) => {
    const { importers = [], dynamicImporters = [] } = modules.getModuleInfo(id) ?? {}
    const isOwn = dynamicImporters.length ? dynamicImporters.some(isInStore) : importers.length > 0
    return isOwn && importers.every((one) => isActing(one, modules))
  })
  /** All actions come after each start, the store's modules with the routes of all screens. */
  const storeGroup = (id: string, modules: Modules) => {
    const { store, studyStore, actions, anywhere, atHome, studying, sending } = broughtIn(modules)
    if (!id.includes('/src/') || needsLibrary(id, modules)) return null
    const [screen] = studying.has(id) ? [COURSE] : linkedTo(id, modules)
    if (isActing(id, modules)) {
      // A course that a link opens comes without what home asks.
      if (atHome.has(id)) return screen === COURSE ? null : 'actions-home'
      return screen ? `actions-${nameOf(screen)}` : 'actions'
    }
    // A course that a link opens comes without the modules of all other screens.
    if (anywhere.has(id) || screen === COURSE || studyStore.has(id)) return null
    if (!store.has(id) && !actions.has(id)) return null
    if (sending.has(id)) return 'sending'
    return atHome.has(id) ? 'session' : 'modules'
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
                { debugName: 'start', name: startGroup, priority: 4 },
                {
                  debugName: 'shared',
                  name: sharedGroup,
                  test: /[\\/](src|vant|@lucide)[\\/]/,
                  priority: 2,
                  minShareCount: 5,
                  maxModuleSize: 20_000,
                },
                { debugName: 'store', name: storeGroup, priority: 3 },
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
