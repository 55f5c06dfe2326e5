import { recordsAPI } from '@/api/profile/records'
import type { Wanted } from '@/components/list/usePages'

/* How the lists of records are asked for: the back end's names for filters and orders stand here alone. */

const order = (isDescending: boolean) => (isDescending ? 'desc' : 'asc')

/** Without the filters that are open. */
const chosen = (fields: Record<string, string | number>) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== ''))

interface StudyFilter {
  finishStatus?: string
  isRequired: string
  isDescending: boolean
}

/** Study records of courses and subjects share one address. */
const study =
  (businessType: 0 | 2) =>
  (wanted: Wanted, { finishStatus = '', isRequired, isDescending }: StudyFilter) => ({
    ...wanted,
    businessType,
    ...chosen({ finishStatus, isRequired }),
    timeOrder: order(isDescending),
  })
export const courseQuery = study(0)
export const subjectQuery = study(2)

export const knowledgeQuery = (wanted: Wanted, auditStatus: string, isDescending: boolean) => ({
  ...wanted,
  ...chosen({ auditStatus }),
  timeOrder: order(isDescending),
})

export function examAddress(
  { page, pageSize }: Wanted,
  { status, type, orderBy }: { status: string; type: string; orderBy: number },
): string {
  const query = { page, pageSize, ...chosen({ status, type }), orderBy }
  const fields = Object.entries(query).map(([name, value]) => [name, String(value)])
  return `${recordsAPI().exam}?${new URLSearchParams(fields)}`
}

export const researchQuery = (wanted: Wanted, status: string, isDescending: boolean) => ({
  ...wanted,
  status: status || 'all',
  timeOrder: order(isDescending),
})

/** Counts 1 what is live and 2 what is to come, unlike the rows that come back. */
export const liveQuery = (wanted: Wanted, status: number | '', isDescending: boolean) => ({
  ...wanted,
  ...chosen({ status }),
  timeOrder: order(isDescending),
})
