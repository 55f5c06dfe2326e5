import { caughtUp } from '../caughtUp'
import { type Id, sameId } from '../records'
import type { WorksDetail } from './types'

/** The juror's assignment that they marked last, and when. */
let last: { businessId?: Id; at: number } = { at: 0 }

export const noteMark = (businessId: Id): void => void (last = { businessId, at: Date.now() })

/** Works that were just marked would seem to wait for their first mark. */
export const withLastMark = (ask: () => Promise<WorksDetail>): Promise<WorksDetail> =>
  caughtUp(
    last.at,
    ask,
    ({ worksJury }) => !sameId(worksJury?.id, last.businessId) || worksJury?.score != null,
  )
