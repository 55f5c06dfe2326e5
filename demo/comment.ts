/*
 * Keeps the comments, replies, praises and reports of the demo in memory and serves them to
 * signed-in members. `createState` builds the discussions, and the handlers then change that state
 * in place. A new remark is made by `write`, passes `posted`, and is listed at once or left to an
 * administrator. Stored remarks hold their praises as a map by member, which `shown` turns into a
 * count and the reader's own praise id before they leave. One counter numbers remarks and praises
 * alike.
 */
import { courses } from './company/catalogue'
import {
  type Ask,
  type MemberAsk,
  type Route,
  Fault,
  Refusal,
  member,
  paged,
} from './kernel/kernel'
import { type Member, createMembers } from './company/members'
import { required } from './kernel/refusals'

interface Remark {
  id: number
  memberId: string
  memberName: string
  avatarId: string
  content: string
  createTime: number
  /** Praise ids by the members who gave them. */
  praises: Map<string, number>
  /** Praises of members who have left. */
  oldPraises: number
}

/**
 * Lives in the `replies` of its comment. `parentId` is that comment even when another reply is
 * being answered; `toMemberId` tells whom it addresses.
 */
interface Reply extends Remark {
  parentId: number
  toMemberId: string
  toMemberName: string
}

export interface Comment extends Remark {
  businessId: string
  topStatus: number
  essenceStatus: number
  replies: Reply[]
}

export interface CommentState {
  /**
   * The last number given out. Raise it before use, as in `++lastId`, or two remarks or praises
   * share an id.
   */
  lastId: number
  /** In the order in which they are listed. */
  comments: Comment[]
  /** What waits for an administrator. */
  reviews: Record<string, string>[]
  reports: ({ id: string; memberId: string } & Record<string, string>)[]
}

const HOUR = 3_600_000

const remarks = [
  '这门课把复杂的流程讲得特别清楚，第二天就用在了周会上，团队反馈很好。',
  '第三章的案例和我们部门的情况几乎一模一样，建议大家先看这一章。',
  'Great pacing and useful templates. The checklist in chapter two saved me a whole afternoon.',
  '请问课件里提到的复盘模板可以下载吗？',
  '讲师的节奏刚刚好，通勤路上听完一节没有压力。',
  '学完之后做了一版自己的思维导图，放在部门共享盘里，需要的同事可以自取。',
  '已经推荐给组里的新同事了👍',
  '内容扎实，但希望增加一些制造现场的例子，比如换线、点检这类每天都会遇到的场景。如果能配上班组长的访谈就更好了：我们在推行标准作业的时候，最大的困难不是方法本身，而是怎样让每个班次都用同一种语言描述问题。上个月我们试着把这门课的五步法贴在看板上，每天开班前用三分钟过一遍，两周以后交接班遗漏的事项少了一半，这个做法也欢迎其他产线参考。',
  '<p>记一下重点：</p><p><b>先定目标，再排优先级，最后才是工具。</b></p>',
  '二刷，还是有新收获。',
]

const cheers = [
  '这个点子我们产线上周就试了，真的省事，给团队点赞。',
  '想请教一下，改造大概花了多少时间和预算？',
  'Simple, cheap and it works. Well done!',
  '评审标准里的“可复制性”具体看哪些方面？',
  '图文做得很用心，看完就知道从哪里下手。',
  '期待决赛，现场见！',
]

const answers = [
  '同感，我们组也在用。',
  '可以的，在课程附件里就能找到。',
  'Thanks for sharing!',
  '收到，下周的版本会补充现场案例。',
  '有问题可以随时找我交流。',
]

const author = ({ id, fullName, headPortraitPath }: Member) => ({
  memberId: id,
  memberName: fullName,
  avatarId: headPortraitPath,
})

