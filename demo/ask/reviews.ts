/*
 * Lets the managers of a topic look through new content and reports and decide on them. Reviews
 * are not stored: reviewsOf works them out on each request from posts, discussions, accusations
 * and earlier decisions, and keeps those the member manages. The list, the details and decide all
 * start from it, so it also settles who may see or decide what. A decision is written both to the
 * list of decisions and to the content itself.
 */
import { type MemberAsk, type Route, Refusal, member } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import {
  author,
  manages,
  newestFirst,
  postOf,
  shownDiscussion,
  shownPost,
  shownTopic,
  sliced,
} from './shown'
import { type Discussion, type Post, DISCUSSION } from './state'

/* What the managers of a topic look at before everybody does. */

const REPORT = 6
const DAY = 86_400_000

/**
 * `about` is the very object held in the state, not a copy, so what decide writes to it takes
 * effect everywhere.
 */
interface Review {
  id: string
  about: Post | Discussion
  isReport: boolean
  createTime: number
}

/**
 * The key itself tells the two apart, so a post with an empty title is still a post.
 */
const isPost = (one: Post | Discussion): one is Post => 'title' in one

/**
 * A discussion is judged by the topics of its post; if that post is gone, it has none.
 */
const topicsOf = (ask: MemberAsk, one: Post | Discussion) =>
  (isPost(one) ? one : postOf(ask, one.postId))?.topics ?? []

function reviewsOf(ask: MemberAsk): Review[] {
  const { posts, discussions, accusations, decisions } = ask.state.ask
  // Content that was approved has status 1 and would drop out of the list. The id of its decision
  // keeps it there, so managers can still look it up.
  const known = new Set(decisions.map(({ id }) => id))
  const all = [...posts, ...discussions]
  const contents = all
    .filter((one) => one.auditStatus !== 1 || known.has(`review-${one.id}`))
    .map((about) => ({
      id: `review-${about.id}`,
      about,
      isReport: false,
      createTime: about.createTime,
    }))
  // However many members report a thing, it makes one review, dated by the latest report: times
  // 10, 30 and 20 give 30.
  const reports = all.flatMap((about) => {
    const own = accusations.filter(({ businessId }) => businessId === about.id)
    if (!own.length) return []
    const createTime = Math.max(...own.map((one) => one.createTime))
    return [{ id: `report-${about.id}`, about, isReport: true, createTime }]
  })
  // The only check of rights in these handlers. What the member does not manage is missing from
  // the list, and find then refuses it like an unknown id.
  return newestFirst([...contents, ...reports]).filter(({ about }) =>
    manages(ask, topicsOf(ask, about)),
  )
}

const decisionOf = ({ state }: MemberAsk, id: string) =>
  state.ask.decisions.find((one) => one.id === id)

/**
 * A report has no status of its own and takes that of its decision, or 0 while there is none.
 * Content carries its status itself.
 */
const statusOf = (ask: MemberAsk, { id, about, isReport }: Review) =>
  isReport ? (decisionOf(ask, id)?.auditStatus ?? 0) : about.auditStatus

function find(ask: MemberAsk, wanted: string | undefined): Review {
  const found = reviewsOf(ask).find(({ id }) => id === wanted)
  if (!found) throw new Refusal(70503, 'no such review')
  return found
}

/** Reports have numbers of their own, by what they are about. */
function kindOf({ about, isReport }: Review): number {
  if (!isPost(about)) return isReport ? REPORT : DISCUSSION
  return isReport ? REPORT + about.type - 1 : about.type
}

function list(ask: MemberAsk) {
  const { auditStatus = '' } = ask.query
  // The status arrives as text, so `0` is not empty and asks for the undecided ones, while an
  // empty or missing value lets everything through.
  const wanted = reviewsOf(ask).filter(
    (one) => !auditStatus || statusOf(ask, one) === Number(auditStatus),
  )
  const page = sliced(wanted, ask.query)
  return {
    ...page,
    items: page.items.map((one) => ({
      id: one.id,
      commitMember: author(ask, one.about.memberId),
      businessType: kindOf(one),
      auditStatus: statusOf(ask, one),
      content: (isPost(one.about) && one.about.title) || one.about.content,
    })),
  }
}

/**
 * Shared by the three detail answers. The note of the decision comes first; without one, content
 * shows the note it carries and a report shows none.
 */
const common = (ask: MemberAsk, one: Review) => ({
  auditStatus: statusOf(ask, one),
  auditNote: decisionOf(ask, one.id)?.auditNote ?? (one.isReport ? '' : one.about.auditNote),
  sourceMember: author(ask, one.about.memberId),
})

