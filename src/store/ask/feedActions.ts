/*
 * Loads the community's feeds, its expert lists and single posts or discussions, and passes
 * follows on to `marks`. The feed loaders share one path: `page` fetches a slice, some loaders
 * thin the rows out, a mutation stores them, and the caller gets the page back with `sent` as it
 * came. `asked` belongs to one run of the main feed: a first page replaces it, and later pages use
 * it to place topic cards.
 */
import { indexApi, questionDetails } from '@/api/ask'
import { addressOf } from '../addressOf'
import { http } from '@/commons/network/http'
import { answered } from '../answered'
import { existing } from '../existing'
import { latest } from '../latest'
import { masked } from '../masked'
import { type Id, type Page, listOf, pageOfRows, sameId } from '../records'
import type { Context } from '../types'
import { followed, unmarked } from './marks'
import { ownTexts } from './ownTexts'
import {
  type Discussion,
  type Expert,
  type FeedItem,
  type FeedRow,
  type Mark,
  type Post,
  isTopicCard,
  kinds,
} from './records'
import type { AskState } from './state'
import { told } from './told'

type AskContext = Context<AskState>

interface Slice {
  start: number
  size: number
}

/** `sent` counts the rows as they came: the next page begins behind all of them. */
export interface FeedPage extends Page<FeedItem> {
  sent: number
}

type Feed = 'askMessageDatasAll' | 'askMessageDatasMe'

/**
 * An id alone doesn't name a row, since rows of two business types may carry the same one. Topic
 * cards are left out first, as they aren't posts.
 */
const sameRow = (one: FeedRow, other: FeedItem) =>
  !isTopicCard(one) && sameId(one.id, other.id) && one.businessType === other.businessType

/** Posts written meanwhile push known ones onto the next page. */
function news({ state }: AskContext, feed: Feed, items: FeedItem[], start: number): FeedItem[] {
  // With 20 rows shown and two posts written since, the page from 20 begins with the two rows last
  // seen, and these are dropped. A first page is not compared: it replaces the list, and the old
  // rows would knock out most of the new ones.
  return start ? items.filter((row) => !state[feed].some((one) => sameRow(one, row))) : items
}

async function page(url: string, { start, size }: Slice): Promise<FeedPage> {
  return pageOfRows(await answered(http.get<Page<FeedItem>>(url, { start, pageSize: size })))
}

/**
 * A discussion's row carries its report in `discuss`, other rows in `question`. A row without that
 * record counts as visible.
 */
const isHidden = ({ businessType, question, discuss }: FeedItem) =>
  (businessType === kinds.discussion ? discuss : question)?.accuseStatus === 1

/** Where recommended topics stand in the feed, and which of them were asked for since it began. */
const CARDS = [40, 301, 502]
let asked = new Set<number>()

export async function allDynamic(context: AskContext, slice: Slice): Promise<FeedPage> {
  // Taken before the request goes out and asked after it. An answer no longer wanted leaves the
  // state alone, though the caller still gets its page.
  const isWanted = latest('askMessageDatasAll')
  const { start } = slice
  const found = await page(indexApi().allDynamicUrl, slice)
  const items = news(context, 'askMessageDatasAll', found.items, start).filter(
    (row) => !isHidden(row),
  )
  if (isWanted()) {
    // A new set instead of an emptied one: a card request still under way holds the old set, and
    // sees by the difference that its feed is gone.
    if (!start) asked = new Set()
    context.commit('SET_MESSAGE_ALL_LIST_DATAS', { datas: items, start })
    if (start) void addTopicCard(context)
  }
  // If 20 rows come, two of them known and one hidden, `items` has 17 while `sent` still says 20.
  // Counting on from 17 would fetch rows twice.
  return { ...found, items }
}

