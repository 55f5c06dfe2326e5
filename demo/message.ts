/*
 * Answers the message routes: notices, mentions and the number of things waiting for a member.
 * Notices and mentions are created per member on first use and then kept in the state, so that
 * reading and removing last. The to-do part is not stored here but worked out afresh from
 * homework, exams, evaluations, nominations and approvals at each request.
 */
import type { Member } from './company/members'
import { worksToReview } from './homework'
import {
  type Ask,
  type MemberAsk,
  type Route,
  Fault,
  Refusal,
  member,
  paged,
  without,
} from './kernel/kernel'
import { type Mention, createMentions } from './message/mentions'
import { type Notice, createNotices } from './message/notices'
import { evaluationsOf, nominationsOf, papersOf } from './message/todos'
import { type Approval, approvalsFor, createApprovals } from './staff/approvals'

export interface MessageState {
  /** By member. */
  notices: Map<string, Notice[]>
  mentions: Map<string, Mention[]>
  /** What members want to publish, with all that was decided about it. */
  approvals: Approval[]
}

export const createState = (): MessageState => ({
  notices: new Map(),
  mentions: new Map(),
  approvals: createApprovals(),
})

/** Whoever is new has no messages yet. */
function own<T>(
  lists: Map<string, T[]>,
  ask: MemberAsk,
  create: (now: number, who: Member) => T[],
): T[] {
  const { id, name } = ask.member
  // Only a missing list is created. One emptied by removeAll is still a list, so the removed
  // notices don't come back.
  const list = lists.get(id) ?? (name === 'newcomer' ? [] : create(ask.now, ask.member))
  // Keeps the new list; without this, every request would build fresh messages and forget what was
  // read.
  lists.set(id, list)
  return list
}

const noticesOf = (ask: MemberAsk) => own(ask.state.message.notices, ask, createNotices)
const mentionsOf = (ask: MemberAsk) => own(ask.state.message.mentions, ask, createMentions)
const unread = (list: { readStatus: number }[]) => list.filter((one) => !one.readStatus).length

function counts(ask: MemberAsk) {
  // Each list is cut down to what is still open before the lengths are added. Works to review come
  // in two shapes, told apart by whether they have finishStatus.
  const toDo = [
    evaluationsOf(ask).filter(({ finishStatus }) => finishStatus === 0),
    papersOf(ask).filter((one) => one.examRecord && !one.submitTime),
    worksToReview(ask).filter((one) =>
      'finishStatus' in one ? one.finishStatus === 3 : one.approvalStutas === null,
    ),
    nominationsOf(ask).filter(({ status }) => status < 2),
    approvalsFor(ask),
  ].reduce((sum, { length }) => sum + length, 0)
  return { count: unread(noticesOf(ask)) + unread(mentionsOf(ask)) + toDo, toDo }
}

function named({ query }: Ask): string[] {
  // Missing and empty ids both end here, so the callers change nothing without a selection.
  if (!query.ids) throw new Fault('no ids')
  return query.ids.split(',')
}

function markRead(ask: MemberAsk) {
  const ids = named(ask)
  // Changes the stored notices in place; ids that match none are passed over.
  for (const notice of noticesOf(ask)) if (ids.includes(notice.id)) notice.readStatus = 1
  return {}
}

function removeAll(ask: MemberAsk) {
  const ids = named(ask)
  const left = noticesOf(ask).filter(({ id }) => !ids.includes(id))
  // The filter makes a new array, so it has to be put back in the state to take effect.
  ask.state.message.notices.set(ask.member.id, left)
  return {}
}

/** What was delivered counts as read from then on. */
function mentions(ask: MemberAsk) {
  const { items, recordCount } = paged(mentionsOf(ask), ask.query)
  // Copied before the marking below, so the answer still shows which mentions were unread. Only
  // the delivered page is marked; the others keep counting as unread.
  const delivered = items.map((one) => ({ ...one }))
  for (const one of items) one.readStatus = 1
  return { items: delivered, recordCount }
}

const api = '/api/v1'
const notice = `${api}/message-cloud/message-notice`
const atMe = `${api}/message-cloud/message-at-me`

/**
 * Among the GET routes getCount stands before :id, so that a first-match lookup doesn't take it
 * for a notice id.
 */
export const routes: Route[] = [
  member('GET', `${api}/system/msg-count`, counts),
  member('GET', `${notice}/getCount`, (ask) => unread(noticesOf(ask))),
  member('GET', notice, (ask) =>
    paged(
      noticesOf(ask).map((one) => without(one, 'content')),
      ask.query,
    ),
  ),
  member('GET', `${notice}/:id`, (ask) => {
    const found = noticesOf(ask).find(({ id }) => id === ask.params.id)
    if (!found) throw new Refusal(404, 'no such notice', 404)
    // Gives the content that the list leaves out. Opening a notice doesn't mark it as read; that
    // takes markRead.
    return found
  }),
  member('PUT', `${notice}/markRead`, markRead),
  member('PUT', `${notice}/removeAll`, removeAll),
  member('GET', atMe, mentions),
  member('GET', `${atMe}/get-count`, (ask) => ({ count: unread(mentionsOf(ask)) })),

  member('GET', `${api}/training/activity-student-progress/evaluate-satisfaction`, (ask) =>
    paged(evaluationsOf(ask), ask.query),
  ),
  member('GET', `${api}/exam/to-do/mark-papers/page`, (ask) => paged(papersOf(ask), ask.query)),
  member('GET', `${api}/training/class-student-report`, (ask) =>
    paged(nominationsOf(ask), ask.query),
  ),
]
