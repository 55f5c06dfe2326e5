import { type Markup, asText } from '@/commons/html/plainText'
import { signedInMember } from '@/commons/session/signedInMember'
import { type Id, sameId } from '../records'
import { sentOnce } from '../sentOnce'
import type { Remark } from './types'

interface Posting<P> {
  /** What is written about. */
  about: Id[]
  content: Markup
  /** Remarks that the page shows already; without them they are read first. */
  shown?: Remark[]
  /** The newest remarks there. */
  read: () => Promise<Remark[]>
  post: (requestId: string) => Promise<P>
}

/** Pictures have no words. */
const wordsOf = (content: string) => asText(content).replace(/\s+/g, '') || content

/** Posts a remark once, and resolves with it. The member may have said the same before. */
export async function postOnce<P>({
  about,
  content,
  shown,
  read,
  post,
}: Posting<P>): Promise<P | Remark> {
  const saying = (wanted: string, remarks: Remark[]) =>
    remarks
      .filter(({ memberId }) => sameId(memberId, signedInMember()?.id))
      .filter((one) => wordsOf(one.content) === wordsOf(wanted))
  const posted = await sentOnce<string, string[] | null, P | Remark>({
    about: ['remark', ...about],
    content,
    async before() {
      const remarks = shown ?? (await read().catch(() => null))
      return remarks && saying(content, remarks).map(({ id }) => String(id))
    },
    // Where nobody knows what was there before, an older one could be taken for this one.
    find: async (known, sent) =>
      known ? saying(sent, await read()).find(({ id }) => !known.includes(String(id))) : undefined,
    post,
    mayHide: true,
  })
  return posted!
}
