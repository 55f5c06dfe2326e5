import { parsedJson } from '@/platform/json'
import { keepMember } from '@/platform/storage'
import { mirrorSoon } from './mirror'
import { startPlugin } from '../plugin/plugins'

const DAY = 86_400_000

interface CookieOptions {
  /** Days from now, or a date. Without it the cookie ends with the browser's session. */
  expires?: number | Date
  path?: string
  [attribute: string]: unknown
}

interface Converter {
  read?: (value: string, name: string) => string
  write?: (value: unknown, name: string) => string
}

function decodeEscapes(text: string): string {
  try {
    return text.replace(/(?:%[\dA-F]{2})+/gi, decodeURIComponent)
  } catch {
    return text
  }
}

/** Escapes a text but leaves the characters in the clear that cookies may hold. */
const encodeSparing = (text: string, clear: RegExp) =>
  encodeURIComponent(text).replace(clear, decodeURIComponent)

const CLEAR_IN_VALUE = /%(?:2[346B]|3[ACDEF]|40|5[BDE]|60|7[BCD]|2F)/g
const CLEAR_IN_NAME = /%(?:2[346B]|5E|60|7C)/g

/**
 * Cookies with copies: web views may lose the cookies of local pages, so the last one written is also
 * kept in local storage and in the native shell.
 */
function utility(converter: Converter) {
  const defaults: CookieOptions = {}

  function set(name: string, value: unknown, options: CookieOptions = {}): string {
    const attributes: CookieOptions = { path: '/', ...defaults, ...options }
    const { expires } = attributes
    if (expires !== undefined) {
      const date = typeof expires === 'number' ? new Date(Date.now() + expires * DAY) : expires
      Object.assign(attributes, { expires: date.toUTCString() })
    }
    const plain = plainText(value)
    const written = converter.write
      ? converter.write(plain, name)
      : encodeSparing(plain, CLEAR_IN_VALUE)
    const safeName = encodeSparing(name, CLEAR_IN_NAME).replace(/[()]/g, escape)
    const tail = Object.entries(attributes)
      .filter(([, attribute]) => attribute)
      .map(([key, attribute]) =>
        attribute === true ? `; ${key}` : `; ${key}=${String(attribute)}`,
      )
    keepCopies(safeName, written)
    return (document.cookie = `${safeName}=${written}${tail.join('')}`)
  }

  function all(): Record<string, string> {
    const found: Record<string, string> = {}
    for (const pair of document.cookie ? document.cookie.split('; ') : []) {
      const [rawName = '', ...rest] = pair.split('=')
      const name = decodeEscapes(rawName)
      const raw = rest.join('=').replace(/^"(.*)"$/, '$1')
      found[name] ??= converter.read ? converter.read(raw, name) : decodeEscapes(raw)
    }
    return found
  }

  function get(): Record<string, string>
  function get(name: string): string
  function get(name?: string): string | Record<string, string> {
    return (name === undefined ? all() : all()[name]) || savedCopy()
  }

  function getJSON(name?: string): unknown {
    if (name !== undefined) return jsonOrText(get(name))
    return Object.fromEntries(Object.entries(all()).map(([key, text]) => [key, jsonOrText(text)]))
  }

  return {
    set,
    get,
    getJSON,
    defaults,
    remove: (name: string, options?: CookieOptions) => set(name, '', { ...options, expires: -1 }),
    withConverter: (other: Converter | NonNullable<Converter['read']>) =>
      utility(typeof other === 'function' ? { read: other } : other),
  }
}

const savedCopy = () => localStorage.getItem('save_cookie') ?? ''

function plainText(value: unknown): string {
  const json = JSON.stringify(value) ?? ''
  return /^[{[]/.test(json) ? json : String(value)
}

function jsonOrText(text: string): unknown {
  const value = parsedJson(text)
  return value === undefined ? text : value
}

function keepCopies(name: string, value: string): void {
  const copy = `${name}=${value}`
  keepMember('save_cookie', copy)
  try {
    startPlugin('setCookie', { androidParams: [copy], iosParams: [value] })
    mirrorSoon()
  } catch {
    // The page's own cookie still stands.
  }
}

export const Cookies = utility({})
