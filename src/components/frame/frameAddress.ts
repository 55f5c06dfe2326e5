import { webAddress } from '@/commons/utils/addresses'

/** The page that a route names, which carries it through `encodeURI`. Nothing that could run as the client. */
export function frameAddress(param: string | string[] | undefined): string {
  try {
    return webAddress(decodeURI(String(param ?? '')))?.href ?? ''
  } catch {
    return ''
  }
}
