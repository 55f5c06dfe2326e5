/*
 * Builds the in-memory records of a demo training service and offers the lookups that its request
 * handlers share. `createRecords` lays out its rows relative to `now`, so running, coming and past
 * items exist whenever it is called, and later rows refer to earlier ones by id or array position.
 * The handlers work on such records as `state.train`. `classOf` joins a class with its terms;
 * `openClass` and `within` build on it and throw a refusal when the class is over or the member
 * doesn't belong to it.
 */
import { createClasses } from '../activity/classes'
import { say } from '../english'
import { type MemberAsk, Fault, Refusal } from '../kernel/kernel'
import { traineeIds } from './people'

export const HOUR = 3_600_000
export const DAY = 24 * HOUR
export const MINUTE = 60_000

export const refuse = (code: number) => new Refusal(code)

export const codes = {
  enrolmentSoon: 60100,
  nominatorRemoved: 60101,
  quotaExceeded: 60102,
  nominationOver: 60103,
  enrolmentOver: 60105,
  reasonMissing: 60106,
  alreadyIn: 60108,
  notInClass: 60110,
  nominationUnknown: 60121,
  nomineeMissing: 60123,
  full: 60130,
  closed: 60131,
  signUnknown: 62101,
  signSoon: 62102,
  signOver: 62103,
  signed: 62105,
  codeExpired: 62107,
  noTrainee: 63101,
  classUnknown: 64104,
  reportOver: 64118,
  reportSoon: 64119,
  reported: 64120,
}

/** What an organiser sets for a class beyond its name and period. */
export interface Terms {
  registerStartTime: number | null
  registerEndTime: number | null
  /** Whoever enrols has to say why. */
  isReasonRequired: boolean
  /** A head teacher decides about each enrolment. */
  isReviewed: boolean
  places: number
  /** 2: on. */
  isReport: 1 | 2
  reportStartTime: number | null
  reportEndTime: number | null
  reportPlace: string
  /** 0: no sign-ins. */
  isOpenSign: 0 | 1
  /** 1 by activity, 2 half-day, 3 full day, 4 none, 5 by time. */
  signType: 1 | 2 | 3 | 4 | 5
  /** Minutes after its start from which a sign-in counts as late. */
  lateAfter: number
  trainPlace: string
  trainTarget: string
  trainContent: string
  trainObject: string
  /** In hundredths. */
  courseHour: number
  credit: number
}

/** Somebody's place in a class, or the wish for one. */
export interface ClassStudent {
  id: string
  classId: string
  memberId: string
  /** 1 waits for the head teacher, 2 passed, 3 refused. */
  status: 1 | 2 | 3
  registerReason: string
  /** Why it was refused. */
  auditReason: string
  /** 1 enrolled, 2 appointed, 3 nominated by the department. */
  sourceType: 1 | 2 | 3
  /** 2: has reported in. */
  isReport: 2 | null
  reportTime: number | null
  groupId: string | null
  createTime: number
}

export interface Group {
  id: string
  classId: string
  name: string
}

export interface ClassSign {
  id: string
  classId: string
  name: string
  place: string
  startTime: number
  endTime: number
}

export interface SignDetail {
  id: string
  signId: string
  memberId: string
  /** 1 on time, 2 late, 3 not signed in, 4 on leave. */
  status: 1 | 2 | 3 | 4
  /**
   * Null until the member signs in. `signIn` and `askLeave` take a set time as proof of a finished
   * sign-in and refuse to go on.
   */
  signTime: number | null
  /** 0 none, 1 waits for the head teacher, 2 approved, 3 refused. */
  leaveStatus: 0 | 1 | 2 | 3
  leaveReason: string
  leaveTime: number | null
  refuseReason: string
}

/** Places that a department may fill. */
export interface Nomination {
  id: string
  classId: string
  /** Who nominates. */
  memberId: string
  organization: { id: string; name: string }
  /** 0 nobody yet, 1 under way, 2 over. */
  status: 0 | 1 | 2
  reportNum: number
  endTime: number
  createTime: number
  students: { id: string; memberId: string }[]
}

export interface ClassNotice {
  id: string
  classId: string
  title: string
  content: string
  memberName: string
  createTime: number
}

