/*
 * Answers what the pages of a live session ask for: its details, attached resources, related
 * sessions, recordings, subscriptions and the lists by status. The handlers read and change the
 * sessions, subscriptions and views kept in `state.live`. A session is looked up by
 * `sessionNamed`, which throws for an unknown id, and mostly goes out through `listed`, which
 * works out the status for the time of the request. Routes made with `open` also serve viewers
 * without a member, so their handlers must cope with `ask.member` being absent.
 */
import * as catalogue from '../company/catalogue'
import { type Ask, type MemberAsk, type Route, Fault, member, open, paged } from '../kernel/kernel'
import { delivered } from '../kernel/delivery'
import { required } from '../kernel/refusals'
import { type Session, sessionNamed, statusOf } from './sessions'

/**
 * The short form of a session shared by the lists and the detail. `status` is worked out anew on
 * each call, so the same session can go from 1 to 2 between two requests.
 */
const listed = (session: Session, now: number) => {
  const { id, subject, coverPath, startTime, estimateDuration } = session
  // Some lists of the platform name it by `name`.
  const status = statusOf(session, now)
  return { id, subject, name: subject, coverPath, startTime, estimateDuration, status }
}

/**
 * Lets one helper serve both kinds of route: `sub-status/:id` has the id in its path, `sub` and
 * `cancelSub` have it in the query. The query wins if both are there.
 */
const known = ({ query, params }: Ask) => query.genseeId ?? params.id

/**
 * Builds on `listed` and adds fields by condition; spreading `false` or `undefined` adds nothing.
 * `streamUrl` is there only for a webcast (`supplyType` 0) with status 2: live-2 has it while it
 * runs, live-1 with type 2 doesn't. The viewing rules go to members only.
 */
function detail(ask: Ask) {
  const { state, now } = ask
  const session = sessionNamed(ask, ask.params.id)
  const { genseeDesc, courseHour, credit, avgScore, topics, lecturerDesc } = session
  const { viewPerson, viewPersonExternal, isDisplaySystem, lecturerIds, supplyType } = session
  // The result follows the order of the members, not that of `lecturerIds`.
  const lecturers = state.account.members.filter(({ id }) => lecturerIds.includes(id))
  const shown = listed(session, now)
  return {
    ...shown,
    cover: shown.coverPath,
    genseeDesc,
    courseHour,
    credit,
    avgScore,
    topics,
    lecturerDesc,
    lecturers: lecturers.map(({ id, fullName }) => ({ id, name: fullName })),
    isLecturer: lecturerIds.includes(ask.member?.id ?? ''),
    ...(supplyType === 0 &&
      shown.status === 2 && { streamUrl: delivered(ask, '/live/stream.m3u8') }),
    ...(ask.member && { viewPerson, viewPersonExternal, isDisplaySystem }),
  }
}

const resources = ({ params: { id } }: Ask) => {
  // Three sessions have resources; any other id, even an unknown one, gets an empty list and no
  // error.
  if (!['live-1', 'live-2', 'live-3'].includes(id!)) return []
  // The id joins session and business id, as in `live-1-exam-a`, so the same exam has a different
  // id under each session.
  const resource = (businessType: number, businessId: string, businessName: string) => ({
    id: `${id}-${businessId}`,
    businessType,
    businessId,
    businessName,
  })
  const [course] = catalogue.courses
  // Takes the first and the third survey and skips the second, so the order in the catalogue
  // matters here.
  const [survey, , evaluation] = catalogue.surveys
  return [
    { genseeBusiness: resource(0, 'exam-a', '信息安全上岗考试（逐题作答）'), finishStatus: 0 },
    {
      genseeBusiness: resource(0, 'exam-status-6', '合同法律风险测验'),
      topScore: 8600,
      finishStatus: 2,
    },
    { genseeBusiness: resource(1, survey!.id, survey!.name), finishStatus: 0 },
    { genseeBusiness: resource(2, evaluation!.id, evaluation!.name), finishStatus: 0 },
    { genseeBusiness: resource(3, course!.id, course!.name), finishStatus: 1 },
  ]
}

const reviews = ({ params: { id } }: Ask) =>
  ['live-1', 'live-3'].includes(id!)
    ? catalogue.courses.slice(1, 6).map((one) => ({
        id: one.id,
        name: one.name,
        cover: one.coverPath,
        coverPath: one.coverPath,
      }))
    : []

/**
 * Up to five other sessions, in stored order, that are made ready and not limited to PCs. The
 * check of `genseeStatus` reads the stored field and not the clock.
 */
