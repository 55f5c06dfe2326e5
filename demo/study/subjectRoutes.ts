/*
 * Serves the subject pages: registering, chapters with the member's progress, lists, rankings,
 * cards and the mark left when an item is opened. The subjects and their cards are built once at
 * load, while what a member has done is read from ask.state. Handlers get progress through
 * standingOf and courseStatus, which create or refresh standings on the way, so even a GET can
 * write to the study state. The route table at the end ties the handlers to their paths.
 */
import * as catalogue from '../company/catalogue'
import { type MemberAsk, type Route, Fault, Refusal, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { eastBranch, group } from '../company/members'
import { avgScoreOf } from '../engagement'
import { begin, settle } from './settle'
import { courseStatus, standingOf } from './standing'
import { titles } from './subjectTitles'
import { stylesOf, subjects } from './subjects'

/**
 * An absent id matches nothing and is refused like an unknown one, so callers can use the result
 * unchecked.
 */
function find(id?: string) {
  const found = subjects.find((subject) => subject.id === id)
  if (!found) throw new Refusal(404, 'no such subject', 404)
  return found
}

/**
 * One fixed figure for every subject; registering doesn't raise it.
 */
const learners = 486

/**
 * The refusal comes before begin, so a subject that takes nobody is never begun here.
 */
function register(ask: MemberAsk) {
  const subject = find(required(ask.body, 'courseId').courseId)
  if (subject.isRefused) throw new Refusal(40901)
  // Whatever is named here stays out of the answer; topicIds comes back below in another shape, as
  // businessTopics.
  const { chapters: _, topicIds, regions: __, isRefused: ___, ...shown } = subject
  begin(ask, subject.id)
  // Adds up the counted seconds of each item. An item without a standing gets a fresh one from
  // standingOf and adds 0.
  const total = subject.chapters
    .flatMap((chapter) => chapter.courseChapterSections)
    .reduce((sum, section) => sum + standingOf(ask, subject.id, section).studyTime, 0)
  return {
    ...shown,
    businessTopics: topicIds.map((topicId) => ({ topicId })),
    registerMemberCount: learners,
    register: true,
    avgScore: avgScoreOf(ask, subject),
    courseScore: ask.state.engagement.scores.get(`${ask.member.id} ${subject.id}`) ?? null,
    studyProgress: { studyTotalTime: total },
    styles: stylesOf(subject),
  }
}

function chapters(ask: MemberAsk) {
  const { courseId, versionId } = required(ask.query, 'courseId', 'versionId')
  const subject = find(courseId)
  // The bare subject id passes for a version too: for subject-9 both "subject-9-v1" and
  // "subject-9" are accepted.
  if (![subject.versionId, subject.id].includes(versionId))
    throw new Refusal(90001, `no version "${versionId}"`)
  // Chapters and sections are copied by spreading, because the subjects are shared by all requests
  // and must not take on one member's progress or one request's origin.
  return subject.chapters.map((chapter) => ({
    ...chapter,
    courseId,
    versionId: subject.versionId,
    courseChapterSections: chapter.courseChapterSections.map((section) => {
      const { finishStatus, lessonLocation, begunAt } = standingOf(ask, courseId, section)
      // An item neither begun nor given a status has no progress at all, while one that was begun
      // but has status 0 does show it.
      const progress = finishStatus || begunAt ? { finishStatus, lessonLocation } : undefined
      return {
        ...section,
        referenceId: `reference-${section.id}`,
        url: section.url?.replace('{origin}', ask.origin),
        progress,
      }
    }),
  }))
}

/**
 * Takes up to twenty members from the fourth on. The times are made from the place: the first has
 * 36000 seconds, the twentieth 36000 - 19 * 1540 = 6740. With more than 24 members they would fall
 * below zero.
 */
function ranking({ state }: MemberAsk) {
  return state.account.members.slice(3, 23).map((who, place) => ({
    id: `rank-${who.id}`,
    member: {
      fullName: who.fullName,
      headPortraitPath: who.headPortraitPath,
      organization: { name: who.organization.name },
    },
    studyTotalTime: 36_000 - place * 1540,
  }))
}

/** Subjects as lists show them. */
const cards = subjects.map(
  ({ id, name, coverPath, description, subjectType, url, ...rest }, place) => ({
    id,
    name,
    coverPath,
    description,
    subjectType,
    url,
    publishClient: rest.publishClient,
    topicIds: rest.topicIds,
    avgScore: rest.avgScore,
    courseHour: rest.courseHour,
    credit: rest.credit,
    visits: titles[place]!.visits,
    companyId: place % 4 === 3 ? eastBranch.id : group.id,
  }),
)
type Card = (typeof cards)[0]

/**
 * Chosen by the query's orderBy. Entry 0 calls all cards equal, and as toSorted is stable, they
 * keep the order of the subjects; 1 puts the most visited first, 2 the best rated.
 */
const orders = [
  () => 0,
  (one: Card, other: Card) => other.visits - one.visits,
  (one: Card, other: Card) => other.avgScore - one.avgScore,
]

function list(ask: MemberAsk) {
  const { query, state } = ask
  if (required(query, 'page', 'pageSize', 'publishClient').publishClient !== '2')
    throw new Fault('a phone asked for the subjects of desktops')
  const { topicId, topicTypeId, companyId } = query
  // A topicId wins over a topicTypeId, which stands for all topics of that type. With neither,
  // this list doesn't matter, as the filter below then skips the topics.
  const topics = state.system.topics
    .filter(({ id, typeId }) => (topicId ? id === topicId : typeId === topicTypeId))
    .map(({ id }) => id)
  // Cards with publishClient 1 are held back whatever else is asked. Once a topic or type is asked
  // for, a card without topicIds drops out.
  const found = cards.filter(
    (one) =>
      one.publishClient !== 1 &&
      (!companyId || one.companyId === companyId) &&
      (!(topicId || topicTypeId) || one.topicIds.some((id) => topics.includes(id))),
  )
  // toSorted makes a copy; sorting cards itself would upset the recommendations, which pick cards
  // by their number.
  const { items, recordCount } = paged(found.toSorted(orders[Number(query.orderBy ?? 0)]), query)
  // The status is worked out after paging, so required sections are walked only for the cards that
  // are shown.
  return {
    items: items.map((one) => ({ ...one, finishStatus: courseStatus(ask, one.id) })),
    recordCount,
  }
}

/** The page of an item was opened. */
function visit(ask: MemberAsk) {
  const { courseId, sectionId } = required(ask.body, 'courseId', 'sectionId')
  const item = find(courseId)
    .chapters.flatMap((chapter) => chapter.courseChapterSections)
    .find(({ id }) => id === sectionId)
  if (!item) throw new Fault(`${sectionId} is no item of ${courseId}`)
  // standingOf returns the very object kept in the map, so this assignment stores the mark. For
  // homework and exams the next standingOf replaces it with the state of the work or the attempts.
  standingOf(ask, courseId, item).finishStatus = 2
  settle(ask)
  return { resourceId: item.resourceId, finishStatus: 2 }
}

const api = '/api/v1/course-study'

/**
 * "/subject/front" also fits the pattern "/subject/:id" and stands before it; keep that order
 * wherever the first match would win.
 */
export const subjectRoutes: Route[] = [
  member('POST', `${api}/course-front/register-pc`, register),
  member('GET', `${api}/subject/chapter-progress`, chapters),
  member('GET', `${api}/course-front/chapter-face-progress`, () => ({})),
  member('GET', `${api}/subject/has-register/:id`, ({ member: { id }, params, state }) => ({
    hasRegister: state.study.courseStatuses.has(`${id} ${find(params.id).id}`),
  })),
  member('POST', `${api}/course-front/url-progress`, visit),
  member('GET', `${api}/subject/front`, list),
  member('GET', `${api}/subject/front-subject-recommend`, ({ query }) =>
    [1, 4, 2, 5, 7]
      .slice(0, Number(required(query, 'limit').limit))
      .map((number) => cards[number - 1]!)
      .map(({ id, name, coverPath }) => ({ id, name, coverPath })),
  ),
  member('GET', `${api}/subject/:id`, ({ params }) => {
    const { id, name, subjectType, url } = find(params.id)
    return { id, name, subjectType, url }
  }),
  member('GET', `${api}/course-study-progress/list`, (ask) =>
    ranking(ask).slice(0, Number(required(ask.query, 'limitCount', 'businessId').limitCount)),
  ),
  member('GET', `${api}/course-study-progress/page-list`, (ask) => paged(ranking(ask), ask.query)),
  member('POST', `${api}/course-info/front/find-by-ids`, ({ body }) => {
    // Ids that the catalogue doesn't know drop out silently, and the answer follows the
    // catalogue's order, not that of the ids.
    const ids = required(body, 'ids').ids.split(',')
    return catalogue.courses
      .filter(({ id }) => ids.includes(id))
      .map((course) => ({ ...course, avgScore: 86, description: `<p>${course.name}</p>` }))
  }),
]
