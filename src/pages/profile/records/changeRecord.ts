import { HttpFailure } from '@/commons/network/http'
import { isUnanswered } from '@/store/answered'

interface RecordList {
  isLoaded: { value: boolean }
  refresh: () => Promise<unknown>
}

/**
 * Sends a change to a record of a list and brings the list up to date. Resolves with what went wrong. Where
 * the answer got lost, or the record was gone already, the list knows better: `isSeen` looks for the change there.
 */
export async function changeRecord(
  sending: Promise<unknown>,
  list: RecordList,
  isSeen: () => boolean,
): Promise<unknown> {
  const failure: unknown = await sending.then(
    () => undefined,
    (reason: unknown) => reason,
  )
  await list.refresh()
  if (!failure) return undefined
  const isUnclear =
    failure instanceof HttpFailure && (isUnanswered(failure) || failure.status === 404)
  return isUnclear && list.isLoaded.value && isSeen() ? undefined : failure
}
