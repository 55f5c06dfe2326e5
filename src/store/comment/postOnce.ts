import { filterHTMLTag } from '@/commons/format/filters'
import { signedInMember } from '@/commons/session/signedInMember'
import { type Id, sameId } from '../records'
import { sentOnce } from '../sentOnce'
import type { Remark } from './types'

interface Posting<P> {
  /** What is written about. */
  about: Id[]
  content: string
  /** Remarks that the page shows already; without them they are read first. */
  shown?: Remark[]
  /** The newest remarks there. */
  read: () => Promise<Remark[]>
  post: (requestId: string) => Promise<P>
}

/** Pictures have no words. */
const wordsOf = (content: string) =>
  filterHTMLTag(content).replaceAll('&nbsp;', ' ').replace(/\s+/g, '') || content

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
  const posted = await sentOnce<string, string[], P | Remark>({
    about: ['remark', ...about],
    content,
    before: async () => saying(content, shown ?? (await read())).map(({ id }) => String(id)),
    find: async (known, sent) =>
      saying(sent, await read()).find(({ id }) => !known.includes(String(id))),
    post,
    mayHide: true,
  })
  return posted!
}
