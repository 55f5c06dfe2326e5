/*
 * Serves the details of courses and subjects and records how a member studies them. Registering
 * begins the course and names the section to open; starting a section stamps its standing, and
 * reports from recordings or documents then add time and position to it. A preview is remembered
 * per member, and while it lasts registering, starting and reporting on that course are refused.
 * Subjects are handled like courses throughout, with sections and standings of their own.
 */
import { type MemberAsk, type Route, Fault, Refusal, member } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { courses as catalogue } from '../company/catalogue'
import { avgScoreOf } from '../engagement'
import { type Section, courses } from './courses'
import {
  type Standing,
  chaptersOf,
  count,
  countOfflineStudy,
  courseStatus,
  sectionsOf,
  standingOf,
} from './standing'
import { begin } from './settle'
import { subjects } from './subjects'

/** Pages of the demo itself stand under the address by which it was reached. */
function located<T>({ origin }: MemberAsk, record: T): T {
  // Browsers treat localhost and its numeric address as different origins although both reach this
  // machine, so a page can be foreign and still load.
  const foreign = origin.includes('localhost')
    ? origin.replace('localhost', '127.0.0.1')
    : 'https://lessons.example.com'
  // Going through text replaces placeholders at any depth and yields a copy. The shared course
  // keeps its placeholders for the next ask, which may come by another origin.
  const text = JSON.stringify(record)
  return JSON.parse(text.replaceAll('{origin}', origin).replaceAll('{foreign}', foreign)) as T
}

function detail(ask: MemberAsk) {
  const { id } = ask.params
  const found = courses.find((course) => course.id === id)
  if (found) return located(ask, { ...found, avgScore: avgScoreOf(ask, found) })
  const subject = subjects.find((one) => one.id === id)
  if (!subject) throw new Refusal(404, 'no such course', 404)
  // A subject calls its chapters by another name; they go out as courseChapters so that both kinds
  // have one shape.
  const { chapters, ...rest } = subject
  return located(ask, { ...rest, avgScore: avgScoreOf(ask, rest), courseChapters: chapters })
}

/**
 * One key per member, so a new preview replaces the one before and only the latest course is
 * blocked.
 */
const previewKey = ({ member: { id } }: MemberAsk) => id

function info(ask: MemberAsk) {
  // Opening the course properly ends the preview, whichever course it was for; without this, study
  // would still be refused.
  ask.state.study.previews.delete(previewKey(ask))
  return detail(ask)
}

function preview(ask: MemberAsk) {
  ask.state.study.previews.set(previewKey(ask), ask.params.id!)
  return detail(ask)
}

/** Whoever only looks at a course leaves no trace in it. */
function notPreviewed(ask: MemberAsk, courseId: string): void {
  if (ask.state.study.previews.get(previewKey(ask)) === courseId)
    throw new Fault(`study of ${courseId}, which is only previewed`)
}

const progressOf = (ask: MemberAsk, courseId: string, section: Section) => {
  const { finishStatus, lessonLocation } = standingOf(ask, courseId, section)
  return { resourceId: section.resourceId, finishStatus, lessonLocation }
}

function progress(ask: MemberAsk) {
  const { courseId, resourceIds } = required(ask.body, 'courseId', 'resourceIds')
  const wanted = new Set(resourceIds.split(','))
  const own = sectionsOf(courseId).filter(({ resourceId }) => wanted.has(resourceId))
  // Compares distinct resources, because two sections may share one. Asking for a, b and x where
  // the course has only a and b gives 2 against 3 and fails, instead of leaving x out silently.
  if (new Set(own.map(({ resourceId }) => resourceId)).size !== wanted.size)
    throw new Fault(`progress of resources that ${courseId} does not have`)
  return own.map((section) => progressOf(ask, courseId, section))
}

function register(ask: MemberAsk) {
  const { courseId } = required(ask.body, 'courseId')
  notPreviewed(ask, courseId)
  // Checked before begin, so an unknown id leaves no status or study record behind.
  if (!chaptersOf(courseId)) throw new Refusal(404, 'no such course', 404)
  begin(ask, courseId)
  const standings = sectionsOf(courseId).map((section): [Section, Standing] => [
    section,
    standingOf(ask, courseId, section),
  ])
  const open = standings.filter(([, { finishStatus }]) => finishStatus !== 2)
  const latest = open
    .filter(([, { touchedAt }]) => touchedAt)
    .toSorted(([, one], [, other]) => other.touchedAt - one.touchedAt)[0]
  const next = open.find(([section]) => section.required)
  // Picks the unfinished section touched last, else the first unfinished required one, else the
  // first section of all. With only untouched electives left, that is the first section, even if
  // finished. A course without sections gives an empty string.
  return { currentResourceId: (latest ?? next ?? standings[0])?.[0].resourceId ?? '' }
}

