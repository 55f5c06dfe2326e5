/*
 * Gathers what belongs to the asking member: posts, discussions, followed content, subscriptions,
 * rewards and the data of their role as expert. isBy is the common test of ownership, applied to
 * each kind of record that has a memberId. The handlers filter the shared state with it and page
 * the result; changeTopics is the only one that writes. Requests about the expert role start with
 * ownExpert, which refuses members who are none.
 */
import { type MemberAsk, type Route, Refusal, member } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import {
  author,
  discussionsOf,
  newestFirst,
  postOf,
  shownDiscussion,
  shownExpert,
  shownPost,
  sliced,
} from './shown'
import { type Discussion, type Post, ARTICLE } from './state'

/* What members find of themselves in the community: as readers, givers of points, and experts. */

function posts(ask: MemberAsk, all: Post[]) {
  // The common end of the post lists here: callers pass whole, unsorted lists and get one page
  // back.
  const page = sliced(newestFirst(all), ask.query)
  return { ...page, items: page.items.map((one) => shownPost(ask, one)) }
}

function discussions(ask: MemberAsk, all: Discussion[]) {
  const page = sliced(newestFirst(all), ask.query)
  const items = page.items.map((one) => {
    // Undefined for a discussion at the top level, which has no parent; toMember then stays as
    // shownDiscussion left it, or undefined.
    const answered = ask.state.ask.discussions.find(({ id }) => id === one.parentId)
    const shown = shownDiscussion(ask, one)
    // Under its discussion a direct reply names nobody; here it stands alone.
    return { ...shown, toMember: shown.toMember ?? (answered && author(ask, answered.memberId)) }
  })
  return { ...page, items }
}

/**
 * Takes the request first and returns a test, so it can be handed straight to filter, find and
 * some.
 */
const isBy =
  ({ member: who }: MemberAsk) =>
  ({ memberId }: { memberId: string }) =>
    memberId === who.id

function followedContent(ask: MemberAsk) {
  // Follows also hold ids of topics and experts. Where postOf finds no post, the empty list makes
  // flatMap drop the entry, and this happens before the paging, so such ids take up no room on a
  // page.
  const own = ask.state.home.follows.filter(isBy(ask)).map(({ businessId }) => businessId)
  // The last followed first, whenever it was written.
  const page = sliced(
    own.toReversed().flatMap((id) => postOf(ask, id) ?? []),
    ask.query,
  )
  return { ...page, items: page.items.map((one) => shownPost(ask, one)) }
}

function subscriptions(ask: MemberAsk) {
  const page = sliced(ask.state.ask.subscriptions.filter(isBy(ask)), ask.query)
  return {
    ...page,
    items: page.items.flatMap(({ expertId }) => {
      const expert = ask.state.ask.experts.find(({ id }) => id === expertId)
      // A subscription whose expert is no longer there is passed over without an error.
      if (!expert) return []
      const { id, member: who, introduce, questionCount } = shownExpert(ask, expert)
      // Only posts that passed their review count, so the time shown to a subscriber never comes
      // from a post still waiting.
      const written = ask.state.ask.posts.filter(
        ({ memberId, auditStatus }) => memberId === expert.memberId && auditStatus === 1,
      )
      // The first after sorting is the latest; an expert with no public post gets null.
      const recentlyPublishTime = newestFirst(written)[0]?.createTime ?? null
      return [
        {
          id: `subscription-${id}`,
          expertId: id,
          member: who,
          introduce,
          questionCount,
          recentlyPublishTime,
        },
      ]
    }),
  }
}

/**
 * One list serves both directions. If one member rewards the post of another, it counts as
 * received for the post's author and as given for the one who paid. Each result carries its post
 * along, which saves rewards a second lookup.
 */
const rewardsOf = (ask: MemberAsk, isReceived: boolean) =>
  ask.state.engagement.rewards.flatMap((reward) => {
    const about = postOf(ask, reward.businessId)
    // Rewards for a post that no longer exists disappear from both lists, and so from the sums as
    // well.
    if (!about) return []
    const isOwn = (isReceived ? about.memberId : reward.memberId) === ask.member.id
    return isOwn ? [{ ...reward, about }] : []
  })

/**
 * The direction is bound when the routes are made, and the returned function is the handler. The
 * time shown is worked out from the post, one hour after it was written, and the id is made of
 * post and giver.
 */