async function addTopicCard({ state, dispatch }: AskContext): Promise<void> {
  const feed = asked
  // Finds one place per page at most. With 45 rows and nothing asked for it is 40; with 320 rows
  // and 40 already taken it is 301. A list of exactly 40 rows has to grow first.
  const index = CARDS.find((place) => state.askMessageDatasAll.length > place && !feed.has(place))
  if (index === undefined) return
  // Noted before the wait, or the next page could ask for the same place again.
  feed.add(index)
  try {
    const wanted = { page: 1, pageSize: 5, random: 5 }
    const items = listOf(await dispatch('getGroomTopicNumberUrl', wanted))
    // The feed has begun anew, or there is nothing to recommend.
    if (feed !== asked || !items.length) return
    // Places count the cards already in the list: once the one at 40 is in, 300 posts and one card
    // stand before 301.
    state.askMessageDatasAll.splice(index, 0, { askMessageDatasAllType: true, items, index })
  } catch {
    // Frees the place, so that a later page tries again. After an empty answer it stays taken.
    feed.delete(index)
  }
}

export async function relateToMe(context: AskContext, slice: Slice): Promise<FeedPage> {
  const isWanted = latest('askMessageDatasMe')
  const found = await page(indexApi().relateToMeUrl, slice)
  const items = news(context, 'askMessageDatasMe', found.items, slice.start)
  if (isWanted()) {
    context.commit('SET_MESSAGE_ME_LIST_DATAS', { datas: items, start: slice.start })
  }
  return { ...found, items }
}

export async function activeAllQuestion({ commit }: AskContext, slice: Slice): Promise<FeedPage> {
  const found = await page(indexApi().activeAllQuestion, slice)
  commit('SET_MESSAGE_ALL_QUESTION_LIST_DATAS', { datas: found.items, start: slice.start })
  return found
}

export async function articlShare({ commit }: AskContext, slice: Slice): Promise<FeedPage> {
  const found = await page(indexApi().articlShareUrl, slice)
  commit('SET_MESSAGE_ELSE_LIST_DATAS', { datas: found.items, start: slice.start })
  return found
}

export async function followExpert(
  { commit }: AskContext,
  { size }: { size: number },
): Promise<Page<Expert>> {
  const wanted = { page: 1, pageSize: size, topicTypeId: '' }
  const found = await answered(http.get<Page<Expert>>(indexApi().followExpert, wanted))
  commit('SET_HOT_ELSE_TOPIC_DATAS', listOf(found))
  return found
}

export async function activeExpert(
  { commit }: AskContext,
  { size }: { size: number },
): Promise<Expert[]> {
  const found = await answered(http.get<Expert[]>(indexApi().activeExpertUrl, { limit: size }))
  commit('SET_HOT_ALL_TOPIC_DATAS', listOf(found))
  return found
}

type FollowChange =
  { type: 'add'; businessId: Id; businessType: number } | { type: 'delete'; id: Id }

/**
 * Adding names the object to follow, deleting names the follow record itself.
 */
export const addOrDeleteFollow = (_: AskContext, change: FollowChange): Promise<Mark> => {
  const { addOrDeleteFollowUrl: url } = indexApi()
  if (change.type === 'delete') return unmarked(url, change.id)
  const { businessId, businessType } = change
  return followed(url, { businessId, businessType })
}

export async function getReplyDatas(_: AskContext, { id }: { id: Id }): Promise<Discussion> {
  const url = addressOf(questionDetails().getReplyDatasUrl, id)
  // `told` stands outermost, so that it also gets a failure raised by `existing`. The member's own
  // edits, noted under the same id, are then laid over the record.
  const found = await told(answered(http.get<Discussion>(url)).then(existing))
  return ownTexts.laid(id, found)
}

export async function askMyQeustionDetail(context: AskContext, id: Id): Promise<Post> {
  const url = indexApi().questionDetail + encodeURIComponent(id)
  const found = await masked(context, () => told(answered(http.get<Post>(url)).then(existing)))
  return ownTexts.laid(id, found)
}
