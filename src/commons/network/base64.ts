/** No screen uses it; the platform knows its name. */

const keyStr = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/='

/**
 * Base64 as the platform's servers read it: a character beyond the basic plane travels as two groups
 * of three bytes, so `TextEncoder` is no substitute.
 */
export const Base64 = {
  keyStr,

  encode(text: string): string {
    return btoa(Base64.utf8_encode(text))
  },

  decode(base64: string): string {
    const characters = base64.replace(/[^A-Za-z0-9+/=]/g, '')
    const groups = characters.match(/.{1,4}/g) ?? []
    return Base64.utf8_decode(groups.map(bytesOf).join(''))
  },

  /** One character a byte. */
  utf8_encode(text: string): string {
    return text
      .replaceAll('\r\n', '\n')
      .split('')
      .map((unit) => String.fromCharCode(...bytesOfUnit(unit.charCodeAt(0))))
      .join('')
  },

  utf8_decode(bytes: string): string {
    const low = (at: number) => bytes.charCodeAt(at) & 63
    let text = ''
    for (let at = 0; at < bytes.length;) {
      const first = bytes.charCodeAt(at)
      if (first < 128) {
        text += String.fromCharCode(first)
        at += 1
      } else if (first > 191 && first < 224) {
        text += String.fromCharCode(((first & 31) << 6) | low(at + 1))
        at += 2
      } else {
        text += String.fromCharCode(((first & 15) << 12) | (low(at + 1) << 6) | low(at + 2))
        at += 3
      }
    }
    return text
  },
}

function bytesOfUnit(unit: number): number[] {
  if (unit < 128) return [unit]
  if (unit < 2048) return [192 | (unit >> 6), 128 | (unit & 63)]
  return [224 | (unit >> 12), 128 | ((unit >> 6) & 63), 128 | (unit & 63)]
}

function bytesOf(group: string): string {
  const [a = 0, b = 0, c = 0, d = 0] = [...group].map((character) => keyStr.indexOf(character))
  const first = String.fromCharCode(((a << 2) | (b >> 4)) & 255)
  if (c === 64) return first
  const second = String.fromCharCode(((b << 4) | (c >> 2)) & 255)
  return d === 64 ? first + second : first + second + String.fromCharCode(((c << 6) | d) & 255)
}
