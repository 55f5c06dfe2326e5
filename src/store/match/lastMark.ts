import { createOwnChange } from '../ownChange'
import { type Id, sameId } from '../records'
import type { WorksDetail } from './types'

/** By the juror's assignment. */
const marks = createOwnChange<true>('mark')
export const noteMark = (businessId: Id): void => marks.note(businessId, true)

/** Works that were just marked would seem to wait for their first mark. */
export const withLastMark = (ask: () => Promise<WorksDetail>): Promise<WorksDetail> =>
  marks.knownTo(
    ask,
    ({ worksJury }, _, id) => !sameId(worksJury?.id, id) || worksJury?.score != null,
  )
