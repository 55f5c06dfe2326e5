import { clientPage } from '@/commons/addresses/globalMethods'
import { webAddress } from '@/commons/addresses/addresses'

/** On a desktop the links of live sessions are relative, and useless once copied. */
export const wholeLink = (link: string): string =>
  webAddress(link) ? link : clientPage(link.replace(/^\/+/, ''))
