/*
 * Publishes and edits posts, discussions and replies, and looks for forbidden words in a text. New
 * texts go through `sentOnce`, which gets a way to find them among the member's newest rows, so
 * that a lost answer needn't lead to a second copy. Edits go through `sent`, which may simply
 * repeat them. Both ways raise `myAskUpdate` on success; edits are noted in `ownTexts`, published
 * discussions and replies in `ownDiscussions`.
 */
import { indexApi, questionAPI, questionDetails } from '@/api/ask'
import { ownAskAPI } from '@/api/profile/ask'
import type { Markup } from '@/commons/html/plainText'
import { toast } from '@/commons/screen/feedback'
import { http } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import { texts } from '@/i18n'
import { answered } from '../answered'
import { masked } from '../masked'
import { type Id, type Page, listOf, sameId } from '../records'
import { type Once, newIn, sentOnce } from '../sentOnce'
import type { Context } from '../types'
import { ownDiscussions, ownTexts } from './ownTexts'
import { type Discussion, type Post, audit } from './records'
import { sentAgain } from './sentAgain'
import type { AskState } from './state'

type AskContext = Context<AskState>

/** What the editors send. */
export interface PostForm {
  id?: Id
  title: string
  content: Markup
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
    answered(http.ask<string[]>(questionDetails().minganciUrl, { text })),
  )
  const words = listOf(found)
  if (words.length) {
    // The replacement is a function because a plain string would have patterns such as `$&` in it
    // interpreted.
    void toast(texts.askStrings.askContentError.replace('{0}', () => words.join(',')))
  }
  // Forbidden words don't reject: the caller has to look whether the list is empty before going
  // on.
  return words
}

/**
 * How many of the newest rows are searched for a text whose answer got lost. One that has slid
 * further down is not found.
 */
const LOOKED_AT = 10

/**
 * Drops all white space, so that texts differing only in blanks or line breaks count as the same:
 * "one  two" and "one\ntwo" both become "onetwo". A missing text becomes an empty one.
 */
const words = (text: string | null | undefined) => (text ?? '').replace(/\s+/g, '')

const newestPosts = async (): Promise<Post[]> =>
  listOf(
    await answered(
      http.get<Page<Post>>(ownAskAPI().myAsk.getFollowMyQuestionUrl, {
        start: 0,
        pageSize: LOOKED_AT,
      }),
    ),
  )

/** An edit that goes twice stays one, so that a lost answer can be had by asking again. */
async function sent<T>(
  { commit }: AskContext,
  id: Id,
  written: Parameters<typeof ownTexts.note>[1],
  request: () => Promise<T>,
): Promise<T> {
  // The note and the counter wait for the reply, so a failed edit leaves no trace of words that
  // the back end never took.
  const reply = await sentAgain(() => answered(request()), [])
  ownTexts.note(id, written)
  commit('ADD_MY_ASK_UPDATE')
  return reply
}

/** A new post. */
export type NewPost = PostForm & Pick<Once, 'isWanted'>

async function published(
  context: AskContext,
  url: string,
  { isWanted, ...form }: NewPost,
): Promise<Published> {
  // `isWanted` has been taken out of the form, as it is a function for `sentOnce` and not part of
  // the post. The address in `about` keeps questions, articles and shares apart, even with equal
  // words. A post is found again only if both its title and its text match.
  const posted = await sentOnce<PostForm, string[], Published>({
    about: ['post', url],
    content: form,
    ...newIn(
      newestPosts,
      (post, { title, contentTxt }: PostForm) =>
        words(post.title) === words(title) && words(post.contentTxt) === words(contentTxt),
    ),
    // The id comes from `sentOnce` and goes out with the form.
    post: (requestId) => answered(http.post<Published>(url, { ...form, requestId })),
    mayHide: true,
    ...(isWanted && { isWanted }),
  })
  context.commit('ADD_MY_ASK_UPDATE')
  return posted!
}

export const setQuestion = (context: AskContext, form: NewPost): Promise<Published> =>
  published(context, questionAPI().submit, form)

export const setArticle = (context: AskContext, form: NewPost): Promise<Published> =>
  published(context, questionAPI().submitArticle, form)

export const sharwAskbar = (context: AskContext, form: NewPost): Promise<Published> =>
  published(context, questionAPI().shareAsk, form)

type Changed = PostForm & { id: Id }

function changed(
  context: AskContext,
  form: Changed,
  request: () => Promise<Published>,
): Promise<Published> {
  // Only these fields are noted as the member's own version, while the request carries the whole
  // form.
  const { id, title, content, videoId = '', videoPath = '', videoCoverPath = '' } = form
  return sent(context, id, { title, content, videoId, videoPath, videoCoverPath }, request)
}

export const editQuestion = (context: AskContext, form: Changed): Promise<Published> =>
  changed(context, form, () => http.post(questionAPI().editQuestion, { ...form }))

