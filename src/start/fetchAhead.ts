import { arrives } from '../commons/network/arrives'

/**
 * Brings a file of the client before it is asked for. WebKit remembers a link that failed: each later import gets
 * the same failure, even after a reload. There the file is fetched into the cache, and its import waits for that.
 */
export function fetchAhead(name: string): Promise<unknown> {
  const href = new URL(name, document.baseURI).href
  if (navigator.vendor.startsWith('Apple')) {
    const settled = arrives(href)
    window.filesAhead = { ...window.filesAhead, [href]: settled }
    return settled
  }
  const isStyle = name.endsWith('css')
  const link = document.createElement('link')
  link.rel = isStyle ? 'preload' : 'modulepreload'
  if (isStyle) link.as = 'style'
  link.crossOrigin = ''
  link.href = href
  document.head.append(link)
  return new Promise((settled) => {
    for (const end of ['load', 'error']) link.addEventListener(end, settled)
  })
}
