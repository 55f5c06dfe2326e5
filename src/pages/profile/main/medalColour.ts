/** What a grade may be called after. */
const NAMED: [word: RegExp, colour: string][] = [
  [/铜|bronze/i, '#a8622c'],
  [/银|silver/i, '#66758a'],
  [/白金|[铂钻]|platinum|diamond/i, '#0b7f9e'],
  [/金|gold/i, '#a87400'],
]
const OTHERS = ['var(--c-warn)', 'var(--c-accent)', 'var(--c-good)', 'var(--c-danger)', '#7a3fc4']

/** Of the medal for a grade without a picture: the same name always has the same one. */
export function medalColour(grade: unknown): string {
  const name = String(grade ?? '')
  const named = NAMED.find(([word]) => word.test(name))
  const sum = [...name].reduce((all, letter) => all + letter.codePointAt(0)!, 0)
  return named?.[1] ?? OTHERS[sum % OTHERS.length]!
}
