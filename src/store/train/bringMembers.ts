import { type Listed, listOf } from '../records'

/** Whoever has left the company may be sent without a record. Their row stays, and so do all others. */
export async function bringMembers<R extends Listed<{ member: object }>>(
  reply: Promise<R>,
): Promise<R> {
  const found = await reply
  for (const row of listOf<{ member: object }>(found)) row.member ??= {}
  return found
}