const rewards = (isReceived: boolean) => (ask: MemberAsk) => {
  const page = sliced(rewardsOf(ask, isReceived), ask.query)
  return {
    ...page,
    items: page.items.map(({ memberId, integral, about }) => ({
      id: `reward-${about.id}-${memberId}`,
      member: author(ask, memberId),
      rewardMember: author(ask, about.memberId),
      businessId: about.id,
      businessType: about.type,
      title: about.title,
      createTime: about.createTime + 3_600_000,
      integral,
    })),
  }
}

/**
 * Starting from 0 gives a sum for an empty list too, where reduce would otherwise throw.
 */
const sum = (list: { integral: number }[]) => list.reduce((all, { integral }) => all + integral, 0)

/**
 * Throws instead of returning undefined, so its callers can use the result without a test.
 */
function ownExpert(ask: MemberAsk) {
  const found = ask.state.ask.experts.find(isBy(ask))
  if (!found) throw new Refusal(70304, 'no expert')
  return found
}

function mine(ask: MemberAsk) {
  const expert = ownExpert(ask)
  return {
    ...shownExpert(ask, expert),
    activeStatus: expert.isFrozen ? 0 : 1,
    auditTopicCount: ask.state.ask.topicChanges.filter(isBy(ask)).length,
  }
}

/**
 * Files a wish for other topics; the expert's own topics stay as they are until something else
 * acts on it.
 */
function changeTopics(ask: MemberAsk) {
  const { topicIds } = required(ask.body, 'topicIds')
  const expert = ownExpert(ask)
  if (expert.isFrozen) throw new Refusal(70306, 'frozen')
  // The ids come as one string with commas. Duplicates go before the count is tested, so `a,b,a`
  // makes two topics, and five different ones are still accepted.
  const topics = [...new Set(topicIds.split(','))]
  if (topics.length > 5) throw new Refusal(90001, 'too many topics')
  const { topicChanges } = ask.state.ask
  // A member can have one change waiting at a time, and a second is refused rather than put in
  // place of the first.
  if (topicChanges.some(isBy(ask))) throw new Refusal(70305, 'another change waits')
  topicChanges.push({ memberId: ask.member.id, topics })
  return {}
}

/** Open ones of the expert's fields, not yet discussed by them. */
function waiting(ask: MemberAsk) {
  const { topics } = ownExpert(ask)
  // Posts qualify when public, open, written by somebody else and sharing at least one topic with
  // the expert. A single discussion of their own takes a post off the list.
  return posts(
    ask,
    ask.state.ask.posts.filter(
      (one) =>
        one.auditStatus === 1 &&
        one.status === 0 &&
        !isBy(ask)(one) &&
        one.topics.some((topic) => topics.includes(topic)) &&
        !discussionsOf(ask, one.id).some(isBy(ask)),
    ),
  )
}

/**
 * Replies are included, as they are discussions with a parent, and so is what has not passed its
 * review.
 */
const ownDiscussions = (ask: MemberAsk) =>
  discussions(ask, ask.state.ask.discussions.filter(isBy(ask)))

const ownArticles = (ask: MemberAsk) =>
  posts(
    ask,
    ask.state.ask.posts.filter((one) => one.type === ARTICLE && isBy(ask)(one)),
  )

const api = '/api/v1'
const community = `${api}/ask-bar`

/**
 * Some addresses share a handler and so give the same answer. The sums are taken over all rewards,
 * not over a page of them.
 */
export const routes: Route[] = [
  member('GET', `${community}/attention/content-page-merge`, followedContent),
  member('GET', `${community}/question/my-article-list-page-merge`, ownArticles),
  member('GET', `${community}/question/my-article-list`, ownArticles),
  member(
    'GET',
    `${community}/question/my-content-count`,
    (ask) => ask.state.ask.posts.filter(isBy(ask)).length,
  ),
  member('GET', `${community}/question/wait-content-discuss`, waiting),
  member('GET', `${community}/discuss/my-reply-page-merge`, ownDiscussions),
  member('GET', `${community}/discuss/my-discuss`, ownDiscussions),
  member('GET', `${community}/subscription/front/my-subscription`, subscriptions),
  member('GET', `${community}/expert/mine`, mine),
  member('POST', `${community}/expert/topic-update`, changeTopics),
  member('GET', `${api}/system/reward/front/rewards-integral-sum`, (ask) => ({
    received: sum(rewardsOf(ask, true)),
    given: sum(rewardsOf(ask, false)),
  })),
  member('GET', `${api}/system/reward/front/received-rewards`, rewards(true)),
  member('GET', `${api}/system/reward/front/given-rewards`, rewards(false)),
]
