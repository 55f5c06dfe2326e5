import { type HttpFailure, isUnanswered } from '@/commons/network/http'
import type { Wanted } from '@/components/list/usePages'
import { allPages } from '@/store/allPages'
import type { Id, Listed } from '@/store/records'
import { settled } from '@/store/settled'

/**
 * Sends a change to a record and brings its list up to date. Resolves with what went wrong. Where the answer
 * got lost, or the record was gone already, the change is made if no record in the whole list `isAsBefore`:
 * `ask` reads it without the filters, behind which a record may lie for reasons of its own.
 */
export async function changeRecord<T extends { id: Id }>(
  post: () => Promise<unknown>,
  refresh: () => Promise<unknown>,
  ask: (wanted: Wanted) => Promise<Listed<T>>,
  isAsBefore: (record: T) => boolean,
): Promise<unknown> {
  const looked = async (reason: HttpFailure) =>
    (isUnanswered(reason) || reason.status === 404) && !(await allPages(ask)).some(isAsBefore)
  const failure: unknown = await settled(post, looked).then(
    () => undefined,
    (reason: unknown) => reason,
  )
  await refresh()
  return failure
}
