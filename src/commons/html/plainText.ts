import { withoutSession } from '../session/withoutSession'

declare const made: unique symbol
/** What goes to places where markup is read. Only `asMarkup` and the editor make it: typed text would lose words. */
export type Markup = string & { readonly [made]: true }

/** Typed text, for a place where markup is read. */
export const asMarkup = (text: string): Markup =>
  withoutSession(text)
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')
    .replace(/\r?\n/g, '<br>') as Markup

/** A break that ends a block begins no line of its own. */
const LINE_ENDS = /<br\b[^<>]*>(?!<\/(?:p|div|li|h\d|section)>)|<\/(?:p|div|li|h\d|section|tr)>/gi

/** What a reader sees of a markup, with its lines, to be changed as text. */
export function asText(html: string): string {
  const lined = html.replace(/\r?\n/g, ' ').replace(LINE_ENDS, '$&\n')
  const { body } = new DOMParser().parseFromString(lined, 'text/html')
  for (const hidden of body.querySelectorAll('script, style')) hidden.remove()
  return (body.textContent ?? '')
    .replace(/\u00a0/g, ' ')
    .replace(/\n /g, '\n')
    .trim()
}
