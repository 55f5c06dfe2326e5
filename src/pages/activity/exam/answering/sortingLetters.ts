export type LetterProblem = 'onliAZ' | 'errInput' | 'eHasRe'

/** The letters of a typed order that can stand, and what was wrong with the others. */
export function sortingLetters(text: string, known: string[]) {
  // Input methods also write letters at the width of a Chinese character.
  const typed = [...text.normalize('NFKC').toUpperCase().replace(/\s/g, '')]
  let problem: LetterProblem | undefined
  const letters = typed.filter((letter, place) => {
    const found = problemOf(letter, typed.indexOf(letter) < place, known)
    problem ??= found
    return !found
  })
  return { letters: letters.join(''), problem }
}

function problemOf(letter: string, isRepeated: boolean, known: string[]) {
  if (!/^[A-Z]$/.test(letter)) return 'onliAZ'
  if (!known.includes(letter)) return 'errInput'
  return isRepeated ? 'eHasRe' : undefined
}
