import type { PaperQuestion } from '@/store/activity/examTypes'

/** Papers draw a blank as a line, some as underlined spaces or as empty brackets. */
const LINE = /[_＿]{2,}/g
const SPACE = '(?:\\s|&nbsp;|&emsp;|&ensp;|&#160;)'
const BRACKETS = new RegExp(`[(（【]${SPACE}*[)）】]`, 'g')
const UNDERLINED = new RegExp(`<(?:u|ins|span[^>]*underline)\\b[^>]*>${SPACE}+</`, 'gi')

export function blankCount({ content }: PaperQuestion): number {
  const text = content.replace(UNDERLINED, '__</').replace(/<[^>]*>/g, '')
  return (text.match(LINE) ?? text.match(BRACKETS) ?? ['']).length
}
