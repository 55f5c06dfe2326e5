import type { PaperQuestion } from '@/store/activity/examTypes'

/** Papers draw a blank as a line, some as empty brackets. */
const LINE = /_{2,}/g
const BRACKETS = /[(（](?:\s|&nbsp;|&emsp;)*[)）]/g

export function blankCount({ content }: PaperQuestion): number {
  const text = content.replace(/<[^>]*>/g, '')
  return (text.match(LINE) ?? text.match(BRACKETS) ?? ['']).length
}
