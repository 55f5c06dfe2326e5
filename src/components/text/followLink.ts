import { jumpToUrl } from '@/commons/links/links'

/** For clicks on written text: no link in it may put another page in the client's place. */
export function followLink(event: MouseEvent, isByMember: boolean): void {
  const link = (event.target as Element).closest('a')
  if (!link) return
  // What lies around the text may lead somewhere itself.
  event.stopPropagation()
  const address = link.getAttribute('href')?.trim() ?? ''
  if (/^(?:mailto|tel):/i.test(address)) return
  event.preventDefault()
  // The text may have been written for another page, with marks of its own.
  if (!address || /^#(?!\/)/.test(address)) return
  void jumpToUrl(link.href, link.textContent.trim(), '', '', isByMember)
}
