import { type HttpFailure, isUnanswered } from '@/commons/network/http'
import { settled } from '@/store/settled'

interface RecordList {
  isLoaded: { value: boolean }
  refresh: () => Promise<unknown>
}

/**
 * Sends a change to a record of a list and brings the list up to date. Resolves with what went wrong. Where
 * the answer got lost, or the record was gone already, `isSeen` looks for the change in the list.
 */
export async function changeRecord(
  post: () => Promise<unknown>,
  list: RecordList,
  isSeen: () => boolean,
): Promise<unknown> {
  const looked = async (reason: HttpFailure) => {
    // A refused one may have left a filtered list for reasons of its own.
    if (!isUnanswered(reason) && reason.status !== 404) return false
    await list.refresh()
    return list.isLoaded.value && isSeen()
  }
  const failure: unknown = await settled(post, looked).then(
    () => undefined,
    (reason: unknown) => reason,
  )
  await list.refresh()
  return failure
}
