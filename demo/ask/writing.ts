/*
 * Creates and edits posts, discussions and replies, and finds similar questions. A write checks
 * its fields and what it refers to, then `auditOf` settles from the words whether the entry is
 * published or waits. New entries take their number from the shared `lastId`, are pushed into the
 * state and go back to the author in the form that shown.ts gives them. The checks stand before
 * the push or the assignment, so a refused request leaves the stored entries as they were; keep
 * that order.
 */
import { SUSPICIOUS } from '../comment'
import { type Fields, type MemberAsk, type Route, Fault, Refusal, member } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { postOf, shownDiscussion, shownPost } from './shown'
import { ARTICLE, QUESTION, SHARE, post, written } from './state'

/** Advertisements may be harmless: a manager of the topic looks at them first. */
const auditOf = (...texts: (string | undefined)[]) => (SUSPICIOUS.test(texts.join(' ')) ? 0 : 1)

/**
 * An empty string splits into one empty part, so the filter is what turns a missing field into an
 * empty list.
 */
const listed = (ids = '') => ids.split(',').filter(Boolean)

/** What an editor sends of any post. */
function fieldsOf(body: Fields) {
  const { title } = required(body, 'title')
  // Exactly 60 still passes, as do exactly five topics below.
  if (title.length > 60) throw new Refusal(90001, 'too long a title')
  const topics = listed(body.topicIds)
  if (topics.length > 5) throw new Refusal(90001, 'too many topics')
  // Optional fields fall back to an empty string. `change` assigns the whole result, so an edit
  // that omits the picture clears it, and a refused post loses its note and is audited afresh.
  return {
    title,
    topics,
    content: body.content ?? '',
    text: body.contentTxt ?? '',
    img: body.img ?? '',
    video: body.videoPath ?? '',
    videoCover: body.videoCoverPath ?? '',
    auditStatus: auditOf(title, body.contentTxt),
    auditNote: '',
  }
}

/**
 * The type is fixed when the routes are built; the inner function then runs for each request.
 */
const publish = (type: number) => (ask: MemberAsk) => {
  const { body, state, now } = ask
  const fields = fieldsOf(body)
  const isKnown = ({ title, type: kind }: { title: string; type: number }) =>
    kind === QUESTION && title === fields.title
  // Only questions need a title of their own, and waiting or refused ones count too. The
  // comparison is exact.
  if (type === QUESTION && state.ask.posts.some(isKnown)) throw new Refusal(70120, 'known title')
  // The text can stay empty, because `fields` is laid over the base and brings content, words and
  // audit status.
  const base = written(`post-${++state.ask.lastId}`, ask.member.id, '', now)
  // False for questions and articles; spreading false adds nothing, so `shared` keeps its
  // undefined default.
  const shared = type === SHARE && required(body, 'shareObjectId', 'shareType')
  const created = post(base, {
    type,
    ...fields,
    ...(shared && {
      shared: {
        id: shared.shareObjectId,
        title: body.shareTitle ?? '',
        type: Number(shared.shareType),
      },
    }),
  })
  state.ask.posts.push(created)
  // An expert counts once, however many topics match. The number is reported only for a question
  // that is published at once; a waiting one gets 0.
  const invited = state.ask.experts.filter(({ topics }) =>
    topics.some((one) => created.topics.includes(one)),
  ).length
  return {
    ...shownPost(ask, created),
    ...(type === QUESTION && { intergerAnswer: created.auditStatus ? invited : 0 }),
  }
}

function change(ask: MemberAsk, id: string) {
  const found = postOf(ask, id)
  if (!found) throw new Refusal(70111, 'no such post')
  // Managing the topic gives no right to edit: only the author gets past this.
  if (found.memberId !== ask.member.id) throw new Refusal(70899, 'of another member')
  if (found.isAccused) throw new Refusal(70119, 'reported')
  // Changes the stored object in place. Id, author, type, creation time and praises survive
  // because `fieldsOf` doesn't return them.
  Object.assign(found, fieldsOf(ask.body), { lastModifyTime: ask.now })
  return shownPost(ask, found)
}

/**
 * Questions and articles send the id in the body, shares in the path; both ways end in `change`.
 */
