/*
 * Runs the in-house room of a session: who is in it, who may chat, what the board shows and
 * whether it plays or pauses. Viewers read the state with `info`, enter by `join` and go by
 * `quit`, while `direct` carries out the commands of whoever leads the room. Rooms live in
 * `state.live.rooms` and are made by `roomOf` when first asked for. Changes are made there first
 * and then told to the room's chat channel, so that latecomers and those present get the same
 * picture.
 */
import { type Ask, type Route, Fault, Refusal, open } from '../kernel/kernel'
import { delivered } from '../kernel/delivery'
import { refusal, required } from '../kernel/refusals'
import { chatRoomOf, tell } from './line'
import { type Session, sessionNamed, statusOf, viewerOf } from './sessions'

/** `points` and `width` are shares of the board's width and height. */
interface Stroke {
  colour: string
  width: number
  /**
   * Each share runs from 0 to 1, so a stroke fits a board of any size: [0.5, 0.5] is its middle.
   */
  points: [x: number, y: number][]
}

/** What goes on in an in-house room. */
export interface Room {
  /** 2: playing, 3: over, 4: pausing. */
  status: number
  /**
   * Begins as 1 where the session has no camera and as 0 elsewhere; the `camera` command then
   * overwrites it.
   */
  isOpenCamera: number
  /**
   * 1 silences the whole room. It is kept apart from `banned`, so lifting it leaves single bans in
   * force.
   */
  banAll: number
  /** Viewers who may not chat. */
  banned: Set<string>
  /**
   * Ids of members and guests that `join` refuses with 40309; `access` refuses members by it too.
   */
  removed: Set<string>
  /** Everybody in the room, by the viewer's id. */
  present: Map<string, string>
  /**
   * `page` is an index from 0 into `pages`, and each page holds its strokes in the order they were
   * drawn.
   */
  board: { page: number; pages: Stroke[][] }
}

const line = (colour: string, ...points: Stroke['points']): Stroke => ({
  colour,
  width: 0.006,
  points,
})

/** Three goals on a rising line, as the speaker has drawn them by now. */
const drawn = (): Stroke[] => [
  line('#1d2129', [0.12, 0.12], [0.12, 0.86], [0.9, 0.86]),
  line('#0b63e5', [0.14, 0.78], [0.3, 0.7], [0.42, 0.62], [0.55, 0.5], [0.68, 0.38], [0.82, 0.2]),
  line('#e5484d', [0.76, 0.2], [0.83, 0.18], [0.82, 0.27]),
  ...[0.3, 0.55, 0.8].map((x) => line('#d9730d', [x, 0.84], [x, 0.89])),
]

const createRoom = ({ hasNoCamera }: Session): Room => ({
  status: 2,
  isOpenCamera: hasNoCamera ? 1 : 0,
  banAll: 0,
  banned: new Set(),
  removed: new Set(),
  present: new Map(),
  board: { page: 0, pages: [drawn(), []] },
})

export function roomOf(ask: Pick<Ask, 'state'>, id = ''): Room {
  const { rooms } = ask.state.live
  // `sessionNamed` throws before `set` is reached, so an unknown id leaves no empty room behind.
  if (!rooms.has(id)) rooms.set(id, createRoom(sessionNamed(ask, id)))
  return rooms.get(id)!
}

function info(ask: Ask) {
  const { id, query } = { ...ask, id: ask.params.id! }
  const session = sessionNamed(ask, id)
  // A guest must send the `uid` got from the key check; a member may leave it out.
  const { uid, name } = viewerOf(ask, session, query.uid)
  const room = roomOf(ask, id)
  return {
    status: room.status,
    isOpenCamera: room.isOpenCamera,
    streamUrl: delivered(ask, '/live/stream.m3u8'),
    chatRoomId: chatRoomOf(id),
    chatToken: `chat ${uid}`,
    userName: name,
    banAll: room.banAll,
    banned: room.banned.has(uid) ? 1 : 0,
  }
}

