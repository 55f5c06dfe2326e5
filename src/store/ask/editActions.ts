/*
 * Carries what the member did over to every row on screen that shows the same thing, without
 * asking the server. rowsOf finds the rows, by an item or by a place in a named list, in that list
 * and in all kept lists; recordOf then gives the record with the counts. Feed rows wrap a post or
 * discussion, while other lists hold the bare record, so each edit has to serve both shapes.
 * Topics take a way of their own, since they also stand inside cards of the feed.
 */
import { reactive, toRaw } from 'vue'
import { type Id, sameId } from '../records'
import type { Context } from '../types'
import { type ItemKey, type Row, keptLists } from './lists'
import {
  type Discussion,
  type FeedItem,
  type Mark,
  type Post,
  type Topic,
  isTopicCard,
  kinds,
} from './records'
import type { AskListName, AskState } from './state'

type AskContext = Context<AskState>

/**
 * Either item, or itemsName with index, has to be given. With neither, no row is found and the
 * edit does nothing.
 */
interface Edit<Name extends string> {
  edit: Name
  /** What is edited, in every list that holds it; without it the row at `index` of `itemsName` says so. */
  item?: ItemKey
  itemsName?: AskListName
  index?: number
  /** Of the new follow or praise record. */
  id?: Id | null
  userId?: Id
}

export type StatusEdit = Edit<
  | 'close'
  | 'active'
  | 'delete'
  | 'addEssence'
  | 'deleteEssence'
  | 'addFollow'
  | 'deleteFollow'
  | 'zan'
  | 'deleteZan'
  | 'reward'
>
export type ReplyEdit = Edit<'delete' | 'changeReplyNumber' | 'zan' | 'deleteZan'>
export type ReleaseEdit = Edit<'release'>

const isFeedRow = (row: Row): row is FeedItem => 'businessId' in row && Boolean(row.businessId)

/**
 * A feed row names its kind. A bare record is a discussion only if its replyNum is neither null
 * nor missing; 0 is enough.
 */
const isDiscussion = (row: Row): boolean =>
  isFeedRow(row) ? row.businessType === kinds.discussion : 'replyNum' in row && row.replyNum != null

const keyOf = (row: Row | undefined): ItemKey | undefined =>
  row && !isTopicCard(row) ? { id: row.id, isDiscuss: isDiscussion(row) } : undefined

/**
 * Post 1 and discussion 1 share an id, so the kind must match as well.
 */
const isItem = (row: Row, { id, isDiscuss }: ItemKey): boolean =>
  !isTopicCard(row) && sameId(row.id, id) && isDiscussion(row) === isDiscuss

/** Every row of what is edited, each once. */
function* rowsOf({ state }: AskContext, { item, itemsName, index = -1 }: Edit<string>) {
  const named = (itemsName ? state[itemsName] : []) as Row[]
  // Worked out once, before any row is handed on: a deletion moves the rows, and the index would
  // then point at another one.
  const key = item ?? keyOf(named[index])
  if (!key) return
  // Compares the raw objects, because one record may be met both plain and as Vue's proxy and must
  // be counted once.
  const seen = new Set<unknown>()
  for (const rows of [named, ...keptLists().map((list) => list.rows())]) {
    // filter makes a copy, so remove can take rows out of the list while this loop is still
    // running.
    for (const row of rows.filter((one) => isItem(one, key))) {
      if (seen.has(toRaw(row))) continue
      seen.add(toRaw(row))
      yield row as FeedItem | Post | Discussion
    }
  }
}

/** The record that carries the row's counts and states. */
function recordOf(row: FeedItem | Post | Discussion): Post & Discussion {
  const record = isFeedRow(row) ? (isDiscussion(row) ? row.discuss : row.question) : row
  return record as Post & Discussion
}

/**
 * Never goes below 0, and a missing count starts from 0.
 */
const changed = (count: number | undefined, by: 1 | -1) => Math.max((count || 0) + by, 0)

