import { withoutPartings } from '@/commons/format/unseenSigns'
import type { Markup } from '@/commons/html/plainText'
import { withoutSession } from '@/commons/session/withoutSession'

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
