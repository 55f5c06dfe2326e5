import * as catalogue from '../catalogue'
import { type MemberAsk, type Route, Refusal, member, paged } from '../kernel'
import { required } from '../refusals'
import { standingOf } from './standing'
import { stylesOf, subjects } from './subjects'

function find(id?: string) {
  const found = subjects.find((subject) => subject.id === id)
  if (!found) throw new Refusal(404, 'no such subject', 404)
  return found
}

const learners = 486

function register(ask: MemberAsk) {
  const subject = find(required(ask.body, 'courseId').courseId)
  const { chapters: _, topicIds, regions: __, ...shown } = subject
  ask.state.study.courseStatuses.set(`${ask.member.id} ${subject.id}`, 1)
  const total = subject.chapters
    .flatMap((chapter) => chapter.courseChapterSections)
    .reduce((sum, section) => sum + standingOf(ask, subject.id, section).studyTime, 0)
  return {
    ...shown,
    businessTopics: topicIds.map((topicId) => ({ topicId })),
    registerMemberCount: learners,
    register: true,
    courseScore: ask.state.engagement.scores.get(`${ask.member.id} ${subject.id}`) ?? null,
    studyProgress: { studyTotalTime: total },
    styles: stylesOf(subject),
  }
}

function chapters(ask: MemberAsk) {
  const { courseId, versionId } = required(ask.query, 'courseId', 'versionId')
  const subject = find(courseId)
  if (![subject.versionId, subject.id].includes(versionId))
    throw new Refusal(90001, `no version "${versionId}"`)
  return subject.chapters.map((chapter) => ({
    ...chapter,
    courseId,
    versionId: subject.versionId,
    courseChapterSections: chapter.courseChapterSections.map((section) => {
      const { finishStatus, lessonLocation, begunAt } = standingOf(ask, courseId, section)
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

const card = ({ chapters: _, regions: __, photos: ___, ...shown }: (typeof subjects)[0]) => ({
  ...shown,
  visits: catalogue.subjects.find(({ id }) => id === shown.id)!.visits,
})

const homework = [
  {
    id: 'task-1',
    name: '我的九十天计划',
    coverPath: catalogue.courses[5]!.coverPath,
    description: '写下你接手团队后的三个目标，不少于三百字。',
  },
]

const api = '/api/v1/course-study'

export const subjectRoutes: Route[] = [
  member('POST', `${api}/course-front/register-pc`, register),
  member('GET', `${api}/subject/chapter-progress`, chapters),
  member('GET', `${api}/course-front/chapter-face-progress`, () => ({})),
  member('GET', `${api}/subject/has-register/:id`, ({ member: { id }, params, state }) => ({
    hasRegister: state.study.courseStatuses.has(`${id} ${find(params.id).id}`),
  })),
  member('GET', `${api}/subject/front`, ({ query }) =>
    paged(subjects.filter(({ publishClient }) => publishClient !== 1).map(card), query),
  ),
  member('GET', `${api}/subject/front-subject-recommend`, ({ query }) =>
    subjects.slice(0, Number(required(query, 'limit').limit)).map(card),
  ),
  member('GET', `${api}/subject/:id`, ({ params }) => {
    const { id, name, subjectType } = find(params.id)
    return { id, name, subjectType }
  }),
  member('GET', `${api}/course-study-progress/list`, (ask) =>
    ranking(ask).slice(0, Number(required(ask.query, 'limitCount', 'businessId').limitCount)),
  ),
  member('GET', `${api}/course-study-progress/page-list`, (ask) => paged(ranking(ask), ask.query)),
  member('GET', `${api}/study-task/find-by-ids`, ({ query }) =>
    homework.filter(({ id }) => (query.ids ?? '').split(',').includes(id)),
  ),
  member('POST', `${api}/course-info/front/find-by-ids`, ({ body }) => {
    const ids = required(body, 'ids').ids.split(',')
    return catalogue.courses
      .filter(({ id }) => ids.includes(id))
      .map((course) => ({ ...course, avgScore: 86, description: `<p>${course.name}</p>` }))
  }),
]
