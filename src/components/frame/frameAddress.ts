import { framedAddress } from '@/commons/addresses/trustedSites'
import { webAddress } from '@/commons/addresses/addresses'

/**
 * The page that a route names, which carries it through `encodeURI`. Nothing that could run as the client,
 * and no session unless somebody vouches for the address.
 */
export function frameAddress(param: string | string[] | undefined, isVouched = false): string {
  try {
    const address = decodeURI(String(param ?? ''))
    return webAddress((isVouched ? framedAddress(address) : address) ?? '')?.href ?? ''
  } catch {
    return ''
  }
}
