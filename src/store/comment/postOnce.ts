import { filterHTMLTag } from '@/commons/format/filters'
import { openWork } from '@/commons/keeping/work'
import type { HttpFailure } from '@/commons/network/http'
import { messageBox } from '@/commons/screen/feedback'
import { signedInMember } from '@/commons/session/signedInMember'
import { loadTexts, texts } from '@/i18n'
import { answered, isUnanswered } from '../answered'
import { type Id, sameId } from '../records'
import type { Remark } from './types'

interface Posting<P> {
  /** What is written about. */
  about: Id[]
  content: string
  /** Remarks that the page shows already; without them they are read first. */
  shown?: Remark[]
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

const idOf = ({ id }: Remark) => String(id)

/** What waits for a review stands in no list: only the member can say whether to risk a second one. */
async function isWantedAgain(): Promise<boolean> {
  await loadTexts()
  const { message, confirm, cancel } = texts.sharedStrings.maybeSent
  return (await messageBox({ message, confirm, cancel })) === 'confirm'
}

/**
 * Posts a remark, and resolves with the answer. Where none comes it looks whether the remark is there, now or
 * when the member sends the same once more, even after a new start of the app. Resolves with nothing where the
 * member then rather sends nothing.
 */
export async function postOnce<P>({
  about,
  content,
  shown,
  read,
  post,
}: Posting<P>): Promise<P | Remark | undefined> {
  const work = await openWork<{ sent: Sent }>('posted', ...about)
  const sameIn = (remarks: Remark[]) =>
    remarks
      .filter(({ memberId }) => sameId(memberId, signedInMember()?.id))
      .filter((one) => wordsOf(one.content) === wordsOf(content))
  const before = work.parts.sent?.content === content ? work.parts.sent : undefined
  const found = sameIn(!before && shown ? shown : await read())
  const known = before?.known ?? found.map(idOf)
  const newIn = (same: Remark[]) => same.find((one) => !known.includes(idOf(one)))

  let arrived = newIn(found)
  if (!arrived) {
    if (before && !(await isWantedAgain())) return undefined
    // Without a network nothing leaves the phone.
    const mayArrive = navigator.onLine
    if (mayArrive) void work.put('sent', { content, known })
    try {
      const reply = await answered(post())
      void work.forget()
      return reply
    } catch (failure) {
      const isUnclear = mayArrive && isUnanswered(failure as HttpFailure)
      if (isUnclear) arrived = newIn(sameIn(await read().catch(() => [])))
      else if (!before) void work.forget()
      if (!arrived) throw failure
    }
  }
  void work.forget()
  return arrived
}