const target = say(
  '能独立设计并讲授一门两小时的内部课程，通过认证后进入集团内训师库。',
  'Design and teach a two-hour course of your own, and join the group’s pool of trainers.',
)
const content = [
  ['课程设计：从业务问题到学习目标', 'Course design: from a business problem to a learning goal'],
  ['授课技巧：开场、提问与控场', 'Teaching: openings, questions and the room'],
  ['试讲与点评：每人两轮，每轮二十分钟', 'Trial lessons with feedback: two rounds of 20 minutes'],
].map(([own, foreign]) => say(own!, foreign!))
const audience = say(
  '入职满两年、愿意分享的业务骨干。',
  'Experienced colleagues who like to share.',
)
const place = say('青澜学院 3 号楼 302 教室', 'Qinglan Academy, building 3, room 302')
const gate = say('青澜学院 3 号楼一层大厅', 'Qinglan Academy, building 3, lobby')

/** Teachers, trainees and all that happens in the classes. The classes themselves are in `activity`. */
export function createRecords(now: number) {
  // Local midnight as a timestamp: `setHours` changes the temporary date and returns its
  // milliseconds.
  const today = new Date(now).setHours(0, 0, 0, 0)
  const classes = createClasses(now)
  // Defaults for a class, overridden by its entry in `particular`, which has to be spread last. An
  // id without an entry spreads undefined and keeps the defaults. `particular` is a `const`
  // declared further down, so this must not be called before that line has run; the first call
  // comes in the return statement.
  const termsOf = (id: string): Terms => ({
    registerStartTime: now - 20 * DAY,
    registerEndTime: now - 5 * DAY,
    isReasonRequired: false,
    isReviewed: true,
    places: 60,
    isReport: 1,
    reportStartTime: null,
    reportEndTime: null,
    reportPlace: '',
    isOpenSign: 1,
    signType: 1,
    lateAfter: 30,
    trainPlace: place,
    trainTarget: `<p>${target}</p>`,
    trainContent: `<ol>${content.map((line) => `<li>${line}</li>`).join('')}</ol>`,
    trainObject: `<p>${audience}</p>`,
    courseHour: 2400,
    credit: 250,
    ...particular[id],
  })
  const openEnrolment = { registerStartTime: now - 3 * DAY, registerEndTime: now + 6 * DAY }
  // Reporting for `class-2` starts at the later of two hours ago and the midnight before `sign-1`
  // began. At 15:00 that gives 13:00. At 01:00 two hours ago would be 23:00 yesterday, so midnight
  // wins. At 00:02 `sign-1` began at 23:57 yesterday, and 22:02 yesterday wins.
  const particular: Record<string, Partial<Terms>> = {
    'class-1': { courseHour: 4800, credit: 600, signType: 3 },
    'class-2': {
      isReport: 2,
      // On the day of the sign-ins that run, also soon after midnight.
      reportStartTime: Math.max(new Date(now - 5 * MINUTE).setHours(0, 0, 0, 0), now - 2 * HOUR),
      reportEndTime: now + 10 * HOUR,
      reportPlace: gate,
    },
    'class-3': { ...openEnrolment, isReasonRequired: true, places: 2 },
    'class-4': { ...openEnrolment, isReviewed: false, courseHour: 0, credit: 0 },
    'class-8': { isReport: 2, reportStartTime: now - 90 * DAY, reportEndTime: now - 89 * DAY },
    'class-9': { signType: 4, isOpenSign: 0 },
    'class-13': { trainPlace: '', trainTarget: '', trainObject: '' },
    'class-14': { registerStartTime: now + 2 * DAY, registerEndTime: now + 8 * DAY },
  }

  const groups: Group[] = [
    ['设计组', 'Design'],
    ['表达组', 'Delivery'],
    ['案例组', 'Cases'],
  ].map(([name, foreign], index) => ({
    id: `group-${index + 1}`,
    classId: 'class-2',
    name: say(name!, foreign!),
  }))

  const reasons = ['想把现场经验整理成课程', '', '部门明年要开新人课，我来准备', '希望提升表达能力']
  // The results of these three calls are dropped, so they matter just for what `say` does with the
  // pair.
  say(reasons[0]!, 'I’d like to turn what we do on site into a course')
  say(reasons[2]!, 'Our department starts a course for newcomers next year')
  say(reasons[3]!, 'I want to speak better in front of people')

  // Fills in a passed trainee and lets `own` override any field, as it is spread last.
  // `createTime` lies 20 days back for index 0 and 9 days for index 11, then starts again at 20,
  // which stays inside the default enrolment period.
  const student = (
    classId: string,
    memberId: string,
    index: number,
    own: Partial<ClassStudent> = {},
  ): ClassStudent => ({
    id: `student-${classId}-${memberId}`,
    classId,
    memberId,
    status: 2,
    registerReason: reasons[index % reasons.length]!,
    auditReason: '',
    sourceType: ((index % 3) + 1) as 1 | 2 | 3,
    isReport: null,
    reportTime: null,
    groupId: null,
    createTime: now - (20 - (index % 12)) * DAY,
    ...own,
  })
  // Twelve members who want one of the two places in `class-3`. Index 0 to 9 wait; index 10 and 11
  // are refused with a reason, so none counts as a trainee for `within`.
  const applicants = traineeIds.slice(2, 14)
  // In `class-2`, index 1, 5, 9 and so on have reported in, index 5 for example 65 minutes ago.
  // For the others the condition is false, and spreading false adds nothing.
  const students: ClassStudent[] = [
    ...traineeIds.map((id, index) =>
      student('class-2', id, index, {
        // Four are in no group yet.
        groupId: index < 41 ? groups[index % 3]!.id : null,
        ...(index % 4 === 1 && { isReport: 2, reportTime: now - HOUR - index * MINUTE }),
      }),
    ),
    ...traineeIds.slice(0, 18).map((id, index) => student('class-1', id, index)),
    ...traineeIds
      .slice(0, 12)
      .map((id, index) =>
        student('class-8', id, index, { isReport: 2, reportTime: now - 90 * DAY + index * MINUTE }),
      ),
    ...traineeIds.slice(0, 9).map((id, index) => student('class-9', id, index)),
    ...traineeIds.slice(6, 20).map((id, index) => student('class-13', id, index)),
    ...applicants.map((id, index) =>
      student('class-3', id, index, {
        sourceType: 1,
        status: index > 9 ? 3 : 1,
        auditReason: index > 9 ? say('本期优先班组长报名', 'Shift leaders come first') : '',
      }),
    ),
  ]

  // `where` falls back to the classroom when left out; an empty string counts as given and stays,
  // as in `sign-2`.
  const sign = (
    number: number,
    classId: string,
    [name, foreign]: readonly [string, string],
    startTime: number,
    hours: number,
    where = place,
  ): ClassSign => ({
    id: `sign-${number}`,
    classId,
    name: say(name, foreign),
    place: where,
    startTime,
    endTime: startTime + hours * HOUR,
  })
  const morning = ['上午签到', 'Morning'] as const
  const evening = ['晚间研讨签到', 'Evening workshop'] as const
  const afternoon = ['下午签到', 'Afternoon'] as const
  // Sign-ins 1, 2 and 10 start minutes before `now` and so run at any time of day; the others hang
  // on midnight and have fixed hours. Keep the order: the details below pick `signs[0]`,
  // `signs[5]` and `signs[6]` by position, and a row put in front would give them the times of
  // another sign-in.
  const signs: ClassSign[] = [
    sign(1, 'class-2', ['结构化思维与表达 签到', 'Structured thinking'], now - 5 * MINUTE, 6),
    sign(2, 'class-2', ['小组讨论签到', 'Group work'], now - 4 * MINUTE, 6, ''),
    sign(3, 'class-2', morning, today + DAY + 8.5 * HOUR, 1),
    sign(4, 'class-2', evening, today + DAY + 23 * HOUR, 2),
    sign(5, 'class-2', afternoon, today + 2 * DAY + 13 * HOUR, 1),
    sign(6, 'class-2', morning, today - DAY + 8.5 * HOUR, 1),
    sign(7, 'class-2', afternoon, today - DAY + 13 * HOUR, 1),
    sign(8, 'class-2', morning, today - 2 * DAY + 8.5 * HOUR, 1),
    sign(9, 'class-2', afternoon, today - 2 * DAY + 13 * HOUR, 1),
    sign(10, 'class-1', ['领航班集中签到', 'Leaders’ meeting'], now - 5 * MINUTE, 8),
    sign(11, 'class-8', morning, today - 60 * DAY + 8.5 * HOUR, 1),
    sign(12, 'class-13', morning, today + DAY + 8.5 * HOUR, 1),
    ...Array.from({ length: 12 }, (_, index) =>
      sign(20 + index, 'class-2', morning, today + (index + 3) * DAY + 8.5 * HOUR, 1),
    ),
  ]

  const illness = say('孩子发烧，需要陪同就医', 'My child has a fever, we have to see a doctor')
  const detail = (
    signId: string,
    memberId: string,
    own: Partial<SignDetail> & Pick<SignDetail, 'status'>,
  ): SignDetail => ({
    id: `detail-${signId}-${memberId}`,
    signId,
    memberId,
    signTime: null,
    leaveStatus: 0,
    leaveReason: '',
    leaveTime: null,
    refuseReason: '',
    ...own,
  })
  // Approved leave moves the sign-in to status 4; while it waits or is refused the member still
  // counts as not signed in, status 3. The request lies `index + 2` hours back, 32 for index 30.
  const leave = (leaveStatus: 1 | 2 | 3, index = 0) => ({
    status: leaveStatus === 2 ? (4 as const) : (3 as const),
    leaveStatus,
    leaveReason: illness,
    leaveTime: now - (index + 2) * HOUR,
    refuseReason:
      leaveStatus === 3
        ? say('当天有考核，请先与班主任沟通', 'There is an assessment that day: talk to us first')
        : '',
  })
  // Has the same limit as the default `lateAfter` and the same comparison as `signIn`: 30 minutes
  // is on time, 31 is late. If that default changes, this has to follow, or the seeded states no
  // longer match.
  const signedAt = (one: ClassSign, minutes: number) => ({
    status: minutes > 30 ? (2 as const) : (1 as const),
    signTime: one.startTime + minutes * MINUTE,
  })
  const past = signs.filter((one) => one.endTime < now)
  const ofLearner: Record<string, SignDetail> = Object.fromEntries(
    [
      detail('sign-6', 'member-1', signedAt(signs[5]!, 4)),
      detail('sign-7', 'member-1', signedAt(signs[6]!, 42)),
      detail('sign-8', 'member-1', leave(2, 30)),
      detail('sign-9', 'member-1', leave(3, 30)),
      detail('sign-3', 'member-1', leave(3, 1)),
      detail('sign-5', 'member-1', leave(1, 2)),
    ].map((one) => [one.signId, one]),
  )
  // The loop over past sign-ins leaves `member-1` out, since `ofLearner` holds those rows already
  // and `detailOf` finds just the first. Index 10, 21 and so on get no row, which readers take as
  // not signed in. `(index * 7) % 36` spreads the minutes: index 1 gives 7, index 5 gives 35 and
  // is late. For `sign-1` they stay below 4, because it began five minutes ago and a later time
  // would lie ahead of `now`.
  const signDetails: SignDetail[] = [
    ...Object.values(ofLearner),
    ...past.flatMap((one) =>
      students
        .filter(({ classId, memberId }) => classId === one.classId && memberId !== 'member-1')
        .flatMap(({ memberId }, index) =>
          index % 11 === 10 ? [] : detail(one.id, memberId, signedAt(one, (index * 7) % 36)),
        ),
    ),
    ...traineeIds
      .slice(10, 37)
      .map((id, index) => detail('sign-1', id, signedAt(signs[0]!, index % 4))),
    // Of these, 23 ask for leave on one morning.
    ...traineeIds
      .slice(1, 23)
      .map((id, index) => detail('sign-3', id, leave(index > 18 ? 2 : 1, index))),
  ]

  // `days` is negative for a nomination that is over. `createTime` moves back with the number: 2
  // days for 1, 8 for 2, 14 for 3.
  const nominate = (
    number: number,
    classId: string,
    status: 0 | 1 | 2,
    reportNum: number,
    days: number,
    memberIds: string[],
  ): Nomination => ({
    id: `report-${number}`,
    classId,
    memberId: 'member-1',
    organization: { id: 'dep-product', name: '产品研发中心' },
    status,
    reportNum,
    endTime: now + days * DAY,
    createTime: now - (number * 6 - 4) * DAY,
    students: memberIds.map((memberId) => ({ id: `nominee-${number}-${memberId}`, memberId })),
  })
  const nominations = [
    nominate(1, 'class-1', 0, 6, 9, []),
    nominate(2, 'class-2', 1, 4, 4, ['member-18', 'member-23', 'member-14']),
    nominate(3, 'class-3', 2, 10, -5, traineeIds.slice(20, 28)),
  ]

  // These arrays and maps are the live state, not snapshots: handlers push rows into them and
  // change rows in place. `teachers` and `lecturers` have no entry for some classes, so a lookup
  // there has to allow for undefined.
  return {
    terms: new Map(classes.map(({ id }) => [id, termsOf(id)])),
    /** Members who head classes, by class. */
    teachers: {
      'class-1': ['member-4'],
      'class-2': ['member-4', 'member-6'],
      'class-3': ['member-4'],
      'class-8': ['member-4'],
      'class-13': ['member-1'],
    } as Record<string, string[]>,
    lecturers: {
      'class-2': ['member-11', 'member-12'],
      'class-6': ['member-1'],
    } as Record<string, string[]>,
    students,
    groups,
    signs,
    signDetails,
    nominations,
    notices: createNotices(now),
    /** "member notice" */
    readNotices: new Set<string>(),
  }
}