function join(ask: Ask) {
  // The path holds the id behind a prefix: `join_live-1` gives live-1. The empty array stands in
  // when nothing matches, as `null` can't be taken apart.
  const [, id] = /^join_(.+)$/.exec(ask.params.join!) ?? []
  const session = sessionNamed(ask, id)
  const { uid, name } = viewerOf(ask, session, ask.body.uid)
  const room = roomOf(ask, id)
  // Only a session with status 2 can be joined. A lecturer whose start time has come is asked to
  // try again; for anybody else, and for a lecturer before that time, the call counts as a fault
  // of the client.
  if (statusOf(session, ask.now) !== 2) {
    const isEarly = session.lecturerIds.includes(uid) && ask.now >= session.startTime
    throw isEarly ? refusal('tryAgain') : new Fault(`${uid} joins "${id}", which isn't live`)
  }
  if (room.removed.has(uid)) throw new Refusal(40309)
  // Keyed by id, so joining from a second page doesn't list the viewer twice, though `join` is
  // told again.
  room.present.set(uid, name)
  tell(ask.state, session.id, 'join', { userId: uid, name })
  return {}
}

function quit(ask: Ask) {
  const session = sessionNamed(ask, ask.params.id)
  const { uid, name } = viewerOf(ask, session, ask.body.uid)
  // `delete` is true only for somebody who was present, so a repeated `quit` tells the room
  // nothing.
  if (roomOf(ask, session.id).present.delete(uid))
    tell(ask.state, session.id, 'leave', { userId: uid, name })
  return {}
}

export interface LiveCommand {
  id: string
  event: 'globalChat' | 'singleChat' | 'camera' | 'statusChange' | 'whiteControl' | 'event'
  payload: Record<string, unknown>
}

/** What the lecturer or an administrator does in a room. `username` stands for the viewer's id. */
export function direct(ask: Ask, { id, event, payload }: LiveCommand) {
  const room = roomOf(ask, id)
  // A copy, because a single ban adds fields below and the caller's payload should stay as it
  // came.
  const told = { ...payload }
  if (event === 'globalChat') room.banAll = Number(payload.banAll)
  if (event === 'camera') room.isOpenCamera = Number(payload.isOpenCamera)
  if (event === 'singleChat') {
    const { members } = ask.state.account
    // `username` is matched with a member's `name`, the sign-in name, while the room is told the
    // `fullName`. Guests aren't among the members, so this command can't name them.
    const who = members.find(({ name }) => name === payload.username)!
    Object.assign(told, { userId: who.id, name: who.fullName })
    room.banned[payload.banned ? 'add' : 'delete'](who.id)
  }
  if (event === 'statusChange') {
    room.status = Number(payload.status)
    // Ending the room also fixes the session's status, so `statusOf` answers 3 from now on even if
    // the planned time isn't up, and `join` refuses newcomers. Pausing changes only the room.
    if (room.status === 3) sessionNamed(ask, id).fixedStatus = 3
  }
  if (event === 'whiteControl') draw(room, payload)
  // Comes last so that a viewer who asks for `info` on hearing the event finds the new state.
  tell(ask.state, id, event, told)
}

function draw({ board }: Room, payload: LiveCommand['payload']) {
  const { type, page } = payload
  // A command without a page means the one on show. Clearing or drawing on another page doesn't
  // turn to it; only `page` does.
  const place = Number(page ?? board.page)
  if (type === 'page') board.page = place
  if (type === 'clear') board.pages[place] = []
  // Drawing on a page that doesn't exist yet creates it: a stroke on page 2 of a board with pages
  // 0 and 1 adds a third.
  if (type === 'stroke') (board.pages[place] ??= []).push(payload.stroke as Stroke)
}

const api = '/api/v1/live/rtc'

export const roomRoutes: Route[] = [
  open('GET', `${api}/:id`, info),
  open('POST', `${api}/join-live/:join`, join),
  open('POST', `${api}/quit/:id`, quit),
  open('GET', `${api}/get-room-members`, (ask) => {
    const { id } = required(ask.query, 'id')
    return [...roomOf(ask, id).present].map(([uid, name]) => ({ id: uid, name }))
  }),
]
