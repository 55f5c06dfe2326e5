/*
 * Holds the programme of the classes and works out how far a member has got with it. Short drafts
 * are turned into activities once at load, with times that are counted from today whenever they
 * are read. progressOf looks up exams, homework, surveys, courses and live visits for the member
 * who asks; shown adds its result for the timetable, and tasksOf flattens activities and their
 * sections into one list of things to do. Progress is not stored here, so both follow the state at
 * the time of the request.
 */
import { say } from '../english'
import type { MemberAsk } from '../kernel/kernel'
import { find } from '../research/records'
import { courseStatus } from '../study/standing'
import { planOf, standingOf } from '../exam/attempts'
import { DAY, HOUR } from './records'

export interface Attachment {
  name: string
  attachName: string
  attachId: string
}

/** A part of an activity. */
export interface Section {
  id: string
  activityId: string
  /**
   * Names the exam, homework or survey behind the section; progressOf looks the member's work up
   * by it.
   */
  businessId: string
  /** 1 exam, 2 homework, 3 evaluation, 4 make-up exam. */
  businessType: number
  name: string
  required: 0 | 1
  startTime: number | null
  endTime: number | null
}

/**
 * On the objects built below, startTime and endTime are getters. Spreading one, as shown and
 * tasksOf do, reads them once and leaves plain numbers in the copy.
 */
export interface Activity {
  id: string
  classId: string
  businessId: string
  /** 0 taught, 1 exam, 2 evaluation, 3 survey, 4 live, 5 homework, 6 other, 7 assessment, 8 course, 9 make-up exam. */
  businessType: number
  businessName: string
  required: 0 | 1
  startTime: number
  endTime: number | null
  importType: 0 | 1
  classroomAddress: string
  activityLectures: { lecturerName: string }[]
  businessAttachments: Attachment[]
  activitySections: Section[]
}

/**
 * Days count from today, which is 0, and hours from the midnight that begins the day. Hours may go
 * past 24: 22 to 25.5 ends at 1:30 on the next day. With null as `to` there is no end. What stands
 * in `own` replaces the defaults.
 */
type Draft = [
  day: number,
  /** Hours of the day. */
  from: number,
  to: number | null,
  businessType: number,
  businessId: string,
  name: string,
  foreign: string,
  own?: Partial<Activity>,
]

const attachment = (attachId: string, name: string): Attachment => ({
  name,
  attachName: name,
  attachId,
})
const files = [
  attachment('handbook.pdf', '结构化思维讲义.pdf'),
  attachment('knowledge-4.docx', '课堂练习.docx'),
  attachment('photo.jpg', '板书照片.jpg'),
  attachment('material.zip', '延伸阅读.zip'),
]

const room = '青澜学院 3 号楼 302 教室'
const lecturers = ['吴雨桐', '冯子涵'].map((lecturerName) => ({ lecturerName }))

/**
 * The place in the list makes the id, so a draft put in the middle renames all after it; the
 * fourth is class-2-activity-4. The second runs from day -3 for 24 * 6 hours, which ends at the
 * midnight that begins day 3.
 */
