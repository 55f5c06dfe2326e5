/*
 * Answers requests for experts, for what they have written and for subscriptions to them. Handlers
 * for one expert go through find, which takes either of two ids; posts and discussions are then
 * matched by the member id, subscriptions by the expert's own id. Lists are filtered first, then
 * cut to a page, and only that page is turned into what the client sees.
 */
import { changeBalance } from '../engagement'
import { type MemberAsk, type Route, Refusal, member } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { newestFirst, shownDiscussion, shownExpert, shownPost, sliced } from './shown'

/**
 * The two short lists use this to leave out frozen experts; the paged list keeps them.
 */
const active = ({ state }: MemberAsk) => state.ask.experts.filter(({ isFrozen }) => !isFrozen)

function list(ask: MemberAsk) {
  const { topicType } = ask.query
  // Without a topicType the ids of all system topics pass, so the next filter drops only experts
  // with no topic among them.
  const ofType = ask.state.system.topics
    .filter(({ typeId }) => !topicType || typeId === topicType)
    .map(({ id }) => id)
  const found = sliced(
    ask.state.ask.experts.filter(({ topics }) => topics.some((id) => ofType.includes(id))),
    ask.query,
  )
  return { ...found, items: found.items.map((one) => shownExpert(ask, one)) }
}

/** By the expert's own id, or by that of the member. */
function find({ state }: MemberAsk, wanted: string | undefined) {
  const found = state.ask.experts.find(({ id, memberId }) => id === wanted || memberId === wanted)
  if (!found) throw new Refusal(71002, 'no such expert')
  return found
}

function detail(ask: MemberAsk) {
  const found = find(ask, ask.params.id)
  // find also returns frozen experts, so each caller decides about them; here they are refused
  // with a code of their own.
  if (found.isFrozen) throw new Refusal(70307, 'frozen')
  return shownExpert(ask, found)
}

function discussions(ask: MemberAsk) {
  const { memberId } = find(ask, required(ask.query, 'expertMemberId').expertMemberId)
  const found = ask.state.ask.discussions.filter(
    (one) => one.memberId === memberId && !one.parentId && one.auditStatus === 1,
  )
  // Sorting has to come before slicing, or each page would be in order only within itself.
  const page = sliced(newestFirst(found), ask.query)
  return { ...page, items: page.items.map((one) => shownDiscussion(ask, one)) }
}

function posts(ask: MemberAsk) {
  const { memberId } = find(ask, required(ask.query, 'expertMemberId').expertMemberId)
  const found = ask.state.ask.posts.filter(
    (one) => one.memberId === memberId && one.auditStatus === 1,
  )
  const page = sliced(newestFirst(found), ask.query)
  return { ...page, items: page.items.map((one) => shownPost(ask, one)) }
}

function subscribe(ask: MemberAsk) {
  const { expertId } = required(ask.body, 'expertId')
  const found = find(ask, expertId)
  const { subscriptions } = ask.state.ask
  // The id comes from the expert found, not from the form, which may have held a member id.
  // Otherwise the same expert could be stored under two ids and the test for duplicates would miss
  // it.
  const own = { memberId: ask.member.id, expertId: found.id }
  if (subscriptions.some((one) => one.memberId === own.memberId && one.expertId === own.expertId))
    throw new Refusal(71001, 'subscribed before')
  // The price is taken before the subscription is stored, so if this throws, nothing has been
  // subscribed. A price of 30 is passed on as a score of -30.
  changeBalance(ask, { score: -found.price, ruleName: '订阅专家' }, new Refusal(71004))
  subscriptions.push(own)
  return own
}

const notes = {
  content:
    '<p>一、订阅后可以阅读该专家发表的全部内容，长期有效。</p><p>二、订阅所用积分一次扣除，不予退还。</p><p>三、订阅内容仅供个人学习，请勿转发到公司以外。</p>',
  attachId: 'handbook.pdf',
  attachName: '专家订阅服务说明.pdf',
}

const api = '/api/v1/ask-bar'

/**
 * A limit that is missing, 0 or no number falls back to 10 for the active experts and to 8 for the
 * recommended ones.
 */
export const routes: Route[] = [
  member('GET', `${api}/expert/experts`, list),
  member('GET', `${api}/expert/active-experts`, (ask) =>
    active(ask)
      .slice(0, Number(ask.query.limit) || 10)
      .map((one) => shownExpert(ask, one)),
  ),
  member('GET', `${api}/expert/recommends`, (ask) =>
    active(ask)
      .slice(0, Number(ask.query.limit) || 8)
      .map((one) => shownExpert(ask, one)),
  ),
  member('GET', `${api}/expert/front/:id`, detail),
  member('GET', `${api}/discuss/expert-discuss`, discussions),
  member('GET', `${api}/question/expert-content`, posts),
  member('GET', `${api}/subscription/subscription-note`, () => notes),
  member('POST', `${api}/subscription/front/subscription`, subscribe),
]
