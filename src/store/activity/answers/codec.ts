import type { AnswerState, ExamQuestionType, PaperQuestion } from '../examTypes'

/** An answer as the screens edit it: a list for multiple choice, letters for sorting, else a text. */
export type Answer = AnswerState['answer']

const A = 65

/** An answer as it travels and is kept: one text, empty when nothing is answered. */
export function toWire(type: ExamQuestionType, answer: Answer): string {
  if (Array.isArray(answer)) return answer.filter(Boolean).join(',')
  if (type !== 8) return answer
  const letters = answer.toUpperCase().match(/[A-Z]/g) ?? []
  return letters.map((letter) => letter.charCodeAt(0) - A).join('|')
}

export function fromWire(type: ExamQuestionType, wire: string | number | null | undefined): Answer {
  const text = String(wire ?? '')
  if (type === 2) return text.split(',').filter(Boolean)
  if (type !== 8) return text
  // Letters come from clients that keep what was typed.
  if (/^[a-z]+$/i.test(text)) return text.toUpperCase()
  const places = text.split('|').filter(Boolean)
  return places.map((place) => String.fromCharCode(A + Number(place))).join('')
}

/** A reading question is answered as soon as one of its own questions is. */
export const isAnswered = ({ subs, answerRecord }: PaperQuestion): boolean =>
  subs ? subs.some(isAnswered) : answerRecord.answer.length > 0

const BETWEEN_BLANKS = '@answer@'

export function toBlanks(answer: Answer, count: number): string[] {
  const texts = String(answer).split(BETWEEN_BLANKS)
  return Array.from({ length: Math.max(count, texts.length) }, (_, place) => texts[place] ?? '')
}

export function fromBlanks(blanks: string[]): string {
  const texts = blanks.map((text) => text.replaceAll(BETWEEN_BLANKS, ''))
  return texts.some(Boolean) ? texts.join(BETWEEN_BLANKS) : ''
}
