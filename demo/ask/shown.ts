/*
 * Turns stored posts, discussions, experts and topics into the records that one reader receives,
 * worked out from the state on each call. Small lookups over flat arrays supply author, follow,
 * praise and manager details; `state` merges what posts and discussions share, and `shownPost` and
 * `shownDiscussion` build on it. A discussion embeds its whole post, and a feed row embeds one of
 * the two. The reader's member id decides what counts as own, followed or praised, and whether
 * gated content is blanked.
 */
import { type Ask, type Fields, type MemberAsk, Refusal, paged } from '../kernel/kernel'
import { type Discussion, type Expert, type Post, DISCUSSION, SHARE } from './state'

/* Records as one reader gets them. */

export type Reader = Pick<Ask, 'state' | 'member'>

/** One slice of a list: some ask by pages, others by the number of rows that they have. */
export const sliced = <T>(items: T[], query: Fields) => {
  // Only an absent `start` selects pages; an explicit start of 0 still takes the slice below.
  if (query.start === undefined) return paged(items, query)
  // A missing, zero or non-numeric `pageSize` becomes 10. With start 20 and no size, rows 20 to 29
  // come back while `recordCount` stays the full length.
  const [start, size] = [Number(query.start), Number(query.pageSize) || 10]
  return { items: items.slice(start, start + size), recordCount: items.length }
}

/**
 * Picks a few fields, so the rest of the member record isn't sent. An unknown id gives undefined,
 * not an error.
 */
export function author({ state }: Reader, memberId: string) {
  const found = state.account.members.find(({ id }) => id === memberId)
  if (!found) return undefined
  const { id, fullName, headPortraitPath } = found
  // A frozen expert keeps the record in `experts` but loses the mark here.
  const isExpert = state.ask.experts.some((one) => one.memberId === id && !one.isFrozen)
  return { id, fullName, headPortraitPath, isExpert }
}

/**
 * The id doubles as the flag: null means not followed, and topics.ts tests `.id` for exactly that.
 * `businessId` may belong to a post, a discussion, an expert or a topic.
 */
export function followOf({ state, member }: Reader, businessId: string) {
  const found = state.home.follows.find(
    (one) => one.memberId === member?.id && one.businessId === businessId,
  )
  // The `!` holds as long as each stored follow carries a member id, because `found` then needs a
  // reader with the same id.
  return { id: found?.id ?? null, createMemberId: found ? member!.id : null }
}

const followers = ({ state }: Reader, id: string) =>
  state.home.follows.filter(({ businessId }) => businessId === id).length

/**
 * Without a praise this is undefined, which lets `state` leave the `praise` key out; `row` turns
 * that gap into null.
 */
function praiseOf({ state, member }: Reader, objectId: string) {
  const found = state.ask.praises.find(
    (one) => one.memberId === member?.id && one.objectId === objectId,
  )
  return found && { id: found.id, createMemberId: found.memberId }
}

/**
 * Praises of former members exist only as a number, so live records are added to it. In the
 * starting data article-2 has 59 old ones and one record, which makes 60.
 */
const praises = ({ state }: Reader, { id, oldPraises }: { id: string; oldPraises: number }) =>
  oldPraises + state.ask.praises.filter(({ objectId }) => objectId === id).length

/**
 * One managed topic is enough. An empty list gives false.
 */
export const manages = ({ state, member }: Reader, topics: string[]) =>
  state.ask.managers.some(([who, topic]) => who === member?.id && topics.includes(topic))

export const postOf = ({ state }: Reader, id: string | undefined) =>
  state.ask.posts.find((one) => one.id === id)

/**
 * Replies carry the same `postId`, so the empty `parentId` is what singles out the top level.
 * Waiting and refused entries are included; `shownPost` filters them before counting.
 */
export const discussionsOf = ({ state }: Reader, postId: string) =>
  state.ask.discussions.filter((one) => one.postId === postId && !one.parentId)

