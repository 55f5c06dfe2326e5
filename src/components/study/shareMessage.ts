import { clientPage, convertShareUrlURL } from '@/commons/addresses/globalMethods'
import { filterHTMLTag } from '@/commons/format/filters'
import { webAddress } from '@/commons/addresses/addresses'
import type { ShareItem } from '@/components/share/shareInfo'
import type { Id } from '@/store/records'

interface Shared {
  id: Id
  name: string
  description?: string | null | undefined
  cover?: string | undefined
  businessType: number
  /** The page for readers outside the client, up to its query. */
  page: string
  /** The client's own screen, where there is no such page. */
  route: string
}

/** The page for readers outside the client; nothing where the deployment has none. */
export function sharedPage({ id, page }: Pick<Shared, 'id' | 'page'>): string | undefined {
  const address = convertShareUrlURL(`${page.replace(/^\//, '')}id=${encodeURIComponent(id)}`)
  return webAddress(address) && address
}

export function shareMessage({ id, name, cover, description, ...rest }: Shared): ShareItem {
  return {
    id: String(id),
    title: name,
    description: filterHTMLTag(description ?? ''),
    thumb: cover ?? '',
    businessType: rest.businessType,
    media: { webpageUrl: sharedPage({ id, page: rest.page }) ?? clientPage(`#${rest.route}`) },
  }
}
