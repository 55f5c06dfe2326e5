/** An address that may be opened outside the client; nothing for scripts, other schemes and plain text. */
export function webAddress(text: string): URL | undefined {
  try {
    const url = new URL(text)
    return /^https?:$/.test(url.protocol) ? url : undefined
  } catch {
    return undefined
  }
}

/** An address that may be shared: whoever opens it must not become the member who shared it. */
export const withoutToken = (address: string): string =>
  address.replace(
    /([?&])(?:access_)?token=[^?&#]*(?:&(?:access_)?token=[^?&#]*)*(&?)/gi,
    (_, mark: string, hasMore: string) => (hasMore ? mark : ''),
  )

/** To tell addresses of the client: invitations to live sessions have one slash more than the page. */
export const pageOf = (address: string): string =>
  address.replace(/(index\.html)?([?#].*)?$/s, '').replace(/\/+$/, '/')

/** Joins the parts of an address by one slash each. */
export const joinPath = (root: string, path: string): string =>
  `${root.replace(/\/+$/, '')}/${path.replace(/^\/+/, '')}`

/** An id from outside as one segment of an address, so that it can't reach into other ones. */
export function segment(id: string): string {
  const plain = decoded(id)
  return /^\.*$/.test(plain) ? '' : encodeURIComponent(plain)
}

export function decoded(value: string): string {
  try {
    return decodeURIComponent(value)
  } catch {
    return value
  }
}
