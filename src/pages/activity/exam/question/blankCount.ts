import type { PaperQuestion } from '@/store/activity/examTypes'

/** Papers draw a blank as a line, some as underlined spaces or as empty brackets. */
const NUMBER = '[(（【]?(?:\\d{1,2}|[①-⑳])[)）】]?'
/** A number stands before its blank, or in the middle of it. */
const LINE = new RegExp(`${NUMBER}[_＿]{2,}|[_＿]{2,}(?:${NUMBER}[_＿]{2,})?`, 'g')
const SPACE = '(?:\\s|&nbsp;|&emsp;|&ensp;|&#160;)'
const BRACKETS = new RegExp(`[(（【]${SPACE}*[)）】]`, 'g')
/** In the middle of underlined spaces. Plain digits may be a figure there that is given. */
const MARK = '(?:[①-⑳]|[(（【]\\d{1,2}[)）】])'
const UNDERLINED_SPAN = new RegExp(
  `<span[^>]*underline[^>]*>(${SPACE}+(?:${MARK}${SPACE}+)?)</span>`,
  'gi',
)
/** Office programs set the spaces in elements of their own. */
const PIECES = `(?:</?(?:span|font|b|strong|em|i)\\b[^>]*>|${SPACE})+`
const UNDERLINED = new RegExp(
  `<(?:u|ins)\\b[^>]*>(${PIECES}(?:${MARK}${PIECES})?)</(?:u|ins)>`,
  'gi',
)
const SPACES = new RegExp(`${SPACE}+`, 'g')
const LINE_ENDS = /<(?:br|\/(?:p|div|li|td))\b[^>]*>/gi
const TAGS = /<[^>]*>/g

export function blankCount({ content }: PaperQuestion): number {
  const text = content
    .replace(UNDERLINED_SPAN, asLine)
    .replace(UNDERLINED, asLine)
    .replace(LINE_ENDS, ' ')
    .replace(TAGS, '')
  return (text.match(LINE) ?? text.match(BRACKETS) ?? ['']).length
}

const asLine = (_all: string, inner: string) => inner.replace(TAGS, '').replace(SPACES, '__')
