import { STATE } from '@/components/button/state'
import { texts } from '@/i18n'

/** The word for a member's progress; empty for an unknown code. */
export function statusText(code: number | undefined): string {
  const words: Partial<Record<number, string>> = texts.studyStrings.sectionStatus
  return (code !== undefined && words[code]) || ''
}

const { waiting, running, over } = STATE
const COLOURS: Partial<Record<number, number>> = { 0: waiting, 1: running, 2: over, 4: over }

export const statusColour = (code: number | undefined): number | undefined => COLOURS[code ?? -1]