const changePost = (ask: MemberAsk) => {
  if (!ask.body.id) throw new Fault('an edit without an id')
  return change(ask, ask.body.id)
}

function discuss(ask: MemberAsk) {
  const { questionId, content } = required(ask.body, 'questionId', 'content')
  // Pictures have no words.
  const { contentText = '' } = ask.body
  const about = postOf(ask, questionId)
  if (!about) throw new Refusal(70111, 'no such post')
  if (about.status === 1) throw new Refusal(70104, 'closed')
  // `content` replaces the paragraph that `written` makes of the words, so a discussion with only
  // a picture keeps its markup while `text` is empty.
  const created = {
    ...written(`discuss-${++ask.state.ask.lastId}`, ask.member.id, contentText, ask.now),
    content,
    auditStatus: auditOf(contentText),
    postId: questionId,
    parentId: '',
    toMemberId: about.memberId,
  }
  ask.state.ask.discussions.push(created)
  return shownDiscussion(ask, created)
}

function reply(ask: MemberAsk) {
  const { discussId, contentText } = required(ask.body, 'discussId', 'contentText')
  const parent = ask.state.ask.discussions.find(({ id }) => id === discussId)
  if (!parent) throw new Refusal(70206, 'no such discussion')
  // Closing a post also stops replies to discussions begun earlier.
  if (postOf(ask, parent.postId)?.status === 1) throw new Refusal(70104, 'closed')
  // A reply is words only, so its content is left to `written`, which escapes them.
  const created = {
    ...written(`reply-${++ask.state.ask.lastId}`, ask.member.id, contentText, ask.now),
    auditStatus: auditOf(contentText),
    postId: parent.postId,
    parentId: parent.id,
    toMemberId: ask.body.toMemberId ?? '',
  }
  ask.state.ask.discussions.push(created)
  return shownDiscussion(ask, created)
}

function changeDiscussion(ask: MemberAsk) {
  const { discussId, content } = required(ask.body, 'id', 'discussId', 'questionId', 'content')
  // The words arrive as `contentTxt` here, but as `contentText` in `discuss` and `reply`.
  const { contentTxt = '' } = ask.body
  const found = ask.state.ask.discussions.find(({ id }) => id === discussId)
  if (!found) throw new Refusal(70206, 'no such discussion')
  if (found.memberId !== ask.member.id) throw new Refusal(70899, 'of another member')
  // New words are audited again, so an edit can send a published discussion back to waiting.
  // Replies are edited this way too, as they live in the same array.
  const auditStatus = auditOf(contentTxt)
  Object.assign(found, { content, text: contentTxt, auditStatus, lastModifyTime: ask.now })
  return shownDiscussion(ask, found)
}

/** Two letters in a row are enough to be reminded of something. */
function related(ask: MemberAsk) {
  const { title = '' } = ask.query
  // After the slice, `place` points at the letter before, so 'abcd' gives ab, bc and cd. A
  // question needs three hits below, so a title of fewer than four characters finds nothing.
  const pairs = [...title].slice(1).map((letter, place) => [...title][place]! + letter)
  // The best matches come first, five at most; equal ones keep their stored order.
  return ask.state.ask.posts
    .filter((one) => one.type === QUESTION && one.auditStatus === 1)
    .map((one) => ({ one, hits: pairs.filter((pair) => one.title.includes(pair)).length }))
    .filter(({ hits }) => hits > 2)
    .toSorted((one, other) => other.hits - one.hits)
    .slice(0, 5)
    .map(({ one }) => shownPost(ask, one))
}

const api = '/api/v1/ask-bar'

export const routes: Route[] = [
  member('POST', `${api}/question/question`, publish(QUESTION)),
  member('POST', `${api}/question/article`, publish(ARTICLE)),
  member('POST', `${api}/question/share`, publish(SHARE)),
  member('POST', `${api}/question/update-question-app`, changePost),
  member('POST', `${api}/question/update-article-app`, changePost),
  member('PUT', `${api}/question/update-share/:id`, (ask) => change(ask, ask.params.id!)),
  member('GET', `${api}/question/find-releated`, related),
  member('POST', `${api}/discuss`, discuss),
  member('POST', `${api}/discuss/reply`, reply),
  member('POST', `${api}/discuss/update-discuss-app`, changeDiscussion),
]
