import type { ExamAttempt } from '@/store/comment/componentActions'

/** Scores travel in hundredths; a paper that isn't marked has none. */
export const getExamRecordScore = ({ score }: Pick<ExamAttempt, 'score'>): string =>
  score === null || score === undefined ? '' : String(score / 100)
