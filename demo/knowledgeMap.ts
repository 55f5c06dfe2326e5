/*
 * Answers questions about learning within an organisation: a member's own courses, the progress of
 * subordinates, lecturers, posts, jobs, groups and related courses. It keeps no state of its own
 * and works out each answer from the other modules. To look at somebody else's records, it passes
 * on the same ask with another member in it. Posts, subordinates, groups and recommendations exist
 * for one known member; others get empty answers.
 */
import { courses, subjects } from './company/catalogue'
import { type MemberAsk, type Route, Fault, Refusal, member, paged } from './kernel/kernel'
import { groups, jobs, lecturersOf, levelOf, ownLecturers, posts, taughtBy } from './map/people'
import type { Member } from './company/members'
import { required } from './kernel/refusals'
import { unitsOf } from './mall/units'
import { logsOf, studiesOf, studyTime } from './records/learning'
import { courses as details } from './study/courses'
import { courseStatus } from './study/standing'

export const createState = () => ({})

/** Only the learner has a post, subordinates and groups. */
const isKnown = ({ id }: Member) => id === 'member-1'

/**
 * The two ids left out here count as withdrawn: lists pass over them, and progressOf answers null
 * for them.
 */
const studies = [...courses, ...subjects].filter(
  ({ id }) => id !== 'course-4' && id !== 'subject-3',
)
const isCourse = (id: string) => id.startsWith('course')

/**
 * Courses and subjects share one shape, told apart by the prefix of the id. Whatever has no
 * details gets 12 hours and 5 credits; a 0 in the details stays 0, as ?? replaces only null and
 * undefined.
 */
const shown = ({ id, name }: { id: string; name: string }) => ({
  id,
  name,
  businessType: isCourse(id) ? 0 : 2,
  subjectType: isCourse(id) ? 0 : 1,
  courseHour: details.find((one) => one.id === id)?.courseHour ?? 12,
  credit: details.find((one) => one.id === id)?.credit ?? 5,
})

const mine = (ask: MemberAsk) => {
  const own = studiesOf(ask)
  // The result follows the order of studies, not that of the records. Returning an empty array
  // drops a study that the member has no record of.
  return studies.flatMap((one) => {
    const found = own.find(({ courseId }) => courseId === one.id)
    if (!found) return []
    const { id, courseId, isRequired, finishStatus } = found
    return { id, courseId, isRequired, finishStatus, courseInfo: shown(one) }
  })
}

function statistics(ask: MemberAsk) {
  const [needed, free] = [1, 0].map((wanted) =>
    mine(ask).filter((one) => one.isRequired === wanted),
  )
  // Statuses 2 and 4 both count as finished here: a list with 2, 4 and 1 gives 2.
  const done = (list: typeof needed) =>
    list!.filter(({ finishStatus }) => [2, 4].includes(finishStatus)).length
  return {
    requiredNum: needed!.length,
    requiredFinishNum: done(needed),
    electiveNum: free!.length,
    electiveFinishNum: done(free),
  }
}

/**
 * The known member is in charge of nine people, places 3 to 11 of the member list.
 */
const subordinates = (ask: MemberAsk) =>
  (isKnown(ask.member) ? ask.state.account.members.slice(3, 12) : []).map((one) => {
    const own = studiesOf({ ...ask, member: one })
    // The extra 0 in lastAccessTime keeps Math.max from giving -Infinity when there are no logs;
    // that 0 then becomes null.
    return {
      memberId: one.id,
      memberName: one.fullName,
      headPortrait: one.headPortraitPath,
      organizationName: one.organization.name,
      totalNum: own.length,
      finishNum: own.filter(({ finishStatus }) => finishStatus === 2).length,
      lastAccessTime: Math.max(...logsOf({ ...ask, member: one }).map(({ at }) => at), 0) || null,
    }
  })

/**
 * Gives nothing back: it throws unless the query asks for required studies, so it has to run
 * before an answer is put together.
 */
function onlyRequired({ query }: MemberAsk): void {
  if (query.isRequired !== '1') throw new Fault('subordinates of another kind of page')
}

function subordinateStatistics(ask: MemberAsk) {
  onlyRequired(ask)
  const { memberId } = required(ask.query, 'memberId')
  const found = subordinates(ask).find((one) => one.memberId === memberId)
  if (!found) throw new Fault(`${memberId} is no subordinate of ${ask.member.id}`)
  // Cannot be missing: the id was just found among the subordinates, who are taken from this same
  // list.
  const member = ask.state.account.members.find(({ id }) => id === memberId)!
  // Taken by position: unitsOf gives credits first, then course hours.
  const [totalCreditScore, totalCourseHourScore] = unitsOf({ ...ask, member })
  const studyTotalTime = studyTime(logsOf({ ...ask, member }))
  return { ...found, totalCourseHourScore, totalCreditScore, studyTotalTime }
}