function report(ask: MemberAsk) {
  const found = find(ask, ask.query.id)
  const accuses = ask.state.ask.accusations
    .filter(({ businessId }) => businessId === found.about.id)
    .map((one) => ({
      id: one.id,
      accuseMember: author(ask, one.memberId),
      accuseNote: one.accuseNote,
      accuseType: Number(one.type),
      createTime: one.createTime,
    }))
  // For a report on a discussion this is the post around it, which supplies the title. Only when
  // the post itself was reported are the two the same object, and then the title is also put
  // before the content.
  const post = isPost(found.about) ? found.about : postOf(ask, found.about.postId)
  const title = post === found.about ? `<p><b>${post.title}</b></p>` : ''
  return {
    ...common(ask, found),
    businessType: isPost(found.about) ? found.about.type : DISCUSSION,
    title: post?.title,
    accuseNum: accuses.length,
    accuseContent: title + found.about.content,
    accuses,
  }
}

function content(ask: MemberAsk) {
  const found = find(ask, ask.query.id)
  // The id may belong to a review of a discussion, which this answer has no shape for. The test
  // also narrows the type for the lines below.
  if (!isPost(found.about)) throw new Refusal(70503, 'no post')
  const question = shownPost(ask, found.about)
  return { ...common(ask, found), question, questionTopics: question.questionTopics }
}

function discussion(ask: MemberAsk) {
  const found = find(ask, ask.query.id)
  if (isPost(found.about)) throw new Refusal(70503, 'no discussion')
  const discuss = shownDiscussion(ask, found.about)
  return { ...common(ask, found), discuss, question: discuss.question }
}

function decide(ask: MemberAsk) {
  const found = find(ask, ask.params.id)
  const auditStatus = Number(required(ask.body, 'auditStatus').auditStatus)
  // 1 approves and 2 rejects. Anything else, and text that is no number, is refused before the
  // state is touched.
  if (auditStatus !== 1 && auditStatus !== 2) throw new Refusal(90001, 'no decision')
  // Only a status of 0 is still open, so a decision can't be overturned here.
  if (statusOf(ask, found)) throw new Refusal(70502, 'decided before')
  const { auditNote = '', message = '' } = ask.body
  const { decisions } = ask.state.ask
  // An older decision with the same id is taken out first. Each id then has one at most, which
  // decisionOf relies on, as it takes the first it finds.
  const others = decisions.filter(({ id }) => id !== found.id)
  // The note is kept in the decision in both cases, but the content gets it only when rejected:
  // approved with the note `ok`, a post has an empty auditNote while the decision still says `ok`.
  ask.state.ask.decisions = [...others, { id: found.id, auditStatus, auditNote, message }]
  // A report that is right hides what it is about.
  if (found.isReport) found.about.isAccused = auditStatus === 1
  else Object.assign(found.about, { auditStatus, auditNote: auditStatus === 2 ? auditNote : '' })
  return {}
}

/**
 * Managers are pairs of a member id and a topic id, so somebody with three topics has three
 * entries.
 */
const managed = ({ state, member: who }: MemberAsk) =>
  state.ask.managers.filter(([id]) => id === who.id).map(([, topic]) => topic)

function topics(ask: MemberAsk) {
  // The last 24 hours up to the request, not the calendar day.
  const today = ask.state.ask.posts.filter(({ createTime }) => createTime > ask.now - DAY)
  const page = sliced(managed(ask), ask.query)
  return {
    ...page,
    items: page.items.map((id) => {
      const { name, attachmentIdPath } = shownTopic(ask, id)
      const added = today.filter((one) => one.topics.includes(id))
      // Type 1 is counted apart and the rest is what remains: of five new posts with two of type
      // 1, addQuestion is 2 and addArticle 3. The review status plays no part in it.
      const addQuestion = added.filter(({ type }) => type === 1).length
      return { id, name, attachmentIdPath, addQuestion, addArticle: added.length - addQuestion }
    }),
  }
}

const api = '/api/v1/ask-bar'

/**
 * The first route gives the ids of the managed topics without paging; `audit/topic` gives them in
 * pages with their names and counts.
 */
export const routes: Route[] = [
  member('GET', `${api}/topic-manager`, (ask) => managed(ask).map((id) => ({ id }))),
  member('GET', `${api}/audit/topic`, topics),
  member('GET', `${api}/audit/accuse-detail`, report),
  member('GET', `${api}/audit/question-detail`, content),
  member('GET', `${api}/audit/discuss-detail`, discussion),
  member('GET', `${api}/audit`, list),
  member('PUT', `${api}/audit/:id`, decide),
]
