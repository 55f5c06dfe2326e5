import { indexApi, questionAPI, questionDetails } from '@/api/ask'
import { ownAskAPI } from '@/api/profile/ask'
import { openWork } from '@/commons/keeping/work'
import { toast } from '@/commons/screen/feedback'
import { instantOf } from '@/commons/format/time'
import { type HttpFailure, http } from '@/commons/network/http'
import { texts } from '@/i18n'
import { answered, isUnanswered } from '../answered'
import { masked } from '../masked'
import { type Id, type Page, listOf, sameId } from '../records'
import type { Context } from '../types'
import type { Discussion, Post } from './records'
import type { AskState } from './state'

type AskContext = Context<AskState>

/** What the editors send. */
export interface PostForm {
  id?: Id
  title: string
  /** Markup. */
  content: string
  contentTxt: string
  /** Ids, with commas between them. */
  topicIds: string
  img?: string
  videoId?: string
  videoPath?: string
  videoCoverPath?: string
  shareObjectId?: Id
  shareTitle?: string
  shareType?: Id
}

export type Published = Partial<Post> & {
  auditStatus: number
  /** How many experts were invited to answer. */
  intergerAnswer?: number
}

/** Resolves with the forbidden words of a text, which the member has been told. */
export async function testMinGanCi(
  context: AskContext,
  { text }: { text: string },
): Promise<string[]> {
  const found = await masked(context, () =>
    answered(http.post<string[]>(questionDetails().minganciUrl, { text })),
  )
  const words = listOf(found)
  if (words.length) {
    void toast(texts.askStrings.askContentError.replace('{0}', () => words.join(',')))
  }
  return words
}

const LOOKED_AT = 10

const words = (text: string | null | undefined) => (text ?? '').replace(/\s+/g, '')

/** Room for a phone's clock. */
const AROUND = 15 * 60_000
/** The same words may have been written before they were first sent, and then are no sign of anything. */
const isFrom = ({ createTime }: Post | Discussion, triedAt: number) =>
  (instantOf(createTime) ?? triedAt) > triedAt - AROUND

/** The newest of the member's own posts tell whether one arrived whose answer got lost. */
export async function findOwnPost(
  _: AskContext,
  { form, triedAt }: { form: PostForm; triedAt: number },
): Promise<Published | undefined> {
  const url = ownAskAPI().myAsk.getFollowMyQuestionUrl
  const newest = await answered(http.get<Page<Post>>(url, { start: 0, pageSize: LOOKED_AT }))
  return listOf(newest).find(
    (post) =>
      words(post.title) === words(form.title) &&
      words(post.contentTxt) === words(form.contentTxt) &&
      isFrom(post, triedAt),
  )
}

async function sent<T>({ commit }: AskContext, request: Promise<T>): Promise<T> {
  const reply = await answered(request)
  commit('ADD_MY_ASK_UPDATE')
  return reply
}

async function published(context: AskContext, url: string, form: PostForm): Promise<Published> {
  const triedAt = Date.now()
  try {
    return await sent(context, http.post<Published>(url, { ...form }))
  } catch (failure) {
    if (!isUnanswered(failure as HttpFailure)) throw failure
    const arrived = await findOwnPost(context, { form, triedAt }).catch(() => undefined)
    if (!arrived) throw failure
    context.commit('ADD_MY_ASK_UPDATE')
    return arrived
  }
}

export const setQuestion = (context: AskContext, form: PostForm): Promise<Published> =>
  published(context, questionAPI().submit, form)

export const setArticle = (context: AskContext, form: PostForm): Promise<Published> =>
  published(context, questionAPI().submitArticle, form)

export const sharwAskbar = (context: AskContext, form: PostForm): Promise<Published> =>
  published(context, questionAPI().shareAsk, form)

type Changed = PostForm & { id: Id }

export const editQuestion = (context: AskContext, form: Changed): Promise<Published> =>
  sent(context, http.post(questionAPI().editQuestion, { ...form }))

export const editArticle = (context: AskContext, form: Changed): Promise<Published> =>
  sent(context, http.post(questionAPI().editArticle, { ...form }))

export const updateShare = (context: AskContext, form: Changed): Promise<Published> =>
  masked(context, () =>
    sent(context, http.put(indexApi().updateShare + encodeURIComponent(form.id), { ...form })),
  )

export function editDiscuss(
  context: AskContext,
  form: { id: Id; questionId: Id; content: string; contentText: string },
): Promise<Published> {
  const { id, questionId, content, contentText: contentTxt } = form
  const body = { id, discussId: id, questionId, content, contentTxt }
  return sent(context, http.post(questionAPI().editDiscuss, body))
}

export async function relateQuestionQuery({ commit }: AskContext, title: string): Promise<Post[]> {
  const found = listOf(await answered(http.get<Post[]>(questionAPI().relateQuestion, { title })))
  if (found.length) commit('SET_RELATE_QUESTION', found)
  return found
}

export interface DiscussionForm {
  questionId: Id
  content: string
  contentText: string
}

export interface ReplyForm {
  discussId: Id
  questionId?: Id | undefined
  contentText: string
  /** Whose reply is answered. */
  toMemberId?: Id | undefined
}

/** A discussion or reply that may have arrived. */
interface Sending {
  sending: { form: DiscussionForm | ReplyForm; triedAt: number }
}

/** Those that wait for a review stand in the member's own list alone: there a lost one is looked for. */
async function findOwnDiscussion(text: string, triedAt: number, questionId?: Id) {
  const url = ownAskAPI().myAsk.getFollowMyAnswerUrl
  const newest = await answered(http.get<Page<Discussion>>(url, { page: 1, pageSize: LOOKED_AT }))
  return listOf(newest).find(
    (one) =>
      words(one.contentText) === words(text) &&
      (!questionId || !one.question || sameId(one.question.id, questionId)) &&
      isFrom(one, triedAt),
  )
}

async function written(
  context: AskContext,
  url: string,
  form: DiscussionForm | ReplyForm,
): Promise<Discussion> {
  const { questionId, contentText } = form
  const about = 'discussId' in form ? [form.discussId, form.toMemberId ?? ''] : [form.questionId]
  // On the device: the app may be closed, or killed, before an answer comes.
  const kept = await openWork<Sending>('ask sending', ...about)
  const earlier = kept.parts.sending
  const isAgain = JSON.stringify(earlier?.form) === JSON.stringify(form)
  const triedAt = isAgain ? earlier!.triedAt : Date.now()
  const find = () => findOwnDiscussion(contentText, triedAt, questionId)
  const arrived = async (found: Discussion): Promise<Discussion> => {
    await kept.forget()
    context.commit('ADD_MY_ASK_UPDATE')
    return found
  }
  const known = isAgain && (await find())
  if (known) return arrived(known)
  await kept.put('sending', { form, triedAt })
  try {
    // Some back ends know the text of a discussion by its other name.
    const body = 'discussId' in form ? { ...form } : { ...form, contentTxt: contentText }
    return await arrived(await answered(http.post<Discussion>(url, body)))
  } catch (failure) {
    if (!isUnanswered(failure as HttpFailure)) {
      await kept.forget()
      throw failure
    }
    const found = await find().catch(() => undefined)
    if (!found) throw failure
    return arrived(found)
  }
}

export const askSendMessage = (context: AskContext, form: DiscussionForm): Promise<Discussion> =>
  masked(context, () => written(context, questionDetails().questionReplyUrl, form))

export const askSendDiscussDatasUrl = (context: AskContext, form: ReplyForm): Promise<Discussion> =>
  masked(context, () => written(context, questionDetails().discussDatasUrl, form))
