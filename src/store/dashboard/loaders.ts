/*
 * Builds the actions that fetch the figures of dashboard widgets, bring them into the form a
 * widget shows and commit them under the widget's key. `shared` makes loaders that take a bare id,
 * `shaped` those that take an ask and also leave the value in the `data` of its widget. Rankings
 * and shares call `load` themselves, since they need a path of their own or several requests.
 * `load` commits only while the same dashboard is still open, and then counts the widget down
 * whether the read worked or not.
 */
import { http } from '@/commons/network/http'
import { askList } from '../askList'
import type { Id } from '../records'
import * as axis from './axisOptions'
import {
  type Ask,
  type BoardContext,
  type Shaped,
  type Shared,
  endpoint,
  isThere,
  load,
  shaped,
  shared,
} from './loading'
import {
  type Choices,
  type DashTile,
  type DashWidget,
  type RankEntry,
  type WidgetKey,
  type WidgetOptions,
  chosenOf,
} from './state'

interface Typed extends Ask {
  type: Id
}
interface Optioned extends Ask {
  extraParam?: WidgetOptions | null
}
interface WaysAsk extends Ask {
  setting?: WidgetOptions | null
}
type Figures = Record<string, number | string | undefined>

const asItCame = (reply: unknown) => reply
/**
 * The id goes before the type, so `{ id: 12, type: 1 }` ends the path in `/12/1`.
 */
const withType = ({ id, type }: Typed) => [id, type]

/* As they come. */

export const dashHotFn: Shared = shared('dashHot')
/**
 * The figures are kept under `dashCourseQuality` but asked for at the endpoint `dashMatrix`.
 * `asItCame` is passed only to reach the third parameter.
 */
export const dashMatrixFn: Shared = shared('dashCourseQuality', asItCame, 'dashMatrix')
export const loginRate: Shared = shared('loginRate')
export const loginCase: Shared = shared('loginCase')
export const courseStudyData: Shared = shared('courseStudyData')
export const dashCourseTimeFn: Shaped = shaped('dashCourseTime', asItCame)
export const dashCourseSatisfactionFn: Shaped = shaped('dashCourseSatisfaction', asItCame)
export const dashColumnCourseFn: Shaped = shaped('dashColumnCourse', asItCame)
export const dashColumnLearnFn: Shaped = shaped('dashColumnLearn', asItCame)
export const dashLineCourseFn: Shaped<Typed> = shaped('dashLineCourse', asItCame, withType)
export const dashLineLearnFn: Shaped<Typed> = shaped('dashLineLearn', asItCame, withType)

/* Counters. */

type Total = { total?: number | string }

/**
 * Pads to seven digits: 1234 becomes '0001234', while 12345678 is longer and only turns into text.
 * A reply without a total, or with the number 0, is passed on untouched.
 */
const padded = (reply: Total | null) =>
  reply?.total ? { ...reply, total: String(reply.total).padStart(7, '0') } : reply

export const dashTextLearnFn: Shared = shared('dashTextLearn', padded)
export const dashTextCoursseFn: Shared = shared('dashTextCoursse', padded)

/* What was taken along, marked and passed on. */

interface Shares {
  id: Id
  download: Total
  collection?: Total
  shareShare?: Total
}

/**
 * The three requests run one after the other inside a single `load`, so the widget is committed
 * and counted down once. If one of them fails, nothing is committed, not even the counts already
 * read.
 */
export const shareDownloadFn = (context: BoardContext, id: Id): Promise<void> =>
  load(context, 'dashShare', async () => {
    const download = await http.get<Total>(endpoint('shareDownload', id))
    const collected = await context.dispatch('shareCollectionFn', { id, download })
    return context.dispatch('shareShareFn', collected)
  })

/**
 * Commits nothing itself: it returns a copy of what it was given with one more count, and the id
 * stays in it for the next request.
 */
export const shareCollectionFn = async (_: BoardContext, shares: Shares): Promise<Shares> => ({
  ...shares,
  collection: await http.get<Total>(endpoint('shareCollection', shares.id)),
})

export const shareShareFn = async (_: BoardContext, shares: Shares): Promise<Shares> => ({
  ...shares,
  shareShare: await http.get<Total>(endpoint('shareShare', shares.id)),
})

/* Rankings. */

type RankKey = Extract<
  WidgetKey,
  'dashRank' | 'fansCourse' | 'fansActivity' | 'orgLoginRank' | 'preLoginRank'
>
/**
 * `key` names both the endpoint and the state field, and `item` is the widget that gets its own
 * copy of the reference in `data`.
 */
interface RankAsk {
  id: Id
  type?: Id
  key: RankKey
  item: DashWidget
}

const RANKED = 20

/**
 * `orgLoginRank` wants the type before the id, as in `/0/12`, the other rankings after it, as in
 * `/12/1`. The test is for `undefined` because 0 is a type that must reach the path. Rows are cut
 * to `RANKED` before they are converted.
 */
