/*
 * Serves the streams of posts and discussions, single posts, and what is said below them. The
 * handlers choose their entries from the shared state, and newestFirst and sliced then make a page
 * of them. Mixed streams end in feed, which shows posts and discussions alike as rows; the other
 * lists show full posts or discussions. What has not passed its review is kept out of the streams,
 * except for a member's own posts.
 */
import { type MemberAsk, type Route, Refusal, member } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import {
  discussionsOf,
  manages,
  newestFirst,
  postOf,
  repliesOf,
  row,
  shownDiscussion,
  shownPost,
  sliced,
} from './shown'
import type { Discussion, Post } from './state'
import { ARTICLE, QUESTION, SHARE } from './state'

/**
 * Status 1 alone counts as passed. Posts and discussions both carry the field, so one test serves
 * for both.
 */
const isPublic = ({ auditStatus }: Post | Discussion) => auditStatus === 1

const publicPosts = ({ state }: MemberAsk) => state.ask.posts.filter(isPublic)

/** Discussions of what nobody may see are none of anybody's business either. */
const publicDiscussions = (ask: MemberAsk) =>
  ask.state.ask.discussions.filter(
    (one) => !one.parentId && isPublic(one) && postOf(ask, one.postId)?.auditStatus === 1,
  )

/** One of each post is enough for a feed. */
const isLively = ({ id }: Discussion) => id.endsWith('-2')

function feed(ask: MemberAsk, all: (Post | Discussion)[]) {
  // Callers may join their lists in any order, since the sorting happens here over the whole.
  const page = sliced(newestFirst(all), ask.query)
  return { ...page, items: page.items.map((one) => row(ask, one)) }
}

/** Posts, and some of what is said about them. */
const recommended = (ask: MemberAsk) =>
  feed(ask, [...publicPosts(ask), ...publicDiscussions(ask).filter(isLively)])

/** What the member wrote, follows, or what followed topics and experts brought. */
function mine(ask: MemberAsk) {
  const { member: who, state } = ask
  // One set holds the ids of followed posts, topics and experts together, so a single lookup
  // answers for each kind.
  const followed = new Set(
    state.home.follows
      .filter(({ memberId }) => memberId === who.id)
      .map(({ businessId }) => businessId),
  )
  // Follows name an expert by the expert's id, while posts name the author by member id; this list
  // leads from one to the other.
  const authors = state.ask.experts.filter(({ id }) => followed.has(id))
  const concerns = (one: Post) =>
    followed.has(one.id) ||
    one.topics.some((topic) => followed.has(topic)) ||
    authors.some(({ memberId }) => memberId === one.memberId)
  // The member's own posts are taken whatever their review says, those of others only once public.
  const own = state.ask.posts.filter(({ memberId }) => memberId === who.id)
  // Own posts are left out here because they are in the other list already; a member who follows a
  // topic they write in would see them twice.
  const others = publicPosts(ask).filter((one) => one.memberId !== who.id && concerns(one))
  return feed(ask, [...own, ...others])
}

const ofTopic = ({ query }: MemberAsk, posts: Post[]) =>
  posts.filter(({ topics }) => topics.includes(required(query, 'topicId').topicId))

function topicTrend(ask: MemberAsk) {
  const posts = ofTopic(ask, publicPosts(ask))
  // Discussions carry a postId but are not matched by topic themselves, so they are picked through
  // the ids of the topic's posts.
  const about = new Set(posts.map(({ id }) => id))
  return feed(ask, [
    ...posts,
    ...publicDiscussions(ask).filter((one) => about.has(one.postId) && isLively(one)),
  ])
}

function waiting(ask: MemberAsk) {
  // Waiting means a public question with status 0 about which discussionsOf finds nothing.
  const posts = ofTopic(ask, publicPosts(ask)).filter(
    (one) => one.type === QUESTION && one.status === 0 && !discussionsOf(ask, one.id).length,
  )
  const page = sliced(newestFirst(posts), ask.query)
  return { ...page, items: page.items.map((one) => shownPost(ask, one)) }
}

