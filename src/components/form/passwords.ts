/**
 * Adds up points for length, kinds of characters and their mixtures, and turns the sum into three
 * grades with borders at 50 and 60.
 */
export type Strength = 1 | 2 | 3

/** Rates a password by its length and by the kinds of characters in it. */
export function passwordFraction(password: string): Strength {
  const count = (kind: RegExp) => password.match(kind)?.length ?? 0
  const lower = count(/[a-z]/g)
  const upper = count(/[A-Z]/g)
  const digits = count(/\d/g)
  const others = password.length - lower - upper - digits
  const letters = lower + upper

  let points = lengthPoints(password.length)
  if (letters) points += lower && upper ? 20 : 10
  if (digits) points += digits > 2 ? 20 : 10
  if (others) points += others > 1 ? 25 : 10

  if (lower && upper && digits && others) points += 5
  if (letters && digits && others) points += 3
  if (letters && digits) points += 2

  // "Abcdefg123" gets 10 for length, 20 for letters, 20 for digits and 2 for their mixture: 52, so
  // 2.
  if (points >= 60) return 3
  return points >= 50 ? 2 : 1
}

function lengthPoints(length: number): number {
  if (length <= 5 || length > 20) return 0
  if (length > 11) return 25
  return length > 7 ? 10 : 5
}
