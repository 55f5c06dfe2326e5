/** Where the stones of the ladder stand, for a map 375 wide; it begins anew after six. */
const ACROSS = [104, 278, 84, 262, 112, 290]
/** From one stone up to the next. */
export const STEP = 112

const acrossOf = (place: number) => ACROSS[place % ACROSS.length]!

export const leftOf = (place: number) => `${(acrossOf(place) / 375) * 100}%`

/** The way from a stone up to the next one, in a picture as high as a step. */
export function roadFrom(place: number): string {
  const [from, to] = [acrossOf(place), acrossOf(place + 1)]
  return `M${from} ${STEP}C${from} ${STEP - 72} ${to} 72 ${to} 0`
}
