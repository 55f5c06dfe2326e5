import { rootVm } from '@/commons/session/setVm'
import { kept } from '@/platform/storage'
import type { PracticeResult } from '@/store/activity/practiceActions'
import { type Id, sameId } from '@/store/records'
import type { PracticeQuestion } from './question'

/** A paper as it was handed in. No request gives it again. */
export interface PracticeReport {
  practiceId: Id
  name: string
  result: PracticeResult
  questions: PracticeQuestion[]
}

const key = () => `practice_report_${rootVm.global.currentUser?.id ?? ''}`

let last: { key: string; report: PracticeReport } | undefined

export function keepReport(report: PracticeReport): void {
  last = { key: key(), report }
  try {
    sessionStorage.setItem(last.key, JSON.stringify(report))
  } catch {
    // Too long to survive a reload.
    sessionStorage.removeItem(last.key)
  }
}

/** The member's last report, if it is of that paper. */
export function lastReport(practiceId: Id): PracticeReport | undefined {
  const report = last?.key === key() ? last.report : kept<PracticeReport>(key(), sessionStorage)
  return sameId(report?.practiceId, practiceId) ? report : undefined
}
