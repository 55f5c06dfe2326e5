const KEY = 'scannedSignIn'

/**
 * Remembers the code of a desktop's sign-in page that the member scanned. A link to the same screen may
 * come from anyone, and would let their desktop in.
 */
export function noteScannedSignIn(scanned: string): string {
  const id = /#\/pclogin\?id=([\w-]+)/.exec(scanned)?.[1] ?? ''
  if (id) sessionStorage.setItem(KEY, id)
  return id
}

export const isScannedSignIn = (id: string): boolean => sessionStorage.getItem(KEY) === id