/** A discussion of 40 comments on the first course, and a short one on the others. */
export function createState(): CommentState {
  const people = createMembers().filter(({ name }) => !['newcomer', 'locked'].includes(name))
  const now = Date.now()
  let lastId = 1000

  // Fields are filled in order, so the remark takes its number before its praise does. Places 2,
  // 8, 14 and so on are praised by member-1. Older praises vary by place: place 4 gets 28 % 23 =
  // 5.
  const remark = (place: number, content: string, age: number): Remark => ({
    id: ++lastId,
    ...author(people[place % people.length]!),
    content,
    createTime: now - age,
    praises: new Map(place % 6 === 2 ? [['member-1', ++lastId]] : []),
    oldPraises: (place * 7) % 23,
  })

  const comment = (businessId: string, place: number, said = remarks): Comment => {
    // Each place is five hours older than the one before: 1, 6, 11 hours and so on, so the list
    // runs from new to old. Replies come half an hour after their comment, which keeps even those
    // to the newest one in the past.
    const age = (place * 5 + 1) * HOUR
    const written = remark(place, said[place % said.length]!, age)
    // Places 0 to 4 get 0, 3, 1, 4 and 2 replies, and then the pattern repeats. Starting three
    // people further on keeps the first reply from coming from the comment's own author, as long
    // as there aren't just one or three people.
    const replies = Array.from({ length: (place * 3) % 5 }, (_, index) => ({
      ...remark(place + index + 3, answers[(place + index) % answers.length]!, age - HOUR / 2),
      parentId: written.id,
      toMemberId: written.memberId,
      toMemberName: written.memberName,
    }))
    return {
      ...written,
      businessId,
      topStatus: place < 2 ? 1 : 0,
      essenceStatus: place === 1 ? 1 : 0,
      replies,
    }
  }

  // The first course gets 40, the next ones 4, 8, 1 and so on. Where the index is a multiple of 11
  // the remainder is 0, so the twelfth course has no comments.
  const discussion = ({ id }: { id: string }, index: number) =>
    Array.from({ length: index ? (index * 4) % 11 : 40 }, (_, place) => comment(id, place))
  const ofMatches = ['match-1', 'works-2-entry-2'].flatMap((id, index) =>
    Array.from({ length: index ? 5 : 14 }, (_, place) => comment(id, place, cheers)),
  )
  const comments = [...[...courses, { id: 'class-2' }].flatMap(discussion), ...ofMatches]
  // `lastId` is read after the comments are built. Read earlier, it would be 1000 and new remarks
  // would repeat their ids.
  return { lastId, comments, reviews: [], reports: [] }
}

const FORBIDDEN = ['赌博', '传销', '代考']
/** Advertisements may be harmless: an administrator looks at them first. */
export const SUSPICIOUS = /加微信|优惠券/

/**
 * Takes out the map, which JSON would write as an empty object. With 14 old praises and one from
 * member-1, everyone reads a count of 15, but member-1 alone gets a praise id; the others get
 * null.
 */
const shown = ({ praises, oldPraises, ...remark }: Remark, reader: string) => ({
  ...remark,
  praiseId: praises.get(reader) ?? null,
  praiseCount: oldPraises + praises.size,
})

const list = ({ query, state, member: { id: reader } }: MemberAsk) => {
  const { businessId } = required(query, 'businessId', 'page', 'pageSize')
  checkKind(businessId, query.businessType ?? '', query.ext)
  const page = paged(
    state.comment.comments.filter((comment) => comment.businessId === businessId),
    query,
  )
  // Runs after paging, so just the remarks of the asked page are converted.
  const items = page.items.map(({ replies, ...comment }) => ({
    ...shown(comment, reader),
    commentCount: replies.length,
    replies: replies.map((reply) => shown(reply, reader)),
  }))
  return { ...page, items }
}

const findRemark = ({ state }: Ask, id = '') =>
  state.comment.comments
    .flatMap((comment): Remark[] => [comment, ...comment.replies])
    .find((remark) => String(remark.id) === id)

/**
 * Takes a number and builds the remark but doesn't store it. That is left to the callback given to
 * `posted`.
 */
const write = ({ state, member: who, now }: MemberAsk, content: string): Remark => ({
  id: ++state.comment.lastId,
  ...author(who),
  content,
  createTime: now,
  praises: new Map(),
  oldPraises: 0,
})

/** The answer to a new remark names its author by id only. */
function posted(ask: MemberAsk, { id, memberId, content }: Remark, list: () => void) {
  // A text with 加微信 puts the request's form among the reviews and answers with status 0. The
  // remark itself is then not listed, though its number is used up.
  const waits = SUSPICIOUS.test(content)
  if (waits) ask.state.comment.reviews.push(ask.body)
  else list()
  return { id, memberId, content, auditStatus: waits ? 0 : 1 }
}

/** Type 1 is a course, but with `ext` an entry of a competition. */
function checkKind(id: string, type: string, ext?: string) {
  // match-1 needs type 9 with any `ext`, works-2-entry-2 needs type 1 with ext 1. Other ids leave
  // both names undefined and pass unchecked.
  const [wanted, mark] = id.startsWith('match-') ? ['9'] : id.startsWith('works-') ? ['1', '1'] : []
  if (wanted && (type !== wanted || (mark && ext !== mark)))
    throw new Fault(`a comment on ${id} as type ${type}, ext ${ext}`)
}

function postComment(ask: MemberAsk) {
  const form = required(ask.body, 'content', 'businessId', 'businessType', 'available')
  checkKind(form.businessId, form.businessType, ask.body.ext)
  const written = write(ask, form.content)
  return posted(ask, written, () => {
    const { comments } = ask.state.comment
    const { businessId } = form
    // A new comment goes right below the pinned ones of its own subject. If that subject has no
    // unpinned comment, the end of the array will do, as `list` filters by subject and keeps the
    // order.
    const place = comments.findIndex((one) => one.businessId === businessId && !one.topStatus)
    const comment = { ...written, businessId, topStatus: 0, essenceStatus: 0, replies: [] }
    comments.splice(place < 0 ? comments.length : place, 0, comment)
  })
}

