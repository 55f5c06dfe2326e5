import { withoutLoneSigns } from '@/commons/html/loneSigns'
import { xssFilter } from '@/commons/html/xssFilter'

type Html = string | null | undefined

/** What other programs write, in tags that the filter knows. */
const SAME: [RegExp, string][] = [
  [
    /<(\/?)(?:section|article|fig(?:ure|caption)|address|header|footer|main|aside|nav|details|summary|form|fieldset|legend)\b/gi,
    '<$1div',
  ],
  [/<(\/?)h[56]\b/gi, '<$1h4'],
  [/<(\/?)tfoot\b/gi, '<$1tbody'],
  [/<hr\b/gi, '<p style="border-top: 1px solid #ccc"></p'],
  // A drawing doesn't pass the filter; its empty frame would be a gap.
  [/<\/?svg\b[^<>]*>/gi, ''],
]

const LOOKS: Record<string, [tag: string, style: string]> = {
  s: ['span', 'text-decoration: line-through'],
  del: ['span', 'text-decoration: line-through'],
  strike: ['span', 'text-decoration: line-through'],
  ins: ['span', 'text-decoration: underline'],
  mark: ['span', 'background: #ff0'],
  center: ['div', 'text-align: center'],
}
const LOOK = new RegExp(
  `<(/?)(${Object.keys(LOOKS).join('|')})((?:\\s+[\\w-]+=[^<>]*)?)\\s*>`,
  'gi',
)

/** How office programs write a raised or lowered figure. */
const MOVED = /position:\s*relative;\s*top:\s*(-?)\d[\d.]*pt/gi

function inKnownTags(html: Html, isQuestion?: boolean): string {
  const written = String(html ?? '')
  if (!written.includes('<')) return written
  const signed = withoutLoneSigns(written, isQuestion)
  return SAME.reduce((text, [tag, known]) => text.replace(tag, known), signed)
    .replace(MOVED, (_, isUp: string) => `vertical-align: ${isUp ? 'super' : 'sub'}`)
    .replace(LOOK, (_, end: string, name: string, attributes: string) => {
      const [tag, style] = LOOKS[name.toLowerCase()]!
      return end ? `</${tag}></${tag}>` : `<${tag} style="${style}"><${tag}${attributes}>`
    })
}

/** What a member wrote, safe to show. */
export const memberHtml = (html: Html): string => xssFilter(inKnownTags(html), 'member')

/** What the organisation wrote, safe to show. */
export const organisationHtml = (html: Html): string => xssFilter(inKnownTags(html), 'content')

/** A question, an option or an explanation of the organisation's: it may ask for tags. */
export const questionHtml = (html: Html): string => xssFilter(inKnownTags(html, true), 'content')

/** The same in a box that asks something: nothing in it may come late, or lead away. */
export const boxHtml = (html: Html): string => xssFilter(inKnownTags(html), 'box')

/** A sheet of the organisation's, such as a certificate: everything keeps its size and place. */
export const sheetHtml = (html: Html): string => xssFilter(html, 'sheet')

/** Where a line ends in what becomes a single one. */
const LINE_ENDS = /<(?:br|\/(?:p|div|li|h\d|t[dhr]))\b/gi

/** The words of a text with their emoji, without links, pictures and looks of its own. */
export const briefHtml = (html: Html): string =>
  xssFilter(inKnownTags(html).replace(LINE_ENDS, ' $&'), 'brief')
