/*
 * Holds the sessions the demo starts with and the rules for reading them: what state a session is
 * in, which one an id means and who a viewer is. `createSessions` sets the times relative to the
 * moment it is given, so there are always some live, coming and past at the start. Afterwards
 * nothing is updated by a timer; `statusOf` compares the stored times with the `now` of each
 * request. The other handlers go through `sessionNamed` and `viewerOf`, which throw, so their
 * callers need no check for a missing result.
 */
import { lives } from '../company/catalogue'
import { type Ask, Fault } from '../kernel/kernel'
import { type Scene, cover } from '../company/pictures'
import { refusal } from '../kernel/refusals'

/** A live session as its organisers set it up. */
export interface Session {
  id: string
  subject: string
  coverPath: string
  genseeDesc: string
  /**
   * In milliseconds since the epoch, like `readyAt` and `now`.
   */
  startTime: number
  /** In minutes. */
  estimateDuration: number
  /** 0: webcast. 1: on PCs only. 2: in-house room. */
  supplyType: number
  /** Overrides what the clock says: 0 unreleased, 3 over, 4 playback. */
  fixedStatus?: number
  /** While it is made ready 0, then 3; 4 when that failed. */
  genseeStatus: number
  /**
   * From this moment `simple` reports the session as ready, unless it has failed.
   */
  readyAt: number
  /**
   * Decides more than what is shown: these members may edit the session and are marked
   * `isLecturer`.
   */
  lecturerIds: string[]
  lecturerDesc: string
  topics: string
  courseHour: number
  credit: number
  avgScore: number
  /**
   * Titles only; `recordings` in the details derives id and address from the place.
   */
  recordings: string[]
  /** Ids of members and departments who may watch; empty for all. */
  viewPerson: string
  /** "1": outsiders may come in by the session's key. */
  viewPersonExternal: string
  /**
   * 1 or 0. Sessions with 0 stay out of the lists by status but can still be opened by id.
   */
  isDisplaySystem: number
  /**
   * The key that an outsider must enter; it counts only while `viewPersonExternal` is "1".
   */
  attendeeToken: string
  /** The room has sound but no picture. */
  hasNoCamera: boolean
}

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

const LECTURER =
  '二十年制造业管理经验，主持过三次集团战略规划，擅长把复杂的目标讲成每个人都能执行的下一步。'

/**
 * Fills in a ready, visible in-house session of an hour. `own` is spread last, so whatever it
 * names replaces the default.
 */
const sessionOf = (own: Partial<Session> & Pick<Session, 'id' | 'subject'>): Session => ({
  coverPath: cover('player'),
  genseeDesc: '<p>讲师直播分享，并在线回答大家的问题。可以先在“直播资源”里看看相关资料。</p>',
  startTime: 0,
  estimateDuration: 60,
  supplyType: 2,
  genseeStatus: 3,
  readyAt: 0,
  lecturerIds: ['member-6'],
  lecturerDesc: '',
  topics: '',
  courseHour: 1,
  credit: 0.5,
  avgScore: 86,
  recordings: [],
  viewPerson: '',
  viewPersonExternal: '0',
  isDisplaySystem: 1,
  attendeeToken: 'QL2026AB',
  hasNoCamera: false,
  ...own,
})

/**
 * Title and picture of webcasts that are over. They become live-14 to live-23, the first 3 days
 * ago and each next one 4 days earlier: 3, 7, 11 and so on to 39.
 */
const past: [string, Scene][] = [
  ['客户成功案例分享会', 'team'],
  ['精益改善月度发布', 'gears'],
  ['新版报销流程答疑', 'coins'],
  ['产品路线图解读', 'target'],
  ['校招新人见面会', 'rocket'],
  ['数据安全专题讲座', 'padlock'],
  ['一线班组长圆桌', 'blocks'],
  ['写好周报的三个要点', 'checklist'],
  ['供应商质量大会', 'parcels'],
  ['情绪与压力管理', 'plant'],
]

