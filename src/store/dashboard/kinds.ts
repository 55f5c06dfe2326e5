/*
 * Maps the widget names found in layouts to the state field that takes their figures, the action
 * that loads them and the argument for it. The layout actions look a widget up here, set its
 * `moniType` if the kind has one, then dispatch the loader with the result of `argumentOf`. A new
 * widget needs an entry here, or it is skipped with a warning.
 */
import type { Id } from '../records'
import type * as loaders from './loaders'
import type { DashWidget, WidgetKey, WidgetOptions } from './state'

interface Kind {
  /** The state's field that holds its figures. */
  key: WidgetKey
  /**
   * Also the name that is dispatched, so the action has to be registered under the same name as
   * the export.
   */
  loader: keyof typeof loaders
  /** What the loader gets besides the dashboard's id; nothing for those that get the id alone. */
  own?: (item: DashWidget) => object
  /** What the widget counts, by its options. */
  moniType?: (options: WidgetOptions) => number | string
}

const withItem = (item: DashWidget) => ({ item })
const withOptions = (item: DashWidget) => ({ item, extraParam: item.extraParam })
/**
 * Reads what `moniType` has left on the item, so that has to be set before the argument is built.
 */
const withType = (item: DashWidget) => ({ item, type: item.moniType })
const optionsOf = (item: DashWidget): WidgetOptions => item.extraParam ?? {}

/**
 * The rankings share one loader and tell it by `key` which of them is meant. `times` is the value
 * of the option that stands for visits instead of people.
 */
const ranking = (
  key: WidgetKey,
  type?: (options: WidgetOptions) => number | string,
  times?: number,
): Kind => ({
  key,
  loader: 'dashRank',
  // Without a `type` function the field is left out altogether, not passed as undefined.
  own: (item) => ({ key, item, ...(type && { type: type(optionsOf(item)) }) }),
  ...(type && {
    // For `FansCourse`, a missing `studyIndex` falls back to 1, which equals `times`, and gives
    // 人次; 2 gives 人数. `Number` lets an option stored as '1' match too.
    moniType: (options: WidgetOptions) => (Number(type(options)) === times ? '人次' : '人数'),
  }),
})

/** All kinds of widgets, by the names that layouts have for them. */
export const kinds: Record<string, Kind> = {
  HotTopics: { key: 'dashHot', loader: 'dashHotFn' },
  LearningCount: { key: 'dashTextLearn', loader: 'dashTextLearnFn' },
  CourseGross: { key: 'dashTextCoursse', loader: 'dashTextCoursseFn' },
  MonthlyLearning: {
    key: 'dashLineLearn',
    loader: 'dashLineLearnFn',
    own: withType,
    // Missing, 0 or not a number: all become 1.
    moniType: ({ type }) => Number(type) || 1,
  },
  TimeFrameRate: {
    key: 'dashLineCourse',
    loader: 'dashLineCourseFn',
    own: withType,
    moniType: ({ type }) => Number(type) || 1,
  },
  CourseSatisfaction: { key: 'dashColumnLearn', loader: 'dashColumnLearnFn', own: withItem },
  CourseComplete: { key: 'dashColumnCourse', loader: 'dashColumnCourseFn', own: withItem },
  Share: { key: 'dashShare', loader: 'shareDownloadFn' },
  CourseQuality: { key: 'dashCourseQuality', loader: 'dashMatrixFn' },
  CoursewareForms: {
    key: 'dashCourseSatisfaction',
    loader: 'dashCourseSatisfactionFn',
    own: withItem,
  },
  CourseTime: { key: 'dashCourseTime', loader: 'dashCourseTimeFn', own: withItem },
  OrgResourceRank: ranking('dashRank'),
  FansCourse: ranking('fansCourse', ({ studyIndex }) => studyIndex || 1, 1),
  FansActivity: ranking('fansActivity'),
  OrgLoginRank: ranking('orgLoginRank', ({ index }) => index || 0, 0),
  PersonLoginRank: ranking('preLoginRank'),
  PlatformLoginRates: { key: 'loginRate', loader: 'loginRate' },
  LoginWay: {
    key: 'loginWay',
    loader: 'loginWay',
    // This loader gets the options as `setting`, not as `extraParam` like those with
    // `withOptions`.
    own: (item) => ({ item, setting: item.extraParam }),
  },
  LoginFrequency: { key: 'loginFrequency', loader: 'loginFrequency', own: withItem },
  LoginNumber: { key: 'loginNumber', loader: 'loginNumber', own: withItem },
  LoginTerminals: { key: 'loginTerminal', loader: 'loginTerminal', own: withOptions },
  MonthlySumLogin: { key: 'loginTrend', loader: 'loginTrend', own: withOptions },
  LoginTime: { key: 'loginTime', loader: 'loginTime', own: withOptions },
  LoginCase: { key: 'loginCase', loader: 'loginCase' },
  CourseLearning: { key: 'courseStudyData', loader: 'courseStudyData' },
  Course: { key: 'course', loader: 'course' },
  Class: { key: 'train', loader: 'train' },
  Gensee: { key: 'gensee', loader: 'gensee' },
  Exam: { key: 'exam', loader: 'exam' },
  CourseJoin: { key: 'courseJoinCase', loader: 'courseJoinCase', own: withItem },
  MonthlyExam: { key: 'examCase', loader: 'examCase', own: withItem },
  MonthlyClass: { key: 'trainCase', loader: 'trainCase', own: withItem },
  Genseeing: {
    key: 'genseeCase',
    loader: 'genseeCase',
    own: (item) => ({ item, type: optionsOf(item).genseeIndex || 1 }),
  },
}

/** What the loader of a widget is called with. */
export function argumentOf(kind: Kind, id: Id, item: DashWidget): Id | object {
  // Kinds with `own` get an object, the others the bare id; a loader has to match the form chosen
  // here.
  return kind.own ? { id, ...kind.own(item) } : id
}