const noticeTitles = [
  ['明天的课改到 302 教室', 'Tomorrow’s lesson is in room 302'],
  ['试讲分组已公布', 'Groups for the trial lessons'],
  ['请带上自己的课程大纲', 'Bring the outline of your course'],
  ['午餐时间调整', 'Lunch at a new time'],
  ['课堂照片已上传到班级相册', 'Photos are in the album'],
  ['请完成课前调研', 'Please answer the survey'],
  ['停车位申请截止今天', 'Parking: apply today'],
  ['优秀大纲分享', 'Outlines worth reading'],
  ['欢迎加入内训师认证培训班', 'Welcome to the class'],
  ['报到须知', 'How to report in'],
  ['住宿安排', 'Rooms'],
] as const

function createNotices(now: number): ClassNotice[] {
  // Lower places are newer: 0 is one hour old, 1 ten hours, 11 a hundred. The list below is
  // therefore already sorted, newest first.
  const notice = (place: number, title: string, content: string) => ({
    id: `class-notice-${place}`,
    classId: 'class-2',
    title,
    content,
    memberName: place % 2 ? 'Emma Clarke' : '孙婉清',
    createTime: now - (place * 9 + 1) * HOUR,
  })
  const line = say(
    '教室门口有指引，请提前十分钟到场签到，并把手机调成静音。',
    'Follow the signs, be there ten minutes early to sign in, and mute your phone.',
  )
  // As somebody pasted it out of a mail.
  const hostile = `<p style="position:fixed;inset:0;font-size:60px">${line}</p><script>window.stolen = 1</script><img src="/files/team-1.jpg" onload="window.stolen = 1"><p>${line.repeat(12)}</p><p><a href="javascript:window.stolen=1">${line}</a></p>`
  // The first notice alone carries the pasted markup. Its scripts would set `window.stolen` to 1
  // if a page ran them, so that flag tells whether one did.
  return [
    notice(0, say('结业答辩安排（请仔细阅读）', 'The final talks (please read closely)'), hostile),
    ...noticeTitles.map(([title, foreign], place) =>
      notice(place + 1, say(title, foreign), `<p>${line}</p>`),
    ),
  ]
}

