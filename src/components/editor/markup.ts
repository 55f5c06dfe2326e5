import { withoutPartings } from '@/commons/format/unseenSigns'
import { changeIMGtoHTML } from '@/commons/format/covers'
import type { Markup } from '@/commons/html/plainText'
import { withoutSession } from '@/commons/session/withoutSession'
import type { StoredFile } from '@/store/sys/fileActions'

/** Readers see a line without words only by the break in it; to the editor that would be one line more. */
const BREAK_ALONE = /(<(?:p|div)\b[^<>]*>)<br\b[^<>]*>(?=<\/(?:p|div)>)/gi
const EMPTY_LINE = /(<(p|div)\b[^<>]*>)(?=<\/\2>)/gi

/** With what stands right behind it. */
const LINK = /(<a\b[^<>]*? href=")([^"]*)("[^>]*>)(.*?)<\/a>((?:&amp;|[\w%/?#=+~.:@-])*[\w/=])?/g
const SCHEME = /^(?:https?:\/\/|mailto:)/i
const NEEDS_SCHEME = /^(?:www\.|[\w.+-]+@[\w.-]*$)/i
/** A whole one, and nothing else: dots stand for what isn't shown. */
const ADDRESS = /^(?:https?:\/\/(?![^/]*@)|mailto:)(?!.*(?:[^ -~]|\.\.|&nbsp;))[^\s"'<>]+$/i

/**
 * Whoever corrects an address in the editor changes what the link says, not where it leads, and what they type at its
 * end stands behind it.
 */
function corrected(
  link: string,
  start: string,
  target: string,
  end: string,
  text: string,
  behind = '',
): string {
  const words = text.replace(/<[^<>]*>/g, '')
  const said = (NEEDS_SCHEME.test(words) ? (SCHEME.exec(target)?.[0] ?? '') : '') + words
  // A new end only follows where the old one is gone, and begins alike: a date may stand behind a path.
  const gone = target.startsWith(said) ? target.slice(said.length) : ''
  const added = gone && /^\w/.test(gone) === /^\w/.test(behind) ? behind : ''
  const address = said + added
  const isSame = address === target || `${address}/` === target
  if (!words || isSame || !ADDRESS.test(address)) return link
  return `${start}${address}${end}${text}${added}</a>${behind.slice(added.length)}`
}

/** Stored texts name an emoji as "&#xemoji5;", which HTML would read as a broken character. */
export const toEditor = (html: string): string =>
  withoutSession(html)
    .replace(/&(#xemoji\d+;)/g, '&amp;$1')
    .replace(BREAK_ALONE, '$1')

export const fromEditor = (html: string): Markup =>
  stored(
    withoutPartings(html)
      .replace(/&amp;(#xemoji\d+;)/g, '&$1')
      .replace(EMPTY_LINE, '$1<br>')
      .replace(LINK, corrected),
  )

/** What was written in an editor before, to be gone on with. */
export const stored = (html: string | null | undefined): Markup =>
  withoutSession(html ?? '') as Markup

/** Emoji are no pictures; the editor writes them as signs. */
const PICTURE = /<img\b[^>]*?\ssrc="([^"]*)"/gi

export const picturesOf = (html: string): string[] =>
  [...html.matchAll(PICTURE)].map(([, source]) => source!.replaceAll('&amp;', '&'))

/** By their own path: the address of a download would carry the writer's session to every reader. */
export const pictureMarkup = (files: StoredFile[]): Markup =>
  stored(files.map(changeIMGtoHTML).join(''))
