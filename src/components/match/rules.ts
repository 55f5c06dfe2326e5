import type { CompetitionProcess } from '@/store/match/types'

type Shown = Pick<CompetitionProcess, 'isLast' | 'isFinish'>

/** A stage's result shows once it is over, that of the last one only with the whole competition. */
export const showsResult = (stage: Shown | null | undefined, isCompetitionOver: unknown): boolean =>
  Boolean(stage?.isLast ? isCompetitionOver : stage?.isFinish)

/** Scores travel in hundredths of a point: 8650 is written 86.5. */
export const scoreText = (hundredths: number | null | undefined): string =>
  String(Math.round(hundredths ?? 0) / 100)

/** The audience's score with one decimal, and how much of its scale it fills, in percent. */
export function audienceScore(hundredths: number | null | undefined, isOfHundred: unknown) {
  const score = Number(hundredths) || 0
  return { text: (score / 100).toFixed(1), share: score / (isOfHundred ? 100 : 10) }
}
