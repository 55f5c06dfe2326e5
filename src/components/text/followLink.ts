import { jumpToUrl } from '@/commons/links'

/** For clicks on written text: a link in it must not put another page in the client's place. */
export function followLink(event: MouseEvent): void {
  const link = (event.target as Element).closest('a')
  const address = link?.getAttribute('href')
  if (!link || !address) return
  // What lies around the text may lead somewhere itself.
  event.stopPropagation()
  if (/^(?:mailto|tel):/i.test(address)) return
  event.preventDefault()
  void jumpToUrl(link.href, link.textContent)
}
