/*
 * Serves the activity lists: exams, questionnaires, classes and activities on other sites, each
 * split into in progress, to come and over. Four list makers take a phase and return a handler;
 * `routes` combines them with three paths each. The phase is worked out from the request's time at
 * every call and not stored, so an item moves between lists by itself. `state.activity` holds the
 * classes and the members' visits and registrations.
 */
import { createClasses, ofLesson } from './activity/classes'
import { externalsAt } from './activity/externals'
import { type MemberAsk, type Route, Fault, member, open, paged } from './kernel/kernel'
import { required } from './kernel/refusals'
import { questionnaires, statusOf } from './research/questionnaires'
import { studentOf } from './train/records'

/**
 * The classes are built around the moment of this call.
 */
export const createState = () => ({
  classes: createClasses(Date.now()),
  /** "member activity": visits to activities on other sites, and who takes part in them. */
  visits: [] as string[],
  registered: new Set<string>(),
})

/** Of everything, what is in progress, to come or over. */
type Phase = 1 | 2 | 3

/**
 * Both ends belong to the activity. With a start of 100 and an end of 200, 99 gives 2, 100 and 200
 * give 1, and 201 gives 3.
 */
const phaseOf = ({ startTime, endTime }: { startTime: number; endTime: number }, now: number) => {
  if (now < startTime) return 2
  return now > endTime ? 3 : 1
}

const isListed = (phase: Phase, now: number) => (one: { startTime: number; endTime: number }) =>
  phaseOf(one, now) === phase

function pageOf<T>(ask: MemberAsk, items: T[]) {
  // "config[platform]" is one literal key of the query, not a nested object.
  required(ask.query, 'page', 'pageSize', 'currentTime', 'config[platform]')
  return paged(items, ask.query)
}

const exams = (phase: Phase) => (ask: MemberAsk) => {
  const found = ask.state.exam.plans
    .filter(({ sourceType, status }) => sourceType === 1 && status !== 1)
    .filter(isListed(phase, ask.now))
  // Only these four fields leave the server, not the whole exam plan.
  return pageOf(
    ask,
    found.map(({ id, name, startTime, endTime }) => ({ id, name, startTime, endTime })),
  )
}

/**
 * From questionnaire status to phase. A status without an entry gives undefined, which equals no
 * phase, so such a questionnaire is in none of the lists.
 */
const PHASES: Partial<Record<number, Phase>> = { 2: 2, 3: 1, 4: 3 }

const surveys = (phase: Phase) => (ask: MemberAsk) => {
  const found = questionnaires.filter((one) => PHASES[statusOf(one, ask.now)] === phase)
  return pageOf(
    ask,
    found.map(({ id, name, startTime, endTime }) => ({ id, name, startTime, endTime })),
  )
}

const DRAFT = 1
const ENROLLING = 3
const REVOKED = 8

const classes = (phase: Phase) => (ask: MemberAsk) => {
  // Drafts and revoked classes are dropped whatever their dates; the dates alone would list them.
  const found = ask.state.activity.classes
    .filter(({ status }) => status !== DRAFT && status !== REVOKED)
    .filter(isListed(phase, ask.now))
  return pageOf(ask, found)
}

const externals = (phase: Phase) => (ask: MemberAsk) =>
  pageOf(
    ask,
    externalsAt(ask).filter(({ beginTime: startTime, endTime }) =>
      isListed(phase, ask.now)({ startTime, endTime }),
    ),
  )

/** `searchStatus` 0: all, 1: in progress, 2: to come, 3: over. */
function classList(ask: MemberAsk) {
  const { searchStatus } = required(ask.query, 'page', 'pageSize', 'searchStatus')
  // 0 is falsy and skips the filter, so all classes come back, drafts and revoked ones included. A
  // number above 3 matches no phase and gives an empty list.
  const phase = Number(searchStatus) as Phase | 0
  const { classes: all } = ask.state.activity
  return paged(phase ? all.filter(isListed(phase, ask.now)) : all, ask.query)
}

