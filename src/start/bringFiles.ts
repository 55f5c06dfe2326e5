import { arrives } from '../commons/network/arrives'
import type { LostFile } from '../commons/network/freshPage'
import { fetchAhead } from './fetchAhead'

const PATIENCE = 10_000

/** By their addresses. A promise where the import waits for the file, as it does for styles. */
const asked = new Map<string, Promise<unknown> | undefined>()
/** Files that have got lost once. */
const lostBefore = new Set<string>()

function bringStyle(href: string): Promise<unknown> {
  const link = document.createElement('link')
  link.rel = 'stylesheet'
  link.crossOrigin = ''
  link.href = href
  document.head.append(link)
  return new Promise((resolve, reject) => {
    link.addEventListener('load', resolve)
    link.addEventListener('error', () => {
      link.remove()
      asked.delete(href)
      reject(new Error(`${href} did not arrive`))
    })
  })
}

function bringFile(href: string): Promise<unknown> | undefined {
  const isStyle = href.endsWith('.css')
  if (!isStyle && navigator.vendor.startsWith('Apple')) return window.filesAhead?.[href]
  if (!asked.has(href)) {
    const links = [...document.querySelectorAll('link')]
    const isThere = links.some((link) => link.href === href && link.rel !== 'preload')
    if (!isStyle && !isThere) void fetchAhead(href)
    asked.set(href, isStyle && !isThere ? bringStyle(href) : undefined)
  }
  return asked.get(href)
}

/** Fetches them into the browser's cache, where an import finds them. */
async function areThere(files: string[]): Promise<boolean> {
  const bring = async (file: string) => (await arrives(file)) || arrives(file)
  const late = new Promise<false[]>((resolve) => setTimeout(resolve, PATIENCE, [false]))
  return (await Promise.race([Promise.all(files.map(bring)), late])).every(Boolean)
}

/**
 * Brings what an import on demand needs before it runs, and asks once more for what gets lost. The bundler has each
 * such import go through here, with all that the code does to the module at once: that must run once.
 */
export async function bringFiles<Result>(
  load: () => Promise<Result>,
  names: string[] = [],
  importer = '',
): Promise<Result> {
  // The bundler names what comes along, and the file itself only in the import. Styles alone have none.
  const [, own] = /import\(.(.+?)[`'"]/.exec(String(load)) ?? []
  const all = new Set(own ? [own, ...names] : names)
  const files = [...all].map((name) => new URL(name, importer).href)
  const bring = async () => {
    await Promise.all(files.map(bringFile))
    if (own) await import(/* @vite-ignore */ files[0]!)
  }
  try {
    await bring()
  } catch (error) {
    await bringAgain(bring, files, error as Error)
  }
  return load()
}

async function bringAgain(bring: () => Promise<void>, files: string[], first: Error) {
  let error: LostFile = first
  const name = files[0]!
  const isSecond = lostBefore.has(name)
  lostBefore.add(name)
  if (await areThere(files)) {
    try {
      return await bring()
    } catch (second) {
      // What a script itself throws stays the same.
      if (second !== first) error = Object.assign(second as Error, { isLasting: isSecond })
    }
  }
  window.dispatchEvent(Object.assign(new Event('vite:preloadError'), { payload: error }))
  throw error
}
