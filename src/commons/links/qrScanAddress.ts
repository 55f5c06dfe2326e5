/**
 * A scanned web link carries a route in the page's query as "routerPath"; the screen that opens links
 * gets it instead. Nothing for any other page address.
 */
export function qrScanAddress({ href, search }: Pick<Location, 'href' | 'search'>): string {
  if (!search.includes('routerPath')) return ''
  const [page = '', first = '', second] = href.split('#')[0]!.split('?')
  const value = (query: string) => query.split('&')[0]!.replace(/^[^=]*=?/, '')
  const link =
    second === undefined
      ? `path1=${value(first)}`
      : `path1=${encodeURIComponent(first)}&path2=${value(second)}`
  const [, organization] = /[?&]organization=([^&?#]*)/.exec(search) ?? []
  const from = organization ? `&organization=${organization}` : ''
  return `${page}#/qrScan?${link}${from}`
}
