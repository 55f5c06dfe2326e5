/*
 * Store actions that read posts with their discussions and change them on the server. Reads pass
 * through answered, which throws when a text comes in place of a record, and the member's own
 * recent words are laid over what arrives. Most changes go through put or remove, which add the id
 * to an address and hand sentAgain the one code that belongs to that change. Addresses are looked
 * up at each call, not on import.
 */
import { indexApi, questionDetails } from '@/api/ask'
import { http } from '@/commons/network/http'
import { addressOf } from '../addressOf'
import { answered } from '../answered'
import { existing } from '../existing'
import { masked } from '../masked'
import { type Id, type Page, pageOfRows } from '../records'
import type { Context } from '../types'
import { ownDiscussions, ownTexts } from './ownTexts'
import type { Discussion, Post } from './records'
import { sentAgain } from './sentAgain'
import { told } from './told'

interface Item {
  id: Id
}

/** `isGuess`: the id may be that of a discussion, and only the asker knows what to say then. */
export const getQuestionDetailsUrl = (
  _: Context,
  { id, isGuess }: Item & { isGuess?: boolean },
): Promise<Post> => {
  const url = addressOf(questionDetails().questionDetailsUrl, id)
  // The order counts: answered turns a text away before existing and ownTexts get to see the body.
  const reply = answered(http.get<Post>(url))
    .then(existing)
    .then((post) => ownTexts.laid(id, post))
  return isGuess ? reply : told(reply)
}

/** A praise record on each, for what the member does next to be counted. */
const praisable = (one: Discussion): Discussion => ({
  ...one,
  replyNum: one.replyNum || 0,
  praise: one.praise ?? { id: null },
})

/** What was said about a post or a discussion; the first page has the member's latest words. */
async function discussionsOf(
  about: Id,
  isFirst: boolean,
  asked: Promise<Page<Discussion>>,
): Promise<Page<Discussion>> {
  // praisable turns a missing replyNum into 0 and a missing praise into an empty mark. The edits
  // of rows in editActions rely on both: a bare record without replyNum passes there for a post,
  // and one without praise can't be praised.
  const reply = pageOfRows(await answered(asked), praisable)
  // Later pages get none, or the same words would be put on top of every page.
  const own = isFirst ? ownDiscussions.missingIn(about, reply.items) : []
  // The member's own discussions did not pass through pageOfRows, so they are made praisable here.
  // The first page may hold more rows than pageSize.
  return { ...reply, items: [...own.map(praisable), ...reply.items] }
}

/**
 * Pages count from 1 here, while getDiscussDatasUrl counts from a start of 0. Each has its own
 * test for the first page.
 */
export const getQuestionReplyUrl = (
  _: Context,
  { id, ...slice }: Item & { page: number; pageSize: number },
): Promise<Page<Discussion>> =>
  discussionsOf(
    id,
    slice.page === 1,
    http.get(questionDetails().questionReplyUrl, { questionId: id, ...slice }),
  )

export const getDiscussDatasUrl = (
  _: Context,
  wanted: { discussId: Id; start: number; pageSize: number },
): Promise<Page<Discussion>> =>
  discussionsOf(
    wanted.discussId,
    wanted.start === 0,
    http.get(questionDetails().discussDatasUrl, wanted),
  )

/** A post as its reviewer sees it. */
export const getArticleDetail = (context: Context, id: Id): Promise<Post> =>
  masked(context, () =>
    answered(http.ask(`${indexApi().articleDetailUrl}?businessId=${encodeURIComponent(id)}`)),
  )

/** The codes say that it was so before. */
const put = (context: Context, url: string, id: Id, code: number): Promise<unknown> =>
  masked(context, () => sentAgain(() => http.put(addressOf(url, id), { id }), [code]))

/**
 * Like put, but the id stands in the address alone and no body is sent.
 */
const remove = (context: Context, url: string, id: Id, code: number): Promise<unknown> =>
  masked(context, () => sentAgain(() => http.delete(addressOf(url, id)), [code]))

export const deleteSomeOneMessageQuestion = (context: Context, { id }: Item): Promise<unknown> =>
  remove(context, questionDetails().deleteQuestionUrl, id, 70111)

export async function deleteSomeOneMessageDiscuss(context: Context, { id }: Item): Promise<void> {
  await remove(context, questionDetails().deleteSomeOneMessageUrl, id, 70206)
  // Reached only when the deletion went through: a failure throws above and leaves the member's
  // own discussions as they were.
  ownDiscussions.noteDeleted(id)
}

export const askCloseSomeOneMessageDatas = (context: Context, { id }: Item): Promise<unknown> =>
  put(context, indexApi().askCloseSomeOneMessageUrl, id, 70105)

export const askActionSomeOneMessageDatas = (context: Context, { id }: Item): Promise<unknown> =>
  put(context, indexApi().askActionSomeOneMessageUrl, id, 70106)

type Essence = Item & { type: 'self' | 'reply' }

export function addBoutiqueQuesetionSelfOrReply(
  context: Context,
  { type, id }: Essence,
): Promise<unknown> {
  const { addBoutiqueQuestionSelftUrl, addBoutiqueQuestionReplytUrl } = questionDetails()
  // Address and code go together. For type 'reply' and id 5 the reply address gets /5 at its end,
  // with 70202 as the code; any type but 'self' takes this way.
  return type === 'self'
    ? put(context, addBoutiqueQuestionSelftUrl, id, 70107)
    : put(context, addBoutiqueQuestionReplytUrl, id, 70202)
}

export function deleteBoutiqueQuesetionSelfOrReply(
  context: Context,
  { type, id }: Essence,
): Promise<unknown> {
  // The same choice as for adding, with codes of its own: 70108 and 70203.
  const { deleteBoutiqueQuestionSelftUrl, deleteBoutiqueQuestionReplytUrl } = questionDetails()
  return type === 'self'
    ? put(context, deleteBoutiqueQuestionSelftUrl, id, 70108)
    : put(context, deleteBoutiqueQuestionReplytUrl, id, 70203)
}

type Pin = Item & { type: 'top' | 'untop' }

/**
 * Pins or unpins by a pair of addresses and codes; articleTopReply does the same with another
 * pair, so the two can't stand in for each other.
 */
export function topReply(context: Context, { type, id }: Pin): Promise<unknown> {
  const { topReplyUrl, untopReplyUrl } = questionDetails()
  return type === 'top'
    ? put(context, topReplyUrl, id, 70204)
    : put(context, untopReplyUrl, id, 70205)
}

export function articleTopReply(context: Context, { type, id }: Pin): Promise<unknown> {
  const { articleTopReplyUrl, articleUntopReplyUrl } = questionDetails()
  return type === 'top'
    ? put(context, articleTopReplyUrl, id, 70109)
    : put(context, articleUntopReplyUrl, id, 70110)
}