function lessonClasses(attends: boolean) {
  return (ask: MemberAsk) => {
    required(ask.query, 'ftwofId', 'page', 'pageSize')
    // Those the member is in, or could join.
    const isIn = ({ id }: { id: string }) => studentOf(ask, id)?.status === 2
    // One handler serves two lists. A class being enrolled for moves from "join" to "attend" once
    // the member's record has status 2; a record with another status leaves it in "join".
    const found = ask.state.activity.classes.filter((one) =>
      attends ? isIn(one) : one.status === ENROLLING && !isIn(one),
    )
    return paged(ofLesson(found), ask.query)
  }
}

/** `type` 1 class, 2 live session, 3 exam, 4 questionnaire, 6 another site. */
const recommended = ({ now }: MemberAsk) =>
  (
    [
      [2, 'live-1', '总裁面对面：2026 战略解读', -1],
      [1, 'class-1', '青澜领航班 · 第六期', -240],
      [6, 'external-2', '线上健步走挑战', -24],
      [3, 'exam-a', '信息安全上岗考试（逐题作答）', -24],
      [4, 'survey-1', '员工学习需求调研', -216],
    ] as const
  ).map(([type, targetId, name, hours], place) => ({
    id: `recommendation-${place + 1}`,
    type,
    targetId,
    name,
    startTime: now + hours * 3_600_000,
  }))

function register({ params, member: { id }, state }: MemberAsk) {
  // This id fails on every call, before anything is recorded.
  if (params.id === 'external-3') throw new Fault('an activity that has no address')
  // Member and activity form one entry of a set, so registering twice changes nothing.
  state.activity.registered.add(`${id} ${params.id}`)
  return 200
}

const api = '/api/v1'

/**
 * Each entry becomes three routes below, one per phase, so a new kind of activity needs just one
 * line here.
 */
const lists: [path: string, list: (phase: Phase) => Route['handler']][] = [
  [`${api}/exam/exam/front`, exams],
  [`${api}/exam/research-activity`, surveys],
  [`${api}/training/student/class-info`, classes],
  [`${api}/course-study/external-activity`, externals],
]

export const routes: Route[] = [
  ...lists.flatMap(([path, list]) => [
    member('GET', `${path}/processing-activity-list`, list(1)),
    member('GET', `${path}/soon-activity-list`, list(2)),
    member('GET', `${path}/review-activity-list`, list(3)),
  ]),
  member('GET', `${api}/training/student/class-info/activity-list`, classList),
  open('GET', `${api}/training/student/class-info/front/find-by-ids`, ({ query, state }) => {
    // The answer keeps the order of the stored classes, not that of `ids`, and leaves out unknown
    // ids without an error.
    const wanted = (query.ids ?? '').split(',')
    return state.activity.classes
      .filter(({ id }) => wanted.includes(id))
      .map((one) => ({ ...one, name: one.className }))
  }),
  member('GET', `${api}/training/ftwof/front/ftwof-classInfo-attend`, lessonClasses(true)),
  member('GET', `${api}/training/ftwof/front/ftwof-classInfo-join`, lessonClasses(false)),
  member('GET', `${api}/exam/activity/recommends-activity-list`, (ask) => {
    required(ask.query, 'clientType')
    return recommended(ask)
  }),
  open('GET', `${api}/course-study/external-activity/list`, (ask) => {
    const wanted = (ask.query.ids ?? '').split(',')
    return externalsAt(ask).filter(({ id }) => wanted.includes(id))
  }),
  member('POST', `${api}/course-study/external-activity/visits/:id`, (ask) => {
    // A list, not a set: repeated visits by one member are all kept.
    ask.state.activity.visits.push(`${ask.member.id} ${ask.params.id}`)
    return {}
  }),
  member(
    'POST',
    `${api}/course-study/external-activity-progress/student/registering/:id`,
    register,
  ),
]