export const CLOSED = 7
export const REVOKED = 8

/**
 * Returns a new merged object, so setting a field on it doesn't reach the state. Terms are spread
 * last and win where a name occurs in both. An undefined id is refused like an unknown one.
 */
export function classOf({ state }: MemberAsk, id: string | undefined) {
  const found = state.activity.classes.find((one) => one.id === id)
  if (!found) throw refuse(codes.classUnknown)
  return { ...found, ...state.train.terms.get(found.id)! }
}

/** Nothing can be changed in a class that is over. */
export function openClass(ask: MemberAsk, id: string | undefined) {
  const found = classOf(ask, id)
  if (found.status === CLOSED || found.status === REVOKED) throw refuse(codes.closed)
  return found
}

/**
 * Finds a row of any status, waiting and refused included, so callers that need a trainee must
 * also check for status 2.
 */
export const studentOf = ({ state, member }: MemberAsk, classId: string, memberId = member.id) =>
  state.train.students.find((one) => one.classId === classId && one.memberId === memberId)

export const isTeacherOf = ({ state, member }: MemberAsk, classId: string) =>
  Boolean(state.train.teachers[classId]?.includes(member.id))

/** Only its trainees, teachers and lecturers look into a class. */
export function within(ask: MemberAsk, classId: string | undefined): string {
  // An unknown class is refused here, before membership is looked at. The id comes from the class
  // found, so callers get a definite string to go on with.
  const { id } = classOf(ask, classId)
  const isIn =
    studentOf(ask, id)?.status === 2 ||
    isTeacherOf(ask, id) ||
    ask.state.train.lecturers[id]?.includes(ask.member.id)
  if (!isIn) throw refuse(codes.notInClass)
  return id
}

/**
 * Splitting an empty text gives one empty string, which the filter drops: `sign-3,,sign-5` gives
 * two ids, while undefined or a lone comma ends in the fault. Duplicates stay in.
 */
export function idsIn(text: string | undefined): string[] {
  const ids = (text ?? '').split(',').filter(Boolean)
  if (!ids.length) throw new Fault('no ids')
  return ids
}