function related(ask: Ask) {
  const { id } = sessionNamed(ask, required(ask.query, 'genseeId').genseeId)
  return ask.state.live.sessions
    .filter((one) => one.id !== id && one.genseeStatus === 3 && one.supplyType !== 1)
    .slice(0, 5)
    .map((one) => listed(one, ask.now))
}

function recordings(ask: Ask) {
  const { id } = required(ask.query, 'id')
  // A session stores only the titles; ids and addresses come from the place in the list. The first
  // of live-3 is `live-3-record-1` with `/files/0_lesson-sd.mp4`, while the second gets the
  // playlist. Reordering the titles therefore changes what each one plays.
  const found = sessionNamed(ask, id).recordings.map((subject, place) => ({
    id: `${id}-record-${place + 1}`,
    subject,
    url: delivered(ask, place === 1 ? '/live/recording.m3u8' : `/files/${place}_lesson-sd.mp4`),
  }))
  return paged(found, ask.query)
}

/**
 * One entry per member and session, such as `member-1 live-4`. Status, subscribing and cancelling
 * must all build it here, or they would miss each other's entries. An unknown session throws
 * before the set is touched.
 */
const key = (ask: MemberAsk) => `${ask.member.id} ${sessionNamed(ask, known(ask)).id}`

function subscribe(ask: MemberAsk) {
  const { subscribed } = ask.state.live
  if (subscribed.has(key(ask))) throw new Fault('subscribed already')
  subscribed.add(key(ask))
  return {}
}

/** A forecast counts 1, what is live 2, what is over and playbacks 3; `searchStatus` as with all lists. */
function list(wanted?: number) {
  // Returns the handler, so that one function serves four routes. With `wanted` fixed,
  // `searchStatus` is ignored.
  return (ask: Ask) => {
    // The place in the array is `searchStatus`: 0 gives 0 for everything, 1 gives 2 for live, 2
    // gives 1 for forecasts, 3 gives 3 for what is over. A number outside gives `undefined`, which
    // filters nothing either.
    const status = wanted ?? [0, 2, 1, 3][Number(ask.query.searchStatus ?? 0)]
    // Hidden and failed sessions drop out first, and unreleased ones after `listed` has given them
    // status 0. `Math.min` counts a playback, 4, as 3. The sort puts the nearest to now first,
    // whether past or coming: one begun 5 minutes ago stands before one due in 30.
    const found = ask.state.live.sessions
      .filter((one) => one.isDisplaySystem && one.genseeStatus !== 4)
      .map((one) => listed(one, ask.now))
      .filter((one) => one.status && (!status || Math.min(one.status, 3) === status))
      .toSorted(
        (one, other) => Math.abs(one.startTime - ask.now) - Math.abs(other.startTime - ask.now),
      )
    return paged(found, ask.query)
  }
}

const api = '/api/v1/course-study/gensee-student'
const lists = '/api/v1/course-study/gensee'

export const detailRoutes: Route[] = [
  open('GET', `${api}/detail/:id`, detail),
  member('GET', `${api}/business/:id`, resources),
  member('GET', `${api}/course/:id`, reviews),
  member('GET', `${api}/relative-gensees`, related),
  open('GET', `${api}/gensee-record-list`, recordings),
  member('POST', `${api}/access-record`, (ask) => {
    const { genseeId, recordId } = required(ask.body, 'genseeId', 'recordId')
    // Each call adds an entry, so watching the same recording twice is kept twice.
    ask.state.live.watched.push({ memberId: ask.member.id, genseeId, recordId })
    return {}
  }),
  member('GET', `${api}/sub-status/:id`, (ask) => ({
    subStatus: ask.state.live.subscribed.has(key(ask)) ? 1 : 0,
  })),
  member('POST', `${api}/sub`, subscribe),
  member('POST', `${api}/cancelSub`, (ask) => {
    // `delete` on a set tells whether the entry was there, so the check and the removal are one
    // step.
    if (!ask.state.live.subscribed.delete(key(ask))) throw new Fault('not subscribed')
    return {}
  }),
  member('GET', `${lists}/activity-list`, list()),
  member('GET', `${lists}/processing-activity-list`, list(2)),
  member('GET', `${lists}/soon-activity-list`, list(1)),
  member('GET', `${lists}/review-activity-list`, list(3)),
  open('GET', `${lists}/front/find-by-ids`, ({ query, state, now }) => {
    const wanted = (query.ids ?? '').split(',')
    // The answer keeps the order of the stored sessions, not that of `ids`, and leaves out unknown
    // ids without an error.
    return state.live.sessions
      .filter(({ id }) => wanted.includes(id))
      .map((one) => listed(one, now))
  }),
]