function praise(row: FeedItem | Post | Discussion, { id, userId }: Edit<string>, by: 1 | -1): void {
  const mark: Mark | null | undefined = row.praise
  if (!isFeedRow(row) && !mark) return
  const isOn = by > 0
  // Praise that is already as wanted changes nothing, so a second tap isn't counted twice. Praise
  // without an id is refused too, as the mark would still read as not praised.
  if (Boolean(mark?.id) === isOn || (isOn && !id)) return
  const createMemberId = isOn ? (mark?.createMemberId ?? userId ?? null) : null
  // The mark sits on the row itself, but the count below on the record within it.
  row.praise = { id: isOn ? id! : null, createMemberId }
  const record = recordOf(row)
  record.praiseNum = changed(record.praiseNum, by)
}

function remove(context: AskContext, edit: Edit<string>): void {
  for (const row of rowsOf(context, edit)) {
    for (const list of keptLists()) if (list.rows().includes(row)) list.remove(row)
    const named = edit.itemsName && (context.state[edit.itemsName] as Row[])
    // Looked up only now, after the kept lists have let go of the row, and -1 if it is no longer
    // in the named list.
    const place = named ? named.indexOf(row) : -1
    if (named && place >= 0) named.splice(place, 1)
  }
}

export async function setAskStatus(context: AskContext, change: StatusEdit): Promise<void> {
  const { edit, id } = change
  if (edit === 'delete') return remove(context, change)
  for (const row of rowsOf(context, change)) {
    const record = recordOf(row)
    // Opening sets 2 in a feed row but 0 on a bare record. Follows go on the row, the other states
    // on its record.
    if (edit === 'close') record.status = 1
    else if (edit === 'active') record.status = isFeedRow(row) ? 2 : 0
    else if (edit === 'addEssence') record.essenceStatus = 1
    else if (edit === 'deleteEssence') record.essenceStatus = 0
    else if (edit === 'reward') record.rewardCount = changed(record.rewardCount, 1)
    else if (edit === 'addFollow') row.attention = { ...row.attention, id: id! }
    else if (edit === 'deleteFollow') row.attention = { ...row.attention, id: null }
    else praise(row, change, edit === 'zan' ? 1 : -1)
  }
}

export async function setAskReplyStatus(context: AskContext, change: ReplyEdit): Promise<void> {
  const { edit } = change
  if (edit === 'delete') return remove(context, change)
  for (const row of rowsOf(context, change)) {
    // Takes one away; setAskReleaseStatus is its counterpart that adds one.
    if (edit === 'changeReplyNumber') count(row, -1)
    else praise(row, change, edit === 'zan' ? 1 : -1)
  }
}

/** One more discussion of a post, or reply to a discussion. */
export async function setAskReleaseStatus(context: AskContext, change: ReleaseEdit): Promise<void> {
  for (const row of rowsOf(context, change)) count(row, 1)
}

function count(row: FeedItem | Post | Discussion, by: 1 | -1): void {
  const record = recordOf(row)
  // The kind is read from the row, as a feed row's own type decides it and not the record inside.
  const field = isDiscussion(row) ? 'replyNum' : 'discussNum'
  record[field] = changed(record[field], by)
}

/** Of a topic, also where the home lists or recommends it; `id` is that of the new follow record. */
export async function setAskTopicFollowStatus(
  { state, commit }: AskContext,
  { topic, edit, id = null }: { topic: Topic; edit: 'add' | 'sub'; id?: Id | null },
): Promise<void> {
  // Without its id nobody could take it away again.
  if (edit === 'add' && !id) return
  commit('HOME_SET_TOPIC_FOLLOW', { id: topic.id, followId: id })
  const recommended = state.askMessageDatasAll.flatMap((row) => (isTopicCard(row) ? row.items : []))
  const listed = [...state.topicList, ...recommended].filter((one) => sameId(one.id, topic.id))
  // The topic given may also be one of those listed. Comparing raw objects keeps its count from
  // rising twice, say from 10 to 12.
  for (const one of new Set([topic, ...listed].map((known) => toRaw(known)))) {
    // Vue gives back the proxy that already belongs to the raw object, so whatever shows it is
    // updated.
    const shown = reactive(one)
    shown.attention = { ...shown.attention, id }
    shown.isAttention = Boolean(id)
    shown.watchedCount = changed(shown.watchedCount, edit === 'add' ? 1 : -1)
  }
}
