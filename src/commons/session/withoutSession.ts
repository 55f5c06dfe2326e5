import { ownToken } from './ownToken'
import { accessToken, plainPart } from './session'

/** No pattern here looks past the next "<": from each of many open tags it would search the whole text. */
const LOADED = /<(?:img|image|source|video|audio|iframe|embed)\b(?:[^<>"']|"[^"<]*"|'[^'<]*')*>/gi
/** A shorter value only stands for one, in a text about such addresses. */
const NAMED = /(access_token(?:=|%(?:25)*3D))(?:[\w.~+/=-]|%(?:25)*(?:3D|2B|2F)){20,}/gi

/** A token as addresses have it: encoded, once more within another address, or without the signs at its end. */
function writings(token: string): RegExp {
  const code = (sign: string) => `%(?:25)*${sign.charCodeAt(0).toString(16)}`
  const signs = token.replace(/=+$/, '').replace(/\W/g, (sign) => `(?:\\${sign}|${code(sign)})`)
  return new RegExp(`${signs}(?:=|${code('=')})*`, 'gi')
}

/**
 * A text as others may have it. The client's pictures carry the session in their address: whoever reads it there
 * could act as the member. What can't be loaded without it is left out.
 */
export function withoutSession(text: string): string {
  const own = accessToken(ownToken())
  if (!text.includes('access_token') && !(own && text.includes(plainPart(own)))) return text
  const written = own && writings(own)
  const hide = (part: string) => part.replace(NAMED, '$1').replace(written, '')
  const clean = hide(text)
  if (clean === text) return text
  return hide(text.replace(LOADED, (tag) => (hide(tag) === tag ? tag : '')))
}

/** What stands in a JSON, with all its texts as others may have them. */
export const cleanCopy = <V>(json: string): V =>
  JSON.parse(json, (_, part: unknown) =>
    typeof part === 'string' ? withoutSession(part) : part,
  ) as V