/**
 * Leads from a section id back to its course, since starting a section names only the section.
 * Built once, when the module loads.
 */
const homes = new Map(
  [...courses, ...subjects].flatMap(({ id }) => sectionsOf(id).map((section) => [section.id, id])),
)

function start(ask: MemberAsk) {
  const sectionId = ask.params.id!
  if (ask.query.clientType !== '1') throw new Fault('a section started without its clientType')
  const courseId = homes.get(sectionId)
  if (!courseId) throw new Fault(`the start of an unknown section "${sectionId}"`)
  notPreviewed(ask, courseId)
  const section = sectionsOf(courseId).find(({ id }) => id === sectionId)!
  const known = standingOf(ask, courseId, section)
  // Only the first start sets these: before keeps the study time the section had at that moment,
  // and a later start must not move it.
  if (!known.begunAt) Object.assign(known, { begunAt: ask.now, before: known.studyTime })
  // Turns 0 into 1 and leaves a finished section, 2, as it is.
  known.finishStatus ||= 1
  known.touchedAt = ask.now
  return { id: `log-${ask.member.id}-${sectionId}` }
}

const report = (isRecording: boolean) => (ask: MemberAsk) => {
  const form = required(ask.body, 'courseId', 'sectionId', 'studyTime', 'lessonLocation')
  notPreviewed(ask, form.courseId)
  const section = sectionsOf(form.courseId).find(({ id }) => id === form.sectionId)
  if (!section) throw new Fault(`${form.sectionId} is no section of ${form.courseId}`)
  // The ending of the resource decides the kind: "8_podcast.mp3" belongs to video-progress,
  // "8_handbook.pdf" to doc-progress. A report sent to the wrong route fails and counts nothing.
  if (/\.mp[34]$/.test(section.resourceId) !== isRecording)
    throw new Fault(`${section.id} was reported as another kind`)
  // Both or neither; one alone is refused.
  if (Boolean(ask.body.entrance) !== Boolean(ask.body.singleMark))
    throw new Fault('an entrance travels with its mark')
  count(ask, form.courseId, section, {
    studyTime: Number(form.studyTime),
    lessonLocation: form.lessonLocation,
  })
  return progressOf(ask, form.courseId, section)
}

const api = '/api/v1/course-study'
const front = `${api}/course-front`

export const learningRoutes: Route[] = [
  member('GET', `${front}/info/:id`, info),
  member('GET', `${front}/preview/:id`, preview),
  member('GET', `${api}/course-info/ids`, ({ query }) => {
    const ids = required(query, 'ids').ids.split(',')
    // The answer follows the order of courses and then subjects, not that of the ids asked for,
    // and unknown ids are left out.
    return [...courses, ...subjects]
      .filter(({ id }) => ids.includes(id))
      .map(({ id, name, coverPath, description, avgScore, publishClient, ...own }) => ({
        id,
        name,
        cover: coverPath,
        coverPath,
        description,
        avgScore,
        visits: catalogue.find((one) => one.id === id)?.visits ?? 0,
        publishClient,
        ...('subjectType' in own && { subjectType: own.subjectType, url: own.url }),
      }))
  }),
  member('POST', `${front}/registerStudy`, register),
  member('POST', `${front}/course-section-progress`, progress),
  member('GET', `${front}/start-progress/:id`, start),
  member('POST', `${front}/video-progress`, report(true)),
  member('POST', `${front}/doc-progress`, report(false)),
  member('POST', `${front}/batch-study-progress`, countOfflineStudy),
  member('POST', `${front}/course-progress-update`, () => ({})),
  member('POST', `${front}/start-study`, () => ({})),
  member('PUT', `${front}/offline-count/:id`, () => ({})),
  member('GET', `${front}/course-info-progress`, (ask) =>
    required(ask.query, 'ids')
      .ids.split(',')
      .map((id) => ({ id, courseId: id, finishStatus: courseStatus(ask, id) })),
  ),
]