export const editArticle = (context: AskContext, form: Changed): Promise<Published> =>
  changed(context, form, () => http.post(questionAPI().editArticle, { ...form }))

export const updateShare = (context: AskContext, form: Changed): Promise<Published> =>
  masked(context, () =>
    changed(context, form, () =>
      http.put(indexApi().updateShare + encodeURIComponent(form.id), { ...form }),
    ),
  )

export function editDiscuss(
  context: AskContext,
  form: { id: Id; questionId: Id; content: Markup; contentText: string },
): Promise<Published> {
  // The text has two names: the request wants `contentTxt`, whereas the note must use
  // `contentText`, the name under which a discussion is read.
  const { id, questionId, content, contentText: contentTxt } = form
  const body = { id, discussId: id, questionId, content, contentTxt }
  const written = { content, contentText: contentTxt }
  return sent(context, id, written, () => http.post(questionAPI().editDiscuss, body))
}

export async function relateQuestionQuery({ commit }: AskContext, title: string): Promise<Post[]> {
  const found = listOf(await answered(http.get<Post[]>(questionAPI().relateQuestion, { title })))
  // With nothing found, the questions already in the state stay, and only the caller learns of the
  // empty result.
  if (found.length) commit('SET_RELATE_QUESTION', found)
  return found
}

export interface DiscussionForm extends Once {
  questionId: Id
  content: Markup
  contentText: string
}

export interface ReplyForm extends Once {
  /**
   * Having this key at all makes a form a reply, both in `isInPlace` and in `written`. A
   * discussion's form must not carry it, not even as undefined.
   */
  discussId: Id
  questionId?: Id | undefined
  contentText: string
  /** Whose reply is answered. */
  toMemberId?: Id | undefined
}

/**
 * Brings discussions as well as replies, which is why `isInPlace` checks the type or the
 * discussion and not just the words.
 */
const newestDiscussions = async (): Promise<Discussion[]> =>
  listOf(
    await answered(
      http.get<Page<Discussion>>(ownAskAPI().myAsk.getFollowMyAnswerUrl, {
        page: 1,
        pageSize: LOOKED_AT,
      }),
    ),
  )

/** Whether it stands where this one was sent: the member may have said the same elsewhere. */
const isInPlace = (one: Discussion, sent: DiscussionForm | ReplyForm): boolean =>
  'discussId' in sent
    ? sameId(one.discussId ?? '', sent.discussId) &&
      (!sent.toMemberId || !one.toMember?.id || sameId(one.toMember.id, sent.toMemberId))
    : one.type === 1 && (!one.question || sameId(one.question.id, sent.questionId))

async function written(
  context: AskContext,
  url: string,
  { isWanted, ...form }: DiscussionForm | ReplyForm,
): Promise<Discussion> {
  // A reply is known by its discussion and the member it answers, as in `['ask', 'd1', 'm2']`, a
  // discussion by its question. The same words sent to another place are thus a matter of their
  // own.
  const posted = await sentOnce<typeof form, string[], Discussion>({
    about: [
      'ask',
      ...('discussId' in form ? [form.discussId, form.toMemberId ?? ''] : [form.questionId]),
    ],
    content: form,
    // Not around it all: what is asked in between must not lie beneath the loader.
    ...newIn(
      () => masked(context, newestDiscussions, isWanted),
      (one, sent: typeof form) =>
        words(one.contentText) === words(sent.contentText) && isInPlace(one, sent),
    ),
    post: (requestId) => {
      // Some back ends know the text of a discussion by its other name.
      const other = 'discussId' in form ? {} : { contentTxt: form.contentText }
      // `requestId` comes last, so that no field of the form can replace it.
      const send = () => answered(http.post<Discussion>(url, { ...form, ...other, requestId }))
      return masked(context, send, isWanted)
    },
    mayHide: true,
    ...(isWanted && { isWanted }),
  })
  context.commit('ADD_MY_ASK_UPDATE')
  // A text that isn't published yet, or an answer without an id, is not noted as a row; the
  // counter has gone up all the same.
  if (posted?.id !== undefined && posted.auditStatus === audit.published) {
    const about = 'discussId' in form ? form.discussId : form.questionId
    // The spread turns a missing user into an empty object, which would otherwise throw on being
    // taken apart.
    const { id, fullName, headPortraitPath } = { ...rootVm.global.currentUser }
    const createMember = { id, fullName, headPortraitPath }
    // Later spreads win: what the back end answered stands over the form, and the member and the
    // time made up here only fill in what the answer leaves out.
    ownDiscussions.noteWritten(about, { createMember, createTime: Date.now(), ...form, ...posted })
  }
  return posted!
}

export const askSendMessage = (context: AskContext, form: DiscussionForm): Promise<Discussion> =>
  written(context, questionDetails().questionReplyUrl, form)

export const askSendDiscussDatasUrl = (context: AskContext, form: ReplyForm): Promise<Discussion> =>
  written(context, questionDetails().discussDatasUrl, form)