/** The sessions as they stand when the demo starts. */
export function createSessions(now: number): Session[] {
  // `place` counts from 1 as the ids do, hence the `- 1`. Title and picture come from the
  // catalogue, so both places show the same.
  const known = (place: number, own: Partial<Session>) => {
    const { id, name, coverPath } = lives[place - 1]!
    return sessionOf({ id, subject: name, coverPath, ...own })
  }
  const more = (
    place: number,
    subject: string,
    scene: Scene,
    startTime: number,
    own: Partial<Session> = {},
  ) => sessionOf({ id: `live-${place}`, subject, coverPath: cover(scene), startTime, ...own })

  // The order is relied on: `establish` copies the entry at index 6 and numbers new sessions by
  // the length of the list. Each status has an example: live-1 began 20 minutes ago and lasts 90,
  // so it stays live for 70 more, while live-6 goes live three minutes after the start.
  return [
    known(1, {
      startTime: now - 20 * MINUTE,
      estimateDuration: 90,
      viewPersonExternal: '1',
      lecturerIds: ['member-20', 'member-6'],
      lecturerDesc: LECTURER,
      topics: 'topic-5,topic-9',
      genseeDesc:
        '<p>总裁带你读懂 2026 年的三个重点：客户、质量和人才。直播最后二十分钟现场答疑，请把问题发在聊天里。</p>',
      courseHour: 1.5,
    }),
    known(2, {
      supplyType: 0,
      startTime: now - 10 * MINUTE,
      topics: 'topic-10',
      lecturerIds: ['member-23'],
    }),
    known(3, {
      supplyType: 0,
      startTime: now - DAY,
      recordings: ['开场与案例背景', '三次关键拜访', '问答环节'],
      avgScore: 92,
    }),
    known(4, { startTime: now + DAY, topics: 'topic-9', avgScore: 0, lecturerIds: ['member-6'] }),
    more(5, '设备异响判断（仅声音）', 'microphone', now - 5 * MINUTE, {
      hasNoCamera: true,
      lecturerIds: ['member-13'],
    }),
    more(6, '三分钟后开始：班前安全分享', 'shield', now + 3 * MINUTE, {
      estimateDuration: 30,
      lecturerIds: ['member-20'],
      viewPersonExternal: '1',
    }),
    more(7, '季度经营分析会', 'chart', now - 2 * DAY),
    more(8, '经典回顾：复盘的力量', 'talk', now - 9 * DAY, { supplyType: 0, fixedStatus: 4 }),
    more(9, '新任经理沙龙（筹备中）', 'mountain', now + 9 * DAY, { fixedStatus: 0 }),
    more(10, '财务系统实操演示（请用电脑观看）', 'laptop', now - MINUTE, { supplyType: 1 }),
    more(11, '设计评审公开课', 'bulb', now + 2 * HOUR, {
      readyAt: now + 60 * MINUTE,
      genseeStatus: 0,
    }),
    more(12, '产品需求怎么写', 'contract', now + 30 * MINUTE, { lecturerIds: ['member-1'] }),
    more(13, '渠道伙伴大会', 'trophy', now + DAY, { genseeStatus: 4 }),
    ...past.map(([subject, scene], place) =>
      more(14 + place, subject, scene, now - (3 + place * 4) * DAY, { supplyType: 0 }),
    ),
  ]
}

export function statusOf({ fixedStatus, startTime, estimateDuration }: Session, now: number) {
  // Compared with `undefined` because 0, unreleased, is a valid override and would be lost in a
  // plain truth test.
  if (fixedStatus !== undefined) return fixedStatus
  if (now < startTime) return 1
  // The start belongs to the session and the end doesn't: one of 60 minutes that starts at 9:00 is
  // live at 9:00 and over at 10:00 sharp.
  return now < startTime + estimateDuration * MINUTE ? 2 : 3
}

export function sessionNamed({ state }: Pick<Ask, 'state'>, id = ''): Session {
  const found = state.live.sessions.find((one) => one.id === id)
  // An unknown id gets the same refusal that other passing troubles get, so callers can use the
  // result at once.
  if (!found) throw refusal('tryAgain')
  return found
}

/** Who asks: a member by the session, an outside viewer by the id that the key check gave. */
export function viewerOf(ask: Ask, session: Session, uid = '') {
  const guest = ask.state.live.guests.get(uid)
  // Guests are looked up first, and only for the session whose key they gave. A guest id from
  // another session falls through to the member checks and is refused there.
  if (guest?.sessionId === session.id) return { uid, name: guest.name }
  if (!ask.member) throw refusal('tryAgain')
  // A member may leave the id out or send their own. Another one points to a mistake in the
  // client, so it is a `Fault` and not a refusal.
  if (uid && uid !== ask.member.id) throw new Fault(`${ask.member.id} asks as "${uid}"`)
  return { uid: ask.member.id, name: ask.member.fullName }
}
