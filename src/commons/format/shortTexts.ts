/** No screen uses it; the platform knows its name. */

const UNITS = ['KB', 'MB', 'GB'] as const

export function byte2Cover(bytes: number): string {
  if (bytes < 1024) return `${bytes}B`
  const power = bytes < 1024 ** 2 ? 1 : bytes < 1024 ** 3 ? 2 : 3
  return `${(bytes / 1024 ** power).toFixed(1)}${UNITS[power - 1]}`
}

/** Masks who an e-mail address belongs to; its domain stays readable. */
export function hideEmailName(address?: string): string {
  if (!address) return ''
  const at = address.lastIndexOf('@')
  const name = at < 0 ? address : address.slice(0, at)
  const domain = at < 0 ? '' : address.slice(at)
  if (name.length < 3) return domain
  const shown = name.length < 6 ? 1 : 2
  return name.slice(0, shown) + '*'.repeat(name.length - 2 * shown) + name.slice(-shown) + domain
}

export const hidePhoneNumber = (number?: string): string =>
  number ? `${number.slice(0, 3)}****${number.slice(7)}` : ''
