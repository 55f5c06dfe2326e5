import { webAddress } from '@/commons/addresses/addresses'
import { organisationHtml } from '@/components/text/textHtml'

export interface NoticeTarget {
  url: string
  title: string
}

/** Where a notice leads: to the first link in its text that names a page. */
export function noticeTarget(content: string | null | undefined): NoticeTarget | undefined {
  const page = new DOMParser().parseFromString(organisationHtml(content ?? ''), 'text/html')
  for (const link of page.querySelectorAll<HTMLAnchorElement>('a[href]')) {
    // A mark within the text is no page.
    const isMark = /^(#(?!\/)|$)/.test(link.getAttribute('href')!.trim())
    if (!isMark && webAddress(link.href)) return { url: link.href, title: link.text }
  }
  return undefined
}