const drafts: Draft[] = [
  [-3, 9, 12, 0, '', '开班仪式与团队组建', 'Opening and teams', { classroomAddress: '一号会议厅' }],
  [-3, 0, 24 * 6, 3, 'survey-2', '课前需求调研', 'What do you expect?'],
  [-2, 0, 24, 1, 'exam-train-1', '入班摸底测验', 'Where do you stand?'],
  [-2, 0, 24 * 5, 5, 'task-class', '作业一：试讲视频脚本', 'Homework 1: script of a trial lesson'],
  [-1, 0, 24, 8, 'course-13', '课前预习：结构化思维与表达', 'To prepare: structured thinking'],
  [-1, 0, 24 * 4, 5, 'task-1', '作业二：我的九十天计划', 'Homework 2: my ninety-day plan'],
  [
    0,
    9,
    17,
    0,
    '',
    '结构化思维与表达',
    'Structured Thinking',
    {
      id: 'class-activity-1',
      classroomAddress: room,
      activityLectures: lecturers,
      businessAttachments: files,
    },
  ],
  [0, 0, 24, 1, 'exam-train-2', '随堂测验：金字塔原理', 'Test: the pyramid principle'],
  [0, 0, 24, 2, 'survey-3', '第一周课程评估', 'How was the first week?'],
  [0, 0, 24, 3, 'survey-1', '学习需求调研', 'What do you want to learn?', { required: 0 }],
  [0, 0, 24, 4, 'live-1', '直播答疑：好课程长什么样', 'Live: what makes a good course'],
  [0, 0, 24, 5, 'task-passed', '作业三：团队例会改进方案', 'Homework 3: better team meetings'],
  [0, 14, 15.5, 6, '', '参观录播教室', 'A visit to the studio', { required: 0 }],
  [0, 0, 24, 7, 'exam-train-3', '授课能力考核', 'Teaching assessment'],
  [0, 0, 24, 8, 'course-22', '演讲与幻灯片设计', 'Talks and Slides', { required: 0 }],
  [0, 0, 24, 9, 'exam-train-4', '入班测验补考', 'Make-up: where do you stand?'],
  [
    0,
    8,
    20,
    3,
    'survey-4',
    '外部机构问卷（导入）',
    'A survey from outside (imported)',
    { importType: 1 },
  ],
  [
    0,
    0,
    null,
    5,
    'task-pending',
    '长期作业：一次成功的客户拜访',
    'All along: a visit that went well',
  ],
  [
    0,
    22,
    25.5,
    0,
    '',
    '跨夜场：与海外学院连线',
    'Across midnight: our academy abroad',
    { required: 0 },
  ],
  [
    1,
    9,
    12,
    0,
    '',
    '课程开发五步法',
    'A course in five steps',
    { classroomAddress: room, activityLectures: lecturers.slice(0, 1) },
  ],
  [1, 0, 24, 1, 'exam-status-4', '单元测验：学习目标', 'Test: learning goals'],
  [2, 0, 24 * 3, 5, 'task-soon', '作业四：结业答辩提纲', 'Homework 4: outline of the final talk'],
  [2, 13, 17, 0, '', '提问与控场', 'Questions and the room', { classroomAddress: room }],
  [4, 0, 24, 7, 'exam-status-4', '第一轮试讲考核', 'First trial lesson'],
  [6, 0, 24, 3, 'survey-11', '中期反馈', 'Halfway: how is it going?'],
  [8, 9, 17, 0, '', '试讲与点评（第一组）', 'Trial lessons, group 1', { classroomAddress: room }],
  [10, 9, 17, 0, '', '试讲与点评（第二组）', 'Trial lessons, group 2', { classroomAddress: room }],
  [14, 0, 24, 1, 'exam-status-4', '结业笔试', 'Final exam'],
  [
    17,
    9,
    17,
    6,
    '',
    '结业答辩与颁证',
    'Final talks and certificates',
    { classroomAddress: '一号会议厅' },
  ],
]

/**
 * The first number is a section's type, which counts differently from an activity's: 2 is homework
 * here and evaluation there.
 */
const sections: [type: number, businessId: string, name: string, foreign: string][] = [
  [1, 'exam-train-2', '课堂测验：归类分组', 'Test: sorting and grouping'],
  [2, 'task-unscored', '课堂作业：读书笔记', 'Exercise: reading notes'],
  [3, 'survey-3', '讲师评估', 'Rate your lecturers'],
  [4, 'exam-train-4', '课堂测验补考', 'Make-up test'],
]

/** By the day on which it is asked: the demo may run over midnight. */
const at = (day: number, hours: number) =>
  new Date().setHours(0, 0, 0, 0) + day * DAY + hours * HOUR

/**
 * Defaults come first and the draft's own fields last, so they win: the lesson thus gets the id
 * class-activity-1 in place of class-2-activity-7.
 */
