import type { PaperQuestion } from '@/store/activity/examTypes'

/** Papers draw a blank as a line, some as underlined spaces or as empty brackets. */
const NUMBER = '[(（【]?(?:\\d{1,2}|[①-⑳])[)）】]?'
/** A number stands before its blank, or in the middle of it. */
const LINE = new RegExp(`${NUMBER}[_＿]{2,}|[_＿]{2,}(?:${NUMBER}[_＿]{2,})?`, 'g')
const SPACE = '(?:\\s|&nbsp;|&emsp;|&ensp;|&#160;)'
const BRACKETS = new RegExp(`[(（【]${SPACE}*[)）】]`, 'g')
/** Among underlined spaces. Plain digits may be a figure there that is given. */
const MARK = '(?:[①-⑳]|[(（【]\\d{1,2}[)）】])'
const UNDERLINED_SPAN = new RegExp(`<span[^>]*underline[^>]*>((?:${SPACE}|${MARK})+)</span>`, 'gi')
/** Office programs set the spaces in elements of their own. */
const PIECE = `(?:</?(?:span|font|b|strong|em|i)\\b[^>]*>|${SPACE}|${MARK})`
const UNDERLINED = new RegExp(`<(?:u|ins)\\b[^>]*>(${PIECE}+)</(?:u|ins)>`, 'gi')
const SPACES = new RegExp(`${SPACE}+`, 'g')
const LINE_ENDS = /<(?:br|\/(?:p|div|li|td))\b[^>]*>/gi
const TAGS = /<[^>]*>/g
/** Around a blank with a number of its own. No text holds this sign. */
const EDGE = '\uE000'
/** Office programs also cut one blank in pieces. */
const NUMBERED = new RegExp(`(?:__)*${EDGE}__${EDGE}(?:__)*`, 'g')

export function blankCount({ content }: PaperQuestion): number {
  const text = content
    .replace(UNDERLINED_SPAN, asLine)
    .replace(UNDERLINED, asLine)
    .replace(LINE_ENDS, ' ')
    .replace(TAGS, '')
    .replace(NUMBERED, ' __ ')
  return (text.match(LINE) ?? text.match(BRACKETS) ?? ['']).length
}

function asLine(_all: string, inner: string): string {
  const line = inner.replace(TAGS, '').replace(SPACES, '__')
  return /__[^_]|[^_]__/.test(line) ? `${EDGE}__${EDGE}` : line
}
