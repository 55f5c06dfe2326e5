/** The same numbers each time, so that a failure can be looked at. */
export function dice(seed: number) {
  let state = seed * 7919
  return (sides: number): number => {
    state = (state * 48_271) % 2_147_483_647
    return state % sides
  }
}

/** A number of its own for each text, to throw dice by. */
export const numberOf = (text: string): number =>
  [...text].reduce((sum, letter) => (sum * 31 + letter.codePointAt(0)!) % 99_991, 7) + 1
