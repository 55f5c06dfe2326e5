/*
 * Builds the starting data for learning records: studies, logs and certificates, all placed
 * relative to the `now` passed in. Most values follow from an item's place in the catalogue, so
 * the same catalogue and time give the same data. The creators return new objects on each call and
 * keep no state.
 */
import * as catalogue from '../company/catalogue'

const DAY = 86_400_000

/** What the learner has been studying: courses of every state, some of them required. */
export interface StudyRecord {
  id: string
  memberId: string
  courseId: string
  businessType: 0 | 2
  isRequired: 0 | 1
  finishStatus: number
  type: 1 | 2
  registerTime: number
  lastAccessTime: number | null
  finishTime: number | null
}

/**
 * The first call fixes the kind and the time, and the function it returns serves as the callback
 * of `map`.
 */
const studied =
  (businessType: 0 | 2, now: number) =>
  ({ id: courseId }: catalogue.Item, place: number): StudyRecord => {
    // The statuses repeat after eight items, so place 9 gets the second one, 0. A 0 leaves
    // `lastAccessTime` null, and only 2 and 4 get a `finishTime`.
    const finishStatus = [1, 0, 2, 1, 4, 0, 1, 2][place % 8]!
    // Place 0 was registered 2 days ago, place 3 was registered 14 days ago.
    const registerTime = now - (place * 4 + 2) * DAY
    return {
      id: `study-record-${courseId}`,
      // A colleague shared the third with the learner.
      memberId: place === 3 ? 'member-4' : 'member-1',
      courseId,
      businessType,
      isRequired: place % 3 === 0 ? 1 : 0,
      finishStatus,
      type: place % 2 ? 1 : 2,
      registerTime,
      lastAccessTime: finishStatus ? registerTime + DAY : null,
      finishTime: finishStatus === 2 || finishStatus === 4 ? registerTime + 1.5 * DAY : null,
    }
  }

/**
 * Places start again at 0 for the subjects, so both lists run through the same pattern.
 */
export const createStudies = (now: number): StudyRecord[] => [
  ...catalogue.courses.map(studied(0, now)),
  ...catalogue.subjects.map(studied(2, now)),
]

/** Finished and all items of the learner's subjects, by their order; one has none. */
export const SUBJECT_ITEMS = [
  [3, 7],
  [0, 12],
  [4, 4],
  [5, 9],
  [0, 0],
  [0, 6],
  [2, 5],
  [8, 8],
] as const

/** A stretch of study on one day, in seconds. */
export interface Log {
  courseId: string
  at: number
  pc: number
  app: number
}

/** This year and last, also on the last evening of a year. */
export function createLogs(now: number): Log[] {
  const year = new Date(now).getFullYear()
  const day = (of: number, month: number, date: number, hour: number) =>
    new Date(of, month, date, hour).getTime()
  // Each course gives two neighbouring logs, this year's and then last year's. `Math.min` keeps a
  // date still to come at one minute before now. At place 1 the log has 620 + 95 = 715 seconds on
  // `pc` and 59 + 187 = 246 on `app`.
  const regular = catalogue.courses.flatMap(({ id: courseId }, place) =>
    [year, year - 1].map((of) => ({
      courseId,
      at: Math.min(day(of, place % 12, 1 + place, 10), now - 60_000),
      pc: place % 3 ? 620 + place * 95 : 0,
      app: 59 + place * 187,
    })),
  )
  // Even places are this year's logs and all stay. Odd ones are last year's and stay below 24,
  // that is for the first twelve courses.
  return [
    ...regular.filter((_, place) => place % 2 === 0 || place < 24),
    { courseId: 'course-1', at: day(year - 1, 11, 31, 22), pc: 0, app: 1800 },
  ]
}

/**
 * `days` counts back from now to the issue, and `end` is how many days it is valid from then on.
 * Without `end` the certificate has no `effectiveTime`.
 */
type Seed = [name: string, source: number, businessId: string, days: number, end?: number]

const CERTIFICATES: Seed[] = [
  ['新员工入职第一课结业证书', 1, 'course-1', 9],
  ['Excel 数据分析进阶结业证书', 1, 'course-4', 60, 1095],
  ['安全月专题学习证书', 2, 'subject-4', 33],
  ['新任经理 90 天训练营毕业证书', 2, 'subject-1', 120, 365],
  ['精益改善绿带班结业证书', 3, 'class-8', 40],
  ['年度安全员复训合格证', 3, 'class-9', 115, 365],
  ['2025 年度制度考试合格证书', 4, 'exam-status-13', 200],
  ['电工特种作业操作资格证书', 8, 'exam-status-11', 12, 1095],
  ['内训师认证证书', 8, 'exam-form', 300],
  ['数据分析师（初级）认证', 8, 'exam-status-20', 350, 1095],
  ['信息安全员认证', 8, 'exam-1', 380, 1095],
]

export const certificatesOf = (now: number) =>
  CERTIFICATES.map(([name, certtype, businessId, days, valid], place) => {
    // `setHours` returns the timestamp, here ten in the morning local time. The second certificate
    // gets 1000 + 37 = 1037 after the year in its number.
    const issued = new Date(now - days * DAY).setHours(10, 0, 0, 0)
    return {
      id: `certificate-${place + 1}`,
      name,
      certtype,
      businessId,
      issued,
      effectiveTime: valid ? issued + valid * DAY : null,
      number: `QL${new Date(issued).getFullYear()}${String(1000 + place * 37)}`,
    }
  })
