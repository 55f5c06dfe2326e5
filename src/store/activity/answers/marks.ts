export type MarkProblem = 'onliynum' | 'markInputError' | 'mark_error'

/** What is wrong with a typed mark; `limit` is the question's score in hundredths. */
export function markProblem(mark: string, limit: number): MarkProblem | undefined {
  if (Number.parseFloat(mark) < 0) return 'onliynum'
  if (!/^\d+(\.\d)?$/.test(mark)) return 'markInputError'
  return toHundredths(mark) > limit ? 'mark_error' : undefined
}

/** Whether a mark stands in the field that can be sent as it is. */
export const isMark = (mark: string | undefined, limit: number): mark is string =>
  mark !== undefined && markProblem(mark, limit) === undefined

export const toHundredths = (mark: string): number => Math.round(Number(mark) * 100)
