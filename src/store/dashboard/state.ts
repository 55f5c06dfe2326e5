import type { Id } from '../records'

/** Options with several choices hold a member for each, with its number or the empty text. */
export type Choices = Record<string, number | string>

/** The numbers of what is chosen, in their order. Some layouts have them as texts. */
export const chosenOf = (choices: Choices | null | undefined): number[] =>
  Object.values(choices ?? {}).map(Number)

export interface WidgetOptions {
  name?: string
  type?: number | string
  studyIndex?: number | string
  index?: number | string
  genseeIndex?: number
  loginType?: Choices
  terminal?: Choices
  statIndex?: Choices
}

export interface DashWidget {
  /** The kind, see `kinds.ts`. */
  name: string
  /** Its title where the options have none. */
  alias?: string
  appSort?: number
  newID: Id
  extraParam?: WidgetOptions | null
  /** What is counted, where the widget can be set to count one thing or another. */
  moniType?: number | string
  /** What the widget shows. Two widgets of one kind may show different figures. */
  data?: unknown
  /** Its figures couldn't be read. */
  hasFailed?: boolean
}

/** A dashboard as the back end keeps it. */
export interface DashLayout {
  dashboard?: { name?: string } | null
  time?: string | null
  /** `containers` is a JSON text. */
  canvas?: { containers?: string | null } | null
}

export interface DashListEntry {
  id: Id
  name: string
  ownerOrganization?: { name?: string } | null
  releaseTime?: number | string | null
}

/** One figure of an activity. */
export interface DashTile {
  name: string
  value: number | string
  /** The reply's field that it comes from. */
  key: string
}

export interface RankEntry {
  name: string
  total: number | string
}

const widgetKeys = [
  'dashHot',
  'dashTextLearn',
  'dashTextCoursse',
  'dashLineLearn',
  'dashLineCourse',
  'dashColumnLearn',
  'dashColumnCourse',
  'dashCourseSatisfaction',
  'dashCourseTime',
  'dashShare',
  'dashCourseQuality',
  'dashRank',
  'fansCourse',
  'fansActivity',
  'orgLoginRank',
  'preLoginRank',
  'loginRate',
  'loginWay',
  'loginFrequency',
  'loginNumber',
  'loginTerminal',
  'loginTrend',
  'loginTime',
  'loginCase',
  'courseStudyData',
  'course',
  'train',
  'gensee',
  'courseJoinCase',
  'trainCase',
  'genseeCase',
  'exam',
  'examCase',
] as const

export type WidgetKey = (typeof widgetKeys)[number]

/** What each kind of widget shows: null while it isn't on the dashboard, or hasn't come. */
export const emptyWidgets = () =>
  Object.fromEntries(widgetKeys.map((key) => [key, null])) as Record<WidgetKey, unknown>

export const emptyReports = () => ({
  dashboardmapCity: {} as unknown,
  dashboardVisitHour: {} as unknown,
  dashboardVisitDay: {} as unknown,
  dashboardVisitModule: {} as unknown,
  dashboardorgStudy: {} as unknown,
  dashboardcourseStudy: {} as unknown,
  dashboardStudyUpdate: {} as unknown,
  dashboardterminal: {} as unknown,
  dashboarduserstatOnline: {} as unknown,
})

export const createDashboard = () => ({
  dashListDatas: [] as DashListEntry[],
  /** The widgets of the open dashboard, in the order in which they are shown. */
  dashTemplate: null as DashWidget[] | null,
  dashInfo: null as DashLayout | null,
  ...emptyWidgets(),
  /** Widgets of the open dashboard that still wait for their figures, and all of them. */
  dashCount: 0,
  dashCountAll: 0,
  ...emptyReports(),
  dashboardCount: 0,
})

export type DashboardState = ReturnType<typeof createDashboard>