/** Before its review only the author and a manager of its topic see it. */
function detail(ask: MemberAsk) {
  const found = postOf(ask, ask.params.id)
  const mayRead =
    found && (isPublic(found) || found.memberId === ask.member.id || manages(ask, found.topics))
  // A post that is hidden and one that doesn't exist get the same answer, so the refusal doesn't
  // tell which it was.
  if (!found || !mayRead) throw new Refusal(70111, 'no such post')
  // Counted only after the check, so a refused request leaves the number as it was. Reading a post
  // thus changes the state.
  found.browseNum++
  return shownPost(ask, found)
}

/** Pinned ones first; the others as they were written. */
function discussions(ask: MemberAsk) {
  // Only questionId is used by name; page and pageSize are listed so that the form is checked for
  // them too, before sliced reads the query.
  const { questionId } = required(ask.query, 'questionId', 'page', 'pageSize')
  const about = postOf(ask, questionId)
  if (!about) throw new Refusal(70111, 'no such post')
  // Authors see their own discussions before these are passed; others see them only afterwards.
  const seen = discussionsOf(ask, questionId).filter(
    (one) => isPublic(one) || one.memberId === ask.member.id,
  )
  // toSorted is stable, so the newest-first order survives within the pinned and the unpinned
  // ones. With times 4, 3, 2, 1 and topStatus 0, 1, 0, 1 the result is 3, 1, 4, 2.
  const sorted = newestFirst(seen).toSorted((one, other) => other.topStatus - one.topStatus)
  const page = sliced(sorted, ask.query)
  return { ...page, items: page.items.map((one) => shownDiscussion(ask, one)) }
}

function discussion(ask: MemberAsk) {
  const found = ask.state.ask.discussions.find(({ id }) => id === ask.params.id)
  if (!found) throw new Refusal(70206, 'no such discussion')
  return shownDiscussion(ask, found)
}

function replies(ask: MemberAsk) {
  const { discussId } = required(ask.query, 'discussId', 'pageSize')
  // The same rule as for discussions: public ones, and the reader's own in any state. Pinning
  // plays no part in the order of replies.
  const seen = repliesOf(ask, discussId).filter(
    (one) => isPublic(one) || one.memberId === ask.member.id,
  )
  const page = sliced(newestFirst(seen), ask.query)
  return { ...page, items: page.items.map((one) => shownDiscussion(ask, one)) }
}

function own(ask: MemberAsk) {
  // No test of the review here, so authors find their waiting and rejected posts as well.
  const posts = ask.state.ask.posts.filter(({ memberId }) => memberId === ask.member.id)
  const page = sliced(newestFirst(posts), ask.query)
  return { ...page, items: page.items.map((one) => shownPost(ask, one)) }
}

const api = '/api/v1/ask-bar'

/**
 * Fixed addresses stand before those with `:id`: `question/my-content-list` and `discuss/reply`
 * would otherwise be read as the id of a post or a discussion.
 */
export const routes: Route[] = [
  member('GET', `${api}/trend/scroll/recommend`, recommended),
  member('GET', `${api}/trend/scroll/trends-mine`, mine),
  member('GET', `${api}/trend/trends-question`, (ask) =>
    feed(
      ask,
      publicPosts(ask).filter(({ type }) => type === QUESTION),
    ),
  ),
  member('GET', `${api}/trend/trends-article`, (ask) =>
    feed(
      ask,
      publicPosts(ask).filter(({ type }) => type === ARTICLE || type === SHARE),
    ),
  ),
  member('GET', `${api}/trend/trends-topic`, topicTrend),
  member('GET', `${api}/trend/article-topic`, (ask) =>
    feed(
      ask,
      ofTopic(ask, publicPosts(ask)).filter(({ type }) => type !== QUESTION),
    ),
  ),
  member('GET', `${api}/question/topic-wait-discuss`, waiting),
  member('GET', `${api}/question/hot-questions`, (ask) =>
    publicPosts(ask)
      .filter(({ topics }) => topics.some((one) => ask.query.topicIds?.includes(one)))
      .slice(0, Number(ask.query.pageSize) || 5)
      .map((one) => shownPost(ask, one)),
  ),
  member('GET', `${api}/question/my-content-list`, own),
  member('GET', `${api}/question/new/:id`, detail),
  member('GET', `${api}/question/:id`, detail),
  member('GET', `${api}/discuss`, discussions),
  member('GET', `${api}/discuss/reply`, replies),
  member('GET', `${api}/discuss/:id`, discussion),
]
