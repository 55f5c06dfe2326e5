/** Tasks of courses and subjects, and those of training classes, are judged in different ways. */
export type ReviewKind = 'study' | 'class'

const scores = {
  study: /^\d{1,3}(\.\d)?$/,
  class: /^\d{1,3}$/,
}

/** In tenths; empty where none is given, and nothing for what is no score. */
export function toTenths(typed: string, kind: ReviewKind): number | '' | undefined {
  const text = typed.trim()
  if (!text) return ''
  const score = Number(text)
  const least = kind === 'class' ? 1 : 0
  if (!scores[kind].test(text) || score < least || score > 100) return undefined
  return Math.round(score * 10)
}
