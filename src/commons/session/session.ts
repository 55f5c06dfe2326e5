/** The session token reads "Bearer__" and the access token. Either may hold any further "__" or "=". */

const after = (text: string, mark: string) => {
  const at = text.indexOf(mark)
  return at < 0 ? '' : text.slice(at + mark.length)
}

/** The token that the last run left in local storage. */
export const storedToken = (): string => after(localStorage.getItem('save_cookie') ?? '', '=')

/**
 * Whether what local storage keeps for the next start goes with that session: another tab may have signed
 * somebody else in.
 */
export const isStored = (authorization: string | null): boolean =>
  storedToken() === (authorization ?? '')

export const accessToken = (authorization?: string | null): string =>
  after(authorization ?? '', '__')

/** The longest part of a token that is the same however it is encoded. */
export const plainPart = (token: string): string =>
  token.split(/\W/).reduce((best, part) => (part.length > best.length ? part : best))

/** The token that an outside page handed over in the page's own address. */
export function tokenOfAddress(address = window.location.href): string {
  const [, token = ''] = /[?&#]token=([^&#]*)/.exec(address) ?? []
  return token && `Bearer__${token}`
}
