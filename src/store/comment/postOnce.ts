import { filterHTMLTag } from '@/commons/format/filters'
import { openWork } from '@/commons/keeping/work'
import type { HttpFailure } from '@/commons/network/http'
import { signedInMember } from '@/commons/session/signedInMember'
import { answered, isUnanswered } from '../answered'
import { type Id, sameId } from '../records'
import type { Remark } from './types'

interface Posting<P> {
  /** What is written about. */
  about: Id[]
  content: string
  /** The newest remarks there. */
  read: () => Promise<Remark[]>
  post: () => Promise<P>
}

interface Sent {
  content: string
  /** The member had said the same before. */
  known: string[]
}

/** Pictures have no words. */
const wordsOf = (content: string) =>
  filterHTMLTag(content).replaceAll('&nbsp;', ' ').replace(/\s+/g, '') || content

/**
 * Posts a remark. Where no answer comes it looks whether the remark is there, now or when the member sends the
 * same once more, even after a new start of the app.
 */
export async function postOnce<P>({
  about,
  content,
  read,
  post,
}: Posting<P>): Promise<P | undefined> {
  const work = await openWork<{ sent: Sent }>('posted', ...about)
  const same = async () =>
    (await read())
      .filter((one) => sameId(one.memberId, signedInMember()?.id))
      .filter((one) => wordsOf(one.content) === wordsOf(content))
      .map(({ id }) => String(id))
  const before = work.parts.sent?.content === content ? work.parts.sent : undefined
  const found = await same()
  const known = before?.known ?? found
  const isNew = (id: string) => !known.includes(id)

  if (found.some(isNew)) return void work.forget()

  void work.put('sent', { content, known })
  try {
    const reply = await answered(post())
    void work.forget()
    return reply
  } catch (failure) {
    const isUnclear = isUnanswered(failure as HttpFailure)
    const isThere = isUnclear && (await same().catch(() => [])).some(isNew)
    if (isThere || !isUnclear) void work.forget()
    if (isThere) return undefined
    throw failure
  }
}
