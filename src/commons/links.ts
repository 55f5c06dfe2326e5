import { notBuilt } from '@/store/notBuilt'
import { startPlugin } from './plugin/plugins'
import { rootVm } from './setVm'

/** Opens a link that names a screen of the client. Other links aren't handled yet, and say so. */
export async function jumpToUrl(
  url: string,
  _title?: string,
  _subjectId?: string,
): Promise<string | undefined> {
  const path = screenPath(url)
  if (!path) return notBuilt()
  await rootVm.$router.push(path)
  return undefined
}

function screenPath(url: string): string | undefined {
  try {
    const { origin, hash } = new URL(url, window.location.href)
    if (origin !== window.location.origin || !hash.startsWith('#/')) return undefined
    const path = hash.slice(1)
    return rootVm.$router.resolve(path).matched.length > 0 ? path : undefined
  } catch {
    return undefined
  }
}

/** Asks for the link that opened the app on iOS. Opening it isn't there yet. */
export function getSchemeURL(): void {
  startPlugin('iosStartShareFunc', {
    iosSuc: (link) => {
      if (link) notBuilt().catch(() => {})
    },
  })
}

export function clearSchemeURL(): void {
  startPlugin('iosClearShareFunc')
}
