/*
 * Answers the requests about a library of documents and keeps what members do with them. Showing,
 * downloading, rating and counting favourites go through find, so an unknown id is refused before
 * any state changes. Downloads and favourites are kept in this module's own state, while ratings
 * go into the engagement state, under the same key of member and item.
 */
import { changeBalance } from './engagement'
import {
  type Fields,
  type MemberAsk,
  type Route,
  Fault,
  Refusal,
  member,
  paged,
} from './kernel/kernel'
import { categories, childrenOf, isWithin } from './knowledge/categories'
import { type KnowledgeItem, knowledge } from './knowledge/items'
import { required } from './kernel/refusals'

export interface KnowledgeState {
  /** What members have paid for, as "member item". */
  downloads: Set<string>
  /** Favourites by item, as clients reported them. */
  collectCounts: Map<string, number>
}

export const createState = (): KnowledgeState => ({
  downloads: new Set(),
  collectCounts: new Map(),
})

const OTHER = '9'
/**
 * The filter '9' takes the types that are missing here: of 0 to 9 these are 6, 7 and 9.
 */
const NAMED = [0, 1, 2, 3, 4, 5, 8]

const isOfType = ({ type }: KnowledgeItem, wanted: string) =>
  wanted === OTHER ? !NAMED.includes(type) : String(type) === wanted

/**
 * The place in this array is the orderType: 0 newest, 1 most viewed, 2 best rated. Missing figures
 * count as 0 and so come last.
 */
const orders: ((one: KnowledgeItem, other: KnowledgeItem) => number)[] = [
  (one, other) => other.createTime - one.createTime,
  (one, other) => (other.browseCount ?? 0) - (one.browseCount ?? 0),
  (one, other) => (other.avgScore ?? 0) - (one.avgScore ?? 0),
]

function list({ query }: { query: Fields }) {
  const { orderType, clientType } = required(query, 'page', 'pageSize', 'orderType', 'clientType')
  if (clientType !== '2') throw new Fault('a phone asked for the documents of desktops')
  const { type, categoryId, name = '' } = query
  // The type arrives as text, so '0' is truthy and does filter for videos; only a missing or empty
  // type lets everything through.
  const found = knowledge.filter(
    (item) =>
      item.auditStatus === 1 &&
      item.name.includes(name) &&
      (!type || isOfType(item, type)) &&
      (!categoryId || isWithin(item.categoryId, categoryId)),
  )
  return paged(found.toSorted(orders[Number(orderType)]), query)
}

function find({ params }: MemberAsk): KnowledgeItem {
  const found = knowledge.find(({ id }) => id === params.id)
  if (!found) throw new Refusal(404, 'no such document', 404)
  return found
}

function show(ask: MemberAsk) {
  const item = find(ask)
  // The address is filled into a copy, because the list is shared by all requests and must keep
  // its placeholder for the next origin.
  return item.url ? { ...item, url: item.url.replace('{origin}', ask.origin) } : item
}

const key = ({ member: { id } }: MemberAsk, item: string) => `${id} ${item}`

/** Counts a download, and takes its price the first time. */
function download(ask: MemberAsk) {
  const { id, allowDown, integral = 0 } = find(ask)
  const { knowledge: own } = ask.state
  if (allowDown === 1) throw new Refusal(40804, 'not for download')
  if (own.downloads.has(key(ask, id))) return {}
  // The price is taken before the download is noted: if changeBalance throws, nothing counts as
  // paid. A document for 5 points changes the balance by -5 once; later calls have already
  // returned above.
  if (integral) changeBalance(ask, { score: -integral, ruleName: '下载知识' })
  own.downloads.add(key(ask, id))
  return {}
}

function rate(ask: MemberAsk) {
  const { id } = find(ask)
  const { scores } = ask.state.engagement
  const tenths = Number(required(ask.body, 'score').score)
  // Written as a negation so that NaN, from text that is no number, fails too.
  if (!(tenths > 0 && tenths <= 100)) throw new Fault(`a rating of ${tenths}`)
  if (scores.has(key(ask, id))) throw new Refusal(40208, 'rated before')
  scores.set(key(ask, id), tenths)
  return {}
}

function countCollect(ask: MemberAsk) {
  const { id } = find(ask)
  const count = Number(required(ask.body, 'collectCount').collectCount)
  // Only +1 and -1 pass.
  if (Math.abs(count) !== 1) throw new Fault(`${count} favourites at once`)
  const { collectCounts } = ask.state.knowledge
  collectCounts.set(id, (collectCounts.get(id) ?? 0) + count)
  return {}
}

const api = '/api/v1/course-study'

export const routes: Route[] = [
  member('GET', `${api}/knowledge/front`, list),
  member('GET', `${api}/knowledge/front/:id`, show),
  member('GET', `${api}/knowledge-category/front/first`, () => childrenOf('library')),
  member('GET', `${api}/knowledge-category/front/children`, ({ query }) => {
    const { parentId } = required(query, 'parentId')
    // Two levels go out at once; a category without any below it gets an empty list.
    return childrenOf(parentId).map((one) => ({ ...one, children: childrenOf(one.id) }))
  }),
  member('GET', `${api}/knowledge-category/chooser`, () => categories),
  member('GET', `${api}/knowledge/is-member-downloaded`, (ask) =>
    ask.state.knowledge.downloads.has(key(ask, required(ask.query, 'knowledgeId').knowledgeId)),
  ),
  member('GET', `${api}/knowledge/down/:id`, download),
  member('PUT', `${api}/knowledge/score/:id`, rate),
  member('PUT', `${api}/knowledge/collectCount/:id`, countCollect),
]
