import { texts } from '@/i18n'

/** The word for a member's progress; empty for an unknown code. */
export function statusText(code: number | undefined): string {
  const words: Partial<Record<number, string>> = texts.studyStrings.sectionStatus
  return (code !== undefined && words[code]) || ''
}

/** Colours of the state button: orange, green and grey. */
const COLOURS: Partial<Record<number, number>> = { 0: 3, 1: 1, 2: 4, 4: 4 }

export const statusColour = (code: number | undefined): number | undefined => COLOURS[code ?? -1]
