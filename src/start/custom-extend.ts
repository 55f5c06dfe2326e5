import { addAsset } from '@/platform/assets'

/** How long a module waits for its stylesheet before it starts without it. */
const STYLES_WITHIN = 5000

window.customRequire = async (moduleName) => {
  const record = window.klvCustomModules
  const entry = record?.modules?.find((module) => module.moduleName === moduleName)
  if (!record || !entry || entry.isLoad) return
  entry.styleLoadPath = record.styleLoadPath
  if (!isAllowed(entry.domain + entry.moduleLoadPath))
    throw new Error(`custom module from an unlisted origin: ${moduleName}`)

  const overlay = showOverlay()
  try {
    if (entry.styleLoadPath && !window.customCssLoad) {
      await addStyles(entry.domain + entry.styleLoadPath)
      window.customCssLoad = true
    }
    await addAsset('script', { src: fresh(entry.domain + entry.moduleLoadPath) })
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

const addStyles = (url: string) =>
  Promise.race([
    addAsset('link', { rel: 'stylesheet', href: fresh(url) }).catch(() => {}),
    new Promise((resolve) => setTimeout(resolve, STYLES_WITHIN)),
  ])

let overlay: HTMLElement | undefined

function showOverlay(): HTMLElement {
  overlay ??= Object.assign(document.createElement('div'), { textContent: '定制化加载....' })
  overlay.style.cssText =
    'position:fixed;inset:0;z-index:1000000;display:flex;align-items:center;justify-content:center;' +
    'background:rgb(0 0 0 / 80%);color:#fff;font-size:13px'
  document.body.append(overlay)
  return overlay
}
