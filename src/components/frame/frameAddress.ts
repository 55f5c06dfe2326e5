import { framedAddress } from '@/commons/addresses/trustedSites'
import { webAddress } from '@/commons/addresses/addresses'

/** The page that a route names, which carries it through `encodeURI`. Nothing that could run as the client. */
export function frameAddress(param: string | string[] | undefined): string {
  try {
    return webAddress(framedAddress(decodeURI(String(param ?? ''))) ?? '')?.href ?? ''
  } catch {
    return ''
  }
}