export const repliesOf = ({ state }: Reader, id: string) =>
  state.ask.discussions.filter(({ parentId }) => parentId === id)

const expertOf = ({ state }: Reader, memberId: string) =>
  state.ask.experts.find((one) => one.memberId === memberId)

/**
 * Gated content opens for its author and for subscribers of the author's expert record. If there
 * is no such record, `expert?.id` is undefined, no subscription matches and the post stays hidden.
 * Managing its topic doesn't open it.
 */
function isHidden(reader: Reader, { isGated, memberId }: Post): boolean {
  if (!isGated || memberId === reader.member?.id) return false
  const expert = expertOf(reader, memberId)
  return !reader.state.ask.subscriptions.some(
    (one) => one.memberId === reader.member?.id && one.expertId === expert?.id,
  )
}

/**
 * Functions that destructure a `state` from the reader, such as `shownExpert`, hide this one and
 * can't call it.
 */
const state = (reader: Reader, one: Post | Discussion) => ({
  id: one.id,
  accuseStatus: one.isAccused ? 1 : 0,
  auditStatus: one.auditStatus,
  audit: one.auditNote ? { auditNote: one.auditNote } : null,
  essenceStatus: one.essenceStatus,
  topStatus: one.topStatus,
  createTime: one.createTime,
  lastModifyTime: one.lastModifyTime,
  createMember: author(reader, one.memberId),
  isCreator: one.memberId === reader.member?.id,
  attention: followOf(reader, one.id),
  attentionNum: followers(reader, one.id),
  praiseNum: praises(reader, one),
  ...(praiseOf(reader, one.id) && { praise: praiseOf(reader, one.id) }),
})

export function shownPost(reader: Reader, one: Post) {
  // This is the answer for one reader, not the stored `isGated`: a subscriber gets
  // `needSubscription` 0 and the full content.
  const isGated = isHidden(reader, one)
  const expert = expertOf(reader, one.memberId)
  return {
    ...state(reader, one),
    type: one.type,
    title: one.title,
    status: one.status,
    isManager: manages(reader, one.topics),
    browseNum: one.browseNum,
    discussNum: discussionsOf(reader, one.id).filter(({ auditStatus }) => auditStatus === 1).length,
    rewardCount: reader.state.engagement.rewards.filter(({ businessId }) => businessId === one.id)
      .length,
    // What is hidden doesn't leave the server.
    needSubscription: isGated ? 1 : 0,
    ...(isGated && { expert: { id: expert?.id, subscriptionIntegral: expert?.price } }),
    content: isGated ? '' : one.content,
    contentTxt: isGated ? '' : one.text,
    img: isGated ? '' : one.img,
    videoId: isGated ? '' : one.video,
    videoPath: isGated ? '' : one.video,
    videoCoverPath: isGated ? '' : one.videoCover,
    attachments: isGated ? [] : one.attachments,
    questionTopics: isGated
      ? []
      : one.topics.flatMap((wanted) => {
          const topic = reader.state.system.topics.find(({ id }) => id === wanted)
          // An id without a topic vanishes through the empty array instead of leaving a
          // half-filled entry.
          return topic ? [{ topic: { id: topic.id, name: topic.name } }] : []
        }),
    ...(one.type === SHARE && {
      shareObjectId: one.shared?.id,
      shareTitle: one.shared?.title,
      shareType: one.shared?.type,
    }),
  }
}

export function shownDiscussion(reader: Reader, one: Discussion) {
  const about = postOf(reader, one.postId)
  // `discussId` is the parent for a reply and the record itself otherwise, since `parentId` is an
  // empty string at the top level. The post goes through `shownPost`, so gated content stays blank
  // inside its discussions too.
  return {
    ...state(reader, one),
    type: one.parentId ? 2 : 1,
    discussId: one.parentId || one.id,
    content: one.content,
    contentText: one.text,
    img: one.img,
    replyNum: repliesOf(reader, one.id).length,
    toMember: one.toMemberId ? author(reader, one.toMemberId) : null,
    isManager: about ? manages(reader, about.topics) : false,
    question: about && shownPost(reader, about),
  }
}