function activity(classId: string, index: number, draft: Draft): Activity {
  const [day, from, to, businessType, businessId, businessName, foreign, own] = draft
  say(businessName, foreign)
  return {
    id: `${classId}-activity-${index + 1}`,
    classId,
    businessId,
    businessType,
    businessName,
    required: 1,
    // A getter and not a value, so that the times move on with the date while the process keeps
    // running.
    get startTime() {
      return at(day, from)
    },
    get endTime() {
      return to === null ? null : at(day, to)
    },
    importType: 0,
    classroomAddress: '',
    activityLectures: [],
    businessAttachments: [],
    activitySections: [],
    ...own,
  }
}

/**
 * Keyed by the id of the class. The ids of activities start again from 1 in each one, as in
 * class-8-activity-1.
 */
const ofOthers: Record<string, Draft[]> = {
  'class-1': [
    [
      -9,
      9,
      17,
      0,
      '',
      '领航班开学第一课',
      'Leaders: the first lesson',
      { classroomAddress: '一号会议厅' },
    ],
    [0, 0, 24, 5, 'task-returned', '领航班作业：产线换型改善提案', 'Leaders: faster changeovers'],
    [3, 9, 17, 0, '', '战略解码工作坊', 'Workshop: strategy', { classroomAddress: '一号会议厅' }],
  ],
  'class-8': [
    [-80, 0, 24, 1, 'exam-train-1', '绿带理论考试', 'Green belt exam'],
    [-60, 0, 24 * 90, 5, 'task-over', '安全隐患随手拍', 'Snap a hazard'],
  ],
  'class-13': [
    [0, 0, 24, 5, 'task-class', '质量工具应用作业', 'Homework: quality tools'],
    [1, 9, 17, 0, '', '统计过程控制', 'Statistical process control', { classroomAddress: room }],
  ],
}

export const activities: Activity[] = [
  ...drafts.map((draft, index) => activity('class-2', index, draft)),
  ...Object.entries(ofOthers).flatMap(([id, own]) =>
    own.map((draft, index) => activity(id, index, draft)),
  ),
]

/**
 * Found by the id set in its draft. Without that id this would be undefined, and the next line
 * would throw on load.
 */
const lesson = activities.find(({ id }) => id === 'class-activity-1')!
// Added after the activities are built, since each section needs the id of its lesson.
lesson.activitySections = sections.map(([businessType, businessId, name, foreign], index) => {
  say(name, foreign)
  return {
    id: `class-section-${index + 1}`,
    activityId: lesson.id,
    businessId,
    businessType,
    name,
    required: 1,
    // Sections are open for the whole of today, not just for the lesson's hours from 9 to 17.
    get startTime() {
      return at(0, 0)
    },
    get endTime() {
      return at(0, 24)
    },
  }
})

/**
 * Exams fill in `score`; surveys, courses and live sessions fill in `status`; homework has
 * neither.
 */
interface Progress {
  finishStatus: 0 | 1
  status?: number
  /** In hundredths. */
  score?: number
}

/**
 * These three kinds of activity are all judged by exam attempts.
 */
const EXAMS = [1, 7, 9]
const LIVE = 4
const COURSE = 8

/** Kinds of sections and the kinds of activities that they are like. */
const KIND_OF_SECTION: Record<number, number> = { 1: 1, 2: 5, 3: 2, 4: 9 }

