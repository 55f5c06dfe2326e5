/*
 * Changes what is already written: closes, pins and marks posts and discussions, deletes them, and
 * records reports and praise. The handlers that need a right follow one order: find the thing,
 * check the right, check its present state, and only then write. The ten switches between two
 * values all come from turn, which gets the lookup, the field, the new value and the refusal code
 * from the table of routes.
 */
import { type MemberAsk, type Route, Fault, Refusal, member } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { discussionsOf, manages, mayManage, postOf, repliesOf } from './shown'
import type { Discussion, Post } from './state'

function postFor(ask: MemberAsk): Post {
  const { id } = ask.params
  const found = postOf(ask, id)
  if (found) return found
  // An id that belongs to a discussion means the caller used the wrong address, which is a Fault;
  // an id unknown to both lists is an ordinary Refusal.
  if (ask.state.ask.discussions.some((one) => one.id === id))
    throw new Fault('a discussion at the address of posts')
  throw new Refusal(70111, 'no such post')
}

function discussionFor({ state, params }: MemberAsk): Discussion {
  const found = state.ask.discussions.find(({ id }) => id === params.id)
  if (!found) throw new Refusal(70206, 'no such discussion')
  return found
}

function allowed(isAllowed: boolean) {
  if (!isAllowed) throw new Refusal(70899, 'no right to that')
}

/** Refuses to do once more what is done. */
const turn =
  <Thing extends Post | Discussion>(
    find: (ask: MemberAsk) => Thing,
    field: keyof Thing,
    value: number,
    code: number,
    isAuthorsToo = false,
  ) =>
  (ask: MemberAsk) => {
    // The lookup throws by itself, so an unknown id is reported before the form or the right is
    // looked at.
    const found = find(ask)
    // The form has to repeat the id of the address.
    if (ask.body.id !== ask.params.id) throw new Fault('no id in the form')
    // Only a discussion has a postId. Its topics are those of its post, and if that post is gone,
    // the right is checked against an empty list.
    const about = 'postId' in found ? postOf(ask, found.postId) : (found as Post)
    // With isAuthorsToo, mayManage judges the thing itself instead of manages judging the topics.
    // Closing a post is the only route that asks for this; opening it again does not.
    allowed(isAuthorsToo ? mayManage(ask, found) : manages(ask, about?.topics ?? []))
    // For the route that pins a post, a topStatus of 1 is refused with 70109, while 0 goes on and
    // becomes 1.
    if (Number(found[field]) === value) throw new Refusal(code, 'done before')
    // Object.assign is used because TypeScript accepts no plain number for a field known only as a
    // key of Thing.
    Object.assign(found, { [field]: value })
    return {}
  }

function deletePost(ask: MemberAsk) {
  const found = postFor(ask)
  allowed(mayManage(ask, found))
  // A post under discussion stays, so deleting it can't leave discussions without their post.
  if (discussionsOf(ask, found.id).length) throw new Refusal(70103, 'discussed')
  // Follows by others block the deletion, but the caller's own does not. That follow stays in the
  // list, and readers of follows have to cope with an id that leads to no post.
  const { state } = ask
  if (
    state.home.follows.some((one) => one.businessId === found.id && one.memberId !== ask.member.id)
  )
    throw new Refusal(70101, 'followed')
  // A new array replaces the old one, so code that keeps a reference to the former list would
  // still see the post.
  state.ask.posts = state.ask.posts.filter((one) => one !== found)
  return {}
}

function deleteDiscussion(ask: MemberAsk) {
  const found = discussionFor(ask)
  allowed(mayManage(ask, found))
  // Replies hang on the id of their discussion, so it can go only when it has none.
  if (repliesOf(ask, found.id).length) throw new Refusal(70201, 'replied')
  const { ask: community } = ask.state
  community.discussions = community.discussions.filter((one) => one !== found)
  return {}
}

function accuse(ask: MemberAsk) {
  const form = required(ask.body, 'businessId', 'businessType', 'type')
  const { accusations, posts, discussions } = ask.state.ask
  if (![...posts, ...discussions].some(({ id }) => id === form.businessId))
    throw new Refusal(70402, 'gone')
  const { id: memberId } = ask.member
  // One report for each member and thing, whatever type the second one gives.
  if (accusations.some((one) => one.businessId === form.businessId && one.memberId === memberId))
    throw new Refusal(70401, 'reported before')
  // Reports and praise draw on the same counter, raised before use: after 7 comes accusation-8,
  // and a praise after it is praise-9.
  accusations.push({
    id: `accusation-${++ask.state.ask.lastId}`,
    memberId,
    businessId: form.businessId,
    businessType: Number(form.businessType),
    type: form.type,
    accuseNote: ask.body.accuseNote ?? '',
    createTime: ask.now,
  })
  return {}
}

function praise(ask: MemberAsk) {
  const { objectId, objectType } = required(ask.body, 'objectId', 'objectType')
  const { ask: community } = ask.state
  const { id: memberId } = ask.member
  const known = community.praises.find(
    (one) => one.objectId === objectId && one.memberId === memberId,
  )
  // Praising twice is no error: the first praise is returned and nothing is added.
  if (known) return known
  const created = {
    id: `praise-${++community.lastId}`,
    memberId,
    objectId,
    objectType: Number(objectType),
  }
  community.praises.push(created)
  return created
}

function unpraise({ state, params, member: who }: MemberAsk) {
  const { praises } = state.ask
  // The member is part of the search, so the praise of somebody else counts as not found.
  const place = praises.findIndex(({ id, memberId }) => id === params.id && memberId === who.id)
  // This must precede the splice, since a place of -1 would remove the last praise in the list.
  if (place < 0) throw new Refusal(2, 'no such praise')
  praises.splice(place, 1)
  return {}
}

const api = '/api/v1/ask-bar'

export const routes: Route[] = [
  member('PUT', `${api}/question/close/:id`, turn(postFor, 'status', 1, 70105, true)),
  member('PUT', `${api}/question/active/:id`, turn(postFor, 'status', 0, 70106)),
  member('PUT', `${api}/question/essence/:id`, turn(postFor, 'essenceStatus', 1, 70107)),
  member('PUT', `${api}/question/unessence/:id`, turn(postFor, 'essenceStatus', 0, 70108)),
  member('PUT', `${api}/question/top/:id`, turn(postFor, 'topStatus', 1, 70109)),
  member('PUT', `${api}/question/untop/:id`, turn(postFor, 'topStatus', 0, 70110)),
  member('PUT', `${api}/discuss/essence/:id`, turn(discussionFor, 'essenceStatus', 1, 70202)),
  member('PUT', `${api}/discuss/unessence/:id`, turn(discussionFor, 'essenceStatus', 0, 70203)),
  member('PUT', `${api}/discuss/top/:id`, turn(discussionFor, 'topStatus', 1, 70204)),
  member('PUT', `${api}/discuss/untop/:id`, turn(discussionFor, 'topStatus', 0, 70205)),
  member('DELETE', `${api}/question/:id`, deletePost),
  member('DELETE', `${api}/discuss/:id`, deleteDiscussion),
  member('POST', `${api}/accuse`, accuse),
  member('POST', `${api}/praise`, praise),
  member('DELETE', `${api}/praise/:id`, unpraise),
]
