import { changeIMGtoHTML } from '@/commons/format/covers'
import { asText } from '@/commons/html/plainText'
import type { StoredFile } from '@/store/sys/fileActions'

/** Emoji are no pictures; the editor writes them as signs. */
const PICTURE = /<img\b[^>]*?\ssrc="([^"]*)"/gi

export const picturesOf = (html: string): string[] =>
  [...html.matchAll(PICTURE)].map(([, source]) => source!.replaceAll('&amp;', '&'))

/** The words of a text; an editor that was emptied leaves markup behind. */
export const wordsOf = (html: string): string => asText(html)

export const isBlank = (html: string): boolean => !picturesOf(html).length && !wordsOf(html)

/** A server may clean what it gets. */
export const isSameText = (one = '', other = ''): boolean =>
  asText(one).replace(/\s+/g, '') === asText(other).replace(/\s+/g, '') &&
  picturesOf(one).length === picturesOf(other).length

/** By their own path: the address of a download would carry the writer's session to every reader. */
export const pictureMarkup = (files: StoredFile[]): string => files.map(changeIMGtoHTML).join('')
