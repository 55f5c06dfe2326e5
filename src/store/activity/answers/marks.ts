import { keep, kept } from '@/platform/storage'
import type { Id } from '../../records'

/** Marks in points, as typed, that the server doesn't have yet. Each marked paper has its own. */
export function openMarks(recordId: Id) {
  const key = `exam_markpaper_records.${recordId}`
  const marks = kept<Record<string, string>>(key) ?? {}

  return {
    of: (id: Id): string | undefined => marks[id],
    /** An empty mark takes an earlier one away. */
    set(id: Id, mark: string): void {
      if (mark) marks[id] = mark
      else delete marks[id]
      keep(key, JSON.stringify(marks))
    },
    forget: (): void => localStorage.removeItem(key),
  }
}

export type MarkProblem = 'onliynum' | 'markInputError' | 'mark_error'

/** What is wrong with a typed mark; `limit` is the question's score in hundredths. */
export function markProblem(mark: string, limit: number): MarkProblem | undefined {
  if (Number.parseFloat(mark) < 0) return 'onliynum'
  if (!/^\d+(\.\d)?$/.test(mark)) return 'markInputError'
  return toHundredths(mark) > limit ? 'mark_error' : undefined
}

export const toHundredths = (mark: string): number => Math.round(Number(mark) * 100)