function progressOf(ask: MemberAsk) {
  const ids = required(ask.body, 'ids').ids.split(',')
  // What was withdrawn is still required, and has no record.
  return ids.map((id) => {
    const found = studies.find((one) => one.id === id)
    if (!found) return null
    // The status is capped at 4, so a courseStatus of 5 goes out as 4.
    return {
      courseId: id,
      courseName: found.name,
      businessType: isCourse(id) ? 0 : 2,
      isRequired: 1,
      finishStatus: Math.min(courseStatus(ask, id), 4),
    }
  })
}

/**
 * Looks up one entry by id for the tag, job and position routes, and turns a miss into a 404.
 */
function record<T extends { id: string }>(list: T[], id?: string): T {
  const found = list.find((one) => one.id === id)
  if (!found) throw new Refusal(404, `nothing with the id "${id}"`, 404)
  return found
}

function sharingTopics({ query }: MemberAsk) {
  const { courseId, topicIds } = required(query, 'page', 'pageSize', 'courseId', 'topicIds')
  const topics = topicIds.split(',')
  // One shared topic is enough. The course that was asked about is left out of its own relatives.
  const related = details.filter(
    (one) => one.id !== courseId && one.topicIds.some((id) => topics.includes(id)),
  )
  return paged(related.map(shown), query)
}

const study = '/api/v1/course-study'
const human = '/api/v1/human'
const lecturer = '/api/v1/training/lecturer'

export const routes: Route[] = [
  member('GET', `${human}/member/edit-detail/:id`, ({ member: who, params }) => {
    if (params.id !== who.id) throw new Fault('the record of another member')
    // For anybody but the known member the spread of false adds nothing, and only the id goes out.
    return { id: who.id, ...(isKnown(who) && { majoyPosition: posts[0], job: jobs[0] }) }
  }),
  member('GET', `${study}/course-study-progress/my-course-list`, (ask) =>
    paged(mine(ask), ask.query),
  ),
  member('GET', `${study}/course-study-progress/my-course-statistics`, statistics),
  member('GET', `${study}/course-study-progress/my-subordinate`, (ask) => {
    onlyRequired(ask)
    return paged(subordinates(ask), ask.query)
  }),
  member('GET', `${study}/course-study-progress/subordinate-statistics`, subordinateStatistics),
  member('GET', `${study}/course-front/get-lecturers-by-course-id`, ({ query }) =>
    lecturersOf(required(query, 'courseId').courseId),
  ),
  member('GET', `${lecturer}/find-lecturers-by-ids`, ({ query }) => [
    levelOf(required(query, 'ids').ids, 0),
  ]),
  member('GET', `${lecturer}/find-by-member`, ({ query }) => {
    const { memberId } = required(query, 'memberId')
    // Checked first, so that levelOf is only asked about a lecturer from the list.
    if (!ownLecturers.includes(memberId)) throw new Fault(`${memberId} is no lecturer of ours`)
    return levelOf(memberId, 1)
  }),
  member('GET', `${study}/course-info/topic-related`, sharingTopics),
  member('GET', `${human}/member/get-member-tags`, ({ member: who }) =>
    isKnown(who) ? groups.map(({ id, name }) => ({ id, name })) : [],
  ),
  member('GET', `${human}/tag/:id`, ({ params }) => record(groups, params.id)),
  member('GET', `${human}/job/:id`, ({ params }) => record(jobs, params.id)),
  member('GET', `${human}/position/:id`, ({ params }) => record(posts, params.id)),
  member('POST', `${study}/course-front/course-info-progress`, progressOf),
  member('GET', `${study}/course-info/front/recommend-course`, ({ query, member: who }) => {
    if (query.publishClient !== '2') throw new Fault('a phone asked for the courses of desktops')
    // Takes every third study, beginning with the second: places 1, 4, 7 and so on.
    return isKnown(who) ? studies.filter((_, place) => place % 3 === 1).map(shown) : []
  }),
  member('GET', `${study}/course-front/lecturer-course`, ({ query }) => {
    const taught = taughtBy(required(query, 'lecturerId', 'page', 'pageSize').lecturerId)
    return paged(courses.filter(({ id }) => taught.includes(id)).map(shown), query)
  }),
  member('POST', `${study}/course-info/ids`, ({ body }) => {
    const ids = required(body, 'ids').ids.split(',')
    // Unlike progressOf, this follows the order of studies and silently leaves out unknown ids.
    return studies.filter(({ id }) => ids.includes(id)).map(shown)
  }),
]
