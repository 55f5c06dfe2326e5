import { withoutPartings } from '@/commons/format/unseenSigns'
import { changeIMGtoHTML } from '@/commons/format/covers'
import type { Markup } from '@/commons/html/plainText'
import { withoutSession } from '@/commons/session/withoutSession'
import type { StoredFile } from '@/store/sys/fileActions'

/** Readers see a line without words only by the break in it; to the editor that would be one line more. */
const BREAK_ALONE = /(<(?:p|div)\b[^<>]*>)<br\b[^<>]*>(?=<\/(?:p|div)>)/gi
const EMPTY_LINE = /(<(p|div)\b[^<>]*>)(?=<\/\2>)/gi

/** Stored texts name an emoji as "&#xemoji5;", which HTML would read as a broken character. */
export const toEditor = (html: string): string =>
  withoutSession(html)
    .replace(/&(#xemoji\d+;)/g, '&amp;$1')
    .replace(BREAK_ALONE, '$1')

export const fromEditor = (html: string): Markup =>
  stored(
    withoutPartings(html)
      .replace(/&amp;(#xemoji\d+;)/g, '&$1')
      .replace(EMPTY_LINE, '$1<br>'),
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
