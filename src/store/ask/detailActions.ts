import { indexApi, questionDetails } from '@/api/ask'
import { http } from '@/commons/network/http'
import { answered } from '../answered'
import { masked } from '../masked'
import { type Id, type Page, listOf } from '../records'
import type { Context } from '../types'
import type { Discussion, Post } from './records'
import { told } from './told'

const to = (url: string, id: Id) => `${url}/${encodeURIComponent(id)}`

interface Item {
  id: Id
}

/** `isGuess`: the id may be that of a discussion, and only the asker knows what to say then. */
export const getQuestionDetailsUrl = (
  _: Context,
  { id, isGuess }: Item & { isGuess?: boolean },
): Promise<Post> => {
  const reply = answered(http.get<Post>(to(questionDetails().questionDetailsUrl, id)))
  return isGuess ? reply : told(reply)
}

/** A praise record on each, for what the member does next to be counted. */
const praisable = (reply: Page<Discussion>): Page<Discussion> => ({
  ...reply,
  items: listOf(reply).map((one) => ({
    ...one,
    replyNum: Number(one.replyNum) || 0,
    praise: one.praise ?? { id: null },
  })),
})

export const getQuestionReplyUrl = async (
  _: Context,
  { id, ...slice }: Item & { page: number; pageSize: number },
): Promise<Page<Discussion>> =>
  praisable(
    await answered(http.get(questionDetails().questionReplyUrl, { questionId: id, ...slice })),
  )

export const getDiscussDatasUrl = async (
  _: Context,
  wanted: { discussId: Id; start: number; pageSize: number },
): Promise<Page<Discussion>> =>
  praisable(await answered(http.get(questionDetails().discussDatasUrl, wanted)))

/** A post as its reviewer sees it. */
export const getArticleDetail = (context: Context, id: Id): Promise<Post> =>
  masked(context, () =>
    answered(http.post(`${indexApi().articleDetailUrl}?businessId=${encodeURIComponent(id)}`)),
  )

const put = (context: Context, url: string, id: Id): Promise<unknown> =>
  masked(context, () => http.put(to(url, id), { id }))

export const deleteSomeOneMessageQuestion = (context: Context, { id }: Item): Promise<unknown> =>
  masked(context, () => http.delete(to(questionDetails().deleteQuestionUrl, id)))

export const deleteSomeOneMessageDiscuss = (context: Context, { id }: Item): Promise<unknown> =>
  masked(context, () => http.delete(to(questionDetails().deleteSomeOneMessageUrl, id)))

export const askCloseSomeOneMessageDatas = (context: Context, { id }: Item): Promise<unknown> =>
  put(context, indexApi().askCloseSomeOneMessageUrl, id)

export const askActionSomeOneMessageDatas = (context: Context, { id }: Item): Promise<unknown> =>
  put(context, indexApi().askActionSomeOneMessageUrl, id)

type Essence = Item & { type: 'self' | 'reply' }

export function addBoutiqueQuesetionSelfOrReply(
  context: Context,
  { type, id }: Essence,
): Promise<unknown> {
  const { addBoutiqueQuestionSelftUrl, addBoutiqueQuestionReplytUrl } = questionDetails()
  const url = type === 'self' ? addBoutiqueQuestionSelftUrl : addBoutiqueQuestionReplytUrl
  return put(context, url, id)
}

export function deleteBoutiqueQuesetionSelfOrReply(
  context: Context,
  { type, id }: Essence,
): Promise<unknown> {
  const { deleteBoutiqueQuestionSelftUrl, deleteBoutiqueQuestionReplytUrl } = questionDetails()
  const url = type === 'self' ? deleteBoutiqueQuestionSelftUrl : deleteBoutiqueQuestionReplytUrl
  return put(context, url, id)
}

type Pin = Item & { type: 'top' | 'untop' }

export function topReply(context: Context, { type, id }: Pin): Promise<unknown> {
  const { topReplyUrl, untopReplyUrl } = questionDetails()
  return put(context, type === 'top' ? topReplyUrl : untopReplyUrl, id)
}

export function articleTopReply(context: Context, { type, id }: Pin): Promise<unknown> {
  const { articleTopReplyUrl, articleUntopReplyUrl } = questionDetails()
  return put(context, type === 'top' ? articleTopReplyUrl : articleUntopReplyUrl, id)
}
