/*
 * Answers requests about topics and about what a member follows, from lists and counts to
 * following in bulk and adding a topic. The paged handlers gather ids or records, cut them with
 * `sliced` and only then build full records, so the costly counts are done just for the rows sent.
 * Follows of topics, experts and other content share one array and are told apart by the prefix of
 * `businessId`.
 */
import { type MemberAsk, type Route, Refusal, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { followOf, shownExpert, shownTopic, sliced } from './shown'

/**
 * Topics refer to these by `typeId`. Those made by `addTag` have an empty one and are left out as
 * soon as a type is asked for.
 */
const types = [
  { id: 'topic-type-work', name: '岗位能力' },
  { id: 'topic-type-life', name: '成长与生活' },
]

const page = (ask: MemberAsk, ids: string[]) => {
  const found = sliced(ids, ask.query)
  return { ...found, items: found.items.map((id) => shownTopic(ask, id)) }
}

/**
 * A missing or empty `typeId` means all topics, in stored order.
 */
const idsOf = ({ state }: MemberAsk, typeId = '') =>
  state.system.topics.filter((one) => !typeId || one.typeId === typeId).map(({ id }) => id)

/**
 * An empty `kind` fits each follow of the member, since any string starts with the empty one;
 * `counts` gets its total that way.
 */
const followed = ({ state, member: who }: MemberAsk, kind: string) =>
  state.home.follows
    .filter(({ memberId, businessId }) => memberId === who.id && businessId.startsWith(kind))
    .map(({ businessId }) => businessId)

function counts(ask: MemberAsk) {
  const [topics, experts] = [followed(ask, 'topic-'), followed(ask, 'expert-')]
  // Content is whatever remains: 7 follows with 3 topics and 2 experts leave 2.
  const all = followed(ask, '').length
  return {
    topicCount: topics.length,
    expertCount: experts.length,
    contentCount: all - topics.length - experts.length,
  }
}

/** The chooser of the first visit. */
function followAll(ask: MemberAsk) {
  // Both fields are optional. A missing one splits into a single empty string, which the filter
  // below removes.
  const ids = ['topicIds', 'expertIds'].flatMap((name) => (ask.body[name] ?? '').split(','))
  const wanted = ids.filter(Boolean)
  if (!wanted.length) throw new Refusal(90001, 'nothing chosen')
  for (const businessId of wanted) {
    // This looks at the array that the loop is filling, so an id sent twice is still added once.
    if (followOf(ask, businessId).id) continue
    ask.state.home.follows.push({
      id: `follow-${ask.member.id}-${businessId}`,
      memberId: ask.member.id,
      businessId,
      businessType: businessId.startsWith('topic') ? '3' : '2',
    })
  }
  return {}
}

/** Another choice each time. */
function recommended(ask: MemberAsk) {
  const unknown = idsOf(ask).filter((id) => !followOf(ask, id).id)
  // Rotates the list: with 5 unfollowed topics and a counter of 5003 it starts at the fourth and
  // wraps round. `Math.max` prevents a remainder by zero once all topics are followed.
  const from = ask.query.random ? ask.state.ask.lastId++ % Math.max(unknown.length, 1) : 0
  // The page is fixed at 1, since random calls rotate differently and their pages wouldn't join
  // up.
  return page({ ...ask, query: { ...ask.query, page: '1' } }, [
    ...unknown.slice(from),
    ...unknown.slice(0, from),
  ])
}

function addTag(ask: MemberAsk) {
  const { name } = required(ask.body, 'name')
  if (name.length > 10) throw new Refusal(90001, 'too long a name')
  const { topics } = ask.state.system
  const known = topics.find((one) => one.name === name)
  // An exact match returns the stored topic, so adding a name twice makes no duplicate.
  if (known) return known
  // The id stays unique only while topics are numbered without gaps and none is removed.
  const created = {
    id: `topic-${topics.length + 1}`,
    name,
    typeId: '',
    attachmentIdPath: '',
    watchedCount: 0,
    group: 0,
  }
  topics.push(created)
  return created
}

const api = '/api/v1'

export const routes: Route[] = [
  member('GET', `${api}/system/topic-type/frontPage`, ({ query }) => paged(types, query)),
  member('GET', `${api}/ask-bar/topic/type`, (ask) => page(ask, idsOf(ask, ask.query.typeId))),
  member('GET', `${api}/ask-bar/topic/recommend`, recommended),
  member('GET', `${api}/ask-bar/topic/hot`, (ask) => page(ask, idsOf(ask))),
  member('GET', `${api}/ask-bar/topic/:id`, (ask) => shownTopic(ask, ask.params.id!)),
  member('GET', `${api}/ask-bar/attention/is-attention`, (ask) =>
    followOf(ask, required(ask.query, 'businessId').businessId),
  ),
  member('GET', `${api}/ask-bar/attention/attention-count`, counts),
  member('GET', `${api}/ask-bar/attention/topic-page-merge`, (ask) =>
    page(
      ask,
      followed(ask, 'topic-').filter((id) => idsOf(ask, ask.query.typeId).includes(id)),
    ),
  ),
  member('GET', `${api}/ask-bar/attention/expert-page-merge`, (ask) => {
    const ids = followed(ask, 'expert-')
    // One topic of the wanted type is enough for an expert to be listed.
    const found = sliced(
      ask.state.ask.experts.filter(
        ({ id, topics }) =>
          ids.includes(id) && topics.some((one) => idsOf(ask, ask.query.topicTypeId).includes(one)),
      ),
      ask.query,
    )
    return { ...found, items: found.items.map((one) => shownExpert(ask, one)) }
  }),
  member('POST', `${api}/ask-bar/attention/batch-insert`, followAll),
  member('GET', `${api}/system/topic/hot`, ({ query, state }) =>
    state.system.topics.slice(0, Number(query.limit) || 10),
  ),
  member('GET', `${api}/system/topic/select`, ({ query, state }) => {
    // Either filter may be missing: an empty `topicName` is contained in any name.
    const { typeId, topicName = '' } = query
    return state.system.topics.filter(
      (one) => (!typeId || one.typeId === typeId) && one.name.includes(topicName),
    )
  }),
  member('POST', `${api}/system/topic/quick-add`, addTag),
]
