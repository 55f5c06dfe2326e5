/*
 * Decides who gets into a live session and lets members set up sessions of their own. A viewer
 * first asks `access`; an outsider without an account proves the session's key in `check` and gets
 * a guest id, which `viewerOf` later accepts for that session. `establish` adds a session to
 * `state.live.sessions` and `edit` changes one in place, both through `fill`. After `establish`,
 * `simple` reports the new session as not ready until `readyAt` has passed.
 */
import { randomUUID } from 'node:crypto'
import { cover } from '../company/pictures'
import { type Ask, type MemberAsk, type Route, Refusal, member, open } from '../kernel/kernel'
import { refusal, required } from '../kernel/refusals'
import { type Session, createSessions, sessionNamed } from './sessions'

/** How long a new session takes to be made ready, in ms. */
const CREATION = 10_000

const simple = (ask: Ask) => {
  // Only a failure, 4, is taken from the stored status; otherwise `readyAt` decides. A session
  // established now answers 0 for ten seconds and 3 from then on, although no timer changes it.
  const { genseeStatus, readyAt } = sessionNamed(ask, ask.params.id)
  if (genseeStatus === 4) return { genseeStatus }
  return { genseeStatus: ask.now < readyAt ? 0 : 3 }
}

function access(ask: Ask) {
  const { lecturerIds, supplyType, viewPersonExternal, id } = sessionNamed(
    ask,
    required(ask.body, 'genseeId').genseeId,
  )
  const { member: who } = ask
  // A token without a member means a session that has ended, so this viewer is sent to sign in. It
  // must come before the next check, which would treat the same viewer as an outsider.
  if (!who && ask.token) throw new Refusal(90130, 'no session', 401)
  // Not a 401: an outside viewer has no session to sign in to.
  if (!who && viewPersonExternal !== '1') throw new Refusal(40308)
  // Looks the room up without `roomOf`, so asking for access doesn't create a room; where there is
  // none, nobody was removed.
  if (who && ask.state.live.rooms.get(id)?.removed.has(who.id)) throw new Refusal(40309)
  if (who) ask.state.live.visitors.add(`${who.id} ${id}`)
  return {
    uid: who?.id ?? '',
    isLecturer: lecturerIds.includes(who?.id ?? ''),
    supplyType,
    playTerminal: 0,
  }
}

function check(ask: Ask) {
  const session = sessionNamed(ask, ask.params.id)
  const { token } = required(ask.body, 'token')
  // A session closed to outsiders gives the same refusal as a wrong key, so even the right key
  // opens nothing unless `viewPersonExternal` is "1".
  if (session.viewPersonExternal !== '1' || token !== session.attendeeToken)
    throw new Refusal(40301, '密钥错误，请核对后重试')
  const uid = `guest-${randomUUID()}`
  const name = ask.body.name || ask.body.userName || '访客'
  // The guest is tied to this one session: `viewerOf` compares `sessionId`, so the id doesn't work
  // in another room.
  ask.state.live.guests.set(uid, { sessionId: session.id, name })
  return { uid }
}

function joinAddress(ask: MemberAsk) {
  const { id, viewPersonExternal, attendeeToken } = sessionNamed(
    ask,
    required(ask.query, 'genseeId').genseeId,
  )
  if (viewPersonExternal !== '1') throw refusal('tryAgain')
  return { attendeeJoinUrl: `${ask.origin}/live/join?id=room_join7_${id}`, attendeeToken }
}

/** The fields that a form may set; what it leaves out stays. */
function fill(session: Session, form: Record<string, string>) {
  const texts = ['subject', 'coverPath', 'genseeDesc', 'viewPerson', 'viewPersonExternal'] as const
  // Only a missing field is left alone; an empty text is written and so can clear a description.
  for (const name of texts) if (form[name] !== undefined) session[name] = form[name]
  if (form.startTime) {
    // Takes milliseconds or a local date and time. `Number` gives NaN for the latter, which is
    // then read at UTC+8: 09:30 becomes 01:30 UTC.
    const time = Number(form.startTime) || Date.parse(`${form.startTime.replace(' ', 'T')}+08:00`)
    session.startTime = time
  }
  for (const name of ['estimateDuration', 'isDisplaySystem'] as const)
    if (form[name] !== undefined) session[name] = Number(form[name])
}

function establish(ask: MemberAsk) {
  const { body, state, now } = ask
  required(body, 'subject', 'startTime', 'estimateDuration')
  // Copies the seventh starting session, live-7, for the fields not set here, so that entry's
  // place and values matter. The ids go on from the length of the list: with the 23 starting
  // sessions the first new one is live-24.
  const session: Session = {
    ...createSessions(now)[6]!,
    id: `live-${state.live.sessions.length + 1}`,
    coverPath: cover('player'),
    genseeDesc: '',
    avgScore: 0,
    lecturerIds: [ask.member.id],
    readyAt: now + CREATION,
    attendeeToken: randomUUID().slice(0, 8),
  }
  // Runs after the defaults so that the form wins, while `id`, `lecturerIds`, `readyAt` and the
  // key stay out of its reach.
  fill(session, body)
  state.live.sessions.push(session)
  return { id: session.id, subject: session.subject }
}

function edit(ask: MemberAsk) {
  const session = sessionNamed(ask, ask.params.id)
  // Only a lecturer of the session may change it; whoever established it is its first lecturer.
  if (!session.lecturerIds.includes(ask.member.id)) throw new Refusal(1)
  fill(session, ask.body)
  return { id: session.id }
}

const api = '/api/v1/course-study'

export const entryRoutes: Route[] = [
  open('GET', `${api}/gensee-student/simple-detail/:id`, simple),
  open('POST', `${api}/gensee-student/access`, access),
  open('POST', '/api/v1/live/rtc/check/:id', check),
  member('GET', `${api}/gensee/front/attendee-join-url`, joinAddress),
  member('POST', `${api}/gensee/student/establish-gensee`, establish),
  member('PUT', `${api}/gensee/student/basic-info-operate/:id`, edit),
]
