/** How long a module waits for its stylesheet before it starts without it. */
const STYLES_WITHIN = 5000
/** How long the client waits for a module before it starts without it. */
const SCRIPT_WITHIN = 10_000
const LOST_WITHIN = 3000

/** Brings a module of the organisation's own to the page, its stylesheet first. */
export async function loadModule(entry: CustomModule): Promise<void> {
  if (!isAllowed(entry.domain + entry.moduleLoadPath))
    throw new Error(`custom module from an unlisted origin: ${entry.moduleName}`)

  const overlay = showOverlay()
  try {
    if (entry.styleLoadPath && !window.customCssLoad) {
      await brought(() => addStyles(fresh(entry.domain + entry.styleLoadPath))).catch(() => {})
      window.customCssLoad = true
    }
    await brought(() => runScript(fresh(entry.domain + entry.moduleLoadPath)))
    entry.isLoad = true
  } finally {
    overlay.remove()
  }
}

/** Modules of the file in development mode were put there by whoever installed the client. */
function isAllowed(address: string): boolean {
  if (window.isDevelopmentMode) return true
  try {
    const { origin } = new URL(address, window.location.href)
    return [new URL(window._domain_).origin, ...window.deployment.customOrigins].includes(origin)
  } catch {
    return false
  }
}

const fresh = (url: string) => `${url}?v=${Math.random() * 1000}`

/** A file that got lost is asked for once more, unless the start has waited long already. */
async function brought(load: () => Promise<unknown>): Promise<void> {
  const begun = Date.now()
  try {
    await load()
  } catch (error) {
    if (!navigator.onLine || Date.now() - begun > LOST_WITHIN) throw error
    await new Promise((resolve) => setTimeout(resolve, 500))
    await load()
  }
}

/* `addAsset` would bring parts of the client along, which the module must come before. */

function addStyles(href: string): Promise<unknown> {
  const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href })
  return new Promise((resolve, reject) => {
    link.addEventListener('load', resolve)
    link.addEventListener('error', reject)
    setTimeout(resolve, STYLES_WITHIN)
    document.head.append(link)
  })
}

function runScript(src: string): Promise<void> {
  const script = Object.assign(document.createElement('script'), { src })
  return new Promise((resolve, reject) => {
    function giveUp() {
      clearTimeout(timer)
      // What still arrives must not run in the client that has started: in a page that nobody sees it doesn't.
      document.implementation.createHTMLDocument().adoptNode(script)
      reject(new Error(`not loaded: ${src}`))
    }
    const timer = setTimeout(giveUp, SCRIPT_WITHIN)
    script.addEventListener('load', () => {
      clearTimeout(timer)
      resolve()
    })
    script.addEventListener('error', giveUp)
    document.head.append(script)
  })
}

let overlay: HTMLElement | undefined

function showOverlay(): HTMLElement {
  overlay ??= Object.assign(document.createElement('div'), { textContent: '定制化加载....' })
  overlay.style.cssText =
    'position:fixed;inset:0;z-index:1000000;display:flex;align-items:center;justify-content:center;' +
    'background:rgb(0 0 0 / 80%);color:#fff;font-size:13px'
  document.body.append(overlay)
  return overlay
}