/** A row of a feed. */
export function row(reader: Reader, one: Post | Discussion) {
  // Only posts have a `title` key, and its presence counts, not its value.
  const isPost = 'title' in one
  const record = isPost ? shownPost(reader, one) : shownDiscussion(reader, one)
  const { id, createMember, createTime, attention, audit } = record
  // A reply to nobody in particular answers whoever began the discussion.
  const parent = !isPost && reader.state.ask.discussions.find((other) => other.id === one.parentId)
  return {
    id,
    businessId: id,
    businessType: isPost ? one.type : DISCUSSION,
    createMember,
    createTime,
    attention,
    praise: record.praise ?? null,
    audit,
    ...('toMember' in record
      ? {
          toMember: record.toMember ?? (parent ? author(reader, parent.memberId) : null),
          question: record.question,
          discuss: record,
        }
      : { question: record }),
  }
}

export function shownExpert(reader: Reader, one: Expert) {
  const { state, member } = reader
  // Counts published entries only; `discussNum` then drops the replies as well.
  const own = <T extends { memberId: string; auditStatus: number }>(list: T[]) =>
    list.filter(({ memberId, auditStatus }) => memberId === one.memberId && auditStatus === 1)
  return {
    id: one.id,
    member: author(reader, one.memberId),
    introduce: one.introduce,
    careNum: followers(reader, one.id),
    discussNum: own(state.ask.discussions).filter(({ parentId }) => !parentId).length,
    questionCount: own(state.ask.posts).length,
    attention: followOf(reader, one.id),
    expertTopics: state.system.topics
      .filter(({ id }) => one.topics.includes(id))
      .map(({ id, name }) => ({ topic: { id, name } })),
    subscription: one.price ? 1 : 0,
    subscriptionIntegral: one.price,
    isSubscription: state.ask.subscriptions.some(
      ({ memberId, expertId }) => memberId === member?.id && expertId === one.id,
    ),
  }
}

export function shownTopic(reader: Reader, id: string) {
  const { state } = reader
  const topic = state.system.topics.find((one) => one.id === id)
  // Throws where `author` returns undefined, so whoever maps over a list of topic ids must pass
  // known ones.
  if (!topic) throw new Refusal(70111, 'no such topic')
  const posts = state.ask.posts.filter(
    ({ topics, auditStatus }) => topics.includes(id) && auditStatus === 1,
  )
  // `watchedCount` must stay below the spread, or the stored base would replace the sum.
  // `articleCount` takes in shares too, being all that isn't a question.
  return {
    ...topic,
    attachmentId: topic.attachmentIdPath,
    description: `与${topic.name}有关的经验、疑问和好内容都在这里。提问前先搜一搜，也许已经有人答过；看到好回答，别忘了点个赞。每月由话题管理员挑选精华内容，汇编成册发给所有关注的同事。`,
    watchedCount: topic.watchedCount + followers(reader, id),
    expertCount: state.ask.experts.filter(({ topics }) => topics.includes(id)).length,
    questionCount: posts.filter(({ type }) => type === 1).length,
    articleCount: posts.filter(({ type }) => type !== 1).length,
    attention: followOf(reader, id),
  }
}

/**
 * Sorts a copy, so the stored array keeps its order. Entries of the same time stay in the order
 * given.
 */
export const newestFirst = <T extends { createTime: number }>(list: T[]) =>
  list.toSorted((one, other) => other.createTime - one.createTime)

/** Whoever isn't the author or a manager of its topic has no say. */
export function mayManage(ask: MemberAsk, one: Post | Discussion): boolean {
  // A discussion has no topics of its own and borrows those of its post. If the post can't be
  // found, the empty list leaves only the author.
  const about = 'title' in one ? one : postOf(ask, one.postId)
  return one.memberId === ask.member.id || manages(ask, about?.topics ?? [])
}