/** What somebody has done for an activity or a section; nothing before they have begun. */
export function progressOf(ask: MemberAsk, item: Activity | Section): Progress | undefined {
  const { state, member } = ask
  // Only sections have an activityId. Their type is translated first, so that everything below
  // deals with one numbering.
  const kind = 'activityId' in item ? KIND_OF_SECTION[item.businessType]! : item.businessType
  const done = (isDone: boolean, more: Omit<Progress, 'finishStatus'> = {}): Progress => ({
    finishStatus: isDone ? 1 : 0,
    ...more,
  })
  if (EXAMS.includes(kind)) {
    const { attempts } = standingOf(ask, planOf(ask, item.businessId), member.id)
    // Attempts that weren't handed in are left out, and one without a score yet counts as 0.
    const scores = attempts.flatMap(({ submitTime, score }) => (submitTime ? (score ?? 0) : []))
    if (!attempts.length) return undefined
    // One attempt handed in is enough to finish, and the best score counts: 6000 and 8500 give
    // 8500. The leading 0 keeps an exam that was only begun from getting -Infinity.
    return done(scores.length > 0, { score: Math.max(0, ...scores) })
  }
  if (kind === 5) {
    // Homework has no state between: either a work exists and it is finished, or there is no
    // progress.
    const isHandedIn = state.homework.works.some(
      (one) => one.taskId === item.businessId && one.memberId === member.id,
    )
    return isHandedIn ? done(true) : undefined
  }
  if (kind === 2 || kind === 3) {
    // One survey can be used in several places, and an answer counts only where it was given. For
    // survey-3 in the lesson that is class-activity-1; for the activity of its own it is class-2,
    // class-2-activity-9 or "0".
    const owners = 'activityId' in item ? [item.activityId] : [item.classId, item.id, '0']
    const { id: researchId } = find(item.businessId)
    const records = state.research.records.filter(
      (one) =>
        one.memberId === member.id &&
        one.researchId === researchId &&
        owners.includes(one.businessId),
    )
    if (!records.length) return undefined
    // One record with status 1 finishes it, even if others are still open. The status sent is then
    // 4, and otherwise 1.
    const isDone = records.some(({ status }) => status === 1)
    return done(isDone, { status: isDone ? 4 : 1 })
  }
  if (kind === COURSE) {
    // A status of 0 or none means not begun, and 2 means finished; any other is sent along as
    // unfinished.
    const status = courseStatus(ask, item.businessId)
    return status ? done(status === 2, { status }) : undefined
  }
  // The key is the member's id, a space and the id of the live session; whatever records a visit
  // has to write it in the same form.
  if (kind === LIVE && state.live.visitors.has(`${member.id} ${item.businessId}`))
    return done(true, { status: 2 })
  // Taught activities and those of kind 6 end here, so they have no progress of their own.
  return undefined
}

/** As the timetable shows it to a member. */
export const shown = (ask: MemberAsk, one: Activity) => ({
  ...one,
  classStudentActivityProgress: progressOf(ask, one),
  activitySections: one.activitySections.map((section) => ({
    ...section,
    classStudentActivityProgress: progressOf(ask, section),
  })),
})

/**
 * Gives the shared activities themselves, in the order of their drafts. Changing one would change
 * it for every request, so callers make copies.
 */
export const activitiesOf = (classId: string) => activities.filter((one) => one.classId === classId)

/** Whatever has to be done in a class, alone or within an activity. */
export function tasksOf(ask: MemberAsk, classId: string) {
  // `more` is spread last and gives a section the name of the activity that it is part of.
  const todo = (item: Activity | Section, kind: number, more: object) => {
    const classStudentActivityProgress = progressOf(ask, item)
    // Being finished comes before the clock: work done ahead of its start has status 3 and not 1.
    // Otherwise it is 1 before the start and 2 from then on, also after the end.
    const isFinished = classStudentActivityProgress?.finishStatus === 1
    // A section without a start counts as begun.
    const isSoon = (item.startTime ?? 0) > ask.now
    return {
      ...item,
      kind,
      type: 'activityId' in item ? 2 : 1,
      classStudentActivityProgress,
      activityStatus: isFinished ? 3 : isSoon ? 1 : 2,
      ...more,
    }
  }
  // Taught activities and those of kind 6 are no tasks themselves, but their sections are: the
  // lesson of today adds its four sections and not itself.
  return activitiesOf(classId).flatMap((one) => [
    ...(one.businessType === 0 || one.businessType === 6 ? [] : [todo(one, one.businessType, {})]),
    ...one.activitySections.map((section) =>
      todo(section, KIND_OF_SECTION[section.businessType]!, {
        ascriptionActivityName: one.businessName,
        attributionActivitiesName: one.businessName,
      }),
    ),
  ])
}
