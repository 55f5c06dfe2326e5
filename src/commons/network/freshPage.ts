import { arrives } from './arrives'
import { HttpFailure, PageOver } from './http'

/** What the client imports on demand and didn't get. */
export interface LostFile extends Error {
  /** The file is there, but this page will never import it: older browsers keep a failure for good. */
  isLasting?: boolean
}

/** The script that a page begins with. */
const FIRST_SCRIPT = /<script type="module"[^>]* src="([^"]+)"/
const ownScript = document.querySelector('script[type=module]')?.getAttribute('src')

const PATIENCE = 10_000

/**
 * What a fresh page would begin with; nothing where it couldn't start: without a network, behind a Wi-Fi's own
 * page, or while the files of a new version are still being copied.
 */
async function freshScript(): Promise<string | undefined> {
  const abort = new AbortController()
  const timer = setTimeout(() => abort.abort(), PATIENCE)
  const { signal } = abort
  try {
    // Without its query, where a code may stand that works once.
    const page = await fetch(window.location.pathname, { cache: 'no-store', signal })
    const [, script] = FIRST_SCRIPT.exec(await page.text()) ?? []
    return script && (await arrives(script, { cache: 'no-store', signal })) ? script : undefined
  } catch {
    return undefined
  } finally {
    clearTimeout(timer)
  }
}

const judged = new WeakMap<Error, Promise<boolean>>()

/**
 * Whether a script that didn't arrive will never do so on this page. A new version of the client takes the
 * scripts of the old one away, and older browsers never ask again for one that got lost.
 */
export function needsFreshPage(error: LostFile): Promise<boolean> {
  let verdict = judged.get(error)
  if (!verdict) {
    verdict = freshScript().then(
      (script) => Boolean(script) && (error.isLasting || script !== ownScript),
    )
    judged.set(error, verdict)
  }
  return verdict
}

/** For whoever sends something with code that didn't arrive: as if the request itself had got lost. */
export async function lost(error: Error): Promise<never> {
  console.warn(error.message)
  throw (await needsFreshPage(error)) ? new PageOver() : new HttpFailure(0)
}