function postReply(ask: MemberAsk) {
  const form = required(ask.body, 'content', 'commentId', 'toMemberId', 'objectId', 'objectType')
  checkKind(form.objectId, form.objectType, ask.body.ext)
  // Looks among comments alone, so the id of a reply is refused here. Checking before `write`
  // means that a refused reply uses up no number.
  const parent = ask.state.comment.comments.find(({ id }) => String(id) === form.commentId)
  if (!parent) throw new Refusal(10203, '该评论已被删除')
  const to = ask.state.account.members.find(({ id }) => id === form.toMemberId)
  const reply = {
    ...write(ask, form.content),
    parentId: parent.id,
    toMemberId: form.toMemberId,
    toMemberName: to?.fullName ?? '',
  }
  return posted(ask, reply, () => parent.replies.push(reply))
}

/**
 * Finds the remark named in the path and lets its author alone have it. Both delete handlers rely
 * on it to throw before they change anything.
 */
function own<R extends Remark>({ member: who, params }: MemberAsk, remarks: R[]): R {
  const found = remarks.find(({ id }) => String(id) === params.id)
  if (!found) throw new Refusal(10203, '该内容已不存在')
  if (found.memberId !== who.id) throw new Refusal(90001, '只能删除自己发表的内容')
  return found
}

function deleteComment(ask: MemberAsk) {
  const { comment } = ask.state
  const gone = own(ask, comment.comments)
  // The replies go too, as they are stored inside the comment. The state gets a new array, so
  // don't hold on to the old one across requests.
  comment.comments = comment.comments.filter((one) => one !== gone)
  return {}
}

function deleteReply(ask: MemberAsk) {
  const { comments } = ask.state.comment
  const gone = own(
    ask,
    comments.flatMap(({ replies }) => replies),
  )
  // Always found: `gone` was taken from these very lists and is compared by identity.
  const parent = comments.find(({ replies }) => replies.includes(gone))!
  parent.replies = parent.replies.filter((one) => one !== gone)
  return {}
}

function praise(ask: MemberAsk) {
  const { businessId } = required(ask.body, 'businessId', 'businessType')
  const praised = findRemark(ask, businessId)
  if (!praised) throw new Refusal(10203, '该内容已不存在')
  const id = ++ask.state.comment.lastId
  // `businessId` is the remark's own id here, be it a comment or a reply. Praising twice keeps the
  // count but replaces the praise id, so the earlier id can no longer be cancelled.
  praised.praises.set(ask.member.id, id)
  return { id }
}

function cancelPraise({ state, params, member: { id: who } }: MemberAsk) {
  // The path carries the id of the praise, not of the remark. It is compared with the caller's own
  // praises, so another member's praise counts as not found.
  const praised = state.comment.comments
    .flatMap((comment): Remark[] => [comment, ...comment.replies])
    .find(({ praises }) => String(praises.get(who)) === params.id)
  if (!praised) throw new Refusal(10203, '该内容已不存在')
  praised.praises.delete(who)
  return {}
}

function report(ask: MemberAsk) {
  const { reports } = ask.state.comment
  const form = required(ask.body, 'id', 'type', 'accuseNote')
  const { id: memberId } = ask.member
  if (!findRemark(ask, ask.params.id)) throw new Refusal(10203, 'gone')
  // One report per member and id: a second from the same member is refused, one from somebody else
  // is accepted.
  if (reports.some((one) => one.id === form.id && one.memberId === memberId))
    throw new Refusal(10202, 'reported before')
  reports.push({ ...form, memberId })
  return {}
}

const api = '/api/v1/system'

export const routes: Route[] = [
  member('GET', `${api}/comment/front`, list),
  member('POST', `${api}/comment`, postComment),
  member('POST', `${api}/comment/reply`, postReply),
  member('DELETE', `${api}/comment/:id`, deleteComment),
  member('DELETE', `${api}/comment/del-reply/:id`, deleteReply),
  member('POST', `${api}/comment/praise`, praise),
  member('DELETE', `${api}/comment/cancel-praise/:id`, cancelPraise),
  member('PUT', `${api}/comment-accuse/save/:id`, report),
  member('POST', `${api}/sensitive/judge-str`, ({ body }) => {
    const { text } = required(body, 'text')
    // Answers with the words found, in the order of FORBIDDEN, and with an empty list when there
    // are none.
    return FORBIDDEN.filter((word) => text.includes(word))
  }),
]