export const dashRank = (
  context: BoardContext,
  { id, type, key, item }: RankAsk,
): Promise<void> => {
  const segments = type === undefined ? [id] : key === 'orgLoginRank' ? [type, id] : [id, type]
  const read = async () =>
    (await askList<Figures>(endpoint(key, ...segments))).slice(0, RANKED).map(ranked)
  return load(context, key, read, item)
}

function ranked(entry: Figures): RankEntry {
  // The first total that is a number other than zero wins, so totals of 0 and 7 give 7. If there
  // is none, a zero is kept as it came, and a row without any total gets the empty text.
  const totals = [entry.total, entry.totalVisitors, entry.totalMemberNum]
  return {
    ...entry,
    name: String(entry.name || entry.memberName || entry.orgName || ''),
    // Nobody at all is a figure, too; no figure isn't.
    total:
      totals.find((total) => Number(total)) ?? totals.find((total) => String(total) === '0') ?? '',
  }
}

/* Activities. */

const tiles = (key: WidgetKey, names: Record<string, string>) =>
  shared(key, (reply: Figures | null): DashTile[] =>
    Object.entries(names).map(([field, name]) => ({
      name,
      value: reply && isThere(reply) ? valueOf(reply, field) : '',
      key: field,
    })),
  )

/** Durations come in seconds. */
const valueOf = (reply: Figures, field: string) =>
  field === 'averageTime' ? Math.trunc(Number(reply[field] ?? 0) / 60) : (reply[field] ?? '')

/**
 * The keys are fields of the reply and the values are captions; tiles come in the order written
 * here. With an empty reply the tiles still appear, each with an empty value.
 */
export const course: Shared = tiles('course', { studyMember: '学习人数', personTimes: '学习人次' })
export const train: Shared = tiles('train', {
  graduatePersonTimes: '结业人次',
  trainPersonTimes: '培训人次',
})
/**
 * `averageTime` is the one field that is converted: 150 becomes 2, as the rest of a minute is cut
 * off.
 */
export const gensee: Shared = tiles('gensee', {
  genseeNum: '场数',
  genseePersonTimes: '直播参与人次',
  averageTime: '每场平均时长',
})
export const exam: Shared = tiles('exam', { examMember: '考试人次', examPassRate: '通过率' })

/* Shares of a whole. */

export const loginNumber: Shaped = shaped('loginNumber', (reply: Figures) =>
  axis.LOGINS.map((name, place) => ({ [name]: reply[`part${place + 1}MemberNum`] })),
)

/**
 * `value` is matched with the numbers in the widget's options, `name` becomes the key of the
 * result, and `field` is where the reply has the figure.
 */
const TERMINALS: [value: number, name: string, field: string][] = [
  [1, 'PC', 'pcVisitors'],
  [2, 'APP', 'appVisitors'],
  [3, 'H5', 'h5Visitors'],
  [4, 'IOS', 'appIosVisitors'],
  [5, '安卓', 'appAndroidVisitors'],
]
/**
 * Stands in for widgets that have no options at all.
 */
const THREE: Choices = { 'terminal-1': 1, 'terminal-2': 2, 'terminal-3': 3 }

/**
 * The order of the options decides the order of the result. An option that isn't chosen holds the
 * empty text, which `chosenOf` turns into 0, and no terminal has that value.
 */
export const loginTerminal: Shaped<Optioned> = shaped(
  'loginTerminal',
  (reply: Figures, { extraParam }: Optioned) =>
    chosenOf(extraParam ? extraParam.terminal : THREE).flatMap((chosen) =>
      TERMINALS.filter(([value]) => value === chosen).map(([, name, field]) => ({
        [name]: reply[field] || 0,
      })),
    ),
)

/**
 * The reply is stored together with the options, so whoever draws the chart finds both in one
 * value.
 */
export const loginTime: Shaped<Optioned> = shaped(
  'loginTime',
  (datas: unknown, { extraParam }: Optioned) => ({
    datas,
    e: extraParam ?? { terminal: THREE },
  }),
)

/* Charts with axes. */

export const courseJoinCase: Shaped = shaped('courseJoinCase', axis.courseJoin)
export const trainCase: Shaped = shaped('trainCase', axis.monthlyClass)
export const examCase: Shaped = shaped('examCase', axis.monthlyExam)
/**
 * The type is used twice, in the path of the request and again to shape the reply.
 */
export const genseeCase: Shaped<Typed> = shaped(
  'genseeCase',
  (reply: axis.GenseeReply, { type }: Typed) => axis.genseeing(reply, type),
  withType,
)
export const loginTrend: Shaped<Optioned> = shaped(
  'loginTrend',
  (reply: axis.DatedReply, { extraParam }: Optioned) => axis.loginTrend(reply, extraParam),
)
export const loginFrequency: Shaped = shaped('loginFrequency', axis.loginFrequency)
/**
 * This loader takes its options from `setting`, not from `extraParam` as the other login charts
 * do.
 */
export const loginWay: Shaped<WaysAsk> = shaped(
  'loginWay',
  (reply: Record<string, unknown>, { setting }: WaysAsk) => axis.loginWay(reply, setting),
)
