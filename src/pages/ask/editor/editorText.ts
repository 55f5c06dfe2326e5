import { type Markup, asText } from '@/commons/html/plainText'
import { picturesOf, toEditor } from '@/components/editor/markup'

/** The words of a text; an editor that was emptied leaves markup behind. */
export const wordsOf = (html: string): string => asText(toEditor(html))

/** As the editor counts them: a new line costs nothing. */
export const isTooLong = (html: string, most: number): boolean =>
  [...wordsOf(html).replaceAll('\n', '')].length > most

export const isBlank = (html: string): boolean => !picturesOf(html).length && !wordsOf(html)

const isSameText = (one: string, other: string): boolean =>
  asText(one).replace(/\s+/g, '') === asText(other).replace(/\s+/g, '') &&
  picturesOf(one).length === picturesOf(other).length

/** A server may clean what it gets: what the device has of the same text is no older one. */
export const sameAsKept = (kept: Markup | undefined, there: Markup): Markup =>
  kept !== undefined && isSameText(kept, there) ? kept : there
